#pragma once
#include "engine/Engine.h"
#include "engine/math/Vector.h"

// Where can one walk, and how does one get there? Without a mesh the answers are: nowhere, and not at all.
namespace engine {

enum class PathStatus : uint8_t { Complete, Partial, Invalid };

// The way along the ground, from its start on.
struct NavPath {
    PathStatus status = PathStatus::Invalid;
    std::vector<Vec3> corners;
    float length() const;
};

namespace navigation {

// The nearest point of the mesh within a radius; false if there is none. Who stands on it gets the own place.
bool nearest(Vec3 point, float radius, Vec3& found);
// True if there is a way, even one that ends before the goal.
bool findPath(Vec3 from, Vec3 to, NavPath& path);
// Whether something lies in the straight way, and where.
bool isBlocked(Vec3 from, Vec3 to, Vec3* where = nullptr);

}
}
