/*
 * Groups quest definitions, player progress, replacement rules and chest rewards under
 * questsRecords.
 */
#include "config/model/Quests.h"
#include "config/model/Rewards.h"
#include "core/RecordTables.h"

namespace game {

RECORDS(questsRecords, Quest, QuestInfo, QuestAttribute, QuestPlayer, QuestConfig, ChangeQuestInfo,
        QuestReward);

}
