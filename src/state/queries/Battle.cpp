/*
 * Answers questions about battle rules, hit scaling and medal rewards from the loaded
 * configuration. Many answers depend on the player's present state: the mode selects between
 * tables, and the account level or the respawn count selects a price. Medal rewards take two
 * steps, first the row of the grade and then the key of the mission in play. So the mode and the
 * current score must be set before these are asked.
 */
#include "state/queries/Battle.h"
#include "config/model/Battle.h"
#include "config/model/Damage.h"
#include "config/model/GameConfig.h"
#include "config/model/Modes.h"
#include "config/model/Rewards.h"
#include "config/model/Thresholds.h"
#include "config/rules/Prices.h"
#include "engine/Log.h"
#include "state/ExtendedPlayerData.h"
#include "state/queries/Dunecrest.h"
#include "state/queries/Search.h"

namespace game::ConfigDataHelper {

Ref<BattleConfig> GetBattleConfig() { return follow(data, &GameConfig::BattleConfig); }
Ref<EloConfig> GetEloConfig() { return follow(data, &GameConfig::EloConfig); }
Ref<FinderConfig> GetFinderConfig() { return follow(GetBattleConfig(), &BattleConfig::FinderConfig); }
Ref<MoreTimeConfig> GetMoreTimeConfig() {
    return follow(GetBattleConfig(), &BattleConfig::PVEConfig, &PVEConfig::MoreTimeConfig);
}
Ref<FarmerConfig> GetFarmerConfig() { return follow(data, &GameConfig::FarmerConfig); }
List<Ref<TownConfig>> GetTownConfigs() { return follow(data, &GameConfig::TownConfigs); }

Ref<BalanceConfig> GetBalanceConfig() { return follow(GetBattleConfig(), &BattleConfig::BalanceConfig); }
// The mode is read at the moment of the call, so a list fetched before a change of mode belongs to
// the old one.
List<Ref<PackageDropConfig>> GetPackageDropConfig() {
    return follow(GetBalanceConfig(), player().IsPVEMode() ? &BalanceConfig::PvE : &BalanceConfig::PvP);
}
List<Ref<PackageDropConfig>> GetPackageSupportConfig() {
    if (player().IsPVEMode()) return nullptr;
    return follow(GetBalanceConfig(), &BalanceConfig::Supports);
}

// Numbers count from 1 and follow this table, not the names: 1 gives Star1, but 4 gives Star0 and
// 7 gives StarIncrease. Reordering the table changes what callers get.
float GetStarConfig(int number) {
    static constexpr float StarConfig::* scales[] = {
        &StarConfig::Star1, &StarConfig::Star2, &StarConfig::Star3,       &StarConfig::Star0,
        &StarConfig::Win,   &StarConfig::Lose,  &StarConfig::StarIncrease};
    auto config = follow(GetBattleConfig(), &BattleConfig::StarConfig);
    // Numbers outside the table and a missing configuration give 0, which as a scale wipes out the
    // reward.
    return config && number >= 1 && number <= int(std::size(scales)) ? (*config).*scales[number - 1] : 0;
}
// Without a configuration the scale is 1, which leaves a reward as it is.
float GetPVEAdScaleReward() {
    auto battle = GetBattleConfig();
    return battle ? battle->PVEAdScaleReward : 1;
}

// Each mode has its own price table, looked up by account level. A missing table gives 0.
int GetCashRespawn() {
    auto prices = player().IsPVEMode()
                      ? follow(GetBattleConfig(), &BattleConfig::PVEConfig, &PVEConfig::CashRespawn)
                      : follow(GetBattleConfig(), &BattleConfig::PVPConfig, &PVPConfig::CashRespawn);
    return prices ? lastUpTo(prices, player().AccountLevel, 0) : 0;
}
int GetGoldRespawn() { return respawnPrice(GetDunecrestReSpawnConfig().get(), player().GoldReSpawn); }

// Reads the configuration without the null handling of follow, so BattleConfig and its
// DunecrestDamageConfig must be present before a hit is scaled.
float GetDamageScale(DamageSlot zone) {
    auto& scales = *GetBattleConfig()->DunecrestDamageConfig;
    switch (zone) {
    case DamageSlot::Head:
    case DamageSlot::WallHead:
        return scales.HeadScale;
    case DamageSlot::Body:
    case DamageSlot::WallBody:
        return scales.BodyScale;
    case DamageSlot::Autopodium:
    case DamageSlot::WallAutopodium:
        return scales.AutopodiumScale;
    case DamageSlot::Eye:
    case DamageSlot::WallEye:
        return scales.EyeScale;
    case DamageSlot::Heart:
    case DamageSlot::WallHeart:
        return scales.HeartScale;
    case DamageSlot::Bird:
    case DamageSlot::WallBird:
        return scales.BirdScale;
    // A zone without a scale of its own leaves the damage unchanged.
    default:
        return 1;
    }
}
Ref<HitBoxConfig> GetPVPHitBoxConfig() { return follow(data, &GameConfig::PVPHitBoxConfig); }
Ref<HitBoxConfig> GetPVEHitBoxConfig() { return follow(data, &GameConfig::PVEHitBoxConfig); }

// ---- medals

Ref<MedalConfig> GetMedalConfig() { return follow(data, &GameConfig::MedalConfig); }

// One row ties a grade to two member pointers, for ordinary and for rank missions. Each points to
// a table from mission key to rewards, so a new grade needs a row and no new branch.
struct GradeRewards {
    MedalType grade;
    Map<int, List<Ref<RewardItem>>> AchievementRewardConfig::*ordinary, AchievementRewardConfig::*ranked;
};
static const GradeRewards gradeRewards[] = {
    {MedalType::Perfect, &AchievementRewardConfig::Perfect, &AchievementRewardConfig::RankPerfect},
    {MedalType::Excellent, &AchievementRewardConfig::Excellent, &AchievementRewardConfig::RankExcellent},
    {MedalType::Great, &AchievementRewardConfig::Great, &AchievementRewardConfig::RankGreat},
    {MedalType::Welldone, &AchievementRewardConfig::Welldone, &AchievementRewardConfig::RankWelldone},
    {MedalType::Goodjob, &AchievementRewardConfig::Goodjob, &AchievementRewardConfig::RankGoodjob},
};

// The key of the mission in play; all missions of a boss share the last one of their region.
static int rewardedMission() {
    // A boss score of 2 gives 29. GetDunecrestId would give 3000 in this mode, a different
    // numbering, hence the separate formula.
    if (player().IsDunecrestBossMode()) return player().CurrentDunecrestScore * 10 + 9;
    return GetDunecrestId();
}

// Returns the lower quantity of the first reward of the asked kind. A grade without a row is worth
// 0, but a grade with a row whose mission lacks that kind raises, so callers have to handle a
// Fault.
static int gradeReward(MedalType grade, RewardType kind) {
    for (auto& row : gradeRewards) {
        if (row.grade != grade) continue;
        auto table = player().IsDunecrestRankMode() ? row.ranked : row.ordinary;
        for (auto& reward : follow(data, &GameConfig::AchievementRewardConfig, table)[rewardedMission()])
            if (reward->RewardType == kind) return reward->QuantityMin;
        throw Fault("a grade rewards nothing of kind " + std::to_string(int(kind)));
    }
    return 0;
}
// Turns a Fault into a log entry and 0, so that a gap in the reward tables does not stop the
// caller.
static int gradeRewardOrLog(MedalType grade, RewardType kind) {
    try {
        return gradeReward(grade, kind);
    } catch (const Fault& failure) {
        Log::error(failure.what());
        return 0;
    }
}
// The first currency counts, even if it is gold.
int GetCashRewardByMedalType(MedalType grade) {
    return orElse(0, [&] { return gradeReward(grade, RewardType::Currency); });
}
int GetExpRewardByMedalType(MedalType grade) { return gradeRewardOrLog(grade, RewardType::Exp); }
int GetRankpointRewardByMedalType(MedalType grade) { return gradeRewardOrLog(grade, RewardType::RankPoint); }

}
