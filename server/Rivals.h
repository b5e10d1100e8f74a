#pragma once
#include "game.h"

namespace game {
struct GameConfig;
}

namespace server {

struct Call;
class Store;

// Brings players of the server's own to the leaderboards, so that nobody stands there alone: a few from every
// region, and more from that of the player, with points that grow from what a beginner reaches. They are
// accounts like all others, and stay as they are but for the points of the week.
void bringRivals(Call& call);
bool isRival(const core::Text& player);
// In each week they win their points anew, little by little.
void letRivalsPlay(Store& store, const game::GameConfig& config, core::DateTime now);

// Some neighbours want to be friends with a recruit.
void askForFriendship(Call& call);
// Those whom the player has asked agree.
void acceptFriendship(Call& call);

}
