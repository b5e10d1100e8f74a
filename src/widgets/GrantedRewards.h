#pragma once
#include "config/model/Rewards.h"
#include "game.h"

namespace game {

// What the server has granted of configured rewards: new ones, with its amounts. Amounts beyond the rewards
// are ignored.
inline List<Ref<RewardItem>> WithAmounts(const List<Ref<RewardItem>>& rewards, const List<int>& amounts) {
    auto granted = List<Ref<RewardItem>>::empty();
    for (int i = 0; i < rewards.size(); ++i) {
        auto& of = *rewards[i];
        granted.add(make<RewardItem>(of.RewardType, of.ItemId, of.QuantityMin, of.QuantityMax,
                                     i < amounts.size() ? amounts[i] : of.Quantity));
    }
    return granted;
}

}
