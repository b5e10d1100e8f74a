/*
 * Finds a place for a unit and sends it on its way. UpdateHouse picks a house by the kind of unit
 * and may move the unit there; UpdateProfile then reads that House, sets the speed, refills the
 * way points and gives the first goal. The order matters, as UpdateProfile works with whatever
 * House holds at the time. IsMove on the navigation decides between roaming from way point to way
 * point and going straight to the attack point.
 */
#include "battle/session/BotNetwork.h"
#include "battle/enemies/hub/Emergence.h"
#include "battle/enemies/hub/EnemyNavMesh.h"
#include "battle/enemies/hub/EnemyParts.h"
#include "battle/enemies/hub/EnemyTurret.h"
#include "battle/map/SpawnManager.h"
#include "codec/Json.h"
#include "config/model/EnemyStats.h"
#include "config/model/Maps.h"
#include "engine/Log.h"
#include "engine/navigation/NavAgent.h"
#include "engine/navigation/Navigation.h"
#include "engine/scene/World.h"
#include "engine/view/ModelRenderer.h"
#include "framework/util/Extensions.h"

namespace game {

// Kinds that have no houses keep the one they have.
Ref<MapHouse> BotNetwork::ChooseHouse(int index) {
    // Stats and the SpawnManager must both exist by now; neither is tested here.
    auto& s = *Stats();
    auto& houses = *SpawnManager::Instance();
    int move = s.MoveType;
    // The first test that holds decides, so a narrower case has to stand above a wider one:
    // friendly soldiers would otherwise be caught by the next line.
    if (s.IsSoldier() && s.IsFriend) return houses.GetMovePostionForFriendUnduplicate();
    if (s.IsSoldier()) return houses.GetClosestHouseSpawn(object()->position(), move, IsDuplicateHouse);
    if (s.IsTank()) return houses.GetTankPostionUnDuplicate(move, index);
    if (s.IsVehicleNoTank()) return houses.GetMovePostionForVehicleUnDuplicate(move, index);
    if (s.IsHelicopter() || s.IsHeliFireAnimator()) return houses.GetFlyPostionForHelicopter();
    if (s.IsDrone()) return houses.GetDronePostion();
    if (s.IsBoat()) return houses.GetSwimPostionForBoatUnduplicate(move, index);
    if (s.IsAircraft() || s.IsAircraft2()) return houses.GetAirlinePostionForAircraft(index);
    if (s.IsAirplane()) return houses.GetAirplanePostionForAircraft(index);
    if (s.IsSuicideAttack() || s.IsCarSuicide())
        return AimAtPlayer(houses.GetSuicidePositionUnDuplicate(index, move));
    if (s.IsBoeingCarryAnimator()) return houses.GetBoeingCarryPostionUnduplicate(move, index);
    if (s.IsHeliCarryAnimator()) return houses.GetHeliCarryPostion();
    if (s.IsTankDesant()) return houses.GetTankDesantPostionUnDuplicate(index, move);
    if (s.IsAirDrop()) return houses.GetAirdropPostionForAircraft();
    if (s.IsStaticObject()) return houses.GetStaticPostionUnDuplicate(index);
    if (s.IsStaticDropObject()) return houses.GetStaticDropPostionUnDuplicate(index);
    if (s.IsSwimmingCar()) return houses.GetSwimmingCarPostionUnDuplicate(index, move);
    if (s.IsFlamer()) return houses.GetFlamePostionUnDuplicate(index, move);
    if (s.IsFlowFlamer()) return houses.GetFlowFlamePostionUnDuplicate(index, move);
    if (s.IsThrowerFlamer()) return houses.GetThrowerFlamePostionUnDuplicate(index, move);
    if (s.IsBallFlamer()) return houses.GetBallFlamePostionUnDuplicate(index, move);
    if (s.IsSpecialFlamer()) return houses.GetSpecialFlamePostionUnDuplicate(index, move);
    if (s.IsHe111()) return houses.GetHe111PostionUnDuplicate(index);
    if (s.IsHeavy()) return houses.GetHeavyPositionUnDuplicate(index, move);
    if (s.IsBattleShip()) {
        // The ship keeps the attack point of her house, unlike the units that go through
        // AimAtPlayer.
        GoStraight();
        return houses.GetBattleShipPositionUnDuplicate(index);
    }
    if (s.IsArmorRocket()) return houses.GetArmorRocketPositionUnDuplicate(index, move);
    if (s.IsHeliTransport()) return houses.GetHeliTransportPositionUnDuplicate(index);
    if (s.IsFlameTank()) return houses.GetFlameTankPositionUnDuplicate(index);
    if (s.IsJeepCar()) return houses.GetJeepCarPositionUnDuplicate(index, move);
    if (s.IsBTRP()) return houses.GetBTRPPositionUnDuplicate(index, move);
    if (s.IsStuGIVP()) return houses.GetStuGIVPPositionUnDuplicate(index, move);
    if (s.IsVehicleBossPositition()) return houses.GetVehicleBossPosititionUnDuplicate(index, move);
    return House;
}

// The unit goes straight to its attack point, instead of from way point to way point.
void BotNetwork::GoStraight() {
    // Has to happen before UpdateProfile, which reads IsMove to choose the goal.
    if (auto navigation = Navigation()) navigation->IsMove = false;
}

// A house of its own, which never counts as taken.
Ref<MapHouse> BotNetwork::AimAtPlayer(const Ref<MapHouse>& house) {
    GoStraight();
    if (!house) return nullptr;
    // The attack point is changed on a copy. Writing it into the house from the SpawnManager would
    // change it for every other holder of that house.
    auto own = make<MapHouse>(*house);
    own->AttackPoint = ToVector3D(state->GetSuicidePoint());
    return own;
}

void BotNetwork::UpdateHouse(bool updatePosition, int houseIndexInConfig) {
    // ChooseHouse reads the stats through state, so the parts must be found first, even if the
    // unit has not been set up yet.
    FindParts();
    House = ChooseHouse(houseIndexInConfig);
    // The house is kept even when the unit is not moved. Units with a follow part are left where
    // they are; OnLocalPlayerSwap moves those.
    if (!updatePosition || !House || HaveFollow()) return;
    if (House->SpawnPoints) object()->setPosition(ToVector3(House->SpawnPoints));
    if (House->LookPositions) object()->setLocalEulerAngles(ToVector3(House->LookPositions));
    // Begun last, when position and rotation are already those of the new house.
    if (auto emergence = object()->get<Emergence>()) emergence->Begin();
}

void BotNetwork::UpdateProfile(bool updatePosition) {
    if (!state) return;
    auto navigation = Navigation();
    // Heavy units walk at LowSpeed here; the runner among them gets moveSpeed when OnStartPatrol
    // begins the charge. A speed of 0 in the stats leaves the agent's own speed alone.
    float speed = Stats()->IsHeavy() ? Stats()->LowSpeed : Stats()->moveSpeed;
    if (navigation && speed != 0) navigation->SetMoveSpeed(speed, false);
    // Stands before the navigation test, so the lists are refreshed for units without navigation
    // too.
    UpdateWayPoint();
    if (!navigation) return;
    if (!navigation->IsMove) {
        // The dead get no new goal, and a house without an attack point leaves the unit where it
        // is.
        if (House && House->AttackPoint && !Dead)
            navigation->SetMoveDestination(ToVector3(House->AttackPoint), !object()->parent(), true);
    } else if (auto wayPoint = state->WayPoint(); wayPoint && updatePosition) {
        // Turns the unit towards its first way point before the agent is let go. With
        // updatePosition false it carries on as it was.
        navigation->TurnAround(*wayPoint, false);
        navigation->ResumeAgent(false);
    }
}

void BotNetwork::UpdateWayPoint() {
    // Emptied before the test for a house, so a unit that has none does not keep the points of its
    // last one.
    state->wayPointList.clear();
    state->hidePointList.clear();
    if (!House) return;
    for (int i = 0; House->HouseHidePositions && i < House->HouseHidePositions.size(); ++i) {
        auto& cover = *House->HouseHidePositions[i];
        // A new point for each cover, as each one holds its own list of directions to look in.
        auto point = make<StateController::HidePoint>();
        point->Hide = ToVector3(cover.Hide);
        for (int j = 0; cover.LookPositions && j < cover.LookPositions.size(); ++j)
            point->LookPositions.add(ToVector3(cover.LookPositions[j]));
        state->hidePointList.add(point);
    }
    // A house may offer cover without way points; the hide points gathered above stay in that
    // case.
    if (!House->BotDestinations || House->BotDestinations.isEmpty()) return;
    for (auto& destination : House->BotDestinations) state->wayPointList.add(ToVector3(destination));
    // Comes after the list is filled, since it chooses from it; without destinations nothing is
    // chosen.
    state->RandomWayPoint();
}

void BotNetwork::OnLocalPlayerSwap(Vec3 housePos) {
    // A running unit glides to the new place in a routine; one that is not running is set there at
    // once.
    if (follow && isRunning())
        startRoutine(follow->SmoothLerp(housePos));
    else if (follow)
        follow->SetPos(housePos);
    // The turret is reset after the move for running units alone.
    if (turret && isRunning()) turret->ResetState();
}

// ---- not used by the game

void BotNetwork::DebugHouse() {
    Log::info("DebugHouse " + codec::toJson(House));
    // Missing places are skipped, so callers need not test them. Each cube bears the name of the
    // field it marks.
    auto mark = [](const char* name, const Ref<Vector3D>& place) {
        if (!place) return;
        auto cube = world().create(name);
        cube->setPosition(ToVector3(place));
        cube->add<ModelRenderer>()->setModel("MarkerCube");
    };
    if (!House) return;
    if (House->SpawnPoints && !House->SpawnPoints.isEmpty()) mark("SpawnPoints", House->SpawnPoints.first());
    for (int i = 0; House->BotDestinations && i < House->BotDestinations.size(); ++i)
        mark("BotDestinations", House->BotDestinations[i]);
    mark("AttackPoint", House->AttackPoint);
}

void BotNetwork::DebugEnemyStats() { Log::info("DebugHouse " + codec::toJson(Stats())); }
void BotNetwork::DebugResetState() { state->ResetState(); }
void BotNetwork::DebugModel() { Log::info("DebugModel " + Stats()->Model.str()); }

void BotNetwork::DebugLookAtTarget() {
    // Needs a chaseTarget. The unit's own height is used for the target, so it turns about the
    // upright axis and does not tilt.
    Vec3 target = state->chaseTarget->position();
    object()->lookAt({target.x, object()->position().y, target.z});
}

void BotNetwork::DebugNAV() {
    auto& agent = *Navigation()->navMeshAgent;
    Vec3 point = Navigation()->GetMovePoint();
    // Snaps the point to the navigation mesh if there is some within 1 unit; otherwise the raw
    // point is used.
    if (Vec3 onMesh; navigation::nearest(point, 1, onMesh)) point = onMesh;
    // An invalid path is just logged and the agent keeps its goal.
    if (agent.pathStatus() == PathStatus::Invalid)
        Log::info("NaMeshPath none");
    else
        agent.setDestination(point);
}

}
