#pragma once
#include "engine/scene/SceneObject.h"
#include "game.h"

namespace game {

// Shakes its object with a sine that dies away. A new shake replaces the running one.
class Vibration : public Component {
    COMPONENT(Vibration, Component);
    FIELD_WITH(vibrateOnAwake, true, bool);
    FIELD(startingShakeDistance, Vec3);           // metres
    FIELD(startingRotationAmount, Vec3);          // of the quaternion's x, y and z: 0.01 is about a degree
    FIELD_WITH(shakeSpeed, 60, float);            // radians a second
    FIELD_WITH(decreaseMultiplier, 0.5f, float);  // after each period
    FIELD_WITH(numberOfShakes, 8, int);
    FIELD(shakeContinuous, bool);

public:
    void onCreated() override;

    void StartShaking();
    void StartShaking(Vec3 distance, Vec3 rotation, float speed, float decrease, int count);
    void StartShakingRandom(float minDistance, float maxDistance, float minRotation, float maxRotation);
    void StopShaking();

private:
    Routine Shake(Vec3 distance, Vec3 rotation, float speed, float decrease, int count);

    Vec3 originalPosition_{0};
    Quat originalRotation_ = NoRotation;
};

}
