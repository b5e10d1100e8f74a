/*
 * Gathers the records of upgrade prices, waits and purchases into one table.
 */
#include "config/model/Upgrades.h"
#include "core/RecordTables.h"

namespace game {

RECORDS(upgradesRecords, UpgradeInfo, UnlockInfo, BuyInfo, GunPriceSystem, Material);

}
