/*
 * Asks the server for the current versions and either stores them in Config and lets the start go
 * on, or leads the player to the store. Init waits for a connection, GetVersion sends the request,
 * and OnCheckSuccess decides. A failed request takes the same path as an answer without data, so
 * the built-in versions decide then.
 */
#include "screens/startup/C_CheckVersion.h"
#include "config/model/Versions.h"
#include "config/model/api/Envelope.h"
#include "config/model/api/Versions.h"
#include "config/settings/ServiceSettings.h"
#include "engine/device/Phone.h"
#include "engine/thread/Future.h"
#include "framework/dispatch/Steps.h"
#include "state/Config.h"
#include "state/queries/Connection.h"
#include "text/PopupTexts.h"

namespace game {

REGISTER_COMPONENT(C_CheckVersion);

void C_CheckVersion::OnComponentAwake() { Config::GetDeviceID(); }
void C_CheckVersion::SocketLink() { recordStep("C_CheckVersion_SocketLink", true); }
void C_CheckVersion::SocketUnlink() { recordStep("C_CheckVersion_SocketUnlink", true); }
void C_CheckVersion::OnComponentDestroy() {
    // Stopped before the sockets are disposed of, because a waiting ChangeLayer would still
    // publish through SocketO.
    stopRoutines();
    SocketI->Dispose();
    SocketO->Dispose();
}

void C_CheckVersion::Init() {
    // The popup's action is Init again, so the request is not sent until a connection is found.
    if (ConfigDataHelper::NoInternet())
        SocketO->ShowPopupOkWithContentAction->Publish(PopupContent::NetworkError(),
                                                       {this, &C_CheckVersion::Init});
    else
        GetVersion();
}

void C_CheckVersion::GetVersion() {
    auto request = make<GetVersionRequestData>();
    request->DeviceId = Config::DeviceID;
    request->User = ServiceSettings::get().user;
    request->Pass = ServiceSettings::get().password;
    startFuture([in = SocketI, request] { return in->GetVersion->Call(request); })
        ->onSuccess({this, &C_CheckVersion::OnGetVersionSuccess})
        ->onError({this, &C_CheckVersion::OnGetVersionError});
}

// The versions count whatever code comes with them.
void C_CheckVersion::OnGetVersionSuccess(Response<GetVersionResponseData> response) {
    bool isAnswered = response && response->Data;
    // Records whether data came at all; the version inside may still be null, which OnCheckSuccess
    // handles.
    recordStep("C_CheckVersion_GetVersion", isAnswered);
    OnCheckSuccess(isAnswered ? response->Data->versionData : nullptr);
}
void C_CheckVersion::OnGetVersionError() { OnGetVersionSuccess(nullptr); }

// What the game goes by when its server does not tell.
static Ref<Version> builtIn() {
    auto version = make<Version>();
    // AndroidVersion has to match Config::Version, or a start without an answer ends at the store.
    version->AndroidVersion = version->IOSVersion = "0.0.2";
    version->Meta = "0.0.2.01";
    version->Data = version->HuntingVersion = version->Battle = 201;
    version->isUsingTracking = version->isTrackRealtime = version->isUsingSentry = true;
    version->logInterval = 10;
    return version;
}

void C_CheckVersion::OnCheckSuccess(Ref<Version> version) {
    if (!version) version = builtIn();
    // Compares for equality, not for order: a game at 0.0.2 is sent to the store by 0.0.3 and by
    // 0.0.1 alike. The return leaves the data versions in Config as they were.
    if (version->AndroidVersion != Config::Version) {
        startRoutine(WaitToGoUpdate(Config::AndroidUrl));
        recordStep("C_CheckVersion_OnCheckSuccess_OldVersion", false);
        return;
    }
    Config::MetaVersion = version->Meta;
    Config::DataVersion = version->Data;
    Config::HuntingVersion = version->HuntingVersion;
    Config::BattleVersion = version->Battle;
    startRoutine(ChangeLayer(false));
    recordStep("C_CheckVersion_OnCheckSuccess", true);
}

Routine C_CheckVersion::ChangeLayer(bool isNewUser) {
    // The frame's wait lets OnCheckSuccess finish before the listeners of the message run.
    co_await nextFrame();
    SocketO->StartCheckVersion->Publish(isNewUser);
    recordStep("C_CheckVersion_ChangeLayer", true);
}

// The start ends here, so the answer to the message ends the game, too.
Routine C_CheckVersion::WaitToGoUpdate(Text url) {
    // The flag is shared because leave holds a copy of openStore; with a plain bool each copy
    // would have its own and the store could open twice. The exchange returns the old value, so
    // the first call opens it and later ones do nothing.
    auto openStore = [url, isOpen = std::make_shared<bool>(false)] {
        if (!std::exchange(*isOpen, true)) phone().open(url);
    };
    auto leave = [openStore] {
        openStore();
        quitProgram();
    };
    SocketO->ShowPopupOkAction->Call(
        "You're using an old game version. Please update to the lastest version!", leave, leave);
    // Without an answer the store opens by itself after two seconds, while the popup stays.
    // Answering it then just ends the game.
    co_await seconds(2);
    openStore();
}

}
