/*
 * Supplies enemy statistics and checks mission data against them. For overrides, the mode picks a
 * table, the bot's index picks an entry and the mission picks its values; these are paired with
 * member names and written into new statistics through the reflection table. For the check, each
 * round's spawn list is expanded into kills by enemy type, carried troops included, and compared
 * with the kills the round asks for. That result is only logged.
 */
#include "state/queries/Bots.h"
#include "config/model/Bots.h"
#include "config/model/Common.h"
#include "config/model/Damage.h"
#include "config/model/Dunecrest.h"
#include "config/model/EnemyStats.h"
#include "config/model/GameConfig.h"
#include "config/model/Missions.h"
#include "config/rules/Find.h"
#include "engine/Log.h"
#include "state/ExtendedPlayerData.h"
#include "state/queries/Search.h"
#include "text/Format.h"
#include <cmath>

namespace game::ConfigDataHelper {

List<Ref<EnemyStats>> GetBotStats() { return follow(data, &GameConfig::BotStats); }
// The index is static and outlives the call, so the current list is handed to it each time.
Ref<EnemyStats> GetBotStatById(int id) {
    static IdIndex<EnemyStats> index(&EnemyStats::Id);
    return index.find(GetBotStats(), id);
}
Ref<BotConfig> GetBotConfig() { return follow(data, &GameConfig::BotConfig); }
List<Ref<AIConfig>> GetAIConfigs() { return follow(data, &GameConfig::AIConfigs); }
Ref<AIConfig> GetAIConfigById(int id) { return find(GetAIConfigs(), &AIConfig::ID, id); }

// ---- overrides

static Ref<DictionaryWrapper> overridesOf(int index) {
    // The first mode that matches wins, so the order matters if more than one test holds: rank
    // comes before tutorial, trial weapon and boss. The last table serves every other mode.
    auto table = player().IsDunecrestRankMode()        ? &BotArrayConfig::BotLevelRank
                 : player().IsTutorialMode()           ? &BotArrayConfig::BotLevelTut
                 : player().IsDunecrestTryWeaponMode() ? &BotArrayConfig::BotLevelWeapon
                 : player().IsDunecrestBossMode()      ? &BotArrayConfig::BotLevelBoss
                                                       : &BotArrayConfig::BotLevel;
    return at(follow(data, &GameConfig::BotArrayConfig, table), index);
}
List<float> GetBotLevel(int index, int mission) {
    auto values = follow(overridesOf(index), &DictionaryWrapper::Dictionary);
    return values ? values.get(mission) : nullptr;
}
Text GetBotModel(int index, int mission) {
    auto models = follow(overridesOf(index), &DictionaryWrapper::Models);
    return models ? models.get(mission) : nullptr;
}
// The names do not depend on mode or mission, so a bot's values must keep the same order in all
// the override tables.
List<Text> GetDataName(int index) {
    auto names = follow(data, &GameConfig::BotArrayConfig, &BotArrayConfig::DataName);
    return follow(at(names, index), &ListStringWrapper::List);
}

// Rounds before checking the range: 2.5 becomes 2 and 3.5 becomes 4 in the default rounding mode,
// and 255.4 still fits a byte as 255.
static int wholeNumber(float value, int least, int most) {
    double rounded = std::nearbyint(double(value));  // halves to even
    // Written as a negation so that NaN, for which both comparisons are false, is refused as well.
    if (!(rounded >= least && rounded <= most)) throw Fault(std::to_string(value) + " is out of range");
    return int(rounded);
}

// Writes straight into the object at the member's offset. The member must come from the table of
// EnemyStats, and its kind must match the real field, since the kind decides the type that is
// written.
static void set(EnemyStats& stats, const Member& member, float value) {
    char* place = reinterpret_cast<char*>(&stats) + member.offset;
    switch (member.type->kind) {
    case Kind::Int32:
        *reinterpret_cast<int32_t*>(place) = wholeNumber(value, INT32_MIN, INT32_MAX);
        break;
    case Kind::UInt8:
        *reinterpret_cast<uint8_t*>(place) = uint8_t(wholeNumber(value, 0, 255));
        break;
    case Kind::Bool:
        *reinterpret_cast<bool*>(place) = value != 0;
        break;
    case Kind::Float:
        *reinterpret_cast<float*>(place) = value;
        break;
    case Kind::Text:
        *reinterpret_cast<Text*>(place) = ToText(value);
        break;
    default:
        // Other kinds cannot be made from a float; the Fault makes the caller drop the whole set.
        throw Fault(std::string(member.name) + " is no number");
    }
}

Ref<EnemyStats> GetBotStatFromBotArrayConfig(int id, int mission) {
    // An override of 0 means that nothing is overridden; this number stands for 0.
    constexpr float Zero = -100;
    // Ids start at 1 and the tables at 0, so bot 1 reads entry 0.
    auto values = GetBotLevel(id - 1, mission);
    auto names = GetDataName(id - 1);
    if (!count(values) || !count(names)) return nullptr;
    // Starts from a new object, not from the bot's entry in GetBotStats, so members that are not
    // named keep the defaults of EnemyStats.
    auto stats = make<EnemyStats>();
    try {
        // Pairs by position and stops at the shorter list: three names with two values set two
        // members. A name that EnemyStats does not have is skipped without a message.
        for (int i = 0; i < std::min(names.size(), values.size()); ++i)
            if (auto* member = EnemyStats::table.find(names[i].view()))
                set(*stats, *member, values[i] == 0 ? Zero : values[i]);
    } catch (const Fault& failure) {
        Log::error(std::string("GetBotStatFromBotArrayConfig ") + failure.what());
        // One value that cannot be stored discards the whole result, so callers never get
        // half-filled statistics.
        return nullptr;
    }
    // The model comes from its own table and is applied last, so it overrides a Model set through
    // the names.
    if (auto model = GetBotModel(id - 1, mission); model && !model.isEmpty()) stats->Model = model;
    return stats;
}

// ---- kills of a spawn list

namespace {

// Gathers the kills of one spawn list over several calls of the public add, which starts a
// recursion through carried troops.
class KillCount {
public:
    Map<int, int> kills = Map<int, int>::empty();

    void add(const Ref<BotSpawnConfig>& bot, int index) {
        // Kept for the whole recursion, so that messages from deeper levels still name the entry
        // of the spawn list where they began.
        place_ = "Lỗi bot index " + std::to_string(index) + " CarryAttributes index ";  // mistake at
        add(bot, 1, 0);
    }

private:
    static constexpr int Deepest = 2;  // troops of carried troops

    // `times` is how often the carrier itself appears. A bot with WeightCount 3 counts 3 times; if
    // it carries Amount 2 of a troop with WeightCount 1, that troop counts 3 * 2 * 1 = 6 times.
    void add(const Ref<BotSpawnConfig>& bot, int times, int depth) {
        times *= bot->WeightCount;
        // Kills are grouped by type, so bots with different ids can add to one number. A bot
        // without statistics is not counted, but what it carries still is.
        if (auto stats = GetBotStatById(bot->StatId)) kills.set(stats->Type, kills.get(stats->Type) + times);
        auto carried = follow(bot->BotExtend, &EnemyStats::CarryAttributes);
        // Depths 0, 1 and 2 are counted and nothing below them, which also ends the recursion if
        // troops carry each other in a circle.
        if (!carried || depth == Deepest) return;
        for (int i = 0; i < carried.size(); ++i) {
            auto troops = follow(carried[i], &CarryAttribute::BotStatConfig);
            if (!troops) {
                std::string whose = depth == 0 ? "BotId " + std::to_string(bot->StatId) + "  " : "";
                Log::error(whose + place_ + std::to_string(i));
                continue;
            }
            for (auto& troop : troops)
                if (troop)
                    add(troop, times * carried[i]->Amount, depth + 1);
                else
                    Log::error(place_ + std::to_string(i));
        }
    }

    std::string place_;
};

}

Map<int, int> BotKilledByBotStatConfig(const List<Ref<BotSpawnConfig>>& spawned) {
    KillCount count;
    for (int i = 0; i < spawned.size(); ++i) {
        // Caught per entry, so one broken bot does not stop the rest. What it had added before the
        // failure stays in the sum.
        try {
            count.add(spawned[i], i);
        } catch (const Fault& failure) {
            Log::error(std::string("loi gi vay ") + failure.what());
        }
    }
    return count.kills;
}

// Only an exact match passes. With 5 asked and 8 spawned the line says FAIL and that the number is
// too small (NHỎ); with 8 asked and 5 spawned, too large (LỚN).
static std::string compare(int kind, int asked, const Map<int, int>& spawned) {
    auto text = [](int number) { return std::to_string(number); };
    if (!spawned.has(kind))
        return "BotKilled -> FAIL NO KEY " + text(kind) + ". ==> KHÔNG CÓ KEY TRONG ROUND GD CHECK LẠI";
    int there = spawned[kind];
    if (there == asked) return "BotKilled -> PASS key " + text(kind) + " value " + text(asked);
    return "BotKilled -> FAIL key " + text(kind) + " value1: " + text(asked) + ", value2: " + text(there) +
           ". ==> SỐ CẦN GIẾT " + (asked < there ? "NHỎ" : "LỚN") + " HƠN SỐ CÓ TRONG ROUND";
}

void CheckEnemy(const List<Ref<ModeDunecrestConfig>>& missions) {
    if (!missions) return;
    for (int mission = 0; mission < missions.size(); ++mission) {
        Log::info("==================");
        auto levels = follow(missions[mission], &ModeDunecrestConfig::FightConfig, &FightConfig::FightLevels);
        if (!count(levels)) continue;
        Log::info("START DUNECREST " + std::to_string(mission));
        for (int node = 0; node < levels.size(); ++node) CheckEnemy(levels[node], node, mission);
    }
}

// The mission number is unused here; the log shows it only through the heading that the caller
// writes first.
void CheckEnemy(const Ref<FightLevelConfig>& level, int node, int) {
    auto rounds = follow(level, &FightLevelConfig::FightRounds);
    if (!rounds) return;
    Log::info(" ====> START NODE " + std::to_string(node));
    for (int i = 0; i < rounds.size(); ++i) {
        Log::info(" ====> START ROUND " + std::to_string(i));
        auto spawned = BotKilledByBotStatConfig(rounds[i]->BotStatConfig);
        // Goes through the kinds that are asked for, so a kind that is spawned but not asked for
        // is not reported.
        for (auto& [kind, asked] : rounds[i]->BotKilled) Log::info(compare(kind, asked, spawned));
    }
}

}
