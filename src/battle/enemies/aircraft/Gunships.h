#pragma once
#include "battle/enemies/aircraft/HelicopterMoveBase.h"
#include "battle/enemies/infantry/Riders.h"
#include "battle/enemies/shared/CalculMoveSpeed.h"

// Attack helicopters that fly by way points.
namespace game {

// Flies slowly past the player while the door gun that was nearer to him at first fires.
class Heli4BMove : public HelicopterMoveBase {
    COMPONENT(Heli4BMove, HelicopterMoveBase);
    FIELD(gunL, Ref<SceneObject>);
    FIELD(gunR, Ref<SceneObject>);
    FIELD(muzzleLeft, Ref<SceneObject>);
    FIELD(muzzleRight, Ref<SceneObject>);
    FIELD_WITH(AttackTime, 2, float);  // seconds of fire
    // The chance that it takes the wide way back, and comes from the same side.
    FIELD_WITH(ChangeDirRate, 0.3f, float);

    // Shot down it either glides or spins.
    FIELD_WITH(spinChance, 0.5f, float);
    FIELD_WITH(upHeadSpeed, 1, float);  // degrees a second that its nose rises in the glide
    FIELD(rotaX, Curve);                // degrees of pitch and roll over the seconds of the spin
    FIELD(rotaZ, Curve);

protected:
    void InitAirPlane() override;
    void SetState() override;
    void StateAction() override;
    void Dive() override;

private:
    enum class State { ToSidePosFromFont, ToBehindPlayer, ToSidePosFromBack, ToStartAttackPos, Passing };
    void AimDoorGun();
    void CeaseFire();
    void EndPass();
    Routine StartAttack();
    void Glide();
    void Spin();

    struct Life {
        State currentState = State::ToSidePosFromFont;
        bool fires = false;
        bool AttackSide = false;  // the right gun's pass
        bool isBehindChangeDir = false;
        bool spins = false;
    };
    PerLife<Life> life_{this};
};

class Heli4BEffect : public AircraftEffect {
    COMPONENT(Heli4BEffect, AircraftEffect);
};

// Either dives at the player with its nose gun, or brakes to a hover and fires rockets; its record's
// FireStyle has the chances.
class HeliGBMove : public HelicopterMoveBase {
    COMPONENT(HeliGBMove, HelicopterMoveBase);
    FIELD_WITH(layerHit, 1 << Layers::Default, int);
    FIELD_WITH(distanceRocketAttack, 80, float);  // metres at which it hovers
    FIELD_WITH(gunAttackAccuracy, 1, float);      // chance that a gun run hits
    FIELD_WITH(gunAttackHigh, 10, float);         // metres above the player
    FIELD_WITH(gunAttackDistan, 50, float);
    FIELD_WITH(gunAttackTime, 2, float);     // seconds
    FIELD_WITH(gunAttackRate, 0.3f, float);  // between shots
    FIELD_WITH(spawmHitEffectRate, 2, int);  // shots for each that is seen to land

public:
    HeliGBMove() { RockerFireRate = 1; }

protected:
    void InitAirPlane() override;
    void SetState() override;
    void StateAction() override;

private:
    enum class State {
        OnStartPos,
        OnLeftRightPosFont,
        OnBehindPos,
        OnLeftRightPosBack,
        OnStartAttackPos,
        ToAttackPosGun,
        AttackGun,
        OnBehindAfterAttack,
        ToAttackPosRocket,
        AttackBazoka
    };
    void ChooseAttack();
    Routine GunAttack();
    Routine BazokaAttack();
    float FlyUpOnMoveToAroundPos() const;

    struct Life {
        State currentState = State::OnStartPos;
        CalculMoveSpeed calculMoveSpeed;
        float brokeAwayAt = -10;  // seconds of the scene
    };
    PerLife<Life> life_{this};
};

class HeliGBEffect : public AircraftEffect {
    COMPONENT(HeliGBEffect, AircraftEffect);
};

// Comes head-on, brakes with its nose up until it all but stands, fires, and climbs away.
class Heli789Move : public HelicopterMoveBase {
    COMPONENT(Heli789Move, HelicopterMoveBase);
    FIELD(floatBodySc, Ref<HeliSFloatBody>);
    FIELD_WITH(attackDistance, 45, float);  // metres
    FIELD_WITH(AttackTime, 1, float);       // seconds of fire

protected:
    void InitAirPlane() override;
    void SetState() override;
    void StateAction() override;
    void Dive() override;

private:
    enum class State {
        ToBeginPos,
        ToBehindMountain,
        ToForwardTarget,
        ToAttackPos,
        Levelling,
        Firing,
        ToStartLoop,
        ForwardLoop
    };
    void Brake();
    Routine StartAttack();

    struct Life {
        State currentState = State::ToBeginPos;
        CalculMoveSpeed calculMoveSpeed;
    };
    PerLife<Life> life_{this};
};

class Heli789Effect : public AircraftEffect {
    COMPONENT(Heli789Effect, AircraftEffect);
};

// Hovers before the player and slides from side to side, firing its gun and then two rockets. At the edge of
// its sector it dashes across while the soldier on that skid fires. It is lost with its last soldier.
class HeliAh6Move : public HelicopterMoveBase {
    COMPONENT(HeliAh6Move, HelicopterMoveBase);
    FIELD(gun, Ref<SceneObject>);
    FIELD(BotStartPos, List<Ref<SceneObject>>);          // its right seat, then its left
    OPTIONAL_FIELD(AtorController, List<Ref<ClipSet>>);  // how each soldier sits, where not as all do
    FIELD(sinMoveDirX, Curve);              // the part of its speed that it slides; must reach -0.45 and 0.45
    FIELD_WITH(makeDamageRate, 3, float);   // seconds of fire for each hit
    FIELD_WITH(delayMoveAttack, 5, float);  // seconds that it hovers at least before it crosses

public:
    void OnDead(bool byGun) override;

protected:
    void InitAirPlane() override;
    void SetState() override;
    void StateAction() override;

private:
    enum class State { OnStartPos, OnStartAttackPos, AttackGun, ToOtherSideAttack, ToOtheSideBanance };
    AirPlaneMovePos Sector() const { return CurrentMap.GetAirPlaneMovePos(AirPlanePosType::AttackPos); }
    void FlyToSector(float angle);
    void SpawmBot();
    void OnSoliderDie(bool dead);
    void Approach();
    void Slide();
    void SetMoveDir(float slide);
    float GetMoveYValue();
    void SetAttack();
    void CheckMoveAttack(size_t rider);
    Routine SetBotAttack(Rider rider);

    struct Life {
        State currentState = State::OnStartPos;
        Riders riders;
        CalculMoveSpeed calculMoveSpeed;
        float gunAttackDistan = 0;
        bool hasCrossed = false, moveRight = false, SpawmRocket = false;
        float slideTime = 0, hoverTime = 0, countTimeAttack = 0, countMakeDamage = 0, moveYValue = 0;
    };
    PerLife<Life> life_{this};
};

// A rocket only breaks it.
class HeliAh6Effect : public AircraftEffect {
    COMPONENT(HeliAh6Effect, AircraftEffect);

protected:
    void botDieByRocket() override { BreakUp(); }
};

}
