#pragma once
#include "engine/scene/SceneObject.h"
#include "game.h"

namespace game {

class BotNetwork;
struct BotSpawnConfig;

// The units that a carrier or a leader brings.
namespace Cargo {

using Entries = List<Ref<BotSpawnConfig>>;  // one for each unit; the caller's own, and never null

Entries Of(const Ref<BotNetwork>& carrier);
Entries Of(const Ref<BotNetwork>& carrier, int item);  // empty if it has no such item
// Those that never came out count as the player's kills.
void Credit(const Entries& entries, int from = 0);
Ref<BotNetwork> Spawn(const Ref<BotSpawnConfig>& entry, Vec3 position, SceneObject* parent = nullptr);

}

// One of them, in the life in which he was brought.
class Carried {
public:
    explicit Carried(Ref<BotNetwork> unit);

    Ref<BotNetwork> botNet;

    bool IsSameLife() const;  // false once he has been put away, whatever he has become since
    bool IsAlive() const;
    void Kill() const;  // as the player's kill

private:
    int life_;
};

}
