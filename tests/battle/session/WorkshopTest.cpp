/*
 * Checks small pieces by themselves: the geometry of an arc, the reading of a reward table, the
 * cutting of a battle clock and several movers in the "workshop" scene. The first two need no
 * world and compare results at once. The others start a battle first and then wait with until(),
 * since what they look for comes about only as time passes.
 */
#include "app/workshop/Parabola.h"
#include "app/workshop/Probes.h"
#include "battle/hud/UITime.h"
#include "config/model/Rewards.h"
#include "engine/assets/Assets.h"
#include "engine/motion/Animator.h"
#include "tests/support/battle/BattleTest.h"

namespace game {
namespace {

TEST(Parabola, PassesItsTopAtHalfItsLength) {
    const std::array<Vec3, 3> arcs[] = {{{{0, 0, 0}, {5, 5, 0}, {10, 0, 0}}},
                                        {{{1, 0, 1}, {1, 4, 1}, {1, 0, 1}}},    // straight up and down
                                        {{{0, 2, 0}, {0, 2, 5}, {0, 2, 10}}}};  // no arc at all
    // Both halves of these arcs are equally long, so half the length must give the top. The flat
    // one is 10 long and passes (0, 2, 5) at 5.
    for (auto [start, top, end] : arcs) {
        const Parabola3D arc(start, top, end);
        EXPECT_LT(distance(arc.GetPositionAtLength(arc.Length / 2), top), 0.001f);
        EXPECT_LT(distance(arc.GetPositionAtLength(arc.Length), end), 0.001f);
    }
    EXPECT_LT(distance(Parabola3D({0, 0, 0}, {5, 5, 0}, {10, 0, 0}).getHighestPoint(), {5, 5, 0}), 0.001f);
}

TEST(RewardTable, CountsShortRowsAndReadsColumnsInTheirOrder) {
    // Row 1 has four fields under six headings and adds nothing to Goodjob, yet the next row is
    // still found under 2. The quotes keep "1,500" one field, which is read as 1500.
    auto table = TestSc::ReadTable("level,e,d,c,b,a\n1,2,3,4\n2,100,200,300,400,\"1,500\"");
    EXPECT_EQ(table->Goodjob.size(), 1);
    EXPECT_EQ(table->Goodjob[2].first()->QuantityMax, 100);
    EXPECT_EQ(table->Perfect[2].first()->QuantityMin, 1500);
    EXPECT_THROW(TestSc::ReadTable("level,a,b,c,d\n1,2,three,4,5"), Fault);
}

using Workshop = BattleTest;

TEST_F(Workshop, TheClockOfABattleIsCutOnce) {
    start("mission-1", [](auto&) { world().create("Hook")->add<TestManager>(); });
    auto clock = world().findAll<UITime>(true).first();
    clock->object()->setActive(true);  // a hidden one never counts
    std::vector<int> ticks;
    clock->SocketO_Timer->AddListener([&](int left) { ticks.push_back(left); });
    clock->SocketO_Timer->Publish(100);
    // After the 100 published here, a next value of 4 or less shows the cut. The third must be
    // lower still, so the clock runs on instead of being cut again.
    ASSERT_TRUE(until([&] { return ticks.size() == 3; }));
    EXPECT_LE(ticks[1], 4);
    EXPECT_LT(ticks[2], ticks[1]);
}

TEST_F(Workshop, APatrolLeavesOutItsLastPointAndAFlightEndsAtItsLastMarker) {
    start();
    Assets::get().loadScene("workshop");
    ASSERT_TRUE(until([] { return world().sceneName() == "workshop"; }));
    auto walker = world().find<game::Test>();
    Input::get().press(Key::D);
    // The order matters: after point 2 the walker must turn back to 0.
    for (int point : {1, 2, 0}) EXPECT_TRUE(until([&] { return walker->current == point; })) << point;

    auto soldier = world().find<TestAnimator>()->Animator;
    Input::get().keyDown(Key::A);
    EXPECT_TRUE(until([&] { return soldier->flag("Walk") && soldier->number("Direction") == 3; }));
    Input::get().keyUp(Key::A);
    EXPECT_TRUE(until([&] { return !soldier->flag("Walk") && soldier->number("Direction") == 1; }));
    Input::get().press(Key::B);
    ASSERT_TRUE(until([&] { return walker->V2 >= 1; }));
    EXPECT_NEAR(walker->timedelta, walker->t, 0.05);

    auto ball = world().find<testturn>();
    ASSERT_TRUE(until([&] { return !ball->Animation; }));
    EXPECT_LT(distance(ball->object()->position(), world().findObject("P5")->position()), 0.3f);

    auto follower = world().find<MoveToClickPoint>()->object();
    const Vec3 point(20, 0, 20), from = follower->position();
    follower->get<MoveToClickPoint>()->MoveToward(point);
    pass(3);
    // Asks that the follower has come nearer, not that it has arrived.
    EXPECT_LT(distance(follower->position(), point), distance(from, point));
}

}
}
