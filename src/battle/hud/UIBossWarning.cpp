/*
 * Announces a boss when it spawns, then follows its health on a bar. OnBossSpawn picks out bosses
 * and starts Announce, which shows the icon for about six seconds before the bar. From then on
 * health messages move the bar, until death or another boss takes it down.
 */
#include "battle/hud/UIBossWarning.h"
#include "assets/AssetsManager.h"
#include "battle/gauges/HPSliderController.h"
#include "battle/hud/Panel.h"
#include "battle/score/UIKillmarkManager.h"
#include "battle/session/BotNetwork.h"
#include "config/model/EnemyStats.h"

namespace game {

REGISTER_COMPONENT(UIBossWarning);

void UIBossWarning::onCreated() { SocketO_BossSpawn->Register({this, &UIBossWarning::OnBossSpawn}); }

void UIBossWarning::OnBossSpawn(Ref<SceneObject> unit) {
    auto boss = unit ? unit->get<BotNetwork>() : nullptr;
    auto stats = boss ? boss->Stats() : nullptr;
    if (!isRunning() || !stats || !(stats->IsBoss || stats->IsSpecialBoss)) return;
    // Must come before boss_ is replaced, since ShowBar takes the listener off the boss stored
    // there.
    if (BossHealthBarObj->isSelfActive()) ShowBar(false);
    // Ends an announcement still under way; its icon, if left on, is handled by the new one.
    stopRoutines();
    boss_ = boss;
    startRoutine(Announce());
}

Routine UIBossWarning::Announce() {
    BossWarningIconObj->setActive(true);
    co_await seconds(0.15f);  // its health is set by then
    // At least 1, because the bar divides by it.
    if (boss_) maxHealth_ = float(std::max(boss_->Health, 1));
    co_await seconds(5.8f);
    BossWarningIconObj->setActive(false);
    // The boss may have died or vanished during the warning.
    if (!IsShown(boss_) || boss_->Dead || boss_->Health < 1) co_return;
    ShowBar(true);
    BossIconImg->setPicture(AssetsManager::Instance()->GetSpriteIconBotById(boss_->Stats()->IconType));
    BossNameTxt->setText(Translated(boss_->Stats()->BotName));
    HPSliderController->resetSlider(float(boss_->Health) / maxHealth_);
}

// The bar takes the place of the kill marks.
void UIBossWarning::ShowBar(bool shown) {
    BossHealthBarObj->setActive(shown);
    if (auto marks = UIKillmarkManager::Instance()) marks->ShowAlpha(shown ? 0 : 1);
    if (!boss_) return;
    // Built anew on each call, so removal relies on matching the same object and method.
    Action<void(int)> listener{this, &UIBossWarning::OnHealthChanged};
    shown ? boss_->SocketO_HealthChanged->AddListener(listener)
          : boss_->SocketO_HealthChanged->RemoveListener(listener);
}

void UIBossWarning::OnHealthChanged(int health) {
    if (health < 1) ShowBar(false);
    HPSliderController->SetSliderValue(float(health) / maxHealth_);
}

}
