/*
 * Keeps one unit's state machine running. While the unit is active, BotManager's BotStateUpdater
 * calls DoUpdate, which lets the current state act and choose its successor through
 * TransitionToState, then turns the driver. A unit without a first state skips the graph and only
 * checks whether to announce its charge. States and their actions work on the flags, targets and
 * timers held here, and deactivation returns the unit to its first state.
 */
#include "battle/enemies/hub/StateController.h"
#include "battle/enemies/hub/EnemyNavMesh.h"
#include "battle/enemies/hub/EnemyParts.h"
#include "battle/enemies/hub/EnemyShooter.h"
#include "battle/enemies/hub/EnemyTurret.h"
#include "battle/enemies/hub/EnemyVoice.h"
#include "battle/enemies/hub/StateGraph.h"
#include "battle/enemies/shared/TUtilities.h"
#include "battle/session/BotManager.h"
#include "config/model/EnemyStats.h"
#include "engine/navigation/NavAgent.h"
#include "engine/scene/World.h"
#include "framework/util/TMK_Helper.h"

namespace game {

REGISTER_COMPONENT(StateController);

// ---- life

void StateController::onCreated() {
    // Must be kept before any transition overwrites currentState: ResetState goes back to it and
    // IsPatrolState compares with it.
    if (!firstState) firstState = currentState;
    playerTarget = TUtilities::Player();
    FindParts();
}

void StateController::FindParts() {
    if (!Turret) Turret = object()->get<EnemyTurret>();
    if (!Shooter) Shooter = object()->get<EnemyShooter>();
    if (!Finder) Finder = object()->get<EnemyFinder>();
    if (!Driver) Driver = object()->get<EnemyDriver>();
    if (!voice) voice = object()->get<EnemyVoice>();
}

void StateController::DoAwake() {
    // Arms the announcement of the charge again; ResetState leaves this flag alone.
    setSuicideDistance = false;
    FindParts();
    if (Shooter) Shooter->Setup(Ref(this));
    if (Finder) Finder->Setup(Ref(this));
}

void StateController::onActivated() {
    if (auto bots = BotManager::Instance()) bots->BotStateUpdater.add({this, &StateController::DoUpdate});
}

void StateController::onDeactivated() {
    if (auto bots = BotManager::Instance()) bots->BotStateUpdater.remove({this, &StateController::DoUpdate});
    // Entering the first state runs the OnStartAction of its actions, so these must cope with a
    // unit that is being deactivated.
    ResetState();
}

Ref<EnemyNavMesh> StateController::NavMeshController() {
    // The search happens once, even if it finds nothing, so a nav mesh added after the first call
    // goes unnoticed and Setup is not repeated.
    if (!std::exchange(searchedNavmesh_, true)) {
        navmesh_ = object()->get<EnemyNavMesh>();
        if (navmesh_) navmesh_->Setup(Ref(this));
    }
    return navmesh_;
}

bool StateController::HaveCarryAttributes() const { return enemyStats && enemyStats->CarryAttributes; }

// ---- states

void StateController::DoUpdate() {
    // The pass of this frame may still hold a unit that has died or gone since it began.
    if (!aiActive || !enemyStats || !isRunning() || world().frameTime() == 0) return;
    // The temporary Ref holds the running state through the call, because a transition inside it
    // replaces currentState.
    if (firstState)
        Ref(currentState)->UpdateState(*this);
    else
        AnnounceCharge();
    if (Driver) TurnDriver();
}

void StateController::TransitionToState(const Ref<State>& nextState) {
    if (!nextState || nextState == remainState) return;
    currentState = nextState;
    // Entered after currentState is set, so actions already see the new state. The timer is
    // cleared last, which discards anything they wrote to it. A transition to the current state
    // enters it again and restarts the timer.
    currentState->OnEnterState(*this);
    stateTimeElapsed = 0;
}

void StateController::ResetState() {
    hitAnimPlay = isAttacking = targetIsPlayer = false;
    TransitionToState(firstState);
}

// With a duration of 2 and frames of 0.5 seconds the fourth call is the first to return true, and
// later calls stay true until a transition clears the timer.
bool StateController::CheckIfCountDownElapsed(float duration) {
    stateTimeElapsed += world().frameTime();
    return stateTimeElapsed >= duration;
}

bool StateController::CheckIfIntervalElapsed(float duration) {
    stateInvervalElapsed += world().frameTime();
    if (stateInvervalElapsed < duration) return false;
    // The excess is dropped: with a duration of 1 and frames of 0.4 it fires at 1.2 and counts
    // from 0 again.
    stateInvervalElapsed = 0;
    return true;
}

// On his last metres a suicide attacker shouts, and gives way to nobody.
void StateController::AnnounceCharge() {
    auto navigation = NavMeshController();
    if (setSuicideDistance || !voice || !navigation || !enemyStats->IsSuicideAttack()) return;
    float left = navigation->GetRemainingDistance();
    // A remaining distance of 25 waits, 20 announces, and 1 or less is too late.
    if (left <= 1 || left > 20) return;
    setSuicideDistance = true;
    navigation->navMeshAgent->avoidsOthers = false;
    SocketO_NearTurret->Publish();
}

void StateController::TurnDriver() {
    constexpr float FullLock = 35;  // degrees
    auto navigation = NavMeshController();
    if (!navigation || !navigation->navMeshAgent) return;
    Vec3 place = object()->position(), ahead = navigation->navMeshAgent->steeringTarget();
    // At the very same place there is no direction to measure, so the wheel goes straight.
    float turn = same(place, ahead) ? 0 : -TUtilities::GetAngleYOfDirAndPoin(*object(), ahead);
    // Turns below one degree become 0, which keeps the wheel from trembling; 50 becomes 35 and -50
    // becomes -35.
    Driver->Turn(std::abs(turn) < 1 ? 0 : std::clamp(turn, -FullLock, FullLock));
}

// ---- places

void StateController::RandomWayPoint() {
    if (wayPointList) nextWayPoint = TUtilities::FindIndex(nextWayPoint, wayPointList.size());
}

std::optional<Vec3> StateController::WayPoint() const {
    // The number is not adjusted when the list is replaced, so it is checked at each reading.
    if (!wayPointList || !TMK_Helper::InBounds(nextWayPoint, wayPointList.size())) return std::nullopt;
    return wayPointList[nextWayPoint];
}

bool StateController::IsNearStop() {
    // The call to NavMeshController fills navmesh_, which is why the member can be read right
    // after it.
    auto agent = NavMeshController() ? navmesh_->navMeshAgent : nullptr;
    return agent && agent->isOnMesh() && agent->remainingDistance() <= agent->stoppingDistance;
}

// True when the unit is no farther from the player than the first hide point is: with that point
// 30 away from him, a unit at 25 passes and one at 40 does not.
bool StateController::IsNearHidePoint() const {
    auto player = TUtilities::Player();
    return player && !hidePointList.isEmpty() &&
           distance(player->position(), hidePointList.first()->Hide) >=
               distance(player->position(), object()->position());
}

Vec3 StateController::GetSuicidePoint() {
    if (!playerTarget) playerTarget = TUtilities::Player();
    // Returned as it is when there is no player, so callers must expect NoPlace.
    Vec3 point = BotManager::NoPlace;
    if (playerTarget && !TMK_Helper::RandomPoint(playerTarget->position(), 5, point))
        TUtilities::FindPosOnNav(playerTarget->position(), 30, point);
    return point;
}

// ---- turning

void StateController::RotationToPosition(Vec3 direction) {
    // Takes a direction, not a place. Each call covers a share of the remaining turn: 0.2 of it in
    // a frame of 0.01 seconds, all of it at 0.05.
    object()->setRotation(slerp(object()->rotation(), lookRotation(direction), 20 * world().frameTime()));
}

void StateController::RotationToPlayer() {
    if (playerTarget) RotationToPosition(playerTarget->position() - object()->position());
}

void StateController::LookAtPlayer() {
    // Friends are not turned; a unit without a record counts as no friend.
    if (playerTarget && !(enemyStats && enemyStats->IsFriend)) object()->lookAt(playerTarget->position());
}

}
