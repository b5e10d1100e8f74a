#pragma once
#include "battle/enemies/vehicles/TurretCarMove.h"

namespace game {

class SpawmBotBase;

// Lets its soldiers out at the first stop. At each later one it waits long, then fires three rockets
// straight.
class GazTigerMove : public TurretCarMove {
    COMPONENT(GazTigerMove, TurretCarMove);
    OPTIONAL_FIELD(spawmBotScript, Ref<SpawmBotBase>);
    FIELD(DoorLeft, Ref<SceneObject>);
    FIELD(DoorRight, Ref<SceneObject>);
    FIELD_WITH(rocketSpeed, 100, float);  // metres a second

public:
    GazTigerMove() { launcherReturnTime = 3; }
    void SetBotMove(std::optional<Vec3> to = {}) override;  // to any given place: to a hiding place instead

protected:
    void OnBotStoped() override;
    Routine Aim() override { return AimWithLauncherAt(LauncherAngleToTarget(), 0.02f); }
    Routine StartAttack() override;
    void ReturnTurret() override {}

private:
    void SetDoor(bool open);
    Routine CloseUp();
};

class GazTigerEffect : public UnstunnedCarEffect {
    COMPONENT(GazTigerEffect, UnstunnedCarEffect);
};

// Rains the rockets of its cargo, each a unit, down around the player.
class PanzerwerferMove : public TurretCarMove {
    COMPONENT(PanzerwerferMove, TurretCarMove);
    FIELD_WITH(rocketLanchAngle, 30, float);  // degrees

public:
    PanzerwerferMove() {
        attackDelay = 0.2f;
        launcherReturnTime = 3;
    }

protected:
    Routine Aim() override { return AimWithLauncherAt(rocketLanchAngle, 0.02f); }
    Routine StartAttack() override;
    void ReturnTurret() override {}
};

class PanzerwerferEffect : public CarEffectBase {
    COMPONENT(PanzerwerferEffect, CarEffectBase);
};

// Four tubes, each with a share of its health and two curving rockets that can be shot down. When a tube
// bursts, it stands for two seconds and drives off.
class MissileSystemMove : public TurretCarMove {
    COMPONENT(MissileSystemMove, TurretCarMove);
    OPTIONAL_FIELD(ExplosionObj, Ref<SceneObject>);  // of a tube; a pooled template
    FIELD(RocketTubeBody, List<Ref<SceneObject>>);   // whole and burst, in the order of the launch points
    FIELD(RockerTubeBreak, List<Ref<SceneObject>>);
    OPTIONAL_FIELD(alertIcon, Ref<SceneObject>);      // warns of the salvo
    FIELD_WITH(rocketLandRadious, Vec2(3, 5), Vec2);  // metres from the player

public:
    MissileSystemMove() {
        turretTolerance = 2;
        distanceCheckNearDestination = 7 * 7;
    }

protected:
    void InitVehical() override;
    void StartRotaOnMove() override {}
    Routine Aim() override;
    Routine StartAttack() override;
    void ReturnTurret() override { HastenTurretBack(); }

private:
    float TubeHealth(int tube) const;
    void GetCurrentDamageGet(int health);
    Routine OnRecoverTime();
    Routine ShowAlert(float after, float length);

    struct Life {
        int countExplosionTube = 0;
        float explosionTubeHp = 0;  // below this the next one bursts
    };
    PerLife<Life> life_{this};
};

class MissileSystemEffect : public UnstunnedCarEffect {
    COMPONENT(MissileSystemEffect, UnstunnedCarEffect);
};

}
