#pragma once
#include "battle/enemies/shared/PreventPlayerRocket.h"

namespace game {

// A stunt about the long axis, from level to level.
void RollBody(SceneObject& body, float degrees, float seconds);

// A plane that can roll away from a missile: for three seconds nothing finds its aim point. That costs it
// none of its defences.
class RocketEvasion : public PreventPlayerRocket {
    COMPONENT(RocketEvasion, PreventPlayerRocket);
    FIELD(bodyPreform, Ref<SceneObject>);

protected:
    void CheckInterceptRocket() override;
    virtual void Defend(bool fromAhead) = 0;
    void RotaBodyToAvoidRocket();
};

// Rolls away from a missile that comes from ahead. One from elsewhere it shoots down, once in its life.
class A10WarthogPreventRocket : public RocketEvasion {
    COMPONENT(A10WarthogPreventRocket, RocketEvasion);

public:
    void onActivated() override;

protected:
    void Defend(bool fromAhead) override;

private:
    bool preventRocketed_ = false;
};

// Rolls away from all but a missile that comes from ahead.
class Stuka_prevent_roket : public RocketEvasion {
    COMPONENT(Stuka_prevent_roket, RocketEvasion);

protected:
    void Defend(bool fromAhead) override;
};

}
