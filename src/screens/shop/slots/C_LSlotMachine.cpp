/*
 * Runs a slot machine whose results come from the server. A press locks the spin buttons and sends
 * a request; the answer starts three reel routines and ShowOutcome, which hands over a win and
 * unlocks the buttons through EndSpin. Advert spins take the same path at bet 0, and one left
 * unanswered is kept for the next press. Beside this, messages about account, board and jackpot
 * update Account and Board, from which ShowWinners counts up the jackpot and draws the winners.
 * The counter and the board do nothing until DrawPayTable has loaded slotConfig.
 */
#include "screens/shop/slots/C_LSlotMachine.h"
#include "account/Answer.h"
#include "config/model/Account.h"
#include "config/model/Chests.h"
#include "config/model/Rewards.h"
#include "config/model/api/Account.h"
#include "config/model/api/Envelope.h"
#include "config/model/api/Rewards.h"
#include "config/rules/Find.h"
#include "engine/motion/Tween.h"
#include "engine/thread/Future.h"
#include "framework/dispatch/TimeManager.h"
#include "framework/util/Extensions.h"
#include "net/SignalRManager.h"
#include "services/AdmobManager.h"
#include "services/SoundManager.h"
#include "state/queries/Gifts.h"
#include "state/queries/Times.h"
#include "text/ArsenalTexts.h"
#include "text/Culture.h"
#include "text/Format.h"
#include "text/PopupTexts.h"
#include "text/ScreenTexts.h"
#include "widgets/ServerRequest.h"

namespace game {

REGISTER_COMPONENT(C_LSlotMachine, OPERATION(BetUpButtonClicked), OPERATION(BetDownButtonClicked),
                   OPERATION(CloseButtonClicked));

static constexpr int Jackpot = 8;  // the best outcome; higher ones win nothing

void C_LSlotMachine::SocketLink() {
    SocketO->OnJackpotLeaderboardChanged->Register({this, &C_LSlotMachine::OnJackpotLeaderboardChanged});
    SocketO->OnCurrencyChanged->Register({this, &C_LSlotMachine::OnCurrencyChanged});
}
void C_LSlotMachine::SocketUnlink() { SocketO->UnRegisterHandlers(); }

void C_LSlotMachine::OnComponentCreate() {
    spinButton->onClick.add({this, &C_LSlotMachine::SpinButtonClicked});
    spinButton2->onClick.add({this, &C_LSlotMachine::SpinButton2Clicked});
    admobButton->onClick.add({this, &C_LSlotMachine::AdmobButtonClicked});
    hearAdverts(this)
        ->requested({this, &C_LSlotMachine::ShowLoadingStatus})
        ->failed({this, &C_LSlotMachine::ShowLoadingStatus})  // the next one is on its way
        ->loaded({this, &C_LSlotMachine::ShowAdvertStatus})
        ->then({this, &C_LSlotMachine::SpinForAdvert});
    // The request is captured by itself, so the work in the future does not reach into this
    // component.
    startFuture([request = SocketI->SpinLeaderBoard] {
        return ask(request);
    })->onSuccess({this, &C_LSlotMachine::OnBoard});
    // Loads slotConfig without waiting for either answer; CountJackpot and DrawBoard return early
    // while it is null.
    DrawPayTable();
    startFuture([request = SocketI->GetAccount] {
        return ask(request);
    })->onSuccess({this, &C_LSlotMachine::OnAccount});
    if (auto hub = SignalRManager::Instance()) {
        hub->RegistJackpotCallBack(true);
        hub->SpinJackpotNtf->AddListener({this, &C_LSlotMachine::OnUpdateJackpot});
    }
}

// Who leaves while the reels still run gets the reward at once.
void C_LSlotMachine::OnComponentDestroy() {
    // Must come before the Dispose calls, because ShowReward publishes through SocketO.
    if (haveResult) ShowReward();
    SocketI->Dispose();
    SocketO->Dispose();
    if (auto hub = SignalRManager::Instance()) {
        hub->RegistJackpotCallBack(false);
        hub->SpinJackpotNtf->RemoveListener({this, &C_LSlotMachine::OnUpdateJackpot});
    }
}

// ---- paying

void C_LSlotMachine::SetBetIndex(int index) {
    int bets = slotConfig ? count(slotConfig->Bets) : 0;
    if (!bets) return;
    // With five bets, index 5 becomes 0 and index -1 becomes 4. Without a configuration the bet
    // stays as it was.
    betIndex = index < 0 ? bets - 1 : index < bets ? index : 0;
    DrawPayTable();
}

// The jackpot has its own counter where the configuration sets no prize for it.
void C_LSlotMachine::DrawPayTable() {
    slotConfig = ConfigDataHelper::GetSlotConfig();
    if (!slotConfig) return;
    int bet = at(slotConfig->Bets, betIndex);
    // The shorter list sets the limit, so neither the labels nor the configured prizes are read
    // past their end. At bet 5, a prize of 200 is written as 1000.
    int prizes = std::min(Rewards.size(), count(slotConfig->Rewards));
    for (int i = 0; i < prizes; ++i) Rewards[i]->setText(ToText(bet * slotConfig->Rewards[i]));
    // Copies the label and not the configuration: where the prizes end before this row, the label
    // still holds what ShowJackpot last wrote. Rewards therefore needs at least nine labels.
    barText->setText(Rewards[Jackpot]->text());
    totalBetText->setText(std::to_string(slotConfig->SpinGold));
    if (betText) betText->setText("× " + std::to_string(bet));
}

void C_LSlotMachine::SpinButtonClicked() {
    myAnimator->setTrigger("Gold");
    Spin(betIndex, false);
}
void C_LSlotMachine::SpinButton2Clicked() {
    myAnimator->setTrigger("Gold2");
    Spin(betIndex, false);
}

void C_LSlotMachine::SetButtons(bool interactable) {
    for (auto& button : {spinButton, spinButton2, admobButton}) button->setInteractable(interactable);
}

// ---- adverts

void C_LSlotMachine::AdmobButtonClicked() {
    // Stops only a player whose known count is used up; while the account has not arrived, the
    // press goes on.
    if (Account && Account->AccountInfo && Account->AccountInfo->FreeAdSpinRemain < 1)
        return SocketO->ShowPopupOk->Publish(PopupContent::OutOfReroll());
    myAnimator->setTrigger("Ad");
    // The advert for this spin was already watched, so no second one is shown.
    if (hasWatched_) return SpinForAdvert();
    auto adverts = AdmobManager::Instance();
    if (adverts && adverts->RewardVideoIsLoaded()) return adverts->ShowFor(this);
    SocketO->ShowPopupOk->Publish(PopupContent::NoAds());
    ShowLoadingStatus();
    if (adverts) adverts->RequestRewardedVideo();
}

void C_LSlotMachine::SpinForAdvert() {
    // Cleared before the order goes out, since KeepAdvertSpin sets it again if no answer comes.
    // The count moves the same way: 3 left becomes 2 here, and 3 again there.
    hasWatched_ = false;
    SetBetIndex(0);  // an advert pays no more, and the prizes must say so
    Spin(0, true);
    if (Account && Account->AccountInfo) --Account->AccountInfo->FreeAdSpinRemain;
    ShowAdvertStatus();
}

void C_LSlotMachine::ShowLoadingStatus() { ShowStatus(ButtonContent::Loading()); }
void C_LSlotMachine::ShowAdvertStatus() {
    bool hasSpins = Account && Account->AccountInfo && Account->AccountInfo->FreeAdSpinRemain > 0;
    ShowStatus(hasSpins ? ButtonContent::SpinAdmob() : ButtonContent::ComeBack());
}

void C_LSlotMachine::ShowStatus(const Text& text) {
    spinResultText->setText(text);
    spinResultText->object()->setActive(true);
    callLater({this, &C_LSlotMachine::HideStatus}, 2);
}
void C_LSlotMachine::HideStatus() { spinResultText->object()->setActive(false); }

// ---- spinning

void C_LSlotMachine::Spin(int bet, bool forAdvert) {
    // Stays locked until EndSpin, which a refused spin reaches directly and a successful one only
    // at the end of ShowOutcome.
    SetButtons(false);
    auto request = make<SpinRequestData>();
    request->BetIndex = bet;
    request->Admob = forAdvert;
    auto spin = askServer(this, SocketI->Spin, request)
                    ->then({this, &C_LSlotMachine::OnSpinSuccess})
                    ->otherwise({this, &C_LSlotMachine::EndSpin});
    if (forAdvert) spin->unanswered({this, &C_LSlotMachine::KeepAdvertSpin});
}

// The player has watched the advert: the next press gives the same order again.
void C_LSlotMachine::KeepAdvertSpin() {
    hasWatched_ = true;
    if (Account && Account->AccountInfo) ++Account->AccountInfo->FreeAdSpinRemain;
    ShowAdvertStatus();
    SocketO->ShowPopupOk->Publish(PopupContent::NotConnect());
}

void C_LSlotMachine::OnSpinSuccess(Ref<SpinResponseData> spin) {
    SoundManager::PlaySound(spinSound, 1);
    PresentReels(spin->Result, spin->Gold);
}

// A win shows its symbol, and bars beside it; otherwise all three differ.
void C_LSlotMachine::PresentReels(int outcome, int gold) {
    // From here until ShowReward the win is owed to the player, and OnComponentDestroy relies on
    // this flag to pay it out early. For a loss won_ is filled too, but not published.
    haveResult = outcome <= Jackpot;
    won_ = make<RewardItem>(RewardType::Currency, int(CurrencyId::Gold), gold, gold, gold);
    // Only the first three after the shuffle are shown. Outcome 2 gives 2, 2, 2, 8, 8: with just
    // two bars in the list, at least one reel must show the 2. Outcome 8 gives five bars. A loss
    // draws from eight different symbols without the bar, so no two reels match.
    auto symbols = haveResult ? List<int>{outcome, outcome, outcome, Jackpot, Jackpot}
                              : List<int>{0, 1, 2, 3, 4, 5, 6, 7};
    game::Shuffle(symbols);
    const std::array reels{image, image2, image3};
    // The reels stop one after another, at 2, 2.5 and 3 seconds. ShowOutcome counts from the same
    // moment, so changes to these times must be matched there.
    for (int i = 0; i < 3; ++i)
        startRoutine(SpinReel(reels[i], animSlots[i], sprites[symbols[i]], 2 + i * 0.5f));
    startRoutine(ShowOutcome(outcome, gold));
}

Routine C_LSlotMachine::SpinReel(Ref<Image> reel, Ref<SceneObject> running, Ref<Sprite> symbol, float time) {
    reel->object()->setActive(false);
    running->setActive(true);
    co_await seconds(time);
    running->setActive(false);
    // The new symbol is set while the picture is still hidden, so the old one does not flash up.
    reel->setPicture(symbol);
    reel->object()->setActive(true);
    SoundManager::PlaySound(stopSound, 1);
}

Routine C_LSlotMachine::ShowOutcome(int outcome, int gold) {
    bool hasWon = outcome <= Jackpot;
    // A win is celebrated as the last reel stops, at 3 seconds; a loss is told half a second
    // later.
    co_await seconds(hasWon ? 3 : 3.5f);
    if (hasWon) {
        SoundManager::PlaySound(cashSound, 1);
        LightUp(true, gold);
        co_await seconds(0.5f);
        LightUp(false, gold);
        ShowReward();
    } else
        ShowStatus(UITextContent::GoodLuck());
    myAnimator->setTrigger("Default");
    EndSpin();
}

void C_LSlotMachine::EndSpin() {
    // Must precede ShowWinners, because DrawBoard returns while spinButton is locked.
    SetButtons(true);
    ShowWinners();
}

void C_LSlotMachine::LightUp(bool on, int gold) {
    for (auto& light : choises) light->setActive(on);
    // The count takes 0.4 seconds, which fits into the half second that ShowOutcome leaves the
    // lights on.
    if (on && winText)
        Tween::number(*winText->object(), 0, float(gold), 0.4f, [text = winText](float value) {
            text->setText("+" + ConfigDataHelper::GetCurrencyFormat(int(value)));
        });
}

void C_LSlotMachine::ShowReward() {
    // Cleared before publishing, so that closing the screen afterwards does not hand over the same
    // win again.
    haveResult = false;
    SocketO->ShowPopupReward->Publish({won_});
}

// ---- the jackpot and its winners

void C_LSlotMachine::OnAccount(Response<GetAccountResponseData> answer) {
    if (!isOk(answer)) return;
    Account = answer->Data;
    ShowAdvertStatus();
}

void C_LSlotMachine::OnBoard(Response<SpinLeadearboardResponseData> answer) {
    if (!isOk(answer)) return;
    // An answer without data still gives an empty board, since ShowWinners does nothing while
    // Board is null.
    Board = answer->Data ? answer->Data : make<SpinLeadearboardResponseData>();
    ShowWinners();
}

void C_LSlotMachine::OnCurrencyChanged(int64_t, int64_t) {
    // The amounts are ignored: the change serves only as a signal to redraw, passed on to the main
    // thread.
    TimeManager::ExecuteOnMainThread({this, &C_LSlotMachine::ShowWinners});
}

void C_LSlotMachine::ShowWinners() {
    if (!Board) return;
    startRoutine(CountJackpot(Board->Jackpot));
    DrawBoard();
}

// The rows are drawn with the next change of the wallet, or after the next spin.
void C_LSlotMachine::OnJackpotLeaderboardChanged(List<Ref<MLeaderboardAttribute>> rows) {
    TimeManager::ExecuteOnMainThread([self = Ref(this), rows] {
        // The component may be gone by the time the main thread gets here.
        if (!self) return;
        auto& board = self->Board;
        if (!board) board = make<SpinLeadearboardResponseData>();
        // Only the rows are replaced; the jackpot already stored in the board is kept.
        board->Leaderboards = rows;
        self->startRoutine(self->CountJackpot(board->Jackpot));
    });
}

void C_LSlotMachine::OnUpdateJackpot(int jackpot) {
    // Only stored here; the counter moves when CountJackpot next runs. Without a board the number
    // is dropped.
    if (Board) Board->Jackpot = float(jackpot);
}

Routine C_LSlotMachine::CountJackpot(float jackpot) {
    constexpr int Steps = 8;
    if (!slotConfig) co_return;
    // The jackpot shown is the amount from the server plus the configured prize of its row: 500
    // and 1000 give 1500.
    int target = newJackpot = int(jackpot) + at(slotConfig->Rewards, Jackpot);
    // From 1000 to 1800 this makes eight steps of 100. From 1000 to 1005 the division gives 0, so
    // the step is raised to 1 and the loop ends after five. A lower target skips the loop and is
    // shown at once.
    int value = currentJackpot, step = std::max((target - value) / Steps, 1);
    for (int i = 0; i < Steps && value < target; ++i) {
        ShowJackpot(value += step);
        co_await seconds(0.05f);
    }
    // Makes up for the rounded step: from 1000 to 1015 the loop ends at 1008.
    ShowJackpot(target);
    // Takes the shared newJackpot and not target, so if another count began meanwhile, the next
    // one starts from the latest goal.
    currentJackpot = newJackpot;
}

void C_LSlotMachine::ShowJackpot(int gold) {
    auto text = ConfigDataHelper::GetCurrencyFormat(gold);
    Rewards[Jackpot]->setText(text);
    barText->setText(text);
}

// First comes the latest jackpot with its amount, then wins by their row of the pay table. The last row is
// the latest win of any kind: a jackpot stands there by its amount or by its row. All of them wait while the
// player's own reels run, lest they tell what these will show.
void C_LSlotMachine::DrawBoard() {
    if (!slotConfig || !spinButton->isInteractable()) return;
    auto& wins = Board->Leaderboards;
    int rows = std::min(count(wins), NameTexts.size());
    for (int i = 0; i < rows; ++i) {
        auto& win = wins[i];
        if (!win) continue;
        // Row 0 carries an amount in Id, later rows a pay table row. If row 0 holds 50000, a later
        // row with Id 8 shows 50000 too, while one with Id 2 shows the configured prize of row 2.
        // A later Id above 8 is taken as an amount.
        int prize = i && win->Id == Jackpot && wins[0] ? wins[0]->Id : win->Id;
        NameTexts[i]->setText(win->Name);
        GoldTexts[i]->setText(i && prize <= Jackpot ? ToText(at(slotConfig->Rewards, prize))
                                                    : ConfigDataHelper::GetCurrencyFormat(prize));
        auto when = DateAndTime(win->DateTime).str();
        // Keeps the part before the first space; without a space, the whole text stays.
        TimeTexts[i]->setText(when.substr(0, when.find(' ')));
    }
}

}
