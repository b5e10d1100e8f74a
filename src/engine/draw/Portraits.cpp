/*
 * Draws models or whole scenes into pictures and keeps these in a map by a key of size and
 * content. Both `of` methods ask `known` for the entry, return its picture if there is one, and
 * otherwise store a new picture and let the shared renderer fill it. `sweep` and `makeRoom` drop
 * pictures that only the map still holds.
 */
#include "engine/draw/Portraits.h"
#include "engine/draw/Model.h"
#include "engine/draw/Picture.h"
#include "engine/draw/StageRenderer.h"
#include "engine/draw/StillScene.h"
#include "engine/math/Vector.h"

namespace engine {

using glm::vec2, glm::vec3;

namespace {

constexpr float FieldOfView = 22, Margin = 1.04f;

}

// Works in the eye's own space, where it looks along +z and the turn is undone. A point fits if
// its depth is at least its offset from the middle divided by the tangent of half the field of
// view: an offset of 1 at z 0 needs a distance of about 5.1.
View Portraits::fitting(const std::vector<vec3>& points, glm::quat turn, float aspect, float zoom) {
    float up = std::tan(FieldOfView * DegreesToRadians * .5f), across = up * aspect;
    glm::quat back = glm::conjugate(turn);
    std::vector<vec3> seen;
    vec3 low(1e9f), high(-1e9f);
    for (vec3 p : points) {
        seen.push_back(back * p);
        low = glm::min(low, seen.back());
        high = glm::max(high, seen.back());
    }
    vec2 middle((low.x + high.x) * .5f, (low.y + high.y) * .5f);
    float away = 0;
    for (int round = 0; round < 3; ++round) {  // moving the eye changes what reaches furthest
        away = 0;
        for (vec3 p : seen)
            away = std::max(
                {away, std::abs(p.x - middle.x) / across - p.z, std::abs(p.y - middle.y) / up - p.z});
        vec2 from(1e9f), to(-1e9f);
        for (vec3 p : seen) {
            vec2 flat = (vec2(p) - middle) / (p.z + away);
            from = glm::min(from, flat);
            to = glm::max(to, flat);
        }
        // The mean of the outermost projected points is how far the picture is off centre; times
        // `away` it becomes a shift in space.
        middle += (from + to) * .5f * away;
    }
    // Zoom 2 halves the distance, and the margin leaves a narrow rim.
    away *= Margin / zoom;
    View view;
    view.turn = turn;
    view.eye = turn * vec3(middle, -away);
    view.fieldOfView = FieldOfView;
    view.nearest = std::max(.05f, away * .2f);
    view.farthest = away * 3 + 50;
    return view;
}

// Sun and back light are given relative to the eye and turned with it, so a model is lit from the
// same side of the picture at every heading. Shadows cover just a little more than the model's
// radius.
Air Portraits::light(glm::quat turn, vec3 middle, float radius) {
    Air air;
    air.sky = false;
    air.fog = 0;
    air.brightness = .86f;
    air.sun = turn * vec3(-.45f, .72f, -.55f);
    air.sunLight = {1.85f, 1.7f, 1.5f};
    air.back = turn * vec3(.85f, .25f, .5f);
    air.backLight = {.95f, .55f, .26f};
    air.shade = {.13f, .115f, .10f};
    air.skyLight = {.34f, .37f, .42f};
    air.shadowReach = radius * 1.05f;
    air.shadowAhead = 0;
    air.shadowMiddle = middle;
    return air;
}

std::shared_ptr<Picture> Portraits::of(const Model& model, glm::ivec2 pixels, const Pose& pose) {
    char key[160];
    std::snprintf(key, sizeof key, "%dx%d %g %g %g %g %s", pixels.x, pixels.y, double(pose.turn.x),
                  double(pose.turn.y), double(pose.turn.z), double(pose.zoom), model.name().c_str());
    auto& known = this->known(key).picture;
    if (known) return known;
    known = std::make_shared<Picture>(Picture::Target{pixels.x, pixels.y});

    std::vector<vec3> points = model.triangles(1);
    // The new picture stays in the map even so, and a model without triangles is not tried again
    // on each call.
    if (points.empty()) return known;
    // The model turns to the left, so the eye goes round it to the right.
    glm::quat turn = euler(pose.turn.y, -pose.turn.x, pose.turn.z);
    View view = fitting(points, turn, float(known->width()) / float(known->height()), pose.zoom);
    float radius = glm::length(model.high() - model.low()) * .5f;
    view.creaseReach = radius * .09f;

    Stage stage;
    stage.air = light(turn, (model.low() + model.high()) * .5f, radius);
    stage.add({.model = &model});
    Quality quality = Quality::level(4);
    // Small ones are also drawn in mid-battle, where a larger shadow map than a weak machine's would stall
    // it.
    constexpr int Small = 256;
    if (std::max(pixels.x, pixels.y) <= Small) {
        quality.shadowSize = Quality::level(0).shadowSize;
        quality.samples = 1;  // it is drawn at twice its size anyway
    }
    renderer_.draw(stage, view, quality, *known);
    return known;
}

// Quality is not part of the key: a picture drawn earlier under this name and size comes back as
// it is, and `make` is not called.
std::shared_ptr<Picture> Portraits::of(const std::string& name, glm::ivec2 pixels, const Quality& quality,
                                       const std::function<StillScene()>& make) {
    auto& known = this->known(std::to_string(pixels.x) + "x" + std::to_string(pixels.y) + " " + name).picture;
    if (known) return known;
    known = std::make_shared<Picture>(Picture::Target{pixels.x, pixels.y});
    StillScene scene = make();
    renderer_.draw(scene.stage, scene.view, quality, *known);
    return known;
}

// Makes the entry if there is none, and stamps it with the running count for `makeRoom`. An entry
// without a picture is about to get one, hence the flag. References into an unordered_map stay
// valid while others are added.
Portraits::Known& Portraits::known(const std::string& key) {
    auto& known = known_[key];
    known.asked = ++asked_;
    if (!known.picture) hasGrown_ = true;
    return known;
}

// A count of 1 means that the map is the only holder.
void Portraits::sweep() {
    std::erase_if(known_, [](auto& entry) { return entry.second.picture.use_count() == 1; });
}

// Does nothing unless a picture was added since the last call. Only unheld pictures count towards
// the limit, since dropping others would free no memory.
void Portraits::makeRoom() {
    if (!std::exchange(hasGrown_, false)) return;
    constexpr size_t Most = 12 << 20;  // pixels; some six screens full
    std::vector<std::pair<uint64_t, const std::string*>> unheld;
    size_t sum = 0;
    auto pixels = [](const Known& known) {
        return size_t(known.picture->width()) * size_t(known.picture->height());
    };
    for (auto& [key, known] : known_) {
        if (known.picture.use_count() != 1) continue;
        // Pointers to the keys stay good while other entries are erased. The stamps differ, so
        // sorting puts the one asked for longest ago first.
        unheld.push_back({known.asked, &key});
        sum += pixels(known);
    }
    if (sum <= Most) return;
    std::sort(unheld.begin(), unheld.end());
    for (auto& [asked, key] : unheld) {
        if (sum <= Most) break;
        auto found = known_.find(*key);
        sum -= pixels(found->second);
        known_.erase(found);
    }
}

}
