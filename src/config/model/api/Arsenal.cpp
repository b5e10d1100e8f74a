/*
 * Registers the record types that carry buying, equipping and upgrading of weapons, armour and
 * turrets, so that the layouts declared in the header are listed in one place.
 */
#include "config/model/api/Arsenal.h"
#include "config/model/Account.h"
#include "core/RecordTables.h"

namespace game {

// Each request stands directly before its response, grouped by weapons, armour and turrets. A
// record added to the header belongs in this list too; WeaponInfo, ArmorInfo and TurretInfo are
// only forward-declared there and are not listed here.
RECORDS(apiArsenalRecords, BuyWeaponRequestData, BuyWeaponResponseData, BuyAmmoRequestData,
        BuyAmmoResponseData, UseAmmoRequestData, UseAmmoResponseData, AddAmmoRequestData, AddAmmoResponseData,
        EquipWeaponRequestData, EquipWeaponResponseData, EquipScopeRequestData, EquipScopeResponseData,
        AdUpgradeRateWeaponRequestData, AdUpgradeRateWeaponResponseData, UpgradeWeaponRequestData,
        UpgradeWeaponResponseData, UnlockUpgradeWeaponRequestData, UnlockUpgradeWeaponResponseData,
        BuyArmorRequestData, BuyArmorResponseData, EquipArmorRequestData, EquipArmorResponseData,
        AdUpgradeRateArmorRequestData, AdUpgradeRateArmorResponseData, UpgradeArmorRequestData,
        UpgradeArmorResponseData, UpgradeAllArmorRequestData, UpgradeAllArmorResponseData,
        UnlockUpgradeArmorRequestData, UnlockUpgradeArmorResponseData, BuyTurretRequestData,
        BuyTurretResponseData, EquipTurretRequestData, EquipTurretResponseData,
        AdUpgradeRateTurretRequestData, AdUpgradeRateTurretResponseData, UpgradeTurretRequestData,
        UpgradeTurretResponseData, UpgradeAllTurretRequestData, UpgradeAllTurretResponseData,
        UnlockUpgradeTurretRequestData, UnlockUpgradeTurretResponseData);

}
