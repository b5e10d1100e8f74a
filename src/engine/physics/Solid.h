#pragma once
#include "engine/math/Vector.h"
#include <btBulletDynamicsCommon.h>
#include <memory>
#include <span>
#include <vector>

namespace engine {

inline btVector3 bt(Vec3 v) { return {v.x, v.y, v.z}; }
inline btQuaternion bt(Quat q) { return {q.x, q.y, q.z, q.w}; }
inline Vec3 fromBt(const btVector3& v) { return {v.x(), v.y(), v.z()}; }
inline Quat fromBt(const btQuaternion& q) { return {q.w(), q.x(), q.y(), q.z()}; }

// Triangles with a tree to find them by; shared by all colliders of one model.
class TriangleTree {
public:
    explicit TriangleTree(std::vector<Vec3> corners);  // three each, clockwise from outside

    // Calls `found` with the corners of every triangle whose box touches this one.
    template <class F> void inBox(Vec3 low, Vec3 high, F&& found) const {
        struct Callback : btTriangleCallback {
            F& found;
            explicit Callback(F& f) : found(f) {}
            void processTriangle(btVector3* t, int, int) override {
                found(fromBt(t[0]), fromBt(t[1]), fromBt(t[2]));
            }
        } callback(found);
        shape_->processAllTriangles(&callback, bt(low), bt(high));
    }
    // The same for those that a box on its way may touch.
    template <class F> void alongWay(Vec3 from, Vec3 to, Vec3 half, F&& found) const {
        struct Callback : btTriangleCallback {
            F& found;
            explicit Callback(F& f) : found(f) {}
            void processTriangle(btVector3* t, int, int) override {
                found(fromBt(t[0]), fromBt(t[1]), fromBt(t[2]));
            }
        } callback(found);
        shape_->performConvexcast(&callback, bt(from), bt(to), bt(-half), bt(half));
    }
    btBvhTriangleMeshShape& shape() const { return *shape_; }
    const std::vector<Vec3>& corners() const { return corners_; }

private:
    std::vector<Vec3> corners_;
    std::vector<int> numbers_;
    btTriangleIndexVertexArray array_;
    std::unique_ptr<btBvhTriangleMeshShape> shape_;
};

// The shape of a collider, seen from its own middle. Boxes, balls and capsules are exact: the library's rays
// are up to 3 cm off on them. It still gets a shape for what it does well.
class Solid {
public:
    static Solid box(Vec3 half);
    static Solid ball(float radius);
    static Solid capsule(float radius,
                         float halfLine);  // along y; from the middle to the end of the line within
    static Solid mesh(std::shared_ptr<const TriangleTree> triangles, Vec3 scale);

    struct Touch {
        float distance;  // along the way
        Vec3 point, normal;
    };
    // From outside only; the backs of triangles let it through. `direction` has length 1.
    bool ray(Vec3 from, Vec3 direction, float length, Touch& touch) const;
    // The same for a ball. One that already touches the solid passes it.
    bool ballCast(Vec3 from, float radius, Vec3 direction, float length, Touch& touch) const;
    // The nearest point of it within `reach`; the point itself when that lies inside.
    bool nearest(Vec3 point, float reach, Vec3& found) const;
    bool touchesBall(Vec3 middle, float radius) const;
    // Both with their places in the world.
    static bool touch(const Solid& a, const btTransform& placeA, const Solid& b, const btTransform& placeB);
    // How a convex shape that reaches into this solid by less than its margin gets out again.
    struct Push {
        Vec3 away;
        float depth;
    };
    void pushes(const btConvexShape& other, const btTransform& its, const btTransform& mine,
                std::vector<Push>& out) const;

    // Three corners each, clockwise from outside; round solids as the box around them.
    void triangles(const btTransform& place, std::vector<Vec3>& corners) const;

    btCollisionShape& shape() const { return *shape_; }
    bool isMesh() const { return bool(triangles_); }

private:
    enum class Kind : uint8_t { Box, Ball, Capsule, Mesh };
    Vec3 nearestOfConvex(Vec3 point) const;
    bool rayBox(Vec3 from, Vec3 direction, Touch& touch) const;
    bool rayBall(Vec3 from, Vec3 direction, Touch& touch) const;
    bool rayCapsule(Vec3 from, Vec3 direction, Touch& touch) const;
    bool rayMesh(Vec3 from, Vec3 direction, float length, Touch& touch) const;

    Kind kind_ = Kind::Ball;
    Vec3 half_{0};  // of a box; the scale of a mesh
    float radius_ = 0, line_ = 0;
    std::shared_ptr<const TriangleTree> triangles_;
    std::unique_ptr<btCollisionShape> shape_;
};

}
