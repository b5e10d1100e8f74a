/*
 * Tests how granted rewards are turned into what the player receives, shown as cards and credited
 * to the account. The account is replaced by a listener that writes each delivery into credited,
 * so the tests can tell when rewards arrive and in how many portions. The popups are opened
 * through the menu and advanced frame by frame, and rewards must not be credited until their popup
 * is closed.
 */
#include "account/C_DataManager.h"
#include "config/model/GameConfig.h"
#include "config/model/Rewards.h"
#include "config/model/Weapons.h"
#include "engine/ui/Button.h"
#include "engine/ui/Carousel.h"
#include "engine/ui/Label.h"
#include "state/ConfigDataHelper.h"
#include "state/ExtendedPlayerData.h"
#include "tests/switchboard/MenuTest.h"
#include "widgets/rewards/Prizes.h"

using namespace game;

namespace {

using R = RewardType;

// The menu with the popups that hand out rewards, and an account that notes what it is given.
class RewardPopupsTest : public MenuTest {
protected:
    std::string credited;

    void SetUp() override {
        Config::IsPlayed = true;  // straight to the main menu
        ConfigDataHelper::data = make<GameConfig>();
        auto rifle = make<Weapon>();
        // The one configured weapon. Its price of 500 turns weapons that are already owned into
        // cash.
        rifle->Id = 7;
        rifle->CashPrice = 500;
        ConfigDataHelper::data->Weapons = List<Ref<Weapon>>{rifle};
        enter();
        // Each delivery ends with a semicolon while rewards within it are parted by commas, so "1
        // gold; 2 gold; " is two deliveries and "1 gold, 2 gold; " is one.
        menus->SocketO->AddItemProcess->AddListener(
            [this](List<Ref<RewardItem>> rewards) { credited += written(rewards) + "; "; });
    }
    // Both are static and would otherwise carry over into the next test.
    void cleanUp() override {
        Config::IsPlayed = false;
        ConfigDataHelper::data = nullptr;
    }

    static Ref<RewardItem> reward(R type, int id, int quantity) {
        return make<RewardItem>(type, id, quantity, quantity, quantity);
    }
    static Ref<RewardItem> gold(int quantity) { return reward(R::Currency, int(CurrencyId::Gold), quantity); }
    static std::string written(const List<Ref<RewardItem>>& rewards) {
        std::string all;
        for (auto& r : rewards) {
            bool isGold = r->ItemId == int(CurrencyId::Gold);
            // The type is asked before the currency, because an ItemId means gold only when the
            // reward is neither a weapon nor a level. Whatever remains is written as cash.
            const char* what = r->RewardType == R::Weapon  ? " rifle"
                               : r->RewardType == R::Level ? " level"
                               : isGold                    ? " gold"
                                                           : " cash";
            all += (all.empty() ? "" : ", ") + std::to_string(r->Quantity) + what;
        }
        return all;
    }
    // Takes a frame to last .02 seconds, so waiting half a second is about 25 frames.
    void wait(double seconds) {
        for (double t = 0; t < seconds; t += .02) frame();
    }
    // Searches the topmost layer, so the popup in question must be the current one.
    Ref<SceneObject> part(const char* path) {
        auto found = layers->GetCurrentLayer()->object()->find(path);
        EXPECT_TRUE(found) << path;
        return found;
    }
    int cards() { return int(part("Prizes/Cards")->children().size()); }
};

// A weapon with a quantity below one is an owned one, paid out at its price: -2 gives 2 * 500 =
// 1000 cash, and 0 gives an entry of 0 cash. Without a configured weapon there is no price and the
// entry is dropped. A level survives a quantity of 0, energy does not.
TEST_F(RewardPopupsTest, OwnedWeaponsBecomeCashAndNothingStaysNothing) {
    struct {
        Ref<RewardItem> granted;
        const char* received;
    } cases[]{{gold(100), "100 gold"},
              {reward(R::Weapon, 7, 1), "1 rifle"},
              {reward(R::Weapon, 7, 0), "0 cash"},
              {reward(R::Weapon, 7, -2), "1000 cash"},
              {reward(R::Weapon, 8, 0), ""},  // not configured
              {reward(R::Level, 0, 0), "0 level"},
              {reward(R::Energy, 0, 0), ""}};
    for (auto& c : cases) EXPECT_EQ(written(Received({c.granted})), c.received);
}

TEST_F(RewardPopupsTest, OneCardFollowsTheOtherAndClosingCreditsThem) {
    menus->ShowPopupReward({gold(10), gold(20), gold(30)});
    EXPECT_EQ(open(), "MainMenu PopupReward");
    // Cards come about half a second apart: one after .1 seconds, two after .6 and three after
    // 1.1.
    wait(.1);
    EXPECT_EQ(cards(), 1);
    wait(.5);
    EXPECT_EQ(cards(), 2);
    wait(.5);
    EXPECT_EQ(cards(), 3);
    wait(1);
    EXPECT_EQ(part("Prizes/Cards")->children()[2]->find("QuanlityTxt")->get<Label>()->text(), Text("30"));
    EXPECT_EQ(credited, "");
    click(part("btn_Ok"));
    EXPECT_EQ(open(), "MainMenu");
    EXPECT_EQ(credited, "10 gold, 20 gold, 30 gold; ");
}

TEST_F(RewardPopupsTest, TheNewestCardIsInSightWhenThereAreMoreThanFit) {
    auto rewards = List<Ref<RewardItem>>::empty();
    for (int i = 1; i <= 9; ++i) rewards.add(gold(i));
    menus->ShowPopupReward(rewards);
    wait(6);
    auto view = part("Prizes"), last = part("Prizes/Cards")->children().back();
    // The card's area is taken in the coordinates of the view, so the two can be compared. One
    // unit is allowed at the right edge.
    Area seen = Rectangle::of(*view)->area(), card = Rectangle::of(*last)->areaIn(*view);
    EXPECT_GE(card.x, seen.x);
    EXPECT_LE(card.x + card.w, seen.x + seen.w + 1);
}

TEST_F(RewardPopupsTest, TheBackKeyCreditsThemToo) {
    menus->ShowPopupReward({gold(10)});
    pressBack();
    EXPECT_EQ(open(), "MainMenu");
    EXPECT_EQ(credited, "10 gold; ");
}

// The popups wait in line and are not merged: each press of the back key credits one portion and
// brings up the next, in the order in which they came.
TEST_F(RewardPopupsTest, RewardsThatComeMeanwhileAreShownNext) {
    menus->ShowPopupReward({gold(1)});
    menus->ShowPopupReward({gold(2)});
    menus->ShowPopupReward({gold(3)});
    for (int left = 3; left > 0; --left) {
        EXPECT_EQ(open(), "MainMenu PopupReward");
        pressBack();
    }
    EXPECT_EQ(open(), "MainMenu");
    EXPECT_EQ(credited, "1 gold; 2 gold; 3 gold; ");
}

TEST_F(RewardPopupsTest, APromotionIsCelebratedBeforeItsRewardsAreHandedOut) {
    auto levels = List<Ref<LevelUpReward>>::empty();
    for (int i = 1; i <= 20; ++i) {
        levels.add(make<LevelUpReward>());
        levels.last()->Level = i;
        levels.last()->Rewards = List<Ref<RewardItem>>{gold(i)};
    }
    ConfigDataHelper::data->LevelUpRewards = levels;
    // The player jumps from 9 to 12, so the old level shown must be this one and not 11.
    C_DataManager::LevelBefore = 9;  // an experience pack
    menus->ShowPopupLevelUp({gold(12)}, 12);
    EXPECT_EQ(part("Medal/New")->get<Label>()->text(), Text("12"));
    EXPECT_EQ(part("Before/Old")->get<Label>()->text(), Text("9"));

    auto ok = part("btn_Ok");
    wait(.5);
    // The button appears only after the celebration has run for a while, so it cannot be skipped
    // at once.
    EXPECT_FALSE(ok->isActive());
    wait(1.5);
    // Positions count from zero, so level 12 of the 20 is at 11.
    EXPECT_NEAR(part("Levels")->get<Carousel>()->position(), 11, .01);  // the twelfth
    click(ok);
    EXPECT_EQ(open(), "MainMenu PopupReward");
    // Confirming the promotion only moves on to the reward popup. The 12 gold is credited when
    // that one is closed, and nothing is added for levels 10 and 11.
    EXPECT_EQ(credited, "");
    pressBack();
    EXPECT_EQ(credited, "12 gold; ");
}

}
