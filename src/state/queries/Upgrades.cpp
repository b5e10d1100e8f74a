/*
 * Answers what an upgrade costs, how long it takes and whether something holds it back. Prices and
 * times come from the shared price system and go through the rule functions of the configuration.
 * The state of a weapon's feature is worked out from its upgrade step, found by accessory type and
 * level, and from the levels of the weapon's other features. Levels are stored at the type minus 1
 * throughout.
 */
#include "state/queries/Upgrades.h"
#include "config/model/Armor.h"
#include "config/model/GameConfig.h"
#include "config/model/Supporters.h"
#include "config/model/Turrets.h"
#include "config/model/Upgrades.h"
#include "config/model/Weapons.h"
#include "config/rules/Find.h"
#include "config/rules/Prices.h"
#include "framework/dispatch/RequestResponeHandler.h"
#include "state/queries/Search.h"

namespace game::ConfigDataHelper {

Ref<GunPriceSystem> GetGunPriceSystem() { return follow(data, &GameConfig::GunPriceSystem); }

// The tables are indexed by the number of steps first and by the level second, the reverse of the
// parameters.
int GetUpgradeBase(int level, int steps) { return GetGunPriceSystem()->CashUpradeBase[steps][level]; }
int GetUpgradeMax(int level, int steps) { return GetGunPriceSystem()->CashUpradeMax[steps][level]; }
float GetUpgradeTree(int level, int steps) { return GetGunPriceSystem()->CashUpradeTree[steps][level]; }

int GetTimeUpgrade(const Ref<UnlockInfo>& wait) {
    return upgradeMinutes(GetGunPriceSystem().get(), wait.get());
}
int GetGoldUnlockUpgrade(const Ref<UnlockInfo>& wait) {
    // Each video counts as Gold1Video gold: 3 videos at 5 gold make 15. Without a price system the
    // answer is 0.
    return wait ? wait->VideoNumber * follow(GetGunPriceSystem(), &GunPriceSystem::Gold1Video) : 0;
}

// Needs a loaded price system, as it is dereferenced here; hasPrices checks that for weapons.
static int priceOf(int basePrice, int level, int steps, int features) {
    return upgradePrice(*GetGunPriceSystem(), basePrice, level, steps, features);
}
static bool hasPrices(int steps) {
    auto shares = follow(GetGunPriceSystem(), &GunPriceSystem::LevelUpradeTree);
    return shares && shares.has(steps);
}

// A number of steps that the price table does not hold makes the weapon cost 0. The functions for
// armor, turrets and supporters go to priceOf without that check.
int GetWeaponGoldUpgrade(const Ref<Weapon>& weapon, int level, int steps, int features) {
    return hasPrices(steps) ? priceOf(weapon->UpgradeGoldPrice, level, steps, features) : 0;
}
int GetWeaponCashUpgrade(const Ref<Weapon>& weapon, int level, int steps, int features) {
    return hasPrices(steps) ? priceOf(weapon->UpgradeCashPrice, level, steps, features) : 0;
}
int GetArmorGoldUpgrade(const Ref<Armor>& armor, int level, int steps, int features) {
    return priceOf(armor->UpgradeGoldPrice, level, steps, features);
}
int GetArmorCashUpgrade(const Ref<Armor>& armor, int level, int steps, int features) {
    return priceOf(armor->UpgradeCashPrice, level, steps, features);
}
int GetTurretGoldUpgrade(const Ref<Turret>& turret, int level, int steps, int features) {
    return priceOf(turret->UpgradeGoldPrice, level, steps, features);
}
int GetTurretCashUpgrade(const Ref<Turret>& turret, int level, int steps, int features) {
    return priceOf(turret->UpgradeCashPrice, level, steps, features);
}
int GetSupporterGoldUpgrade(const Ref<Supporter>& supporter, int level, int steps, int features) {
    return priceOf(supporter->UpgradeGoldPrice, level, steps, features);
}
int GetSupporterCashUpgrade(const Ref<Supporter>& supporter, int level, int steps, int features) {
    return priceOf(supporter->UpgradeCashPrice, level, steps, features);
}

// Goes from the accessory of that type to its entry for the level and on to the UpgradeInfo. A
// weapon without such an accessory gives null.
Ref<UpgradeInfo> GetWeaponUpgradeInfo(const Ref<Weapon>& weapon, int level, AccessoryType type) {
    auto accessory = weapon ? find(weapon->AccessoryInfos, &Accessory::AccessoryType, type) : nullptr;
    return follow(accessory ? at(accessory->AccessoryUpgradeInfos, level) : nullptr,
                  &AccessoryUpgradeInfo::UpgradeInfo);
}
bool GetWeaponSuggest(const Ref<Weapon>& weapon, int level, AccessoryType type) {
    auto step = GetWeaponUpgradeInfo(weapon, level, type);
    return step && step->Suggest;
}

UpgradeLock GetUpgradeLocked(const Ref<UpgradeInfo>& step, const List<int>& levels) {
    if (step && step->LevelRequires)
        for (auto& [type, level] : step->LevelRequires)
            if (levels[int(type) - 1] < level) return {true, AccessoryType(type), level};
    return {};
}

UpgradeState GetAnimState(const Ref<Weapon>& weapon, const List<int>& levels, AccessoryType type) {
    // A type without a place in levels gives the default state, which is open at level 0.
    if (int(type) < 1 || int(type) > count(levels)) return {};
    UpgradeState open{.level = levels[int(type) - 1]};
    // The open state is also the fallback, so it is built before the lookups.
    return orElse(open, [&] {
        auto step = GetWeaponUpgradeInfo(weapon, open.level, type);
        // The lock is checked before the recommendation, so a suggested step with an unmet
        // requirement counts as locked.
        if (auto lock = GetUpgradeLocked(step, levels); lock.locked)
            return UpgradeState{UpgradeState::Locked, open.level, lock};
        // Steps that name requirements, even none, are never recommended.
        if (step && !step->LevelRequires && step->Suggest)
            return UpgradeState{UpgradeState::Recommended, open.level, {}};
        return open;
    });
}

bool isWaiting(const Ref<UpgradeInfo>& step, const List<DateTime>& bought, const List<int>& adverts,
               int index) {
    auto wait = follow(step, &UpgradeInfo::UnlockInfo);
    // A step without UnlockInfo never waits, and its purchase time is not read.
    if (!wait) return false;
    // Minutes with their fraction: 29.5 of 30 still waits. Once the time is over, a count of
    // adverts above 0 keeps the feature waiting.
    double waited = (RequestResponeHandler::UtcNow() - bought[index]).totalSeconds() / 60;
    return waited < GetWeaponTimeUpgrade(wait) || at(adverts, index) > 0;
}

}
