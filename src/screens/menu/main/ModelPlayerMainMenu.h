#pragma once
#include "engine/motion/Animator.h"
#include "game.h"

namespace game {

// Keeps the left hand of an animated soldier on the weapon, whatever its clips do. A clip may loosen the grip
// by driving the parameter IKLeftHandReduction.
class ModelPlayerMainMenu : public Component {
    COMPONENT(ModelPlayerMainMenu, Component);
    FIELD(weaponRoot, Ref<SceneObject>);
    OPTIONAL_FIELD(animator, Ref<Animator>);
    OPTIONAL_FIELD(LeftElbowIKHint, Ref<SceneObject>);
    OPTIONAL_FIELD(LeftHandIK, Ref<SceneObject>);

public:
    void OnPlayerDBNO(bool isDBNO) { IsDBNO = isDBNO; }

    void onCreated() override;

private:
    void Grip(int layer);

    bool IsDBNO = false;  // down: the hand lets go
};

}
