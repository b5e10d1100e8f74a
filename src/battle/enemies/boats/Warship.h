#pragma once
#include "battle/enemies/shared/AirPlaneEffectBase.h"

namespace game {

// The damage side of a ship that the state graph steers and whose EnemyTurret aims: she makes a wake while
// she sails, and goes down by the stern.
class WarshipEffect : public AirPlaneEffectBase {
    COMPONENT(WarshipEffect, AirPlaneEffectBase);
    FIELD(hull, Ref<SceneObject>);
    FIELD(wake, Ref<SceneObject>);
    FIELD(signal, Ref<SceneObject>);  // shown while she attacks

public:
    void onFrame() override;

protected:
    void botDieByGun() override { botDieByRocket(); }
    void botDieByRocket() override;
};

}
