#pragma once
#include "config/model/Enumerations.h"
#include "game.h"

namespace game {

struct Accessory;
struct Ammo;
struct GetAccountResponseData;
struct UpgradeInfo;
struct Weapon;
struct WeaponInfo;

// ---- not used by the game

// What the upgrades of an owned weapon have cost, would cost, and whether one is still being fitted. An
// upgrade slot i belongs to the type i + 1: accessories up to 8, kinds of ammunition from 9 on.
class UpgradeCosts {
public:
    UpgradeCosts(Ref<Weapon> weapon, Ref<WeaponInfo> owned) :
        weaponInSD(std::move(weapon)), weaponInfo(std::move(owned)) {}

    // Can the player pay for all upgrades of the machine gun that everyone begins with?
    static bool CheckUpgradeFullM2(const Ref<GetAccountResponseData>& account);

    int GetPurchasedCost() const;  // gold
    int GetTotalCost() const;
    Ref<Accessory> GetAccessory(AccessoryType type) const;  // null without one
    Ref<Ammo> GetAmmo(AmmoType type) const;
    bool CheckItemUnlockUpgrade(AccessoryType type) const;
    bool CheckItemUnlockUpgrade(AmmoType type) const;

private:
    bool isWaiting(int type, const Ref<UpgradeInfo>& step) const;

    Ref<Weapon> weaponInSD;
    Ref<WeaponInfo> weaponInfo;
};

}
