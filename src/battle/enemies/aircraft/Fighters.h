#pragma once
#include "battle/enemies/aircraft/AirPlaneMoveBase.h"

namespace game {

// Loops around the player, then dives at him with its gun or with rockets. Shot down, it tumbles.
class FighterMove : public AirPlaneMoveBase {
    COMPONENT(FighterMove, AirPlaneMoveBase);
    FIELD(muzzle, Ref<SceneObject>);
    OPTIONAL_FIELD(runSignal, Ref<SceneObject>);
    FIELD(rocketLeftStartPos, Ref<SceneObject>);
    FIELD(rocketRightStartPos, Ref<SceneObject>);
    OPTIONAL_FIELD(rocketSource, Ref<SceneObject>);  // pooled templates
    OPTIONAL_FIELD(bulletHitEffect, Ref<SceneObject>);
    FIELD_WITH(disStartGunAttack, 80, float);  // metres from the player at which it attacks, and pulls away
    FIELD_WITH(disFlyUp, 70, float);
    FIELD(numberLoopAfferGunAttack, int);  // loops before the next pass
    FIELD_WITH(numberLoopAfferRocketAttack, 1, int);
    FIELD_WITH(numberRocketFire, 1, int);  // from either wing, or else from both

public:
    void OnDead(bool byGun) override;

protected:
    void InitAirPlane() override;
    void SetState() override;
    void StateAction() override { Fly({0.6f, 35}); }
    void Dive() override;
    Vec3 DivePoint() const override;

private:
    enum class State {
        ToFrontOfPlayer,
        ToBehindPlayer,
        ToStartAttackPos,
        ToSidePosFromFont,
        ToSidePosFromBack,
        ToTarget
    };

    bool DrawsGuns() const;
    void TurnAway(Side side);
    void Run();
    void StartAttack();

    struct Life {
        State currentState = State::ToBehindPlayer;
        Vec3 RotaOnDead{0};  // quarter turns a second
        int currentLoopAround = 0;
        bool attackOnCurrentTurn = false;
    };
    PerLife<Life> life_{this};
};

// Gunfire tears a part off it.
class FighterEffect : public AircraftEffect {
    COMPONENT(FighterEffect, AircraftEffect);
    OPTIONAL_FIELD(partOfAirPlane, Ref<SceneObject>);

protected:
    void botDieByGun() override;

private:
    Routine LosePart();
};

// Makes a fire flicker by three curves of size over seconds.
class FighterFire : public Component {
    COMPONENT(FighterFire, Component);
    FIELD(fireX, Curve);
    FIELD(fireY, Curve);
    FIELD(fireZ, Curve);
    OPTIONAL_FIELD(effectTrans, Ref<SceneObject>);

public:
    void onFrame() override;

private:
    float timeCount_ = 0;
};

// How a plane rams on one map and turret place.
struct SuicideType {
    VALUE(SuicideType);
    MEMBER(0, mapName, MapName);
    MEMBER(0, turretIndex, TurretIndex);
    MEMBER(0, SuicideOnFontTarget, bool);  // it turns in at its side point, not as soon as it is far enough

    MapName GetMapName() const { return mapName; }
    TurretIndex GetTurretIndex() const { return turretIndex; }
};

// Passes with the gun or, as a bomber, with one of two bombs. Badly hurt, it throws itself at the player.
class Aircraft_Bf109Move : public AirPlaneMoveBase {
    COMPONENT(Aircraft_Bf109Move, AirPlaneMoveBase);
    FIELD(muzzle, Ref<SceneObject>);
    OPTIONAL_FIELD(runSignal, Ref<SceneObject>);  // shown, and heard, when it rams
    OPTIONAL_FIELD(bombStartList, List<Ref<SceneObject>>);
    OPTIONAL_FIELD(bombSource, Ref<SceneObject>);  // pooled templates
    OPTIONAL_FIELD(bulletHitEffect, Ref<SceneObject>);
    OPTIONAL_FIELD(explosionObject, Ref<SceneObject>);
    FIELD(isDropBomb, bool);
    FIELD(suicideOnMap, List<SuicideType>);  // the first serves wherever no other does
    FIELD_WITH(disStartGunAttack, 80, float);
    FIELD_WITH(disFlyUp, 40, float);

public:
    void OnSuicide();

protected:
    void InitAirPlane() override;
    void SetState() override;
    void StateAction() override;

private:
    enum class State { OnStartPos, OnLeftRight, OnTarget, OnAffterAttack, OnSuicide };

    void StartPass();
    void Pass();
    void ComeRound();
    void StartRam();

    struct Life {
        State currentState = State::OnStartPos;
        bool attackOnCurrentTurn = false, hasLowered = false, isSuicide = false;
    };
    PerLife<Life> life_{this};
};

class Aircraft_Bf109Effect : public AircraftEffect {
    COMPONENT(Aircraft_Bf109Effect, AircraftEffect);

public:
    void CheckHp() override;
};

ENUM(PassState, int32_t, OnGoAttack, TurningIn, OnStartAttack, OnOutAttack, OnBeHind, OnWaitAttack);

// A plane that keeps to one side of the player, and leans hard when it turns in.
class OneSidedPlaneMove : public AirPlaneMoveBase {
    COMPONENT(OneSidedPlaneMove, AirPlaneMoveBase);
    FIELD(muzzle, Ref<SceneObject>);
    OPTIONAL_FIELD(bulletHitEffect, Ref<SceneObject>);  // a pooled template
    FIELD_WITH(rotateAirPlane, 65, float);              // degrees of the lean

public:
    void SetSide(bool isLeft) { life_->isLeftAirPlane = isLeft; }  // before its set-up
    void OnDead(bool byGun) override;

protected:
    using State = PassState;

    void InitAirPlane() override;
    void Go(State state, AirPlanePosType position);
    virtual void LogWay(const Text& state, const Text& destination) const;
    void LeanWithin(float metres, float seconds);  // once, as it comes that near to its way point

    struct Life {
        State currentState = State::OnGoAttack;
        bool isLeftAirPlane = true;
        float oldDistance = 0;
    };
    PerLife<Life> life_{this};
};

// One burst on each pass straight at the player.
class FokkerDVIIMove : public OneSidedPlaneMove {
    COMPONENT(FokkerDVIIMove, OneSidedPlaneMove);

protected:
    void SetState() override;
    void StateAction() override;

    void SetTempRotaSpeed(float campAngle, float addedSpeed) override;

private:
    void AttackMachineGun();

    int turnCalls_ = 0;
};

// Gunfire tears it apart in two blasts, and what is left flies on.
class FokkerDVIIEffect : public AircraftEffect {
    COMPONENT(FokkerDVIIEffect, AircraftEffect);

protected:
    void botDieByGun() override;
};

// Comes in on its wingtip, and fires once as it flies out again.
class ZirkurRosariusMove : public OneSidedPlaneMove {
    COMPONENT(ZirkurRosariusMove, OneSidedPlaneMove);

protected:
    void LogWay(const Text& state, const Text& destination) const override;
    void SetState() override;
    void StateAction() override;
};

// Gunfire tears it apart in two blasts, a rocket in one.
class ZirkurRosariusEffect : public AircraftEffect {
    COMPONENT(ZirkurRosariusEffect, AircraftEffect);

protected:
    void botDieByGun() override;
};

}
