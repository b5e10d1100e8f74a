/*
 * Shows what happens to the player: a flash and a direction when hit, a darkened screen at low
 * health, and icons that count down ailments and pickups. Messages start everything, and they are
 * followed only while the component is active. The flash is advanced by onFrame, while pictures
 * and ailment icons run as routines of this component, which a death stops. Pickup icons run on
 * the shared runner instead and so outlast it.
 */
#include "battle/hud/UIDamageEffect.h"
#include "battle/gauges/UIItemLoading.h"
#include "battle/hud/Panel.h"
#include "framework/messaging/Join.h"

namespace game {

REGISTER_COMPONENT(UIDamageEffect);

void UIDamageEffect::onActivated() {
    SocketO_PlayerBeShot->Register({this, &UIDamageEffect::OnPlayerBeShot});
    SocketO_LocalPlayerDead->Register({this, &UIDamageEffect::OnLocalPlayerDead});
    SocketO_HealthVal->Register({this, &UIDamageEffect::OnHealthLow});
    SocketO_GetSourceByType->Register({this, &UIDamageEffect::GetSourceByType});
    SocketO_TakePoison->Register([this](int, int, float seconds) { Suffer(Poisoned, seconds); });
    // A kind of exactly 0 is the slowing ailment, and any other value is the freezing one.
    SocketO_TakeSlow->Register(
        [this](float kind, float seconds) { Suffer(kind == 0 ? Slowed : Frozen, seconds); });
    SocketO_PickupHealthWithTime->Register([this](int, int seconds) { ShowPickup(Health, seconds); });
    SocketO_PickupBodyArmorWithTime->Register([this](int, int seconds) { ShowPickup(BodyArmor, seconds); });
    SocketO_PickupZoomXWithTime->Register([this](int, int seconds) { ShowPickup(Zoom, seconds); });
}

// This list mirrors onActivated. A message registered there and forgotten here would still reach
// the component while it is inactive.
void UIDamageEffect::onDeactivated() {
    UnRegisterAll(SocketO_PlayerBeShot, SocketO_LocalPlayerDead, SocketO_HealthVal, SocketO_GetSourceByType,
                  SocketO_TakePoison, SocketO_TakeSlow, SocketO_PickupHealthWithTime,
                  SocketO_PickupBodyArmorWithTime, SocketO_PickupZoomXWithTime);
}

// ---- hits

void UIDamageEffect::OnPlayerBeShot(Ref<SceneObject> player, Ref<SceneObject> shooter) {
    startRoutine(ShowEffect(0, 0.5f));
    // alpha_ is not reset, so a hit during a flash makes it rise again from where it stands,
    // without a jump.
    isFlash_ = isUp_ = true;
    if (player && shooter)
        Direction->setLocalEulerAngles(
            {0, 0, Bearing(player->forward(), shooter->position() - player->position())});
}

void UIDamageEffect::onFrame() {
    if (!isFlash_) return;
    alpha_ = clamp01(alpha_ + (isUp_ ? 1.f : -1.f) * SpeedFlash * world().frameTime());
    if (alpha_ == 1) isUp_ = false;
    // In the frame in which alpha_ falls to 0 this turns false, and the loop below still runs once
    // to write the 0 and switch the images off. The test for 1 above can be exact because of the
    // clamping.
    isFlash_ = isUp_ || alpha_ > 0;
    for (auto& image : ImageDamageEffects) {
        image->setOpacity(alpha_);
        image->setEnabled(isFlash_);
    }
}

Routine UIDamageEffect::ShowEffect(int index, float seconds) {
    if (effectImages.isEmpty()) co_return;
    effectImages[index]->setEnabled(true);
    myAnimator->setEnabled(true);
    // The qualified name is needed because the parameter seconds hides the function.
    co_await engine::seconds(seconds);
    effectImages[index]->setEnabled(false);
    // The animator is shared by all the pictures, so it stays on until the last of them is off.
    myAnimator->setEnabled(
        std::ranges::any_of(effectImages.span(), [](auto& image) { return image->isEnabled(); }));
}

void UIDamageEffect::OnHealthLow(float fraction) {
    constexpr float Low = 0.25f;
    if (!lowHealthEff || !blackEff) return;
    SetActive(lowHealthEff, fraction <= Low);
    SetActive(blackEff, fraction <= Low);
    lowHealthEff->setOpacity(0.5f);
    // The black grows as health falls: 0.3 at a quarter, (0.25 - 0.05) / 0.4 + 0.3 = 0.8 at a
    // twentieth, and 0.925 at none.
    blackEff->setOpacity((Low - clamp01(fraction)) / 0.4f + 0.3f);
}

void UIDamageEffect::OnLocalPlayerDead(bool) {
    // The stopped routines can no longer switch off what they showed, so the pictures and the
    // ailment icons are cleared by hand below.
    stopRoutines();
    myAnimator->setEnabled(false);
    for (auto& image : effectImages) image->setEnabled(false);
    for (auto& icon : uiTakeSkillInfos) icon->Disable();
}

// ---- icons that count down

Ref<Sprite> UIDamageEffect::GetSourceByType(EffectSkillType type, float value) {
    if (type == EffectSkillType::Poison) return skillSources[Poison];
    return type == EffectSkillType::Slow ? skillSources[value == 0 ? Slow : SlowOther] : nullptr;
}

void UIDamageEffect::Suffer(Ailment ailment, float seconds) {
    constexpr int Kinds = 3;
    startRoutine(ShowEffect(ailment.picture, seconds));
    bool isSecondDose = uiTakeSkillInfos[ailment.icon]->IsShowing();
    // The list holds a second set of icons, Kinds places after the first. If icon 1 is still
    // counting, a new dose counts on icon 4, and the two run side by side.
    auto icon = uiTakeSkillInfos[isSecondDose ? ailment.icon + Kinds : ailment.icon];
    icon->object()->setAsFirstSibling();
    startRoutine(icon->CoolingDown(seconds, nullptr, ""));
}

void UIDamageEffect::ShowPickup(Icon kind, int seconds) {
    auto icon = skillSources[kind];
    auto slots = uiGetSkillInfos.span();
    // A slot already showing this picture is used again, so a repeated pickup restarts its
    // countdown and takes no second slot. Otherwise the first free slot is taken, and with none
    // free the pickup gets no icon.
    auto slot = std::ranges::find_if(slots, [&](auto& s) { return s->IsShowing() && s->EqualSource(icon); });
    if (slot == slots.end()) slot = std::ranges::find_if(slots, [](auto& s) { return !s->IsShowing(); });
    if (slot == slots.end()) return;
    (*slot)->SetSource(icon);
    // A death does not end it.
    SharedRunner().stopRoutine(pickups_[kind]);
    // The handle is kept for each kind so that the next pickup of that kind can stop this
    // countdown; otherwise two would run on the same slot.
    pickups_[kind] = SharedRunner().startRoutine((*slot)->CoolingDown(float(seconds), nullptr, ""));
}

}
