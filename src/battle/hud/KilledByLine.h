#pragma once
#include "game.h"

namespace game {

// Who has killed the player, how and with what; empty when there is nothing to tell.
Text KilledByLine();

}
