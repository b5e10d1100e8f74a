#pragma once
#include "engine/scene/SceneObject.h"
#include "game.h"

namespace game {

class BotNetwork;

// The last attack of a machine that throws itself at the player. Cars hand it to CarMoveBase::StartRam;
// aircraft fly at the player as they like, and call Strike each frame.
struct Ram {
    Ref<SceneObject> explosion;  // a pooled template
    float speed = 15;            // metres a second, for cars
    float reach = 5;             // metres from its goal at which it goes off
    float ahead = 3;             // of the machine, where the blast is
    int damage = 1000;
    float radius = 8;

    void TakeBlastOf(const BotNetwork& unit);  // damage and radius from its record, if that has any
    // Within reach the machine dies, as the player's kill, and the blast goes off. Says whether it did.
    bool Strike(const Ref<BotNetwork>& unit, Vec3 goal) const;
};

}
