#pragma once
#include "state/ConfigDataHelper.h"

namespace game {

struct ChangeQuestInfo;
struct Quest;
struct QuestAttribute;
struct QuestConfig;
struct QuestInfo;
struct QuestReward;

// Families of quests, their goals, and the goals' targets with their rewards. What is missing is null.
namespace ConfigDataHelper {

Ref<Quest> GetMainQuestById(int id);
Ref<QuestInfo> GetQuestInfoById(int id);
Ref<QuestAttribute> GetMainQuestAttributeById(int id);
Ref<QuestAttribute> GetDailyQuestAttributeById(int id);

// The chest that daily quests fill: by account level, or by its step where the chests have no levels.
Ref<QuestReward> GetBigQuestRewardByIndex(int index, int accountLevel);

Ref<QuestConfig> GetQuestConfig();
Ref<ChangeQuestInfo> GetChangeQuestInfo(int number);  // what that replacement of a daily quest asks for

// ---- not used by the game
Ref<Quest> GetDailyQuestById(int id);
List<Ref<QuestAttribute>> GetMainQuestAttributeByIds(const List<int>& ids);
int GetChangeQuestCount();  // how often a daily quest can be replaced

}

}
