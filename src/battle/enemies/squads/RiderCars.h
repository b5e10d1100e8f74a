#pragma once
#include "battle/enemies/squads/SkiddingCar.h"
#include "battle/enemies/vehicles/TroopSpawners.h"

// Two armoured cars out of whose wrecks a man with rockets fights on.
namespace game {

class BlownOffPiece;
class BlueOnATVMove;

// A scout with a light and a heavy gun. From half its health on it no longer stops, but spins round and fires
// without end. Its cargo: the rider, and the shields that stand up around its wreck.
class Xe_SDHFZ222Move : public SkiddingCar {
    COMPONENT(Xe_SDHFZ222Move, SkiddingCar);
    FIELD(muzzleBigGun, Ref<SceneObject>);
    FIELD(listWeakPointBreak, List<Ref<BlownOffPiece>>);  // in the order of its weak points
    OPTIONAL_FIELD(BrakeStep2, Ref<SceneObject>);         // of its wreck; gone when the shields stand up
    FIELD(explosionWeakPoint, Ref<SceneObject>);          // pooled
    FIELD(FragmentShields, List<Ref<SceneObject>>);       // where they stand up
    FIELD_WITH(attackTime, 5, float);                     // of the attack clock, which runs at double speed
    FIELD_WITH(attackRate, 0.5f, float);

public:
    Xe_SDHFZ222Move() { maxTurnAroundSpeed = 90; }
    void OnDead(bool byGun) override;

    void onActivated() override;

protected:
    void OnBotStoped() override;

private:
    Routine SpinAndGoOn();
    void OnRotaDone();
    void OnWeakPointOff(Ref<SceneObject> broken);
    Routine SpawmFragmentShields(std::optional<Rider> rider);

    struct Life {
        float hpOfCurrentTurn = 1;  // share of its health at the last stop
        float countTimeAttack = 0;
        int countAttack = 0;
    };
    PerLife<Life> life_{this};
};

class Xe_SDHFZ222Effect : public CarEffectBase {
    COMPONENT(Xe_SDHFZ222Effect, CarEffectBase);
    FIELD(moveScript, Ref<Xe_SDHFZ222Move>);

public:
    void CheckHp() override;
};

// On a soldier for as long as he sits on the armoured truck: killed there, he is thrown off.
class OnBotSitOnATVDead : public UnitPart {
    COMPONENT(OnBotSitOnATVDead, UnitPart);

public:
    void Setup(const Ref<BotNetwork>& soldier);
    void RemoveComponentDelay(float delay) { callLater({this, &Self::RemoveComponent}, delay); }
    void RemoveComponent();

    void onDeactivated() override;

private:
    void OnBotDead(bool isDead);
};

// The soldiers on the back of the armoured truck: seated in order, and off in two goes.
class OshkoshMATVSpawmBot : public SpawmBotIdleOnVehicle {
    COMPONENT(OshkoshMATVSpawmBot, SpawmBotIdleOnVehicle);
    OPTIONAL_FIELD(overrideController1, Ref<ClipSet>);  // how the third and later ones sit

public:
    void BotJumpOut(Action<void()> done = nullptr) override { startRoutine(JumpOut(std::move(done))); }

protected:
    void SpawmBot() override;

private:
    Routine JumpOut(Action<void()> done);
};

// An armoured truck whose body takes a tenth of all damage until its weak point is gone. Men fire from its
// doors when it passes the player, and its turret at each stop; at half health the doors come off and both
// hit harder. Its first cargo is the door gunner and the rider, its second the soldiers on its back.
class OshkoshMATVMove : public SkiddingCar {
    COMPONENT(OshkoshMATVMove, SkiddingCar);
    FIELD(gunMuzzleLowHP, Ref<SceneObject>);
    FIELD(DoorTrans, List<Ref<SceneObject>>);     // right, left
    FIELD(BotsInCarPos, List<Ref<SceneObject>>);  // likewise
    FIELD(spawmBotIdleOnVehicle, Ref<OshkoshMATVSpawmBot>);
    OPTIONAL_FIELD(weakPointBreak, Ref<SceneObject>);
    FIELD(DoorAnim, List<Ref<BlownOffPiece>>);          // the doors as they fly off
    OPTIONAL_FIELD(explosionSource, Ref<SceneObject>);  // pooled
    FIELD(headUpBody, Ref<SceneObject>);                // rears when the truck sets off straight ahead
    FIELD(HeadUpOnMove, Curve);                         // degrees over seconds
    FIELD_WITH(timeAttackGun, 5, float);                // seconds on its mark at each stop

public:
    OshkoshMATVMove() { distanceCheckNearDestination = 10; }
    void BreakDoorOnLowHeal();
    void SetBotMove(std::optional<Vec3> to = {}) override;
    void OnDead(bool byGun) override;

    void onActivated() override;

protected:
    void InitVehical() override;
    void OnBotStoped() override;
    void StartRotaOnMove() override;
    void Steer() override;

private:
    Routine SkidAndUnload();
    Routine LeaveStop(std::optional<Vec3> to);
    void ActionOnStop();
    void HeadUp();
    void SpawmBlue();
    Ref<BlueOnATVMove> Gunner(int side) const;
    void WatchDoors();
    void CheckAngleAndFireRocket();
    Routine SetBotDoorFire(int side);
    void OnRotaDone();
    void OnWeakPointBreak(Ref<SceneObject>);
    Routine MoveRamboOnMap(std::optional<Rider> rider);

    struct Life {
        bool SpawmBotOnTrunk = false, isParked = false, isPhase2 = false;
        bool ReadyHeadUp = false, isHeadUp = false;
        float countTimeAttackGun = 0, CountTakeDame = 0, countTimeBlueFire = 0;
    };
    PerLife<Life> life_{this};
};

class OshkoshMATVEffect : public CarEffectBase {
    COMPONENT(OshkoshMATVEffect, CarEffectBase);
    FIELD(moveScript, Ref<OshkoshMATVMove>);
    FIELD(flareUp, Ref<SceneObject>);   // a second after its death
    FIELD(burntOut, Ref<SceneObject>);  // what the last blast leaves of its wreck

public:
    void CheckHp() override;

protected:
    void MoveScriptDead(bool byGun) override;

private:
    Routine BurnOut();
};

}
