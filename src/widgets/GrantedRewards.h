#pragma once
#include "config/model/Rewards.h"
#include "game.h"

namespace game {

// Copies of the configured rewards with the amounts that the server has granted. Amounts beyond the rewards
// are ignored.
inline List<Ref<RewardItem>> WithAmounts(const List<Ref<RewardItem>>& rewards, const List<int>& amounts) {
    auto granted = List<Ref<RewardItem>>::empty();
    for (int i = 0; i < rewards.size(); ++i) {
        granted.add(make<RewardItem>(*rewards[i]));
        if (i < amounts.size()) granted.last()->Quantity = amounts[i];
    }
    return granted;
}

}
