#pragma once
#include "config/model/api/Rewards.h"
#include "state/queries/Adverts.h"
#include "widgets/GrantedRewards.h"
#include "widgets/ServerRequest.h"

namespace game {

// The player has watched an advert for free gold: the server grants it, and the reward popup shows it.
template <class Screen> void claimFreeGold(Screen* screen, Action<void()> then = nullptr) {
    askServer(screen, screen->SocketI->AdRewardFreeGold, ConfigDataHelper::GetAdUnitFreeCrate())
        ->then([screen, then](Ref<ClaimRewardsResponseData> granted) {
            auto rewards = ConfigDataHelper::GetListRewardFreeGold();
            if (!rewards || !granted->QuantityReward) return;
            screen->SocketO->ShowPopupReward->Publish(WithAmounts(rewards, granted->QuantityReward));
            then();
        });
}

}
