#pragma once
#include "config/model/Enumerations.h"
#include "core/Members.h"
#include "game.h"

namespace game {

struct DictionaryWrapper;
struct EnemyStats;
struct ListStringWrapper;
struct RadiusDamageArea;
struct RandomRewardType;
struct RangeConfig;
struct RewardItem;

// One spawn entry: some units of one enemy kind.
struct BotSpawnConfig : Record {
    MESSAGE(BotSpawnConfig);
    MEMBER(1, StatId, int32_t);        // id of the base EnemyStats
    MEMBER(2, WeightCount, int32_t);   // number of units
    MEMBER(3, IdleCount, int32_t);     // how many of them stay idle
    MEMBER(4, BossCount, int32_t);     // how many of them spawn as such a boss
    MEMBER(5, SubBossCount, int32_t);  // how many of them spawn as such a boss
    MEMBER(6, TimeSpawn, int32_t);
    MEMBER(7, BotExtend, Ref<EnemyStats>);        // override merged over the base record
    MEMBER_WITH(8, ActiveAfterDie, -1, int32_t);  // -1: active from the start; else kept back until activated
    MEMBER(9, RespawnAfterDie, int32_t);          // respawn rule of a kept-back unit
    MEMBER(10, SpawnRateBase, int32_t);
    MEMBER(11, SpawnRateStep, int32_t);
    MEMBER(12, BigBossCount, int32_t);       // how many of them spawn as such a boss
    MEMBER(13, OccultBossCount, int32_t);    // how many of them spawn as such a boss
    MEMBER(14, AssassinBossCount, int32_t);  // how many of them spawn as such a boss
    MEMBER(15, SpecialBossCount, int32_t);   // how many of them spawn as such a boss
    MEMBER(16, UncannyBossCount, int32_t);   // how many of them spawn as such a boss
    MEMBER(17, FriendCount, int32_t);        // how many spawn on the player's side
    MEMBER(18, NeedPoint, int32_t);          // points that the player needs before the units show
    MEMBER(19, FindPlayerCount, int32_t);    // how many target only the player
    MEMBER(20, HouseIndex, int32_t);         // spawn position on the map
    // The kind's record, or the override when that names a type of its own.
    Ref<EnemyStats> GetEnemyStats(int botId, const List<Ref<EnemyStats>>& enemyStats) const;

    // ---- not used by the game
    int GetBotType(int botId, const List<Ref<EnemyStats>>& enemyStats) const;  // 0 when there is none
};

// Values that override enemy statistics; index: enemy id minus 1.
struct BotArrayConfig : Record {
    MESSAGE(BotArrayConfig);
    MEMBER(1, DataName, List<Ref<ListStringWrapper>>);      // EnemyStats members that the values of a bot set
    MEMBER(2, BotLevel, List<Ref<DictionaryWrapper>>);      // values of ordinary modes
    MEMBER(3, BotLevelRank, List<Ref<DictionaryWrapper>>);  // values of ranked defence missions
    MEMBER(4, BotLevelTut, List<Ref<DictionaryWrapper>>);   // values of the tutorial
    MEMBER(5, BotLevelWeapon, List<Ref<DictionaryWrapper>>);  // values of weapon-trial missions
    MEMBER(6, BotLevelBoss, List<Ref<DictionaryWrapper>>);    // values of boss missions
};

// Global bot settings.
struct BotConfig : Record {
    MESSAGE(BotConfig);
    MEMBER(1, ThreatenAngleShot, float);  // angle within which a shot threatens a bot
    MEMBER(2, BotSilencerPercent, int32_t);
    MEMBER(3, BotMinRank, int32_t);
    MEMBER(4, BotMaxRank, int32_t);
    MEMBER(5, BotRankUpStep, int32_t);
};

// A bot's identity and scoreboard entry.
struct BotNetProfile : Record {
    MESSAGE(BotNetProfile);
    MEMBER(1, CurrentHouseID, int32_t);  // the bot's id in the battle
    MEMBER(2, Kill, int32_t);
    MEMBER(3, Region, int32_t);
    MEMBER(4, Name, Text);
    MEMBER(5, Weapon, int32_t);  // weapon id
    MEMBER(6, Score, int32_t);
};

// One bot shot.
struct BotFireData : Record {
    MESSAGE(BotFireData);
    MEMBER(1, BotID, int32_t);
    MEMBER(2, TargetIsPlayer, bool);
    MEMBER(3, TargetID, int32_t);
    MEMBER(4, IsUsingSilencer, bool);
};

// One hit on a bot.
struct BotChangeHealthData : Record {
    MESSAGE(BotChangeHealthData);
    MEMBER(1, ShooterIsPlayer, bool);
    MEMBER(2, ShooterID, int32_t);
    MEMBER(3, TargetID, int32_t);  // CurrentHouseID of the bot that was hit
    MEMBER(4, Damage, int32_t);
};

// Number of bosses of each kind.
struct BossInfo : Record {
    MESSAGE(BossInfo);
    MEMBER(1, Boss, int32_t);
    MEMBER(2, SubBoss, int32_t);
    MEMBER(3, BigBoss, int32_t);
    MEMBER(4, OccultBoss, int32_t);
    MEMBER(5, AssassinBoss, int32_t);
    MEMBER(6, SpecialBoss, int32_t);
    MEMBER(7, UncannyBoss, int32_t);
};

// Reward for killing one kind of boss.
struct KillBossInfo : Record {
    MESSAGE(KillBossInfo);
    MEMBER(1, Amount, int32_t);
    MEMBER(2, Rewards, List<Ref<RewardItem>>);
    int GetCashReward() const;  // 0 for none, and for a range
    int GetExpReward() const;
    List<Ref<RewardItem>> GetRewardScale(float scale) const;  // new items with divided amounts; never null
};

// A burst attack.
struct AIAttackConfig : Record {
    MESSAGE(AIAttackConfig);
    MEMBER(1, Amount, int32_t);
    MEMBER(2, Distance, int32_t);
    MEMBER(3, Delay, float);
    MEMBER(4, Radius, float);
    MEMBER(5, Damage, int32_t);
};

// One enemy kind of the older model.
struct AIConfig : Record {
    MESSAGE(AIConfig);
    MEMBER(1, ID, int32_t);
    MEMBER(2, Health, int32_t);
    MEMBER(3, MoveSpeed, float);
    MEMBER(4, AttackDamageHuman, int32_t);
    MEMBER(5, AttackDamageBuilding, int32_t);
    MEMBER(6, ErrorHit, int32_t);
    MEMBER(7, Range, Ref<RangeConfig>);
    MEMBER(8, RandomRewardType, Ref<game::RandomRewardType>);
    MEMBER(9, ShowRange, int32_t);
    MEMBER(10, HealthReward, int32_t);
    MEMBER(11, ThermalReward, int32_t);
    MEMBER(12, RespawnTime, int32_t);
    MEMBER(13, AttackTime, int32_t);
    MEMBER(14, AttackTown, bool);
    MEMBER(15, ShootToAttack, bool);
    MEMBER(16, FindToRun, bool);
    MEMBER(17, Name, Text);
    MEMBER(18, RadiusDamageAreas, List<Ref<RadiusDamageArea>>);
    MEMBER(19, RunSpeed, float);
    MEMBER(20, RunTime, float);
    MEMBER(21, RestTime, float);
    MEMBER(22, WanderTime, float);
    MEMBER(23, DamageSlotScale, Map<DamageSlot, float>);
    MEMBER(24, AIAttackConfig, Ref<game::AIAttackConfig>);
    MEMBER(25, Type, int32_t);
    MEMBER(26, WeaponIds, List<int32_t>);
    MEMBER(27, BotSpawn, Map<int32_t, int32_t>);
    MEMBER(28, MaxSpawn, Map<int32_t, int32_t>);
    MEMBER(29, ShootAndRun, bool);
    MEMBER(30, Model, Text);
};

}
