/*
 * Works out a weapon's statistics from its own values and what its slots add. StatsOfSlot gives
 * the share of one slot at one level, sum adds up these shares, and withBase joins them to the
 * weapon. BestStats and CurrentStats take the same path and differ in the levels they ask for: the
 * top ones, or those of the owned weapon. The remaining functions find upgrade steps and levels in
 * the weapon's lists.
 */
#include "widgets/WeaponStats.h"
#include "config/model/Account.h"
#include "config/model/Ammunition.h"
#include "config/model/Damage.h"
#include "config/model/Upgrades.h"
#include "config/model/Weapons.h"
#include "config/rules/Find.h"
#include "state/queries/MaximumStats.h"
#include "state/queries/Upgrades.h"
#include "text/ArsenalTexts.h"
#include "widgets/offers/GearTerms.h"

namespace game {

WeaponStats& WeaponStats::operator+=(const WeaponStats& other) {
    for (size_t i = 0; i < values.size(); ++i) values[i] += other.values[i];
    return *this;
}

WeaponStats WeaponStats::operator-(const WeaponStats& other) const {
    WeaponStats difference = *this;
    for (size_t i = 0; i < values.size(); ++i) difference.values[i] -= other.values[i];
    return difference;
}

StatLook LookOf(WeaponStat stat, const Ref<Weapon>& weapon) {
    using namespace ConfigDataHelper;
    using namespace WeaponAttribute;
    switch (stat) {
    case WeaponStat::Damage:
        return {DAMAGE(), float(GetMaxDamage(weapon))};
    case WeaponStat::DamagePVE:
        return {DAMAGEPVE(), float(GetMaxDamagePVE(weapon))};
    case WeaponStat::SpreadNormal:
        // The true marks a statistic where less is better; here these are both spreads and the
        // reload time.
        return {SPREALNORMAL(), GetMaxSpreadNormal(weapon), true};
    case WeaponStat::SpreadAim:
        return {SPREALAIM(), GetMaxSpreadAim(weapon), true};
    case WeaponStat::Zoom:
        return {ZOOM(), float(GetMaxZoomX(weapon))};
    case WeaponStat::Magazine:
        return {MAGAZINE(), float(GetMaxMagazineSize(weapon))};
    case WeaponStat::Reload:
        return {RELOAD(), float(GetMaxReloadTime(weapon)), true};
    case WeaponStat::Range:
        return {RANGE(), float(GetMaxRange(weapon))};
    case WeaponStat::FireRate:
        return {FIRERATE(), GetMaxFiringRate(weapon)};
    case WeaponStat::Velocity:
        return {VELOCITY(), float(GetMaxVelocity(weapon))};
    case WeaponStat::TargetAngle:
        return {TARGETANGLE(), float(GetMaxTargetAngle(weapon))};
    case WeaponStat::Reserve:
        return {RESERVE(), float(GetMaxRMagazineSize(weapon))};
    case WeaponStat::Radius:
        break;
    }
    // Radius leaves the switch to end here, so the function returns a look on every path.
    return {RADIUSEFFECT(), float(GetMaxRadiusEffect(weapon))};
}

// ---- slots

static List<Ref<AccessoryUpgradeInfo>> accessorySteps(const Weapon& weapon, AccessoryType slot) {
    for (int i = 0; i < count(weapon.AccessoryInfos); ++i)
        if (weapon.AccessoryInfos[i]->AccessoryType == slot)
            return weapon.AccessoryInfos[i]->AccessoryUpgradeInfos;
    // A weapon without this slot gives null. Callers therefore check the number of entries before
    // they index the list.
    return nullptr;
}

static List<Ref<AmmoUpgradeInfo>> ammoSteps(const Weapon& weapon, AccessoryType slot) {
    // The two enums are compared by number, so an ammo type and its slot must keep the same value.
    for (int i = 0; i < count(weapon.AmmoInfos); ++i)
        if (int(weapon.AmmoInfos[i]->AmmoType) == int(slot)) return weapon.AmmoInfos[i]->AmmoUpgradeInfos;
    return nullptr;
}

int EntriesOf(const Weapon& weapon, AccessoryType slot) {
    return IsAmmoSlot(slot) ? count(ammoSteps(weapon, slot)) : count(accessorySteps(weapon, slot));
}

int TopLevelOf(const Weapon& weapon, AccessoryType slot) {
    // An ammo slot has one entry more than its top level: 4 entries give level 3, while 4
    // accessory entries give level 4. The lower bound keeps an empty ammo slot at 0 instead of -1.
    return std::max(EntriesOf(weapon, slot) - IsAmmoSlot(slot), 0);
}

int LevelOf(const Ref<WeaponInfo>& owned, AccessoryType slot) {
    // Slot numbers start at 1 and the list at 0. A weapon not owned, or a list too short for the
    // slot, counts as level 0.
    int place = int(slot) - 1;
    return owned && place >= 0 && place < count(owned->AccessoryLevel) ? owned->AccessoryLevel[place] : 0;
}

Ref<UpgradeInfo> StepTo(const Weapon& weapon, AccessoryType slot, int level) {
    int entry = EntryAt(slot, level);
    // Levels outside the list give null, so callers may ask for a step that does not exist.
    if (entry < 0 || entry >= EntriesOf(weapon, slot)) return nullptr;
    return IsAmmoSlot(slot) ? ammoSteps(weapon, slot)[entry]->UpgradeInfo
                            : accessorySteps(weapon, slot)[entry]->UpgradeInfo;
}

bool IsWaiting(const Weapon& weapon, const Ref<WeaponInfo>& owned, AccessoryType slot) {
    int level = LevelOf(owned, slot);
    // This is the step already reached, not the next one. At the top level it stays null, and the
    // answer is false.
    auto last = owned && level < TopLevelOf(weapon, slot) ? StepTo(weapon, slot, level) : nullptr;
    // The size check must precede the call, which gets the slot's place, its number less 1, in the
    // list of times.
    return last && !IsLocked(StepTo(weapon, slot, level + 1)) && int(slot) <= count(owned->UpgradeTime) &&
           ConfigDataHelper::isWaiting(last, owned->UpgradeTime, owned->Ads, int(slot) - 1);
}

// ---- sums

static WeaponStats statsOf(const GunAttribute& gun) {
    // The order must match WeaponStat, because the values are read by statistic afterwards. Range
    // is left at 0 here and filled in by withBase.
    return {{gun.Damage, gun.PVEDamage, gun.SpreadNormal, gun.SpreadAim, float(gun.ZoomX),
             float(gun.MagazineSize), gun.ReloadTime, 0, gun.FiringRate, gun.MaxVelocity, 0, 0,
             float(gun.RMagazineSize)}};
}

static WeaponStats statsOf(const AmmoAttribute& ammo) {
    using enum WeaponStat;
    WeaponStats stats;
    // Damage comes from the first area and the radius from the last. With areas of radius 2 and 5,
    // the damage is that of the first and the radius 5. Without areas all three keep their initial
    // values.
    if (count(ammo.RadiusDamageAreas)) {
        stats[Damage] = ammo.RadiusDamageAreas[0]->Damage;
        stats[DamagePVE] = ammo.RadiusDamageAreas[0]->PVEDamage;
        stats[Radius] = ammo.RadiusDamageAreas.last()->Radius;
    }
    stats[Range] = ammo.Range;
    stats[Reload] = ammo.ReloadTime;
    stats[TargetAngle] = ammo.TargetAngle;
    stats[Velocity] = ammo.MaxVelocity;
    return stats;
}

WeaponStats StatsOfSlot(const Weapon& weapon, AccessoryType slot, int level) {
    // A level beyond the list uses its last entry: of 4 entries, place 6 becomes 3. An empty list
    // gives -1 and so adds nothing.
    int entry = std::min(EntryAt(slot, level), EntriesOf(weapon, slot) - 1);
    if (entry < 0) return {};
    if (IsAmmoSlot(slot)) {
        auto ammo = ammoSteps(weapon, slot)[entry]->AmmoAttribute;
        // An entry may lack attributes, and then it adds nothing to the sum.
        return ammo ? statsOf(*ammo) : WeaponStats();
    }
    auto gun = accessorySteps(weapon, slot)[entry]->GunAttribute;
    return gun ? statsOf(*gun) : WeaponStats();
}

// The weapon's own values and what its slots add. How its shots fly and burst comes from the slots alone.
static WeaponStats withBase(const Weapon& weapon, const WeaponStats& added) {
    WeaponStats stats = statsOf(*weapon.GunAttribute);
    // Set by hand, since statsOf leaves the range of a gun at 0.
    stats[WeaponStat::Range] = weapon.GunAttribute->Range;
    // Cleared so that the gun's own velocity is not added to that of the slots.
    stats[WeaponStat::Velocity] = 0;
    stats += added;
    // These three fall back to the weapon's own value only if the sum is 0: slots that add a
    // velocity of 300 keep 300, and slots that add none get GetMaxVelocity.
    for (auto [stat, own] : {std::pair{WeaponStat::Velocity, weapon.GetMaxVelocity()},
                             {WeaponStat::TargetAngle, weapon.GetTargetAngle()},
                             {WeaponStat::Radius, weapon.GetRadiusEffect()}})
        if (stats[stat] == 0) stats[stat] = own;
    return stats;
}

// Grenades are in no sum.
template <class Level> static WeaponStats sum(const Weapon& weapon, Level levelOf) {
    WeaponStats added;
    // Goes by number from Muzzle to Fire, so a slot numbered outside that range is not counted.
    for (int slot = int(AccessoryType::Muzzle); slot <= int(AccessoryType::Fire); ++slot)
        added += StatsOfSlot(weapon, AccessoryType(slot), levelOf(AccessoryType(slot)));
    return withBase(weapon, added);
}

// With nothing added, velocity, target angle and radius come from the fallback in withBase.
WeaponStats BaseStats(const Weapon& weapon) { return withBase(weapon, {}); }

int LevelInUse(const Weapon& weapon, const Ref<WeaponInfo>& owned, AccessoryType slot) {
    // A stored level above what the weapon offers is cut down: 5 with a top level of 3 counts as
    // 3.
    return std::min(LevelOf(owned, slot), TopLevelOf(weapon, slot));
}

WeaponStats CurrentStats(const Weapon& weapon, const Ref<WeaponInfo>& owned, bool mountedScope) {
    WeaponStats stats = sum(weapon, [&](AccessoryType slot) { return LevelInUse(weapon, owned, slot); });
    if (!mountedScope || !owned) return stats;
    auto zoom = [&](int level) { return StatsOfSlot(weapon, AccessoryType::Scope, level)[WeaponStat::Zoom]; };
    const int best = LevelInUse(weapon, owned, AccessoryType::Scope);
    // The sum already holds the zoom of the best scope, so the difference swaps it for the mounted
    // one. If the best adds 4 and the mounted one 2, the sum changes by -2. A ScopeLevel above the
    // best is cut to it and changes nothing.
    stats[WeaponStat::Zoom] += zoom(std::min(owned->ScopeLevel, best)) - zoom(best);
    return stats;
}

WeaponStats BestStats(const Weapon& weapon) {
    // Needs no owned weapon, as the levels come from the weapon's own lists.
    return sum(weapon, [&](AccessoryType slot) { return TopLevelOf(weapon, slot); });
}

}
