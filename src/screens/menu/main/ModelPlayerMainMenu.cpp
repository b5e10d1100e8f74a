/*
 * Adds a pass to the animator that sets goals for the left hand and elbow from two scene objects.
 */
#include "screens/menu/main/ModelPlayerMainMenu.h"
#include "engine/scene/SceneObject.h"

namespace game {

REGISTER_COMPONENT(ModelPlayerMainMenu);

void ModelPlayerMainMenu::onCreated() {
    if (animator) animator->goalPasses.push_back({this, &ModelPlayerMainMenu::Grip});
}

void ModelPlayerMainMenu::Grip(int) {
    if (!isRunning() || IsDBNO || !LeftHandIK || !LeftElbowIKHint) return;
    constexpr const char* Loosened = "IKLeftHandReduction";
    // A reduction of 0.25 leaves a weight of 0.75; a parameter that is absent or not driven leaves
    // the full 1.
    float weight =
        animator->has(Loosened) && animator->isDriven(Loosened) ? 1 - animator->number(Loosened) : 1;
    animator->goal(Animator::Limb::LeftHand) = {LeftHandIK->position(), LeftHandIK->rotation(), weight,
                                                weight};
    animator->goal(Animator::Limb::LeftElbow) = {LeftElbowIKHint->position(), NoRotation, weight, 0};
}

}
