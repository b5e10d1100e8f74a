#pragma once
#include "config/model/Enumerations.h"
#include "game.h"

namespace game {

struct GetAccountResponseData;

// The battle into which a new player goes right after the start.
struct FirstBattle {
    // While battles are being built, new players go to the main menu instead, and choose their name before.
    static constexpr bool IsOpen = false;

    static Text MapName();  // throws when the configuration has no tutorial
    // What the loading-map screen is to load. `modeIndex` is the place of the asking screen.
    static void Choose(ModeType mode, int modeIndex, const Ref<GetAccountResponseData>& account);
};

}
