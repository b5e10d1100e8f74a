#pragma once
#include "engine/Engine.h"
#include "engine/math/Vector.h"
#include "engine/motion/Ease.h"

namespace engine {

enum class Axis : uint8_t { X, Y, Z, All };

// All three numbers of a placement, or one that leaves the others alone: {Axis::Y, 2}.
struct Goal {
    Vec3 value{0};
    Axis axis = Axis::All;

    Goal(Vec3 v) : value(v) {}
    Goal(float x, float y, float z) : value(x, y, z) {}
    Goal(Axis only, float v) : value(v), axis(only) {}
};

// A change over seconds of game time, from the present value to another. It belongs to an object: it outlives
// the object's deactivation and ends silently with its destruction.
//
//     Tween::localPosition(*door, {0, 2, 0}, 0.5f).ease(Ease::OutBack).whenDone({this, &Gate::OnOpen});
//     Tween::number(*object(), 0, reward, 1, [this](float gold) { showGold(gold); });
//
// It advances already in the frame that starts it. Tweens of one object may overlap: they run in the order
// in which they were started, so the newest has the last word.
class Tween {
public:
    // The steps hear every value, the last one included, before the end is told.
    static Tween number(SceneObject& owner, float from, float to, float seconds, Action<void(float)> step);
    // Only waits; for what `whenDone` does.
    static Tween wait(SceneObject& owner, float seconds) { return number(owner, 0, 1, seconds, nullptr); }

    static Tween position(SceneObject& object, Goal to, float seconds);
    static Tween localPosition(SceneObject& object, Goal to, float seconds);
    static Tween localScale(SceneObject& object, Goal to, float seconds);
    // In degrees; each angle takes the shorter way.
    static Tween rotation(SceneObject& object, Goal to, float seconds);
    static Tween localRotation(SceneObject& object, Goal to, float seconds);
    // Changes the first component of the object that has an opacity.
    static Tween opacity(SceneObject& object, float to, float seconds);

    Tween ease(Ease ease) const;
    Tween whenDone(Action<void()> done) const;
    Tween forever() const;  // begins again each time it ends; it is never done

    // Ends it without telling `whenDone`.
    void cancel() const;
    static void cancelAll(const SceneObject& owner);
    bool isRunning() const;
    explicit operator bool() const { return isRunning(); }

    Tween() = default;

private:
    explicit Tween(uint64_t id) : id_(id) {}
    uint64_t id_ = 0;
};

}
