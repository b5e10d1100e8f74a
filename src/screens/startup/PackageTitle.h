#pragma once
#include "game.h"

namespace game {

// What players are told of a file that comes: "Battlefield" for scene_dunecrest3.
Text PackageTitle(const Text& file);

}
