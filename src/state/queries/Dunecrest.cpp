/*
 * Finds defence missions and what depends on them: names, rewards, quit time and ids. Ordinary,
 * rank, boss, trial and tutorial missions lie in separate lists, and one shared search goes
 * through whichever list a getter hands it. Rewards and quit time consult the ordinary list alone.
 * The id is built from the player's current score and mode and from the shared myLevel, so these
 * must be set first.
 */
#include "state/queries/Dunecrest.h"
#include "config/model/Dunecrest.h"
#include "config/model/GameConfig.h"
#include "config/model/Missions.h"
#include "config/model/Modes.h"
#include "config/model/Rewards.h"
#include "config/rules/Find.h"
#include "state/ExtendedPlayerData.h"
#include "state/queries/Modes.h"
#include "state/queries/Search.h"
#include "text/Casing.h"
#include "text/Phrase.h"

namespace game::ConfigDataHelper {

Missions GetDunecrestConfig() { return follow(GetPVEConfig(), &PVEConfig::DunecrestConfigs); }
Missions GetRankDunecrestConfig() { return follow(GetPVEConfig(), &PVEConfig::RankDunecrestConfigs); }
Missions GetBossDunecrestConfig() { return follow(GetPVEConfig(), &PVEConfig::BossDunecrestConfigs); }

// Returns the first mission whose member equals the value, so of two with the same score the later
// is never found. Null stands both for no match and, through orElse, for a search that raised.
template <class T>
static Ref<ModeDunecrestConfig> missionWith(const Missions& missions, T FightConfig::* member,
                                            const T& value) {
    return orElse(Ref<ModeDunecrestConfig>(), [&]() -> Ref<ModeDunecrestConfig> {
        for (auto& mission : missions)
            if ((*mission->FightConfig).*member == value) return mission;
        return nullptr;
    });
}
Ref<ModeDunecrestConfig> GetDunecrestConfigByScore(int score) {
    return missionWith(GetDunecrestConfig(), &FightConfig::Score, score);
}
Ref<ModeDunecrestConfig> GetDunecrestRankConfigByScore(int score) {
    return missionWith(GetRankDunecrestConfig(), &FightConfig::Score, score);
}
Ref<ModeDunecrestConfig> GetDunecrestBossConfigByScore(int score) {
    return missionWith(GetBossDunecrestConfig(), &FightConfig::Score, score);
}
Ref<ModeDunecrestConfig> GetDunecrestTryWeaponConfigByScore(int score) {
    return missionWith(follow(GetPVEConfig(), &PVEConfig::WeaponDunecrestConfigs), &FightConfig::Score,
                       score);
}
// These missions come from the tutorial's configuration, not from PVEConfig like the others.
Ref<ModeDunecrestConfig> GetTutDunecrestConfigByScore(int score) {
    return missionWith(follow(GetTutorialConfig(), &TutorialConfig::DunecrestConfigs), &FightConfig::Score,
                       score);
}
Ref<ModeDunecrestConfig> GetDunecrestRankConfigByMap(const Text& map) {
    return missionWith(GetRankDunecrestConfig(), &FightConfig::MapName, map);
}

// Pays nothing unless PvEWin is set, so the outcome must be recorded before this is asked. The
// amount is QuantityMin of the reward found.
static int rewardOf(int score, RewardType kind) {
    if (!player().PvEWin) return 0;
    auto reward = find(follow(GetDunecrestConfigByScore(score), &ModeDunecrestConfig::Rewards),
                       &RewardItem::RewardType, kind);
    return reward ? reward->QuantityMin : 0;
}
int GetDunecrestCashRewardByScore(int score) { return rewardOf(score, RewardType::Currency); }
int GetDunecrestExpRewardByScore(int score) { return rewardOf(score, RewardType::Exp); }

static Text nameOf(const Ref<ModeDunecrestConfig>& mission, int score) {
    auto term = follow(mission, &ModeDunecrestConfig::FightConfig, &FightConfig::Name);
    Text name = term ? translate(term) : nullptr;
    // The fallback shows the score as it is: 7 without a translated name gives "DUNECREST 7".
    return name ? toUpper(name) : "DUNECREST " + std::to_string(score);
}
Text GetDunecrestNameByScore(int score) { return nameOf(GetDunecrestConfigByScore(score), score); }
Text GetDunecrestRankNameByScore(int score) { return nameOf(GetDunecrestRankConfigByScore(score), score); }
Text GetRankDunecrestNameByScore(int score) {
    // Scores start at 0 and the translation keys at 1, so score 0 asks for "DC_shared_name_rank1".
    return translate("DC_shared_name_rank" + std::to_string(score + 1));
}

int QuitTime() {
    constexpr int TimeEndGame = 30;
    auto mission = GetDunecrestConfigByScore(player().CurrentDunecrestScore);
    // A QuitTime of 0 means that none is set and gives the default, so a mission cannot ask for
    // zero.
    return mission && mission->FightConfig->QuitTime != 0 ? mission->FightConfig->QuitTime : TimeEndGame;
}

Ref<RespawnConfig> GetDunecrestReSpawnConfig() {
    return follow(GetPVEConfig(), &PVEConfig::DunecrestReSpawnConfig);
}
Ref<DunecrestRoleConfig> GetDunecrestRoleConfig() { return follow(data, &GameConfig::DunecrestRoleConfig); }

// Shared and writable; changing it changes the id of every mission that is not a boss's, and with
// it the medal rewards looked up by that id.
int myLevel = 0;

int GetDunecrestId() {
    int score = player().CurrentDunecrestScore;
    // Score 12 with myLevel 0 gives 121, and a boss score of 2 gives 3000. Ordinary ids stay
    // distinct for myLevel 0 to 9; at 10, score 12 would give 131, the id of score 13 at level 0.
    return player().IsDunecrestBossMode() ? (score + 1) * 1000 : score * 10 + myLevel + 1;
}

}
