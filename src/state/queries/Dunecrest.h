#pragma once
#include "state/ConfigDataHelper.h"

namespace game {

struct DunecrestRoleConfig;
struct ModeDunecrestConfig;
struct RespawnConfig;

// The missions of the defence mode, a list for each of its variants. A mission's score is its number.
// Look-ups want it exactly, and a mission without a fight hides those behind it. Null when there is none.
namespace ConfigDataHelper {

using Missions = List<Ref<ModeDunecrestConfig>>;
Missions GetDunecrestConfig();
Missions GetRankDunecrestConfig();
Missions GetBossDunecrestConfig();
Ref<ModeDunecrestConfig> GetDunecrestConfigByScore(int score);
Ref<ModeDunecrestConfig> GetDunecrestRankConfigByScore(int score);
Ref<ModeDunecrestConfig> GetDunecrestBossConfigByScore(int score);
Ref<ModeDunecrestConfig> GetDunecrestTryWeaponConfigByScore(int score);
Ref<ModeDunecrestConfig> GetTutDunecrestConfigByScore(int score);
Ref<ModeDunecrestConfig> GetDunecrestRankConfigByMap(const Text& map);

extern int myLevel;    // of its mission that is chosen or in play, counted from 0
int GetDunecrestId();  // the key of its stars and rewards

// Names for players.
Text GetDunecrestNameByScore(int score);
Text GetDunecrestRankNameByScore(int score);  // of a ranked mission
Text GetRankDunecrestNameByScore(int score);  // of a rank

// Seconds within which the mission in play can be left without a result.
int QuitTime();
Ref<RespawnConfig> GetDunecrestReSpawnConfig();

// ---- not used by the game
// What a mission grants; 0 unless the battle was won.
int GetDunecrestCashRewardByScore(int score);
int GetDunecrestExpRewardByScore(int score);
Ref<DunecrestRoleConfig> GetDunecrestRoleConfig();

}

}
