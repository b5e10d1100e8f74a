/*
 * Works out what each pack gives for its price and flags the best one of each list, passing over
 * configs that are missing.
 */
#include "config/content/BestPrices.h"
#include "config/model/GameConfig.h"
#include "config/model/Rewards.h"
#include "config/model/Store.h"
#include "config/rules/Find.h"

namespace game {

template <class Pack, class Worth> static void markBest(const List<Ref<Pack>>& packs, Worth worth) {
    Ref<Pack> best;
    // Only a worth above 0 and above the best so far wins: the first of two equal packs keeps the
    // flag, and a list of zeros gets none.
    for (auto& pack : orEmpty(packs))
        if (worth(*pack) > (best ? worth(*best) : 0)) best = pack;
    if (best) best->BestPrice = true;
}

void markBestPrices(GameConfig& config) {
    auto forMoney = [&](auto& pack) {
        auto sold = find(config.IAPProductConfig->Config, &IAPProduct::ItemID, pack.ID);
        auto store = find(config.StoreProductConfig->ProductIDByPlatform, &StoreProduct::ID, pack.ID);
        if (!sold || !sold->Rewards || !store || !store->RealPrice) return 0.f;  // an advert pays for it
        // Only the first reward counts, at its lowest quantity: 1200 for a price of 10 is 120 and
        // beats 500 for 5, which is 100.
        return float(sold->Rewards[0]->QuantityMin) / float(store->RealPrice);
    };
    if (config.IAPProductConfig && config.StoreProductConfig) {
        if (config.MoneyConfig) markBest(config.MoneyConfig->Config, forMoney);
        if (config.SubscriptionPackConfig) markBest(config.SubscriptionPackConfig->Config, forMoney);
        if (config.ExpPackConfig) markBest(config.ExpPackConfig->Config, forMoney);
    }
    if (config.CurrencyExchangeConfig)
        markBest(config.CurrencyExchangeConfig->Config, [](auto& offer) {
            return offer.SourceAmount ? float(offer.TargetAmount) / float(offer.SourceAmount) : 0;
        });
}

}
