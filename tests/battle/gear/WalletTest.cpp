/*
 * Sets the game's own gold to zero while the server still has plenty, then buys one thing after
 * another. Some purchases go straight through, while others are refused first, after which the
 * wallet shows the server's sum and a second press pays.
 */
#include "tests/battle/gear/ArmouryTest.h"

namespace game {

// Another game on the same account has earned gold that this one has not heard of.
class WalletTest : public ArmouryTest {
protected:
    static int64_t& gold() { return account().AccountInfo->Gold; }
};

TEST_F(WalletTest, GoldEarnedInAnotherGameCanBeSpent) {
    enter(90'000);
    auto& m = menus();
    auto& config = *ConfigDataHelper::data;
    const struct {
        const char* what;
        std::function<void()> open;
        std::vector<const char*> way;
        bool isRefusedFirst;  // by the game, which then learns of the gold
    } cases[]{
        {"an avatar", [&] { m.ShowUpdateNameRegion(); }, {"Avatar8", "BuyButton"}, false},
        {"cash", [&] { m.ShowShopCash(ShopTab::Tabs::Cash, 0); }, {"C1/buyBtn"}, true},
        {"a ticket", [&] { m.ShowPopupBuyTicket(config.Tickets[0]); }, {"goldBtn"}, true},
        {"a gun", [&] { m.ShowArsenalWithTab(27, ArsenalTab::Machine); }, {"goldButton"}, true},
        {"a turret", [&] { m.ShowArsenalTurret(3); }, {"goldButton"}, false},
    };
    for (auto& c : cases) {
        SCOPED_TRACE(c.what);
        const int64_t before = goldOnServer();
        gold() = 0;
        c.open();
        for (auto* name : c.way) touch(name);
        int64_t least = 0;
        // Notes the lowest value at each poll. If a price were taken from the zero in the wallet,
        // 500 for example, least would keep the -500 even after the sum was put right.
        auto isRight = [&] {
            least = std::min(least, gold());
            return gold() == goldOnServer() && gold();
        };
        EXPECT_TRUE(until(isRight)) << "the wallet says " << gold();
        EXPECT_EQ(least, 0);
        if (c.isRefusedFirst) {
            EXPECT_EQ(gold(), before);
            touch("btn_Cancel");
            touch(c.way.back());
            // The wallet already agrees with the server before this second press, so the fall in
            // gold has to be awaited as well.
            EXPECT_TRUE(until([&] { return gold() < before && isRight(); }));
        }
        EXPECT_LT(goldOnServer(), before);
        goHome();
    }
}

}
