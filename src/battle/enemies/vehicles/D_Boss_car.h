#pragma once
#include "battle/enemies/infantry/Riders.h"
#include "battle/enemies/shared/UnitPart.h"

namespace engine {
class NavAgent;
}

namespace game {

class EnemyShooter;

// A guardian that its agent drives, with a rocket turret and a machine-gun turret. Its round:
//
//     to the next hiding place of its house, where it faces the player and unloads its whole cargo
//     four times: to the next way point, two rockets from there, and six seconds in a circle
//
// The machine gun fires on the way. It shoots down every missile that locks onto it.
class D_Boss_car : public UnitPart {
    COMPONENT(D_Boss_car, UnitPart);
    FIELD(navAgent, Ref<NavAgent>);
    // Markers ahead of it and to the side, which it follows to turn; and farther ones, to circle.
    FIELD(Left, Ref<SceneObject>);
    FIELD(Right, Ref<SceneObject>);
    FIELD(LeftCircle, Ref<SceneObject>);
    FIELD(RightCircle, Ref<SceneObject>);
    FIELD(RandomLR, int);                     // 0: it circles to the left
    OPTIONAL_FIELD(Smoke, Ref<SceneObject>);  // the screen that it raises at its stops

    // ---- its turrets, each with a pointer beside it that looks at the player
    FIELD(Shoot, Ref<EnemyShooter>);  // its Muzzle is the gun's, its Muzzle2 the rockets'
    FIELD(Yaw, Ref<SceneObject>);
    FIELD(Pitch, Ref<SceneObject>);
    FIELD(checkBzk, Ref<SceneObject>);
    FIELD(YawLine, Ref<SceneObject>);
    FIELD(PitchLine, Ref<SceneObject>);
    FIELD(checkLine, Ref<SceneObject>);
    OPTIONAL_FIELD(aimSignal, Ref<SceneObject>);  // shown before its rockets
    OPTIONAL_FIELD(rocketFlash, Ref<SceneObject>);
    FIELD(rocket, Ref<SceneObject>);  // an interceptor; a pooled template
    FIELD(PointMiniRocket, Ref<SceneObject>);

    // ---- its soldiers
    FIELD(positions, Riders::Seats);  // the first is the exit
    FIELD(TypeSpawnCar, int);
    FIELD_WITH(timeOutJump, 1, float);  // seconds
    OPTIONAL_FIELD(OverrideType, Ref<ClipSet>);

public:
    enum Activity { ToWayPoint = 1, ToHidingPlace = 3, Facing = 4 };

    // Each takes the place of what it is doing.
    void MovingAll(int activity);
    void StartFire() { Begin(FireRockets()); }
    void SpawnBot() { Begin(Unload()); }

    void Fire_line();

    void onActivated() override;
    void onFrame() override;

private:
    void Begin(Routine next);
    Routine SetOut();
    Routine LegToHidingPlace();
    Routine LegToWayPoint();
    Routine FacePlayer();
    Routine Turn(Vec3 point);
    Routine DriveTo(Vec3 point, float smokeDelay);
    Routine RaiseSmoke(float delay);
    Routine MovingCircle();
    Routine FireRockets();
    Routine FireGun();
    Routine Unload();
    void OnIsTargetOfRocket(Ref<SceneObject> missile);
    void Intercept();
    void OnDead(bool dead);

    struct Life {
        List<Vec3> wayPointList = List<Vec3>::empty(), ListPointSpawnBot = List<Vec3>::empty();
        int CurrentWayPoint = 0, CurrentPointSpawn = 0;
        int numberFiring = 0;                // rocket attacks since it last unloaded
        bool isBzk = false, isLine = false;  // which turret is aiming
        int Nb_Bzk = 0, Nb_Line = 0;         // frames that each has been on its mark
        int soldiersOut = 0;
        Ref<SceneObject> BzkPlayer;  // the last missile that locked on
        RoutineHandle activity, gun;
    };
    PerLife<Life> life_{this};

public:
    // ---- not used by the game
    void SpamRocket();  // four interceptors at once
};

}
