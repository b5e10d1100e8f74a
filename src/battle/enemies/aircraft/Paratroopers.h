#pragma once
#include "battle/enemies/aircraft/AirPlaneMoveBase.h"
#include "battle/enemies/shared/Troops.h"

namespace game {

// A canopy that glides with one soldier to his landing point. It is a unit of its own: when either is shot it
// collapses, and a fall from higher than its record's dangerHight kills.
class Aircraft1CParachute : public UnitPart {
    COMPONENT(Aircraft1CParachute, UnitPart);
    FIELD(botParent, Ref<SceneObject>);
    FIELD(parachuteBody, Ref<SceneObject>);  // swings by these degrees over seconds
    FIELD(parachuteRotaX, Curve);
    FIELD(parachuteRotaZ, Curve);
    FIELD(parachuteScale, Ref<SceneObject>);  // opens by this
    FIELD(parachuteSize, Curve);
    FIELD_WITH(groundMask, 1 << Layers::Default, int);

public:
    void SetJump(const Ref<BotSpawnConfig>& soldier, Vec3 landPos);

    void onFrame() override;

private:
    void Glide();
    void Collapse();
    void Land();

    struct Life {
        std::optional<Rider> soldier;
        Vec3 landPos{0};
        float countTime = 0, speed = 0;
        bool parachuteBroken = false, isFallDead = false;
    };
    PerLife<Life> life_{this};
};

// An aircraft whose cargo is a parachute and then the soldiers who each get one. They land at the map's
// airline houses; those still aboard when it dies count as the player's kills.
class ParatrooperCarrier : public HelicopterMoveBase {
    COMPONENT(ParatrooperCarrier, HelicopterMoveBase);
    FIELD(spawmPos, Ref<SceneObject>);
    FIELD_WITH(spawnDelay, 1, float);  // seconds between two

public:
    void OnDead(bool byGun) override;

protected:
    Routine StartSpawnBot();
    bool IsEmpty() const { return load_->left && load_->left.isEmpty(); }

private:
    Cargo::Entries& Soldiers();
    std::vector<Vec3> GetSoldierLandPos(int count) const;

    struct Load {
        Ref<BotSpawnConfig> parachute;
        Cargo::Entries left;
    };
    PerLife<Load> load_{this};
};

// Flies straight over the player, drops its soldiers on the way, and is gone.
class Aircraft1CMove : public ParatrooperCarrier {
    COMPONENT(Aircraft1CMove, ParatrooperCarrier);
    FIELD_WITH(spawmParachuteDis, 80, float);  // metres from the player, along the ground
    FIELD_WITH(disableTime, 15, float);        // seconds

protected:
    void InitAirPlane() override;
    void SetState() override;
    void StateAction() override { Move(Forward); }
    void Dive() override;

private:
    struct Life {
        bool spawmBoted = false;
        float startTime = World::get().timeSinceSceneLoad();
    };
    PerLife<Life> life_{this};
};

class Aircraft1CEffect : public AircraftEffect {
    COMPONENT(Aircraft1CEffect, AircraftEffect);
};

// Drops its soldiers, and from then on hovers for a burst and two rockets and charges with its second gun.
class VornK29Move_script : public ParatrooperCarrier {
    COMPONENT(VornK29Move_script, ParatrooperCarrier);
    FIELD(muzzleMG1efect, Ref<SceneObject>);
    FIELD(muzzleMG2efect, Ref<SceneObject>);
    FIELD(rocketStartPos, List<Ref<SceneObject>>);
    OPTIONAL_FIELD(runSignal, Ref<SceneObject>);
    OPTIONAL_FIELD(rocketSource, Ref<SceneObject>);
    OPTIONAL_FIELD(bulletHitEffect, Ref<SceneObject>);

public:
    void OnDead(bool byGun) override;

protected:
    void InitAirPlane() override;
    void SetState() override;
    void StateAction() override;

private:
    enum class State {
        OnBombAttackPos,
        OnSupportOutPos,
        OnChangeDirPos,
        OnAttackPos,
        Hovering,
        ToTarget,
        OnBehindAttackPos
    };
    Routine Attack();

    struct Life {
        State currentState = State::OnBombAttackPos;
    };
    PerLife<Life> life_{this};
};

class Ka29Effect : public AircraftEffect {
    COMPONENT(Ka29Effect, AircraftEffect);
};

}
