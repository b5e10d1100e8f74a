// The tricks of soldiers who follow a script of their own.
#include "VehicleTest.h"

namespace game {
namespace {

class ScriptedSoldier : public VehicleTest {
protected:
    Ref<BotNetwork> soldier;

    Ref<SceneObject> part(const char* name) const { return partOf(soldier, name); }
    bool holds(const char* weapon) const { return part(weapon)->parent()->name() == "Gun"; }
};

TEST_F(ScriptedSoldier, TheBanditChangesWeaponsOnHisWay) {
    soldier = bring("Soldier_Bandit");
    ASSERT_TRUE(within(40, [&] { return damageTaken > 0; }));
    EXPECT_TRUE(holds("Rifle") && !holds("Bazooka"));
    ASSERT_TRUE(within(5, [&] { return !part("GunFire")->isActive(); }));
    wait(2.5);
    EXPECT_TRUE(holds("Bazooka") && !holds("Rifle"));
    damageTaken = 0;
    ASSERT_TRUE(within(20, [&] { return damageTaken > 0; }));
    wait(3.5);
    EXPECT_TRUE(holds("Rifle") && !holds("Bazooka"));
}

TEST_F(ScriptedSoldier, TheHeavysClipsLaunchEachRocketOnceAndSendHimOn) {
    soldier = bring("Soldier_RocketHeavy");
    ASSERT_TRUE(within(90, [&] { return part("AimSignal")->isActive(); }));
    const Vec3 stop = placeOf(*soldier);
    std::set<int> rockets;
    ASSERT_TRUE(within(5, [&] {
        for (auto& unit : living())
            if (unit != soldier) rockets.insert(unit->Id());
        return !part("AimSignal")->isActive();
    }));
    EXPECT_EQ(rockets.size(), 3u);
    EXPECT_TRUE(within(5, [&] { return distance(placeOf(*soldier), stop) > 3; }));
}

TEST_F(ScriptedSoldier, TheSharpshooterWhoIsHitAimsAnewButFiresAgain) {
    soldier = bring("Soldier_Sharpshooter");
    ASSERT_TRUE(within(40, [&] { return damageTaken > 0; }));
    damageTaken = 0;
    for (int i = 0; i < 4; ++i) {
        wait(2);
        soldier->BotTakeDamage(true, 1, 1, false);
    }
    EXPECT_EQ(damageTaken, 0);
    EXPECT_TRUE(within(15, [&] { return damageTaken > 0; }));
}

}
}
