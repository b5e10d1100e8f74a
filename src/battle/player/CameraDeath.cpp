/*
 * Moves the camera from the player's rig to a view of his body when he falls, and back when he
 * lives again. OnKilledBy settles the offset, and RunDeathSequence then starts the MoveCamera
 * routine and, if the battle is over, sends the result before asking for the last screen.
 * OnDead(false) undoes the view. The flag gameoverShowing keeps the last screen from being asked
 * for twice.
 */
#include "battle/player/CameraDeath.h"
#include "battle/player/Vibration.h"
#include "battle/session/BotManager.h"
#include "battle/session/BotNetwork.h"
#include "battle/session/KilledBy.h"
#include "battle/session/PlayerManager.h"
#include "config/model/Common.h"
#include "config/model/Damage.h"
#include "config/model/EnemyStats.h"
#include "engine/Log.h"
#include "framework/messaging/Join.h"
#include "state/ExtendedPlayerData.h"

namespace game {

REGISTER_COMPONENT(CameraDeath);

void CameraDeath::onActivated() {
    SocketO_KilledBy->Register({this, &Self::OnKilledBy});
    SocketO_Dead->Register({this, &Self::OnDead});
    SocketO_PreviewTargets->Register({this, &Self::OnPreviewTargets});
    SocketO_SkipViewShooter->Register({this, &Self::OnSkipViewShooter});
}

void CameraDeath::onDeactivated() {
    UnRegisterAll(SocketO_KilledBy, SocketO_Dead, SocketO_PreviewTargets, SocketO_SkipViewShooter);
}

void CameraDeath::OnKilledBy(int shooterId) {
    ChooseTarget(shooterId);
    // Outside PVE every death ends the battle; in PVE one of the three conditions must hold,
    // otherwise the camera just watches until OnDead(false).
    RunDeathSequence(SocketO_ConditionPlayerWin->IsCan() || SocketO_ConditionEndGame->IsCan() ||
                     SocketO_ConditionTimeEnd->IsCan() || !player().IsPVEMode());
}

// The camera ends up on the body all the same; what stays of the enemy is the offset that it asks for.
void CameraDeath::ChooseTarget(int shooterId) {
    auto bots = BotManager::Instance();
    // The shooter's code serves only to tell EndGame, which gets no bot, from the rest.
    auto bot = bots && shooterId != KilledBy::EndGame ? bots->GetRandomBot() : nullptr;
    Ref<SceneObject> chosen;
    if (bot) {
        isFollowTarget = true;
        chosen = bot->legal ? bot->legal : Ref(bot->object());
        auto stats = bot->Stats();
        // A bot without an offset of its own leaves the last one in place.
        if (auto offset = stats && stats->KillAttribute ? stats->KillAttribute->CameraOffset : nullptr)
            cameraOffset = {offset->x, offset->y, offset->z};
    }
    if (!chosen || chosen->isActive()) target = chosen;
}

void CameraDeath::RunDeathSequence(bool endsBattle) {
    if (!isFollowTarget) target = nullptr;
    // Only a battle that ends in a win leaves the camera where it is.
    if (!endsBattle || !player().PvEWin) startRoutine(MoveCamera());
    if (!endsBattle) return;
    // Must come before ShowGameOver, which stays silent while the flag is set.
    gameoverShowing = false;
    upload_.Send();
    ShowGameOver(false);
}

Routine CameraDeath::MoveCamera() {
    target = nullptr;
    while (isEnabled()) {
        // Tried again in each frame, so the view starts as soon as there is a player.
        if (!target) target = PlayerManager::myPlayer;
        if (object()->parent()) object()->setParent(nullptr, SceneObject::Keep::Local);
        if (target) {
            // With the default offset, a body at (10, 0, 10) is seen from (10.5, 2, 7).
            object()->setPosition(target->position() + cameraOffset);
            object()->lookAt(target->position());
        }
        co_await nextFrame();
    }
}

void CameraDeath::OnDead(bool isDead) {
    if (isDead) return;
    target = nullptr;
    // Has to come before the camera is put back on the rig: a MoveCamera still running would take
    // it off again in the next frame.
    stopRoutines();
    if (!PlayerManager::myPlayer) return;
    object()->setParent(PlayerManager::myPlayer->getBelow<Vibration>(true)->object());
    object()->setLocalPosition({0, 2, 0});
    object()->setLocalRotation(NoRotation);
}

void CameraDeath::OnPreviewTargets(List<Ref<SceneObject>> targets) {
    for (auto& next : targets) {
        target = next;
        RunDeathSequence(false);
    }
    object()->setLocalPosition(Vec3(0));
    SocketO_PreviewTargetDone->Publish();
}

void CameraDeath::OnSkipViewShooter() {
    // Ends any MoveCamera under way, so that the one started below is alone in moving the camera.
    stopRoutines();
    upload_.Send();
    ShowGameOver(false);
    startRoutine(MoveCamera());
}

void CameraDeath::ShowGameOver(bool forceShow) {
    LoadEndGameAdvert();
    bool due = true;  // also when a condition fails: the player must not be left without a way out
    guarded("The end of the battle", [&] {
        due = forceShow || SocketO_ConditionMatchEnd->IsCan() || SocketO_ConditionEndGame->IsCan();
    });
    // The flag is touched only when the screen is due, so a call that comes too early does not
    // block a later one.
    if (due && !std::exchange(gameoverShowing, true)) SocketO_ShowUIGameOver->Publish(true);
}

}
