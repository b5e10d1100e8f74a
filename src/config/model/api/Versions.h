#pragma once
#include "core/Members.h"
#include "game.h"

// Requests and answers about versions, data files, telemetry settings and purchase logs.
namespace game {

struct MetaFileCollection;
struct OrvaneProductDefinition;
struct Version;

// The version check.
struct GetVersionRequestData : Record {
    RECORD(GetVersionRequestData);
    MEMBER(0, DeviceId, Text);
    MEMBER(0, User, Text);  // the application's product name
    MEMBER(0, Pass, Text);  // the configured service password
};

// Asks for the shared or the battle data file.
struct GetSharedDataRequestData : Record {
    RECORD(GetSharedDataRequestData);
    MEMBER(0, User, Text);  // the application's product name
    MEMBER(0, Pass, Text);  // the configured service password
};

// Asks for the manifest when no mirror answers.
struct GetMetaFileCollectionRequestData : Record {
    RECORD(GetMetaFileCollectionRequestData);
    MEMBER(0, User, Text);  // the application's product name
    MEMBER(0, Pass, Text);  // the configured service password
};

// Sets the defence-mode progress; null resets it.
struct UpdateProcessAccountRequestData : Record {
    RECORD(UpdateProcessAccountRequestData);
    MEMBER(0, User, Text);                      // the application's product name
    MEMBER(0, Pass, Text);                      // the configured service password
    MEMBER(0, NickName, Text);                  // whose
    MEMBER(0, Process, Map<int32_t, int32_t>);  // progress by defence map id
};

// Asks for the telemetry settings.
struct GetTrackingConfigRequestData : Record {
    RECORD(GetTrackingConfigRequestData);
    MEMBER(0, requestKey, Text);  // fixed word that names the game
};

// Device and versions, sent once after the start-up.
struct UpdatePlayerInfoRequestData : Record {
    RECORD(UpdatePlayerInfoRequestData);
    MEMBER(0, Nickname, Text);
    MEMBER(0, Level, int32_t);
    MEMBER(0, Version, Text);
    MEMBER(0, VCode, Text);        // version code as decimal text
    MEMBER(0, DataVersion, Text);  // of the configuration
    MEMBER(0, MetaVersion, Text);  // of the manifest
    MEMBER(0, Model, Text);        // of the device
    MEMBER(0, OS, Text);
    MEMBER(0, API, Text);       // name of the graphics interface
    MEMBER(0, RAM, Text);       // megabytes as decimal text
    MEMBER(0, MemTotal, Text);  // engine memory in bytes as decimal text
    MEMBER(0, MemAlloc, Text);  // engine memory in bytes as decimal text
};

// Reports the versions that the player uses.
struct UpdatePlayerVersionRequestData : Record {
    RECORD(UpdatePlayerVersionRequestData);
    MEMBER(0, Version, Text);
    MEMBER(0, VCode, int32_t);     // version code, here a number
    MEMBER(0, DataVersion, Text);  // of the configuration
    MEMBER(0, MetaVersion, Text);  // of the manifest
};

// The store's own product object, as far as bodies must carry it.
struct OrvaneProduct : Record {
    RECORD(OrvaneProduct);
    MEMBER(0, definition, Ref<OrvaneProductDefinition>);
    MEMBER(0, availableToPurchase, bool);
    MEMBER(0, transactionID, Text);
    MEMBER(0, hasReceipt, bool);
    MEMBER(0, receipt, Text);
};

// Definition of a store product.
struct OrvaneProductDefinition : Record {
    RECORD(OrvaneProductDefinition);
    MEMBER(0, id, Text);               // product id of the game
    MEMBER(0, storeSpecificId, Text);  // product id of the store
    MEMBER(0, type, int32_t);          // the store's product-type code
    MEMBER(0, enabled, bool);
};

// A completed purchase.
struct OrvanePurchaseEventArgs : Record {
    RECORD(OrvanePurchaseEventArgs);
    MEMBER(0, purchasedProduct, Ref<OrvaneProduct>);
};

struct OrvanePurchaseFail : Record {
    RECORD(OrvanePurchaseFail);
    MEMBER(0, product, Ref<OrvaneProduct>);
    MEMBER(0, failureReason, int32_t);  // a PurchaseFailureReason value
};

// The current versions.
struct GetVersionResponseData : Record {
    RECORD(GetVersionResponseData);
    MEMBER(0, versionData, Ref<Version>);
};

// The configuration.
struct GetSharedDataResponseData : Record {
    RECORD(GetSharedDataResponseData);
    MEMBER(0, data, Bytes);  // a GameConfig in protocol-buffer form
};

// The content manifest.
struct GetMetaFileCollectionResponseData : Record {
    RECORD(GetMetaFileCollectionResponseData);
    MEMBER(0, metaData, Ref<MetaFileCollection>);  // the content manifest
};

// The telemetry settings.
struct GetTrackingConfigResponseData : Record {
    RECORD(GetTrackingConfigResponseData);
    MEMBER(0, isUsingTracking, bool);     // telemetry on
    MEMBER(0, isTrackingRealtime, bool);  // results are sent as they happen
    MEMBER(0, interval, float);           // seconds between telemetry updates
    MEMBER(0, isUsingSentry, bool);       // crash reports on
};

}
