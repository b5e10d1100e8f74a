#pragma once
#include "engine/Engine.h"
#include "engine/math/Vector.h"

namespace engine {

// Bends an arm so that its hand gets to a place, or part of the way there. The hand's parent is the lower
// bone of the arm, and the next one the upper. The elbow points as it does now, or towards a hint.
struct Reach {
    Vec3 hand{0};
    float weight = 0;  // of the way
    Vec3 elbow{0};
    float elbowWeight = 0;

    void bend(SceneObject& hand) const;
};

// The middle joint of a limb between its ends, as elbow or knee; it lies towards `bend`.
Vec3 middleJoint(Vec3 from, Vec3 to, float upper, float lower, Vec3 bend);

}
