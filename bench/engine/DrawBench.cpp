/*
 * Times the drawing of a stage with 60 units and of a screen full of widgets, and the layout of a
 * text beside plain HarfBuzz. The two drawing benchmarks open a device without a window, prepare
 * their content, and read the pixels back in each iteration so that unfinished drawing cannot
 * escape the clock. A Stopwatch measures the whole loop and `report` turns it into a share of a
 * frame. Models and fonts are found by relative paths, so the program must start in the folder
 * that has `content`.
 */
#include "core/Outline.h"
#include "engine/draw/Device.h"
#include "engine/draw/Fonts.h"
#include "engine/draw/Land.h"
#include "engine/draw/Model.h"
#include "engine/draw/Painter.h"
#include "engine/draw/StageRenderer.h"
#include <benchmark/benchmark.h>
#include <filesystem>
#include <fstream>
#include <glm/gtc/matrix_transform.hpp>
#include <hb.h>
#include <sstream>

// What a frame costs. `ratio` compares with the time that 60 frames a second leave for one (16.7 ms); without
// a graphics card only the lowest levels are meant to come near it.
using namespace engine;

namespace {

constexpr double FrameTime = 1 / 60.;

// `seconds` is the time of the whole loop, so this is called after it. 100 iterations in 0.5 s are
// 5 ms each, which gives a ratio of 0.3.
void report(benchmark::State& state, double seconds) {
    state.counters["ratio"] = benchmark::Counter(seconds / double(state.iterations()) / FrameTime);
}

// It runs from the moment it is declared and is never stopped, so the place of the declaration
// decides what is measured. The steady clock is not disturbed when the system's time is set.
struct Stopwatch {
    std::chrono::steady_clock::time_point start = std::chrono::steady_clock::now();
    double seconds() const {
        return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
    }
};

void loadModels(ModelShelf& shelf, core::Problems& problems) {
    for (auto& entry : std::filesystem::directory_iterator("content/models")) {
        std::ifstream in(entry.path());
        std::stringstream text;
        text << in.rdbuf();
        shelf.add(core::parseOutline(text.str(), entry.path().string(), problems), entry.path().string());
    }
}

// Sixty vehicles and soldiers on a beach, as each quality level draws them.
void battleOfSixtyUnits(benchmark::State& state) {
    // Declared first and so destroyed last, after the models and the renderer.
    Device device({.width = 1280, .height = 720, .window = false});
    core::Problems problems;
    ModelShelf shelf;
    loadModels(shelf, problems);
    StageRenderer renderer;
    Stage stage;
    // The stage is given bare pointers, so these variables keep hold of the models until the
    // function ends.
    auto beach = shelf.find("Beach"), car = shelf.find("ArmouredCar"), tank = shelf.find("Tank"),
         man = shelf.find("Runner");
    stage.add({.model = beach.get()});
    for (int i = 0; i < 60; ++i) {
        // Five rows of twelve: x runs from -19 to 18.4 and z from 14 to 28. Unit 13 is the second
        // of the second row, at x -15.6 and z 17.5. The height is then taken from the beach, so
        // that nobody floats or sinks.
        glm::vec3 at(float(i % 12) * 3.4f - 19, 0, 14 + float(i / 12) * 3.5f);
        at.y = beach->land()->height({at.x, at.z});
        // Of six in a row one is a car, one a tank and four are men: 10, 10 and 40 in all.
        auto* model = i % 6 == 0 ? car.get() : i % 6 == 3 ? tank.get() : man.get();
        // The matrix turns the unit about its own upright axis first and moves it afterwards. The
        // angle is in radians, so 3 is about 172 degrees.
        stage.add({.model = model,
                   .place = glm::rotate(glm::translate(glm::mat4(1), at), 3.f, glm::vec3(0, 1, 0))});
    }
    View view = View::looking({0, 4.7f, -.2f}, {0, 3, 20}, 46);
    Quality quality = Quality::level(int(state.range(0)));
    // One frame is drawn before the clock starts, which keeps work that is done just once out of
    // the result.
    renderer.draw(stage, view, quality);
    Stopwatch watch;
    for (auto _ : state) {
        renderer.draw(stage, view, quality);
        device.pixels();  // waits until it is drawn
    }
    report(state, watch.seconds());
    state.counters["triangles"] = double(renderer.cost().triangles);
}
BENCHMARK(battleOfSixtyUnits)->DenseRange(0, 3)->Unit(benchmark::kMillisecond)->UseRealTime();

// A full screen of widgets: 150 surfaces with edges and shadows, 200 texts.
void widgetsOfAFullScreen(benchmark::State& state) {
    Device device({.width = 1280, .height = 720, .window = false});
    core::Problems problems;
    Fonts fonts("content/fonts", problems);
    Painter painter(fonts);
    Style style{.form = Style::Form::TwoCuts,
                .corner = 12,
                .top = {.2f, .3f, .3f, 1},
                .bottom = {.1f, .1f, .1f, 1},
                .edge = 1.5f,
                .shadow = 12};
    Stopwatch watch;
    for (auto _ : state) {
        // Positions are meant for a screen 1920 wide and are scaled by two thirds to fit 1280. The
        // 15 columns of surfaces end at 14 * 126 + 118 = 1882, and the ten rows at 9 * 106 + 96 =
        // 1050.
        painter.begin(1280 / 1920.f);
        for (int i = 0; i < 150; ++i)
            painter.shape(style, {float(i % 15) * 126, float(i / 15) * 106, 118, 96});
        for (int i = 0; i < 200; ++i) {
            // The layout is asked for again in each frame, so its cost is part of the result.
            auto text = fonts.layout("Mission " + std::to_string(i), {.size = 22});
            painter.text(*text, {float(i % 15) * 126, float(i / 15) * 76, 118, 30}, {});
        }
        painter.end();
        device.pixels();
    }
    report(state, watch.seconds());
}
BENCHMARK(widgetsOfAFullScreen)->Unit(benchmark::kMillisecond)->UseRealTime();

// Setting a new text into lines, beside bare HarfBuzz, which only places its letters in one.
void textBesideBareShaping(benchmark::State& state) {
    core::Problems problems;
    Fonts fonts("content/fonts", problems);
    TextStyle style{.size = 22, .wrap = true};
    hb_buffer_t* buffer = hb_buffer_create();
    double ours = 0, bare = 0;
    int number = 0;
    for (auto _ : state) {
        // The number makes each text a new one, so that no layout kept from an earlier iteration
        // can serve.
        std::string text = "Complete the match before " + std::to_string(++number) +
                           " minutes are over, and do not lose a boat";
        Stopwatch first;
        benchmark::DoNotOptimize(fonts.layout(text, style, {300, 0}));
        ours += first.seconds();
        Stopwatch second;
        // The buffer is used again, so the last text must go first. Direction and script are
        // guessed from the letters, hence after they are added and before shaping, which needs
        // them.
        hb_buffer_clear_contents(buffer);
        hb_buffer_add_utf8(buffer, text.data(), int(text.size()), 0, int(text.size()));
        hb_buffer_guess_segment_properties(buffer);
        hb_shape(fonts.face(0).font, buffer, nullptr, 0);
        bare += second.seconds();
    }
    hb_buffer_destroy(buffer);
    // Here the ratio compares the two layouts and has nothing to do with the time of a frame.
    state.counters["ratio"] = ours / bare;
}
BENCHMARK(textBesideBareShaping)->Unit(benchmark::kMicrosecond);

}
