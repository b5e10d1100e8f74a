/*
 * Shows single panels on the screen and checks the crosshair, the magazine line and the weapon
 * button. The tests call a panel's messages and handlers themselves, with no player or inventory
 * behind them, let frames run and read sizes, colours and texts. The crosshair takes its numbers
 * from the gun's record, so these are set before the weapon change that makes it look there.
 */
#include "battle/hud/weapon/UIDynamicCrosshair.h"
#include "battle/hud/weapon/UIManagerWeapon.h"
#include "battle/hud/weapon/UIReloaderLine.h"
#include "tests/battle/weapon/RangeTest.h"

namespace game {

class PanelTest : public RangeTest {
protected:
    template <class T> Ref<T> show() {
        auto panel =
            instantiate(resources().load<SceneObject>(T::refName()), screen.get())->template get<T>();
        pass(step);
        return panel;
    }
    static float sizeOf(const Ref<UIDynamicCrosshair>& cross) {
        return Rectangle::of(*cross->CurrentCrosshair)->size().x;
    }
};

TEST_F(PanelTest, TheCrosshairOpensWhileTheViewTurnsAndClosesAtRest) {
    auto& numbers = *record(Gun)->DynamicCrosshair;
    numbers.MinSpread = 40, numbers.MaxSpread = 120, numbers.SpreadPerSecond = 100,
    numbers.DecreaseSpeed = 50;
    auto cross = show<UIDynamicCrosshair>();
    cross->SocketO_ChangeWeapon->Call(Gun);
    pass(step);
    axes().setAxis("Touch X", 1);
    pass(0.5);
    EXPECT_NEAR(sizeOf(cross), 90, 0.1f);
    axes().setAxis("Touch X", 0);
    // Half a second at 100 opened it from 40 to 90. Closing at 50 takes one second, and it stops
    // exactly at MinSpread.
    pass(1.1);
    EXPECT_EQ(sizeOf(cross), 40);
}

TEST_F(PanelTest, ARiflesCrosshairCountsQuickShotsOnce) {
    auto& numbers = *record(Gun)->DynamicCrosshair;
    numbers.MinSpread = 45, numbers.SpreadPerSecond = 150, numbers.TimeRecoil = 0.1f;
    numbers.CrosshairType = CrosshairType::Rifle;
    auto cross = show<UIDynamicCrosshair>();
    cross->SocketO_ChangeWeapon->Call(Gun);
    pass(1);
    cross->SocketO_Fire->Call();
    // Within the 0.1 seconds of TimeRecoil the second shot adds nothing: 45 + 150 is 195, not 345.
    cross->SocketO_Fire->Call();
    pass(step);
    EXPECT_EQ(sizeOf(cross), 195);
}

TEST_F(PanelTest, TheRecordChoosesTheCrosshair) {
    auto cross = show<UIDynamicCrosshair>();
    struct {
        const char* name;
        bool dynamic, fixed;
    } cases[] = {{"Crosshair_Rocket", true, false}, {"None", false, false}, {"", false, true}};
    for (auto& c : cases) {
        record(Gun)->DynamicCrosshair->Crosshair = c.name;
        // The weapon stays the same, so the record has to be read again even without a new id.
        cross->SocketO_ChangeWeapon->Call(Gun);
        EXPECT_EQ(bool(cross->CurrentCrosshair), c.dynamic) << c.name;
        EXPECT_EQ(cross->staticCrosshair->isActive(), c.fixed) << c.name;
    }
}

TEST_F(PanelTest, TheMagazineLineRefillsWhileTheCrosshairIsHidden) {
    own(Gun);
    auto cross = show<UIDynamicCrosshair>();
    cross->SocketO_ChangeWeapon->Call(Gun);
    auto line = show<UIReloaderLine>();
    line->UpdateAmmo(Gun, 40, 0, false);
    line->OnMachineGunReload(2);  // nothing to refill
    EXPECT_TRUE(cross->CurrentCrosshair->isActive());
    line->UpdateAmmo(Gun, 10, 0, false);
    // The rockets must not be taken for rounds of the gun, whose line stays red.
    line->UpdateAmmo(Launcher, 40, 0, false);
    EXPECT_EQ(line->reloadLineImg->color(), line->red);

    line->OnMachineGunReload(2);
    pass(1);
    // The magazine is full before the reload is over, and the line must not jump: from 10 of 40,
    // or 0.25, it is half way to 1, which is 0.625.
    line->UpdateAmmo(Gun, 40, 0, false);
    EXPECT_NEAR(line->reloadLineImg->fill(), 0.625f, 0.01f);
    EXPECT_FALSE(cross->CurrentCrosshair->isActive());
    pass(1.1);
    EXPECT_EQ(line->reloadLineImg->color(), line->green);
    EXPECT_TRUE(cross->CurrentCrosshair->isActive());
}

TEST_F(PanelTest, TheWeaponPanelShowsRocketsOnly) {
    own(Gun);
    own(Launcher);
    auto panel = show<UIManagerWeapon>();
    auto& button = *panel->UICurrentWeapon;
    panel->SocketO_UpdateAmmo->Call(Launcher, 1, 4, false);
    // Comes last, yet the rocket count must stay on the button.
    panel->SocketO_UpdateAmmo->Call(Gun, 80, 800, false);
    EXPECT_EQ(button.ammoTxt->text(), "1/4");
    EXPECT_TRUE(button.iconImg->picture());
    panel->SocketO_UpdateAmmo->Call(Launcher, 0, 0, false);
    EXPECT_EQ(button.ammoTxt->color(), button.colors[1]);
}

TEST_F(PanelTest, ATapAsksForTheNextWeaponAndALongPressOpensTheList) {
    own(Launcher);
    own(39);
    auto panel = show<UIManagerWeapon>();
    panel->HandleWeaponAmmoChange(39, 4, 0, false);
    panel->HandleClickSwitchWeapon();
    auto button = Ref(panel->UICurrentWeapon->object());
    // The click below has to land on this image, so it must catch the pointer.
    button->get<Image>()->setCatchesPointer(true);
    auto next = hear(panel->SocketO_ChangeWeaponClicked);
    auto chosen = hear(panel->SocketO_ChangeWeapon);
    click(button);
    EXPECT_EQ(next->size(), 1u);

    press(middleOf(button));
    pass(1.2);
    // After a long press the release must not count as a tap, so next still holds one message at
    // the end.
    release(middleOf(button));
    click(Ref(panel->UIWeapons[0]->object()));  // without rockets
    EXPECT_TRUE(panel->contentObj->isActive());
    click(Ref(panel->UIWeapons[1]->object()));
    EXPECT_EQ(*chosen, Lines{"39"});
    EXPECT_EQ(next->size(), 1u);
    EXPECT_FALSE(panel->contentObj->isActive());
}

}
