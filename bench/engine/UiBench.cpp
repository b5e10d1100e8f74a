/*
 * Times a screen of widgets without drawing it: a frame of four galleries, the search for what
 * lies under the pointer, opening and removing a gallery, and reading its template. Screen loads
 * the templates and makes one gallery as a pattern. The first three benchmarks put copies of it
 * below the canvas, and the last builds from the template's source.
 */
#include "engine/content/TextTemplates.h"
#include "engine/draw/Fonts.h"
#include "engine/draw/Style.h"
#include "engine/scene/World.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Ui.h"
#include <benchmark/benchmark.h>

// What the widgets of a full screen cost, drawing apart: four galleries on top of each other, 1,000 objects.
using namespace engine;

namespace {

struct Screen {
    // The order counts, since members are made from top to bottom: `fonts` and `content` need
    // `problems`, and `ui` needs `fonts` and `styles`.
    World world;
    Input input;
    Problems problems;
    Fonts fonts{"content/fonts", problems};
    StyleSheet styles;
    Ui ui{fonts, styles};
    TextTemplates content{problems};
    Ref<SceneObject> canvas = world.create("canvas"), gallery;

    Screen() {
        // The folders must be added before `make` can find the gallery by name.
        for (auto* folder : {"content/ui", "content/gallery"}) content.addFolder(folder);
        gallery = content.make("GalleryWidgets");
        canvas->add<Canvas>();
    }
};

// The object itself counts, so one with two childless children gives 3, and the counter "objects"
// includes the canvas.
int countBelow(const SceneObject& o) {
    int all = 1;
    for (auto& child : o.children()) all += countBelow(*child);
    return all;
}

void frameOfWidgets(benchmark::State& state) {
    Screen s;
    for (int i = 0; i < 4; ++i) s.world.instantiate(s.gallery, s.canvas.get());
    for (auto _ : state) s.world.runFrame(1. / 60);
    state.counters["objects"] = countBelow(*s.canvas);
}
BENCHMARK(frameOfWidgets)->Unit(benchmark::kMicrosecond);

void pointerOverWidgets(benchmark::State& state) {
    Screen s;
    for (int i = 0; i < 4; ++i) s.world.instantiate(s.gallery, s.canvas.get());
    // One frame runs outside of the time, so that the new widgets have been through an update
    // before they are searched.
    s.world.runFrame(1. / 60);
    for (auto _ : state) benchmark::DoNotOptimize(s.ui.under({900, 500}));
}
BENCHMARK(pointerOverWidgets)->Unit(benchmark::kMicrosecond);

void openScreenForAFrame(benchmark::State& state) {
    Screen s;
    for (auto _ : state) {
        // The copy is handed to `destroy` before the frame, so copies don't pile up from one
        // iteration to the next.
        s.world.destroy(s.world.instantiate(s.gallery, s.canvas.get()));
        s.world.runFrame(1. / 60);
    }
}
BENCHMARK(openScreenForAFrame)->Unit(benchmark::kMicrosecond);

void readScreen(benchmark::State& state) {
    Screen s;
    Problems problems;
    for (auto _ : state) {
        auto source = s.content.source("GalleryWidgets");
        // A new reader in each iteration, so none profits from what an earlier one has read.
        TemplateReader(s.content, problems).readTemplate(source->node, source->file);
    }
}
BENCHMARK(readScreen)->Unit(benchmark::kMicrosecond);

}
