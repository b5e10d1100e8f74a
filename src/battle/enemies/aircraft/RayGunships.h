#pragma once
#include "battle/enemies/aircraft/HelicopterMoveBase.h"

// Helicopters whose bullets are rays: they hit the player once a burst, and his friends whenever they meet
// them.
namespace game {

class RayGun : public UnitPart {
    COMPONENT(RayGun, UnitPart);
    OPTIONAL_FIELD(bulletHitEffect, Ref<SceneObject>);
    FIELD_WITH(layerHit, 1 << Layers::Default | 1 << Layers::RemotePlayer | 1 << Layers::LocalPlayer, int);

protected:
    // Fires along the muzzle's own way, unless it aims.
    Routine BulletsHit(Ref<SceneObject> muzzle, float burstTime, float attackRate, bool aims);
};

class HeliShoot : public RayGun {
    COMPONENT(HeliShoot, RayGun);
    FIELD(muzzle, Ref<SceneObject>);
    OPTIONAL_FIELD(runSignal, Ref<SceneObject>);

public:
    bool isReadySuicide = false;  // a burst is about to begin

    Routine AttackProcess(float attackRate);
};

// Makes gun runs at the player from far out. Badly hurt, it turns on him and rams.
class HeliMove : public HelicopterMoveBase {
    COMPONENT(HeliMove, HelicopterMoveBase);
    FIELD(heliShoot, Ref<HeliShoot>);
    OPTIONAL_FIELD(ramSignal, Ref<SceneObject>);
    FIELD_WITH(angleBodyOnMove, 20, float);    // degrees of pitch for a metre a frame
    FIELD_WITH(veticalAngleSpeed, 10, float);  // degrees a second of that
    FIELD_WITH(horizonAngleSpeed, 50, float);  // and of its turns
    FIELD_WITH(attackSpeedUp, 0.05f, float);   // each frame of a run
    FIELD_WITH(attackHightUp, 0.001f, float);
    FIELD_WITH(attackDistance, 80, float);
    FIELD_WITH(attackHight, 5, float);
    FIELD_WITH(attackAngle, 35, float);  // of its body in a run
    FIELD(onSuicide, bool);
    FIELD_WITH(distanceSuicide, 100, float);  // metres from which it wants to begin its ram
    FIELD_WITH(horizonAngleSpeedAddOnSuicide, 20, float);
    // Where runs begin: degrees from the world's x axis towards its z axis, and metres.
    FIELD_WITH(minAngle, 45, float);
    FIELD_WITH(maxAngle, 135, float);
    FIELD_WITH(startPosDistance, 150, float);
    FIELD_WITH(startPosHight, 20, float);

public:
    void onActivated() override;
    bool HasRammed() const { return life_->deadBecauseSuicide; }

protected:
    void InitAirPlane() override { life_->startPos = object()->position(); }
    void SetState() override;
    void StateAction() override;
    void Dive() override;

private:
    enum class HeliState { MoveToPlayer, AttackTarget, MoveBackStartPos, StretchDistance, OnSuicide };
    Routine Attack();
    void CheckHp(int health);
    void Steer(Vec3 to, float climb, float pitch);

    struct Life {
        HeliState heliState = HeliState::MoveToPlayer;
        Vec3 startPos{0};
        float HightAddOnAttack = -0.2f;
        bool deadBecauseSuicide = false;
    };
    PerLife<Life> life_{this};
};

// Whatever kills it, it falls. Only one that has rammed blows up, and that where it comes down.
class HeliMoveEffect : public AircraftEffect {
    COMPONENT(HeliMoveEffect, AircraftEffect);

public:
    void OnDead(bool dead) override;
    void HeliExplosion(Vec3 position) override;
};

// The door guns of the next one.
class HeliSHShoot : public RayGun {
    COMPONENT(HeliSHShoot, RayGun);
    FIELD(muzzleLeft, Ref<SceneObject>);
    FIELD(muzzleRight, Ref<SceneObject>);

public:
    Routine OnAttackAction(bool isLeft, float attackRate);
};

// Flies to the player's side, circles him with its flank towards him while it fires, and draws off again.
class HeliSHMove : public HelicopterMoveBase {
    COMPONENT(HeliSHMove, HelicopterMoveBase);
    FIELD(gun, Ref<HeliSHShoot>);
    FIELD_WITH(horizonAngleSpeed, 50, float);  // degrees a second
    FIELD_WITH(attackDistance, 80, float);
    FIELD_WITH(attackHight, 5, float);
    FIELD_WITH(attackDuration, 6, float);  // seconds of its circle
    FIELD_WITH(attackRate, 0.2f, float);   // seconds between rays
    FIELD_WITH(startPosDistance, 150, float);
    FIELD_WITH(startPosHight, 20, float);

protected:
    void InitAirPlane() override { FlyToFlank(); }
    void SetState() override;
    void StateAction() override;

private:
    enum class HeliSHState { MoveToPlayer, Attack, MoveToStartPos };
    void FlyToFlank();
    void ChangeToAttackDestination();
    void Circle();

    struct Life {
        HeliSHState heliSHState = HeliSHState::MoveToPlayer;
        float attackEnds = 0;
        float way = 1;       // 1: clockwise, with the player on its right
        float addZrota = 0;  // degrees of roll
    };
    PerLife<Life> life_{this};
};

}
