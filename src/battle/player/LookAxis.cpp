/*
 * Holds what the turning and the tilting axis share. Settings arrive through Config events after a
 * first read in onFirstFrame(). A derived class calls Turn(), Recovery() and Easing() in its own
 * onFrame(), and its lifecycle overrides must call these ones, or the messages and settings are
 * not connected.
 */
#include "battle/player/LookAxis.h"
#include "config/model/Loadout.h"
#include "engine/input/Input.h"
#include "engine/scene/World.h"
#include "engine/view/Camera.h"
#include "framework/messaging/Join.h"
#include "state/Config.h"
#include "state/queries/Weapons.h"

namespace game {

REGISTER_COMPONENT(LookAxis);

void LookAxis::onCreated() {
    myTransform = Ref(object());
    // Taken before anything tilts the object, as the rest pose that angles are measured from.
    originalRotation_ = object()->localRotation();
}

void LookAxis::onActivated() {
    SocketO_Aim->Register({this, &Self::Aim});
    SocketO_RotateTowards->Register({this, &Self::RotateTowards});
    SocketO_WeaponChanged->Register({this, &Self::OnWeaponChanged});
    Config::OnSensitiveChange.add({this, &Self::HandleSensitiveChange});
    Config::OnSensitiveScopeChange.add({this, &Self::HandleSensitiveScopeChange});
    Config::OnSensitiveGyroscopeChange.add({this, &Self::HandleSensitiveGyroscopeChange});
    Config::OnGyroscopeChange.add({this, &Self::HandleGyroscopeChange});
}

void LookAxis::onFirstFrame() {
    HandleGyroscopeChange(Config::ToggleGyroscopeSetting);
    sensitivitySetting_ = Config::GetSensitive();
    sensitivityScopeSetting_ = Config::GetSensitiveScope();
    sensitivityGyroscopeSetting_ = Config::GetSensitiveGyroscope();
}

void LookAxis::onDeactivated() {
    // Everything added in onActivated() must be taken off here, or Config would go on calling an
    // inactive component.
    UnRegisterAll(SocketO_Aim, SocketO_RotateTowards, SocketO_WeaponChanged);
    Config::OnSensitiveChange.remove({this, &Self::HandleSensitiveChange});
    Config::OnSensitiveScopeChange.remove({this, &Self::HandleSensitiveScopeChange});
    Config::OnSensitiveGyroscopeChange.remove({this, &Self::HandleSensitiveGyroscopeChange});
    Config::OnGyroscopeChange.remove({this, &Self::HandleGyroscopeChange});
}

void LookAxis::HandleGyroscopeChange(bool on) { Input::get().gyroscope.enabled = useGyroscope_ = on; }

void LookAxis::OnWeaponChanged(Ref<WeaponData> weapon) {
    myTransform = ConfigDataHelper::IsDunecrestWeapon(weapon) ? TurretPart() : Ref(object());
}

Camera& LookAxis::MainCamera() {
    // Looked up at first use and then kept; a camera must exist below the object, since the result
    // is dereferenced.
    if (!mainCamera_) mainCamera_ = object()->getBelow<Camera>(true);
    return *mainCamera_;
}

float LookAxis::ClampAngle(float angle, float min, float max) {
    // One full turn at most is taken off: 370 becomes 10, while 800 becomes 440 and ends at max.
    if (angle < -360) angle += 360;
    if (angle > 360) angle -= 360;
    return std::clamp(angle, min, max);
}

float LookAxis::DegreesPerUnit() {
    // During a reload the ordinary sensitivity applies, even while aiming.
    const bool isAim = aimClick && !SocketO_IsReload->Get();
    // Half the field of view halves the turn, so zooming in slows the view to match.
    const float zoomed = normalSens * (MainCamera().fieldOfView / Config::FOVSetting);
    return zoomed * ((isAim ? sensitivityScopeSetting_ : sensitivitySetting_) / Config::AimSetting);
}

float LookAxis::Turn(float pad, float gyroscopeRate) {
    // While time stands still the view cannot follow, and would leap afterwards.
    if (world().frameTime() == 0) return 0;
    if (pad == 0 && useGyroscope_) pad = gyroscopeRate * sensitivityGyroscopeSetting_;
    return pad * DegreesPerUnit();
}

float LookAxis::Recovery(float totalOffset) {
    const float passed = world().frameTime();
    if (resetDelay > 0) {
        // Counts the delay down as a side effect, so call this once a frame. The frame that uses
        // up the delay still recovers nothing.
        resetDelay = std::max(resetDelay - passed, 0.f);
        return 0;
    }
    // Stops at what is left: with 0.01 degrees outstanding, a step of 0.016 returns 0.01.
    return moveToward(0, totalOffset, resetSpeed * passed);
}

float LookAxis::Easing(float totalOffset) const {
    // Larger kick-backs are followed faster. With smoothFactor 2 the boost is 1 up to an offset of
    // 0.5, 1.5 at 0.75, and 2 from 1 on.
    const float boost = std::max(1.f, std::min(totalOffset * smoothFactor, smoothFactor));
    return world().frameTime() * 25 / smoothFactor * boost;
}

}
