/*
 * Works out what a mission has earned. GetStar gives the number of stars and the indices of the
 * goals met, and ScaleOf turns that number, with the player's earlier best, into a reward factor.
 * The reward getters read the level's config, where rePlay decides between the ordinary list and
 * the one for replays.
 */
#include "battle/session/GameClient.h"
#include "battle/score/PlayerStats.h"
#include "battle/score/UIBattleMedalManager.h"
#include "config/model/Dunecrest.h"
#include "config/model/Missions.h"
#include "config/model/Rewards.h"
#include "config/rules/Find.h"
#include "config/rules/Stars.h"
#include "state/Config.h"
#include "state/ExtendedPlayerData.h"
#include "state/queries/Battle.h"

namespace game {

// The book of scores learns which mission it is about.
void GameClient::OpenBook(int score, bool isPlainMission) {
    if (auto medals = UIBattleMedalManager::Instance(); medals && !player().IsTutorialMode())
        medals->SetDunecrestId(isPlainMission ? GetDunecrestId() : score, score);
}

// ---- stars

std::pair<int, List<int>> GameClient::GetStar() {
    if (!player().PvEWin) return {0, List<int>::empty()};
    // These modes have no goals of their own to check here, so a win brings all three stars.
    if (player().IsDunecrestRankMode() || player().IsDunecrestBossMode() ||
        player().IsDunecrestTryWeaponMode() || player().IsTutorialMode())
        return {3, {0, 1, 2}};
    auto earned = List<int>::empty();
    // The win itself is goal 0. The other two are judged apart, so a slow win that meets the third
    // goal gives 2 stars with goals 0 and 2.
    earned.add(0);
    if (myFightConfig) {
        if (!Config::PlayerStats) Config::PlayerStats = make<PlayerStats>();
        int timePlayed = Config::PlayerStats->GetTimePlayed();
        if (timePlayed <= GetTimeStar()) earned.add(1);
        if (EarnedThirdStar(timePlayed)) earned.add(2);
    }
    return {earned.size(), earned};
}

// Relies on GetStar having checked myFightConfig and created Config::PlayerStats.
bool GameClient::EarnedThirdStar(int timePlayed) {
    switch (thirdStarOf(*myFightConfig)) {
    case ThirdStar::Kills:
        return SocketI_GetMissionBotKilled->Call();
    case ThirdStar::Time:
        return timePlayed <= GetTimeStar2();
    case ThirdStar::Medals:
        return Config::PlayerStats->PassAchievemntStar(GetAchievementType(), GetAchievementAmount());
    case ThirdStar::NoRespawn:
        return player().AmountReSpawn == 0;
    }
}

float GameClient::GetScaleWithStar() { return ScaleOf(GetStar().first, player().CurrentDunecrestStar); }

float GameClient::ScaleOf(int stars, int best) const {
    enum Scale { Star1 = 1, Star2, Star3, Star0, Win, Lose, StarIncrease };  // Star1 is the best
    using ConfigDataHelper::GetStarConfig;
    // Works because the star entries are consecutive: 3 stars read entry 1, none reads entry 4.
    if (!rePlay) return GetStarConfig(Star0 - stars);
    if (stars == 0) return GetStarConfig(Lose);
    // Pays for each star gained: going from 1 to 3 gives twice the StarIncrease factor.
    if (stars > best) return GetStarConfig(StarIncrease) * float(stars - best);
    return GetStarConfig(stars == best ? Win : Star0);
}

// ---- rewards

static int firstReward(const Ref<FightLevelConfig>& level, bool isWonAgain, RewardType type) {
    if (!level) return 0;
    // An empty replay list falls back to the ordinary rewards.
    auto rewards = isWonAgain && count(level->RePlayRewards) ? level->RePlayRewards : level->Rewards;
    auto reward = find(rewards, &RewardItem::RewardType, type);
    return reward ? reward->QuantityMin : 0;
}

int GameClient::GetDunecrestExpRewardByScore() const {
    return player().PvEWin ? firstReward(myFightConfig, rePlay, RewardType::Exp) : 0;
}
int GameClient::GetDunecrestCashRewardByScore() const {
    // Unlike experience, cash is also read after a loss, and then from the ordinary list even in a
    // replay.
    return firstReward(myFightConfig, player().PvEWin && rePlay, RewardType::Currency);
}
List<Ref<RewardItem>> GameClient::GetListRewards() const {
    return rePlay && myFightConfig->RePlayRewards ? myFightConfig->RePlayRewards : myFightConfig->Rewards;
}

}
