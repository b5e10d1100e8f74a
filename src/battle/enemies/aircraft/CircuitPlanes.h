#pragma once
#include "battle/enemies/aircraft/AirPlaneMoveBase.h"

namespace engine {
class TrailRenderer;
}

namespace game {

// The circuit of the attack planes: out to the side, round to the front, a run at the player with guns or
// with a bomb, and away behind him.
class AttackCircuitMove : public AirPlaneMoveBase {
    COMPONENT(AttackCircuitMove, AirPlaneMoveBase);
    OPTIONAL_FIELD(runSignal, Ref<SceneObject>);  // shown, and heard, during a run
    // Metres from the end of a run at which it attacks; 30 nearer it turns away.
    FIELD_WITH(disStartGunAttack, 80, float);
    FIELD_WITH(dropBombDis, 75, float);
    FIELD_WITH(attackBombHight, 15, float);  // above the player

public:
    virtual void SetAttackGun() = 0;
    virtual void SetAttackBazoka() = 0;
    void OnDead(bool byGun) override;

protected:
    enum class State {
        ToBeginPos,
        ToBehindMountain,
        ToBehindAfterAttack,
        ToGunAttackPos,
        AroundPos,
        ToTarget,
        ToDropBomb,
        OnGroup
    };

    void InitAirPlane() override;
    void SetState() override;
    void StateAction() override;

    virtual bool ChoosesGuns() const;
    virtual void StartRun(bool guns);
    virtual void Run(bool guns);
    virtual void Rearm() {}
    virtual Posture PostureOfLeg() const;
    void TurnAway(Side side);

    struct Life {
        State currentState = State::ToBeginPos;
        bool attackOnCurrentTurn = false;
    };
    PerLife<Life> life_{this};
};

// Strafes, or opens its doors and drops a torpedo. In a group it only does as its leader says.
class AircraftTBFMove : public AttackCircuitMove {
    COMPONENT(AircraftTBFMove, AttackCircuitMove);
    FIELD(muzzle, Ref<SceneObject>);
    OPTIONAL_FIELD(bombStartPos, Ref<SceneObject>);  // also the bomb that the player sees hanging there
    OPTIONAL_FIELD(bombSource, Ref<SceneObject>);    // pooled templates
    OPTIONAL_FIELD(bulletHitEffect, Ref<SceneObject>);
    OPTIONAL_FIELD(doorDropBombL, Ref<SceneObject>);
    OPTIONAL_FIELD(doorDropBombR, Ref<SceneObject>);
    FIELD_WITH(doorAngle, 75, float);
    FIELD_WITH(doorOpenTime, 2, float);  // seconds

public:
    void SetAirPlaneOnGroup(Vec3 localPos);
    void SetAttackGun() override;
    void SetAttackBazoka() override;

protected:
    void StartRun(bool guns) override;
    void Rearm() override { Show(bombStartPos); }
    void SetDoorDropBomb(bool open);
};

class AircraftTBFEffect : public AircraftEffect {
    COMPONENT(AircraftTBFEffect, AircraftEffect);
};

class SwordfishMove : public AircraftTBFMove {
    COMPONENT(SwordfishMove, AircraftTBFMove);

public:
    // Each call takes it a little of the way.
    void RotateOnZ(const SceneObject& flight, Vec3 point);
    void ReBalanceRotation() { RollTowards(0); }

private:
    void RollTowards(float degrees);
};

class SwordfishEffect : public AircraftEffect {
    COMPONENT(SwordfishEffect, AircraftEffect);
};

// Strafes on every pass.
class BF109zMove : public AircraftTBFMove {
    COMPONENT(BF109zMove, AircraftTBFMove);

protected:
    bool ChoosesGuns() const override { return true; }
};

class BF109zEffect : public AircraftEffect {
    COMPONENT(BF109zEffect, AircraftEffect);
};

// The smoke that a plane draws behind it: longer during a run, shorter after it.
void GrowTrails(const List<Ref<TrailRenderer>>& trails, float seconds);

// A jet whose gun run also lets two bombs go: one on the way in, one as it turns away.
class AircraftMe262Move : public AircraftTBFMove {
    COMPONENT(AircraftMe262Move, AircraftTBFMove);
    FIELD_WITH(smokeTrails, List<Ref<TrailRenderer>>::empty(), List<Ref<TrailRenderer>>);

public:
    void onActivated() override;

protected:
    void StateAction() override;
    void StartRun(bool guns) override;
    void Run(bool guns) override;
    void SetTempRotaSpeed(float campAngle, float addedSpeed) override;
    Posture PostureOfLeg() const override;

private:
    bool bomDropOncurrentTurn_ = false;
};

class Aircraft_Me262Effect : public AircraftEffect {
    COMPONENT(Aircraft_Me262Effect, AircraftEffect);
};

}
