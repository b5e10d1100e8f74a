#include "config/model/Rewards.h"
#include "core/RecordTables.h"

namespace game {

RECORDS(rewardsRecords, RewardItem, RandomReward, RandomRewardType, HitRewardType, LevelUpReward,
        DailyGiftConfig, TopRewardConfig, AchievementRewardConfig);

}
