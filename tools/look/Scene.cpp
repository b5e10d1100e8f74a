#include "engine/draw/FieldReader.h"
#include "engine/draw/Land.h"
#include "engine/draw/Noise.h"
#include "engine/math/Vector.h"
#include "tools/look/Look.h"
#include <ctime>
#include <glm/gtc/matrix_transform.hpp>

using namespace engine;

namespace {

// A scene as a list of lines: an Air, a View, effects, streaks, and models by their names.
struct Scene {
    Look& look;
    std::string file;
    Stage stage;
    View view;
    std::vector<std::shared_ptr<const Model>> models;
    const Land* land = nullptr;
    uint32_t seed = 1;

    void read(const core::Outline& node) {
        for (auto& line : node.nodes) {
            if (line.name == "Air") {
                stage.air = Air::read(line, file, look.problems);
                continue;
            }
            FieldReader in(line, file, look.problems);
            if (line.name == "View")
                readView(in);
            else if (line.name == "Effect")
                readEffect(in);
            else if (line.name == "Streak")
                readStreak(in);
            else if (line.name == "Crowd")
                readCrowd(in);
            else
                readModel(line.name, in);
            in.finish();
        }
    }
    void readView(FieldReader& in) {
        glm::vec3 eye(0, 2, -5), at(0);
        float fov = 45;
        in.triple("eye", eye);
        in.triple("look", at);
        in.number("fov", fov);
        view = View::looking(eye, at, fov);
        in.number("near", view.nearest);
        in.number("focus", view.focus);
        in.number("softness", view.softness);
        in.number("rush", view.rush);
        in.flag("thermal", view.thermal);
    }
    void readEffect(FieldReader& in) {
        std::string kind;
        Effect::Moment moment;
        in.text("kind", kind);
        in.triple("at", moment.at);
        in.number("age", moment.age);
        in.number("scale", moment.scale);
        moment.seed = ++seed;
        if (auto* effect = look.effects.find(kind))
            stage.add(*effect, moment);
        else
            in.problem("no effect " + kind);
    }
    void readStreak(FieldReader& in) {
        glm::vec3 from(0), to(0);
        Particle p{};
        in.triple("from", from);
        in.triple("to", to);
        in.number("width", p.size);
        in.color("color", p.color);
        p.at = from;
        p.along = to - from;
        p.look = Particle::Look::Streak;
        stage.add(p);
    }
    // Many copies, scattered over a rectangle.
    void readCrowd(FieldReader& in) {
        std::string name;
        int count = 10;
        glm::vec2 at(0), size(20);
        in.text("of", name);
        in.whole("count", count);
        in.pair("at", at);
        in.pair("size", size);
        auto model = look.models.find(name);
        if (!model) return in.problem("no model " + name);
        models.push_back(model);
        for (int i = 0; i < count; ++i) {
            ++seed;
            glm::vec2 p = at + size * (glm::vec2(scatter(float(seed), 1), scatter(float(seed), 2)) - .5f);
            glm::vec3 place(p.x, land ? land->height(p) : 0, p.y);
            float heading = 150 + 60 * scatter(float(seed), 3);
            stage.add({.model = model.get(),
                       .place = glm::translate(glm::mat4(1), place) * glm::mat4_cast(euler(0, heading, 0))});
        }
    }
    void readModel(const std::string& name, FieldReader& in) {
        auto model = look.models.find(name);
        if (!model) return in.problem("no model " + name);
        glm::vec3 at(0), turn(0);
        float scale = 1, ground = 0;
        Stage::Thing thing{.model = model.get()};
        in.triple("at", at);
        in.triple("turn", turn);
        in.number("scale", scale);
        in.color("tint", thing.surface.tint);
        if (in.number("ground", ground) && land) at.y = land->height({at.x, at.z}) + ground;
        if (model->land()) land = model->land();
        thing.place =
            glm::scale(glm::translate(glm::mat4(1), at) * glm::mat4_cast(euler(turn)), glm::vec3(scale));
        stage.add(thing);
        models.push_back(model);
    }
};

void measure(Look& look, const Scene& scene, const Quality& quality, int rounds) {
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
    Scene scene{look, file};
    for (auto& node : readContent(file, look.problems)) scene.read(node);
    scene.stage.time = 3.1f;
    Quality chosen = Quality::level(quality);
    if (rounds > 0) measure(look, scene, chosen, rounds);
    look.renderer.draw(scene.stage, scene.view, chosen);
}
