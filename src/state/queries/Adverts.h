#pragma once
#include "state/ConfigDataHelper.h"

namespace game {

struct AccountInfo;
struct AdMobConfig;
struct RewardItem;

namespace ConfigDataHelper {

Ref<AdMobConfig> GetAdMobConfig();

// ---- the unit of each kind of advert on Android; null without one
Text GetAdUnitFreeCrate();
Text GetAdUnitEndGame();
Text GetAdUnitFreeGold();
Text GetAdUnitChangeQuest();
Text GetAdUnitRewardEndGame();

// ---- what adverts grant: the configuration's own lists, so copy them before writing quantities
List<Ref<RewardItem>> GetListRewardFreeCrate(int index);
List<Ref<RewardItem>> GetListRewardFreeGold();
// How often the player may have it now. The allowance fills up again some hours after the last time.
int GetFreeGoldLeft(const AccountInfo& account);

// ---- not used by the game
Text GetAdUnitSlotMachine();
Text GetAdUnitUnlockUpgrade();
Text GetAppId();
Text GetVunglePlaceId();
Text GetVungleInterstitialPlaceId();
float GetTimeRewardFreeCrate();  // hours between crates

}

}
