/*
 * Gathers the turret records into one table; Upgrades.h defines their UpgradeInfo and UnlockInfo.
 */
#include "config/model/Turrets.h"
#include "config/model/Upgrades.h"
#include "core/RecordTables.h"

namespace game {

RECORDS(turretsRecords, Turret, TurretUpgradeInfo, TurretParam, TurretAttribute);

}
