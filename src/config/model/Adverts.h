#pragma once
#include "config/model/Enumerations.h"
#include "core/Members.h"
#include "game.h"

namespace game {

struct AdReward;
struct FreeCrateReward;
struct RewardItem;

// Advert units and switches; the game reads the Android entries only.
struct AdMobConfig : Record {
    MESSAGE(AdMobConfig);
    MEMBER(1, RewardFreeCrate, Ref<FreeCrateReward>);   // advert for a free crate; most menus use its unit
    MEMBER(2, RewardEndGame, Ref<AdReward>);            // advert that raises a battle's rewards
    MEMBER(3, AdChangeQuest, Map<PlatformType, Text>);  // unit for replacing a daily quest
    MEMBER(4, RewardFreeGold, Ref<AdReward>);           // advert for free gold
    MEMBER(5, AdUnlockUpgrade, Map<PlatformType, Text>);
    MEMBER(6, AppId, Map<PlatformType, Text>);
    MEMBER(7, VunglePlaceId, Map<PlatformType, Text>);
    MEMBER(8, EndGame, Ref<AdReward>);  // interstitial after a battle
    MEMBER(9, VungleInterstitialPlaceId, Map<PlatformType, Text>);
    MEMBER(10, UseAdEndGame, bool);  // shows the interstitial after a battle
    MEMBER(11, AdSlotMachine, Map<PlatformType, Text>);
    MEMBER(12, RewardNewMap, Ref<AdReward>);
    MEMBER(13, UseAdEndRound, bool);  // shows an interstitial after a defence round
    MEMBER(14, EndRound, Ref<AdReward>);
};

// One rewarded advert.
struct AdReward : Record {
    MESSAGE(AdReward);
    MEMBER(1, IntervalReceiveHour, float);               // hours until the allowance is refilled
    MEMBER(2, AdUnitPlatform, Map<PlatformType, Text>);  // advert unit
    MEMBER(3, Reward, List<Ref<RewardItem>>);            // of one view
    MEMBER(4, Amount, int32_t);                          // views allowed per interval
};

// The free crate paid by adverts.
struct FreeCrateReward : Record {
    MESSAGE(FreeCrateReward);
    MEMBER(1, IntervalReceiveHour, float);               // hours between refills
    MEMBER(2, AdUnitPlatform, Map<PlatformType, Text>);  // advert unit
    MEMBER(3, Amount, int32_t);
    MEMBER(4, Rewards, Map<int32_t, List<Ref<RewardItem>>>);  // contents by crate index
};

}
