/*
 * Shows the player's energy as a number and a row of bars, and offers ways to get more. Whatever
 * the source, a new amount arrives through OnEnergyChanged, is kept in energy_ and is drawn by
 * ShowEnergy on the main thread. The advert and gold buttons check IsFull first, then ask the
 * server, whose own refusal for full energy leads to the same message. The energy configuration
 * may be missing, so it is tested before use.
 */
#include "screens/rewards/C_LPopupEnergy.h"
#include "config/model/Features.h"
#include "config/model/api/Account.h"
#include "config/model/api/Envelope.h"
#include "engine/scene/World.h"
#include "engine/thread/Future.h"
#include "framework/dispatch/TimeManager.h"
#include "services/AdmobManager.h"
#include "services/StonepikeAnalytics.h"
#include "state/ExtendedPlayerData.h"
#include "state/queries/Adverts.h"
#include "state/queries/Gifts.h"
#include "state/queries/Times.h"
#include "text/ArsenalTexts.h"
#include "text/Casing.h"
#include "text/Format.h"
#include "text/PopupTexts.h"
#include "text/ScreenTexts.h"
#include "widgets/ServerRequest.h"

namespace game {

REGISTER_COMPONENT(C_LPopupEnergy);

void C_LPopupEnergy::SocketLink() {
    // player() is shared beyond this popup, so SocketUnlink has to remove this listener by naming
    // the same object and method.
    player().OnEnergyChanged->AddListener({this, &C_LPopupEnergy::OnEnergyChanged});
    SocketO->OnEnergyChanged->Register({this, &C_LPopupEnergy::OnEnergyChanged});
    SocketO->ShowMoreEnergy->Register({this, &C_LPopupEnergy::OnShowMoreEnergy});
    SocketO->DisableGoVip->Register({this, &C_LPopupEnergy::OnDisableGoVip});
}
void C_LPopupEnergy::SocketUnlink() {
    player().OnEnergyChanged->RemoveListener({this, &C_LPopupEnergy::OnEnergyChanged});
    SocketO->OnEnergyChanged->UnRegister();
    SocketO->ShowMoreEnergy->UnRegister();
    SocketO->DisableGoVip->UnRegister();
}

void C_LPopupEnergy::OnComponentCreate() {
    closeButton->onClick.add({this, &C_LPopupEnergy::CloseClicked});
    if (hideButton) hideButton->onClick.add({this, &C_LPopupEnergy::CloseClicked});
    watchAdButton->onClick.add({this, &C_LPopupEnergy::WatchAdButtonClicked});
    buyEnergyButton->onClick.add({this, &C_LPopupEnergy::BuyEnergyButtonClicked});
    goVIPbutton->onClick.add({this, &C_LPopupEnergy::Tovipchange});
    hearAdverts(this)
        ->requested({this, &C_LPopupEnergy::OnVideoRequest})
        ->loaded({this, &C_LPopupEnergy::OnVideoLoaded})
        ->failed({this, &C_LPopupEnergy::OnVideoFailedToLoad})
        ->then({this, &C_LPopupEnergy::OnVideoRewarded});
    Init();
    // The answer comes by way of the account cache, which tells everybody.
    startFuture([request = SocketI->GetEnergy] { return ask(request, false); });
    SocketO->EnableTab->Publish(ShopTab::Tabs::Sub, 0);
    // There is one slot for the countdown, and the latest popup to be created takes it.
    ConfigDataHelper::OnCountDownChange = {this, &C_LPopupEnergy::OnCountDownChange};
}

void C_LPopupEnergy::OnComponentDestroy() {
    // The slot is emptied only if it still points here; otherwise the handler of whoever took it
    // over since would be lost.
    if (ConfigDataHelper::OnCountDownChange == Action<void(Text)>(this, &C_LPopupEnergy::OnCountDownChange))
        ConfigDataHelper::OnCountDownChange = nullptr;
    SocketI->Dispose();
    SocketO->Dispose();
}

void C_LPopupEnergy::Init() {
    auto config = ConfigDataHelper::GetEnergyConfig();
    if (!config) return;
    goldPriceTxt->setText(ToText(config->Gold));
    energyGoldTxt->setText(ToText(config->Energy));
    energyAdTxt->setText(ToText(config->AdEnergy));
}

// Puts the panel back on its anchor at a fixed height; only the width depends on how many buttons
// are shown.
static void place(Rectangle& panel, float width) {
    panel.setAnchoredPosition(Vec2(0));
    panel.setSize({width, 674});
}

// Turns the popup into its form for a player who lacks energy: the tab and refill label go, the
// two headings come.
void C_LPopupEnergy::OnShowMoreEnergy() {
    energyTab->setActive(false);
    EnergyRefill->object()->setActive(false);
    for (auto& heading : {getEnergy, moreEnergy2}) heading->object()->setActive(true);
    moreEnergy2->rectangle().setAnchoredPosition({24.346f, 137});
    place(*EnergyPopup, 1178);
    // Has to follow the wide placing above, since it narrows the same panel from 1178 to 933.3828.
    if (player().MoreEnery) OnDisableGoVip();
}

// Closes the gap left by the subscription button: the other two buttons get new places and the
// panel shrinks to fit them.
void C_LPopupEnergy::OnDisableGoVip() {
    goVIPbutton->object()->setActive(false);
    Rectangle::of(*watchAdButton->object())->setAnchoredPosition({480, -297.6274f});
    Rectangle::of(*buyEnergyButton->object())->setAnchoredPosition({917, -297.6274f});
    place(*EnergyPopup, 933.3828f);
}

// ---- what there is

// May be told by another thread.
void C_LPopupEnergy::OnEnergyChanged(Ref<GetEnergyResponseData> energy) {
    energy_ = std::move(energy);
    TimeManager::ExecuteOnMainThread({this, &C_LPopupEnergy::ShowEnergy});
}

// Callers must have checked that the configuration exists. A Max of 20 with 5 extra gives 25.
static int capacity() { return ConfigDataHelper::GetEnergyConfig()->Max + player().MoreEnery; }

void C_LPopupEnergy::ShowEnergy() {
    // Either half may still be missing when news arrives, and then the labels stay as they are.
    if (!energy_ || !ConfigDataHelper::GetEnergyConfig()) return;
    int most = capacity();
    bool isUnlimited = player().IsUnlimitEnery;
    // The cap is written back into energy_, so IsFull sees it too. With room for 25, an Amount of
    // 30 becomes 25 and the label reads 25/25. Unlimited energy shows as full but leaves Amount
    // alone.
    if (!isUnlimited) energy_->Amount = std::min(energy_->Amount, most);
    int have = isUnlimited ? most : energy_->Amount;
    energyHave->setText(Format("{0}/{1}", have, most));
    ShowBars(most, have);
    countDownTxt->object()->setActive(have < most);
}

void C_LPopupEnergy::ShowBars(int capacity, int have) {
    while (int(bars->children().size()) < capacity) instantiate(bar, bars.get());
    // Bars are added but not destroyed; surplus ones are hidden. With 7 bars, capacity 5 and 3
    // points, bars 0 to 2 get the default colour, 3 and 4 get colorEnergy, and 5 and 6 are hidden.
    for (int i = 0; i < int(bars->children().size()); ++i) {
        auto& shown = bars->children()[size_t(i)];
        shown->setActive(i < capacity);
        shown->get<Image>()->setColor(i < have ? Color() : colorEnergy);
    }
}

// False while the amount or the configuration is unknown, which leaves the decision to the server.
// Unlimited energy needs its own test because Amount may then be below capacity.
bool C_LPopupEnergy::IsFull() const {
    return energy_ && ConfigDataHelper::GetEnergyConfig() &&
           (player().IsUnlimitEnery || energy_->Amount >= capacity());
}

// ---- for an advert

void C_LPopupEnergy::WatchAdButtonClicked() {
    if (IsFull()) return SocketO->ShowPopupOk->Publish(PopupContent::FullEnergy());
    // An unknown count of remaining adverts does not block the button.
    if (energy_ && ConfigDataHelper::GetEnergyConfig() && energy_->AdRemain < 1)
        return SocketO->ShowPopupOk->Publish(PopupContent::OutOfReroll());
    // Nothing is granted here; that waits for OnVideoRewarded.
    if (auto adverts = AdmobManager::Instance()) adverts->ShowFor(this, RewardedVideoType::MoreEnegry);
}

void C_LPopupEnergy::ShowAdvertState(const Text& caption, bool isLoading) {
    actionTxt->setText(caption);
    if (loadingObj) loadingObj->setActive(isLoading);
}
void C_LPopupEnergy::OnVideoRequest() { ShowAdvertState(ButtonContent::Loading(), true); }
void C_LPopupEnergy::OnVideoLoaded() { ShowAdvertState(toUpper(UITextContent::Energy()), false); }
void C_LPopupEnergy::OnVideoFailedToLoad() { ShowAdvertState(ButtonContent::PleaseTryAgain(), false); }

void C_LPopupEnergy::OnVideoRewarded() {
    // Success has no handler of its own: the display changes when OnEnergyChanged is told the new
    // amount.
    askServer(this, SocketI->AdRewardFreeEnergy, ConfigDataHelper::GetAdUnitFreeCrate())
        ->on(ReturnCode::FullEnergy, {this, &C_LPopupEnergy::SayFull});
}

void C_LPopupEnergy::SayFull() { SocketO->ShowPopupOk->Publish(PopupContent::FullEnergy()); }

// ---- for gold

void C_LPopupEnergy::BuyEnergyButtonClicked() {
    // Saves a request when the answer is already known. The server can still refuse if energy_ was
    // out of date, hence the handler for FullEnergy below.
    if (IsFull()) return SayFull();
    askServer(this, SocketI->BuyEnergy, make<BuyEnergyRequestData>())
        ->then(Action<void()>([this] { SocketO->ShowPopupOk->Publish(PopupContent::PurchaseItemSuccess()); }))
        ->on(ReturnCode::FullEnergy, {this, &C_LPopupEnergy::SayFull});
}

// ---- for good

void C_LPopupEnergy::Tovipchange() {
    // Opens the subscription tab of the shop; this popup does not ask to be hidden.
    SocketO->ShowCashShop->Publish(ShopTab::Tabs::Sub, 2);
    StonepikeAnalytics::LogEvent(EventName::MainToPurchase);
}

}
