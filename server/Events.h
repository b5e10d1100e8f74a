#pragma once
#include "core/Object.h"
#include "core/Time.h"

namespace game {
struct EventContent;
struct EventData;
}

namespace server {
using namespace game;
struct Player;

// The events of a group take turns, each for its lifetime, the same for all players. One without end runs
// always.
struct RunningEvent {
    core::Ref<EventData> event;  // null when the group is switched off or empty
    core::DateTime start;
};
RunningEvent runningEvent(const EventContent& group, core::DateTime now);

// Whether an event concerns the player: some are for those who have paid or have not, or lack a weapon.
bool isFor(const Player& player, const EventData& event);

}
