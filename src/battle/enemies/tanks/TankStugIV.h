#pragma once
#include "battle/enemies/shared/Attacks.h"
#include "battle/enemies/vehicles/CarMoveBase.h"

namespace game {

class BarrelRecoil;

// An assault gun: at each stop it turns its hull to the player, lays its gun, fires a series of shells and
// drives on. The other tanks derive from it, and replace how they aim or what they fire.
class TankStugIVMove : public CarMoveBase {
    COMPONENT(TankStugIVMove, CarMoveBase);
    OPTIONAL_FIELD(rotaTurret, Ref<SceneObject>);
    OPTIONAL_FIELD(gunRota, Ref<SceneObject>);  // the gun, or the launcher
    OPTIONAL_FIELD(gunFirstPath, Ref<BarrelRecoil>);
    OPTIONAL_FIELD(cannonStartPos, Ref<SceneObject>);
    OPTIONAL_FIELD(aimSignal, Ref<SceneObject>);        // shown before it fires
    OPTIONAL_FIELD(GunMuzzle, Ref<SceneObject>);        // the flash of a machine gun
    OPTIONAL_FIELD(bulletSource, Ref<SceneObject>);     // pooled: the shell
    OPTIONAL_FIELD(bulletHitEffect, Ref<SceneObject>);  // and where a bullet lands
    FIELD_WITH(numberCannonOnTurn, 2, int);             // shells of a series; its record decides
    FIELD_WITH(fireDelay, 3, float);                    // seconds between two
    FIELD_WITH(turretRotaSpeed, 50, float);             // degrees a second
    FIELD_WITH(gunReturnTime, 0.5f, float);             // seconds

public:
    void OnDead(bool byGun) override;

protected:
    void InitVehical() override;
    void OnBotStoped() override;

    // A stun ends the aiming, but not an attack that has begun.
    void Engage();
    virtual Routine Aim();
    virtual Routine StartAttack();
    virtual void DriveOn();
    virtual void FireShell() { LaunchShell(bulletSource, 1); }

    Routine TurnHull(float speed, float tolerance);
    Routine Until(Action<bool()> step);  // once a frame, while it lives
    // One frame's turn to the player; true within the tolerance.
    bool Yaw(SceneObject& part, float speed, float tolerance) const;
    bool Point(SceneObject& part, float speed, float tolerance) const;

    Routine Series(int shells);  // with the second of warning before it
    Routine Shells(int count);
    void LaunchShell(const Ref<SceneObject>& shell, float multiplier);
    Burst MachineGun() const;  // four hits in two seconds

private:
    Routine AimAndAttack();
};

// Its health comes in three stages. A hit takes no more than the rest of a stage, and in the last one the
// body has lost its cover.
class TankStugIVEffect : public UnstunnedCarEffect {
    COMPONENT(TankStugIVEffect, UnstunnedCarEffect);
    // In the order of the weak points of its record.
    FIELD(WeakPoint, List<Ref<SceneObject>>);
    FIELD(BurnWheel, List<Ref<SceneObject>>);
    OPTIONAL_FIELD(lastStage, Ref<SceneObject>);

public:
    void CheckHp() override;
    void OnDead(bool dead) override;

protected:
    void InitiBot() override;

private:
    void BurnOut(int wheel);
    int WeakestWheel() const;

    struct Life {
        int CurrentStep = 2;  // stages left before the last
        int HpOnLive = 0;     // of each
    };
    PerLife<Life> life_{this};
    std::optional<float> saveBodyDamageScale_;  // of its first life
};

// A heavy tank: only its turret turns to the player. It comes round slowly, backs up for seconds when it is
// stuck, and frost slows it.
class Tank_Tiger133_move : public TankStugIVMove {
    COMPONENT(Tank_Tiger133_move, TankStugIVMove);

public:
    Tank_Tiger133_move() {
        turnPace = gunReturnTime = 1;
        startDelay = 0.2f;
    }

protected:
    void BotMoveAction() override;
    float TurnRate() const override { return rotaSpeed * bonusMoveSpeed; }
    float DriveSpeed() override;
    Routine Aim() override;
};

class Tank_Tiger133_effect : public UnstunnedCarEffect {
    COMPONENT(Tank_Tiger133_effect, UnstunnedCarEffect);
};

// A howitzer: one shell at each stop, and a machine gun on the way. Badly hurt it loses that gun, and fires
// three shells, some of twice the force.
class M109A6PaladinMove : public TankStugIVMove {
    COMPONENT(M109A6PaladinMove, TankStugIVMove);
    FIELD(rotaGunTurret, Ref<SceneObject>);  // the machine gun; hidden when it breaks
    FIELD(rotaGun, Ref<SceneObject>);
    FIELD(gunBreakObj, Ref<SceneObject>);
    FIELD(cannonSourceX2Damage, Ref<SceneObject>);
    OPTIONAL_FIELD(explosionSource, Ref<SceneObject>);
    FIELD_WITH(attackTimeGun, 1, float);   // seconds of a burst
    FIELD_WITH(attackGunDelay, 3, float);  // and between two

public:
    void SetPhase(int inputPhase);

protected:
    void OnBotStoped() override;
    Routine Aim() override;
    Routine StartAttack() override;
    void DriveOn() override;
    void FireShell() override;

private:
    void AimMachineGun();

    struct Life {
        int CurentPhase = 0;
        float countAttackGunDelay = 0;
        RoutineHandle burst;
    };
    PerLife<Life> life_{this};
};

class M109A6PaladinEffect : public CarEffectBase {
    COMPONENT(M109A6PaladinEffect, CarEffectBase);
    FIELD(moveScript, Ref<M109A6PaladinMove>);

public:
    void CheckHp() override;
};

// A tank whose body takes a tenth of all damage until its plates are shot off. It opens with a flare; from
// half its health on, two stops in four end with a grappling hook instead of shells.
class Tank_Panzer_38Tmove : public TankStugIVMove {
    COMPONENT(Tank_Panzer_38Tmove, TankStugIVMove);
    FIELD(brokenPlates, List<Ref<SceneObject>>);  // in the order of its weak points
    FIELD(Taliban, Ref<SceneObject>);             // the man in the hatch
    FIELD(flare, Ref<SceneObject>);               // that he fires
    FIELD(Cap, Ref<SceneObject>);
    FIELD(HookGun, Ref<SceneObject>);
    FIELD(HookScale, Ref<SceneObject>);   // a metre of rope
    FIELD(ArrowScale, Ref<SceneObject>);  // the hook

protected:
    void InitVehical() override;
    void BotMoveAction() override;
    float DriveSpeed() override;
    Routine Aim() override;
    Routine StartAttack() override;
    void DriveOn() override;

private:
    void OnWeakPointOff(Ref<SceneObject>);
    Routine FireWork();
    Routine RaiseFlare();
    Routine HookShot();
    void PayOut(float metres);

    struct Life {
        bool FireBot = false;   // the flare has gone up
        bool attackMg = false;  // a burst is due
        bool Hook = false;      // at this stop
    };
    PerLife<Life> life_{this};
    int AtkSt_ = 0;  // stops at low health, round and round
    std::optional<float> bodyScaleDamge_;
};

class Tank_PANZER_38T_Effect : public CarEffectBase {
    COMPONENT(Tank_PANZER_38T_Effect, CarEffectBase);
};

}
