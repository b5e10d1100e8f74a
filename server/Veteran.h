#pragma once
#include "server/Player.h"

namespace game {
struct NamedBattle;
}

namespace server {

// Makes of a new account one that has won all missions before this battle, for drills and play scripts. It
// owns and has equipped what the battle recommends, without upgrades, unless it is to keep its starting gear.
void bringTo(const NamedBattle& battle, bool startingGear, Player& player, const GameConfig& config,
             DateTime now);

}
