#pragma once
#include "engine/scene/SceneObject.h"
#include "game.h"

namespace game {

// ---- not used by the game

// Its object stays when the scene changes.
class DontDestroy : public Component {
    COMPONENT(DontDestroy, Component);

public:
    void onFirstFrame() override { object()->setSurvivesSceneChange(true); }
};

// Its object goes after a while.
class AutoDestroy : public Component {
    COMPONENT(AutoDestroy, Component);
    FIELD_WITH(lifeTime, 5, float);  // seconds of game time

public:
    void onFirstFrame() override;
};

}
