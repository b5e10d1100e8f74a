/*
 * Checks rays, sphere casts, overlaps, triggers, falling bodies and the walking capsule in a small
 * world built by each test. The fixture's helpers place named colliders, and the expected numbers
 * follow from their sizes: a unit box at z = 5 begins at 4.5. Questions are asked directly and
 * must see the latest positions, while triggers and bodies need frames to pass. Trigger events are
 * collected in one shared string, which is emptied on reading.
 */
#include "engine/physics/Physics.h"
#include "core/Outline.h"
#include "core/Random.h"
#include "engine/Log.h"
#include "engine/draw/Model.h"
#include "engine/physics/Body.h"
#include "engine/physics/WalkingCapsule.h"
#include "engine/scene/World.h"
#include "engine/view/Scenery.h"
#include <gtest/gtest.h>

using namespace engine;
using physics::Hit;

namespace {

class PhysicsTest : public testing::Test {
protected:
    World w;
    LogCapture log;

    template <class T> Ref<T> solid(Vec3 at, const char* name = "solid") {
        auto o = w.create(name);
        o->setPosition(at);
        return o->add<T>();
    }
    // The position is the middle, so the default box reaches half a unit to each side.
    Ref<BoxCollider> box(Vec3 at, Vec3 size = Vec3(1), const char* name = "box") {
        auto b = solid<BoxCollider>(at, name);
        b->setSize(size);
        return b;
    }
    // Two triangles at a height, seen from above.
    Ref<MeshCollider> ground(float height, float half = 50) {
        auto m = solid<MeshCollider>({0, height, 0}, "ground");
        // The corners are ordered so that the normals point up. The mesh counts from that side
        // only: a ray from below passes through.
        m->setTriangles({{-half, 0, -half},
                         {-half, 0, half},
                         {half, 0, half},
                         {-half, 0, -half},
                         {half, 0, half},
                         {half, 0, -half}});
        return m;
    }
    void frames(int count) {
        // Fifty frames make one second of game time.
        for (int i = 0; i < count; ++i) w.runFrame(0.02);
    }
};

// A drill that begins anew reads all models again.
TEST_F(PhysicsTest, AModelGoesWithItsLastCollider) {
    core::Problems none;
    auto shelf = std::make_unique<ModelShelf>();
    shelf->add(core::parseOutline("- Rock\n  Box size=2,2,2\n", "m", none), "m");
    Scenery::get().models = shelf.get();
    // A weak pointer watches the model without keeping it alive.
    std::weak_ptr<const Model> rock = shelf->find("Rock");
    auto object = w.create("rock");
    // The collider is added while the object is inactive, so that its model name is set before it
    // starts to work.
    object->setActive(false);
    object->add<MeshCollider>()->model = "Rock";
    object->setActive(true);
    EXPECT_TRUE(physics::ray({{0, 10, 0}, {0, -1, 0}}));
    // Scenery holds a plain pointer, so it has to be cleared before the shelf is destroyed.
    Scenery::get().models = nullptr;
    shelf.reset();
    // The shelf is gone, so only the collider can still be keeping the model.
    EXPECT_FALSE(rock.expired());
    w.destroyNow(object);
    frames(2);
    EXPECT_TRUE(rock.expired());
}

TEST_F(PhysicsTest, RaysMeetSolidsExactlyWhereTheyBegin) {
    auto b = box({0, 0, 10}, {2, 4, 2});
    b->object()->setEulerAngles({20, 40, 60});
    b->object()->setLocalScale({1, 0.5f, 1});
    auto s = solid<SphereCollider>({20, 0, 10});
    s->setRadius(1.5f);
    auto c = solid<CapsuleCollider>({40, 0, 10});
    c->object()->setEulerAngles({0, 0, 50});
    // A fixed seed gives the same rays on each run, so a failure can be repeated.
    core::Random random(5);
    for (const Ref<Collider>& collider : {Ref<Collider>(b), Ref<Collider>(s), Ref<Collider>(c)}) {
        int hits = 0;
        for (int i = 0; i < 500; ++i) {
            auto around = [&](float r) {
                return Vec3(random.range(-r, r), random.range(-r, r), random.range(-r, r));
            };
            Vec3 middle = collider->object()->position(), from = middle + normalized(around(1)) * 6.f;
            // Aims at a random place up to 1.6 from the middle on each axis, which yields both
            // hits and misses.
            Ray ray{from, middle + around(1.6f) - from};
            Hit hit = physics::ray(ray);
            // Walking along the ray as far as the nearest point is away must lead to the same place.
            Vec3 at = from, way = normalized(ray.direction);
            float gap = 1, walked = 0;
            for (int step = 0; step < 300 && gap > 1e-5f && walked < 20; ++step) {
                // No point of the solid is nearer than this gap, so a step of that length cannot
                // jump through a surface. The walk ends on contact, after 20 units or after 300
                // steps.
                gap = distance(collider->closestPoint(at), at);
                walked += gap;
                at = from + way * walked;
            }
            // The walk never came near, so the ray must miss as well.
            if (gap > 1e-3f) {
                EXPECT_FALSE(hit);
                continue;
            }
            if (!hit) continue;  // touched by a hair
            ++hits;
            EXPECT_EQ(hit.collider, collider);
            EXPECT_LT(distance(hit.point, at), 2e-3f);
            EXPECT_NEAR(length(hit.normal), 1, 1e-4f);
            // The normal must face the incoming ray, or at most stand square to it.
            EXPECT_LT(dot(hit.normal, way), 1e-3f);
        }
        // Guards against a loop that checks nothing because nearly all rays missed.
        EXPECT_GT(hits, 80);
    }
}

TEST_F(PhysicsTest, QuestionsSeeObjectsWhereTheyStandAtThatMoment) {
    auto parent = w.create("unit");
    auto b = box({0, 0, 5});
    b->object()->setParent(parent.get());
    // The direction is three units long, yet distances are expected in world units, not in
    // multiples of it.
    Ray ahead{{0, 0, 0}, {0, 0, 3}};
    EXPECT_FLOAT_EQ(physics::ray(ahead).distance, 4.5f);
    parent->setPosition({0, 0, 2});
    // No frame runs between a change and the next question. The box is now at z = 7, so its face
    // is at 6.5; with depth 3 it is at 5.5, and doubled in scale at 4.
    EXPECT_FLOAT_EQ(physics::ray(ahead).distance, 6.5f);
    b->setSize({1, 1, 3});
    EXPECT_FLOAT_EQ(physics::ray(ahead).distance, 5.5f);
    b->object()->setLocalScale(Vec3(2));
    EXPECT_FLOAT_EQ(physics::ray(ahead).distance, 4);
    parent->setPosition({9, 0, 0});
    EXPECT_FALSE(physics::ray(ahead));
    parent->setPosition({0, 0, 0});
    b->setEnabled(false);
    EXPECT_FALSE(physics::ray(ahead));
}

TEST_F(PhysicsTest, LayersAndTriggersDecideWhatCounts) {
    auto near = box({0, 0, 5}), middle = box({0, 0, 10}), far = box({0, 0, 15});
    // Three boxes in a row, each set apart in one way: an ignored layer, a trigger, and a layer of
    // its own.
    near->object()->setLayer(physics::IgnoredLayer);
    middle->setTrigger(true);
    far->object()->setLayer(9);
    Ray ahead;
    // By default the ignored layer is skipped but a trigger counts.
    EXPECT_EQ(physics::ray(ahead).collider, middle);
    EXPECT_EQ(physics::ray(ahead, 100, physics::DefaultLayers, physics::Triggers::Pass).collider, far);
    EXPECT_EQ(physics::ray(ahead, 100, physics::AllLayers).collider, near);
    EXPECT_EQ(physics::ray(ahead, 100, 1 << 9).collider, far);
    // The far box begins at 14.5, beyond the length of 13.
    EXPECT_FALSE(physics::ray(ahead, 13, 1 << 9));
    // Runs backwards from z = 20, so the farthest box is met first.
    EXPECT_EQ(physics::line({0, 0, 20}, {0, 0, 0}).collider, far);
    // The stretch from 7 to 8 lies in the gap between the near box, which ends at 5.5, and the
    // middle one, which begins at 9.5.
    EXPECT_FALSE(physics::line({0, 0, 7}, {0, 0, 8}));
}

TEST_F(PhysicsTest, SeveralHitsComeNearestFirstAndFitTheBuffer) {
    // Created out of order, so that the sorting shows. The fourth box would be hit at 11.5 and
    // finds no room in the buffer of three.
    for (float z : {9.f, 3.f, 6.f, 12.f}) box({0, 0, z});
    Hit hits[3];
    ASSERT_EQ(physics::ray({}, INFINITY, hits), 3);
    EXPECT_FLOAT_EQ(hits[0].distance, 2.5f);
    EXPECT_FLOAT_EQ(hits[1].distance, 5.5f);
    EXPECT_FLOAT_EQ(hits[2].distance, 8.5f);
    Hit many[9];
    // Within 7 units lie only the faces at 2.5 and 5.5; the limit comes from the length, not from
    // the buffer.
    EXPECT_EQ(physics::ray({}, 7, many), 2);
}

TEST_F(PhysicsTest, NothingIsHitFromWithinFromBehindOrWithoutADirection) {
    auto b = box({0, 0, 0}, Vec3(4));
    ground(-5);
    // The ray begins inside the box, which therefore does not count, and goes on to the ground
    // below.
    EXPECT_EQ(physics::ray({{0, 0, 0}, {0, -1, 0}}).object()->name(), "ground");
    EXPECT_FALSE(physics::ray({{10, -9, 0}, {0, 1, 0}}));
    EXPECT_FALSE(physics::ray({{10, 9, 0}, {0, 0, 0}}));
    // A direction that is not a number must give no hit, just like one of zero length.
    EXPECT_FALSE(physics::ray({{10, 9, 0}, {0, NAN, 0}}));
    // The ball already overlaps the box at its start, and that is no hit either.
    EXPECT_FALSE(physics::sphereCast({{0, 0, 1}, {0, 0, 1}}, 0.5f));
    Hit below = physics::ray({{10, 5000, 0}, {0, -1, 0}}, INFINITY);
    EXPECT_NEAR(below.point.y, -5, 1e-2f);
    EXPECT_TRUE(same(below.normal, {0, 1, 0}));
}

TEST_F(PhysicsTest, ABallStopsWhereItsSideTouches) {
    box({0, 0, 10}, {2, 2, 2});
    ground(-5);
    Hit flat = physics::sphereCast({{0, 0, 0}, {0, 0, 1}}, 1);
    // The face is at z = 9 and the radius is 1, so the middle of the ball stops at 8. The hit
    // point lies on the box, not at that middle.
    EXPECT_NEAR(flat.distance, 8, 1e-3f);
    EXPECT_TRUE(distance(flat.point, {0, 0, 9}) < 1e-3f);
    // The corner edge at x = 1, z = 9, met by a ball that flies 1.6 beside the middle.
    Hit edge = physics::sphereCast({{1.6f, 0, 0}, {0, 0, 1}}, 1);
    // The ball's middle passes 0.6 beside the edge. With radius 1 it touches when it is still 0.8
    // short of it, since 0.6² + 0.8² = 1, which also gives the normal its x of 0.6.
    EXPECT_NEAR(edge.distance, 9 - 0.8f, 1e-3f);
    EXPECT_NEAR(edge.normal.x, 0.6f, 1e-3f);
    // The ball's side passes at x = 1.1, just clear of the box.
    EXPECT_FALSE(physics::sphereCast({{2.1f, 0, 0}, {0, 0, 1}}, 1));
    Hit down = physics::sphereCast({{20, 10, 7}, {1, -1, 0}}, 0.5f);
    // The ball's middle sinks 14.5 to touch the ground, and at 45 degrees the way is longer by the
    // root of two.
    EXPECT_NEAR(down.distance, (15 - 0.5f) * std::sqrt(2.f), 1e-2f);
    EXPECT_EQ(down.object()->name(), "ground");
}

TEST_F(PhysicsTest, OverlapsFindWhatTouches) {
    auto a = box({0, 0, 0}), b = box({3, 0, 0});
    ground(-2);
    Ref<Collider> found[5];
    // The first box is 0.9 away and the second 1.1, so a radius of 0.95 reaches only the first.
    EXPECT_EQ(physics::overlapSphere({1.4f, 0, 0}, 0.95f, found), 1);
    EXPECT_EQ(found[0], a);
    EXPECT_EQ(physics::overlapSphere({1.5f, 0, 0}, 1.05f, found), 2);
    // The ground lies 2 below the middle, so this radius just reaches it too.
    EXPECT_EQ(physics::overlapSphere({1.5f, 0, 0}, 2.05f, found), 3);
    // With room for one, the count is what was stored, not what was found.
    EXPECT_EQ(physics::overlapSphere({1.5f, 0, 0}, 2.05f, std::span(found, 1)), 1);
    // The lower end comes down to 0.6 and stays above the box top at 0.5; with radius 0.6 it comes
    // down to 0.4 and touches.
    EXPECT_EQ(physics::overlapCapsule({0, 5, 0}, {0, 1, 0}, 0.4f, found), 0);
    EXPECT_EQ(physics::overlapCapsule({0, 5, 0}, {0, 1, 0}, 0.6f, found), 1);
    EXPECT_EQ(physics::overlapCapsule({0, 5, 0}, {0, -1.7f, 0}, 0.4f, found), 2);
    EXPECT_TRUE(same(b->closestPoint({9, 0.2f, 0}), {3.5f, 0.2f, 0}));
    // A point inside the box is its own closest point.
    EXPECT_TRUE(same(b->closestPoint({3.1f, 0.2f, 0}), {3.1f, 0.2f, 0}));
}

// ---- triggers

std::string trace;
std::string said() {  // sorted: the order among equals does not matter
    // Taking the trace also empties it, so each call returns only what happened since the last
    // one. The set below merges repeated words.
    std::istringstream in(std::exchange(trace, ""));
    std::set<std::string> words{std::istream_iterator<std::string>(in), {}};
    std::string all;
    for (auto& word : words) all += word + " ";
    return all;
}

class Ear : public Component {
    COMPONENT(Ear, Component);

public:
    void onTriggerEntered(Collider& other) override { say("+", other); }
    void onTriggerLeft(Collider& other) override { say("-", other); }
    void say(const char* what, Collider& other) {
        // The listener's own name comes first: "man+zone" means that man heard zone enter.
        trace += object()->name().str() + what + other.object()->name().str() + " ";
    }
};
REGISTER_COMPONENT(Ear);

TEST_F(PhysicsTest, BothHearWhoEntersAndLeavesATrigger) {
    trace.clear();
    auto zone = box({0, 0, 0}, Vec3(4), "zone"), man = box({9, 0, 0}, Vec3(1), "man"),
         rock = box({1, 0, 0}, Vec3(1), "rock");
    auto other = box({1, 0, 0}, Vec3(1), "other");
    other->setTrigger(true);
    rock->object()->setStatic(true);
    zone->setTrigger(true);
    auto hand = box({1, 0, 0}, Vec3(1), "hand");
    hand->object()->setParent(zone->object());
    for (auto& c : {zone, man, rock, other, hand}) c->object()->add<Ear>();
    frames(2);
    // The static rock visits nobody, and the triggers zone and other do not report each other.
    // That leaves hand, which is solid, inside other.
    EXPECT_EQ(said(), "hand+other other+hand ");  // a part of the zone itself is no visitor
    // The zone ends at x = 2 and man now begins at 1.9; at 2.6 he begins at 2.1 and is outside
    // again.
    man->object()->setPosition({2.4f, 0, 0});
    frames(3);
    EXPECT_EQ(said(), "man+zone zone+man ");
    man->object()->setPosition({2.6f, 0, 0});
    frames(1);
    EXPECT_EQ(said(), "man-zone zone-man ");
    man->object()->setPosition({0, 0, 0});
    frames(1);
    // Throws away the events of this move, so that the next check sees only the leaving.
    said();
    man->object()->setActive(false);
    // Leaving is reported without a frame in between. Man is inactive and hears nothing himself.
    EXPECT_EQ(said(), "other-man zone-man ");
    man->object()->setActive(true);
    frames(1);
    said();
    w.destroy(Ref(zone->object()));
    frames(1);
    // The hand is a child of the zone and goes with it. Only those who remain hear of it, each
    // about the one it has lost.
    EXPECT_EQ(said(), "man-zone other-hand ");
    EXPECT_EQ(log.errors(), 0);
}

// ---- bodies

TEST_F(PhysicsTest, ABodyFallsLiesStillAndFeelsAPush) {
    ground(0);
    auto crate = box({0, 2, 0});
    auto body = crate->object()->add<Body>();
    frames(150);
    EXPECT_NEAR(crate->object()->position().y, 0.5f, 0.05f);
    frames(200);  // asleep by now
    // The push must wake the sleeping body; its velocity is expected to change before another
    // frame runs.
    body->push({5, 0, 0}, crate->object()->position());
    EXPECT_NEAR(body->velocity().x, 5, 1e-3f);
    frames(10);
    EXPECT_GT(crate->object()->position().x, 0.3f);
    crate->object()->setPosition({0, 9, 0});
    // A body moved by hand must go on from its new place. In a tenth of a second it can fall only
    // a little.
    frames(5);
    EXPECT_NEAR(crate->object()->position().y, 9, 0.2f);
    EXPECT_EQ(physics::ray({{0, 20, 0}, {0, -1, 0}}).collider, crate);
}

TEST_F(PhysicsTest, AWalkingCapsuleStandsOnGroundClimbsStepsAndSlidesAlongWalls) {
    ground(0);
    box({0, 1, 5}, {20, 2, 1});        // a wall across the way
    box({10, 0.1f, 0}, {4, 0.2f, 4});  // a low step
    auto man = w.create("man")->add<WalkingCapsule>();
    man->object()->setPosition({0, 1.5f, 0});
    auto walk = [&](Vec3 speed, int steps) {
        for (int i = 0; i < steps; ++i) {
            frames(1);
            // The downward part presses the capsule 0.1 per step towards the ground, so that it
            // stays in contact while walking.
            man->move((speed + Vec3(0, -5, 0)) * 0.02f);
        }
    };
    frames(1);
    man->move({0, -0.1f, 0});
    // It has sunk from 1.5 to 1.4 but stands on the ground only at 1.
    EXPECT_FALSE(man->isOnGround());
    walk({0, 0, 0}, 20);
    EXPECT_TRUE(man->isOnGround());
    EXPECT_NEAR(man->object()->position().y, 1, 0.01f);
    // Sixty steps of 0.08 make 4.8 on each axis. The wall stops z at 4, while x must go the whole
    // way.
    walk({4, 0, 4}, 60);
    Vec3 at = man->object()->position();
    EXPECT_NEAR(at.z, 4, 0.02f);  // half a metre before the wall
    EXPECT_NEAR(at.x, 4.8f, 0.2f);
    // This is the speed really reached, not the one asked for.
    EXPECT_NEAR(man->velocity().z, 0, 0.05f);
    walk({0, 0, -4}, 50);
    walk({4, 0, 0}, 60);
    // Another 4.8 along x leads to 9.6, onto the step that spans 8 to 12. Its top at 0.2 lifts the
    // capsule from 1 to 1.2.
    EXPECT_NEAR(man->object()->position().x, 9.6f, 0.3f);
    EXPECT_NEAR(man->object()->position().y, 1.2f, 0.02f);
    man->move({0, 0, 500});
    // One huge move must end at a bounded place; a position that is not a number would fail this
    // comparison too.
    EXPECT_LT(man->object()->position().z, 600);
    // The ray must find the capsule at its new place at once, without a frame in between.
    EXPECT_EQ(physics::ray({man->object()->position() + Vec3(0, 5, 0), {0, -1, 0}}).collider, man);
}

}
