/*
 * Judges a battle on the selected level: the stars earned, the scale that follows from them, and
 * the experience and cash paid. GetStar gives the number of stars, which GetScaleWithStar then
 * weighs against the player's earlier best. The reward functions go by the replay flag, not by
 * stars. The level must be selected and the win flag set before the stars are asked for. The last
 * part lists the maps open to the player and picks one.
 */
#include "battle/session/GameClient.h"
#include "battle/score/PlayerStats.h"
#include "config/model/Dunecrest.h"
#include "config/model/Missions.h"
#include "config/model/Modes.h"
#include "config/model/Rewards.h"
#include "config/rules/Find.h"
#include "config/rules/Stars.h"
#include "framework/util/TMK_Helper.h"
#include "state/Config.h"
#include "state/ExtendedPlayerData.h"
#include "state/queries/Battle.h"
#include "state/queries/Maps.h"
#include "state/queries/Modes.h"

namespace game {

// ---- stars

std::pair<int, List<int>> GameClient::GetStar() {
    auto& player = *Config::PlayerData;
    if (!player.PvEWin) return {0, List<int>::empty()};
    // In these modes a win gives all three stars at once; neither the level nor the time is looked
    // at.
    if (player.IsDunecrestRankMode() || player.IsDunecrestBossMode() || player.IsDunecrestTryWeaponMode() ||
        player.IsTutorialMode())
        return {3, {0, 1, 2}};
    auto earned = List<int>::empty();
    // Star 0 is the win itself. The list holds indexes, not a count: a win that misses the time
    // but meets the third condition returns {2, {0, 2}}.
    earned.add(0);
    if (myFightConfig) {
        // Must exist before the calls below: both the time and the medals are read from it.
        if (!Config::PlayerStats) Config::PlayerStats = make<PlayerStats>();
        int timePlayed = Config::PlayerStats->GetTimePlayed();
        if (timePlayed <= GetTimeStar()) earned.add(1);
        if (EarnedThirdStar(timePlayed)) earned.add(2);
    }
    return {earned.size(), earned};
}

bool GameClient::EarnedThirdStar(int timePlayed) {
    switch (thirdStarOf(*myFightConfig)) {
    case ThirdStar::Kills:
        return SocketI_GetMissionBotKilled->Call();
    case ThirdStar::Time:
        return timePlayed <= GetTimeStar2();
    case ThirdStar::Medals:
        return Config::PlayerStats->PassAchievemntStar(GetAchievementType(), GetAchievementAmount());
    case ThirdStar::NoRespawn:
        return Config::PlayerData->AmountReSpawn == 0;
    }
}

float GameClient::GetScaleWithStar() {
    // The numbers are the arguments of GetStarConfig, so their order matters: Star0 is 4, Win 5,
    // Lose 6 and StarIncrease 7.
    enum Scale { Star1 = 1, Star2, Star3, Star0, Win, Lose, StarIncrease };  // Star1 is the best
    using ConfigDataHelper::GetStarConfig;
    int stars = GetStar().first, best = Config::PlayerData->CurrentDunecrestStar;
    // A first pass with 3 stars reads entry 4 - 3 = 1, with 1 star entry 3, and with none entry 4,
    // which is Star0.
    if (!rePlay) return GetStarConfig(Star0 - stars);
    if (stars == 0) return GetStarConfig(Lose);
    // Better than before pays for each new star: going from 1 to 3 counts StarIncrease twice. An
    // equal result reads Win, a poorer one Star0.
    if (stars > best) return GetStarConfig(StarIncrease) * float(stars - best);
    return GetStarConfig(stars == best ? Win : Star0);
}

// ---- rewards

static int firstReward(const Ref<FightLevelConfig>& level, bool isWonAgain, RewardType type) {
    if (!level) return 0;
    // A replay without rewards of its own falls back to the list of the first pass.
    auto rewards = isWonAgain && count(level->RePlayRewards) ? level->RePlayRewards : level->Rewards;
    auto reward = find(rewards, &RewardItem::RewardType, type);
    return reward ? reward->QuantityMin : 0;
}

int GameClient::GetDunecrestExpRewardByScore() const {
    return Config::PlayerData->PvEWin ? firstReward(myFightConfig, rePlay, RewardType::Exp) : 0;
}
int GameClient::GetDunecrestCashRewardByScore() const {
    // Unlike experience, cash is paid after a defeat too, and then from the first-pass list even
    // on a replay.
    return firstReward(myFightConfig, Config::PlayerData->PvEWin && rePlay, RewardType::Currency);
}
List<Ref<RewardItem>> GameClient::GetListRewards() const {
    return rePlay && myFightConfig->RePlayRewards ? myFightConfig->RePlayRewards : myFightConfig->Rewards;
}

// ---- maps of the mode between players

static Ref<ModeConfig> rankedMode() {
    return ConfigDataHelper::GetModeConfigWithType(Config::PlayerData->PvPModeType);
}

bool GameClient::CheckLevelLock(int levelUnlock) { return Config::PlayerData->AccountLevel >= levelUnlock; }

List<Text> GameClient::GetMaps() {
    auto maps = List<Text>::empty();
    auto mode = rankedMode();
    if (!mode || !mode->MaxLevel) return maps;
    for (auto& [name, cap] : mode->MaxLevel) {
        auto map = ConfigDataHelper::GetMapConfig(name);
        // The cap is the first account level that is too high: with a cap of 10, level 9 still
        // gets the map and level 10 does not.
        if (Config::PlayerData->AccountLevel < cap && map && map->Enable && CheckLevelLock(map->LevelRequire))
            maps.add(name);
    }
    return maps;
}

Text GameClient::GetPVPRandomMap() {
    auto maps = GetMaps();
    if (maps.isEmpty()) return "scene_Dunecrest1";
    auto mode = rankedMode();
    // The mode needs no null check, since GetMaps returns an empty list without one.
    if (mode->DefaultMap != "scene_Random" && maps.contains(mode->DefaultMap)) return mode->DefaultMap;
    for (auto& map : orEmpty(mode->DefaultMaps))
        if (maps.contains(map)) return map;
    return TMK_Helper::PickRandom(maps);
}

bool GameClient::PassMap() {
    return orElse(true, [] { return GetMaps().contains(Config::PlayerData->PvpMapName); });
}

}
