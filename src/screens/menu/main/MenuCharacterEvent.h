#pragma once
#include "engine/motion/Animator.h"
#include "game.h"

namespace game {

// On the soldier of the menu: where his weapon hangs, and how he moves with it.
class MenuCharacterEvent : public Component {
    COMPONENT(MenuCharacterEvent, Component);
    FIELD(weaponRoot, Ref<SceneObject>);
    FIELD(animator, Ref<Animator>);
    FIELD(controllers, List<Ref<ClipSet>>);  // by the weapons' AnimatorIndex
    FIELD(probabilities,
          List<float>);  // of what he does after a rest, by the parameter View; they sum up to 1

public:
    void ChangeController(int index);
    void RandomView();  // his resting clip calls it
};

}
