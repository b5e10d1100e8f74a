#pragma once
#include "engine/scene/World.h"
#include <utility>

namespace game {

// A click that follows another of its kind too closely was not meant.
class ClickGuard {
public:
    bool CheckTimeClick() {
        constexpr double LeastGap = 0.5;  // seconds
        double now = engine::world().exactTime();
        return now - std::exchange(last_, now) >= LeastGap;
    }

private:
    double last_ = -1;
};

}
