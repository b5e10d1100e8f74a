#include "screens/arsenal/list/C_LArsenal.h"
#include "config/model/api/Account.h"
#include "config/model/api/Envelope.h"
#include "config/model/api/Rewards.h"
#include "config/model/api/Supplies.h"
#include "config/rules/Find.h"
#include "engine/input/Input.h"
#include "engine/thread/Future.h"
#include "engine/ui/Scroller.h"
#include "framework/dispatch/TimeManager.h"
#include "framework/messaging/Join.h"
#include "state/queries/Weapons.h"
#include "text/Format.h"
#include "wiring/E_TMK_UI_Layer.h"

namespace game {

REGISTER_COMPONENT(C_LArsenal, OPERATION(Turn));

// ---- life

void C_LArsenal::SocketLink() {
    auto& o = *SocketO;
    auto refresh = [this](auto&&...) { RefreshLater(); };
    o.OnWeaponChanged->Register(refresh);
    o.OnTurretChanged->Register(refresh);
    o.OnSupporterChanged->Register(refresh);
    o.ReShowWeapon->Register(refresh);
    o.OnTicketChanged->Register(
        [this](auto) { TimeManager::ExecuteOnMainThread({this, &C_LArsenal::GetTicket}); });
    o.OnMailPurchasesResponseDataChange->Register([this](Response<GetMailPurchaseResponseData> answer) {
        if (answer) MailPurchases = answer->Data;
        RefreshLater();
    });
    o.SetTab->Register(nullptr, {this, &C_LArsenal::SetTab});
    o.SetWeaponId->Register(nullptr, {this, &C_LArsenal::SetItemId});
    o.SetTurretId->Register(nullptr, {this, &C_LArsenal::SetItemId});
    o.LayerCreate->Register({this, &C_LArsenal::OnLayerCreate});
    o.LayerReCreate->Register({this, &C_LArsenal::OnLayerCreate});
    o.LayerDestroy->Register({this, &C_LArsenal::OnLayerDestroy});
    o.InitIAPComplete->Register({this, &C_LArsenal::OnInitIAPComplete});
}

void C_LArsenal::SocketUnlink() {
    auto& o = *SocketO;
    UnRegisterAll(o.OnWeaponChanged, o.OnTurretChanged, o.OnSupporterChanged, o.ReShowWeapon,
                  o.OnTicketChanged, o.OnMailPurchasesResponseDataChange, o.SetTab, o.SetWeaponId,
                  o.SetTurretId, o.LayerCreate, o.LayerReCreate, o.LayerDestroy, o.InitIAPComplete);
}

void C_LArsenal::OnComponentCreate() {
    dealer_.Serve(this);
    Fetch(SocketI->GetProfile, dealer_.ProfileInfo);
    Fetch(SocketI->GetMailPurchases, MailPurchases);
    GetTicket();
    OnInitIAPComplete();
    ChooseFirstTab();
    bool isLesson = bool(SocketI->GetLayer->Call(ComponentClass::find("E_LTutorial")));
    for (int i = 0; i < toggles.size(); ++i) {
        if (Tabs[i] == tabType) toggles[i]->setOn(true);
        toggles[i]->setInteractable(!isLesson || Tabs[i] == tabType);
        toggles[i]->onChange.add([this, i](bool on) {
            if (on) OpenTab(Tabs[i]);
        });
    }
    OpenTab(tabType);
}

void C_LArsenal::OnComponentUpdate() {
    if (!cards->records() || !ContentObj->isSelfActive()) return;
    if (Input::get().wentDown(Key::Left)) Turn(-1);
    if (Input::get().wentDown(Key::Right)) Turn(1);
    int size = cards->records().size();
    placeTxt->setText(Format(
        "{0} / {1}", std::clamp(int(std::lround(cards->position())) + 1, std::min(size, 1), size), size));
}

void C_LArsenal::OnComponentDestroy() {
    SocketI->Dispose();
    SocketO->Dispose();
}

template <class T> void C_LArsenal::Fetch(const Ref<TED_ReturnMessage<Response<T>>>& request, Ref<T>& data) {
    startFuture([request] { return ask(request); })->onSuccess([self = Ref(this), &data](Response<T> answer) {
        if (!self || !answer) return;
        data = answer->Data;
        self->Refresh();
    });
}

void C_LArsenal::GetTicket() { Fetch(SocketI->GetTicket, TicketInfo); }

void C_LArsenal::OnInitIAPComplete() {
    dealer_.InitProduct = SocketI->GetProduct->Call();
    if (count(dealer_.InitProduct)) return RefreshLater();
    if (!SocketI->GetInitIAP->Call()) SocketO->InitIAPProduct->Publish();
}

// ---- tabs

// Asked for a tab that it does not have, it opens the one that lists the weapon.
void C_LArsenal::ChooseFirstTab() {
    if (std::ranges::count(Tabs, tabType)) return;
    tabType = ConfigDataHelper::IsVipGun(firstItem_)                     ? ArsenalTab::VipItems
              : ConfigDataHelper::IsDunecrestSecondaryWeapon(firstItem_) ? ArsenalTab::RocketLauncher
                                                                         : ArsenalTab::Machine;
}

void C_LArsenal::OpenTab(ArsenalTab tab) {
    tabType = tab;
    Refresh();
    auto items = ItemsOf(tab);
    auto first = find(items, &ArsenalItem::id, std::exchange(firstItem_, 0));
    if (!first) first = find(items, &ArsenalItem::id, EquippedIn(tab));
    cards->scroller()->scrollTo(std::max(items.indexOf(first), 0));
}

void C_LArsenal::Turn(int by) { cards->scroller()->scrollTo(int(std::lround(cards->position())) + by, 0.2f); }

// From whichever thread brings a change.
void C_LArsenal::RefreshLater() { TimeManager::ExecuteOnMainThread({this, &C_LArsenal::Refresh}); }

void C_LArsenal::Refresh() {
    if (auto answer = SocketI->GetAccount->Call(); answer && answer->Data) dealer_.AccountInfo = answer->Data;
    dealer_.events = SocketI->GetWeaponEvents->Call();
    cards->setRecords(ItemsOf(tabType));
    for (int i = 0; i < marks.size(); ++i)
        marks[i]->setActive(bool(find(ItemsOf(Tabs[i]), &ArsenalItem::isOnSale, true)));
}

static bool showsOneItem(const Ref<E_TMK_UI_Layer>& layer) {
    std::string_view name = layer ? layer->type().name : "";
    return name == "E_LArsenalAccessory" || name == "E_LArsenalTurret" || name == "E_LArsenalSupporter";
}

void C_LArsenal::OnLayerCreate(Ref<E_TMK_UI_Layer> layer) {
    if (layer && layer->object() == object()) ContentObj->setActive(true);
    if (showsOneItem(layer)) ContentObj->setActive(false);
}

void C_LArsenal::OnLayerDestroy(Ref<E_TMK_UI_Layer> layer) {
    if (!showsOneItem(layer)) return;
    ContentObj->setActive(true);
    Refresh();
}

}
