#pragma once
#include "engine/motion/Curve.h"
#include "engine/scene/SceneObject.h"
#include "game.h"

// Boats and transports stand at their landing place all the time, and only their body travels: along their
// forward axis, from the attack point of their house.
namespace game {

class BotNetwork;
struct MapHouse;

std::optional<Vec3> AttackPointOf(const Ref<MapHouse>& house);  // which may be null

namespace Approach {

// Turns the unit that way, and answers how far back the way begins. Nothing without an attack point.
std::optional<float> Face(const BotNetwork& unit);
// A boat's run from `start` (below 0) to 0, over seconds. The last 13 metres take 1.3 seconds at any speed.
Curve RunIn(float start, float speed);

}

}
