#pragma once
#include "battle/enemies/aircraft/AirPlaneMoveBase.h"
#include "battle/enemies/shared/Attacks.h"

namespace game {

class AirPlaneShoot;

// Flies at the player, fires one aimed shot when it is steady and near, and breaks away to the other side.
// Badly hurt it comes back from nearer points and no longer pulls up, until it rams him or its time is over.
class AirPlaneMove : public AirPlaneMoveBase {
    COMPONENT(AirPlaneMove, AirPlaneMoveBase);
    FIELD(planeShoot, Ref<AirPlaneShoot>);
    OPTIONAL_FIELD(runSignal, Ref<SceneObject>);        // shown, and heard, once it means to ram
    OPTIONAL_FIELD(explosionObject, Ref<SceneObject>);  // pooled templates: of its ram
    OPTIONAL_FIELD(FireAirPlane, Ref<SceneObject>);     // and in which its wreck begins to burn
    FIELD_WITH(distanceAttack, 50, float);              // metres along the ground
    FIELD_WITH(heightFlyUp, 10, float);  // it climbs below this height, and nearer than the next
    FIELD_WITH(distanceFlyUp, 30, float);
    FIELD_WITH(addHight, 20, float);
    FIELD_WITH(maxHoverCount, 5, int);  // frames of steady flight before a shot
    FIELD_WITH(multipleRotaSpeedOnSuicide, 2.3f, float);
    // Where a run begins, from the player.
    FIELD_WITH(attackAngle, Vec2(-60, 60), Vec2);
    FIELD_WITH(map3AttackAngle, Vec2(-30, 30), Vec2);  // the third map is narrow
    FIELD_WITH(startPosDistance, 125, float);
    FIELD_WITH(startPosMinHight, 5, float);
    FIELD_WITH(startPosMaxHight, 10, float);
    FIELD_WITH(timeMoveToStartPosAfterAttack, 1.5f, float);

public:
    AirPlaneMove() { TurnTiltForce = 15; }

    bool IsAttack() const { return life_->isAttack && !IsDead(); }
    void OnAttack();
    void ReCaculatorStartPos();
    void OnDead(bool byGun) override;

protected:
    void InitAirPlane() override;
    void SetState() override {}
    void StateAction() override;

private:
    Vec3 WayToTarget();
    Vec3 WayToStart();
    void HeadForStart();
    void HeadForTarget(float turnFactor);
    bool IsSteady();
    bool ProcessSuicide();
    void GiveOut();

    struct Life {
        Vec3 startPos{0};
        float AngleStartPos = 0, oldHeading = 0, oldTurn = 0;
        float oldBodyRota = 0, savehoverValue = 0, hTiltZ = 0;  // its bank
        int hoverEqualTimeCount = 0;
        bool isMoveToTarget = true, isTooCloseTarger = false, isClimbing = false, isSuicide = false,
             isAttack = false;
    };
    PerLife<Life> life_{this};
};

// Whatever kills it, a burning wreck falls.
class AirPlaneMoveEffect : public AircraftEffect {
    COMPONENT(AirPlaneMoveEffect, AircraftEffect);

protected:
    void botDieByGun() override { BreakUp(); }
    void botDieByRocket() override { BreakUp(); }
};

class AirPlaneShoot : public UnitPart {
    COMPONENT(AirPlaneShoot, UnitPart);
    FIELD(planeMove, Ref<AirPlaneMove>);
    FIELD(shootMuzzle, Ref<SceneObject>);
    FIELD(ShotBulletEffect, Ref<SceneObject>);
    OPTIONAL_FIELD(bulletHitEffect, Ref<SceneObject>);  // a pooled template

public:
    void onFrame() override;

private:
    Routine Attack();

    struct Life {
        bool readyAttack = true;
    };
    PerLife<Life> life_{this};
};

}
