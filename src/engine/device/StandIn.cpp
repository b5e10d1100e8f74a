#include "engine/device/StandIn.h"
#include "engine/Log.h"
#include "engine/scene/World.h"
#include "engine/thread/Future.h"
#include "engine/thread/GameLock.h"
#include "engine/thread/Workers.h"

namespace engine {

StandIn::StandIn() : step_([this] { step(); }) { World::get().addToPhase(Phase::Results, step_); }
StandIn::~StandIn() {
    World::get().removeFromPhase(Phase::Results, step_);
    events_->waiting.clear();  // they refer to this
}

void StandIn::answer(Action<void()> call) {
    answers_.push_back({World::get().realTime() + seconds, std::move(call)});
}

void StandIn::step() {
    double now = World::get().realTime();
    for (size_t i = 0; i < answers_.size();) {
        if (answers_[i].due > now) {
            ++i;
            continue;
        }
        // Taken out before it is raised, because on the main thread the call runs at once and may
        // add answers to this same vector.
        auto call = std::move(answers_[i].call);
        answers_.erase(answers_.begin() + long(i));
        raise(std::move(call));
    }
}

void StandIn::raise(Action<void()> call) {
    if (onMainThread) return void(guarded("service", [&] { call(); }));
    events_->waiting.push_back(std::move(call));
    // A worker that is already raising will find the new call in the queue; a second one would
    // break the order.
    if (std::exchange(events_->raising, true)) return;
    // In a hurry, the game would else pass seconds before the thread has begun.
    Workers::run([events = events_, atWork = std::make_shared<FutureBase::AtWork>()] { raiseAll(events); });
}

void StandIn::raiseAll(const std::shared_ptr<Events>& events) {
    GameLock::Hold hold;
    while (!events->waiting.empty()) {
        auto call = std::move(events->waiting.front());
        events->waiting.pop_front();
        // Once the workers are told to stop, the remaining calls are dropped without being run.
        if (!Workers::leaving().stop_requested()) guarded("service", [&] { call(); });
    }
    events->raising = false;
}

}
