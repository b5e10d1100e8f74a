#pragma once
#include "config/model/Enumerations.h"
#include "core/Members.h"
#include "game.h"

namespace game {

struct ChangeQuestInfo;
struct RewardItem;

// Family and level range of a quest.
struct Quest : Record {
    MESSAGE(Quest);
    MEMBER(1, Id, int32_t);
    MEMBER(2, Type, QuestType);
    MEMBER(3, ListQuest, List<int32_t>);
    MEMBER(4, LevelMin, int32_t);
    MEMBER(5, Difficulty, int32_t);
    MEMBER(6, LevelMax, int32_t);
};

// Exact goal and text of a quest.
struct QuestInfo : Record {
    MESSAGE(QuestInfo);
    MEMBER(1, Id, int32_t);
    MEMBER(2, Type, int32_t);  // kind of goal; its enumeration follows the quest's family
    MEMBER(3, Title, Text);    // localisation term with up to two placeholders
    MEMBER(4, DailyAttributes, List<int32_t>);
    MEMBER(5, MainAttributes, List<int32_t>);
    MEMBER(6, UnlockByOtherQuests, List<int32_t>);
    MEMBER(7, Description, Text);
    MEMBER(8, Icon, Text);
};

// Target and rewards of a quest.
struct QuestAttribute : Record {
    MESSAGE(QuestAttribute);
    MEMBER(1, Id, int32_t);
    MEMBER(2, NumberOfRepetitions, int32_t);
    MEMBER(3, Difficulty, int32_t);
    MEMBER(4, LevelUnlock, int32_t);
    // First the target. Of what asks for collecting or upgrading, then the ids of the items that count.
    MEMBER(5, Parameters, List<int32_t>);
    MEMBER(6, Rewards, List<Ref<RewardItem>>);
    MEMBER(7, ViewId, int32_t);  // display order, lowest first
};

// A player's progress in one quest.
struct QuestPlayer : Record {
    MESSAGE(QuestPlayer);
    MEMBER(1, ID, int32_t);  // Quest id; for big quest and daily gift, the step or day
    MEMBER(2, QuestInfoID, int32_t);
    MEMBER(3, QuestAttributeID, int32_t);
    MEMBER(4, Progress, int32_t);
    MEMBER(5, Done, bool);  // target reached
    MEMBER(6, AlreadyClaimRewards, bool);
    MEMBER(7, Locked, bool);  // daily quest not yet unlocked
};

// Timing of the quest tracker, and quest replacement.
struct QuestConfig : Record {
    MESSAGE(QuestConfig);
    MEMBER(1, ChangeQuestInfos, List<Ref<ChangeQuestInfo>>);  // one per allowed replacement
    MEMBER(2, TimeShowQuest, int32_t);  // seconds between showings of the tracker; 0 means 120
    MEMBER(3, TimeHideQuest, int32_t);  // seconds that the tracker stays; 0 default
    MEMBER(4, UpdatePvpQuest, bool);
    MEMBER(5, QuestInfoRewardWeapons, List<int32_t>);
    MEMBER(6, TimeShowWarning, int32_t);  // seconds before the battle's warning; 0 means 30
    MEMBER(7, TimeHideWarning, int32_t);  // seconds that the warning stays
};

// Condition of one replacement.
struct ChangeQuestInfo : Record {
    MESSAGE(ChangeQuestInfo);
    MEMBER(1, Number, int32_t);  // which replacement, from 1
    MEMBER(2, Condition, ChangeQuestCondition);
};

// Contents of the big-quest chest.
struct QuestReward : Record {
    MESSAGE(QuestReward);
    MEMBER(1, Rewards, List<Ref<RewardItem>>);
    MEMBER(2, Level, int32_t);  // account level from which it applies; first entry 0: by index
    MEMBER(3, WinRates, Array<float>);
    MEMBER(4, RewardSteps, Map<int32_t, List<Ref<RewardItem>>>);
    MEMBER(5, BackupRewards, List<Ref<RewardItem>>);  // per reward, shown instead when already owned
};

}
