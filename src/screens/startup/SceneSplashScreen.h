#pragma once
#include "engine/scene/Component.h"
#include "game.h"

namespace game {

// Shows the splash scene, on which it stands, for as long as the menus take to load.
class SceneSplashScreen : public Component {
    COMPONENT(SceneSplashScreen, Component);
    FIELD_WITH(nextScene, "scene_Feature", Text);

public:
    void onCreated() override;
};

}
