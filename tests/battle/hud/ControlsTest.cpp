/*
 * Here keys, focus and saved settings go in, and the battle's controls are checked for what they
 * make of them. Keys reach named buttons through the axes, so a test presses a key, waits a moment
 * and asks the axes or the panel. Changes of settings go through Config, whose setters or change
 * event tell the controls. Pausing cuts across all this, as it stops time, frees the pointer and
 * blocks the keys.
 */
#include "HudTest.h"
#include "config/model/Weapons.h"
#include "engine/files/Preferences.h"
#include "engine/input/Axes.h"
#include "engine/ui/PlayControls.h"
#include "engine/ui/Slider.h"
#include "state/queries/Weapons.h"

namespace game {

TEST_F(HudTest, KeysHoldTheirControlsOnlyWhileThePlayerIsAtTheGun) {
    begin();
    const std::pair<Key, const char*> held[] = {
        {Key::MouseLeft, "Fire"}, {Key::Space, "Fire2"}, {Key::C, "CycleWeapons"}};
    // The same keys are tried in play and with the settings open, where none of them may hold its
    // button. The short waits let a frame carry the key to the axes.
    for (bool paused : {false, true}) {
        hud->UIControl->ActiveSetting(paused);
        for (auto [key, button] : held) {
            Input::get().keyDown(key);
            pass(0.15);
            EXPECT_EQ(axes().isHeld(button), !paused) << button;
            Input::get().keyUp(key);
            pass(0.15);
            EXPECT_FALSE(axes().isHeld(button)) << button;
        }
    }
}

TEST_F(HudTest, EscapePausesAndFreesThePointerUntilItIsPressedAgain) {
    begin();
    // The button goes down before the pause and comes up during it. If that release were lost, the
    // gun would go on firing after the pause, which the last check rules out.
    Input::get().keyDown(Key::MouseLeft);
    press(Key::Back);
    EXPECT_EQ(world().timeScale(), 0);
    EXPECT_FALSE(Input::get().isMouseCaptured());
    Input::get().keyUp(Key::MouseLeft);
    press(Key::Back);
    EXPECT_EQ(world().timeScale(), 1);
    EXPECT_TRUE(Input::get().isMouseCaptured());
    EXPECT_FALSE(axes().isHeld("Fire"));
}

TEST_F(HudTest, WithoutTheFocusTheLivingPauseAsSoonAsTimePassesButNotTheDead) {
    begin();
    // Focus is lost at the given time scale, and then time runs normally again. At scale 0 the
    // pause may therefore come only in the second wait. A pause that did open is closed with Back,
    // so that the next call starts from a running battle.
    auto pausesWithoutFocus = [&](float timeScale) {
        world().setTimeScale(timeScale);
        Input::get().setFocus(false);
        pass(0.15);
        world().setTimeScale(1);  // a bullet camera has ended
        pass(0.15);
        const bool pauses = hud->UIControl->GetSetting();
        Input::get().setFocus(true);
        if (pauses) press(Key::Back);
        return pauses;
    };
    EXPECT_TRUE(pausesWithoutFocus(1));
    EXPECT_TRUE(pausesWithoutFocus(0));
    die();
    EXPECT_FALSE(pausesWithoutFocus(1));
}

TEST_F(HudTest, TheZoomShowsWhileAimingAndABonusNeverPassesSixteen) {
    begin();
    auto& controls = *hud->UIControl;
    // The zoom is changed in the weapon's configuration, so the controls have to be told of a
    // weapon change to read it.
    ConfigDataHelper::GetWeaponById(Config::PlayerData->GetCurrentWeaponId())->GunAttribute->ZoomX = 8;
    controls.SocketO_ChangeWeaponClicked->Call();
    pass(0.2);
    EXPECT_FALSE(IsShown(controls.aimSetting));
    press(Key::MouseRight);
    ASSERT_TRUE(controls.SocketO_GetAim->Call());
    EXPECT_TRUE(IsShown(controls.aimSetting));

    // The text shows one less than the value set: 12.5 gives 11.5X.
    controls.SocketO_SetAimSetting->Call(12.5f);
    EXPECT_EQ(controls.aimText->text(), "11.5X");
    // 12 more on a zoom of 8 would make 20, which is cut to 16. When the 2 s are over, the
    // weapon's own 8 returns, not the 11.5 set by hand.
    controls.SocketO_PickupZoomXWithTime->Call(12, 2);
    EXPECT_EQ(controls.aimText->text(), "16X");
    pass(2.1);
    EXPECT_EQ(controls.aimText->text(), "8X");
}

TEST_F(HudTest, MovingCancelsABandage) {
    begin();
    auto& controls = *hud->UIControl;
    int used = 0;
    controls.SocketO_UseBandageKit->AddListener([&] { ++used; });
    // Two kits and a wound are needed: without damage there would be nothing to bandage.
    controls.SocketO_UpdateBandageKit->Call(2);
    InfoExtensions::TakeDamage(99, 30, DamageSlot::Body);
    controls.BandageClicked();
    ASSERT_TRUE(controls.ItemLoading->isSelfActive());
    axes().addToAxis("Horizontal", 1);
    pass(10);
    EXPECT_EQ(used, 0);
    // The push along the axis stopped only the first bandage. The second runs to its end, and it
    // is the only one that counts as used.
    controls.BandageClicked();
    pass(10);
    EXPECT_EQ(used, 1);
}

TEST_F(HudTest, ControlsFollowWhatTheEditorSaves) {
    begin();
    auto& controls = *hud->UIControl;
    Vec2 reload = controls.reloadWeapon->anchoredPosition();

    // A saved place is two numbers with a space between them, and a comma may stand for the
    // decimal point, so this is x 300.5 and y 700.
    preferences().setText("zoomPosition", "300,5 700");
    preferences().setText("reloadWeaponPosition", "1 1");
    preferences().setReal("fire3ControlAlpha", 0.5f);
    Config::SetLeftControl(false);
    Config::OnCustomControlChange.run();
    EXPECT_EQ(controls.zooms->anchoredPosition(), Vec2(300.5f, 700));
    // The reload button does not go to the saved 1, 1. It keeps its usual place, mirrored across
    // the 1920 units of the screen.
    EXPECT_EQ(controls.reloadWeapon->anchoredPosition(), Vec2(1920 - reload.x, reload.y));
    EXPECT_EQ(controls.fire3Controls->object()->get<OpacityGroup>()->opacity(), 0.5f);
}

TEST_F(HudTest, FireButtonsGiveWayToSticksAndASecondThumbHasItsOwnOnATouchScreen) {
    for (bool hasThumbs : {false, true}) {
        // This has to be set before begin(), as the battle is set up for the screen it finds.
        hasTouchScreen = hasThumbs;
        begin();
        auto& controls = *hud->UIControl;
        // The setting goes both ways and ends with sticks, so that the second stick can be checked
        // next.
        for (bool sticks : {true, false, true}) {
            Config::SetToggleFixedJoystick(sticks);
            EXPECT_EQ(IsShown(controls.joystickFire), sticks);
            EXPECT_EQ(IsShown(controls.fireControls), !sticks);
        }
        EXPECT_EQ(IsShown(controls.joystickFire2), hasThumbs);
        Config::SetToggleFixedJoystick(false);
        EXPECT_EQ(IsShown(controls.fire2Controls) && IsShown(controls.fire3Controls), hasThumbs);
    }
}

TEST_F(HudTest, TheLookPadMissesWhatIsSetWhileItRests) {
    begin();
    auto& pad = *world().find<LookPad>();
    EXPECT_EQ(pad.friction, 15);
    Config::SetFriction(20);
    EXPECT_EQ(pad.friction, 20);
    pad.object()->setActive(false);
    // A resting pad does not hear of the 5, and waking up does not make it read the setting again,
    // so it keeps 20.
    Config::SetFriction(5);
    pad.object()->setActive(true);
    frame();
    EXPECT_EQ(pad.friction, 20);
}

}
