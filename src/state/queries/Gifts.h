#pragma once
#include "state/ConfigDataHelper.h"

namespace game {

struct ChestConfig;
struct ChestItem;
struct EnergyConfig;
struct RewardItem;
struct SlotConfig;
struct TopRewardConfig;

// Chests, daily gifts, energy, the slot machine and the rewards of the leaderboards. What is missing is null.
namespace ConfigDataHelper {

Ref<ChestConfig> GetChestConfig();
Ref<ChestItem> GetChestItemById(int id);
inline Ref<ChestItem> GetChestItemById(int id, int) { return GetChestItemById(id); }
List<Ref<RewardItem>> GetListRewardChest(int id, int level);

// The gift of a day. With `useBackup`, the second choice stands in on days up to `max`, and for an item that
// the player has (src/account/Rewards.cpp).
List<Ref<RewardItem>> GetDailyGiftRewardByIndex(int day, int max, bool useBackup);

Ref<EnergyConfig> GetEnergyConfig();
Ref<SlotConfig> GetSlotConfig();

// ---- leaderboards; `score` is the selected board, `index` the place
Ref<TopRewardConfig> GetTopRewardConfig();
int GetGoldWorldRewardByIndex(int score, int index, int rankPoint);
int GetGoldCountryRewardByIndex(int score, int index, int rankPoint);

}

}
