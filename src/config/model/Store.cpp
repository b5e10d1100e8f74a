/*
 * Gathers the shop's product, pack and exchange records into one table; Rewards.h defines the
 * RewardItem that Store.h only declares.
 */
#include "config/model/Store.h"
#include "config/model/Rewards.h"
#include "core/RecordTables.h"

namespace game {

RECORDS(storeRecords, StoreProduct, StoreProductConfig, IAPProduct, IAPProductConfig, Money, MoneyConfig,
        SubscriptionPack, SubscriptionPackConfig, ExpPack, ExpPackConfig, PromotionPack, PromotionPackConfig,
        CurencyExchange, CurrencyExchangeConfig, Currency);

}
