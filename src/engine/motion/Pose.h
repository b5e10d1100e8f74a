#pragma once
#include "engine/motion/MotionClip.h"
#include "engine/scene/SceneObject.h"

namespace engine {

// What clips change below an object, put together from several of them and then set at once. A value that no
// clip drives any more returns to rest once and is then left alone.
class Pose {
public:
    struct Moment {
        Ref<MotionClip> clip;
        float time = 0;
    };

    explicit Pose(SceneObject& top) : top_(top) {}

    // Looks up what the clip moves. What stands there now counts as at rest.
    void know(const Ref<MotionClip>& clip) { bind(clip); }

    void begin();  // from rest
    // Lays a clip over what is there, `weight` of it. It may be on its way from another one: at 0 only that
    // one shows, at 1 only the new one.
    void lay(const Moment& moment, float weight = 1, const Moment* from = nullptr, float way = 1);
    void apply();
    // Puts everything back to rest and forgets it.
    void reset();

    // Off, the object itself stands where the clips say; on, their movements add to wherever it is.
    bool rootMotion = false;
    void moveRoot(const MotionClip& clip, float from, float to);  // parts of the clip's length

private:
    struct Value {
        Ref<SceneObject> object;
        Drives drives;
        Vec4 rest;  // of the object
        Vec4 idle;  // of the value when nothing drives it
        Vec4 now, before;
        bool root, driven = false, wasDriven = false;
    };
    struct Bound {
        Ref<MotionClip> clip;
        std::vector<int> values;  // of its tracks; -1: the part is not there
    };
    const Bound& bind(const Ref<MotionClip>& clip);
    int valueFor(const MotionClip::Track& track);
    void layOne(const Moment& moment, float weight);
    void set(const Value& value, Vec4 now);

    SceneObject& top_;
    std::vector<Value> values_;
    std::vector<Bound> bound_;
};

}
