/*
 * Collects what a frame shows into flat lists, which the drawers then read. Poses and band points
 * of all things share one array each, and entries refer to them by index, so these stay right
 * while the arrays grow. Only outline computes something from the lists: where the boxes of the
 * parts fall on the picture.
 */
#include "engine/draw/Stage.h"
#include "engine/draw/Model.h"
#include "engine/draw/View.h"

namespace engine {

void Stage::clear() {
    things_.clear();
    poses_.clear();
    particles_.clear();
    lights_.clear();
    bandPoints_.clear();
    bands_.clear();
    boards_.clear();
}

void Stage::add(const Thing& thing) {
    if (!thing.model) return;
    bool scenery = thing.model->land();
    // A pose counts only with exactly one matrix for each part; otherwise the model is shown at
    // rest.
    bool posed = thing.pose.size() == thing.model->parts().size();
    things_.push_back({thing.model, thing.place, uint32_t(poses_.size()),
                       posed ? uint32_t(thing.pose.size()) : 0, thing.surface, thing.layer, thing.shadow,
                       scenery});
    if (posed) poses_.insert(poses_.end(), thing.pose.begin(), thing.pose.end());
    // Copies become things of their own, at rest, with their place and tint applied on top of
    // those of the thing.
    for (auto& copy : thing.model->copies()) {
        Surface surface = thing.surface;
        surface.tint = surface.tint * copy.tint;
        things_.push_back(
            {copy.model.get(), thing.place * copy.place, 0, 0, surface, thing.layer, thing.shadow, scenery});
    }
    for (auto& lamp : thing.model->lamps())
        lights_.push_back({glm::vec3(thing.place * glm::vec4(lamp.at, 1)),
                           glm::vec3(lamp.color.r, lamp.color.g, lamp.color.b) * lamp.power, lamp.reach});
}

void Stage::band(std::span<const BandPoint> points, const Picture* picture, bool light) {
    if (points.size() < 2) return;
    uint32_t begin = uint32_t(bandPoints_.size());
    bandPoints_.insert(bandPoints_.end(), points.begin(), points.end());
    bands_.push_back({begin, uint32_t(bandPoints_.size()), picture, light});
}

void Stage::board(const Picture& picture, const glm::mat4& place, Color tint) {
    boards_.push_back({&picture, place, tint});
}

Stage::Outline Stage::outline(const View& view, glm::vec2 pixels) const {
    Outline outline;
    glm::mat4 toScreen = view.toScreen(pixels.x / pixels.y);
    for (auto& thing : things_) {
        // A bit for each layer: layers 5, binary 101, shows layers 0 and 2.
        if (!(view.layers >> thing.layer & 1)) continue;
        auto& model = *thing.model;
        auto* parts = thing.parts ? &poses_[thing.pose] : model.restPose().data();
        auto& tint = thing.surface.tint;
        // A new tint or glow moves no corner, so it has to show in `look`.
        for (float value : {float(model.parts().size()), tint.r, tint.g, tint.b, tint.a, thing.surface.glow})
            outline.look = outline.look * 31 + std::hash<float>()(value);
        outline.look = outline.look * 31 + std::hash<const Model*>()(&model);
        for (size_t i = 0; i < model.parts().size(); ++i) {
            auto& box = model.partBoxes()[i];
            if (box.low.x > box.high.x || parts[i][3][3] == 0) continue;  // nothing there, or hidden
            glm::mat4 m = toScreen * thing.place * parts[i];
            // The bits choose the sides: corner 5, binary 101, is high x, low y, high z.
            for (int corner = 0; corner < 8; ++corner) {
                glm::vec3 at(corner & 1 ? box.high.x : box.low.x, corner & 2 ? box.high.y : box.low.y,
                             corner & 4 ? box.high.z : box.low.z);
                glm::vec4 seen = m * glm::vec4(at, 1);
                // From -1..1 to pixels: .5 becomes .75, or 600 of 800. The lower limit on w avoids
                // dividing by zero or less for corners beside or behind the eye.
                outline.corners.push_back((glm::vec2(seen) / std::max(seen.w, 1e-3f) * .5f + .5f) * pixels);
            }
        }
    }
    return outline;
}

}
