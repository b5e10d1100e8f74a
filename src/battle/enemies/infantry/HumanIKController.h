#pragma once
#include "engine/scene/SceneObject.h"
#include "game.h"

namespace engine {
class Animator;
}

namespace game {

// Keeps a soldier at a gun that something else aims: he twists with it, holds its grips and looks where it
// should point. His animator must name his hands and his head.
class HumanIKController : public Component {
    COMPONENT(HumanIKController, Component);
    OPTIONAL_FIELD(ator, Ref<Animator>);  // else the one beside it
    FIELD(spine, Ref<SceneObject>);
    FIELD(LootAtPos, Ref<SceneObject>);
    FIELD(gunRota, Ref<SceneObject>);
    FIELD(LeftHand, Ref<SceneObject>);  // on the gun: for his hands, and for his elbows
    FIELD(RightHand, Ref<SceneObject>);
    FIELD(LeftHandHint, Ref<SceneObject>);
    FIELD(RightHandHint, Ref<SceneObject>);
    FIELD_WITH(IsLeft, true, bool);    // he sits facing left
    FIELD_WITH(addAngle, -90, float);  // else: degrees from the gun's yaw to his twist

public:
    void onActivated() override;
    void onDeactivated() override;

protected:
    Ref<SceneObject> curentLootAt;

private:
    void Reach(int layer);
};

}
