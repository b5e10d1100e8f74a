/*
 * Keeps at most one dropped weapon for a player id. AddPickup destroys the one that still lies
 * there, stores the new one and starts the wait that removes it.
 */
#include "battle/loot/PickupManager.h"
#include "engine/scene/World.h"

namespace game {

REGISTER_COMPONENT(PickupManager);

Ref<PickupManager> PickupManager::Instance() {
    static Ref<PickupManager> instance;
    if (!instance) instance = world().find<PickupManager>();
    return instance;
}

void PickupManager::AddPickup(int playerId, Ref<Component> weapon) {
    RemoveItemPickup(playerId);
    weaponPickup_[playerId] = std::move(weapon);
    startRoutine(RemoveLater(playerId));
}

// It takes whichever weapon of that player lies there by then.
Routine PickupManager::RemoveLater(int playerId) {
    co_await seconds(15);
    RemoveItemPickup(playerId);
}

void PickupManager::RemoveItemPickup(int playerId) {
    // The entry leaves the map before its object is destroyed; an unknown id changes nothing.
    auto entry = weaponPickup_.extract(playerId);
    if (entry && entry.mapped()) destroy(Ref(entry.mapped()->object()));
}

}
