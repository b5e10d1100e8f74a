#pragma once
#include "battle/enemies/shared/Attacks.h"
#include "battle/enemies/shared/UnitPart.h"

namespace engine {
class NavAgent;
}

// The plain tank: its agent drives it to one point of its house, where it stays. Its turret works by itself,
// and aims better with every shell that strikes something.
namespace game {

class BarrelRecoil;

class TankMove : public UnitPart {
    COMPONENT(TankMove, UnitPart);
    FIELD(navMesh, Ref<NavAgent>);
    FIELD(tankBody, Ref<SceneObject>);
    FIELD(Step1Obj, Ref<SceneObject>);    // from half its health
    FIELD(Step2Obj, Ref<SceneObject>);    // the wreck
    FIELD_WITH(updateRate, 0.2f, float);  // seconds

public:
    MESSAGE_FIELD(OnArriveDestination, TED_VoidMessage<>);
    MESSAGE_FIELD(TankUpdateAction, TED_VoidMessage<>);

    void DeadStep2(bool deadState);
    void CheckHp();

    void onActivated() override;

private:
    Vec3 Destination();
    Routine TankUpdate();

    RoutineHandle tankUpdate_;
    std::optional<int> destinationPosIndex_;  // drawn in its first life
};

class TankTurret : public UnitPart {
    COMPONENT(TankTurret, UnitPart);
    FIELD(TankUpperPart, Ref<SceneObject>);
    FIELD(tankGunBarrel, Ref<SceneObject>);
    OPTIONAL_FIELD(aimSignal, Ref<SceneObject>);      // shown in the last second of aiming
    FIELD_WITH(attackDuration, 3, float);             // seconds on its mark for each shot
    FIELD_WITH(rangeErrorValueHorizontal, 3, float);  // metres
    FIELD_WITH(rangeErrorValueVetical, 3, float);
    FIELD_WITH(distanceRotaTurret, 20, float);  // its range
    FIELD_WITH(rotaSpeed, 20, float);           // degrees a second

public:
    MESSAGE_FIELD(TankAttack, TED_VoidMessage<>);

    void SetErrorAim();
    void CountStrike() { ++life_->hitToTargetTime; }

    void onActivated() override;
    void onFrame() override;

private:
    struct Life {
        float hitToTargetTime = 1;  // divides its error
        float countTimeAttack = 0;
        Vec3 realTargetPos{INFINITY};
    };
    PerLife<Life> life_{this};
};

class TankShoot : public UnitPart {
    COMPONENT(TankShoot, UnitPart);
    FIELD(tankTurret, Ref<TankTurret>);
    FIELD(tankBulletSource, Ref<SceneObject>);  // pooled, with a TankBullet
    FIELD(Flash, Ref<SceneObject>);
    FIELD(shootMuzzle, Ref<SceneObject>);
    OPTIONAL_FIELD(recoil, Ref<BarrelRecoil>);
    FIELD_WITH(bulletSpeed, 80, float);  // metres a second

public:
    void OnShootAction();
    void Fire_FireABullet(Ref<SceneObject> Target);

    void onActivated() override;

private:
    Routine OnShoot();
    Routine MakeDamage(float delayTime, Ref<SceneObject> struck);

    RoutineHandle shot_, damage_;  // a new shot takes the place of one that is still under way
};

// A shell that is only seen: it flies straight, and bursts after a time.
class TankBullet : public Component {
    COMPONENT(TankBullet, Component);
    FIELD(Body, Ref<SceneObject>);
    FIELD(BulletExplosion, Ref<SceneObject>);

public:
    void SetupBullet(float inPutBulletSpeed, float inPutTimeExplosion);

    void onFrame() override;

private:
    float bulletSpeed_ = 0, timeLeft_ = 0;
};

}
