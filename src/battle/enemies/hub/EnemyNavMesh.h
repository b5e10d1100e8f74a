#pragma once
#include "battle/enemies/hub/StateController.h"

namespace engine {
class NavAgent;
}

namespace game {

struct SkillSlow;

// How a unit walks or drives on the navigation mesh. Vehicles do not turn on the spot: they drive a circle
// until they face their goal. Most moves do nothing while IsMove is false, unless they are forced.
class EnemyNavMesh : public Component {
    COMPONENT(EnemyNavMesh, Component);
    OPTIONAL_FIELD(navMeshAgent, Ref<NavAgent>);  // else that of the unit's object
    FIELD_WITH(currentSpeed, 3, float);           // metres a second, when not slowed
    FIELD_WITH(IsSetAgentActive, true, bool);     // false: the agent is never switched on from here
    FIELD_WITH(IsMove, true, bool);
    FIELD_WITH(turnRadius, 7, float);          // metres
    FIELD_WITH(pointAmount, 10, int);          // on the turning circle
    FIELD_WITH(minAngle, 35, float);           // degrees off its heading at which it still drives straight on
    FIELD_WITH(onMeshThreshold, 4.5f, float);  // metres within which a place is near the mesh

public:
    Ref<StateController> controller;
    Ref<StateController::HidePoint> CurrentHidePoint;  // chosen by FindABush
    Vec3 movePoint{0};                                 // the last destination
    float turnStoppingDistance = 0;
    bool IsTakeSlow = false;
    bool coroutineRunning = false;  // it is driving a turning circle

    MESSAGE_FIELD(SocketO_StartMove, TED_VoidMessage<>);
    MESSAGE_FIELD(IsRun, TED_VoidMessage<bool>);
    MESSAGE_FIELD(SocketO_TurnDone, TED_VoidMessage<>);

    virtual void Setup(const Ref<StateController>& owner);
    virtual void StopAgent();
    virtual void ResetPath();
    virtual void ResumeAgent(bool forceResume);
    virtual void SetDestination(Vec3 position, bool forceMove);
    virtual void SetTurnDestination(bool forceMove);
    virtual void SetMoveDestination();  // to movePoint again
    virtual void SetMoveDestination(Vec3 position, bool setAgentActive,
                                    bool forceMove);  // whatever IsMove says
    virtual void MovingTo(Vec3 position, bool forceMove);
    virtual bool PathDone();
    virtual bool CanStopByDistance();
    virtual bool IsOnNavMesh();
    virtual bool PathComplete();
    virtual bool IsStop();
    virtual void SetAgentActive(bool active);  // puts the unit onto the mesh
    virtual void FindABush(bool forceFind);    // the hide point with the shortest way
    virtual void SetPath(Vec3 target);
    virtual void SetMoveSpeed(float speed, bool isRun);
    virtual bool IsFly() { return false; }
    virtual void MoveToHidePoint();

    Vec3 GetMovePoint() const { return movePoint; }
    bool IsCoroutineRunning() const { return coroutineRunning; }
    bool TurnCanStopByDistance();
    bool IsHeadingFor(Vec3 position);  // or has arrived there; its height plays no part
    float GetRemainingDistance();
    Vec3 GetClosesPoint(Vec3 position) const;
    bool IsnavMeshAgentEnabled() const;
    void EnableNavMeshAgent(bool enable);
    void TakeSlow(const Ref<SkillSlow>& skillSlow);
    void ResetState() { controller->ResetState(); }
    void Renew();  // for the unit's next life: as its template had it

    void TurnAround(Vec3 target, bool forceMove);
    void CreatePoints(Vec3 target, bool moveToTarget);

private:
    bool HasArrived(float within);
    bool Faces(Vec3 target) const;
    void GetOntoMesh();
    void SetOut(Vec3 position);
    Routine CoolingDown(float time);
    Routine SetDestinationAsync(std::vector<Vec3> points, Vec3 target, bool moveToTarget);
    Routine CheckAngle(Vec3 target);

    RoutineHandle coroutineSlowDown_, turning_, checkAngle_;
    bool movesAtFirst_ = true, avoidsAtFirst_ = true;
    float firstSpeed_ = 0;  // of the agent

public:
    // ---- not used by the game
    virtual bool IsAgentOnNavMesh();
    void SetMovePoint(Vec3 position) { movePoint = position; }
    float GetCurrentSpeed() const { return currentSpeed; }
};

}
