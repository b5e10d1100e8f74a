#pragma once
#include "core/List.h"
#include "core/Object.h"
#include "core/Text.h"
#include "game.h"
#include <functional>

namespace game {

struct EventData;

// What the API client, the account cache and services ask of parts of the game that may not be running, or
// tell them. Those parts set it while they live.
struct Neighbours {
    // ---- realtime hub
    // The player is a guest in a lobby (IsMember) and ready (LocalInRoomAndReady): the battle may start any
    // time.
    std::function<bool()> waitsInLobby;

    // ---- menus
    std::function<void()> forgetAvatar;  // of the player
    std::function<void(List<Ref<EventData>>)> countDownOffers;

    // ---- telemetry
    std::function<void(const std::string& address, bool passed)> callEnded;
    std::function<void(Text account, Text region)> accountLoaded;
};
inline Neighbours neighbours;

template <class F, class... A> void tell(const std::function<F>& neighbour, A&&... a) {
    if (neighbour) neighbour(std::forward<A>(a)...);
}

}
