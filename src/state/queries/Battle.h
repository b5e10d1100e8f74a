#pragma once
#include "config/model/Enumerations.h"
#include "state/ConfigDataHelper.h"

namespace game {

struct BalanceConfig;
struct BattleConfig;
struct EloConfig;
struct FarmerConfig;
struct FinderConfig;
struct HitBoxConfig;
struct MedalConfig;
struct MoreTimeConfig;
struct PackageDropConfig;
struct TownConfig;

// Rules of all battles, and what they reward.
namespace ConfigDataHelper {

Ref<BattleConfig> GetBattleConfig();
Ref<FinderConfig> GetFinderConfig();
Ref<FarmerConfig> GetFarmerConfig();  // pickups

// Supply packages; those of support drop in battles between players alone.
Ref<BalanceConfig> GetBalanceConfig();
List<Ref<PackageDropConfig>> GetPackageDropConfig();
List<Ref<PackageDropConfig>> GetPackageSupportConfig();

// The reward scale by its number in StarConfig, 1 to 7.
float GetStarConfig(int number);
float GetPVEAdScaleReward();
int GetCashRespawn();  // price at the player's level
int GetGoldRespawn();  // price of the next one in the defence mode

// ---- hits
float GetDamageScale(DamageSlot zone);  // the same through a wall
Ref<HitBoxConfig> GetPVPHitBoxConfig();
Ref<HitBoxConfig> GetPVEHitBoxConfig();

// ---- medals. The five grades of a mission are rewarded by mission.
Ref<MedalConfig> GetMedalConfig();
int GetCashRewardByMedalType(MedalType grade);
int GetExpRewardByMedalType(MedalType grade);
int GetRankpointRewardByMedalType(MedalType grade);

// ---- not used by the game
Ref<EloConfig> GetEloConfig();
Ref<MoreTimeConfig> GetMoreTimeConfig();
List<Ref<TownConfig>> GetTownConfigs();

}

}
