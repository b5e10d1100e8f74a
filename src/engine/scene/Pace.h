#pragma once
#include "engine/scene/World.h"

namespace engine {

// Rules that do a little at every frame are told for 60 frames a second. With these they keep that pace when
// frames come faster or slower.

// How many of those frames the current one stands for: `speed += 0.2f * framesPassed()`.
inline float framesPassed() { return world().frameTime() * 60; }

// For what goes a part of the remaining way at each of them: `speed = lerp(speed, 20, eased(0.01f))`.
inline float eased(float part) { return 1 - std::pow(1 - std::clamp(part, 0.f, 1.f), framesPassed()); }

// For what is looked at only once in a few of them.
class EveryFrames {
public:
    bool isDue(int count) {
        passed_ += framesPassed();
        if (passed_ < float(count) - 0.01f) return false;
        passed_ = std::min(passed_ - float(count), 0.5f);
        return true;
    }

private:
    float passed_ = 0;
};

}
