#pragma once
#include "engine/scene/SceneObject.h"
#include "game.h"

namespace game {

// Gives a screen a piece of the scene to stand before: a template with camera, light and things. It is there
// as long as the screen shows, and stands apart from it, since widgets are measured in pixels.
class SceneBehind : public Component {
    COMPONENT(SceneBehind, Component);
    FIELD(scene, Ref<SceneObject>);

public:
    void onActivated() override;
    void onDeactivated() override;

private:
    Ref<SceneObject> shown_;
};

}
