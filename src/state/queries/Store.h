#pragma once
#include "state/ConfigDataHelper.h"

namespace game {

struct CurencyExchange;
struct ExpPack;
struct IAPProduct;
struct Money;
struct PromotionPack;
struct StoreProduct;
struct SubscriptionPack;

// What the shop sells. A product (IAPProduct) is sold under the store ids of its StoreProduct; the packs tell
// what screens show of it. What is missing is null.
namespace ConfigDataHelper {

List<Ref<StoreProduct>> GetStoreProduct();
Ref<StoreProduct> GetStoreProductById(int id);
// The game's own id for a product of the store; ids that it does not know stay.
Text GetIndipendentIDById(const Text& storeId);

List<Ref<IAPProduct>> GetListIAPProduct();
Ref<IAPProduct> GetIAPProductByID(int id);
List<Ref<IAPProduct>> GetPromotionPacks();

Ref<PromotionPack> GetPromotionPackDetail(int id);
// What the pack costs without its discount; 0 when it has none.
double GetPriceBefore(int packId, double price);
List<Ref<Money>> GetMoneyConfig();
List<Ref<SubscriptionPack>> GetSubscriptionConfig();
List<Ref<ExpPack>> GetExpPackConfig();
List<Ref<CurencyExchange>> GetCurrencyExchange();

// ---- not used by the game
inline Ref<IAPProduct> GetAPProductById(int id) { return GetIAPProductByID(id); }
List<Ref<IAPProduct>> GetSubcription();  // null also without any product
bool FindPromotionPackWithType(const Ref<IAPProduct>& product);

}

}
