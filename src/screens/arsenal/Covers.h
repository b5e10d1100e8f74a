/*
 * Tells by the name of a layer's type whether it is on a fixed list of screens; a missing layer
 * covers nothing.
 */
#pragma once
#include "wiring/E_TMK_UI_Layer.h"
#include <algorithm>

namespace game {

// Whether that screen hides one that shows a piece of gear.
inline bool CoversGear(const Ref<E_TMK_UI_Layer>& layer) {
    // Compared letter by letter, so a renamed layer type must be renamed here.
    static constexpr std::string_view screens[] = {
        "E_LArsenal", "E_LArsenalAccessory", "E_LArsenalTurret", "E_LArsenalSupporter", "E_LLeaderBoard",
        "E_LMailBox", "E_LProfile",          "E_LQuest",         "E_LShopCash",         "E_LSetting",
        "E_LBattle",  "E_LFriend",           "E_LUIChat",        "E_LSlotMachine",      "E_LLobby"};
    return layer && std::ranges::count(screens, std::string_view(layer->type().name)) > 0;
}

}
