/*
 * Declares the chest and slot machine types through one RECORDS list.
 */
#include "config/model/Chests.h"
#include "config/model/Common.h"
#include "config/model/Rewards.h"
#include "core/RecordTables.h"

namespace game {

RECORDS(chestsRecords, ChestConfig, ChestItem, ChestLevel, SlotConfig);

}
