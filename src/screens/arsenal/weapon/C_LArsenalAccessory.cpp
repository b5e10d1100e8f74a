/*
 * Runs the arsenal screen for one weapon: its model, the markers on its slots, its stats and the
 * panel at the side. SetWeapon chooses the weapon, Select and LookAt choose the slot, and Refresh
 * redraws everything from weapon_, owned_, account_ and slot_. Messages that tell of changes only
 * set isStale_, and OnComponentUpdate turns that into a single Refresh when no effect is running.
 * The model loads on its own time, so OnModelReady repeats the steps of Refresh that depend on it.
 */
#include "screens/arsenal/weapon/C_LArsenalAccessory.h"
#include "assets/FittedParts.h"
#include "config/model/Account.h"
#include "config/model/Ammunition.h"
#include "config/model/Weapons.h"
#include "config/model/api/Account.h"
#include "config/model/api/Envelope.h"
#include "config/model/api/Rewards.h"
#include "config/rules/Find.h"
#include "framework/messaging/Join.h"
#include "framework/widgets/UiHelper.h"
#include "screens/arsenal/weapon/WeaponNotes.h"
#include "state/queries/Upgrades.h"
#include "state/queries/Weapons.h"
#include "text/ArsenalTexts.h"
#include "widgets/UIEnableByWeaponMode.h"
#include "widgets/offers/GearTerms.h"
#include "wiring/E_TMK_UI_Layer.h"

namespace game {

REGISTER_COMPONENT(C_LArsenalAccessory);

using Screen = C_LArsenalAccessory;
using TMK_Helper::SetActive;

void Screen::SocketLink() {
    stage->onReady.add({this, &Screen::OnModelReady});
    SocketO->SetBuyAmmo->Register(nullptr, [this](bool buy) { needBuyAmmo_ = buy; });
    SocketO->SetWeaponInfo->Register(nullptr, {this, &Screen::SetWeaponInfo});
    SocketO->SetWeapon->Register(nullptr, {this, &Screen::SetWeapon});
    SocketO->OnWeaponChange->Register([this](List<Ref<WeaponInfo>>) { isStale_ = true; });
    SocketO->OnWeaponChange2->Register([this](List<Ref<WeaponInfo>>, bool) { isStale_ = true; });
    SocketO->InitIAPComplete->Register([this] { isStale_ = true; });
    SocketO->OnMailPurchasesResponseDataChange->Register({this, &Screen::OnMailPurchasesResponseDataChange});
    SocketO->LayerDestroy->Register({this, &Screen::OnLayerDestroy});
    SocketO->GetLayerName->Register([this] { return GetLayerName(); });
    SocketO->OnBack->Register({this, &Screen::OnBack});
}

// Each socket registered in SocketLink has its counterpart here, so a new one has to be added in
// both places.
void Screen::SocketUnlink() {
    auto& o = *SocketO;
    UnRegisterAll(o.SetBuyAmmo, o.SetWeaponInfo, o.SetWeapon, o.OnWeaponChange, o.OnWeaponChange2,
                  o.InitIAPComplete, o.OnMailPurchasesResponseDataChange, o.LayerDestroy, o.GetLayerName,
                  o.OnBack);
}

void Screen::OnComponentCreate() {
    stage->onTap.add({this, &Screen::TapGunListener});
    for (auto& marker : markers) marker->button->onClick.add([this, slot = marker->slot] { Select(slot); });
    // The index of a row serves as its WeaponStat, so the rows must stand in the order of that
    // enum.
    for (int i = 0; i < statRows.size(); ++i)
        statRows[i]->object()->get<Button>()->onClick.add(
            [this, i] { SelectNextThatChanges(WeaponStat(i)); });
    for (auto& button : {viewButton, backButton}) button->onClick.add({this, &Screen::ViewWeapon});
    arsenalWeaponInfo->OnPurchase = {this, &Screen::HandlePurchaseWeapon};
    arsenalWeaponInfo->OnEquipment = {this, &Screen::HandleEquipWeapon};
    arsenalWeaponInfo->OnLock = [this](int) {
        SocketO->ShowPopupConfirm->Publish(PopupConfirmEnum::ItemLocked);
    };
    adsButton->onClick.add({this, &Screen::AdsButtonClicked});
    viewUpgradeButton->onClick.add(
        [this] { SocketO->ShowPopupUpgrade->Publish(weapon_->Id, slot_, CollectItemType::Weapon); });
    nextButton->onClick.add([this] { HandleEquipScope(1); });
    preButton->onClick.add([this] { HandleEquipScope(-1); });
    buyAmmoButton->onClick.add({this, &Screen::ShowBuyAmmoPopup});
    // Opens the popup unasked if SetBuyAmmo wanted it. InitAmmo hides the button when there is no
    // ammunition for sale, and then nothing opens.
    if (needBuyAmmo_ && buyAmmoButton->isRunning()) callLater({this, &Screen::ShowBuyAmmoPopup}, 0.25f);
}

void Screen::OnComponentUpdate() {
    if (isStale_ && !isEffectRunning_) Refresh();
    // Placed anew on each update, so that they stay on their parts while the view moves.
    for (auto& marker : markers)
        if (marker->isRunning()) marker->PointAt(stage->SeenAt(marker->slot));
}

void Screen::OnComponentDestroy() {
    SocketI->Dispose();
    SocketO->Dispose();
}

// ---- the weapon

void Screen::SetWeaponInfo(Ref<WeaponInfo> ofAnother) {
    // Stands before the null check, so a message without a weapon also gets the store's products
    // loaded.
    if (count(SocketI->GetProduct->Call()) == 0 && !SocketI->GetInitIAP->Call())
        SocketO->InitIAPProduct->Publish();
    if (!ofAnother) return;
    owned_ = ofAnother;
    // From now on Refresh keeps the given owned_ instead of looking it up in the player's account.
    // Nothing is drawn until the next Refresh, such as the one in SetWeapon.
    isOtherProfileView_ = true;
}

void Screen::SetWeapon(Ref<Weapon> weapon) {
    if (!weapon) return;
    // Compares with the previous weapon, so it has to precede the assignment. Setting the same
    // weapon again keeps the chosen slot.
    if (weapon != weapon_) LookAt(AccessoryType::Undefined);
    weapon_ = weapon;
    if (C_SkillInfo) C_SkillInfo->ShowItem(weapon);
    if (uIEnableByWeaponMode)
        uIEnableByWeaponMode->SetEnable(ConfigDataHelper::IsDunecrestWeapon(weapon->Id));
    Refresh();
    stage->Show(CollectItemType::Weapon, weapon->Id);
}

void Screen::OnModelReady() {
    // A level of -1 means that nothing is shown yet, which makes ShowParts fit the parts of a new
    // model at once. Changes still running are stopped because they began before this model was
    // ready.
    for (auto& part : shownParts_) stopRoutine(part.change), part.level = -1;
    stage->PathMove(slot_);
    ShowParts();
    ShowMarkers();
    auto places = stage->Model()->get<C_TPSAccessoryInfo>();
    for (auto& marker : markers) marker->SetPos(places ? places->GetPosY(marker->slot) : 0);
}

// A better part is put on before the player's eyes.
void Screen::ShowParts() {
    auto fitted = stage->Model() ? stage->Model()->get<WeaponParts>() : nullptr;
    for (auto& part : orEmpty(fitted ? fitted->Parts : nullptr)) {
        auto& shown = shownParts_[size_t(part->Slot)];
        int before = std::exchange(shown.level, arsenalWeaponInfo->ShownLevel(part->Slot));
        if (shown.level == before) continue;
        stopRoutine(shown.change);
        // Going from -1 to 3 or from 3 to 2 switches the part at once, while 2 to 3 plays the
        // change.
        if (before < 0 || shown.level < before)
            part->EnablePart(shown.level);
        else
            shown.change = startRoutine(part->View(shown.level));
    }
}

void Screen::Refresh() {
    // Cleared before the work, so a mark set in the course of it leads to another refresh.
    isStale_ = false;
    if (!weapon_) return;
    // Without an answer the last known account stays in use.
    if (auto answer = SocketI->GetAccount->Call(); answer && answer->Data) account_ = answer->Data;
    if (!isOtherProfileView_ && account_)
        owned_ = find(account_->WeaponInfos, &WeaponInfo::WeaponID, weapon_->Id);
    // Set before ShowOffer, as ShowPurchase reads Lock later in this same pass.
    weapon_->Lock = weapon_->LockByOtherWeapon =
        IsLocked(*weapon_, account_, SocketI->GetWeaponEvents->Call());
    arsenalWeaponInfo->Show(GetWeaponItem(), weapon_, false);
    bool equipped = owned_ && owned_->WeaponState == WeaponState::Equipped;
    stateText->setText(equipped ? WeaponScreen::Equipped() : owned_ ? WeaponScreen::Owned() : Text(""));
    // Full disappears once nothing is left to buy. This has to happen before the markers and the
    // offer are drawn, since both go by slot_.
    if (slot_ == AccessoryType::Full && !HasSlot(slot_)) LookAt(AccessoryType::Undefined);
    ShowParts();
    ShowMarkers();
    InitAmmo();
    ShowSlectScopeButton();
    ShowOffer();
}

Text Screen::GetLayerName() const {
    using namespace ConfigDataHelper;
    if (!weapon_) return "";
    if (IsDunecrestNormalPrimaryWeapon(weapon_->Id)) return LayerName::MachineGun();
    if (IsDunecrestNormalSecondaryWeapon(weapon_->Id)) return LayerName::BzkGun();
    return IsDunecrestVipWeapon(weapon_->Id) ? LayerName::Vip() : Text("");
}

// ---- slots

bool Screen::HasSlot(AccessoryType slot) const {
    if (slot == AccessoryType::Full) return FullUpgradePrice() > 0;
    // Thermal is never offered as a slot, and Rocket only on an owned weapon.
    if (slot == AccessoryType::Thermal || (slot == AccessoryType::Rocket && !owned_)) return false;
    return EntriesOf(*weapon_, slot) > 0;
}

bool Screen::Select(AccessoryType slot) {
    if (isEffectRunning_) return false;
    // Choosing the same slot again changes nothing, except for Body and Rocket, which are drawn
    // anew.
    if (slot == slot_ && slot != AccessoryType::Body && slot != AccessoryType::Rocket) return true;
    if (slot == AccessoryType::Full) SocketO->ChooseUpgradeAll->Publish(weapon_->Id);
    LookAt(slot);
    Refresh();
    // Refresh has just rebuilt the panel, so this tells whether the slot leads to the upgrade
    // popup.
    return viewUpgradeButton->isRunning();
}

void Screen::LookAt(AccessoryType slot) {
    slot_ = slot;
    stage->PathMove(slot);
}

void Screen::TapGunListener() { Select(AccessoryType::Undefined); }

List<AccessoryType> Screen::GetListAccessory(WeaponStat stat) const {
    using enum WeaponStat;
    // Two rows lead where their neighbours do.
    if (stat == Reserve) stat = Magazine;
    if (stat == TargetAngle) stat = Radius;
    auto slots = List<AccessoryType>::empty();
    auto consider = [&](AccessoryType slot) {
        // Judged at the top level, so a slot counts even if its next step leaves the stat alone.
        if (StatsOfSlot(*weapon_, slot, TopLevelOf(*weapon_, slot))[stat] != 0) slots.add(slot);
    };
    // Velocity is looked for in ammunition alone, Damage and DamagePVE in accessories alone, and
    // the other stats in both.
    if (stat != Velocity)
        for (auto& accessory : orEmpty(weapon_->AccessoryInfos)) consider(accessory->AccessoryType);
    if (stat != Damage && stat != DamagePVE)
        for (auto& ammo : orEmpty(weapon_->AmmoInfos)) consider(AccessoryType(ammo->AmmoType));
    return slots;
}

// Each click goes on to the next of them.
void Screen::SelectNextThatChanges(WeaponStat stat) {
    auto slots = GetListAccessory(stat);
    // With three slots, successive clicks give 0, 1, 2 and 0 again. The empty check keeps the
    // remainder from dividing by zero, and the count moves on even when Select refuses.
    if (!slots.isEmpty() && Select(slots[statClicks_[size_t(stat)]++ % slots.size()]))
        statRows[int(stat)]->EnableBorder(true);
}

void Screen::ShowMarkers() {
    auto lockOf = [this](AccessoryType slot) {
        auto step = StepTo(*weapon_, slot, LevelOf(owned_, slot) + 1);
        // The lock is worked out from the owned levels, so a weapon that is not owned, like a
        // finished slot, gets a default UpgradeLock.
        return step && owned_ ? ConfigDataHelper::GetUpgradeLocked(step, owned_->AccessoryLevel)
                              : ConfigDataHelper::UpgradeLock();
    };
    for (auto& marker : markers) {
        auto slot = marker->slot;
        bool isSeen = slot_ == AccessoryType::Undefined || slot_ == slot;
        SetActive(marker, isSeen && HasSlot(slot) && stage->HasPoint(slot));
        int level = LevelOf(owned_, slot);
        bool locked = lockOf(slot).locked;
        // True if one more level here lifts the lock of another slot. At level 2, a slot that
        // waits for level 3 of this one counts; one that waits for level 4 does not yet.
        bool frees = std::ranges::any_of(markers.span(), [&](auto& other) {
            auto lock = lockOf(other->slot);
            return lock.locked && lock.by == slot && lock.level == level + 1;
        });
        marker->lockObj->setActive(locked);
        marker->hintObj->setActive(frees && !locked);
        marker->waitObj->setActive(IsWaiting(*weapon_, owned_, slot));
        marker->levels->SetMaxLevel(TopLevelOf(*weapon_, slot));
        marker->levels->EnableLevel(level, false, locked);
        marker->levels->EnableEffect(slot == slot_ && !locked);
        // Marks the mounted scope, which may be lower than the level bought.
        if (slot == AccessoryType::Scope && owned_) marker->levels->SelectLevel(owned_->ScopeLevel);
    }
}

// ---- ways out

void Screen::ViewWeapon() {
    isView_ = !isView_;
    details->setOpacity(!isView_);
    // The details are only made transparent, so they must also stop catching the pointer, or
    // unseen buttons would take the taps.
    details->setCatchesPointer(!isView_);
    SetActive(backButton, isView_);
    stage->SetViewMode(isView_);
    SocketO->ViewWeapon->Publish(isView_);
    TapGunListener();
}

void Screen::OnBack() {
    // Goes back one stage at a time: out of the view mode, then from a slot to the whole weapon,
    // and only then off the screen.
    if (!isView_ && slot_ == AccessoryType::Undefined) return SocketO->HideThis->Publish();
    isView_ ? ViewWeapon() : TapGunListener();
}

void Screen::OnCovered(bool isCovered) {
    ContentObj->setActive(!isCovered);
    // Uncovering asks for a refresh, while covering leaves a mark that is already set.
    isStale_ |= !isCovered;
}

void Screen::OnLayerDestroy(Ref<E_TMK_UI_Layer> layer) {
    // When this layer closes over the player's own waiting weapon, the unlock is requested as one
    // by advert.
    if (detail::isA(layer.get(), "E_LPopupNewFeed") && !isOtherProfileView_ && Waits())
        HandleUnlockUpgradeWeapon(true);
}

}
