#pragma once
#include "config/model/Enumerations.h"
#include "core/Time.h"
#include "state/ConfigDataHelper.h"

namespace game {

struct Armor;
struct GunPriceSystem;
struct Supporter;
struct Turret;
struct UnlockInfo;
struct UpgradeInfo;
struct Weapon;

// What upgrades cost, how long they take and what holds them back. `steps` is the item's number of levels,
// and `level` the one that is bought; tables fail beyond their entries.
namespace ConfigDataHelper {

Ref<GunPriceSystem> GetGunPriceSystem();

// ---- success chances of upgrades for cash, in percent
int GetUpgradeBase(int level, int steps);
int GetUpgradeMax(int level, int steps);

// ---- the wait after an upgrade, in minutes
int GetTimeUpgrade(const Ref<UnlockInfo>& wait);
inline int GetWeaponTimeUpgrade(const Ref<UnlockInfo>& wait) { return GetTimeUpgrade(wait); }

// The features of a weapon are its accessories and kinds of ammunition.
int GetWeaponGoldUpgrade(const Ref<Weapon>& weapon, int level, int steps, int features);

// The first other feature that must rise before the step can be bought. The levels of an owned weapon stand
// at their type minus 1.
struct UpgradeLock {
    bool locked = false;
    AccessoryType by = AccessoryType::Undefined;
    int level = 0;  // that it needs
};
UpgradeLock GetUpgradeLocked(const Ref<UpgradeInfo>& step, const List<int>& levels);

// ---- not used by the game
float GetUpgradeTree(int level, int steps);
inline int GetArmorTimeUpgrade(const Ref<UnlockInfo>& wait) { return GetTimeUpgrade(wait); }
inline int GetTurretTimeUpgrade(const Ref<UnlockInfo>& wait) { return GetTimeUpgrade(wait); }
int GetGoldUnlockUpgrade(const Ref<UnlockInfo>& wait);  // the gold that the wait is worth
int GetWeaponCashUpgrade(const Ref<Weapon>& weapon, int level, int steps, int features);
int GetArmorGoldUpgrade(const Ref<Armor>& armor, int level, int steps, int features);
int GetArmorCashUpgrade(const Ref<Armor>& armor, int level, int steps, int features);
int GetTurretGoldUpgrade(const Ref<Turret>& turret, int level, int steps, int features);
int GetTurretCashUpgrade(const Ref<Turret>& turret, int level, int steps, int features);
int GetSupporterGoldUpgrade(const Ref<Supporter>& supporter, int level, int steps, int features);
int GetSupporterCashUpgrade(const Ref<Supporter>& supporter, int level, int steps, int features);
Ref<UpgradeInfo> GetWeaponUpgradeInfo(const Ref<Weapon>& weapon, int level, AccessoryType type);
bool GetWeaponSuggest(const Ref<Weapon>& weapon, int level, AccessoryType type);
struct UpgradeState {
    enum { Open, Locked, Recommended } state = Open;
    int level = 0;
    UpgradeLock lock;
};
UpgradeState GetAnimState(const Ref<Weapon>& weapon, const List<int>& levels, AccessoryType type);

bool isWaiting(const Ref<UpgradeInfo>& step, const List<DateTime>& bought, const List<int>& adverts,
               int index);
// Whether the feature at that place still waits after its last step, or for adverts. The step is one of an
// accessory or of ammunition, the weapon an owned one or its cell in the arsenal.
template <class Step, class Owned>
bool GetWeaponWaitingUpgrade(const Ref<Step>& last, const Ref<Owned>& weapon, int index) {
    return last && weapon && isWaiting(last->UpgradeInfo, weapon->UpgradeTime, weapon->Ads, index);
}

}

}
