/*
 * Hashes places into repeatable numbers. scatter() gives a place a number of its own, while
 * softNoise() blends the numbers of the whole places around it with eased weights.
 */
#include "engine/draw/Noise.h"

namespace engine {

namespace {
// Whole numbers, so that all machines agree.
float mixed(int32_t x, int32_t y, int32_t z) {
    uint32_t h = uint32_t(x) * 374761393u + uint32_t(y) * 668265263u + uint32_t(z) * 3266489917u;
    h = (h ^ h >> 15) * 2246822519u;
    h = (h ^ h >> 13) * 3266489917u;
    h ^= h >> 16;
    return float(h & 0xffffff) / 16777215.f;
}
float bend(float t) { return t * t * (3 - 2 * t); }
float between(float a, float b, float t) { return a + (b - a) * t; }
}

// Places are cut to steps of 1/4096 before mixing: .5 becomes 2048, and two places within one step
// get the same number.
float scatter(float x, float y) { return mixed(int32_t(x * 4096), int32_t(y * 4096), 7); }
float scatter(glm::vec3 p) { return mixed(int32_t(p.x * 4096), int32_t(p.y * 4096), int32_t(p.z * 4096)); }

float softNoise(glm::vec2 p) { return softNoise(glm::vec3(p, 0)); }

float softNoise(glm::vec3 p) {
    glm::vec3 cell = glm::floor(p), part = p - cell;
    int32_t x = int32_t(cell.x), y = int32_t(cell.y), z = int32_t(cell.z);
    float u = bend(part.x), v = bend(part.y);
    auto layer = [&](int32_t dz) {
        return between(between(mixed(x, y, z + dz), mixed(x + 1, y, z + dz), u),
                       between(mixed(x, y + 1, z + dz), mixed(x + 1, y + 1, z + dz), u), v);
    };
    // On a whole z one layer is enough, which halves the work for the flat overload.
    return part.z == 0 ? layer(0) : between(layer(0), layer(1), bend(part.z));
}

}
