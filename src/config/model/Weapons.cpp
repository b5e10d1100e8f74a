#include "config/model/Weapons.h"
#include "config/model/Ammunition.h"
#include "config/model/Upgrades.h"
#include "core/RecordTables.h"

namespace game {

RECORDS(weaponsRecords, Weapon, GunAttribute, WeaponTypeConfig, Accessory, AccessoryUpgradeInfo,
        DynamicCrosshair, SpreadSystem, GunSwayConfig, BulletTrailConfig);

}
