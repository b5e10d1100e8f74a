/*
 * Collects a record of the run in SessionTrack and sends parts of it to the game server. Hooks for
 * scenes, steps and server calls add entries; focus changes and the frame timer bring the times up
 * to date. The Log methods wrap one part each in a request, and send queues it for the main
 * thread, where the session is copied. The switches isEnabled, isTrackRealtime and logInterval
 * decide what goes out, and configure replaces them once the server has answered.
 */
#include "services/ZTracking.h"
#include "core/Erased.h"
#include "engine/Log.h"
#include "engine/device/Analytics.h"
#include "engine/device/Phone.h"
#include "engine/scene/World.h"
#include "engine/thread/Future.h"
#include "framework/dispatch/CallRecorder.h"
#include "framework/dispatch/TimeManager.h"
#include "net/api/C_ApiManager.h"
#include "net/api/ServerCall.h"
#include "state/Config.h"
#include "text/Culture.h"

namespace game {

REGISTER_COMPONENT(ZTracking);

static Ref<ZTracking> instance;
Ref<ZTracking> ZTracking::Instance() { return instance; }

static float now() { return float(world().realTime()); }

static Text clockText() { return DateAndTime(DateTime::now(), true); }

// ---- lifecycle

void ZTracking::onCreated() {
    // A second copy leaves before its records are made, so its SessionTrack stays null;
    // onFirstFrame and onDestroyed therefore compare with instance first.
    if (instance) return destroy(Ref<Component>(this));
    instance = Ref<ZTracking>(this);
    object()->root()->setSurvivesSceneChange(true);

    SystemTrack = make<SystemInfo>();
    SystemTrack->model = phone().model;
    SystemTrack->OS = phone().system;
    SystemTrack->graphicAPI = phone().graphicsName;
    SystemTrack->RAM = std::to_string(phone().memoryMegabytes);
    Version = make<VersionInfo>();
    Version->codeVersion = Config::VCode;
    SessionTrack = make<SessionInfo>();
    SessionTrack->info = make<Info>();
    SessionTrack->info->startPlaytime = clockText();
    SessionTrack->info->deviceId = Config::GetDeviceID();
    SessionTrack->sceneSessions = List<Ref<SceneSession>>::empty();
    SessionTrack->functionProcess = List<Ref<Function>>::empty();
    SessionTrack->apiProcess = List<Ref<API>>::empty();
    // Comes last because the hooks use SessionTrack and its lists without checking for null.
    listen();
}

void ZTracking::listen() {
    world().loaded.push_back({this, &ZTracking::sceneLoaded});
    world().unloaded.push_back({this, &ZTracking::sceneUnloaded});
    // Both recorders hold a bare pointer to this component, which is why onDestroyed must clear
    // them.
    stepRecorder = [this](const Text& name, FuncResult result, Keep keep) { recordStep(name, result, keep); };
    callRecorder = [this](const std::string& address, bool passed) { recordCall(address, passed); };
}
void ZTracking::SetAccount(const Text& account, const Text& region) {
    SessionTrack->info->accountId = account;
    // An empty region keeps the one already known. The web lookup of onFirstFrame writes the same
    // field, so whichever non-empty value comes later stands.
    if (!region.isEmpty()) SessionTrack->info->region = region;
}
void ZTracking::onDestroyed() {
    // Without this check, the removal of a second copy would cut the live tracker off from its
    // recorders.
    if (instance.get() != this) return;
    stepRecorder = nullptr;
    callRecorder = nullptr;
}

void ZTracking::onFirstFrame() {
    if (instance.get() != this) return;
    startRoutine(AskWhatToTell());
    if (phone().network == Network::Mobile) SessionTrack->info->networkType = NetworkType::Carrier;
    startFuture([] {
        return C_ApiManager::GetRegionFromWeb();
    })->onSuccess([info = SessionTrack->info](Text country) {
        if (!country.isEmpty()) info->region = country;
    });
}

Routine ZTracking::AskWhatToTell() {
    // The request needs the server's address, so the routine waits here until one is set. If the
    // call then fails, the switches keep their initial values.
    co_await until([] { return !C_ApiManager::baseAddress.empty(); });
    auto request = make<GetTrackingConfigRequestData>();
    request->requestKey = "tamrel";
    startFuture([request] {
        return api::call(api::GetTrackingSystem, request);
    })->onSuccess([self = Ref<ZTracking>(this)](Response<GetTrackingConfigResponseData> response) {
        if (self && isOk(response) && response->Data) self->configure(response->Data);
    });
}
void ZTracking::configure(const Ref<GetTrackingConfigResponseData>& settings) {
    isTrackRealtime = settings->isTrackingRealtime;
    isEnabled = settings->isUsingTracking;
    logInterval = settings->interval;
    if (Analytics::exists()) analytics().setCrashReports(settings->isUsingSentry);
}

// ---- what happens in the run

void ZTracking::recordStep(const Text& name, FuncResult result, Keep keep) {
    // With real-time tracking off, a step marked Keep::Always is still added to the session.
    // LogFunctionSession then declines to send it by itself, and it travels with the next full
    // session instead.
    if (!isTrackRealtime && keep != Keep::Always) return;
    auto function = make<Function>();
    function->functionName = name;
    function->functionResult = result;
    SessionTrack->functionProcess.add(function);
    LogFunctionSession(function);
}
void ZTracking::recordCall(const std::string& address, bool passed) {
    if (!isTrackRealtime) return;
    auto call = make<API>();
    call->apiName = address;
    call->apiResult = passed ? APIResult::Completed : APIResult::RequestFail;
    SessionTrack->apiProcess.add(call);
    LogApiSession(call);
}

void ZTracking::sceneLoaded(Text name) {
    if (!isEnabled) return;
    auto scene = make<SceneSession>();
    scene->sceneName = name;
    scene->startTime = now();
    SessionTrack->sceneSessions.add(scene);
    SessionTrack->info->lastScene = name;
    SessionTrack->info->endPlayTime = clockText();
    LogSessionInfo(SessionTrack);
    // The phone's data goes out once in a run, with the first scene that is tracked; the exchange
    // sets the flag in the same step.
    if (!std::exchange(isTrackedSystem_, true)) LogSystemInfo(SystemTrack);
}
void ZTracking::sceneUnloaded(Text name) {
    auto& scenes = SessionTrack->sceneSessions;
    // Searches from the newest entry back, so that a scene visited twice has its latest visit
    // closed and the earlier end time is kept.
    for (int i = scenes.size(); i-- > 0;)
        if (scenes[i]->sceneName == name) {
            scenes[i]->endTime = now();
            break;
        }
    SessionTrack->info->endPlayTime = clockText();
    LogSessionInfo(SessionTrack);
}

void ZTracking::onFocus(bool focused) {
    // The two flags are opposites while nothing changes, so equal values mark a real change. This
    // keeps a repeated notice from counting an absence twice or restarting its clock.
    if (isPaused_ != focused) return;  // no change
    isPaused_ = !focused;
    if (focused) {
        // Someone who leaves at 100 s and returns at 160 s adds 60 here, so at 200 s OnEndSession
        // reports 140 s played.
        timeInactive_ += now() - timeStartInactive_;
        return;
    }
    // Noted before isEnabled is checked, so absences are left out of the playing time even if
    // tracking is switched on later.
    timeStartInactive_ = now();
    if (!isEnabled) return;
    OnEndSession();
    LogSessionInfo(SessionTrack);
}

void ZTracking::onFrame() {
    if (logInterval <= 0) return;
    currentTime_ += world().frameTime();
    if (currentTime_ <= logInterval) return;
    // Subtracting keeps the surplus, so updates do not drift: with an interval of 10, a count of
    // 10.3 goes on from 0.3.
    currentTime_ -= logInterval;
    OnEndSession();
    if (SessionTrack->sceneSessions.isEmpty()) return;
    LogSceneSession(SessionTrack->sceneSessions);
    LogInfoSession(SessionTrack->info);
}

void ZTracking::OnEndSession() {
    auto& info = *SessionTrack->info;
    info.endPlayTime = clockText();
    info.totalPlayedTime = now() - timeInactive_;
    auto& scenes = SessionTrack->sceneSessions;
    // The end time of the newest scene is provisional and moves forward with each call;
    // sceneUnloaded sets it when the scene goes.
    if (!scenes.isEmpty()) scenes[scenes.size() - 1]->endTime = now();
    if (isDebug)
        Log::info("Session of " + info.accountId.str() + " from " + info.region.str() + ": " +
                  info.startPlaytime.str() + " to " + info.endPlayTime.str() + ", last in " +
                  info.lastScene.str() + ", played " + std::to_string(info.totalPlayedTime) + " s");
}

// ---- sending

void ZTracking::LogFunctionSession(Ref<Function> function) {
    if (!isTrackRealtime) return;
    // A fresh session that holds just this one step keeps the message small; the update type tells
    // which part is filled.
    auto session = make<SessionInfo>();
    session->functionProcess = {function};
    send(UpdateType::Func, session);
}
void ZTracking::LogApiSession(Ref<API> call) {
    if (!isTrackRealtime) return;
    auto session = make<SessionInfo>();
    session->apiProcess = {call};
    send(UpdateType::API, session);
}
void ZTracking::LogSessionInfo(Ref<SessionInfo> session) {
    if (isEnabled) send(UpdateType::Full, session);
}
void ZTracking::LogSceneSession(List<Ref<SceneSession>> scenes) {
    if (!isEnabled) return;
    auto session = make<SessionInfo>();
    session->sceneSessions = scenes;
    send(UpdateType::SceneSession, session);
}
void ZTracking::LogInfoSession(Ref<Info> info) {
    if (!isEnabled) return;
    auto session = make<SessionInfo>();
    session->info = info;
    send(UpdateType::Info, session);
}
// Does not look at isEnabled itself; sceneLoaded has done so before it calls this.
void ZTracking::LogSystemInfo(Ref<SystemInfo> system) { send(UpdateType::SystemInfo, nullptr, system); }
void ZTracking::LogVersionInfo() {
    if (isEnabled) send(UpdateType::VersionInfo, nullptr, nullptr, Version);
}

void ZTracking::send(UpdateType type, Ref<SessionInfo> session, Ref<SystemInfo> system,
                     Ref<VersionInfo> version) {
    // The start time is read now, on the caller's thread, while the session is copied when the
    // queued work runs, so changes made in between are included.
    TimeManager::ExecuteOnMainThread([=, start = SessionTrack->info->startPlaytime] {
        auto request = make<SessionInfoRequestData>();
        request->deviceId = Config::GetDeviceID();
        request->startPlaytime = start;
        request->sessionInfo = deepCopy(session);  // the run goes on while it is sent
        // The phone and version records are shared, not copied, so they must not change once
        // handed over.
        request->systemInfo = system;
        request->versionInfo = version;
        request->updateType = type;
        startFuture([request] { api::note(api::LogSessionInfo, request); });
    });
}

}
