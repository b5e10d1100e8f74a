#pragma once
#include "config/model/Enumerations.h"
#include "core/Members.h"
#include "game.h"

namespace game {

struct BackgroundMusic;
struct CampaignConfig;
struct DeathLightningConfig;
struct EnemyStats;
struct FightConfig;
struct FightLevelConfig;
struct InviteCycle;
struct ModeDunecrestConfig;
struct ModeHuntingConfig;
struct MoreTimeConfig;
struct RangeConfig;
struct RespawnConfig;
struct RewardItem;
struct RoomConfig;
struct ScaleFactor;
struct SkillConfig;

// One player-versus-player mode.
struct ModeConfig : Record {
    MESSAGE(ModeConfig);
    MEMBER(1, Enable, bool);                  // false: shows as locked
    MEMBER(2, LevelRequire, int32_t);         // account level that unlocks it
    MEMBER(3, LifeTime, Map<Text, int32_t>);  // its keys are the maps offered
    MEMBER(4, CloseTime, Map<Text, int32_t>);
    MEMBER(5, MaxJoin, int32_t);
    MEMBER(6, MaxPlayer, Map<Text, int32_t>);  // players per room, by map
    MEMBER(7, RoomLevels, List<Ref<RangeConfig>>);
    MEMBER(8, Name, Text);                // localisation term
    MEMBER(9, ModeType, game::ModeType);  // lookup key
    MEMBER(10, MaxHealthKit, int32_t);
    MEMBER(11, MaxBandage, int32_t);
    MEMBER(12, MaxFinder, int32_t);
    MEMBER(13, MapDeathLightningConfigs,
           Map<Text, Ref<DeathLightningConfig>>);  // lightning by map; none without an entry
    MEMBER(14, QuitTime, Map<Text, int32_t>);
    MEMBER(15, Energy, int32_t);  // cost of one battle
    MEMBER(16, BackgroundMusics, Map<Text, Ref<BackgroundMusic>>);
    MEMBER(17, DefaultMap, Text);              // preferred map of a random choice
    MEMBER(18, MaxLevel, Map<Text, int32_t>);  // by map: account level above which it is not offered
    MEMBER(19, DefaultMaps, List<Text>);       // further preferences of a random choice, in order
    MEMBER(20, TrialMap, Map<Text, bool>);     // by map: offers a trial through an advert while locked
};

struct ModeGroupConfig : Record {
    MESSAGE(ModeGroupConfig);
    MEMBER(1, Enable, bool);
    MEMBER(2, LevelRequire, int32_t);
    MEMBER(3, Name, Text);
    MEMBER(4, ModeConfigs, List<Ref<ModeConfig>>);
};

// Rules of the player-versus-player modes.
struct PVPConfig : Record {
    MESSAGE(PVPConfig);
    MEMBER(1, ModeGroupConfigs, List<Ref<ModeGroupConfig>>);
    MEMBER(2, SkillConfig, Ref<game::SkillConfig>);
    MEMBER(3, ModeConfigs, List<Ref<ModeConfig>>);  // every mode
    MEMBER(4, GoldRespawn, int32_t);
    MEMBER(5, TimeRespawn, int32_t);                   // seconds before a dead player respawns
    MEMBER(6, BonusScaleFactor, Map<int32_t, float>);  // cash multiplier by place in the battle
    MEMBER(7, ScaleFactor, Ref<game::ScaleFactor>);
    MEMBER(8, HPDrop, Ref<RangeConfig>);
    MEMBER(9, CashRespawn, Map<int32_t, int32_t>);
};

// Rules of the environment modes.
struct PVEConfig : Record {
    MESSAGE(PVEConfig);
    MEMBER(1, RoomConfigs, List<Ref<RoomConfig>>);
    MEMBER(2, ShowBattleActivity, bool);
    MEMBER(3, SkillConfig, Ref<game::SkillConfig>);
    MEMBER(4, Vehicles, List<int32_t>);                     // enemy ids of that kind, for the bullet trail
    MEMBER(5, Helicopters, List<int32_t>);                  // enemy ids of that kind, for the bullet trail
    MEMBER(6, CampaignConfigs, List<Ref<CampaignConfig>>);  // campaign missions
    MEMBER(7, GoldRespawn, int32_t);
    MEMBER(8, TimeEnd, int32_t);  // seconds between the player's death and the end
    MEMBER(9, MaxRespawn, int32_t);
    MEMBER(10, ScaleFactor, Ref<game::ScaleFactor>);
    MEMBER(11, HPDrop, Ref<RangeConfig>);
    MEMBER(12, CashRespawn, Map<int32_t, int32_t>);
    MEMBER(13, DunecrestConfigs, List<Ref<ModeDunecrestConfig>>);  // stages of the defence mode
    MEMBER(14, DunecrestHPDrop, Ref<RangeConfig>);  // percent of health that a health pickup restores
    MEMBER(15, DunecrestScaleFactor, Ref<game::ScaleFactor>);  // reward coefficients of the defence mode
    MEMBER(16, DunecrestReSpawnConfig, Ref<RespawnConfig>);    // respawn rules of the defence mode
    MEMBER(17, MaxHealth, int32_t);
    MEMBER(18, MaxArmy, int32_t);
    MEMBER(19, MaxHeli, int32_t);
    MEMBER(20, MaxNapalm, int32_t);
    MEMBER(21, HuntingConfigs, List<Ref<ModeHuntingConfig>>);
    MEMBER(22, HuntingRespawnConfig, Ref<RespawnConfig>);
    MEMBER(23, MoreTimeConfig, Ref<game::MoreTimeConfig>);
    MEMBER(24, RankDunecrestConfigs, List<Ref<ModeDunecrestConfig>>);    // ranked stages
    MEMBER(25, WeaponDunecrestConfigs, List<Ref<ModeDunecrestConfig>>);  // weapon-trial stages
    MEMBER(26, BossDunecrestConfigs, List<Ref<ModeDunecrestConfig>>);    // boss stages
};

// Solo battles with friends.
struct SoloConfig : Record {
    MESSAGE(SoloConfig);
    MEMBER(1, ModeConfig, Ref<game::ModeConfig>);  // gates the lobby, and gives the lightning per map
    MEMBER(2, DeathLightningConfig, Ref<game::DeathLightningConfig>);
    MEMBER(3, GoldScaleReward, int32_t);
    MEMBER(4, AdScaleReward, int32_t);
    MEMBER(5, ScaleReward, int32_t);
    MEMBER(6, BetMax, int32_t);
    MEMBER(7, BetMin, int32_t);
    MEMBER(8, BetRate, int32_t);
    MEMBER(9, TransactionCost, float);
    MEMBER(10, AdTCDown, float);
    MEMBER(11, BetRange, Array<Text>);     // bets offered, decimal integers
    MEMBER(12, WeaponRange, Array<Text>);  // entries of the lobby's weapon list
    MEMBER(13, RewardCycles, List<Ref<InviteCycle>>);
    MEMBER(14, MapName, Text);  // map of solo battles
};

// Duo team mode with rescue of a downed partner.
struct DuoConfig : Record {
    MESSAGE(DuoConfig);
    MEMBER(1, Enable, bool);
    MEMBER(2, LevelRequire, int32_t);  // account level to start it or to be invited
    MEMBER(3, DBNOs, Array<float>);
    MEMBER(4, TimeRescue, float);      // seconds
    MEMBER(5, DistanceRescue, float);  // a partner closer than this can be rescued
    MEMBER(6, HealthRegen, int32_t);
    MEMBER(7, TimeReduce, float);  // taken off a downed player's countdown at each move
    MEMBER(8, SniperDamageRange, int32_t);
    MEMBER(9, GrenadeDamageRange, int32_t);
    MEMBER(10, BazookaDamageRange, int32_t);
    MEMBER(11, ArmorDefRange, int32_t);
    MEMBER(12, RankpointRange, int32_t);   // largest difference of rank points; 0 no limit
    MEMBER(13, SwapCoolingDown, int32_t);  // seconds between two jumps to the partner
};

// One hunting mission.
struct ModeHuntingConfig : Record {
    MESSAGE(ModeHuntingConfig);
    MEMBER(1, FightConfig,
           Ref<game::FightConfig>);  // the fight; its first level's rounds are the full progress
    MEMBER(2, WeaponRequires, List<int32_t>);
    MEMBER(3, EnemyTypes, List<int32_t>);
    MEMBER(4, IconType, int32_t);
    MEMBER(5, Energy, int32_t);
    MEMBER(6, Small, bool);  // the node's selection marker is smaller
    MEMBER(7, Index, int32_t);
    MEMBER(8, MainMenuIndex, int32_t);
};

// The first-play tutorial.
struct TutorialConfig : Record {
    MESSAGE(TutorialConfig);
    MEMBER(1, Enable, bool);
    MEMBER(2, BattleRewards, List<Ref<RewardItem>>);  // of the tutorial battle
    MEMBER(3, MenuRewards, List<Ref<RewardItem>>);    // of the menu tutorial
    MEMBER(4, MapName, Text);                         // map of the first battle
    MEMBER(5, BossStats, Ref<EnemyStats>);
    MEMBER(6, FightLevelConfig, Ref<game::FightLevelConfig>);  // the tutorial battle
    MEMBER(7, TimeUnlockInfatrySupporter, int32_t);
    MEMBER(8, TimeUnlockNalpalm, int32_t);
    MEMBER(9, TimeUnlockStaticObject, int32_t);  // battle second that unlocks static objects
    MEMBER(10, Weapon1Id, int32_t);
    MEMBER(11, Weapon2Id, int32_t);
    MEMBER(12, TurretId, int32_t);
    MEMBER(13, DunecrestConfigs,
           List<Ref<ModeDunecrestConfig>>);  // defence stages; the first one's levels give the step rewards
    MEMBER(14, UpgradeAllStepId, int32_t);   // step after the weapon-upgrade lesson; 0 means 3
    MEMBER(15, EquipTicketStepId, int32_t);  // step after the equip-ticket lesson
    MEMBER(16, ModeType, int32_t);
};

}
