#pragma once
#include "config/model/Enumerations.h"
#include "core/Members.h"
#include "game.h"

namespace game {

struct RewardItem;

// One product with its id on each store.
struct StoreProduct : Record {
    MESSAGE(StoreProduct);
    MEMBER(1, ID, int32_t);
    MEMBER(2, IndipendentID, Text);  // id inside the game; equals ProductID of its IAPProduct
    MEMBER(3, AndroidID, Text);
    MEMBER(4, IosID, Text);
    MEMBER(5, RealPrice, int32_t);
    MEMBER(6, ProductType, int32_t);
    MEMBER(7, AndroidProductType, int32_t);  // 0 consumable, 1 non-consumable, 2 subscription
    MEMBER(8, IosProductType, int32_t);      // 0 consumable, 1 non-consumable, 2 subscription
};

// Section of the store products.
struct StoreProductConfig : Record {
    MESSAGE(StoreProductConfig);
    MEMBER(1, ProductIDByPlatform, List<Ref<StoreProduct>>);
};

// One product and what it grants.
struct IAPProduct : Record {
    MESSAGE(IAPProduct);
    MEMBER(1, ID, int32_t);
    MEMBER(2, ProductType, IAPProductType);  // shop list, and kind of the pack that ItemID names
    MEMBER(3, ProductID, Text);              // IndipendentID of its store product, or "admob"
    MEMBER(4, ItemID, int32_t);              // ID of its Money, SubscriptionPack, ExpPack or PromotionPack
    MEMBER(5, Rewards, List<Ref<RewardItem>>);
    MEMBER(6, AndroidProductType, IAPProductType);
    MEMBER(7, IOSProductType, IAPProductType);
    MEMBER(8, ExpiryTimeMillis, int64_t);
};

// Section of the products.
struct IAPProductConfig : Record {
    MESSAGE(IAPProductConfig);
    MEMBER(1, Config, List<Ref<IAPProduct>>);
};

// One gold pack.
struct Money : Record {
    MESSAGE(Money);
    MEMBER(1, ID, int32_t);
    MEMBER(2, Name, Text);       // localisation term
    MEMBER(3, BestPrice, bool);  // shows the best-price badge
    MEMBER(4, BonusPrice, int32_t);
};

// Section of the gold packs.
struct MoneyConfig : Record {
    MESSAGE(MoneyConfig);
    MEMBER(1, Config, List<Ref<Money>>);
};

struct SubscriptionPack : Record {
    MESSAGE(SubscriptionPack);
    MEMBER(1, ID, int32_t);
    MEMBER(2, Name, Text);  // localisation term
    MEMBER(3, Detail, Text);
    MEMBER(4, GoldAmountDaily, int32_t);
    MEMBER(5, DayAmount, int32_t);
    MEMBER(6, BestPrice, bool);  // shows the best-price badge
};

// Section of the subscriptions.
struct SubscriptionPackConfig : Record {
    MESSAGE(SubscriptionPackConfig);
    MEMBER(1, Config, List<Ref<SubscriptionPack>>);
};

// One experience pack.
struct ExpPack : Record {
    MESSAGE(ExpPack);
    MEMBER(1, ID, int32_t);
    MEMBER(2, Name, Text);       // localisation term
    MEMBER(3, BestPrice, bool);  // shows the best-price badge
};

// Section of the experience packs.
struct ExpPackConfig : Record {
    MESSAGE(ExpPackConfig);
    MEMBER(1, Config, List<Ref<ExpPack>>);
};

struct PromotionPack : Record {
    MESSAGE(PromotionPack);
    MEMBER(1, ID, int32_t);
    MEMBER(2, PromotionType, PromotionPackType);
    MEMBER(3, Name, Text);             // localisation term
    MEMBER(4, Detail, Text);           // localisation term
    MEMBER(5, TimeStart, DateTime);    // start of the offer, UTC
    MEMBER(6, LifeTimeHour, int32_t);  // length of the offer
    MEMBER(7, DiscountPercent, int32_t);
};

// Section of the promotion packs.
struct PromotionPackConfig : Record {
    MESSAGE(PromotionPackConfig);
    MEMBER(1, Config, List<Ref<PromotionPack>>);
};

// One offer of cash for gold.
struct CurencyExchange : Record {
    MESSAGE(CurencyExchange);
    MEMBER(1, ID, int32_t);
    MEMBER(2, SourceAmount, int32_t);  // gold paid
    MEMBER(3, TargetAmount, int32_t);  // cash received
    MEMBER(4, Name, Text);             // localisation term
    MEMBER(5, BestPrice, bool);        // shows the best-price badge
    MEMBER(6, BonusPrice, int32_t);    // not 0 marks a bonus offer
};

// Section of the exchange offers.
struct CurrencyExchangeConfig : Record {
    MESSAGE(CurrencyExchangeConfig);
    MEMBER(1, Config, List<Ref<CurencyExchange>>);
};

// Amount of one currency.
struct Currency : Record {
    MESSAGE(Currency);
    MEMBER(1, CurrencyId, game::CurrencyId);
    MEMBER(2, Quantity, int64_t);
};

}
