#pragma once
#include "core/List.h"
#include "core/Map.h"
#include "core/Object.h"
#include "core/Time.h"
#include "game.h"

// Owned items, and what they add up to.
namespace game {

struct GameConfig;
struct GunAttribute;
struct SubscriptionStatus;
struct TurretInfo;
struct Weapon;
struct WeaponInfo;

constexpr int FirstMachineGun = 26, FirstLauncher = 38;  // with which every player begins

// A weapon as it is handed out: no upgrades, nothing to wait for, the configured rounds. `configured` may be
// null.
Ref<WeaponInfo> newWeapon(int id, const Weapon* configured, DateTime now);

Ref<TurretInfo> newTurret(int id, DateTime now);

// What the owned accessory levels add to the weapon's own values, and the sum of their steps.
struct WeaponBonus {
    float damage = 0, stability = 0, accuracy = 0, zoom = 0, magazineSize = 0, reloadTime = 0;
    float thermalTime = 0, maxVelocity = 0, gravity = 0, throwAngleOffset = 0;
    int upgrades = 0;
};
WeaponBonus bonusOf(const Weapon& weapon, const WeaponInfo& owned);
// Damage against the environment with all upgrades, rounded up: what quests of a weapon's damage count.
int damageOf(const Weapon& weapon, const WeaponInfo& owned);

// What the subscriptions that still run add up to.
struct SubscriptionBonus {
    float cashPerKill = 1, experience = 1;
    int energy = 0;
    bool unlimitedEnergy = false;

    bool operator==(const SubscriptionBonus&) const = default;
};
SubscriptionBonus bonusOf(const GameConfig& config,
                          const Map<Text, List<Ref<SubscriptionStatus>>>& subscriptions, DateTime now);

}
