#pragma once
#include "battle/enemies/aircraft/AirPlaneMapMove.h"
#include "battle/enemies/shared/AirPlaneEffectBase.h"
#include "engine/motion/Curve.h"
#include "engine/scene/Pace.h"
#include "framework/scene/Layers.h"

namespace engine {
class Animator;
class NavObstacle;
}

// Transports that fly along curves. The unit itself stands at the landing place; only its body travels.
namespace game {

class EnemyCarry;

// The height of an approach over its seconds, for one map; the first of a list serves wherever no other does.
struct BoeingMoveInHeight {
    VALUE(BoeingMoveInHeight);
    MEMBER(0, mapName, MapName);
    MEMBER(0, turretIndex, TurretIndex);
    MEMBER(0, Curve, engine::Curve);

    MapName GetMapName() const { return mapName; }
    TurretIndex GetTurretIndex() const { return turretIndex; }
};

enum class BoeingState { MoveIn, MoveOut, OpenDoor, CloseDoor, Idle, Dead };

// Away from the attack point of its house; without one, towards the player.
void SetAirPlaneLootAtTarget(const BotNetwork& unit);

// It lands, lets its soldiers down its ramp, and takes off again. Curves are metres and degrees over seconds.
// The last keys of the approach are fitted to its speed and the ground: moveInZ needs at least three, the
// heights as many, and moveInRota one more.
class BoeingCarryMove : public UnitPart {
    COMPONENT(BoeingCarryMove, UnitPart);
    FIELD(enemyCarry, Ref<EnemyCarry>);
    FIELD(heliBody, Ref<SceneObject>);
    FIELD(door, Ref<SceneObject>);
    FIELD(rayDoor, Ref<SceneObject>);  // the ramp, which is let down beside it
    FIELD(MoveInCuverList, List<BoeingMoveInHeight>);
    FIELD(moveInZ, Curve);
    FIELD(moveInRota, Curve);
    FIELD(moveOutY, Curve);
    FIELD(moveOutZ, Curve);
    FIELD(moveOutRota, Curve);
    FIELD(doorCurve, Curve);
    FIELD(rayDoorCurve, Curve);
    FIELD(navMeshObstacle, Ref<NavObstacle>);
    FIELD_WITH(frameAfterSetState, 3, int);  // frames between two decisions

public:
    void OnDead() { life_->currentState = BoeingState::Dead; }

    void onActivated() override;
    void onFrame() override;
    void onDeactivated() override;

private:
    Routine InitBoeing();
    void SetMoveInZ(float moveSpeed);
    float GetGroundSlope() const;
    void SetState();
    void StateAction();
    void PlaceDoor(float time);
    Routine SetDoor(bool isOpen);
    void SpwamBotDone();
    Curve& MoveInY();

    struct Life {
        BoeingState currentState = BoeingState::Idle;  // until it sets out
        float timeCount = 0, timeMove = 0;             // seconds
        EveryFrames decisions;
    };
    PerLife<Life> life_{this};
};

class BoeingCarryEffect : public AirPlaneEffectBase {
    COMPONENT(BoeingCarryEffect, AirPlaneEffectBase);
    FIELD(moveScript, Ref<BoeingCarryMove>);

protected:
    void botDieByGun() override { BotDead(); }
    void botDieByRocket() override { BotDead(); }

private:
    void BotDead();
};

// Takes the soldiers on it backwards out of the plane and down to the ground, each time that it is shown.
class BoeingCarrySpawnPoint : public Component {
    COMPONENT(BoeingCarrySpawnPoint, Component);
    FIELD(posY, Curve);
    FIELD(posZ, Curve);
    FIELD(rotaX, Curve);
    FIELD_WITH(groundLayer, 1 << Layers::Default, int);
    FIELD(SpawmPos, Ref<SceneObject>);  // beside it; is put where the walk ends

public:
    void onActivated() override;
    void onFrame() override;

private:
    void Place();
    void SetPosY();

    float countTime_ = 0;
};

// For such a plane whose flight and door are clips. Those of its flight call for the door and the soldiers,
// and in the end put it away.
class BoeingAnimatorController : public UnitPart {
    COMPONENT(BoeingAnimatorController, UnitPart);
    FIELD(moveAnimator, Ref<Animator>);    // has the number GoIn, for one of three approaches, and IsHide
    FIELD(actionAnimator, Ref<Animator>);  // has the trigger OpenDoor

public:
    void BoeingStop();
    void SpawnBot();
    void FlownOff() { PutAway(); }

    void onCreated() override { approach_ = random().range(0, 3); }
    void onActivated() override;

private:
    void OnOutOfSpawn();

    int approach_ = 0;
};

}
