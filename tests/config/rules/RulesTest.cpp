/*
 * Runs the game's rules on small configurations and accounts that are read from JSON, so each case
 * shows the records it depends on. Quest events become steps, which are then applied to a list of
 * quests; prices, experience, ammunition, weapon bonuses and mission stars are computed straight
 * from the records. Quests and accounts are changed in place, so within a test the order of calls
 * matters and later expectations build on earlier ones.
 */
#include "codec/Json.h"
#include "config/model/Account.h"
#include "config/model/GameConfig.h"
#include "config/model/Missions.h"
#include "config/model/Quests.h"
#include "config/model/Rewards.h"
#include "config/model/Turrets.h"
#include "config/model/Upgrades.h"
#include "config/model/Weapons.h"
#include "config/model/api/Account.h"
#include "config/rules/Grants.h"
#include "config/rules/Items.h"
#include "config/rules/Prices.h"
#include "config/rules/Quests.h"
#include "config/rules/Stars.h"
#include "config/rules/Tutorial.h"
#include <gtest/gtest.h>

using namespace game;

TEST(Rules, QuestsCountWhatTheirKindNames) {
    auto config = codec::fromJson<GameConfig>(R"({
        "MainQuests":[{"Id":1,"Type":5},{"Id":2,"Type":8},{"Id":3,"Type":4}],
        "QuestInfos":[{"Id":1,"Type":1},{"Id":2,"Type":5},{"Id":3,"Type":4},{"Id":4,"Type":3}],
        "MainQuestAttributes":[{"Id":1,"Parameters":[5]},{"Id":2,"Parameters":[1,7,8]},{"Id":3,"Parameters":[50,7]},
            {"Id":4,"Parameters":[3],"Rewards":[{"RewardType":6,"QuantityMin":10}]}]})");
    auto quest = [](int id, int info, int attribute) {
        auto q = make<QuestPlayer>();
        q->ID = id;
        q->QuestInfoID = info;
        q->QuestAttributeID = attribute;
        return q;
    };
    // The numbers lead to the records above: the first quest needs 5 weapons of any id, the second
    // needs 1 whose id is 7 or 8, the third needs 50 damage on weapon 7, and the last needs 3
    // purchases.
    auto anyWeapon = quest(1, 1, 1), thisWeapon = quest(1, 2, 2), damage = quest(2, 3, 3),
         purchases = quest(3, 4, 4);
    List<Ref<QuestPlayer>> quests = {anyWeapon, thisWeapon, damage, purchases};
    auto count = [&](const QuestSteps& steps) {
        for (auto& step : steps) advanceQuests(*config, QuestBook::Main, quests, step);
    };
    count(questsOfCollecting(CollectItemType::Weapon, 9, 2, 40));
    EXPECT_EQ(anyWeapon->Progress, 2);
    EXPECT_EQ(thisWeapon->Progress, 0);
    count(questsOfCollecting(CollectItemType::Weapon, 7, 1, 40));
    EXPECT_TRUE(thisWeapon->Done);
    EXPECT_EQ(damage->Progress, 40) << "the damage that the weapon has";
    // Damage is a level that is reached, not a sum: 55 passes the 50 that are needed, whereas 40
    // did not.
    count(questsOfUpgrading(UpgradeType::Weapon, 7, 55, 1));
    EXPECT_TRUE(damage->Done);

    // Real money: the third purchase earns its share of the amount.
    for (int i = 0; i < 3; ++i) count(questsOfSpending(CurrencyId::Money, 500));
    EXPECT_TRUE(purchases->Done);
    // Once done, Progress no longer holds the count of 3 but the reward: 10 percent of 500.
    EXPECT_EQ(purchases->Progress, 50);
}

TEST(Rules, AQuestOfTheDayCountsOnceItIsOpen) {
    auto config = codec::fromJson<GameConfig>(R"({"DailyQuests":[{"Id":1,"Type":4}],
        "QuestInfos":[{"Id":1,"Type":1}],"DailyQuestAttributes":[{"Id":1,"Parameters":[5]}]})");
    auto quests = codec::fromJson<List<Ref<QuestPlayer>>>(
        R"([{"ID":1,"QuestInfoID":1,"QuestAttributeID":1,"Locked":true}])");
    // Locked comes first: what is spent then is lost, not kept for later, so the open round ends
    // at 9 and not at 18. Progress may pass the 5 that are needed.
    for (int open : {0, 1}) {
        quests[0]->Locked = !open;
        advanceQuests(*config, QuestBook::Daily, quests, questsOfSpending(CurrencyId::Gold, 9)[0]);
        EXPECT_EQ(quests[0]->Progress, 9 * open);
        EXPECT_EQ(quests[0]->Done, open);
    }
}

TEST(Rules, EndingAWaitCostsLessTheLongerItHasLasted) {
    auto prices = codec::fromJson<GunPriceSystem>(R"({"Time1Video":100,"DownTimePercent":0.5})");
    auto wait = codec::fromJson<UnlockInfo>(R"({"CashPrice":40,"GoldPrice":7,"VideoNumber":1})");
    DateTime start = DateTime::of(2026, 1, 1);
    struct Case {
        double minutes;
        int cash;
    };
    // One video stands for 100 minutes in all. After 25 of them a quarter of the price is gone, 40
    // - 10 = 30, and beyond the total the price stays at 0 instead of going negative.
    for (auto [minutes, cash] : {Case{0, 40}, Case{25, 30}, Case{25.9, 30}, Case{100, 0}, Case{500, 0}})
        EXPECT_EQ(unlockPrice(prices.get(), *wait, true, start, start.addMinutes(minutes)), cash) << minutes;
    EXPECT_EQ(unlockPrice(nullptr, *wait, false, start, start.addMinutes(50)), 7) << "no total, no discount";
}

TEST(Rules, AdvertsRaiseAChanceByAShareOfWhatIsMissingUntilItsCeiling) {
    auto prices =
        codec::fromJson<GunPriceSystem>(R"({"CashUpradeBase":{"1":[55]},"CashUpradeMax":{"1":[85]}})");
    // What is missing is measured up to 100, not up to the ceiling: (100 - 55) * 0.25 = 11.25,
    // then (100 - 66.25) * 0.25 = 8.44, rounded to two places. The ceiling of 85 ends it: 55 + 30
    // has reached it, so the gain is 0.
    for (auto [raised, gain] : {std::pair{0.f, 11.25f}, {11.25f, 8.44f}, {19.69f, 6.33f}, {30.f, 0.f}})
        EXPECT_FLOAT_EQ(chanceGain(prices.get(), 0, 1, raised, 0.25f), gain) << raised;
}

TEST(Rules, LevelsAreGrantedAsExperience) {
    auto config = codec::fromJson<GameConfig>(R"({"LevelUpRewards":[
        {"Level":2,"Exp":2},{"Level":5,"Exp":50},{"Level":10,"Exp":100},{"Level":11,"Exp":110},{"Level":12,"Exp":120}]})");
    // From level 10 to 12 the rows 11 and 12 count, and the 7 already there are dropped. A grant
    // of level 5 adds the rows up to 5 to those 7.
    EXPECT_EQ(experienceWith(*config, 10, 7, 12), 110 + 120) << "what leads there, instead of what there is";
    EXPECT_EQ(experienceWith(*config, 10, 7, 5), 7 + 2 + 50) << "lower ones add up";
}

TEST(Rules, GrantedRoundsFindTheirWeapon) {
    auto config = codec::fromJson<GameConfig>(
        R"({"WeaponTypeConfig":{"Secondaries":[5],"Tertiaries":[6],"DunecrestSecondaries":[7,8]}})");
    auto account = codec::fromJson<GetAccountResponseData>(R"({"AccountInfo":{},"WeaponInfos":[
        {"WeaponID":6,"WeaponState":2},{"WeaponID":7,"WeaponState":1,"AmmoAmount":{"9":3}},{"WeaponID":8,"WeaponState":2}]})");
    auto targets = [&](int item) { return codec::toJson(ammoTargets(*config, *account, item)); };
    EXPECT_EQ(targets(-1), "[5]");
    EXPECT_EQ(targets(-2), "[6]");
    EXPECT_EQ(targets(-3), "[7,8]") << "any launcher";
    // Weapon 6 has state 2 as well, but it is not among the DunecrestSecondaries, so 8 is the one
    // found.
    EXPECT_EQ(targets(-4), "[8]") << "the one in hand";
    EXPECT_EQ(targets(26), "[26]");
    // Weapon 7 has an amount of its own, which grows from 3 to 5. Weapon 8 is owned but has none,
    // and 5 is not owned, so their rounds go to the account: 2 + 2 for 8, and 2 for 5.
    for (int weapon : {7, 8, 8, 5}) addAmmo(*account, weapon, 2);
    EXPECT_EQ(account->WeaponInfos[1]->AmmoAmount.get(9), 5);
    EXPECT_EQ(codec::toJson(account->AccountInfo->AmmoAmount), R"({"8":4,"5":2})")
        << "kept for weapons that are not owned or take none";
}

TEST(Rules, GearThatAPlayerHasComesAsItsPrice) {
    auto config = codec::fromJson<GameConfig>(R"({"Weapons":[{"Id":1,"CashPrice":50,"GoldPrice":2},
        {"Id":2,"GoldPrice":900}],"Turrets":[{"Id":1,"CashPrice":70}]})");
    auto price = [&](RewardType type, int id) -> std::string {
        // The quantity of -2 doubles the price without passing on its sign: 50 becomes 100. Cash
        // is preferred where a weapon has both prices.
        auto money = inPlaceOf(*config, {type, id, 1, 1, -2});
        if (!money) return "";
        return (money->ItemId == int(CurrencyId::Gold) ? "gold " : "cash ") + std::to_string(money->Quantity);
    };
    EXPECT_EQ(price(RewardType::Weapon, 1), "cash 100");
    EXPECT_EQ(price(RewardType::Weapon, 2), "gold 1800") << "it is not sold for cash";
    EXPECT_EQ(price(RewardType::Turret, 1), "cash 140");
    EXPECT_EQ(price(RewardType::Ticket, 1), "");
}

TEST(Rules, WeaponsAddUpTheirUpgrades) {
    auto weapon = codec::fromJson<Weapon>(R"({"GunAttribute":{"PVEDamage":37.8},"AccessoryInfos":[
        {"AccessoryType":1,"AccessoryUpgradeInfos":[{"GunAttribute":{"PVEDamage":1}},{"GunAttribute":{"PVEDamage":2}},
            {"GunAttribute":{"PVEDamage":3}},{"GunAttribute":{"PVEDamage":4,"ZoomX":2}}]},
        {"AccessoryType":8,"AccessoryUpgradeInfos":[{"GunAttribute":{"PVEDamage":10}}]}]})");
    // The level of an accessory is found at its type less one: type 1 has 9, type 8 has 1. Steps
    // count from 0, so 9 is cut to 3 and 1 to 0, which makes 3 upgrades. The damage is 37.8 + 4 +
    // 10 = 51.8, hence 52.
    auto owned = codec::fromJson<WeaponInfo>(R"({"AccessoryLevel":[9,0,0,0,0,0,0,1]})");
    auto bonus = bonusOf(*weapon, *owned);
    EXPECT_EQ(bonus.upgrades, 3) << "levels beyond the last step count as that one";
    EXPECT_EQ(bonus.zoom, 2);
    EXPECT_EQ(damageOf(*weapon, *owned), 52) << "37.8 + 4 + 10, rounded up";
}

TEST(Rules, AMissionsThirdStarIsForTheFirstGoalThatItStates) {
    FightLevelConfig mission;
    EXPECT_EQ(thirdStarOf(mission), ThirdStar::NoRespawn);
    mission.AchievementAmount = 3;
    EXPECT_EQ(thirdStarOf(mission), ThirdStar::NoRespawn) << "of no kind of medal";
    mission.AchievementType = 92;
    EXPECT_EQ(thirdStarOf(mission), ThirdStar::Medals);
    mission.TimeStar2 = 140;
    EXPECT_EQ(thirdStarOf(mission), ThirdStar::Time);
    // An empty map states no goal, so time still decides; with an entry, kills come before time,
    // and time before medals.
    mission.BotKilled = Map<int, int>::empty();
    EXPECT_EQ(thirdStarOf(mission), ThirdStar::Time);
    mission.BotKilled.set(11, 2);
    EXPECT_EQ(thirdStarOf(mission), ThirdStar::Kills);
}

TEST(Rules, ABattleOfTheTutorialCountsWhenItIsDue) {
    // A lesson moves the player on by one step at most, and not at all if it comes too early or is
    // repeated.
    struct {
        int step, lesson, next;
    } cases[]{{0, 0, 1}, {2, 1, 3}, {5, 3, 6}, {4, 3, 4},  // the menus teach first
              {3, 1, 3},                                   // won once more
              {2, 2, 3}};                                  // whoever is ahead goes on, too
    for (auto& c : cases) EXPECT_EQ(stepAfterLesson(c.step, c.lesson), c.next) << c.step;
}
