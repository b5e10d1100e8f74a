/*
 * Draws still scenes and, if asked, measures what a frame of them costs. measure times the
 * renderer's steps, the widgets, presenting, a whole frame and a floor in every round, and keeps
 * the least of each, since other load on the machine can only add time. The whole frame is then
 * told in floors.
 */
#include "engine/draw/Floor.h"
#include "engine/draw/StillScene.h"
#include "tools/look/Look.h"
#include <GLES3/gl3.h>

using namespace engine;

namespace {

// About as many widgets as a battle shows.
void drawWidgets(Look& look) {
    // Two rows of six: the last box of a row ends at 30 + 5 * 340 + 160 = 1890, and both rows keep
    // 24 units from their edge.
    look.painter.begin(look.unit);
    for (int i = 0; i < 12; ++i) {
        Area box{30 + float(i % 6) * 340, i < 6 ? 24 : look.space.y - 94, 160, 70};
        look.surface("panel", box);
        look.write(std::to_string(120 * (i + 1)), box, "title", 38, "#fff0cf");
    }
    look.painter.end();
}

void print(const char* name, const Spent& spent) {
    std::printf("  %-12s %7.1f %10.1f %12.1f\n", name, spent.clock, spent.allCores, spent.thisThread);
}

void measure(Look& look, const StillScene& scene, const Quality& quality, int rounds) {
    std::vector<std::pair<const char*, Spent>> least;
    // New names go to the end and known ones keep their place, so the table has the order of the
    // first round.
    auto keep = [&](const char* name, const Spent& spent) {
        auto known = std::ranges::find(least, name, [](auto& step) { return std::string_view(step.first); });
        if (known == least.end())
            least.push_back({name, spent});
        else
            known->second.keepLeast(spent);
    };
    auto time = [&](const char* name, auto&& work) {
        Spent start = Spent::now();
        work();
        // Makes the time include drawing that GL has only queued so far.
        glFinish();
        keep(name, Spent::now() - start);
    };
    Floor floor;
    // Runs one round more than asked for; the slow first one hardly matters, as only the least is
    // kept.
    for (int i = 0; i <= rounds; ++i) {  // the first round builds shaders and meshes
        look.renderer.timeSteps(true);
        look.renderer.draw(scene.stage, scene.view, quality);
        // Step timing is off again before the whole frame is measured, so that it does not count
        // there.
        look.renderer.timeSteps(false);
        for (auto& [name, spent] : look.renderer.cost().steps) keep(name, spent);
        time("widgets", [&] { drawWidgets(look); });
        time("present", [&] { look.device.present(); });
        time("whole frame", [&] {
            look.renderer.draw(scene.stage, scene.view, quality);
            drawWidgets(look);
            look.device.present();
        });
        keep("floor", floor.measure());
    }
    std::printf("%zu triangles, %d draw calls; milliseconds, least of %d\n", look.renderer.cost().triangles,
                look.renderer.cost().drawCalls, rounds);
    std::printf("  %20s %10s %12s\n", "clock", "all cores", "this thread");
    for (auto& [name, spent] : least) print(name, spent);
    // Relies on "whole frame" and "floor" being the last two names kept in a round; a step added
    // after them would shift both.
    const Spent &frame = least.end()[-2].second, &one = least.back().second;
    // With 12 ms on all cores, 6 of them on this thread, and a floor of 4 ms, it prints 3.0 and
    // 1.5.
    std::printf("a frame costs %.1f floors, %.1f of them on this thread\n", frame.allCores / one.allCores,
                frame.thisThread / one.allCores);
}

}

void drawScene(Look& look, const std::string& name, const Quality& quality, int rounds) {
    std::string file = "tools/look/scenes/" + name + ".txt";
    for (auto& node : readContent(file, look.problems)) {
        StillScene scene(node, file, look.models, look.effects, look.problems);
        if (rounds > 0) measure(look, scene, quality, rounds);
        // Drawn once more after measuring, so that the scene is left without the widgets.
        look.renderer.draw(scene.stage, scene.view, quality);
    }
}
