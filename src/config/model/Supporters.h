#pragma once
#include "config/model/Enumerations.h"
#include "core/Members.h"
#include "game.h"

namespace game {

struct AmmoAttribute;
struct BotSpawnConfig;
struct FarmItemPackConfig;
struct RangeConfig;
struct SupporterAttribute;
struct SupporterUpgradeInfo;
struct UpgradeInfo;

// One kind of help that is called in the defence mode.
struct Supporter : Record {
    MESSAGE(Supporter);
    MEMBER(1, Id, int32_t);
    MEMBER(2, Name, Text);                                     // localisation term
    MEMBER(3, Description, Text);                              // localisation term
    MEMBER(4, BoosterType, game::BoosterType);                 // which call it is
    MEMBER(5, UpgradeInfos, List<Ref<SupporterUpgradeInfo>>);  // upgrade levels, 0 first
    MEMBER(6, UpgradeGoldPrice, int32_t);                      // base price of one upgrade step
    MEMBER(7, UpgradeCashPrice, int32_t);                      // base price of one upgrade step
    MEMBER(8, Rate, float);           // share of the missing success chance that a rate increase adds
    MEMBER(9, LevelUnlock, int32_t);  // account level from which it can be used
};

// One supporter level.
struct SupporterUpgradeInfo : Record {
    MESSAGE(SupporterUpgradeInfo);
    MEMBER(1, SupporterAttribute, Ref<game::SupporterAttribute>);
    MEMBER(2, UpgradeInfo, Ref<game::UpgradeInfo>);
};

// Values of a supporter at one level.
struct SupporterAttribute : Record {
    MESSAGE(SupporterAttribute);
    MEMBER(1, Quantity, int32_t);                         // what one call brings; air drop: its rockets
    MEMBER(2, Amount, int32_t);                           // calls per battle
    MEMBER(3, HealthRegen, float);                        // health restored
    MEMBER(4, Time, float);                               // duration
    MEMBER(5, Cooldown, int32_t);                         // between calls
    MEMBER(6, HP, int32_t);                               // of the called unit
    MEMBER(7, Damage, int32_t);                           // of the called unit
    MEMBER(8, Range, int32_t);                            // of the called unit
    MEMBER(9, BotStatConfig, List<Ref<BotSpawnConfig>>);  // allied units that the call spawns
    MEMBER(10, AmmoAttribute, Ref<game::AmmoAttribute>);  // projectile of the call, such as the napalm bombs
};

// Extra supporter calls bought during a defence battle.
struct BuyMoreSupporterConfig : Record {
    MESSAGE(BuyMoreSupporterConfig);
    MEMBER(1, BzkAmount, int32_t);               // granted per purchase
    MEMBER(2, RepairKitAmount, int32_t);         // granted per purchase
    MEMBER(3, InfantryAmount, int32_t);          // granted per purchase
    MEMBER(4, HelicopterAmount, int32_t);        // granted per purchase
    MEMBER(5, NapalmAmount, int32_t);            // granted per purchase
    MEMBER(6, GoldPurchaseBzk, int32_t);         // gold price of one purchase
    MEMBER(7, GoldPurchaseRepairKit, int32_t);   // gold price of one purchase
    MEMBER(8, GoldPurchaseInfantry, int32_t);    // gold price of one purchase
    MEMBER(9, GoldPurchaseHelicopter, int32_t);  // gold price of one purchase
    MEMBER(10, GoldPurchaseNapalm, int32_t);     // gold price of one purchase
    MEMBER(11, BzkAmountWithScore,
           Map<int32_t, int32_t>);  // by defence stage from which it applies; replaces the plain amount
    MEMBER(12, RepairKitAmountWithScore,
           Map<int32_t, int32_t>);  // by defence stage from which it applies; replaces the plain amount
    MEMBER(13, InfantryAmountWithScore,
           Map<int32_t, int32_t>);  // by defence stage from which it applies; replaces the plain amount
    MEMBER(14, HelicopterAmountWithScore,
           Map<int32_t, int32_t>);  // by defence stage from which it applies; replaces the plain amount
    MEMBER(15, NapalmAmountWithScore,
           Map<int32_t, int32_t>);  // by defence stage from which it applies; replaces the plain amount
    MEMBER(16, GoldPurchaseBzkWithScore,
           Map<int32_t, int32_t>);  // by defence stage from which it applies; replaces the plain price
    MEMBER(17, GoldPurchaseRepairKitWithScore,
           Map<int32_t, int32_t>);  // by defence stage from which it applies; replaces the plain price
    MEMBER(18, GoldPurchaseInfantryWithScore,
           Map<int32_t, int32_t>);  // by defence stage from which it applies; replaces the plain price
    MEMBER(19, GoldPurchaseHelicopterWithScore,
           Map<int32_t, int32_t>);  // by defence stage from which it applies; replaces the plain price
    MEMBER(20, GoldPurchaseNapalmWithScore,
           Map<int32_t, int32_t>);  // by defence stage from which it applies; replaces the plain price
    // The value of the last stage in the table that is not above the score.
    static int ClosestTo(const Map<int, int>& step, int score, int otherwise);
};

// Support items that drop while farming.
struct SupportItemConfig : Record {
    MESSAGE(SupportItemConfig);
    MEMBER(1, Drop, Map<Text, Ref<FarmItemPackConfig>>);  // pack by item kind
    MEMBER(2, RangeConfig, Ref<game::RangeConfig>);
};

}
