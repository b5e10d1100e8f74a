#pragma once
#include "state/ConfigDataHelper.h"

namespace game {

struct BulletTrailConfig;
struct GunSwayConfig;
struct SkillConfig;
struct Weapon;
struct WeaponData;
struct WeaponSkillConfig;

namespace ConfigDataHelper {

// ---- classes of weapons. The configuration lists the ids of each, and an id may stand in several.
bool IsSniperWeapon(int weapon);  // of any of the three kinds that follow
bool IsSniperPrimaryWeapon(int weapon);
bool IsSniperSecondaryWeapon(int weapon);
bool IsSniperTertiaryWeapon(int weapon);
bool IsHuntingWeapon(int weapon);  // of any of the three kinds that follow
bool IsSniperHuntWeapon(int weapon);
bool IsShotgunWeapon(int weapon);
bool IsBowWeapon(int weapon);
bool IsDunecrestWeapon(int weapon);               // of the defence mode, machine gun or rocket launcher
bool IsDunecrestPrimaryWeapon(int weapon);        // machine gun
bool IsDunecrestSecondaryWeapon(int weapon);      // rocket launcher
bool IsDunecrestNormalPrimaryWeapon(int weapon);  // those that the arsenal lists
bool IsDunecrestNormalSecondaryWeapon(int weapon);
bool IsDunecrestVipWeapon(int weapon);
bool IsVipGun(int weapon);
bool IsDunecrestWeapon(const Ref<WeaponData>& equipped);

// The ids of a class. Without a configuration the first three are null and the others empty.
List<int> GetPrimaries();
List<int> GetSecondaries();
List<int> GetTertiaries();
List<int> GetVipGuns();
List<int> GetMachineGuns();
List<int> GetRocketLaunchers();
List<int> GetNormalMachineGuns();  // all machine guns, unless some are set apart
List<int> GetNormalRocketLaunchers();

// ---- models of the menu, by the first class that has the weapon. Those of no class are with the primaries.
Text GetResourceFeatureWeaponFolder(int weapon);
Text GetWeaponType(int weapon);                  // name of the asset package
List<int> GetWeaponByType(const Text& package);  // the class that a package holds

// ---- look-ups; null when there is none
List<Ref<Weapon>> GetAllWeapon();
Ref<Weapon> GetWeaponById(int id);

// ---- handling
Ref<game::GunSwayConfig> GunSwayConfig();
Ref<BulletTrailConfig> GetBulletTrailConfig();
Ref<WeaponSkillConfig> GetPVEWeaponSkillConfig();
Ref<WeaponSkillConfig> GetPVPWeaponSkillConfig();
Ref<WeaponSkillConfig> GetWeaponSkillConfig();  // of the mode that is played

// ---- not used by the game
bool IsGoldWeapon(int weapon);
bool IsHuntingWeapon(const Ref<WeaponData>& equipped);
bool IsBulletDropWeapon(int weapon);  // its shots fall; its firing kind says so
List<int> GetGoldWeapons();           // null without a configuration
List<int> GetSniperHunts();
List<int> GetShotguns();
List<int> GetBows();
Ref<Weapon> GetWeaponByName(const Text& name);
Ref<Weapon> GetWeaponByIndex(int index);  // fails beyond the list
Ref<SkillConfig> GetSkillConfig();

}

}
