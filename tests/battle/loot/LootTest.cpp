/*
 * Checks what falls to the ground in a battle, who gets it and how long it lies there. Tests make
 * a reward table, a farm pack or a set of crates by hand, give it to the drop manager and read the
 * result with sweep, which turns everything lying about into one line of text and clears the
 * ground. What is credited without lying anywhere, such as tickets and the rewards of bosses, is
 * read from events and totals instead. Pickups come from a pool, so several tests use one twice to
 * see that nothing of its former life is left.
 */
#include "app/script/Seen.h"
#include "battle/enemies/aircraft/FriendAirDrop.h"
#include "battle/enemies/infantry/EnemyDrop.h"
#include "battle/loot/BoosterDropManager.h"
#include "battle/loot/ObjectPool_Pickup.h"
#include "battle/loot/PickupManager.h"
#include "battle/score/UIBattleMedalManager.h"
#include "battle/session/InfoExtensions.h"
#include "config/model/Maps.h"
#include "config/model/Pickups.h"
#include "config/model/Rewards.h"
#include "config/model/Supporters.h"
#include "engine/assets/Assets.h"
#include "state/Config.h"
#include "state/ExtendedPlayerData.h"
#include "tests/support/battle/BattleTest.h"

namespace game {
namespace {

constexpr int CashId = int(CurrencyId::Cash), RocketId = 25;

class LootTest : public BattleTest {
protected:
    Ref<BoosterDropManager> loot;

    // Without the map's own crates.
    void begin() {
        step = 0.05;
        startEmpty("mission-5");
        loot = BoosterDropManager::Instance();
        // Crates of the map would otherwise turn up in the text of sweep.
        loot->MapPickup = false;
    }
    static List<Ref<ObjectPool_Pickup>> lying() { return world().findAll<ObjectPool_Pickup>(); }
    // What lay there, as "bonuscash 5 bonusrocket 2".
    static std::string sweep() {
        // Sorted, so that the text does not depend on the order in which pickups are found, and a
        // multiset, so that two equal pickups are both named.
        std::multiset<std::string> found;
        for (auto& item : lying()) {
            found.insert(item->object()->tag().str() + " " + std::to_string(item->CustomValue));
            // Going back to the pool clears the ground, so the next sweep tells only what has come
            // since.
            ObjectPool::Instance()->PushToPool(Ref(item->object()));
        }
        std::string all;
        for (auto& line : found) all += (all.empty() ? "" : " ") + line;
        return all;
    }
    static Ref<RewardItem> item(RewardType kind, int id, int amount) {
        return make<RewardItem>(kind, id, amount, amount);
    }
    static Ref<RandomReward> entry(List<Ref<RewardItem>> items) {
        auto all = make<RandomReward>();
        all->RewardItems = std::move(items);
        return all;
    }
    void shoot(const Ref<ObjectPool_Pickup>& pickup) {
        Input::get().keyDown(Key::MouseLeft);
        until(
            [&] {
                // Aimed anew at each check, because the target may rise or sink while it is shot
                // at. The trigger is let go even when the 2 run out, and nothing is reported then:
                // the caller has to check what the shot brought.
                app::turnView(app::wayTo(pickup->EffectPoint->position()));
                return !pickup->isRunning();
            },
            2);
        Input::get().keyUp(Key::MouseLeft);
    }
};

TEST_F(LootTest, AHitDropsTheEntryOfItsDamageUntilTheBattleIsWon) {
    begin();
    auto table = make<HitRewardType>();
    // Each number is the least damage for the entry at the same index. 9 reaches none, 10 takes
    // the first, and 75 takes the second as it lies between 50 and 100.
    table->Damages = {10, 50, 100};
    table->RandomRewards = {
        entry({item(RewardType::Currency, CashId, 5)}),
        entry({item(RewardType::Ammo, RocketId, 2), item(RewardType::Currency, CashId, 7)}),
        entry({item(RewardType::Ammo, 23, 1), item(RewardType::Ticket, 3, 4)})};
    int tickets = 0;
    loot->PickupTicket->AddListener([&](int, int amount) { tickets += amount; });
    auto hit = [&](float damage) {
        loot->CalculateReawrd(table, ahead(30), false, damage, BossType::None);
        return sweep();
    };
    // 500 takes the third entry, and yet the ground stays empty: its ticket is credited through
    // PickupTicket, and its ammo of id 23 leaves nothing lying either. The 4 tickets below prove
    // that this entry was really chosen.
    const std::pair<float, const char*> drops[] = {
        {9, ""}, {10, "bonuscash 5"}, {75, "bonuscash 7 bonusrocket 2"}, {500, ""}};
    for (auto [damage, dropped] : drops) EXPECT_EQ(hit(damage), dropped) << damage;
    EXPECT_EQ(tickets, 4);
    // Cash that was dropped but not picked up must not be booked.
    EXPECT_EQ(loot->GetTotalCashReward(), 0);
    Config::PlayerData->PvPWin = true;
    EXPECT_EQ(hit(10), "");
}

TEST_F(LootTest, EachMissRaisesTheChanceAndALimitThatIsReachedStopsTheRolls) {
    begin();
    auto pack = make<FarmItemPackConfig>();
    pack->Amount = 3;
    pack->DropRateBase = -60;
    pack->DropRateStep = 20;
    pack->ItemLifetime = 10;
    // Handed to each roll, which changes it: the chance lives with the caller and not in the pack.
    float chance = BoosterDropManager::BaseChance;
    auto roll = [&] {
        loot->DropTemp(1, ahead(30), chance, loot->CashPrefab, BoosterDropManager::FarmType::Cash, pack);
        return sweep();
    };
    EXPECT_EQ(roll() + roll(), "");
    // Two misses added the step of 20 each. A drop, as below, sets the chance back to the base of
    // -60.
    EXPECT_EQ(chance, -20);
    chance = 100;
    EXPECT_EQ(roll(), "bonuscash 3");
    EXPECT_EQ(chance, -60);

    // So much cash is beyond the farming limit. The chance of 100 must then stay as it is, neither
    // raised as after a miss nor set back as after a drop, because no roll takes place.
    UIBattleMedalManager::Instance()->AddFarmCash(1'000'000);
    chance = 100;
    EXPECT_EQ(roll(), "");
    EXPECT_EQ(chance, 100);
}

TEST(LootWeights, KindsThatThePlayerCannotUseAreSharedOut) {
    auto weights = BoosterDropManager::ValidateProbabilities({0.5f, 0, 0, 0, 0.5f, 0}, false, true, true);
    EXPECT_EQ(weights[0], 0);
    // The first kind loses its 0.5, of which 0.25 goes to this one: 0.5 + 0.25 = 0.75.
    EXPECT_EQ(weights[4], 0.75f);
}

TEST_F(LootTest, WhatBossesGiveIsBookedAndNeverLiesAround) {
    begin();
    auto table = make<RandomRewardType>();
    table->RandomRewards = {entry({item(RewardType::Currency, CashId, 100), item(RewardType::Exp, 0, 10)})};
    // Two rewards of one boss, the second scaled by 1.5: cash 100 + 150 = 250, experience 10 + 15
    // = 25, and a count of 2 in his items.
    for (float scale : {1.f, 1.5f}) loot->CalculateReawrd(table, ahead(30), true, scale, BossType::Main);
    pass(1.5);
    // Booking comes late: nothing yet at 1.5, everything at 2.5.
    EXPECT_EQ(loot->GetTotalCashReward(), 0);
    pass(1);
    EXPECT_EQ(loot->GetTotalCashReward(), 250);
    EXPECT_EQ(loot->GetTotalExpReward(), 25);
    EXPECT_EQ(loot->GetBossItems()[int(BossType::Main)]->Amount, 2);
    EXPECT_EQ(sweep(), "");
}

TEST_F(LootTest, ADropRisesAndExpiresAndHandsNeitherOnToTheNextCrate) {
    begin();
    loot->DropByItemReward(ahead(30), item(RewardType::Ammo, RocketId, 1), false, 1, BossType::None);
    auto dropped = lying().first();
    pass(1.3);
    EXPECT_EQ(dropped->object()->position().y, ahead(30).y);
    pass(18);
    // At 19.3 it is on its way up, and at 20.3 it has to be gone by itself. The sweep below must
    // find nothing to clear away.
    EXPECT_GT(dropped->object()->position().y, ahead(30).y + 5);
    pass(1);
    ASSERT_EQ(sweep(), "");

    // This crate may be the same pooled object. Waiting 22, longer than the drop before it lived,
    // would reveal a leftover lifetime by its vanishing and a leftover rise by its height.
    auto crate = loot->DropBonusTemp(ahead(30), loot->RocketMapPrefab, 3);
    pass(22);
    EXPECT_TRUE(crate->isActive());
    EXPECT_EQ(crate->position().y, ahead(30).y);
}

TEST_F(LootTest, ShootingAPickupGivesWhatItCarriesOnce) {
    begin();
    Vec3 place = ahead(20) + Up * 3.f;
    shoot(loot->DropBonusTemp(place, loot->CashPrefab, 40)->get<ObjectPool_Pickup>());
    pass(1);
    EXPECT_EQ(UIBattleMedalManager::Instance()->GetFarmCash(), 40);

    const int full = InfoExtensions::GetHealth();
    // Half the health is taken first, so that the quarter to come fits in and is not cut off at
    // the maximum.
    InfoExtensions::ForceTakeDamage(99, full / 2, DamageSlot::Body);
    pass(0.2);
    const int hurt = InfoExtensions::GetHealth();
    shoot(loot->DropBonusTemp(place, loot->HPPrefab, 25)->get<ObjectPool_Pickup>());
    pass(0.2);
    // The crate's 25 is a percentage of the full health and not a number of points. The text on
    // the screen must show the points.
    EXPECT_EQ(InfoExtensions::GetHealth() - hurt, full / 4);
    EXPECT_TRUE(until([&] { return app::Seen().findText("+" + std::to_string(full / 4)); }, 2));
    EXPECT_EQ(sweep(), "");
}

TEST_F(LootTest, ASetIsLaidAnewAfterEachCoolDownByItsWeights) {
    begin();
    auto set = make<BoosterDropManager::BoosterDropDefine>();
    auto rule = set->MapBoosterDrop = make<MapBoosterDrop>();
    rule->ItemCount = 4;
    rule->RefreshCooldown = 3;
    rule->WeightRandom = true;
    rule->DropItems = List<Ref<DropItem>>::empty();
    for (auto [name, weight] : {std::pair{"HP", 2}, {"CashMapBonus", 1}}) {
        auto kind = make<DropItem>();
        kind->Name = name;
        // Weight and amount are the same number here, so the text of sweep tells the kinds apart:
        // health crates carry 2, cash crates 1.
        kind->Weight = kind->Amount = weight;
        rule->DropItems.add(kind);
    }
    set->Start();
    loot->Drops = {set};
    loot->MapPickup = true;
    pass(2.8);
    // At 2.8 the first cool-down of 3 has not yet run out, so nothing may lie there from the
    // start.
    EXPECT_EQ(sweep(), "");
    pass(7);  // three times
    // The weights 2 and 1 share out 4 crates as 2.67 and 1.33, cut down to 2 and 1. The sum of 3
    // is written back into the rule.
    EXPECT_EQ(rule->ItemCount, 3) << "what the rounding left of 4";
    // Laid at 3, 6 and 9, but only one set lies there: each laying replaces the one before.
    EXPECT_EQ(sweep(), "bonuscash 1 bonushp 2 bonushp 2");

    // Those were collected: the pool must not get them twice.
    pass(3);
    EXPECT_EQ(sweep(), "bonuscash 1 bonushp 2 bonushp 2");
    // With no weight at all there is nothing to share out, and the next laying must bring no
    // crate.
    for (auto& kind : rule->DropItems) kind->Weight = 0;
    pass(4);
    EXPECT_EQ(sweep(), "");
}

TEST_F(LootTest, APackageComesAtItsSecondToThoseWhoAreBehind) {
    begin();
    loot->DropPackage(59);
    EXPECT_EQ(sweep(), "");
    loot->DropPackage(60);
    EXPECT_EQ(sweep(), "bonushp 20 bonusrocket 5");
    // The lead in score is the only thing changed before the same second is asked for again.
    UIBattleMedalManager::Instance()->UpdateBattleScore(10'000);
    loot->DropPackage(60);
    EXPECT_EQ(sweep(), "");
}

TEST_F(LootTest, AnAirDropHangsOnItsParachuteEachTimeAndCanBeShotOnTheWay) {
    begin();
    auto plane = world().create("Plane")->add<FriendAirDrop>();
    plane->healthPrefab = resources().load<SceneObject>("AirDropHealth");
    plane->object()->setPosition(ahead(30) + Up * 19.f);
    auto load = make<SupporterAttribute>();
    load->HealthRegen = 30;
    // The first crate is left to land, which folds its canopy and brings it down. The second must
    // hang high under an open canopy again, and it is shot there.
    for (bool waits : {true, false}) {
        plane->SpawnHealth(load);
        auto crate = lying().first();
        auto canopy = crate->object()->findAnywhereBelow("Canopy");
        // The crate's object itself marks the ground. Only the effect point hangs above it and
        // sinks, so the height is the gap between the two.
        auto height = [&] { return crate->EffectPoint->position().y - crate->object()->position().y; };
        pass(2);
        EXPECT_GT(height(), 8);
        EXPECT_TRUE(canopy->isActive());
        if (waits) {
            pass(6);
            EXPECT_LT(height(), 1);
            EXPECT_FALSE(canopy->isActive());
            EXPECT_EQ(sweep(), "bonushp 30");
        } else {
            shoot(crate);
            EXPECT_EQ(sweep(), "");
        }
    }
    // Both drops were served by a single instance, so the second one really was a reuse.
    EXPECT_EQ(loot->SupportDrops.first()->dropInstances.size(), 1);
}

TEST_F(LootTest, ADroppedWeaponReplacesItsOwnersLastAndGoesWithThatOnesTime) {
    begin();
    auto weapon = [] { return world().create("Weapon")->add<ObjectPool_Pickup>(); };
    auto first = weapon(), second = weapon();
    PickupManager::Instance()->AddPickup(7, first);
    pass(10);
    PickupManager::Instance()->AddPickup(7, second);
    pass(4);
    // The first must be gone and the second still there, 4 after it was added. References to
    // destroyed pickups test as false.
    EXPECT_TRUE(!first && second);
    pass(2);
    // The second vanishes within 6 of being added, although the first had lain there for 10 when
    // it was replaced. It goes on with the time already spent and gets none of its own.
    EXPECT_FALSE(second);
}

}
}
