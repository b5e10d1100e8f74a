// What a machine loses with a part that is shot off, until its crew has mended it.
#include "VehicleTest.h"

namespace game {
namespace {

class BrokenParts : public VehicleTest {
protected:
    // Breaks the part that does it; answers its object.
    Ref<SceneObject> lose(const Ref<BotNetwork>& unit, bool WeakPointAttribute::* what) {
        auto parts = unit->Stats()->Weaknesses;
        // Takes the first weak point whose flag is set, so the order in the stats decides when
        // several parts serve the same purpose.
        for (int i = 0; i < parts.size(); ++i)
            if ((*parts[i]).*what) {
                // Health and its maximum are raised together, so that the damage which breaks the
                // part does not kill the unit.
                unit->Health = unit->Stats()->health = 100'000;
                breakOff(unit, i);
                return partOf(unit, parts[i]->Name.str().c_str());
            }
        // A unit without such a part is a mistake in the test, and throwing says so instead of
        // handing back null.
        throw Fault("it has none");
    }
};

class Engines : public BrokenParts, public testing::WithParamInterface<const char*> {};

TEST_P(Engines, WithoutItAMachineStaysWhereItIsUntilItIsMended) {
    auto unit = bring(GetParam());
    Vec3 place = placeOf(*unit);
    // It must be seen to drive first, or standing still later would tell nothing about the engine.
    ASSERT_TRUE(within(30, [&] { return distance(placeOf(*unit), place) > 12; }));
    auto engine = lose(unit, &WeakPointAttribute::Move);
    look(std::string("engine-") + GetParam(), placeOf(*unit), 24);
    wait(2);  // it loses its way
    // Measured anew after it has rolled out. The engine is still gone 13 seconds after the loss
    // and must be back within three more.
    place = placeOf(*unit);
    EXPECT_FALSE(within(11, [&] { return distance(placeOf(*unit), place) > 3; }));
    EXPECT_FALSE(engine->isActive());
    ASSERT_TRUE(within(3, [&] { return engine->isActive(); }));
    EXPECT_TRUE(within(15, [&] { return distance(placeOf(*unit), place) > 12; }));
}

INSTANTIATE_TEST_SUITE_P(, Engines, testing::Values("Boat_LandingCraft", "Boss_Caravan", "Boss_FordKeeper"),
                         [](auto& info) { return std::string(info.param); });

TEST_F(BrokenParts, AircraftFlyOnWhateverTheyLose) {
    auto heli = bring("Heli_Transport");
    lose(heli, &WeakPointAttribute::Move);
    // More than 40 metres in four seconds, although the part that moves it is broken.
    EXPECT_GT(wayIn(4, heli), 40);
}

TEST_F(BrokenParts, AMendedGunNoLongerSmokes) {
    auto ship = bring("Boat_Gun");
    wait(2);
    auto gun = lose(ship, &WeakPointAttribute::Fire);
    EXPECT_TRUE(within(2, [&] { return shows(ship, "Stump") && !gun->isActive(); }));
    EXPECT_TRUE(within(20, [&] { return gun->isActive(); }));
    EXPECT_FALSE(shows(ship, "Stump"));
}

TEST_F(BrokenParts, AnIconTellsWhatASpecialRocketDoesToAMachine) {
    for (auto model : {"Tank_Hatch", "Car_Gun", "Heli_Hunter"}) {
        auto unit = bring(model);
        wait(2);
        EXPECT_FALSE(shows(unit, "StatusIcon")) << model;
        // The icon must show as soon as the effect is published, with no frame in between, and be
        // gone within eight seconds.
        unit->SocketO_OnGetEffect->Publish(EffectType::Flame, nullptr);
        EXPECT_TRUE(shows(unit, "StatusIcon")) << model;
        EXPECT_TRUE(within(8, [&] { return !shows(unit, "StatusIcon"); })) << model;
    }
}

}
}
