/*
 * Gathers the supporter records into one table and looks up amounts and prices by defence stage.
 */
#include "config/model/Supporters.h"
#include "config/model/Ammunition.h"
#include "config/model/Bots.h"
#include "config/model/Common.h"
#include "config/model/Pickups.h"
#include "config/model/Thresholds.h"
#include "config/model/Upgrades.h"
#include "core/RecordTables.h"

namespace game {

RECORDS(supportersRecords, Supporter, SupporterUpgradeInfo, SupporterAttribute, BuyMoreSupporterConfig,
        SupportItemConfig);

// With keys 0, 5 and 10, score 7 takes the value at 5; without a table, otherwise is returned.
int BuyMoreSupporterConfig::ClosestTo(const Map<int, int>& step, int score, int otherwise) {
    return step ? lastUpTo(step, score, step.get(0)) : otherwise;
}

}
