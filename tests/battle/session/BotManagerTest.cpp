/*
 * Checks how units are brought into a battle, credited when killed, laid aside and used again.
 * Entries describing a kind and a count go through bring() to the manager, and the units that come
 * back are killed or watched while time passes. A listener set in begin() collects the kinds
 * credited, which several tests compare with what they killed. The times passed lie closely on
 * both sides of a delay, so changing a delay in the manager means changing them too.
 */
#include "battle/enemies/hub/EnemyNavMesh.h"
#include "battle/map/SpawnManager.h"
#include "battle/modes/ModeDunecrestManager.h"
#include "battle/session/GameClient.h"
#include "battle/session/InfoExtensions.h"
#include "config/model/Damage.h"
#include "config/model/Maps.h"
#include "tests/support/battle/BattleTest.h"

namespace game {

// The units of these tests are riflemen who do no harm.
class BotManagerTest : public BattleTest {
protected:
    static constexpr int Rifleman = 1, Tank = 23, HomingRocket = 60, Ally = 63;
    using Entry = Ref<BotSpawnConfig>;

    // Set on construction, so it also holds for the test that starts its battle without begin().
    BotManagerTest() { step = 0.05; }
    void begin() {
        startEmpty();
        bots = BotManager::Instance();
        // The list is filled during the call that kills, which lets tests read it without passing
        // a frame.
        bots->SocketO_BotDie->AddListener([this](int, int id, bool) { credited.push_back(id); });
    }
    static Entry entry(int count, int kind = Rifleman) {
        auto made = make<BotSpawnConfig>();
        made->StatId = kind;
        made->WeightCount = count;
        made->BotExtend = make<EnemyStats>();
        // The late start of attacks keeps the units quiet for longer than a test lasts.
        made->BotExtend->AttackStartTime = 1000;
        return made;
    }
    // Numbers of 0 leave the kind's own in force.
    static Entry paced(int count, int timeSpawn, float delay) {
        auto made = entry(count);
        made->BotExtend->TimeSpawn = timeSpawn;
        made->BotExtend->TimeSpawnDelay = delay;
        return made;
    }
    // One wave, one time, with one troop: the number of units carried is the count of the troop
    // alone.
    static BotManager::Cargo cargoOf(const Entry& troop) {
        auto wave = make<CarryAttribute>();
        wave->Amount = 1;
        wave->BotStatConfig = {troop};
        return {wave};
    }
    // Units come back in the order of their entries, and tests rely on that when they pick one by
    // index.
    BotManager::Units bring(const BotManager::Entries& entries) {
        return bots->SpawnBot(entries, BotManager::NoPlace, 0, SpawnType::None, nullptr, nullptr);
    }
    // The damage is far above a unit's health, so one hit is enough.
    static void kill(const Ref<BotNetwork>& unit) { unit->BotTakeDamage(true, 1, 100'000, false); }

    Ref<BotManager> bots;
    std::vector<int> credited;  // ids of kinds
};

TEST_F(BotManagerTest, TheCountsOfAnEntryServeItsFirstUnits) {
    begin();
    auto three = entry(3);
    // The counts overlap from the front: unit 1 is boss and idle, unit 2 sub-boss and idle, unit 3
    // has no role left and moves. The entry with count 0 adds nobody.
    three->BossCount = three->SubBossCount = 1;
    three->IdleCount = 2;
    auto units = bring({three, entry(0)});
    ASSERT_EQ(units.size(), 3);
    std::vector<std::tuple<bool, bool, bool>> roles;
    for (auto& unit : units) {
        roles.emplace_back(unit->Stats()->IsBoss, unit->Stats()->IsSubBoss, unit->Navigation()->IsMove);
        EXPECT_NE(unit->Id(), InfoExtensions::GetLocalPlayerID());
    }
    EXPECT_EQ(roles, (decltype(roles){{true, false, false}, {false, true, false}, {false, false, true}}));
    // Handing out the roles must not use up the entry, since the same one may be spawned from
    // again.
    EXPECT_EQ(three->BossCount, 1);
}

TEST_F(BotManagerTest, TheBossOfALaterRoundIsStillOneInTheNextBattle) {
    start("mission-1", [](FightLevelConfig& level) {
        level.FightRounds = {make<FightRoundConfig>(), make<FightRoundConfig>()};
        // With nothing to kill, the first round is over by itself and the second brings its unit.
        level.FightRounds[0]->BotKilled = Map<int, int>::empty();
        level.FightRounds[1]->BotKilled = {{0, 1}};
        level.FightRounds[1]->BotStatConfig = {paced(1, -1, 0)};
        level.FightRounds[1]->BotStatConfig[0]->BossCount = 1;
    });
    ASSERT_TRUE(until([] { return BotManager::Instance()->HaveBot(); }));
    EXPECT_TRUE(BotManager::Instance()->Bots.first()->Stats()->IsBoss);
    // The level's config outlives the battle. Had the spawn counted its BossCount down to 0, a
    // repeat of the level would have no boss.
    EXPECT_EQ(GameClient::Instance()->GetBotStatConfig(1).first()->BossCount, 1);
}

TEST_F(BotManagerTest, TheDeadLieSevenSecondsAndAreThenUsedAgain) {
    begin();
    auto unit = bring({entry(1)})[0];
    const int firstLife = unit->Id();
    kill(unit);
    // Just short of seven seconds: the body still lies there, so a new entry has to get another
    // unit.
    pass(6.8);
    EXPECT_TRUE(unit->object()->isActive());
    EXPECT_NE(bring({entry(1)})[0], unit);
    bots->HideBot(unit, true, 0);  // as its carrier might: meant for the life that has ended
    pass(0.5);
    EXPECT_FALSE(unit->object()->isActive());

    // At 7.3 seconds the unit is free and is handed out again, under a new id by which calls for
    // its former life can be told apart.
    ASSERT_EQ(bring({entry(1)})[0], unit);
    EXPECT_NE(unit->Id(), firstLife);
    EXPECT_EQ(bots->Bots.size(), 2);
    // Longer than the seven seconds, so that a hiding left over from the first life would strike
    // the second one here.
    pass(8);
    EXPECT_TRUE(unit->object()->isActive() && !unit->Dead);
    // The extra HideBot() on the dead unit brought no second credit.
    EXPECT_EQ(credited.size(), 1u);
}

TEST_F(BotManagerTest, FriendsAndRocketsGiveNoCredit) {
    begin();
    kill(spawn(Ally));
    kill(spawn(HomingRocket, ahead(200) + Up * 50.f));
    kill(spawn(Rifleman));
    EXPECT_EQ(credited, std::vector{Rifleman});
}

TEST_F(BotManagerTest, ACargoIsCreditedWithWhatItCarriesItself) {
    begin();
    auto tanks = entry(3, Tank);
    tanks->BotExtend->CarryAttributes = cargoOf(entry(2));
    bots->KillBot(cargoOf(tanks));
    EXPECT_EQ(std::ranges::count(credited, Tank), 3);
    // Three tanks with two riflemen each make six, credited although none of them was ever
    // spawned.
    EXPECT_EQ(std::ranges::count(credited, Rifleman), 6);
}

TEST_F(BotManagerTest, UnitsWithoutATemplateCountAsKilledUntilThereAreTooMany) {
    expectedError = "There is no unit Nobody";
    begin();
    int popups = 0;
    GameClient::Instance()->ShowPopupConfirmWithAction->AddListener([&](Text, Action<void()>) { ++popups; });
    auto missing = entry(13);
    missing->BotExtend->Model = "Nobody";
    // The 13 that cannot be built yield no unit, and the valid entry after them still gets its
    // own.
    EXPECT_EQ(bring({missing, entry(1)}).size(), 1);
    // Crediting stops at ten of the 13. After that a popup tells the player, once and not per
    // unit.
    EXPECT_EQ(credited.size(), 10u);
    pass(7.2);
    EXPECT_EQ(popups, 1);
}

TEST_F(BotManagerTest, ABossReleasesThoseHeldBackForHim) {
    begin();
    auto boss = entry(1), guard = entry(1, Tank);
    boss->BossCount = 1;
    // Names the kind whose death releases the guard.
    guard->ActiveAfterDie = Rifleman;
    guard->RespawnAfterDie = 1;
    bots->spawnConfig = {boss, guard};
    auto units = bring(bots->spawnConfig);
    // Longer than the wait after the boss's death, which shows that time alone does not release
    // the guard.
    pass(4);
    EXPECT_FALSE(units[1]->object()->isActive());
    kill(units[0]);
    pass(2.8);
    EXPECT_FALSE(units[1]->object()->isActive());
    // The guard appears about three seconds after the death: not yet at 2.8, but by 3.3.
    pass(0.5);
    EXPECT_TRUE(units[1]->object()->isActive());
}

TEST_F(BotManagerTest, ARoundComesAtItsPaceAndWaitsUnderItsLimit) {
    begin();
    // The first pair comes without delay, the second at two seconds a unit. With a limit of 3, the
    // fourth has to wait.
    BotManager::Entries entries{paced(2, -1, 0), paced(2, 0, 2)};
    bots->startRoutine(bots->SpawnBotAsync(bots->GetAllStat(entries), entries, 3));
    pass(1.8);
    EXPECT_EQ(bots->EnemyAmount(), 2);
    pass(1);
    EXPECT_EQ(bots->EnemyAmount(), 3);
    pass(8);
    EXPECT_EQ(bots->EnemyAmount(), 3);
    // Lowers the number the limit is held against while all three units stay alive, so the next
    // arrival makes four.
    --bots->totalBot;  // a kill of the quota; the time of waiting has not counted
    pass(0.9);
    EXPECT_EQ(bots->EnemyAmount(), 3);
    pass(3);
    EXPECT_EQ(bots->EnemyAmount(), 4);
}

TEST_F(BotManagerTest, UnitsOfAKindShareAHouseOnlyWhenTheyMustOrAreToldTo) {
    begin();
    auto housesOf = [](const BotManager::Units& units) {
        // A set of addresses, so its size is the number of different houses.
        std::set<const MapHouse*> houses;
        for (auto& unit : units) houses.insert(unit->House.get());
        return houses;
    };
    auto told = entry(2, Tank);
    told->HouseIndex = 2;
    EXPECT_EQ(housesOf(bring({told})).size(), 1u);
    bring({entry(3, Tank)});
    // The two told to share take one house and the three others one each, which makes four.
    EXPECT_EQ(housesOf(bots->Bots).size(), 4u);

    const int houses = SpawnManager::Instance()->GetHouseAmount();
    // One more than there are houses, so the last has to double up. The tanks' houses do not
    // count, as sharing is judged within a kind.
    auto soldiers = bring({entry(houses + 1)});
    EXPECT_EQ(int(housesOf(soldiers).size()), houses);
    ASSERT_TRUE(soldiers.last()->IsDuplicateHouse);
    kill(soldiers[0]);
    kill(soldiers[1]);
    pass(7.3);
    // Once the two dead are cleared away a house is free and the last soldier moves. With 8
    // houses, 9 came and 7 are left, in 7 different houses.
    EXPECT_FALSE(soldiers.last()->IsDuplicateHouse);
    EXPECT_EQ(int(housesOf(bots->GetSoldier()).size()), houses - 1);
}

}
