/*
 * Checks carriers that drive up, open, let soldiers out and then leave or fight. Each test spawns
 * a carrier by its id and follows it through positions, its state and the kills counted by type.
 * Two tests go through a second life in the same battle, to show that nothing of the first is left
 * over.
 */
#include "UnitTest.h"
#include "battle/enemies/hub/StateController.h"
#include "config/model/Maps.h"
#include "engine/motion/Animator.h"
#include "framework/util/Extensions.h"

namespace game {

class DoorTrucksTest : public UnitTest {
protected:
    static constexpr int TroopCar = 16, TroopTruck = 18, Soldier = 0;

    // Each soldier is shot as soon as he is out, so that all harm is the carrier's.
    template <class F> bool withoutTroops(double seconds, F condition) {
        // The soldiers are shot before the condition is asked, at every check, so the condition
        // sees their kills already counted.
        return within(seconds, [&] {
            for (auto& soldier : BotManager::Instance()->GetSoldier()) blast(*soldier);
            return condition();
        });
    }
};

TEST_F(DoorTrucksTest, TheTruckUnloadsOnceAndLeavesWhereItCameFrom) {
    startWithout();
    for (int life = 1; life <= 2; ++life) {
        SCOPED_TRACE(life);
        kills.clear();
        auto truck = spawn(TroopTruck);
        auto door = truck->object()->getBelow<Animator>();
        // The start is noted right after spawning, as the truck must vanish within four metres of
        // it.
        const Vec3 start = truck->object()->position(), goal = ToVector3(truck->House->AttackPoint);
        ASSERT_TRUE(withoutTroops(40, [&] { return kills[Soldier] > 0; }));
        EXPECT_LT(distance(truck->object()->position(), goal), 4);
        EXPECT_TRUE(door->state().is("Open"));
        ASSERT_TRUE(withoutTroops(60, [&] { return !truck->object()->isActive(); }));
        EXPECT_LT(distance(truck->object()->position(), start), 4);
        // Compares the whole map: eight soldiers and no other entry, so a truck that drives away
        // is not counted as killed.
        EXPECT_EQ(kills, (std::map<int, int>{{Soldier, 8}}));
        wait(0.1);
    }
}

TEST_F(DoorTrucksTest, ThoseWhoGetOutMakeRoomForTheNext) {
    startWithout();
    auto truck = spawn(TroopTruck);
    auto soldiers = [] { return BotManager::Instance()->GetSoldier(); };
    ASSERT_TRUE(within(40, [&] { return soldiers().size() == 2; }));
    auto first = soldiers()[0];
    const Vec3 exit = first->object()->position();
    ASSERT_TRUE(within(3, [&] { return soldiers().size() == 4; }));
    // The first soldier must have stepped aside by the time the second pair appears, or they would
    // stand in each other.
    EXPECT_GT(distance(first->object()->position(), exit), 1.5);
}

TEST_F(DoorTrucksTest, TheCarFiresOnlyOnceItsTroopsAreOut) {
    startWithout();
    for (int life = 1; life <= 2; ++life) {
        SCOPED_TRACE(life);
        kills.clear();
        damageTaken = 0;
        auto car = spawn(TroopCar);
        ASSERT_TRUE(withoutTroops(60, [&] { return car->state->isAttacking; }));
        EXPECT_EQ(kills[Soldier], 4);
        EXPECT_TRUE(withoutTroops(30, [&] { return damageTaken > 0; }));
        // The same four as before the car began to attack: nobody gets out once it fires.
        EXPECT_EQ(kills[Soldier], 4);
        blast(*car);
        // Time for the wreck to be put away before the next life is spawned.
        wait(8);
    }
}

}
