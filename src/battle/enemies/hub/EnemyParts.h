#pragma once
#include "engine/scene/SceneObject.h"
#include "framework/messaging/Messages.h"

namespace engine {
class Animator;
class Sprite;
}

// Small components that unit templates combine; each does one thing.
namespace game {

class BotNetwork;
class EnemyNavMesh;
class FlameThrow;
class State;
class StateController;

// Lets a ground unit gather speed when it sets out, and lose it near its destination.
class EnemyAcceleration : public Component {
    COMPONENT(EnemyAcceleration, Component);
    FIELD(bot, Ref<BotNetwork>);
    FIELD_WITH(castTime, 2, float);            // seconds from standing to full speed
    FIELD_WITH(remainingDistance, 10, float);  // metres of path at which it brakes

public:
    void OnStartMove();

    void onCreated() override;
    void onActivated() override;
    void onFrame() override;
    void onDeactivated() override;

private:
    Routine SpeedUp();
    Routine SlowDown();
    Routine ChangeSpeed(float from, float to, float eachSecond);

    Ref<EnemyNavMesh> navigation_;
    bool isSpeedUp_ = false;
};

// Asks for a warning sign over the unit when it is about to do something dangerous.
class EnemyActionWaring : public Component {
    COMPONENT(EnemyActionWaring, Component);
    OPTIONAL_FIELD(warningSource, Ref<Sprite>);
    FIELD_WITH(timeToShow, 5, float);  // seconds

public:
    MESSAGE_FIELD(SocketO_ActionWarning, TED_CallMessage<>);

    void OnActionWarning();

    void onActivated() override;
    void onDeactivated() override;
};

class EnemyAnimal : public Component {
    COMPONENT(EnemyAnimal, Component);
    OPTIONAL_FIELD(currentState, Ref<State>);  // in which it flees

public:
    void Setup(Ref<StateController> controller);

private:
    Ref<StateController> controller_;

public:
    // ---- not used by the game
    void Flee();
};

// A trigger that blows its unit up when anything enters it.
class EnemyDetect : public Component {
    COMPONENT(EnemyDetect, Component);
    FIELD(reach, float);  // metres from the player, seen from above, at which it goes off untouched

public:
    void onFrame() override;
    void onTriggerEntered(Collider& other) override;

private:
    void GoOff();
};

// Turns the front axle and the driver with the way ahead.
class EnemyDriver : public Component {
    COMPONENT(EnemyDriver, Component);
    OPTIONAL_FIELD(axleController, Ref<SceneObject>);
    FIELD(MaxTurnAngle, float);  // degrees of the axle for each degree of the turn
    FIELD(xOffset, float);       // degrees
    OPTIONAL_FIELD(driver, Ref<Animator>);

public:
    void Turn(float turn);
};

// Only marks an object as an enemy.
class EnemyEntity : public Component {
    COMPONENT(EnemyEntity, Component);
};

// Chooses whom the unit shoots at: enemies the player, friends an enemy.
class EnemyFinder : public Component {
    COMPONENT(EnemyFinder, Component);

public:
    void Setup(Ref<StateController> state);
    Ref<SceneObject> FindTarget(bool forceSearch);  // unforced, null until its search interval has passed

private:
    Ref<SceneObject> FindHostile() const;

    Ref<StateController> controller_;
    float cooldown_ = 0;
};

// Shows the flame that belongs to the kind of flamer.
class EnemyFlame : public Component {
    COMPONENT(EnemyFlame, Component);
    OPTIONAL_FIELD(flameSweep, Ref<FlameThrow>);
    OPTIONAL_FIELD(flamethrowerCurve, Ref<FlameThrow>);
    OPTIONAL_FIELD(FlameFlow, Ref<FlameThrow>);

public:
    void ActiveFlameByBotType(int botType);
    void StopFire();
    float GetLifeTime() const;  // seconds

private:
    Ref<FlameThrow> active_;
};

// Takes a unit along when the player changes place.
class EnemyFollow : public Component {
    COMPONENT(EnemyFollow, Component);
    FIELD_WITH(timeMoving, 1, float);  // seconds

public:
    Routine SmoothLerp(Vec3 finalPos);
    void SetPos(Vec3 finalPos) { object()->setPosition(finalPos); }
};

class EnemyRotationOffset : public Component {
    COMPONENT(EnemyRotationOffset, Component);

public:
    void Rotate(float turretOffset);  // degrees from its rest
};

// ---- not used by the game

// Draws the entry animation once, for all who ask.
class EnemyHandleGoInAnimation : public Component {
    COMPONENT(EnemyHandleGoInAnimation, Component);
    FIELD_WITH(MaxAnimation, 3, int);

public:
    int GoIn = 0;

    void onCreated() override { GoIn = random().range(0, MaxAnimation); }
};

}
