#pragma once
#include "config/model/Rewards.h"
#include "game.h"

namespace game {

// The configured rewards with the amounts that the server has granted, which stay in the configuration's own
// records. Amounts beyond the rewards are ignored.
inline List<Ref<RewardItem>> WithAmounts(const List<Ref<RewardItem>>& rewards, const List<int>& amounts) {
    for (int i = 0; i < std::min(rewards.size(), amounts.size()); ++i) rewards[i]->Quantity = amounts[i];
    return rewards;
}

}
