#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "framework/messaging/Messages.h"

namespace game {

struct WeaponAmmo {
    int CurrentAmmo = 0;  // in the magazine
    int Ammo = 0;         // in reserve
};

// A weapon with its ammunition, as a button.
class UIWeaponItem : public Component {
    COMPONENT(UIWeaponItem, Component);
    FIELD(iconImg, Ref<Image>);
    FIELD(ammoTxt, Ref<Label>);
    OPTIONAL_FIELD(nameTxt, Ref<Label>);
    OPTIONAL_FIELD(highlightObj, Ref<SceneObject>);  // on the weapon in hand
    OPTIONAL_FIELD(outOfAmmoImg, Ref<Image>);
    OPTIONAL_FIELD(colors, List<Color>);  // with ammunition, and without
    FIELD_WITH(showAmmo, true, bool);     // the reserve too

public:
    int weaponId = 0;  // none

    void SetData(int id, std::optional<WeaponAmmo> weaponAmmo, Action<void()> enterAction,
                 Action<void()> exitAction, bool forceEnable, bool equip);
    void UpdateData(int id, std::optional<WeaponAmmo> weaponAmmo, bool forceEnable);
    void SetActive(bool active) { object()->setActive(active); }

    // What a press, its release and the start of a drag do.
    void HandleClickSwitchWeapon(Action<void()> enterAction, Action<void()> exitAction,
                                 Action<void()> dragAction = nullptr);
    // What a pointer does that comes onto it and leaves it.
    void HandleDragSwitchWeapon(Action<void()> enterAction, Action<void()> exitAction);

    void onFrame() override;
    void onPointerPress(const PointerEvent&) override { React(pressed_); }
    void onPointerRelease(const PointerEvent&) override { React(released_); }
    void onPointerDragStart(const PointerEvent&) override { React(dragged_); }

private:
    void React(Action<void()> action) const;

    Action<void()> pressed_, released_, dragged_, entered_, left_;
    bool reacts_ = true, isUnderPointer_ = false;
};

// The rocket launcher with its rockets, and the list of weapons to switch to.
class UIManagerWeapon : public Component {
    COMPONENT(UIManagerWeapon, Component);
    MESSAGE_FIELD(SocketO_UpdateAmmo, TED_CallMessage<int, int, int, bool>);
    MESSAGE_FIELD(SocketO_ChangeWeapon, TED_VoidMessage<int>);
    MESSAGE_FIELD(SocketO_SetWeaponClicked, TED_CallMessage<>);
    MESSAGE_FIELD(SocketO_ChangeWeaponClicked, TED_VoidMessage<>);
    MESSAGE_FIELD(SocketO_SetAimClicked, TED_VoidMessage<bool>);
    MESSAGE_FIELD(SocketO_ConditionChangeWeapon, TED_ConditionMessage);
    MESSAGE_FIELD(SocketO_ShowManagerWeapon, TED_CallMessage<>);
    MESSAGE_FIELD(SocketO_ThermalClicked, TED_VoidMessage<bool>);  // never
    FIELD(UICurrentWeapon, Ref<UIWeaponItem>);
    FIELD(contentObj, Ref<SceneObject>);                 // the list
    OPTIONAL_FIELD(UIWeapons, List<Ref<UIWeaponItem>>);  // its slots: three or none
    FIELD_WITH(durationThreshold, 1, float);             // seconds that make a long press
    FIELD_WITH(durationDisable, 3, float);               // seconds from the press until the list closes

public:
    int selectWeaponId = 0;

    void ChangeWeapon(int wId);
    void HandleWeaponAmmoChange(int weaponId, int currentAmmo, int amountAmmo, bool reload);
    void HandleManagerWeaponChange();
    void OnClick();
    void OnLongPress(bool value) { contentObj->setActive(value); }
    // Two ways to make the button switch weapons; without either it only shows.
    void HandleClickSwitchWeapon();
    void HandleDragSwitchWeapon();

    void onCreated() override;
    void onFirstFrame() override;
    void onFrame() override;

private:
    void Choose(int weaponId);
    Routine DelayChangeWeapon();

    Map<int, WeaponAmmo> weaponAmmos_ = Map<int, WeaponAmmo>::empty();  // in the order of the slots
    bool isBeginDrag_ = false, isPointerDown_ = false, longPressTriggered_ = false;
    float timePressStarted_ = 0;
};

}
