#pragma once
#include "engine/scene/Component.h"

namespace engine {

// On a widget that hides all of the scene: while it runs, nothing of the scene is drawn into the window.
class SceneCover : public Component {
    COMPONENT(SceneCover, Component);

public:
    void onActivated() override;
    void onDeactivated() override;
};

}
