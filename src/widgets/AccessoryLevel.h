#pragma once
#include "config/model/Enumerations.h"
#include "engine/ui/Image.h"
#include "game.h"

namespace game {

// How far an accessory has been upgraded: a pip for each level. Chosen, the pip of its next level blinks.
class AccessoryLevel : public Component {
    COMPONENT(AccessoryLevel, Component);
    FIELD(AccessoryType, game::AccessoryType);
    FIELD(levels, List<Ref<Image>>);  // each in a holder of its own, with an Animator that makes it blink
    OPTIONAL_FIELD(selects, List<Ref<Image>>);  // a frame for each level
    FIELD(stateColors, List<Color>);            // of lit pips, and of those of a locked accessory
    FIELD(Checkmark, Ref<SceneObject>);         // while it is the chosen one

public:
    int accessoryLevel = 0, selectLevel = 0;
    bool isLocked = false;

    void SetMaxLevel(int level);
    void EnableLevel(int level, bool forceUpdate, bool locked);  // forceUpdate: as if it were chosen
    void EnableEffect(bool enable);
    void SelectLevel(int level);
};

}
