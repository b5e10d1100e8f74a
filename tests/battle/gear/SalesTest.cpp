/*
 * Buys in the shop and checks that the amounts written on the screen are the ones that leave and
 * reach the account. Labels are read and summed before a button is touched, and the result is then
 * looked up in the server's store. Tests first edit the stored player and the configuration, so
 * that a known set of offers applies, and open the shop after that. Purchases that go through the
 * store button arrive as mail, so there the rewards in the mail, or the balance after claiming it,
 * are what counts.
 */
#include "config/model/Chests.h"
#include "config/model/Events.h"
#include "config/model/Mail.h"
#include "config/model/Rewards.h"
#include "config/rules/Items.h"
#include "net/api/ServerCall.h"
#include "screens/shop/cash/C_CashShop.h"
#include "tests/battle/gear/ArmouryTest.h"

namespace game {

// The player buys in the shop, with the goods that the game comes with. What he reads there is what goes from
// his account, and what comes into it.
class SalesTest : public ArmouryTest {
protected:
    static int64_t reads(const std::string& name) {
        // Insists on exactly one label of this name. With two on the screen the sum could come
        // from the wrong card, so the test stops and prints what is seen.
        auto texts = app::Seen().textsOf(name);
        if (texts.size() != 1) throw Fault(name + " does not stand once among\n" + app::Seen().describe());
        return sumIn(texts[0]);
    }
    // Of "600 +60".
    static int64_t sumIn(std::string text) {
        // Commas go first, so that "90,000" stays one number. After that, any character but a
        // digit ends a number: in "600 +60" the space adds 600, the plus adds 0, and 60 is still
        // open when the loop ends, which gives 660. A text without digits gives 0, and "1.5" would
        // give 6.
        std::erase(text, ',');
        int64_t sum = 0, number = 0;
        for (unsigned char c : text)
            if (std::isdigit(c))
                number = number * 10 + c - '0';
            else
                sum += std::exchange(number, 0);
        // The last number has no character behind it to close it, so it is added here.
        return sum + number;
    }
    Ref<server::Player> player() {
        // Asks the store anew on each call, so a test keeps one result from before a purchase and
        // calls again for the one after it.
        return range.server().between([](server::Store& store, auto&) {
            return store.load(store.playersOf(Config::DeviceID.str()).at(0));
        });
    }
    template <class F> void change(F change) {
        // Hands the stored player and the server's configuration to the callback. The player has
        // to be saved afterwards, while the configuration is edited in place through its
        // reference.
        range.server().between([&](server::Store& store, GameConfig& config) {
            auto player = store.load(store.playersOf(Config::DeviceID.str()).at(0));
            change(*player, config);
            store.save(player);
            return 0;
        });
        // Comes after the save, because the edit was made on the server's side and the game still
        // holds the account from before it.
        renewAccount();
    }
};

TEST_F(SalesTest, GoldGoesAsTheButtonSays) {
    enter(90'000);
    change([](server::Player& player, GameConfig& config) {
        // The spin is checked by the fall in gold alone, so gold won in the same spin would spoil
        // the sum.
        config.SlotConfig->WinRates = nullptr;
        player.Energy->Amount = 1;
        player.info().TotalDayPlay = 2;  // offers begin
        auto& offers = *config.EventConfig;
        offers.DailyEvent = offers.GoldEvent = offers.SpecialEvent = nullptr;
        // Runs over a copy, because the loop removes entries from the list itself.
        for (auto& event : offers.WeaponEvent[0]->Events.copy())
            if (!event->Id) offers.WeaponEvent[0]->Events.remove(event);  // a gun on each day
    });
    auto& m = menus();
    // One row for each thing sold. Where goods is empty, owned is empty too and must not be
    // called.
    struct Sale {
        std::function<void()> open;
        std::string button;
        std::vector<std::string> price;  // where it stands; a bet multiplies it
        std::string goods;               // where it says how much of it comes
        std::function<int64_t(server::Player&)> owned;
    };
    std::vector<Sale> sales;
    for (const char* card : {"C1", "C2", "C3", "C4", "C5", "C6"}) {
        std::string name = card;
        sales.push_back({[&] { m.ShowShopCash(ShopTab::Tabs::Cash, 0); },
                         name + "/buyBtn",
                         {name + "/buyBtn/priceTxt"},
                         name + "/Amount",
                         [](auto& player) { return player.info().Cash; }});
    }
    sales.push_back({[&] { m.ShowEnergy(); },
                     "Ways/Gold",
                     {"Gold/Price/Amount"},
                     "Gold/Plus/Amount",
                     [](auto& player) { return player.Energy->Amount; }});
    sales.push_back({[&] { m.ShowPopupOffer(); }, "byWeaponBtn", {"currentPriceTxt"}, "", {}});
    // The same machine is tried with zero to three raises of the bet. The count is captured by
    // value, since open runs long after this loop has ended.
    for (int more = 0; more < 4; ++more)
        sales.push_back({[&, more] {
                             m.ShowSlotMachine();
                             for (int i = 0; i < more; ++i) touch("Bet/More");
                         },
                         "Spin",
                         {"Bet/Price", "Bet/Times"},
                         "",
                         {}});
    for (auto& sale : sales) {
        SCOPED_TRACE(sale.button);
        sale.open();
        pass(1.5);
        // Both labels are read before the touch, as the purchase may change them. The price starts
        // at 1 because it is a product: with labels "50" and "x3" it becomes 1 * 50 * 3 = 150.
        int64_t price = 1, goods = sale.goods.empty() ? 0 : reads(sale.goods);
        for (auto& factor : sale.price) price *= reads(factor);
        auto before = player();
        touch(sale.button.c_str());
        // Waits for the server's balance to move, so that the second load does not see the state
        // from before the purchase.
        ASSERT_TRUE(until([&] { return goldOnServer() != before->info().Gold; }));
        auto after = player();
        EXPECT_EQ(before->info().Gold - after->info().Gold, price);
        if (goods) EXPECT_EQ(sale.owned(*after) - sale.owned(*before), goods);
        pass(5);  // the reels stop
        goHome();
        // The game's own copy of the gold must agree with the server once the screen is left.
        EXPECT_EQ(account().AccountInfo->Gold, after->info().Gold);
    }
}

// Each offer counts once, so what the cards say changes from one purchase to the next.
TEST_F(SalesTest, GoldComesAsTheCardSays) {
    enter(0);
    change([](server::Player& player, GameConfig& config) {
        config.EventConfig->DailyEvent = nullptr;  // those for all products
        player.info().TotalDayPlay = 2;
    });
    menus().ShowShopCash(ShopTab::Tabs::Gold, 0);
    std::vector<int64_t> promised, delivered;
    int64_t usual = 0;
    // Card 2 is bought twice in a row, to read its label once with the offer open and once with it
    // used up.
    for (int card : {3, 2, 2, 1, 6}) {
        std::string name = "G" + std::to_string(card);
        pass(2);
        promised.push_back(reads(name + "/Amount"));
        touch((name + "/buyBtn").c_str());
        touch("StoreBuy");
        // One promise is added per round, so its count is also the number of purchases expected: 1
        // after the first card, 5 after the last. This needs a player who has bought nothing
        // before.
        ASSERT_TRUE(until([&] { return player()->Purchases.size() == int(promised.size()); }));
        auto mail = player()->Purchases.last();
        // The first reward is taken as the plain goods, and the others as what an offer adds.
        // Rewards of 600 and 60 count 600 here and 660 as delivered, which is what a label "600
        // +60" reads as.
        usual += mail->Reward[0]->QuantityMin;
        delivered.push_back(0);
        for (auto& reward : mail->Reward) delivered.back() += reward->QuantityMin;
        touchText("LATER");
    }
    EXPECT_EQ(promised, delivered);
    // Without this the test would also pass if no offer had applied at all, since promises and
    // deliveries would still match.
    EXPECT_GT(std::accumulate(promised.begin(), promised.end(), int64_t(0)), usual) << "there were offers";
}

// In place of the gun that he has, the pack shows its price.
TEST_F(SalesTest, APackBringsWhatItsCardSays) {
    constexpr int GunnersGun = 48;
    enter(0);
    change([](server::Player& player, GameConfig& config) {
        player.info().TotalDayPlay = 2;
        player.info().Level = 10;
        // The gun is given before the shop opens, so that the card finds it already owned and
        // shows an amount in its slot.
        player.Account->WeaponInfos.add(newWeapon(GunnersGun, nullptr, DateTime::utcNow()));
        config.EventConfig->DailyEvent = nullptr;
        for (auto& event : config.EventConfig->SpecialEvent[0]->Events.copy())
            if (!event->Id) config.EventConfig->SpecialEvent[0]->Events.remove(event);  // on each day
    });
    menus().ShowShopCash(ShopTab::Tabs::Event, 0);
    pass(2);
    auto card = world().find<C_CashShop>()->scrollViewEvent->object()->getBelow<ShopScrollViewCell>();
    int64_t shown = 0;
    // Hidden slots are skipped. A slot in use must carry a text, because an empty one would stand
    // for a gun and add nothing to the sum.
    for (auto& slot : card->itemRewards)
        if (slot->object()->isActive()) {
            EXPECT_FALSE(slot->QuanlityTxt->text().isEmpty()) << "no gun";
            shown += sumIn(slot->QuanlityTxt->text().str());
        }
    // Gold and cash are added together because the card's slots are summed without regard to their
    // kind: 500 of one and 2,000 of the other are 2,500 on both sides.
    auto money = [](const Ref<server::Player>& player) { return player->info().Gold + player->info().Cash; };
    int64_t before = money(player());
    card->buyBtn->click();
    touch("StoreBuy");
    ASSERT_TRUE(until([&] { return player()->Purchases.size() == 1; }));
    // The purchase has only put a mail into the box. The money is counted after the claim.
    world().find<C_DataManager>()->ClaimMailPurchases(player()->Purchases[0]->MailObjectID);
    EXPECT_EQ(money(player()) - before, shown);
}

}
