/*
 * Runs the skill panel: it keeps charges for each kind of skill, lets the player arm one, and
 * answers the shooter's questions from the armed skill. OnWeaponSkillConfig has to come first,
 * since it fills skillAmounts_ and ties the toggles to SkillActive; a kind without an entry there
 * ignores added charges. SkillActive sets armed_, Armed reads it and spends a charge, and
 * CheckActive brings the new number back to the button. Thermal kinds run beside this: they switch
 * the sight, and their charges are set from the remaining time instead of being spent.
 */
#include "battle/hud/weapon/UISkill.h"
#include "engine/Log.h"
#include "services/SoundManager.h"
#include "state/ExtendedPlayerData.h"
#include "state/queries/Weapons.h"

namespace game {

REGISTER_COMPONENT(UISkillButton);
REGISTER_COMPONENT(UISkill);

// ---- one kind

void UISkillButton::ShowCharges(int charges) {
    bool has = charges > 0;
    toggle->setInteractable(has);
    if (canvasGroup) {
        canvasGroup->setCatchesPointer(has);
        canvasGroup->setOpacity(has ? 1 : 0.1f);
    }
    if (subObject) subObject->setActive(has);
    if (!has) toggle->setOn(false);
    countTxt->setText(std::to_string(charges));
    if (!has) ShowProgress(0, 0);
    // Set again after ShowProgress, which picks a picture from progress alone and knows nothing of
    // charges or of the toggle.
    symbolImage->setPicture(!has ? NoActive : toggle->isOn() ? Use : Active);
}

// With 3 of 5 medals the label reads "3/5"; 0 or less empties it. A negative amount also shows the
// Active picture and restarts the animation, while a hidden symbol ignores the call.
void UISkillButton::ShowProgress(int amount, int max) {
    if (!symbolImage->object()->isSelfActive()) return;
    symbolAmount->setText(amount > 0 ? std::to_string(amount) + "/" + std::to_string(max) : "");
    symbolImage->setPicture(amount < 0 ? Active : NoActive);
    if (amount < 0 && symbolAnimator) symbolAnimator->restart();
}

void UISkillButton::ShowArmed(bool on) {
    symbolImage->setPicture(toggle->isOn() ? Use : Active);
    // The toggle's own image gives way to activeImage, so that only one of the two is drawn.
    if (auto own = toggle->object()->get<Image>()) own->setEnabled(!on);
    activeImage->setEnabled(on);
}

void UISkillButton::ShowSymbol(bool shown) {
    symbolImage->object()->setActive(shown);
    symbol->setActive(shown);
}

// ---- setting up

void UISkill::onCreated() {
    firePicture_ = sourceImage->picture();
    SocketO_WeaponSkillConfig->Register({this, &Self::OnWeaponSkillConfig});
    SocketO_MedalAdd->Register({this, &Self::OnMedalAdd});
    SocketO_SkillAdd->Register({this, &Self::OnSkillAdd});
    SocketO_GetDamageScale->Register({this, &Self::GetDamageScale});
    SocketO_GetSkillSlow->Register({this, &Self::GetSkillSlow});
    SocketO_GetSkillPoison->Register({this, &Self::GetSkillPoison});
    SocketO_GetSkillExplosion->Register({this, &Self::GetSkillExplosion});
    SocketO_HaveSkillExplosion->Register({this, &Self::IsSkillExplosion});
    SocketO_UpdateThermal->Register({this, &Self::OnUpdateThermal});
    SocketO_ChangeWeaponClicked->Register({this, &Self::ChangeWeaponClicked});
    // The weapon id can be dropped because DelayChangeWeapon reads the current weapon itself.
    SocketO_ChangeWeapon->Register([this](int) { ChangeWeaponClicked(); });
    SocketO_PickupAmmo->Register([this](int) { ShowBonus(AmmoBonus, true); });
    SocketO_WeaponReload->Register([this] { ShowBonus(AmmoBonus, false); });
    SocketO_PickupZoomXWithTime->Register([this](int, int) { ShowBonus(ZoomBonus, true); });
    SocketO_ZoomXClose->Register([this] { ShowBonus(ZoomBonus, false); });
    SocketO_PickupHeadArmorWithTime->Register([this](int, int) { ShowBonus(HeadArmor, true); });
    SocketO_PickupBodyArmorWithTime->Register([this](int, int) { ShowBonus(BodyArmor, true); });
    SocketO_ResetArmor->Register({this, &Self::OnResetArmor});
    SocketO_LocalPlayerDead->Register({this, &Self::OnLocalPlayerDead});
}

void UISkill::OnWeaponSkillConfig(Ref<WeaponSkillConfig> set) {
    // A null set keeps the earlier one, but Arrange still runs and starts its charges anew.
    if (set) set_ = set;
    if (guarded("the skill panel", [this] { Arrange(); })) return;
    fireObj->setActive(true);
    object()->setActive(false);
}

void UISkill::Arrange() {
    using enum SkillType;
    if (set_ && set_->SkillConfigs) {
        skillAmounts_.clear();
        for (auto& skill : set_->SkillConfigs) {
            skillAmounts_.set(skill.key, make<SkillAmount>());
            CheckActive(skill.key);
        }
    }
    // Kinds count from 1 and buttons from 0, so button 0 belongs to kind 1, the reverse of
    // ButtonOf. Only buttons that are really moved advance the position counter, so kinds left out
    // of the set leave no gap in the row.
    for (int i = 0, moved = 0; i < buttons.size(); ++i) {
        auto kind = SkillType(i + 1);
        auto& button = ButtonOf(kind);
        button.ShowSymbol(skillAmounts_.has(kind));
        // Cleared before adding, and for absent kinds too; otherwise a second configuration would
        // call SkillActive twice for one click.
        button.toggle->onChange.removeAll();
        if (!skillAmounts_.has(kind)) continue;
        button.toggle->onChange.add([this, kind](bool on) { SkillActive(kind, on); });
        if (kind == Eye || kind == Bird || kind == Heart || kind == Top3 || kind == Wall) continue;
        button.toggle->object()->setParent(skillPositions[moved++].get(), SceneObject::Keep::Local);
        button.toggle->object()->setLocalPosition(Vec3(0));
    }
}

bool UISkill::IsAmong(Kinds kinds, SkillType kind) const {
    return set_ && (*set_).*kinds && ((*set_).*kinds).contains(kind);
}

// ---- charges

void UISkill::CheckActive(SkillType kind) {
    if (skillAmounts_.has(kind)) ButtonOf(kind).ShowCharges(skillAmounts_[kind]->Amount);
}

void UISkill::OnMedalAdd(SkillType kind, int amount, int max) {
    // Kind 0 has no button; ButtonOf would index -1 for it.
    if (int(kind) != 0) ButtonOf(kind).ShowProgress(amount, max);
}

void UISkill::OnSkillAdd(SkillType kind, int amount, int index) {
    auto charges = skillAmounts_.get(kind);
    if (!charges) return;
    // Thermal charges are seconds, which OnUpdateThermal overwrites, so nothing is added to them
    // here.
    if (!IsAmong(&WeaponSkillConfig::ThermalSkills, kind)) charges->Amount += amount;
    // The tier never falls: a later grant of a lower index adds charges but keeps the higher tier.
    charges->Index = std::max(charges->Index, index);
    CheckActive(kind);
    OnMedalAdd(kind, -1, 0);
}

// A thermal skill is never the armed one: its button only switches the sight.
void UISkill::SkillActive(SkillType kind, bool isActive) {
    bool isThermal = IsAmong(&WeaponSkillConfig::ThermalSkills, kind), wasArmed = armed_ == kind;
    if (isThermal) SocketO_ThermalClicked->Publish(isActive);
    ButtonOf(kind).ShowArmed(isActive);
    // Compared with the state before this call, so that arming the same explosion skill again does
    // not publish a second weapon change.
    if (isActive && !wasArmed && IsAmong(&WeaponSkillConfig::ExplosionSkills, kind))
        SocketO_SetWeaponClicked->Publish();
    if (!isThermal) {
        armed_ = isActive ? std::optional(kind) : std::nullopt;
        // The fire button takes the armed skill's picture, else the one that SocketI_GetFireSource
        // answers with, else the one remembered in onCreated.
        auto plain = isActive ? nullptr : SocketI_GetFireSource->Call();
        ShowOnFireButton(isActive ? ButtonOf(kind).activeImage->picture() : plain ? plain : firePicture_);
    }
    if (isActive != wasArmed && Clip) SoundManager::PlaySound(Clip, 1);
}

void UISkill::ShowOnFireButton(Ref<Sprite> picture) {
    sourceImage->setPicture(picture);
    for (int i = 0; sourceFireImage && i < sourceFireImage.size(); ++i)
        sourceFireImage[i]->setPicture(picture);
}

// ---- the shooter's questions

// What the first effect of the armed skill that has it says; the highest tier reached counts.
template <class T> T UISkill::Armed(T game::SkillEffect::* what, Kinds among, bool spends) {
    auto charges = armed_ ? skillAmounts_.get(*armed_) : nullptr;
    // Nothing armed, no charge left, or a kind outside the wanted group all give the empty value,
    // 0 or null, and cost nothing.
    if (!charges || charges->Amount < 1 || (among && !IsAmong(among, *armed_))) return {};
    auto tiers = set_->SkillConfigs.get(*armed_);
    // A tier index past the end of the list counts as no effect, so the charge is kept.
    auto tier = tiers && charges->Index < tiers.size() ? tiers[charges->Index] : nullptr;
    if (!tier || !tier->SkillEffects) return {};
    for (auto& effect : tier->SkillEffects) {
        T value = (*effect).*what;
        if (!value) continue;
        if (spends) {
            // The value has been read already, and the method returns right after: with the last
            // charge CheckActive switches the toggle off, which can end the arming.
            --charges->Amount;
            CheckActive(*armed_);
        }
        return value;
    }
    return {};
}

float UISkill::GetDamageScale() {
    // No group is asked for, so any armed kind whose effect has a scale other than 0 pays a
    // charge. Otherwise the answer is the neutral factor 1.
    float scale = Armed(&game::SkillEffect::DamageScale, nullptr, true);
    return scale != 0 ? scale : 1;
}

Ref<SkillSlow> UISkill::GetSkillSlow() {
    return Armed(&game::SkillEffect::SkillSlow, &WeaponSkillConfig::SlowSkills, true);
}

Ref<SkillPoison> UISkill::GetSkillPoison() {
    return Armed(&game::SkillEffect::SkillPoison, &WeaponSkillConfig::PoisonSkills, true);
}

float UISkill::GetSkillExplosion() {
    auto explosion = Armed(&game::SkillEffect::SkillExplosion, &WeaponSkillConfig::ExplosionSkills, true);
    return explosion ? explosion->Scale : 1;
}

bool UISkill::IsSkillExplosion() {
    return bool(Armed(&game::SkillEffect::SkillExplosion, &WeaponSkillConfig::ExplosionSkills, false));
}

// ---- thermal sight: its charges are seconds

void UISkill::OnUpdateThermal(float time) {
    for (auto& [kind, charges] : skillAmounts_) {
        if (!IsAmong(&WeaponSkillConfig::ThermalSkills, kind)) continue;
        // With 7.8 s left the count shows 7. With 0.5 s left it shows 0 but the button still
        // works, since the test below looks at the time and not at the whole seconds; only at 0
        // does CheckActive shut it.
        charges->Amount = std::max(int(time), 0);
        if (time > 0)
            ButtonOf(kind).toggle->setInteractable(true);
        else
            CheckActive(kind);
        ButtonOf(kind).countTxt->setText(std::to_string(charges->Amount));
    }
}

void UISkill::DisableThermal() {
    for (auto& skill : skillAmounts_)
        if (IsAmong(&WeaponSkillConfig::ThermalSkills, skill.key)) ButtonOf(skill.key).toggle->setOn(false);
}

void UISkill::DisableExplosion() {
    if (armed_ && IsAmong(&WeaponSkillConfig::ExplosionSkills, *armed_))
        ButtonOf(*armed_).toggle->setOn(false);
}

// ---- the player

Routine UISkill::DelayChangeWeapon() {
    co_await seconds(0.1f);
    auto weapon = player().GetWeaponData();
    if (!weapon) co_return;
    bool isRifle = ConfigDataHelper::IsSniperPrimaryWeapon(weapon->WeaponId);
    parentCanvasGroups[0]->setCatchesPointer(isRifle);
    // The bool becomes an opacity of 1 or 0, so the whole panel is visible with a sniper primary
    // weapon only.
    for (auto& group : parentCanvasGroups) group->setOpacity(isRifle);
    // Applying the toggle's state again puts the right picture back on the fire button.
    if (isRifle && armed_) SkillActive(*armed_, ButtonOf(*armed_).toggle->isOn());
    isRifle ? DisableExplosion() : DisableThermal();
    // bonuses_ remembers what was picked up while the signs are hidden, so they return with the
    // rifle. The armor signs are left alone, as they do not depend on the weapon.
    for (Bonus bonus : {AmmoBonus, ZoomBonus}) SkillEffect[bonus]->setActive(isRifle && bonuses_[bonus]);
}

void UISkill::ShowBonus(Bonus bonus, bool shown) { SkillEffect[bonus]->setActive(bonuses_[bonus] = shown); }

void UISkill::OnResetArmor() {
    OnMedalAdd(SkillType::Wall, 0, 0);
    ShowBonus(HeadArmor, false);
    ShowBonus(BodyArmor, false);
}

void UISkill::OnLocalPlayerDead(bool isDead) {
    if (isDead) ButtonOf(SkillType::Top3).toggle->setOn(false);
}

}
