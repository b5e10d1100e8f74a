/*
 * Moves the visible parts of vehicles: it aims turrets, tilts bodies to the ground, rocks them,
 * kicks barrels back, throws off pieces and sets the animator. The components do not call each
 * other; each works by a step per frame, a tween or a routine. Aiming goes by orders, where a new
 * order ends the one before and onFrame() carries it out until it is stopped. Tilting measures the
 * ground now and then, and smooths towards the last result in between.
 */
#include "battle/enemies/vehicles/VehicleParts.h"
#include "battle/enemies/hub/EnemyNavMesh.h"
#include "battle/enemies/shared/TUtilities.h"
#include "battle/session/BotNetwork.h"
#include "battle/session/CameraManager.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/navigation/NavAgent.h"
#include "engine/sound/SoundSource.h"
#include "framework/scene/Layers.h"

namespace game {

REGISTER_COMPONENT(RotaBotTurretOrGun);
REGISTER_COMPONENT(RotaBodyOnMap);
REGISTER_COMPONENT(ShakeBodyCarTank, OPERATION(StartShakeOnStop), OPERATION(StartShakeOnMove),
                   OPERATION(StartShakeOnFire));
REGISTER_COMPONENT(BarrelRecoil, OPERATION(Kick));
REGISTER_COMPONENT(BlownOffPiece);
REGISTER_COMPONENT(VehicleAnimatorController);

// ---- aiming

void RotaBotTurretOrGun::SetRotaSpeed(float yaw, float pitch) {
    rotaSpeedPartY = yaw;
    rotaSpeedPartX = pitch;
}

void RotaBotTurretOrGun::StopRota() {
    order_ = {};
    // The changed number releases the routines that wait in AimAt(). The tweens cancelled below
    // are those of a return to the front.
    ++orders_;
    for (auto& part : {rotaPartY, rotaPartX})
        if (part) Tween::cancelAll(*part);
}

void RotaBotTurretOrGun::Begin(Order order) {
    StopRota();
    order_ = std::move(order);
}

Routine RotaBotTurretOrGun::AimAt(Ref<SceneObject> target) {
    RotaAllPartToTargetAndStop(target);
    // The wait ends when the order does, be it on the mark, by StopRota() or by a newer order. The
    // caller cannot tell from the return that the aim was reached.
    for (int mine = orders_; mine == orders_;) co_await nextFrame();
}

bool RotaBotTurretOrGun::StepTurret(Vec3 point) {
    return TUtilities::RotaToTargetReturn(*rotaPartY, TUtilities::GetPosRotaY(*rotaPartY, point),
                                          rotaSpeedPartY, toleranceY);
}

bool RotaBotTurretOrGun::Step(Vec3 point) {
    // The barrel moves only in frames in which the turret is on its mark. Without a barrel the
    // turret alone decides.
    return StepTurret(point) &&
           (!rotaPartX || TUtilities::RotaToTargetReturn(*rotaPartX, point, rotaSpeedPartX, toleranceX));
}

void RotaBotTurretOrGun::onFrame() {
    if (order_.parts == Parts::None) return;
    // A target is followed as it moves; an order without one keeps its fixed point.
    if (order_.target) order_.targetPos = order_.target->position();
    if (!(order_.parts == Parts::Both ? Step(order_.targetPos) : StepTurret(order_.targetPos))) return;
    // The order ends before the news goes out, so that a listener may give a new one without
    // losing it. An order that does not stop publishes in each frame in which it is on the mark.
    if (order_.stopOnDone) StopRota();
    OnRotaDone->Publish();
}

static void turnBack(SceneObject& part, float angle, float speed) {
    // The time follows from the shorter way round: 350 degrees count as 10, which at 20 degrees a
    // second take half a second.
    Tween::localRotation(part, Vec3(0), std::abs(TUtilities::ConvertAngle180(angle)) / speed);
}

void RotaBotTurretOrGun::ReturnTurretYToBase() {
    StopRota();
    turnBack(*rotaPartY, rotaPartY->localEulerAngles().y, rotaSpeedPartY);
}

void RotaBotTurretOrGun::ReturnAllPartToBase() {
    // Comes first because it cancels the tweens of both parts, and would end the barrel's own
    // return if that had been started before.
    ReturnTurretYToBase();
    if (rotaPartX) turnBack(*rotaPartX, rotaPartX->localEulerAngles().x, rotaSpeedPartX);
}

void RotaBotTurretOrGun::ReturnAllPartToBaseNow() {
    if (order_.parts == Parts::Both) {
        order_ = {};
        ++orders_;
    }
    for (auto& part : {rotaPartY, rotaPartX})
        if (part) part->setLocalRotation(NoRotation);
}

// ---- the tilt on slopes

void RotaBodyOnMap::onActivated() {
    pitch_ = roll_ = 0;
    rotaBody->setLocalRotation(NoRotation);
}

void RotaBodyOnMap::HaveNewPath() {
    // The ground is measured where the next corner of the path lies higher or lower by more than
    // slopeValue. Without an agent or a path there is nothing to judge by, so it is measured
    // anyway.
    enableCheckMap = !navAgent || !navAgent->hasPath() ||
                     std::abs(navAgent->steeringTarget().y - object()->position().y) > slopeValue;
}

void RotaBodyOnMap::onFrame() {
    if (!enableCheckMap) return;
    // Measured at intervals, and not while the vehicle hangs on a parent; the smoothing below
    // still runs each frame.
    if (looks_.isDue(checkMapRation) && !object()->parent()) LookAtGround();
    rotaBody->setLocalRotation(
        lerp(rotaBody->localRotation(), euler(pitch_, 0, roll_), eased(smoothenSpeed)));
}

void RotaBodyOnMap::LookAtGround() {
    Vec3 start = object()->position(), found;
    if (startCheckPos && navigation::nearest(startCheckPos->position(), 3, found)) start = found;
    // Two equal points give no direction to look in, so the last pitch stays.
    if (navigation::nearest(mapCheckPos->position(), 5, found) && !same(found, start))
        pitch_ = eulerAngles(lookRotation(found - start)).x;
    // Where the roll cannot be measured, the body keeps the one it has.
    roll_ = enableCheckZ ? RollOfGround().value_or(rotaBody->localEulerAngles().z) : 0;
}

std::optional<float> RotaBodyOnMap::RollOfGround() const {
    Vec3 left, right;
    if (!backLeftWheel || !backRightWheel || !navigation::nearest(backLeftWheel->position(), 4, left) ||
        !navigation::nearest(backRightWheel->position(), 4, right))
        return {};
    float apart = distance(left, right), rise = right.y - left.y;
    // Points that nearly coincide, or lie more than 3 apart in height, tell nothing useful about
    // the slope. Wheels 2 apart with a rise of 0.5 give asin(0.25), about 14.5 degrees. The clamp
    // keeps rounding from leaving the range of asin.
    if (apart < 0.2f || std::abs(rise) > 3) return {};
    return std::asin(std::clamp(rise / apart, -1.f, 1.f)) * RadiansToDegrees;
}

// ---- rocking

void ShakeBodyCarTank::StartShakeOnStop() {
    if (!rotaBody) return;
    countTimeShakeOnStop_ = 0;
    vehicleAction_.add({this, &ShakeBodyCarTank::ShakeOnStop});
}

void ShakeBodyCarTank::ShakeOnStop() {
    float t = countTimeShakeOnStop_ += FrameTime();
    rotaBody->setLocalEulerAngles({rotaBodyOnStopX.at(t), rotaBodyOnStopY.at(t), 0});
    // The X curve alone sets the length; a longer Y curve is cut off there.
    if (t > rotaBodyOnStopX.length()) vehicleAction_.remove({this, &ShakeBodyCarTank::ShakeOnStop});
}

void ShakeBodyCarTank::StartShakeOnMove() {
    if (!rotaBody || !rotaBodyOnMoveX.count()) return;
    countTimeShakeOnMove_ = 0;
    vehicleAction_.add({this, &ShakeBodyCarTank::ShakeOnMove});
}

void ShakeBodyCarTank::ShakeOnMove() {
    float t = countTimeShakeOnMove_ += FrameTime();
    rotaBody->setLocalEulerAngles({rotaBodyOnMoveX.at(t), 0, 0});
    if (t > rotaBodyOnMoveX.length()) vehicleAction_.remove({this, &ShakeBodyCarTank::ShakeOnMove});
}

void ShakeBodyCarTank::StartShakeOnFire() {
    if (!rotaBody) return;
    Action<void()> step{this, &ShakeBodyCarTank::ShakeOnFire};
    // A shot in the middle of the last one's recoil must not take that for the rest position.
    if (!vehicleAction_.has(step)) beforeShot_ = rotaBody->localRotation();
    if (auto player = TUtilities::Player())
        toPlayer_ = lookRotation(rotaBody->parent()->toLocal(player->position()));
    // The recoil plays the stop curves backwards from their end, at double speed: a curve of one
    // second takes half a second.
    countTimeShakeOnFire_ = rotaBodyOnStopX.length();
    vehicleAction_.add(step);
}

void ShakeBodyCarTank::ShakeOnFire() {
    float t = countTimeShakeOnFire_ = std::max(countTimeShakeOnFire_ - 2 * FrameTime(), 0.f);
    Quat rock = euler(0.7f * rotaBodyOnStopX.at(t), 0.7f * rotaBodyOnStopY.at(t), 0);
    // Turning into the player's direction and back makes the body rock about axes that face the
    // player, whichever way it stands. Where both curves are zero, just beforeShot_ remains.
    rotaBody->setLocalRotation(toPlayer_ * rock * glm::inverse(toPlayer_) * beforeShot_);
    if (t == 0) vehicleAction_.remove({this, &ShakeBodyCarTank::ShakeOnFire});
}

void BarrelRecoil::Kick() {
    Tween::cancelAll(*object());
    // The goal is measured from the rest position, not from where the barrel is now, so quick
    // shots do not push it further and further back.
    Tween::localPosition(*object(), {Axis::Z, rest_ - way}, backTime).whenDone({this, &BarrelRecoil::Return});
}

void BarrelRecoil::Return() { Tween::localPosition(*object(), {Axis::Z, rest_}, forwardTime); }

void BlownOffPiece::Throw() {
    SceneObject* piece = object();
    piece->setParent(nullptr);
    piece->setActive(true);
    const Vec3 from = piece->position(), angles = piece->eulerAngles();
    Vec3 to = from + piece->forward() * reach;
    to =
        TUtilities::GroundBelow(to + Up * 5.f, 30, 1 << Layers::Default).value_or(to - Up * 3.f) + Up * 0.15f;
    // It turns over once, and comes to lie flat.
    Tween::number(*piece, 0, 1, flightTime, [=, peak = height](float t) {
        // The arc is zero at both ends and highest halfway, where 4 * 0.5 * 0.5 gives the full
        // peak. The 450 degrees are one whole turn and a quarter.
        piece->setPosition(lerp(from, to, t) + Up * (4 * peak * t * (1 - t)));
        piece->setEulerAngles({450 * t, angles.y + 60 * t, 0});
    });
}

// ---- clips

void VehicleAnimatorController::onCreated() {
    animator_ = object()->getBelow<Animator>(true);
    navigation_ = object()->getBelow<EnemyNavMesh>(true);
    // Taken at creation as the full speed, to which CoolingDown() returns.
    if (auto agent = object()->getBelow<NavAgent>(true)) currentSpeed_ = agent->speed;
}

void VehicleAnimatorController::onActivated() {
    Base::onActivated();
    Listen(botNet->Fire, {this, &VehicleAnimatorController::SetFire});
    Listen(botNet->IsDead, {this, &VehicleAnimatorController::SetIsDead});
    if (audioSource) audioSource->setEnabled(true);
}

void VehicleAnimatorController::onFrame() {
    auto agent = navigation_ ? navigation_->navMeshAgent : nullptr;
    // With the agent switched off, the flag and the pitch of the sound stay as they were.
    if (!agent || !agent->isEnabled()) return;
    IsMove = agent->isOnMesh() && !navigation_->IsStop() && agent->remainingDistance() > remainingDistance;
    animator_->setFlag("IsMoving", IsMove);
    if (audioSource) audioSource->pitch = IsMove ? 1.2f : 1;
}

void VehicleAnimatorController::SetFire() { animator_->setTrigger("IsFire"); }

Routine VehicleAnimatorController::DelayUpdateHealth(bool dead) {
    // On a death the picture freezes and the sound stops at once, while the death clip waits until
    // the camera may show it. The animator must run again before the flag can take effect.
    if (dead) animator_->setEnabled(false);
    if (audioSource) audioSource->setEnabled(!dead);
    co_await until(&CameraManager::MayShowDeath);
    animator_->setEnabled(true);
    animator_->setFlag("IsDead", dead);
}

Routine VehicleAnimatorController::CoolingDown() {
    auto agent = navigation_->navMeshAgent;
    // The speed grows evenly from zero: a full speed of 10 and a castTime of 4 add 2.5 each
    // second.
    for (float speed = 0; speed < currentSpeed_; speed += currentSpeed_ / castTime * FrameTime()) {
        agent->speed = speed;
        co_await endOfFrame();
    }
    // The loop ends short of full speed, so the exact value is set here. With a stored speed of
    // zero the agent is left untouched.
    if (currentSpeed_ != 0) agent->speed = currentSpeed_;
}

}
