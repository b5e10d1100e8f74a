/*
 * Drives a transport that arrives, lets its cargo out and leaves, or stays to fight in the second
 * class. A start of movement begins WaitUntilReachTarget, which opens the door on arrival and has
 * the carry part spawn the cargo. When the unit publishes SocketO_OutOfSpawn the door closes and
 * the transport goes for a hiding place, where the same routine runs again and hides it. isSpawn
 * tells the two arrivals apart.
 */
#include "battle/enemies/hub/DesantAnimatorController.h"
#include "battle/enemies/hub/EnemyCarry.h"
#include "battle/enemies/hub/EnemyNavMesh.h"
#include "battle/session/BotManager.h"
#include "battle/session/BotNetwork.h"
#include "engine/motion/Animator.h"
#include "engine/navigation/NavAgent.h"
#include "engine/sound/SoundSource.h"

namespace game {

REGISTER_COMPONENT(DesantAnimatorController);
REGISTER_COMPONENT(DesantFireAnimatorController);

constexpr float IdlingVolume = 0.5f;

void DesantAnimatorController::onActivated() {
    bot->SocketO_OutOfSpawn->AddListener({this, &DesantAnimatorController::OnOutOfSpawn});
    bot->Navigation()->SocketO_StartMove->AddListener({this, &DesantAnimatorController::OnStartMove});
    if (audioSource) audioSource->volume = 1;
    // Reset for a transport that is used again; left true, its first arrival would hide it with
    // the cargo aboard.
    isSpawn = false;
}

void DesantAnimatorController::onDeactivated() {
    if (!bot) return;
    bot->SocketO_OutOfSpawn->RemoveListener({this, &DesantAnimatorController::OnOutOfSpawn});
    if (auto navigation = bot->Navigation())
        navigation->SocketO_StartMove->RemoveListener({this, &DesantAnimatorController::OnStartMove});
}

void DesantAnimatorController::onFrame() {
    auto agent = bot->Navigation()->navMeshAgent;
    if (!agent || !agent->isEnabled()) return;
    // The mesh test comes first, because an agent off the mesh has no remaining distance to ask
    // for.
    bool moves = agent->isOnMesh() && agent->remainingDistance() > remainingDistance;
    animator->setFlag("IsMoving", moves);
    if (audioSource) audioSource->volume = moves ? 1 : IdlingVolume;
}

void DesantAnimatorController::OnStartMove() { startRoutine(WaitUntilReachTarget()); }

Routine DesantAnimatorController::WaitUntilReachTarget() {
    // Waits a frame before the first test, so a goal set in this frame is not judged at once.
    do co_await nextFrame();
    while (!bot->Navigation()->CanStopByDistance());
    if (isSpawn) co_return HideBot(bot, true, 0);
    animator->setTrigger("OpenDoor");
    co_await seconds(0.5f);
    if (bot->Dead) co_return;  // its cargo has been counted as killed
    DesantStop();
    // May follow DesantStop: if the cargo is out at once, the next wait still takes a frame before
    // it reads isSpawn.
    isSpawn = true;
}

void DesantAnimatorController::DesantStop() {
    if (audioSource) audioSource->volume = IdlingVolume;
    if (bot->carry) bot->carry->SpawnBot();
}

void DesantAnimatorController::OnOutOfSpawn() {
    animator->setTrigger("CloseDoor");
    auto navigation = bot->Navigation();
    navigation->FindABush(true);
    // With nowhere to go the transport is hidden where it stands.
    if (!navigation->CurrentHidePoint) return HideBot(bot, true, 0);
    navigation->MoveToHidePoint();
    startRoutine(WaitUntilReachTarget());
}

void DesantAnimatorController::HideBot(const Ref<BotNetwork>& botBeHide, bool isWaiting, float waitTime) {
    startRoutine(BotManager::Instance()->WaitAndHide(botBeHide, isWaiting, true, waitTime));
}

// ---- DesantFireAnimatorController

void DesantFireAnimatorController::onActivated() {
    Base::onActivated();
    bot->state->aiActive = false;
    // HoldFire takes either value of the message, so a publish of false also puts the mind back to
    // sleep.
    bot->IsDead->AddListener({this, &DesantFireAnimatorController::HoldFire});
}

void DesantFireAnimatorController::onDeactivated() {
    Base::onDeactivated();
    if (bot) bot->IsDead->RemoveListener({this, &DesantFireAnimatorController::HoldFire});
}

// The manager wakes the mind of a unit that it brings in late.
void DesantFireAnimatorController::HoldFire(bool) { bot->state->aiActive = false; }

void DesantFireAnimatorController::OnStartMove() {
    // After unloading it moves about in the fight; the base routine would hide it at the next
    // stop, as isSpawn is true by then.
    if (!isSpawn) DesantAnimatorController::OnStartMove();
}

Routine DesantFireAnimatorController::WaitUntilReachTarget() {
    co_await DesantAnimatorController::WaitUntilReachTarget();
    // Without cargo no carry part will report that it is empty, so the step is taken here.
    if (!bot->Dead && (!bot->carry || !bot->carry->HaveCarryConfig())) OnOutOfSpawn();
}

void DesantFireAnimatorController::OnOutOfSpawn() {
    animator->setTrigger("CloseDoor");
    // Replaces the retreat of the base class: the unit stays, and its mind wakes now that the
    // cargo is out.
    bot->state->aiActive = true;
}

}
