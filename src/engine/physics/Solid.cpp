/*
 * Answers geometric questions about one collider shape: what a ray or a moving ball meets, which
 * point is nearest, whether two solids overlap and which way out there is. Rays, nearest points
 * and ball casts take points in the solid's own coordinates, while overlaps and pushes take
 * transforms. Boxes, balls and capsules have formulas of their own; a mesh first asks its tree for
 * candidate triangles. The tree knows the triangles unscaled, so queries are divided by the scale
 * on the way in and corners multiplied by it on the way out. Solid against solid goes through the
 * library's convex distance test, for a mesh one triangle at a time.
 */
#include "engine/physics/Solid.h"
#include <BulletCollision/CollisionShapes/btScaledBvhTriangleMeshShape.h>
#include <BulletCollision/CollisionShapes/btTriangleShape.h>
#include <BulletCollision/NarrowPhaseCollision/btConvexPenetrationDepthSolver.h>
#include <BulletCollision/NarrowPhaseCollision/btGjkPairDetector.h>
#include <BulletCollision/NarrowPhaseCollision/btPointCollector.h>
#include <BulletCollision/NarrowPhaseCollision/btRaycastCallback.h>
#include <BulletCollision/NarrowPhaseCollision/btVoronoiSimplexSolver.h>

namespace engine {

// ---- triangles

TriangleTree::TriangleTree(std::vector<Vec3> corners) : corners_(std::move(corners)) {
    numbers_.resize(corners_.size());
    // Corners are not shared between triangles, so the numbers just count up: 0, 1, 2 is the first
    // triangle, 3, 4, 5 the second.
    for (size_t i = 0; i < numbers_.size(); ++i) numbers_[i] = int(i);
    btIndexedMesh mesh;
    mesh.m_numTriangles = int(numbers_.size() / 3);
    // The library keeps these pointers and copies nothing, so both vectors must stay as they are
    // while the shape lives.
    mesh.m_triangleIndexBase = reinterpret_cast<const unsigned char*>(numbers_.data());
    mesh.m_triangleIndexStride = 3 * sizeof(int);
    mesh.m_numVertices = int(corners_.size());
    mesh.m_vertexBase = reinterpret_cast<const unsigned char*>(corners_.data());
    mesh.m_vertexStride = sizeof(Vec3);
    mesh.m_vertexType = PHY_FLOAT;
    array_.addIndexedMesh(mesh);
    shape_ = std::make_unique<btBvhTriangleMeshShape>(&array_, true);
}

// Tries the corners first, then the edges, then the inside. d1 to d6 tell how far p lies along ab
// and ac, seen from a, b and c. With a (0,0,0), b (2,0,0), c (0,2,0) and p (1,-1,0), d1 is 2 and
// d3 is -2, so p lies beside ab and the answer is a + ab * 2/4 = (1,0,0).
static Vec3 nearestOnTriangle(Vec3 p, Vec3 a, Vec3 b, Vec3 c) {
    Vec3 ab = b - a, ac = c - a, ap = p - a;
    float d1 = dot(ab, ap), d2 = dot(ac, ap);
    if (d1 <= 0 && d2 <= 0) return a;
    Vec3 bp = p - b;
    float d3 = dot(ab, bp), d4 = dot(ac, bp);
    if (d3 >= 0 && d4 <= d3) return b;
    if (d1 * d4 - d3 * d2 <= 0 && d1 >= 0 && d3 <= 0) return a + ab * (d1 / (d1 - d3));
    Vec3 cp = p - c;
    float d5 = dot(ab, cp), d6 = dot(ac, cp);
    if (d6 >= 0 && d5 <= d6) return c;
    if (d5 * d2 - d1 * d6 <= 0 && d2 >= 0 && d6 <= 0) return a + ac * (d2 / (d2 - d6));
    float va = d3 * d6 - d5 * d4, along = d4 - d3, back = d5 - d6;
    // For the same triangle and p (2,2,0), along and back are both 4, which gives the middle of
    // bc, (1,1,0).
    if (va <= 0 && along >= 0 && back >= 0) return b + (c - b) * (along / (along + back));
    Vec3 normal = cross(ab, ac);
    // Drops p onto the plane. The normal is not of length 1; dividing by its squared length makes
    // up for that without a root.
    return p - normal * (dot(ap, normal) / lengthSquared(normal));
}

// ---- making

Solid Solid::box(Vec3 half) {
    Solid s;
    s.kind_ = Kind::Box;
    s.half_ = half;
    auto shape = std::make_unique<btBoxShape>(bt(half));
    shape->setMargin(0);  // else its corners are round
    s.shape_ = std::move(shape);
    return s;
}
Solid Solid::ball(float radius) {
    Solid s;
    s.kind_ = Kind::Ball;
    s.radius_ = radius;
    s.shape_ = std::make_unique<btSphereShape>(radius);
    return s;
}
Solid Solid::capsule(float radius, float halfLine) {
    Solid s;
    s.kind_ = Kind::Capsule;
    s.radius_ = radius;
    s.line_ = halfLine;
    // The library wants the whole line between the centres of the round ends: radius 0.5 and
    // halfLine 1 give 2 here and a capsule 3 high.
    s.shape_ = std::make_unique<btCapsuleShape>(radius, halfLine * 2);
    return s;
}
Solid Solid::mesh(std::shared_ptr<const TriangleTree> triangles, Vec3 scale) {
    Solid s;
    s.kind_ = Kind::Mesh;
    s.half_ = scale;
    // The scaled shape holds a bare pointer into the tree; triangles_ keeps the tree alive for it.
    // The pointer has to be taken before the move below empties `triangles`.
    s.shape_ = std::make_unique<btScaledBvhTriangleMeshShape>(&triangles->shape(), bt(scale));
    s.triangles_ = std::move(triangles);
    return s;
}

// ---- rays

bool Solid::ray(Vec3 from, Vec3 direction, float length, Touch& touch) const {
    if (kind_ == Kind::Mesh) return rayMesh(from, direction, length, touch);
    bool hits = kind_ == Kind::Box    ? rayBox(from, direction, touch)
                : kind_ == Kind::Ball ? rayBall(from, direction, touch)
                                      : rayCapsule(from, direction, touch);
    // The helpers treat the ray as an endless line, so a solid behind the start comes out with a
    // negative distance, as does a box around the start. After a false, `touch` may hold such
    // leftovers.
    if (!hits || touch.distance < 0 || touch.distance > length) return false;
    touch.point = from + direction * touch.distance;
    return true;
}

// Cuts the line with the pair of planes of each axis; it is inside the box from the last entry to
// the first exit. With half 1 all round, from (-3,0,0) along x, it enters at 2 and leaves at 4, so
// the distance is 2 and the normal is -x.
bool Solid::rayBox(Vec3 from, Vec3 direction, Touch& touch) const {
    float enters = -INFINITY, leaves = INFINITY;
    int side = -1;
    for (int k = 0; k < 3; ++k) {
        // Parallel to these planes the ray is between them all the way or not at all, and the
        // division below would fail.
        if (direction[k] == 0) {
            if (std::abs(from[k]) > half_[k]) return false;
            continue;
        }
        float near = (-half_[k] - from[k]) / direction[k], far = (half_[k] - from[k]) / direction[k];
        if (near > far) std::swap(near, far);
        // The axis entered last is the face that is hit, so it gives the normal.
        if (near > enters) {
            enters = near;
            side = k;
        }
        leaves = std::min(leaves, far);
    }
    if (side < 0 || enters > leaves) return false;
    touch.distance = enters;
    touch.normal = Vec3(0);
    touch.normal[side] = direction[side] > 0 ? -1.f : 1.f;
    return true;
}

// Expects the ball around 0 and a direction of length 1. `middle` is the way to the point nearest
// to the centre, `left` the square of half the chord. Radius 1 from (-3,0,0) along x gives middle
// 3, left 1 and distance 2.
bool Solid::rayBall(Vec3 from, Vec3 direction, Touch& touch) const {
    if (lengthSquared(from) < radius_ * radius_) return false;
    float middle = -dot(from, direction);
    float left = radius_ * radius_ - lengthSquared(from + direction * middle);
    if (left < 0) return false;
    touch.distance = middle - std::sqrt(left);
    touch.normal = normalized(from + direction * touch.distance);
    return true;
}

bool Solid::rayCapsule(Vec3 from, Vec3 direction, Touch& touch) const {
    // The nearest point of the inner line; a start closer to it than the radius is inside the
    // capsule.
    Vec3 onLine(0, std::clamp(from.y, -line_, line_), 0);
    if (lengthSquared(from - onLine) < radius_ * radius_) return false;
    // The tube between the ends, seen from above: a circle.
    float flat = direction.x * direction.x + direction.z * direction.z;
    // A ray that is all but vertical cannot enter through the side, and dividing by `flat` would
    // blow up. It goes on to the ends.
    if (flat > 1e-12f) {
        float middle = -(from.x * direction.x + from.z * direction.z) / flat;
        Vec3 nearest = from + direction * middle;
        float left = radius_ * radius_ - nearest.x * nearest.x - nearest.z * nearest.z;
        // A miss of the endless tube is a miss of the ends too, since they lie within it.
        if (left < 0) return false;
        // `left` is measured flat, the distance along the ray. With direction (0.6, 0.8, 0) flat
        // is 0.36, and half a chord of 0.5 becomes 0.5 / 0.6 = 0.83 along the way.
        float distance = middle - std::sqrt(left / flat);
        Vec3 at = from + direction * distance;
        // Higher or lower than the line, the tube is not part of the capsule and only an end can
        // be hit. A negative distance may be returned here: the capsule is convex, so a ray that
        // has left it does not come back.
        if (std::abs(at.y) <= line_) {
            touch.distance = distance;
            touch.normal = normalized({at.x, 0, at.z});
            return true;
        }
    }
    bool any = false;
    for (float end : {-line_, line_}) {
        Touch t;
        Solid cap;  // without a shape: only its radius counts here
        cap.radius_ = radius_;
        if (!cap.rayBall(from - Vec3(0, end, 0), direction, t) || (any && t.distance > touch.distance))
            continue;
        touch = t;
        any = true;
    }
    return any;
}

bool Solid::rayMesh(Vec3 from, Vec3 direction, float length, Touch& touch) const {
    struct Nearest : btTriangleRaycastCallback {
        btVector3 normal;
        bool hit = false;
        Nearest(const btVector3& a, const btVector3& b) :
            btTriangleRaycastCallback(a, b, kF_FilterBackfaces) {}
        btScalar reportHit(const btVector3& n, btScalar fraction, int, int) override {
            normal = n;
            hit = true;
            // The returned fraction becomes the new limit of the search, so later triangles count
            // only if they are nearer.
            return fraction;
        }
    };
    // Scaling both ends alike keeps fractions along the ray, so the hit fraction times the
    // unscaled `length` is the true distance.
    btVector3 a = bt(from / half_), b = bt((from + direction * length) / half_);
    Nearest nearest(a, b);
    triangles_->shape().performRaycast(&nearest, a, b);
    if (!nearest.hit) return false;
    touch.distance = nearest.m_hitFraction * length;
    // Normals scale the opposite way to points: with scale (2,1,1) a slope with normal (1,1,0)
    // gets (0.5,1,0) before normalizing.
    touch.normal = normalized(fromBt(nearest.normal) / half_);
    touch.point = from + direction * touch.distance;
    return true;
}

// ---- nearest points

Vec3 Solid::nearestOfConvex(Vec3 p) const {
    if (kind_ == Kind::Box) return glm::clamp(p, -half_, half_);
    // A capsule is a ball around the nearest point of its line, a ball the same around 0. Points
    // inside come back unchanged, which also keeps `away` from being 0 in the division.
    Vec3 core = kind_ == Kind::Capsule ? Vec3(0, std::clamp(p.y, -line_, line_), 0) : Vec3(0);
    float away = distance(p, core);
    return away <= radius_ ? p : core + (p - core) * (radius_ / away);
}

bool Solid::nearest(Vec3 point, float reach, Vec3& found) const {
    if (kind_ != Kind::Mesh) {
        found = nearestOfConvex(point);
        return distance(found, point) <= reach;
    }
    // Squared, to compare without roots. Starting at the reach makes it the limit for the first
    // triangle, and each find tightens it.
    float best = reach * reach;
    bool any = false;
    triangles_->inBox((point - Vec3(reach)) / half_, (point + Vec3(reach)) / half_,
                      [&](Vec3 a, Vec3 b, Vec3 c) {
                          // Measured at true size, because an uneven scale changes which point is
                          // nearest.
                          Vec3 at = nearestOnTriangle(point, a * half_, b * half_, c * half_);
                          float away = lengthSquared(at - point);
                          if (away > best) return;
                          best = away;
                          found = at;
                          any = true;
                      });
    return any;
}

bool Solid::touchesBall(Vec3 middle, float radius) const {
    Vec3 point;
    return nearest(middle, radius, point);
}

// ---- balls on their way

// Steps as far as nothing can be met, until next to nothing is left. `nearest` tells it for a place.
template <class F>
static bool march(Vec3 from, float radius, Vec3 direction, float length, F&& nearest, Solid::Touch& touch) {
    constexpr float Close = 1e-4f;
    float way = 0;
    // The gap is free in every direction, so the ball may go that far at once. Radius 1, 5 away
    // from a wall and straight at it: the gap is 4, and after that step it is 0, a touch at 4.
    // Grazing ways make ever smaller steps; when 100 are not enough, it counts as a miss.
    for (int step = 0; step < 100; ++step) {
        Vec3 at = from + direction * way, point = nearest(at);
        float gap = distance(at, point) - radius;
        if (gap < Close) {
            if (step == 0) return false;
            touch = {way, point, normalized(at - point)};
            return true;
        }
        // It may already lead away for good.
        if (dot(point - at, direction) <= 0) return false;
        way += gap;
        if (way > length) return false;
    }
    return false;
}

bool Solid::ballCast(Vec3 from, float radius, Vec3 direction, float length, Touch& touch) const {
    if (kind_ != Kind::Mesh)
        return march(from, radius, direction, length, [&](Vec3 p) { return nearestOfConvex(p); }, touch);
    // Asked for the mesh as a whole: march passes only the triangle that it starts on, and another
    // one could still report a touch.
    if (touchesBall(from, radius)) return false;
    bool any = false;
    triangles_->alongWay(
        from / half_, (from + direction * length) / half_, Vec3(radius) / half_, [&](Vec3 a, Vec3 b, Vec3 c) {
            auto nearest = [&](Vec3 p) { return nearestOnTriangle(p, a * half_, b * half_, c * half_); };
            if (march(from, radius, direction, length, nearest, touch)) {
                // Later triangles must be met within the shortened way, so `touch` ends up with
                // the first contact.
                length = touch.distance;
                any = true;
            }
        });
    return any;
}

// ---- solids against each other

namespace {

// Solids whose cores meet count as deep inside: looking for how deep would take a hundred times as long.
struct DeepInside : btConvexPenetrationDepthSolver {
    bool inside = false;
    bool calcPenDepth(btSimplexSolverInterface&, const btConvexShape*, const btConvexShape*,
                      const btTransform&, const btTransform&, btVector3&, btVector3&, btVector3&,
                      btIDebugDraw*) override {
        inside = true;
        return false;
    }
};

// Below 0 when they overlap; `normal` points from b to a.
float gap(const btConvexShape& a, const btTransform& placeA, const btConvexShape& b,
          const btTransform& placeB, btVector3* onB = nullptr, btVector3* normal = nullptr) {
    // A finite result takes the margins into account: a ball of radius 0.5 with its middle 0.4
    // from a triangle gives -0.1. Without a finite result, onB and normal stay unwritten.
    btVoronoiSimplexSolver simplex;
    DeepInside deep;
    btGjkPairDetector detector(&a, &b, &simplex, &deep);
    btGjkPairDetector::ClosestPointInput input;
    input.m_transformA = placeA;
    input.m_transformB = placeB;
    btPointCollector result;
    detector.getClosestPoints(input, result, nullptr);
    // Has to come before the look at the result, which means nothing once the cores meet.
    if (deep.inside) return -INFINITY;
    if (!result.m_hasResult) return INFINITY;
    if (onB) *onB = result.m_pointInWorld;
    if (normal) *normal = result.m_normalOnBInWorld;
    return result.m_distance;
}

template <class F>
void trianglesNear(const btConvexShape& convex, const btTransform& inMesh, const TriangleTree& tree,
                   Vec3 scale, F&& each) {
    btVector3 low, high;
    convex.getAabb(inMesh, low, high);
    tree.inBox(fromBt(low) / scale, fromBt(high) / scale, [&](Vec3 a, Vec3 b, Vec3 c) {
        // Lives only during the call, so `each` must not keep it.
        btTriangleShape triangle(bt(a * scale), bt(b * scale), bt(c * scale));
        // The library's default margin would thicken the triangle and make every gap too small.
        triangle.setMargin(0);
        each(triangle);
    });
}

}

bool Solid::touch(const Solid& a, const btTransform& placeA, const Solid& b, const btTransform& placeB) {
    if (a.isMesh() && b.isMesh()) return false;
    // Swapped so that only b can be a mesh, which the cast below relies on.
    if (a.isMesh()) return touch(b, placeB, a, placeA);
    auto& convex = static_cast<const btConvexShape&>(a.shape());
    if (!b.isMesh()) return gap(convex, placeA, static_cast<const btConvexShape&>(b.shape()), placeB) <= 0;
    bool touches = false;
    btTransform inMesh = placeB.inverse() * placeA;
    trianglesNear(convex, inMesh, *b.triangles_, b.half_, [&](btTriangleShape& triangle) {
        // The walk through the tree cannot be stopped, but after the first touch the costly test
        // is skipped.
        touches = touches || gap(convex, inMesh, triangle, btTransform::getIdentity()) <= 0;
    });
    return touches;
}

void Solid::pushes(const btConvexShape& other, const btTransform& its, const btTransform& mine,
                   std::vector<Push>& out) const {
    // `place` and `there` share one frame, and `back` turns the normal from it into the world. The
    // normal points from this solid to the other, the way the other has to go.
    auto push = [&](const btConvexShape& me, const btTransform& place, const btTransform& back,
                    const btTransform& there) {
        btVector3 normal;
        float g = gap(other, there, me, place, nullptr, &normal);
        // Deep overlaps come as -INFINITY, without depth or direction, and give no push.
        if (g < 0 && std::isfinite(g)) out.push_back({fromBt(back.getBasis() * normal), -g});
    };
    if (!isMesh())
        return push(static_cast<const btConvexShape&>(shape()), mine, btTransform::getIdentity(), its);
    btTransform inMesh = mine.inverse() * its;
    // Works in the frame of the mesh, so that its triangles need no transform. Each one that is
    // reached into adds its own push to `out`, which is not cleared.
    trianglesNear(other, inMesh, *triangles_, half_, [&](btTriangleShape& triangle) {
        push(triangle, btTransform::getIdentity(), mine, inMesh);
    });
}

void Solid::triangles(const btTransform& place, std::vector<Vec3>& corners) const {
    auto add = [&](Vec3 p) { corners.push_back(fromBt(place * bt(p))); };
    if (isMesh()) {
        for (Vec3 p : triangles_->corners()) add(p * half_);
        return;
    }
    Vec3 half = kind_ == Kind::Box ? half_ : Vec3(radius_, radius_ + line_, radius_);
    for (int side : {0, 1, 2})
        for (float out : {-1.f, 1.f}) {
            auto corner = [&](float u, float v) {
                Vec3 p;
                p[side] = out * half[side];
                p[(side + 1) % 3] = u * half[(side + 1) % 3];
                // `out` turns v round on one of two opposite sides; without it their triangles
                // would wind in opposite senses as seen from outside.
                p[(side + 2) % 3] = v * out * half[(side + 2) % 3];
                add(p);
            };
            for (auto [u, v] : {std::pair{-1, -1}, {1, -1}, {1, 1}, {-1, -1}, {1, 1}, {-1, 1}})
                corner(float(u), float(v));
        }
}

}
