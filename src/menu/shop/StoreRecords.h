#pragma once
#include "config/model/Enumerations.h"
#include "game.h"

// What the shop and the purchase client hand on about the things that the store sells.
namespace game {

// An entry of the catalogue that is registered with the store.
struct PurchaseProduct {
    Text IndipendentId;  // the game's own id
    Text GoodlePlayStoreID, AppStoreID;
    int ProductType = 0;  // 0 used up, 1 kept for ever, 2 subscription
};

// A product as the shop shows it.
struct IAPShopItem {
    int Id = 0;  // in the configuration
    int Reward = 0;
    Text Name;
    int BonusPrice = 0;  // percent more for the money
    bool IsBestPrice = false;
    Text localizedPriceString, isoCurrencyCode;  // as the store says
    double localizedPrice = 0;
    ShopType type{};
    IAPProductType productType{};
};

struct InitProduct {
    Text ProductID, Price;
};

}
