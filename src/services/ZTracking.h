#pragma once
#include "config/model/Telemetry.h"
#include "engine/scene/Component.h"
#include "framework/dispatch/Steps.h"

namespace game {

struct GetTrackingConfigResponseData;

// Tells the game server how the run goes: the phone, times, scenes, how steps of the start-up and calls
// ended. At the start the server says what of this it wants to hear, and how often. The first one made lives
// for the whole run. Times count real seconds since the start.
class ZTracking : public Component {
    COMPONENT(ZTracking, Component);
    // What holds until the server has answered.
    FIELD(logInterval, float);     // seconds between updates; 0: none
    FIELD(isEnabled, bool);        // scenes, times, phone and version
    FIELD(isTrackRealtime, bool);  // ends of steps and calls, as they happen
    FIELD(isDebug, bool);

public:
    static Ref<ZTracking> Instance();

    Ref<VersionInfo> Version;
    Ref<SessionInfo> SessionTrack;
    Ref<SystemInfo> SystemTrack;

    // These may be called on any thread of the game. Each sends a copy of how things stand in the next frame.
    void LogFunctionSession(Ref<Function> function);
    void LogApiSession(Ref<API> call);
    void LogSessionInfo(Ref<SessionInfo> session);
    void LogSceneSession(List<Ref<SceneSession>> scenes);
    void LogInfoSession(Ref<Info> info);
    void LogSystemInfo(Ref<SystemInfo> system);
    void LogVersionInfo();
    void SetAccount(const Text& account, const Text& region);
    void OnEndSession();  // brings times up to now

    void onCreated() override;
    void onFirstFrame() override;
    void onFrame() override;
    void onFocus(bool focused) override;
    void onDestroyed() override;

private:
    void listen();
    void recordStep(const Text& name, FuncResult result, Keep keep);
    void recordCall(const std::string& address, bool passed);
    Routine AskWhatToTell();  // once the server's address is known
    void configure(const Ref<GetTrackingConfigResponseData>& settings);
    void sceneLoaded(Text name);
    void sceneUnloaded(Text name);
    void send(UpdateType type, Ref<SessionInfo> session, Ref<SystemInfo> system = nullptr,
              Ref<VersionInfo> version = nullptr);

    float currentTime_ = 0;  // towards the next update
    float timeStartInactive_ = 0, timeInactive_ = 0;
    bool isPaused_ = false, isTrackedSystem_ = false;
};

}
