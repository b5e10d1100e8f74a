#pragma once
#include "battle/enemies/aircraft/HelicopterMoveBase.h"
#include "battle/enemies/shared/Cargo.h"

namespace game {

ENUM(ParachuteLoad, int32_t, Soldier, Drum, SoldierVetical);

// The cargo of an aircraft, of which each item is a parachute and then those who each get one. Soldiers land
// at the map's airline houses, drums at those for dropped things. Whoever is still aboard when it dies counts
// as the player's kill.
class ParatrooperDrop : public UnitPart {
    COMPONENT(ParatrooperDrop, UnitPart);
    FIELD(spawnType, ParachuteLoad);
    FIELD(spawmPos, Ref<SceneObject>);
    FIELD_WITH(spawnDelay, 1, float);  // seconds between two
    FIELD_WITH(groundMask, 1 << Layers::Default, int);

public:
    void Start() { startRoutine(StartSpawnBot()); }

    void onActivated() override;

private:
    void GetBotIDsSpawm();
    std::vector<Vec3> GetSoldierLandPos(int count) const;
    Routine StartSpawnBot();
    void KillBotNotSpawm(bool dead);

    Ref<BotSpawnConfig> parachute_;
    Cargo::Entries listBotID_;
};

// Flies straight over the player with soldiers, or along the x axis with drums; drops them on the way, and
// is gone. Its record's distanceFindPoint tells from how far off, along the ground.
class Aircraft1CMove : public AirPlaneMoveBase {
    COMPONENT(Aircraft1CMove, AirPlaneMoveBase);
    FIELD(drop, Ref<ParatrooperDrop>);
    FIELD_WITH(spawmParachuteDis, 80, float);  // metres, if its record has none
    FIELD_WITH(disableTime, 15, float);        // seconds

public:
    void onActivated() override;

protected:
    void InitAirPlane() override;
    void SetState() override {}
    void StateAction() override { Move(Forward); }
    void Dive() override;

private:
    Routine CheckSpawmBot();
};

class Aircraft1CEffect : public AircraftEffect {
    COMPONENT(Aircraft1CEffect, AircraftEffect);

public:
    void OnGetEffect(EffectType, Ref<Object>) override {
    }  // it is too big to be shocked, frozen or set alight
};

// Hovers for a burst and two rockets, and charges the player with its other gun. On its first way back it
// drops its soldiers, and covers them from far out with four rockets.
class VornK29Move_script : public HelicopterMoveBase {
    COMPONENT(VornK29Move_script, HelicopterMoveBase);
    FIELD(drop, Ref<ParatrooperDrop>);
    FIELD(muzzleMG2efect, Ref<SceneObject>);  // fires from the hover; the nose gun in the charge

public:
    VornK29Move_script() { moveSpeed = 45; }
    void OnDead(bool byGun) override;

protected:
    void InitAirPlane() override;
    void SetState() override;
    void StateAction() override;
    void Dive() override;

private:
    enum class State {
        OnAttackPos,
        ToTarget,
        OnBehindAttackPos,
        OnChangeDirPos,
        OnBombAttackPos,
        OnSupportOutPos,
        Supporting
    };

    void Go(AirPlanePosType to, Side side, State next);
    void GoToTarget(State next);
    static void LogWay(std::string_view destination, bool isLeft);
    void Cruise(Posture posture);
    void Brake();
    void Support();
    void AimAndAttack(float turnSpeed, int rockets);
    void Charge();
    Routine StartAttackMg1();
    Routine StartAttackMg2();
    Routine RocketAttack(int numberRocketFireOnceTime);

    struct Life {
        State currentState = State::OnAttackPos;
        bool DropSoilder = false;
        bool attackedMg1 = false, attackedMg2 = false;  // in this charge, and in this hover
    };
    PerLife<Life> life_{this};
};

// It smokes when it is badly hurt, but never burns down by itself.
class Ka29Effect : public AircraftEffect {
    COMPONENT(Ka29Effect, AircraftEffect);

public:
    Ka29Effect() { autoExplosion = false; }
};

}
