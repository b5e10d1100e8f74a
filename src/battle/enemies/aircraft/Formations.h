#pragma once
#include "battle/enemies/aircraft/CircuitPlanes.h"
#include "battle/enemies/shared/Group.h"

namespace engine {
class Animator;
class SoundSource;
}

// Leaders without a body, who bring planes as their cargo.
namespace game {

struct Planes {
    Group group;
};

// Flies the attack circuit with its planes around it, and closes their ranks after each loss.
class AircraftGroupMove : public AttackCircuitMove {
    COMPONENT(AircraftGroupMove, AttackCircuitMove);

public:
    static Vec3 SpawmAirplanes(int total, int index);  // a place in the formation

    void SetAttackGun() override;
    void SetAttackBazoka() override;

protected:
    void InitAirPlane() override;
    void StateAction() override;
    Posture PostureOfLeg() const override;

private:
    void OnchildDead(bool dead);
    void OnLeaderDead(bool dead);

    PerLife<Planes> planes_{this};
};

// A fixed circuit around the turret: over it for the drop, round, and at it with the nose on the player.
class PlaneMoveController : public UnitPart {
    COMPONENT(PlaneMoveController, UnitPart);
    FIELD_WITH(speedFly, 30, float);  // metres a second

public:
    enum class GetCurrentPos { AttackPos1, AttackPos2, BehindPos1, BehindPos2, FakePos, DropPos, FirePos };

    void onActivated() override;
    void onFrame() override;

protected:
    virtual void LayOutCircuit();
    Vec3 PointAt(float angle, float height, float distance) const;

    struct Circuit {
        Ref<SceneObject> turretTrans;  // null until it is laid out
        Vec3 attackPoint1{0}, attackPoint2{0}, behindPos1{0}, behindPos2{0}, fakePoint{0}, dropPos{0},
            firePos{0};
        Vec3 curPos{0};  // what it banks towards
        GetCurrentPos currentPos = GetCurrentPos::FakePos;
        float speed = 0;
        bool isShoot = false;  // it has lined up
    };
    PerLife<Circuit> circuit_{this};

private:
    void FlyTo(Vec3 point, GetCurrentPos next);
    void AttackPass();
    void Advance();
};

// Hangs up to six torpedo planes below its unit.
class SwordfishFlyAsGroup : public UnitPart {
    COMPONENT(SwordfishFlyAsGroup, UnitPart);

public:
    static Vec3 posBotSpawn(int total, int index);

    void InitPlane();
    List<Ref<BotNetwork>> Living() const { return planes_->group.Living(); }

private:
    PerLife<Planes> planes_{this};
};

// Flies them as one: a drop and a strafing run each time round. It leaves with its last plane, and is no
// kill.
class SwordFishBehaviour : public PlaneMoveController {
    COMPONENT(SwordFishBehaviour, PlaneMoveController);
    FIELD(flight, Ref<SwordfishFlyAsGroup>);

public:
    void onFrame() override;

protected:
    void LayOutCircuit() override;

private:
    void ForEachPlane(const Action<void(SwordfishMove&)>& order) const;
    void DropBoom();
    void ShootBullet();
    void EndShooting() { life_->Shoot = true; }
    void CheckMasterMind(bool dead);

    struct Life {
        bool isDropBoom = false, Shoot = false;
        float bursts = 0;  // that each plane has yet to fire
    };
    PerLife<Life> life_{this};
};

// Sends biplanes in from left and right in turn, and a dive bomber down the middle; then it is gone.
class FokkerDVII_Group : public UnitPart {
    COMPONENT(FokkerDVII_Group, UnitPart);

public:
    void onActivated() override;

private:
    void Launch();
};

// Its first plane works from one side, all others from the other. It ends with the last of them.
class ZirkurRosariusGroup : public UnitPart {
    COMPONENT(ZirkurRosariusGroup, UnitPart);

public:
    void onActivated() override;

private:
    void Launch();
    void OnPlaneDead(bool dead);

    PerLife<Planes> planes_{this};
};

// ---- not used by the game

// Tells a plane's clips of each shot and of its death.
class PlaneAnimatorController : public UnitPart {
    COMPONENT(PlaneAnimatorController, UnitPart);
    OPTIONAL_FIELD(animator, Ref<Animator>);
    OPTIONAL_FIELD(planeAudio, Ref<SoundSource>);  // its engine

public:
    void onActivated() override;

private:
    void OnFire();
    void OnDead(bool dead) { startRoutine(ShowDeath(dead)); }
    Routine ShowDeath(bool dead);
};

}
