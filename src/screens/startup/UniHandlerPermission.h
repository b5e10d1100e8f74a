#pragma once
#include "engine/scene/Component.h"
#include "game.h"

namespace game {

// Of the first scene: shows it for a frame, then goes on.
class UniHandlerPermission : public Component {
    COMPONENT(UniHandlerPermission, Component);

public:
    static constexpr const char* nextScene = "scene_Intro";
    void onFirstFrame() override;

private:
    Routine goOn();
};

}
