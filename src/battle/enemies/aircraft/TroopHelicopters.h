#pragma once
#include "battle/enemies/aircraft/AirPlaneMoveBase.h"
#include "battle/enemies/aircraft/Ropes.h"
#include "battle/enemies/shared/Troops.h"
#include "engine/motion/MotionClip.h"

namespace game {

// Brings its cargo to its house's attack point, hovers there until all are down, and climbs away. Those
// aboard die with it, and count as the player's kills.
class TroopHelicopter : public HelicopterMoveBase {
    COMPONENT(TroopHelicopter, HelicopterMoveBase);
    FIELD_WITH(dropSoldierHight, 10, float);  // metres above the ground at which it hovers
    OPTIONAL_FIELD(floatBody, Ref<BellUHFloatBody>);
    OPTIONAL_FIELD(ropeFastSlide, Ref<RopeFastSlide>);
    OPTIONAL_FIELD(ridingClips, Ref<ClipSet>);
    FIELD_WITH(spawnDelay, 1, float);      // seconds between two on the rope
    FIELD_WITH(fastSpawmBot, true, bool);  // else each waits until the one before him is down

public:
    void OnDead(bool byGun) override;

protected:
    enum class Stage {
        ToStartLandPos,
        ToDropSoldierPos,
        ToWaitDropSoldier,
        ToFlyUpPos,
        ToAffterFlyUp,
        ToMoveOutPos,
        Fighting
    };

    void InitAirPlane() override;
    void SetState() override;
    void StateAction() override;

    virtual void Load() {}  // takes from listBotID what it needs before it sets out
    virtual Routine Unload();
    virtual void ClimbAway();
    virtual void ClimbedOut() { Leave(); }
    void Leave();

    struct Delivery {
        Stage stage = Stage::ToStartLandPos;
        Cargo::Entries listBotID;  // not yet spawned; null before its set-up
        Riders aboard;
        Vec3 DropSoldierPos{0};
        float flyUpHight = 0, flyUpValue = 1;
    };
    PerLife<Delivery> delivery{this};

private:
    void GetDropSoilderPos();
    void Settle();
    Routine Hover();
    Routine Slide(Rider rider);
};

// One that stays after its delivery, unless its record has no damage: it passes the player with a door gun,
// or brakes in front of him for its nose gun or its rockets, by the chances of its FireStyle.
class ArmedTroopHelicopter : public TroopHelicopter {
    COMPONENT(ArmedTroopHelicopter, TroopHelicopter);
    FIELD(muzzleMachineGun, Ref<SceneObject>);
    FIELD(HumanGunL, Ref<SceneObject>);
    FIELD(HumanGunR, Ref<SceneObject>);
    FIELD(muzzleHumanGunL, Ref<SceneObject>);
    FIELD(muzzleHumanGunR, Ref<SceneObject>);
    FIELD(muzzleRockets, List<Ref<SceneObject>>);
    OPTIONAL_FIELD(runSignal, Ref<SceneObject>);
    OPTIONAL_FIELD(bulletHitEffect, Ref<SceneObject>);
    OPTIONAL_FIELD(rocketSource, Ref<SceneObject>);
    FIELD_WITH(numberRockerFireOnceTime, 2, int);
    FIELD_WITH(RockerFireRate, 0.5f, float);               // seconds between them
    FIELD_WITH(attackIdleTime, 1, float);                  // seconds of the nose gun
    FIELD_WITH(attackDistance, 75, float);                 // metres
    FIELD_WITH(AttackTypeRate, Vec2(0.33f, 0.66f), Vec2);  // a draw below x is a pass, below y the nose gun

public:
    void OnDead(bool byGun) override;

protected:
    void InitAirPlane() override;
    void SetState() override;
    void StateAction() override;
    void ClimbedOut() override;

private:
    enum class State {
        ToLeftRightFromFrontPos,
        ToBehindPos,
        ToLeftRightFromBackPos,
        ToAttackMovePos,
        ToStartAttackMove,
        ToStartAttackIdle,
        ToAttackIdlePos,
        Firing
    };
    void ChooseAttack();
    Routine StartAttackMove();
    Routine StartAttackIdle();

    struct Life {
        State currentState = State::ToBehindPos;
        float currentAttackType = 0;
        Ref<SceneObject> doorGun;  // that of this pass
    };
    PerLife<Life> life_{this};
};

// Its soldiers come down a rope.
class BellUHMove : public ArmedTroopHelicopter {
    COMPONENT(BellUHMove, ArmedTroopHelicopter);
};

class BellUHEffect : public AircraftEffect {
    COMPONENT(BellUHEffect, AircraftEffect);
};

// Its soldiers sit outside, where they can be shot, and jump off just above the ground.
class MH6Move : public ArmedTroopHelicopter {
    COMPONENT(MH6Move, ArmedTroopHelicopter);
    FIELD(BotStartPos, List<Ref<SceneObject>>);

protected:
    void Load() override;
    void SetState() override;
    Routine Unload() override;

private:
    Routine JumpOut(Rider rider);
};

class MH6Effect : public AircraftEffect {
    COMPONENT(MH6Effect, AircraftEffect);

public:
    MH6Effect() { alwaysExplodes = true; }
};

// Covers its rope with a door gunner and rockets, and leaves over the player's head with a bomb. Cargo that
// is a DoorRider is its gunner, and a RocketMove its bomb.
class SH60SeahawkMove : public TroopHelicopter {
    COMPONENT(SH60SeahawkMove, TroopHelicopter);
    FIELD(BombDropPos, Ref<SceneObject>);
    FIELD(rocketPos, List<Ref<SceneObject>>);
    FIELD(LeftDoor, Ref<SceneObject>);
    FIELD(RightDoor, Ref<SceneObject>);
    FIELD(BotDoorPos, Ref<SceneObject>);
    OPTIONAL_FIELD(rocketSource, Ref<SceneObject>);
    FIELD_WITH(dropBombDistance, 20, float);  // metres from the player, along the ground
    FIELD_WITH(bombSpeed, 40, float);         // metres a second
    FIELD_WITH(RockerFireRate, 0.5f, float);

public:
    void OnDead(bool byGun) override;

protected:
    void Load() override;
    void SetState() override;
    Routine Unload() override;
    void ClimbAway() override;

private:
    void SetDoors(bool open);
    Routine Cover();
    void DropBomb();

    struct Life {
        Ref<BotSpawnConfig> bombID, botDoor;
        std::optional<Rider> gunner;
    };
    PerLife<Life> life_{this};
};

class SH60SeahawkEffect : public AircraftEffect {
    COMPONENT(SH60SeahawkEffect, AircraftEffect);
};

}
