/*
 * Creates owned weapons and turrets in their starting state, and sums what accessories and
 * subscriptions add. Both sums look up the configured record for each thing owned, pass over what
 * is missing, and add its values to a fresh total. The items and the configuration passed in are
 * left unchanged, and the current time comes from the caller.
 */
#include "config/rules/Items.h"
#include "config/model/Account.h"
#include "config/model/Ammunition.h"
#include "config/model/Boosters.h"
#include "config/model/GameConfig.h"
#include "config/model/Rewards.h"
#include "config/model/Store.h"
#include "config/model/Upgrades.h"
#include "config/model/Weapons.h"
#include "config/rules/Find.h"
#include "config/rules/Prices.h"
#include <cmath>

namespace game {

Ref<WeaponInfo> newWeapon(int id, const Weapon* configured, DateTime now) {
    auto weapon = make<WeaponInfo>();
    weapon->WeaponID = id;
    weapon->WeaponState = WeaponState::None;
    weapon->AccessoryLevel = List<int>::of(11);
    weapon->UpgradeTime = List<DateTime>::of(12, longAgo(now));
    weapon->Ads = List<int>::of(12);
    weapon->UpgradeRate = List<float>::of(12);
    // Without a configured weapon the map stays empty. addAmmo looks in it for a rocket entry
    // before it adds to the weapon.
    weapon->AmmoAmount = Map<int, int>::empty();
    if (configured && configured->AmmoInfos)
        for (auto& ammo : configured->AmmoInfos)
            if (ammo && ammo->BuyInfo)
                weapon->AmmoAmount.set(int(ammo->AmmoType), ammo->BuyInfo->DefaultAmmo);
    return weapon;
}

Ref<TurretInfo> newTurret(int id, DateTime now) {
    auto turret = make<TurretInfo>();
    turret->TurretID = id;
    turret->TurretState = TurretState::None;
    turret->UpgradeTime = now;
    return turret;
}

static void add(WeaponBonus& sum, const GunAttribute& step) {
    sum.damage += step.PVEDamage;
    sum.stability += step.Stability;
    sum.accuracy += step.Accuracy;
    sum.zoom += float(step.ZoomX);
    sum.magazineSize += float(step.MagazineSize);
    sum.reloadTime += step.ReloadTime;
    sum.thermalTime += step.ThermalTime;
    sum.maxVelocity += step.MaxVelocity;
    sum.gravity += step.Gravity;
    sum.throwAngleOffset += step.ThrowAngleOffset;
}

WeaponBonus bonusOf(const Weapon& weapon, const WeaponInfo& owned) {
    WeaponBonus sum;
    for (int slot = 0; slot < 8; ++slot) {
        int level = at(owned.AccessoryLevel, slot);
        // Slots count from 0 but accessory types from 1, so slot 0 holds type 1.
        auto part = find(weapon.AccessoryInfos, &Accessory::AccessoryType, AccessoryType(slot + 1));
        if (!level || !part) continue;
        // Levels count from 1 and steps from 0, and a level beyond the last step is held there:
        // level 9 with 5 steps gives 4. Without steps this becomes -1, for which at gives null.
        int reached = std::min(level, count(part->AccessoryUpgradeInfos)) - 1;
        auto step = at(part->AccessoryUpgradeInfos, reached);
        if (!step) continue;
        // Only the reached step counts, not those below it. Level 1 adds its values but no
        // upgrade.
        sum.upgrades += reached;
        if (step->GunAttribute) add(sum, *step->GunAttribute);
    }
    return sum;
}

int damageOf(const Weapon& weapon, const WeaponInfo& owned) {
    float own = weapon.GunAttribute ? weapon.GunAttribute->PVEDamage : 0;
    // A damage of 41.2 and a bonus of 3 make 45.
    return int(std::ceil(own + bonusOf(weapon, owned).damage));
}

static void add(SubscriptionBonus& sum, const RewardItem& reward) {
    if (reward.RewardType == RewardType::Energy && reward.ItemId == -1) sum.unlimitedEnergy = true;
    if (reward.RewardType != RewardType::Scale) return;
    // Percentages come on top of the initial 1: a QuantityMin of 50 makes 1.5.
    if (reward.ItemId == int(ScaleType::CashKill)) sum.cashPerKill += float(reward.QuantityMin) / 100;
    if (reward.ItemId == int(ScaleType::Exp)) sum.experience += float(reward.QuantityMin) / 100;
    if (reward.ItemId == int(ScaleType::Energy)) sum.energy += reward.QuantityMin;
}

SubscriptionBonus bonusOf(const GameConfig& config,
                          const Map<Text, List<Ref<SubscriptionStatus>>>& subscriptions, DateTime now) {
    SubscriptionBonus sum;
    if (!subscriptions || !config.StoreProductConfig || !config.IAPProductConfig) return sum;
    int64_t milliseconds = (now.ticks() - DateTime::UnixEpoch) / TimeSpan::Millisecond;
    for (auto& entry : subscriptions) {
        // The key leads to the store product, whose ID leads to the sold product and its rewards.
        auto product =
            find(config.StoreProductConfig->ProductIDByPlatform, &StoreProduct::IndipendentID, entry.key);
        auto sold =
            product ? find(config.IAPProductConfig->Config, &IAPProduct::ItemID, product->ID) : nullptr;
        if (!sold || !sold->Rewards || !entry.value) continue;
        // A period counts while its Time, in milliseconds since 1970, is still ahead. Two such
        // periods of one product add its rewards twice.
        for (auto& period : entry.value)
            if (period && period->Time > milliseconds)
                for (auto& reward : sold->Rewards)
                    if (reward) add(sum, *reward);
    }
    return sum;
}

}
