#pragma once
#include "battle/enemies/vehicles/TroopSpawners.h"
#include "battle/enemies/vehicles/TurretCarMove.h"

namespace game {

class PreventPlayerRocket;

// Brings its whole cargo out anew at each run.
class BoxerCRVSpawmBot : public SpawmBotBase {
    COMPONENT(BoxerCRVSpawmBot, SpawmBotBase);

public:
    int GetNumberOfBotSpawmed() const;  // those of its soldiers who live

protected:
    Routine SpawmBotCoroutine(Action<void()> done) override;

private:
    struct Life {
        std::vector<Rider> soldiers;
    };
    PerLife<Life> life_{this};
};

// Fires harmless rockets that burst into smoke.
class SpawmSmokeRocket : public UnitPart {
    COMPONENT(SpawmSmokeRocket, UnitPart);
    FIELD(rocketSource, Ref<SceneObject>);
    FIELD(listRocketPos, List<Ref<SceneObject>>);

public:
    Routine SpawmRocketSmoke(Ref<SceneObject> target, int count);  // without a target: at the player
};

// A carrier whose roof gun fires while it drives. Its stops take turns: soldiers behind smoke, then two
// rockets. At half health it loses the gun, and the turret fires on the move instead; below that its armour
// stiffens.
class BoxerCRVMove : public TurretCarMove {
    COMPONENT(BoxerCRVMove, TurretCarMove);
    FIELD(rotaGun, Ref<SceneObject>);  // the roof gun turns, and pitches
    FIELD(rotaGunX, Ref<SceneObject>);
    FIELD(doorTrans, Ref<SceneObject>);
    FIELD(spawmBotSc, Ref<BoxerCRVSpawmBot>);
    OPTIONAL_FIELD(explosionSource, Ref<SceneObject>);  // of the gun; a pooled template
    OPTIONAL_FIELD(preventPlayerRocket, Ref<PreventPlayerRocket>);
    OPTIONAL_FIELD(spawmSmokeRocket, Ref<SpawmSmokeRocket>);
    FIELD_WITH(gunAttackDelayTime, 3, float);  // seconds between two shots on the move
    FIELD_WITH(gunAttackDistance, 60, float);  // metres

public:
    BoxerCRVMove() { stunEndsAttack = false; }
    void onFrame() override;
    void SetBotMove(std::optional<Vec3> = {}) override;

protected:
    void InitVehical() override;
    void OnBotStoped() override;
    Routine StartAttack() override;
    void SetBotAffterAttack() override;
    void ReturnTurret() override;

private:
    bool HasGun() const { return rotaGun->isSelfActive(); }
    void OnHealthChange(int health);
    void FireOnTheMove();
    void SpawmRocket();
    Routine Unload();
    void OnTroopsOut() { startRoutine(CloseUp()); }
    Routine CloseUp();

    struct Life {
        bool isSpawmBotTurn = true, isRolling = false, isUnloading = false;
        float countGundelay = 0;
        RoutineHandle attackGun;
    };
    PerLife<Life> life_{this};
    int baseBodyArmor_ = 0;  // of its first life
};

class BoxerCRVEffect : public CarEffectBase {
    COMPONENT(BoxerCRVEffect, CarEffectBase);

public:
    void CheckHp() override {}  // the lost gun tells its damage
};

}
