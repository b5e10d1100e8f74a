#pragma once
#include "core/Object.h"
#include "core/Time.h"
#include <string>
#include <vector>

namespace game {
struct EventConfig;
struct EventContent;
struct EventData;
struct GameConfig;
}

namespace server {
using namespace game;
struct Player;

// The events of a group take turns, each for its lifetime, the same for all players. One without end runs
// always, and one without a number is a pause.
struct RunningEvent {
    core::Ref<EventData> event;  // null when the group is switched off, empty or pausing
    core::DateTime start;
};
RunningEvent runningEvent(const EventContent& group, core::DateTime now);

// A player's first day is for playing: until the next, only guns that he has tried are offered to him.
bool isOfferedAnything(const Player& player);

constexpr int LastLevelOfBeginners = 20;

// Whether an event concerns the player: some are for those who have paid or have not, for beginners, or for
// who lacks a weapon. What counts is how it was when it began: neither a new level nor a purchase takes away
// an offer whose clock runs, but that of the same thing.
bool isFor(const Player& player, const RunningEvent& running);

// The offers of more gold that the player has now: the one of the day, or the others where a server has none
// of the day at all. The groups of the day stand in for each other, since who has never paid is offered no
// large pack. Each offer counts for one purchase while it runs. Players are shown these, and purchases bring
// what these promise.
struct GoldOffer {
    bool isOfDay;
    std::string key;  // of its group; those of the day share one
    core::Ref<EventContent> group;
    RunningEvent running;
};
std::vector<GoldOffer> goldOffers(const Player& player, const GameConfig& config, core::DateTime now);

}
