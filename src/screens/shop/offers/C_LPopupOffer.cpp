/*
 * Opens the popup, chooses its pages and turns them. Opening waits for the store's products and
 * then the profile; ShowFirstPage shows either the page about adverts or the queue of gold,
 * weapons and packs. The queue lives in mode_ and showIndex, which name the next page, and
 * declining, buying, running out of time and closing the cash shop all lead to
 * CancelButtonClicked, which advances it. Nothing turns until initDone is set, nor while
 * cashShopCreate is. The methods that fill a page may call CancelButtonClicked themselves to pass
 * it over.
 */
#include "screens/shop/offers/C_LPopupOffer.h"
#include "assets/AssetBundleLoading.h"
#include "config/model/Events.h"
#include "config/model/Store.h"
#include "config/model/api/Account.h"
#include "config/model/api/Envelope.h"
#include "config/model/api/Rewards.h"
#include "config/rules/Find.h"
#include "engine/device/Store.h"
#include "engine/scene/World.h"
#include "engine/thread/Future.h"
#include "framework/dispatch/TimeManager.h"
#include "state/Config.h"
#include "state/ExtendedPlayerData.h"
#include "state/queries/Events.h"
#include "state/queries/Features.h"
#include "state/queries/Store.h"
#include "state/queries/Times.h"
#include "widgets/offers/Backstage.h"
#include "widgets/offers/Offers.h"
#include "wiring/E_TMK_UI_Layer.h"

namespace game {

REGISTER_COMPONENT(C_LPopupOffer);

void C_LPopupOffer::SocketLink() {
    auto& o = *SocketO;
    using C = C_LPopupOffer;
    o.LayerCreate->Register({this, &C::OnLayerCreate});
    o.LayerDestroy->Register({this, &C::OnLayerDestroy});
    o.InitIAPComplete->Register({this, &C::OnInitIAPComplete});
    o.OnMailPurchasesResponseDataChange->Register({this, &C::OnMailPurchasesResponseDataChange});
}
void C_LPopupOffer::SocketUnlink() { SocketO->UnRegisterHandlers(); }

void C_LPopupOffer::OnComponentAwake() { TimeToShow = world().realTime(); }
void C_LPopupOffer::OnComponentDestroy() {
    contextEvent = nullptr;  // it holds the popup
    SocketI->Dispose();
    SocketO->Dispose();
}

// ---- opening

void C_LPopupOffer::OnComponentCreate() {
    // No content equals null, so all four are switched off until a page is chosen.
    ShowOnly(nullptr);
    if (!ValidateLayer()) return Hide();
    byAdBtn->onClick.add({this, &C_LPopupOffer::byAdBtnClicked});
    noByAdBtn->onClick.add({this, &C_LPopupOffer::NoByAdBtnClicked});
    ValidateIAP();
}

// Offers come over the menu, the campaign map and the tutorial alone.
bool C_LPopupOffer::ValidateLayer() {
    // With no layer below there is nothing to object to, and the popup may open.
    auto below = SocketI->GetPreLayer->Call();
    if (!below) return true;
    for (auto* layer : {"E_LMainMenu", "E_LCampaign", "E_LTutorial"})
        if (detail::isA(below.get(), layer)) return true;
    return false;
}

// Products that are already there let it go on at once. Otherwise the store is started, unless
// that was done before, and OnInitIAPComplete continues from there.
void C_LPopupOffer::ValidateIAP() {
    auto products = SocketI->GetProduct->Call();
    if (count(products)) return Init();
    if (!SocketI->GetInitIAP->Call()) SocketO->InitIAPProduct->Publish();
}

void C_LPopupOffer::OnInitIAPComplete() { TimeManager::ExecuteOnMainThread({this, &C_LPopupOffer::Init}); }

void C_LPopupOffer::OnComponentUpdate() {
    constexpr double LifeTimeMax = 6;  // seconds that it waits for the store and the profile
    if (initDone || world().realTime() - TimeToShow <= LifeTimeMax) return;
    // Set here as well, so that a profile arriving after the wait finds the opening closed and
    // shows no page.
    initDone = true;
    Hide();
}

void C_LPopupOffer::Init() {
    // The task captures the request alone and needs nothing of the popup while it waits.
    startFuture([request = SocketI->GetProfile] {
        return ask(request);
    })->onSuccess({this, &C_LPopupOffer::ShowFirstPage});
}

static bool offersNoAdverts(const Response<GetProfileResponseData>& profile) {
    if (!profile || !profile->Data) return true;
    return !profile->Data->ShowAd && player().AdEndGameShowed && !player().HavePurchase;
}

void C_LPopupOffer::ShowFirstPage(Response<GetProfileResponseData> profile) {
    // Only the first arrival passes, be it a profile or the end of the wait. The flag must also be
    // set before GetOtherEvent, because CancelButtonClicked returns while it is false.
    if (std::exchange(initDone, true)) return;
    if (offersNoAdverts(profile))
        ShowNoAdverts();
    else
        GetOtherEvent();
}

// ---- which offers

void C_LPopupOffer::GetOtherEvent() {
    if (auto account = SocketI->GetAccount->Call()) PlayerData = account->Data;
    // Copies: what is bought meanwhile leaves the lists of the account, and would move the pages.
    WeaponEvents = orEmpty(SocketI->GetTryWeaponEvents->Call()).copy();
    // A trial stands alone: the gold list and the groups stay empty, so the queue runs through
    // Gold without a page and begins at Weapons.
    isTrial_ = !WeaponEvents.isEmpty();
    if (!isTrial_) {
        GoldEvents = orEmpty(SocketI->GetGoldEvents->Call()).copy();
        WeaponEvents = orEmpty(SocketI->GetWeaponEvents->Call()).copy();
        GroupSpecialEvents(SocketI->GetSpecialEvents->Call());
    }
    // The first page does not wait for this answer; until it comes, WasBoughtForMoney finds no
    // purchases.
    startFuture([request = SocketI->GetMailPurchases] {
        return ask(request);
    })->onSuccess([self = Ref(this)](Response<GetMailPurchaseResponseData> answer) {
        if (self && answer) self->MailPurchases = answer->Data;
    });
    CancelButtonClicked();
}

// The newest groups come first.
void C_LPopupOffer::GroupSpecialEvents(const Offers& special) {
    // Running backwards over parents 1, 1, 1, 2, 2, 2 gives the group of 2 first and then that of
    // 1, each with its offers in reverse.
    for (int i = count(special) - 1; i >= 0; --i) {
        auto group = std::ranges::find_if(
            groups_, [&](auto& group) { return group[0]->ParentId == special[i]->ParentId; });
        // Inserting may move the vector's storage, so the iterator is taken anew from insert.
        if (group == groups_.end()) group = groups_.insert(group, Offers::empty());
        group->add(special[i]);
    }
}

// ---- paging

int C_LPopupOffer::PagesOf(Mode mode) const {
    return mode == Gold ? count(GoldEvents) : mode == Weapons ? count(WeaponEvents) : int(groups_.size());
}

// Looks for the next page from where the queue stands. With one gold offer, no weapons and two
// groups, showIndex is 1 after the gold page, so Gold is used up, Weapons is passed over and the
// first group shows. When Over is reached, the popup closes.
void C_LPopupOffer::CancelButtonClicked() {
    if (cashShopCreate || !initDone) return;
    for (; mode_ != Over; mode_ = Mode(mode_ + 1), showIndex = 0)
        if (showIndex < PagesOf(mode_)) return HandleSelectionPageChangedEvent();
    Close();
}

void C_LPopupOffer::HandleSelectionPageChangedEvent() {
    // The index moves on before the page is filled. A page that passes itself over therefore
    // reaches the one after it, where it would otherwise call itself without end.
    int page = showIndex++;
    if (mode_ == Gold) return UpdateGoldContent(GoldEvents[page]);
    if (mode_ == Weapons) return UpdateWeaponContent(WeaponEvents[page]);
    constexpr int WholeGroup = 3;
    if (groups_[size_t(page)].size() != WholeGroup) return CancelButtonClicked();
    UpdateSpecialContent(groups_[size_t(page)]);
}

void C_LPopupOffer::ShowOnly(const Ref<SceneObject>& content) {
    for (auto& each : {contentAdObj, contentGoldObj, contentWeaponObj, contentStartPackObj})
        each->setActive(each == content);
}

// The news feed follows only when the queue has run out; the places that call Hide directly skip
// it.
void C_LPopupOffer::Close() {
    if (ConfigDataHelper::IsNewFeedDue()) SocketO->ShowPopupNewFeed->Publish();
    Hide();
}

void C_LPopupOffer::StartCountDown(const EventData& offer, const Ref<Label>& text) {
    // The countdown of the page before has to stop, or its end would turn this page. An offer that
    // starts at 10:00 with 24 hours ends at 10:00 the next day.
    stopRoutines();
    startRoutine(ConfigDataHelper::CountDown(offer.TimeStart.addHours(offer.LifeTimeHour), text,
                                             {this, &C_LPopupOffer::CancelButtonClicked}));
}

void C_LPopupOffer::OnDecline(const Ref<Button>& button, const Ref<EventData>& offer,
                              const Ref<Toggle>& dontShowAgain) {
    // Pages of one kind share their button and toggle. Old handlers are removed here, and the
    // toggle is cleared after it is read, so that a tick does not carry over to the next offer.
    button->onClick.removeAll();
    button->onClick.add([this, offer, dontShowAgain] {
        if (dontShowAgain->isOn()) Config::SetBool(OfferKey(*offer), true);
        dontShowAgain->setOn(false);
        CancelButtonClicked();
    });
}

// ---- what happens meanwhile

void C_LPopupOffer::OnMailPurchasesResponseDataChange(Response<GetMailPurchaseResponseData> response) {
    // The mode is noted when the message arrives, as the page may have turned by the time the main
    // thread runs this.
    TimeManager::ExecuteOnMainThread([self = Ref(this), response, wasWeapon = mode_ == Weapons] {
        if (!self || !response) return;
        // The new list must be stored first, because MoveOnAfterPurchase searches it.
        self->MailPurchases = response->Data;
        self->MoveOnAfterPurchase(wasWeapon);
    });
}
// On gold and pack pages a change in the purchases is enough to move on. A weapon page stays
// unless a mail names the product of its own weapon.
void C_LPopupOffer::MoveOnAfterPurchase(bool wasWeapon) {
    if (!wasWeapon || WasBoughtForMoney()) CancelButtonClicked();
}

static bool isCashShop(const Ref<E_TMK_UI_Layer>& layer) {
    return layer && std::string_view(layer->type().name) == "E_LShopCash";
}
void C_LPopupOffer::OnLayerCreate(Ref<E_TMK_UI_Layer> layer) {
    if (isCashShop(layer)) cashShopCreate = true;
}
void C_LPopupOffer::OnLayerDestroy(Ref<E_TMK_UI_Layer> layer) {
    if (!isCashShop(layer)) return;
    // Has to be cleared before CancelButtonClicked, which does nothing while it is set.
    cashShopCreate = false;
    // Who went for the gold that a gun costs finds its offer as he left it.
    if (mode_ == Weapons && showIndex > 0) --showIndex;
    // On the second weapon page showIndex was 2 and is now 1, so this call fills that same page
    // again. From a gold page it goes on to the next.
    CancelButtonClicked();
}

// ---- a game without adverts

static constexpr int RemoveAdverts = 10;  // the product

// This page stands outside the queue. The configured product leads to its ProductID, and that to
// the store's price; if either is not found, the label keeps its text.
void C_LPopupOffer::ShowNoAdverts() {
    ShowOnly(contentAdObj);
    auto sold = ConfigDataHelper::GetIAPProductByID(RemoveAdverts);
    auto product = sold ? SocketI->GetProductByProductID->Call(sold->ProductID) : nullptr;
    if (product) priceTxt->setText(product->priceText);
}

// Buying ends like declining: the server is told and the popup hides, without waiting for the
// purchase to finish.
void C_LPopupOffer::byAdBtnClicked() {
    SocketO->BuyProduct->Publish(RemoveAdverts);
    NoByAdBtnClicked();
}
// The server remembers that it was offered.
void C_LPopupOffer::NoByAdBtnClicked() {
    // The answer is not awaited, and the task holds only the request, so it does not depend on the
    // popup that is hidden next.
    startFuture([request = SocketI->UpdateRemoveAd] { ask(request); });
    Hide();
}

}
