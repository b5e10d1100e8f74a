/*
 * Shows a warning banner for five seconds, and a button that brings up the boss warning by hand.
 * Messages linked while the component is active either start a coroutine that shows text or store
 * boss text for the button. Closing the banner stamps the time, and ShowBanner drops unforced text
 * for five seconds after that stamp.
 */
#include "battle/hud/UIWarning.h"
#include "battle/hud/Panel.h"
#include "battle/session/BotManager.h"
#include "config/model/EnemyStats.h"
#include "text/BattleTexts.h"

namespace game {

REGISTER_COMPONENT(UIWarning);

static constexpr float Shown = 5, Quiet = 5;  // seconds

void UIWarning::onActivated() {
    links_.Add(SocketO_ShowBossWarning, {this, &UIWarning::OnShowBossWarning});
    links_.Add(SocketO_BossWarning, [this](Text text) { bossWarningCache_ = text; });
    links_.Add(SocketO_Warning, {this, &UIWarning::Warning});
    links_.Add(SocketO_HideWarning, {this, &UIWarning::OnHideWarning});
    links_.Add(SocketO_MissionResult, [this](int result) {
        if (result == 1) OnShowBossWarning(false);
    });
    links_.Add(SocketO_LocalSpawn, [this](Ref<SceneObject>) { startRoutine(ShowWarningAsync()); });
    if (auto bots = BotManager::Instance()) links_.Add(bots->SocketO_BossDie, {this, &UIWarning::OnBossDie});
}

void UIWarning::onCreated() {
    if (ToggleBossWarningBtn)
        ToggleBossWarningBtn->onClick.add({this, &UIWarning::ToggleBossWarningBtnClicked});
}

void UIWarning::onDeactivated() { links_.Undo(); }

void UIWarning::Warning(Text text) { startRoutine(ShowBanner(text, false)); }

void UIWarning::ToggleBossWarningBtnClicked() {
    if (uiWarningObj->isSelfActive()) return OnHideWarning();
    // Until a message brings boss text, a default is stored and reused by later clicks.
    if (bossWarningCache_.isEmpty()) bossWarningCache_ = InGameContent::BossSpawn();
    startRoutine(ShowBanner(bossWarningCache_, true));
}

Routine UIWarning::ShowBanner(Text text, bool forced) {
    // Closed at 20 s, a warning at 24 s is dropped and one at 26 s is shown; the button passes
    // forced and skips this.
    if (!forced && world().time() - timeHideWarning_ <= Quiet) co_return;
    warningText->setText(text);
    uiWarningObj->setActive(true);
    co_await seconds(Shown);
    uiWarningObj->setActive(false);
}

Routine UIWarning::ShowWarningAsync() {
    constexpr Phrase Tip{"sniper_bossprogress_tip", Case::Converted,
                         "KILL ENEMIES TO FILL THE BAR ON TOP RIGHT TO SUMMON THE BOSS"};
    co_await seconds(5);
    co_await ShowBanner(Tip(), false);
}

void UIWarning::OnHideWarning() {
    // This also cancels a spawn tip still waiting, and keeps an old routine from switching off a
    // banner shown later.
    stopRoutines();
    uiWarningObj->setActive(false);
    timeHideWarning_ = world().time();
}

void UIWarning::OnShowBossWarning(bool shown) { SetActive(ToggleBossWarningObj, shown); }

void UIWarning::OnBossDie(Ref<EnemyStats>) { OnHideWarning(); }

}
