#pragma once
#include "game.h"

namespace server {

struct Call;

// Brings players of the server's own to the leaderboards, so that nobody stands there alone: a few from every
// region, and more from that of the player, with points that grow from what a beginner reaches. They are
// accounts like all others, and stay as they are.
void bringRivals(Call& call);

}
