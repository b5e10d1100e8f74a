/*
 * Answers two questions for a unit's state graph: has it come to its way point, and does its
 * courage fail it. While the unit is under way, the first only watches for the half-way call. On
 * arrival it halts the agent, settles the next index into wayPointList and clears the old path.
 * Points close by are preferred, then those that no machine of the same kind has taken.
 */
#include "battle/enemies/infantry/InfantryDecisions.h"
#include "battle/enemies/hub/EnemyNavMesh.h"
#include "battle/enemies/hub/EnemyVoice.h"
#include "battle/enemies/shared/TUtilities.h"
#include "battle/session/BotManager.h"
#include "config/model/EnemyStats.h"

namespace game {

REGISTER_COMPONENT(PatrolStopDecision);
REGISTER_COMPONENT(IsThreatenedDecision);

namespace {

// The upper end of the range is excluded, so the list must hold at least one index.
int PickOf(const std::vector<int>& indices) { return indices[random().range(0, int(indices.size()))]; }

// Those near the unit or, for what presses on, near the player; without its present one.
std::vector<int> NearWayPoints(const StateController& controller) {
    auto& stats = *controller.enemyStats;
    bool seeksPlayer =
        stats.IsVehicle() || stats.IsDrone() || stats.IsSwimmingCar() || stats.IsFlamer() || stats.IsHeavy();
    auto centre = seeksPlayer ? TUtilities::Player() : Ref(controller.object());
    float reach = seeksPlayer ? stats.operatingRadius : stats.distanceFindPoint;
    std::vector<int> near;
    // With no player to centre on, the list stays empty and NextWayPoint falls back on the points
    // not yet taken.
    for (int i = 0; centre && i < controller.wayPointList.size(); ++i)
        if (i != controller.nextWayPoint && distance(controller.wayPointList[i], centre->position()) <= reach)
            near.push_back(i);
    return near;
}

// Where the machines of its kind are going; null for those on foot.
List<int> TakenWayPoints(const EnemyStats& stats) {
    auto bots = BotManager::Instance();
    if (stats.IsTank()) return bots->GetTankWayPoints();
    if (stats.IsVehicleNoTank()) return bots->GetVehicleNoTankWayPoints();
    if (stats.IsHelicopter()) return bots->GetHelicopterWayPoints();
    if (stats.IsDrone()) return bots->GetDroneWayPoints();
    if (stats.IsAircraft()) return bots->GetAircraftWayPoints();
    if (stats.IsAirplane()) return bots->GetAirplanetWayPoints();
    if (stats.IsSwimmingCar()) return bots->GetSwimmingCarWayPoints();
    return nullptr;
}

int NextWayPoint(const StateController& controller) {
    int present = controller.nextWayPoint, count = controller.wayPointList.size();
    if (count < 2 || controller.enemyStats->distanceFindPoint <= 0) return present;
    if (auto near = NearWayPoints(controller); near.size() >= 2) return PickOf(near);

    auto taken = TakenWayPoints(*controller.enemyStats);
    // Those on foot, and the first machine of a kind, rule out just the present point.
    if (!taken || taken.isEmpty()) taken = {present};
    // Past this check at least one index is free: of 4 points with 0 and 2 taken, PickOf draws
    // from 1 and 3.
    if (taken.size() >= count) return present;
    std::vector<int> free;
    for (int i = 0; i < count; ++i)
        if (!taken.contains(i)) free.push_back(i);
    return PickOf(free);
}

}

bool PatrolStopDecision::Decide(StateController& controller) {
    auto navigation = controller.NavMeshController();
    if (!navigation->CanStopByDistance() || navigation->IsCoroutineRunning()) {
        WatchHalfWay(controller);
        return false;
    }
    halfWay_.reset();
    calledOut_ = false;
    navigation->StopAgent();
    controller.nextWayPoint = NextWayPoint(controller);
    navigation->ResetPath();
    return true;
}

void PatrolStopDecision::WatchHalfWay(StateController& controller) {
    auto navigation = controller.NavMeshController();
    if (calledOut_ || !controller.voice || !controller.voice->HaveVoice() || !navigation->IsOnNavMesh())
        return;
    float left = navigation->GetRemainingDistance();
    // The first look on a leg fixes the mark: with 40 m left it lies at 20 m.
    if (!halfWay_) halfWay_ = left / 2;
    if (left > *halfWay_) return;
    calledOut_ = true;
    controller.SocketO_GetHalfDistance->Publish();
}

bool IsThreatenedDecision::Decide(StateController& controller) {
    // The roll is 0 to 99: a bravery of 30 fails on 31 to 99, 69 times in 100, and one of 99 or
    // more holds.
    controller.isThreatened = controller.enemyStats->bravery < random().range(0, 100);
    if (controller.isThreatened) controller.threatenBy = nullptr;
    return controller.isThreatened;
}

}
