/*
 * Gathers the records of session reports, purchase failures and shop requests into one table.
 */
#include "config/model/Telemetry.h"
#include "config/model/api/Versions.h"
#include "core/RecordTables.h"

namespace game {

RECORDS(telemetryRecords, TMK_VersionData, PurchaseFail, ShopItemInfo, SessionInfoRequestData, SessionInfo,
        Info, SceneSession, Function, API, SystemInfo, VersionInfo);

}
