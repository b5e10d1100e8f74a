#pragma once
#include "config/model/Enumerations.h"
#include "core/Members.h"
#include "game.h"

namespace game {

struct Accessory;
struct AccessoryUpgradeInfo;
struct Ammo;
struct DynamicCrosshair;
struct GunAttribute;
struct SpreadSystem;
struct UnlockInfo;
struct UpgradeInfo;

// One weapon of the arsenal.
struct Weapon : Record {
    MESSAGE(Weapon);
    MEMBER(1, Id, int32_t);
    MEMBER(2, Name, Text);                             // also a lookup key
    MEMBER(3, LevelUnlock, int32_t);                   // account level from which the arsenal lists it
    MEMBER(4, GunAttribute, Ref<game::GunAttribute>);  // base values at upgrade level 0
    MEMBER(5, AccessoryInfos, List<Ref<Accessory>>);   // upgradable accessories, one per kind
    MEMBER(6, Active, bool);  // offered by the menus that announce or recommend weapons
    MEMBER(7, Lock, bool);    // cannot be bought in the arsenal
    MEMBER(8, GoldPrice, int32_t);
    MEMBER(9, CashPrice, int32_t);
    MEMBER(10, GunType, uint8_t);             // firing kind, a WeaponType value
    MEMBER(11, PiercingWallPower, int32_t);   // wall-piercing power of its shots
    MEMBER(12, PiercingArmorPower, int32_t);  // armour-piercing power of its shots
    MEMBER(13, OldGoldPrice, int32_t);        // price before a sale; not 0 marks the weapon as on sale
    MEMBER(14, OldCashPrice, int32_t);        // price before a sale; not 0 marks the weapon as on sale
    MEMBER(15, UnlockByOtherWeapons, Array<int32_t>);  // owning one of these weapons unlocks it
    MEMBER(16, AmmoInfos, List<Ref<Ammo>>);            // special ammunition kinds
    MEMBER(17, DynamicCrosshair, Ref<game::DynamicCrosshair>);
    MEMBER(18, AimCrosshair, bool);  // the dynamic crosshair also shows while aiming
    MEMBER(19, SpreadSystem, Ref<game::SpreadSystem>);
    MEMBER(20, LockByOtherWeapon, bool);  // locked until one of UnlockByOtherWeapons is owned
    MEMBER(21, UnlockFullUpgrade, List<Ref<game::UnlockInfo>>);  // prices of unlocking a full upgrade
    MEMBER(22, UnlockFullUpgradeScale, float);                   // scale of the full-upgrade offer
    MEMBER(23, OfferRequire, Array<int32_t>);                    // offers that must be bought first
    MEMBER(24, UnlockInfo, Ref<game::UnlockInfo>);  // waiting time and skip prices of its upgrades
    MEMBER(25, UpgradeGoldPrice, int32_t);          // base price of one upgrade step
    MEMBER(26, UpgradeCashPrice, int32_t);          // base price of one upgrade step
    MEMBER(27, SkillTypes, List<SkillType>);        // skills that it can use
    MEMBER(28, Rate, float);  // share of the missing success chance that a rate increase adds
    MEMBER(29, UnlockByDunecrestScore, int32_t);  // defence score below which menus hide it; 0 none
    MEMBER(30, ProductID, Text);                  // store product when sold for real money
    // What its first ammunition does at the first level, for the arsenal; 0 without ammunition.
    float GetMaxVelocity() const;
    float GetRadiusEffect() const;
    float GetTargetAngle() const;
    bool IsBulletDrop() const { return GunType >= 7 && GunType <= 9; }
};

// Values of a weapon, or bonuses of one accessory level.
struct GunAttribute : Record {
    MESSAGE(GunAttribute);
    MEMBER(1, Damage, float);  // per hit on players
    MEMBER(2, Stability, float);
    MEMBER(3, Accuracy, float);
    MEMBER(4, ZoomX, int32_t);  // scope magnification
    MEMBER(5, MagazineSize, int32_t);
    MEMBER(6, ReloadTime, float);     // seconds
    MEMBER(7, Silencer, bool);        // set on an accessory level: silences the weapon
    MEMBER(8, AimFOV, float);         // camera field of view while aiming
    MEMBER(9, SpreadNormal, float);   // when firing from the hip
    MEMBER(10, SpreadAim, float);     // when firing while aiming
    MEMBER(11, RecoilNormal, float);  // when firing from the hip
    MEMBER(12, RecoilAim, float);     // when firing while aiming
    MEMBER(13, FiringRate, float);
    MEMBER(14, ThermalTime, float);       // seconds of thermal vision
    MEMBER(15, Range, float);             // also times a thrown grenade's fuse
    MEMBER(16, PVEDamage, float);         // per hit on enemies of the environment modes
    MEMBER(17, ProjectileCount, float);   // projectiles per shot
    MEMBER(18, MaxVelocity, float);       // of bullet-drop and thrown projectiles
    MEMBER(19, Gravity, float);           // on such projectiles
    MEMBER(20, ThrowAngleOffset, float);  // angle added when throwing
    MEMBER(21, Speed, float);             // movement speed of the player holding the weapon
    MEMBER(22, MaxBulletPVE, int32_t);
    MEMBER(23, MaxBulletPVP, int32_t);
    MEMBER(24, PiercingArmorPower, int32_t);
    MEMBER(25, RMagazineSize, int32_t);  // second magazine capacity, beside MagazineSize
};

// Weapon ids by class; an id may stand in several.
struct WeaponTypeConfig : Record {
    MESSAGE(WeaponTypeConfig);
    MEMBER(1, Primaries, List<int32_t>);                    // sniper mode, primary weapons
    MEMBER(2, Secondaries, List<int32_t>);                  // sniper mode, grenade launchers
    MEMBER(3, Tertiaries, List<int32_t>);                   // sniper mode, tertiary weapons
    MEMBER(4, Golds, List<int32_t>);                        // gold weapons
    MEMBER(5, DunecrestPrimaries, List<int32_t>);           // machine guns of the defence mode
    MEMBER(6, DunecrestSecondaries, List<int32_t>);         // rocket launchers of the defence mode
    MEMBER(7, SniperHunts, List<int32_t>);                  // hunting rifles
    MEMBER(8, Shotguns, List<int32_t>);                     // hunting shotguns
    MEMBER(9, Bows, List<int32_t>);                         // hunting bows
    MEMBER(10, DunecrestNormalPrimaries, List<int32_t>);    // machine guns that the arsenal lists
    MEMBER(11, DunecrestNormalSecondaries, List<int32_t>);  // rocket launchers that the arsenal lists
    MEMBER(12, VipItems, List<int32_t>);
};

// One upgradable accessory of a weapon.
struct Accessory : Record {
    MESSAGE(Accessory);
    MEMBER(1, AccessoryType, game::AccessoryType);
    MEMBER(2, AccessoryUpgradeInfos, List<Ref<AccessoryUpgradeInfo>>);  // upgrade steps, 0 to 1 first
};

// One upgrade step of an accessory.
struct AccessoryUpgradeInfo : Record {
    MESSAGE(AccessoryUpgradeInfo);
    MEMBER(1, GunAttribute, Ref<game::GunAttribute>);  // bonuses at the level reached
    MEMBER(2, UpgradeInfo, Ref<game::UpgradeInfo>);    // price and requirements of the step
};

// Crosshair of a weapon.
struct DynamicCrosshair : Record {
    MESSAGE(DynamicCrosshair);
    MEMBER(1, MinSpread, float);        // resting size and lower bound
    MEMBER(2, MaxSpread, float);        // upper bound of the size
    MEMBER(3, SpreadPerSecond, float);  // growth while firing
    MEMBER(4, DecreaseSpeed, float);    // shrinking speed when not firing
    MEMBER(5, ShootScale, float);       // size factor during that movement or action
    MEMBER(6, RunScale, float);         // size factor during that movement or action
    MEMBER(7, WalkScale, float);        // size factor during that movement or action
    MEMBER(8, TimeRecoil, float);
    MEMBER(9, Crosshair, Text);  // object template; empty: static crosshair; "None": no object
    MEMBER(10, CrosshairType, game::CrosshairType);  // shape family
};

// Spread pattern of a weapon's shots.
struct SpreadSystem : Record {
    MESSAGE(SpreadSystem);
    MEMBER(1, AmplitudeX, float);     // sideways
    MEMBER(2, AmplitudeZMin, float);  // bounds of the forward amplitude
    MEMBER(3, AmplitudeZMax, float);  // bounds of the forward amplitude
    MEMBER(4, SpreadForce, float);
};

// Weapon sway while looking around.
struct GunSwayConfig : Record {
    MESSAGE(GunSwayConfig);
    MEMBER(1, ScaleNormal, float);  // 0 keeps the component's own value
    MEMBER(2, ScaleAim, float);     // 0 keeps the component's own value
    MEMBER(3, Speed, float);        // 0 keeps the component's own value
    MEMBER(4, Enable, bool);
};

// Bullet-camera trail of sniper shots.
struct BulletTrailConfig : Record {
    MESSAGE(BulletTrailConfig);
    MEMBER(1, Enable, bool);                                  // trails are drawn at all
    MEMBER(2, ShowTime, int32_t);                             // seconds between two trails
    MEMBER(3, BulletFollowPreset, Map<DamageSlot, int32_t>);  // shortest distance, by hit zone
    MEMBER(4, DistanceShow, int32_t);  // long-shot distance, at which any hit counts; 0 none
    MEMBER(5, BaseShow, int32_t);      // shortest distance from the camera that draws one
    MEMBER(6, WeaponBulletFlys, Map<int32_t, int32_t>);  // trail kind by weapon id; absent: kind 0
};

}
