#pragma once
#include "engine/Engine.h"
#include "engine/device/Service.h"
#include <variant>

namespace engine {

struct EventParameter {
    Text name;
    std::variant<int64_t, Text> value;
};

struct PushMessage {
    Text title, body, sender, link;
    Map<Text, Text> data;
};

// Counts what players do, sends messages to their phones and collects reports of crashes. Answers may come on
// a thread of the service, with the game lock.
class Analytics : public Service<Analytics> {
public:
    enum Status : uint8_t { Available, Unavailable };
    enum Outcome : uint8_t { Done, Failed, Cancelled };
    virtual ~Analytics() = default;

    // Whether this phone has what the service needs.
    virtual void check(Action<void(Status)> done) = 0;
    virtual void setCollecting(bool on) = 0;
    virtual void setUser(Text id) = 0;
    virtual void setUserProperty(Text name, Text value) = 0;
    virtual void log(Text event, std::span<const EventParameter> parameters = {}) = 0;

    Action<void(const PushMessage&)> messageReceived;
    Action<void(Text)> tokenReceived;
    virtual void subscribe(Text topic, Action<void(Outcome)> done) = 0;
    virtual void askToShowMessages(Action<void(Outcome)> done) = 0;

    virtual void setCrashReports(bool on) = 0;
};

inline Analytics& analytics() { return Analytics::get(); }

}
