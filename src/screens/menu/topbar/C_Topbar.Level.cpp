/*
 * Moves the experience bar, claims the reward when the experience is enough for a new level, and
 * shows that reward once the player is on the menu or the map. ShowLevelExp works out the fill and
 * ends in OnCheckLevelUp, either directly or through BarIsFull after the motion. The claim's
 * answer fetches the account anew and starts ShowLevelExp again for the new level. The routine
 * handle levelExp_ is stopped before each start, so that one routine at a time moves the bar.
 */
#include "screens/menu/topbar/C_Topbar.h"
#include "battle/session/GameClient.h"
#include "config/model/Account.h"
#include "config/model/Rewards.h"
#include "config/model/api/Account.h"
#include "config/model/api/Envelope.h"
#include "engine/motion/Tween.h"
#include "framework/dispatch/TimeManager.h"
#include "state/Config.h"
#include "state/ExtendedPlayerData.h"
#include "state/queries/Connection.h"
#include "state/queries/Dunecrest.h"
#include "state/queries/Modes.h"
#include "state/queries/Rewards.h"
#include "text/BattleTexts.h"
#include "text/Format.h"
#include "widgets/ServerRequest.h"

// Level and experience of the player, and what a new level brings.
namespace game {

// The bar fills from where it was shown last, also before a battle. At the start it stands where it is.
Routine C_Topbar::ShowLevelExp(float wait) {
    co_await nextFrame();
    if (!AccountInfo || !AccountInfo->AccountInfo) co_return;
    int level = AccountInfo->AccountInfo->Level, exp = AccountInfo->AccountInfo->Exp;
    LevelTxt->setText(ToText(level));
    auto next = ConfigDataHelper::GetLevelUpRewardByLevel(level + 1);
    // No entry for the next level means that the last one is reached: the bar is full and shows
    // that level's own figure on both sides, such as 500/500.
    if (!next) {
        if (auto last = ConfigDataHelper::GetLevelUpRewardByLevel(level)) {
            ExpImg->setFill(1);
            ShowExp(last->Exp, last->Exp);
        }
        currentRate = 0;
        co_return;
    }
    // The cap gives exactly 1 for a full bar, and the comparisons with 1 below and in BarIsFull
    // rely on that. 150 of 200 gives 0.75, 260 of 200 gives 1.
    float rate = std::min(float(exp) / float(next->Exp), 1.f);
    ShowExp(exp, next->Exp);
    // A lower rate means that a new level has begun: from 0.8 to 0.2 the bar fills from 0 to 0.2
    // and does not run backwards.
    if (rate < currentRate) currentRate = 0;
    float from = std::max(currentRate, 0.f);
    // At -1 nothing was shown yet, so a rate of 0.4 is set at once. A full bar still moves, from 0
    // to 1, so that BarIsFull runs.
    bool moves = currentRate != rate && (rate == 1 || currentRate >= 0);
    ExpImg->setFill(moves ? from : rate);
    if (moves) {
        co_await seconds(wait);
        constexpr float Time = 0.75f;
        Tween::cancelAll(*ExpImg->object());
        Tween::number(*ExpImg->object(), from, rate, Time, [this](float fill) {
            ExpImg->setFill(fill);
        }).whenDone([this, rate] { BarIsFull(rate); });
    } else {
        OnCheckLevelUp();
    }
    // Set when the motion starts, not when it ends. A routine that is stopped during the wait
    // never gets here, so the next one still starts from the old fill.
    currentRate = rate;
}

void C_Topbar::ShowExp(int have, int need) {
    Text count = Format("{0}/{1}", have, need);
    ExpTxt->setText(count);
    if (Exp2Txt) Exp2Txt->setText(count);
    if (Exp2Img) Exp2Img->setFill(std::min(float(have) / float(need), 1.f));
}

// Runs at the end of each motion of the bar, also one that stops short of full.
void C_Topbar::BarIsFull(float rate) {
    if (levelUpAnimator) levelUpAnimator->setActive(true);
    // The popup of a level-up may have waited for this.
    if (rate == 1 && (Layers.isEmpty() || IsCampaignLayer())) TimeManager::RunExecuteOnMainThread();
    OnCheckLevelUp();
}

void C_Topbar::OnCheckLevelUp() {
    if (!AccountInfo || !AccountInfo->AccountInfo) return;
    auto& account = *AccountInfo->AccountInfo;
    auto next = ConfigDataHelper::GetLevelUpRewardByLevel(account.Level + 1);
    if (!next) return;
    if (account.Exp >= next->Exp) {
        // While LevelNtf is set no second claim goes out from here; OnComponentCreate sends one
        // for that case, and a successful answer clears the flag.
        if (!player().LevelNtf) LevelUpReward();
        Config::IsPlayed = true;
    }
    ShowTutorial();
}

void C_Topbar::ShowTutorial() {
    if (!ConfigDataHelper::NotUseTutorial() && !ConfigDataHelper::IsMaxTutorialStep())
        SocketO->ShowTutorial->Publish();
}

void C_Topbar::OnExpChanged(int) { TimeManager::ExecuteOnMainThread({this, &C_Topbar::ShowNewExp}); }

// A full bar then asks for the new level.
void C_Topbar::ShowNewExp() {
    stopRoutine(levelExp_);
    levelExp_ = startRoutine(ShowLevelExp(0));
}

// ---- the reward of a new level

void C_Topbar::LevelUpReward() {
    if (!SocketO->ShowLoading) return;
    askServer(this, SocketI->LevelUpReward)
        ->then({this, &C_Topbar::OnLevelUpRewardSuccess})
        ->unanswered([] {})  // it is tried again
        ->otherwise({this, &C_Topbar::OnLevelUpRewardError});
}

void C_Topbar::OnLevelUpRewardSuccess(Ref<LevelUpRewardResponseData> answer) {
    player().LevelNtf = false;
    auto show = [self = Ref(this), answer] {
        if (self) return self->ShowLevelUpReward(answer);
        api::doubtAccount();  // he went into a battle first, and nobody enters the rewards
    };
    // Other screens than the map are not interrupted: then it shows when the player is back.
    if (IsOnMenuOrMap())
        TimeManager::ExecuteOnMainThread(show);
    else
        TimeManager::AddExecuteOnMainThread(show);
}

void C_Topbar::OnLevelUpRewardError() {
    if (ConfigDataHelper::NoInternet()) {
        Action<void()> again{this, &C_Topbar::LevelUpReward};
        tell(SocketO->ShowPopupOkWithAction, InGameContent::Reconnect(), again, again);
    } else if (--reSendLevelUpReward > 0) {
        LevelUpReward();
    }
}

void C_Topbar::ShowLevelUpReward(const Ref<LevelUpRewardResponseData>& answer) {
    auto& rewards = answer->QuantityReward;
    if (rewards && !rewards.isEmpty()) SocketO->ShowPopupLevelUp->Publish(rewards, answer->NewLevel);
    // The popup takes its rewards from the answer, but the bar needs the account as it is after
    // the new level.
    auto account = SocketI->GetAccount->Call();
    if (!account) return;
    AccountInfo = account->Data;
    player().InitLevel(AccountInfo);
    if (auto battle = GameClient::Instance())
        battle->SetMyFightConfig(ConfigDataHelper::GetDunecrestConfigByScore(player().CurrentDunecrestScore),
                                 -1, ModeType::DeathMatchPVE);
    constexpr float PopupComesFirst = 2;  // seconds
    stopRoutine(levelExp_);
    levelExp_ = startRoutine(ShowLevelExp(PopupComesFirst));
}

}
