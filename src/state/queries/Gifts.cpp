/*
 * Looks up chests, energy, slots and leaderboard rewards in the loaded configuration. Both
 * leaderboards share one calculation and differ only in the reward table they pass to it.
 */
#include "state/queries/Gifts.h"
#include "config/model/Chests.h"
#include "config/model/Features.h"
#include "config/model/GameConfig.h"
#include "config/model/Rewards.h"
#include "config/model/api/Account.h"
#include "config/rules/Find.h"
#include "config/rules/Rewards.h"
#include "state/queries/Search.h"

namespace game::ConfigDataHelper {

Ref<ChestConfig> GetChestConfig() { return follow(data, &GameConfig::ChestConfig); }
Ref<ChestItem> GetChestItemById(int id) {
    return find(follow(GetChestConfig(), &ChestConfig::ChestItems), &ChestItem::Id, id);
}
List<Ref<RewardItem>> GetListRewardChest(int id, int level) {
    auto rewards = follow(GetChestItemById(id), &ChestItem::Rewards);
    // The level is used directly as the position in the chest's list of rewards, without any
    // shift.
    return rewards ? rewards.get(level) : nullptr;
}

Ref<EnergyConfig> GetEnergyConfig() { return follow(data, &GameConfig::EnergyConfig); }
Ref<SlotConfig> GetSlotConfig() { return follow(data, &GameConfig::SlotConfig); }

// Takes the lower quantity of the first reward for that place and ignores those after it, so a
// table must list the gold first. Without a table or a first reward the answer is 0.
static int goldOf(const Ref<TopRewardConfig>& rewards, int score, int index, int rankPoint) {
    auto first = rewards ? at(placeRewards(*rewards, score, index, rankPoint), 0) : nullptr;
    return first ? first->QuantityMin : 0;
}
Ref<TopRewardConfig> GetTopRewardConfig() { return follow(data, &GameConfig::TopRewardConfig); }
int GetGoldWorldRewardByIndex(int score, int index, int rankPoint) {
    return goldOf(GetTopRewardConfig(), score, index, rankPoint);
}
int GetGoldCountryRewardByIndex(int score, int index, int rankPoint) {
    return goldOf(follow(data, &GameConfig::TopCountryRewardConfig), score, index, rankPoint);
}

}
