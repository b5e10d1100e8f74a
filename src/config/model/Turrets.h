#pragma once
#include "core/Members.h"
#include "game.h"

namespace game {

struct TurretParam;
struct TurretUpgradeInfo;
struct UnlockInfo;
struct UpgradeInfo;

// One turret of the defence mode.
struct Turret : Record {
    MESSAGE(Turret);
    MEMBER(1, Id, int32_t);
    MEMBER(2, Name, Text);         // localisation term
    MEMBER(3, Description, Text);  // localisation term
    MEMBER(4, Level, int32_t);
    MEMBER(5, UpgradeInfos, List<Ref<TurretUpgradeInfo>>);  // upgrade levels, 0 first; the first one's
                                                            // LevelUnlock opens the purchase
    MEMBER(6, GoldPrice, int32_t);
    MEMBER(7, CashPrice, int32_t);
    MEMBER(8, UpgradeGoldPrice, int32_t);           // base price of one upgrade step
    MEMBER(9, UpgradeCashPrice, int32_t);           // base price of one upgrade step
    MEMBER(10, UnlockInfo, Ref<game::UnlockInfo>);  // waiting time and skip prices of its upgrades
    MEMBER(11, OldGoldPrice, int32_t);              // price before a sale
    MEMBER(12, Rate, float);  // share of the missing success chance that a rate increase adds
    MEMBER(13, UnlockByDunecrestScore, int32_t);       // defence score below which menus hide it; 0 none
    MEMBER(14, UnlockByOtherTurrets, Array<int32_t>);  // owning one of these turrets unlocks it
    MEMBER(15, Lock, bool);                            // cannot be bought
    MEMBER(16, LockByOtherTurret, bool);               // locked until one of UnlockByOtherTurrets is owned
    MEMBER(17, LevelUnlock, int32_t);                  // account level from which the arsenal lists it
};

// One turret level.
struct TurretUpgradeInfo : Record {
    MESSAGE(TurretUpgradeInfo);
    MEMBER(1, TurretParam, Ref<game::TurretParam>);
    MEMBER(2, UpgradeInfo, Ref<game::UpgradeInfo>);
};

// Values of a turret at one level.
struct TurretParam : Record {
    MESSAGE(TurretParam);
    MEMBER(1, Reduce, int32_t);       // damage reduction
    MEMBER(2, Reliability, int32_t);  // durability
    MEMBER(3, Health, int32_t);
};

// Aiming times of an enemy turret.
struct TurretAttribute : Record {
    MESSAGE(TurretAttribute);
    MEMBER(1, YawTimeToward, float);         // time to turn or tilt towards the target
    MEMBER(2, PitchTimeToward, float);       // time to turn or tilt towards the target
    MEMBER(3, YawTimeTurnBack, float);       // time to turn or tilt back
    MEMBER(4, PitchTimeTurnBack, float);     // time to turn or tilt back
    MEMBER(5, DelayTime, float);             // before acting
    MEMBER(6, DelayAttack, float);           // between attacks
    MEMBER(7, DelayPitchTimeToward, float);  // before tilting towards the target
    MEMBER(8, StyleTurret, int32_t);         // firing style
    MEMBER(9, RandomStyleTurret, bool);      // the style is drawn at random
};

}
