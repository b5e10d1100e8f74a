#pragma once
#include "config/model/Enumerations.h"
#include "core/Members.h"
#include "game.h"

namespace game {

// One grant: the reward record of the whole game.
struct RewardItem : Record {
    MESSAGE(RewardItem);
    MEMBER(1, RewardType, game::RewardType);
    MEMBER(2, ItemId, int32_t);       // what is granted; its meaning follows RewardType
    MEMBER(3, QuantityMin, int32_t);  // lower end of the range, or the only amount
    MEMBER(4, QuantityMax, int32_t);  // upper end; 0 or equal to QuantityMin: no range
    MEMBER(5, Quantity, int32_t);     // exact amount once fixed; 0 or less: the range applies

    // Counts the rewards as they are made, so that the game knows those that an account held already when it
    // was fetched.
    int64_t Number = ++made;
    static inline std::atomic<int64_t> made = 0;

    RewardItem() = default;
    RewardItem(const RewardItem&) = default;
    RewardItem(game::RewardType type, int id, int min, int max, int quantity = 0) :
        RewardType(type), ItemId(id), QuantityMin(min), QuantityMax(max), Quantity(quantity) {}
    RewardItem(const RewardItem& rewardItem, float scale);  // with divided amounts
};

// Items, one of which drops.
struct RandomReward : Record {
    MESSAGE(RandomReward);
    MEMBER(1, RewardItems, List<Ref<RewardItem>>);
    MEMBER(2, Probabilities, Array<float>);  // one per item; none: every item drops
};

// Random rewards, one of which applies.
struct RandomRewardType : Record {
    MESSAGE(RandomRewardType);
    MEMBER(1, Probabilities, Array<float>);  // one per random reward; empty: every one applies
    MEMBER(2, RandomRewards, List<Ref<RandomReward>>);
};

// Random rewards by damage dealt.
struct HitRewardType : Record {
    MESSAGE(HitRewardType);
    MEMBER(1, Damages, Array<float>);  // ascending thresholds; none: every reward applies
    MEMBER(2, RandomRewards, List<Ref<RandomReward>>);
};

// Experience and rewards of one account level.
struct LevelUpReward : Record {
    MESSAGE(LevelUpReward);
    MEMBER(1, Id, int32_t);
    MEMBER(2, Level, int32_t);
    MEMBER(3, Exp, int32_t);  // experience needed to reach Level
    MEMBER(4, Rewards, List<Ref<RewardItem>>);
};

// Daily gifts by day index.
struct DailyGiftConfig : Record {
    MESSAGE(DailyGiftConfig);
    MEMBER(1, Rewards, Map<int32_t, List<Ref<RewardItem>>>);
    MEMBER(2, BackupRewards,
           Map<int32_t, List<Ref<RewardItem>>>);  // replace gifts of early days, or gifts already owned
};

// Rewards of a leaderboard.
struct TopRewardConfig : Record {
    MESSAGE(TopRewardConfig);
    MEMBER(1, Top, int32_t);
    MEMBER(2, Min, int32_t);       // rank points needed for a place reward
    MEMBER(3, CronTrigger, Text);  // cron expression of the leaderboard's reset
    MEMBER(4, Rewards, Map<int32_t, List<Ref<RewardItem>>>);
    MEMBER(5, Day, int32_t);
    MEMBER(6, RewardSteps,
           Map<int32_t, Map<int32_t, List<Ref<RewardItem>>>>);  // by leaderboard selection, then by place
    MEMBER(7, RewardAvatarIds, Map<int32_t, int32_t>);
};

// Rewards of mission grades by mission id; Rank members: ranked mode.
struct AchievementRewardConfig : Record {
    MESSAGE(AchievementRewardConfig);
    MEMBER(1, Goodjob, Map<int32_t, List<Ref<RewardItem>>>);
    MEMBER(2, Welldone, Map<int32_t, List<Ref<RewardItem>>>);
    MEMBER(3, Great, Map<int32_t, List<Ref<RewardItem>>>);
    MEMBER(4, Excellent, Map<int32_t, List<Ref<RewardItem>>>);
    MEMBER(5, Perfect, Map<int32_t, List<Ref<RewardItem>>>);
    MEMBER(6, RankGoodjob, Map<int32_t, List<Ref<RewardItem>>>);
    MEMBER(7, RankWelldone, Map<int32_t, List<Ref<RewardItem>>>);
    MEMBER(8, RankGreat, Map<int32_t, List<Ref<RewardItem>>>);
    MEMBER(9, RankExcellent, Map<int32_t, List<Ref<RewardItem>>>);
    MEMBER(10, RankPerfect, Map<int32_t, List<Ref<RewardItem>>>);
};

}
