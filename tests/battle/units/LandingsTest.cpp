// The tricks of what comes by rail and sea, and of aircraft that land their cargo.
#include "VehicleTest.h"
#include "battle/enemies/aircraft/BoeingRope.h"
#include "engine/navigation/Navigation.h"

namespace game {
namespace {

class Landings : public VehicleTest {
protected:
    static constexpr int Rifleman = int(EnemyType::Rifleman), Wagon = int(EnemyType::TroopTank),
                         Car = int(EnemyType::GunCar);

    // A soldier who still has a parent is sitting in or hanging on something; only those without
    // one have got off.
    static Units ashore() {
        auto soldiers = named("Bot_Taliban");
        std::erase_if(soldiers, [](auto& soldier) { return soldier->object()->parent(); });
        return soldiers;
    }
    bool halts(const Ref<BotNetwork>& unit) {
        // The wait gets the unit under way, so that it is not taken for halted before it has set
        // off.
        wait(8);
        Vec3 before(0);
        // The exchange hands over the place of the last look and stores the present one, so two
        // looks in a row must agree. The zero it starts from keeps the first look from counting,
        // unless the unit stands at the origin.
        return within(30, [&] { return same(std::exchange(before, placeOf(*unit)), placeOf(*unit)); });
    }
    // Being switched off does not tell an escape from a death, so tests that mean an escape check
    // Dead as well.
    bool leaves(const Ref<BotNetwork>& unit) {
        return within(60, [&] { return !unit->object()->isActive(); });
    }
};

class Train : public Landings, public testing::WithParamInterface<std::string> {};

TEST_P(Train, HaltsInSightFightsWhileItStandsAndLosesItsWagonsAtTheEnd) {
    auto train = bring(GetParam());
    // This has to be counted before the halt, while only the engine and its wagons are alive as
    // units; soldiers who get off later would swell the number. The one taken away is the engine.
    const int wagons = int(living().size()) - 1;
    ASSERT_TRUE(halts(train));
    EXPECT_EQ(damageTaken, 0);
    auto player = PlayerManager::myPlayer;
    // Every part of the train must stand within 60 degrees to either side of where the player
    // looks.
    for (auto& unit : living())
        EXPECT_LT(angleBetween(placeOf(*unit) - player->position(), player->forward()), 60);

    wait(12);
    if (takesPictures()) picture(GetParam() + "-stands.png");
    EXPECT_GT(damageTaken, 0);
    EXPECT_EQ(named("Soldier_RoofGunner").size(), named("Wagon_Troops").size());
    // Each troop wagon puts one gunner on its roof and two men on the ground, so two such wagons
    // would give 2 gunners and 4 ashore.
    EXPECT_EQ(ashore().size(), 2 * named("Wagon_Troops").size());
    wait(10);
    EXPECT_TRUE(named("Soldier_RoofGunner").empty());

    ASSERT_TRUE(leaves(train));
    EXPECT_FALSE(train->Dead);
    // The wagons count as kills when the train leaves, although the engine itself gets away alive.
    EXPECT_EQ(kills[Wagon], wagons);
}

TEST_P(Train, GoesOnWithoutItsEngineAndItsWagonsFight) {
    auto train = bring(GetParam());
    const int wagons = int(living().size()) - 1;
    ASSERT_TRUE(halts(train));
    // Only the engine is blasted. Its object stays in play to pull the wagons, which is why leaves
    // can still be asked of it below.
    blast(*train);
    EXPECT_TRUE(shows(train, "Dead"));
    damageTaken = 0;
    wait(12);
    EXPECT_GT(damageTaken, 0);
    EXPECT_EQ(kills[Wagon], 0);
    ASSERT_TRUE(leaves(train));
    EXPECT_EQ(kills[Wagon], wagons);
}

INSTANTIATE_TEST_SUITE_P(, Train, testing::Values("Train_Armoured", "Train_Troops"),
                         [](auto& info) { return info.param; });

TEST_F(Landings, AWreckedTroopWagonGivesAKillForEachWhoWasStillInside) {
    ASSERT_TRUE(halts(bring("Train_Armoured")));
    // This catches the wagon halfway through unloading: of one gunner and two men for the ground,
    // one man is still to come. He is the single rifleman's kill expected after the blast.
    ASSERT_TRUE(within(10, [] { return named("Soldier_RoofGunner").size() == 1 && ashore().size() == 1; }));
    blast(*named("Wagon_Troops").at(0));
    wait(8);
    EXPECT_EQ(kills[Rifleman], 1);
    EXPECT_EQ(ashore().size(), 1u);
    EXPECT_TRUE(named("Soldier_RoofGunner").empty());
}

TEST_F(Landings, WhoIsShotOnASkiffIsTheOneWhoDoesNotLand) {
    auto skiff = bring("Boat_Skiff");
    // A seat holds the figures of several kinds of soldier, and the active one tells who sits
    // there.
    auto sits = [&](const char* seat, const char* who) { return partOf(skiff, seat)->find(who)->isActive(); };
    EXPECT_TRUE(sits("Crew1", "Bot_Taliban") && !sits("Crew1", "Soldier_Grenadier"));
    EXPECT_TRUE(sits("Crew3", "Soldier_Grenadier") && !sits("Crew3", "Bot_Taliban"));
    EXPECT_LT(distance(partOf(skiff, "HandL")->position(), partOf(skiff, "GripL")->position()), 0.2);
    if (takesPictures()) film("skiff", skiff, 6, 0.8, 6);
    // The weak spots of the skiff are its men. Each is dealt just the health he has left, so the
    // gunner and the grenadier die and two remain to land.
    for (int seat : {0, 3}) {
        auto man = skiff->Stats()->Weaknesses[seat];
        skiff->BotTakeDamage(man, 1, int(man->CurrentHealth), placeOf(*skiff), false);
    }
    EXPECT_EQ(kills[Rifleman], 1);
    EXPECT_EQ(kills[int(EnemyType::Grenadier)], 1);
    ASSERT_TRUE(within(20, [] { return !ashore().empty(); }));
    EXPECT_EQ(ashore().size(), 2u);
    EXPECT_TRUE(named("Soldier_Grenadier").empty());
    EXPECT_EQ(damageTaken, 0) << "its gunner was the first";
    EXPECT_TRUE(leaves(skiff));
}

TEST_F(Landings, AWarshipsBadlyHitGunBurnsDownAndIsSilentUntilItIsMended) {
    auto ship = bring("Boat_Gun");
    ASSERT_TRUE(within(40, [&] { return damageTaken > 0; }));
    auto gun = ship->Stats()->Weaknesses[0];
    // A quarter of the gun's health is left, so it is not destroyed by the blow itself: first it
    // gives off sparks, and only later does the stump appear.
    ship->BotTakeDamage(gun, 1, int(gun->MaxHealth) * 3 / 4, placeOf(*ship), false);
    EXPECT_TRUE(shows(ship, "Sparks"));
    ASSERT_TRUE(within(10.5, [&] { return shows(ship, "Stump"); }));
    // Shells that were already on their way get time to land before the counter is cleared.
    wait(3);
    damageTaken = 0;
    wait(11);
    EXPECT_EQ(damageTaken, 0);
    EXPECT_TRUE(within(30, [&] { return damageTaken > 0; }));
    EXPECT_TRUE(shows(ship, "Lamp"));
}

class Ramp : public Landings, public testing::WithParamInterface<std::pair<std::string, size_t>> {};

TEST_P(Ramp, SetsAllItsSoldiersOnTheGroundAndLeaves) {
    auto carrier = bring(GetParam().first);
    ASSERT_TRUE(within(40, [] { return !named("Bot_Taliban").empty(); }));
    auto first = named("Bot_Taliban").at(0);
    // One picture is asked for in each second that he is still attached, numbered in order; the
    // wait ends early once he is let go.
    for (int i = 0; first->object()->parent(); ++i) {
        look(GetParam().first + "-ramp-" + std::to_string(i), first->object()->position(), 14);
        within(1, [&] { return !first->object()->parent(); });
    }
    Vec3 feet = first->object()->position(), ground;
    // His feet must be within 1 of ground that can be walked on, or he could not go anywhere from
    // there.
    ASSERT_TRUE(navigation::nearest(feet, 1, ground));
    ASSERT_TRUE(leaves(carrier));
    EXPECT_FALSE(carrier->Dead);
    EXPECT_EQ(ashore().size(), GetParam().second);
    // By the time the carrier has left he must have walked on, not just stood where he was put
    // down.
    EXPECT_GT(distance(first->object()->position(), feet), 3);
}

INSTANTIATE_TEST_SUITE_P(, Ramp,
                         testing::Values(std::pair<std::string, size_t>{"Boat_LandingCraft", 6},
                                         std::pair<std::string, size_t>{"Plane_Troops", 8},
                                         std::pair<std::string, size_t>{"Plane_Cormorant", 6}),
                         [](auto& info) { return info.param.first; });

TEST_F(Landings, TheLoadOfAHelicopterThatIsShotHighUpDiesInItsFall) {
    auto crane = bring("Heli_SkyCrane");
    crane->object()->translate(Up * 30.f);  // above whatever hill it comes over
    wait(3);                                // the load follows on its rope
    blast(*crane);
    EXPECT_TRUE(within(8, [&] { return kills[Car] == 1; }));
}

TEST_F(Landings, TheLoadOfAHelicopterThatIsShotLowDrivesOff) {
    auto crane = bring("Heli_SkyCrane");
    // The same blast as in the test before now comes late in the approach, when the car hangs low
    // enough to survive the drop.
    wait(11);
    auto car = named("Car_Gun").at(0);
    look("Heli_SkyCrane-load", placeOf(*car) + Up * 7.f, 26);
    wait(3);  // the load follows on its rope
    blast(*crane);
    EXPECT_TRUE(within(30, [&] { return damageTaken > 0; }));
    EXPECT_FALSE(car->Dead);
}

TEST_F(Landings, AHelicopterWhoseCurvesAreFittedToItsSpeedArrivesThatMuchSooner) {
    auto crane = bring("Heli_SkyCrane");
    auto car = named("Car_Gun").at(0);
    // The speed has to be set before the curves are fitted, since the fitting works from it.
    crane->Stats()->moveSpeed = 100;  // five seconds for the way in
    crane->object()->get<BoeingRopeMove>()->SetCurveByMoveSpeed();
    auto isSetDown = [&] { return !car->object()->parent(); };
    // The two waits enclose the five seconds: still attached after 4, set down by 5.5.
    EXPECT_FALSE(within(4, isSetDown));
    EXPECT_TRUE(within(1.5, isSetDown));
}

TEST_F(Landings, AHelicopterWhoseLoadIsShotLeavesAtOnce) {
    auto crane = bring("Heli_SkyCrane");
    wait(2);
    blast(*named("Car_Gun").at(0));
    // The helicopter has to be gone without being dead, so the loss of its load ends its flight
    // but not its life.
    EXPECT_TRUE(within(10.5, [&] { return !crane->object()->isActive(); }));
    EXPECT_FALSE(crane->Dead);
}

}
}
