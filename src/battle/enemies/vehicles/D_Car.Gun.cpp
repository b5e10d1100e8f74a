/*
 * Handles a stop to fire and the turret's work, at a stop or on the move. StartsFire halts the car
 * and sets StartsFiring, upon which onFrame calls Aim every frame; Aim calls Fire once the turret
 * has held its mark, and Firing shoots the bullets, clears the state and sends a halted car on its
 * way. Q, onMark and fires carry the progress of one attack, so they must be reset before the
 * next.
 */
#include "battle/enemies/vehicles/D_Car.h"
#include "battle/enemies/hub/EnemyShooter.h"
#include "battle/enemies/hub/ScriptedUnits.h"
#include "battle/enemies/hub/StateController.h"
#include "battle/enemies/vehicles/AnimationManager.h"
#include "battle/session/BotNetwork.h"
#include "config/model/Damage.h"
#include "config/model/EnemyStats.h"
#include "config/model/Turrets.h"
#include "engine/motion/Tween.h"
#include "engine/navigation/NavAgent.h"
#include "engine/scene/Pace.h"

namespace game {

static constexpr float ShotGap = 1.5f, SteadyTime = 0.48f;  // seconds

void D_Car::StartsFire() {
    CancelTurretTweens();
    navAgent->resetPath();
    navAgent->setVelocity(Vec3(0));
    Ani_Manager->StartRunAllWheel(false);
    FollowGround(false);
    Repeat(&D_Car::BackWheel, 0.1f, 0.2f);
    // The next way point is chosen before firing, so that WheelRotation can already steer the
    // wheels towards it and MoveBasic drives there afterwards.
    SetCurrentWP();
    StartRotationYaw();
}

void D_Car::StartRotationYaw() { life_->StartsFiring = true; }

void D_Car::CancelTurretTweens() {
    for (auto& part : {Yaw, Pitch})
        if (part) Tween::cancelAll(*part);
}

// The turret swings round ever faster, and fires when it has held its mark for a moment.
void D_Car::Aim(Vec3 at) {
    CancelTurretTweens();
    // Directions are taken in the space of the part's parent, since the rotations set below are
    // local ones.
    auto wayFrom = [at](SceneObject& part) { return part.parent()->toLocal(at) - part.localPosition(); };
    float& Q = life_->Q;

    Quat heading = lookRotation(TUtilities::SetPosY(wayFrom(*Yaw), 0));
    Yaw->setLocalRotation(slerp(Yaw->localRotation(), heading, eased(Q * life_->slow_time)));
    if (angleBetween(Yaw->localRotation(), heading) >= 1) {
        float eagerness = life_->StyleTurret == FiresOnTheMove ? 0.3f : life_->StyleTurret == 2 ? 0.1f : 0;
        if (Q < 1.12f)
            Q += FrameTime() * eagerness / std::max(Stats()->TurretAttribute->YawTimeToward, 0.01f);
    } else {
        if (Q < 2) Q += 0.005f * framesPassed();
        // Frames within one degree add up, even if the turret slips off in between. The fires flag
        // keeps a second attack from starting until Firing clears it.
        if (!life_->fires && (life_->onMark += FrameTime()) >= SteadyTime) {
            life_->fires = true;
            Fire();
        }
    }

    Vec3 angles = Pitch->localEulerAngles();
    // Only the tilt is taken from the look direction; the other two angles keep their values.
    angles.x = eulerAngles(lookRotation(wayFrom(*Pitch))).x;
    Pitch->setLocalRotation(lerp(Pitch->localRotation(), euler(angles), 2 * FrameTime() + eased(Q)));
}

void D_Car::Fire() {
    startRoutine(Firing());
    if (life_->StyleTurret != FiresOnTheMove && life_->AngleRotation == 0)
        Repeat(&D_Car::WheelRotation, 0, 0.1f);
}

Routine D_Car::Firing() {
    int numberBullet = shotsOf(Stats()->attackDuration, Stats()->attackRate);
    for (int shot = 0; shot < numberBullet; ++shot) {
        if (IsDead()) co_return;
        botNet->state->isAttacking = true;
        // Filled up again before each shot, so the shooter does not count down to its last bullet.
        Shoot->bullets = numberBullet;
        if (!life_->electric && Shoot->IsFire) {
            Shoot->Fire_Case(TUtilities::Player());
            Show(BzkEfx);
            callLater({this, &D_Car::HideFlash}, 1);
        }
        if (Tank_Shoot) Tank_Shoot->TankShot();
        co_await seconds(ShotGap);
    }
    co_await seconds(0.2f);
    // A stunned car waits out the rest of ten seconds: four shots take 6, so 4 are added.
    if (life_->electric) co_await seconds(10 - ShotGap * float(numberBullet));
    life_->onMark = 0;
    life_->fires = false;
    life_->Q = 0;
    life_->DoneFire = true;
    life_->StartsFiring = false;
    if (IsDead()) co_return;

    // It never halted for this attack, so it needs no order to drive; BeginLeg starts the next
    // attack when it sees DoneFire.
    if (life_->StyleTurret == FiresOnTheMove) {
        callLater({this, &D_Car::backTurret}, 0.25f);
        co_return;
    }
    navAgent->setStopped(false);
    callLater({this, &D_Car::backTurret}, 0.2f);
    callLater({this, &D_Car::MoveBasic}, 0.5f);
}

void D_Car::backTurret() {
    CancelTurretTweens();
    auto turret = Stats()->TurretAttribute;
    Tween::localRotation(*Yaw, Vec3(0), turret->YawTimeTurnBack);
    Tween::localRotation(*Pitch, Vec3(0), turret->PitchTimeTurnBack);
}

}
