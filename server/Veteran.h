#pragma once
#include "server/Player.h"

namespace game {
struct NamedBattle;
}

namespace server {

// What an account owns and has equipped.
struct Gear {
    bool recommended = true;  // by the battle; else that of a new player
    int upgrades = 0;         // percent of them
};

// Makes of a new account one that has won all missions before this battle, for drills and play scripts.
void bringTo(const NamedBattle& battle, Gear gear, Player& player, const GameConfig& config, DateTime now);

}
