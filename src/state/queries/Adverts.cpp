/*
 * Looks up advert settings under AdMobConfig in the loaded configuration. The unit getters share
 * one helper that walks to a platform table and takes the Android entry, while the reward getters
 * return lists from the same settings. The free-gold allowance also needs the account's own
 * counters and the server handler's clock.
 */
#include "state/queries/Adverts.h"
#include "config/model/Account.h"
#include "config/model/Adverts.h"
#include "config/model/GameConfig.h"
#include "framework/dispatch/RequestResponeHandler.h"
#include "state/queries/Search.h"

namespace game::ConfigDataHelper {

Ref<AdMobConfig> GetAdMobConfig() { return follow(data, &GameConfig::AdMobConfig); }

// The path is a chain of member pointers that must end at a table keyed by platform; it may have
// one step or several.
template <class... Path> static Text unitAt(Path... path) {
    auto units = follow(GetAdMobConfig(), path...);
    return units ? units.get(PlatformType::Android) : nullptr;
}
Text GetAdUnitFreeCrate() { return unitAt(&AdMobConfig::RewardFreeCrate, &FreeCrateReward::AdUnitPlatform); }
Text GetAdUnitSlotMachine() { return unitAt(&AdMobConfig::AdSlotMachine); }
Text GetAdUnitEndGame() { return unitAt(&AdMobConfig::EndGame, &AdReward::AdUnitPlatform); }
Text GetAdUnitFreeGold() { return unitAt(&AdMobConfig::RewardFreeGold, &AdReward::AdUnitPlatform); }
Text GetAdUnitChangeQuest() { return unitAt(&AdMobConfig::AdChangeQuest); }
Text GetAdUnitUnlockUpgrade() { return unitAt(&AdMobConfig::AdUnlockUpgrade); }
Text GetAdUnitRewardEndGame() { return unitAt(&AdMobConfig::RewardEndGame, &AdReward::AdUnitPlatform); }
Text GetAppId() { return unitAt(&AdMobConfig::AppId); }
Text GetVunglePlaceId() { return unitAt(&AdMobConfig::VunglePlaceId); }
Text GetVungleInterstitialPlaceId() { return unitAt(&AdMobConfig::VungleInterstitialPlaceId); }

float GetTimeRewardFreeCrate() {
    return follow(GetAdMobConfig(), &AdMobConfig::RewardFreeCrate, &FreeCrateReward::IntervalReceiveHour);
}
List<Ref<RewardItem>> GetListRewardFreeCrate(int index) {
    auto crates = follow(GetAdMobConfig(), &AdMobConfig::RewardFreeCrate, &FreeCrateReward::Rewards);
    return crates ? crates.get(index) : nullptr;
}
List<Ref<RewardItem>> GetListRewardFreeGold() {
    return follow(GetAdMobConfig(), &AdMobConfig::RewardFreeGold, &AdReward::Reward);
}
// The stored remainder holds until the interval has fully passed. With an interval of 4 hours and
// a last time of 10:00, 14:00 still gives FreeAdGoldRemain and any later moment gives Amount.
// Without settings the remainder is returned.
int GetFreeGoldLeft(const AccountInfo& account) {
    auto gold = follow(GetAdMobConfig(), &AdMobConfig::RewardFreeGold);
    bool isFull = gold && RequestResponeHandler::UtcNow() >
                              account.LastTimeGetAdFreeGold.addHours(gold->IntervalReceiveHour);
    return isFull ? gold->Amount : account.FreeAdGoldRemain;
}

}
