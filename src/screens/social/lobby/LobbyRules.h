#pragma once
#include "game.h"

// What the lobby screen and the main menu's team panel both go by.
namespace game {

Text StartCaption();  // of the player's button: a member says ready, the host starts
// Asks the hub for a match, or tells which level the lobby's mode requires; null when it has asked.
Text AskForMatch(int accountLevel);

}
