/*
 * Runs an aircraft through the phases Starting, Flying, Diving and Down. Activation resets the
 * flight and leaves StartAirPlane to begin it; from then on onFrame lets the derived class decide
 * and fly. Way points go through FlyTo into des, and Fly moves the unit forward while turning it
 * towards them. OnDead, called by AircraftEffect, ends the flight, and a dive goes on until
 * TouchesGround.
 */
#include "battle/enemies/aircraft/AirPlaneMoveBase.h"
#include "battle/enemies/shared/TUtilities.h"
#include "battle/session/BotNetwork.h"
#include "config/model/EnemyStats.h"
#include "engine/physics/Physics.h"

namespace game {

REGISTER_COMPONENT(AirPlaneMoveBase);
REGISTER_COMPONENT(AircraftEffect);

// With a nearest distance of 20, a distance of 23 within `check` counts as passed. Resetting the
// nearest to 1000 keeps the next way point from counting as passed at its first measurement. FlyTo
// resets neither this nor the start time, so both carry over if a leg is changed early.
bool Destination::ReachDestination(Vec3 position, float reach, float check) {
    CalculatorDis(position);
    bool reached = distance < reach || (distance < check && distance - nearestDistance > 2) ||
                   World::get().timeSinceSceneLoad() - startTime > maxTimeToReachPos;
    nearestDistance = reached ? 1000 : std::min(nearestDistance, distance);
    if (reached) ResetStartTime();
    return reached;
}

void AirPlaneMoveBase::onActivated() {
    Base::onActivated();
    CheckInput();
    phase_ = Phase::Starting;
    des = {};
    // A record with speed 0 leaves the field's own value in force.
    if (auto stats = Stats(); stats && stats->moveSpeed != 0) moveSpeed = stats->moveSpeed;
    tempMoveSpeed = moveSpeed;
    tempRotaSpeed = rotaSpeed;
    climb_ = diveTime = countRotaDive_ = 0;
    fliesLow = false;
    hover = {.oldRotaZ = rotaBody->eulerAngles().y};
    target = TUtilities::Player();
    rotaBody->setLocalRotation(NoRotation);
    TUtilities::GetCurrentMapPos(CurrentMap, ListMapMove);
    SetUpLate({this, &AirPlaneMoveBase::StartAirPlane});
}

void AirPlaneMoveBase::CheckInput() {
    TUtilities::CheckInput(botNet, object(), "BotNetwork");
    TUtilities::CheckInput(rotaBody, "rotaBody");
    // May stay null; then the crash ends without an explosion.
    if (!effectSc) effectSc = object()->get<AirPlaneEffectBase>();
}

void AirPlaneMoveBase::StartAirPlane() {
    // OnDead may have come between activation and this late call; without the check a dead plane
    // would start to fly.
    if (phase_ != Phase::Starting) return;
    target = TUtilities::Player();
    // Flat, so that FollowSpeedCurve keeps moveSpeed until EaseSpeedTo sets other keys.
    speedCurve.SetCurveKeys({{0, moveSpeed}, {2, moveSpeed}}, true);
    rotaCurve.SetCurveKeys({{0, 10}, {3, rotaSpeed}}, true);
    phase_ = Phase::Flying;
    InitAirPlane();
}

void AirPlaneMoveBase::onFrame() {
    if (phase_ == Phase::Flying) RunSetState();
    // The phase is tested again because a decision may end the flight through OnDead; a dive then
    // begins in this same frame.
    if (phase_ == Phase::Flying) return StateAction();
    if (phase_ != Phase::Diving) return;
    diveTime += FrameTime();
    Dive();
    if (!TouchesGround()) return;
    // Leaving Diving first makes the explosion happen once.
    phase_ = Phase::Down;
    if (effectSc) effectSc->HeliExplosion();
}

void AirPlaneMoveBase::RunSetState() {
    if (!decisions_.isDue(frameAfterSetState + 1)) return;
    // Without clearance climb_ stays 0 and the land is not probed.
    if (clearance > 0)
        climb_ = fliesLow
                     ? 0
                     : TUtilities::ClimbOverLand(object()->position(), object()->forward() * tempMoveSpeed,
                                                 clearance, groundMask);
    SetState();
}

void AirPlaneMoveBase::KillBot() {
    if (botNet && !IsDead()) PutAway();
}

// ---- way points

bool AirPlaneMoveBase::IsOnRight() const { return TUtilities::IsRight(*target->root(), *object()); }

void AirPlaneMoveBase::FlyTo(Vec3 point) {
    des.destination = point;
    tempRotaSpeed = TUtilities::GetRotaSpeed(*object(), point, tempMoveSpeed, 90);
}

void AirPlaneMoveBase::FlyTo(AirPlanePosType position, Side side) {
    // The last comparison covers both fixed sides: true for Right, false for Left.
    bool right = side == Side::Same ? IsOnRight() : side == Side::Other ? !IsOnRight() : side == Side::Right;
    FlyTo(AboveLand(CurrentMap.GetAirPlaneMovePos(position).Around(target, right)));
}

Vec3 AirPlaneMoveBase::AboveLand(Vec3 point) const {
    if (clearance <= 0) return point;
    // Looks from 400 above the point to 400 below it. With clearance 10 and ground at 30, the
    // point is lifted to at least 45; a higher one stays.
    if (auto ground = TUtilities::GroundBelow(point + Up * 400.f, 800, groundMask))
        point.y = std::max(point.y, ground->y + clearance * 1.5f);
    return point;
}

bool AirPlaneMoveBase::Reached(float reach, float check) {
    return des.ReachDestination(object()->position(), reach, check);
}

// ---- flying

void AirPlaneMoveBase::Move(Vec3 direction) {
    SceneObject& plane = *object();
    // The direction is in the plane's own axes, but the climb over hills goes straight up in the
    // world and is capped at moveSpeed.
    Vec3 way = plane.directionToWorld(direction) * tempMoveSpeed + Up * std::min(climb_, moveSpeed);
    plane.setPosition(plane.position() + way * FrameTime());
}

void AirPlaneMoveBase::Fly(float climb) {
    // The direction is not normalized, so climbing costs no forward speed: at 30 metres a second,
    // a climb of 0.5 adds 15 upwards.
    Move({0, climb, 1});
    TUtilities::RotaToTarget(*object(), des.destination, tempRotaSpeed);
}

void AirPlaneMoveBase::Pitch(float degrees, float speed) {
    TUtilities::TiltBodyOnMoveXReturn(*rotaBody, 0, degrees, 1, speed, 90);
}

void AirPlaneMoveBase::Bank(Vec3 toward, float speed, float limit) {
    TUtilities::TiltBodyOnMoveZ(*object(), *rotaBody, toward, speed, limit);
}

void AirPlaneMoveBase::Fly(Posture posture) {
    if (posture.pitchSpeed != 0) Pitch(std::clamp(posture.pitch, -15.f, 15.f), posture.pitchSpeed);
    if (posture.bankSpeed != 0) Bank(posture.bankSpeed, posture.bankLimit);
    Fly();
}

// The first nine decisions are just counted and keep the rate that FlyTo chose.
void AirPlaneMoveBase::SetTempRotaSpeed(float campAngle, float addedSpeed) {
    if (decisionsMade_ < 9) {
        ++decisionsMade_;
        return;
    }
    float speed = TUtilities::GetRotaSpeed(*object(), des.destination, tempMoveSpeed, campAngle) + addedSpeed;
    // A rate of 80 or more is dropped and the earlier one stays: 75 with 10 added changes nothing.
    if (speed < 80) tempRotaSpeed = speed;  // so NaN keeps the old one too
}

void AirPlaneMoveBase::EaseSpeedTo(float speed, float seconds) {
    speedCurve.SetCurveKeys({{0, tempMoveSpeed}, {seconds, speed}}, true);
}

// Weights of 1 and 3 give style 1 a chance of 0.75. With a filled list, `style` must be a valid
// index into it.
float AirPlaneMoveBase::GetAttackTypePecent(int style) const {
    auto stats = Stats();
    if (!stats || !stats->FireStyle || stats->FireStyle.isEmpty()) return 1;
    float sum = 0;
    for (float weight : stats->FireStyle) sum += weight;
    return stats->FireStyle[style] / (sum / 100) / 100;
}

// ---- the crash

void AirPlaneMoveBase::OnDead(bool byGun) {
    object()->setParent(nullptr);
    phase_ = byGun ? Phase::Diving : Phase::Down;
    // Otherwise the last climb over a hill would go on lifting the plane during its dive.
    climb_ = 0;
    if (!byGun) return;
    FlyTo(DivePoint());
    CalcuRotaDir();
}

Vec3 AirPlaneMoveBase::DivePoint() const {
    // Uses the heading alone, so the plane's own pitch does not count. The default direction falls
    // 1 for every 2 forward: from 100 up over flat land it hits 200 ahead.
    Ray way{object()->position(), euler(0, object()->eulerAngles().y, 0) * normalized(diveDirOnDead)};
    if (auto hit = physics::ray(way, 2000, groundMask)) return hit.point;
    return way.from + Vec3(0, -80, 100);
}

void AirPlaneMoveBase::Dive() {
    Fly();
    RotaBodyOnDive();
}

void AirPlaneMoveBase::CalcuRotaDir() {
    countRotaDive_ = 0;
    rotaDir_ = TUtilities::ConvertAngle180(rotaBody->localEulerAngles().y) > 0;
}

void AirPlaneMoveBase::RotaBodyOnDive() {
    if (countRotaDive_ < maxRotaOnDead) countRotaDive_ += FrameTime() * rotaSpeedOnDead;
    // The roll gains speed while diving: at 0.05, after 4 seconds it turns 0.2 degrees a frame.
    // framesPassed scales this to the length of the frame.
    rotaBody->rotate({0, 0, (rotaDir_ ? countRotaDive_ : -countRotaDive_) * framesPassed()});
}

bool AirPlaneMoveBase::TouchesGround() const {
    Vec3 place = object()->position();
    Ref<Collider> touched[1];
    if (place.y <= 0 ||
        physics::overlapCapsule(place + checkPos1, place + checkPos2, 0.3f, touched, groundMask))
        return true;
    // A fast plane goes right through the ground in a long frame, so its way is looked at, too.
    return bool(physics::line(place + Up * (2 + tempMoveSpeed * FrameTime()), place, groundMask));
}

// ---- the damage side

void AircraftEffect::CheckInput() {
    Base::CheckInput();
    TUtilities::CheckInput(moveScript, object(), "AirPlaneMoveBase");
}

// There is no explosion here: it comes from onFrame of the move script when the dive ends on the
// ground.
void AircraftEffect::botDieByGun() {
    if (alwaysExplodes) return botDieByRocket();
    Hide(muzzle);
    Show(explosionTail);
    moveScript->OnDead(true);
}

void AircraftEffect::botDieByRocket() {
    // Stops the flight before the blast, with no dive to follow.
    moveScript->OnDead(false);
    HeliExplosion();
}

void AircraftEffect::BreakUp() {
    moveScript->OnDead(false);
    HeliExplosionNoDamage();
}

}
