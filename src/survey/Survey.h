#pragma once
#include "core/Outline.h"
#include <filesystem>

namespace game {
struct GameConfig;
}

namespace survey {

// Gives each map of the configuration its houses: where every kind of unit appears, takes cover, lands and
// fights, before each place of the turret. They are found in the map's own scene, so they always fit its
// ground (docs/configuration.md, "Maps"). What a map lacks is told as a problem.
void surveyMaps(const std::filesystem::path& content, game::GameConfig& config, core::Problems& problems);

}
