#pragma once
#include "engine/scene/Component.h"
#include "game.h"

namespace game {

// ---- not used by the game

// Commands for whoever prepares a map: they tie the managers of its scene to what else it holds, and log what
// is missing.
class MapSetup : public Component {
    COMPONENT(MapSetup, Component);

public:
    void SetupMapSniper();
    void SetupMapDunecrest();
    void SerializeBotKilled();
};

}
