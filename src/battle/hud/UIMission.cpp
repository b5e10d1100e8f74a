/*
 * Turns three messages into timed routines, each of which first waits for AfterBulletCamera. The
 * routines share no state and can overlap.
 */
#include "battle/hud/UIMission.h"
#include "battle/hud/Panel.h"
#include "services/SoundManager.h"

namespace game {

REGISTER_COMPONENT(UIMission);

void UIMission::onFirstFrame() {
    auto whileShown = [self = Ref<UIMission>(this)](Routine routine) {
        // A message that comes while the panel is hidden is dropped, not kept for later.
        if (IsShown(self)) self->startRoutine(std::move(routine));
    };
    SocketO_MissionResult->Register([=, this](int result) { whileShown(ShowResult(result)); });
    SocketO_KillBoss->Register([=, this] { whileShown(ShowBossKill()); });
    SocketO_KillSubBoss->Register([=, this] { whileShown(ShowSubBossKill()); });
}

Routine UIMission::ShowResult(int result) {
    co_await AfterBulletCamera();
    matchStatusImage->setPicture(matchStatusSprite[result]);
    // Shows the one title whose place in the list equals the result: for 1, the second is switched
    // on and the others off.
    for (int i = 0; matchStatusTitles && i < matchStatusTitles.size(); ++i)
        matchStatusTitles[i]->setActive(i == result);
    myAnimator->setActive(true);
    // Only 0 and 1 have a sound; the banner itself takes its picture by index.
    if (result == 0) SoundManager::PlaySound(missfailedAudio, 0.7f);
    if (result == 1) SoundManager::PlaySound(missSuccessAudio, 0.7f);
    co_await seconds(3);
    myAnimator->setActive(false);
}

Routine UIMission::ShowBossKill() {
    if (!myAnimatorFX) co_return;
    co_await AfterBulletCamera();
    co_await seconds(2);
    myAnimatorFX->setActive(true);
    co_await seconds(3);
    myAnimatorFX->setActive(false);
}

Routine UIMission::ShowSubBossKill() {
    co_await AfterBulletCamera();
    co_await seconds(1);
    SoundManager::PlaySound(killSubBosssAudio, 1);
}

}
