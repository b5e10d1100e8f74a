// The tricks of the attack helicopters.
#include "battle/enemies/aircraft/Gunships.h"
#include "UnitTest.h"
#include "battle/enemies/shared/TUtilities.h"

namespace game {
namespace {

constexpr int GunHeli = 32, TransportHeli = 34, RocketHeli = 35, SideGunHeli = 36, LoopHeli = 52,
              DuskHeli = 53, ParaHeli = 54, SwiftHeli = 74;

class GunshipsTest : public UnitTest {
protected:
    void SetUp() override { startWithout(); }
    static bool shows(const Ref<BotNetwork>& unit, const char* part) {
        return unit->object()->findAnywhereBelow(part)->isActive();
    }
};

TEST_F(GunshipsTest, EveryWayOfFallingEndsOnTheGroundBeforeTheRemainsAreTakenAway) {
    // A spin chance of 0 or 1 leaves nothing to luck, so the same helicopter is tested in both of
    // its ways of falling.
    for (auto [kind, spinChance] : {std::pair{SideGunHeli, 0.f},
                                    {SideGunHeli, 1.f},
                                    {GunHeli, 0.f},
                                    {RocketHeli, 0.f},
                                    {LoopHeli, 0.f},
                                    {TransportHeli, 0.f},
                                    {ParaHeli, 0.f}}) {
        SCOPED_TRACE(kind);
        auto heli = spawn(kind);
        // Only units that carry this component have the chance to set; for the rest the number in
        // the pair has no effect.
        if (auto move = heli->object()->get<Heli4BMove>()) move->spinChance = spinChance;
        wait(4);
        // With one point of health left, a single shot is enough for any of the kinds.
        heli->Health = 1;
        shoot(*heli);
        EXPECT_TRUE(shows(heli, "Intact"));
        EXPECT_TRUE(within(6.5, [&] { return shows(heli, "Destroyed"); }));
        Vec3 place = heli->object()->position();
        // The search for ground starts 5 above the wreck, so that one sunk slightly into a slope
        // still finds it. Where there is none, or it lies below 0, height 0 counts: over ground at
        // 10 the wreck must be under 14, over a seabed at -3 under 4.
        EXPECT_LT(place.y,
                  std::max(TUtilities::GroundBelow(place + Up * 5.f, 200, 1).value_or(Vec3(0)).y, 0.f) + 4);
        wait(7);
    }
}

TEST_F(GunshipsTest, TheFlankThatFiresFacesThePlayer) {
    auto heli = spawn(SwiftHeli);
    for (int pass = 0; pass < 3; ++pass) {
        // Clearing the damage makes the side be read at the moment of a new hit in each pass.
        damageTaken = 0;
        ASSERT_TRUE(within(60, [&] { return damageTaken > 0; }));
        bool onRight = TUtilities::IsRight(*heli->object(), *TUtilities::Player());
        EXPECT_TRUE(shows(heli, onRight ? "FireR" : "FireL")) << pass;
    }
}

TEST_F(GunshipsTest, TheSliderIsLostWithItsLastSoldier) {
    auto heli = spawn(DuskHeli);
    wait(1);
    auto units = living();
    std::erase(units, heli);
    ASSERT_EQ(units.size(), 2u);
    shoot(*units[0]);
    EXPECT_FALSE(heli->Dead);
    shoot(*units[1]);
    EXPECT_TRUE(heli->Dead);
    EXPECT_TRUE(shows(heli, "Intact")) << "it falls, as one that is shot down";
}

// Its aim sweeps across the player during a burst.
TEST_F(GunshipsTest, ABurstOfRaysIsNoSlowerAtTwentyFramesASecond) {
    program->setStep(0.05);
    auto heli = spawn(GunHeli);
    ASSERT_TRUE(within(60, [&] { return shows(heli, "GunFire"); }));
    const double begin = world().exactTime();
    ASSERT_TRUE(within(5, [&] { return !shows(heli, "GunFire"); }));
    // The tolerance is little more than one frame of 0.05 seconds, so delays that add up from ray
    // to ray would show.
    EXPECT_NEAR(world().exactTime() - begin, 1.6, 0.06);
}

TEST_F(GunshipsTest, BadlyHurtTheGunshipRams) {
    auto heli = spawn(GunHeli);
    wait(1);
    while (heli->Health > heli->Stats()->health / 4) heli->BotTakeDamage(true, 1, 20, false);
    // The blows end at a quarter of its health, so its death now comes from its own flight, and
    // the next check wants that to be close to the player.
    ASSERT_TRUE(within(30, [&] { return heli->Dead; }));
    EXPECT_LT(distance(heli->object()->position(), TUtilities::Player()->position()), 6);
    wait(1);
    EXPECT_GT(damageTaken, 0);
}

}
}
