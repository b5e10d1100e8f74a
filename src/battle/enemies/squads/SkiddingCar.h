#pragma once
#include "battle/enemies/shared/Attacks.h"
#include "battle/enemies/vehicles/CarMoveBase.h"

namespace game {

class RotaBotTurretOrGun;

// Two points between which a group lets one of its vehicles shuttle.
class AttackPositions {
public:
    void Set(List<Vec3> positions) { listAttackPos_ = std::move(positions); }
    // Answers none without two points: then a point of the unit's house will do.
    std::optional<Vec3> Next() {
        if (!listAttackPos_ || listAttackPos_.size() < 2) return {};
        return listAttackPos_[used_++ % 2];
    }

private:
    List<Vec3> listAttackPos_;
    int used_ = 0;
};

// A fast car with a machine gun on its roof, that spins round in smoke where others would brake.
class SkiddingCar : public CarMoveBase {
    COMPONENT(SkiddingCar, CarMoveBase);
    FIELD(rotaTurretSc, Ref<RotaBotTurretOrGun>);
    FIELD(gunMuzzle, Ref<SceneObject>);
    OPTIONAL_FIELD(bulletHitEffect, Ref<SceneObject>);  // pooled
    OPTIONAL_FIELD(SmokeDrift, Ref<SceneObject>);
    FIELD_WITH(rotaSpeedOnDrift, 150, float);  // degrees a second
    // Parts of its speed by metres to the corner: on a way that ends in a skid, and on one that ends in a
    // halt.
    FIELD(speedUpOnDrift, Curve);
    FIELD(speedDownOnStop, Curve);

public:
    void SetDrift(bool on = true) { SlowDownByDistance = on ? speedUpOnDrift : speedDownOnStop; }
    void OnDead(bool byGun) override;

    void onActivated() override;

protected:
    // Spins until it faces the point, and slides on for a share of that time.
    Routine Skid(Vec3 toward, float slideShare);
    Burst Gun(float multiplier = 1) const;  // one hit
};

// Heals its unit while it is enabled. The last heal may pass full health.
class RecoverHP : public UnitPart {
    COMPONENT(RecoverHP, UnitPart);
    OPTIONAL_FIELD(recoverHpEffectSource, Ref<SceneObject>);  // pooled
    OPTIONAL_FIELD(spawmRecoverHpEffectPos, Ref<SceneObject>);
    FIELD_WITH(recoverRateTime, 1, float);             // seconds
    FIELD_WITH(pecentHpRecoverPerTime, 0.01f, float);  // of its full health

public:
    void onActivated() override;
    void onDeactivated() override;

protected:
    virtual Routine AutoRecover();
};

}
