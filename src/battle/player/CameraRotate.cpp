/*
 * Turns look input, recoil and messages into one tilt angle, `rotationY`, which the tilted object
 * follows smoothly. Messages and DoRecoil() change the angle directly; onFrame() then adds input,
 * clamps, applies kick-back and recovery, and eases myTransform towards the result. DoRecoil()
 * also publishes the recoil, from which CameraKick makes a jolt that fades by itself.
 */
#include "battle/player/CameraRotate.h"
#include "engine/input/Input.h"
#include "engine/math/Chance.h"
#include "engine/scene/Pace.h"
#include "engine/view/Camera.h"
#include "framework/messaging/Join.h"
#include "state/ExtendedPlayerData.h"

namespace game {

REGISTER_COMPONENT(CameraRotate);
REGISTER_COMPONENT(CameraKick);

// The level distance as second argument gives 90 degrees straight overhead without a division by
// zero; 3 up and 4 away gives about 37.
float Elevation(Vec3 from, Vec3 point) {
    const Vec3 way = point - from;
    return std::atan2(way.y, std::hypot(way.x, way.z)) * RadiansToDegrees;
}

void CameraRotate::onCreated() {
    LookAxis::onCreated();
    SocketO_Dead->Register({this, &Self::OnDead});  // also while disabled: a revival enables it again
}

void CameraRotate::onActivated() {
    LookAxis::onActivated();
    SocketO_GetCameraRotate->Register({this, &Self::GetCameraRotate});
    SocketO_RotationY->Register({this, &Self::OnRotationY});
    SocketO_RotationYValue->Register({this, &Self::GetRotationYValue}, {this, &Self::SetRotationYValue});
    SocketO_RotationYOffset->Register({this, &Self::SetRotationYOffset});
    SocketO_RotationYSpeed->Register({this, &Self::SetSpeed});
}

void CameraRotate::onFirstFrame() {
    LookAxis::onFirstFrame();
    SetLayerCullDistances();
}

void CameraRotate::onDeactivated() {
    LookAxis::onDeactivated();
    UnRegisterAll(SocketO_GetCameraRotate, SocketO_RotationY, SocketO_RotationYValue, SocketO_RotationYOffset,
                  SocketO_RotationYSpeed);
}

void CameraRotate::onFrame() {
    const float turn = Turn(axes().axis("Touch Y"), Input::get().gyroscope.rate().x);
    const float recovery = Recovery(totalOffsetY_);
    // Kick-back piles up to maxKickback, then stops itself by clearing offsetY. The total
    // remembers how much is left to take back.
    if (totalOffsetY_ < maxKickback)
        totalOffsetY_ += offsetY;
    else {
        offsetY = 0;
        resetDelay *= 0.5f;
    }
    // Kick-back and recovery come after the clamp, so they may pass a limit until the next frame
    // clamps again.
    rotationY = ClampAngle(rotationY + turn, minimumY, maximumY) + offsetY - recovery;
    // Pulling down against the kick counts as recovery: of 3 degrees, a turn of -1 and a recovery
    // of 0.1 leave 1.9.
    totalOffsetY_ = std::max(totalOffsetY_ + std::min(turn, 0.f) - recovery, 0.f);

    // Turning about -Right makes positive angles look up.
    const Quat target = originalRotation_ * angleAxis(rotationY, -Right);
    const float pitch = eulerAngles(slerp(myTransform->localRotation(), target, Easing(totalOffsetY_))).x;
    myTransform->setLocalEulerAngles({pitch, 0, 0});
}

void CameraRotate::Aim(bool on) {
    LookAxis::Aim(on);
    // Must follow the base call, which sets the aimClick read here.
    SetLayerCullDistances();
}

// Small things show only near by, or through the scope.
void CameraRotate::SetLayerCullDistances() {
    constexpr int SmallThings = 13;
    MainCamera().setLayerReach(SmallThings, aimClick ? 1000 : 20);
}

void CameraRotate::RotateTowards(Ref<SceneObject> target) {
    rotationY = lerp(rotationY, Elevation(object()->position(), target->position()), eased(0.1f));
}

void CameraRotate::DoRecoil(float recoil) {
    SocketO_Recoil->Publish(recoil);
    if (!player().IsTutorialMode()) rotationY += DegreesPerRecoil * recoil;
}

void CameraRotate::OnRotationY(Ref<SceneObject> part) {
    // An angle outside these limits is pulled in by the next onFrame(): 60 becomes 45.
    minimumY = -45;
    maximumY = 45;
    object()->setLocalRotation(originalRotation_);  // the cradle takes over what it was tilted by
    myTransform = std::move(part);
}

void CameraRotate::OnDead(bool isDead) {
    MainCamera().fieldOfView = 60;
    setEnabled(!isDead);
}

// ---- the kick

void CameraKick::onCreated() {
    object()->getAbove<CameraRotate>()->SocketO_Recoil->AddListener({this, &Self::Kick});
    camera_ = object()->getBelow<Camera>(true);
}

void CameraKick::Kick(float recoil) {
    // Through the scope the picture jumps no further than without it.
    const float strength = std::min(least + recoil * perRecoil, most) * camera_->fieldOfView / 60;
    auto& chance = lookRandom();
    turn_ += Vec3(-chance.range(0.7f, 1.f), chance.range(-0.4f, 0.4f), chance.range(-0.8f, 0.8f)) * strength;
    // Quick shots add up, but no axis passes `most`.
    turn_ = glm::clamp(turn_, -most, most);
}

void CameraKick::onLateFrame() {
    // The zero must reach the object before this may return, hence the second condition.
    if (turn_ == Vec3(0) && object()->localRotation() == NoRotation) return;
    object()->setLocalEulerAngles(turn_);
    turn_ *= std::exp(-world().frameTime() / settleTime);
    if (length(turn_) < 0.002f) turn_ = Vec3(0);
}

}
