/*
 * Bakes static colliders into the mesh, keeps its holes in step with the obstacles and moves the
 * agents. The first two happen in mesh(), when somebody asks for it. Once a frame step() gets from
 * each agent the velocity it wants, lets avoid() bend it around the others and has the agent walk.
 */
#include "engine/navigation/NavWorld.h"
#include "engine/Log.h"
#include "engine/files/Files.h"
#include "engine/navigation/NavAgent.h"
#include "engine/navigation/NavSurface.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/scene/World.h"

namespace engine {

NavWorld::NavWorld(World& world) : agents(world), world_(world), avoidance_(dtAllocObstacleAvoidanceQuery()) {
    // Up to 8 circles, no segments; further circles are ignored.
    avoidance_->init(8, 0);
    world.addToPhase(Phase::Animators, [this] { step(); });
}
NavWorld::~NavWorld() { dtFreeObstacleAvoidanceQuery(avoidance_); }

NavWorld& NavWorld::get() { return World::get().part<NavWorld>(); }

NavMesh& NavWorld::mesh() {
    // Once for each activation of a surface. Obstacles come after it, so those that were waiting
    // are placed in the new mesh.
    if (surface_ && !std::exchange(baked_, true)) bake();
    for (size_t i = 0; i < moved_.size(); ++i) place(*moved_[i]);
    moved_.clear();
    return mesh_;
}

void NavWorld::bake() {
    std::vector<Vec3> corners;
    PhysicsWorld::get().each([&](Collider& c) {
        auto& o = *c.object();
        if (o.isStatic() && !c.isTrigger() && (surface_->layers >> o.layer() & 1))
            PhysicsWorld::solidOf(c).triangles(PhysicsWorld::placeOf(c), corners);
    });
    if (corners.empty())
        Log::warning(surface_->object()->name().str() + ": there is no static collider to walk on");
    NavSettings settings;
    settings.height = surface_->height;
    settings.radius = surface_->radius;
    settings.climb = surface_->climb;
    settings.slope = surface_->slope;
    settings.low.y = surface_->lowest;
    // Without a size the sides keep their wide defaults. A size of 40 around x = 10 leaves -10 to
    // 30.
    if (Vec3 half(surface_->size.x / 2, 0, surface_->size.y / 2); half != Vec3(0)) {
        Vec3 low = surface_->object()->position() - half, high = surface_->object()->position() + half;
        settings.low = {low.x, settings.low.y, low.z};
        settings.high = {high.x, settings.high.y, high.z};
    }
    mesh_.bake(corners, settings, Folders::cache());
}

void NavWorld::place(NavObstacle& obstacle) {
    // Cleared first, so that the next move is noted again.
    obstacle.moved_ = false;
    auto& o = *obstacle.object();
    // A mirrored object has a negative scale, but half a size must not be negative.
    NavBlock block{o.toWorld(obstacle.center), glm::abs(obstacle.size * o.scale()) * 0.5f, o.eulerAngles().y,
                   obstacle.round};
    if (obstacle.number_ < 0)
        obstacle.number_ = mesh_.addBlock(block);
    else
        mesh_.changeBlock(obstacle.number_, block);
}

// ---- the step of a frame

void NavWorld::step() {
    float seconds = world_.frameTime();
    if (seconds <= 0) return;
    // Listed anew each frame, so no pointer outlives it.
    walkers_.clear();
    agents.each([&](NavAgent& a) { walkers_.push_back(&a); });
    agents.each([&](NavAgent& a) {
        Vec3 wanted(0);
        if (!a.wants(wanted)) return;
        a.walk(a.avoidsOthers ? avoid(a, wanted) : wanted, seconds);
    });
}

// The velocity nearest to the wanted one that soon meets nobody.
Vec3 NavWorld::avoid(const NavAgent& agent, Vec3 wanted) {
    constexpr float Horizon = 2.5f;  // seconds
    Vec3 at = agent.object()->position();
    avoidance_->reset();
    for (auto* other : walkers_) {
        if (other == &agent) continue;
        Vec3 there = other->object()->position(), moves = other->velocity();
        // Both radii and half a second at both speeds: 0.5 + 0.5 + 7 * 0.5 = 4.5 m for two default
        // agents.
        float near = agent.radius + other->radius + (agent.speed + other->speed) * 0.5f;
        // Inside another every way looks blocked, and standing still best, for good. So one that it overlaps
        // counts as smaller, and one on the same spot not at all.
        float apart = std::hypot(there.x - at.x, there.z - at.z);
        // Two of radius 0.5 that are 0.9 apart overlap; the other then counts as 0.63 - 0.5 =
        // 0.13. Both radii together make 0.7 of the distance, so the circles no longer touch.
        float radius = apart < agent.radius + other->radius ? 0.7f * apart - agent.radius : other->radius;
        if (std::abs(there.y - at.y) < 2 && apart < near && apart > agent.radius)
            avoidance_->addCircle(&there.x, radius, &moves.x, &moves.x);
    }
    if (avoidance_->getObstacleCircleCount() == 0) return wanted;
    dtObstacleAvoidanceParams p{};
    // Penalties for leaving the wanted velocity, for leaving the present one, for the side of
    // passing and for meeting somebody soon, which weighs most. The sample with the lowest sum
    // wins.
    p.velBias = 0.4f;
    p.weightDesVel = 2;
    p.weightCurVel = 0.75f;
    p.weightSide = 0.75f;
    p.weightToi = 2.5f;
    p.horizTime = Horizon;
    p.gridSize = 33;
    p.adaptiveDivs = 7;
    p.adaptiveRings = 2;
    p.adaptiveDepth = 3;
    Vec3 velocity = agent.velocity(), better = wanted;
    avoidance_->sampleVelocityAdaptive(&at.x, agent.radius, agent.speed, &velocity.x, &wanted.x, &better.x,
                                       &p);
    return better;
}

}
