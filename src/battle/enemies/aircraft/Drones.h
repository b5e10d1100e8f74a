#pragma once
#include "battle/enemies/aircraft/AirPlaneMoveBase.h"
#include "battle/enemies/shared/Group.h"
#include "framework/steering/Bezier.h"

namespace engine {
class Animator;
}

namespace game {

class EnemyFly;
class LaserBeamSetting;
class PBRDroneGroup;

// Hops between the points of its house. At each it turns to the player, lays its gun and fires one burst.
class DroneMove : public AirPlaneMoveBase {
    COMPONENT(DroneMove, AirPlaneMoveBase);
    FIELD(gunRota, Ref<SceneObject>);
    FIELD(muzzle, Ref<SceneObject>);
    OPTIONAL_FIELD(aimSignal, Ref<SceneObject>);
    OPTIONAL_FIELD(bulletHitEffect, Ref<SceneObject>);  // a pooled template
    FIELD_WITH(attackTime, 1.5f, float);                // seconds

protected:
    void InitAirPlane() override;
    void SetState() override {}
    void StateAction() override;

private:
    Routine Patrol();
    void SetDestination();
    bool GunReaches() const;
    void PitchBySpeed();

    struct Life {
        std::optional<Vec3> destination;
        float CountTime = 0;  // what its speed may have grown to
        float dis = INFINITY, currentSpeed = 0, maxSpeed = 0;
        bool movesIn = true;
    };
    PerLife<Life> life_{this};
};

// A drone sways while it lives, bursts without harm, and does not survive electricity.
class DroneEffect : public AircraftEffect {
    COMPONENT(DroneEffect, AircraftEffect);
    OPTIONAL_FIELD(floatBody, Ref<BellUHFloatBody>);

public:
    void OnGetEffect(EffectType type, Ref<Object>) override;

protected:
    void InitiBot() override;
    void botDieByGun() override { botDieByRocket(); }
    void botDieByRocket() override;
};

// Tells the clips of a flier whether it is under way.
class DroneAnimatorController : public Component {
    COMPONENT(DroneAnimatorController, Component);
    FIELD(animator, Ref<Animator>);
    OPTIONAL_FIELD(flight, Ref<EnemyFly>);

public:
    void onFrame() override;
};

// A drone of a swarm: it chases the point that its leader gives it, and fires or marks the player when told.
// Without a leader it hovers in its place.
class DroneScifiMove : public AirPlaneMoveBase {
    COMPONENT(DroneScifiMove, AirPlaneMoveBase);
    FIELD(muzzle, Ref<SceneObject>);
    FIELD(turretRota, Ref<SceneObject>);
    FIELD(gunRota, Ref<SceneObject>);
    FIELD(laserBeamSc, Ref<LaserBeamSetting>);
    FIELD(WingX, Ref<SceneObject>);  // pitches; the other two roll
    FIELD(WingLY, Ref<SceneObject>);
    FIELD(WingRY, Ref<SceneObject>);
    OPTIONAL_FIELD(notiObj, Ref<SceneObject>);          // warns of the bombs
    OPTIONAL_FIELD(bulletHitEffect, Ref<SceneObject>);  // a pooled template
    FIELD_WITH(attackTime, 2, float);                   // seconds
    FIELD_WITH(turretRotaSpeed, 15, float);             // degrees a second; the gun has half
    FIELD_WITH(wingRotaSpeed, 10, float);
    FIELD_WITH(wingMaxAngle, 15, float);
    FIELD_WITH(distanStartBanance, 15, float);      // metres behind its point from which it tilts
    FIELD_WITH(distanStartAvoidRocker, 60, float);  // of a missile, at which it warns the others

public:
    struct Orders {
        Ref<PBRDroneGroup> group;
        Vec3 followPos{0};      // as the leader sees it
        float pathPercent = 0;  // of the figure of eight
        bool attacking = false;
    };
    PerLife<Orders> orders{this};

    void StartAttack();
    void ShowLaser();
    void HidenLaser();
    void Scatter(Vec3 from);
    void OnDead(bool byGun) override;

protected:
    void InitAirPlane() override;
    void SetState() override {}
    void StateAction() override;

private:
    void ToFollowPos(Vec3 point);
    void SetWingRota(Vec3 point);
    void IsTargetOfRocket(Ref<SceneObject> rocket) { life_->rocketTrans = std::move(rocket); }
    void WatchRocket();
    Routine Attack();
    void HideWarning() { Hide(notiObj); }

    struct Life {
        Vec3 velocity{0};
        float followPathValue = 0.5f;  // seconds by which it lags
        Ref<SceneObject> rocketTrans;
        RoutineHandle attack;
    };
    PerLife<Life> life_{this};
};

class DroneScifiEFfect : public DroneEffect {
    COMPONENT(DroneScifiEFfect, DroneEffect);

public:
    void OnGetEffect(EffectType type, Ref<Object> source) override {
        Show(iconEffect);
        Base::OnGetEffect(type, std::move(source));
    }
};

// Calls a jet that crosses over the player and drops a stick of bombs before him, in the name of its unit.
class CallFighterDropBomb : public UnitPart {
    COMPONENT(CallFighterDropBomb, UnitPart);
    OPTIONAL_FIELD(FighterSource, Ref<SceneObject>);
    OPTIONAL_FIELD(bombSource, Ref<SceneObject>);  // a pooled template
    FIELD_WITH(numberBombDrops, 3, int);
    FIELD_WITH(airPlaneHeight, 30, float);
    FIELD_WITH(moveTime, 10, float);                  // seconds for its kilometre
    FIELD_WITH(distanceStartSpawmBomd, 3.5f, float);  // metres short of the player
    FIELD_WITH(dropBombDelay, 0.1f, float);
    FIELD_WITH(BombDropSpeed, 70, float);

public:
    void SpawmFighter();

private:
    Routine SpawmBomb(Ref<SceneObject> fighter);
};

// The leader of a swarm; it has no body. It flies from point to point and has its drones fire at each. Now
// and then they mark the player for a bomber instead. After the first loss they fly a figure of eight.
class PBRDroneGroup : public AirPlaneMoveBase {
    COMPONENT(PBRDroneGroup, AirPlaneMoveBase);
    FIELD(callFighter, Ref<CallFighterDropBomb>);
    FIELD_WITH(speedMoveEight, 0.1f, float);  // loops a second
    FIELD_WITH(timeShowLaser, 2, float);      // seconds
    FIELD_WITH(timeCallFighterDelay, 20, float);
    FIELD_WITH(spread, 1, float);  // of the places and of the figure, for bigger drones

public:
    void CheckAllChilAttackDone();
    void OnChilIsTargetOfRocket(const DroneScifiMove& threatened);

protected:
    void InitAirPlane() override;
    void SetState() override {}
    void StateAction() override;

private:
    enum class Doing { Flying, Firing, JoiningEight, FlyingEight };

    std::vector<Ref<DroneScifiMove>> Drones() const;
    void SpawnDrones();
    void End();
    void MoveOn();
    void DroneMoveOnLive();
    void Arrive();
    bool StartAttackLaserIfDue();
    Routine MarkPlayer();
    void OnChilDroneDead(bool dead);
    void ShowLosses();
    void SetBotMoveEightNumberPath();
    Vec3 PointOfEight(float share) const {
        return life_->path.GetBezierPointAllPoint(std::min(share, 0.9999f));
    }
    void MoveChilToStartPath();
    void MoveChilFollowPath();

    struct Life {
        Group drones;
        int type = 0;        // of its record
        int fullHealth = 0;  // of all of them
        Doing doing = Doing::Flying;
        Vec3 destination{0};
        BezierTrans path;
        float CountTime = 0, CountTimeCallFighterDelay = INFINITY, UpSpeedOnMoveFollowPath = 0;
        int numberChilAttackDone = 0;
        bool StopToShowLaser = false, HaveChildead = false;
        RoutineHandle marking;
    };
    PerLife<Life> life_{this};
};

// ---- not used by the game

// A drone that flies only as it is told: it heads for a point, while its body keeps looking one way.
class PBRDroneMove : public AirPlaneMoveBase {
    COMPONENT(PBRDroneMove, AirPlaneMoveBase);
    FIELD(moveCurve, Curve);   // metres that it aims too low, by the distance left
    FIELD(saveAngleY, float);  // the heading of its body

public:
    void RotaOnMoveDrone(Vec3 destination);  // a frame of the turn

protected:
    void SetState() override {}
    void StateAction() override {}
};

}
