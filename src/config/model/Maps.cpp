/*
 * Gathers the records for maps, their houses, spawn places and item drops under mapsRecords.
 */
#include "config/model/Maps.h"
#include "config/model/Common.h"
#include "core/RecordTables.h"

namespace game {

RECORDS(mapsRecords, MapConfig, MapHouse, HouseHidePosition, MapHouseConfig, ItemDropPositionConfig,
        LocalSpawnConfig, SpawnPointType, SpawnConfig, D_MapHouse, MapBoosterDrop, DropItem,
        PackageDropConfig);

}
