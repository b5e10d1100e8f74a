#pragma once
#include "battle/enemies/shared/UnitPart.h"
#include "battle/session/BotNetwork.h"

namespace game {

// The part of its way that a machine makes which no agent drives: none soon after its engine is shot off, and
// all again once that is mended. Keep it in a PerLife.
class Thrust {
public:
    void Update(const BotNetwork& unit) {  // each frame
        share_ = moveToward(share_, unit.CanMove(), FrameTime() / Seconds);
    }
    float Share() const { return share_; }
    float Time() const { return share_ * FrameTime(); }  // of a clock by which it travels

private:
    static constexpr float Seconds = 1.5f;  // in which it changes
    float share_ = 1;
};

}
