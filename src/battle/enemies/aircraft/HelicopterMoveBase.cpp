/*
 * Holds what helicopter kinds assemble: it fills in bursts and salvos for the caller to fire,
 * adjusts the way point and the attitude, and spins a falling machine down. The object and its
 * body turn separately, so levelling and whirling treat the two differently. Speed is shared
 * through tempMoveSpeed, which the dive raises and the pitching reads.
 */
#include "battle/enemies/aircraft/HelicopterMoveBase.h"
#include "battle/enemies/infantry/DoorRiders.h"
#include "battle/enemies/infantry/Riders.h"
#include "battle/enemies/shared/TUtilities.h"
#include "battle/session/BotNetwork.h"

namespace game {

REGISTER_COMPONENT(HelicopterMoveBase);

void HelicopterMoveBase::onActivated() {
    Base::onActivated();
    if (floatBody) floatBody->setEnabled(false);
}

void HelicopterMoveBase::OnDead(bool byGun) {
    Hide(muzzle);
    Hide(runSignal);
    Base::OnDead(byGun);
}

// ---- weapons

Burst HelicopterMoveBase::Gunfire(Ref<SceneObject> flash, float lead, float tail, float impactHeight) const {
    return {
        .lead = lead, .tail = tail, .muzzle = flash, .impact = bulletHitEffect, .impactHeight = impactHeight};
}

Salvo HelicopterMoveBase::StraightRockets() const {
    return {.rocket = rocketSource,
            .points = rocketStartPos,
            .count = numberRockerFireOnceTime,
            .gap = RockerFireRate,
            .homing = false,
            .facesTarget = true};
}

void HelicopterMoveBase::SetRiderFire(const Rider& rider, bool fires) {
    if (auto gunner = rider.IsAlive() ? rider.botNet->object()->get<DoorRider>() : nullptr)
        gunner->SetBotAttack(fires);
}

// ---- flying

float HelicopterMoveBase::DistanceLeft() {
    des.CalculatorDis(object()->position());
    return des.distance;
}

void HelicopterMoveBase::StretchDestination(float times) {
    // The height is scaled by 1, so just the horizontal offset grows: with 2, a way point 30 m
    // beside the target and 12 m above it moves to 60 m beside and 12 m above.
    des.destination = target->position() + (des.destination - target->position()) * Vec3(times, 1, times);
}

void HelicopterMoveBase::PitchBySpeed(float times, float speed, float limit) {
    TUtilities::TiltBodyOnMoveXReturn(*rotaBody, tempMoveSpeed, speedCurve.ValueAtEndKey(), times, speed,
                                      limit);
}

void HelicopterMoveBase::LevelOut() {
    // Taken before the object is levelled and put back after, so the object loses its pitch and
    // roll without the visible body jerking.
    Quat attitude = rotaBody->rotation();
    object()->setEulerAngles({0, object()->eulerAngles().y, 0});
    rotaBody->setRotation(attitude);
}

// ---- the crash

void HelicopterMoveBase::Dive() {
    tempMoveSpeed = std::min(tempMoveSpeed + 0.2f * framesPassed(), moveSpeed);
    Whirl(40, 0.12f);
}

void HelicopterMoveBase::Whirl(float pitch, float pitchSpeed) {
    Move({0, dropSpeedOnTime.at(diveTime), 0.5f});
    Pitch(pitch, pitchSpeed);
    // The spin stands on the left of the product, so it turns about the parent's vertical axis
    // even while the nose is down.
    rotaBody->setLocalRotation(euler(0, 2 * framesPassed(), 0) * rotaBody->localRotation());
}

}
