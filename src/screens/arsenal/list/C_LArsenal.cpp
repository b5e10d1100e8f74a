/*
 * Runs the arsenal's tabs: SetTab starts the fetches and, with SetWeaponId and SetTurretId,
 * chooses the tab and the place in it, then OnComponentCreate binds the tabs and opens one. Later
 * changes lead to Refresh, which reads the account, updates the marks and rebuilds the open tab.
 * isOpen_ parts the two phases: answers that come while it is false are stored but draw nothing.
 * Changes that may come on another thread pass through RefreshLater to the main one.
 */
#include "screens/arsenal/list/C_LArsenal.h"
#include "config/model/api/Account.h"
#include "config/model/api/Envelope.h"
#include "config/model/api/Rewards.h"
#include "config/model/api/Supplies.h"
#include "config/rules/Find.h"
#include "engine/input/Input.h"
#include "engine/thread/Future.h"
#include "framework/dispatch/TimeManager.h"
#include "framework/messaging/Join.h"
#include "state/queries/Weapons.h"
#include "wiring/E_TMK_UI_Layer.h"

namespace game {

REGISTER_COMPONENT(C_LArsenal, OPERATION(Turn));

// ---- life

void C_LArsenal::SocketLink() {
    auto& o = *SocketO;
    auto refresh = [this](auto&&...) { RefreshLater(); };
    o.OnWeaponChanged->Register(refresh);
    o.OnSupporterChanged->Register(refresh);
    // The screen holds its own ticket data, so a change must fetch it anew; the refresh follows
    // when the answer comes.
    o.OnTicketChanged->Register(
        [this](auto) { TimeManager::ExecuteOnMainThread({this, &C_LArsenal::GetTicket}); });
    o.OnTurretChanged->Register(refresh);
    o.SetTurretId->Register(nullptr, {this, &C_LArsenal::SetTurretId});
    o.SetWeaponId->Register(nullptr, {this, &C_LArsenal::SetWeaponId});
    o.SetTab->Register(nullptr, {this, &C_LArsenal::SetTab});
    o.LayerDestroy->Register({this, &C_LArsenal::OnLayerDestroy});
    o.ReShowWeapon->Register(refresh);
    o.InitIAPComplete->Register({this, &C_LArsenal::OnInitIAPComplete});
    o.OnMailPurchasesResponseDataChange->Register([this](Response<GetMailPurchaseResponseData> answer) {
        if (answer) MailPurchases = answer->Data;
        RefreshLater();
    });
}

void C_LArsenal::SocketUnlink() {
    auto& o = *SocketO;
    // Whatever SocketLink registers must be listed here too, or its callback would outlive the
    // screen it points to.
    UnRegisterAll(o.OnWeaponChanged, o.OnTurretChanged, o.OnSupporterChanged, o.ReShowWeapon,
                  o.OnTicketChanged, o.OnMailPurchasesResponseDataChange, o.SetTab, o.SetWeaponId,
                  o.SetTurretId, o.LayerDestroy, o.InitIAPComplete);
}

// During the tutorial the player stays with what the guide has opened.
void C_LArsenal::OnComponentCreate() {
    bool isLesson = bool(SocketI->GetLayer->Call(ComponentClass::find("E_LTutorial")));
    ViewOf(ArsenalTab::Machine).scroller()->setEnabled(!isLesson);
    // SetTab may have chosen a tab that is not in Tabs. Without this, PlaceOf would give -1 as an
    // index into toggles below.
    if (PlaceOf(tabType) < 0) tabType = ArsenalTab::Machine;
    for (ArsenalTab tab : Tabs) {
        auto& toggle = *toggles[PlaceOf(tab)];
        Bind(tab);
        ViewOf(tab).object()->setActive(false);
        toggle.setInteractable(!isLesson || tab == tabType);
        toggle.onChange.add([this, tab](bool on) { OnTabChanged(tab, on); });
    }
    // Set before the first tab opens, because GetTicket does nothing while it is false and the
    // ticket tab would open without asking for its data.
    isOpen_ = true;
    ShowMarks();
    toggles[PlaceOf(tabType)]->setOnSilently(true);
    OnTabChanged(tabType, true);
}

void C_LArsenal::OnComponentUpdate() {
    if (!isOpen_ || !ContentObj->isSelfActive()) return;
    auto top = SocketI->GetCurrentLayer->Call();
    bool isOnTop = !top || top->object() == object();  // no popup asks for something
    if (isOnTop && Input::get().wentDown(Key::Left)) Turn(-1);
    if (isOnTop && Input::get().wentDown(Key::Right)) Turn(1);
}

void C_LArsenal::OnComponentDestroy() {
    isOpen_ = false;
    SocketI->Dispose();
    SocketO->Dispose();
}

// ---- what it is opened for

void C_LArsenal::SetTab(ArsenalTab tab) {
    Fetch(SocketI->GetMailPurchases, MailPurchases);
    ReadAccount();
    Fetch(SocketI->GetProfile, ProfileInfo);
    // What protects and what helps in battles on foot has its like here.
    tabType = tab == ArsenalTab::Armor     ? ArsenalTab::Turret
              : tab == ArsenalTab::Booster ? ArsenalTab::DunecrestTicket
                                           : tab;
    OnInitIAPComplete();
}

// Asked for a tab that it does not have, it opens the one that lists the weapon.
void C_LArsenal::SetWeaponId(int id) {
    for (auto tab : {ArsenalTab::Machine, ArsenalTab::RocketLauncher, ArsenalTab::VipItems})
        if (int index = ListOf(tab).indexOf(id); index >= 0) {
            // The index is kept even when another tab is to be opened; it takes effect once the
            // weapon's own tab is shown.
            StateOf(tab).index = index;
            if (PlaceOf(tabType) < 0) tabType = tab;
            return;
        }
}

void C_LArsenal::SetTurretId(int id) {
    StateOf(ArsenalTab::Turret).index = std::max(ListOf(ArsenalTab::Turret).indexOf(id), 0);
}

// ---- tabs

int C_LArsenal::PlaceOf(ArsenalTab tab) {
    auto found = std::ranges::find(Tabs, tab);
    return found == std::end(Tabs) ? -1 : int(found - Tabs);
}

void C_LArsenal::Bind(ArsenalTab tab) {
    auto& context = *(StateOf(tab).context = make<ArsenalScrollViewContext>());
    context.OnView = [this, tab](int position) { HandleView(tab, position); };
    context.OnLock = [this](int) { SocketO->ShowPopupConfirm->Publish(PopupConfirmEnum::ItemLocked); };
    context.OnOpenLevelShop = [this](int) {
        SocketO->ShowPopupConfirm->Publish(PopupConfirmEnum::MoreLevel);
    };
    context.OnScrollTo = [this, tab](int id) {
        ViewOf(tab).UpdateSelection(StateOf(tab).ids.indexOf(id), false);
    };
    // Turrets remember the position last selected. Supporters match no branch here, so they are
    // given neither purchase nor equipment.
    if (tab == ArsenalTab::Turret) {
        context.OnSelectedIndexChanged = [this, tab](int position) { StateOf(tab).index = position; };
        context.OnPurchase = {this, &C_LArsenal::HandlePurchaseTurret};
        context.OnEquipment = {this, &C_LArsenal::HandleEquipTurret};
    } else if (tab == ArsenalTab::DunecrestTicket) {
        context.OnPurchase = [this](int id, bool) { HandlePurchaseTicket(id); };
    } else if (tab != ArsenalTab::Supporter) {
        context.OnPurchase = {this, &C_LArsenal::HandlePurchaseWeapon};
        context.OnEquipment = {this, &C_LArsenal::HandleEquipWeapon};
    }
}

void C_LArsenal::OnTabChanged(ArsenalTab tab, bool on) {
    auto& view = ViewOf(tab);
    view.object()->setActive(on);
    if (!on) return;
    tabType = tab;
    if (tab == ArsenalTab::DunecrestTicket) GetTicket();
    int index = StateOf(tab).index;
    // 0 is also the value when nothing was remembered, so the equipped item is looked for then:
    // equipped at place 3, the tab opens at 3, while a remembered 2 stays 2.
    if (index == 0) index = std::max(ListOf(tab).indexOf(EquippedIn(tab)), 0);
    view.UpdateCurrentPosition(index);
    Build(tab);
    // Done after Build, which hands over the cells and sets the supporters' selection back to 0.
    view.ForceUpdateSelection(index);
}

void C_LArsenal::Build(ArsenalTab tab) {
    auto& state = StateOf(tab);
    state.ids = ListOf(tab);
    auto cells = List<Ref<Object>>::empty();
    for (int id : state.ids) cells.add(CellOf(tab, id));
    if (tab == ArsenalTab::Supporter) state.context->SetSelectedIndex(0);
    ViewOf(tab).UpdateData(cells, state.context);
}

void C_LArsenal::Turn(int by) {
    auto& view = ViewOf(tabType);
    if (!view.scroller()->isEnabled()) return;
    int here = int(std::lround(view.position()));
    // Between cells the step counts from the selected cell, so quick presses add up. At position
    // 2.4 on the way to 3, the next press goes to 4; counted from the nearest cell it would be 3
    // again.
    bool isOnItsWay = std::abs(view.position() - float(here)) > 0.001f;
    view.UpdateSelection((isOnItsWay ? view.Context()->SelectedIndex() : here) + by, false);
}

void C_LArsenal::HandleView(ArsenalTab tab, int position) {
    // The view is asked for by position, so ids must be those last built for this tab.
    int id = StateOf(tab).ids[position];
    if (tab == ArsenalTab::Turret) return SocketO->ShowArsenalTurretWithID->Publish(id);
    if (tab == ArsenalTab::Supporter) return SocketO->ShowArsenalSupporterWithID->Publish(id);
    if (tab != ArsenalTab::DunecrestTicket)
        SocketO->ShowArsenalAccessory->Publish(ConfigDataHelper::GetWeaponById(id));
}

// ---- what changes meanwhile

template <class T> void C_LArsenal::Fetch(const Ref<TED_ReturnMessage<Response<T>>>& request, Ref<T>& data) {
    startFuture([request] { return ask(request); })->onSuccess([self = Ref(this), &data](Response<T> answer) {
        // data refers to a member of the screen, so self is tested before it is written. A failed
        // answer leaves the former data and causes no refresh.
        if (!self || !answer) return;
        data = answer->Data;
        self->Refresh();
    });
}

void C_LArsenal::GetTicket() {
    if (isOpen_) Fetch(SocketI->GetTicket, TicketInfo);
}

void C_LArsenal::OnInitIAPComplete() {
    InitProduct = SocketI->GetProduct->Call();
    // Products that are found are shown at the next refresh. Otherwise, if the store is not ready
    // yet, it is asked to start, and InitIAPComplete leads back here.
    if (count(InitProduct)) return RefreshLater();
    if (!SocketI->GetInitIAP->Call()) SocketO->InitIAPProduct->Publish();
}

void C_LArsenal::ReadAccount() {
    events = SocketI->GetWeaponEvents->Call();
    // A failed answer keeps the account known so far, while the events are replaced either way.
    if (auto answer = SocketI->GetAccount->Call(); answer && answer->Data) AccountInfo = answer->Data;
}

// Called on whichever thread brings a change.
void C_LArsenal::RefreshLater() { TimeManager::ExecuteOnMainThread({this, &C_LArsenal::Refresh}); }

void C_LArsenal::Refresh() {
    if (!isOpen_) return;
    ReadAccount();
    ShowMarks();
    Build(tabType);
}

// ---- other screens

void C_LArsenal::OnCovered(bool isCovered) {
    ContentObj->setActive(!isCovered);
    if (!isCovered) Refresh();
}

void C_LArsenal::OnLayerDestroy(Ref<E_TMK_UI_Layer> layer) {
    // OnComponentCreate disables this scroller while the tutorial is open; the end of the
    // tutorial's layer frees it.
    if (detail::isA(layer.get(), "E_LTutorial")) ViewOf(ArsenalTab::Machine).scroller()->setEnabled(true);
}

}
