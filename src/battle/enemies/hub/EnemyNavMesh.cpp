/*
 * Moves a unit over the navigation mesh through its agent. SetDestination, SetMoveDestination and
 * MovingTo end in SetOut, which releases the agent, gives it the goal and announces the start;
 * SetPath gives the goal without that message. A vehicle that faces away from its goal is first
 * sent round a circle: one routine drives from point to point while another watches the heading
 * and stops the agent, and this stop is what ends the drive. Setup must run before Renew, which
 * puts back values that Setup kept.
 */
#include "battle/enemies/hub/EnemyNavMesh.h"
#include "battle/enemies/shared/TUtilities.h"
#include "config/model/EnemyStats.h"
#include "config/model/Skills.h"
#include "engine/navigation/NavAgent.h"
#include "framework/util/Extensions.h"
#include "framework/util/TMK_Helper.h"

namespace game {

REGISTER_COMPONENT(EnemyNavMesh);

void EnemyNavMesh::Setup(const Ref<StateController>& owner) {
    controller = owner;
    // Kept for Renew, together with the agent's speed and avoidance below. Calling Setup again
    // after one of them has changed would keep the changed value.
    movesAtFirst_ = IsMove;
    if (!navMeshAgent) navMeshAgent = object()->get<NavAgent>();
    if (!navMeshAgent) return;
    // One more than the agent's own distance, so a point on the turning circle counts as reached
    // sooner than a final destination.
    turnStoppingDistance = navMeshAgent->stoppingDistance + 1;
    firstSpeed_ = navMeshAgent->speed;
    avoidsAtFirst_ = navMeshAgent->avoidsOthers;
}

void EnemyNavMesh::Renew() {
    IsMove = movesAtFirst_;
    IsSetAgentActive = true;
    IsTakeSlow = coroutineRunning = false;
    CurrentHidePoint = nullptr;
    if (!navMeshAgent) return;
    navMeshAgent->speed = firstSpeed_;
    navMeshAgent->avoidsOthers = avoidsAtFirst_;
    navMeshAgent->setStopped(false);
}

// ---- questions

bool EnemyNavMesh::IsOnNavMesh() { return navMeshAgent && navMeshAgent->isOnMesh(); }
bool EnemyNavMesh::IsnavMeshAgentEnabled() const { return navMeshAgent && navMeshAgent->isEnabled(); }
bool EnemyNavMesh::PathComplete() {
    return navMeshAgent && navMeshAgent->pathStatus() == PathStatus::Complete;
}
// Needs an agent, so SetMoveDestination asks IsOnNavMesh first.
bool EnemyNavMesh::PathDone() { return !navMeshAgent->hasPath() || PathComplete(); }
bool EnemyNavMesh::IsStop() { return IsOnNavMesh() && navMeshAgent->isStopped(); }
bool EnemyNavMesh::CanStopByDistance() { return navMeshAgent && HasArrived(navMeshAgent->stoppingDistance); }
bool EnemyNavMesh::TurnCanStopByDistance() { return HasArrived(turnStoppingDistance); }

bool EnemyNavMesh::HasArrived(float within) {
    // A path that is not complete never counts as arrival, however little of it remains.
    return IsOnNavMesh() && PathComplete() && navMeshAgent->remainingDistance() <= within;
}

// One that has lost its path on the way, or in its last life, is heading nowhere.
bool EnemyNavMesh::IsHeadingFor(Vec3 position) {
    if (!IsOnNavMesh() || navMeshAgent->destination().x != position.x ||
        navMeshAgent->destination().z != position.z)
        return false;
    // Without a path the unit must already be there. The goal is brought to the unit's own height
    // first: with a stopping distance of 2, a goal 3 metres away over the ground still counts and
    // one at 3.1 does not.
    Vec3 place = object()->position();
    return navMeshAgent->hasPath() ||
           distance(place, TUtilities::SetPosY(position, place.y)) <= turnStoppingDistance;
}

float EnemyNavMesh::GetRemainingDistance() { return IsOnNavMesh() ? navMeshAgent->remainingDistance() : 0; }

Vec3 EnemyNavMesh::GetClosesPoint(Vec3 position) const {
    TUtilities::FindPosOnNav(position, onMeshThreshold, position);
    return position;
}

bool EnemyNavMesh::IsAgentOnNavMesh() {
    constexpr float Tolerance = 0.001f;
    Vec3 place = object()->position(), found;
    // The unit may stand above the mesh point found, but not below it by more than the tolerance.
    return navigation::nearest(place, onMeshThreshold, found) && std::abs(found.x - place.x) <= Tolerance &&
           std::abs(found.z - place.z) <= Tolerance && found.y <= place.y + Tolerance;
}

// ---- the agent

void EnemyNavMesh::EnableNavMeshAgent(bool enable) {
    if (navMeshAgent) navMeshAgent->setEnabled(enable && IsSetAgentActive);
}

void EnemyNavMesh::SetAgentActive(bool active) {
    if (!navMeshAgent) return;
    if (!active || !IsSetAgentActive) return navMeshAgent->setEnabled(false);
    // The unit is moved onto the mesh before its agent is switched on. If no point is found, the
    // agent stays as it was.
    Vec3 onMesh;
    if (!TMK_Helper::RandomPoint(object()->position(), 5, onMesh)) return;
    object()->setPosition(onMesh);
    navMeshAgent->setEnabled(true);
}

void EnemyNavMesh::GetOntoMesh() {
    if (IsOnNavMesh()) return;
    // The agent is off while the unit is moved, and remains off when no mesh point is found;
    // callers therefore ask IsOnNavMesh again.
    EnableNavMeshAgent(false);
    SetAgentActive(true);
}

void EnemyNavMesh::StopAgent() {
    if (!IsOnNavMesh()) return;
    // Without this the unit could keep the speed it had instead of standing at once.
    navMeshAgent->setVelocity(Vec3(0));
    navMeshAgent->setStopped(true);
}

void EnemyNavMesh::ResumeAgent(bool forceResume) {
    if ((IsMove || forceResume) && IsOnNavMesh()) navMeshAgent->setStopped(false);
}

void EnemyNavMesh::ResetPath() {
    if (IsMove && navMeshAgent && navMeshAgent->hasPath()) navMeshAgent->resetPath();
}

// ---- destinations

void EnemyNavMesh::SetDestination(Vec3 position, bool forceMove) {
    if (IsMove || forceMove) SetMoveDestination(position, true, false);
}

void EnemyNavMesh::SetTurnDestination(bool forceMove) { TurnAround(movePoint, forceMove); }
void EnemyNavMesh::SetMoveDestination() { SetMoveDestination(movePoint, true, true); }
void EnemyNavMesh::MoveToHidePoint() { SetMoveDestination(CurrentHidePoint->Hide, true, true); }

void EnemyNavMesh::SetMoveDestination(Vec3 position, bool setAgentActive, bool forceMove) {
    // Remembered even when the move below is refused, so that the version without arguments can
    // try it again.
    movePoint = position;
    if (setAgentActive)
        GetOntoMesh();
    else if (!IsOnNavMesh())
        EnableNavMeshAgent(false);
    // A path that is not complete holds back even a forced move; forceMove only skips the test for
    // a goal the unit is already heading for.
    if (IsOnNavMesh() && PathDone() && (forceMove || !IsHeadingFor(position))) SetOut(position);
}

void EnemyNavMesh::MovingTo(Vec3 position, bool forceMove) {
    // Replaces the present path at once, without waiting for PathDone, and leaves movePoint alone.
    if ((IsMove || forceMove) && navMeshAgent && navMeshAgent->pathStatus() != PathStatus::Invalid)
        SetOut(position);
}

void EnemyNavMesh::SetOut(Vec3 position) {
    navMeshAgent->setStopped(false);
    navMeshAgent->setDestination(position);
    SocketO_StartMove->Publish();
}

// It also lets him go who was stopped where he arrived last: he would wait for ever on his way out of cover.
void EnemyNavMesh::SetPath(Vec3 target) {
    if (!IsMove) return;
    GetOntoMesh();
    if (!IsOnNavMesh()) return;
    navMeshAgent->setDestination(target);
    // While hitAnimPlay is set, a stopped agent gets its new goal but stays stopped.
    if (!controller->hitAnimPlay) navMeshAgent->setStopped(false);
}

void EnemyNavMesh::FindABush(bool forceFind) {
    if ((!IsMove && !forceFind) || controller->hidePointList.isEmpty()) return;
    GetOntoMesh();
    if (!IsOnNavMesh()) return;
    float shortest = INFINITY;
    NavPath path;
    for (auto& point : controller->hidePointList) {
        // No way is shorter than the straight one.
        if (distance(object()->position(), point->Hide) >= shortest) continue;
        // After a way of 12 metres has been found, a point 15 metres off in a straight line never
        // gets here, which saves working out its path. If no point passes, CurrentHidePoint keeps
        // its earlier value.
        if (!navMeshAgent->calculatePath(point->Hide, path) || path.length() >= shortest) continue;
        shortest = path.length();
        CurrentHidePoint = point;
    }
}

// ---- speed

void EnemyNavMesh::SetMoveSpeed(float speed, bool isRun) {
    // A speed asked for during a slowdown is dropped, not kept for later: currentSpeed stays what
    // CoolingDown will restore.
    if (IsTakeSlow) return;
    if (navMeshAgent) navMeshAgent->speed = speed;
    currentSpeed = speed;
    IsRun->Publish(isRun);
}

void EnemyNavMesh::TakeSlow(const Ref<SkillSlow>& skillSlow) {
    if (!skillSlow || !navMeshAgent) return;
    // Slowdowns multiply: at speed 3 with Down 0.5, the first gives 1.5 and a second 0.75. Each
    // one with a time restarts the wait, after which the speed returns to 3. One without a time
    // starts no wait of its own.
    navMeshAgent->speed *= skillSlow->Down;
    if (skillSlow->Time <= 0) return;
    stopRoutine(coroutineSlowDown_);
    IsTakeSlow = true;
    coroutineSlowDown_ = startRoutine(CoolingDown(skillSlow->Time));
}

Routine EnemyNavMesh::CoolingDown(float time) {
    co_await seconds(time);
    // Must be cleared first, or SetMoveSpeed would return without doing anything.
    IsTakeSlow = false;
    SetMoveSpeed(currentSpeed, false);
}

// ---- the turning circle

bool EnemyNavMesh::Faces(Vec3 target) const {
    return angleBetween(object()->forward(), target - object()->position()) <= minAngle;
}

void EnemyNavMesh::TurnAround(Vec3 target, bool forceMove) {
    if (!IsMove && !forceMove) return;
    auto stats = controller->enemyStats;
    bool steers = stats && (stats->IsVehicle() || stats->IsSwimmingCar() || stats->IsBattleShip());
    if (steers && object()->isActive() && !Faces(target))
        CreatePoints(target, true);
    else
        SetDestination(target, forceMove);
}

void EnemyNavMesh::CreatePoints(Vec3 target, bool moveToTarget) {
    // A unit turns to the right when its target is exactly behind it.
    float side = dot(target - object()->position(), object()->right()) < 0 ? -1 : 1;
    Vec3 centre = object()->position() + object()->right() * (side * turnRadius);
    // Seen from the centre, the unit itself is at the start angle. With heading 0, a target on the
    // right and 10 points, the start is -90 and the step 36: the first point lies at -54 and the
    // tenth at 270, back where the unit stands. To the left, both signs turn over.
    float start = object()->localEulerAngles().y - 90 * side, step = 360 / float(pointAmount) * side;
    std::vector<Vec3> points;
    for (int i = 1; i <= pointAmount; ++i)
        points.push_back(
            TUtilities::GetPosWithAngleAnDistanceGolbal(centre, start + step * float(i), turnRadius, 0));
    stopRoutine(turning_);
    turning_ = startRoutine(SetDestinationAsync(std::move(points), target, moveToTarget));
}

Routine EnemyNavMesh::SetDestinationAsync(std::vector<Vec3> points, Vec3 target, bool moveToTarget) {
    coroutineRunning = true;
    GetOntoMesh();
    // An agent still stopped from before would otherwise end the loop below at its first point.
    ResumeAgent(true);
    stopRoutine(checkAngle_);
    checkAngle_ = startRoutine(CheckAngle(target));
    for (Vec3 point : points) {
        if (IsStop()) break;
        MovingTo(point, true);
        // Waits a frame before the first test, so that the agent can take up the new point. A
        // stop, by CheckAngle or by other code, ends the wait.
        do co_await nextFrame();
        while (!TurnCanStopByDistance() && !IsStop());
    }
    // Left running after an unfinished turn, it could stop the agent later, on a way that has
    // nothing to do with this circle.
    stopRoutine(checkAngle_);
    coroutineRunning = false;
    turning_ = {};  // what follows may begin the next manoeuvre
    // The circle is used up, or something else stopped the unit, and it still looks elsewhere.
    if (!Faces(target)) co_return ResetState();
    // With no wish to move on, its own position as the goal releases the agent that CheckAngle
    // stopped, yet keeps the unit in place.
    MovingTo(moveToTarget ? target : object()->position(), true);
    if (!moveToTarget) SocketO_TurnDone->Publish();
}

Routine EnemyNavMesh::CheckAngle(Vec3 target) {
    while (!Faces(target)) co_await fixedStep();
    StopAgent();
}

}
