#pragma once
#include "config/model/Enumerations.h"
#include "engine/ui/Rectangle.h"
#include "framework/messaging/Messages.h"

namespace game {

struct Weapon;
struct WeaponData;

// The parts of a crosshair, and how large each is while the player aims.
class UICrosshairItem : public Component {
    COMPONENT(UICrosshairItem, Component);
    OPTIONAL_FIELD(TopRectTransform, Ref<SceneObject>);
    FIELD_WITH(TopScale, 1, Vec3);
    OPTIONAL_FIELD(BottomRectTransform, Ref<SceneObject>);
    FIELD_WITH(BottomScale, 1, Vec3);
    OPTIONAL_FIELD(RightRectTransform, Ref<SceneObject>);
    FIELD_WITH(RightScale, 1, Vec3);
    OPTIONAL_FIELD(LeftRectTransform, Ref<SceneObject>);
    FIELD_WITH(LeftScale, 1, Vec3);
    OPTIONAL_FIELD(OriginalRectTransform, Ref<SceneObject>);
    FIELD_WITH(OriginalScale, 1, Vec3);

public:
    void AimScale() { Scale(true); }
    void NornalScale() { Scale(false); }

private:
    void Scale(bool aiming);
};

// The crosshair of the weapon in hand. It opens while the player turns or fires, and closes at rest.
class UIDynamicCrosshair : public Component {
    COMPONENT(UIDynamicCrosshair, Component);
    FIELD(staticCrosshair, Ref<SceneObject>);  // for weapons that name none
    FIELD_WITH(maxSpreadTemp, 250, float);     // how far shots open a rifle's
    MESSAGE_FIELD(SocketO_ChangeWeapon, TED_CallMessage<int>);
    MESSAGE_FIELD(SocketO_WeaponChanged, TED_CallMessage<Ref<WeaponData>>);
    MESSAGE_FIELD(SocketO_ChangeWeaponClicked, TED_CallMessage<>);
    MESSAGE_FIELD(SocketO_Fire, TED_CallMessage<>);
    MESSAGE_FIELD(SocketO_Aim, TED_CallMessage<bool>);

public:
    Ref<SceneObject> CurrentCrosshair;

    void InitWeaponCrosshair(const Ref<Weapon>& weapon);
    void OnFire();
    void HandleAimClicked(bool on);

    void onActivated() override;
    void onFrame() override;
    void onDeactivated() override;

private:
    void OnChangeWeapon(int weaponId);
    void OnWeaponChanged(Ref<WeaponData> data);
    void OnChangeWeaponClicked();
    Routine DelayChangeWeapon();
    void OnPlayerMovementAndRotationStateChanged();
    void OnPlayerMovementStateChanged();
    void SetSize(float spread);

    // In units of the screen's design, and seconds.
    float minSpread_ = 45, maxSpread_ = 250, spreadPerSecond_ = 150, decreaseSpeed_ = 1, walkScale_ = 0.5f;
    float timeRecoil_ = 0;  // shots closer together count as one
    CrosshairType crosshairType_{};
    float lastShot_ = 0, spreading_ = 0, moveMod_ = 0;
};

}
