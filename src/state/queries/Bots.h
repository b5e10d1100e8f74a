#pragma once
#include "state/ConfigDataHelper.h"

namespace game {

struct AIConfig;
struct BotConfig;
struct BotSpawnConfig;
struct EnemyStats;
struct FightLevelConfig;
struct ModeDunecrestConfig;

// Enemies, and the values that override their statistics from mission to mission.
namespace ConfigDataHelper {

List<Ref<EnemyStats>> GetBotStats();
Ref<EnemyStats> GetBotStatById(int id);  // null when there is none
Ref<BotConfig> GetBotConfig();

// ---- overrides, in the tables of the mode that is played. A bot's index is its id minus 1. Null when there
// is nothing to override.
List<float> GetBotLevel(int index, int mission);
Text GetBotModel(int index, int mission);
// The names of the members of EnemyStats that the values of a bot set.
List<Text> GetDataName(int index);
Ref<EnemyStats> GetBotStatFromBotArrayConfig(int id, int mission);

// ---- not used by the game
// How many kills of each kind of enemy the spawn list gives, those of carried troops and of the troops that
// these carry included.
Map<int, int> BotKilledByBotStatConfig(const List<Ref<BotSpawnConfig>>& spawned);
List<Ref<AIConfig>> GetAIConfigs();
Ref<AIConfig> GetAIConfigById(int id);
// For people who write missions: logs whether each round spawns what it asks to be killed.
void CheckEnemy(const List<Ref<ModeDunecrestConfig>>& missions);
void CheckEnemy(const Ref<FightLevelConfig>& level, int node, int mission);

}

}
