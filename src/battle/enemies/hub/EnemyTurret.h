#pragma once
#include "config/model/Enumerations.h"
#include "engine/scene/SceneObject.h"
#include "game.h"

namespace game {

class EnemyNavMesh;
class EnemyShooter;
struct TurretAttribute;

// Aims a unit's weapon before the first shot of an attack: the hull if need be, then yaw, then pitch. It
// takes the place of the shooter's way out of cover.
class EnemyTurret : public Component {
    COMPONENT(EnemyTurret, Component);
    FIELD_WITH(gunFollow, FollowType::Right, FollowType);  // the axis of the gun that points at the target
    FIELD(offsetY, int);                                   // degrees added to the yaw
    OPTIONAL_FIELD(yawSegment, Ref<SceneObject>);
    OPTIONAL_FIELD(pitchSegment, Ref<SceneObject>);
    OPTIONAL_FIELD(gunZ, Ref<SceneObject>);

public:
    bool firstAttack = false;  // the next target is the first of an attack
    int nextWayPoint = -1;     // of the unit, when it last set out

    void Init(Ref<TurretAttribute> attribute);
    void SetTarget(const Ref<SceneObject>& target);
    void TurnBack();
    void ResetState();

    void onCreated() override;
    void onDeactivated() override;

private:
    float AngleToTarget() const;
    void TurnAround();
    void SetYawSegment();
    void OnYawSegmentComplete();
    Routine YawSegmentCompleteAsync();
    void PointGun();
    void SetPitchSegmentComplete();
    Routine DelayYawSegmentComplete();
    Routine DelayAttack(bool isFirst);

    Ref<SceneObject> target_;
    Ref<TurretAttribute> attribute_;
    Ref<EnemyShooter> shooter_;
    Ref<EnemyNavMesh> navigation_;
    bool isAiming_ = false, isTurnBack_ = false, isAttack_ = false;

public:
    // ---- not used by the game
    void FireToTarget();
};

// ---- not used by the game

// A gun that looks straight at its target.
class EnemyTurretLookAt : public Component {
    COMPONENT(EnemyTurretLookAt, Component);
    FIELD(yawSegment, Ref<SceneObject>);

public:
    void SetTarget(const Ref<SceneObject>& target);
    void TurnBack() { target_ = nullptr; }

private:
    Routine RotateToFire();

    Ref<SceneObject> target_;
};

}
