/*
 * Runs the result screen of a battle in two steps. On activation it picks the buttons that lead
 * on; on the first frame it settles the medals, writes the rewards, chooses the win or loss look
 * and lays the screen out by mode. Parts are switched through enum values that index the lists Vic
 * and groups, so enum and list order must agree. Routines stagger the effects and stars, and cash_
 * keeps the cash on display so that an advert's bonus can count up from it.
 */
#include "battle/results/UIEndGame.h"
#include "battle/loot/BoosterDropManager.h"
#include "battle/score/UIBattleMedalManager.h"
#include "battle/session/GameClient.h"
#include "config/model/Missions.h"
#include "framework/util/TMK_Helper.h"
#include "services/AdmobManager.h"
#include "state/ExtendedPlayerData.h"
#include "state/queries/Modes.h"
#include "text/Format.h"
#include "text/PopupTexts.h"
#include "text/ResultTexts.h"
#include "widgets/StarGoals.h"

namespace game {

REGISTER_COMPONENT(UIEndGame, OPERATION(HandleInfoButtonClick));

constexpr int LastLevel = 8;  // of a region

static void show(const Ref<Button>& button, bool shown) {
    if (button) button->object()->setActive(shown);
}

void UIEndGame::onActivated() {
    BattleEndScreen::onActivated();
    SetUpButtons();
}

void UIEndGame::SetUpButtons() {
    bool isMission = player().IsDunecrestMode(), isTutorial = player().IsTutorialMode();
    bool isLastLevel = player().CurrentDunecrestProgress == LastLevel;
    // Only the first win of a region's last level counts; a replay does not.
    bool winsRegion = IsWon() && isMission && isLastLevel && !GameClient::Instance()->rePlay;
    bool winsTrial = IsWon() && player().IsDunecrestTryWeaponMode();
    // Written at every activation, so -1 also clears what an earlier battle left.
    player().ShowFeatureId = winsRegion ? 1 : -1;
    show(nextmatchButton, isMission && IsWon() && !isLastLevel && HasNextMatch());
    show(rematchButton, !winsRegion && !winsTrial && !isTutorial);
    show(infoButton, isMission);
    startRoutine(DelayShowBtnReturnMenu(isTutorial || winsRegion));
}

// Shows just one of the two menu buttons: the second, after a second's wait, when no other way on
// is offered, otherwise the usual one without delay.
Routine UIEndGame::DelayShowBtnReturnMenu(bool isOnlyWay) {
    if (isOnlyWay) co_await seconds(1);
    show(isOnlyWay ? mainmenuButton2 : mainmenuButton, true);
}

void UIEndGame::onFirstFrame() {
    auto& book = Medals();
    auto loot = BoosterDropManager::Instance();
    // Comes before the totals are read, both below and in the layout methods.
    book.Settle();
    ShowPoint(cash_ = Cash().sum(), rewards[0]);
    ShowPoint(book.GetTotalExp() + (loot ? loot->GetTotalExpReward() : 0), rewards[1]);
    ShowPoint(book.GetTotalRank(), rewards[2]);
    // However a ranked battle ends, it is celebrated: what counts is how long it was held.
    Show(IsWon() || player().IsDunecrestRankMode());
    LevelUpReward();

    switch (player().ModeType) {
    case ModeType::Dunecrest:
    case ModeType::Tutorial:
        return InitNormalMap();
    case ModeType::RankDunecrestSolo:
        return InitRankMap();
    case ModeType::WeaponDunecrest:
        return InitWeaponMap();
    case ModeType::BossDunecrest:
        return InitBossMap();
    default:
        return;
    }
}

void UIEndGame::Show(bool asWin) {
    // The titles follow the real outcome, while banner and styles follow asWin. A lost ranked
    // battle therefore has the win banner together with the loss title.
    results[1]->setEnabled(IsWon());
    results[3]->setEnabled(!IsWon());
    Set(WinBanner, asWin);
    Set(LossBanner, !asWin);
    if (asWin)
        startRoutine(Setefx());
    else
        Set(Closing, true);
    for (auto& line : lines) line->setStyle(Spritelines[asWin ? 0 : 1]);
    for (auto& card : rewardBaseImgs) card->setStyle(SpriteRewardSources[asWin ? 0 : 1]);
}

Routine UIEndGame::Setefx() {
    co_await seconds(0.5f);
    Set(FirstEffect, true);
    Set(FirstEffectB, true);
    co_await seconds(1.5f);
    Set(SecondEffect, true);
    Set(SecondEffectB, true);
}

void UIEndGame::InitNormalMap() {
    // Pay is not in this list: it stays as it is until ShowPay switches it on, once the last
    // earned star has landed.
    for (Group group : {TrialAndBoss, Mission, PayDetails, Ranked}) Set(group, group == Mission);
    auto [earned, met] = Medals().GetStar();
    auto level = GameClient::Instance()->myFightConfig;
    auto goals = level ? StarGoals(*level) : std::array<Text, 3>();
    for (int i = 0; i < 3; ++i) {
        // A goal without text leaves the label as it was, which covers a missing fight config too.
        if (goals[size_t(i)]) stars[i]->setText(goals[size_t(i)]);
        ticks[i]->setEnabled(met.contains(i));
    }
    startRoutine(GetStar(earned));
}

// Times the stars and then the pay. With two earned, the stars land at 0.9 and 1.3 seconds, the
// pay follows at 1.8 and Closing at 2.3; the third image is switched off at 2.7. With none earned,
// no index matches earned - 1, so the pay has to be shown up front.
Routine UIEndGame::GetStar(int earned) {
    if (earned == 0) ShowPay();
    Set(StarRow, true);
    co_await seconds(0.5f);
    for (int i = 0; i < 3; ++i) {
        co_await seconds(0.4f);
        starImgs[i]->object()->setActive(i < earned);
        if (i != earned - 1) continue;
        co_await seconds(0.5f);
        ShowPay();
        co_await seconds(0.5f);
        Set(Closing, true);
    }
}

void UIEndGame::InitWeaponMap() {
    // Pay and PayDetails are left out because ShowPay sets both.
    for (Group group : {TrialAndBoss, Mission, Ranked}) Set(group, group == TrialAndBoss);
    Set(Closing, true);
    ShowPay();
}

void UIEndGame::InitBossMap() {
    // A boss battle uses the weapon layout and then swaps the star row for its emblem.
    InitWeaponMap();
    Set(StarRow, false);
    Set(BossEmblem, true);
}

void UIEndGame::InitRankMap() {
    for (Group group : {TrialAndBoss, Mission, Ranked}) Set(group, group == Ranked);
    Set(StarRow, false);
    Set(RankedEmblem, true);
    Set(Closing, true);
    timeTxt->setText(TMK_Helper::UpdateLevelTimer(SocketI_GetTime->Call()));
    ShowPay();
}

void UIEndGame::ShowPay() {
    Set(Pay, true);
    Set(PayDetails, false);
}

void UIEndGame::HandleInfoButtonClick() {
    // Read before either group changes, since both new states derive from it; after a click
    // exactly one of the two is visible.
    bool showsDetails = groups[PayDetails]->isSelfActive();
    Set(Pay, showsDetails);
    Set(PayDetails, !showsDetails);
}

// ---- more cash

bool UIEndGame::IsOwnAdvert() const {
    return AdmobManager::Instance()->rewardedVideoType == RewardedVideoType::EndGame;
}

// It ends on what the server has granted, so that the two cannot differ by their rounding.
void UIEndGame::ShowX2(float, int moreCash) {
    // Brings the pay back if the details were open, so that the counting can be seen.
    ShowPay();
    Efx_x2->setActive(true);
    // Moves cash_ to the new total and keeps the old one as the start: with 200 shown and 100 more
    // granted, the label counts from 200 to 300.
    int before = std::exchange(cash_, cash_ + moreCash);
    startRoutine(EffectShowPoint(before, cash_, rewards[0]));
    popups->ShowRatingApp();
}

// ---- the ways on

int UIEndGame::NextLevel() const { return player().CurrentDunecrestProgress + 1; }

void UIEndGame::OnTooLittleEnergy(int needed) {
    popups->ShowPopupConfirmWithAction(
        Format("{0} {1} {2}{3}", PopupContent::NeedEnergy(), needed, "\n", PopupContent::GetMoreEnergy()),
        {popups, &BattlePopups::ShowEnergy});
}

void UIEndGame::BeforeRematch() {
    // A rematch after a loss is not marked as a replay here, so a first win stays possible.
    if (IsWon()) GameClient::Instance()->SetRePlay();
}

// The map opens on the next mission. After another kind of battle that may still be locked.
void UIEndGame::BeforeMenu() {
    // A reference, so the assignment below changes the player's own progress: 3 becomes 4, while
    // 8, the last level, wraps to 0.
    int& level = player().CurrentDunecrestProgress;
    if (IsWon() && (player().IsDunecrestMode() || player().IsTutorialMode()))
        level = level < LastLevel ? level + 1 : 0;
}

}
