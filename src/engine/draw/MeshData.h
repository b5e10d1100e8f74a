#pragma once
#include "engine/draw/Color.h"
#include <cstdint>
#include <functional>
#include <glm/vec3.hpp>
#include <vector>

namespace engine {

// What a surface is made of, beside its colour.
struct Material {
    uint8_t metal = 0;
    uint8_t gloss = 90;
    uint8_t glow = 0;  // shines by itself: at about 110 as its colour says, at 255 like a lamp
    uint8_t camo = 0;  // 255: painted with spots. Water uses it for its depth
};

struct MeshVertex {
    glm::vec3 at;     // within its part
    uint32_t normal;  // three signed numbers of 10 bits
    uint8_t red, green, blue;
    uint8_t part;
    Material material;

    glm::vec3 direction() const;
    static uint32_t pack(glm::vec3 normal);
};
static_assert(sizeof(MeshVertex) == 24);

// Triangles, clockwise seen from outside: cross(b - a, c - a) points out.
struct MeshData {
    std::vector<MeshVertex> vertices;
    std::vector<uint32_t> indices;

    // Makes equal corners one; most shapes are built without looking at their neighbours.
    void weld();
    // Leaves out the triangles of which all corners are hidden.
    MeshData without(const std::function<bool(glm::vec3)>& isHidden) const;
};

}
