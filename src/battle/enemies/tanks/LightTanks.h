#pragma once
#include "battle/enemies/tanks/TankStugIV.h"

namespace game {

// In range its turret never leaves the player: shells, and a burst every few seconds. At a stop it turns its
// hull to him and sprays fire. A stun disarms the turret for good.
class Panzer38RedMove : public TankStugIVMove {
    COMPONENT(Panzer38RedMove, TankStugIVMove);
    FIELD(flameEffect, Ref<SceneObject>);
    FIELD_WITH(startAttackDistance, 70, float);  // metres
    FIELD_WITH(delayAttackGun, 3, float);        // seconds in range between two bursts

public:
    void OnDead(bool byGun) override;

protected:
    void InitVehical() override;
    void StartRotaOnFire() override {}  // its gun is too small to rock it
    Routine Aim() override;
    Routine StartAttack() override;

private:
    void Track();
    Routine FireSalvo();

    struct Life {
        bool isLoaded = true;
        float countTimeAttackGun = 0;
    };
    PerLife<Life> life_{this};
};

// For its flame: while that is shown, the player takes the Flame of the unit's record again and again.
class ScorchingFlame : public UnitPart {
    COMPONENT(ScorchingFlame, UnitPart);
    FIELD_WITH(lead, 1.5f, float);  // seconds until the flame has come
    FIELD_WITH(period, 0.5f, float);
    FIELD_WITH(reach, 40, float);  // metres

public:
    void onActivated() override;

private:
    void Scorch();
};

class Panzer_38RedEffect : public CarEffectBase {
    COMPONENT(Panzer_38RedEffect, CarEffectBase);
};

// It hardly stops. From its first stop on its machine gun fires and rests by turns, at any distance.
class PanzerIBMove : public TankStugIVMove {
    COMPONENT(PanzerIBMove, TankStugIVMove);
    FIELD_WITH(attackTime, 5, float);  // seconds
    FIELD_WITH(attackdelay, 5, float);

protected:
    void OnBotStoped() override;

private:
    void Track();
    void FireAndRest();

    struct Life {
        bool isFirstTimeStop = true, isAttackDelay = false;
        float countTime = 0,
              countSetDamage = 0;  // seconds that it has fired or rested, and since its last hit
    };
    PerLife<Life> life_{this};
};

class PanzerIBEffect : public CarEffectBase {
    COMPONENT(PanzerIBEffect, CarEffectBase);

protected:
    void MoveScriptStopVehical() override { MoveScriptRestartVehical(); }  // a shock only sends it elsewhere
};

// A short burst, then two rockets out of a hatch. They are its cargo, and can be shot down.
class PanzerIBV2Move : public TankStugIVMove {
    COMPONENT(PanzerIBV2Move, TankStugIVMove);
    FIELD(listRocketPos, List<Ref<SceneObject>>);
    FIELD(winRocket, Ref<SceneObject>);               // the hatch
    FIELD_WITH(rocketLandRadious, Vec2(3, 5), Vec2);  // metres from the player
    FIELD_WITH(attackDelayTime, 1, float);  // hits of the burst, and seconds that the hatch is open before

public:
    PanzerIBV2Move() {
        turnPace = 1;
        turretRotaSpeed = 30;
    }

protected:
    void InitVehical() override;
    Routine Aim() override;
    Routine StartAttack() override;
};

// Each broken weak point costs it a tenth of its health; nothing stuns it.
class PanzerIBV2Effect : public CarEffectBase {
    COMPONENT(PanzerIBV2Effect, CarEffectBase);

public:
    void onActivated() override;

protected:
    void MoveScriptStopVehical() override {}
    void MoveScriptRestartVehical() override {}

private:
    void OnWeakPointBreak(Ref<SceneObject>);
};

// Shells from its hull at each stop. On its way from there it throws fire from the side on which it passes
// the player, once, and turns elsewhere.
class TankmarkIVmove : public TankStugIVMove {
    COMPONENT(TankmarkIVmove, TankStugIVMove);
    FIELD(flamePosL, Ref<SceneObject>);
    FIELD(flamePosR, Ref<SceneObject>);
    FIELD(rotaTurretL, Ref<SceneObject>);  // that carry them
    FIELD(rotaTurretR, Ref<SceneObject>);
    FIELD(flameSpraySource, Ref<SceneObject>);  // pooled

public:
    TankmarkIVmove() {
        brakesAtEveryCorner = true;
        distanceCheckNearDestination = 1;
    }
    void SetBotMove(std::optional<Vec3> to = {}) override;

protected:
    void InitVehical() override { CarMoveBase::InitVehical(); }  // its record has no say in its shells
    void StartRotaOnMove() override {}
    void BotMoveAction() override;
    float TurnRate() const override { return rotaSpeed * bonusMoveSpeed; }
    float DriveSpeed() override;
    Routine Aim() override;
    Routine StartAttack() override;

private:
    Routine Burn(bool toLeft);
    void ThrowFlame(SceneObject& nozzle);

    struct Life {
        bool isArmed = false;
        int framesBeside = 0;
    };
    PerLife<Life> life_{this};
};

class TankMarkIVEffect : public UnstunnedCarEffect {
    COMPONENT(TankMarkIVEffect, UnstunnedCarEffect);
};

}
