/*
 * Keeps the kits, ammunition and boosters of a battle. ServeSupplies ties messages to handlers,
 * which change a counter or a Boosted value and publish new counts and piercing values; several of
 * them also book the change on the account through player(). Effects that last, such as bandage
 * healing or the end of a timed booster, run as routines beside the handlers. Healing goes out
 * through InfoExtensions, while damage, piercing and accuracy boosters wait here until somebody
 * asks for them.
 */
#include "battle/weapon/PlayerInventory.h"
#include "battle/score/PlayerStats.h"
#include "battle/session/InfoExtensions.h"
#include "battle/weapon/LocalWeapon.h"
#include "config/model/Boosters.h"
#include "config/model/Maps.h"
#include "config/model/Supporters.h"
#include "state/Config.h"
#include "state/ExtendedPlayerData.h"
#include "state/queries/Armory.h"
#include "state/queries/Weapons.h"

namespace game {
namespace {

constexpr int RepairKitId = 1;  // among the supporters

// Null when no booster of this type is configured, so callers test the result before they read it.
Ref<BoosterAttribute> AttributeOf(BoosterType type) {
    auto booster = ConfigDataHelper::GetBoosterByType(type);
    return booster ? booster->BoosterAttribute : nullptr;
}

}

void PlayerInventory::ServeSupplies() {
    // Binds a member function to this object. The result and argument types are taken from the
    // member pointer, so one helper serves both the commands and the questions that return a
    // value.
    auto own = [this]<class R, class... A>(R (PlayerInventory::*operation)(A...)) {
        return Action<R(A...)>(this, operation);
    };
    Serve(SocketO_PickupHealthKits, own(&Self::HandlePickupHealthKits));
    Serve(SocketO_PickupBandages, own(&Self::HandlePickupBandages));
    Serve(SocketO_UseHealthKit, own(&Self::UseHealthKit));
    Serve(SocketO_UseBandageKit, own(&Self::UseBandageKit));
    Serve(SocketO_UseRepairKit, own(&Self::UseRepairKit));
    // Healing that waits between steps has to be started as a routine; a plain handler would have
    // to finish at once.
    Serve(SocketO_BandageKitStart, [this] { startRoutine(HealWithBandage()); });
    Serve(SocketO_GameKitStart, [this](int amount) { startRoutine(HealInSteps(amount)); });
    Serve(SocketO_MoreSuppoter, own(&Self::OnMoreSuppoter));
    Serve(SocketO_AddSupportItem, own(&Self::AddSupportItem));
    // Tickets are kept by the account alone, so no counter here changes.
    Serve(SocketO_PickupTicket, [](int id, int amount) { player().AddTicket(id, amount); });
    Serve(SocketO_PickupRockets, own(&Self::HandlePickupRockets));
    Serve(SocketO_PickupGrenades, own(&Self::HandlePickupGrenades));

    Serve(SocketO_Pickup5Damage, own(&Self::HandlePickup5Damage));
    Serve(SocketO_Pickup10Damage, own(&Self::HandlePickup10Damage));
    Serve(SocketO_GetMoreDamage, own(&Self::GetMoreDamage));
    Serve(SocketO_PickupWallPiercing, own(&Self::HandlePickupWallPiercing));
    Serve(SocketO_PickupArmorPiercing, own(&Self::HandlePickupArmorPiercing));
    Serve(SocketO_PickupWallPiercingWithTime, [this](int value, int time) {
        PickupPiercing(wallPiercing_, SocketO_UpdateWallPiercing, value, time);
    });
    Serve(SocketO_PickupArmorPiercingWithTime, [this](int value, int time) {
        PickupPiercing(armorPiercing_, SocketO_UpdateArmorPiercing, value, time);
    });
    Serve(SocketO_GetWallPiercing, own(&Self::GetWallPiercing));
    Serve(SocketO_GetArmorPiercing, own(&Self::GetArmorPiercing));
    // These factors are stored without any report, since they are read through Now() at the moment
    // they are needed. A time below 1 makes the factor permanent.
    Serve(SocketO_PickupInaccuracyWithTime,
          [this](float factor, int time) { inaccuracy_.Set(factor, time); });
    Serve(SocketO_PickupReloadTimeWithTime,
          [this](float factor, int time) { reloadTime_.Set(factor, time); });
    Serve(SocketO_PickupFiringRateWithTime,
          [this](float factor, int time) { firingRate_.Set(factor, time); });
    Serve(SocketO_GetInaccuracy, own(&Self::GetInaccuracy));
    Serve(SocketO_PickupZoomXWithTime, own(&Self::HandlePickupZoomXWithTime));
}

// ---- kits

void PlayerInventory::SetHealthKits(int count) { SocketO_UpdateHealthKit->Publish(healthKits_ = count); }
void PlayerInventory::SetBandages(int count) { SocketO_UpdateBandageKit->Publish(bandages_ = count); }
void PlayerInventory::SetRepairKits(int count) { SocketO_UpdateRepairKit->Publish(repairKits_ = count); }

// Guards all three kits: a dead player or one at full health spends nothing.
bool PlayerInventory::NeedsHealing() const {
    return IsAlive() && SocketI_HealthValue->Get() < SocketI_GetMaxHealth->Call();
}

// The count for this battle and the account are raised together; the boss flag matters only to the
// account.
void PlayerInventory::HandlePickupHealthKits(int count, bool isBoss) {
    SetHealthKits(healthKits_ + count);
    player().AddHealthKit(count, isBoss);
}

void PlayerInventory::HandlePickupBandages(int count, bool isBoss) {
    SetBandages(bandages_ + count);
    player().AddBandageKit(count, isBoss);
}

void PlayerInventory::UseHealthKit() {
    if (healthKits_ < 1 || !NeedsHealing()) return;
    SetHealthKits(healthKits_ - 1);
    if (!player().UseHealthKit(1)) return;
    // The healing is a fixed amount from the configuration, unlike the repair kit's, which is a
    // share of the maximum health.
    if (auto kit = AttributeOf(BoosterType::HealthKit)) InfoExtensions::HealthRegen(kit->HealthRegen);
}

// It heals once the screen starts it.
void PlayerInventory::UseBandageKit() {
    if (bandages_ < 1 || !NeedsHealing()) return;
    SetBandages(bandages_ - 1);
    player().UseBandageKit(1);
}

Routine PlayerInventory::HealWithBandage() {
    auto bandage = AttributeOf(BoosterType::Bandage);
    // A step of zero or less would never bring elapsed up to Duration, and the loop would not end.
    if (!bandage || bandage->Time <= 0) co_return;
    // The time is compared before each wait, so a last step that has begun is completed. With
    // Duration 5 and Time 2 it runs at elapsed 0, 2 and 4, and heals after 2, 4 and 6 seconds.
    for (float elapsed = 0; elapsed < bandage->Duration; elapsed += bandage->Time) {
        co_await seconds(bandage->Time);
        // The player may have died during the wait, and healing must not reach the dead.
        if (!IsAlive()) co_return;
        InfoExtensions::HealthRegen(bandage->HealthRegen);
    }
}

// Heals first and waits afterwards, so the first step is felt at once. An amount of 10 gives 10 at
// 0, 1, 2, 3 and 4 seconds, 50 in all, unless the player dies between them.
Routine PlayerInventory::HealInSteps(int amount) {
    for (int step = 0; step < 5 && IsAlive(); ++step) {
        InfoExtensions::HealthRegen(float(amount));
        co_await seconds(1);
    }
}

// Worked out on the first call and kept from then on, so later changes on the account do not alter
// it. The tutorial has a fixed 20.
int PlayerInventory::MaxRepairKit() {
    if (maxRepairKits_ < 0)
        maxRepairKits_ = player().IsTutorialMode()
                             ? 20
                             : player().GetMaxRepairKit(RepairKitId) + player().RepairKitAmount();
    return maxRepairKits_;
}

void PlayerInventory::UseRepairKit() {
    if (repairKits_ < 1 || !NeedsHealing()) return;
    SetRepairKits(repairKits_ - 1);
    // In the tutorial the last kit is replaced at once, so the player cannot run out: 1 goes to 0
    // and back to 1, and both values are published.
    if (repairKits_ < 1 && player().IsTutorialMode()) SetRepairKits(1);
    player().UseRepairKit(1);
    auto kit = player().GetRepairKit(RepairKitId);
    if (!kit) return;
    // HealthRegen is a percentage here: 30 with a maximum health of 200 heals 60. The factor is a
    // float before the division, so fractions are not cut off.
    InfoExtensions::HealthRegen(kit->HealthRegen * float(SocketI_GetMaxHealth->Call()) / 100);
    if (Config::PlayerStats) Config::PlayerStats->AddSupporter(UsingSupporterType::RepairKit);
}

// Only these two types have an effect. Repair kits gained this way raise the count for the battle,
// and the account is not told from here.
void PlayerInventory::OnMoreSuppoter(int amount, BoosterType type) {
    if (type == BoosterType::Bzk) HandlePickupRockets(amount);
    if (type == BoosterType::RepairKit) SetRepairKits(repairKits_ + amount);
}

// ---- ammunition

void PlayerInventory::HandlePickupRockets(int count) {
    GiveAmmo(ConfigDataHelper::GetRocketLaunchers(), &LocalWeapon::AddCurrentAmmo, count);
}

void PlayerInventory::HandlePickupGrenades(int count) {
    GiveAmmo(ConfigDataHelper::GetSecondaries(), &LocalWeapon::AddAmmo, count);
}

// Each weapon whose id is in the list gets the full count; it is not shared out. The member
// pointer picks which of the weapon's ammunition methods takes it. A null list gives nothing.
void PlayerInventory::GiveAmmo(const List<int>& weaponIds, void (LocalWeapon::*add)(int), int count) {
    for (int i = 0; weaponIds && i < weapons.size(); ++i) {
        // One index serves both lists. Weapons that could not be made are null and are passed
        // over.
        int id = weaponDatas[i]->WeaponId;
        if (!weapons[i] || !weaponIds.contains(id)) continue;
        (weapons[i].get()->*add)(count);
        player().AddAmmoLocal(id, int(AmmoType::Rocket), count);
    }
}

// ---- boosters. The stronger charges of damage drive out the weaker.

void PlayerInventory::HandlePickup5Damage(int count) {
    // Refused while any stronger charge is left. The true tells listeners that this is a pickup
    // and not a charge being spent.
    if (damage10_ == 0) SocketO_UpdateDamage5->Publish(damage5_ += count, true);
}

void PlayerInventory::HandlePickup10Damage(int count) {
    // With 3 weak charges left, picking up 2 strong ones publishes 0 for the weak and then 2 for
    // the strong.
    if (damage5_ > 0) SocketO_UpdateDamage5->Publish(damage5_ = 0, false);
    SocketO_UpdateDamage10->Publish(damage10_ += count, true);
}

// Asking costs a charge: each call takes one and returns the damage to add, 10, 5 or 0. Call it
// once for each use and keep the result.
int PlayerInventory::GetMoreDamage() {
    if (damage10_ > 0) {
        SocketO_UpdateDamage10->Publish(--damage10_, false);
        return 10;
    }
    if (damage5_ < 1) return 0;
    SocketO_UpdateDamage5->Publish(--damage5_, false);
    return 5;
}

void PlayerInventory::HandlePickupWallPiercing(int value) {
    PickupPiercing(wallPiercing_, SocketO_UpdateWallPiercing, value, 0);
}

void PlayerInventory::HandlePickupArmorPiercing(int value) {
    PickupPiercing(armorPiercing_, SocketO_UpdateArmorPiercing, value, 0);
}

void PlayerInventory::PickupPiercing(Piercing& piercing, const Ref<TED_VoidMessage<int>>& update, int value,
                                     int time) {
    // A value no better than the permanent one is ignored, timed or not, so a pickup cannot make
    // the player worse off.
    if (value <= piercing.permanent) return;
    piercing.Set(value, time);
    update->Publish(value);
    if (time < 1) return;
    // The end of an earlier pickup must not be announced during a later one. Two of 10 seconds,
    // taken at 0 and at 6, end at 16; the first routine would report the end at 10.
    stopRoutine(piercing.ending);
    piercing.ending = startRoutine(EndPiercing(&piercing, update, time));
}

// Only reports the end; the value itself runs out by the clock in Boosted. The message is taken by
// value so that the routine holds its own reference while it waits.
Routine PlayerInventory::EndPiercing(const Piercing* piercing, Ref<TED_VoidMessage<int>> update, int time) {
    co_await seconds(float(time));
    // Read after the wait, so a permanent pickup made in the meantime is counted.
    update->Publish(piercing->permanent);
}

void PlayerInventory::HandlePickupZoomXWithTime(int zoom, int time) {
    if (!currentWeapon) return;
    // A pending end belongs to the previous zoom and would cut the new one short. With a time of 0
    // none is started again, and the zoom stays.
    stopRoutine(zoomEnding_);
    currentWeapon->HandlePickupZoomWithTime(zoom);
    if (time > 0) zoomEnding_ = startRoutine(EndZoom(time));
}

Routine PlayerInventory::EndZoom(int time) {
    co_await seconds(float(time));
    SocketO_ZoomXClose->Publish();
    if (currentWeapon) currentWeapon->HandlePickupZoomWithTime(0);
}

// The names are spelt as the configuration spells them. Armour does nothing for a turret.
void PlayerInventory::AddSupportItem(Ref<PackageDropConfig> package) {
    // Handlers that need only an amount. For ammunition and damage it is a count, for piercing and
    // inaccuracy the new permanent value. The kits are matched separately below, as their handlers
    // also take the boss flag.
    static constexpr std::pair<const char*, void (PlayerInventory::*)(int)> pickups[] = {
        {"RocketMapBonus", &Self::HandlePickupRockets},
        {"GrenadeMapBonus", &Self::HandlePickupGrenades},
        {"5DamageMapBouns", &Self::HandlePickup5Damage},
        {"10DamageMapBouns", &Self::HandlePickup10Damage},
        {"InaccuracyMapBouns", &Self::HandlePickupInaccuracy},
        {"ArmorPiercingMapBouns", &Self::HandlePickupArmorPiercing},
        {"WallPiercingMapBouns", &Self::HandlePickupWallPiercing},
    };
    if (!package || !package->DropItems) return;
    for (auto& item : package->DropItems) {
        if (item->Name == "HealthKitMapBonus") HandlePickupHealthKits(item->Amount, false);
        if (item->Name == "BandageMapBonus") HandlePickupBandages(item->Amount, false);
        for (auto [name, pickup] : pickups)
            if (item->Name == name) (this->*pickup)(item->Amount);
    }
}

}
