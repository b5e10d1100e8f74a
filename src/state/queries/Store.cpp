/*
 * Reads the shop's products and packs from the loaded configuration. Each list is reached through
 * its own config record with follow, and the lookups by id and the filters by product type work on
 * those lists. Nothing is cached, so a newly loaded configuration counts from the next call on.
 */
#include "state/queries/Store.h"
#include "config/model/GameConfig.h"
#include "config/model/Store.h"
#include "config/rules/Find.h"
#include "state/queries/Search.h"

namespace game::ConfigDataHelper {

List<Ref<StoreProduct>> GetStoreProduct() {
    return follow(data, &GameConfig::StoreProductConfig, &StoreProductConfig::ProductIDByPlatform);
}
Ref<StoreProduct> GetStoreProductById(int id) { return find(GetStoreProduct(), &StoreProduct::ID, id); }
Text GetIndipendentIDById(const Text& storeId) {
    auto products = GetStoreProduct();
    // Without a product table the answer is empty; with one, an unknown id comes back unchanged.
    if (!products) return "";
    auto product = find(products, &StoreProduct::AndroidID, storeId);
    return product ? product->IndipendentID : storeId;
}

// Builds a new list at each call, which is empty rather than null when nothing matches.
static List<Ref<IAPProduct>> productsOf(IAPProductType type) {
    auto some = List<Ref<IAPProduct>>::empty();
    for (auto& product : orEmpty(GetListIAPProduct()))
        if (product && product->ProductType == type) some.add(product);
    return some;
}
List<Ref<IAPProduct>> GetListIAPProduct() {
    return follow(data, &GameConfig::IAPProductConfig, &IAPProductConfig::Config);
}
Ref<IAPProduct> GetIAPProductByID(int id) { return find(GetListIAPProduct(), &IAPProduct::ID, id); }
List<Ref<IAPProduct>> GetSubcription() {
    // Null means that there are no products at all; products without a subscription among them
    // give an empty list.
    return count(GetListIAPProduct()) ? productsOf(IAPProductType::SubscriptionPack) : nullptr;
}
List<Ref<IAPProduct>> GetPromotionPacks() { return productsOf(IAPProductType::PromotionPack); }
bool FindPromotionPackWithType(const Ref<IAPProduct>& product) {
    return product && product->ProductType == IAPProductType::PromotionPack;
}

Ref<PromotionPack> GetPromotionPackDetail(int id) {
    return find(follow(data, &GameConfig::PromotionPackConfig, &PromotionPackConfig::Config),
                &PromotionPack::ID, id);
}
// Counted in whole millionths, so that half a cent is exactly that, and goes to the even one.
double GetPriceBefore(int packId, double price) {
    auto pack = GetPromotionPackDetail(packId);
    if (!pack || pack->DiscountPercent <= 0) return 0;
    // DiscountPercent acts as the share that is still paid: a price of 3 at 75 is 3,000,000 /
    // 7,500 = 400 cents, so 4.00. A price of 0.01 at 40 gives 2.5 cents, which becomes 2, so 0.02.
    return std::nearbyint(std::round(price * 1e6) / (100 * pack->DiscountPercent)) / 100;
}
List<Ref<Money>> GetMoneyConfig() { return follow(data, &GameConfig::MoneyConfig, &MoneyConfig::Config); }
List<Ref<SubscriptionPack>> GetSubscriptionConfig() {
    return follow(data, &GameConfig::SubscriptionPackConfig, &SubscriptionPackConfig::Config);
}
List<Ref<ExpPack>> GetExpPackConfig() {
    return follow(data, &GameConfig::ExpPackConfig, &ExpPackConfig::Config);
}
List<Ref<CurencyExchange>> GetCurrencyExchange() {
    return follow(data, &GameConfig::CurrencyExchangeConfig, &CurrencyExchangeConfig::Config);
}

}
