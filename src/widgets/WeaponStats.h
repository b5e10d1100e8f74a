#pragma once
#include "config/model/Enumerations.h"
#include "core/Object.h"
#include "game.h"
#include <array>

// What a weapon can do, and what its slots add to it. A slot is an accessory or a kind of ammunition: the
// entries of an accessory begin with level 1, those of ammunition with level 0. `owned` may be null.
namespace game {

struct UpgradeInfo;
struct Weapon;
struct WeaponInfo;

ENUM(WeaponStat, uint8_t, Damage, DamagePVE, SpreadNormal, SpreadAim, Zoom, Magazine, Reload, Range, FireRate,
     Velocity, TargetAngle, Radius, Reserve);

struct WeaponStats {
    static constexpr int Count = int(WeaponStat::Reserve) + 1;
    std::array<float, Count> values{};

    float& operator[](WeaponStat stat) { return values[size_t(stat)]; }
    float operator[](WeaponStat stat) const { return values[size_t(stat)]; }
    WeaponStats& operator+=(const WeaponStats& other);
    WeaponStats operator-(const WeaponStats& other) const;
};

// How a row shows it.
struct StatLook {
    Text name;
    float scale;  // of its bar
    bool lessIsBetter = false;
};
StatLook LookOf(WeaponStat stat, const Ref<Weapon>& weapon);

inline bool IsAmmoSlot(AccessoryType slot) { return slot >= AccessoryType::Rocket; }
int EntriesOf(const Weapon& weapon, AccessoryType slot);
int TopLevelOf(const Weapon& weapon, AccessoryType slot);
int LevelOf(const Ref<WeaponInfo>& owned, AccessoryType slot);
inline int EntryAt(AccessoryType slot, int level) { return IsAmmoSlot(slot) ? level : level - 1; }
// The terms of the step that leads to this level; null when there is none.
Ref<UpgradeInfo> StepTo(const Weapon& weapon, AccessoryType slot, int level);
// Whether the slot's last step is so new that the next one must wait, if there is one and the player has the
// level for it. It counts in battles all the same.
bool IsWaiting(const Weapon& weapon, const Ref<WeaponInfo>& owned, AccessoryType slot);

WeaponStats StatsOfSlot(const Weapon& weapon, AccessoryType slot, int level);
WeaponStats BaseStats(const Weapon& weapon);  // as it is sold
// The level that battles count: the best that was bought. An older scope that is mounted changes only the
// zoom.
int LevelInUse(const Weapon& weapon, const Ref<WeaponInfo>& owned, AccessoryType slot);
WeaponStats CurrentStats(const Weapon& weapon, const Ref<WeaponInfo>& owned, bool mountedScope = false);
WeaponStats BestStats(const Weapon& weapon);

}
