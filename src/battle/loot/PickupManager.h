#pragma once
#include "engine/scene/SceneObject.h"
#include "game.h"

namespace game {

// The weapons that other shooters have dropped, one for each. They lie for 15 seconds.
class PickupManager : public Component {
    COMPONENT(PickupManager, Component);

public:
    // ---- not used by the game
    static Ref<PickupManager> Instance();
    void AddPickup(int playerId, Ref<Component> weapon);
    void RemoveItemPickup(int playerId);

private:
    Routine RemoveLater(int playerId);

    std::map<int, Ref<Component>> weaponPickup_;
};

}
