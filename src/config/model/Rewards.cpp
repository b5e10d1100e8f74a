/*
 * Gathers the reward records into one table and builds grants with divided amounts.
 */
#include "config/model/Rewards.h"
#include "core/Numbers.h"
#include "core/RecordTables.h"

namespace game {

RECORDS(rewardsRecords, RewardItem, RandomReward, RandomRewardType, HitRewardType, LevelUpReward,
        DailyGiftConfig, TopRewardConfig, AchievementRewardConfig);

// Delegating to the plain copy also copies Number, so a scaled grant counts as no new reward.
RewardItem::RewardItem(const RewardItem& rewardItem, float scale) : RewardItem(rewardItem) {
    // Divides: scale 2 turns 10 into 5, and 0 stays 0.
    for (int* amount : {&QuantityMin, &QuantityMax, &Quantity}) *amount = truncated(float(*amount) / scale);
}

}
