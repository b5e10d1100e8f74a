/*
 * Brings a unit's weapon to bear and then fires it through the shooter's Fire_Case. The first
 * target of an attack goes through a chain of tweens and routines, each step starting the next;
 * later ones only wait out a delay. isAiming_ and isAttack_ turn new targets away while this runs,
 * so a step that gives up has to clear isAiming_. TurnBack stops the chain at its next check of
 * isTurnBack_.
 */
#include "battle/enemies/hub/EnemyTurret.h"
#include "battle/enemies/hub/EnemyNavMesh.h"
#include "battle/enemies/hub/EnemyShooter.h"
#include "config/model/Turrets.h"
#include "engine/motion/Tween.h"

namespace game {

REGISTER_COMPONENT(EnemyTurret);
REGISTER_COMPONENT(EnemyTurretLookAt);

void EnemyTurret::onCreated() {
    if (!attribute_) {
        attribute_ = make<TurretAttribute>();
        attribute_->YawTimeToward = attribute_->PitchTimeToward = 2;
        attribute_->DelayAttack = 1;
    }
    shooter_ = object()->get<EnemyShooter>();
    navigation_ = object()->get<EnemyNavMesh>();
    // The second half of TurnAround: once the hull has turned, the yaw follows.
    if (navigation_) navigation_->SocketO_TurnDone->AddListener({this, &EnemyTurret::SetYawSegment});
}

// Flags left set would make SetTarget refuse targets after the unit is activated again.
void EnemyTurret::onDeactivated() { isAttack_ = isAiming_ = isTurnBack_ = false; }

void EnemyTurret::Init(Ref<TurretAttribute> attribute) {
    if (attribute) attribute_ = attribute;
}

void EnemyTurret::ResetState() {
    if (navigation_) navigation_->ResetState();
}

void EnemyTurret::TurnBack() {
    isAiming_ = false;
    isTurnBack_ = true;
}

void EnemyTurret::FireToTarget() {
    isAiming_ = true;
    isTurnBack_ = false;
    SetYawSegment();
}

void EnemyTurret::SetTarget(const Ref<SceneObject>& target) {
    if (!target || isAiming_ || isAttack_ || shooter_->bullets < 1) return;
    target_ = target;
    isTurnBack_ = false;
    isAiming_ = shooter_->IsFire;
    if (!isAiming_) return shooter_->SetOutOfFire();
    if (std::exchange(firstAttack, false))
        TurnAround();
    else
        startRoutine(DelayAttack(false));
}

float EnemyTurret::AngleToTarget() const {
    return angleBetween(object()->forward(), target_->position() - object()->position());
}

void EnemyTurret::TurnAround() {
    // A target 50 degrees off turns the hull first; one 20 degrees off leaves it to the yaw
    // segment.
    if (navigation_ && AngleToTarget() > 35)
        navigation_->CreatePoints(target_->position(), false);
    else
        SetYawSegment();
}

void EnemyTurret::SetYawSegment() {
    if (isTurnBack_ || !target_) {
        isAiming_ = false;
        return;
    }
    // In the hull's own frame a target at x 5, z 0 lies 90 degrees to the right; with an upright
    // hull heading 30, that makes a heading of 120.
    Vec3 seen = object()->toLocal(target_->position());
    float heading =
        eulerAngles(object()->rotation() * euler(0, std::atan2(seen.x, seen.z) * RadiansToDegrees, 0)).y;
    // Within a degree, or with no yaw segment, both yaw and pitch are skipped and only the delay
    // is left. isAttack_ then keeps a second delay from starting beside one that runs.
    if (yawSegment && std::abs(deltaAngle(yawSegment->eulerAngles().y, heading)) >= 1)
        Tween::rotation(*yawSegment, {Axis::Y, heading + float(offsetY)}, attribute_->YawTimeToward)
            .ease(Ease::Spring)
            .whenDone({this, &EnemyTurret::OnYawSegmentComplete});
    else if (!isAttack_)
        startRoutine(DelayAttack(true));
}

void EnemyTurret::OnYawSegmentComplete() {
    if (isRunning()) startRoutine(YawSegmentCompleteAsync());
}

Routine EnemyTurret::YawSegmentCompleteAsync() {
    co_await seconds(attribute_->DelayPitchTimeToward);
    // The attack may have been called off during the wait.
    if (isTurnBack_ || !target_) {
        isAiming_ = false;
        co_return;
    }
    if (pitchSegment) {
        Vec3 seen = pitchSegment->toLocal(target_->position());
        // A target at y 3, z 3 gives -45 degrees, the minus tilting the segment up.
        Quat goal = pitchSegment->rotation() * euler(-std::atan2(seen.y, seen.z) * RadiansToDegrees, 0, 0);
        Tween::rotation(*pitchSegment, {Axis::X, eulerAngles(goal).x}, attribute_->PitchTimeToward)
            .ease(Ease::Spring)
            .whenDone({this, &EnemyTurret::SetPitchSegmentComplete});
    }
    if (gunZ) PointGun();
    if (gunZ || !pitchSegment) SetPitchSegmentComplete();
}

void EnemyTurret::PointGun() {
    // lookRotation points the forward axis at the target; this extra turn puts the gun's Up or
    // Right axis there instead.
    Quat axisToForward = gunFollow == FollowType::Up      ? euler(90, 0, 0)
                         : gunFollow == FollowType::Right ? euler(0, -90, 0)
                                                          : NoRotation;
    gunZ->setRotation(lookRotation(target_->position() - gunZ->position()) * axisToForward);
}

void EnemyTurret::SetPitchSegmentComplete() {
    if (isRunning()) startRoutine(DelayYawSegmentComplete());
}

Routine EnemyTurret::DelayYawSegmentComplete() {
    co_await nextFrame();
    // Measured from the hull, not the gun: at 30 degrees off there is no shot, and the aim is
    // given up.
    if (target_ && AngleToTarget() <= 25) {
        co_await DelayAttack(true);
        co_return;
    }
    isAiming_ = false;  // or it would never take a target again
    ResetState();
}

Routine EnemyTurret::DelayAttack(bool isFirst) {
    isAttack_ = true;
    float delay = isFirst ? attribute_->DelayTime : attribute_->DelayAttack;
    // A delay of 0 counts as unset and becomes half a second.
    co_await seconds(delay != 0 ? delay : 0.5f);
    co_await nextFrame();
    isAttack_ = isAiming_ = false;
    // The first shot goes off even if TurnBack came during the delay; later ones are dropped.
    if (isFirst || !isTurnBack_) shooter_->Fire_Case(target_);
}

// ---- EnemyTurretLookAt

void EnemyTurretLookAt::SetTarget(const Ref<SceneObject>& target) {
    if (!target) return;
    target_ = target;
    // Otherwise the loop for the former target would run on beside the new one.
    stopRoutines();
    startRoutine(RotateToFire());
}

Routine EnemyTurretLookAt::RotateToFire() {
    while (target_) {
        yawSegment->lookAt(target_->position());
        co_await nextFrame();
    }
}

}
