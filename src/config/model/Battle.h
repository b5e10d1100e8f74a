#pragma once
#include "core/Members.h"
#include "game.h"

namespace game {

struct BalanceConfig;
struct BulletTrailConfig;
struct DamageConfig;
struct DeathLightningConfig;
struct DuoConfig;
struct FPSConfig;
struct FinderConfig;
struct GunSwayConfig;
struct ItemDropPositionConfig;
struct KillInfo;
struct LeaderboardConfig;
struct MapConfig;
struct MapHouseConfig;
struct PVEConfig;
struct PVPConfig;
struct PackageDropConfig;
struct SoloConfig;
struct StarConfig;
struct TutorialConfig;
struct UpdateTimeConfig;

// Root of the battle rules.
struct BattleConfig : Record {
    MESSAGE(BattleConfig);
    MEMBER(1, MapHouseConfig, Ref<game::MapHouseConfig>);
    MEMBER(2, ItemDropPositionConfig, Ref<game::ItemDropPositionConfig>);
    MEMBER(3, DamageConfig, Ref<game::DamageConfig>);
    MEMBER(4, SwapCoolingDown, int32_t);  // seconds of the swap control
    MEMBER(5, FindCoolingDown, int32_t);
    MEMBER(6, HealthCoolingDown, int32_t);
    MEMBER(7, PVEConfig, Ref<game::PVEConfig>);
    MEMBER(8, RoomLifeTime, int32_t);
    MEMBER(9, TimeOut, int32_t);
    MEMBER(10, PVPConfig, Ref<game::PVPConfig>);
    MEMBER(11, DeathLightningConfig, Ref<game::DeathLightningConfig>);
    MEMBER(12, GoldDoubleReward, int32_t);  // gold price shown for doubling a defence battle's reward
    MEMBER(13, ScaleReward, float);
    MEMBER(14, PVPGoldScaleReward, float);
    MEMBER(15, PVPAdScaleReward, float);
    MEMBER(16, PVEGoldScaleReward, float);  // reward multiplier bought with gold after a defence battle
    MEMBER(17, PVEAdScaleReward, float);    // reward multiplier for an advert after such a battle
    MEMBER(18, SoloConfig, Ref<game::SoloConfig>);
    MEMBER(19, DuoConfig, Ref<game::DuoConfig>);
    MEMBER(20, MapConfigs, List<Ref<MapConfig>>);  // the battle maps and their turret variants
    MEMBER(21, TutorialConfig, Ref<game::TutorialConfig>);
    MEMBER(22, BulletTrailConfig, Ref<game::BulletTrailConfig>);
    MEMBER(23, GunSwayConfig, Ref<game::GunSwayConfig>);
    MEMBER(24, FPSConfig, Ref<game::FPSConfig>);
    MEMBER(25, LeaderboardConfig, Ref<game::LeaderboardConfig>);
    MEMBER(26, UpdateTimeConfig, Ref<game::UpdateTimeConfig>);  // override of the battle clock
    MEMBER(27, CashScaleFactor, Map<int32_t, float>);
    MEMBER(28, FinderConfig, Ref<game::FinderConfig>);
    MEMBER(29, BalanceConfig, Ref<game::BalanceConfig>);
    MEMBER(30, DunecrestDamageConfig, Ref<game::DamageConfig>);  // damage multipliers that every shot uses
    MEMBER(31, PVEAdMinCashReward, int32_t);
    MEMBER(32, PVPAdMinCashReward, int32_t);
    MEMBER(33, PVEChestScaleReward, float);
    MEMBER(34, PVPChestScaleReward, float);
    MEMBER(35, PVEChestMinCashReward, int32_t);
    MEMBER(36, PVPChestMinCashReward, int32_t);
    MEMBER(37, StarConfig, Ref<game::StarConfig>);  // reward scales by stars
};

// Supply packages that drop in battles.
struct BalanceConfig : Record {
    MESSAGE(BalanceConfig);
    MEMBER(1, PvP, List<Ref<PackageDropConfig>>);       // packages of player battles
    MEMBER(2, PvE, List<Ref<PackageDropConfig>>);       // packages of environment battles
    MEMBER(3, TopPvP, int32_t);                         // that many top places get no package
    MEMBER(4, TopSupport, int32_t);                     // top count used when a support package is called
    MEMBER(5, Supports, List<Ref<PackageDropConfig>>);  // the support packages
    MEMBER(6, LevelSupport, int32_t);  // account level below which support packages drop; 0 never
};

// Reward scales by stars.
struct StarConfig : Record {
    MESSAGE(StarConfig);
    MEMBER(1, Star1, float);         // first play, 3 stars
    MEMBER(2, Star2, float);         // first play, 2 stars
    MEMBER(3, Star3, float);         // first play, 1 star
    MEMBER(4, Star0, float);         // first play without stars, or replay with fewer
    MEMBER(5, Win, float);           // replay with as many stars as before
    MEMBER(6, Lose, float);          // replay without stars
    MEMBER(7, StarIncrease, float);  // replay: per star gained
};

// Offer of extra battle time.
struct MoreTimeConfig : Record {
    MESSAGE(MoreTimeConfig);
    MEMBER(1, Cashs, Map<int32_t, int32_t>);
    MEMBER(2, Golds, Map<int32_t, int32_t>);
    MEMBER(3, Ads, Map<int32_t, int32_t>);
    MEMBER(4, Times, Map<int32_t, int32_t>);
    MEMBER(5, CountDonwTimes, Map<int32_t, int32_t>);
    MEMBER(6, MaxRespawn, int32_t);
};

// Respawn rules of a mode.
struct RespawnConfig : Record {
    MESSAGE(RespawnConfig);
    MEMBER(1, CashRespawn, Map<int32_t, int32_t>);
    MEMBER(2, GoldRespawn, Map<int32_t, int32_t>);  // gold price by number of gold respawns already used
    MEMBER(3, AdRespawn, Map<int32_t, int32_t>);
    MEMBER(4, MaxRespawn, int32_t);   // most respawns in a battle
    MEMBER(5, ProtectTime, int32_t);  // protection time after a respawn
    MEMBER(6, Health, float);         // health after a respawn
};

// Coefficients of the end-of-battle rewards; Rank members: ranked defence mode.
struct ScaleFactor : Record {
    MESSAGE(ScaleFactor);
    MEMBER(1, HeSoBS, float);              // battle score
    MEMBER(2, HeSoCashBonus, float);       // cash per kill
    MEMBER(3, HeSoCashBonusLevel, float);  // cash per level
    MEMBER(4, HeSoHit, float);
    MEMBER(5, HeSoExp, float);  // experience
    MEMBER(6, HeSoRank, float);
    MEMBER(7, HeSoTime, float);
    MEMBER(8, HeSoBestTime, float);
    MEMBER(9, HeSoTimeStep, Map<float, float>);       // multiplier from a play time on
    MEMBER(10, HeSoBestTimeStep, Map<float, float>);  // multiplier from a best time on
    MEMBER(11, HeSoRankStep, Map<float, float>);      // multiplier from a number of kills on, ranked mode
    MEMBER(12, HeSoBSRank, float);                    // battle score
    MEMBER(13, HeSoCashBonusRank, float);             // cash per kill
    MEMBER(14, HeSoCashBonusLevelRank, float);        // cash per level
    MEMBER(15, HeSoExpRank, float);                   // experience
    // The value of the last threshold in the table that is not above the target; 0 without one.
    static float ClosestTo(const Map<float, float>& step, int target);
};

// One step of a map's lightning.
struct DeathLightning : Record {
    MESSAGE(DeathLightning);
    MEMBER(1, Time, int32_t);
    MEMBER(2, Damage, int32_t);
};

// Lightning of one map.
struct DeathLightningConfig : Record {
    MESSAGE(DeathLightningConfig);
    MEMBER(1, DeathLightningConfigs, List<Ref<DeathLightning>>);
    MEMBER(2, Enable, bool);
};

// Override of the battle clock.
struct UpdateTimeConfig : Record {
    MESSAGE(UpdateTimeConfig);
    MEMBER(1, Enable, bool);
    MEMBER(2, Time, int32_t);  // start value of the clock when enabled
};

// When the battle clock warns; PVP members and the same for PVE.
struct FinderConfig : Record {
    MESSAGE(FinderConfig);
    MEMBER(1, PVPTop, int32_t);
    MEMBER(2, PVPTopLevel, int32_t);
    MEMBER(3, PVPTopTime, int32_t);
    MEMBER(4, PVPKillLevel, int32_t);
    MEMBER(5, PVPKillTime, int32_t);
    MEMBER(6, PVPWarningLevel, int32_t);  // the clock warns below this account level; 0 always
    MEMBER(7, PVPWarningTime, int32_t);
    MEMBER(8, PVPWarningTimes, List<int32_t>);  // seconds at which the clock warns
    MEMBER(9, PVETop, int32_t);
    MEMBER(10, PVETopLevel, int32_t);
    MEMBER(11, PVETopTime, int32_t);
    MEMBER(12, PVEKillLevel, int32_t);
    MEMBER(13, PVEKillTime, int32_t);
    MEMBER(14, PVEWarningLevel, int32_t);  // the clock warns below this account level; 0 always
    MEMBER(15, PVEWarningTime, int32_t);
    MEMBER(16, PVEWarningTimes, List<int32_t>);  // seconds at which the clock warns
};

// Result of one battle, in memory only.
struct BattleResult : Record {
    RECORD(BattleResult);
    MEMBER(0, KillInfos, List<Ref<KillInfo>>);  // one per weapon
    MEMBER(0, SurvivalTime, TimeSpan);
    MEMBER(0, EndTimeUTC, DateTime);
    MEMBER(0, Rank, int32_t);
    MEMBER(0, NumberOfPickup, int32_t);
};

// Four reward coefficients.
struct BattleReward : Record {
    MESSAGE(BattleReward);
    MEMBER(1, A1, float);
    MEMBER(2, B1, float);
    MEMBER(3, A2, float);
    MEMBER(4, B2, float);
};

}
