/*
 * Drives a vehicle along navigation paths, notices when it gets stuck and sways its body. After
 * activation it waits until nothing carries it; then SetBotMove picks a goal, plans a path and
 * adds BotMoveAction to vehicleAction, which steers and advances corner by corner until Halt and
 * OnBotStoped. Failed progress looks lead first to a new path, then to a spell of edging free.
 * Driving, swaying and ramming share vehicleAction, so clearing it stops them all. The damage side
 * at the end turns deaths and stuns into calls on the moving side.
 */
#include "battle/enemies/vehicles/CarMoveBase.h"
#include "battle/effects/RocketEffect.h"
#include "battle/enemies/shared/TUtilities.h"
#include "battle/enemies/vehicles/VehicleParts.h"
#include "battle/session/BotManager.h"
#include "battle/session/BotNetwork.h"
#include "config/model/EnemyStats.h"
#include "engine/Log.h"
#include "engine/math/RandomPoint.h"
#include "engine/motion/Tween.h"
#include "engine/navigation/NavAgent.h"
#include "engine/scene/Pace.h"
#include "engine/sound/SoundSource.h"

namespace game {

REGISTER_COMPONENT(CarMoveBase);
REGISTER_COMPONENT(Cross_out_move);
REGISTER_COMPONENT(CarEffectBase);
REGISTER_COMPONENT(UnstunnedCarEffect);
REGISTER_COMPONENT(VehicleEffectBase);

static Curve smoothCurve(std::initializer_list<CurveKey> keys) {
    Curve curve(keys);
    curve.smoothAll();
    return curve;
}

// The direction, turned towards another one by at most so many radians.
static Vec3 turned(Vec3 from, Vec3 toward, float radians) {
    // Parallel directions have a zero cross product and so no axis; Up stands in, so that a corner
    // straight behind can still be turned to. The angle is capped: at 0.1 radians, a 90 degree
    // difference yields a turn of about 5.7 degrees.
    Vec3 axis = normalized(cross(from, toward));
    float degrees = std::min(angleBetween(from, toward), radians * RadiansToDegrees);
    return angleAxis(degrees, same(axis, Vec3(0)) ? Up : axis) * from;
}

// Clears what a former life left behind, including the ram, which would otherwise bar StartRam.
// The curves get defaults only if they have no keys: 0.4 of the speed at 3 metres from a corner
// and all of it from 8, and a start from 0 to full speed in 1.5 seconds.
void CarMoveBase::onActivated() {
    Base::onActivated();
    InitCheckStuckValue();
    checkStuckCountTime_ = 0;
    bonusMoveSpeed = 1;
    endDestination = destination = Nowhere;
    m_Path.corners.clear();
    ram_.reset();
    FollowGround(true);
    SoundDrive(false);
    if (!SlowDownByDistance.count()) SlowDownByDistance = smoothCurve({{3, 0.4f}, {8, 1}});
    if (!speedUpOnStartMove.count()) speedUpOnStartMove = smoothCurve({{0, 0}, {1.5f, 1}});
    callLater({this, &CarMoveBase::CheckParent}, startDelay);
}

void CarMoveBase::InitVehical() {
    // A record without a speed leaves the field's own value in force.
    if (auto stats = Stats(); stats && stats->moveSpeed != 0) moveSpeed = tempMoveSpeed = stats->moveSpeed;
}

void CarMoveBase::CheckParent() {
    // Looks again every 0.1 seconds while something carries it; the agent stays off until then,
    // and the path planning starts only after that.
    if (object()->parent()) return callLater({this, &CarMoveBase::CheckParent}, 0.1f);
    if (IsDead()) return;
    botAgent->setEnabled(true);
    SetOut();
    startRoutine(ReCalculatorPath());
}

// The goal is not kept for later: RestartVehical sets out anew through SetBotMove.
void CarMoveBase::StopVehical() {
    stopRoutine(attackCoroutine);
    vehicleAction.clear();
}

void CarMoveBase::OnDead(bool) {
    Tween::cancelAll(*object());
    vehicleAction.clear();
    // With the agent off, path planning that is still running does nothing more.
    botAgent->setEnabled(false);
    SoundDrive(false);
}

void CarMoveBase::Park() {
    FollowGround(false);
    botAgent->setEnabled(false);
    Show(NavObs);
}

Routine CarMoveBase::Unpark(float delay) {
    Hide(NavObs);
    co_await seconds(delay);
    FollowGround(true);
    // It may have died during the wait, and a wreck must not get its agent back.
    botAgent->setEnabled(!IsDead());
}

void CarMoveBase::FollowGround(bool on) {
    if (checkMapSc) checkMapSc->enableCheckMap = on;
}

void CarMoveBase::SoundDrive(bool on) {
    if (driveSound) driveSound->volume = on ? 1 : 0;
}

// ---- finding the way

void CarMoveBase::SetBotMove(std::optional<Vec3> to) {
    if (IsDead() || !BotManager::Instance()) return;
    Vec3 goal = to ? *to : TUtilities::GetBotDestinations(botNet);
    // Both sides are squared: with the default of 100, a goal 9 metres away gives 81 and is
    // refused, while one 11 metres away gives 121 and passes.
    bool tooNear = lengthSquared(goal - object()->position()) < distanceCheckNearDestination;
    if (tooNear || !botAgent->isEnabled()) {
        Log::info("Điểm Đến quá Gần Tìm điểm khác");  // too near, look for another
    } else if (navigation::nearest(goal, 3, goal)) {
        endDestination = goal;
        worksFreeFor_ = 0;
        setbacks_ = 0;
        // CalculatePath returns at once for a stopped agent, so this must come first. The old path
        // is emptied because CalculatePath takes any corners it finds in m_Path for success.
        botAgent->setStopped(false);
        m_Path = {};
        CalculatePath();
        // CalculatePath kills the vehicle if it finds no way at all.
        if (IsDead()) return;
        countTimeSpeedUp = 0;
        SoundDrive(true);
        StartRotaOnMove();
        Action<void()> drive{this, &CarMoveBase::BotMoveAction};
        // A vehicle sent on while it still drives must not get the action twice, or it would move
        // twice a frame.
        if (!vehicleAction.has(drive)) vehicleAction.add(drive);
        return;
    }
    // The retry names no destination, so a refused goal gives way to one of its house.
    startRoutine(SetBotMoveDelay(1));
}

Routine CarMoveBase::SetBotMoveDelay(float delay, std::optional<Vec3> to) {
    co_await seconds(delay);
    SetBotMove(to);
}

void CarMoveBase::CalculatePath() {
    if (IsDead() || !botAgent->isEnabled() || !botAgent->isOnMesh() || botAgent->isStopped()) return;
    // Each failure shifts the goal itself by a few metres in a random direction and looks for mesh
    // near it, so the vehicle may end up somewhere other than the point first asked for.
    for (int attempt = 0; attempt < 100; ++attempt) {
        if (botAgent->calculatePath(endDestination, m_Path)) {
            pathIter = m_Path.corners.size() > 1 ? 1 : 0;  // where it can get no nearer, it has arrived
            OnCalculatePathSuccess();
        }
        if (!m_Path.corners.empty()) return;
        endDestination += normalized(randomInBall()) * float(random().range(3, 5));
        TUtilities::FindPosOnNav(endDestination, 6, endDestination);
    }
    TUtilities::ForceKill(botNet);  // it would hold up its round
}

Routine CarMoveBase::ReCalculatorPath() {
    while (reCalcuratorPath) {
        co_await seconds(1.5f);
        // This skips a round rather than ending the loop, so that a parked or halted vehicle plans
        // again once it drives on.
        if (IsDead() || !botAgent->isEnabled() || !botAgent->isOnMesh() || botAgent->isStopped()) continue;
        // Planned apart from m_Path, so that a failure leaves the present way intact. The goal is
        // infinite until the first SetBotMove, hence the finite test.
        NavPath path;
        if (isFinite(endDestination) && !object()->parent() &&
            botAgent->calculatePath(endDestination, path)) {
            m_Path = std::move(path);
            pathIter = 1;
        }
    }
}

// ---- driving

void CarMoveBase::BotMoveAction() {
    if (!botNet->CanMove() || !TakeCorner()) return;
    // Working free suspends the corners and the stuck check until its time is up.
    if (worksFreeFor_ > 0) {
        Steer();
        return WorkFree();
    }
    // Tracks make this check in DriveSpeed instead, which they reach only when they face the
    // corner, so turning on the spot does not count as being stuck.
    if (steering != Steering::Tracks) CheckStuck();
    Steer();
    float toCorner = distance(object()->position(), destination);
    // With an agent radius of 2 and the default margin, a corner counts as reached within 2.1
    // metres.
    if (toCorner > botAgent->radius + arrivalMargin)
        Advance(toCorner);
    else
        ReachCorner();
}

bool CarMoveBase::TakeCorner() {
    if (m_Path.corners.empty()) return false;
    if (pathIter < int(m_Path.corners.size())) {
        // Read afresh each frame, so a path replaced in the meantime takes effect at once.
        destination = m_Path.corners[pathIter];
        return true;
    }
    destination = Nowhere;
    botAgent->setStopped(true);
    return false;
}

void CarMoveBase::Steer() {
    SceneObject& car = *object();
    Vec3 way = TUtilities::SetPosY(destination - car.position(), 0);  // slopes tilt only its body
    if (steering == Steering::Wheels) {
        // With the defaults, the rate starts at 20, is 50 after 10 seconds of driving and stops at
        // 60. Times 0.03, that is 0.6, 1.5 and 1.8 radians a second.
        float rate = std::min(TurnAroundSpeed + countTimeSpeedUp * 3, maxTurnAroundSpeed);
        car.setRotation(lookRotation(turned(car.forward(), way, rate * FrameTime() * 0.03f)));
        RotaWheelY(lookRotation(way));
        return;
    }
    // Limited twice: the heading lies at most one frame's TurnRate away, and the body then makes
    // only part of that turn. With turnPace 2 at 60 frames a second, the part is a thirtieth.
    Quat heading = lookRotation(turned(car.forward(), way, TurnRate() * FrameTime()));
    RotaWheelY(heading);
    car.setRotation(slerp(car.rotation(), heading, turnPace * FrameTime()));
}

float CarMoveBase::TurnRate() const {
    if (steering == Steering::Sliding) return std::min(moveSpeed + countTimeSpeedUp * 3, maxTurnAroundSpeed);
    return rotaSpeed;
}

// On tracks this also advances the clock of the stuck check, so it must be called no more than
// once a frame.
float CarMoveBase::DriveSpeed() {
    const int direction = steering == Steering::Tracks ? CheckStuckOnTracks() : moveBack ? -1 : 1;
    return float(direction) * tempMoveSpeed * speedUpOnStartMove.at(countTimeSpeedUp);
}

void CarMoveBase::Advance(float toCorner) {
    SceneObject& car = *object();
    SetWheelRota();
    if (steering == Steering::Tracks &&
        angleBetween(Forward, TUtilities::SetPosY(car.toLocal(destination), 0)) >= cornerAngle) {
        // While it turns on the spot, neither the drive time nor the position moves on. The sway's
        // clock is held at zero.
        countTime = 0;
        return;
    }
    countTimeSpeedUp += FrameTime();
    // At corners that need no braking the curve is read at 10000 metres, far past its last key.
    // With the default curve, a speed of 10 falls to 4 at 3 metres from the last corner.
    const float braking = SlowDownByDistance.at(IsLastCorner() || brakesAtEveryCorner ? toCorner : 10000);
    movement = car.forward() * (DriveSpeed() * braking * FrameTime());
    botAgent->move(movement);
}

void CarMoveBase::ReachCorner() {
    if (++pathIter < int(m_Path.corners.size())) return;
    // Halt comes first because OnBotStoped may set out again at once; the other way round, Halt
    // would remove the drive just begun.
    Halt();
    OnBotStoped();
}

void CarMoveBase::Halt() {
    destination = Nowhere;
    // A stopped agent also keeps CalculatePath and the regular planning from acting until
    // SetBotMove releases it.
    botAgent->setStopped(true);
    SoundDrive(false);
    distanceToDestination_ = 1000;
    vehicleAction.remove({this, &CarMoveBase::BotMoveAction});
}

void CarMoveBase::InitCheckStuckValue() {
    moveBack = false;
    distanceToDestination_ = 1000;
    totalFlameCount_ = 3;
}

// Every few seconds, whether it has got any nearer or farther. On a circle round its next corner it does so
// all the time, and would for ever.
std::optional<bool> CarMoveBase::CheckProgress() {
    checkStuckCountTime_ += FrameTime();
    if (checkStuckCountTime_ <= totalFlameCount_) return {};
    checkStuckCountTime_ = 0;
    const float left = lengthSquared(endDestination - object()->position()),
                toCorner = lengthSquared(destination - object()->position());
    // Squared distances again: going from 5 to 5.5 metres changes 25 to 30.25, which is under the
    // default 9 and counts as keeping away.
    const bool keepsAway =
        std::abs(std::exchange(distanceToCorner_, toCorner) - toCorner) < distanceCheckStruck;
    // The exchange stands first so that the corner is recorded even when keepsAway is false.
    const bool circles = std::exchange(lastCorner_, destination) == destination && keepsAway;
    // Compared with the last distance at which it got on, not with the last look, so slow progress
    // adds up over several looks. Far from the goal less movement is enough: at 20 metres about
    // 0.2, at 4 metres a whole one.
    const bool gotOn = !circles && std::abs(distanceToDestination_ - left) >= distanceCheckStruck;
    if (gotOn)
        distanceToDestination_ = left;
    else
        OnSetback();
    totalFlameCount_ = gotOn ? 1.5f : 2;
    return gotOn;
}

// A wide turn may have taken it behind a wall that its path knows nothing of. If a new path does not help
// either, it is wedged between things so near that it takes the corners round them for reached.
void CarMoveBase::OnSetback() {
    CalculatePath();
    // Only SetBotMove resets the count, so from the second setback of a leg on, each one brings
    // 2.5 seconds of working free.
    if (++setbacks_ > 1) worksFreeFor_ = 2.5f;
}

void CarMoveBase::WorkFree() {
    constexpr float Speed = 3;  // metres a second
    TUtilities::EdgeTowards(*botAgent, endDestination, Speed * FrameTime());
    SetWheelRota();
    worksFreeFor_ -= FrameTime();
    if (worksFreeFor_ > 0) return;
    // It now stands somewhere else, so the old distances and the old path no longer apply.
    InitCheckStuckValue();
    CalculatePath();
}

void CarMoveBase::CheckStuck() {
    if (auto gotOn = CheckProgress()) {
        // The two are equal when it was driving forwards without progress, or backing up with
        // progress; both reverse its direction, so it starts slowly. If backing up does not help
        // either, it goes forwards again at the speed it has. From 0.5 to 10 takes about 136
        // frames at 0.07 each.
        if (*gotOn == moveBack) tempMoveSpeed = 0.5f;  // it begins to back up, or has come free by that
        moveBack = !*gotOn && !moveBack;
    }
    tempMoveSpeed = std::min(tempMoveSpeed + SpeedUp * framesPassed(), moveSpeed);
}

// Between two looks there is no verdict, which counts as getting on; -1 comes only in the frame of
// a look that found no progress.
int CarMoveBase::CheckStuckOnTracks() { return CheckProgress().value_or(true) ? 1 : -1; }

void CarMoveBase::RotaWheelY(Quat wanted) {
    // In reverse the wheels steer the other way and half as far: 40 degrees become -20. Forwards,
    // 40 is cut to 30.
    float angle = deltaAngle(object()->localEulerAngles().y, eulerAngles(wanted).y) * (moveBack ? -0.5f : 1);
    Quat steered = euler(0, std::clamp(angle, -30.f, 30.f), 0);
    for (auto& wheel : {wheelLeftRotaY, wheelRightRotaY})
        if (wheel) wheel->setLocalRotation(lerp(wheel->localRotation(), steered, FrameTime() * 3));
}

void CarMoveBase::SetWheelRota() {
    for (auto& wheel : {wheelBehindX, wheelLeftRotaX, wheelRightRotaX})
        if (wheel) wheel->rotate({wheelStep * framesPassed(), 0, 0});
}

void CarMoveBase::SetMoveSpeed(float speed) {
    // Moves the last key to 2 seconds. Its value is a factor on tempMoveSpeed, and the curve needs
    // at least one key, which onActivated sees to.
    speedUpOnStartMove.move(speedUpOnStartMove.count() - 1, {2, speed});
}

float CarMoveBase::CaculatorRotaSpeedByDistance(float speed, float distance, float mostAdded) {
    // Below half of mostAdded the bonus grows as the distance shrinks: with speed 45 and mostAdded
    // 20, it gives 65 at distance 0, 57 at 4 and 45 from 10 on.
    return distance < mostAdded / 2 ? speed + (mostAdded - 2 * distance) : speed;
}

void CarMoveBase::Drift(Vec3 way, float seconds, float angle, float pull, Action<void()> done) {
    SceneObject* car = object();
    auto slide = [car, direction = car->forward(), angle, pull](float step) mutable {
        // A pull of 0 keeps sliding in the first direction, while 1 follows the nose as the car
        // spins. Of the way only the length counts, and the steps shrink to nothing by the end.
        direction = lerp(direction, car->forward(), pull);
        car->setPosition(car->position() + direction * step);
        car->rotate({0, angle, 0});
    };
    Tween::number(*car, length(way), 0, seconds, slide).whenDone(std::move(done));
}

// ---- ramming

void CarMoveBase::StartRam(Ram ram) {
    if (ram_ || IsDead()) return;
    ram_ = ram;
    vehicleAction.clear();
    // This also ends a waiting SetBotMoveDelay, which would send it to another goal in the middle
    // of the ram.
    stopRoutines();
    moveSpeed = tempMoveSpeed = ram.speed;
    if (!TUtilities::FindPosOnNav(TUtilities::GetPosAroundTarget(*target, 0, 5, -2), 5, endDestination))
        return;
    SetBotMove(endDestination);
    vehicleAction.add({this, &CarMoveBase::CheckDistanceSuicide});
}

void CarMoveBase::CheckDistanceSuicide() { ram_->Strike(botNet, endDestination); }

// ---- the body's sway

void CarMoveBase::Sway(float pitch, float yaw) {
    if (rotaStopBody) rotaStopBody->setLocalEulerAngles({pitch, yaw, 0});
}

void CarMoveBase::StartRotaOnStop() {
    countTime = 0;
    vehicleAction.add({this, &CarMoveBase::RoraOnStop});
}

void CarMoveBase::StartRotaOnMove() {
    countTime = 0;
    vehicleAction.add({this, &CarMoveBase::RoraOnMove});
}

void CarMoveBase::FlashCannon() {
    // Hidden first, so that a flash still showing from the last shot starts over.
    Hide(EffectFire);
    Show(EffectFire);
}

void CarMoveBase::StartRotaOnFire() {
    if (shakeBody) return shakeBody->StartShakeOnFire();
    // Starts at the end of the stop's sway, since RoraOnFire counts down: a curve of 1 second is
    // over in half a second.
    countTime = rotaBodyOnStopX.length();
    vehicleAction.add({this, &CarMoveBase::RoraOnFire});
}

void CarMoveBase::RoraOnStop() {
    countTime += FrameTime();
    Sway(rotaBodyOnStopX.at(countTime), rotaBodyOnStopY.at(countTime));
    if (countTime > rotaBodyOnStopX.length()) vehicleAction.remove({this, &CarMoveBase::RoraOnStop});
}

void CarMoveBase::RoraOnMove() {
    countTime += FrameTime();
    if (rotaBodyOnMoveX.count()) Sway(rotaBodyOnMoveX.at(countTime), 0);
    if (countTime > rotaBodyOnMoveX.length()) vehicleAction.remove({this, &CarMoveBase::RoraOnMove});
}

void CarMoveBase::RoraOnFire() {
    // Held at exactly 0, which the test for the end below relies on.
    countTime = std::max(countTime - 2 * FrameTime(), 0.f);
    Sway(recoilShare * rotaBodyOnStopX.at(countTime), recoilShare * rotaBodyOnStopY.at(countTime));
    if (countTime == 0) vehicleAction.remove({this, &CarMoveBase::RoraOnFire});
}

// ---- its damage side

void CarEffectBase::CheckInput() {
    Base::CheckInput();
    TUtilities::CheckInput(carMoveBase, object(), "CarMoveBase");
}

void CarEffectBase::Die(bool byGun) {
    MoveScriptDead(byGun);
    HeliExplosion(rotaBody ? rotaBody->position() : object()->position());
}

void CarEffectBase::OnGetEffect(EffectType type, Ref<Object>) {
    if (!rocketEffectData) return;
    // Electricity stuns and, like the other effects, also does its sustained damage.
    if (type == EffectType::Electricity)
        startRoutine(OnElectricityEffect(rocketEffectData->FindEffectData(type).effectiveTime));
    StartSustainDamage(type);
}

Routine CarEffectBase::OnElectricityEffect(float stunTime) {
    MoveScriptStopVehical();
    co_await seconds(stunTime);
    // It may have been destroyed during the stun, and a wreck must not set out again.
    if (!IsDead()) MoveScriptRestartVehical();
}

}
