#pragma once
#include "battle/enemies/aircraft/AirPlaneMapMove.h"
#include "battle/enemies/squads/SkiddingCar.h"

// A missile truck, the two cars that escort it, and the unit that brings all three.
namespace game {

class PreventPlayerRocket;

// It fires as it drives. At the end of its first route it circles with its partner; from then on it shuttles
// between its two positions, or rams the turret once its weak point is gone.
class SherpaRWSMove : public SkiddingCar {
    COMPONENT(SherpaRWSMove, SkiddingCar);
    OPTIONAL_FIELD(wp1B, Ref<SceneObject>);    // the broken weak point
    FIELD(explosionSource, Ref<SceneObject>);  // pooled templates
    OPTIONAL_FIELD(rocketSource, Ref<SceneObject>);
    OPTIONAL_FIELD(rocketLanchsPos, List<Ref<SceneObject>>);
    FIELD_WITH(distanceAttackGun, 60, float);  // metres
    FIELD_WITH(gunDelayAttackTurn, 5, float);  // seconds between two bursts
    FIELD_WITH(numberRocket, 2, int);

public:
    SherpaRWSMove() {
        rotaSpeedOnDrift = 60;
        brakesAtEveryCorner = true;
    }
    void SetAttackPos(List<Vec3> positions) { life_->positions.Set(std::move(positions)); }
    void SetPartner(const Ref<SherpaRWSMove>& partner);
    void OnCar2Stoped();
    void SpawmRocket();

    void onFrame() override;

protected:
    void InitVehical() override;
    void SetOut() override { SetBotMove(life_->positions.Next()); }
    void OnBotStoped() override;

private:
    bool HasPartner() const;
    Routine DriftAround();
    void EndDrift();
    Routine Aim();
    Routine Hold();
    void RotaGunToTarGet();
    Routine StartAttackGun();
    void OnWeakPointOff(Ref<SceneObject>);

    struct Life {
        AttackPositions positions;
        Ref<SherpaRWSMove> Car2;
        int partnersLife = 0;
        bool isDrifting = false, Drifted = false, isBroken = false, isHolding = false;
        float countGunDelayAttack = 0;
    };
    PerLife<Life> life_{this};
};

class SherpaRWSEffect : public CarEffectBase {
    COMPONENT(SherpaRWSEffect, CarEffectBase);
};

// One rocket on a high curve from each stop; badly hurt, one from every tube. Its weak point is the gun that
// shoots down the player's missiles.
class Xe_TruckUniversalMissileMove : public CarMoveBase {
    COMPONENT(Xe_TruckUniversalMissileMove, CarMoveBase);
    FIELD(rotaTurretSc, Ref<RotaBotTurretOrGun>);
    FIELD(rocketLanchPos, List<Ref<SceneObject>>);
    FIELD(rocketSource, Ref<SceneObject>);       // pooled
    FIELD(SmokeEffect, List<Ref<SceneObject>>);  // one more with each salvo
    OPTIONAL_FIELD(turretGunDie, Ref<SceneObject>);
    OPTIONAL_FIELD(aimSignal, Ref<SceneObject>);
    OPTIONAL_FIELD(preventRocketScript, Ref<PreventPlayerRocket>);

public:
    void SetAttackPos(List<Vec3> positions) { life_->positions.Set(std::move(positions)); }

    void onActivated() override;

protected:
    void OnBotStoped() override;

private:
    void OnRotaToTargetDone();
    void Launch(int tube, float aside);
    void OnWeakPointOff(Ref<SceneObject>);
    Routine ReturnAllPartToBaseDelay(float delay);

    struct Life {
        AttackPositions positions;
        int salvos = 0;
    };
    PerLife<Life> life_{this};
};

class Xe_Truck_UniversalMissileEffect : public CarEffectBase {
    COMPONENT(Xe_Truck_UniversalMissileEffect, CarEffectBase);
};

ENUM(UniversalPosType, int32_t, SpawmTruckPos, SpawmSherpaRWSPos1, SpawmSherpaRWSPos2, SherpaRWSAttackPos1,
     SherpaRWSAttackPos2, TruckAttackPos1, TruckAttackPos2);

struct UniversalMovePos {
    VALUE(UniversalMovePos);
    MEMBER(0, PosType, UniversalPosType);
    MEMBER(0, pos, Vec3);
};

struct UniversalMapMove {
    VALUE(UniversalMapMove);
    MEMBER(0, mapName, MapName);
    MEMBER(0, turretIndex, TurretIndex);
    MEMBER(0, listPosMove, List<UniversalMovePos>);

    MapName GetMapName() const { return mapName; }
    TurretIndex GetTurretIndex() const { return turretIndex; }
};

// Brings the truck (its first cargo) and two cars (its second), and ends at once.
class UniversalMissileGroup : public UnitPart {
    COMPONENT(UniversalMissileGroup, UnitPart);
    OPTIONAL_FIELD(ListMapMove, List<UniversalMapMove>);  // what these do not give comes from its house

public:
    Vec3 GetPosOnMap(UniversalPosType type) const;

    void onActivated() override;

private:
    void SpawmBot();
    Ref<SceneObject> Bring(int cargo, int index, UniversalPosType place);
};

}
