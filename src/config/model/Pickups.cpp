/*
 * Groups the pickup records, from drop rules to remaining allowances, under pickupsRecords.
 */
#include "config/model/Pickups.h"
#include "config/model/Maps.h"
#include "config/model/Supporters.h"
#include "core/RecordTables.h"

namespace game {

RECORDS(pickupsRecords, FarmerConfig, FarmPerGameConfig, FarmConfig, FarmItemPackConfig, FarmRemain);

}
