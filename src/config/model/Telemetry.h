#pragma once
#include "config/model/Enumerations.h"
#include "core/Members.h"
#include "game.h"

// What the game reports about a session: device, scenes, calls, purchases.
namespace game {

struct API;
struct Function;
struct Info;
struct OrvaneProduct;
struct SceneSession;
struct SessionInfo;
struct SystemInfo;
struct VersionInfo;

// Version file of an older check; nothing starts it.
struct TMK_VersionData : Record {
    RECORD(TMK_VersionData);
    MEMBER(0, AndroidVersion, Text);
    MEMBER(0, IOSVersion, Text);
    MEMBER(0, Meta, Text);
    MEMBER(0, Data, int32_t);
    MEMBER(0, isUsingTracking, bool);
    MEMBER(0, isTrackRealtime, bool);
    MEMBER(0, logInterval, float);
};

// Body of the purchase-failure log; same keys as OrvanePurchaseFail.
struct PurchaseFail : Record {
    RECORD(PurchaseFail);
    MEMBER(0, product, Ref<OrvaneProduct>);
    MEMBER(0, failureReason, int32_t);
};

// What the cash shop asks to buy; in memory only.
struct ShopItemInfo : Record {
    RECORD(ShopItemInfo);
    MEMBER(0, ProductID, int32_t);  // store product id; for Cash, the exchange offer's id
    MEMBER(0, ID, int32_t);         // amount that the row gives
    MEMBER(0, Type, ShopType);
    MEMBER(0, Price, float);
    MEMBER(0, Value, float);  // amount that the row gives
};

// Body of every telemetry post.
struct SessionInfoRequestData : Record {
    RECORD(SessionInfoRequestData);
    MEMBER(0, deviceId, Text);
    MEMBER(0, startPlaytime, Text);
    MEMBER(0, sessionInfo, Ref<SessionInfo>);
    MEMBER(0, systemInfo, Ref<SystemInfo>);
    MEMBER(0, versionInfo, Ref<VersionInfo>);
    MEMBER(0, updateType, UpdateType);
};

// Record of one run.
struct SessionInfo : Record {
    RECORD(SessionInfo);
    MEMBER(0, info, Ref<Info>);
    MEMBER(0, sceneSessions, List<Ref<SceneSession>>);
    MEMBER(0, functionProcess, List<Ref<Function>>);
    MEMBER(0, apiProcess, List<Ref<API>>);
};

// Device, account and times of one run.
struct Info : Record {
    RECORD(Info);
    MEMBER(0, deviceId, Text);
    MEMBER(0, accountId, Text);
    MEMBER(0, region, Text);
    MEMBER(0, startPlaytime, Text);     // device's local date and time, as text
    MEMBER(0, endPlayTime, Text);       // device's local date and time, as text
    MEMBER(0, totalPlayedTime, float);  // seconds, without the time out of focus
    MEMBER(0, lastScene, Text);
    MEMBER(0, networkType, NetworkType);
};

// One scene visited; times in seconds since the start.
struct SceneSession : Record {
    RECORD(SceneSession);
    MEMBER(0, startTime, float);
    MEMBER(0, endTime, float);
    MEMBER(0, sceneName, Text);
};

// Outcome of one start-up function.
struct Function : Record {
    RECORD(Function);
    MEMBER(0, functionName, Text);  // class name, underscore, operation name
    MEMBER(0, functionResult, FuncResult);
};

// Outcome of one API call.
struct API : Record {
    RECORD(API);
    MEMBER(0, apiName, Text);  // full address of the call
    MEMBER(0, apiResult, APIResult);
};

// Description of the device.
struct SystemInfo : Record {
    RECORD(SystemInfo);
    MEMBER(0, model, Text);
    MEMBER(0, OS, Text);
    MEMBER(0, graphicAPI, Text);
    MEMBER(0, RAM, Text);  // megabytes as decimal text
};

// Code version and new-user flag.
struct VersionInfo : Record {
    RECORD(VersionInfo);
    MEMBER(0, isNewUser, bool);
    MEMBER(0, codeVersion, int32_t);
};

}
