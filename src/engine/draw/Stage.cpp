#include "engine/draw/Stage.h"
#include "engine/draw/Model.h"

namespace engine {

void Stage::clear() {
    things_.clear();
    poses_.clear();
    particles_.clear();
    lights_.clear();
    bandPoints_.clear();
    bands_.clear();
    boards_.clear();
    changing_.clear();
}

void Stage::add(const Thing& thing) {
    if (!thing.model) return;
    bool posed = thing.pose.size() == thing.model->parts().size();
    things_.push_back({thing.model, thing.place, uint32_t(poses_.size()),
                       posed ? uint32_t(thing.pose.size()) : 0, thing.surface, thing.layer, thing.shadow});
    if (posed) poses_.insert(poses_.end(), thing.pose.begin(), thing.pose.end());
    for (auto& copy : thing.model->copies()) {
        Surface surface = thing.surface;
        surface.tint = surface.tint * copy.tint;
        things_.push_back(
            {copy.model.get(), thing.place * copy.place, 0, 0, surface, thing.layer, thing.shadow});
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

void Stage::mesh(const MeshData& mesh, const glm::mat4& place, const Surface& surface) {
    changing_.push_back({mesh, place, surface});
}

}
