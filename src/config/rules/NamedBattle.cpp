/*
 * Builds the battles that can be picked by name: the configured missions, and battles that show
 * one unit by itself or aboard its carrier. Missions are listed first, entries collects the spawn
 * entries they use, and aloneOrCarried picks one for each kind. A battle with an entry keeps its
 * mission and place, and level swaps the rounds for a single one built around that entry. The
 * configuration is only read, and parts that must differ are deep-copied. At least one mission
 * must exist, since the first hosts units that no round sends.
 */
#include "config/rules/NamedBattle.h"
#include "config/content/Rounds.h"
#include "config/model/Battle.h"
#include "config/model/Bots.h"
#include "config/model/Damage.h"
#include "config/model/Dunecrest.h"
#include "config/model/EnemyStats.h"
#include "config/model/GameConfig.h"
#include "config/model/Missions.h"
#include "config/model/Modes.h"
#include "config/model/Supporters.h"
#include "config/rules/Find.h"
#include "core/Erased.h"

namespace game {

namespace {

constexpr int Rifleman = 1;

// Region 3 and place 4 give mission-35. Boss, ranked and trial names leave the place out, so the
// levels of one such mission share a name and called returns the first.
std::string nameOf(ModeType mode, int region, int place) {
    switch (mode) {
    case ModeType::BossDunecrest:
        return "boss-" + std::to_string((region + 1) * 1000);
    case ModeType::RankDunecrestSolo:
        return "ranked-" + std::to_string(region);
    case ModeType::WeaponDunecrest:
        return "trial-" + std::to_string(region);
    case ModeType::Tutorial:
        return "tutorial-" + std::to_string(place + 1);
    default:
        return "mission-" + std::to_string(region * 10 + place + 1);
    }
}

std::vector<NamedBattle> missions(const GameConfig& config) {
    std::vector<NamedBattle> found;
    auto add = [&](ModeType mode, const List<Ref<ModeDunecrestConfig>>& list) {
        for (auto& mission : orEmpty(list))
            for (int place = 0; place < count(mission->FightConfig->FightLevels); ++place)
                found.push_back({nameOf(mode, mission->FightConfig->Score, place), mode, mission, place});
    };
    auto& modes = *config.BattleConfig->PVEConfig;
    // These go first, so where there are any, the first of them is what battles.front() gives
    // later on.
    add(ModeType::Dunecrest, modes.DunecrestConfigs);
    add(ModeType::BossDunecrest, modes.BossDunecrestConfigs);
    add(ModeType::RankDunecrestSolo, modes.RankDunecrestConfigs);
    add(ModeType::WeaponDunecrest, modes.WeaponDunecrestConfigs);
    if (auto& tutorial = config.BattleConfig->TutorialConfig)
        add(ModeType::Tutorial, tutorial->DunecrestConfigs);
    return found;
}

// ---- one unit alone

Ref<BotSpawnConfig> entryOf(int kind) {
    auto entry = make<BotSpawnConfig>();
    entry->StatId = kind;
    entry->WeightCount = 1;
    return entry;
}

// Cargo set on the entry takes the place of its kind's. The depth limit ends the search where
// kinds carry each other in a circle.
bool carries(const BotSpawnConfig& entry, int kind, const GameConfig& config, int depth = 0) {
    auto own = find(config.BotStats, &EnemyStats::Id, entry.StatId);
    auto cargo = entry.BotExtend && entry.BotExtend->CarryAttributes ? entry.BotExtend->CarryAttributes
                 : own                                               ? own->CarryAttributes
                                                                     : nullptr;
    for (auto& load : orEmpty(cargo))
        for (auto& rider : orEmpty(load->BotStatConfig))
            if (rider->StatId == kind || (depth < 4 && carries(*rider, kind, config, depth + 1))) return true;
    return false;
}

// Every entry of the configuration, with a battle that it suits. Supporters and kinds that no round sends
// suit the first.
std::vector<NamedBattle> entries(const std::vector<NamedBattle>& battles, const GameConfig& config) {
    std::vector<NamedBattle> found;
    auto add = [&](NamedBattle battle, const List<Ref<BotSpawnConfig>>& list) {
        for (auto& entry : orEmpty(list)) {
            // The battle is this call's own copy, so the same one can be refilled for each entry
            // and copied into the list.
            battle.entry = entry;
            found.push_back(battle);
        }
    };
    for (auto& battle : battles)
        if (battle.mode == ModeType::Dunecrest || battle.mode == ModeType::BossDunecrest ||
            battle.mode == ModeType::RankDunecrestSolo)
            for (auto& round : orEmpty(battle.mission->FightConfig->FightLevels[battle.place]->FightRounds))
                add(battle, round->BotStatConfig);
    for (auto& supporter : orEmpty(config.Supporters))
        for (auto& step : orEmpty(supporter->UpgradeInfos))
            if (step->SupporterAttribute) add(battles.front(), step->SupporterAttribute->BotStatConfig);
    return found;
}

// The unit comes as the configuration first sends it: by itself, else aboard another.
NamedBattle aloneOrCarried(int kind, const std::vector<NamedBattle>& sent, NamedBattle first,
                           const GameConfig& config) {
    for (auto& battle : sent)
        if (battle.entry->StatId == kind) return battle;
    for (auto& battle : sent)
        if (carries(*battle.entry, kind, config)) return battle;
    // None of the collected entries has the unit, even as cargo, so each kind is tried as its
    // carrier in the first battle. The parameter is a copy and may be overwritten.
    for (auto& carrier : config.BotStats)
        if (first.entry = entryOf(carrier->Id); carries(*first.entry, kind, config)) return first;
    first.entry = entryOf(kind);
    return first;
}

// The models that an entry, or what it carries, has in place of those of their kinds.
void findVariants(const BotSpawnConfig& entry, const GameConfig& config, std::vector<Text>& models,
                  int depth = 0) {
    auto& extend = entry.BotExtend;
    if (extend && !extend->Model.isEmpty()) models.push_back(extend->Model);
    auto kind =
        extend && extend->CarryAttributes ? extend : find(config.BotStats, &EnemyStats::Id, entry.StatId);
    // The model was recorded before this check, so riders at the deepest level still count, and
    // cargo that goes in a circle ends here.
    if (!kind || depth == 4) return;
    for (auto& load : orEmpty(kind->CarryAttributes))
        for (auto& rider : orEmpty(load->BotStatConfig)) findVariants(*rider, config, models, depth + 1);
}

Ref<BotSpawnConfig> oneAtOnce(const Ref<BotSpawnConfig>& entry) {
    using E = BotSpawnConfig;
    // The entry belongs to the configuration, so only a copy may be changed.
    auto one = deepCopy(entry);
    // Taking the minimum keeps the sort of unit: a BossCount of 3 becomes 1, while counts of 0
    // stay 0.
    for (auto amount :
         {&E::WeightCount, &E::BossCount, &E::SubBossCount, &E::BigBossCount, &E::OccultBossCount,
          &E::AssassinBossCount, &E::SpecialBossCount, &E::UncannyBossCount, &E::FriendCount})
        (*one).*amount = std::min((*one).*amount, 1);
    one->IdleCount = one->NeedPoint = 0;
    one->ActiveAfterDie = -1;
    if (!one->BotExtend) one->BotExtend = make<EnemyStats>();
    one->BotExtend->TimeSpawn = -1;
    return one;
}

Ref<FightRoundConfig> roundOf(const Ref<BotSpawnConfig>& entry, const GameConfig& config) {
    auto round = make<FightRoundConfig>();
    round->BotLimit = 20;
    round->BotStatConfig = {oneAtOnce(entry)};
    fillQuota(*round, config.BotStats);
    if (round->BotKilled.isEmpty()) {  // it gives no kill
        round->BotStatConfig.add(oneAtOnce(entryOf(Rifleman)));
        // BotKilled goes back to null before the quota is filled again, now with both entries in
        // the round.
        round->BotKilled = nullptr;
        fillQuota(*round, config.BotStats);
    }
    return round;
}

}

// The mission's list goes before the level's, and the result is empty rather than null when both
// are missing.
static List<int> recommended(const List<int>& ofMission, const List<int>& ofLevel) {
    return orEmpty(count(ofMission) ? ofMission : ofLevel);
}

List<int> NamedBattle::weaponsRecommended() const {
    return recommended(mission->WeaponRequires, mission->FightConfig->FightLevels[place]->WeaponRequires);
}

List<int> NamedBattle::turretsRecommended() const {
    return recommended(mission->TurretRequires, mission->FightConfig->FightLevels[place]->TurretRequires);
}

int NamedBattle::region() const { return mission->FightConfig->Score; }

Ref<FightLevelConfig> NamedBattle::level(const GameConfig& config) const {
    // Changing the copy leaves the configured level as it is. An entry replaces all its rounds by
    // one.
    auto copy = deepCopy(mission->FightConfig->FightLevels[place]);
    if (entry) copy->FightRounds = {roundOf(entry, config)};
    return copy;
}

std::vector<NamedBattle> NamedBattle::all(const GameConfig& config) {
    auto battles = missions(config);
    // Collected before units are added, and made of copies, so the growth of battles below does
    // not disturb it.
    const auto sent = entries(battles, config);
    std::set<std::string> taken;
    for (auto& kind : config.BotStats) {
        auto battle = aloneOrCarried(kind->Id, sent, battles.front(), config);
        battle.name = "unit-" + (kind->Model.isEmpty() ? "Bot_Taliban" : kind->Model.str());
        // A second kind with the same model gets its id behind the name: unit-X, then unit-X-17.
        if (!taken.insert(battle.name).second) battle.name += "-" + std::to_string(kind->Id);
        battles.push_back(std::move(battle));
    }
    // The kinds have claimed their names by now, so a variant is listed only for a model whose
    // name is still free, with the first entry that has it.
    for (auto battle : sent) {
        std::vector<Text> models;
        findVariants(*battle.entry, config, models);
        for (auto& model : models)
            if (taken.insert(battle.name = "unit-" + model.str()).second) battles.push_back(battle);
    }
    return battles;
}

// Only unit names need the full list, which searches the entries and their cargo; for other names
// the missions are enough. A name that fits nothing throws.
NamedBattle NamedBattle::called(std::string_view name, const GameConfig& config) {
    for (auto& battle : name.starts_with("unit-") ? all(config) : missions(config))
        if (battle.name == name) return battle;
    throw Fault("there is no battle \"" + std::string(name) + "\" (drill list names them)");
}

}
