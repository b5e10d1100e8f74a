#include "codec/Json.h"
#include "config/model/GameConfig.h"
#include "config/model/Quests.h"
#include "config/model/Upgrades.h"
#include "config/rules/Prices.h"
#include "config/rules/Quests.h"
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
    count(questsOfUpgrading(UpgradeType::Weapon, 7, 55, 1));
    EXPECT_TRUE(damage->Done);

    // Real money: the third purchase earns its share of the amount.
    for (int i = 0; i < 3; ++i) count(questsOfSpending(CurrencyId::Money, 500));
    EXPECT_TRUE(purchases->Done);
    EXPECT_EQ(purchases->Progress, 50);
}

TEST(Rules, EndingAWaitCostsLessTheLongerItHasLasted) {
    auto prices = codec::fromJson<GunPriceSystem>(R"({"Time1Video":100,"DownTimePercent":0.5})");
    auto wait = codec::fromJson<UnlockInfo>(R"({"CashPrice":40,"GoldPrice":7,"VideoNumber":1})");
    DateTime start = DateTime::of(2026, 1, 1);
    struct Case {
        double minutes;
        int cash;
    };
    for (auto [minutes, cash] : {Case{0, 40}, Case{25, 30}, Case{25.9, 30}, Case{100, 0}, Case{500, 0}})
        EXPECT_EQ(unlockPrice(prices.get(), *wait, true, start, start.addMinutes(minutes)), cash) << minutes;
    EXPECT_EQ(unlockPrice(nullptr, *wait, false, start, start.addMinutes(50)), 7) << "no total, no discount";
}
