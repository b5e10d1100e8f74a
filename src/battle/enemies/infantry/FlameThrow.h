#pragma once
#include "engine/scene/SceneObject.h"
#include "game.h"

namespace engine {
class ParticleSystem;
}

namespace game {

// A jet of flame that reaches just beyond the player. The damage is its unit's business.
class FlameThrow : public Component {
    COMPONENT(FlameThrow, Component);
    FIELD_WITH(setEffectDistance, true, bool);      // its flames live as long as that takes
    OPTIONAL_FIELD(particle, Ref<ParticleSystem>);  // else that of its own object
    FIELD(lootAtTaget, bool);                       // it keeps turning to the player
    FIELD(lootAtOffet, Vec3);
    FIELD_WITH(currentLiveTime, 1, float);  // seconds

public:
    void StopFire();
    float GetLifeTime() const { return currentLiveTime; }

    void onActivated() override;

private:
    Routine Aim(Ref<SceneObject> target);
};

}
