/*
 * Moves all running animators and then the clip players once a frame, in the world's Animators
 * phase.
 */
#include "engine/motion/MotionStep.h"
#include "engine/Log.h"
#include "engine/motion/Animator.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/scene/World.h"

namespace engine {

MotionStep::MotionStep(World& world) : animators(world), clipPlayers(world), world_(world) {
    world.addToPhase(Phase::Animators, [this] { run(); });
}

MotionStep& MotionStep::get() { return World::get().part<MotionStep>(); }

void MotionStep::run() {
    float game = world_.frameTime(), real = world_.realFrameTime();
    // Each one is guarded by itself; only animators can choose real time, clip players go by game
    // time.
    animators.each([&](Animator& a) { guarded("Animator", [&] { a.advance(a.realTime ? real : game); }); });
    clipPlayers.each([&](ClipPlayer& p) { guarded("ClipPlayer", [&] { p.advance(game); }); });
}

}
