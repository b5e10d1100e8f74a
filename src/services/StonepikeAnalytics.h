#pragma once
#include "engine/device/Analytics.h"
#include "engine/scene/Component.h"
#include "game.h"
#include "services/EventName.h"

namespace game {

// Reports what players do, and takes messages that are sent to their phones. Nothing is reported until the
// service says that this phone has what it needs; what happened before is never sent. The first one made
// lives for the whole run.
//
//     StonepikeAnalytics::LogEvent(EventName::KillBot, {{ParameterName::BodyPart, Text("head")}});
class StonepikeAnalytics : public Component {
    COMPONENT(StonepikeAnalytics, Component);
    FIELD_WITH(useDebug, true, bool);  // writes to the log what becomes of messages

public:
    static Ref<StonepikeAnalytics> Instance();

    // May be called on any thread of the game. Failures are logged, never thrown.
    static void LogEvent(Text name, std::initializer_list<EventParameter> parameters = {});
    static void GameEnd(bool playerDie = false);  // reports its length in whole minutes

    bool AnalyticsAvailable() const { return dependencyStatus == Analytics::Available; }
    Analytics::Status dependencyStatus = Analytics::Unavailable;
    float timeStartGame = 0;  // in game time

    void onCreated() override;
    void onActivated() override;
    void onDeactivated() override;
    void onFirstFrame() override;

private:
    void checked(Analytics::Status status);
    void InitializeAnalytics();
    void InitializeCloudMessaging();
    void messageReceived(const PushMessage& message);
    void tokenReceived(Text token);
    void sceneLoaded(Text name);
    Action<void(Analytics::Outcome)> LogTaskCompletion(const char* operation);
    void debug(const std::string& line) const;

public:
    // ---- not used by the game
    static void GameStart();
};

}
