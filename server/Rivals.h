#pragma once
#include "game.h"

namespace server {

struct Call;

// Brings players of the server's own to the leaderboards, so that nobody stands there alone: a few from every
// region, and more from that of the player, with points that grow from what a beginner reaches. They are
// accounts like all others, and stay as they are.
void bringRivals(Call& call);

// Some neighbours want to be friends with a recruit.
void askForFriendship(Call& call);
// Those whom the player has asked agree.
void acceptFriendship(Call& call);

}
