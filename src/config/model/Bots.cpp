/*
 * Finds the statistics behind a spawn entry and reads or rescales the rewards for a boss kill.
 * GetBotType builds on GetEnemyStats, and the cash and experience getters share firstAmount, so
 * the first match in list order decides. A null list counts as an empty one.
 */
#include "config/model/Bots.h"
#include "config/model/Common.h"
#include "config/model/Damage.h"
#include "config/model/EnemyStats.h"
#include "config/model/Rewards.h"
#include "core/RecordTables.h"

namespace game {

RECORDS(botsRecords, BotSpawnConfig, BotArrayConfig, BotConfig, BotNetProfile, BotFireData,
        BotChangeHealthData, BossInfo, KillBossInfo, AIAttackConfig, AIConfig);

Ref<EnemyStats> BotSpawnConfig::GetEnemyStats(int botId, const List<Ref<EnemyStats>>& enemyStats) const {
    // An override whose Type is 0 is passed over here, and the search by id decides instead.
    if (BotExtend && BotExtend->Type) return BotExtend;
    if (enemyStats)
        for (auto& stats : enemyStats.span())
            if (stats->Id == botId) return stats;
    return nullptr;
}

int BotSpawnConfig::GetBotType(int botId, const List<Ref<EnemyStats>>& enemyStats) const {
    auto stats = GetEnemyStats(botId, enemyStats);
    return stats ? stats->Type : 0;
}

static int firstAmount(const List<Ref<RewardItem>>& rewards, RewardType type, int item = -1) {
    // A negative item accepts whatever ItemId comes first. Amounts are not summed: cash items of
    // 50 and 70 give 50.
    if (rewards)
        for (auto& reward : rewards)
            if (reward->RewardType == type && (item < 0 || reward->ItemId == item)) return reward->Quantity;
    return 0;
}

int KillBossInfo::GetCashReward() const {
    return firstAmount(Rewards, RewardType::Currency, int(CurrencyId::Cash));
}
int KillBossInfo::GetExpReward() const { return firstAmount(Rewards, RewardType::Exp); }

List<Ref<RewardItem>> KillBossInfo::GetRewardScale(float scale) const {
    auto scaled = List<Ref<RewardItem>>::empty();
    if (Rewards)
        for (auto& reward : Rewards) scaled.add(make<RewardItem>(*reward, scale));
    return scaled;
}

}
