/*
 * Turns a scene's outline into a stage and a view in one pass, in the order of its lines. A line's
 * name picks its reader; a name that is none of the known words is taken as a model's. The order
 * counts: a model with land sets the ground for later models and crowds. Effects and crowds draw
 * seeds from one counter, so a line added early changes the chance values of those behind it.
 */
#include "engine/draw/StillScene.h"
#include "engine/draw/FieldReader.h"
#include "engine/draw/Land.h"
#include "engine/draw/Model.h"
#include "engine/draw/Noise.h"
#include "engine/math/Vector.h"
#include <glm/gtc/matrix_transform.hpp>

namespace engine {

StillScene::StillScene(const core::Outline& node, std::string_view file, const ModelShelf& models,
                       const EffectShelf& effects, core::Problems& problems) :
    shelf_(models), effects_(effects) {
    stage.time = 3.1f;  // waves have formed
    for (auto& line : node.nodes) {
        if (line.name == "Air") {
            stage.air = Air::read(line, file, problems);
            continue;
        }
        FieldReader in(line, file, problems);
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

void StillScene::readView(FieldReader& in) {
    glm::vec3 eye(0, 2, -5), at(0);
    float fov = 45;
    in.triple("eye", eye);
    in.triple("look", at);
    in.number("fov", fov);
    // This replaces the whole view, so near, focus and the rest must be read after it or they
    // would be lost.
    view = View::looking(eye, at, fov);
    in.number("near", view.nearest);
    in.number("focus", view.focus);
    in.number("softness", view.softness);
    in.number("rush", view.rush);
    in.flag("thermal", view.thermal);
}

void StillScene::readEffect(FieldReader& in) {
    std::string kind;
    Effect::Moment moment;
    in.text("kind", kind);
    in.triple("at", moment.at);
    in.number("age", moment.age);
    in.number("scale", moment.scale);
    // Crowds move this counter too: after a first crowd of 9, which takes 2 to 10, an effect gets
    // 11.
    moment.seed = ++seed_;
    if (auto* effect = effects_.find(kind))
        stage.add(*effect, moment);
    else
        in.problem("there is no effect " + kind);
}

void StillScene::readStreak(FieldReader& in) {
    glm::vec3 from(0), to(0);
    Particle p{};
    in.triple("from", from);
    in.triple("to", to);
    in.number("width", p.size);
    in.color("color", p.color);
    p.at = from;
    p.along = to - from;
    p.look = Particle::Kind::Streak;
    stage.add(p);
}

const Model* StillScene::find(const std::string& name, FieldReader& in) {
    auto model = shelf_.find(name);
    if (!model) return in.problem("there is no model " + name), nullptr;
    // The stage gets a bare pointer; this share keeps the model alive as long as the scene.
    models_.push_back(model);
    return model.get();
}

// Many copies, scattered over a rectangle.
void StillScene::readCrowd(FieldReader& in) {
    std::string name;
    int count = 10;
    glm::vec2 at(0), size(20);
    in.text("of", name);
    in.whole("count", count);
    in.pair("at", at);
    in.pair("size", size);
    auto* model = find(name, in);
    for (int i = 0; model && i < count; ++i) {
        ++seed_;
        // `at` is the middle: with at=0,20 size=30,8, scatter values of 0 give -15,16 and values
        // of .5 give 0,20.
        glm::vec2 p = at + size * (glm::vec2(scatter(float(seed_), 1), scatter(float(seed_), 2)) - .5f);
        glm::vec3 place(p.x, land_ ? land_->height(p) : 0, p.y);
        float heading = 150 + 60 * scatter(float(seed_), 3);
        stage.add({.model = model,
                   .place = glm::translate(glm::mat4(1), place) * glm::mat4_cast(euler(0, heading, 0))});
    }
}

void StillScene::readModel(const std::string& name, FieldReader& in) {
    glm::vec3 at(0), turn(0);
    float scale = 1, ground = 0;
    Stage::Thing thing;
    in.triple("at", at);
    in.triple("turn", turn);
    in.number("scale", scale);
    in.color("tint", thing.surface.tint);
    // Takes the place of the height in `at`, whose x and z must be read before. With no land so
    // far, `at` keeps its height.
    if (in.number("ground", ground) && land_) at.y = land_->height({at.x, at.z}) + ground;
    thing.model = find(name, in);
    if (!thing.model) return;
    // Set after this model's own height is found, so it counts for later lines only.
    if (thing.model->land()) land_ = thing.model->land();
    // Scaled first, then turned, then moved: the scale does not stretch `at`.
    thing.place =
        glm::scale(glm::translate(glm::mat4(1), at) * glm::mat4_cast(euler(turn)), glm::vec3(scale));
    stage.add(thing);
}

}
