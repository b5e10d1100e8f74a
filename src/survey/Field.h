#pragma once
#include "survey/Terrain.h"

namespace game {
struct MapConfig;
}

namespace survey {

struct TurretPlace {
    Vec3 at{0};
    float heading = 0;
};

// Fills in the houses of what lies before one place of the turret. Throws a Fault when the ground has no room
// for some kind.
void layOutField(const Terrain& terrain, TurretPlace place, game::MapConfig& map);

}
