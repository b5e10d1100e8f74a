/*
 * Gives the queries small configuration texts and compares their answers with values worked out by
 * hand. The fixture's configure() replaces the shared data that the queries read, so a second call
 * within a test drops the first text. The translator and the account response are shared too, and
 * a test that sets one puts null back at its end. The last test starts from no configuration at
 * all, which relies on the fixture clearing the data after each test.
 */
#include "account/C_DataManager.h"
#include "config/model/Account.h"
#include "config/model/Events.h"
#include "config/model/Quests.h"
#include "config/model/Rewards.h"
#include "config/model/Store.h"
#include "config/model/api/Account.h"
#include "framework/dispatch/RequestResponeHandler.h"
#include "net/api/ServerCall.h"
#include "state/queries/Adverts.h"
#include "state/queries/Events.h"
#include "state/queries/Features.h"
#include "state/queries/Gifts.h"
#include "state/queries/Quests.h"
#include "state/queries/Rewards.h"
#include "state/queries/Store.h"
#include "tests/state/queries/QueriesTest.h"
#include "text/Casing.h"
#include "text/Phrase.h"

using namespace game;
using namespace game::ConfigDataHelper;

using EconomyQueries = QueriesTest;

TEST_F(EconomyQueries, RewardsAreWrittenForPlayers) {
    configure(R"(Weapons Id=7 Name="Dune Hammer"
Tickets Id=2 Name=ticket_2)");
    setCasingLanguage("en");
    // The added "!" shows which texts went through translation: "ticket_2!" did, while the
    // weapon's own name "Dune Hammer" comes back unmarked.
    setTranslator([](const Text& term) { return term + "!"; });
    // Returns an AssertionResult instead of a bool, so that a failed row prints both texts.
    auto is = [](const Text& text, const char* expected) {
        return text == expected ? testing::AssertionSuccess()
                                : testing::AssertionFailure() << text.view() << " is not " << expected;
    };
    const RewardType money = RewardType::Currency, bonus = RewardType::Scale, ammo = RewardType::Ammo;
    // A reward is kind, id, lowest and highest amount, then an optional fixed amount that wins
    // over the range: weapon 7 with 1 to 3 reads "1 - 3", but "2" once the fifth value is 2. An id
    // without a match, such as weapon 8, gets an empty name. Amounts of money have separators,
    // "1,000 - 2,000", whereas the offer shows the plain lower bound, "1000".
    struct {
        RewardItem reward;
        const char *name, *offer, *amount;
    } cases[] = {
        {{RewardType::Weapon, 7, 1, 3}, "Dune Hammer", "Dune Hammer", "1 - 3"},
        {{RewardType::Weapon, 7, 1, 3, 2}, "Dune Hammer", "Dune Hammer", "2"},
        {{RewardType::Weapon, 8, 1, 1}, "", "", "1"},
        {{RewardType::Ticket, 2, 4, 4}, "ticket_2!", "", "4"},
        {{money, 2, 500, 500}, "CASH!", "500", "500"},
        {{money, 1, 5, 0}, "GOLD!", "5", "05"},
        {{money, 1, 0, 0}, "GOLD!", "0", ""},
        {{money, 2, 1000, 2000}, "CASH!", "1000", "1,000 - 2,000"},
        {{money, 3, 1, 1, 12345}, "", "", "12,345"},
        {{bonus, 1, 20, 20}, "", "20%", "20%"},
        {{bonus, 5, 20, 20}, "ui_vip_2!", "+20%", "20%"},
        {{bonus, 7, 10, 10}, "ui_vip_1!", "+10%", "10"},
        {{ammo, -3, 9, 9}, "ui_vip_7!", "", "9"},
        {{ammo, -1, 9, 9}, "ui_vip_6!", "", "9"},
        {{ammo, -5, 9, 9}, "", "", "9"},
        {{RewardType::Energy, 0, -1, -1}, "ui_unlimited_energy!", "", ""},
        {{RewardType::Level, 0, 3, 5}, "", "", "3"},
    };
    for (auto& [reward, name, offer, amount] : cases) {
        auto item = make<RewardItem>(reward);
        EXPECT_TRUE(is(GetNameItemByRewardItem(item), name));
        EXPECT_TRUE(is(GetNameItemOfferByRewardItem(item), offer)) << name;
        EXPECT_TRUE(is(GetQuanlityItemByRewardItem(item), amount)) << name;
    }
    // This variant names a ticket by its kind, where the first one gives the configured name,
    // "ticket_2!".
    EXPECT_TRUE(is(GetNameItemByRewardItem2(make<RewardItem>(RewardType::Ticket, 2, 1, 1)), "TICKET!"));
    EXPECT_TRUE(is(GetTypeByRewardItem(make<RewardItem>(money, 1, 5, 5)), "+5 Gold"));
    EXPECT_TRUE(is(GetQuanlityItemByRewardItem(nullptr), ""));
    setTranslator(nullptr);
}

// Record 3 is there twice, so that the lookup by ID has to settle for the first in the text.
TEST_F(EconomyQueries, ProductsOfTheStore) {
    configure(R"(StoreProductConfig.ProductIDByPlatform ID=2 IndipendentID=gold AndroidID=store.gold
IAPProductConfig.Config ID=2 ProductType=Gold
IAPProductConfig.Config ID=3 ProductType=SubscriptionPack
IAPProductConfig.Config ID=3 ProductType=PromotionPack)");
    EXPECT_EQ(GetIndipendentIDById("store.gold"), "gold");
    // An ID that no record maps comes back unchanged, unlike below, where without any
    // configuration even a known one gives an empty text.
    EXPECT_EQ(GetIndipendentIDById("store.silver"), "store.silver");
    EXPECT_EQ(GetSubcription().size(), 1);
    EXPECT_EQ(GetIAPProductByID(3)->ProductType, IAPProductType::SubscriptionPack);
    // With no products left, the subscriptions are a null list, not merely one of size 0.
    data->IAPProductConfig->Config.clear();
    EXPECT_FALSE(GetSubcription());
    EXPECT_TRUE(GetPromotionPacks().isEmpty());
    data = nullptr;
    EXPECT_EQ(GetIndipendentIDById("store.gold"), "");
}

TEST_F(EconomyQueries, AGiftThatThePlayerHasIsReplaced) {
    configure(R"(DailyGiftConfig
  Rewards
    1 cash*1
    2 weapon:7
    3 weapon:8
  BackupRewards
    1 gold*1
    2 gold*2
    3 gold*3)");
    // A reference to the static member, so the assignments below change what the queries
    // themselves see.
    auto& account = C_DataManager::GetAccountResponseData;
    account = make<HttpResponse<GetAccountResponseData>>();
    account->Data = make<GetAccountResponseData>();
    account->Data->WeaponInfos = {make<WeaponInfo>()};
    // The player owns weapon 7, the gift of day 2, but not weapon 8, the gift of day 3.
    account->Data->WeaponInfos[0]->WeaponID = 7;
    // Reduces a gift to the kind of its first reward; a day without a gift becomes the default
    // kind instead of an access to an empty list.
    auto kind = [](int day, int max, bool backup) {
        auto gift = GetDailyGiftRewardByIndex(day, max, backup);
        return gift.isEmpty() ? RewardType() : gift[0]->RewardType;
    };
    EXPECT_EQ(kind(1, 0, true), RewardType::Currency);
    // Weapon 7 is owned, so the backup of the same day, gold*2, takes its place; without the flag
    // the next check still gets the weapon.
    EXPECT_EQ(kind(2, 0, true), RewardType::Currency) << "owned";
    EXPECT_EQ(kind(2, 0, false), RewardType::Weapon);
    EXPECT_EQ(kind(3, 0, true), RewardType::Weapon);
    // Weapon 8 is not owned, yet day 3 gives its backup once the second argument is 3 instead of
    // 0.
    EXPECT_EQ(kind(3, 3, true), RewardType::Currency) << "an early day";
    EXPECT_EQ(kind(4, 0, true), RewardType());
    account = nullptr;
}

// The steps nest: under 2, the entry 5 gives 50 gold, and the cash beside it is not counted. Min
// is inclusive, so 100 points are enough and 99 give 0. A missing entry at either depth gives 0 as
// well.
TEST_F(EconomyQueries, PlacesOfTheLeaderboardNeedTheirPoints) {
    configure(R"(TopRewardConfig Min=100
  RewardSteps
    2
      5 gold*50 cash*1)");
    EXPECT_EQ(GetGoldWorldRewardByIndex(2, 5, 100), 50);
    EXPECT_EQ(GetGoldWorldRewardByIndex(2, 5, 99), 0);
    EXPECT_EQ(GetGoldWorldRewardByIndex(2, 6, 100), 0);
    EXPECT_EQ(GetGoldWorldRewardByIndex(1, 5, 100), 0);
    EXPECT_EQ(GetGoldCountryRewardByIndex(2, 5, 100), 0);
}

TEST_F(EconomyQueries, TheBigQuestGrowsWithTheAccount) {
    configure("BigQuestRewards Level=1\nBigQuestRewards Level=5\nBigQuestRewards Level=3");
    // Level 7 reaches all three records, and the last in the order of the text wins, so the answer
    // is 3 and not the highest, 5.
    EXPECT_EQ(GetBigQuestRewardByIndex(0, 7)->Level, 3) << "the last one reached";
    EXPECT_EQ(GetBigQuestRewardByIndex(1, 0)->Level, 5) << "none is reached: by place";
    EXPECT_FALSE(GetBigQuestRewardByIndex(3, 0));
    configure("BigQuestRewards Level=0\nBigQuestRewards Level=5");
    EXPECT_EQ(GetBigQuestRewardByIndex(1, 50)->Level, 5);
    // Level 50 reaches both records, but place 2 lies past the end of a list of two.
    EXPECT_FALSE(GetBigQuestRewardByIndex(2, 50));
}

TEST_F(EconomyQueries, EventsEndAndHaveASubject) {
    DateTime now = RequestResponeHandler::UtcNow();
    struct {
        double startsIn;
        // The start is in seconds from now. One hour is 3600 seconds, so a start 3599 ago still
        // runs and one 3601 ago is over. A start slightly ahead, 5 seconds, is accepted, but 11
        // already counts as expired. With 0 hours even 1000 seconds ahead does not.
        float hours;
        bool expired;
    } cases[] = {{5, 1, false}, {11, 1, true}, {1000, 0, false}, {-3599, 1, false}, {-3601, 1, true}};
    for (auto& [startsIn, hours, expired] : cases)
        EXPECT_EQ(IsExpired(now.addSeconds(startsIn), hours), expired) << startsIn;
    configure(R"(EventConfig
  SpecialEvent Id=1
    Events Parameters=51
  SpecialEvent Id=2
    Events Parameters=0,51)");
    // Both events contain 51, but only the one that has it as second parameter matches. The 0 in
    // first place is not found as a pack either.
    EXPECT_EQ(GetSpecialEventByPackId(51)->Id, 2);
    EXPECT_FALSE(GetSpecialEventByPackId(0));
}

TEST_F(EconomyQueries, WithoutAConfigurationScreensGetNothing) {
    EXPECT_EQ(GetMessageLimit(), 5);
    // Joined by "or", so a single query that returns something fails the line.
    EXPECT_FALSE(GetActiveWorlMap() || UseQuest() || GetFeatureConfig() || GetListTips() || GetBattleMusic());
    EXPECT_EQ(GetAvatartModelById(1), "");
    EXPECT_FALSE(GetAdUnitFreeCrate() || GetListRewardFreeCrate(0) || GetListRewardChest(1, 1));
    EXPECT_EQ(GetTimeRewardFreeCrate(), 0);
    EXPECT_EQ(GetChangeQuestCount(), 0);
    EXPECT_TRUE(GetDailyGiftRewardByIndex(1, 0, true).isEmpty());
    configure("FeatureConfig MessageLimit=3\nAdMobConfig.AdChangeQuest Android=unit IOS=other");
    EXPECT_EQ(GetMessageLimit(), 3);
    // Both platforms have a unit in the text; the Android one is expected here.
    EXPECT_EQ(GetAdUnitChangeQuest(), "unit");
}
