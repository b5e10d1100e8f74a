#pragma once
#include "engine/scene/SceneObject.h"
#include "game.h"

// Rockets that are units of a launcher's cargo, and can be shot down.
namespace game {

class BotNetwork;
struct BotSpawnConfig;

namespace CargoRockets {

Ref<BotSpawnConfig> Of(const BotNetwork& launcher);  // a copy of its first entry; null without one

// Sends a rocket high up and down again, into one of five rings around the player: the higher `shot` modulo
// 5, the farther out. False if there is no such unit.
bool Lob(const Ref<BotSpawnConfig>& rocket, const BotNetwork& launcher, SceneObject& tube, int shot);

// Sends a rocket in an S that ends `landing` metres before the player. `climb` is how high its first bend is
// pulled, as a part of the way.
void Swerve(const Ref<BotSpawnConfig>& rocket, const BotNetwork& launcher, SceneObject& tube, Vec2 landing,
            float climb);

// A bomb that flies at the player, so many metres a second. False if there is no such unit.
bool Drop(const Ref<BotSpawnConfig>& bomb, const Ref<BotNetwork>& launcher, const SceneObject& bay,
          float speed);

}

}
