/*
 * Finds quests, their goals and their rewards in the loaded configuration by id or number. Two of
 * the lookups keep an index between calls, and the others search their list at each call.
 */
#include "state/queries/Quests.h"
#include "config/model/GameConfig.h"
#include "config/model/Quests.h"
#include "config/rules/Find.h"
#include "config/rules/Rewards.h"
#include "state/queries/Search.h"

namespace game::ConfigDataHelper {

Ref<Quest> GetMainQuestById(int id) { return find(follow(data, &GameConfig::MainQuests), &Quest::Id, id); }
Ref<Quest> GetDailyQuestById(int id) { return find(follow(data, &GameConfig::DailyQuests), &Quest::Id, id); }
Ref<QuestInfo> GetQuestInfoById(int id) {
    // Static, so the index outlives the call. It is rebuilt when the list or its size changes, but
    // not when an Id changes inside a record.
    static IdIndex<QuestInfo> index(&QuestInfo::Id);
    return index.find(follow(data, &GameConfig::QuestInfos), id);
}
Ref<QuestAttribute> GetMainQuestAttributeById(int id) {
    static IdIndex<QuestAttribute> index(&QuestAttribute::Id);
    return index.find(follow(data, &GameConfig::MainQuestAttributes), id);
}
// The result keeps the order of the configuration: ids 7, 3, 3 over records 3, 7 give 3, 7. No
// loaded list gives null, no match an empty list.
List<Ref<QuestAttribute>> GetMainQuestAttributeByIds(const List<int>& ids) {
    auto all = follow(data, &GameConfig::MainQuestAttributes);
    if (!all) return nullptr;
    auto some = List<Ref<QuestAttribute>>::empty();
    for (auto& attribute : all)
        if (attribute && ids.contains(attribute->Id)) some.add(attribute);
    return some;
}
Ref<QuestAttribute> GetDailyQuestAttributeById(int id) {
    return find(follow(data, &GameConfig::DailyQuestAttributes), &QuestAttribute::Id, id);
}

Ref<QuestReward> GetBigQuestRewardByIndex(int index, int accountLevel) {
    return bigQuestReward(follow(data, &GameConfig::BigQuestRewards), index, accountLevel);
}

Ref<QuestConfig> GetQuestConfig() { return follow(data, &GameConfig::QuestConfig); }
int GetChangeQuestCount() { return count(follow(GetQuestConfig(), &QuestConfig::ChangeQuestInfos)); }
// Matches the Number field, not the place in the list.
Ref<ChangeQuestInfo> GetChangeQuestInfo(int number) {
    return find(follow(GetQuestConfig(), &QuestConfig::ChangeQuestInfos), &ChangeQuestInfo::Number, number);
}

}
