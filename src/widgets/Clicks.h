#pragma once
#include "engine/scene/World.h"
#include "game.h"

namespace game {

// Taps on a menu that has only just come up were meant for what was there before.
inline bool IsSceneNew() { return world().timeSinceSceneLoad() <= 1; }

}
