/*
 * Draws a laser from its object to a fixed point, with effects at the muzzle and at the hit. The
 * three ways to fire all go through SetStartLaser, which places and widens the beam, and end in
 * SetEndLaser, which puts the muzzle effects out. The line's width doubles as the sign that a beam
 * is on: at 0 it can't be seen and no longer follows the object.
 */
#include "battle/enemies/shared/LaserBeamSetting.h"
#include "battle/enemies/shared/TUtilities.h"
#include "engine/motion/Tween.h"
#include "engine/view/LineRenderer.h"
#include "engine/view/ParticleSystem.h"

namespace game {

REGISTER_COMPONENT(LaserBeamSetting);

constexpr float FadingWidth = 0.8f;  // metres, from which a shot thins out

void LaserBeamSetting::onCreated() {
    for (auto& [part, color] : {std::pair{fireNormal, colorFireNormal},
                                {fireCharge, colorFireCharge},
                                {ChargeObj, colorFireCharge}})
        for (auto& particles : part->getAllBelow<ParticleSystem>(true)) particles->setColor(color);
}

void LaserBeamSetting::onFrame() {
    // Only the near end follows a moving muzzle; the far end stays where the shot was aimed.
    if (Laser->startWidth > 0) Laser->setPoint(0, object()->position());
}

void LaserBeamSetting::SetWidth(float width) { Laser->startWidth = Laser->endWidth = width; }

void LaserBeamSetting::SetStartLaser(Vec3 endPos, float laserWidth, Color laserColor) {
    Laser->setColor("_TintColor", laserColor);
    // The object must be active before the callers start their tweens on it.
    object()->setActive(true);
    object()->lookAt(endPos);
    Laser->setPoint(0, object()->position());
    Laser->setPoint(1, endPos);
    SetWidth(laserWidth);
    Laser->setEnabled(true);
    hitEffect->setPosition(TUtilities::GetPosBetween2Point(endPos, object()->position(), 3, 0, 0));
}

void LaserBeamSetting::SetEndLaser() {
    for (auto& part : {fireCharge, fireNormal, ChargeObj}) part->setActive(false);
}

// The beam keeps its full width for the whole time and then goes at once, with the object itself.
void LaserBeamSetting::TurnOnLaser(float TimeFire, Vec3 endPos, float laserWidth) {
    SetStartLaser(endPos, laserWidth, colorFireNormal);
    fireNormal->setActive(true);
    Tween::wait(*object(), TimeFire).whenDone([this] {
        SetEndLaser();
        SetWidth(0);  // or the old beam would show while the next shot charges
        object()->setActive(false);
    });
}

void LaserBeamSetting::FireNormal(float TimeFire, Vec3 endPos, float laserWidth) {
    SetStartLaser(endPos, laserWidth, colorFireNormal);
    fireNormal->setActive(true);
    hitEffect->setActive(true);
    // The tween takes over the width, from FadingWidth down to 0, so laserWidth does not set how
    // the shot thins out.
    Tween::number(*object(), FadingWidth, 0, TimeFire, {this, &LaserBeamSetting::SetWidth}).whenDone([this] {
        hitEffect->setActive(false);
        SetEndLaser();
    });
}

void LaserBeamSetting::FireCharge(Vec3 endPos, float laserWidth, float chargeTime, float shootTime) {
    object()->setActive(false);  // ends a charge that is under way
    // The particles get their duration while the object is off, so that the charge starts with the
    // new length.
    for (auto& particles : ChargeObj->getAllBelow<ParticleSystem>(true)) particles->duration = chargeTime;
    object()->setActive(true);
    startRoutine(FireChargeCoroutine(endPos, laserWidth, chargeTime, shootTime));
}

// The phases follow one another: a charge of 1.5 seconds and a shot of 2 leave the beam gone 4
// seconds after the call, as thinning out takes another 0.5.
Routine LaserBeamSetting::FireChargeCoroutine(Vec3 endPos, float laserWidth, float chargeTime,
                                              float shootTime) {
    ChargeObj->setActive(true);
    co_await seconds(chargeTime);
    fireCharge->setActive(true);
    SetStartLaser(endPos, laserWidth, colorFireCharge);
    hitEffect->setActive(true);
    co_await seconds(shootTime);
    Tween::number(*object(), FadingWidth, 0, 0.5f, {this, &LaserBeamSetting::SetWidth})
        .whenDone({this, &LaserBeamSetting::SetEndLaser});
}

}
