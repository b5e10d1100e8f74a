#pragma once
#include "core/Members.h"
#include "game.h"

namespace game {

struct BackgroundMusic;
struct BotSpawnConfig;
struct FightLevelConfig;
struct FightRoundConfig;
struct LocalSpawnConfig;
struct RandomRewardType;
struct RangeConfig;
struct RewardItem;
struct RoomConfig;
struct RoomLevelConfig;
struct TownConfig;

// One fight: a defence stage or a hunting mission.
struct FightConfig : Record {
    MESSAGE(FightConfig);
    MEMBER(1, Name, Text);               // localisation term
    MEMBER(2, Description, Text);        // localisation term
    MEMBER(3, Range, Ref<RangeConfig>);  // Min is the account level needed
    MEMBER(4, MapName, Text);
    MEMBER(5, Score, int32_t);                            // stage number and lookup key
    MEMBER(6, QuitTime, int32_t);                         // seconds before the player may leave; 0 default
    MEMBER(7, FightLevels, List<Ref<FightLevelConfig>>);  // in play order
    MEMBER(8, MustKillBoss, bool);                        // levels open one after the other
    MEMBER(9, RequiredLevel, bool);                       // account-level locks apply
    MEMBER(10, RequiredWeapon, bool);                     // checks the recommended gear before play
    MEMBER(11, RequiredLowWeapon, bool);                  // the same, matched exactly
    MEMBER(12, RequiredScore, int32_t);                   // ranked stage: recommends up to this defence score
};

struct FightLevelConfig : Record {
    MESSAGE(FightLevelConfig);
    MEMBER(1, Range, Ref<RangeConfig>);     // Min is the account level that opens it
    MEMBER(2, Primaries, List<int32_t>);    // weapon ids that its bots may carry
    MEMBER(3, Secondaries, List<int32_t>);  // weapon ids that its bots may carry
    MEMBER(4, Tertiaries, List<int32_t>);   // weapon ids that its bots may carry
    MEMBER(5, BackgroundMusic, Ref<game::BackgroundMusic>);
    MEMBER(6, FightRounds, List<Ref<FightRoundConfig>>);  // in order; their number is the full progress
    MEMBER(7, Score, int32_t);                            // number of the stage that it belongs to
    MEMBER(8, MapName, Text);
    MEMBER(9, TurretIndex, int32_t);             // turret variant of the map
    MEMBER(10, UndyingRound, int32_t);           // round without death; -1 every round, 0 none
    MEMBER(11, Rewards, List<Ref<RewardItem>>);  // of the first win
    MEMBER(12, WeaponRequires, List<int32_t>);   // recommended
    MEMBER(13, TurretRequires, List<int32_t>);   // recommended
    MEMBER(14, RequiredWeapon, bool);
    MEMBER(15, RequiredLowWeapon, bool);               // recommended weapons must be matched exactly
    MEMBER(16, RePlayRewards, List<Ref<RewardItem>>);  // of later wins; null: Rewards again; empty: nothing
    MEMBER(17, TryWeaonId, int32_t);                   // weapon lent for a weapon trial
    MEMBER(18, TryWeaponEventId, int32_t);             // event of the weapon trial
    MEMBER(19, IconId, int32_t);                       // enemy icon that the mission panel shows
    MEMBER(20, TimeStar, int32_t);                     // seconds within which a win earns the time star
    MEMBER(21, AchievementAmount, int32_t);            // amount that earns the third star
    MEMBER(22, AchievementType, int32_t);              // kind of that achievement
    MEMBER(23, TimeStar2, int32_t);                    // second time limit, for the third star; 0 none
    MEMBER(24, BotKilled, Map<int32_t, int32_t>);      // kills by enemy id that earn the third star
};

// One round of a fight level.
struct FightRoundConfig : Record {
    MESSAGE(FightRoundConfig);
    MEMBER(1, RandomRewardType, Ref<game::RandomRewardType>);
    MEMBER(2, TownConfig, Ref<game::TownConfig>);
    MEMBER(3, TimeEnd, int32_t);
    MEMBER(4, BotKilled, Map<int32_t, int32_t>);          // kills by enemy type that clear the round
    MEMBER(5, BotStatConfig, List<Ref<BotSpawnConfig>>);  // enemies that spawn
    MEMBER(6, BotLimit, int32_t);                         // bot limit handed to the spawner
};

// Older round record.
struct RoundConfig : Record {
    MESSAGE(RoundConfig);
    MEMBER(1, BotKill, int32_t);
    MEMBER(2, MaxSpawn, Map<int32_t, int32_t>);
    MEMBER(3, TimeAttack, int32_t);
    MEMBER(4, CrazySpeed, int32_t);
    MEMBER(5, CrazyAmount, int32_t);
    MEMBER(6, RandomRewardType, Ref<game::RandomRewardType>);
    MEMBER(7, TownConfig, Ref<game::TownConfig>);
    MEMBER(8, TimeEnd, int32_t);
    MEMBER(9, BotKillType, Map<int32_t, int32_t>);
};

// One campaign mission.
struct CampaignConfig : Record {
    MESSAGE(CampaignConfig);
    MEMBER(1, RoomConfig, Ref<game::RoomConfig>);  // quest texts use its Name and Score
    MEMBER(2, WeaponRequires, List<int32_t>);
    MEMBER(3, ArmorRequires, List<int32_t>);
    MEMBER(4, Rewards, List<Ref<RewardItem>>);
    MEMBER(5, EnemyTypes, List<int32_t>);
    MEMBER(6, IconType, int32_t);
    MEMBER(7, Energy, int32_t);
    MEMBER(8, Small, bool);  // the node's selection marker is smaller
    MEMBER(9, Index, int32_t);
    MEMBER(10, MainMenuIndex, int32_t);
};

// A room of the environment modes.
struct RoomConfig : Record {
    MESSAGE(RoomConfig);
    MEMBER(1, Name, Text);  // localisation term
    MEMBER(2, Range, Ref<RangeConfig>);
    MEMBER(3, RoomLevels, List<Ref<RoomLevelConfig>>);
    MEMBER(4, LifeTime, int32_t);
    MEMBER(5, CloseTime, int32_t);
    MEMBER(6, MapName, Text);
    MEMBER(7, Score, int32_t);  // matched by quest texts
    MEMBER(8, Description, Text);
    MEMBER(9, QuitTime, int32_t);
    MEMBER(10, LocalSpawnConfigs, List<Ref<LocalSpawnConfig>>);
    MEMBER(11, MustKillBoss, bool);
    MEMBER(12, RequiredLevel, bool);
};

struct RoomLevelConfig : Record {
    MESSAGE(RoomLevelConfig);
    MEMBER(1, Range, Ref<RangeConfig>);
    MEMBER(2, BotStatConfig, List<Ref<BotSpawnConfig>>);
    MEMBER(3, Primaries, List<int32_t>);
    MEMBER(4, Secondaries, List<int32_t>);
    MEMBER(5, Tertiaries, List<int32_t>);
    MEMBER(6, AIStatConfig, List<Ref<BotSpawnConfig>>);
    MEMBER(7, Boss, Map<int32_t, int32_t>);
    MEMBER(8, Score, int32_t);
    MEMBER(9, MapName, Text);
    MEMBER(10, BackgroundMusic, Ref<game::BackgroundMusic>);
    MEMBER(11, NoEndGame, bool);
    MEMBER(12, LifeTime, int32_t);
};

struct TownConfig : Record {
    MESSAGE(TownConfig);
    MEMBER(1, ID, int32_t);
    MEMBER(2, Name, Text);
    MEMBER(3, Health, int32_t);
};

// Mission goals; held by no record.
struct MissionConfig : Record {
    MESSAGE(MissionConfig);
    MEMBER(1, KillAI, Map<int32_t, int32_t>);
    MEMBER(2, Time, int32_t);
    MEMBER(3, ProtectTown, Map<int32_t, int32_t>);
};

}
