/*
 * Records events and topics in memory and answers requests with the status or outcome that is set
 * when the answer comes, not when it was asked for.
 */
#include "engine/device/StandInAnalytics.h"

namespace engine {

static constexpr size_t KeptEvents = 200;

void StandInAnalytics::check(Action<void(Status)> done) {
    answer([this, done = std::move(done)] { done(status); });
}

void StandInAnalytics::log(Text event, std::span<const EventParameter> parameters) {
    // Copies the parameters, as the span only borrows them. The 201st event pushes out the oldest.
    events.push_back({std::move(event), {parameters.begin(), parameters.end()}});
    if (events.size() > KeptEvents) events.pop_front();
}

void StandInAnalytics::subscribe(Text topic, Action<void(Outcome)> done) {
    answer([this, topic = std::move(topic), done = std::move(done)] {
        if (outcome == Done) topics.add(topic);
        done(outcome);
    });
}

void StandInAnalytics::askToShowMessages(Action<void(Outcome)> done) {
    answer([this, done = std::move(done)] { done(outcome); });
}

}
