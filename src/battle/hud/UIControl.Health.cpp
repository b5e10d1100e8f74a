/*
 * Keeps the health label, the health slider and the two armour bars in step with the battle. Each
 * new health value goes through UpdateHealth, which compares it with the last one before storing
 * it, so that a rise can start the healing flash. A timed bonus changes only the maximum, through
 * SetMaxHealth, and then calls UpdateHealth again to redraw. maxDefaultHealth_ keeps the maximum
 * without a bonus, which is where the end of a bonus returns to.
 */
#include "battle/hud/UIControl.h"
#include "battle/gauges/HPSliderController.h"
#include "battle/hud/ItemDisplays.h"
#include "battle/hud/Panel.h"
#include "battle/session/GameClient.h"
#include "battle/session/InfoExtensions.h"
#include "config/model/Armor.h"
#include "state/queries/Armory.h"

namespace game {

void UIControl::ConnectHealth() {
    SocketO_UpdateHealth->Register({this, &UIControl::UpdateHealth});
    SocketO_DefaultHealth->Register([this](int health) {
        currentHealth_ = maxDefaultHealth_ = health;
        SetMaxHealth(health);
    });
    SocketO_DBNO->Register({HPSliderController, &game::HPSliderController::SetSliderColor});
    SocketO_PickupHealthWithTime->Register({this, &UIControl::OnPickupHealthWithTime});
    SocketO_GetMaxHealth->Register([this] { return maxHealth_; });
    SocketO_ConditionUseRepairKit->Register([this] { return currentHealth_ != maxHealth_; });
}

void UIControl::SetMaxHealth(int health) { InfoExtensions::maxHealth = maxHealth_ = health; }

void UIControl::UpdateHealth(int health) {
    if (currentHealth_ < health && effectObj) {
        // The earlier flash is stopped first: its delayed end would otherwise hide the effect in
        // the middle of the new one.
        stopRoutine(healFlash_);
        effectObj->setActive(false);
        if (object()->isActive()) healFlash_ = startRoutine(FlashHealing());
    }
    currentHealth_ = std::min(maxHealth_, health);
    Write(healthText,
          Format("{0}<size=20><color=#c9c2ac>/{1}</color></size>", std::max(health, 0), maxHealth_));
    float ratio = float(health) / float(maxHealth_);
    HPSliderController->SetSliderValue(ratio);
    auto client = GameClient::Instance();
    // The limit itself counts: with a maximum of 100, a health of 20 gives 0.2, and an undying
    // player's kit is published with 30.
    if (ratio <= 0.2f && client && client->IsUndiyngMode(SocketO_GetCurrentRound->Call()))
        SocketO_GameKitStart->Publish(int(float(maxHealth_) * 0.3f));
    SocketO_HealthVal->Publish(ratio);
}

Routine UIControl::FlashHealing() {
    effectObj->setActive(true);
    co_await seconds(timeEffect);
    effectObj->setActive(false);
}

void UIControl::OnPickupHealthWithTime(int bonus, int seconds) {
    if (!object()->isActive()) return;
    // Without this, the end of an earlier bonus would cut the new one short. The bonus is added to
    // the default maximum, so two pickups of 50 on 100 give 150, not 200. With zero seconds no end
    // is scheduled.
    cancelCall({this, &UIControl::EndHealthBonus});
    SetMaxHealth(maxDefaultHealth_ + bonus);
    UpdateHealth(currentHealth_);
    if (seconds > 0) callLater({this, &UIControl::EndHealthBonus}, float(seconds));
}

void UIControl::EndHealthBonus() {
    SetMaxHealth(maxDefaultHealth_);
    UpdateHealth(currentHealth_);
    SocketO_MedalAdd->Publish(SkillType::Heart, 0, 0);
}

void UIControl::OnReliabilityChanged(List<Ref<ArmorData>> armors) {
    // Both bars start hidden, so a piece that is no longer in the list loses its bar.
    SetActive(HASliderController, false);
    SetActive(BASliderController, false);
    if (!armors) return;
    for (auto& worn : armors) {
        auto armor = ConfigDataHelper::GetArmorById(worn->ArmorId);
        auto upgrade = armor ? armor->ArmorUpgradeInfos[worn->ArmorLevel] : nullptr;
        if (!upgrade) continue;
        bool onHead = ConfigDataHelper::GetHeadArmors().contains(worn->ArmorId);
        if (!onHead && !ConfigDataHelper::GetBodyArmors().contains(worn->ArmorId)) continue;
        auto& bar = onHead ? HASliderController : BASliderController;
        SetActive(bar, true);
        bar->SetSliderValue(float(worn->Reliability), float(upgrade->ArmorAttribute->Reliability));
        bar->SetLevel(float(armor->Level - 1));
    }
}

}
