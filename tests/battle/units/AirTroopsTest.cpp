// Soldiers who come by rope, bench or parachute.
#include "UnitTest.h"
#include "battle/enemies/shared/TUtilities.h"

namespace game {
namespace {

constexpr int RopeHeli = 33, ParaPlane = 43, BenchHeli = 51, ParaHeli = 54, Rifleman = 0;

class AirTroopsTest : public UnitTest {
protected:
    void SetUp() override { startWithout(); }
    static Units soldiers(bool carried) {
        auto units = living();
        std::erase_if(units, [&](auto& unit) {
            return unit->Stats()->Type != Rifleman || bool(unit->object()->parent()) != carried;
        });
        return units;
    }
};

TEST_F(AirTroopsTest, AllReachTheGroundAlive) {
    for (int carrier : {RopeHeli, ParaPlane, BenchHeli, ParaHeli}) {
        SCOPED_TRACE(carrier);
        kills.clear();
        spawn(carrier);
        ASSERT_TRUE(within(60, [&] { return soldiers(false).size() == 6; }));
        wait(2);
        EXPECT_EQ(kills[Rifleman], 0);
        for (auto& soldier : soldiers(false))
            EXPECT_TRUE(TUtilities::GroundBelow(soldier->object()->position() + Up, 2, 1));
        for (auto& unit : living()) blast(*unit);
        wait(10);
    }
}

TEST_F(AirTroopsTest, AParachuteShotHighUpKillsItsSoldierWhenHeLands) {
    spawn(ParaPlane);
    ASSERT_TRUE(within(20, [&] { return !soldiers(true).empty(); }));
    auto soldier = soldiers(true).front();
    shoot(*soldier->object()->parent()->getAbove<BotNetwork>());
    wait(0.3);
    EXPECT_FALSE(soldier->Dead);
    EXPECT_TRUE(within(4, [&] { return soldier->Dead; }));
    EXPECT_EQ(kills[Rifleman], 1);
}

}
}
