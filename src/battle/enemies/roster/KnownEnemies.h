#pragma once

// Kinds of content/config/battle/enemies.txt, by their ids, that a rule of the roster names.
namespace game::KnownEnemies {

constexpr int LandingCraft = 12, RocketHelicopter = 35;

}
