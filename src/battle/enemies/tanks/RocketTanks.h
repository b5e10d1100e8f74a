#pragma once
#include "battle/enemies/tanks/TankStugIV.h"
#include "battle/enemies/vehicles/TurretCarMove.h"

namespace game {

// Turns to the player, waits long, and fires five homing rockets; badly hurt, three of twice the force.
// Nearly destroyed it rams the turret.
class TankWanzeMove : public TankStugIVMove {
    COMPONENT(TankWanzeMove, TankStugIVMove);
    FIELD(rocketLanchsPos, List<Ref<SceneObject>>);
    FIELD(rocketSource, Ref<SceneObject>);  // pooled templates
    FIELD(explosionSource, Ref<SceneObject>);
    // Seconds; the TurretAttribute of its record replaces them.
    FIELD_WITH(delayLanchTime, 0.5f, float);
    FIELD_WITH(attackDelayTime, 10, float);

public:
    void SetBotSuicide();

protected:
    void InitVehical() override;
    Routine Aim() override { return TurnHull(rotaSpeed, 3); }
    Routine StartAttack() override;
};

class TankWanzeEffect : public CarEffectBase {
    COMPONENT(TankWanzeEffect, CarEffectBase);
    FIELD(moveScript, Ref<TankWanzeMove>);
    FIELD(badlyHurt, Ref<SceneObject>);
    FIELD(ramSignal, Ref<SceneObject>);

public:
    void CheckHp() override;
};

// A launcher that goes for the player's helicopter while there is one. Otherwise it lobs the rockets of its
// cargo at the player.
class Tank9K35Move : public TurretCarMove {
    COMPONENT(Tank9K35Move, TurretCarMove);
    FIELD(ShakeRocketLanch, Ref<SceneObject>);
    FIELD(rotaRocketLanchOnFire, Curve);        // its degrees of pitch over the seconds after a launch
    FIELD_WITH(rotaRocketLanchTime, 1, float);  // seconds to rise, and to sink

public:
    Tank9K35Move() {
        turretTolerance = 2;
        attackDelay = 0.2f;
        stunEndsAttack = false;
    }

protected:
    void ReturnTurret() override { HastenTurretBack(); }
    void InitVehical() override;
    Routine Aim() override;
    Routine StartAttack() override;

private:
    bool HasHelicopter() const;
    void Shake();

    Ref<BotNetwork> heliSupport_;  // chosen at each stop
};

class Tank9K35Effect : public CarEffectBase {
    COMPONENT(Tank9K35Effect, CarEffectBase);
};

}
