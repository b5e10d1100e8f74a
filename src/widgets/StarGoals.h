#pragma once
#include "game.h"

namespace game {

struct FightLevelConfig;

// What a mission asks for each of its three stars, in the player's words. The third is null when it asks for
// several kinds of kills.
std::array<Text, 3> StarGoals(const FightLevelConfig& level);

}
