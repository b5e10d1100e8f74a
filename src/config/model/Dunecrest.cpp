/*
 * Declares the defence mode's stage and rule types through one RECORDS list.
 */
#include "config/model/Dunecrest.h"
#include "config/model/Missions.h"
#include "config/model/Rewards.h"
#include "core/RecordTables.h"

namespace game {

RECORDS(dunecrestRecords, ModeDunecrestConfig, DunecrestRoleConfig);

}
