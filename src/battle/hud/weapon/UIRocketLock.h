#pragma once
#include "engine/sound/SoundClip.h"
#include "engine/view/Camera.h"
#include "game.h"

namespace game {

// Marks the enemy that a guided rocket would go for if it were fired now.
class UIRocketLock : public Component {
    COMPONENT(UIRocketLock, Component);
    FIELD(marker, Ref<SceneObject>);
    OPTIONAL_FIELD(ticks, Ref<SceneObject>);  // of the marker; gone once it has closed round the target
    OPTIONAL_FIELD(sound, Ref<SoundClip>);    // when it finds one after none

public:
    void onLateFrame() override;

private:
    Ref<SceneObject> Search() const;

    Ref<Camera> camera_;
    Ref<SceneObject> target_;
    float nextSearch_ = 0, lockedAt_ = 0;  // game time
};

}
