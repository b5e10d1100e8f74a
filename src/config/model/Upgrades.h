#pragma once
#include "config/model/Enumerations.h"
#include "core/Members.h"
#include "game.h"

namespace game {

struct UnlockInfo;

// Price and requirements of one upgrade step.
struct UpgradeInfo : Record {
    MESSAGE(UpgradeInfo);
    MEMBER(1, LevelUnlock, int32_t);  // account level from which the step can be bought
    MEMBER(2, GoldPrice, int32_t);
    MEMBER(3, CashPrice, int32_t);
    MEMBER(4, OldGoldPrice, int32_t);              // price before a sale
    MEMBER(5, OldCashPrice, int32_t);              // price before a sale
    MEMBER(6, UnlockInfo, Ref<game::UnlockInfo>);  // wait after buying the step, and the price of ending it
    MEMBER(7, OfferRequire, Array<int32_t>);       // offers that must be bought first
    MEMBER(8, GoldOnly, bool);                     // paid in gold only
    MEMBER(9, Suggest, bool);                      // marked as recommended
    MEMBER(10, LevelRequires,
           Map<AccessoryType, int32_t>);  // levels that other features of the weapon must have reached
};

// The wait after an upgrade.
struct UnlockInfo : Record {
    MESSAGE(UnlockInfo);
    MEMBER(1, GoldPrice, int32_t);  // price of ending the wait at once
    MEMBER(2, CashPrice, int32_t);  // price of ending the wait at once
    MEMBER(3, TimeUpgrade, int32_t);
    MEMBER(4, OldGoldPrice, int32_t);  // price before a sale
    MEMBER(5, OldCashPrice, int32_t);  // price before a sale
    MEMBER(6, VideoMin, int32_t);      // fewest advert views that the skip offer prices
    MEMBER(7, VideoNumber, int32_t);   // advert views; gives the length and gold value of the wait
};

// Price of a purchase by quantity.
struct BuyInfo : Record {
    MESSAGE(BuyInfo);
    MEMBER(1, LevelUnlock, int32_t);   // account level from which it can be bought
    MEMBER(2, GoldPrice, int32_t);     // price of one unit
    MEMBER(3, CashPrice, int32_t);     // price of one unit
    MEMBER(4, OldGoldPrice, int32_t);  // unit price before a sale
    MEMBER(5, OldCashPrice, int32_t);  // unit price before a sale
    MEMBER(6, Amount, int32_t);        // quantity of one purchase; ammunition: the least quantity
    MEMBER(7, DefaultAmmo, int32_t);   // rounds that a granted weapon starts with
};

// Price, time and chance tables; key: an item's number of levels.
struct GunPriceSystem : Record {
    MESSAGE(GunPriceSystem);
    MEMBER(1, Gold1Video, int32_t);                         // gold per advert view in the value of a wait
    MEMBER(2, Time1Video, int32_t);                         // base of the waiting time, in minutes
    MEMBER(3, DownTimePercent, float);                      // rate of the waiting-time rule
    MEMBER(4, LevelUpradeTree, Map<int32_t, List<float>>);  // price factor per level
    MEMBER(5, CashUpradeBase,
           Map<int32_t, List<int32_t>>);  // base success chance of a cash upgrade, in percent, per level
    MEMBER(6, CashUpradeTree, Map<int32_t, List<float>>);
    MEMBER(7, CashUpradeMax, Map<int32_t, List<int32_t>>);  // highest success chance, in percent, per level
};

// One material that could be sold.
struct Material : Record {
    MESSAGE(Material);
    MEMBER(1, Id, int32_t);
    MEMBER(2, Name, Text);         // localisation term
    MEMBER(3, Description, Text);  // localisation term
    MEMBER(4, SellInfo, Ref<BuyInfo>);
};

}
