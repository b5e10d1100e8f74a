#pragma once
#include "widgets/WeaponStats.h"
#include <optional>
#include <vector>

namespace game {

struct GetAccountResponseData;

// What can be upgraded: a slot of a weapon, an armour, a turret or a supporter.
struct UpgradeItem {
    CollectItemType kind{};
    int id = 0;
    AccessoryType slot{};
};

// The next step of an item. For one that has all its levels, the way from the first to the last.
struct UpgradeOffer {
    struct Change {
        StatLook look;
        float now, gain, best;
    };

    Text title, itemName;
    int level = 0, topLevel = 0;
    int from = 0, to = 0;  // the levels that are compared
    std::vector<Change> changes;
    std::vector<Change> stats;  // also those that stay as they are; not of weapons

    bool mustWait = false;  // for a while after the present level was won
    bool goldOnly = false;
    int levelUnlock = 0;     // the player's, below which it is refused
    int cash = 0, gold = 0;  // no price in cash: nothing is left to buy
    // In percent: the chance of an attempt for cash, the most that adverts can bring it to, and what one
    // adds.
    float chance = 0, ceiling = 0, advertGain = 0;

    // None when the item is unknown, or must be owned and is not.
    static std::optional<UpgradeOffer> For(const UpgradeItem& item, const GetAccountResponseData& account);
    // The offer for an armour, a turret or a supporter at this level, whoever owns it. `raised` is what
    // adverts have added to the chance.
    static std::optional<UpgradeOffer> AtLevel(const UpgradeItem& item, int level, float raised);
};

}
