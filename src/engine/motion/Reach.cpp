/*
 * Bends a two-bone limb in world space: the upper bone turns first, to bring the middle joint
 * where `middleJoint` puts it, then the lower bone turns its end towards the goal.
 */
#include "engine/motion/Reach.h"
#include "engine/scene/SceneObject.h"
#include <glm/gtx/quaternion.hpp>

namespace engine {

static void point(SceneObject& bone, Vec3 end, Vec3 to) {
    Vec3 from = normalized(end - bone.position()), way = normalized(to - bone.position());
    if (!same(from, way)) bone.setRotation(glm::rotation(from, way) * bone.rotation());
}

void Reach::bend(SceneObject& wrist) const {
    SceneObject* lower = wrist.parent();
    SceneObject* upper = lower ? lower->parent() : nullptr;
    if (!upper || weight <= 0) return;
    Vec3 shoulder = upper->position(), joint = lower->position(), end = wrist.position();
    Vec3 goal = lerp(end, this->hand, weight), side = lerp(joint, elbow, elbowWeight) - shoulder;
    point(*upper, joint, middleJoint(shoulder, goal, distance(shoulder, joint), distance(joint, end), side));
    // The wrist is asked for again because turning the upper bone has carried it along; `end` is
    // out of date here.
    point(*lower, wrist.position(), goal);
}

Vec3 middleJoint(Vec3 from, Vec3 to, float upper, float lower, Vec3 bend) {
    Vec3 way = to - from;
    float length = std::min(glm::length(way), (upper + lower) * .999f);
    way = glm::normalize(way + 1e-9f);
    // Law of cosines: with bones of 3 and 4 and ends 5 apart, `along` is (25 + 9 - 16) / 10 = 1.8
    // and `aside` 2.4.
    float along = (length * length + upper * upper - lower * lower) / (2 * length);
    float aside = std::sqrt(std::max(0.f, upper * upper - along * along));
    Vec3 side = bend - way * glm::dot(bend, way);
    if (glm::length(side) < 1e-4f) side = glm::cross(way, std::abs(way.y) < .9f ? Up : Right);
    return from + way * along + glm::normalize(side) * aside;
}

}
