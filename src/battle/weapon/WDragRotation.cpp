/*
 * Makes the held weapon lag behind the view. A fixed step compares the root's angles with those
 * kept from the step before, turns the difference into a small tilt and blends the object's local
 * rotation toward it. Aiming, heard through SocketO_Aim while the component is active, changes
 * strength and limits. The camera messages are a separate matter, listened to from creation to
 * destruction.
 */
#include "battle/weapon/WDragRotation.h"
#include "battle/session/CameraManager.h"
#include "config/model/Weapons.h"
#include "state/ExtendedPlayerData.h"
#include "state/queries/Weapons.h"

namespace game {

REGISTER_COMPONENT(WDragRotation);

namespace {

// Grows with the cube of the turn, up to the limit: a slow, aimed movement leaves the weapon still.
float Sway(float angle, float before, float limit, float strength) {
    // With a limit of 0.9 and a strength of 1, a turn of 0.9 gives -0.9, but half that turn gives
    // -0.1125.
    float turn = std::clamp(deltaAngle(angle, before), -limit, limit);
    return limit > 0 ? -(turn * turn * turn * strength / (limit * limit)) : 0;
}

}

void WDragRotation::onCreated() {
    if (auto cameras = CameraManager::Instance()) {
        cameras->SocketO_EnableBothCam->AddListener({this, &WDragRotation::OnActionCameraEnable});
        cameras->SocketO_EnableWeaponCam->AddListener({this, &WDragRotation::OnActionWeaponCameraEnable});
    }
    setEnabled(!player().IsTutorialMode());
    if (auto config = ConfigDataHelper::GunSwayConfig()) {
        // A zero in the config keeps the field's own value; Enable is taken as it is.
        if (config->ScaleNormal != 0) scaleNormal = config->ScaleNormal;
        if (config->ScaleAim != 0) scaleAim = config->ScaleAim;
        if (config->Speed != 0) speed = config->Speed;
        isEnable = config->Enable;
    }
    // Otherwise the first step would take the whole heading for a turn.
    if (root) oldAngles_ = root->eulerAngles();
}

void WDragRotation::onActivated() { SocketO_Aim->Register({this, &WDragRotation::OnAim}); }
void WDragRotation::onDeactivated() { SocketO_Aim->UnRegister(); }

void WDragRotation::onDestroyed() {
    if (auto cameras = CameraManager::Instance()) {
        cameras->SocketO_EnableBothCam->RemoveListener({this, &WDragRotation::OnActionCameraEnable});
        cameras->SocketO_EnableWeaponCam->RemoveListener({this, &WDragRotation::OnActionWeaponCameraEnable});
    }
}

void WDragRotation::onFixedStep() {
    if (!isEnable || !root) return;
    // With equal fields of view this is 1/25, so a yMax of 0.9 shrinks to 0.036 at the eye.
    float narrowing = aimClick_ ? (WeaponCamera->fieldOfView / 5) / (MainCamera->fieldOfView * 5) : 1;
    float strength = aimClick_ ? scaleAim : scaleNormal;
    Vec3 angles = root->eulerAngles();
    Quat now = object()->localRotation(), wanted = now;
    // These are quaternion parts, not degrees; z and w are kept, hence the normalize below.
    wanted.x = Sway(angles.x, oldAngles_.x, xMax * narrowing, strength);
    wanted.y = Sway(angles.y, oldAngles_.y, yMax * narrowing, strength);
    object()->setLocalRotation(slerp(now, glm::normalize(wanted), speed));
    oldAngles_ = angles;
}

void WDragRotation::OnAim(bool isOn) {
    aimClick_ = isOn;
    if (isOn) object()->setLocalRotation(NoRotation);
}

void WDragRotation::OnActionCameraEnable(bool isActive) {
    // True means off here, the reverse of OnActionWeaponCameraEnable.
    WeaponCamera->setEnabled(!isActive);
    MainCamera->setEnabled(!isActive);
}

void WDragRotation::OnActionWeaponCameraEnable(bool isActive) { WeaponCamera->setEnabled(isActive); }

}
