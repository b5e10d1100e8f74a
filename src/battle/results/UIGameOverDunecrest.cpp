/*
 * Shows the end of a battle in figures and sells a larger payout for gold. Activation sets up the
 * buttons; the first frame settles the medals and then writes kills, time, rounds, pay lines and
 * captions. The gold purchase sends the scaled amounts to the server, with loadingObj showing that
 * a request is under way, and its answer leads to ShowX2. That method works out every cash line
 * again and lets the labels count up to the new values.
 */
#include "battle/results/UIGameOverDunecrest.h"
#include "account/C_DataManager.h"
#include "battle/results/AttackerKinds.h"
#include "battle/score/UIBattleMedalManager.h"
#include "config/model/Battle.h"
#include "config/model/api/Battle.h"
#include "config/model/api/Envelope.h"
#include "core/Numbers.h"
#include "engine/thread/Future.h"
#include "framework/util/TMK_Helper.h"
#include "state/ExtendedPlayerData.h"
#include "state/queries/Battle.h"
#include "state/queries/Connection.h"
#include "state/queries/Features.h"
#include "text/ArsenalTexts.h"
#include "text/BattleTexts.h"
#include "text/Format.h"
#include "text/PopupTexts.h"

namespace game {

REGISTER_COMPONENT(UIGameOverDunecrest, OPERATION(PlayOnClick), OPERATION(GoldButtonClicked));

static float goldFactor() { return ConfigDataHelper::GetBattleConfig()->PVEGoldScaleReward; }

// Many labels are optional fields, so a missing one is passed over.
static void write(const Ref<Label>& label, const Text& text) {
    if (label) label->setText(text);
}

UIGameOverDunecrest::UIGameOverDunecrest() {
    TimeStep = 0.05f;
    TimeShow = 2;
}

// Decides both what PlayOnClick does and which caption the button gets, so the two stay in step. A
// ranked battle offers a rematch even when won.
bool UIGameOverDunecrest::LeadsOn() { return IsWon() && !player().IsDunecrestRankMode(); }
void UIGameOverDunecrest::PlayOnClick() { LeadsOn() ? NextMatchClick() : RematchClick(); }

void UIGameOverDunecrest::onActivated() {
    BattleEndScreen::onActivated();
    if (rematchButton) rematchButton->object()->setActive(!player().IsTutorialMode() && HasNextMatch());
    if (mainmenuButtom && player().IsTutorialMode()) startRoutine(DelayShowBtnReturnMenu());
    write(textDoubleReward, ToText(ConfigDataHelper::GetBattleConfig()->GoldDoubleReward));
}

Routine UIGameOverDunecrest::DelayShowBtnReturnMenu() {
    // Hidden first, so that in the tutorial the button appears only after a second.
    mainmenuButtom->object()->setActive(false);
    co_await seconds(1);
    mainmenuButtom->object()->setActive(true);
}

void UIGameOverDunecrest::onFirstFrame() {
    Medals().Settle();
    BattleResult();
    Show();
    LevelUpReward();
    bool toMap = player().IsPVEMode() && ConfigDataHelper::GetActiveWorlMap();
    write(textMainMenu, toMap ? ButtonContent::WorldMap() : ButtonContent::MainMenu());
    write(textReMatch, LeadsOn() ? ButtonContent::NextMatch() : ButtonContent::ReMatch());
    write(textGoldScaleReward, Format(ButtonContent::ScaleReward(), goldFactor()));
}

void UIGameOverDunecrest::BattleResult() {
    // Counts arrive by enemy id and are summed into kinds, whose numbers are the indices of
    // killTxts. With no kills reported the labels keep their text.
    if (auto byId = SocketI_GetTotalBotKilled->Call(); byId && !byId.isEmpty()) {
        KillsByKind kills = SumByKind(byId);
        for (int kind = 0; kind < killTxts.size(); ++kind)
            write(killTxts[kind], ToText(kills.at(size_t(kind))));
    }
    textTime->setText(TMK_Helper::UpdateLevelTimer(SocketI_GetTime->Call()));
    bool isRanked = player().IsDunecrestRankMode();
    if (pointCanvasGroup) pointCanvasGroup->setOpacity(1);
    if (maxRoundCanvasGroup) maxRoundCanvasGroup->setOpacity(!isRanked);
    // A ranked battle has no rounds or verdict to show, so it leaves before SocketI_GetRound is
    // called. The time has to be written above this line, as it is shown in both cases.
    if (isRanked) return textResult->setEnabled(false);

    auto [round, rounds] = SocketI_GetRound->Call();
    textCurrentRound->setText(ToText(round));
    textMaxRound->setText(Format("/{0}", rounds));
    textResult->setText(IsWon() ? InGameContent::DunecrestSuccess() : InGameContent::Loser());
    if (!IsWon()) textResult->setColor("red");
}

void UIGameOverDunecrest::Show() {
    auto& book = Medals();
    CashLines cash = Cash();
    SetTotalCash(cash.sum());
    for (auto& [value, text] : {std::pair{cash.kill, textKillCash},
                                {cash.level, textLevelCash},
                                {cash.farm, textFarmCash},
                                {cash.sub, textSubCash},
                                {cash.win, textWinCash},
                                {book.GetEXP(), textExp},
                                {book.GetSubExp(), textSubExp},
                                {book.GetWinExp(), textWinExp},
                                {book.GetFarmExp(), textFarmExp},
                                {book.GetTotalExp(), textTotalExp}})
        ShowPoint(value, text);
    ShowRankPoints();
}

// Outside ranked battles only kill marks bring points: their line moves up, and the others go.
void UIGameOverDunecrest::ShowRankPoints() {
    auto& book = Medals();
    ShowPoint(book.GetTotalRank(), textTotalPoint);
    ShowPoint(book.GetRankKill(), textKillPoint);
    ShowPoint(book.GetRankTimePlay(), textTimePlayPoint);
    ShowPoint(book.GetRankBestTime(), textBestTimePoint);
    ShowPoint(book.GetFarmRankPoint(), textFarmRankPoint);
    // Both captions are needed for the move below; without them all the lines stay as written
    // above.
    if (player().IsDunecrestRankMode() || !textKillPointLabel || !textFarmRankPointLabel) return;
    textKillPointLabel->setText(textFarmRankPointLabel->text());
    // Replaces the kill points written above, and so must come after them.
    ShowPoint(book.GetFarmRankPoint(), textKillPoint);
    for (auto& line : {textTimePlayPoint, textBestTimePoint, textFarmRankPoint})
        if (line) line->object()->parent()->setActive(false);
}

void UIGameOverDunecrest::SetTotalCash(int value) {
    ShowPoint(value, textTotalCash);
    ShowPoint(value, textTotalCash2);
}

// ---- doubling

void UIGameOverDunecrest::ShowX2(float scale, int) {
    // The buttons go first, so that the doubling is not offered again.
    for (auto& button : {rewardButton, admobButton})
        if (button) button->object()->setActive(false);
    CashLines cash = Cash();
    int total = 0;
    for (auto& [from, text] : {std::pair{cash.kill, textKillCash},
                               {cash.level, textLevelCash},
                               {cash.farm, textFarmCash},
                               {cash.sub, textSubCash},
                               {cash.win, textWinCash}}) {
        // Rounds twice: down after the medal scale, then up after the bonus. With 101 cash, a
        // medal scale of 1.5 and a bonus of 1.5, 151.5 becomes 151, and 226.5 becomes 227. The
        // total adds up these rounded lines, so it matches what the player sees.
        int to = int(std::ceil(float(truncated(Medals().GetScale() * float(from))) * scale));
        total += to;
        // A line of 0 stays 0 and needs no counting.
        if (from != 0) startRoutine(EffectShowPoint(from, to, text));
    }
    SetTotalCash(total);
    if (cashAnim) cashAnim->setTrigger("up");
    popups->ShowRatingApp();
}

void UIGameOverDunecrest::GoldButtonClicked() {
    // Tested before loadingObj is shown, so that the retry from the popup, which calls this method
    // again, is not turned away as busy.
    if (ConfigDataHelper::NoInternet())
        return popups->ShowPopupConfirmWithAction(PopupContent::NetworkError(),
                                                  {this, &UIGameOverDunecrest::GoldButtonClicked});
    // The visible loading object doubles as the lock against a second click while a request runs.
    // It is an optional field, and without it no purchase starts.
    if (!loadingObj || loadingObj->isSelfActive()) return;
    loadingObj->setActive(true);
    auto& book = Medals();
    // The same scaling and rounding down that ShowX2 applies before its bonus.
    auto scaled = [&](int amount) { return truncated(book.GetScale() * float(amount)); };
    auto request =
        DoublingRequest(scaled(book.GetTotalExp()), scaled(book.GetCash()), scaled(book.GetFarmCash()));
    request->IsPVE = player().IsPVEMode();
    // Counts only what comes on top of the experience already earned. In PVE with a factor of 3,
    // 50 points bring 100 more; a factor of 2.5 is cut to 1 and brings 50. Elsewhere the extra
    // equals the request's own amount.
    int moreExp = request->Exp * (request->IsPVE ? truncated(goldFactor() - 1) : 1);

    using Answer = Response<AdRewardEndGameResponseData>;
    // The answer comes later, so the handler checks that the screen is still there. Success and
    // failure share it, a failure passing null.
    auto take = [self = Ref(this)](Answer answer) {
        if (self) self->OnGoldAnswer(answer ? answer->ReturnCode : ReturnCode{});
    };
    startFuture([request, moreExp] { return C_DataManager::DoubleForGold(request, moreExp); })
        ->onSuccess(Action<void(Answer)>(take))
        ->onError(Action<void()>([take] { take(nullptr); }));
}

void UIGameOverDunecrest::OnGoldAnswer(ReturnCode code) {
    // Comes before the code is looked at, so that the button is free again after any answer.
    loadingObj->setActive(false);
    if (code == ReturnCode::OK) ShowX2(player().IsPVEMode() ? goldFactor() : 1, 0);
    if (code == ReturnCode::NotEnoughGold) popups->ShowPopupOk(InGameContent::NotEnoughtGold());
}

void UIGameOverDunecrest::OnTooLittleEnergy(int needed) {
    popups->ShowPopupConfirmWithAction(Format("{0} {1}", PopupContent::NeedEnergy(), needed), LoadMenu);
}

}
