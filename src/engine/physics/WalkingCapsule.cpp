#include "engine/physics/WalkingCapsule.h"
#include "engine/physics/Physics.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/scene/World.h"

namespace engine {

REGISTER_COMPONENT(WalkingCapsule);

void WalkingCapsule::move(Vec3 way) {
    if (!isRunning() || !isFinite(way)) return;
    Vec3 start = object()->position(), at = start;
    onGround_ = false;
    // Steps shorter than the radius never pass a wall.
    int steps = std::clamp(int(length(way) / (radius() * 0.5f)) + 1, 1, 200);
    for (int i = 0; i < steps; ++i) {
        at += way / float(steps);
        for (int round = 0; round < 4 && makeRoom(at); ++round) {
        }
    }
    object()->setPosition(at);
    float seconds = world().frameTime();
    velocity_ = seconds > 0 ? (at - start) / seconds : Vec3(0);
}

// Moves it out of the solid that it reaches into most; false if there is none.
bool WalkingCapsule::makeRoom(Vec3& at) {
    Vec3 scale = object()->scale();
    float thick = radius() * std::max(std::abs(scale.x), std::abs(scale.z));
    float line = std::max(std::abs(height() * scale.y) - 2 * thick, 0.f);
    btCapsuleShape capsule(thick, line);
    Vec3 middle = at + scale * center();
    btTransform place(btQuaternion::getIdentity(), bt(middle));
    Vec3 half(thick, line / 2 + thick, thick);
    std::vector<Solid::Push> pushes;
    PhysicsWorld::get().inBox(
        middle - half, middle + half, {physics::DefaultLayers, physics::Triggers::Pass}, [&](Collider& c) {
            if (!c.object()->isBelow(object()))
                PhysicsWorld::solidOf(c).pushes(capsule, place, PhysicsWorld::placeOf(c), pushes);
            return true;
        });
    const Solid::Push* deepest = nullptr;
    for (auto& push : pushes)
        if (!deepest || push.depth > deepest->depth) deepest = &push;
    if (!deepest) return false;
    // What it touches low enough carries it: it is lifted, and does not slip off.
    bool carries = deepest->away.y > 0 && thick * (1 - deepest->away.y) <= stepHeight;
    onGround_ |= carries;
    at += carries ? Vec3(0, deepest->depth / deepest->away.y, 0) : deepest->away * deepest->depth;
    return deepest->depth > 1e-4f;
}

}
