/*
 * Turns questions about rays, balls and volumes into searches by PhysicsWorld, which places moved
 * colliders before it looks. Rays and balls share cast(), a ray having radius zero, and a question
 * for one hit passes a span of one. The overlap questions gather candidates by their boxes and let
 * the solids decide.
 */
#include "engine/physics/Physics.h"
#include "engine/physics/PhysicsWorld.h"

namespace engine::physics {

Hit ray(const Ray& ray, float length, int layers, Triggers triggers) {
    Hit hit;
    PhysicsWorld::get().cast(ray, 0, length, {&hit, 1}, {layers, triggers});
    return hit;
}
int ray(const Ray& ray, float length, std::span<Hit> hits, int layers, Triggers triggers) {
    return PhysicsWorld::get().cast(ray, 0, length, hits, {layers, triggers});
}
Hit line(Vec3 from, Vec3 to, int layers, Triggers triggers) {
    // The direction need not have length one, as cast() divides by its length. From (0, 0, 0) to
    // (0, 3, 4) the reach is 5; two equal points give no hit.
    return ray({from, to - from}, distance(from, to), layers, triggers);
}

Hit sphereCast(const Ray& ray, float radius, float length, int layers, Triggers triggers) {
    Hit hit;
    PhysicsWorld::get().cast(ray, radius, length, {&hit, 1}, {layers, triggers});
    return hit;
}
int sphereCast(const Ray& ray, float radius, float length, std::span<Hit> hits, int layers,
               Triggers triggers) {
    return PhysicsWorld::get().cast(ray, radius, length, hits, {layers, triggers});
}

template <class F>
static int overlap(Vec3 low, Vec3 high, std::span<Ref<Collider>> found, PhysicsWorld::Filter filter,
                   F&& touches) {
    size_t count = 0;
    // The callback below writes before it checks the room left, so an empty span must not get
    // there.
    if (found.empty()) return 0;
    PhysicsWorld::get().inBox(low, high, filter, [&](Collider& c) {
        if (touches(c)) found[count++] = Ref(&c);
        // Ends the search once the span is full. The colliders found are in the tree's order, not
        // by distance.
        return count < found.size();
    });
    return int(count);
}

int overlapSphere(Vec3 middle, float radius, std::span<Ref<Collider>> found, int layers, Triggers triggers) {
    return overlap(middle - Vec3(radius), middle + Vec3(radius), found, {layers, triggers}, [&](Collider& c) {
        // Into the collider's space: a middle at x 5 is at x 2 for an unturned collider at x 3.
        // The scale is already in the solid.
        Vec3 local = fromBt(PhysicsWorld::placeOf(c).inverse() * bt(middle));
        return PhysicsWorld::solidOf(c).touchesBall(local, radius);
    });
}

int overlapCapsule(Vec3 from, Vec3 to, float radius, std::span<Ref<Collider>> found, int layers,
                   Triggers triggers) {
    Vec3 way = to - from;
    Solid capsule = Solid::capsule(radius, length(way) / 2);
    // Turns the capsule's Y axis onto the line. Two equal ends give no direction to normalize, and
    // the capsule is then an unturned ball.
    btQuaternion turn =
        length(way) > 0 ? shortestArcQuat({0, 1, 0}, bt(normalized(way))) : btQuaternion::getIdentity();
    btTransform place(turn, bt((from + to) * 0.5f));
    return overlap(glm::min(from, to) - Vec3(radius), glm::max(from, to) + Vec3(radius), found,
                   {layers, triggers}, [&](Collider& c) {
                       return Solid::touch(capsule, place, PhysicsWorld::solidOf(c),
                                           PhysicsWorld::placeOf(c));
                   });
}

}
