/*
 * Times three things a frame is made of: the onFrame hook of 10,000 objects, the resumption of
 * 10,000 routines, and the copying of a template tree of 100 objects. Each benchmark builds a
 * World of its own before its timed loop, so that only runFrame or instantiate is measured. Mover
 * serves all three: its two numbers are the work, and its texts, list and references give the copy
 * something to carry.
 */
#include "engine/scene/World.h"
#include <benchmark/benchmark.h>

// What every frame of the game is made of: objects with per-frame hooks, routines, copies of templates.
using namespace engine;

namespace {

class Mover : public Component {
    COMPONENT(Mover, Component);
    FIELD(x, float);
    FIELD_WITH(v, 1, float);
    FIELD(id, int);
    FIELD(label, Text);
    FIELD(next, Ref<Mover>);
    FIELD(home, Ref<SceneObject>);
    FIELD(path, List<int>);
    FIELD(title, Text);

public:
    void onFrame() override { x += v; }
    Routine eachFrame() {
        for (;;) {
            x += v;
            co_await nextFrame();
        }
    }
    Routine eachTenth() {
        for (;;) {
            x += v;
            co_await seconds(0.1f);
        }
    }
};
REGISTER_COMPONENT(Mover);

constexpr int Many = 10'000;

void frameOf10000Objects(benchmark::State& state) {
    World w;
    for (int i = 0; i < Many; ++i) w.create("o")->add<Mover>();
    // One frame ahead of the loop keeps the cost of the very first frame out of the figures.
    w.runFrame(0.01);
    for (auto _ : state) w.runFrame(0.01);
}
BENCHMARK(frameOf10000Objects)->Unit(benchmark::kMicrosecond);

// The step decides how many routines are due in a frame. With 0.11 seconds a wait of 0.1 is over
// at every frame; with 0.01 most frames would resume nobody.
void resumeRoutine(benchmark::State& state, Routine (Mover::*routine)(), double step) {
    World w;
    auto o = w.create("o");
    for (int i = 0; i < Many; ++i) {
        auto mover = o->add<Mover>();
        mover->setEnabled(false);
        mover->startRoutine((mover.get()->*routine)());
    }
    for (auto _ : state) w.runFrame(step);
    // A rate turned upside down is the time for one resumption: a frame of 100 microseconds with
    // 10,000 routines shows as 10 nanoseconds.
    state.counters["each"] = benchmark::Counter(double(Many) * double(state.iterations()),
                                                benchmark::Counter::kIsRate | benchmark::Counter::kInvert);
}
BENCHMARK_CAPTURE(resumeRoutine, eachFrame, &Mover::eachFrame, 0.01)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(resumeRoutine, eachTenth, &Mover::eachTenth, 0.11)->Unit(benchmark::kMicrosecond);

void copyTemplateOf100Objects(benchmark::State& state) {
    World w;
    auto top = w.createTemplate("root");
    Ref<Mover> last;
    for (int i = 0; i < 100; ++i) {
        // Object 0 is the root, 1, 6, 11 and so on up to 96 hang below it, and the others below
        // the root's latest child. That makes 20 branches, the last one of four objects and the
        // rest of five.
        auto o = i == 0       ? top
                 : i % 5 == 1 ? w.createTemplate("child", top.get())
                              : w.createTemplate("child", top->children().back().get());
        auto mover = o->add<Mover>();
        mover->label = "a label text";
        mover->title = "title";
        mover->path = {1, 2, 3};
        // Each mover refers to the one before, the first to none, so the references run across
        // branches.
        mover->next = last;
        mover->home = top;
        last = mover;
    }
    for (auto _ : state) {
        auto copy = w.instantiate(top);
        // Clearing away the copy is not timed, and the frame after destroy belongs to the
        // clearing.
        state.PauseTiming();
        w.destroy(copy);
        copy = nullptr;
        w.runFrame(0.01);
        state.ResumeTiming();
    }
}
BENCHMARK(copyTemplateOf100Objects)->Unit(benchmark::kMicrosecond);

}
