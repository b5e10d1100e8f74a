/*
 * Sends game events to the analytics service and writes incoming push messages to the log. The
 * first frame asks the service for its status; once the answer is Available, both initializers are
 * queued for the main thread, and LogEvent, which drops events until then, begins to pass them on.
 * Scene loads are reported through a listener that exists while the component is active.
 */
#include "services/StonepikeAnalytics.h"
#include "engine/Log.h"
#include "engine/scene/World.h"
#include "framework/dispatch/TimeManager.h"
#include "state/Config.h"
#include "state/ExtendedPlayerData.h"

namespace game {

REGISTER_COMPONENT(StonepikeAnalytics);

static Ref<StonepikeAnalytics> instance;
Ref<StonepikeAnalytics> StonepikeAnalytics::Instance() { return instance; }

void StonepikeAnalytics::onCreated() {
    // A second copy removes itself and leaves instance alone. The comparisons with instance in
    // onActivated and onFirstFrame keep such a copy from listening or asking the service as well.
    if (instance) return destroy(Ref<Component>(this));
    instance = Ref<StonepikeAnalytics>(this);
    object()->root()->setSurvivesSceneChange(true);
}
void StonepikeAnalytics::onActivated() {
    if (instance.get() == this) world().loaded.push_back({this, &StonepikeAnalytics::sceneLoaded});
}
void StonepikeAnalytics::onDeactivated() {
    // Finds the entry by equality, so the object and method named here must match those added in
    // onActivated.
    std::erase(world().loaded, Action<void(Text)>(this, &StonepikeAnalytics::sceneLoaded));
}

void StonepikeAnalytics::debug(const std::string& line) const {
    if (useDebug) Log::info(line);
}

// ---- the service

void StonepikeAnalytics::onFirstFrame() {
    if (instance.get() == this) analytics().check({this, &StonepikeAnalytics::checked});
}

void StonepikeAnalytics::checked(Analytics::Status status) {
    // Has to be stored first, since AnalyticsAvailable reads this field.
    dependencyStatus = status;
    if (AnalyticsAvailable()) {
        TimeManager::ExecuteOnMainThread({this, &StonepikeAnalytics::InitializeAnalytics});
        TimeManager::ExecuteOnMainThread({this, &StonepikeAnalytics::InitializeCloudMessaging});
    } else if (useDebug)
        Log::error("Analytics are not available on this phone");
}

void StonepikeAnalytics::InitializeAnalytics() {
    analytics().setCollecting(true);
    analytics().setUserProperty("sign_up_method", "Google");
    analytics().setUser(Config::GetDeviceID());
}

void StonepikeAnalytics::InitializeCloudMessaging() {
    // Both handlers are in place before the subscription, so a message that follows at once finds
    // its receiver.
    analytics().messageReceived = {this, &StonepikeAnalytics::messageReceived};
    analytics().tokenReceived = {this, &StonepikeAnalytics::tokenReceived};
    analytics().subscribe("", LogTaskCompletion("SubscribeAsync"));
    debug("Cloud messaging is initialized");
    analytics().askToShowMessages(LogTaskCompletion("RequestPermissionAsync"));
}

Action<void(Analytics::Outcome)> StonepikeAnalytics::LogTaskCompletion(const char* operation) {
    // The callback keeps only the pointer to the operation's name, so callers must pass text that
    // outlives it, as string literals do.
    return [self = Ref<StonepikeAnalytics>(this), operation](Analytics::Outcome outcome) {
        // Indexed by the outcome, so the order must match the values of Analytics::Outcome: 0
        // picks " completed".
        static constexpr const char* ends[] = {" completed", " encounted an error.", " canceled."};
        if (self) self->debug(std::string(operation) + ends[outcome]);
    };
}

void StonepikeAnalytics::messageReceived(const PushMessage& message) {
    debug("Received a new message");
    auto line = [&](const char* name, const Text& value) {
        if (!value.isEmpty()) debug(name + value.str());
    };
    line("title: ", message.title);
    line("body: ", message.body);
    line("from: ", message.sender);
    line("link: ", message.link);
    if (!message.data || message.data.isEmpty()) return;
    debug("data:");
    for (auto& [key, value] : message.data) debug("  " + key.str() + ": " + value.str());
}
// The token lets its holder write to this phone: it stays out of the log.
void StonepikeAnalytics::tokenReceived(Text) { debug("Received a registration token"); }

// ---- events

void StonepikeAnalytics::LogEvent(Text name, std::initializer_list<EventParameter> parameters) {
    if (!instance || !instance->AnalyticsAvailable()) return;
    // The lambda refers to the name and parameters of this call, so it has to run before LogEvent
    // returns.
    guarded("analytics", [&] { analytics().log(name, parameters); });
}

void StonepikeAnalytics::sceneLoaded(Text name) {
    LogEvent(EventName::ScreenView, {{ParameterName::SceneManagement, name}});
}

void StonepikeAnalytics::GameStart() {
    LogEvent(EventName::JoinedRoom);
    if (instance) instance->timeStartGame = world().time();
}
void StonepikeAnalytics::GameEnd(bool) {
    if (!instance) return;
    // The cast drops the fraction: 119 seconds are reported as 1 minute, and 59 as 0.
    int64_t minutes = int64_t((world().time() - instance->timeStartGame) / 60);
    LogEvent(player().IsPVEMode() ? EventName::EndGamePVE : EventName::EndGamePVP,
             {{ParameterName::GameTime, minutes}});
}

}
