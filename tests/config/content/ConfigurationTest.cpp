// The configuration that the game ships with: whole, without holes, and one that can be played through.
#include "assets/TicketItem.h"
#include "config/content/DataFiles.h"
#include "config/model/Account.h"
#include "config/model/Adverts.h"
#include "config/model/Ammunition.h"
#include "config/model/Armor.h"
#include "config/model/Battle.h"
#include "config/model/Boosters.h"
#include "config/model/Bots.h"
#include "config/model/Chests.h"
#include "config/model/Common.h"
#include "config/model/Connection.h"
#include "config/model/Damage.h"
#include "config/model/Dunecrest.h"
#include "config/model/EnemyStats.h"
#include "config/model/Events.h"
#include "config/model/Features.h"
#include "config/model/GameConfig.h"
#include "config/model/Maps.h"
#include "config/model/MaximumStats.h"
#include "config/model/Missions.h"
#include "config/model/Modes.h"
#include "config/model/Quests.h"
#include "config/model/Regions.h"
#include "config/model/Rewards.h"
#include "config/model/Skills.h"
#include "config/model/Store.h"
#include "config/model/Supporters.h"
#include "config/model/Turrets.h"
#include "config/model/Upgrades.h"
#include "config/model/Weapons.h"
#include "config/rules/Find.h"
#include "config/rules/Prices.h"
#include "core/Erased.h"
#include "framework/util/TMK_Helper.h"
#include "text/ScreenTexts.h"
#include <fstream>
#include <numeric>

using namespace game;

namespace {

// The folder is read once and shared by the tests. With a problem in it, each call throws the
// first one, so a test that needs the configuration fails with the reason rather than with odd
// figures. The path is relative, so the tests have to run in the directory that holds content.
const GameConfig& config() {
    static core::Problems problems;
    static Ref<GameConfig> read = readConfigFolder("content/config", problems);
    if (!problems.empty()) throw core::Fault(problems.lines().front());
    return *read;
}
const PVEConfig& modes() { return *config().BattleConfig->PVEConfig; }

// ---- walking through all records

void visit(const core::Type& type, const void* value, const std::string& place,
           const std::function<void(const Record&, const std::string&)>& see) {
    using core::Kind;
    // `value` is the address of the member, not of what it refers to: for a record that is a Ref,
    // for a list or a map a pointer to its body. Kinds without a branch here end the walk.
    if (type.kind == Kind::Record) {
        auto& record = *static_cast<const Ref<Record>*>(value);
        if (!record) return;
        // A record is shown before those inside it. Nothing remembers which were seen, so one that
        // is referred to from two places is shown twice, and the records must not form a circle.
        see(*record, place);
        // A type lists its own members, so those inherited are reached through the chain of bases.
        for (auto* t = &record->recordType(); t; t = t->base)
            for (auto& member : t->members)
                visit(*member.type, reinterpret_cast<const char*>(record.get()) + member.offset,
                      place + "." + member.name, see);
    } else if (type.kind == Kind::List || type.kind == Kind::Array) {
        // A list that was not set is a null pointer and counts as empty.
        auto* list = *static_cast<core::ListBody* const*>(value);
        for (uint32_t i = 0; list && i < list->size; ++i)
            visit(*type.element, list->data + i * type.element->width, place + "[" + std::to_string(i) + "]",
                  see);
    } else if (type.kind == Kind::Map) {
        // The values of a map are visited, its keys are not. The number in braces is the position
        // of the entry: {0} is the first one, whatever its key.
        auto* map = *static_cast<core::MapBody* const*>(value);
        for (uint32_t i = 0; map && map->entries && i < map->entries->size; ++i)
            visit(*type.element, map->entries->data + i * type.entryWidth + type.valueAt,
                  place + "{" + std::to_string(i) + "}", see);
    }
}

template <class T, class F> void forEach(F use) {
    // visit wants the address of a Ref, and a Ref takes a pointer that is not const. Nothing is
    // written through it.
    Ref<GameConfig> root(const_cast<GameConfig*>(&config()));
    // The path starts empty and grows by member, as in \".Weapons[0].GunAttribute\"; tests search
    // it and show it in failures. The dynamic_cast accepts derived types as well, so
    // forEach<Record> sees every record that the walk reaches.
    visit(core::typeOf<Ref<GameConfig>>, &root, "", [&](const Record& record, const std::string& place) {
        if (auto* found = dynamic_cast<const T*>(&record)) use(*found, place);
    });
}

// Gathers the ids of a list and fails for one that occurs twice. `id` is a pointer to a member, so
// that one function serves records that share no base with an id.
template <class T> std::set<int> idsOf(const List<Ref<T>>& list, int T::* id) {
    std::set<int> ids;
    for (auto& entry : list) EXPECT_TRUE(ids.insert((*entry).*id).second) << "twice: " << (*entry).*id;
    return ids;
}

// The ids that other records may refer to. Building it also checks that they are unique, and since
// it is built once, a double id is blamed on whichever test asks for ids() first.
struct Ids {
    std::set<int> weapons = idsOf(config().Weapons, &Weapon::Id), armors = idsOf(config().Armors, &Armor::Id),
                  turrets = idsOf(config().Turrets, &Turret::Id),
                  boosters = idsOf(config().Boosters, &Booster::Id),
                  tickets = idsOf(config().Tickets, &Ticket::Id),
                  supporters = idsOf(config().Supporters, &Supporter::Id),
                  enemies = idsOf(config().BotStats, &EnemyStats::Id),
                  avatars = idsOf(config().ConnectionConfig->AvatarItems, &AvatarItem::Id),
                  products = idsOf(config().IAPProductConfig->Config, &IAPProduct::ID);
};
const Ids& ids() {
    static Ids all;
    return all;
}

// Checks one direction: what is wanted must be known, while known ids that nobody wants are fine.
// A list that was not set asks for nothing.
void expectIn(const std::set<int>& known, const List<int>& wanted, const std::string& place) {
    if (wanted)
        for (int id : wanted) EXPECT_TRUE(known.contains(id)) << place << " names " << id;
}

// ---- ids

TEST(Configuration, IsReadWithoutProblems) {
    // Reads the folder anew with its own problems, since config() would stop at the first one and
    // this test is to show them all.
    core::Problems problems;
    readConfigFolder("content/config", problems);
    EXPECT_THAT(problems.lines(), testing::IsEmpty());
}

// Runs the real packing program on a small folder whose price is a word that names nothing. It has
// to end with an error and leave no output.
TEST(Configuration, IsNotPackedWithAMistake) {
    auto folder = std::filesystem::temp_directory_path() / "prices";
    std::filesystem::create_directories(folder / "config");
    // The unnamed stream is closed at the end of the statement, so the file is complete before the
    // program starts.
    std::ofstream(folder / "config/prices.txt") << "Weapons GoldPrice=glod\n";
    // On Linux this link leads to the running test, and the packing program is expected beside it.
    // An absolute path is needed because the command changes its directory first.
    auto pack = std::filesystem::read_symlink("/proc/self/exe").replace_filename("pack").native();
    // The log goes into the temporary folder and is removed together with it.
    EXPECT_NE(std::system(("cd " + folder.native() + " && " + pack + " . out out 2>log").c_str()), 0);
    EXPECT_FALSE(std::filesystem::exists(folder / "out"));
    std::filesystem::remove_all(folder);
}

TEST(Configuration, ACrateThatTurnsIntoAnotherPlacesKindIsRefused) {
    auto folder = std::filesystem::temp_directory_path() / "crates";
    std::filesystem::create_directories(folder);
    // The two rounds differ in the first number of NextChest alone: 3 is accepted, while 2 has to
    // give exactly one problem.
    for (auto [next, problems] : {std::pair("3,2", 0), std::pair("2,2", 1)}) {
        // Opening the file again empties it, so the second round does not see the text of the
        // first.
        std::ofstream(folder / "crates.txt") << "ChestConfig.ChestItems Id=1\nChestConfig.ChestItems "
                                                "Id=2\nChestConfig DefaultChest=1 NextChest="
                                             << next << "\n";
        // Made anew for each round, otherwise the count of the second would include the first.
        core::Problems found;
        readConfigFolder(folder, found);
        EXPECT_EQ(found.lines().size(), problems) << next;
    }
    std::filesystem::remove_all(folder);
}

TEST(Configuration, RewardsGrantWhatExists) {
    int rewards = 0;
    forEach<RewardItem>([&](const RewardItem& reward, const std::string& place) {
        // Kinds whose ItemId is looked up in a list of records. Others, such as currency, are
        // missing here on purpose of the lookup below, which then checks nothing but the
        // quantities.
        const std::map<RewardType, const std::set<int>*> items = {
            {RewardType::Weapon, &ids().weapons},   {RewardType::Equipment, &ids().armors},
            {RewardType::Booster, &ids().boosters}, {RewardType::Ticket, &ids().tickets},
            {RewardType::Turret, &ids().turrets},   {RewardType::Avatar, &ids().avatars}};
        ++rewards;
        bool blank = place.find("HitRewardType") != place.npos;  // loot may be nothing
        EXPECT_GE(reward.QuantityMin, blank ? 0 : 1) << place;
        EXPECT_GE(reward.QuantityMax, reward.QuantityMin) << place;
        if (auto known = items.find(reward.RewardType); known != items.end())
            EXPECT_TRUE(known->second->contains(reward.ItemId)) << place << " grants " << reward.ItemId;
    });
    // Without a lower bound the test would pass if the walk found no rewards at all.
    EXPECT_GT(rewards, 1000);
}

TEST(Configuration, ListsNameWhatExists) {
    auto& classes = *config().WeaponTypeConfig;
    for (auto& list : {classes.Primaries, classes.Secondaries, classes.Tertiaries, classes.Golds,
                       classes.DunecrestPrimaries, classes.DunecrestSecondaries,
                       classes.DunecrestNormalPrimaries, classes.DunecrestNormalSecondaries,
                       classes.SniperHunts, classes.Shotguns, classes.Bows, classes.VipItems})
        expectIn(ids().weapons, list, "WeaponTypeConfig");
    // The list of all armour has to name existing ones; armour that is missing from it is not
    // noticed here.
    expectIn(ids().armors, config().ArmorTypeConfig->All, "ArmorTypeConfig");
    auto& tickets = *config().TicketTypeConfig;
    for (auto& list : {tickets.Dunecrest, tickets.Sniper, tickets.Hunting})
        expectIn(ids().tickets, list, "TicketTypeConfig");
    expectIn(ids().enemies, modes().Vehicles, "Vehicles");
    expectIn(ids().enemies, modes().Helicopters, "Helicopters");
    forEach<BotSpawnConfig>([](const BotSpawnConfig& spawn, const std::string& place) {
        // Spawns refer to an enemy by its id, not by its type. The weight is the number that is
        // sent, so 0 would be an entry without effect.
        EXPECT_TRUE(ids().enemies.contains(spawn.StatId)) << place << " spawns " << spawn.StatId;
        EXPECT_GT(spawn.WeightCount, 0) << place;
    });
    forEach<FightLevelConfig>([](const FightLevelConfig& level, const std::string& place) {
        // Both lists may be unset, which means that the mission asks for nothing.
        expectIn(ids().weapons, level.WeaponRequires, place);
        expectIn(ids().turrets, level.TurretRequires, place);
        // 0 stands for no weapon to try. The braces make a list of one, so that the same check
        // serves.
        if (level.TryWeaonId) expectIn(ids().weapons, {level.TryWeaonId}, place);
    });
    forEach<WeaponInfo>([](const WeaponInfo& owned, const std::string& place) {
        expectIn(ids().weapons, {owned.WeaponID}, place);
    });
    // Supporters are counted from 1 without a gap.
    EXPECT_EQ(*ids().supporters.rbegin(), int(ids().supporters.size()));
}

TEST(Configuration, UpgradesAskForWhatTheWeaponCanReach) {
    for (auto& weapon : config().Weapons)
        for (auto& part : orEmpty(weapon->AccessoryInfos))
            for (auto& step : part->AccessoryUpgradeInfos) {
                // Most fields of a step are reached through UpgradeInfo, and one without
                // LevelRequires can be bought regardless of the other parts.
                if (!step->UpgradeInfo->LevelRequires) continue;
                for (auto& [type, level] : step->UpgradeInfo->LevelRequires) {
                    // The requirement names another part of the same weapon by its type. A weapon
                    // without that part could never meet it, so the test stops before the pointer
                    // is used.
                    auto other = find(weapon->AccessoryInfos, &Accessory::AccessoryType, type);
                    ASSERT_TRUE(other) << weapon->Name.view();
                    // A level is a number of steps: with 5 steps a requirement of 5 can be met and
                    // one of 6 cannot.
                    EXPECT_GE(other->AccessoryUpgradeInfos.size(), level) << weapon->Name.view();
                    // A part that waits for itself would be locked for good.
                    EXPECT_NE(other, part) << weapon->Name.view();
                }
            }
}

TEST(Configuration, WhatIsBoughtCanBeUsedAtOnce) {
    // Generic, because turrets and armour keep their steps in records of different types. Both the
    // item and its first step must come without UnlockInfo.
    auto expectReady = [](auto& item, auto& steps) {
        EXPECT_FALSE(item.UnlockInfo) << item.Name.view();
        EXPECT_FALSE(steps[0]->UpgradeInfo->UnlockInfo) << item.Name.view();
    };
    for (auto& turret : config().Turrets) expectReady(*turret, turret->UpgradeInfos);
    for (auto& armour : config().Armors) expectReady(*armour, armour->ArmorUpgradeInfos);
}

// The arsenal tells the first effect of the first tier of each skill, by figures that differ from skill to
// skill.
TEST(Configuration, EverySkillHasTheEffectThatTheArsenalTells) {
    // For each skill, a condition that its first effect has to meet. The pointers to parts such as
    // SkillSlow are tested before use, so a missing part fails the test instead of crashing it.
    const std::map<SkillType, std::function<bool(const SkillEffect&)>> told = {
        {SkillType::Head, [](auto& effect) { return effect.DamageScale > 1; }},
        {SkillType::Eye, [](auto& effect) { return effect.ReloadTime > 0 && effect.Time; }},
        {SkillType::Bird, [](auto& effect) { return effect.AmmoBonus > 0; }},
        {SkillType::Heart, [](auto& effect) { return effect.HealthBonus > 0 && effect.Time; }},
        {SkillType::Revenger,
         [](auto& effect) { return effect.SkillExplosion && effect.SkillExplosion->Ammo; }},
        {SkillType::Multi, [](auto& effect) { return effect.SkillPoison && effect.SkillPoison->Time; }},
        {SkillType::Top1, [](auto& effect) { return effect.SkillSlow && effect.SkillSlow->Time; }},
        {SkillType::Top2, [](auto& effect) { return effect.SkillSlow && effect.SkillSlow->Down < 1; }},
        {SkillType::Top3, [](auto& effect) { return effect.Time > 0; }},
        {SkillType::Hit3, [](auto& effect) { return effect.DamageScale > 1; }},
        {SkillType::Wall, [](auto& effect) { return effect.Time > 0; }},
    };
    // Both modes have their own table, and each must agree with what is told.
    for (auto& skills : {config().PVEWeaponSkillConfig, config().PVPWeaponSkillConfig})
        for (auto& [skill, tells] : told) {
            // Stops here if the skill is missing, since the next lines index the table with it.
            ASSERT_TRUE(skills->SkillConfigs.has(skill)) << int(skill);
            // Checked for all tiers, while the effect below is read from the first tier alone.
            for (auto& tier : skills->SkillConfigs[skill]) EXPECT_EQ(tier->Requires.size(), 1) << int(skill);
            EXPECT_TRUE(tells(*skills->SkillConfigs[skill][0]->SkillEffects[0])) << int(skill);
        }
}

TEST(Configuration, EveryKindOfEnemyHasItsStatistics) {
    // Put in beforehand so that the comparison with the names below finds it, although no enemy in
    // the list needs to have it.
    std::set<int> types = {int(EnemyType::Uncounted)};  // the battle alone gives this one
    for (auto& enemy : config().BotStats) {
        types.insert(enemy->Type);
        EXPECT_GT(enemy->health, 0) << enemy->Id;
    }
    // Each name takes its type out of the set. A name whose type no enemy has erases nothing and
    // fails; a type that is left at the end has no name. Both directions are thus checked with one
    // set.
    for (auto& [name, type] : EnemyTypeNames.members()) EXPECT_EQ(types.erase(type), 1u) << name;
    // The message is built only on failure, when the set has a first element to show.
    EXPECT_TRUE(types.empty()) << *types.begin() << " has no name";

    // Levels are found by the id less one.
    auto& levels = *config().BotArrayConfig;
    for (auto& enemy : config().BotStats) {
        auto& stats = *enemy;
        // BotLevel and DataName are indexed by this id less one, so an enemy with id 5 has its
        // figures at index 4.
        const int id = stats.Id;
        if (id == 110) continue;  // the tutorial's target has none
        auto first = levels.BotLevel[id - 1]->Dictionary[1];
        // DataName tells which statistic each figure of a row stands for, so the two must be
        // equally long.
        EXPECT_EQ(first.size(), levels.DataName[id - 1]->List.size());
        // The first figure is the health, and at level 1 it has to agree with the enemy's own
        // record.
        EXPECT_EQ(first[0], float(stats.health)) << id;
    }
    // The names are looked up among the members of EnemyStats, so a renamed member shows here.
    for (auto& names : levels.DataName)
        for (auto& name : names->List ? names->List : List<Text>::empty())
            EXPECT_TRUE(EnemyStats::table.find(name.view())) << name.view();
}

// Quests ask for soldiers, carriers of troops, tanks and aircraft, and the game tells them by their ids.
TEST(Configuration, EveryEnemyCountsForQuestsAsWhatThePlayerSees) {
    // The numbers that GetBotTypeForQuest returns, and the id of the one enemy that is judged
    // apart from its type.
    constexpr int None = 0, Soldier = 80, Carrier = 81, Armour = 82, Aircraft = 83, Goat = 116;
    using enum EnemyType;
    // Each row holds types of enemy and the answers that fit them. Several answers are allowed
    // where the type alone does not decide, as with cars, some of which carry troops.
    const std::pair<std::set<EnemyType>, std::set<int>> kinds[]{
        {{Rifleman, Grenadier, Specialist, Rocketeer, Runner, Heavy, HeavyRunner, Flamer, FlowFlamer,
          ThrowerFlamer, BallFlamer, SpecialFlamer},
         {Soldier}},
        {{Tank, FlameTank, AssaultGun}, {Armour}},
        {{TroopCarrier}, {Carrier, Armour}},
        {{Car, GunCar, HeavyCar, Jeep, SwimmingCar, MissileTruck, CarBomb, TroopTank, Boat, RocketBoat,
          Gunboat, PassesThrough},
         {None, Carrier, Armour}},
        {{Plane, StrikePlane, Bomber, Drone, GunHelicopter, RocketHelicopter, ClipHelicopter}, {Aircraft}},
        {{Airliner, AirLifter, TransportHelicopter}, {Aircraft, Carrier}},
        {{TroopHelicopter, RopeHelicopter}, {Carrier}},
        {{StaticObject, DroppedObject, AirDrop}, {None}}};
    std::map<std::string, int> looks;  // what each model counts as: a variant is the same to the player
    for (auto& enemy : config().BotStats) {
        // Friends are left out, as they are not there to be shot.
        if (enemy->IsFriend) continue;
        const int kind = TMK_Helper::GetBotTypeForQuest(enemy->Id);
        auto expectOneOf = [&](const std::set<int>& fitting) {
            EXPECT_TRUE(fitting.contains(kind))
                << "GetBotTypeForQuest gives " << kind << " for " << enemy->Id << ", " << enemy->Model.view()
                << ", and not one of " << testing::PrintToString(fitting);
        };
        // emplace keeps the entry that is already there, so the first enemy with a model sets the
        // answer and later ones are compared with it. The first is compared with itself and
        // passes.
        expectOneOf({looks.emplace(enemy->Model.str(), kind).first->second});
        // A type that stands in no row is held to nothing but the agreement within its model.
        for (auto& [types, fitting] : kinds)
            if (types.contains(EnemyType(enemy->Type)))
                expectOneOf(enemy->Id == Goat ? std::set{None} : fitting);
    }
}

// ---- tables

TEST(Configuration, PricesExistForEveryNumberOfLevels) {
    auto& prices = *config().GunPriceSystem;
    // Prices are kept by the number of levels an item has, so a new number of levels needs new
    // rows in these tables. Each row must be longer than that number: an item with 5 levels needs
    // at least 6 figures.
    auto expectPrices = [&](int levels, const std::string& what) {
        // Leaves the lambda and not the test, so the remaining items are still checked.
        ASSERT_TRUE(prices.LevelUpradeTree.has(levels)) << what << " has " << levels;
        EXPECT_GT(prices.LevelUpradeTree[levels].size(), levels);
        EXPECT_GT(prices.CashUpradeBase[levels].size(), levels);
        EXPECT_GT(prices.CashUpradeMax[levels].size(), levels);
    };
    for (auto& weapon : config().Weapons) {
        std::string name(weapon->Name.view());
        // Weapons without accessories or without ammunition of their own are allowed and need no
        // prices for them.
        if (weapon->AccessoryInfos)
            for (auto& part : weapon->AccessoryInfos) expectPrices(part->AccessoryUpgradeInfos.size(), name);
        if (weapon->AmmoInfos)
            for (auto& ammo : weapon->AmmoInfos) expectPrices(ammo->AmmoUpgradeInfos.size(), name);
    }
    for (auto& armor : config().Armors) expectPrices(armor->ArmorUpgradeInfos.size(), "armour");
    for (auto& turret : config().Turrets) expectPrices(turret->UpgradeInfos.size(), "turret");
    for (auto& supporter : config().Supporters) expectPrices(supporter->UpgradeInfos.size(), "supporter");
}

// Checks a table in which a value holds from its key up to the next one. With first 0, the keys 0,
// 10, 25 pass; 1, 10 fail because 0 would find no row, and 0, 10, 10 fail because keys must
// strictly rise.
template <class K, class V> void expectSteps(const Map<K, V>& table, K first, const char* what) {
    ASSERT_TRUE(table) << what;
    ASSERT_FALSE(table.isEmpty()) << what;
    EXPECT_LE(table.entry(0).key, first) << what << " lacks its first row";
    for (int i = 1; i < table.size(); ++i) EXPECT_LT(table.entry(i - 1).key, table.entry(i).key) << what;
}

TEST(Configuration, TablesOfStepsBeginAtTheFirstAndRise) {
    // These tables are read by ClosestTo with a score, so the lowest score, 0, must have a row.
    auto& more = *config().BuyMoreSupporterConfig;
    for (auto& table :
         {more.BzkAmountWithScore, more.RepairKitAmountWithScore, more.InfantryAmountWithScore,
          more.HelicopterAmountWithScore, more.NapalmAmountWithScore, more.GoldPurchaseBzkWithScore,
          more.GoldPurchaseRepairKitWithScore, more.GoldPurchaseInfantryWithScore,
          more.GoldPurchaseHelicopterWithScore, more.GoldPurchaseNapalmWithScore})
        expectSteps(table, 0, "more supporters");
    // They go by mission, so a region has one price.
    EXPECT_EQ(more.ClosestTo(more.GoldPurchaseBzkWithScore, 1, 0),
              more.ClosestTo(more.GoldPurchaseBzkWithScore, 9, 0));
    auto& scales = *modes().DunecrestScaleFactor;
    // The keys here are fractions, hence 0.f: K has to be the same type in both arguments.
    for (auto& table : {scales.HeSoTimeStep, scales.HeSoBestTimeStep, scales.HeSoRankStep})
        expectSteps(table, 0.f, "scale factor");
    // Boosters start at level 1, tickets below at 0.
    for (auto& booster : config().Boosters) expectSteps(booster->BuyInfoWithLevel, 1, "booster");
    for (auto& ticket : config().Tickets) expectSteps(ticket->BuyInfoWithLevel, 0, "ticket");
    expectSteps(modes().DunecrestReSpawnConfig->GoldRespawn, 0, "respawn");
    expectSteps(modes().CashRespawn, 1, "respawn");
    // The entry for a level stands at its number less one. Other tests count on this when they
    // read the next level at index `level`.
    for (int level = 1; level <= config().LevelUpRewards.size(); ++level)
        EXPECT_EQ(config().LevelUpRewards[level - 1]->Level, level);
}

// Bars of the arsenal end where the strongest weapon does.
TEST(Configuration, NoWeaponOutgrowsItsBars) {
    auto& scales = *config().MaximumStatsConfig;
    auto& classes = *config().WeaponTypeConfig;
    // Lists of weapons with the bars they are drawn against. A weapon that stands in several lists
    // is measured by each of them.
    std::pair<List<int>, Ref<MaximumStats>> all[] = {
        {classes.Primaries, scales.Primaries},
        {classes.DunecrestPrimaries, scales.DunecrestPrimaries},
        {classes.SniperHunts, scales.SniperHunts},
        {classes.Shotguns, scales.Shotguns},
        {classes.Bows, scales.Bows},
        {classes.DunecrestSecondaries, scales.DunecrestSecondaries},
        {classes.Secondaries, scales.Secondaries},
        {classes.Tertiaries, scales.Tertiaries}};
    for (auto& weapon : config().Weapons)
        for (auto& [members, most] : all) {
            if (!members.contains(weapon->Id)) continue;
            // A copy, because the upgrades are added to it and the configuration is shared by all
            // tests.
            GunAttribute sum = *weapon->GunAttribute;
            if (weapon->AccessoryInfos)
                for (auto& part : weapon->AccessoryInfos) {
                    // Only the last step of a part is added. Its figures are the gain at full
                    // upgrade, not the gain over the step before, so adding up the steps would
                    // count them several times.
                    auto& last = *part->AccessoryUpgradeInfos.last()->GunAttribute;
                    sum.PVEDamage += last.PVEDamage;
                    sum.Damage += last.Damage;
                    sum.FiringRate += last.FiringRate;
                    sum.MagazineSize += last.MagazineSize;
                    sum.ZoomX += last.ZoomX;
                }
            if (weapon->AmmoInfos) {
                // Of the ammunition, the first kind at its last upgrade counts. The damage is
                // taken from the first ring and the reach from the last one.
                auto& rings = weapon->AmmoInfos[0]->AmmoUpgradeInfos.last()->AmmoAttribute->RadiusDamageAreas;
                sum.PVEDamage += rings.first()->PVEDamage;
                sum.Damage += rings.first()->Damage;
                EXPECT_LE(rings.last()->Radius, float(most->MaxRadiusEffect)) << weapon->Name.view();
            }
            EXPECT_LE(sum.PVEDamage, float(most->MaxDamagePVE)) << weapon->Name.view();
            EXPECT_LE(sum.Damage, float(most->MaxDamage)) << weapon->Name.view();
            EXPECT_LE(sum.FiringRate, most->FMaxFiringRate) << weapon->Name.view();
            EXPECT_LE(sum.MagazineSize, most->MaxMagazineSize) << weapon->Name.view();
            // The comparison is turned round: a shorter reload is better, so the end of this bar
            // is the shortest time. The sum above leaves ReloadTime alone, so this is the weapon's
            // own.
            EXPECT_GE(sum.ReloadTime, float(most->MaxReloadTime)) << weapon->Name.view();
            EXPECT_LE(sum.ZoomX, most->MaxZoomX) << weapon->Name.view();
        }
}

TEST(Configuration, NoTurretOutgrowsItsBars) {
    auto& most = *config().MaximumStatsConfig->Turret;
    for (auto& turret : config().Turrets) {
        // The last step holds the turret's final values themselves, so nothing is summed here as
        // it is for weapons.
        auto& best = *turret->UpgradeInfos.last()->TurretParam;
        EXPECT_LE(best.Health, most.MaxHealth) << turret->Name.view();
        EXPECT_LE(best.Reduce, most.MaxReduce) << turret->Name.view();
    }
}

TEST(Configuration, ASupportersBarsAreFullAtItsLastLevel) {
    // For these bars equality is asked, not just a limit: each kind of supporter has its own
    // scale, so a bar that ends short or overflows at the last level means that one of the two was
    // changed without the other.
    auto& scales = *config().MaximumStatsConfig;
    for (auto [kind, most] : {std::pair{BoosterType::RepairKit, scales.Repair},
                              {BoosterType::ArmySupport, scales.Infantry},
                              {BoosterType::HelicopterSupport, scales.Helicoper},
                              {BoosterType::NapalmStrike, scales.AirStrike},
                              {BoosterType::Airdrop, scales.AirDrop}}) {
        // The scale belongs to a kind, and the supporter is found by that kind rather than by its
        // id.
        auto supporter = find(config().Supporters, &Supporter::BoosterType, kind);
        auto& best = *supporter->UpgradeInfos.last()->SupporterAttribute;
        // A figure of 0 means that the supporter has no such quality, and its scale is then not
        // compared.
        auto expectFull = [&](float value, int scale, const char* bar) {
            if (value != 0) EXPECT_EQ(value, float(scale)) << supporter->Name.view() << ": " << bar;
        };
        expectFull(float(best.HealthRegen), most->MaxHealthRegen, "recovery");
        expectFull(float(best.HP), most->MaxHP, "health");
        expectFull(float(best.Damage), most->MaxDamage, "damage");
        expectFull(float(best.Range), most->MaxRange, "range");
        expectFull(float(best.Quantity), most->MaxQuantity, "quantity");
        expectFull(float(best.Amount), most->MaxAmount, "calls");
        expectFull(float(best.Cooldown), most->MaxCooldown, "cooldown");
    }
    EXPECT_EQ(scales.AirDrop->MaxRocket, scales.AirDrop->MaxQuantity);
}

// ---- what falls

TEST(Configuration, CratesHoldWhatTheBattleKnows) {
    // What may lie on a map from the start, as opposed to what a supporter's call brings. The
    // names are compared letter by letter, so they must be spelled here as they are in the
    // content.
    const std::set<std::string> laid = {"HP", "RocketMapBonus", "RocketExplosionMapBonus",
                                        "RocketSlowMapBonus", "RocketElectricMapBonus"};
    const std::set<std::string> called = {
        "HealthKitMapBonus",  "BandageMapBonus",       "RocketMapBonus",
        "GrenadeMapBonus",    "5DamageMapBouns",       "10DamageMapBouns",
        "InaccuracyMapBouns", "ArmorPiercingMapBouns", "WallPiercingMapBouns"};
    int crates = 0;
    forEach<DropItem>([&](const DropItem& item, const std::string& place) {
        ++crates;
        // The path decides which set applies: an item somewhere below a list called Supports is
        // one that was called.
        auto& known = place.find(".Supports[") != place.npos ? called : laid;
        EXPECT_TRUE(known.contains(item.Name.str())) << place << " holds " << item.Name.view();
        EXPECT_GT(item.Amount, 0) << place;
    });
    // Guards against a walk that finds nothing, which would pass without a check.
    EXPECT_GT(crates, 10);
}

// Whatever a draw leaves over falls to the first entry.
TEST(Configuration, ChancesOfLootAddUp) {
    forEach<RandomReward>([](const RandomReward& loot, const std::string& place) {
        // The two lists belong together by index, so the sizes are checked before the sum.
        ASSERT_EQ(loot.Probabilities.size(), loot.RewardItems.size()) << place;
        auto chances = loot.Probabilities.span();
        // The start value 0. makes the sum a double; with a plain 0 each chance would be cut to a
        // whole number. The tolerance takes up the rounding of fractions such as 0.1.
        EXPECT_NEAR(std::accumulate(chances.begin(), chances.end(), 0.), 1, 1e-6) << place;
    });
}

// ---- the defence mode

// The positions of a map for each type, as the battle looks them up.
Ref<MapConfig> mapOf(const FightLevelConfig& level) {
    // A scene may appear more than once with different places for the turret, so the name alone
    // does not find the map. The first match wins, and a null result means that there is none.
    for (auto& map : config().BattleConfig->MapConfigs)
        if (map->Name == level.MapName && map->TurretIndex == level.TurretIndex) return map;
    return nullptr;
}

TEST(Configuration, EveryRoundCanBegin) {
    forEach<FightLevelConfig>([](const FightLevelConfig& level, const std::string& place) {
        auto map = mapOf(level);
        // Ends the check of this mission alone; forEach goes on with the next.
        ASSERT_TRUE(map) << place << " is fought on " << level.MapName.view();
        ASSERT_TRUE(level.FightRounds && !level.FightRounds.isEmpty()) << place;
        for (auto& round : level.FightRounds) {
            // A round that asks for no kills would have no goal.
            EXPECT_FALSE(round->BotKilled.isEmpty()) << place;
            // Taken from the first entry alone. A negative TimeSpawn marks it as there from the
            // beginning, and without such an entry nothing would start the others.
            auto& first =
                round->BotStatConfig[0]->BotExtend;  // others wait until those before them are there
            EXPECT_TRUE(first && first->TimeSpawn < 0) << place;
        }
    });
}

TEST(Configuration, NoRoundWaitsForFuelOrRadarsThatNothingMarks) {
    int scenery = 0;
    forEach<FightRoundConfig>([&](const FightRoundConfig& round, const std::string& place) {
        for (auto& spawn : orEmpty(round.BotStatConfig)) {
            auto kind = find(config().BotStats, &EnemyStats::Id, spawn->StatId);
            // Only scenery is of interest here, that is enemies that are static objects or drop
            // from one.
            if (!kind->IsStaticObject() && !kind->IsStaticDropObject()) continue;
            ++scenery;
            // A round counts its kills by the type of enemy, while a mission counts them by id.
            // Hence the type is looked up here.
            EXPECT_FALSE(round.BotKilled.has(kind->Type)) << place << " waits for " << spawn->StatId;
        }
    });
    // If no round had scenery, the test above would have compared nothing.
    EXPECT_GT(scenery, 0);
}

TEST(Configuration, MissionsSendWhatTheyAnnounce) {
    // The text for type 0 serves as the mark of an unknown enemy: an id that yields the same text
    // has no name of its own.
    const std::string nameless = UITextContent::GetBotNameByType(0).str();
    auto& m = modes();
    for (auto& list :
         {m.DunecrestConfigs, m.BossDunecrestConfigs, m.RankDunecrestConfigs, m.WeaponDunecrestConfigs})
        for (auto& mission : list) {
            auto place = mission->FightConfig->Name.str();
            // Two counts are kept: this one over the whole entry, for its list of enemies, and
            // `sent` below for a single level, whose goals have to be met within it.
            std::set<int> sentInAll;
            for (auto& level : mission->FightConfig->FightLevels) {
                std::map<int, int> sent;
                for (auto& round : level->FightRounds)
                    for (auto& spawn : round->BotStatConfig) {
                        // Groups with the same enemy add up over the rounds: 5 in the first and 7
                        // in the third allow a goal of 12 kills.
                        sent[spawn->StatId] += spawn->WeightCount;
                        sentInAll.insert(spawn->StatId);
                    }
                // Looking up an id that was not sent creates a 0, which fails here as it should.
                EXPECT_GT(sent[level->IconId], 0) << place << " shows " << level->IconId;
                if (!level->BotKilled) continue;
                // The keys are ids of enemies, unlike those of a round's BotKilled, which are
                // types.
                for (auto& [id, kills] : level->BotKilled) {
                    EXPECT_GE(sent[id], kills) << place << " asks for " << id;
                    EXPECT_NE(UITextContent::GetBotNameByType(id).str(), nameless)
                        << place << " has no text that asks for " << id;
                }
            }
            // Here the known ids are those that were sent, so an enemy that is announced but does
            // not come is found. One that comes unannounced is allowed.
            expectIn(sentInAll, mission->EnemyTypes, place);
        }
}

// A train halts at one spot of the map, wherever the turret stands.
TEST(Configuration, TrainsRunOnlyWhereTheyHaltBeforeTheTurret) {
    // The ids of the two trains among the enemies.
    constexpr int Armoured = 231, Troops = 232;
    // Train, map and place of the turret. A mission that puts a train elsewhere needs an entry
    // here once its halt has been seen to suit that turret.
    const std::set<std::tuple<int, std::string, int>> stations = {{Armoured, "scene_Dunecrest4", 0},
                                                                  {Armoured, "scene_Dunecrest5", 0},
                                                                  {Troops, "scene_Dunecrest4", 1},
                                                                  {Troops, "scene_Dunecrest5", 2}};
    auto& m = modes();
    for (auto& list :
         {m.DunecrestConfigs, m.BossDunecrestConfigs, m.RankDunecrestConfigs, m.WeaponDunecrestConfigs})
        for (auto& mission : list)
            for (auto& level : mission->FightConfig->FightLevels)
                for (auto& round : level->FightRounds)
                    for (auto& spawn : round->BotStatConfig)
                        if (spawn->StatId == Armoured || spawn->StatId == Troops)
                            EXPECT_TRUE(
                                stations.contains({spawn->StatId, level->MapName.str(), level->TurretIndex}))
                                << mission->FightConfig->Name.str();
}

TEST(Configuration, EachRegionHasItsMissionsAndCanBeReached) {
    ASSERT_EQ(modes().DunecrestConfigs.size(), 12);
    // The player starts at level 1 without experience, and this carries on from region to region.
    int level = 1, experience = 0, stars = 0;
    // Levels are claimed as soon as there is enough experience; each uses it up.
    auto gain = [&](int more) {
        experience += more;
        // The entry at index `level` is the next level, as the first entry belongs to level 1. The
        // loop lets one reward lift the player by several: with 250 gained and costs of 100 and
        // 120, two levels pass and 30 remain. The size is tested first, so the last level is not
        // overrun.
        while (level < config().LevelUpRewards.size() && experience >= config().LevelUpRewards[level]->Exp)
            experience -= config().LevelUpRewards[level++]->Exp;
    };
    for (int region = 0; region < 12; ++region) {
        auto& fight = *modes().DunecrestConfigs[region]->FightConfig;
        // Score is the number of the region, from 0, and must match its place in the list. The
        // other three kinds of mission are held to the same below.
        EXPECT_EQ(fight.Score, region);
        ASSERT_EQ(fight.FightLevels.size(), 9);
        for (auto& mission : fight.FightLevels) {
            // Asked before the rewards of this mission are added, so what was won earlier must be
            // enough to open it. Each mission is played once.
            EXPECT_LE(mission->Range->Min, level) << "region " << region << " with " << experience;
            for (auto& reward : mission->Rewards)
                if (reward->RewardType == RewardType::Exp) gain(reward->QuantityMin);
        }
        // Nine missions with three stars each, counted for this region alone, limit what its
        // guardian may ask for.
        stars = 9 * 3;
        EXPECT_LE(modes().BossDunecrestConfigs[region]->MinStar, stars);
        EXPECT_EQ(modes().BossDunecrestConfigs[region]->FightConfig->Score, region);
        EXPECT_EQ(modes().RankDunecrestConfigs[region]->FightConfig->Score, region);
        EXPECT_EQ(modes().WeaponDunecrestConfigs[region]->FightConfig->Score, region);
    }
}

// Health grows with the missions, the parts of a vehicle do not: made for another region, they would fall to
// the first bullets or outlast their owner.
TEST(Configuration, AGuardianOutlastsItsEscortAndItsPartsAreWorthShooting) {
    int parts = 0;
    for (int region = 0; region < 12; ++region) {
        // Adds the region to the message of each failure inside the loop.
        SCOPED_TRACE("region " + std::to_string(region));
        auto healthOf = [&](int id) {
            // The health is the first figure of a row that is found by the region: region 0 has
            // the key 1000, region 11 the key 12000. The table itself goes by the id less one.
            return config().BotArrayConfig->BotLevelBoss[id - 1]->Dictionary[(region + 1) * 1000][0];
        };
        auto& rounds = modes().BossDunecrestConfigs[region]->FightConfig->FightLevels[0]->FightRounds;
        // The guardian is the entry of the last round with a BossCount of 1. The pointer is used
        // at once, so each of these battles must have one.
        const int guardian = find(rounds.last()->BotStatConfig, &BotSpawnConfig::BossCount, 1)->StatId;
        const float health = healthOf(guardian);
        // Escorts of all rounds are compared, not just those that come along with him.
        for (auto& round : rounds)
            for (auto& escort : round->BotStatConfig)
                if (escort->StatId != guardian) EXPECT_GT(health, 2 * healthOf(escort->StatId));
        for (auto& part : orEmpty(find(config().BotStats, &EnemyStats::Id, guardian)->Weaknesses)) {
            ++parts;
            // With a guardian of 1000, a part that explodes must have more than 250 and another
            // more than 50; both must stay below 500. Explosive parts have the higher floor
            // because they would otherwise go off at the first hits.
            EXPECT_GT(float(part->MaxHealth), (part->Explosion ? 0.25f : 0.05f) * health)
                << part->Name.view();
            EXPECT_LT(float(part->MaxHealth), 0.5f * health) << part->Name.view();
        }
    }
    EXPECT_GT(parts, 0);
}

// Kills count by type, so an escort of his own type would be taken for him.
TEST(Configuration, TheFallOfAGuardianEndsHisBattle) {
    // The record is used without a test for null; that spawns name existing enemies is checked by
    // ListsNameWhatExists.
    auto typeOf = [](int id) { return find(config().BotStats, &EnemyStats::Id, id)->Type; };
    for (auto& mission : modes().BossDunecrestConfigs) {
        SCOPED_TRACE(mission->FightConfig->Name.view());
        auto& last = *mission->FightConfig->FightLevels[0]->FightRounds.last();
        const int guardian = find(last.BotStatConfig, &BotSpawnConfig::BossCount, 1)->StatId;
        // One type and no more: if the round also waited for escorts, his fall would not end it.
        EXPECT_EQ(last.BotKilled.size(), 1);
        EXPECT_TRUE(last.BotKilled.has(typeOf(guardian)));
        int seconds = 0;  // in which his escort goes on coming
        for (auto& escort : last.BotStatConfig) {
            if (escort->StatId == guardian) continue;
            EXPECT_NE(typeOf(escort->StatId), typeOf(guardian)) << escort->StatId;
            // Number times delay is how long a group keeps coming: 20 with a delay of 5 last 100
            // seconds. The groups are summed and must together fill more than three minutes.
            seconds += escort->WeightCount * escort->BotExtend->TimeSpawnDelay;
        }
        EXPECT_GT(seconds, 180);
    }
}

TEST(Configuration, AChampionIsHarderToFellThanOthersOfHisKind) {
    int champions = 0;
    for (auto& region : modes().DunecrestConfigs)
        for (auto& mission : region->FightConfig->FightLevels)
            for (auto& round : mission->FightRounds)
                for (auto& entry : round->BotStatConfig) {
                    // Entries with neither count are ordinary enemies.
                    if (!entry->SubBossCount && !entry->SpecialBossCount) continue;
                    auto kind = find(config().BotStats, &EnemyStats::Id, entry->StatId);
                    // A smaller scale lets less of each hit through. Against a kind with 1.0 the
                    // champion must have less than 0.9, so that the difference can be felt.
                    EXPECT_LT(entry->BotExtend->BodyScaleDamage, 0.9f * kind->BodyScaleDamage)
                        << entry->StatId;
                    ++champions;
                }
    EXPECT_GT(champions, 20);
}

TEST(Configuration, EachRankedMissionHasTwelveRoundsOfManyKinds) {
    // The order of enemies in each mission, to find two that run alike.
    std::set<std::vector<int>> courses;
    for (auto& mission : modes().RankDunecrestConfigs) {
        auto& rounds = mission->FightConfig->FightLevels[0]->FightRounds;
        EXPECT_EQ(rounds.size(), 12);
        std::vector<int> sent;
        for (auto& round : rounds)
            for (auto& spawn : round->BotStatConfig) sent.push_back(spawn->StatId);
        // The set removes repetitions, so this counts different enemies and not groups.
        EXPECT_GE(std::set(sent.begin(), sent.end()).size(), 10u) << mission->FightConfig->Name.view();
        // insert refuses a sequence that is already there. Two missions may send the same enemies
        // as long as the order differs.
        EXPECT_TRUE(courses.insert(sent).second);
    }
}

// Armour takes the same off each bullet, so a little too much of it would make small arms harmless.
TEST(Configuration, ARiflemanStillHurtsATurretWithAllUpgrades) {
    constexpr int Rifleman = 1;
    // The rifleman's figures by mission, found by his id less one as with other enemies.
    auto& harm = config().BotArrayConfig->BotLevel[Rifleman - 1]->Dictionary;
    for (auto& region : modes().DunecrestConfigs)
        for (auto& mission : region->FightConfig->FightLevels)
            for (int id : mission->TurretRequires) {
                const int score = region->FightConfig->Score;
                // The key joins region and mission: region 3 gives 31, its first mission, where he
                // is weakest within the region.
                auto& first = harm[score * 10 + 1];  // health, the weakest bullet and the strongest
                auto turret = find(config().Turrets, &Turret::Id, id);
                // A quarter of the sum is half of the average bullet. With bullets from 20 to 40
                // the average is 30, so the armour must take off less than 15 and more than half
                // of the average gets through.
                EXPECT_LT(float(turret->UpgradeInfos.last()->TurretParam->Reduce), (first[1] + first[2]) / 4)
                    << turret->Name.view() << " in region " << score;
            }
}

// Somebody who wins each mission once, with a single star, meets no guardian, and buys nothing but what
// missions ask for.
TEST(Configuration, WhoWinsCanAffordWhatTheNextMissionAsks) {
    // What the player owns at the start and the cash in hand. They must follow the account that
    // new players get, or the sums below mean little.
    std::set<int> weapons = {26, 38}, turrets = {1};
    int64_t cash = 2000;
    auto buy = [&](std::set<int>& owned, int id, int price, int region) {
        // What is owned already costs nothing, so a weapon asked for by several missions is paid
        // once.
        if (!owned.insert(id).second) return;
        // The price is taken off even if it was too high, so the first failure is the one to look
        // at; later ones may follow from it.
        EXPECT_LE(price, cash) << "region " << region << ", item " << id;
        cash -= price;
    };
    int level = 1, experience = 0;
    auto& levels = config().LevelUpRewards;
    // A std::function, since it calls itself for the gifts of a new level. The smallest quantity
    // is counted, which is the worst case for the player.
    std::function<void(const RewardItem&)> earn = [&](const RewardItem& reward) {
        if (reward.RewardType == RewardType::Currency && reward.ItemId == int(CurrencyId::Cash))
            cash += reward.QuantityMin;
        if (reward.RewardType != RewardType::Exp) return;
        experience += reward.QuantityMin;
        while (level < levels.size() && experience >= levels[level]->Exp) {
            // The cost is taken off and the level raised before the gifts are handed out. A gift
            // of experience calls earn again, and that call then sees the new level and does not
            // grant the same one twice.
            experience -= levels[level]->Exp;
            for (auto& gift : levels[level++]->Rewards) earn(*gift);
        }
    };
    for (auto& region : modes().DunecrestConfigs)
        for (auto& mission : region->FightConfig->FightLevels) {
            int score = region->FightConfig->Score;
            // Requirements are bought before the mission's rewards come in, as one has to own them
            // to play it.
            for (int id : mission->WeaponRequires)
                for (auto& weapon : config().Weapons)
                    if (weapon->Id == id) buy(weapons, id, weapon->CashPrice, score);
            // Turrets are reached by id less one, so their list must be in the order of the ids
            // without a gap. Weapons are searched instead.
            for (int id : mission->TurretRequires)
                buy(turrets, id, config().Turrets[id - 1]->CashPrice, score);
            for (auto& reward : mission->Rewards) earn(*reward);
        }
}

// ---- economy

TEST(Configuration, ProductsQuestsAndEventsAreWhole) {
    for (auto& product : config().IAPProductConfig->Config) {
        if (product->ProductID == "admob") continue;
        // Adds one for each store entry in which both ids agree. Exactly one is wanted: with none
        // the product cannot be bought, with two it is unclear which applies.
        int stores = 0;
        for (auto& store : config().StoreProductConfig->ProductIDByPlatform)
            stores += store->IndipendentID == product->ProductID && store->ID == product->ItemID;
        EXPECT_EQ(stores, 1) << product->ProductID.view();
        EXPECT_TRUE(product->Rewards && !product->Rewards.isEmpty()) << product->ProductID.view();
    }
    // Who presses such a gun's price asks the store for the product of its number.
    for (auto& weapon : config().Weapons) {
        // An empty ProductID means that the weapon is not sold through the store.
        if (weapon->ProductID.isEmpty()) continue;
        auto product = find(config().IAPProductConfig->Config, &IAPProduct::ID, weapon->Id);
        ASSERT_TRUE(product) << weapon->Id;
        EXPECT_EQ(product->ProductID, weapon->ProductID);
        // The first reward must be the very weapon, or the buyer would receive something else.
        EXPECT_EQ(product->Rewards[0]->ItemId, weapon->Id);
    }
    auto infos = idsOf(config().QuestInfos, &QuestInfo::Id);
    auto mains = idsOf(config().MainQuestAttributes, &QuestAttribute::Id);
    auto dailies = idsOf(config().DailyQuestAttributes, &QuestAttribute::Id);
    // Main and daily quests have the same structure but separate lists, and the loop applies one
    // rule to both.
    for (auto& attributes : {config().MainQuestAttributes, config().DailyQuestAttributes})
        for (auto& attribute : attributes)
            EXPECT_EQ(count(attribute->Rewards), 1) << "a quest's row shows one reward " << attribute->Id;
    for (auto& quests : {config().MainQuests, config().DailyQuests})
        for (auto& quest : quests) expectIn(infos, quest->ListQuest, "quest " + std::to_string(quest->Id));
    for (auto& info : config().QuestInfos) {
        std::string name = "goal " + std::to_string(info->Id);
        // A goal may serve main quests, daily ones or both, but one that serves neither could not
        // be reached by a player.
        EXPECT_TRUE(info->MainAttributes || info->DailyAttributes) << name;
        expectIn(mains, info->MainAttributes, name);
        expectIn(dailies, info->DailyAttributes, name);
        // The stages of a goal must rise in the order they are listed: 10, 50, 100 passes, while
        // 10, 10 fails as the second would be met together with the first. Starting from 0 also
        // demands that the first is positive.
        int before = 0;
        for (int id : info->MainAttributes ? info->MainAttributes : List<int>::empty())
            for (auto& attribute : config().MainQuestAttributes)
                if (attribute->Id == id) {
                    EXPECT_GT(attribute->Parameters[0], before) << name;
                    before = attribute->Parameters[0];
                }
    }
    // Four are drawn each day, at every level.
    for (int level : {1, 15, 16, 40, 41, 100}) {
        int open = 0;
        // Both limits belong to the range, so a quest from 1 to 15 is open at 15 and closed at 16.
        // The comparison adds 1 or 0.
        for (auto& quest : config().DailyQuests) open += quest->LevelMin <= level && level <= quest->LevelMax;
        // Twice the number drawn, so that the choice can vary from day to day.
        EXPECT_GE(open, 8) << level;
    }
    forEach<EventData>([](const EventData& event, const std::string& place) {
        EXPECT_GE(event.LifeTimeHour, 0) << place;
        if (!event.Id) return;  // a pause
        // Stops before Parameters[1] is read below.
        ASSERT_TRUE(event.Parameters && event.Parameters.size() >= 2) << place;
        EXPECT_TRUE(event.ItemEffects && !event.ItemEffects.isEmpty()) << place;
        // The second parameter names a weapon in one type of event and a product in the others.
        auto& known = event.EventType == EventType::NotByWeapons ? ids().weapons : ids().products;
        // 0 means that the event is about nothing in particular and is not looked up.
        if (int about = event.Parameters[1])
            EXPECT_TRUE(known.contains(about)) << place << " is about " << about;
        if (event.EventType != EventType::NotByWeapons) return;
        auto& gun = *find(config().Weapons, &Weapon::Id, event.Parameters[1]);
        EXPECT_EQ(event.Title, gun.Name) << place;
        // The discount applies to the price in gold, so the weapon must have one and must not be
        // sold through the store.
        EXPECT_TRUE(gun.GoldPrice > 0 && gun.ProductID.isEmpty()) << place << ": gold does not buy it";
        // The smallest quantity of the first effect is the percentage: 1 to 99 is allowed, since 0
        // would offer nothing and 100 would give the weapon away.
        int discount = event.ItemEffects[0]->QuantityMin;
        EXPECT_TRUE(discount > 0 && discount < 100) << place << ": " << discount << " % off";
    });
}

TEST(Configuration, NothingIsSoldForLessThanNothing) {
    forEach<Record>([](const Record& record, const std::string& place) {
        // Goes by the descriptions of the types, so a new member whose name ends in Price is
        // covered without a change here, as long as it is a 32-bit integer.
        for (auto* type = &record.recordType(); type; type = type->base)
            for (auto& member : type->members) {
                if (member.type->kind != core::Kind::Int32 ||
                    !std::string_view(member.name).ends_with("Price"))
                    continue;
                // The value is read at its offset from the start of the record; the kind tested
                // above makes the cast to int32_t valid.
                auto* value = reinterpret_cast<const char*>(&record) + member.offset;
                EXPECT_GE(*reinterpret_cast<const int32_t*>(value), 0) << place << "." << member.name;
            }
    });
}

// Screens look for some things by their number.
TEST(Configuration, ScreensFindWhatTheyKnowByNumber) {
    auto& products = config().IAPProductConfig->Config;
    // The number is fixed in the screens, so this product must keep it when others are added or
    // reordered.
    auto noAdverts = find(products, &IAPProduct::ID, 10);
    ASSERT_TRUE(noAdverts);
    EXPECT_EQ(noAdverts->Rewards[0]->RewardType, RewardType::RemoveAds);

    // Compares two truths: the offer with ID 1 must be free, and no other may be.
    for (auto& offer : config().CurrencyExchangeConfig->Config)
        EXPECT_EQ(offer->SourceAmount == 0, offer->ID == 1)
            << "only the free crate costs nothing " << offer->ID;

    // Goal 136 has to count money spent; a goal that follows it in the quests must have the same
    // type.
    for (auto& quest : config().QuestInfos)
        if (quest->MainAttributes && quest->MainAttributes.contains(136))
            EXPECT_EQ(quest->Type, int(SpentMoneyType::Money));

    // The offer of starter packs has three places. An offer leaves when the weapon of its number is owned.
    for (auto& group : config().EventConfig->SpecialEvent) {
        // Pauses take no place, so a group may hold more than three entries but must have exactly
        // three packs.
        int packs = 0;
        for (auto& event : group->Events) {
            if (!event->Id) continue;  // a pause
            ++packs;
            auto pack = find(products, &IAPProduct::ID, event->Parameters[1]);
            ASSERT_TRUE(pack) << event->Parameters[1];
            EXPECT_EQ(pack->ProductType, IAPProductType::StartPack) << pack->ID;
            // Since an offer leaves with the weapon of its number, a pack that shared its number
            // with a weapon would vanish for those who own that weapon.
            EXPECT_FALSE(ids().weapons.contains(pack->ID)) << pack->ID;
        }
        EXPECT_EQ(packs, 3) << group->Id;
    }
}

// The pictures or templates that a file of content holds.
static std::set<std::string> namesIn(const char* path) {
    // From a line such as \"- Sprite/A: 3\" the part between the dash and the colon is kept: the
    // colon is at 10, so 8 characters from 2 give \"Sprite/A\". Without a colon the rest of the
    // line is taken. A file that cannot be opened gives an empty set, and the tests that look for
    // names in it then fail.
    std::set<std::string> names;
    std::ifstream file(path);
    for (std::string line; std::getline(file, line);)
        if (line.starts_with("- ")) names.insert(line.substr(2, line.find(':') - 2));
    return names;
}

TEST(Configuration, EveryTicketHelpsInABattleAndShowsHow) {
    auto& modes = *config().TicketTypeConfig;
    // Read once before the loop, as each ticket looks up its picture and its card in the same two
    // files.
    const auto pictures = namesIn("content/pictures/arsenal.txt");
    const auto cards = namesIn("content/ui/startup/tickets.txt");
    for (auto& ticket : config().Tickets) {
        SCOPED_TRACE("ticket " + std::to_string(ticket->Id));
        // One list is enough, for a ticket may belong to a single mode.
        EXPECT_TRUE(modes.Dunecrest.contains(ticket->Id) || modes.Sniper.contains(ticket->Id) ||
                    modes.Hunting.contains(ticket->Id))
            << "no battle takes it: TicketTypeConfig lacks it";
        // The picture is found by the ticket's id, the card by its Model, so the two can go
        // missing separately.
        EXPECT_TRUE(pictures.contains("Sprite/Ticket/Ticket" + std::to_string(ticket->Id)));
        EXPECT_TRUE(cards.contains("Ticket/" + ticket->Model.str())) << "it has no card";
        // A null text means that no bonus could be told from the ticket's figures.
        EXPECT_FALSE(TicketItem::BonusOf(*ticket).isNull()) << "its card does not tell what it gives";
    }
}

TEST(Configuration, AnnouncedEnemiesHaveAPicture) {
    const auto pictures = namesIn("content/pictures/enemies.txt");
    auto expectPicture = [&](int id, const std::string& place) {
        // Numbers below ten get a leading zero: the comparison yields 1 or 0 and is used as the
        // count of zeros, so 7 becomes ID_07 and 12 stays ID_12.
        std::string digits = std::to_string(id);
        EXPECT_TRUE(pictures.contains("Sprite/IconBot/ID_" + std::string(id < 10, '0') + digits))
            << place << " " << id;
    };
    forEach<FightLevelConfig>([&](const FightLevelConfig& mission, const std::string& place) {
        // 0 means that the mission shows no enemy.
        if (mission.IconId) expectPicture(mission.IconId, place);
    });
    // Enemies with a Star are looked up by IconType and not by their id, so several may share a
    // picture.
    for (auto& enemy : config().BotStats)
        if (enemy->Star) expectPicture(enemy->IconType, "guardian");
}

TEST(Configuration, TheSlotMachineKeepsAShareOfEveryBet) {
    auto slot = config().SlotConfig;
    for (int bet : slot->Bets) {
        // The expected return of one spin. The last rate belongs to the jackpot, which is the same
        // for each bet; the others belong to the rewards by index and grow with the bet.
        double back = slot->WinRates.last() * double(slot->Jackpot);
        for (int i = 0; i < slot->Rewards.size(); ++i)
            back += slot->WinRates[i] * double(slot->Rewards[i] * bet);
        // With a stake of 10, a bet of 2, a chance of 0.1 for a reward of 20 and one of 0.001 for
        // a jackpot of 1000, the return is 1 + 4 = 5 against 20 paid. It has to be less for each
        // bet, as the fixed jackpot weighs most on the smallest.
        EXPECT_LT(back, slot->SpinGold * bet);
    }
}

// A gunner carries no rifle, armour or booster, and fights no battle on foot.
TEST(Configuration, NothingIsGivenOfferedOrAskedForThatNoBattleUses) {
    auto& classes = *config().WeaponTypeConfig;
    // Weapons and tickets count as used if the lists of this mode hold them. Armour and boosters
    // are refused as a kind, and other kinds, such as currency, are accepted whatever their id.
    auto isUsed = [&](RewardType kind, int id) {
        if (kind == RewardType::Weapon)
            return classes.DunecrestPrimaries.contains(id) || classes.DunecrestSecondaries.contains(id);
        if (kind == RewardType::Ticket) return config().TicketTypeConfig->Dunecrest.contains(id);
        return kind != RewardType::Equipment && kind != RewardType::Booster;
    };
    forEach<RewardItem>([&](const RewardItem& reward, const std::string& place) {
        EXPECT_TRUE(isUsed(reward.RewardType, reward.ItemId)) << place;
    });
    // A tap on the news opens the arsenal, which has no place for other things.
    for (auto& news : config().NewFeedConfig)
        EXPECT_TRUE(news->RewardType == RewardType::Weapon && isUsed(news->RewardType, news->ItemId))
            << news->Url.view();
    forEach<EventData>([&](const EventData& event, const std::string& place) {
        // Other events have a product as their second parameter, so the number must not be taken
        // for a weapon.
        if (event.EventType == EventType::NotByWeapons)
            EXPECT_TRUE(isUsed(RewardType::Weapon, event.Parameters[1])) << place;
    });
    forEach<FightLevelConfig>([&](const FightLevelConfig& mission, const std::string& place) {
        for (int id : orEmpty(mission.WeaponRequires)) EXPECT_TRUE(isUsed(RewardType::Weapon, id)) << place;
    });
    // count serves here so that an unset list and an empty one both pass.
    for (auto& region : modes().CampaignConfigs) EXPECT_EQ(count(region->ArmorRequires), 0);

    // Goals that no battle of this mode can advance. The second number has a meaning only together
    // with the type of quest, which is why pairs are compared.
    const std::set<std::pair<QuestType, int>> impossible = {
        {QuestType::CollectItem, int(CollectItemType::Armor)},
        {QuestType::CollectItem, int(CollectItemType::ArmorX)},
        {QuestType::CollectItem, int(CollectItemType::Booster)},
        {QuestType::Upgrade, int(UpgradeType::Armor)},
        {QuestType::ReachPoint, int(ReachPointType::PveScore)},
        {QuestType::PlayTime, int(PlayTimeType::TopInManyBattle)},
        {QuestType::PlayTime, int(PlayTimeType::TopInManyBattleContinuous)}};
    forEach<Quest>([&](const Quest& family, const std::string& place) {
        // This type is refused whatever its goals are, so it has no entry in the set above.
        EXPECT_NE(family.Type, QuestType::UsingBooster) << place;
        for (int goal : family.ListQuest)
            EXPECT_FALSE(
                impossible.contains({family.Type, find(config().QuestInfos, &QuestInfo::Id, goal)->Type}))
                << place;
    });
}

TEST(Configuration, AWeaponsFullUpgradeCostsMoreThanAnyWaitAndLessThanAllItsSteps) {
    auto& classes = *config().WeaponTypeConfig;
    for (auto& weapon : config().Weapons) {
        // Weapons that the mode does not use are left out, as their prices are not shown in it.
        if (!classes.DunecrestPrimaries.contains(weapon->Id) &&
            !classes.DunecrestSecondaries.contains(weapon->Id))
            continue;
        // The price for everything at once, cut to whole gold: a scale of 2.5 and a price of 101
        // give 252.
        int full = int(weapon->UnlockFullUpgradeScale * float(weapon->UpgradeGoldPrice)), stepByStep = 0;
        // Goes through the types by number, so those between Muzzle and Fire have to follow each
        // other without a gap. A type the weapon lacks yields no steps and adds nothing.
        for (int type = int(AccessoryType::Muzzle); type <= int(AccessoryType::Fire); ++type) {
            auto steps = orEmpty(slotOf(*weapon, type).steps);
            stepByStep += weaponUpgradesWorth(config().GunPriceSystem.get(), *weapon, type, steps.size());
            // Skipping the wait for one step must cost less than the full upgrade, or the dearer
            // offer would give less.
            for (auto& step : steps) EXPECT_LT(step->UnlockInfo->GoldPrice, full) << weapon->Id;
        }
        EXPECT_LT(full, stepByStep) << weapon->Id;
    }
}

TEST(Configuration, EachRegionHasItsLeaderboards) {
    int regions = modes().DunecrestConfigs.size();
    for (auto& board : {config().TopRewardConfig, config().TopCountryRewardConfig}) {
        // Tested before the rows are looked up, for both the board of the world and that of the
        // country.
        ASSERT_TRUE(board->RewardSteps);
        for (int region = 0; region < regions; ++region)
            EXPECT_TRUE(board->RewardSteps.has(region) && board->RewardSteps[region].has(0)) << region;
    }
}

TEST(Configuration, ComboMedalsPayInEachRegionAndWhoHasFreedThemAll) {
    using Medals = AchievementRewardConfig;
    // Pointers to members, so that ten tables with the same rule go through one loop. A new medal
    // has to be added here by hand.
    for (auto table : {&Medals::Goodjob, &Medals::Welldone, &Medals::Great, &Medals::Excellent,
                       &Medals::Perfect, &Medals::RankGoodjob, &Medals::RankWelldone, &Medals::RankGreat,
                       &Medals::RankExcellent, &Medals::RankPerfect})
        for (int region = 0; region <= modes().DunecrestConfigs.size(); ++region)
            for (int mission = region * 10 + 1; mission <= region * 10 + 9; ++mission)
                EXPECT_TRUE(((*config().AchievementRewardConfig).*table).has(mission)) << mission;
}

TEST(Configuration, WhatPlayersReadHasAnEnglishText) {
    std::set<std::string> terms;
    std::ifstream texts("content/texts/en.txt");
    // A line is a term, \" = \" and its text. The first separator counts, so a text may contain
    // another one, and lines without any are passed over.
    for (std::string line; std::getline(texts, line);)
        if (size_t end = line.find(" = "); end != line.npos) terms.insert(line.substr(0, end));

    // Members with these names are taken for text that is shown to players. One with a new name
    // has to be added to be checked.
    const std::set<std::string> members = {"Name",    "BotName", "Title",  "Description",
                                           "Content", "Detail",  "Message"};
    const std::set<std::string> plain = {
        "Weapon.Name",    "Turret.Name",   "ServerItem.Name",
        "ChestItem.Name", "DropItem.Name", "WeakPointAttribute.Name"};  // the same in all languages, or for
                                                                        // the game alone
    std::set<std::string> names;  // so are those of guns, which offers of a gun bear
    for (auto& weapon : config().Weapons) names.insert(weapon->Name.str());
    forEach<Record>([&](const Record& record, const std::string& place) {
        auto& type = record.recordType();
        for (auto& member : type.members) {
            if (member.type->kind != core::Kind::Text || !members.contains(member.name)) continue;
            // Exceptions are written as type and member, so Name can be exempt in a weapon and
            // still be checked elsewhere.
            if (plain.contains(std::string(type.name) + "." + member.name)) continue;
            auto& term =
                *reinterpret_cast<const Text*>(reinterpret_cast<const char*>(&record) + member.offset);
            // An empty text shows nothing and needs no translation. Names of weapons pass wherever
            // they appear, as in the title of an offer.
            if (!term.isEmpty() && !names.contains(term.str()))
                EXPECT_TRUE(terms.contains(term.str())) << place << "." << member.name << ": " << term.view();
        }
    });
}

}
