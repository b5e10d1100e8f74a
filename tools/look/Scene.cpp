#include "engine/draw/StillScene.h"
#include "tools/look/Look.h"
#include <ctime>

using namespace engine;

namespace {

void measure(Look& look, const StillScene& scene, const Quality& quality, int rounds) {
    std::map<std::string, double> best;
    std::vector<const char*> order;
    look.renderer.draw(scene.stage, scene.view, quality);  // builds shaders and meshes
    look.renderer.timeSteps(true);
    std::clock_t started = std::clock();
    for (int i = 0; i < rounds; ++i) {
        look.renderer.draw(scene.stage, scene.view, quality);
        order.clear();
        for (auto& [name, time] : look.renderer.cost().milliseconds) {
            order.push_back(name);
            auto [known, fresh] = best.try_emplace(name, time);
            known->second = std::min(known->second, time);
        }
    }
    double processor = double(std::clock() - started) / CLOCKS_PER_SEC * 1000 / rounds;
    look.renderer.timeSteps(false);
    double sum = 0;
    for (auto* name : order) sum += best[name];
    std::printf("%zu triangles, %d draw calls, best of %d: %.1f ms; %.0f ms on all cores together\n",
                look.renderer.cost().triangles, look.renderer.cost().drawCalls, rounds, sum, processor);
    for (auto* name : order) std::printf("  %-12s %6.1f ms\n", name, best[name]);
}

}

void drawScene(Look& look, const std::string& name, int quality, int rounds) {
    std::string file = "tools/look/scenes/" + name + ".txt";
    for (auto& node : readContent(file, look.problems)) {
        StillScene scene(node, file, look.models, look.effects, look.problems);
        Quality chosen = Quality::level(quality);
        if (rounds > 0) measure(look, scene, chosen, rounds);
        look.renderer.draw(scene.stage, scene.view, chosen);
    }
}
