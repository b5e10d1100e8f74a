/*
 * Runs the tabs of the shop, opens a page for each special pack, and redraws when offers, the
 * account or other layers change. A tab comes on through its toggle, whose listener is
 * OnTabChanged, or by a direct call where it has no toggle; OnTabChanged shows the container and
 * has Display fill it. Toggles and containers are looked up by tab and may be null. News of offers
 * and of the account goes to the main thread before it touches a widget. Countdowns are routines
 * of this component and are stopped all at once, so whoever stops them has to start the ones still
 * needed.
 */
#include "screens/shop/cash/C_CashShop.h"
#include "config/model/Events.h"
#include "config/model/api/Account.h"
#include "config/model/api/Envelope.h"
#include "config/rules/Find.h"
#include "config/settings/ServiceSettings.h"
#include "engine/device/Phone.h"
#include "engine/ui/Canvas.h"
#include "framework/dispatch/TimeManager.h"
#include "state/queries/Events.h"
#include "state/queries/Times.h"
#include "text/ArsenalTexts.h"
#include "text/PopupTexts.h"
#include "widgets/offers/Offers.h"
#include "wiring/E_TMK_UI_Layer.h"

namespace game {

REGISTER_COMPONENT(C_CashShop);

void C_CashShop::SocketLink() {
    auto& o = *SocketO;
    using C = C_CashShop;
    o.EnableTab->Register({this, &C::EnableTab});
    o.OnGoldEventDataChange->Register({this, &C::OnGoldEventDataChange});
    o.OnSpecialEventDataChange->Register({this, &C::OnSpecialEventDataChange});
    o.OnAccountDataChange->Register({this, &C::OnAccountDataChange});
    o.InitIAPComplete->Register({this, &C::OnInitIAPComplete});
    o.LayerDestroy->Register({this, &C::OnLayerDestroy});
    o.OnBack->Register({this, &C::OnBack});
    o.EnableEvent->Register({this, &C::HandleEnableEvent});
    o.PurchaseEvent->Register([this](int id) { HandlePurchaseStore(Tabs::Event, id); });
    // Answers with an empty text where the copy has no label for the time.
    o.GetTimeEvent->Register([this] { return eventTimeTxt ? eventTimeTxt->text() : Text(""); });
}
void C_CashShop::SocketUnlink() { SocketO->UnRegisterHandlers(); }

// The account drops from its own list what is over, while a pack that still shows must be known to have
// ended.
static List<Ref<EventData>> own(const List<Ref<EventData>>& events) {
    return events ? events.copy() : events;
}

// ---- opening

void C_CashShop::OnComponentAwake() {
    // Climbs from this object through its parents and stops at the nearest canvas.
    for (SceneObject* above = object(); above && !myCanvas; above = above->parent())
        myCanvas = above->get<Canvas>();
    for (Tabs tab : AllTabs) {
        auto& context = contexts[size_t(tab)] = make<ShopScrollViewContext>();
        context->OnPurchase = [this, tab](int id) { HandlePurchase(tab, id); };
        context->OnViewIndex = {this, &C_CashShop::HandleViewEvent};
        context->GetProductByProductID = [this](Text id) { return SocketI->GetProductByProductID->Call(id); };
    }
}

void C_CashShop::OnComponentCreate() {
    goldEvents = SocketI->GetGoldEvents->Call();
    specialEvents = own(SocketI->GetSpecialEvents->Call());
    GetAccount();
    if (eventToggle) eventToggle->object()->setActive(count(specialEvents));
    if (expToggle) expToggle->object()->setActive(!IsAtHighestLevel());  // nothing is for sale there any more
    // Ended offers are dropped before the first Display, so that the lists are not built from
    // them.
    HandleEventExpired();
    for (Tabs tab : AllTabs)
        if (tab != Tabs::Event || count(specialEvents)) Display(tab);

    for (Tabs tab : AllTabs)
        if (auto toggle = ToggleOf(tab))
            toggle->onChange.add([this, tab](bool on) { OnTabChanged(tab, on); });
    auto opens = [](const Ref<Button>& button, const char* page) {
        if (button) button->onClick.add([page] { phone().open(ServiceSettings::get().siteAddress + page); });
    };
    opens(PrivacyPolicyBtn, "privacy-policy");
    opens(TermsofServiceBtn, "terms-and-conditions");
    if (RestoreBtn) RestoreBtn->onClick.add([this] { SocketO->RestorePurchases->Publish(); });
    hearAdverts(this)->then({this, &C_CashShop::OnVideoRewarded});
}

void C_CashShop::OnComponentDestroy() {
    contexts = {};  // they hold the shop
    SocketI->Dispose();
    SocketO->Dispose();
}

void C_CashShop::GetAccount() {
    if (auto answer = SocketI->GetAccount->Call()) PlayerData = answer->Data;
}

// ---- tabs

Ref<Toggle> C_CashShop::ToggleOf(Tabs tab) const {
    // The order must match the values of Tabs, since the tab itself is the index. None has no
    // place here, which is why SwitchTo returns before it looks up a toggle.
    const std::array toggles{goldToggle, cashToggle, subToggle, expToggle, eventToggle};
    return toggles[size_t(tab)];
}
Ref<ShopScrollView> C_CashShop::ScrollViewOf(Tabs tab) const {
    // Gold and Cash would fall through to the event list, so ContainerOf deals with them before it
    // asks here.
    return tab == Tabs::Sub ? scrollViewSub : tab == Tabs::Exp ? scrollViewExp : scrollViewEvent;
}
Ref<SceneObject> C_CashShop::ContainerOf(Tabs tab) const {
    if (tab == Tabs::Gold) return scrollViewGold;
    if (tab == Tabs::Cash) return scrollViewCash;
    auto list = ScrollViewOf(tab);
    return list ? Ref(list->object()) : nullptr;
}
bool C_CashShop::IsOn(Tabs tab) const {
    auto toggle = ToggleOf(tab);
    return toggle && toggle->isOn();
}

void C_CashShop::EnableTab(Tabs tab, int itemId) {
    // The request may come from another thread. The shop is tested when the task runs, not when it
    // is queued.
    TimeManager::ExecuteOnMainThread([self = Ref(this), tab, itemId] {
        if (self) self->SwitchTo(tab, itemId);
    });
}

void C_CashShop::SwitchTo(Tabs tab, int itemId) {
    // A tab that is already current is not switched again: the layer is read anew, and gold or
    // cash is redrawn.
    if (tab == currentTab && tab != Tabs::None) return RefreshLayer();
    ReadLayer();
    currentTab = tab;
    if (tab == Tabs::None) return;
    // The id is stored before the toggle goes on, because the list that opens this pack may be
    // built from the toggle's listener.
    if (tab == Tabs::Event)
        viewItemId = itemId;
    else
        HideDetails();
    for (Tabs other : AllTabs)
        if (auto list = ContainerOf(other)) list->setActive(other == tab);
    if (InfomationObj) InfomationObj->setActive(tab == Tabs::Sub);
    // The new toggle goes on before the others go off, so there is no moment without a chosen tab.
    // A tab without a toggle has no listener to rely on and is opened directly.
    if (auto toggle = ToggleOf(tab))
        toggle->setOn(true);
    else
        OnTabChanged(tab, true);
    for (Tabs other : AllTabs)
        if (auto toggle = ToggleOf(other); toggle && other != tab) toggle->setOn(false);
}

// Going off only hides things; going on also makes the tab current and fills it. Either way the
// event tab leaves the page of a single pack and returns to its list.
void C_CashShop::OnTabChanged(Tabs tab, bool on) {
    if (auto list = ContainerOf(tab)) list->setActive(on);
    if (tab == Tabs::Sub && InfomationObj) InfomationObj->setActive(on);
    if (tab == Tabs::Event) HideDetails();
    if (!on) return;
    currentTab = tab;
    Display(tab);
}

// ---- special packs: the list, and a page for each

void C_CashShop::HandleViewEvent(int index) {
    // The pages use the rows and the context of the event list, so that list must have been filled
    // before. The page object is made active before its position, data and selection are set.
    if (!count(specialEvents) || !scrollViewEventDetail) return;
    scrollViewEvent->object()->setActive(false);
    SocketO->SetLayerName->Publish(LayerName::ShopSpecialPack());
    ShopEventScrollStarterPackDetailObj->setActive(true);
    scrollViewEventDetail->UpdateCurrentPosition(index);
    scrollViewEventDetail->UpdateData(cellData[size_t(Tabs::Event)], contexts[size_t(Tabs::Event)]);
    scrollViewEventDetail->ForceUpdateSelection(index);
}

bool C_CashShop::ShowsDetails() const {
    return ShopEventScrollStarterPackDetailObj && ShopEventScrollStarterPackDetailObj->isActive();
}
void C_CashShop::HideDetails() {
    if (!ShopEventScrollStarterPackDetailObj) return;
    SocketO->SetLayerName->Publish(LayerName::ShopCash());
    ShopEventScrollStarterPackDetailObj->setActive(false);
}

void C_CashShop::HandleEnableEvent() {
    // The copy without an event toggle ignores the request.
    if (eventToggle) OnTabChanged(Tabs::Event, true);
}

// From a pack's page, back leads to the list of packs; from anywhere else it closes the shop.
void C_CashShop::OnBack() { ShowsDetails() ? OnTabChanged(Tabs::Event, true) : SocketO->HideThis->Publish(); }

// ---- other layers

void C_CashShop::OnCovered(bool isCovered) {
    if (ContentObj) ContentObj->setActive(!isCovered);
}

void C_CashShop::OnLayerDestroy(Ref<E_TMK_UI_Layer> layer) {
    // The end of the shop's own layer or of the reward popup calls for no refresh.
    if (!detail::isA(layer.get(), "E_LShopCash") && !detail::isA(layer.get(), "E_LPopupReward"))
        RefreshLayer();
}

void C_CashShop::ReadLayer() {
    // Without a canvas the last known order stays. Other parts are told one more than the canvas
    // has: at 5 they get 6, and at the initial 2 they get 3.
    if (myCanvas) currentLayer = myCanvas->sortingOrder();
    SocketO->SetSortingOrder->Publish(currentLayer + 1);
}
void C_CashShop::RefreshLayer() {
    ReadLayer();
    if (currentTab == Tabs::Cash || currentTab == Tabs::Gold) OnTabChanged(currentTab, true);
}

// ---- offers come and go

void C_CashShop::OnGoldEventDataChange(Events events) {
    TimeManager::ExecuteOnMainThread([self = Ref(this), events] {
        if (!self) return;
        self->goldEvents = events;
        // Only the tab that is on is redrawn, as the others are filled when they come on. Special
        // packs have a list of their own and are left out.
        for (Tabs tab : {Tabs::Gold, Tabs::Cash, Tabs::Sub, Tabs::Exp})
            if (self->IsOn(tab)) return self->Display(tab);
    });
}

void C_CashShop::OnSpecialEventDataChange(Events events) {
    TimeManager::ExecuteOnMainThread([self = Ref(this), events] {
        if (!self) return;
        self->specialEvents = own(events);
        self->ShowSpecialEvents();
    });
}

void C_CashShop::ShowSpecialEvents() {
    if (!eventToggle) return;
    eventToggle->object()->setActive(count(specialEvents));
    // While packs remain, their list is redrawn. Once the last is gone, the list and the page are
    // hidden and the gold tab takes over.
    if (count(specialEvents)) return Display(Tabs::Event);
    if (scrollViewEvent) scrollViewEvent->object()->setActive(false);
    HideDetails();
    if (goldToggle) goldToggle->setOn(true);
}

void C_CashShop::OnAccountDataChange(Response<GetAccountResponseData>) {
    TimeManager::ExecuteOnMainThread([self = Ref(this)] {
        if (self) self->Display(Tabs::Sub);
    });
}

void C_CashShop::OnInitIAPComplete() {
    SocketO->HideLoading->Publish();
    // The copy in the energy popup needs its subscriptions only. In the full shop the event tab is
    // asked about separately, because the refresh of gold offers passes it over.
    if (E_LPopupEnergy) return Display(Tabs::Sub);
    if (IsOn(Tabs::Event)) Display(Tabs::Event);
    RefreshGoldEvents();
}

void C_CashShop::RefreshGoldEvents() {
    // Old countdowns are stopped first, or each refresh would add a second one for the same offer.
    // The shortened list then goes through the usual handler, which redraws the tab that is on.
    stopRoutines();
    HandleEventExpired();
    OnGoldEventDataChange(goldEvents);
}

// All special packs end together.
void C_CashShop::HandleEventExpired() {
    // A start at 10:00 with a LifeTimeHour of 48 ends at 10:00 two days later.
    auto endOf = [](const EventData& event) { return event.TimeStart.addHours(event.LifeTimeHour); };
    // The shared label follows the first pack, and only when there are at least two. This stop has
    // to come before the gold countdowns below are started, since it would end them too.
    if (count(specialEvents) >= 2) {
        stopRoutines();
        startRoutine(ConfigDataHelper::CountDown(endOf(*specialEvents[0]), eventTimeTxt, [this] {
            if (eventTimeTxt) eventTimeTxt->setText(PopupContent::Expired());
        }));
    }
    if (!goldEvents) return;
    // Expired offers are removed from a copy, so the list that was handed in keeps its length for
    // its other holders.
    goldEvents = goldEvents.copy();
    DropExpired(goldEvents);
    // These countdowns have no label. The first to finish calls RefreshGoldEvents, which drops
    // what has ended and starts new countdowns for the rest.
    for (auto& event : goldEvents)
        if (event && event->LifeTimeHour > 0)  // others never end
            startRoutine(
                ConfigDataHelper::CountDown(endOf(*event), nullptr, {this, &C_CashShop::RefreshGoldEvents}));
}

}
