/*
 * Checks the geometry used for steering: angles, sides and arrival, turning toward a goal,
 * components that follow or look, and curves. Where time matters, the world runs frames of a
 * chosen length, and the functions take their time step from there, not from an argument. Computed
 * positions are compared by distance, with a small tolerance for rounding.
 */
#include "framework/steering/Geometry.h"
#include "engine/scene/World.h"
#include "framework/steering/Bezier.h"
#include "framework/steering/LookAndFollow.h"
#include <gtest/gtest.h>

using namespace game;

namespace {

void expectNear(Vec3 a, Vec3 b) { EXPECT_LT(distance(a, b), 1e-4f) << a.x << " " << a.y << " " << a.z; }

class SteeringTest : public testing::Test {
protected:
    World w;
    Ref<SceneObject> plane = w.create("plane"), target = w.create("target");
    void frames(int count) {
        for (; count > 0; --count) w.runFrame(0.02);
    }
};

TEST(AnglesTest, AreBroughtIntoOneTurn) {
    // Results are whole degrees, and a half goes to the even neighbour: 45.5 becomes 46 and 44.5
    // becomes 44. Note that -360 gives 360, while 360 and 720 give 0.
    const std::pair<float, float> cases[] = {{360, 0},    {370, 10},   {-10, 350}, {-360, 360},
                                             {45.5f, 46}, {44.5f, 44}, {720, 0}};
    for (auto& [angle, expected] : cases) EXPECT_EQ(S_MathHelper::RecheckAngle(angle), expected) << angle;
    EXPECT_NEAR(S_MathHelper::GetRadiansFromBetweenVector({1, 0}, {0, 1}), 1.5707964f, 1e-6f);
    EXPECT_EQ(S_MathHelper::ClampAngle(30, 10, 50), 30);
    EXPECT_EQ(S_MathHelper::ClampAngle(5, 10, 50), 10);
    EXPECT_EQ(S_MathHelper::ClampAngle(70, 10, 50), 50);
}

TEST_F(SteeringTest, ArrivalAndSides) {
    target->setPosition({0, 0, 10});
    plane->setPosition({1.5f, 0, 10});
    // A distance of 1.5 still counts as arrived; the 1.51 of the next line does not.
    EXPECT_TRUE(HUtilities::ArriveToDestination(*plane, {0, 0, 10}));
    EXPECT_FALSE(HUtilities::ArriveToDestination(*plane, {-0.01f, 0, 10}));
    EXPECT_TRUE(HUtilities::isRightofTarget(*plane, *target));
    EXPECT_FALSE(HUtilities::isFrontofTarget(*plane, *target));
    expectNear(HUtilities::GetLocalPointFromAngleHeightDistance(90, 2, 10, *w.create("origin")), {10, 2, 0});
    expectNear(Math3d::ProjectPointOnPlane({0, 2, 0}, {0, 0, 0}, {1, 3, 1}), {1, -3, 1});
}

TEST_F(SteeringTest, APlaneTurnsUntilItHeadsForItsTarget) {
    Vec3 goal(80, 20, 60);
    frames(1);
    // Bounded to 400 turns, eight simulated seconds, so a plane that keeps missing its goal fails
    // the check below.
    for (int i = 0; i < 400 && !HUtilities::IsTowardTarget(*plane, goal); ++i) {
        frames(1);
        HUtilities::QuaternionSlerpYToTargetPos(goal, *plane, 60);
    }
    EXPECT_TRUE(HUtilities::IsTowardTarget(*plane, goal));
    // 50 a second for 0.02 seconds is a step of 1. As the plane started from the origin, its
    // position then equals its forward vector.
    HUtilities::MoveToDestinationPos(50, *plane);
    expectNear(plane->position(), plane->forward());  // a fiftieth of a second
}

TEST_F(SteeringTest, ComponentsFollowAndLook) {
    auto follower = plane->add<SmoothDampAngle>();
    follower->target = target;
    // Turned by 90 degrees, the target heads along x, so five behind it is x = -5.
    target->setEulerAngles({0, 90, 0});
    // Four simulated seconds, enough for the damped motion to settle.
    frames(200);
    expectNear(plane->position(), {-5, 0, 0});  // behind it
    auto gun = w.create("gun");
    auto look = gun->add<LootAtTarget>();
    LootAtTarget::Player = target;
    target->setPosition({10, 0, 0});
    frames(2);
    expectNear(gun->forward(), {1, 0, 0});
    target->setPosition({0, 0, 10});
    frames(1);
    expectNear(gun->forward(), {1, 0, 0});  // it looked once
    // Static, so it would otherwise still name this world's target in later tests.
    LootAtTarget::Player = nullptr;
}

TEST_F(SteeringTest, ATimedPathTellsItsEndOnce) {
    Bezier path(List<Vec3>{{0, 0, 0}, {10, 0, 0}, {10, 10, 0}});
    int arrived = 0;
    path.callBackAction = [&] { ++arrived; };
    w.runFrame(0.25);
    // Each call moves the path on by the quarter second of the last frame, so the next one stands
    // at 0.5.
    path.GetBezierPos();
    expectNear(path.GetBezierPos(), {7.5f, 5, 0});  // half a second
    // These run past the end; the path stays at its last point and does not report it again.
    for (int i = 0; i < 4; ++i) path.GetBezierPos();
    expectNear(path.GetBezierPos(), {10, 10, 0});
    EXPECT_EQ(arrived, 1);
    // Two points are too few for this path, which answers with infinity in place of a position.
    EXPECT_EQ(Bezier(List<Vec3>{{0, 0, 0}, {1, 0, 0}}).GetBezierPos().x, INFINITY);
}

TEST(BezierTransTest, PathsWithoutAClock) {
    auto between = [](float t, List<Vec3> points) { return BezierTrans::GetBezierPointFirstLast(t, points); };
    // At 0.5 the four points weigh 1/8, 3/8, 3/8 and 1/8: x is 3/8 + 1/8 and y is 3/8 + 3/8.
    expectNear(between(0.5f, {{0, 0, 0}, {0, 1, 0}, {1, 1, 0}, {1, 0, 0}}), {0.5f, 0.75f, 0});
    expectNear(between(0.5f, {{0, 0, 0}, {1, 1, 0}, {2, 0, 0}}), {1.25f, 0.75f, 0});

    auto points = List<BezierPointValue>::empty();
    // The corners of a square, with handles on the corners themselves so that the sides are
    // straight.
    for (Vec3 p : {Vec3(0, 0, 0), Vec3(1, 0, 0), Vec3(1, 0, 1), Vec3(0, 0, 1)})
        points.add({p, NoRotation, p, p});
    BezierTrans loop(points);
    expectNear(loop.GetBezierPointAllPoint(0.25f), {1, 0, 0});
    // The loop closes by itself: four sides take a quarter each, so 0.875 is halfway from the last
    // corner to the first.
    expectNear(loop.GetBezierPointAllPoint(0.875f), {0, 0, 0.5f});
    // The range ends before 1; the start has to be asked for as 0.
    EXPECT_THROW(loop.GetBezierPointAllPoint(1), Fault);
    EXPECT_EQ(loop.ListPoints.size(), 12);
}

}
