/*
 * Answers questions about weapon ids from the loaded configuration: whether a class holds an id,
 * which menu folder and package go with it, and which record or handling settings apply. A class
 * is a pointer to one id list of WeaponTypeConfig, so the tests, the getters and the menu table
 * share idsOf, which reads the list from data again at each call. The menu table serves both ways,
 * from an id to its package and from a package to its ids. Skill settings that differ by mode are
 * chosen by asking the player at the moment of the call.
 */
#include "state/queries/Weapons.h"
#include "config/model/Battle.h"
#include "config/model/GameConfig.h"
#include "config/model/Loadout.h"
#include "config/model/Modes.h"
#include "config/model/Skills.h"
#include "config/model/Weapons.h"
#include "config/rules/Find.h"
#include "framework/packages/AssetBundleName.h"
#include "state/ExtendedPlayerData.h"
#include "state/queries/Modes.h"
#include "state/queries/Search.h"

namespace game::ConfigDataHelper {

using Class = List<int32_t> WeaponTypeConfig::*;

// ---- classes

static List<int> idsOf(Class kind) { return follow(data, &GameConfig::WeaponTypeConfig, kind); }
static List<int> idsOr(Class kind, List<int> otherwise) {
    auto ids = idsOf(kind);
    return ids ? ids : otherwise;
}
// True as soon as one of the lists holds the id. A null list counts as one without it, so with no
// configuration the answer is false for each id.
static bool isAny(int weapon, std::initializer_list<Class> kinds) {
    return std::any_of(kinds.begin(), kinds.end(), [&](Class kind) {
        auto ids = idsOf(kind);
        return ids && ids.contains(weapon);
    });
}

bool IsSniperWeapon(int weapon) {
    return isAny(weapon, {&WeaponTypeConfig::Primaries, &WeaponTypeConfig::Secondaries,
                          &WeaponTypeConfig::Tertiaries});
}
bool IsSniperPrimaryWeapon(int weapon) { return isAny(weapon, {&WeaponTypeConfig::Primaries}); }
bool IsSniperSecondaryWeapon(int weapon) { return isAny(weapon, {&WeaponTypeConfig::Secondaries}); }
bool IsSniperTertiaryWeapon(int weapon) { return isAny(weapon, {&WeaponTypeConfig::Tertiaries}); }
bool IsHuntingWeapon(int weapon) {
    return isAny(weapon,
                 {&WeaponTypeConfig::SniperHunts, &WeaponTypeConfig::Shotguns, &WeaponTypeConfig::Bows});
}
bool IsSniperHuntWeapon(int weapon) { return isAny(weapon, {&WeaponTypeConfig::SniperHunts}); }
bool IsShotgunWeapon(int weapon) { return isAny(weapon, {&WeaponTypeConfig::Shotguns}); }
bool IsBowWeapon(int weapon) { return isAny(weapon, {&WeaponTypeConfig::Bows}); }
// The two normal lists are not asked: an id that stands only in DunecrestNormalPrimaries is false
// here and true in IsDunecrestNormalPrimaryWeapon.
bool IsDunecrestWeapon(int weapon) {
    return isAny(weapon, {&WeaponTypeConfig::DunecrestPrimaries, &WeaponTypeConfig::DunecrestSecondaries});
}
bool IsDunecrestPrimaryWeapon(int weapon) { return isAny(weapon, {&WeaponTypeConfig::DunecrestPrimaries}); }
bool IsDunecrestSecondaryWeapon(int weapon) {
    return isAny(weapon, {&WeaponTypeConfig::DunecrestSecondaries});
}
// Reads its own list alone. The fallback of GetNormalMachineGuns does not apply, so a null list
// gives false even for a machine gun.
bool IsDunecrestNormalPrimaryWeapon(int weapon) {
    return isAny(weapon, {&WeaponTypeConfig::DunecrestNormalPrimaries});
}
bool IsDunecrestNormalSecondaryWeapon(int weapon) {
    return isAny(weapon, {&WeaponTypeConfig::DunecrestNormalSecondaries});
}
bool IsDunecrestVipWeapon(int weapon) { return isAny(weapon, {&WeaponTypeConfig::VipItems}); }
bool IsVipGun(int weapon) { return IsDunecrestVipWeapon(weapon); }
bool IsGoldWeapon(int weapon) { return isAny(weapon, {&WeaponTypeConfig::Golds}); }
bool IsHuntingWeapon(const Ref<WeaponData>& equipped) {
    return equipped && IsHuntingWeapon(equipped->WeaponId);
}
bool IsDunecrestWeapon(const Ref<WeaponData>& equipped) {
    return equipped && IsDunecrestWeapon(equipped->WeaponId);
}
bool IsBulletDropWeapon(int weapon) {
    auto found = GetWeaponById(weapon);
    return found && found->IsBulletDrop();
}

// This getter and the next three pass a null list on, so a caller has to test it before use.
List<int> GetPrimaries() { return idsOf(&WeaponTypeConfig::Primaries); }
List<int> GetSecondaries() { return idsOf(&WeaponTypeConfig::Secondaries); }
List<int> GetTertiaries() { return idsOf(&WeaponTypeConfig::Tertiaries); }
List<int> GetGoldWeapons() { return idsOf(&WeaponTypeConfig::Golds); }
List<int> GetVipGuns() { return idsOr(&WeaponTypeConfig::VipItems, List<int>::empty()); }
List<int> GetMachineGuns() { return idsOr(&WeaponTypeConfig::DunecrestPrimaries, List<int>::empty()); }
List<int> GetRocketLaunchers() { return idsOr(&WeaponTypeConfig::DunecrestSecondaries, List<int>::empty()); }
// Falls back in two steps: without a list of normal ones it gives all of DunecrestPrimaries, and
// without those an empty list.
List<int> GetNormalMachineGuns() {
    return idsOr(&WeaponTypeConfig::DunecrestNormalPrimaries, GetMachineGuns());
}
List<int> GetNormalRocketLaunchers() {
    return idsOr(&WeaponTypeConfig::DunecrestNormalSecondaries, GetRocketLaunchers());
}
List<int> GetSniperHunts() { return idsOr(&WeaponTypeConfig::SniperHunts, List<int>::empty()); }
List<int> GetShotguns() { return idsOr(&WeaponTypeConfig::Shotguns, List<int>::empty()); }
List<int> GetBows() { return idsOr(&WeaponTypeConfig::Bows, List<int>::empty()); }

// ---- models of the menu

struct MenuModels {
    Class kind;
    Text folder, package;
};
// Order decides: modelsOf takes the first row whose class has the id, so one that stands in both
// Primaries and Bows gets the Primaries folder. The first row also serves ids of no class, so it
// has to stay first.
static const MenuModels menuModels[] = {
    {&WeaponTypeConfig::Primaries, "Weapons/FM/Sniper/Primaries/", AssetBundleName::FMSniperPrimary},
    {&WeaponTypeConfig::Secondaries, "Weapons/FM/Sniper/Secondaries/", AssetBundleName::FMSniperSecondary},
    {&WeaponTypeConfig::Tertiaries, "Weapons/FM/Sniper/Tertiaries/", AssetBundleName::FMSniperTertiary},
    {&WeaponTypeConfig::DunecrestPrimaries, "Weapons/FM/Dunecrest/Primaries/",
     AssetBundleName::FMDunecrestPrimary},
    {&WeaponTypeConfig::DunecrestSecondaries, "Weapons/FM/Dunecrest/Secondaries/",
     AssetBundleName::FMDunecrestSecondary},
    {&WeaponTypeConfig::SniperHunts, "Weapons/FM/Hunting/Primaries/", AssetBundleName::FMHuntingPrimary},
    {&WeaponTypeConfig::Shotguns, "Weapons/FM/Hunting/Secondaries/", AssetBundleName::FMHuntingSecondary},
    {&WeaponTypeConfig::Bows, "Weapons/FM/Hunting/Tertiaries/", AssetBundleName::FMHuntingTertiary},
};
static const MenuModels& modelsOf(int weapon) {
    for (auto& models : menuModels)
        if (isAny(weapon, {models.kind})) return models;
    return menuModels[0];
}
Text GetResourceFeatureWeaponFolder(int weapon) { return modelsOf(weapon).folder; }
Text GetWeaponType(int weapon) { return modelsOf(weapon).package; }
List<int> GetWeaponByType(const Text& package) {
    // Without this test a known package would give the null of idsOf; with it, a missing
    // configuration gives an empty list. A class whose own list is null still comes back as null.
    if (data && data->WeaponTypeConfig)
        for (auto& models : menuModels)
            if (models.package == package) return idsOf(models.kind);
    return List<int>::empty();
}

// ---- look-ups

List<Ref<Weapon>> GetAllWeapon() { return follow(data, &GameConfig::Weapons); }
Ref<Weapon> GetWeaponById(int id) {
    // Static, so the index outlives the call; the current list is handed to it each time.
    static IdIndex<Weapon> index(&Weapon::Id);
    return index.find(GetAllWeapon(), id);
}
Ref<Weapon> GetWeaponByName(const Text& name) { return find(GetAllWeapon(), &Weapon::Name, name); }
// Takes a position in the list, not an id. Only a missing configuration gives null; the list
// itself has to be there and the index within it.
Ref<Weapon> GetWeaponByIndex(int index) { return data ? data->Weapons[index] : nullptr; }

// ---- handling

Ref<game::GunSwayConfig> GunSwayConfig() {
    return follow(data, &GameConfig::BattleConfig, &BattleConfig::GunSwayConfig);
}
Ref<BulletTrailConfig> GetBulletTrailConfig() {
    return follow(data, &GameConfig::BattleConfig, &BattleConfig::BulletTrailConfig);
}
Ref<WeaponSkillConfig> GetPVEWeaponSkillConfig() { return follow(data, &GameConfig::PVEWeaponSkillConfig); }
Ref<WeaponSkillConfig> GetPVPWeaponSkillConfig() { return follow(data, &GameConfig::PVPWeaponSkillConfig); }
Ref<WeaponSkillConfig> GetWeaponSkillConfig() {
    return player().IsPVEMode() ? GetPVEWeaponSkillConfig() : GetPVPWeaponSkillConfig();
}
// These skills lie inside the configuration of the mode, unlike the weapon skills, which
// GameConfig holds directly for both modes.
Ref<SkillConfig> GetSkillConfig() {
    return player().IsPVEMode() ? follow(GetPVEConfig(), &PVEConfig::SkillConfig)
                                : follow(GetPVPConfig(), &PVPConfig::SkillConfig);
}

}
