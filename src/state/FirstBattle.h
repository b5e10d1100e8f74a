#pragma once
#include "config/model/Enumerations.h"
#include "game.h"

namespace game {

struct GetAccountResponseData;

// The battle into which a new player goes right after the start. While the configuration says NotUseTutorial,
// the server lets new accounts begin behind it: they choose their name and come to the main menu.
// Without a configuration of the tutorial both of these raise.
struct FirstBattle {
    static Text MapName();
    // What the loading-map screen is to load. `modeIndex` is the place of the asking screen.
    static void Choose(ModeType mode, int modeIndex, const Ref<GetAccountResponseData>& account);
};

}
