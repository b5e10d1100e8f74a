#pragma once
#include "engine/scene/Running.h"

namespace engine {

class Animator;
class ClipPlayer;

// The step of the frame in which animators and clip players go on.
class MotionStep {
public:
    explicit MotionStep(World& world);
    static MotionStep& get();

    Running<Animator> animators;
    Running<ClipPlayer> clipPlayers;

private:
    void run();
    World& world_;
};

}
