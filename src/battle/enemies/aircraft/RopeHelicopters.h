#pragma once
#include "battle/enemies/aircraft/RopeDrop.h"
#include "battle/enemies/aircraft/TroopHelicopter.h"

namespace game {

// Flies in, hangs over its goal until all its soldiers are down the rope, and climbs away.
class RopeHelicopter : public TroopHelicopter {
    COMPONENT(RopeHelicopter, TroopHelicopter);
    FIELD(ropeDrop, Ref<RopeDrop>);
    FIELD_WITH(dropSoldierHight, 10, float);  // metres above the ground; its rope must fit

public:
    void OnDead(bool byGun) override;

protected:
    enum class Stage {
        ToMoveInPos1,
        ToStartLandPos,
        ToDropSoldierPos,
        ToWaitDropSoldier,
        ToFlyUpPos,
        ToAffterFlyUp,
        ToMoveOutPos,
        Fighting
    };

    void SetState() override;
    void StateAction() override;
    void Dive() override;

    void MoveIn();
    Routine StartSpawnBot(float wait);
    Vec3 BeforeDropPos(Vec3 toward, float angle) const;

    virtual Vec3 StartLandPos() const = 0;  // where its last leg begins
    virtual void OnArrived() {}
    virtual void OnLevelled() {}
    virtual void OnSpawmBotDone() = 0;  // chooses where it climbs to
    virtual void LeanIntoClimb() = 0;   // each frame
    virtual void OnClimbedOut() = 0;

    struct Delivery {
        Stage stage = Stage::ToMoveInPos1;
        Vec3 DropSoldierPos{0};
        bool brakes = false, isLevel = false;
    };
    PerLife<Delivery> delivery{this};

private:
    void GetDropSoilderPos();
    void Approach();
    void Settle();
    Routine SetOff();
};

// After its drop it circles: it passes the player with a door gun, or comes at him for its nose gun or its
// rockets, which it fires either standing or in full flight.
class BellUHMove : public RopeHelicopter {
    COMPONENT(BellUHMove, RopeHelicopter);
    FIELD(HumanGunL, Ref<SceneObject>);
    FIELD(HumanGunR, Ref<SceneObject>);
    FIELD(muzzleHumanGunL, Ref<SceneObject>);
    FIELD(muzzleHumanGunR, Ref<SceneObject>);

public:
    void OnDead(bool byGun) override;

protected:
    void InitAirPlane() override;
    void SetState() override;
    void StateAction() override;

    Vec3 StartLandPos() const override { return BeforeDropPos(object()->position(), 0); }
    void OnLevelled() override { startRoutine(StartSpawnBot(0.1f)); }
    void OnSpawmBotDone() override;
    void LeanIntoClimb() override { hover.HoverX(*rotaBody, 0.02f, 30); }
    void OnClimbedOut() override;

private:
    enum class State {
        ToLeftRightFromFrontPos,
        ToBehindPos,
        ToLeftRightFromBackPos,
        ToMoveOut1,  // the two legs of a loop
        ToMoveOut2,
        ToAttackMovePos,  // to the beginning of a pass, and the pass
        ToStartAttackMove,
        ToStartAttackIdle,
        ToAttackIdlePos,  // it brakes, and fires standing
        ToAttackIdlePos1  // it fires on its way
    };

    void Circle();
    void Go(AirPlanePosType to, Side side, State next);
    bool DrawsPass();
    void BeginPass();
    void EndPass();
    void SelectAttackIdlePosType();
    void SetAttack();
    Routine StartAttackMove();
    Routine StartAttackIdle();

    struct Life {
        State currentState = State::ToBehindPos;
        float currentAttackType = 0;
        bool InLeft = false;                        // the left door gun fires
        bool attacked = false;                      // in this round
        bool isBehindAffterAttack = true;           // it may take the loop
        float oldAngle = 1000;                      // by which its nose last missed the player
        float rotaXvalue = 10, rotaXSpeed = 0.01f;  // of its lean in loop and pass
    };
    PerLife<Life> life_{this};
};

class BellUHEffect : public AircraftEffect {
    COMPONENT(BellUHEffect, AircraftEffect);
};

// Covers its rope with a door gunner and rockets, and leaves over the player's head with a bomb. Its first
// item of cargo begins with the bomb and the gunner.
class SH60SeahawkMove : public RopeHelicopter {
    COMPONENT(SH60SeahawkMove, RopeHelicopter);
    FIELD(BombDropPos, Ref<SceneObject>);
    FIELD(LeftDoor, Ref<SceneObject>);
    FIELD(RightDoor, Ref<SceneObject>);
    FIELD(BotDoorPos, Ref<SceneObject>);
    // Metres from the end of its climb, which lies as far behind the player as it hovered before him.
    FIELD_WITH(dropBombDistance, 20, float);

public:
    void OnDead(bool byGun) override;

protected:
    void InitAirPlane() override;
    void SetState() override;
    void StateAction() override;

    Vec3 StartLandPos() const override;
    void OnArrived() override;
    void OnSpawmBotDone() override;
    void LeanIntoClimb() override { hover.HoverX(*rotaBody, 0.01f, 20); }
    void OnClimbedOut() override;

private:
    Cargo::Entries Load();  // answers the soldiers
    void SetDoors(bool open);
    bool Hovers() const { return !IsDead() && delivery->stage == Stage::ToWaitDropSoldier; }
    void FaceTarget();
    Routine SpawmBotDoor();
    Routine OpenFire(Rider gunner);
    void DropBomb();

    struct Life {
        Ref<BotSpawnConfig> bombID, botDoor;
        std::optional<Rider> gunner;
        float timeCount = 0;  // seconds of its hover
        bool AttackRocketed = false;
    };
    PerLife<Life> life_{this};
};

class SH60SeahawkEffect : public AircraftEffect {
    COMPONENT(SH60SeahawkEffect, AircraftEffect);
};

}
