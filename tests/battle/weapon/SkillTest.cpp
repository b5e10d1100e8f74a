/*
 * Follows weapon skills from the medals that earn them to the shots that use them up. Medals go
 * into the skill set, which sends its configuration, progress and grants as messages to the panel;
 * taps on the panel's buttons then arm a skill, and the tests ask the panel for its effect as a
 * shot would. The two sides are joined in the fixture's constructor, before the rifle is handed
 * over, because that first weapon change is what tells the panel which skills to show.
 */
#include "battle/hud/weapon/UISkill.h"
#include "battle/weapon/skills/PlayerSkill.h"
#include "engine/ui/OpacityGroup.h"
#include "framework/messaging/Join.h"
#include "tests/battle/weapon/RangeTest.h"

namespace game {

// The skill set and its panel, connected as a battle with rifles would.
class SkillTest : public RangeTest {
protected:
    static constexpr int Rifle = 7;
    Ref<PlayerSkill> skills = w.create("skills")->add<PlayerSkill>();
    Ref<UISkill> panel = instantiate(resources().load<SceneObject>("UISkill"), screen.get())->get<UISkill>();

    SkillTest() {
        using enum SkillType;
        // Has to be in the record before OnWeaponChanged below.
        record(Rifle)->SkillTypes = {Head, Eye, Revenger, Multi, Top3};
        Join(skills->SocketO_WeaponSkillConfig, panel->SocketO_WeaponSkillConfig);
        Join(skills->SocketO_MedalAdd, panel->SocketO_MedalAdd);
        Join(skills->SocketO_SkillAdd, panel->SocketO_SkillAdd);
        skills->OnWeaponChanged(own(Rifle));
    }
    void earn(MedalType medal, int count) {
        while (count--) skills->OnMedalType(medal);
    }
    // Buttons are stored at the skill's number less 1.
    UISkillButton& button(SkillType kind) { return *panel->buttons[int(kind) - 1]; }
    // A frame runs first, so that the click meets the panel as the last messages left it.
    void tap(SkillType kind) {
        frame();
        click(Ref(button(kind).toggle->object()));
    }
};

TEST_F(SkillTest, MedalsEarnChargesThatShotsSpendUntilTheSkillDisarms) {
    earn(MedalType::Headshot, 2);
    tap(SkillType::Head);
    // Two headshots earn no charge yet, so the tap cannot arm the skill.
    EXPECT_FALSE(button(SkillType::Head).toggle->isOn());
    earn(MedalType::Headshot, 1);
    // Asking for the scale spends a charge only while the skill is armed; here it costs nothing,
    // and all three charges are still there after the tap.
    EXPECT_EQ(panel->GetDamageScale(), 1);
    tap(SkillType::Head);
    EXPECT_FALSE(panel->GetSkillPoison());
    // Each call counts as one shot: three at 1.5, then the skill is empty and switches itself off.
    for (float scale : {1.5f, 1.5f, 1.5f, 1.f}) EXPECT_EQ(panel->GetDamageScale(), scale);
    EXPECT_FALSE(button(SkillType::Head).toggle->isOn());
}

TEST_F(SkillTest, TheHighestTierReachedCountsForAllCharges) {
    earn(MedalType::Headshot, 9);
    EXPECT_EQ(button(SkillType::Head).countTxt->text(), "14");
    tap(SkillType::Head);
    // The first charges were earned at the tier of 1.5, yet the first shot already has the scale
    // of the tier reached last.
    EXPECT_EQ(panel->GetDamageScale(), 2);
}

TEST_F(SkillTest, TimedEffectsActAtOnceAndOnlyWithARifle) {
    auto reloads = hear(skills->SocketO_PickupReloadTimeWithTime);
    earn(MedalType::Eyeshot, 1);
    EXPECT_EQ(button(SkillType::Eye).symbolAmount->text(), "1/4");
    skills->OnWeaponChanged(own(Gun));
    // Without the rifle the medal is refused, and the single message below shows that it had no
    // effect.
    EXPECT_FALSE(skills->OnMedalTypeReturn(MedalType::Eyeshot));
    skills->OnWeaponChanged(own(Rifle));
    earn(MedalType::Eyeshot, 1);
    EXPECT_EQ(*reloads, Lines{"0.6 20"});
}

TEST_F(SkillTest, ExplosiveShotsNeedASecondWeapon) {
    auto granted = hear(skills->SocketO_SkillAdd);
    auto instead = hear(skills->SocketO_PickupReloadTimeWithTime);
    for (int weapons : {2, 1}) {
        // The second registration replaces the first answer. The number is captured by value
        // because the lambda outlives its round of the loop.
        skills->SocketI_GetWeapon->Register([weapons] { return weapons; });
        earn(MedalType::Revenger, 1);
    }
    EXPECT_EQ(*granted, (Lines{"5 2 0", "5 1 0"}));
    EXPECT_EQ(instead->size(), 1u);
    auto switches = hear(panel->SocketO_SetWeaponClicked);
    tap(SkillType::Revenger);
    EXPECT_EQ(switches->size(), 1u);
    EXPECT_TRUE(panel->IsSkillExplosion());
    // The grants of 2 and 1 add up.
    EXPECT_EQ(button(SkillType::Revenger).countTxt->text(), "3");
}

TEST_F(SkillTest, ThermalSightLastsForItsSeconds) {
    skills->WeaponSkillConfig->ThermalSkills = {SkillType::Top3};
    auto sight = hear(panel->SocketO_ThermalClicked);
    // The remaining seconds are cut to a whole number, not rounded: 12.7 shows as 12. Reaching 0
    // switches the sight off, which sends the second message.
    panel->OnUpdateThermal(12.7f);
    EXPECT_EQ(button(SkillType::Top3).countTxt->text(), "12");
    button(SkillType::Top3).toggle->setOn(true);
    panel->OnUpdateThermal(0);
    EXPECT_EQ(*sight, (Lines{"1", "0"}));
}

}
