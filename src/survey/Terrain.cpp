/*
 * Keeps heights in cells of one metre, ground and highest surface apart, and answers questions
 * about them. Models have to go in first through add, which spreads their triangles over the cells
 * by raise. The queries build on one another: reachable asks isOpen, which asks isWalkable at each
 * point, while sees looks only at the highest surfaces.
 */
#include "survey/Terrain.h"
#include "engine/draw/Model.h"

namespace survey {

using engine::Model;

static constexpr int Side = 2 * Terrain::Reach + 1;
static constexpr float Nothing = -100;

// The top starts as a copy of the ground, so ground_ has to be declared before top_ in the class.
Terrain::Terrain() : ground_(Side * Side, Nothing), top_(ground_) {}

// Rounds to the nearest cell and puts points beyond the edge into the edge cells. With a Reach of
// 10, 2.4 falls into index 12 and 2.6 into 13.
size_t Terrain::cell(Vec2 at) {
    auto index = [](float v) { return size_t(std::clamp(int(v + Reach + .5f), 0, Side - 1)); };
    return index(at.y) * Side + index(at.x);
}

void Terrain::raise(std::vector<float>& heights, Vec3 a, Vec3 b, Vec3 c) {
    auto lift = [&](Vec3 p) {
        float& height = heights[cell({p.x, p.z})];
        height = std::max(height, p.y);
    };
    Vec2 origin(a.x, a.z), u = Vec2(b.x, b.z) - origin, v = Vec2(c.x, c.z) - origin;
    float area = u.x * v.y - u.y * v.x;
    // Upright triangles cover no area seen from above, and the shares below are divided by it.
    if (std::abs(area) < 1e-5f) return;
    Vec2 low = glm::max(glm::ceil(origin + glm::min(Vec2(0), glm::min(u, v))), Vec2(-Reach));
    Vec2 high = glm::min(origin + glm::max(Vec2(0), glm::max(u, v)), Vec2(Reach));
    for (float z = low.y; z <= high.y; ++z)
        for (float x = low.x; x <= high.x; ++x) {
            Vec2 p = Vec2(x, z) - origin;
            // How far to go along the edges to b and c to get to the point. Dividing by the signed
            // area makes the winding irrelevant, and the tolerances keep points on a shared edge.
            float s = (p.x * v.y - p.y * v.x) / area, t = (u.x * p.y - u.y * p.x) / area;
            if (s >= -1e-4f && t >= -1e-4f && s + t <= 1.0001f) lift(a + s * (b - a) + t * (c - a));
        }
}

void Terrain::add(const Model& model) {
    for (auto kind : {Model::Ground, Model::Things}) {
        auto& mesh = model.mesh(0, kind);
        auto corner = [&](size_t i) {
            auto& vertex = mesh.vertices[mesh.indices[i]];
            return Vec3(model.restPose()[vertex.part] * glm::vec4(vertex.at, 1));
        };
        for (size_t i = 0; i + 2 < mesh.indices.size(); i += 3) {
            Vec3 corners[]{corner(i), corner(i + 1), corner(i + 2)};
            // Ground raises both fields, so the top is never below the ground.
            raise(top_, corners[0], corners[1], corners[2]);
            if (kind == Model::Ground)
                raise(ground_, corners[0], corners[1], corners[2]);
            else  // a thin wall may stand between two cells
                for (Vec3 p : corners) top_[cell({p.x, p.z})] = std::max(top_[cell({p.x, p.z})], p.y);
        }
    }
}

bool Terrain::isWalkable(Vec2 at) const {
    constexpr float Dry = .1f, Step = .3f, Steepest = .55f;
    float here = ground(at);
    return here > Dry && obstacle(at) < Step && std::abs(ground(at + Vec2(1, 0)) - here) < Steepest &&
           std::abs(ground(at + Vec2(0, 1)) - here) < Steepest &&
           std::max(std::abs(at.x), std::abs(at.y)) < Reach;
}

bool Terrain::isOpen(Vec2 at, float radius) const {
    for (float z = -radius; z <= radius; ++z)
        for (float x = -radius; x <= radius; ++x)
            if (!isWalkable(at + Vec2(x, z))) return false;
    return true;
}

bool Terrain::sees(Vec3 eye, Vec3 target) const {
    float steps = glm::distance(eye, target);
    // Both ends are left out: over 10 metres the points at 1 to 9 are tested.
    for (float step = 1; step < steps; ++step)
        if (Vec3 p = glm::mix(eye, target, step / steps); top_[cell({p.x, p.z})] > p.y) return false;
    return true;
}

std::vector<bool> Terrain::reachable(Vec2 from) const {
    std::vector<bool> reached(ground_.size()), tried(ground_.size());
    for (std::vector<Vec2> open{glm::round(from)}; !open.empty();) {
        Vec2 at = open.back();
        open.pop_back();
        if (tried[cell(at)]) continue;
        // Marked even when the place is not open, so that it is not tested again from its other
        // neighbours.
        tried[cell(at)] = true;
        if (!isOpen(at, 1)) continue;
        reached[cell(at)] = true;
        for (Vec2 step : {Vec2(1, 0), Vec2(-1, 0), Vec2(0, 1), Vec2(0, -1)}) open.push_back(at + step);
    }
    return reached;
}

}
