/*
 * Swings an object about its resting place with a coroutine that sets position and rotation afresh
 * each frame. The resting pose is taken once, on creation; every offset is measured from it and
 * every shake ends on it, so repeated shakes don't add up to a drift.
 */
#include "battle/player/Vibration.h"
#include "engine/math/Chance.h"
#include "engine/scene/World.h"
#include <numbers>

namespace game {

REGISTER_COMPONENT(Vibration);

void Vibration::onCreated() {
    originalPosition_ = object()->localPosition();
    originalRotation_ = object()->localRotation();
    if (vibrateOnAwake) StartShaking();
}

void Vibration::StartShaking() {
    StartShaking(startingShakeDistance, startingRotationAmount, shakeSpeed, decreaseMultiplier,
                 numberOfShakes);
}

void Vibration::StartShaking(Vec3 distance, Vec3 rotation, float speed, float decrease, int count) {
    // Stopping also puts the object back at rest, where it would otherwise stay as the last frame
    // had swung it.
    StopShaking();
    startRoutine(Shake(distance, rotation, speed, decrease, count));
}

void Vibration::StartShakingRandom(float minDistance, float maxDistance, float minRotation,
                                   float maxRotation) {
    auto& chance = lookRandom();
    auto three = [&](float min, float max) {
        return Vec3{chance.range(min, max), chance.range(min, max), chance.range(min, max)};
    };
    const Vec3 distance = three(minDistance, maxDistance), rotation = three(minRotation, maxRotation);
    const float speed = shakeSpeed * chance.range(0.8f, 1.2f);
    const float decrease = decreaseMultiplier * chance.range(0.8f, 1.2f);
    StartShaking(distance, rotation, speed, decrease, numberOfShakes + chance.range(-2, 2));
}

void Vibration::StopShaking() {
    stopRoutines();
    object()->setLocalPosition(originalPosition_);
    object()->setLocalRotation(originalRotation_);
}

Routine Vibration::Shake(Vec3 distance, Vec3 rotation, float speed, float decrease, int count) {
    const Vec3 rest(originalRotation_.x, originalRotation_.y, originalRotation_.z);
    float periodStart = world().time();
    while (count > 0 || shakeContinuous) {
        const float phase = (world().time() - periodStart) * speed, swing = std::sin(phase);
        object()->setLocalPosition(originalPosition_ + swing * distance);
        object()->setLocalRotation(glm::normalize(Quat(1, rest + swing * rotation)));
        // The default speed of 60 makes a period of 2π / 60, about 0.105 seconds. Eight of them
        // take at least 0.84 seconds, and with the default decrease of 0.5 the last swings at
        // 1/128 of the first.
        if (phase > 2 * std::numbers::pi_v<float>) {
            periodStart = world().time();
            distance *= decrease;
            rotation *= decrease;
            --count;
        }
        co_await nextFrame();
    }
    StopShaking();
}

}
