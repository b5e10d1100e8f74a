#pragma once
#include "engine/math/Vector.h"
#include <vector>

namespace engine {
class Model;
}

namespace survey {

using engine::Vec2;
using engine::Vec3;

// A map's solid models as heights, a metre apart: the ground, and the top of what stands on it. The sea's
// surface is at 0.
class Terrain {
public:
    static constexpr int Reach = 230;  // metres from the middle

    Terrain();
    void add(const engine::Model& model);

    float ground(Vec2 at) const { return ground_[cell(at)]; }
    float obstacle(Vec2 at) const { return top_[cell(at)] - ground(at); }  // how high it stands
    Vec3 on(Vec2 at) const { return {at.x, ground(at), at.y}; }

    bool isWalkable(Vec2 at) const;
    bool isOpen(Vec2 at, float radius) const;  // walkable all around
    bool sees(Vec3 eye, Vec3 target) const;
    // The cells that a vehicle can reach from there.
    std::vector<bool> reachable(Vec2 from) const;
    static size_t cell(Vec2 at);

private:
    static void raise(std::vector<float>& heights, Vec3 a, Vec3 b, Vec3 c);

    std::vector<float> ground_, top_;
};

}
