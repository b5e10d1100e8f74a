/*
 * Times a frame of a world that is full of motion: once skeletons turned by a clip, once objects
 * moved by tweens. Both benchmarks build their scene before the loop and then just run frames of
 * 16 ms. The clip and the state machine are read from text made here, and one machine is set on
 * all soldiers.
 */
#include "engine/draw/Model.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/scene/World.h"
#include <benchmark/benchmark.h>

using namespace engine;

namespace {

// A parent must stand before its children, because each joint looks up its parent among those
// already made.
constexpr const char* Joints[] = {"Hips",
                                  "Hips/Chest",
                                  "Hips/Chest/Head",
                                  "Hips/Chest/ArmL",
                                  "Hips/Chest/ArmR",
                                  "Hips/Chest/ArmL/ForeL",
                                  "Hips/Chest/ArmR/ForeR",
                                  "Hips/LegL",
                                  "Hips/LegR",
                                  "Hips/LegL/ShinL",
                                  "Hips/LegR/ShinR"};

// A frame of 60 soldiers, each with 11 joints that a clip turns.
void frameOf60Soldiers(benchmark::State& state) {
    World w;
    Problems problems;
    // The clip lasts one second and has four keys for each joint. The first and the last are
    // equal, so it repeats without a jump.
    std::string text = "- Walk\n  Clip length=1 loop\n";
    for (auto* joint : Joints)
        text += std::string("  Turn part=") + joint + " 0=0,0,0 0.3=20,5,0 0.6=-20,0,5 1=0,0,0\n";
    auto clip = MotionClip::read(parseOutline(text, "", problems).at(0), "", problems);
    // The lookup returns the one clip for whatever name it is asked.
    auto machine = StateMachine::read(parseOutline("- M\n  State name=Walk clip=Walk\n", "", problems).at(0),
                                      "", problems, [&](std::string_view) { return clip; });
    for (int i = 0; i < 60; ++i) {
        auto soldier = w.create("soldier");
        for (std::string_view joint : Joints) {
            // "Hips/Chest/ArmL" is split at its last slash: the parent is "Hips/Chest", the name
            // "ArmL". "Hips" has no slash and hangs on the soldier; npos + 1 wraps to 0, so its
            // whole name is kept.
            size_t slash = joint.rfind('/');
            auto parent = slash == joint.npos ? soldier : soldier->find(joint.substr(0, slash));
            w.create(joint.substr(slash + 1), parent.get());
        }
        soldier->add<Animator>()->machine = machine;
    }
    for (auto _ : state) w.runFrame(0.016);
}
BENCHMARK(frameOf60Soldiers)->Unit(benchmark::kMicrosecond);

void frameOf1000Tweens(benchmark::State& state) {
    World w;
    for (int i = 0; i < 1000; ++i) {
        auto o = w.create("o");
        // So long that none ends while the loop runs: in steps of 0.016 it would take 62.5 million
        // frames.
        Tween::localPosition(*o, {1, 2, 3}, 1e6f).ease(Ease::InOutQuadratic);
    }
    for (auto _ : state) w.runFrame(0.016);
}
BENCHMARK(frameOf1000Tweens)->Unit(benchmark::kMicrosecond);

}
