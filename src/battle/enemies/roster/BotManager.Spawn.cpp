// Making units: from spawn entries to records, and from records to objects in the battle.
#include "battle/session/BotManager.h"
#include "assets/AssetsManager.h"
#include "battle/enemies/hub/EnemyHealth.h"
#include "battle/enemies/hub/EnemyNavMesh.h"
#include "battle/enemies/hub/EnemyParts.h"
#include "battle/enemies/hub/StateController.h"
#include "battle/enemies/infantry/EnemyMove.h"
#include "battle/enemies/infantry/HumanMoveBase.h"
#include "battle/enemies/infantry/Parachute.h"
#include "battle/gauges/UIItemLoading.h"
#include "battle/gauges/UIRemotePlayerInfo.h"
#include "battle/map/SpawnManager.h"
#include "battle/session/BotNetwork.h"
#include "battle/session/GameClient.h"
#include "config/model/Bots.h"
#include "config/model/Damage.h"
#include "config/model/EnemyStats.h"
#include "config/model/Maps.h"
#include "config/model/Weapons.h"
#include "config/rules/Find.h"
#include "engine/Log.h"
#include "engine/assets/Assets.h"
#include "engine/scene/World.h"
#include "framework/messaging/Join.h"
#include "framework/util/Extensions.h"
#include "framework/util/TMK_Helper.h"
#include "state/ExtendedPlayerData.h"
#include "state/queries/Weapons.h"

namespace game {

// Carries what Spawn, Seat and BringIn need to know about one unit. It is filled by position in
// SpawnBot, so a change in the order of the fields has to be made there too.
struct BotManager::Order {
    Ref<EnemyStats> stats;
    Ref<BotSpawnConfig> entry;  // may be null
    // index is the place of the record in the call, skipped records included, and it also selects
    // the unit's entry in positions.
    int index, unitsInCall;
    // A reference to the caller's list, so an Order must not outlive the call that made it. Work
    // that goes on later has to be handed plain values, as BringIn does for its routine.
    const List<Vec3>& positions;  // may be null
    SpawnType spawnType;
    SceneObject* parent;
    bool ignoreTimeSpawn;

    int HouseIndex() const { return entry ? entry->HouseIndex : 0; }
};

// Each count of an entry serves its first units.
static bool takeOne(int& count) { return count > 0 && count--; }

// Uses up the counts of the entry, which is why callers work on a clone. With FriendCount 2 the
// first two units of the entry become friends and the third does not.
static void giveRole(BotNetwork& bot, BotSpawnConfig& entry) {
    using E = BotSpawnConfig;
    using S = EnemyStats;
    auto& stats = *bot.Stats();
    if (takeOne(entry.FindPlayerCount)) stats.findPlayerOnly = true;
    // The navigation is tested before the count is taken, so a unit that has none leaves the idle
    // place to the next one.
    if (auto navigation = bot.Navigation(); navigation && takeOne(entry.IdleCount))
        navigation->IsMove = false;
    // Assigned either way, so a value that the record brought along is overwritten.
    stats.IsFriend = takeOne(entry.FriendCount);
    bool isBoss = false;
    // A unit gets at most one of these ranks, and the order of the list decides which. Once isBoss
    // is set, takeOne is no longer called and the other counts stay for later units: with
    // BossCount 1 and SubBossCount 1 the first unit is the boss, the second the sub-boss and the
    // third neither. Flags that are not won are set to false.
    for (auto [left, flag] : {std::pair{&E::BossCount, &S::IsBoss},
                              {&E::SubBossCount, &S::IsSubBoss},
                              {&E::BigBossCount, &S::IsBigBoss},
                              {&E::OccultBossCount, &S::IsOccultBoss},
                              {&E::AssassinBossCount, &S::IsAssassinBoss},
                              {&E::SpecialBossCount, &S::IsSpecialBoss},
                              {&E::UncannyBossCount, &S::IsUncannyBoss}})
        isBoss |= stats.*flag = !isBoss && takeOne(entry.*left);
}

// ---- the weapon that a unit is shown with

constexpr int Rifle = 7, Grenades = 23, Launcher = 25, SecondLauncher = 250, FriendsLauncher = 40;

void BotManager::InitWeapon() {
    auto client = GameClient::Instance();
    // A list that is null or empty sets no limit. An id therefore fails only against a list that
    // has entries and lacks it.
    auto allows = [](const List<int>& ids, int id) { return !count(ids) || ids.contains(id); };
    // The pools are replaced and not added to, so that a second call does not list a weapon twice.
    for (auto* pool : {&weapons1, &weapons2, &weapons3}) *pool = List<Ref<Weapon>>::empty();
    for (auto& weapon : orEmpty(ConfigDataHelper::GetAllWeapon())) {
        int id = weapon->Id;
        // Both the config and the client have to allow a weapon, so a list with entries on either
        // side can shut it out.
        if (allows(ConfigDataHelper::GetPrimaries(), id) && allows(client->GetPrimaries(), id))
            weapons1.add(weapon);
        // This pool ignores the allowed lists and takes the two launchers whenever they are among
        // the weapons.
        if (id == Launcher || id == SecondLauncher) weapons2.add(weapon);
        if (weapon->Active && !weapon->Lock && allows(ConfigDataHelper::GetTertiaries(), id) &&
            allows(client->GetTertiaries(), id))
            weapons3.add(weapon);
    }
}

// A null or empty pool gives the fallback id, so an answer exists even before InitWeapon has
// filled the pools.
int BotManager::AnyWeaponOf(const List<Ref<Weapon>>& pool, int otherwise) {
    return count(pool) ? TMK_Helper::PickRandom(pool)->Id : otherwise;
}

// Reads IsFriend, so it has to run after giveRole has settled the side. Kinds without a case of
// their own get 0.
int BotManager::WeaponFor(const EnemyStats& stats) const {
    using enum EnemyType;
    switch (EnemyType(stats.Type)) {
    case Rifleman:
    case Specialist:
    case GunHelicopter:
        return AnyWeaponOf(weapons1, Rifle);
    case Grenadier:
        return AnyWeaponOf(weapons2, Grenades);
    case Rocketeer:
        return stats.IsFriend ? FriendsLauncher : AnyWeaponOf(weapons3, Launcher);
    case Tank:
    case RocketHelicopter:
        // The pool is only tested here and nothing is picked from it: a friend gets
        // FriendsLauncher while weapons3 is empty, and every other case gets Launcher.
        return stats.IsFriend && !count(weapons3) ? FriendsLauncher : Launcher;
    default:
        return 0;
    }
}

// ---- objects

Ref<SceneObject> BotManager::GetBotPrefabByName(const Text& botName) {
    return resources().load<SceneObject>(botName.view());
}

// Hidden, so that copies have their record before their first step.
Ref<SceneObject> BotManager::TemplateOf(const Text& model) {
    // Failures are remembered too. A model that could not be loaded is stored as null, so it is
    // logged once and later calls return null without trying again.
    if (auto* known = botResource_.find(model)) return *known;
    auto original = GetBotPrefabByName(model);
    if (original)
        original->setActive(false);
    else
        Log::error("There is no unit " + model.str());
    botResource_.set(model, original);
    return original;
}

Ref<BotNetwork> BotManager::TakeHidden(const Text& model) {
    for (int i = 0; i < BotHides.size(); ++i) {
        auto bot = BotHides[i];
        // The match is made on the record of the unit's earlier life, which stays attached until
        // Spawn puts the new one in its place.
        if (!bot || !bot->Stats() || bot->Stats()->Model != model) continue;
        // Taken out before it is handed on, so that no second spawn can get the same unit.
        // Removing inside the loop does no harm because the method returns right after.
        BotHides.removeAt(i);
        // Clears only what does not depend on the new record. Whatever does, such as health, waits
        // for Respawn.
        bot->isRestoringHP = false;
        bot->state->isSurprising = false;
        bot->state->nextWayPoint = 0;
        if (auto navigation = bot->Navigation()) navigation->Renew();
        return bot;
    }
    return nullptr;
}

Ref<BotNetwork> BotManager::MakeUnit(const Text& model) {
    auto original = TemplateOf(model);
    // Null comes back both for a missing template and for a model without a BotNetwork, and Spawn
    // reports either through KillBotError.
    auto bot = original ? instantiate(original)->get<BotNetwork>() : nullptr;
    if (!bot) return nullptr;
    bot->FindParts();
    // Joined once, when the unit is made. A unit from BotHides skips MakeUnit and so is neither
    // joined nor added to Bots a second time.
    ConnectPlates(bot);
    Bots.add(bot);
    return bot;
}

void BotManager::ConnectPlates(const Ref<BotNetwork>& bot) {
    if (auto& tag = bot->UIPlayerInfo) {
        Join(SocketI_Aim, tag->SocketO_Aim);
        Join(SocketI_LocalPlayerDead, tag->SocketO_LocalPlayerDead);
        Join(bot->IsDead, tag->SocketO_RemotePlayerDead);
        // The plate gets a function and not a value, so it reads the record that is current at the
        // time it asks, also after the unit has been given a new one. The test covers a plate that
        // asks when the unit is gone.
        tag->SocketI_PlayerStar->Register([bot] { return bot ? bot->Stats()->Star : 0; }, nullptr);
        tag->SocketI_HealthValue->Register([bot] { return bot ? bot->Health : 0; }, nullptr);
    }
    if (bot->health) Join(SocketI_Aim, bot->health->SocketO_Aim);
    Join(bot->SocketO_GetSourceByType, SocketI_GetSourceByType);
}

void BotManager::Respawn(const Ref<BotNetwork>& bot) {
    // Needs the new record in place already, because the health is read from it. It is set before
    // the plate is told, as the plate is passed this value.
    bot->Health = bot->Stats()->health;
    if (bot->UIPlayerInfo) bot->UIPlayerInfo->SocketO_HealthChange->Call(bot->Health);
    if (bot->UITakeSkillInfo) bot->UITakeSkillInfo->setEnabled(false);
    bot->state->isAttacking = false;
    bot->state->setEnabled(true);
    bot->state->aiActive = true;
    bot->DeadByExplosion = 0;
    // Cleared before IsDead is published, so that a listener who looks at the unit already finds
    // it alive.
    bot->Dead = false;
    bot->IsDead->Publish(false);
    // The plate learns of the aim through calls, so a unit that returns is given the present state
    // at once instead of waiting for the next change.
    if (bot->UIPlayerInfo) bot->UIPlayerInfo->SocketO_Aim->Call(SocketI_GetAim->Call());
    auto navigation = bot->Navigation();
    if (navigation && !navigation->IsMove && bot->House && bot->House->AttackPoint)
        navigation->SetMoveDestination(ToVector3(bot->House->AttackPoint), false, false);
}

// ---- spawning

BotManager::Units BotManager::SpawnBot(const Entries& spawnConfig, Vec3 position, int spawnRadius,
                                       SpawnType spawnType, SceneObject* parent, List<Vec3> positions) {
    auto entries = spawnConfig ? TMK_Helper::Clone(spawnConfig) : nullptr;  // its counts are used up
    auto records = GetAllStat(entries);
    // Null here means that there were no records at all, so callers must be ready for a null list
    // as well as an empty one.
    if (!records) return nullptr;
    // A real position replaces the list passed in with one place per record around it. With
    // NoPlace that list is kept, and if it is null and there is no parent, the units are placed by
    // their house.
    if (position != NoPlace)
        positions = TMK_Helper::GetPositionAroundObjects(records.size(), position, float(spawnRadius));
    return SpawnBot(records, entries, positions, spawnType, parent, false);
}

Ref<BotNetwork> BotManager::SpawnBot(const Ref<BotSpawnConfig>& entry, Vec3 position, SpawnType spawnType,
                                     SceneObject* parent) {
    // Written into the caller's own entry, before the overload above makes its clone.
    entry->WeightCount = 1;
    return at(SpawnBot(Entries{entry}, position, 0, spawnType, parent, nullptr), 0);
}

BotManager::Units BotManager::SpawnBot(const Records& allStat, const Entries& entries,
                                       const List<Vec3>& positions, SpawnType spawnType, SceneObject* parent,
                                       bool ignoreTimeSpawn) {
    auto made = Units::empty();
    for (int i = 0; i < allStat.size(); ++i) {
        auto& stats = allStat[i];
        // A null record is skipped but keeps its index, so the positions stay matched to the
        // records and not to the units made.
        if (!stats) continue;
        auto entry = at(entries, stats->spawnConfigIndex);
        // The stored index counts only if the entry found there is for the same StatId. If a
        // record with Id 5 points to an entry for 7, the entry is looked up by Id instead, and
        // without a match the unit is made with no entry.
        if (!entry || entry->StatId != stats->Id) entry = find(entries, &BotSpawnConfig::StatId, stats->Id);
        if (auto bot =
                Spawn({stats, entry, i, allStat.size(), positions, spawnType, parent, ignoreTimeSpawn}))
            made.add(bot);
    }
    return made;
}

Ref<BotNetwork> BotManager::Spawn(const Order& order) {
    auto& stats = order.stats;
    Text model = stats->Model.isEmpty() ? "Bot_Taliban" : stats->Model;
    // A hidden unit of the same model is preferred to a new copy. isReused remembers which it was,
    // because only a reused unit needs Respawn and the second IsDead message in BringIn.
    auto bot = TakeHidden(model);
    bool isReused = bool(bot);
    if (!bot && !(bot = MakeUnit(model))) {
        KillBotError(stats);
        return nullptr;
    }
    stats->NotRespawn = true;
    // The record has to be attached before the steps below, since Respawn and giveRole reach it
    // through the unit.
    bot->state->enemyStats = stats;
    if (isReused) Respawn(bot);
    Seat(*bot, order);

    if (bot->HaveFollow())
        bot->OnLocalPlayerSwap(botAnimatorSpawnPoint ? botAnimatorSpawnPoint->position()
                                                     : SocketO_GetSpawnPoint->Call());
    // Comes before the weapon is chosen, as WeaponFor gives friends other launchers.
    if (order.entry) giveRole(*bot, *order.entry);
    bot->Profile = make<BotNetProfile>();
    bot->Profile->CurrentHouseID = GetSpawnCount();
    bot->Profile->Name = GetBotNextName(stats);
    bot->Profile->Weapon = WeaponFor(*stats);

    // Such a unit is fully prepared but stays switched off, as Seat left it, and is neither placed
    // nor announced yet. An ActiveAfterDie of 0 already makes it wait, while a negative one does
    // not.
    if (order.entry && (order.entry->ActiveAfterDie >= 0 || order.entry->NeedPoint != 0))
        BotActiveAfterDies.add(bot);
    else
        BringIn(bot, order, isReused);
    bot->state->DoAwake();
    if (bot->UIPlayerInfo) bot->UIPlayerInfo->DefaultHealth(stats->health);
    return bot;
}

// Aboard its carrier, if it has one.
void BotManager::Seat(BotNetwork& bot, const Order& order) {
    SceneObject& unit = *bot.object();
    // Switched off first, so that parts are added and places set before the unit runs. BringIn
    // switches it on again, at once or through its routine.
    unit.setActive(false);
    if (order.spawnType == SpawnType::Boat) {
        if (auto soldier = unit.get<HumanMoveBase>())
            soldier->SetMoveOutEnemyCarry();
        else
            unit.getOrAdd<EnemyMove>()->SetMove();
    }
    if (order.spawnType == SpawnType::Aircraft) unit.getOrAdd<EnemyParachute>()->SetJump();
    // Without a carrier the place is left to BringIn, which knows the positions and the house.
    if (!order.parent) return;
    // The local values are kept on the change of parent and then reset, which puts the unit at the
    // carrier's own origin.
    unit.setParent(order.parent, SceneObject::Keep::Local);
    unit.setLocalRotation(NoRotation);
    unit.setLocalPosition(Vec3(0));
    // A car's first place is its driver's.
    if (order.spawnType == SpawnType::Car)
        unit.setLocalPosition(at(order.positions, order.index + 1, Vec3(0)));
    // Several passengers are spread around the origin so that they do not stand in one spot. A
    // single one keeps the middle.
    if (order.spawnType == SpawnType::Boat && order.unitsInCall > 1)
        unit.setLocalPosition(TMK_Helper::GetPositionAroundObject(Vec3(0), 2));
}

// Only static drop objects ask for a drop house. All other units, and those whose house has no
// SpawnPoints, get the place passed in.
static Vec3 dropPlace(const EnemyStats& stats, int houseIndex, Vec3 otherwise) {
    auto house = stats.IsStaticDropObject()
                     ? SpawnManager::Instance()->GetStaticDropPostionUnDuplicate(houseIndex)
                     : nullptr;
    return house && count(house->SpawnPoints) ? ToVector3(house->SpawnPoints) : otherwise;
}

static void headForHouse(BotNetwork& bot, bool isCarried) {
    auto navigation = bot.Navigation();
    if (!navigation) return;
    // A carried unit does not have its agent switched on, since its carrier moves it. It is given
    // its goal all the same.
    if (!isCarried) navigation->SetAgentActive(true);
    if (!bot.House || !bot.House->AttackPoint) return;
    Vec3 goal = ToVector3(bot.House->AttackPoint);
    if (isCarried) return navigation->SetMoveDestination(goal, false, false);
    navigation->movePoint = goal;
    if (!navigation->IsOnNavMesh()) navigation->TurnAround(goal, false);
}

void BotManager::BringIn(const Ref<BotNetwork>& bot, const Order& order, bool isReused) {
    // With neither positions nor a carrier, the house has to supply the place.
    bool byHouse = !order.positions && !order.parent;
    // The list must have an entry for each record of the call, as index is used without a range
    // check. A carried unit keeps the seat it was given.
    if (order.positions && !order.parent)
        bot->object()->setPosition(dropPlace(*order.stats, order.HouseIndex(), order.positions[order.index]));
    // SpawnBotAsync has already waited for the time and sets ignoreTimeSpawn, otherwise the unit
    // would wait twice. In other calls any TimeSpawn but 0, a negative one too, goes to the
    // routine, and the unit stays switched off for now.
    if (!order.ignoreTimeSpawn && order.stats->TimeSpawn != 0) {
        startRoutine(WaitAndSwap(bot, 0, "", -1, order.stats->TimeSpawn, byHouse, order.HouseIndex()));
        return;
    }
    // Done before the unit is switched on, so that its first step already finds its house.
    // headForHouse reads that house further down.
    bot->UpdateHouse(byHouse, order.HouseIndex());
    bot->object()->setActive(true);
    if (isReused) bot->IsDead->Publish(false);  // again, for parts that listen only while they run
    bot->UpdateProfile(byHouse);
    headForHouse(*bot, order.parent);
    Announce(bot);
}

void BotManager::Announce(const Ref<BotNetwork>& bot) {
    if (player().IsTutorialMode()) SocketO_BotReSpawn->Publish(bot);
    // A marked enemy is announced whatever the warning setting says. Any other needs the setting
    // to be on and a kind that ConditionShowWarning accepts.
    if (bot->Stats()->IsMarkEnemy() || (SocketO_GetWarning->Call() && ConditionShowWarning(bot, true))) {
        SocketO_BossSpawn->Publish(Ref(bot->object()));
        SocketO_BotSpawn->Publish(Ref(bot->object()));
    }
    if (bot->HaveEnemyRotationOffset()) SocketO_BotAnimatorSpawn->Publish(bot->GetEnemyRotationOffset());
}

// ---- rounds

void BotManager::OnJoinedBattle() {
    if (!player().IsTutorialMode()) SpawnBotOnStart();
}

void BotManager::SpawnBotOnStart() {
    // The flag is set in the same step as it is tested, so a second call does nothing while it
    // stays set.
    if (std::exchange(IsSpawnBotOnStart, true)) return;
    BotStateUpdater.clear();
    auto client = GameClient::Instance();
    // Cloned because giveRole counts the entries down, which must not reach the client's own
    // config.
    spawnConfig = TMK_Helper::Clone(orEmpty(client ? client->GetBotStatConfig(0) : nullptr));
    HideAll(spawnConfig, 0);
}

void BotManager::HideAll(const Entries& entries, int roundIndex) {
    auto records = GetAllStat(entries);
    if (!records) return;
    bool isPaced = false;
    for (auto& stats : records) {
        // Loads each model ahead, so that the units appearing later find their template ready.
        if (!stats->Model.isEmpty()) TemplateOf(stats->Model);
        isPaced |= stats->TimeSpawn > 0 || stats->TimeSpawnDelay > 0;
    }
    // One record with a positive time is enough to send all of them through the routine, where
    // those without a time are due from the start. If none has one, all are spawned in this call.
    if (isPaced)
        startRoutine(SpawnBotAsync(records, entries, GameClient::Instance()->GetBotLimit(roundIndex)));
    else
        SpawnBot(records, entries, nullptr, SpawnType::None, nullptr, false);
}

// Passes over the records, each of a second or more, in which one record is looked at in a frame. The counts
// of passes stand still while the limit lets nobody through.
Routine BotManager::SpawnBotAsync(Records allStat, Entries entries, int botLimit) {
    // The parameters are taken by value because the routine runs on after HideAll has returned.
    // Released is written into the Id of a finished record, so the list itself shows what is left
    // to do.
    constexpr int Released = -1, MostLookedAt = 10;  // in a row, without releasing one
    int passes = 0, passesSinceRelease = 0;
    auto isWaiting = [](const Ref<EnemyStats>& stats) { return stats && stats->Id != Released; };
    auto isDue = [&](int i) {
        auto& stats = *allStat[i];
        // A negative time is due at once, and a positive one in the pass of that number: 5 is due
        // when passes is 5. Without a time the delay counts from the latest release of any record,
        // and the record before must have gone, so a delay of 3 needs three counted passes and
        // keeps the order of the list.
        if (stats.TimeSpawn != 0) return stats.TimeSpawn < 0 || stats.TimeSpawn == passes;
        return stats.TimeSpawnDelay == 0 ||
               (passesSinceRelease >= stats.TimeSpawnDelay && i > 0 && !isWaiting(allStat[i - 1]));
    };
    totalBot = 0;
    while (std::ranges::any_of(allStat.span(), isWaiting)) {
        bool isBlocked = true;
        float passStart = world().time();
        for (int i = 0, lookedAt = 0; i < allStat.size(); ++i) {
            auto stats = allStat[i];
            if (!isWaiting(stats)) continue;
            co_await nextFrame();
            // A limit of 0 means none. With a limit of 10 and totalBot at 8, a record of 3 is
            // passed over, since 11 is too many, but a later one of 2 may still come. Records held
            // back here do not count as looked at.
            if (botLimit != 0 && totalBot + stats->BotAmount > botLimit) continue;
            // Ten records in a row may be looked at without a release, and the next one ends the
            // pass. A release sets the count back to 1.
            if (lookedAt++ >= MostLookedAt) break;
            isBlocked = false;
            if (!isDue(i)) continue;
            // The unit gets a copy made before the mark is set, as it would otherwise carry
            // Released as its Id and find no entry. Marking before the spawn also means that a
            // unit that fails is not tried again.
            auto unit = make<EnemyStats>(stats, 0);
            stats->Id = Released;
            passesSinceRelease = 0;
            lookedAt = 1;
            totalBot += stats->BotAmount;
            // One unit that fails must not keep the others from coming.
            guarded("spawning a unit",
                    [&] { SpawnBot(Records{unit}, entries, nullptr, SpawnType::None, nullptr, true); });
        }
        // Fills the pass up to one second: after 0.3 it waits 0.7, and after 1.4 not at all. In
        // Dunecrest mode a whole second is added however long the pass took.
        co_await seconds(player().IsDunecrestMode() ? 1 : std::max(passStart + 1 - world().time(), 0.f));
        passes += !isBlocked;
        passesSinceRelease += !isBlocked;
    }
}

}
