/*
 * Pins down the conventions of the vector and rotation functions: the signs and order of turns,
 * the range of angles, and the results for zero, infinite and NaN input. Results that must land on
 * a target are compared exactly, those that carry rounding within a tolerance. The last test draws
 * points from the shared random source after seeding it, so its counts can be repeated.
 */
#include "engine/math/Vector.h"
#include "engine/math/RandomPoint.h"
#include <gtest/gtest.h>

using namespace engine;

namespace {

void expectNear(Vec3 a, Vec3 b, float within = 1e-4f) {
    EXPECT_LT(distance(a, b), within)
        << a.x << "," << a.y << "," << a.z << " and " << b.x << "," << b.y << "," << b.z;
}

TEST(Vector, YawTurnsRightPitchLooksDownAndRollComesFirst) {
    expectNear(euler(0, 90, 0) * Forward, Right);
    expectNear(euler(90, 0, 0) * Forward, -Up);
    expectNear(euler(0, 0, 90) * Right, Up);
    // This tells the order of pitch and yaw: the pitch takes Up to Forward and the yaw takes that
    // to Right. With the yaw first, Up would stay where it is and end at Forward.
    expectNear(euler(90, 90, 0) * Up, Right);  // tilted forward, then turned
    expectNear(euler(0, 90, 90) * Right, Up);  // rolled, then turned about the new upright
}

TEST(Vector, EulerAnglesReadBackFrom0To360) {
    for (Vec3 degrees : {Vec3(0), {10, 20, 30}, {350, 200, 5}, {80, 300, 359}, {270, 40, 0}, {90, 40, 0}}) {
        Vec3 back = eulerAngles(euler(degrees));
        for (int k = 0; k < 3; ++k) {
            EXPECT_GE(back[k], 0);
            EXPECT_LT(back[k], 360);
        }
        // Rotations are compared, not angles: at a pitch of 90 or 270 yaw and roll turn about the
        // same axis, so other angles can mean the same rotation.
        EXPECT_LT(angleBetween(euler(back), euler(degrees)), 0.2f);
    }
    EXPECT_NEAR(eulerAngles(euler(-30, 0, 0)).x, 330, 1e-3f);
}

TEST(Vector, LookRotationsPointAlongAnyDirection) {
    for (Vec3 way : {Vec3(0, 0, 2), {3, 1, -2}, {0, 5, 0}, {0, -0.1f, 0}, {-1, -1, 0}}) {
        expectNear(lookRotation(way) * Forward, normalized(way));
        EXPECT_GE((lookRotation(way) * Up).y, -1e-4f);
    }
    EXPECT_NEAR(eulerAngles(lookRotation(Up)).x, 270, 0.1f);
    EXPECT_EQ(lookRotation(Vec3(0)), NoRotation);
    EXPECT_EQ(lookRotation({NAN, 0, 1}), NoRotation);
}

TEST(Vector, LimitedStepsEndExactlyOnTheirTarget) {
    Quat goal = euler(10, 170, 0), turned = euler(0, 0, 0);
    int steps = 0;
    // Ends only if a step lands exactly on the goal; the limit of 100 keeps a near miss from
    // looping for ever.
    while (angleBetween(turned, goal) != 0 && steps < 100) {
        Quat next = turnToward(turned, goal, 10);
        EXPECT_LT(angleBetween(turned, next), 10.1f);
        turned = next;
        ++steps;
    }
    EXPECT_EQ(turnToward(turned, goal, 10), goal);
    // The two are about 170 degrees apart: 17 steps of 10 and a last one for the rest.
    EXPECT_NEAR(steps, 18, 1);
    EXPECT_EQ(moveToward(Vec3(0), {3, 4, 0}, 6), Vec3(3, 4, 0));
    expectNear(moveToward(Vec3(0), {3, 4, 0}, 1), {0.6f, 0.8f, 0});
    EXPECT_EQ(moveToward(1.f, -1.f, 0.5f), 0.5f);
}

TEST(Vector, AnglesTakeTheShorterWayAndFractionsAreClamped) {
    EXPECT_EQ(deltaAngle(350, 10), 20);
    EXPECT_EQ(deltaAngle(10, 350), -20);
    EXPECT_EQ(lerpAngle(350, 10, 0.5f), 360);
    EXPECT_EQ(lerp(2.f, 4.f, 7), 4);
    EXPECT_EQ(lerp(2.f, 4.f, NAN), 2);
    EXPECT_LT(angleBetween(slerp(NoRotation, euler(0, 90, 0), 2), euler(0, 90, 0)), 0.1f);
    EXPECT_EQ(angleBetween(Vec3(0), Up), 0);
    EXPECT_NEAR(angleBetween(Up, -Up), 180, 1e-3f);
}

TEST(Vector, TinyAndEndlessOnesHaveAMeaning) {
    EXPECT_EQ(normalized({0.000005f, 0, 0}), Vec3(0));
    Vec3 nowhere(INFINITY);
    // The difference of two infinities is NaN, so a comparison by distance alone would call them
    // different.
    EXPECT_TRUE(same(nowhere, nowhere));
    EXPECT_FALSE(same(nowhere, Vec3(0)));
    EXPECT_TRUE(same({1, 1, 1}, {1, 1, 1.000001f}));
}

TEST(RandomPoint, FillsDiscAndBallEvenly) {
    core::random().seed(4);
    int inner = 0, middle = 0;
    for (int i = 0; i < 4000; ++i) {
        Vec2 p = randomInDisc();
        Vec3 q = randomInBall();
        ASSERT_LE(length({p, 0}), 1.0001f);
        ASSERT_LE(length(q), 1.0001f);
        inner += length({p, 0}) < 0.5f;
        middle += length(q) < 0.5f;
    }
    // Half the radius holds a quarter of the disc and an eighth of the ball: 1000 and 500 of 4000
    // points. The tolerances are more than four standard deviations, about 27 and 21.
    EXPECT_NEAR(inner, 1000, 120);
    EXPECT_NEAR(middle, 500, 90);
}

}
