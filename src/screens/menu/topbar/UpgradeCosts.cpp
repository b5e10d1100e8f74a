/*
 * Adds up the gold spent on one owned weapon, compares the price of what is left with the player's
 * gold, and tells whether a fitting time still runs. An instance pairs the weapon's definition,
 * which holds steps and prices, with the owned weapon, which holds levels and times. Slots of the
 * owned weapon are turned into types, and GetAccessory or GetAmmo finds the matching definition.
 */
#include "screens/menu/topbar/UpgradeCosts.h"
#include "config/model/Account.h"
#include "config/model/Ammunition.h"
#include "config/model/Upgrades.h"
#include "config/model/Weapons.h"
#include "config/model/api/Account.h"
#include "config/rules/Items.h"
#include "core/Numbers.h"
#include "framework/dispatch/RequestResponeHandler.h"
#include "state/queries/Upgrades.h"
#include "state/queries/Weapons.h"

namespace game {

// ---- not used by the game

static constexpr int FirstAmmo = int(AmmoType::Rocket), Highest = 5;  // level

// Null entries are skipped, and a null list gives null like a list without a match.
template <class T, class Fits> static Ref<T> firstOf(const List<Ref<T>>& list, Fits fits) {
    for (int i = 0; list && i < list.size(); ++i)
        if (list[i] && fits(*list[i])) return list[i];
    return nullptr;
}

Ref<Accessory> UpgradeCosts::GetAccessory(AccessoryType type) const {
    if (!weaponInSD) return nullptr;
    return firstOf(weaponInSD->AccessoryInfos,
                   [&](auto& accessory) { return accessory.AccessoryType == type; });
}
Ref<Ammo> UpgradeCosts::GetAmmo(AmmoType type) const {
    if (!weaponInSD) return nullptr;
    return firstOf(weaponInSD->AmmoInfos, [&](auto& ammo) { return ammo.AmmoType == type; });
}

int UpgradeCosts::GetTotalCost() const { return weaponInSD->UpgradeGoldPrice; }

int UpgradeCosts::GetPurchasedCost() const {
    int features = weaponInSD->AccessoryInfos ? weaponInSD->AccessoryInfos.size() : 0, cost = 0;
    // Adds count steps from first on, but none beyond the steps that exist. Level 2 of 5 adds
    // steps 0 and 1 for an accessory, 1 and 2 for ammunition.
    auto add = [&](int first, int count, int steps) {
        for (int step = first; step < first + count && step < steps; ++step)
            cost += ConfigDataHelper::GetWeaponGoldUpgrade(weaponInSD, step, steps, features);
    };
    for (int slot = 0; slot < weaponInfo->AccessoryLevel.size(); ++slot) {
        // A type that the weapon does not have is not found below and costs nothing.
        int type = slot + 1, level = weaponInfo->AccessoryLevel[slot];
        if (type < FirstAmmo) {
            if (auto accessory = GetAccessory(AccessoryType(type)))
                add(0, level, accessory->AccessoryUpgradeInfos.size());
        } else if (auto ammo = GetAmmo(AmmoType(type))) {
            add(1, level, ammo->AmmoUpgradeInfos.size());  // the first step comes with the weapon
        }
    }
    return cost;
}

bool UpgradeCosts::CheckUpgradeFullM2(const Ref<GetAccountResponseData>& account) {
    return orElse(false, [&] {
        auto owned =
            firstOf(account->WeaponInfos, [](auto& weapon) { return weapon.WeaponID == FirstMachineGun; });
        UpgradeCosts costs(ConfigDataHelper::GetWeaponById(FirstMachineGun), owned);
        auto levels = owned->AccessoryLevel.span();
        // With all slots at the highest level there is nothing left to buy.
        if (std::ranges::all_of(levels, [](int level) { return level == Highest; })) return false;
        int left = costs.GetTotalCost() - costs.GetPurchasedCost();
        // With a total of 1000, 400 already spent and a scale of 0.5, the price is 300, and 300
        // gold is enough.
        int price = truncated(costs.weaponInSD->UnlockFullUpgradeScale * float(left));
        return costs.GetTotalCost() != 0 && price > 0 && account->AccountInfo->Gold >= price;
    });
}

// ---- is it still being fitted?

bool UpgradeCosts::CheckItemUnlockUpgrade(AccessoryType type) const {
    return orElse(false, [&] {
        // The time is that of the first step, whatever level the slot has reached. A type without
        // steps counts as not waiting.
        return isWaiting(int(type), GetAccessory(type)->AccessoryUpgradeInfos.first()->UpgradeInfo);
    });
}
bool UpgradeCosts::CheckItemUnlockUpgrade(AmmoType type) const {
    return orElse(false,
                  [&] { return isWaiting(int(type), GetAmmo(type)->AmmoUpgradeInfos.first()->UpgradeInfo); });
}
bool UpgradeCosts::isWaiting(int type, const Ref<UpgradeInfo>& step) const {
    int minutes = ConfigDataHelper::GetWeaponTimeUpgrade(step->UnlockInfo);
    // Type 1 is at index 0. Started at 10:00 with 30 minutes, it waits until 10:30 and no longer
    // at that moment.
    return weaponInfo->UpgradeTime[type - 1].addMinutes(minutes) > RequestResponeHandler::UtcNow();
}

}
