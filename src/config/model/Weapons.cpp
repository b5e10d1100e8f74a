/*
 * Groups the weapon record types under weaponsRecords and derives a weapon's ballistic figures,
 * which all come from one ammunition record found by firstAmmo.
 */
#include "config/model/Weapons.h"
#include "config/model/Ammunition.h"
#include "config/model/Damage.h"
#include "config/model/Upgrades.h"
#include "core/RecordTables.h"

namespace game {

RECORDS(weaponsRecords, Weapon, GunAttribute, WeaponTypeConfig, Accessory, AccessoryUpgradeInfo,
        DynamicCrosshair, SpreadSystem, GunSwayConfig, BulletTrailConfig);

static Ref<AmmoAttribute> firstAmmo(const Weapon& weapon) {
    // The list itself can be unset, so that is tested before isEmpty().
    if (!weapon.AmmoInfos || weapon.AmmoInfos.isEmpty()) return nullptr;
    auto& levels = weapon.AmmoInfos[0]->AmmoUpgradeInfos;
    return levels && !levels.isEmpty() ? levels[0]->AmmoAttribute : nullptr;
}

float Weapon::GetMaxVelocity() const {
    auto ammo = firstAmmo(*this);
    return ammo ? ammo->MaxVelocity : 0;
}
float Weapon::GetTargetAngle() const {
    auto ammo = firstAmmo(*this);
    return ammo ? ammo->TargetAngle : 0;
}
float Weapon::GetRadiusEffect() const {
    auto ammo = firstAmmo(*this);
    // With several damage areas the last one listed decides, not the largest: radii 2, 5, 3 give
    // 3.
    bool explodes = ammo && ammo->RadiusDamageAreas && !ammo->RadiusDamageAreas.isEmpty();
    return explodes ? ammo->RadiusDamageAreas.last()->Radius : 0;
}

}
