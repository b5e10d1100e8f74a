/*
 * Puts records for versions, data files, tracking and purchase logs into one RECORDS list.
 */
#include "config/model/api/Versions.h"
#include "config/model/Versions.h"
#include "core/RecordTables.h"

namespace game {

// The Orvane records serve as request bodies of the LogPurchase calls, so they stand among the
// requests.
RECORDS(apiVersionsRecords, GetVersionRequestData, GetSharedDataRequestData, GetMetaFileCollectionRequestData,
        UpdateProcessAccountRequestData, GetTrackingConfigRequestData, UpdatePlayerInfoRequestData,
        UpdatePlayerVersionRequestData, OrvaneProduct, OrvaneProductDefinition, OrvanePurchaseEventArgs,
        OrvanePurchaseFail, GetVersionResponseData, GetSharedDataResponseData,
        GetMetaFileCollectionResponseData, GetTrackingConfigResponseData);

}
