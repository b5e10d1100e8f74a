/*
 * Gathers the records of the version check and content manifest into one table.
 */
#include "config/model/Versions.h"
#include "core/RecordTables.h"

namespace game {

RECORDS(versionsRecords, Version, VersionData, MetaFileCollection, MetaFile);

}
