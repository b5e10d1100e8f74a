/*
 * Checks the helpers that enemies use for angles, places, turning, cargo lists, curves, climbing
 * and steering, with plain objects in place of units. Most expected values can be worked out by
 * hand from the arguments. Helpers that move things over time depend on the world's frames, which
 * run supplies in steps of 0.02 s.
 */
#include "battle/enemies/shared/CurveValue.h"
#include "battle/enemies/shared/TUtilities.h"
#include "config/model/Bots.h"
#include "config/model/Damage.h"
#include "engine/navigation/FreeSteering.h"
#include "engine/physics/Collider.h"
#include "tests/engine/ui/UiTest.h"

namespace game {
using namespace TUtilities;

class EnemyHelpersTest : public UiTest {
protected:
    Ref<SceneObject> thing(Vec3 turn = Vec3(0), SceneObject* parent = nullptr) {
        auto made = engine::world().create("Thing", parent);
        made->setLocalEulerAngles(turn);
        return made;
    }
    void run(float time) {
        // Part of a frame is dropped, and run(0.02f) is exactly one frame.
        for (int i = 0; i < int(time * 50); ++i) engine::world().runFrame(0.02);
    }
};

TEST_F(EnemyHelpersTest, AnglesWrapWithHalfATurnAtTheLowerEnd) {
    // The range runs from -180 up to but not including 180: 540 - 720 = -180, and -190 + 360 =
    // 170. ConvertAngle360 likewise gives 0 and not 360.
    for (auto [angle, wrapped] :
         {std::pair{180.f, -180.f}, {-180, -180}, {540, -180}, {-190, 170}, {350, -10}, {10, 10}})
        EXPECT_EQ(ConvertAngle180(angle), wrapped) << angle;
    EXPECT_EQ(ConvertAngle360(-30), 330);
    EXPECT_EQ(ConvertAngle360(720), 0);
}

TEST_F(EnemyHelpersTest, PlacesCountFromTheFacingOfTheWholeUnit) {
    auto unit = thing({0, 90, 0});
    // The unit faces along x and the gun is turned 45 degrees further, yet ten ahead must be (10,
    // 2, 0): the topmost parent decides, not the gun.
    auto gun = thing({0, 45, 0}, unit.get());
    EXPECT_LT(distance(GetPosAroundTarget(*gun, 0, 10, 2), {10, 2, 0}), 1e-4);
    EXPECT_LT(distance(GetPosBetween2Point(Vec3(0), {10, 5, 0}, 3, -1, 0), {3, -1, 0}), 1e-4);
    EXPECT_NEAR(GetAngleYOfDirAndPoin(*unit, {0, 0, -5}), -90, 1e-3);  // to its right
    // The result lies on the unit's line of facing, 5 away from the given point. That point is 3
    // off the line, so it is 4 back along it: 10 - 4 = 6.
    EXPECT_LT(distance(GetPosOnLineWithDistance(*unit, {10, 0, 3}, 5), {6, 0, 0}), 1e-3);
}

TEST_F(EnemyHelpersTest, ATiltedTurretTurnsInItsPlaneBeforeItsGunMoves) {
    auto hull = thing({0, 0, 20});
    auto turret = thing(Vec3(0), hull.get());
    auto gun = thing(Vec3(0), turret.get());
    const Vec3 target{30, 25, 10};
    run(0.02f);
    EXPECT_FALSE(RotaTurrentAndGunToTarget(*turret, *gun, target, 90, 90, 1, 1));
    EXPECT_EQ(angleBetween(gun->localRotation(), NoRotation), 0);
    // No frame runs inside the loop; each call is a step of its own, and fewer than 100 must be
    // enough.
    int frames = 0;
    while (!RotaTurrentAndGunToTarget(*turret, *gun, target, 90, 90, 1, 1)) ASSERT_LT(++frames, 100);
    EXPECT_LT(angleBetween(gun->forward(), target), 1);
    // The turret must keep the hull's tilt of 20 degrees, since it turns only within the hull's
    // plane.
    EXPECT_LT(angleBetween(turret->up(), hull->up()), 0.5f);
}

TEST_F(EnemyHelpersTest, ADriftGoesTheLongWayRoundUnlessItsGoalLiesBehind) {
    // At 100 degrees a second, 90 is reached the long way in 270 / 100 = 2.7 s and -130 in 2.3 s.
    // A goal at 140 lies far enough behind to be reached directly, in 1.4 s.
    for (auto [heading, duration] : {std::pair{90.f, 2.7f}, {-130, 2.3f}, {140, 1.4f}}) {
        auto car = thing();
        Vec3 goal = GetPosWithAngleAnDistanceGolbal(Vec3(0), heading, 10, 0);
        EXPECT_NEAR(RotaDrift(*car, goal, 100), duration, 1e-3);
        run(3);
        EXPECT_LT(angleBetween(car->forward(), goal), 0.1f) << heading;
    }
}

TEST_F(EnemyHelpersTest, CargoIsListedWaveByWave) {
    auto entry = [](int id, int count) {
        auto made = make<BotSpawnConfig>();
        made->StatId = id;
        made->WeightCount = count;
        return made;
    };
    auto twice = make<CarryAttribute>(), never = make<CarryAttribute>();
    twice->Amount = 2;
    twice->BotStatConfig = {entry(1, 2), entry(2, 1)};
    never->BotStatConfig = {entry(3, 1)};
    std::vector<int> ids;
    for (auto& unit : GetListBotSpawnConfigCarryAttributes({twice, never})) ids.push_back(unit->StatId);
    // Each wave lists its entries in order, an id once per WeightCount: 1, 1, 2, and again for the
    // second wave. The cargo whose Amount was not set adds nothing.
    EXPECT_EQ(ids, (std::vector{1, 1, 2, 1, 1, 2}));
}

TEST_F(EnemyHelpersTest, CurvesStretchAndKeepTheirOwnClock) {
    CurveValue ramp({{0, 0}, {1, 5}, {2, 10}}, true);
    // Stretching from 2 s to 4 moves the middle key from 1 to 2. An index past the end, such as
    // 100, gives the last key.
    ScaleTimeAnimCurver(ramp.curve, 4, true, 0.5f);
    EXPECT_EQ(ramp.GetKeyframe(1).time, 2);
    EXPECT_EQ(ramp.GetKeyframe(100).time, 4);
    run(0.02f);
    // Each call moves the curve's clock on by one frame, so the second reads 0.04 s × 2.5 a second
    // = 0.1.
    ramp.GetCurveValue();
    EXPECT_NEAR(ramp.GetCurveValue(), 0.1f, 1e-3);
    // An index of -1 adds no key but sets the clock back to zero.
    ramp.SetKey(-1, {9, 9});
    EXPECT_EQ(ramp.timeCount, 0);
    EXPECT_EQ(ramp.curve.count(), 3);
}

TEST_F(EnemyHelpersTest, AnAircraftClimbsUntilItIsOverANarrowPeak) {
    constexpr float Top = 60, Speed = 50, Clearance = 12, Frame = 0.05f;
    auto peak = thing();
    peak->setPosition({0, 0, 200});
    // The box is centred on the ground, so twice Top in height puts its summit at Top; along the
    // flight it reaches from 190 to 210.
    peak->add<BoxCollider>()->setSize({40, 2 * Top, 20});
    run(0.02f);
    const Vec3 way{0, 0, Speed};
    for (Vec3 place{0, 30, 0}; place.z < 210; place += way * Frame) {
        // The climb is capped at the forward speed, at most 2.5 up for 2.5 ahead, so the aircraft
        // must begin to rise well before the peak.
        place.y += std::min(ClimbOverLand(place, way, Clearance, ~0), Speed) * Frame;
        if (place.z > 190) EXPECT_GT(place.y, Top) << place.z;
    }
}

TEST_F(EnemyHelpersTest, AFlierArrivesAndComesToRestAtItsPoint) {
    auto steering = thing()->add<FreeSteering>();
    // Without a target it counts as arrived; setting one must clear that until the point is
    // reached.
    EXPECT_TRUE(steering->hasArrived());
    const Vec3 point{30, 12, -20};
    steering->setTarget(point);
    run(1);
    EXPECT_FALSE(steering->hasArrived());
    run(7);
    EXPECT_TRUE(steering->hasArrived());
    EXPECT_LT(distance(steering->object()->position(), point), 1);
}

}
