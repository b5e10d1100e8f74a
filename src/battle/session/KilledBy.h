#pragma once

// Shooter ids that stand for no shooter. Positive ones do: 1 is the local player, all others are units.
namespace game::KilledBy {

constexpr int Regeneration = -1;
constexpr int KillMyself = -5;
constexpr int Lightning = -10;
constexpr int ErrorHit = -11;
constexpr int Wins = -20;  // the clock ended the battle without a win
constexpr int Win = -21;
constexpr int EndGame = -30;  // the player gave up in the pause menu
constexpr int Flame = -40;
constexpr int Respawn = -100;

}
