#pragma once
#include "core/Members.h"
#include "game.h"

namespace game {

struct ArmorData;
struct FarmRemain;
struct SupporterData;
struct TurretData;
struct WeaponData;

// Loadout and kits of a battle; base of the player model.
struct PlayerData : Record {
    MESSAGE(PlayerData);
    MEMBER(1, WeaponDatas, List<Ref<WeaponData>>);
    MEMBER(2, ArmorDatas, List<Ref<ArmorData>>);
    MEMBER(3, HealthKitCount, int32_t);
    MEMBER(4, FinderCount, int32_t);
    MEMBER(5, PiercingCount, int32_t);  // piercing kits
    MEMBER(6, Region, Text);
    MEMBER(7, DoubleRewardCount, int32_t);
    MEMBER(8, BandageKitCount, int32_t);
    MEMBER(9, FarmCash, Ref<FarmRemain>);        // how many more such pickups may be collected
    MEMBER(10, FarmHealthKit, Ref<FarmRemain>);  // how many more such pickups may be collected
    MEMBER(11, FarmFinder, Ref<FarmRemain>);     // how many more such pickups may be collected
    MEMBER(12, FarmBandage, Ref<FarmRemain>);    // how many more such pickups may be collected
    MEMBER(13, FarmRocket, Ref<FarmRemain>);     // how many more such pickups may be collected
    MEMBER(14, FarmGrenade, Ref<FarmRemain>);    // how many more such pickups may be collected
    MEMBER(15, TurretDatas, List<Ref<TurretData>>);
    MEMBER(16, SupporterDatas, List<Ref<SupporterData>>);
    MEMBER(0, AccountName, Text);  // nickname in chat, lobby and battle; JSON only
};

// A weapon in the battle loadout.
struct WeaponData : Record {
    MESSAGE(WeaponData);
    MEMBER(1, WeaponId, int32_t);
    MEMBER(2, AccessoryLevel, List<int32_t>);      // level per feature; index is AccessoryType minus 1
    MEMBER(3, AmmoAmount, Map<int32_t, int32_t>);  // rounds by ammunition id
    MEMBER(4, ScopeLevel, int32_t);
};

// Armour in the battle loadout.
struct ArmorData : Record {
    MESSAGE(ArmorData);
    MEMBER(1, ArmorId, int32_t);
    MEMBER(2, ArmorLevel, int32_t);
    MEMBER(3, Reliability, int32_t);  // durability in battle
};

// A turret in the battle loadout.
struct TurretData : Record {
    MESSAGE(TurretData);
    MEMBER(1, TurretId, int32_t);
    MEMBER(2, TurretLevel, int32_t);
    MEMBER(3, Reliability, int32_t);  // durability in battle
};

// A supporter in the battle loadout.
struct SupporterData : Record {
    MESSAGE(SupporterData);
    MEMBER(1, Id, int32_t);
    MEMBER(2, Level, int32_t);
};

}
