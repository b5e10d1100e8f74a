#pragma once
#include "battle/enemies/shared/TUtilities.h"
#include "framework/scene/Layers.h"

namespace engine {
class NavAgent;
}

// Parts and helpers of the units that follow a script of their own instead of a state graph.
namespace game {

class EnemyShooter;
class StateController;

// Where a blast throws a soldier: six metres away from it, as a death style from 3 on tells its side.
Vec3 ThrowPoint(const SceneObject& soldier, float deathStyle);

// Brings a dead soldier to the ground on which his fall ends, and levels him. Carriers switch it off while he
// rides.
class D_DeadByExplosion : public Component {
    COMPONENT(D_DeadByExplosion, Component);
    FIELD(Bot, Ref<BotNetwork>);
    FIELD_WITH(groundMask, 1 << Layers::Default, int);

public:
    void SetOnDead(bool isDead);
    void GetCurrentDamageGet(int damage) { currentDamage_ = damage; }
    void SwitchDead(float deathStyle);

    void onActivated() override;
    void onFrame() override;
    void onDeactivated() override;

private:
    Routine delayOnDead();
    void PointDead(Vec3 throwPoint);

    bool settling_ = false;
    float progress_ = 0;
    Vec3 restingPlace_{0};
    int currentDamage_ = 0;
};

// Rocks a vehicle's body away from where its turret fires.
class D_Tank_Shot : public Component {
    COMPONENT(D_Tank_Shot, Component);
    FIELD(Yaw, Ref<SceneObject>);
    FIELD(body, Ref<SceneObject>);

public:
    void TankShot();

private:
    Routine MoveBodyX(float turretYaw);
    Routine MoveBodyZ(float turretYaw);
};

// What a scripted soldier works with.
class D_INPUT_Head : public Component {
    COMPONENT(D_INPUT_Head, Component);
    OPTIONAL_FIELD(Bot, Ref<BotNetwork>);
    OPTIONAL_FIELD(Shoot, Ref<EnemyShooter>);
    OPTIONAL_FIELD(state, Ref<StateController>);
    OPTIONAL_FIELD(navAgent, Ref<NavAgent>);
    OPTIONAL_FIELD(directionTurn, Ref<SceneObject>);

public:
    Ref<SceneObject> player;
    int CurrentPoint = 0;
    float YRotation = 0;
};

namespace D_Synthetic {

using TUtilities::ConvertAngle180;
using TUtilities::ConvertAngle360;
using TUtilities::stringColor;

// Appends the destinations and the hiding places of the unit's house.
void ListPoint(const List<Vec3>& listMove, const List<Vec3>& listSpawnBot, const Ref<BotNetwork>& Bot);
void BackTurret(SceneObject& Yaw, SceneObject& Pitch, float timebackYaw, float timebackPitch);
// A frame of aiming, with `Check` as the pointer; true once the yaw is within a degree.
bool Yaw_Pitch(const SceneObject& target, SceneObject& Check, SceneObject& Yaw, SceneObject& Pitch,
               float speedYaw, float SpeedPitch);
bool Yaw_Pitch1(const SceneObject& target, SceneObject& Check, SceneObject& Yaw, SceneObject& Pitch,
                float speedYaw, float SpeedPitch);  // from where the gun is

void MovingNAV(NavAgent& agent, Vec3 position);
float TimeToMoving(Vec3 from, Vec3 to, const NavAgent& agent);
void Turn(Vec3 target, SceneObject& direction, float YRotation);
bool DistanceTarget(Vec3 position, const SceneObject& unit);  // within 2 m

Routine Firing(int count, Ref<EnemyShooter> shooter, Ref<BotNetwork> bot, Ref<SceneObject> player);

// ---- not used by the game
void YawPitch_LookAt(const SceneObject& target, SceneObject& Yaw, SceneObject& auxiliary, float speed_Yaw,
                     float Q);
bool MovingBack(NavAgent& agent, Vec3 position, bool turnRight, SceneObject& unit);  // true if blocked
bool Findirection(Vec3 target, SceneObject& direction);                              // true: to the left
void SpawmExplosion(const Ref<SceneObject>& explosion, const Ref<BotNetwork>& bot, Vec3 position,
                    int areaIndex, bool isOutRadius);
Routine BulletLine(Ref<BotNetwork> bot, Ref<SceneObject> muzzle, Ref<SceneObject> hitEffect);
// A bar of three renderers, each as wide as its object's x scale.
Routine hpBar(Ref<SceneObject> fill, Ref<SceneObject> trail, Ref<SceneObject> back, float amount);

}

}
