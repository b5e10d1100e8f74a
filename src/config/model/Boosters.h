#pragma once
#include "config/model/Enumerations.h"
#include "core/Members.h"
#include "game.h"

namespace game {

struct AmmoAttribute;
struct BoosterAttribute;
struct BossInfo;
struct BotSpawnConfig;
struct BuyInfo;
struct TicketAttribute;

// One kind of consumable.
struct Booster : Record {
    MESSAGE(Booster);
    MEMBER(1, Id, int32_t);
    MEMBER(2, Name, Text);                      // localisation term
    MEMBER(3, Description, Text);               // localisation term
    MEMBER(4, BoosterType, game::BoosterType);  // what it does; battle code finds it by this
    MEMBER(5, BoosterAttribute, Ref<game::BoosterAttribute>);
    MEMBER(6, BuyInfoWithLevel,
           Map<int32_t, Ref<BuyInfo>>);                 // prices by the account level from which they apply
    MEMBER(7, BoosterShowType, game::BoosterShowType);  // loadout that offers it
    MEMBER(8, Affect, game::Affect);                    // side effect on enemies
    Ref<BuyInfo> GetBuyInfoByLevel(int level) const;    // null below all prices
};

// Effect values of a booster.
struct BoosterAttribute : Record {
    MESSAGE(BoosterAttribute);
    MEMBER(1, Duration, float);                           // of a regeneration over time
    MEMBER(2, HealthRegen, float);                        // health restored
    MEMBER(3, Time, float);                               // effect time
    MEMBER(4, Cooldown, int32_t);                         // between uses
    MEMBER(5, CastTime, int32_t);                         // time needed to apply it
    MEMBER(6, DamageScale, float);                        // damage factor
    MEMBER(7, BotStatConfig, List<Ref<BotSpawnConfig>>);  // units that it spawns
    MEMBER(8, AmmoAttribute, Ref<game::AmmoAttribute>);   // its projectile
    MEMBER(9, AffectValue, float);                        // strength of the side effect
};

// One kind of ticket; it changes what a battle spawns and rewards.
struct Ticket : Record {
    MESSAGE(Ticket);
    MEMBER(1, Id, int32_t);
    MEMBER(2, Name, Text);         // localisation term
    MEMBER(3, Description, Text);  // localisation term
    MEMBER(5, TicketAttribute, Ref<game::TicketAttribute>);
    MEMBER(
        6, BuyInfoWithLevel,
        Map<int32_t, Ref<BuyInfo>>);  // prices by account level, or by supporter level for supporter tickets
    MEMBER(7, Model, Text);           // display model in the resource folder "Ticket/"
    MEMBER(8, Hide, bool);            // not sold
    Ref<BuyInfo> GetBuyInfoByLevel(int level) const;  // null below all prices
    int GetSupporterIdByTicket() const;               // whose calls it adds to; 0 none
    bool IsDunecrestTicket() const;                   // has a bonus of the defence mode
    bool IsRewardTicket() const;                      // raises the reward of any boss but the main one

    // ---- not used by the game
    bool IsSpendTicket(const BossInfo& bossInfo) const;  // the battle had a boss whose reward it raises
};

// Effects of a ticket: numbers 1-16 sniper mode, 17-28 defence mode.
struct TicketAttribute : Record {
    MESSAGE(TicketAttribute);
    MEMBER(1, SpecialSpawnRate, float);   // spawn rate of that boss kind, a fraction
    MEMBER(2, AssassinSpawnRate, float);  // spawn rate of that boss kind, a fraction
    MEMBER(3, UncannySpawnRate, float);   // spawn rate of that boss kind, a fraction
    MEMBER(4, SubSpawnRate, float);       // spawn rate of that boss kind, a fraction
    MEMBER(5, AllSpawnRate, float);       // spawn rate added for every boss kind
    MEMBER(6, Time, int32_t);
    MEMBER(7, SpecialRewardScale, float);
    MEMBER(8, AssassinRewardScale, float);
    MEMBER(9, UncannyRewardScale, float);
    MEMBER(10, SubRewardScale, float);
    MEMBER(11, AllRewardScale, float);   // reward scale added for every boss kind
    MEMBER(12, OccultSpawnRate, float);  // spawn rate of that boss kind, a fraction
    MEMBER(13, OccultRewardScale, float);
    MEMBER(14, BigSpawnRate, float);  // spawn rate of that boss kind, a fraction
    MEMBER(15, BigRewardScale, float);
    MEMBER(16, MainRewardScale, float);    // reward scale of the main boss
    MEMBER(17, MissileSpawnRate, float);   // hastens health pickups, despite its name
    MEMBER(18, HealSpawnRate, float);      // hastens rocket pickups, despite its name
    MEMBER(19, MachineGunPowerup, float);  // damage bonus of that gun
    MEMBER(20, SupportGunPowerup, float);  // damage bonus of that gun
    MEMBER(21, DurabilityBonus, float);
    MEMBER(22, ArmorBonus, float);           // reduces the damage taken
    MEMBER(23, RepairKit, float);            // extra calls of that supporter
    MEMBER(24, InfantryCall, float);         // extra calls of that supporter
    MEMBER(25, HelicopterCall, float);       // extra calls of that supporter
    MEMBER(26, NapalmCall, float);           // extra calls of that supporter
    MEMBER(27, AirDrop, float);              // extra calls of that supporter
    MEMBER(28, ScaleAmmoSupportGun, float);  // ammunition scale of the support gun
    // Add the other's effects of one mode.
    void DunecrestExtend(const TicketAttribute& more);

    // ---- not used by the game
    void SniperExtend(const TicketAttribute& more);
};

// Ticket ids by mode.
struct TicketTypeConfig : Record {
    MESSAGE(TicketTypeConfig);
    MEMBER(1, Sniper, List<int32_t>);
    MEMBER(2, Dunecrest, List<int32_t>);
    MEMBER(3, Hunting, List<int32_t>);
};

}
