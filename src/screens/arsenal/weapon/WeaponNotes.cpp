/*
 * Fills the explanatory texts about weapons. The helper picks a title and a description by the
 * weapon's class whenever a weapon is published. C_SkillInfo writes its lines on creation, from a
 * fixed table that joins phrases with numbers out of the PVP and PVE configurations. ShowItem
 * later changes only visibility and opacity, so the skill texts do not depend on the weapon.
 */
#include "screens/arsenal/weapon/WeaponNotes.h"
#include "config/model/Skills.h"
#include "config/model/Weapons.h"
#include "config/rules/Find.h"
#include "state/queries/Weapons.h"
#include "text/ArsenalTexts.h"
#include "text/BattleTexts.h"
#include "text/Format.h"
#include "text/ScreenTexts.h"

namespace game {

REGISTER_COMPONENT(C_LArsenalAccessoryHelper);
REGISTER_COMPONENT(C_SkillInfo);

void C_LArsenalAccessoryHelper::SocketLink() {
    SocketO->SetWeapon->Register(nullptr, {this, &C_LArsenalAccessoryHelper::SetWeapon});
}

void C_LArsenalAccessoryHelper::SetWeapon(Ref<Weapon> weapon) {
    using namespace ConfigDataHelper;
    auto show = [this](Phrase title, Phrase description) {
        if (rocketOrGrenadeText) rocketOrGrenadeText->setText(title());
        if (rocketOrGrenadeDescriptionText) rocketOrGrenadeDescriptionText->setText(description());
    };
    // With no weapon, or with one of none of the three classes below, the labels keep what they
    // showed before.
    if (!weapon) return;
    if (IsSniperSecondaryWeapon(weapon->Id))
        show(UITextContent::GrenadeUpgrade, UITextContent::GrenadeUpgradeDescription);
    else if (IsSniperTertiaryWeapon(weapon->Id))
        show(UITextContent::RocketUpgrade, UITextContent::RocketUpgradeDescription);
    else if (IsSniperPrimaryWeapon(weapon->Id))
        show(WeaponAttribute::AMMOUPGRADE, UITextContent::RocketUpgradeDescription);
}

// ---- skills

namespace {

// A row of the table below. The function numbers returns three values for any skill; those that a
// row does not give are 0, because missing initializers of the array are zeroed.
struct SkillLine {
    Phrase name, description;
    const char* earnedBy;  // null: by the medals of its first requirement
    std::array<float, 3> (*numbers)(const WeaponSkillRequire& need, const SkillEffect& effect);
};

#define NUMBERS(...)                                                                                         \
    []([[maybe_unused]] const WeaponSkillRequire& need, const SkillEffect& effect) {                         \
        return std::array<float, 3>{__VA_ARGS__};                                                            \
    }
using namespace InGameContent;
// The order is that of SkillType, counted from 1: row 0 stands for SkillType 1, so a row put in
// the middle shifts all after it. In SkillTop2 the share is turned into what is lost: a Down of
// 0.7 is told as (1 - 0.7) * 100 = 30.
const SkillLine skillLines[] = {
    {SkillHeadShot, SkillHeadShotDes, nullptr, NUMBERS(effect.DamageScale)},
    {SkillEyeShot, SkillEyeShotDes, nullptr, NUMBERS(effect.ReloadTime, float(effect.Time))},
    {SkillBirdShot, SkillBirdShotDes, nullptr, NUMBERS(float(effect.AmmoBonus))},
    {SkillHeartShot, SkillHeartShotDes, nullptr, NUMBERS(float(effect.HealthBonus), float(effect.Time))},
    {SkillRevenger, SkillRevengerDes, nullptr,
     NUMBERS(effect.SkillExplosion->Scale, float(effect.SkillExplosion->Ammo))},
    {SkillKill, SkillKillDes, "Multi kill ",
     NUMBERS(float(effect.SkillPoison->Health), effect.SkillPoison->Time)},
    {SkillTop1, SkillTop1Des, "Top 1 killed", NUMBERS(float(need.Amount), effect.SkillSlow->Time)},
    {SkillTop2, SkillTop2Des, "Top 2 killed",
     NUMBERS(float(need.Amount), (1 - effect.SkillSlow->Down) * 100, effect.SkillSlow->Time)},
    {SkillTop3, SkillTop3Des, "Top 3 killed", NUMBERS(float(need.Amount), float(effect.Time))},
    {SkillHit3, SkillHit3Des, nullptr, NUMBERS(effect.DamageScale)},
    {SkillWall, SkillWallDes, "Wallshot kill", NUMBERS(float(effect.Time))}};
#undef NUMBERS

// How many, and of what.
std::pair<Text, Text> termsOf(const SkillLine& line, SkillType skill, const WeaponSkillConfig& config) {
    if (line.earnedBy) return {line.earnedBy, ""};
    auto medals = config.SkillConfigs.get(skill)[0]->Requires.entry(0);
    // Revenger is named by its own medal, whatever key its requirement holds; the amount still
    // comes from the requirement.
    MedalType medal = skill == SkillType::Revenger ? MedalType::Revenger : medals.key;
    return {ToText(medals.value), Text(namesOf(medal)->nameOf(int(medal)))};
}

}

void C_SkillInfo::Init() {
    for (int i = 0; i < std::min(count(skillNameTxt), int(std::size(skillLines))); ++i) {
        auto& line = skillLines[i];
        auto skill = SkillType(i + 1);
        // A gap in the configuration costs only its own line.
        skillNameTxt[i]->setText(orElse(Text(""), [&] {
            auto [pvp, pvpMedal] = termsOf(line, skill, *ConfigDataHelper::GetPVPWeaponSkillConfig());
            auto [pve, pveMedal] = termsOf(line, skill, *ConfigDataHelper::GetPVEWeaponSkillConfig());
            return Format(SkillNameFormat(), line.name(), pvp, pvpMedal, pve, pveMedal);
        }));
        // The name tells the terms of both modes, but the numbers here come from the first PVP
        // entry alone. The index is bounded by skillNameTxt, so skillDesTxt must not be shorter.
        skillDesTxt[i]->setText(orElse(Text(""), [&] {
            auto need = ConfigDataHelper::GetPVPWeaponSkillConfig()->SkillConfigs.get(skill)[0];
            auto [a, b, c] = line.numbers(*need, *need->SkillEffects[0]);
            return Format(line.description(), a, b, c);
        }));
    }
}

void C_SkillInfo::ShowItem(const Ref<Weapon>& weapon) {
    bool hasAny = weapon && count(weapon->SkillTypes) > 0;
    object()->setActive(hasAny && !ConfigDataHelper::IsDunecrestWeapon(weapon->Id));  // turrets earn none
    // Without a weapon or skills, all groups fade to 0.3. The test of hasAny comes first because
    // it also covers a null weapon.
    for (int i = 0; i < count(skillTypes); ++i)
        if (skillTypes[i])
            skillTypes[i]->setOpacity(hasAny && weapon->SkillTypes.contains(SkillType(i + 1)) ? 1 : 0.3f);
}

}
