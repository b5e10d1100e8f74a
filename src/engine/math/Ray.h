/*
 * Describes a ray by its start and direction.
 */
#pragma once
#include "engine/math/Vector.h"

namespace engine {

struct Ray {
    Vec3 from{0}, direction{0, 0, 1};
    /* Counts in lengths of the direction, which is not normalised here: direction (0, 0, 2) at
       distance 3 lies 6 ahead. */
    Vec3 at(float distance) const { return from + direction * distance; }
};

}
