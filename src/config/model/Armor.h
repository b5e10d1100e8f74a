#pragma once
#include "core/Members.h"
#include "game.h"

namespace game {

struct ArmorAttribute;
struct ArmorUpgradeInfo;
struct UnlockInfo;
struct UpgradeInfo;

// One armour item.
struct Armor : Record {
    MESSAGE(Armor);
    MEMBER(1, Id, int32_t);
    MEMBER(2, Name, Text);         // localisation term
    MEMBER(3, Description, Text);  // localisation term
    MEMBER(4, Level, int32_t);
    MEMBER(5, ArmorUpgradeInfos, List<Ref<ArmorUpgradeInfo>>);  // upgrade levels, 0 first; the first one's
                                                                // LevelUnlock opens the purchase
    MEMBER(6, GoldPrice, int32_t);
    MEMBER(7, CashPrice, int32_t);
    MEMBER(8, UpgradeGoldPrice, int32_t);           // base price of one upgrade step
    MEMBER(9, UpgradeCashPrice, int32_t);           // base price of one upgrade step
    MEMBER(10, UnlockInfo, Ref<game::UnlockInfo>);  // waiting time and skip prices of its upgrades
    MEMBER(11, OldGoldPrice, int32_t);              // price before a sale
    MEMBER(12, Rate, float);  // share of the missing success chance that a rate increase adds
};

// One armour level.
struct ArmorUpgradeInfo : Record {
    MESSAGE(ArmorUpgradeInfo);
    MEMBER(1, ArmorAttribute, Ref<game::ArmorAttribute>);  // values at this level
    MEMBER(2, UpgradeInfo, Ref<game::UpgradeInfo>);
};

// Damage reductions per hit zone; PVE members apply against enemies.
struct ArmorAttribute : Record {
    MESSAGE(ArmorAttribute);
    MEMBER(1, HeadReduce, int32_t);
    MEMBER(2, BodyReduce, int32_t);
    MEMBER(3, AutopodiumReduce, int32_t);  // limbs
    MEMBER(4, PVEHeadReduce, int32_t);
    MEMBER(5, PVEBodyReduce, int32_t);
    MEMBER(6, PVEAutopodiumReduce, int32_t);  // limbs
    MEMBER(7, Reliability, int32_t);          // durability
    MEMBER(8, EyeReduce, int32_t);
    MEMBER(9, HeartReduce, int32_t);
    MEMBER(10, PVEEyeReduce, int32_t);
    MEMBER(11, PVEHeartReduce, int32_t);
    MEMBER(12, BirdReduce, int32_t);
    MEMBER(16, PVEBirdReduce, int32_t);
};

// Armour ids by kind.
struct ArmorTypeConfig : Record {
    MESSAGE(ArmorTypeConfig);
    MEMBER(1, Heads, List<int32_t>);  // helmets
    MEMBER(2, Bodys, List<int32_t>);  // body armour
    MEMBER(3, All, List<int32_t>);    // every item whose model is loaded
};

}
