/*
 * Registers the four stat-scale record types together under maximumStatsRecords.
 */
#include "config/model/MaximumStats.h"
#include "core/RecordTables.h"

namespace game {

RECORDS(maximumStatsRecords, MaximumStatsConfig, MaximumStats, SupporterMaximumStats, TurretMaximumStats);

}
