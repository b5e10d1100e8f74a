#pragma once
#include <array>
#include <cstdint>
#include <glm/vec2.hpp>
#include <span>
#include <vector>

namespace engine {

// Above 0 if the outline runs to the left (seen with y up).
float polygonArea(std::span<const glm::vec2> outline);

// Cuts an outline that runs to the left into triangles. It may bend inwards but not cross itself.
std::vector<std::array<uint32_t, 3>> cutPolygon(std::span<const glm::vec2> outline);

}
