// The tricks of the raid boat, the cars that their agent drives, and the attack plane.
#include "UnitTest.h"
#include "battle/effects/EffectType.h"
#include "battle/enemies/shared/RocketMove.h"
#include "config/model/Damage.h"

namespace game {
namespace {

constexpr int Boat = 11, Jeep = 15, GunCar = 17, TroopTank = 24, Duck = 28, Jet = 39;

class FirstMachinesTest : public UnitTest {
protected:
    void SetUp() override { startWithout(); }
    // With one unit spawned, what remains after the erase is its riders, or the men it has set
    // down.
    static Units others(const Ref<BotNetwork>& unit) {
        auto units = living();
        std::erase(units, unit);
        return units;
    }
    static bool shows(const Ref<BotNetwork>& unit, const char* part) {
        return unit->object()->findAnywhereBelow(part)->isActive();
    }
};

TEST_F(FirstMachinesTest, ABoatIsLostWithItsLastRider) {
    auto boat = spawn(Boat);
    wait(1);
    // The list is taken before the first blast, so the deaths do not disturb the loop. The check
    // at the top of each round shows that the boat outlives the riders lost so far.
    for (auto& rider : others(boat)) {
        EXPECT_FALSE(boat->Dead);
        blast(*rider);
        frame();
    }
    EXPECT_TRUE(boat->Dead);
}

TEST_F(FirstMachinesTest, ABoatThatHasLandedItsRidersSinksWithoutAKill) {
    auto boat = spawn(Boat);
    wait(1);
    size_t riders = others(boat).size();
    ASSERT_TRUE(within(40, [&] { return !boat->object()->isActive(); }));
    EXPECT_TRUE(kills.empty());
    ASSERT_EQ(living().size(), riders);
    for (auto& soldier : living())
        EXPECT_GT(soldier->object()->position().y, 0) << "he is still in the water";
}

TEST_F(FirstMachinesTest, AJeepTakesItsSeatedMenWithIt) {
    auto jeep = spawn(Jeep);
    wait(1);
    // With no damage from this blast area, the deaths of the three men cannot be put down to it.
    jeep->Stats()->RadiusDamageAreas.first()->PVEDamage = 0;
    ASSERT_EQ(others(jeep).size(), 3u);
    blast(*jeep);
    wait(0.5);
    EXPECT_TRUE(living().empty());
}

TEST_F(FirstMachinesTest, ATroopTankUnloadsAndGetsAwayAlive) {
    auto tank = spawn(TroopTank);
    ASSERT_TRUE(within(120, [&] { return !tank->object()->isActive(); }));
    EXPECT_TRUE(kills.empty());
    EXPECT_EQ(living().size(), 6u);
}

TEST_F(FirstMachinesTest, ADuckLeavesItsSmokeAtTheShoreAndHasItAgainInItsNextLife) {
    auto duck = spawn(Duck);
    auto smoke = duck->object()->find("Screen");
    EXPECT_LT(duck->object()->position().y, 0.2f);
    ASSERT_TRUE(within(40, [&] { return !others(duck).empty(); }));
    EXPECT_FALSE(shows(duck, "Wake"));
    EXPECT_TRUE(smoke->isActive());
    // The smoke was fetched while it still hung below the duck; this distance shows that it has
    // stayed behind.
    EXPECT_GT(distance(smoke->position(), duck->object()->position()), 8);
    blast(*duck);
    wait(8);
    EXPECT_EQ(duck->object()->find("Screen"), smoke);
    // Its own flag is asked, so the answer does not depend on whether the duck above it is
    // switched on.
    EXPECT_FALSE(smoke->isSelfActive());
}

TEST_F(FirstMachinesTest, AStunnedCarNeitherDrivesNorFiresForTenSeconds) {
    auto car = spawn(GunCar);
    ASSERT_TRUE(within(60, [&] { return damageTaken > 0; }));
    car->SocketO_OnGetEffect->Publish(EffectType::Electricity, nullptr);
    // Three seconds let shots already fired run out. With the 6.5 below, the silence is checked up
    // to 9.5 seconds, just short of the ten.
    wait(3);
    Vec3 place = placeOf(*car);
    damageTaken = 0;
    wait(6.5);
    EXPECT_EQ(damageTaken, 0);
    EXPECT_LT(distance(placeOf(*car), place), 1);
    EXPECT_TRUE(within(40, [&] { return damageTaken > 0; }));
}

TEST_F(FirstMachinesTest, ThePlaneFliesItsCycleOfRunsAndWarnsOfEach) {
    auto jet = spawn(Jet);
    std::string runs;  // for each the rockets and bombs in the air, or "g" for guns
    for (int run = 0; run < 8; ++run) {
        ASSERT_TRUE(within(60, [&] { return shows(jet, "RunSignal"); }));
        double warnedAt = world().exactTime();
        auto flying = [] { return world().findAll<RocketMove>().size(); };
        ASSERT_TRUE(within(30, [&] { return shows(jet, "GunFire") || flying(); })) << runs;
        EXPECT_GT(world().exactTime() - warnedAt, 2);
        // If anything is in the air its number is written, even when the guns flash too.
        runs += flying() ? std::to_string(flying()) : "g";
        damageTaken = 0;
        wait(6);
        EXPECT_GT(damageTaken, 0) << runs;
    }
    // The cycle has five runs, "2g5gg". Eight are flown so that its beginning, "2g2", is seen a
    // second time.
    EXPECT_EQ(runs, "2g5gg2g2");
}

}
}
