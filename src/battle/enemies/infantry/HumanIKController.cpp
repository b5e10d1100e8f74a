/*
 * Twists a soldier's spine with a gun and sets his look, hand and elbow goals from points in the
 * scene, in a pass that the animator runs between activation and deactivation.
 */
#include "battle/enemies/infantry/HumanIKController.h"
#include "engine/motion/Animator.h"

namespace game {

REGISTER_COMPONENT(HumanIKController);

void HumanIKController::onActivated() {
    if (!ator) ator = object()->get<Animator>();
    curentLootAt = LootAtPos;
    ator->goalPasses.push_back({this, &HumanIKController::Reach});
}

void HumanIKController::onDeactivated() {
    if (ator) std::erase(ator->goalPasses, Action<void(int)>(this, &HumanIKController::Reach));
}

void HumanIKController::Reach(int) {
    using Limb = Animator::Limb;
    // With the gun at a yaw of 20, a man facing left gets 110, another by default -70.
    spine->setLocalEulerAngles({0, gunRota->localEulerAngles().y + (IsLeft ? 90 : addAngle), 0});
    if (curentLootAt) ator->goal(Limb::Look) = {.at = curentLootAt->position(), .weight = 1};
    ator->goal(Limb::LeftHand) = {LeftHand->position(), LeftHand->rotation(), 1, 1};
    ator->goal(Limb::RightHand) = {RightHand->position(), RightHand->rotation(), 1, 1};
    ator->goal(Limb::LeftElbow) = {.at = LeftHandHint->position(), .weight = 1};
    ator->goal(Limb::RightElbow) = {.at = RightHandHint->position(), .weight = 1};
}

}
