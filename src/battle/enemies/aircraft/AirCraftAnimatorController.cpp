/*
 * Places the aircraft at its attack point when activated and turns it so that its clip passes the
 * player as intended. After that the clip leads: it calls SpawnBot and OnOutOfSpawn, while a
 * change of IsDead starts the death animation.
 */
#include "battle/enemies/aircraft/AirCraftAnimatorController.h"
#include "battle/enemies/aircraft/FriendAirDrop.h"
#include "battle/enemies/hub/EnemyCarry.h"
#include "battle/enemies/shared/Approach.h"
#include "battle/enemies/shared/TUtilities.h"
#include "battle/session/BotManager.h"
#include "battle/session/BotNetwork.h"
#include "battle/session/CameraManager.h"
#include "config/model/Maps.h"
#include "engine/motion/Animator.h"
#include "framework/util/Extensions.h"

namespace game {

REGISTER_COMPONENT(AirCraftAnimatorController, OPERATION(SpawnBot), OPERATION(OnOutOfSpawn));

void AirCraftAnimatorController::onActivated() {
    Base::onActivated();
    Listen(botNet->IsDead, {this, &AirCraftAnimatorController::SetIsDead});
    SetCourse();
}

void AirCraftAnimatorController::SetCourse() {
    auto player = TUtilities::Player();
    if (!player) return;
    // Moved first, because the bearing below is taken from the new place. If the player bears 90
    // degrees and courseAngle is 30, it heads 120.
    if (auto goal = AttackPointOf(botNet->House)) object()->setPosition(*goal);
    float toPlayer = TUtilities::GetAngleOfTwoPoinY(object()->position(), player->position());
    object()->setEulerAngles({0, toPlayer + courseAngle, 0});
}

// The unit's own carry goes first; an air drop below it serves when there is none.
void AirCraftAnimatorController::SpawnBot() {
    if (botNet->carry)
        botNet->carry->SpawnBot();
    else if (auto airDrop = botNet->object()->getBelow<FriendAirDrop>())
        airDrop->SpawnBot();
}

void AirCraftAnimatorController::OnOutOfSpawn() {
    if (auto bots = BotManager::Instance()) bots->startRoutine(bots->WaitAndHide(botNet, true, true, 0));
}

void AirCraftAnimatorController::SetIsDead(bool dead) {
    if (dead) startRoutine(PlayDeath());
}

Routine AirCraftAnimatorController::PlayDeath() {
    // The trigger waits until the camera manager allows a death to be shown.
    co_await until(&CameraManager::MayShowDeath);
    animator->setTrigger("IsDead");
}

}
