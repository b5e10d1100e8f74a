#pragma once
#include "battle/enemies/vehicles/TurretCarMove.h"

namespace game {

class HammerHeadEffect;
class LaserBeamSetting;

// A light car with a laser, or with a machine gun and a rocket. It dies with its weak point.
class CyberpunkTechnicalMove : public TurretCarMove {
    COMPONENT(CyberpunkTechnicalMove, TurretCarMove);
    OPTIONAL_FIELD(laserBeamSetting, Ref<LaserBeamSetting>);
    FIELD(isSciFi, bool);

public:
    CyberpunkTechnicalMove() { recoilShare = 0.7f; }

protected:
    void InitVehical() override;
    Routine StartAttack() override;

private:
    void OnWeakPointBreak(Ref<SceneObject>) { Hurt(10000, true); }
    Routine FireThreeBeams();
    Routine FireChargedBeam();
    Routine FireGunAndRocket();
};

class CyberpunkTechnicalEffect : public UnstunnedCarEffect {
    COMPONENT(CyberpunkTechnicalEffect, UnstunnedCarEffect);
};

// One heavy rocket at each stop. Its template gives it a PreventPlayerRocket that works once.
class Stryker1128Move : public TurretCarMove {
    COMPONENT(Stryker1128Move, TurretCarMove);

protected:
    Routine StartAttack() override { return HeavyRockets(1, 1).Fire(botNet); }
    void ReturnTurret() override { TurnTurretBack(2); }
};

class Stryker1128Effect : public UnstunnedCarEffect {
    COMPONENT(Stryker1128Effect, UnstunnedCarEffect);
};

// Two long bursts, then a laser that charges for five seconds. Overloaded, it stands still with half its
// armour: after every fifth attack, after three missiles and a heavy hit, and by electricity while it
// charges.
class HammerHeadMove : public TurretCarMove {
    COMPONENT(HammerHeadMove, TurretCarMove);
    FIELD(laserBeamSetting, Ref<LaserBeamSetting>);
    OPTIONAL_FIELD(smokeOnOverLoad, Ref<SceneObject>);
    FIELD(hammerHeadEffect, Ref<HammerHeadEffect>);
    FIELD(overLoadIcon, Ref<Sprite>);
    FIELD_WITH(overloadTime, 3, float);  // seconds

public:
    void OnDead(bool byGun) override;
    void SetOverLoad();
    bool IsCharging() const;
    int GetBaseAmor() const { return baseAmorBody_; }
    int GetNumberOfRocketGet() const { return life_->numberOfRocketGet; }
    void ResetNumberOfRocketGet() { life_->numberOfRocketGet = 0; }

protected:
    void InitVehical() override;
    Routine StartAttack() override;
    void SetBotAffterAttack() override;
    void ReturnTurret() override { EaseTurretBack(1); }

private:
    static constexpr float LaserDamage = 500;
    Routine Overload();
    void EffectOnOverload(bool active);

    struct Life {
        int numberOfAttacks = 0, numberOfRocketGet = 0;
    };
    PerLife<Life> life_{this};
    int baseAmorBody_ = 0;  // of its first life
};

class HammerHeadEffect : public CarEffectBase {
    COMPONENT(HammerHeadEffect, CarEffectBase);
    FIELD(moveScript, Ref<HammerHeadMove>);
    FIELD_WITH(amorRandomValue, 20, int);  // by so much its armour strays after each hit

public:
    using CarEffectBase::SetEffectIcon;
    void CheckHp() override;
    void OnGetEffect(EffectType type, Ref<Object>) override;
};

// A scout that fires one short burst at each stop, but only with the player ahead: else it backs up and comes
// again.
class SherpaM2H2Move : public TurretCarMove {
    COMPONENT(SherpaM2H2Move, TurretCarMove);
    FIELD_WITH(leastDistance, 25, float);  // metres; nearer to the player it only goes on to its next point

public:
    SherpaM2H2Move() { stunEndsAttack = false; }

protected:
    void OnBotStoped() override;
    Routine Aim() override { return AimWithLauncherAt(LauncherAngleToTarget(), 1); }
    Routine StartAttack() override;
    void ReturnTurret() override { EaseTurretBack(1); }
    void CheckStuck() override;

private:
    bool IsNear() const;
    void Reposition();

    struct Life {
        float backsUpFor = 0;  // seconds
    };
    PerLife<Life> life_{this};
};

class SherpaM2H2Effect : public CarEffectBase {
    COMPONENT(SherpaM2H2Effect, CarEffectBase);
};

}
