#pragma once
#include "battle/enemies/shared/Group.h"
#include "battle/enemies/squads/SkiddingCar.h"
#include "battle/enemies/vehicles/TroopSpawners.h"

namespace game {

class PreventPlayerRocket;
class SherpaRWSCamoDuoMove;

// Lets its soldiers out through each door in turn.
class SherpaRWSCamoSpawmBot : public SpawmBotBase {
    COMPONENT(SherpaRWSCamoSpawmBot, SpawmBotBase);
    FIELD(listSpawmBot, List<Ref<SceneObject>>);  // the exits

protected:
    Routine SpawmBotCoroutine(Action<void()> done) override;
};

// A troop carrier that skids to its first stop, unloads, and then roams with gun and rockets. When its
// teammate dies it heals, drives faster and hits harder.
class SherpaRWSCamoMove : public SkiddingCar {
    COMPONENT(SherpaRWSCamoMove, SkiddingCar);
    FIELD(spawmBotBaseSc, Ref<SherpaRWSCamoSpawmBot>);
    FIELD(recoverHP, Ref<RecoverHP>);
    OPTIONAL_FIELD(preventPlayerRocket, Ref<PreventPlayerRocket>);
    FIELD(Door, List<Ref<SceneObject>>);    // two
    FIELD(rocketSource, Ref<SceneObject>);  // pooled
    FIELD(rocketLanchsPos, List<Ref<SceneObject>>);
    FIELD_WITH(distanceAttackGun, 60, float);  // metres
    FIELD_WITH(gunDelayAttackTurn, 3, float);  // seconds

public:
    SherpaRWSCamoMove() { distanceCheckStruck = 36; }
    void SetGroup(Ref<SherpaRWSCamoDuoMove> duo) { life_->SherpaRWSCamoGroup = std::move(duo); }
    void SetOnTeammateDead();
    void OnDead(bool byGun) override;

    void onActivated() override;
    void onFrame() override;

protected:
    void InitVehical() override;
    void OnBotStoped() override;

private:
    Routine Unload();
    Routine OnSpawmBotDone();
    void SetDoor(bool open);
    void TakeTurn();
    Routine StartAttackGun(float delay);
    Routine StartAttackRocket();

    struct Life {
        Ref<SherpaRWSCamoDuoMove> SherpaRWSCamoGroup;
        bool isUnloading = false, isArmed = false;
        bool OnBotStop = false;
        int attackTime = 0;  // turns at this stop
        float countGunDelayAttack = 0;
    };
    PerLife<Life> life_{this};
};

class SherpaRWSCamoEffect : public CarEffectBase {
    COMPONENT(SherpaRWSCamoEffect, CarEffectBase);
};

// Several such carriers as one enemy: its health is the sum of theirs.
class SherpaRWSCamoDuoMove : public UnitPart {
    COMPONENT(SherpaRWSCamoDuoMove, UnitPart);

public:
    void HaveChilDead();

    void onActivated() override;

private:
    void Init();

    PerLife<Group> cars_{this};
};

}
