#pragma once
#include "engine/navigation/Navigation.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/StepList.h"
#include "framework/scene/Layers.h"
#include "game.h"

namespace engine {
class Animator;
class NavAgent;
}

namespace game {

class BotNetwork;
struct Vector3D;

// Only marks an object as a human figure.
class HumanBase : public Component {
    COMPONENT(HumanBase, Component);
};

// The life of a soldier who follows a script of his own: he rides until his carrier sets him down, walks to a
// point of his house corner by corner, and dies in the way that fits where he is. What he does at a stop is
// up to the class that derives from it.
class HumanMoveBase : public Component {
    COMPONENT(HumanMoveBase, Component);
    FIELD(botNet, Ref<BotNetwork>);
    FIELD(botAgent, Ref<NavAgent>);
    OPTIONAL_FIELD(ator, Ref<Animator>);  // else the first below it
    OPTIONAL_FIELD(rotaBody, Ref<SceneObject>);
    FIELD_WITH(groundLayer, 1 << Layers::Default, int);
    FIELD_WITH(rotaSpeed, 30, float);  // degrees a second
    FIELD(reCalcuratorPath, bool);     // it plans its path anew every 1.5 s

public:
    // Values of the animator's "DeadType". 0 to 2 stand on the ground.
    enum Place { Boat = 3, Skid = 4, Chute = 5, Jeep = 6, Thrown = 7, Rope = 8, JeepBlast = 9 };

    Action<void(Ref<BotNetwork>)> DeadAction;

    // ---- seats and ways out; the carrier says when
    virtual void SetStartOnBoad();
    virtual void StartJumpOutBoad();
    virtual Routine JumpOutBoad(float jumpOutDelay);
    virtual void SetStartOnCar(Ref<BotNetwork> carBotNet, int cartype);
    virtual void SetStartOnParachute();
    virtual void OnParachuteLand();
    virtual void SetStartOnMH6();
    virtual void StartJumpOutMH6();
    virtual Routine JumpOutMH6(float jumpOutDelay);
    virtual void SetStartOnBellUH();
    virtual void StartJumpOutBell();
    void JumpOutBellDone();
    virtual void SetStartJeep(SceneObject* parent);
    virtual void StartJumpOutJeep();
    virtual Routine JumpOutJeep();
    virtual void SetDeadOnJeepExPlosion();
    virtual void SetMoveOutEnemyCarry();
    void JumpOutCarDone();
    void OnCarExplosion(bool isDead) { JumpOutCarDone(); }
    virtual void SetBotOnBoad() {}

    // ---- walking
    virtual void SetBotMove(Ref<Vector3D> inputDestination = nullptr);  // null: a point of his house
    Routine SetBotMoveDelay(float delayTime, Ref<Vector3D> destinations);
    void StopMove(float stopTime);
    void OnBotStopMove();

    // ---- hits and death
    virtual void OnDead(bool isDead);
    void OnGetHit();
    void SetNullParent();  // the body falls to the ground
    void SetBotDropDie();
    void SetLandType(float landType);
    void SetAnimDead(int DeadType, int ExplosionType);  // an ExplosionType below 0 stays as it is
    Routine SetNullParentAffterTime(float delayTime);

    void onActivated() override;
    void onFrame() override { botAction.run(); }
    void onDeactivated() override;

protected:
    static constexpr Vec3 Nowhere{INFINITY};

    virtual void CheckInput();
    virtual void CheckParent();
    virtual void OnOutParentDone() {}
    virtual void CalculatePath();
    virtual void OnCalculatePathSuccess() {}
    virtual void BotMoveAction();
    virtual void DropOnMh6();
    virtual void OnStopMove() = 0;
    bool IsAlive() const;

    Ref<SceneObject> target;  // the player
    StepList botAction;
    float moveSpeed = 10, tempMoveSpeed = 4;               // metres a second; he walks at the second
    Vec3 endDestination = Nowhere, destination = Nowhere;  // the goal, and the corner on the way
    int pathIter = 1;
    NavPath m_Path;

private:
    static Routine SetMoveOutEnemyCarryAsync(Ref<HumanMoveBase> self);
    Routine StartOnCarIE(int cartype);
    void LeaveCar();
    Routine ReCalculatorPath();
    Routine HumanStopMove(float stopTime);
    Routine CheckDeadByExPlosion();
    Routine FinishClimb(float early);
    void DropToGround(float above, float depth);
    void Sit(Place place, const char* state, float yaw);
    void StandOnGround();
    void SettleAt(Vec3 throwPoint);
    bool PlanPath();
    void Walk(float metres);
    int DeadType() const;

    Ref<BotNetwork> car_;  // that he is climbing out of
    Vec3 landPos_{0};
    float dropSpeed_ = 15;
    float edgesUntil_ = 0;

public:
    // ---- not used by the game
    virtual Routine JumpOutBell(float jumpOutDelay);
    virtual void SetBotParachute() {}
    virtual void SetBotJumpOnCar() {}
    void SetbotDeadAroundCar();
};

}
