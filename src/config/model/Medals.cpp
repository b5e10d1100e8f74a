/*
 * Groups the medal row and its containing config under medalsRecords.
 */
#include "config/model/Medals.h"
#include "core/RecordTables.h"

namespace game {

RECORDS(medalsRecords, D_Medal, MedalConfig);

}
