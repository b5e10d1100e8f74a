#pragma once
#include "engine/scene/SceneObject.h"
#include "framework/messaging/Messages.h"

namespace game {

class BotNetwork;
class EnemyDriver;
class EnemyFinder;
class EnemyNavMesh;
class EnemyShooter;
class EnemyTurret;
class EnemyVoice;
class State;
struct EnemyStats;

// A unit's mind: its record, what it knows of the battle, and the state that it is in (StateGraph.h). Without
// a first state it only holds record and parts, for units that steer themselves.
class StateController : public Component {
    COMPONENT(StateController, Component);
    OPTIONAL_FIELD(currentState,
                   Ref<State>);               // content names the first: a template, such as TrooperPatrol
    OPTIONAL_FIELD(remainState, Ref<State>);  // a transition to it, or to none, changes nothing
    // Found on the unit's own object when not named.
    OPTIONAL_FIELD(Turret, Ref<EnemyTurret>);
    OPTIONAL_FIELD(Shooter, Ref<EnemyShooter>);
    OPTIONAL_FIELD(Finder, Ref<EnemyFinder>);
    OPTIONAL_FIELD(Driver, Ref<EnemyDriver>);
    OPTIONAL_FIELD(voice, Ref<EnemyVoice>);
    FIELD_WITH(aiActive, true, bool);
    FIELD(ShowDebug, bool);

public:
    struct HidePoint : Object {
        Vec3 Hide{0};
        List<Vec3> LookPositions = List<Vec3>::empty();
    };

    Ref<EnemyStats> enemyStats;
    Ref<State> firstState;
    List<Vec3> wayPointList = List<Vec3>::empty();
    List<Ref<HidePoint>> hidePointList = List<Ref<HidePoint>>::empty();
    int nextWayPoint = 0;
    Ref<SceneObject> chaseTarget, playerTarget;
    Ref<BotNetwork> targetBot;  // that chaseTarget belongs to, for friends
    float stateTimeElapsed = 0, stateInvervalElapsed = 0;
    bool isSurprising = false;  // a shot came close
    bool isCounter = false;     // turning towards it
    bool isThreatened = false;  // fleeing
    bool isAttacking = false, targetIsPlayer = false;
    bool hitAnimPlay = false;
    bool setSuicideDistance = false;  // SocketO_NearTurret was published
    Vec3 threatenFrom{0};
    Ref<SceneObject> threatenBy;

    MESSAGE_FIELD(SocketO_StartPatrol, TED_VoidMessage<>);
    MESSAGE_FIELD(SocketO_StartActtack, TED_VoidMessage<>);
    MESSAGE_FIELD(SocketO_StopActtack, TED_VoidMessage<>);
    MESSAGE_FIELD(SocketI_SpecialAttack, TED_ReturnMessage<bool>);
    MESSAGE_FIELD(SocketO_GetHalfDistance, TED_VoidMessage<>);
    MESSAGE_FIELD(SocketO_NearTurret, TED_VoidMessage<>);

    void onCreated() override;
    void onActivated() override;
    void onDeactivated() override;

    void DoAwake();
    void DoUpdate();
    void TransitionToState(const Ref<State>& nextState);
    void ResetState();
    bool IsPatrolState() const { return currentState == firstState; }
    // Each call lets a frame's time pass.
    bool CheckIfCountDownElapsed(float duration);

    Ref<EnemyNavMesh> NavMeshController();  // may be null
    Ref<EnemyVoice> GetEnemyVoice() const { return voice; }
    bool HaveCarryAttributes() const;

    void RandomWayPoint();
    std::optional<Vec3> WayPoint() const;  // number nextWayPoint, if the list has it
    bool IsNearStop();
    bool IsNearHidePoint() const;
    Vec3 GetSuicidePoint();

    void RotationToPosition(Vec3 direction);

private:
    void FindParts();
    void AnnounceCharge();
    void TurnDriver();

    Ref<EnemyNavMesh> navmesh_;
    bool searchedNavmesh_ = false;

public:
    // ---- not used by the game
    void OnExitState() { stateTimeElapsed = 0; }
    bool CheckIfIntervalElapsed(float duration);
    void RotationToPlayer();
    void LookAtPlayer();
};

}
