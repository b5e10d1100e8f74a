#pragma once
#include "game.h"

namespace engine {
class SceneLoading;
}

namespace game {

// The scene in the package of a map, as it loads in the background; null without one. It begins once that is
// allowed.
Ref<engine::SceneLoading> loadMap(const Text& map);

}
