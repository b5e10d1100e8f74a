#pragma once
#include "game.h"

namespace game {

struct GameConfig;

// Answers the questions that screens and battles have about the configuration. The queries of each theme
// stand in a header of their own in state/queries. They hand out the configuration's own records: whoever
// changes one changes the game.
namespace ConfigDataHelper {

extern Ref<GameConfig> data;  // null until start-up has loaded it

}

// The loaded configuration; without one, one that holds nothing.
const GameConfig& config();

}
