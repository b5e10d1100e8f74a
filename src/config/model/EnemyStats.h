#pragma once
#include "config/model/EnemyType.h"
#include "config/model/Enumerations.h"
#include "core/Members.h"
#include "game.h"

namespace game {

struct AmmoAttribute;
struct CarryAttribute;
struct HitRewardType;
struct KillAttribute;
struct RadiusDamageArea;
struct RandomRewardType;
struct SkillPoison;
struct TurretAttribute;
struct WeakPointAttribute;

// One kind of enemy; also the override merged over it.
struct EnemyStats : Record {
    static constexpr core::Type NamedType{
        .kind = core::Kind::Int32, .width = sizeof(int32_t), .names = &EnemyTypeNames};
    MESSAGE(EnemyStats);
    MEMBER(1, Id, int32_t);
    MEMBER(2, bravery, int32_t);  // 0-100; threatened when a random 0-99 exceeds it
    MEMBER(3, health, int32_t);
    MEMBER(4, attackDuration, float);           // seconds of one attack phase
    MEMBER(5, attackDurationChange, float);     // added per level
    MEMBER(6, attackRate, float);               // firing rate
    MEMBER(7, attackRateChange, float);         // added per level
    MEMBER(8, damageMinPercent, float);         // bounds of the damage drawn for one hit
    MEMBER(9, damageMinPercentChange, float);   // added per level
    MEMBER(10, damageMaxPercent, float);        // bounds of the damage drawn for one hit
    MEMBER(11, damageMaxPercentChange, float);  // added per level
    MEMBER(12, findPlayerOnly, bool);           // targets and damages the player only
    MEMBER(13, searchDuration, float);          // seconds of search before giving up
    MEMBER(14, searchDurationChange, float);    // added per level
    MEMBER(15, searchInterval, float);          // seconds between two searches
    MEMBER(16, searchIntervalChange, float);    // added per level
    MEMBER(17, FOVHorizontal, float);
    MEMBER(18, FOVHorizontalChange, float);  // added per level
    MEMBER(19, FOVHorizontalCounter, float);
    MEMBER(20, FOVHorizontalCounterChange, float);  // added per level
    MEMBER(21, attackInaccuracy, float);            // aiming error against the player
    MEMBER(22, attackInaccuracyChange, float);      // added per level
    MEMBER(23, armorBody, int32_t);
    MEMBER(24, armorBodyChange, int32_t);  // added per level
    MEMBER(25, armorHead, int32_t);
    MEMBER(26, armorHeadChange, int32_t);            // added per level
    MEMBER(27, armorAutopodium, int32_t);            // armour of the limbs
    MEMBER(28, armorAutopodiumChange, int32_t);      // added per level
    MEMBER(29, damageOnBot, int32_t);                // damage of one hit on another bot
    MEMBER(30, damageOnBotChange, int32_t);          // added per level
    MEMBER(31, attackOnBotDuration, float);          // seconds of one attack phase against bots
    MEMBER(32, attackOnBotDurationChange, float);    // added per level
    MEMBER(33, attackOnBotRate, float);              // firing rate against bots
    MEMBER(34, attackOnBotRateChange, float);        // added per level
    MEMBER(35, attackOnBotInaccuracy, float);        // aiming error against bots
    MEMBER(36, attackOnBotInaccuracyChange, float);  // added per level
    MEMBER(37, Level, int32_t);                      // shown for the enemy
    MEMBER(38, HPRestoreDelay, float);               // seconds from the first hit to the first restore tick
    MEMBER(39, HPRestoreTotal, int32_t);             // health to give back
    MEMBER(40, HPRestorePerTick, int32_t);           // health given back per tick
    MEMBER(41, HPRestoreInterval, float);            // seconds between two ticks
    MEMBER(42, AttackHideTime, float);               // time in cover between attacks
    MEMBER(43, AttackShowTime, float);               // time exposed while attacking
    MEMBER(44, InstantKillRateBase, float);
    MEMBER(45, InstantKillRateStep, float);  // growth of the one-shot chance per shot fired
    // A plain number to all who store it; content writes the names of EnemyType.
    template <class S> static constexpr core::Member row(core::MemberRow<__COUNTER__>, S*) {
        return {"Type", 46, offsetof(S, Type), &NamedType};
    }
    int32_t Type = 0;
    MEMBER(47, TimeSpawn, int32_t);  // second of the round; negative: at once; 0: paced by TimeSpawnDelay
    MEMBER(48, RandomRewardType, Ref<game::RandomRewardType>);  // loot dropped on death
    MEMBER(49, AmmoAttribute, Ref<game::AmmoAttribute>);        // ammunition that it fires
    MEMBER(50, Star, float);
    MEMBER(51, Model, Text);       // object template
    MEMBER(52, NotRespawn, bool);  // stays dead
    MEMBER(53, IsBoss, bool);      // main boss
    MEMBER(54, moveSpeed, float);
    MEMBER(55, moveSpeedChange, float);                       // added per level
    MEMBER(56, TurretAttribute, Ref<game::TurretAttribute>);  // turret of armed vehicles
    MEMBER(57, Weaknesses, List<Ref<WeakPointAttribute>>);
    MEMBER(58, KillAttribute, Ref<game::KillAttribute>);  // framing of the kill camera
    MEMBER(59, attackTimeOut, float);                     // longest attack in seconds; 0: none
    MEMBER(60, attackTimeOutChange, float);               // added per level
    MEMBER(61, NotHide, bool);                            // with NotRespawn, the dead bot stays visible
    MEMBER(62, IsSubBoss, bool);
    MEMBER(63, distanceFindPoint, float);        // how far its next way point may be; 0: it stays
    MEMBER(64, distanceFindPointChange, float);  // per level; not applied
    MEMBER(65, CashDropRate, float);             // chance 0-1 of dropping it
    MEMBER(66, CashDrop, int32_t);
    MEMBER(67, RewardType, int32_t);
    MEMBER(68, TimeReSpawn, int32_t);  // respawn delay
    MEMBER(69, MoveType, uint8_t);     // kind of spawn position that it needs
    MEMBER(70, IsBigBoss, bool);
    MEMBER(71, armorEye, int32_t);
    MEMBER(72, armorEyeChange, int32_t);  // per level; not applied
    MEMBER(73, armorHeart, int32_t);
    MEMBER(74, armorHeartChange, int32_t);  // per level; not applied
    MEMBER(75, armorBird, int32_t);
    MEMBER(76, armorBirdChange, int32_t);  // per level; not applied
    MEMBER(77, IsOccultBoss, bool);
    MEMBER(78, IsAssassinBoss, bool);
    MEMBER(80, IsSpecialBoss, bool);
    MEMBER(81, IconType, uint8_t);  // icon in boss indicators
    MEMBER(82, IsUncannyBoss, bool);
    MEMBER(83, HitRewardType, Ref<game::HitRewardType>);         // loot by the damage of one hit
    MEMBER(84, CarryAttributes, List<Ref<CarryAttribute>>);      // troops that it carries and drops
    MEMBER(85, RadiusDamageAreas, List<Ref<RadiusDamageArea>>);  // rings of damage when it explodes
    MEMBER(86, IsFriend, bool);                                  // fights on the player's side
    MEMBER(87, Tip, int32_t);
    MEMBER(88, ExpDropRate, float);  // chance 0-1 of dropping it
    MEMBER(89, ExpDrop, int32_t);
    MEMBER(90, Point, int32_t);              // points for the kill
    MEMBER(91, BotName, Text);               // displayed name
    MEMBER(92, lowHealthPercent, float);     // health percentage below which it smokes
    MEMBER(93, timeToExplosion, float);      // of a badly hit machine; 0: at once, with EnemyExplosion never
    MEMBER(94, operatingRadius, float);      // how near to the player vehicles choose theirs
    MEMBER(95, AttackStartTime, float);      // delay before the first attack
    MEMBER(96, LowSpeed, float);             // movement speed of heavy soldiers
    MEMBER(97, Flame, Ref<SkillPoison>);     // damage over time of flame weapons
    MEMBER(98, MaxAttack, int32_t);          // most attacks
    MEMBER(99, AttackStartTime2, float);     // first-attack delay of the second attack variant
    MEMBER(100, dangerHight, float);         // height below which a parachutist is in danger
    MEMBER(101, BazookaScaleDamage, float);  // damage multiplier of the player's rocket launchers; 0 none
    MEMBER(102, FireStyle, Array<float>);    // chance of each attack kind of aircraft
    MEMBER(103, spawnConfigIndex, int32_t);  // spawn entry that it came from; set by the battle
    MEMBER(104, TimeSpawnDelay, int32_t);    // pacing delay when TimeSpawn is 0
    MEMBER(105, BotAmount, int32_t);         // units that it counts for in the bot total
    MEMBER(106, Slowmotion, int32_t);        // above 0: the kill plays in slow motion
    MEMBER(107, BodyScaleDamage, float);     // damage multiplier of the body zone
    EnemyStats() = default;
    EnemyStats(const EnemyStats&) = default;
    EnemyStats& operator=(const EnemyStats&) = default;
    // A kind's record for one unit: what has a growth per level grows `mul` times, but never below 0. Flags
    // of the base do not count, apart from IsUncannyBoss. A null base gives an empty record.
    explicit EnemyStats(const Ref<EnemyStats>& statBase, int mul = 0, bool isBoss = false,
                        bool isSubBoss = false, bool isBigBoss = false, bool isOccultBoss = false,
                        bool isAssassinBoss = false, bool isSpecialBoss = false, bool isFriend = false);

    // Takes over what the other record sets: 0 and empty texts mean "as it was". Flags stay. With `replace`,
    // numbers that now hold -100 become 0, as does the icon 255.
    void Extend(const Ref<EnemyStats>& stat, bool replace);

    bool IsABoss() const { return GetBossType() != BossType::None; }
    bool IsMarkEnemy() const { return IsABoss() || IsFriend; }
    BossType GetBossType() const;
    // Whether the other is on its side. `pass` is the answer for two enemies.
    bool IsMyFriend(const EnemyStats& stat, bool pass) const {
        return IsFriend ? stat.IsFriend : !stat.IsFriend && pass;
    }

    // ---- kinds, by Type
    bool Is(EnemyType type) const { return Type == int(type); }
    bool IsOneOf(std::initializer_list<EnemyType> types) const {
        return std::ranges::count(types, EnemyType(Type)) > 0;
    }
    bool IsSoldier() const { return Type <= int(EnemyType::Rocketeer); }
    bool IsVehicle() const { return IsTank() || IsVehicleNoTank(); }
    bool IsVehicleNoTank() const { return IsOneOf({EnemyType::Car, EnemyType::GunCar}); }
    bool IsTank() const { return Is(EnemyType::Tank); }
    bool IsHelicopter() const { return IsOneOf({EnemyType::GunHelicopter, EnemyType::RocketHelicopter}); }
    bool IsBoat() const { return Is(EnemyType::Boat); }
    bool IsAircraft() const { return Is(EnemyType::Plane); }
    bool IsSuicideAttack() const { return Is(EnemyType::Runner); }
    bool IsDrone() const { return Is(EnemyType::Drone); }
    bool IsHeliFireAnimator() const { return Is(EnemyType::ClipHelicopter); }
    bool IsBoeingCarryAnimator() const { return Is(EnemyType::AirLifter); }
    bool IsHeliCarryAnimator() const { return Is(EnemyType::RopeHelicopter); }
    bool IsTankDesant() const { return Is(EnemyType::TroopTank); }
    bool IsAirDrop() const { return Is(EnemyType::AirDrop); }
    bool IsStaticObject() const { return Is(EnemyType::StaticObject); }
    bool IsAirplane() const { return Is(EnemyType::Airliner); }
    bool IsStaticDropObject() const { return Is(EnemyType::DroppedObject); }
    bool IsSwimmingCar() const { return Is(EnemyType::SwimmingCar); }
    bool IsFlamer() const { return Is(EnemyType::Flamer); }
    bool IsFlowFlamer() const { return Is(EnemyType::FlowFlamer); }
    bool IsThrowerFlamer() const { return Is(EnemyType::ThrowerFlamer); }
    bool IsBallFlamer() const { return Is(EnemyType::BallFlamer); }
    bool IsSpecialFlamer() const { return Is(EnemyType::SpecialFlamer); }
    bool IsHe111() const { return Is(EnemyType::Bomber); }
    bool IsHeavy() const { return IsHeavyBzk() || IsHeavySuicide(); }
    bool IsHeavyBzk() const { return Is(EnemyType::Heavy); }
    bool IsHeavySuicide() const { return Is(EnemyType::HeavyRunner); }
    bool IsBattleShip() const { return IsBattleShipRocket() || IsBattleShipBzk(); }
    bool IsBattleShipRocket() const { return Is(EnemyType::RocketBoat); }
    bool IsBattleShipBzk() const { return Is(EnemyType::Gunboat); }
    bool IsArmorRocket() const { return Is(EnemyType::MissileTruck); }
    bool IsBotRocket() const { return Is(EnemyType::Rocket); }
    bool IsParachuteBomb() const { return Is(EnemyType::ParachuteBomb); }
    bool IsHeliTransport() const {
        return IsOneOf({EnemyType::TransportHelicopter, EnemyType::TroopHelicopter});
    }
    bool IsFlameTank() const { return Is(EnemyType::FlameTank); }
    bool IsJeepCar() const { return Is(EnemyType::Jeep); }
    bool IsAircraft2() const { return Is(EnemyType::StrikePlane); }
    bool IsBTRP() const { return Is(EnemyType::TroopCarrier); }
    bool IsCarSuicide() const { return Is(EnemyType::CarBomb); }
    bool IsStuGIVP() const { return Is(EnemyType::AssaultGun); }
    bool IsVehicleBossPositition() const { return Is(EnemyType::HeavyCar); }
    bool DontShowBulletCam() const;  // its death shows no bullet camera
    bool IsLockTarget() const;       // guided weapons can lock on it
    bool Bleeds() const;             // who fights on foot, with some exceptions
};

}
