/*
 * Lists the advert records in the table that allRecords() joins with the others.
 */
#include "config/model/Adverts.h"
#include "config/model/Rewards.h"
#include "core/RecordTables.h"

namespace game {

RECORDS(advertsRecords, AdMobConfig, AdReward, FreeCrateReward);

}
