/*
 * Works out the weapon's values from its configuration and the levels in its WeaponData. Init
 * first runs GetWeaponData, which sums the bonuses of accessories and ammunition, adds the
 * weapon's own attribute and copies the result into the fields. InitAmmo then picks the rocket's
 * step, writes the weapon's flight values into it and gives the inventory the starting counts.
 */
#include "battle/weapon/LocalWeapon.h"
#include "battle/weapon/PlayerInventory.h"
#include "config/model/Ammunition.h"
#include "config/model/Damage.h"
#include "config/model/Weapons.h"
#include "state/ExtendedPlayerData.h"
#include "state/queries/MaximumStats.h"
#include "state/queries/Weapons.h"

namespace game {
namespace {

void Add(GunAttribute& sum, const GunAttribute& more) {
    using G = GunAttribute;
    for (auto value : {&G::PVEDamage, &G::ReloadTime, &G::AimFOV, &G::SpreadAim, &G::SpreadNormal,
                       &G::RecoilNormal, &G::RecoilAim, &G::FiringRate, &G::ThermalTime, &G::MaxVelocity,
                       &G::Gravity, &G::ThrowAngleOffset, &G::Speed, &G::Range})
        sum.*value += more.*value;
    for (auto count : {&G::MagazineSize, &G::RMagazineSize, &G::PiercingArmorPower})
        sum.*count += more.*count;
    // One silencing part is enough, and no later part can undo it.
    sum.Silencer |= more.Silencer;
}

}

void LocalWeapon::Init(const Ref<WeaponData>& temp) {
    float currentFiringRate = 0, newFiringRate = 0;
    // This has to come first: InitAmmo needs the weapon, its flight values and the magazine size
    // found here.
    GetWeaponData(currentFiringRate, newFiringRate, temp);
    InitAmmo();
}

void LocalWeapon::GetWeaponData(float& currentFiringRate, float& newFiringRate, const Ref<WeaponData>& temp) {
    // A given record takes precedence over the one the inventory holds. If no record or no weapon
    // is found, the fields keep their previous values.
    weaponData = temp ? temp : inventory->SocketO_WeaponData->Get();
    if (!weaponData) return;
    weapon = ConfigDataHelper::GetWeaponById(weaponData->WeaponId);
    if (!weapon) return;
    dunecrestWeapon = true;
    updateTransform = IsDunecrestPrimaryWeapon();

    const GunAttribute& own = *weapon->GunAttribute;
    // The sum is a fresh object, so adding to it leaves the configuration's records alone.
    auto sum = GetMoreAttributeWithAccessory();
    GetMoreAttributeWithAmmo(sum->PVEDamage, sum->ReloadTime);
    // The weapon's own attribute says nothing of these three.
    PiercingArmorPower = weapon->PiercingArmorPower + sum->PiercingArmorPower;
    silence = sum->Silencer;
    newFiringRate = sum->FiringRate;
    currentFiringRate = own.FiringRate;
    // From here on the sum holds full values: an own PVEDamage of 100, a muzzle's 10 and a rocket
    // ring's 50 make 160.
    Add(*sum, own);

    // Only range and spreadNormal keep their old value when the sum is 0; the fields below take a
    // 0 as it is.
    if (sum->Range != 0) range = sum->Range;
    if (sum->SpreadNormal != 0) spreadNormal = sum->SpreadNormal;
    // In rank mode a weapon that is not primary gets its own magazine size. onFirstFrame later
    // takes this count as clipSize.
    currentAmmo = IsRankMode() && !updateTransform ? sum->RMagazineSize : sum->MagazineSize;
    damage = sum->PVEDamage;
    firingRate = sum->FiringRate;
    reloadTime = sum->ReloadTime;
    aimFOV = sum->AimFOV;
    spreadAim = sum->SpreadAim;
    recoilNormal = sum->RecoilNormal;
    recoilAim = sum->RecoilAim;
    thermalTime = sum->ThermalTime;
    maxVelocity = sum->MaxVelocity;
    gravity = sum->Gravity;
    throwAngleOffset = sum->ThrowAngleOffset;
    playerSpeed = sum->Speed;
    isBulletDrop = weapon->IsBulletDrop() && ConfigDataHelper::ValidateBulletDrop(player().AccountLevel);
}

std::optional<int> LocalWeapon::LevelOf(AccessoryType type) const {
    auto& levels = weaponData->AccessoryLevel;
    // Types count from 1 and the list from 0, so type 1 reads entry 0. A list too short for the
    // type gives no level.
    if (!levels || int(type) > levels.size()) return {};
    return levels[int(type) - 1];
}

Ref<Ammo> LocalWeapon::FindAmmo(AmmoType type) const {
    for (int i = 0; weapon && weapon->AmmoInfos && i < weapon->AmmoInfos.size(); ++i)
        if (auto& kind = weapon->AmmoInfos[i]; kind && kind->AmmoType == type) return kind;
    return nullptr;
}

Ref<GunAttribute> LocalWeapon::GetMoreAttributeWithAccessory() const {
    auto sum = make<GunAttribute>();
    if (!weapon->AccessoryInfos) return sum;
    auto accessories = weapon->AccessoryInfos.span();
    for (int type = int(AccessoryType::Muzzle); type <= int(AccessoryType::Silencer); ++type) {
        int level = LevelOf(AccessoryType(type)).value_or(0);
        auto fitted =
            std::ranges::find_if(accessories, [&](auto& a) { return a && int(a->AccessoryType) == type; });
        // Level 0, which also stands for a missing level, means that nothing is fitted.
        if (level == 0 || fitted == accessories.end()) continue;
        auto& steps = (*fitted)->AccessoryUpgradeInfos;
        if (!steps || steps.isEmpty()) continue;
        // Level 1 takes the first step. With 5 steps, level 7 falls back to the fifth.
        auto& step = level >= 1 && level <= steps.size() ? steps[level - 1] : steps.last();
        if (step && step->GunAttribute) Add(*sum, *step->GunAttribute);
    }
    return sum;
}

// The level of an ammunition is the number of its step, that of an accessory one more.
void LocalWeapon::GetMoreAttributeWithAmmo(float& moreDamage, float& moreReloadTime) const {
    for (auto type : {AmmoType::Rocket, AmmoType::Poison, AmmoType::Fire}) {
        // The cast relies on both enumerations giving the same number to the same ammunition.
        int level = LevelOf(AccessoryType(type)).value_or(0);
        auto kind = FindAmmo(type);
        // Level 2 reads entry 2, the third step. A level past the end adds nothing here, whereas
        // InitAmmo settles for the last step.
        if (level <= 0 || !kind || !kind->AmmoUpgradeInfos || level >= kind->AmmoUpgradeInfos.size())
            continue;
        auto& attribute = kind->AmmoUpgradeInfos[level]->AmmoAttribute;
        if (!attribute) continue;
        moreReloadTime += attribute->ReloadTime;
        // Only the first ring counts towards the damage.
        if (auto& rings = attribute->RadiusDamageAreas; rings && !rings.isEmpty())
            moreDamage += rings.first()->PVEDamage;
    }
}

void LocalWeapon::InitAmmo() {
    if (auto rockets = FindAmmo(AmmoType::Rocket)) {
        // Without a level or any steps, ammoAttribute stays as it was. With 6 steps, level 0 takes
        // entry 0 and level 9 takes entry 5.
        auto level = LevelOf(AccessoryType::Rocket);
        auto& steps = rockets->AmmoUpgradeInfos;
        if (level && steps && !steps.isEmpty())
            TakeAmmunition(steps[std::clamp(*level, 0, steps.size() - 1)]->AmmoAttribute);
    }
    inventory->InitCurrentWeaponAmmo(ammo, currentAmmo, weapon ? weapon->Id : 0);
}

// It is the configuration's own record: whoever reads it later sees this weapon's values.
void LocalWeapon::TakeAmmunition(const Ref<AmmoAttribute>& attribute) {
    // A null attribute is stored too; DropsBullets is then false and the weapon fires rays.
    ammoAttribute = attribute;
    if (!attribute) return;
    // A value of 0 leaves the ammunition's own in place. SimulateThrow reads the record, so this
    // is how the weapon's values reach the flight.
    if (maxVelocity != 0) attribute->MaxVelocity = maxVelocity;
    if (gravity != 0) attribute->Gravity = gravity;
    if (throwAngleOffset != 0) attribute->ThrowAngleOffset = throwAngleOffset;
}

}
