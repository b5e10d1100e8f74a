/*
 * Groups the region records and ties PvMConfig to its two subtypes.
 */
#include "config/model/Regions.h"
#include "config/model/Common.h"
#include "config/model/Maps.h"
#include "config/model/Missions.h"
#include "core/RecordTables.h"

namespace game {

// Number 100 selects DunecrestConfig and 101 HuntingConfig; constinit rejects any initialiser that
// needs run-time code.
constinit const std::array<core::Subtype, 2> PvMConfig::subtypes{
    {{100, &DunecrestConfig::table}, {101, &HuntingConfig::table}}};
RECORDS(regionsRecords, RegionConfig, PvMConfig, DunecrestConfig, HuntingConfig);

}
