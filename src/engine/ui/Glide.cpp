#include "engine/ui/Glide.h"
#include <algorithm>
#include <cmath>

namespace engine {

static constexpr float Friction = 2.5f;   // part of the speed that a second takes, as an exponent
static constexpr float SettleTime = .2f;  // seconds to reach a bound or step
static constexpr float RollTime = .15f;   // seconds that a turn of the wheel takes

float Glide::clamped(float to) const { return std::clamp(to, low, std::max(low, high)); }

void Glide::grab() {
    held_ = true;
    moving_ = false;
    speed_ = pulled_ = length_ = 0;
}

void Glide::pull(float by) {
    float beyond = std::abs(position - clamped(position)) / std::max(reach, 1e-6f);
    if ((position < low && by < 0) || (position > high && by > 0)) by *= std::max(0.f, 1 - beyond);
    position += by;
    pulled_ += by;
}

void Glide::letGo() {
    held_ = false;
    moving_ = true;
}

void Glide::moveTo(float goal, float seconds) {
    held_ = false;
    speed_ = 0;
    from_ = position;
    goal_ = clamped(goal);
    time_ = 0;
    length_ = seconds;
    moving_ = true;
    if (seconds <= 0) jump(goal);
}
void Glide::moveAt(float goal, float speed) {
    moveTo(goal, std::abs(clamped(goal) - position) / std::max(speed, 1e-6f));
}

void Glide::roll(float by) {
    if (!held_) moveTo((length_ > 0 ? goal_ : position) + by, RollTime);
}

void Glide::jump(float to) {
    position = clamped(to);
    held_ = moving_ = false;
    speed_ = length_ = 0;
}

void Glide::shift(float by) {
    position += by;
    from_ += by;
    goal_ += by;
}

// Where it goes when nothing drives it any more: a bound or the nearest step.
void Glide::settle() {
    float goal = clamped(step > 0 ? std::round(position / step) * step : position);
    if (goal == position)
        jump(goal);
    else
        moveTo(goal, SettleTime);
}

void Glide::advance(float seconds) {
    if (seconds <= 0) return;
    if (held_) {
        // The speed that it is let go with: that of the last moments, not of a single trembling one.
        speed_ += (pulled_ / seconds - speed_) * std::min(1.f, seconds * 20);
        pulled_ = 0;
        return;
    }
    if (!moving_ && position == clamped(position)) return;  // else what it scrolls has shrunk
    if (length_ > 0) {
        time_ = std::min(time_ + seconds, length_);
        float rest = 1 - time_ / length_;
        position = goal_ + (from_ - goal_) * rest * rest * rest;
        if (time_ >= length_) jump(goal_);
        return;
    }
    position += speed_ * seconds;
    speed_ *= std::exp(-Friction * seconds);
    float slow = step > 0 ? step : reach * .1f;
    if (position != clamped(position) || std::abs(speed_) < slow) settle();
}

}
