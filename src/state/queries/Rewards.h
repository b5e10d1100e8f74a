#pragma once
#include "state/ConfigDataHelper.h"

namespace game {

struct LevelUpReward;
struct RewardItem;

// What account levels grant, and how screens write rewards.
namespace ConfigDataHelper {

List<Ref<LevelUpReward>> GetLevelUpRewards();
Ref<LevelUpReward> GetLevelUpRewardByLevel(int level);  // null when there is none
List<Ref<RewardItem>> GetListRewardLevelUp(int level);

// ---- texts; empty where there is nothing to write
Text GetNameItemByRewardItem(const Ref<RewardItem>& reward);
Text GetNameItemByRewardItem2(const Ref<RewardItem>& reward);  // "Ticket" for all tickets
Text GetNameItemOfferByRewardItem(const Ref<RewardItem>& reward);
Text GetQuanlityItemByRewardItem(const Ref<RewardItem>& reward);      // 3, 1 - 3, 20%
Text GetQuanlityCurrencyByRewardItem(const Ref<RewardItem>& reward);  // 12,345 - 20,000

// ---- not used by the game
Text GetTypeByRewardItem(const Ref<RewardItem>& reward);  // +20%, +5 Gold

}

}
