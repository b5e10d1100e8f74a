/*
 * Finds the full length of each bar in the configured maximums, with a fixed number to fall back
 * on. A weapon is first sorted into a class and a supporter by its kind, while turrets share a
 * single record. The getters then read one stat from that record inside orElse, which supplies the
 * usual value when any link on the way is missing. The two look-ups of whole records have no such
 * fallback, so calling them directly needs a loaded configuration.
 */
#include "state/queries/MaximumStats.h"
#include "config/model/GameConfig.h"
#include "config/model/MaximumStats.h"
#include "config/model/Weapons.h"
#include "state/queries/Weapons.h"

namespace game::ConfigDataHelper {

// The weapon must not be null, as its id is read without a check.
Ref<MaximumStats> GetMaximumStats(const Ref<Weapon>& weapon) {
    struct Scale {
        bool (*isOf)(int weapon);
        Ref<MaximumStats> MaximumStatsConfig::* stats;
    };
    // The order decides: a weapon that passes several tests gets the scale of the earliest row. A
    // new class that overlaps another must be placed with that in mind.
    static constexpr Scale scales[] = {
        {IsSniperPrimaryWeapon, &MaximumStatsConfig::Primaries},
        {IsSniperSecondaryWeapon, &MaximumStatsConfig::Secondaries},
        {IsSniperTertiaryWeapon, &MaximumStatsConfig::Tertiaries},
        {IsDunecrestPrimaryWeapon, &MaximumStatsConfig::DunecrestPrimaries},
        {IsDunecrestSecondaryWeapon, &MaximumStatsConfig::DunecrestSecondaries},
        {IsSniperHuntWeapon, &MaximumStatsConfig::SniperHunts},
        {IsShotgunWeapon, &MaximumStatsConfig::Shotguns},
        {IsBowWeapon, &MaximumStatsConfig::Bows},
    };
    // Both links are followed unchecked. The getters below rely on their fallback for this; other
    // callers must make sure the section is there.
    auto& all = *data->MaximumStatsConfig;
    for (auto& scale : scales)
        if (scale.isOf(weapon->Id)) return all.*scale.stats;
    return nullptr;
}

// Pairs each kind with its record by hand, as the names differ: ArmySupport reads Infantry and
// NapalmStrike reads AirStrike. A new kind gets null, and so the usual scale, until it has a case
// here.
Ref<SupporterMaximumStats> GetMaximumStats(BoosterType supporter) {
    auto& all = *data->MaximumStatsConfig;
    switch (supporter) {
    case BoosterType::RepairKit:
        return all.Repair;
    case BoosterType::ArmySupport:
        return all.Infantry;
    case BoosterType::HelicopterSupport:
        return all.Helicoper;
    case BoosterType::NapalmStrike:
        return all.AirStrike;
    case BoosterType::Airdrop:
        return all.AirDrop;
    default:
        return nullptr;
    }
}

// The type is taken from the stat alone. Without type_identity_t, the whole number 5 given for the
// fractional firing rate would make the type ambiguous and fail to compile.
template <class T>
static T scaleOf(const Ref<Weapon>& weapon, T MaximumStats::* stat, std::type_identity_t<T> usual) {
    // A weapon of no class yields null, and following it lands in the fallback.
    return orElse(usual, [&] { return (*GetMaximumStats(weapon)).*stat; });
}
int GetMaxDamage(const Ref<Weapon>& weapon) { return scaleOf(weapon, &MaximumStats::MaxDamage, 250); }
int GetMaxDamagePVE(const Ref<Weapon>& weapon) { return scaleOf(weapon, &MaximumStats::MaxDamagePVE, 250); }
int GetMaxStability(const Ref<Weapon>& weapon) { return scaleOf(weapon, &MaximumStats::MaxStability, 100); }
int GetMaxAccuracy(const Ref<Weapon>& weapon) { return scaleOf(weapon, &MaximumStats::MaxAccuracy, 100); }
int GetMaxZoomX(const Ref<Weapon>& weapon) { return scaleOf(weapon, &MaximumStats::MaxZoomX, 30); }
int GetMaxMagazineSize(const Ref<Weapon>& weapon) {
    return scaleOf(weapon, &MaximumStats::MaxMagazineSize, 50);
}
int GetMaxRMagazineSize(const Ref<Weapon>& weapon) {
    return scaleOf(weapon, &MaximumStats::MaxRMagazineSize, 50);
}
int GetMaxReloadTime(const Ref<Weapon>& weapon) { return scaleOf(weapon, &MaximumStats::MaxReloadTime, 5); }
int GetMaxThermalTime(const Ref<Weapon>& weapon) {
    return scaleOf(weapon, &MaximumStats::MaxThermalTime, 100);
}
// The usual value depends on the overload: a weapon without a scale gets 2000 here, a supporter
// without one gets 100.
int GetMaxRange(const Ref<Weapon>& weapon) { return scaleOf(weapon, &MaximumStats::MaxRange, 2000); }
float GetMaxFiringRate(const Ref<Weapon>& weapon) {
    return scaleOf(weapon, &MaximumStats::FMaxFiringRate, 5);
}
int GetMaxTargetAngle(const Ref<Weapon>& weapon) {
    return scaleOf(weapon, &MaximumStats::MaxTargetAngle, 180);
}
int GetMaxRadiusEffect(const Ref<Weapon>& weapon) {
    return scaleOf(weapon, &MaximumStats::MaxRadiusEffect, 100);
}
int GetMaxVelocity(const Ref<Weapon>& weapon) { return scaleOf(weapon, &MaximumStats::MaxVelocity, 1000); }
float GetMaxSpreadNormal(const Ref<Weapon>& weapon) {
    return scaleOf(weapon, &MaximumStats::MaxSpreadNormal, 100);
}
float GetMaxSpreadAim(const Ref<Weapon>& weapon) { return scaleOf(weapon, &MaximumStats::MaxSpreadAim, 100); }

// Shared by all bars of supporters and turrets, whatever they measure.
static constexpr float Usual = 100;

static float scaleOf(BoosterType supporter, int SupporterMaximumStats::* stat) {
    // The stats are whole numbers; the cast gives the configured value the same type as the usual
    // one.
    return orElse(Usual, [&] { return float((*GetMaximumStats(supporter)).*stat); });
}
float GetMaxHealthRegen(BoosterType kind) { return scaleOf(kind, &SupporterMaximumStats::MaxHealthRegen); }
float GetMaxHP(BoosterType kind) { return scaleOf(kind, &SupporterMaximumStats::MaxHP); }
float GetMaxDamage(BoosterType kind) { return scaleOf(kind, &SupporterMaximumStats::MaxDamage); }
float GetMaxRange(BoosterType kind) { return scaleOf(kind, &SupporterMaximumStats::MaxRange); }
float GetMaxQuantity(BoosterType kind) { return scaleOf(kind, &SupporterMaximumStats::MaxQuantity); }
float GetMaxAmount(BoosterType kind) { return scaleOf(kind, &SupporterMaximumStats::MaxAmount); }
float GetMaxRocket(BoosterType kind) { return scaleOf(kind, &SupporterMaximumStats::MaxRocket); }
float GetMaxCooldown(BoosterType kind) { return scaleOf(kind, &SupporterMaximumStats::MaxCooldown); }

static float scaleOfTurrets(int TurretMaximumStats::* stat) {
    return orElse(Usual, [&] { return float((*data->MaximumStatsConfig->Turret).*stat); });
}
float GetMaxReduce() { return scaleOfTurrets(&TurretMaximumStats::MaxReduce); }
float GetMaxReliability() { return scaleOfTurrets(&TurretMaximumStats::MaxReliability); }
float GetMaxHealth() { return scaleOfTurrets(&TurretMaximumStats::MaxHealth); }

bool ValidateBulletDrop(int level) {
    // The level itself is included: with a requirement of 10, level 10 gives true and level 9
    // false. Without the section the answer is false, so shots do not fall.
    return orElse(false, [&] { return level >= data->MaximumStatsConfig->LevelRequire; });
}

}
