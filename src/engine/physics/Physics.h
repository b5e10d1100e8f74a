#pragma once
#include "engine/math/Ray.h"
#include "engine/physics/Collider.h"

// What is where? Every question sees the objects where they stand at this moment.
namespace engine::physics {

// A bit for each layer. Without a mask all count but layer 2, where volumes lie that shots pass.
constexpr int IgnoredLayer = 2, AllLayers = ~0, DefaultLayers = ~(1 << IgnoredLayer);
enum class Triggers : uint8_t { Count, Pass };

struct Hit {
    Vec3 point{0}, normal{0};
    float distance = 0;
    Ref<Collider> collider;  // null: nothing was hit

    explicit operator bool() const { return bool(collider); }
    SceneObject* object() const { return collider->object(); }
};

// The nearest hit. Colliders that the ray starts in are left out, and so are the backs of triangles. Its
// direction may have any length; `length` may be infinite.
Hit ray(const Ray& ray, float length = INFINITY, int layers = DefaultLayers,
        Triggers triggers = Triggers::Count);
// The nearest hits, a collider once, nearest first; answers how many.
int ray(const Ray& ray, float length, std::span<Hit> hits, int layers = DefaultLayers,
        Triggers triggers = Triggers::Count);
// What lies between two points.
Hit line(Vec3 from, Vec3 to, int layers = DefaultLayers, Triggers triggers = Triggers::Count);
// The same for a ball on its way.
Hit sphereCast(const Ray& ray, float radius, float length = INFINITY, int layers = DefaultLayers,
               Triggers triggers = Triggers::Count);
int sphereCast(const Ray& ray, float radius, float length, std::span<Hit> hits, int layers = DefaultLayers,
               Triggers triggers = Triggers::Count);

// The colliders that touch a ball, or a capsule given by the ends of its line; answers how many.
int overlapSphere(Vec3 middle, float radius, std::span<Ref<Collider>> found, int layers = DefaultLayers,
                  Triggers triggers = Triggers::Count);
int overlapCapsule(Vec3 from, Vec3 to, float radius, std::span<Ref<Collider>> found,
                   int layers = DefaultLayers, Triggers triggers = Triggers::Count);

}
