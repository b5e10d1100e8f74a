/*
 * Holds the gear a mission asks for against the account and lists it in rows, or goes straight to
 * match making when play is forced and no row results. A mission message reaches OnUpdateInfo,
 * which works out the requirements and starts Update; that routine fetches the data, lets Judge
 * set the pass flags and add rows, and then shows them. Purchases and equipping go through
 * dealer_, which also holds the fetched account, events and products. A change of weapons or
 * turrets leads through Refresh back to the same path with the remembered mission.
 */
#include "screens/play/C_LPopupRecommended.h"
#include "battle/session/GameClient.h"
#include "config/model/Dunecrest.h"
#include "config/model/Features.h"
#include "config/model/Missions.h"
#include "config/model/Turrets.h"
#include "config/model/Weapons.h"
#include "config/model/api/Account.h"
#include "config/model/api/Envelope.h"
#include "config/model/api/Rewards.h"
#include "config/rules/Find.h"
#include "engine/Log.h"
#include "engine/thread/Future.h"
#include "framework/dispatch/TimeManager.h"
#include "framework/messaging/Join.h"
#include "screens/play/GearCheck.h"
#include "state/ExtendedPlayerData.h"
#include "state/queries/Armory.h"
#include "state/queries/Features.h"
#include "state/queries/Modes.h"
#include "state/queries/Weapons.h"
#include "text/Casing.h"
#include "text/ScreenTexts.h"
#include "widgets/offers/GearTerms.h"

namespace game {

REGISTER_COMPONENT(C_LPopupRecommended);

using Popup = C_LPopupRecommended;

// ---- life

void Popup::SocketLink() {
    // Each message registered here is also released in SocketUnlink, so an addition belongs in
    // both.
    SocketO->OnWeaponChanged->Register({this, &Popup::OnWeaponChanged});
    SocketO->OnTurretChanged->Register({this, &Popup::OnTurretChanged});
    SocketO->UpdateDunecrestInfo->Register({this, &Popup::OnUpdateDunecrestInfo});
    SocketO->UpdateDunecrestInfo2->Register({this, &Popup::OnUpdateDunecrestInfo2});
    SocketO->InitIAPComplete->Register({this, &Popup::OnInitIAPComplete});
    SocketO->GetRecommendedEnable->Register({this, &Popup::GetRecommendedEnable});
}

void Popup::SocketUnlink() {
    UnRegisterAll(SocketO->OnWeaponChanged, SocketO->OnTurretChanged, SocketO->UpdateDunecrestInfo,
                  SocketO->UpdateDunecrestInfo2, SocketO->InitIAPComplete, SocketO->GetRecommendedEnable);
}

void Popup::OnComponentCreate() {
    // The dealer is served first, before the products are stored in it and before a row can call
    // it. The widgets are optional, hence the tests.
    dealer_.Serve(this, SocketI, SocketO);
    if (btn_Close) btn_Close->onClick.add([this] { SocketO->HideThis->Publish(); });
    if (btn_Ok) btn_Ok->onClick.add({this, &Popup::OKButtonClicked});
    if (ItemScrollView) OnInitIAPComplete();  // only rows show prices
}

void Popup::OnComponentDestroy() {
    SocketI->Dispose();
    SocketO->Dispose();
}

void Popup::OnInitIAPComplete() {
    dealer_.InitProduct = SocketI->GetProduct->Call();
    // Initialisation is requested only if there are no products and the store does not yet report
    // itself initialised. Its completion message calls this method again, and the second test then
    // keeps an empty product list from causing another request.
    if (!count(dealer_.InitProduct) && !SocketI->GetInitIAP->Call()) SocketO->InitIAPProduct->Publish();
}

void Popup::OKButtonClicked() {
    // The player's state is brought up to date from the account before match making is shown.
    player().Convert(SocketI->GetAccount->Call()->Data);
    SocketO->ShowMatchMaking->Publish();
}

// ---- a mission is shown

void Popup::OnUpdateDunecrestInfo(Ref<ModeDunecrestConfig> config, int index, bool forcePlay) {
    // The two messages differ only in the last argument: this one lists missing gear alone, the
    // other lists everything that Judge marks as shown.
    OnUpdateInfo(config, index, forcePlay, true);
}
void Popup::OnUpdateDunecrestInfo2(Ref<ModeDunecrestConfig> config, int index, bool forcePlay) {
    OnUpdateInfo(config, index, forcePlay, false);
}

// Called on whichever thread has bought or equipped something.
void Popup::OnWeaponChanged(List<Ref<WeaponInfo>>) {
    TimeManager::ExecuteOnMainThread({this, &Popup::Refresh});
}
void Popup::OnTurretChanged(List<Ref<TurretInfo>>) {
    TimeManager::ExecuteOnMainThread({this, &Popup::Refresh});
}

void Popup::Refresh() {
    // The mission and index of the last update are used again. Play is not forced here, so buying
    // the last missing item does not start a match by itself.
    OnUpdateInfo(modeDunecrestConfig, index_, false, !ConfigDataHelper::GetActiveWorlMap());
}

void Popup::OnUpdateInfo(const Ref<ModeDunecrestConfig>& config, int index, bool forcePlay,
                         bool missingOnly) {
    auto features = ConfigDataHelper::GetFeatureConfig();
    // A missing feature configuration counts as switched on. The null test also covers a Refresh
    // that comes before any mission was shown.
    if (!config || (features && !features->WeaponRequire) || !object()->isActive()) return;
    modeDunecrestConfig = config;
    index_ = index;
    Requirements required{config->WeaponRequires, config->TurretRequires,
                          config->FightConfig && config->FightConfig->RequiredLowWeapon};
    // The level's lists are consulted only if the mission names no weapons. Turrets named by the
    // mission still win: with no weapons and turrets {4}, the weapons come from the level and the
    // turrets stay {4}. The exactly flag follows the source of the weapons.
    if (auto level = count(required.weapons) ? nullptr : GameClient::GetFightLevelConfig(config, index)) {
        required.weapons = level->WeaponRequires;
        required.exactly = level->RequiredLowWeapon;
        if (!count(required.turrets)) required.turrets = level->TurretRequires;
    }
    // An update still waiting for data is stopped first, so that two of them do not fill the same
    // list of rows.
    stopRoutine(update_);
    update_ = startRoutine(Update(required, forcePlay, missingOnly));
}

// The popup asks for each of these once in its life, whatever the answer.
template <class T>
Routine Popup::Fetch(Ref<TED_ReturnMessage<Response<T>>> request, Ref<T>& data, bool& isDone) {
    if (isDone) co_return;
    // The answer may arrive after the popup is gone. The references point into the popup, so self
    // is tested before anything is written through them.
    auto take = [self = Ref(this), &data, &isDone](Response<T> answer) {
        if (!self) return;
        if (answer) data = answer->Data;
        isDone = true;
    };
    // An error takes the same path with a null answer: the data stays as it was, but the request
    // counts as done, so the waiting routine goes on instead of hanging.
    startFuture([request] { return ask(request); })->onSuccess(take)->onError([take] { take(nullptr); });
    co_await until([&] { return isDone; });
}

Routine Popup::Update(Requirements required, bool forcePlay, bool missingOnly) {
    co_await Fetch(SocketI->GetAccount, dealer_.AccountInfo, isGetAccountDone);
    // Until the tutorial is finished, profile, offers and events are not fetched. Settling gear
    // then ends no offer for want of a profile, and rows are built without events.
    if (ConfigDataHelper::IsMaxTutorialStep()) {
        co_await Fetch(SocketI->GetProfile, dealer_.ProfileInfo, isGetProfileDone);
        co_await Fetch(SocketI->GetPlayerOffer, offers_, isGetPlayerOfferDone);
        dealer_.events = SocketI->GetWeaponEvents->Call();
    }
    ItemCellDtos = List<Ref<ItemCellDto>>::empty();
    // If judging fails halfway, the rows added so far are dropped. An empty list is then treated
    // like one with nothing missing, so a forced play still goes ahead.
    if (!guarded("the recommended gear", [&] { Judge(required, missingOnly); })) ItemCellDtos.clear();
    if (ItemCellDtos.isEmpty() && forcePlay) co_return OKButtonClicked();
    ShowRows();
}

void Popup::Judge(const Requirements& required, bool missingOnly) {
    auto weapons = ValidateWeaponRequires(dealer_.AccountInfo, required.weapons, required.exactly);
    auto turrets = ValidateTurretRequires(dealer_.AccountInfo, required.turrets, required.exactly);
    // The result is the id of a weapon that needs ammo, or zero if there is none.
    int emptyLauncher = ValidateWeaponEquip(dealer_.AccountInfo, required.weapons, required.exactly);
    passGun = weapons.missing.isEmpty();
    passTurret = turrets.missing.isEmpty();
    passAmmo = !emptyLauncher;

    if (emptyLauncher) AddWeaponRow(emptyLauncher, true);
    // The flags above depend on what is missing, whichever rows are listed. With missing {12} and
    // shown {5, 12}, missingOnly gives one row and otherwise there are two, but passGun is false
    // both times.
    for (int id : missingOnly ? weapons.missing : weapons.shown) AddWeaponRow(id, false);
    for (int id : missingOnly ? turrets.missing : turrets.shown) AddTurretRow(id);
}

// ---- rows

void Popup::AddWeaponRow(int id, bool isAmmo) {
    auto weapon = ConfigDataHelper::GetWeaponById(id);
    // A weapon unknown to the configuration gets no row, and an inactive one gets a row only if
    // the player owns it. The pass flags are not touched by this.
    if (!weapon || !(weapon->Active || dealer_.OwnedWeapon(id))) return;
    dealer_.Settle(*weapon);
    auto row = make<ItemCellDto>();
    // An ammo row is filled as if the weapon were not owned, although it concerns one the player
    // may have. It is also exempt from the lock below.
    row->Fill(id, isAmmo ? nullptr : dealer_.OwnedWeapon(id));
    row->IsWeapon = !isAmmo;
    row->IsAmmo = isAmmo;
    row->IsLock = !row->IsPurchase && !isAmmo && weapon->LockByOtherWeapon;
    row->EventData = dealer_.events;
    if (!row->IsPurchase) dealer_.FillStorePrices(*row, *weapon);
    ItemCellDtos.add(row);
}

void Popup::AddTurretRow(int id) {
    auto turret = ConfigDataHelper::GetTurretById(id);
    if (turret) dealer_.Settle(*turret);
    auto row = make<ItemCellDto>();
    row->FillTurret(id, dealer_.OwnedTurret(id));
    // Unlike a weapon, a turret without a record keeps its row and is locked unless already
    // purchased.
    row->IsLock = !row->IsPurchase && (!turret || turret->LockByOtherTurret);
    row->EventData = dealer_.events;
    ItemCellDtos.add(row);
}

void Popup::ShowRows() {
    if (ItemScrollViewBG) ItemScrollViewBG->setActive(!ItemCellDtos.isEmpty());
    // With no rows the scroll view is not updated and keeps its former content; only its
    // background is hidden.
    if (ItemScrollView && !ItemCellDtos.isEmpty()) ItemScrollView->UpdateData(ItemCellDtos, MakeContext());
    bool isRanked = player().IsDunecrestRankMode();
    if (txt_Title)
        txt_Title->setText(
            toUpper(isRanked ? UITextContent::RequiredWeapon() : UITextContent::Recommended()));
}

Ref<ItemScrollViewContext> Popup::MakeContext() {
    auto context = make<ItemScrollViewContext>();
    context->SelectedIndex = 0;
    // View callbacks receive the position of a row, while those for buying and equipping receive
    // the gear's id. Positions are looked up in ItemCellDtos at the time of the click, so that
    // list must match the rows on screen.
    context->OnViewWeapon = {this, &Popup::HandleViewWeapon};
    context->OnViewTurret = [this](int row) {
        SocketO->ShowArsenalWithTab->Publish(ItemCellDtos[row]->ID, ArsenalTab::Turret);
    };
    context->OnViewAmmo = [this](int row) { HandlePurchaseAmmo(ItemCellDtos[row]->ID); };
    context->OnPurchaseAmmo = {this, &Popup::HandlePurchaseAmmo};
    context->OnPurchaseWeapon = [this](int id, bool byCash) { dealer_.HandlePurchaseWeapon(id, byCash); };
    context->OnPurchaseTurret = [this](int id, bool byCash) { dealer_.HandlePurchaseTurret(id, byCash); };
    context->OnEquipmentWeapon = [this](int id) { dealer_.HandleEquipWeapon(id); };
    context->OnEquipmentTurret = [this](int id) { dealer_.HandleEquipTurret(id); };
    context->OnLock = [this](int) { SocketO->ShowPopupConfirm->Publish(PopupConfirmEnum::ItemLocked); };
    return context;
}

void Popup::HandlePurchaseAmmo(int weaponId) {
    SocketO->ShowPopupBuyAmmo->Publish(ConfigDataHelper::GetWeaponById(weaponId));
}

void Popup::HandleViewWeapon(int row) {
    int id = ItemCellDtos[row]->ID;
    SocketO->ShowArsenalWithTab->Publish(id, TabOfWeapon(id));
}

}
