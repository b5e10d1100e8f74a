#include "engine/device/StandInNotifications.h"
#include "engine/Log.h"
#include "engine/scene/World.h"

namespace engine {

StandInNotifications::StandInNotifications() : step_([this] { step(); }) {
    World::get().addToPhase(Phase::Results, step_);
}
StandInNotifications::~StandInNotifications() { World::get().removeFromPhase(Phase::Results, step_); }

void StandInNotifications::schedule(const Notification& n) {
    waiting_.insert_or_assign(n.id, Waiting{n, World::get().realTime() + n.delay.totalSeconds()});
}

const Notification* StandInNotifications::find(int id) const {
    auto found = waiting_.find(id);
    return found == waiting_.end() ? nullptr : &found->second.notification;
}

void StandInNotifications::step() {
    std::erase_if(waiting_, [now = World::get().realTime()](auto& entry) {
        auto& [id, waiting] = entry;
        if (waiting.due > now) return false;
        Log::info(waiting.notification.title.str() + ": " + waiting.notification.message.str());
        return true;
    });
}

}
