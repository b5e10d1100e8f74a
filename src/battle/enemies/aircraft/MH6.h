#pragma once
#include "battle/enemies/aircraft/TroopHelicopter.h"
#include "battle/enemies/infantry/HumanIKController.h"
#include "battle/enemies/infantry/Riders.h"
#include "battle/enemies/shared/CalculMoveSpeed.h"

namespace game {

// A gunner in a helicopter's door. He is a part of it, not a unit.
class MH6GunSoilderIK : public HumanIKController {
    COMPONENT(MH6GunSoilderIK, HumanIKController);
    FIELD(muzzle, Ref<SceneObject>);

public:
    void SetLootAt(bool isPlayer);
    void TurnOnMuzzle(bool isOn) { muzzle->setActive(isOn); }

    void onFrame() override;
};

// Its soldiers sit outside, where they can be shot, and jump off as it touches down. Then it circles: a pass
// with a door gunner, or a halt before the player for its nose gun or its rockets.
class MH6Move : public TroopHelicopter {
    COMPONENT(MH6Move, TroopHelicopter);
    FIELD(humanGunL, Ref<MH6GunSoilderIK>);
    FIELD(humanGunR, Ref<MH6GunSoilderIK>);
    FIELD(BotStartPos, Riders::Seats);
    OPTIONAL_FIELD(mH6Controller, Ref<ClipSet>);
    OPTIONAL_FIELD(thrownController, Ref<ClipSet>);  // of those whom its explosion throws off
    FIELD(AddRotaOnLand, Curve);              // degrees that its nose rises, over the seconds of its landing
    FIELD_WITH(soldierDropSpeed, 15, float);  // metres a second of one who falls off
    FIELD_WITH(speedUpOnDrop, 4, float);

public:
    void OnDead(bool byGun) override;

    void onDeactivated() override;

protected:
    void InitAirPlane() override;
    void SetState() override;
    void StateAction() override;

private:
    enum class State {
        ToMoveInPos1,
        ToMoveInPos2,
        ToStartLandPos,
        ToDropSoldierPos,
        ToFlyUpPos,
        ToAffterFlyUp,
        ToLeftRightFromFrontPos,
        ToBehindPos,
        ToLeftRightFromBackPos,
        ToAttackMovePos,  // to the beginning of a pass, and the pass
        ToStartAttackMove,
        ToMoveOut1,  // the two legs of a loop
        ToMoveOut2,
        ToStartAttackIdle,
        ToAttackIdlePos,
        ToMoveOutMap
    };

    void Go(AirPlanePosType to, Side side, State next);

    // ---- the landing
    void GetDropSoilderPos();
    void MoveIn(float share, float height, State next);
    void Descend();
    void Land();
    void Flare();
    void WaitDropSoldier();

    // ---- its soldiers
    void SpawmBot(const Cargo::Entries& soldiers);
    void CheckAllBotKilled();
    void BotJumpOut();
    Routine JumpOutOldBot(Rider rider);
    void CleanListBot() { life_->riders.list.clear(); }
    void ThrowOff(const Rider& rider) const;

    // ---- the fight
    void Circle();
    void ChooseAttack();
    Routine StartAttackMove();
    Routine StartAttackIdle();

    struct Life {
        State currentState = State::ToMoveInPos1;
        Vec3 DropSoldierPos{0}, startLandPos{0};
        CalculMoveSpeed calculMoveSpeed;
        float landingTime = 0;  // seconds
        float stopSpeed = 0;    // that it loses each second, when there is nobody left to land
        bool WaitDropSoldierBehind = true;

        Riders riders;
        bool isLoaded = false, watchesSeats = false, botJumpOuted = false;

        bool InLeft = false;  // the left gunner fires in its passes
        float currentAttackType = 0;
        bool attacked = false;  // in this run at the player
    };
    PerLife<Life> life_{this};
};

class MH6Effect : public AircraftEffect {
    COMPONENT(MH6Effect, AircraftEffect);

public:
    MH6Effect() { alwaysExplodes = true; }
};

}
