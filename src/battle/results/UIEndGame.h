#pragma once
#include "engine/scene/Component.h"
#include "framework/messaging/Messages.h"

namespace game {

// The result of a battle: stars, pay, and the ways on. It lies hidden until the HUD activates its object.
class UIEndGame : public Component {
    COMPONENT(UIEndGame, Component);

public:
    MESSAGE_FIELD(SocketI_GetTime, TED_ReturnMessage<int>);  // seconds of the battle
};

}
