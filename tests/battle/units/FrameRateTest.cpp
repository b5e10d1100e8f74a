// A unit is as dangerous on a slow machine as on a fast one. Each fights an idle player at three frame rates;
// the line that it prints tells how much of the turret's health it takes in 100 seconds at each:
//
//     build/bin/battle_units_tests --gtest_filter='*FrameRates*' | grep %
#include "EveryUnit.h"
#include "core/Erased.h"

namespace game {
namespace {

class FrameRates : public UnitTest, public testing::WithParamInterface<std::string> {
protected:
    static constexpr int Rates[] = {20, 60, 120};
    static constexpr double Bout = 100;  // seconds
    static constexpr int MostBouts = 6;  // few hits make a lottery: more bouts decide then

    // The part of the turret's health that is lost in a bout. A unit that does not last comes again.
    double fight(const Ref<BotSpawnConfig>& entry, int framesASecond) {
        within(60, [] {
            for (auto& unit : living()) blast(*unit);
            return onField().empty();
        });
        program->setStep(1. / framesASecond);
        damageTaken = 0;
        double lastSeen = -INFINITY;
        within(Bout, [&] {
            const double now = world().exactTime();
            if (living().empty() && now > lastSeen + 2)
                BotManager::Instance()->SpawnBot(deepCopy(entry), BotManager::NoPlace, SpawnType::None,
                                                 nullptr);
            if (!living().empty()) lastSeen = now;
            return false;
        });
        return double(damageTaken) / InfoExtensions::maxHealth;
    }
};

TEST_P(FrameRates, HurtAlike) {
    auto entry = startWithout("unit-" + GetParam());
    entry->BotExtend->TimeSpawn = 0;
    double taken[std::size(Rates)]{};
    for (int bouts = 1;; ++bouts) {
        for (size_t i = 0; i < std::size(Rates); ++i) taken[i] += fight(entry, Rates[i]);
        auto [least, most] = std::ranges::minmax(taken);
        const bool alike = most <= 1.5 * least + 0.03 * bouts;
        if (!alike && bouts < MostBouts) continue;
        std::printf("%-28s", GetParam().c_str());
        for (double share : taken) std::printf(" %5.0f %%", 100 * share / bouts);
        std::puts("");
        EXPECT_TRUE(alike) << "it hurts more than half as much again at one of the frame rates";
        return;
    }
}

INSTANTIATE_TEST_SUITE_P(, FrameRates, testing::ValuesIn(every(Sort::Units)), nameOfCase);

}
}
