// More cash for watching an advert.
#include "battle/results/BattleEndScreen.h"
#include "account/C_DataManager.h"
#include "battle/score/UIBattleMedalManager.h"
#include "config/model/api/Battle.h"
#include "config/model/api/Envelope.h"
#include "engine/thread/Future.h"
#include "net/api/C_ApiManager.h"
#include "services/AdmobManager.h"
#include "state/ExtendedPlayerData.h"
#include "state/queries/Adverts.h"
#include "state/queries/Battle.h"
#include "state/queries/Connection.h"
#include "text/ArsenalTexts.h"
#include "text/Culture.h"
#include "text/Format.h"
#include "text/PopupTexts.h"
#include "text/ResultTexts.h"

namespace game {

static Text offer() {
    return Format(ButtonContent::ScaleReward(),
                  Decimal(ToText(ConfigDataHelper::GetPVEAdScaleReward()).str()));
}

// Lessons get no button. From here on the advert events drive it: request, load and failure change
// its caption through ShowAdvertState, and a reward leads to OnVideoRewarded.
void BattleEndScreen::OfferAdvert() {
    if (admobButton) admobButton->object()->setActive(!player().IsTutorialMode());
    if (textAdmobDoubleReward) textAdmobDoubleReward->setText(offer());
    hearAdverts(this)
        ->whileActive()
        ->requested({this, &BattleEndScreen::OnVideoRequest})
        ->loaded({this, &BattleEndScreen::OnVideoLoaded})
        ->failed({this, &BattleEndScreen::OnVideoFailedToLoad})
        ->on(&AdmobManager::OnRewardedAdOpening, {this, &BattleEndScreen::OnRewardedAdOpening})
        ->rewarded({this, &BattleEndScreen::OnVideoRewarded});
}

// If no video is ready, the click asks for one, so that a later click may find it.
void BattleEndScreen::AdsButtonClicked() {
    auto adverts = AdmobManager::Instance();
    if (adverts && adverts->RewardVideoIsLoaded())
        return adverts->ShowRewardVideo(RewardedVideoType::EndGame);
    popups->ShowPopupOk(PopupContent::NoAds());
    if (adverts) adverts->RequestRewardedVideo("");
}

// Without a caption the button goes.
void BattleEndScreen::ShowAdvertState(Text caption, bool isBusy) {
    if (loadingObj2) loadingObj2->setActive(isBusy);
    // A caption changes the text only: a button that has been hidden isn't brought back when
    // another video loads.
    if (caption && textAdmobDoubleReward) textAdmobDoubleReward->setText(caption);
    if (!caption && admobButton) admobButton->object()->setActive(false);
}
void BattleEndScreen::OnVideoRequest() { ShowAdvertState(ButtonContent::Loading(), true); }
void BattleEndScreen::OnVideoLoaded() { ShowAdvertState(offer(), false); }
void BattleEndScreen::OnVideoFailedToLoad() { ShowAdvertState(ButtonContent::Reload(), false); }
void BattleEndScreen::OnRewardedAdOpening() {
    // The button goes when the video opens, before any reward, so it can't be clicked again while
    // the claim is under way.
    if (IsOwnAdvert()) ShowAdvertState(nullptr, false);
}

// Without a network nothing is claimed yet. Confirming the popup comes back here, so all the
// conditions are checked again.
void BattleEndScreen::OnVideoRewarded() {
    if (!UIBattleMedalManager::Instance() || !IsOwnAdvert()) return;
    if (ConfigDataHelper::NoInternet())
        return popups->ShowPopupConfirmWithAction(PopupContent::NetworkError(),
                                                  {this, &BattleEndScreen::OnVideoRewarded});
    ClaimAdvertReward();
}

Ref<AdRewardEndGameRequestData> BattleEndScreen::DoublingRequest(int exp, int cash, int cashDrop) {
    auto request = make<AdRewardEndGameRequestData>();
    request->AdUnitID = ConfigDataHelper::GetAdUnitRewardEndGame();
    request->Exp = exp;
    request->Cash = cash;
    request->CashDrop = cashDrop;
    request->IsPVE = true;
    request->AppName = C_ApiManager::productName;
    request->HavePlatiumChest = C_DataManager::HavePlatitumChest();
    request->ModeType = player().ModeType;
    return request;
}

void BattleEndScreen::ClaimAdvertReward() {
    if (loadingObj2) loadingObj2->setActive(true);
    // Rounds up, where the battle's report cuts off: 1.5 times 7 is 11 here and 10 there.
    auto times = [](float factor, int amount) { return int(std::ceil(factor * float(amount))); };
    auto& book = Medals();
    float scale = book.GetScale();
    // For farm cash only the surplus is asked for, hence the factor less 1. With farm cash of 100,
    // a scale of 1.5 and an advert factor of 3, CashDrop is 2 * 150 = 300.
    auto request =
        DoublingRequest(times(scale, book.GetTotalExp()), times(scale, book.GetCash()),
                        times(ConfigDataHelper::GetPVEAdScaleReward() - 1, times(scale, book.GetFarmCash())));

    // The account gets it also when the player has left meanwhile.
    using Answer = Response<AdRewardEndGameResponseData>;
    // A missing answer offers to claim again, while a refusal does not. Both then reach
    // OnAdvertAnswer as null, which ends the busy sign.
    auto take = [self = Ref(this)](Answer answer) {
        if (!self) return;
        if (!answer)
            self->popups->ShowPopupConfirmWithAction(ResultContent::AskForReward(),
                                                     {self, &BattleEndScreen::ClaimAdvertReward});
        self->OnAdvertAnswer(isOk(answer) ? answer->Data : nullptr);
    };
    // The work captures only the finished request, so it touches neither the screen nor the medals
    // while it runs.
    startFuture([request] { return C_DataManager::DoubleForAdvert(request); })
        ->onSuccess(Action<void(Answer)>(take))
        ->onError(Action<void()>([take] { take(nullptr); }));
}

// Null means that nothing was granted, and the button is left as it was. The cash shown is the
// amount in the answer, not the one worked out for the request.
void BattleEndScreen::OnAdvertAnswer(const Ref<AdRewardEndGameResponseData>& granted) {
    if (loadingObj2) loadingObj2->setActive(false);
    if (!granted) return;
    if (admobButton) admobButton->object()->setActive(false);
    ShowX2(player().IsPVEMode() ? ConfigDataHelper::GetPVEAdScaleReward() : 1, granted->MoreCash);
}

}
