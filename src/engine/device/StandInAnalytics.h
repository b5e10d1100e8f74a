#pragma once
#include "engine/device/Analytics.h"
#include "engine/device/StandIn.h"
#include <deque>

namespace engine {

// Keeps the last events, and sends nothing anywhere.
class StandInAnalytics : public Analytics, public StandIn {
public:
    // ---- what tests choose
    Status status = Available;
    Outcome outcome = Done;
    // ---- what tests ask
    struct Event {
        Text name;
        std::vector<EventParameter> parameters;
    };
    std::deque<Event> events;
    Text user;
    Map<Text, Text> userProperties = Map<Text, Text>::empty();
    List<Text> topics = List<Text>::empty();
    bool collecting = false, crashReports = false;

    void check(Action<void(Status)> done) override;
    void setCollecting(bool on) override { collecting = on; }
    void setUser(Text id) override { user = std::move(id); }
    void setUserProperty(Text name, Text value) override { userProperties.set(name, std::move(value)); }
    void log(Text event, std::span<const EventParameter> parameters) override;
    void subscribe(Text topic, Action<void(Outcome)> done) override;
    void askToShowMessages(Action<void(Outcome)> done) override;
    void setCrashReports(bool on) override { crashReports = on; }
};

}
