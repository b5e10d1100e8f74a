/*
 * Declares the server, region, avatar, ban check, bot name and log types through one RECORDS list.
 */
#include "config/model/Connection.h"
#include "core/RecordTables.h"

namespace game {

RECORDS(connectionRecords, ConnectionConfig, ServerItem, RegionItem, AvatarItem, APICheckBanRequestData,
        APICheckBanResponseData, APIGetBotNameRequestData, APIGetBotNameResponseData, ApiLog, ApiError);

}
