#pragma once
#include "core/Members.h"
#include "game.h"

// Requests and answers of buying, equipping and upgrading weapons, armour and turrets.
namespace game {

struct ArmorInfo;
struct TurretInfo;
struct WeaponInfo;

struct BuyWeaponRequestData : Record {
    RECORD(BuyWeaponRequestData);
    MEMBER(0, WeaponID, int32_t);
    MEMBER(0, CashBy, bool);  // true: pay with cash; false: with gold
};

// Weapons and money after the purchase.
struct BuyWeaponResponseData : Record {
    RECORD(BuyWeaponResponseData);
    MEMBER(0, WeaponInfos, List<Ref<WeaponInfo>>);  // all owned weapons
    MEMBER(0, CurrentGold, int32_t);                // after the purchase
    MEMBER(0, CurrentCash, int32_t);                // after the purchase
};

// Buys special ammunition.
struct BuyAmmoRequestData : Record {
    RECORD(BuyAmmoRequestData);
    MEMBER(0, WeaponID, int32_t);
    MEMBER(0, AccessoryType, int32_t);  // an AmmoType value
    MEMBER(0, CashBy, bool);            // true: pay with cash; false: with gold
    MEMBER(0, Scale, int32_t);          // multiplies the purchase
};

// Weapons and money after the purchase.
struct BuyAmmoResponseData : Record {
    RECORD(BuyAmmoResponseData);
    MEMBER(0, WeaponInfos, List<Ref<WeaponInfo>>);  // all owned weapons
    MEMBER(0, CurrentGold, int32_t);                // after the purchase
    MEMBER(0, CurrentCash, int32_t);                // after the purchase
};

// Special ammunition was spent in battle.
struct UseAmmoRequestData : Record {
    RECORD(UseAmmoRequestData);
    MEMBER(0, WeaponID, int32_t);
    MEMBER(0, AccessoryType, int32_t);  // an AmmoType value
};

// The ammunition is counted.
struct UseAmmoResponseData : Record {
    RECORD(UseAmmoResponseData);
};

// Special ammunition was picked up in battle.
struct AddAmmoRequestData : Record {
    RECORD(AddAmmoRequestData);
    MEMBER(0, WeaponID, int32_t);
    MEMBER(0, AccessoryType, int32_t);  // an AmmoType value
    MEMBER(0, Amount, int32_t);
    MEMBER(0, IsPVE, bool);  // found in an environment battle
};

// The ammunition is added.
struct AddAmmoResponseData : Record {
    RECORD(AddAmmoResponseData);
};

// Takes a weapon into the loadout, or out of it.
struct EquipWeaponRequestData : Record {
    RECORD(EquipWeaponRequestData);
    MEMBER(0, WeaponID, int32_t);
};

// Weapons after the change.
struct EquipWeaponResponseData : Record {
    RECORD(EquipWeaponResponseData);
    MEMBER(0, WeaponInfos, List<Ref<WeaponInfo>>);  // all owned weapons
};

// Which scope level the weapon uses.
struct EquipScopeRequestData : Record {
    RECORD(EquipScopeRequestData);
    MEMBER(0, WeaponID, int32_t);
    MEMBER(0, ScopeLevel, int32_t);
};

// The scope is changed.
struct EquipScopeResponseData : Record {
    RECORD(EquipScopeResponseData);
};

// An advert raises the next upgrade's success chance.
struct AdUpgradeRateWeaponRequestData : Record {
    RECORD(AdUpgradeRateWeaponRequestData);
    MEMBER(0, WeaponID, int32_t);
    MEMBER(0, AccessoryType, int32_t);  // an AccessoryType value
};

// The weapon with its better chance.
struct AdUpgradeRateWeaponResponseData : Record {
    RECORD(AdUpgradeRateWeaponResponseData);
    MEMBER(0, WeaponInfo, Ref<game::WeaponInfo>);
};

// Starts the upgrade of one accessory.
struct UpgradeWeaponRequestData : Record {
    RECORD(UpgradeWeaponRequestData);
    MEMBER(0, WeaponID, int32_t);
    MEMBER(0, AccessoryType, int32_t);  // an AccessoryType value
    MEMBER(0, CashBy, bool);            // true: pay with cash; false: with gold
};

// The weapon while its upgrade runs.
struct UpgradeWeaponResponseData : Record {
    RECORD(UpgradeWeaponResponseData);
    MEMBER(0, WeaponInfo, Ref<game::WeaponInfo>);  // null: the attempt failed
};

// Ends the waiting time of a weapon's upgrade.
struct UnlockUpgradeWeaponRequestData : Record {
    RECORD(UnlockUpgradeWeaponRequestData);
    MEMBER(0, WeaponID, int32_t);
    MEMBER(0, AccessoryType, int32_t);  // an AccessoryType value; Full: the whole weapon
    MEMBER(0, CashBy, bool);            // true: pay with cash; false: with gold
    MEMBER(0, AdmobBy, bool);           // paid by a watched advert
    MEMBER(0, NoUpdateStep, bool);      // the server must not advance the tutorial step
};

// The upgraded weapon and its price.
struct UnlockUpgradeWeaponResponseData : Record {
    RECORD(UnlockUpgradeWeaponResponseData);
    MEMBER(0, WeaponInfo, Ref<game::WeaponInfo>);
    MEMBER(0, Gold, int32_t);          // what it cost; cash, if that was offered
    MEMBER(0, UnlockAmount, int32_t);  // upgrade levels that the step unlocked
};

// Buys a piece of armour.
struct BuyArmorRequestData : Record {
    RECORD(BuyArmorRequestData);
    MEMBER(0, ArmorID, int32_t);
    MEMBER(0, CashBy, bool);  // true: pay with cash; false: with gold
};

// Armour after the purchase.
struct BuyArmorResponseData : Record {
    RECORD(BuyArmorResponseData);
    MEMBER(0, ArmorInfos, List<Ref<ArmorInfo>>);  // all owned armour
};

// Puts a piece of armour on, or takes it off.
struct EquipArmorRequestData : Record {
    RECORD(EquipArmorRequestData);
    MEMBER(0, ArmorID, int32_t);
};

// Armour after the change.
struct EquipArmorResponseData : Record {
    RECORD(EquipArmorResponseData);
    MEMBER(0, ArmorInfos, List<Ref<ArmorInfo>>);  // all owned armour
};

// An advert raises the next upgrade's success chance.
struct AdUpgradeRateArmorRequestData : Record {
    RECORD(AdUpgradeRateArmorRequestData);
    MEMBER(0, ArmorID, int32_t);
};

// The armour with its better chance.
struct AdUpgradeRateArmorResponseData : Record {
    RECORD(AdUpgradeRateArmorResponseData);
    MEMBER(0, ArmorInfo, Ref<game::ArmorInfo>);
};

// Starts the upgrade of a piece of armour.
struct UpgradeArmorRequestData : Record {
    RECORD(UpgradeArmorRequestData);
    MEMBER(0, ArmorID, int32_t);
    MEMBER(0, CashBy, bool);  // true: pay with cash; false: with gold
};

// The armour while its upgrade runs.
struct UpgradeArmorResponseData : Record {
    RECORD(UpgradeArmorResponseData);
    MEMBER(0, ArmorInfo, Ref<game::ArmorInfo>);  // null: the attempt failed
};

// Upgrades through every remaining level, paid in gold.
struct UpgradeAllArmorRequestData : Record {
    RECORD(UpgradeAllArmorRequestData);
    MEMBER(0, ArmorID, int32_t);
};

// The fully upgraded armour.
struct UpgradeAllArmorResponseData : Record {
    RECORD(UpgradeAllArmorResponseData);
    MEMBER(0, ArmorInfo, Ref<game::ArmorInfo>);
    MEMBER(0, Gold, int32_t);          // what the step cost
    MEMBER(0, UnlockAmount, int32_t);  // upgrade levels that the step unlocked
};

// Ends the waiting time of an armour upgrade.
struct UnlockUpgradeArmorRequestData : Record {
    RECORD(UnlockUpgradeArmorRequestData);
    MEMBER(0, ItemID, int32_t);  // armour id
    MEMBER(0, CashBy, bool);     // true: pay with cash; false: with gold
    MEMBER(0, AdmobBy, bool);    // paid by a watched advert
};

// The upgraded armour.
struct UnlockUpgradeArmorResponseData : Record {
    RECORD(UnlockUpgradeArmorResponseData);
    MEMBER(0, ItemInfo, Ref<ArmorInfo>);
    MEMBER(0, Gold, int32_t);  // what the step cost
};

struct BuyTurretRequestData : Record {
    RECORD(BuyTurretRequestData);
    MEMBER(0, ItemID, int32_t);
    MEMBER(0, CashBy, bool);  // true: pay with cash; false: with gold
};

// Turrets after the purchase.
struct BuyTurretResponseData : Record {
    RECORD(BuyTurretResponseData);
    MEMBER(0, TurretInfos, List<Ref<TurretInfo>>);  // all owned turrets
};

// Takes a turret into the loadout, or out of it.
struct EquipTurretRequestData : Record {
    RECORD(EquipTurretRequestData);
    MEMBER(0, ItemID, int32_t);
};

// Turrets after the change.
struct EquipTurretResponseData : Record {
    RECORD(EquipTurretResponseData);
    MEMBER(0, TurretInfos, List<Ref<TurretInfo>>);  // all owned turrets
};

// An advert raises the next upgrade's success chance.
struct AdUpgradeRateTurretRequestData : Record {
    RECORD(AdUpgradeRateTurretRequestData);
    MEMBER(0, ItemID, int32_t);
};

// The turret with its better chance.
struct AdUpgradeRateTurretResponseData : Record {
    RECORD(AdUpgradeRateTurretResponseData);
    MEMBER(0, TurretInfo, Ref<game::TurretInfo>);
};

// Starts the upgrade of a turret.
struct UpgradeTurretRequestData : Record {
    RECORD(UpgradeTurretRequestData);
    MEMBER(0, ItemID, int32_t);
    MEMBER(0, CashBy, bool);  // true: pay with cash; false: with gold
};

// The turret while its upgrade runs.
struct UpgradeTurretResponseData : Record {
    RECORD(UpgradeTurretResponseData);
    MEMBER(0, TurretInfo, Ref<game::TurretInfo>);  // null: the attempt failed
};

// Upgrades through every remaining level, paid in gold.
struct UpgradeAllTurretRequestData : Record {
    RECORD(UpgradeAllTurretRequestData);
    MEMBER(0, ItemID, int32_t);
};

// The fully upgraded turret.
struct UpgradeAllTurretResponseData : Record {
    RECORD(UpgradeAllTurretResponseData);
    MEMBER(0, TurretInfo, Ref<game::TurretInfo>);
    MEMBER(0, Gold, int32_t);          // what the step cost
    MEMBER(0, UnlockAmount, int32_t);  // upgrade levels that the step unlocked
};

// Ends the waiting time of a turret's upgrade.
struct UnlockUpgradeTurretRequestData : Record {
    RECORD(UnlockUpgradeTurretRequestData);
    MEMBER(0, ItemID, int32_t);
    MEMBER(0, CashBy, bool);   // true: pay with cash; false: with gold
    MEMBER(0, AdmobBy, bool);  // paid by a watched advert
};

// The upgraded turret.
struct UnlockUpgradeTurretResponseData : Record {
    RECORD(UnlockUpgradeTurretResponseData);
    MEMBER(0, ItemInfo, Ref<TurretInfo>);
    MEMBER(0, Gold, int32_t);  // what the step cost
};

}
