// What records compute from their own members.
#include "config/model/Ammunition.h"
#include "config/model/Battle.h"
#include "config/model/Boosters.h"
#include "config/model/Bots.h"
#include "config/model/Common.h"
#include "config/model/Damage.h"
#include "config/model/Elo.h"
#include "config/model/EnemyStats.h"
#include "config/model/Events.h"
#include "config/model/Leaderboards.h"
#include "config/model/Maps.h"
#include "config/model/Rewards.h"
#include "config/model/Supporters.h"
#include "config/model/Upgrades.h"
#include "config/model/Weapons.h"

using namespace game;
using testing::ElementsAre;

namespace {

Ref<BuyInfo> price(int cash) {
    auto info = make<BuyInfo>();
    info->CashPrice = cash;
    return info;
}
Ref<EnemyStats> enemy(int type) {
    auto stats = make<EnemyStats>();
    stats->Type = type;
    return stats;
}
Ref<DictionaryIntWrapper> needs(Map<int, int> counts) {
    auto set = make<DictionaryIntWrapper>();
    set->Dictionary = counts;
    return set;
}

}

// ---- tables of thresholds

TEST(Thresholds, TheLastOneReachedCounts) {
    // The row with the highest key that is not above the score counts: 15 has reached 10 but not
    // 20, so its price is 20.
    const Map<int, int> prices{{0, 10}, {10, 20}, {20, 30}};
    struct {
        int score, price;
    } cases[] = {{5, 10}, {10, 20}, {15, 20}, {25, 30}};
    for (auto& [score, expected] : cases)
        EXPECT_EQ(BuyMoreSupporterConfig::ClosestTo(prices, score, 7), expected) << score;
    EXPECT_EQ(BuyMoreSupporterConfig::ClosestTo(nullptr, 5, 7), 7);

    const Map<float, float> scales{{0, 1.0f}, {60, 1.5f}, {120, 2.0f}};
    EXPECT_EQ(ScaleFactor::ClosestTo(scales, 90), 1.5f);
    EXPECT_EQ(ScaleFactor::ClosestTo(scales, 120), 2.0f);
    EXPECT_EQ(ScaleFactor::ClosestTo({{60, 1.5f}}, 5), 0) << "below a table without a first row";

    auto ticket = make<Ticket>();
    EXPECT_FALSE(ticket->GetBuyInfoByLevel(15));
    // Levels are thresholds as well: 15 picks the row of level 10, while 0 lies below the first
    // row and gives null.
    ticket->BuyInfoWithLevel = {{1, price(10)}, {10, price(20)}, {20, price(30)}};
    EXPECT_EQ(ticket->GetBuyInfoByLevel(15)->CashPrice, 20);
    EXPECT_FALSE(ticket->GetBuyInfoByLevel(0));
}

// ---- weapons and tickets

TEST(Weapon, ShowsWhatItsFirstRoundDoes) {
    auto weapon = make<Weapon>();
    EXPECT_EQ(weapon->GetMaxVelocity(), 0);
    EXPECT_EQ(weapon->GetRadiusEffect(), 0);
    auto attribute = make<AmmoAttribute>();
    attribute->MaxVelocity = 40;
    attribute->RadiusDamageAreas = List<Ref<RadiusDamageArea>>::empty();
    // The radii are out of order so that the result tells its source: the first and largest is 5,
    // the last is 4.
    for (float radius : {5.0f, 3.0f, 4.0f}) {
        attribute->RadiusDamageAreas.add(make<RadiusDamageArea>());
        attribute->RadiusDamageAreas.last()->Radius = radius;
    }
    auto level = make<AmmoUpgradeInfo>();
    level->AmmoAttribute = attribute;
    auto ammo = make<Ammo>();
    ammo->AmmoUpgradeInfos = {level};
    weapon->AmmoInfos = {ammo};
    EXPECT_EQ(weapon->GetMaxVelocity(), 40);
    EXPECT_EQ(weapon->GetRadiusEffect(), 4) << "of the last area";
    for (int kind : {6, 7, 9, 10}) {
        weapon->GunType = uint8_t(kind);
        EXPECT_EQ(weapon->IsBulletDrop(), kind == 7 || kind == 9) << kind;
    }
}

TEST(Ticket, BelongsWhereItHelps) {
    auto ticket = make<Ticket>();
    EXPECT_FALSE(ticket->IsDunecrestTicket());
    auto attribute = ticket->TicketAttribute = make<TicketAttribute>();
    attribute->InfantryCall = attribute->AirDrop = 1;
    EXPECT_EQ(ticket->GetSupporterIdByTicket(), 2) << "the first supporter counts";
    EXPECT_TRUE(ticket->IsDunecrestTicket());

    auto bounty = make<Ticket>();
    bounty->TicketAttribute = make<TicketAttribute>();
    bounty->TicketAttribute->MainRewardScale = 1;
    BossInfo none, main;
    main.Boss = 1;
    // A main scale alone makes no reward ticket, yet a boss info with Boss at 1 spends it. The
    // scale for all rewards makes it one, and a boss info left at its defaults still does not
    // spend it.
    EXPECT_FALSE(bounty->IsRewardTicket());
    EXPECT_TRUE(bounty->IsSpendTicket(main));
    bounty->TicketAttribute->AllRewardScale = 1;
    EXPECT_TRUE(bounty->IsRewardTicket());
    EXPECT_FALSE(bounty->IsSpendTicket(none));

    // InfantryCall adds up to 1 + 1 + 0 = 2. AllRewardScale is 1 in the third attribute and is
    // still left out.
    TicketAttribute sum;
    sum.DunecrestExtend(*attribute);
    sum.DunecrestExtend(*attribute);
    sum.DunecrestExtend(*bounty->TicketAttribute);
    EXPECT_EQ(sum.InfantryCall, 2);
    EXPECT_EQ(sum.AllRewardScale, 0) << "a bonus of another mode";
}

// ---- enemies

TEST(EnemyStats, OverridesSetWhatTheyHold) {
    auto base = make<EnemyStats>(), change = make<EnemyStats>();
    base->health = 50;
    base->armorBody = 3;
    base->Model = "Tank";
    base->IsBoss = true;
    change->health = -100;
    change->attackRate = 2;
    change->Model = "";
    base->Extend(change, false);
    EXPECT_EQ(base->health, -100);
    base->Extend(change, true);
    EXPECT_EQ(base->health, 0) << "-100 stands for 0";
    EXPECT_EQ(base->armorBody, 3);
    EXPECT_EQ(base->attackRate, 2);
    EXPECT_EQ(base->Model, "Tank");
    EXPECT_TRUE(base->IsBoss);
}

// Walks the member table instead of naming members, so one that is added to the table but
// forgotten in Extend makes this test fail. The change gets a value other than the default in each
// member, and the bytes of both records are compared afterwards.
TEST(EnemyStats, OverridesMaySetEveryMemberButFlags) {
    auto base = make<EnemyStats>(), change = make<EnemyStats>();
    auto in = [](EnemyStats& stats, const Member& member) {
        return reinterpret_cast<char*>(&stats) + member.offset;
    };
    for (auto& member : EnemyStats::table.members) {
        auto* place = in(*change, member);
        // Members that hold references are assigned through a handle type, so that reference
        // counts stay right; raw bytes would leave a broken pointer. For the plain kinds, a 1 in
        // the first byte is enough to differ from zero, whatever their width.
        if (member.type->kind == Kind::Record)
            *reinterpret_cast<Ref<Object>*>(place) = make<EnemyStats>();
        else if (member.type->kind == Kind::List)
            *reinterpret_cast<List<Ref<Object>>*>(place) = List<Ref<Object>>::empty();
        else if (member.type->kind == Kind::Array)
            *reinterpret_cast<Array<float>*>(place) = Array<float>{1};
        else if (member.type->kind == Kind::Text)
            *reinterpret_cast<Text*>(place) = "set";
        else
            *place = 1;
    }
    base->Extend(change, false);
    for (auto& member : EnemyStats::table.members) {
        // The base started with defaults, so different bytes mean that the member was not taken
        // over. Flags, Id and spawnConfigIndex are expected to stay behind.
        const bool stays = member.type->kind == Kind::Bool || member.name == std::string_view("Id") ||
                           member.name == std::string_view("spawnConfigIndex");
        EXPECT_EQ(std::memcmp(in(*base, member), in(*change, member), member.type->width) != 0, stays)
            << member.name;
    }
}

TEST(EnemyStats, GrowWithTheirLevel) {
    auto base = make<EnemyStats>();
    base->health = 70;
    base->attackRate = 1;
    base->attackRateChange = -0.75f;
    base->armorHead = 2;
    base->armorHeadChange = 3;
    base->IsBoss = true;
    auto point = make<WeakPointAttribute>();
    point->MaxHealth = 100;
    point->MaxHealthChange = 10;
    point->Armor = 5;
    point->ArmorChange = 1;
    point->DamageScale = 1;
    point->DamageScaleChange = 0.1f;
    base->Weaknesses = {point};
    // Two levels add twice the change: armorHead is 2 + 2 * 3 = 8, MaxHealth 100 + 2 * 10 = 120.
    // The attack rate would be 1 - 2 * 0.75 = -0.5 and is held at 0; health has no change set and
    // stays 70.
    auto grown = make<EnemyStats>(base, 2, false, true, false, false, false, false, false);
    EXPECT_EQ(grown->health, 70);
    EXPECT_EQ(grown->attackRate, 0) << "never below 0";
    EXPECT_EQ(grown->armorHead, 8);
    EXPECT_EQ(grown->GetBossType(), BossType::Sub);
    EXPECT_EQ(grown->Weaknesses[0]->MaxHealth, 120);
    EXPECT_EQ(grown->Weaknesses[0]->Armor, 7);
    // This change is subtracted, unlike the others: 1 - 2 * 0.1 = 0.8.
    EXPECT_FLOAT_EQ(grown->Weaknesses[0]->DamageScale, 0.8f);
    // The grown enemy has weak points of its own; with shared ones, each growth would add to the
    // base record.
    EXPECT_EQ(point->MaxHealth, 100);
}

TEST(EnemyStats, KnowTheirSide) {
    auto foe = make<EnemyStats>(), other = make<EnemyStats>(), ally = make<EnemyStats>();
    ally->IsFriend = true;
    // Two enemies on the same side are friends only if the flag is set; between different sides
    // the flag does not help.
    EXPECT_TRUE(foe->IsMyFriend(*other, true));
    EXPECT_FALSE(foe->IsMyFriend(*other, false));
    EXPECT_FALSE(foe->IsMyFriend(*ally, true));
}

TEST(BotSpawnConfig, TakesItsKindFromTheOverrideFirst) {
    auto base = enemy(5);
    base->Id = 3;
    auto bot = make<BotSpawnConfig>();
    EXPECT_EQ(bot->ActiveAfterDie, -1);
    EXPECT_EQ(bot->GetBotType(3, nullptr), 0);
    EXPECT_FALSE(bot->GetEnemyStats(3, nullptr));
    bot->BotExtend = enemy(0);
    // An override of type 0 does not decide the type, so the enemy with the matching Id in the
    // list does, which gives 5. An override of type 7 wins over it.
    EXPECT_EQ(bot->GetBotType(3, {base}), 5);
    EXPECT_EQ(bot->GetEnemyStats(3, {base}), base);
    bot->BotExtend = enemy(7);
    EXPECT_EQ(bot->GetBotType(3, {base}), 7);
}

// ---- rewards and ratings

TEST(RewardItem, IsDividedByItsScale) {
    RewardItem item(RewardType::Currency, 2, 10, 20, 0);
    struct {
        float scale;
        int min, max;
    } cases[] = {{3, 3, 6}, {1, 10, 20}, {0, 0, 0}};
    // Fractions are dropped: 10 / 3 gives 3 and 20 / 3 gives 6. A scale of 0 gives 0 instead of a
    // division by zero.
    for (auto& [scale, min, max] : cases) {
        RewardItem divided(item, scale);
        EXPECT_THAT((std::vector{divided.QuantityMin, divided.QuantityMax, divided.Quantity}),
                    ElementsAre(min, max, 0))
            << scale;
    }
    KillBossInfo boss;
    EXPECT_EQ(boss.GetCashReward(), 0);
    EXPECT_TRUE(boss.GetRewardScale(1).isEmpty());
    boss.Rewards = {make<RewardItem>(RewardType::Currency, 1, 5, 5, 5),
                    make<RewardItem>(RewardType::Currency, 2, 0, 0, 9),
                    make<RewardItem>(RewardType::Exp, 0, 4, 4)};
    // Currency 2 is the one that counts as cash, so the 5 of currency 1 is not added to the 9.
    EXPECT_EQ(boss.GetCashReward(), 9);
    EXPECT_EQ(boss.GetExpReward(), 0) << "a range is no amount";
}

TEST(Elo, ChangesByResultAndTier) {
    auto config = make<EloConfig>();
    config->EloAdvantaged = 400;
    // The tiers are given out of order on purpose. After the lookups the list of the config itself
    // is in ascending order, and a rating below the lowest tier, such as -50, falls into that
    // tier.
    config->KConfig = {EloK(2000, 8, 8, 8, 1, 2), EloK(0, 32, 32, 32, 5, 10), EloK(1000, 16, 16, 16, 5, 10)};
    EXPECT_EQ(config->GetTierOfElo(999).KWin, 32);
    EXPECT_EQ(config->GetTierOfElo(1999).KWin, 16);
    EXPECT_EQ(config->GetTierOfElo(-50).KWin, 32);
    EXPECT_EQ(config->KConfig[2].RankPoint, 2000) << "the tiers stay sorted";

    auto battle = make<EloBattleInfo>();
    battle->MyElo = 500;
    auto change = [&](int result, int enemy, bool last = false, bool champion = false) {
        battle->Pairs = {EloPairInfo(uint8_t(result), enemy)};
        return battle->GetEloChanged(config, last, champion);
    };
    // A rating of 500 is in the tier with factor 32. Equal ratings expect half a win, so a win
    // gives 32 * (1 - 0.5) = 16. Against 900, which is 400 more, the expectation is 1 / 11, and 32
    // * 10 / 11 is 29.09.
    EXPECT_EQ(change(int(EloResult::Win), 500), 16);
    EXPECT_EQ(change(int(EloResult::Lost), 500), -16);
    EXPECT_EQ(change(int(EloResult::Draw), 500), 0);
    EXPECT_EQ(change(0, 500), -10) << "an unknown result counts with a factor of 20";
    EXPECT_EQ(change(int(EloResult::Win), 900), 29) << "29.09, without its fraction";
    // The draw itself gives 0; the last two numbers of the tier, 5 and 10, make up the 15.
    EXPECT_EQ(change(int(EloResult::Draw), 500, true, true), 15);
    // As a divisor 0 would be invalid, so the change is 0.
    config->EloAdvantaged = 0;
    EXPECT_EQ(change(int(EloResult::Win), 500), 0);
}

TEST(Elo, ScoresOfABattleOnlyGrow) {
    auto row = make<PlayerLeaderboard>();
    row->PlayerID = 7;
    row->WantedValue = 100;
    row->Elo = 1200;
    EloData data(row);
    EXPECT_TRUE(data.IsMe(false, 7));
    EXPECT_FALSE(data.IsMe(true, 7));
    row->Elo = 1300;
    // WantedValue is still 100, so the new rating is ignored too. With 150 the gain is 150 - 100 =
    // 50, and the rating follows.
    data.UpdateBattleScore(row);
    EXPECT_EQ(data.Elo, 1200) << "nothing was gained";
    row->WantedValue = 150;
    data.UpdateBattleScore(row);
    EXPECT_EQ(data.BattleScoreElo, 50);
    EXPECT_EQ(data.Elo, 1300);
}

// ---- events

TEST(EventData, OneWholeSetOfRequirementsIsEnough) {
    auto event = make<EventData>();
    // Without an argument, an event that has no sets fails; with one, even null, there is nothing
    // to miss and it passes.
    EXPECT_FALSE(event->PassIAPAmounts());
    EXPECT_TRUE(event->PassIAPAmounts(nullptr));
    event->IAPAmounts = {needs(nullptr), needs({{7, 2}}), needs({{9, 1}})};
    // Purchases are counted by id, so 7 has to appear twice. The set without a dictionary is
    // passed over; if it counted as met, a single 7 would pass.
    EXPECT_TRUE(event->PassIAPAmounts());
    EXPECT_TRUE(event->PassIAPAmounts({9}));
    EXPECT_TRUE(event->PassIAPAmounts({7, 7}));
    EXPECT_FALSE(event->PassIAPAmounts({7}));
    event->IAPAmounts = {needs({{7, 0}})};
    // An empty list meets a need of 0, but a null list does not.
    EXPECT_TRUE(event->PassIAPAmounts(List<int>::empty()));
    EXPECT_FALSE(event->PassIAPAmounts(nullptr));
    event->RankMapPlays = {needs({{1, 2}, {2, 1}})};
    // Within one set each entry has to be met: map 2 is missing here. Having more than needed, 3
    // instead of 2, does no harm.
    EXPECT_FALSE(event->PassRankMapPlay({{1, 2}}));
    EXPECT_TRUE(event->PassRankMapPlay({{1, 3}, {2, 1}}));
}
