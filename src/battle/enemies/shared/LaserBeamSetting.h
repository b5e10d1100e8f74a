#pragma once
#include "engine/draw/Color.h"
#include "engine/scene/SceneObject.h"
#include "game.h"

namespace engine {
class LineRenderer;
}

namespace game {

// The look of a laser, from its object to a point; the damage is its unit's business. Times are seconds.
class LaserBeamSetting : public Component {
    COMPONENT(LaserBeamSetting, Component);
    FIELD(hitEffect, Ref<SceneObject>);
    FIELD(fireNormal, Ref<SceneObject>);  // at the muzzle, as the next two
    FIELD(fireCharge, Ref<SceneObject>);
    FIELD(ChargeObj, Ref<SceneObject>);
    FIELD(colorFireNormal, Color);
    FIELD(colorFireCharge, Color);
    FIELD(Laser, Ref<LineRenderer>);

public:
    void TurnOnLaser(float TimeFire, Vec3 endPos, float laserWidth);  // steady
    void FireNormal(float TimeFire, Vec3 endPos, float laserWidth);   // thins out
    void FireCharge(Vec3 endPos, float laserWidth, float chargeTime, float shootTime);
    void SetStartLaser(Vec3 endPos, float laserWidth, Color laserColor);
    void SetEndLaser();

    void onCreated() override;
    void onFrame() override;

private:
    Routine FireChargeCoroutine(Vec3 endPos, float laserWidth, float chargeTime, float shootTime);
    void SetWidth(float width);
};

}
