/*
 * Builds a small level out of static boxes, lets a NavSurface make a mesh of it, and checks path
 * searches, walking agents and obstacles on it. The free functions in navigation are asked
 * directly; agents are given a destination or a move, and the world then runs in frames of 0.02 s.
 * Since the mesh keeps a distance from walls and borders, expected places lie a little inside the
 * visible edges and the tolerances allow for that. A NavSurface or NavObstacle has its effect
 * while its object is active.
 */
#include "engine/navigation/Navigation.h"
#include "engine/Log.h"
#include "engine/navigation/NavAgent.h"
#include "engine/navigation/NavSurface.h"
#include "engine/physics/Collider.h"
#include "engine/scene/World.h"
#include <gtest/gtest.h>

using namespace engine;

namespace {

// A floor of 40 x 40 m with a wall from its left border to x = 10, a house, and a second floor out of reach.
class NavigationTest : public testing::Test {
protected:
    World w;
    LogCapture log;
    Ref<SceneObject> surface = w.create("surface");

    // The floors have their top at y = 0. The wall reaches from x = -20 to 10, which leaves a gap
    // up to the border at 20. The second floor begins at 45, 25 m from the first. The surface is
    // added last, when the blocks stand.
    void SetUp() override {
        block({0, -0.5f, 0}, {40, 1, 40});
        block({-5, 1, 0}, {30, 4, 1});
        block({10, 1.5f, 12}, {6, 3, 6});
        block({60, -0.5f, 0}, {30, 1, 40});
        surface->add<NavSurface>();
    }
    void block(Vec3 middle, Vec3 size) {
        auto o = w.create("block");
        o->setPosition(middle);
        o->setStatic(true);
        o->add<BoxCollider>()->setSize(size);
    }
    Ref<NavAgent> agent(Vec3 at) {
        auto o = w.create("agent");
        o->setPosition(at);
        return o->add<NavAgent>();
    }
    void frames(int count) {
        for (int i = 0; i < count; ++i) w.runFrame(0.02);
    }
};

TEST_F(NavigationTest, WithoutAMeshThereIsNowhereToGo) {
    surface->setActive(false);
    Vec3 found;
    NavPath path;
    EXPECT_FALSE(navigation::nearest({0, 0, -5}, 10, found));
    EXPECT_FALSE(navigation::findPath({0, 0, -5}, {5, 0, -5}, path));
    auto a = agent({0, 0, -5});
    EXPECT_FALSE(a->isOnMesh());
    EXPECT_FALSE(a->setDestination({5, 0, -5}));
    // Without a mesh there is nothing to hold the agent on, and move leaves it where it is.
    a->move({1, 0, 0});
    frames(1);
    EXPECT_EQ(a->object()->position(), Vec3(0, 0, -5));
}

TEST_F(NavigationTest, PathsLeadRoundWallsAndEndWhereTheGroundEnds) {
    NavPath path;
    ASSERT_TRUE(navigation::findPath({-10, 0, -5}, {-10, 0, 5}, path));
    EXPECT_EQ(path.status, PathStatus::Complete);
    EXPECT_LT(distance(path.corners.front(), {-10, 0, -5}), 0.1f);
    // Twice the way between x = -10 and the end of the wall, 20.7 along and 4 across, and 2 m past
    // the wall itself: about 44 m.
    EXPECT_NEAR(path.length(), 2 * std::hypot(20.7f, 4.f) + 2, 1.5f);
    ASSERT_TRUE(navigation::findPath({0, 0, -5}, {50, 0, -5}, path));
    EXPECT_EQ(path.status, PathStatus::Partial);
    // The mesh ends before the border at 20, and the path ends at the mesh.
    EXPECT_NEAR(path.corners.back().x, 19.3f, 0.4f);
    ASSERT_TRUE(navigation::findPath({0, 0, -5}, {0, 0, -5}, path));
    EXPECT_EQ(path.corners.size(), 1u);
    // There is no mesh near a point 30 m up. That is a failure, while a goal that merely cannot be
    // reached gives a partial path and true.
    EXPECT_FALSE(navigation::findPath({0, 0, -5}, {0, 30, -5}, path));
    EXPECT_EQ(path.status, PathStatus::Invalid);

    Vec3 where;
    EXPECT_TRUE(navigation::isBlocked({0, 0, -5}, {0, 0, 5}, &where));
    // The wall's face is at z = -0.5; the mesh stops earlier.
    EXPECT_NEAR(where.z, -1, 0.4f);
    EXPECT_FALSE(navigation::isBlocked({0, 0, -5}, {5, 0, -9}));
}

TEST_F(NavigationTest, RoofsAreNoPlaceToStandAndStandingKeepsTheOwnPlace) {
    Vec3 found;
    // The roof is 3 m up and 6 m wide, so a radius of 2 reaches neither ground below nor beside
    // the house; one of 8 does.
    EXPECT_FALSE(navigation::nearest({10, 3, 12}, 2, found));
    ASSERT_TRUE(navigation::nearest({10, 3, 12}, 8, found));
    EXPECT_NEAR(found.y, 0, 0.1f);
    ASSERT_TRUE(navigation::nearest({3.3f, 0.2f, -7.7f}, 2, found));
    // Exact on purpose: above the mesh the point is moved in height alone.
    EXPECT_EQ(found.x, 3.3f);
    EXPECT_EQ(found.z, -7.7f);
    EXPECT_LE(found.y, 0.2f);
    EXPECT_FALSE(navigation::nearest({30, 0, 0}, 9, found));  // a ball, not a box
    EXPECT_FALSE(navigation::nearest({NAN, 0, 0}, 9, found));
}

TEST_F(NavigationTest, AnAgentWalksToItsDestinationAndHasNoPathThere) {
    auto a = agent({-10, 0, -5});
    EXPECT_TRUE(a->setDestination({-10, 0, 5}));
    EXPECT_EQ(a->pathStatus(), PathStatus::Complete);
    float all = a->remainingDistance();
    EXPECT_GT(a->steeringTarget().x, 9);
    // Stopping holds the agent but keeps its path, so it can go on later without a new
    // destination.
    a->setStopped(true);
    frames(20);
    EXPECT_EQ(a->object()->position().x, -10);
    a->setStopped(false);
    frames(200);
    // 200 frames are 4 s at 3.5 m/s; the 0.8 m allow for getting up to speed.
    EXPECT_NEAR(a->remainingDistance(), all - 3.5f * 4 + 0.8f, 1);
    EXPECT_NEAR(length(a->velocity()), 3.5f, 0.1f);
    EXPECT_NEAR(a->object()->eulerAngles().y, 80, 10);  // it looks where it walks
    // Another 14 s, more than the 31 m that are left need. On arrival the path is dropped, and the
    // distance and the velocity are exactly 0.
    frames(700);
    EXPECT_LT(distance(a->object()->position(), {-10, 0, 5}), 0.2f);
    EXPECT_FALSE(a->hasPath());
    EXPECT_EQ(a->remainingDistance(), 0);
    EXPECT_EQ(a->velocity(), Vec3(0));
}

TEST_F(NavigationTest, AFailedDestinationLeavesNoPathAndAPartialOneEndsEarly) {
    auto a = agent({15, 0, -5});
    EXPECT_TRUE(a->setDestination({50, 0, -5}));
    EXPECT_EQ(a->destination(), Vec3(50, 0, -5));
    EXPECT_EQ(a->pathStatus(), PathStatus::Partial);
    frames(200);
    EXPECT_NEAR(a->object()->position().x, 19.3f, 0.5f);
    // The partial path has been walked to its end, and the status no longer tells that the
    // destination was out of reach.
    EXPECT_EQ(a->pathStatus(), PathStatus::Complete);
    EXPECT_FALSE(a->setDestination({0, 50, 0}));
    EXPECT_FALSE(a->hasPath());
    // The destination is the point asked for, even when no path was found.
    EXPECT_EQ(a->destination(), Vec3(0, 50, 0));

    NavPath path;
    // Fills the path handed in and does not set the agent walking.
    EXPECT_TRUE(a->calculatePath({15, 0, -5}, path));
    EXPECT_FALSE(a->hasPath());
    EXPECT_TRUE(a->setDestination({15, 0, -5}));
    EXPECT_TRUE(a->hasPath());
    a->setEnabled(false);
    EXPECT_FALSE(a->hasPath());
}

TEST_F(NavigationTest, OneMovedByCodeIsHeldOnTheMesh) {
    auto a = agent({0, 0.3f, -5});
    a->move({2, 0, 0});
    EXPECT_NEAR(a->object()->position().x, 2, 1e-3f);
    EXPECT_NEAR(a->object()->position().y, 0, 0.1f);
    // Together 2 m along the wall and 10 m towards it: the first part is kept, the second ends at
    // the wall.
    for (int i = 0; i < 20; ++i) a->move({0.1f, 0, 0.5f});
    EXPECT_NEAR(a->object()->position().z, -1, 0.4f);  // along the wall
    EXPECT_NEAR(a->object()->position().x, 4, 0.2f);
    // Setting the position from outside puts the agent down on the mesh if that is close, here 1.5
    // m below. From 7 m up it stays where it was put and is off the mesh.
    a->object()->setPosition({5, 1.5f, -9});
    EXPECT_TRUE(a->isOnMesh());
    EXPECT_NEAR(a->object()->position().y, 0, 0.1f);
    a->object()->setPosition({5, 7, -9});
    EXPECT_FALSE(a->isOnMesh());
    EXPECT_EQ(a->object()->position().y, 7);
}

TEST_F(NavigationTest, AnObstacleCutsAHoleWhileItIsOn) {
    auto gate = w.create("gate");
    // 12 m wide around x = 15, it covers 9 to 21 and so closes the whole gap beside the wall.
    gate->setPosition({15, 0, 0});
    gate->setActive(false);
    gate->add<NavObstacle>()->size = {12, 4, 2};
    NavPath path;
    ASSERT_TRUE(navigation::findPath({0, 0, -5}, {0, 0, 5}, path));
    EXPECT_EQ(path.status, PathStatus::Complete);
    auto a = agent({0, 0, -5});
    a->setDestination({0, 0, 5});
    // The agent already has its path when the gap closes, so it must take notice while walking.
    gate->setActive(true);
    ASSERT_TRUE(navigation::findPath({0, 0, -5}, {0, 0, 5}, path));
    EXPECT_EQ(path.status, PathStatus::Partial);
    // 8 s at 3.5 m/s are 28 m, enough for the roughly 25 m to the goal if the gap were open.
    frames(400);
    EXPECT_LT(a->object()->position().z, 0);
    // Moving an active obstacle has to free the old place before the next search, with no frame in
    // between.
    gate->setPosition({15, 0, -30});
    a->setDestination({0, 0, 5});
    EXPECT_EQ(a->pathStatus(), PathStatus::Complete);
    gate->setPosition({15, 0, 0});
    // Back in the gap, but switched off at once: the hole has to close with it.
    gate->setActive(false);
    ASSERT_TRUE(navigation::findPath({0, 0, -5}, {0, 0, 5}, path));
    EXPECT_EQ(path.status, PathStatus::Complete);
}

TEST_F(NavigationTest, OneWhoStandsOnTheSameSpotOrRightInTheWayHoldsNobodyUp) {
    // Distances from 0 to 4 m: on the same spot, partly overlapping, inside a wide neighbour's
    // circle, and standing in the line of march.
    for (auto [x, radius] :
         {std::pair{-10.f, 0.5f}, {-9.8f, 0.5f}, {-9.2f, 0.5f}, {-8.f, 2.f}, {-7.45f, 2.f}, {-6.f, 2.f}}) {
        auto walker = agent({-10, 0, -8}), other = agent({x, 0, -8});
        other->radius = radius;
        walker->setDestination({10, 0, -8});
        // 12 s for 20 m, about twice what the straight way takes, which leaves time to get round
        // the other.
        frames(600);
        EXPECT_FALSE(walker->hasPath()) << "the other stands at " << x;
        // Both have to go, or they would stand in the way of the next pair.
        for (auto& done : {walker, other}) w.destroyNow(Ref(done->object()));
    }
}

TEST_F(NavigationTest, AgentsPassEachOther) {
    auto a = agent({-10, 0, -8}), b = agent({10, 0, -8});
    a->setDestination({10, 0, -8});
    b->setDestination({-10, 0, -8});
    float nearest = 100;
    for (int i = 0; i < 500; ++i) {
        frames(1);
        // Measured after each frame, because the two are close only for a moment; at the end they
        // are far apart again.
        nearest = std::min(nearest, distance(a->object()->position(), b->object()->position()));
    }
    EXPECT_GT(nearest, 0.8f);
    EXPECT_FALSE(a->hasPath());
    EXPECT_FALSE(b->hasPath());
}

}
