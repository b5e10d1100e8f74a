#pragma once
#include "engine/scene/SceneObject.h"
#include "game.h"

namespace game {

// ---- not used by the game

// Lets one screen have other widgets for the weapons of the defence mode than for all others. It switches
// components: their objects stay as they are.
class UIEnableByWeaponMode : public Component {
    COMPONENT(UIEnableByWeaponMode, Component);
    OPTIONAL_FIELD(behaviour1s, List<Ref<Component>>);  // for the defence mode
    OPTIONAL_FIELD(behaviour2s, List<Ref<Component>>);  // for the others

public:
    void SetEnable(bool isDunecrestWeapon);
};

}
