#pragma once
#include "engine/scene/Component.h"
#include "game.h"

namespace game {

// Shows the first scene, on which it stands, for a frame, and then goes on to the next.
class UniHandlerPermission : public Component {
    COMPONENT(UniHandlerPermission, Component);

public:
    static constexpr const char* nextScene = "scene_Intro";
    void onFirstFrame() override;

private:
    Routine goOn();
};

}
