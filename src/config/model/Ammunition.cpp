/*
 * Lists the ammunition records, from kind to step to behaviour, for allRecords().
 */
#include "config/model/Ammunition.h"
#include "config/model/Common.h"
#include "config/model/Damage.h"
#include "config/model/Upgrades.h"
#include "core/RecordTables.h"

namespace game {

RECORDS(ammunitionRecords, Ammo, AmmoUpgradeInfo, AmmoAttribute);

}
