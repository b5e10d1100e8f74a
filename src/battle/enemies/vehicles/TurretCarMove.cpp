/*
 * Runs the fight of a car at a stop. OnBotStoped() starts Fight(), which pauses, awaits Aim() and
 * then runs Attack() around the StartAttack() of the subclass. The flag isAttacking is set while
 * StartAttack() runs, and keeps a further stop from starting a second fight. Afterwards the
 * launcher and turret swing back while the car moves on, so the next fight must first end those
 * movements.
 */
#include "battle/enemies/vehicles/TurretCarMove.h"
#include "battle/enemies/shared/TUtilities.h"
#include "battle/session/BotNetwork.h"
#include "config/model/Damage.h"
#include "config/model/EnemyStats.h"
#include "config/model/Turrets.h"
#include "config/rules/Find.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Pace.h"

namespace game {

using namespace TUtilities;

REGISTER_COMPONENT(TurretCarMove);

void TurretCarMove::onCreated() {
    Base::onCreated();
    // Kept from creation, because InitVehical() overwrites both fields; without these copies a
    // record with no value would inherit that of an earlier life.
    ownTime_ = attackTime;
    ownDelay_ = attackDelay;
}

void TurretCarMove::InitVehical() {
    Base::InitVehical();
    auto turret = Stats()->TurretAttribute;
    // Zero in the record means no value, and each field is chosen by itself. A DelayTime of 4 with
    // a DelayAttack of 0 gives 4 seconds and the template's own delay.
    attackTime = turret && turret->DelayTime != 0 ? turret->DelayTime : ownTime_;
    attackDelay = turret && turret->DelayAttack != 0 ? turret->DelayAttack : ownDelay_;
}

void TurretCarMove::OnDead(bool byGun) {
    Base::OnDead(byGun);
    Disarm();
}

void TurretCarMove::StopVehical() {
    Base::StopVehical();
    // A stopped Attack() does not reach the line that clears the flag, and StartTurret() would
    // then refuse each later fight. An attack that outlasts the stun keeps its flag, and so its
    // flash and signal.
    if (stunEndsAttack) life_->isAttacking = false;
    if (!life_->isAttacking) Disarm();
}

void TurretCarMove::Disarm() {
    Hide(GunMuzzle);
    Hide(aimSignal);
}

// ---- a stop

void TurretCarMove::OnBotStoped() {
    Base::OnBotStoped();
    StartTurret();
}

void TurretCarMove::StartTurret() {
    if (life_->isAttacking) return;  // it will drive on from here
    // Otherwise this step would pull the turret back to the front in each frame of the aiming.
    vehicleAction.remove({this, &Self::RotaTurretToForward});
    stopRoutine(attackCoroutine);
    attackCoroutine = startRoutine(Fight());
}

Routine TurretCarMove::Fight() {
    co_await seconds(0.5f);
    if (IsDead()) co_return;
    // The tweens that take the parts back may still be running and would work against Aim().
    for (auto& part : {rotaTurret, rotaRocketLanch})
        if (part) Tween::cancelAll(*part);
    Show(aimSignal);
    co_await Aim();
    if (IsDead()) co_return;
    // Awaited, the attack belongs to attackCoroutine and ends with it; started as a routine of its
    // own, it goes on when the aiming is stopped.
    if (stunEndsAttack)
        co_await Attack();
    else
        startRoutine(Attack());
}

Routine TurretCarMove::Attack() {
    life_->isAttacking = true;
    co_await StartAttack();
    life_->isAttacking = false;
    Disarm();
    if (!IsDead()) SetBotAffterAttack();
}

bool TurretCarMove::YawTurret(Vec3 mark) {
    return RotaToTargetReturn(*rotaTurret, GetPosRotaY(*rotaTurret, mark), turretRotaSpeed, turretTolerance);
}

Routine TurretCarMove::Aim() {
    while (!IsDead() && !YawTurret(target->position())) co_await nextFrame();
    // The turret no longer follows the player in this phase. By default the launcher turns at 30 *
    // 0.3 = 9 degrees a second.
    while (rotaRocketLanch && !IsDead() &&
           !RotaToTargetReturn(*rotaRocketLanch, target->position(), turretRotaSpeed * launcherPace,
                               launcherTolerance))
        co_await nextFrame();
}

Routine TurretCarMove::AimWithLauncherAt(float angle, float step) {
    // Both parts move in the same frames, but each stops following once it has arrived.
    for (bool turned = false, raised = false; !(turned && raised) && !IsDead();) {
        if (!turned)
            turned = RotaToTargetReturn(*rotaTurret, SetPosY(target->position(), rotaTurret->position().y),
                                        turretRotaSpeed, Up, 2);
        if (!raised) {
            // Angles are read as signed, so that 330 counts as -30 and the lerp takes the short
            // way. It only draws near its end, hence the margin of one degree: for an angle of 30
            // it is done below -29.
            const float pitch = ConvertAngle180(rotaRocketLanch->localEulerAngles().x);
            rotaRocketLanch->setLocalEulerAngles({lerp(pitch, -angle, eased(step)), 0, 0});
            raised = pitch < 1 - angle;
        }
        co_await nextFrame();
    }
}

float TurretCarMove::LauncherAngleToTarget() const {
    const Vec3 way = target->position() - rotaRocketLanch->position();
    return angleBetween(way, SetPosY(way, 0)) * (way.y > 0 ? -1.f : 1.f);
}

void TurretCarMove::FlashAt(const SceneObject& tube) {
    if (EffectFire) EffectFire->setPosition(tube.position());
    FlashCannon();
}

Salvo::Blast TurretCarMove::OwnBlast() const {
    auto ring = at(Stats()->RadiusDamageAreas, 0);
    // The first ring of the record gives the blast, with fractions cut off; without a ring it is
    // 200 damage and a radius of 5.
    return ring ? Salvo::Blast{int(ring->PVEDamage), int(ring->Radius)} : Salvo::Blast{200, 5};
}

Salvo TurretCarMove::HeavyRockets(int count, float gap, int damageFactor) {
    Salvo::Blast blast = OwnBlast();
    blast.damage *= damageFactor;
    return {.rocket = rocketSource,
            .points = rocketLanchsPos,
            .count = count,
            .lead = 1,
            .gap = gap,
            .homing = false,
            .facesTarget = true,
            .blast = blast,
            .launched = [this](int, auto&) {
                FlashCannon();
                StartRotaOnFire();
            }};
}

// ---- going on

void TurretCarMove::SetBotAffterAttack() {
    ReturnLauncher();
    ReturnTurret();
    SetBotMove();
}

void TurretCarMove::ReturnLauncher() {
    if (rotaRocketLanch) Tween::localRotation(*rotaRocketLanch, Vec3(0), launcherReturnTime);
}

void TurretCarMove::TurnTurretBack(float seconds) { Tween::localRotation(*rotaTurret, Vec3(0), seconds); }

void TurretCarMove::HastenTurretBack() { EaseTurretBack(0); }

void TurretCarMove::EaseTurretBack(float pace) {
    life_->returnPace = pace;
    life_->rotaCountTime = 0;
    // Added once at most, since a second entry would turn the turret twice a frame. In this class
    // only StartTurret() takes it out again.
    if (Action<void()> step{this, &Self::RotaTurretToForward}; !vehicleAction.has(step))
        vehicleAction.add(step);
}

void TurretCarMove::RotaTurretToForward() {
    life_->rotaCountTime += 0.3f * FrameTime();
    // This is a part of the way still left: a pace of 2 at 50 frames a second gives 0.04 each
    // frame. With a pace of 0 the part itself grows with time.
    const float part = life_->returnPace > 0 ? life_->returnPace * FrameTime() : eased(life_->rotaCountTime);
    rotaTurret->setLocalRotation(lerp(rotaTurret->localRotation(), NoRotation, part));
}

void TurretCarMove::RotaWheelY(Quat wanted) {
    Base::RotaWheelY(wanted);
    if (!ListWheelRotaYBack || !wheelLeftRotaY) return;
    // Read after the base has steered the front wheel: at 20 degrees there, these stand at about
    // 14.
    for (auto& wheel : ListWheelRotaYBack)
        wheel->setLocalRotation(lerp(NoRotation, wheelLeftRotaY->localRotation(), 0.7f));
}

void TurretCarMove::SetWheelRota() {
    Base::SetWheelRota();
    if (ListWheelRotaX)
        for (auto& wheel : ListWheelRotaX)
            wheel->rotate({(moveBack ? -wheelStep : wheelStep) * framesPassed(), 0, 0});
}

}
