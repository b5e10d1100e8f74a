#pragma once
#include <glm/vec2.hpp>
#include <glm/vec3.hpp>

namespace engine {

// Numbers from 0 to 1 that look random and are always the same for the same place.
float scatter(float x, float y);
float scatter(glm::vec3 p);
// The same, flowing softly from one whole place to the next.
float softNoise(glm::vec2 p);
float softNoise(glm::vec3 p);

}
