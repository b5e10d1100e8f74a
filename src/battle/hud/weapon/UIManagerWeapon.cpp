/*
 * Runs the weapon button, its ammunition text and the list of weapons to switch to. Ammunition
 * messages fill weaponAmmos_, and ChangeWeapon redraws the button and slots from that map, giving
 * each filled slot its press and release actions. Choosing a slot or clicking the button publishes
 * a switch if the condition allows it. The button reacts only after HandleClickSwitchWeapon or
 * HandleDragSwitchWeapon has given it actions, and onFrame times long presses for the former.
 */
#include "battle/hud/weapon/UIManagerWeapon.h"
#include "assets/AssetsManager.h"
#include "engine/input/Input.h"
#include "engine/scene/World.h"
#include "state/ExtendedPlayerData.h"
#include "state/queries/Weapons.h"

namespace game {

REGISTER_COMPONENT(UIWeaponItem);
REGISTER_COMPONENT(UIManagerWeapon, OPERATION(OnClick), OPERATION(HandleClickSwitchWeapon),
                   OPERATION(HandleDragSwitchWeapon));

// ---- one weapon

void UIWeaponItem::SetData(int id, std::optional<WeaponAmmo> weaponAmmo, Action<void()> enterAction,
                           Action<void()> exitAction, bool forceEnable, bool equip) {
    weaponId = id;
    auto assets = AssetsManager::Instance();
    iconImg->setPicture(assets && id ? assets->GetImageSymbolWeaponById(id) : nullptr);
    if (highlightObj) highlightObj->setActive(equip);
    // weaponId is set above, so this update passes its own id check.
    UpdateData(id, weaponAmmo, forceEnable);
    HandleClickSwitchWeapon(std::move(enterAction), std::move(exitAction));
    SetActive(true);
}

void UIWeaponItem::UpdateData(int id, std::optional<WeaponAmmo> weaponAmmo, bool forceEnable) {
    // An item bound to a weapon ignores updates for others; one with id 0 takes any.
    if (weaponId != 0 && weaponId != id) return;
    std::string text = weaponAmmo ? std::to_string(weaponAmmo->CurrentAmmo) : "";
    // With 7 loaded and 21 in reserve the text is 7/21, or just 7 without showAmmo.
    if (weaponAmmo && showAmmo) text += "/" + std::to_string(weaponAmmo->Ammo);
    ammoTxt->setText(text);

    bool isEmpty = weaponAmmo && weaponAmmo->CurrentAmmo == 0 && weaponAmmo->Ammo == 0;
    // Forcing keeps the button usable with no ammunition left, while an empty slot in the list
    // stops reacting.
    reacts_ = forceEnable || (weaponAmmo && !isEmpty);
    if (colors && colors.size() >= 2) {
        ammoTxt->setColor(colors[isEmpty]);
        iconImg->setColor(colors[isEmpty]);
        if (nameTxt) nameTxt->setColor(colors[isEmpty]);
    }
    if (outOfAmmoImg) outOfAmmoImg->object()->setActive(isEmpty);
}

void UIWeaponItem::HandleClickSwitchWeapon(Action<void()> enterAction, Action<void()> exitAction,
                                           Action<void()> dragAction) {
    // ChangeWeapon passes no actions for the button; returning here keeps those it already has.
    if (!enterAction && !exitAction) return;
    pressed_ = std::move(enterAction);
    released_ = std::move(exitAction);
    dragged_ = std::move(dragAction);
    entered_ = left_ = nullptr;
}

void UIWeaponItem::HandleDragSwitchWeapon(Action<void()> enterAction, Action<void()> exitAction) {
    entered_ = std::move(enterAction);
    left_ = std::move(exitAction);
}

// The action is a copy: it may give this item new ones while it runs.
void UIWeaponItem::React(Action<void()> action) const {
    if (reacts_) action();
}

void UIWeaponItem::onFrame() {
    if (!entered_ && !left_) return;
    auto& rectangle = *Rectangle::of(*object());
    bool isUnder = rectangle.area().holds(rectangle.fromScreen(Input::get().pointer()));
    // Reacts only when the pointer crosses the edge, not on each frame it stays inside.
    if (std::exchange(isUnderPointer_, isUnder) != isUnder) React(isUnder ? entered_ : left_);
}

// ---- the panel

// The inventory reports the rockets on its own first frame, which may come before the panel's.
void UIManagerWeapon::onCreated() {
    SocketO_UpdateAmmo->Register({this, &Self::HandleWeaponAmmoChange});
    SocketO_ShowManagerWeapon->Register({this, &Self::HandleManagerWeaponChange});
    SocketO_SetWeaponClicked->Register({this, &Self::OnClick});
}

void UIManagerWeapon::onFirstFrame() {
    auto& owned = player().WeaponDatas;
    // Counts that arrived before this frame are kept; the other secondary weapons start at 0/0.
    for (int i = 0; owned && i < owned.size(); ++i)
        if (int id = owned[i]->WeaponId;
            ConfigDataHelper::IsDunecrestSecondaryWeapon(id) && !weaponAmmos_.has(id))
            weaponAmmos_.set(id, {});
    if (!weaponAmmos_.isEmpty())
        ChangeWeapon(selectWeaponId = weaponAmmos_.entry(0).key);
    else if (owned && !owned.isEmpty())
        UICurrentWeapon->SetActive(false);
    OnLongPress(false);
}

void UIManagerWeapon::ChangeWeapon(int wId) {
    // A weapon that is not in the map leaves the button as it was; the slots are still redrawn,
    // with none highlighted.
    if (auto* ammo = weaponAmmos_.find(wId))
        UICurrentWeapon->SetData(wId, *ammo, nullptr, nullptr, true, false);
    for (int i = 0; UIWeapons && i < UIWeapons.size(); ++i) {
        if (i >= weaponAmmos_.size()) {
            UIWeapons[i]->SetData(0, {}, nullptr, nullptr, false, false);
            continue;
        }
        int id = weaponAmmos_.entry(i).key;
        UIWeapons[i]->SetData(
            id, weaponAmmos_[id], [this, id] { Choose(id); }, [this] { OnLongPress(false); }, false,
            id == wId);
    }
}

void UIManagerWeapon::HandleWeaponAmmoChange(int weaponId, int currentAmmo, int amountAmmo, bool) {
    if (ConfigDataHelper::IsDunecrestPrimaryWeapon(weaponId)) return;
    WeaponAmmo ammo{currentAmmo, amountAmmo};
    weaponAmmos_.set(weaponId, ammo);
    UICurrentWeapon->UpdateData(weaponId, ammo, true);
    // Slots with id 0 would accept any update, so they are skipped; a weapon new to the map gets
    // its slot at the next ChangeWeapon.
    for (int i = 0; UIWeapons && i < UIWeapons.size(); ++i)
        if (UIWeapons[i]->weaponId) UIWeapons[i]->UpdateData(weaponId, ammo, false);
}

void UIManagerWeapon::HandleManagerWeaponChange() { object()->setActive(!object()->isSelfActive()); }

// ---- switching

void UIManagerWeapon::Choose(int weaponId) {
    selectWeaponId = weaponId;
    OnLongPress(false);
    // The list is closed before this check, so a refused choice closes it too.
    if (weaponId == 0 || !SocketO_ConditionChangeWeapon->IsCan()) return;
    SocketO_SetAimClicked->Publish(false);
    SocketO_ChangeWeapon->Publish(weaponId);
    ChangeWeapon(weaponId);
}

void UIManagerWeapon::OnClick() {
    if (contentObj->isSelfActive()) return OnLongPress(false);
    if (!SocketO_ConditionChangeWeapon->IsCan()) return;
    SocketO_SetAimClicked->Publish(false);
    SocketO_ChangeWeaponClicked->Publish();
    // The handlers are registered at creation, so a click can arrive while the panel is switched
    // off; the routine is then not started.
    if (object()->isActive()) startRoutine(DelayChangeWeapon());
}

Routine UIManagerWeapon::DelayChangeWeapon() {
    co_await seconds(0.1f);
    if (auto data = player().GetWeaponData()) ChangeWeapon(data->WeaponId);
}

void UIManagerWeapon::HandleClickSwitchWeapon() {
    auto press = [this] {
        timePressStarted_ = world().time();
        isPointerDown_ = true;
        longPressTriggered_ = false;
    };
    // With a threshold of 1 s, letting go at 0.4 s is a click; letting go at 1.5 s is not, and the
    // list opened by then stays until 3 s after the press.
    auto release = [this] {
        isPointerDown_ = false;
        if (world().time() - timePressStarted_ < durationThreshold) OnClick();
    };
    UICurrentWeapon->HandleClickSwitchWeapon(press, release);
}

void UIManagerWeapon::HandleDragSwitchWeapon() {
    auto press = [this] {
        isBeginDrag_ = false;
        selectWeaponId = 0;
        OnLongPress(true);
    };
    // Once a drag has begun, letting go leaves the list open.
    auto release = [this] {
        if (!isBeginDrag_) OnLongPress(false);
    };
    UICurrentWeapon->HandleClickSwitchWeapon(press, release, [this] { isBeginDrag_ = true; });
}

void UIManagerWeapon::onFrame() {
    float held = world().time() - timePressStarted_;
    if (isPointerDown_ && !longPressTriggered_ && held > durationThreshold)
        OnLongPress(longPressTriggered_ = true);
    if (longPressTriggered_ && held > durationDisable) OnLongPress(longPressTriggered_ = false);
}

}
