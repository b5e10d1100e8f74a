#include "battle/hud/UIMission.h"
#include "battle/hud/Panel.h"
#include "battle/results/BossBanners.h"
#include "battle/score/UIBattleMedalManager.h"
#include "battle/score/UIKillmarkManager.h"
#include "config/rules/Find.h"
#include "services/SoundManager.h"

namespace game {

REGISTER_COMPONENT(UIMission);

void UIMission::onFirstFrame() {
    auto whileShown = [self = Ref<UIMission>(this)](Routine routine) {
        if (IsShown(self)) self->startRoutine(std::move(routine));
    };
    SocketO_MissionResult->Register([=, this](int result) { whileShown(ShowResult(result)); });
    SocketO_KillBoss->Register([=, this] { whileShown(ShowBossKill()); });
    SocketO_KillSubBoss->Register([=, this] { whileShown(ShowSubBossKill()); });
}

Routine UIMission::ShowResult(int result) {
    co_await AfterBulletCamera();
    Quieten();
    matchStatusImage->setPicture(matchStatusSprite[result]);
    for (int i = 0; matchStatusTitles && i < matchStatusTitles.size(); ++i)
        matchStatusTitles[i]->setActive(i == result);
    myAnimator->setActive(true);
    if (result == 0) SoundManager::PlaySound(missfailedAudio, 0.7f);
    if (result == 1) SoundManager::PlaySound(missSuccessAudio, 0.7f);
    co_await seconds(3);
    myAnimator->setActive(false);
}

// The verdict speaks alone. The battle is over, so nothing of this comes back.
void UIMission::Quieten() {
    auto hide = [](const SceneObject& panel) {
        if (auto group = panel.get<OpacityGroup>()) group->setOpacity(0);
    };
    for (auto& panel : orEmpty(quietened)) hide(*panel);
    if (auto medals = UIBattleMedalManager::Instance()) hide(*medals->object());
    if (auto marks = UIKillmarkManager::Instance()) hide(*marks->object());
    if (auto boss = world().find<UIKillBoss>()) hide(*boss->object());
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
