/*
 * Checks what the look area, joystick and look pad tell the game through the axes, and which
 * presses count as clicks once the mouse is free. The fixture copies the axes into `seen` during
 * the Draw phase, so a test feeds input, runs a frame and reads what the game would have read.
 * Where buttons are concerned the tests count clicks instead, and there the time and the way
 * between presses decide.
 */
#include "engine/ui/PlayControls.h"
#include "engine/ui/Button.h"
#include "engine/ui/Slider.h"
#include "tests/engine/ui/UiTest.h"
#include <SDL.h>

namespace engine {
namespace {

// A look area over the whole screen, and what the axes said during the last frame.
class PlayControlsTest : public UiTest {
protected:
    Ref<MouseLook> look = widget<MouseLook>("Look", {0, 0}, {1920, 1080});
    Axes seen;

    // The axes are copied inside the frame, because wentDown and wentUp hold for one frame and
    // have to be caught in it.
    PlayControlsTest() {
        look->buttons = List<Text>::empty();
        look->buttons.add("Fire");
        w.addToPhase(Phase::Draw, [this] { seen = axes(); });
        frame();
    }
};

TEST_F(PlayControlsTest, TheShortestKeyPressIsHeldForAFrame) {
    // Down and up arrive before the same frame, so the up has to wait: held in the first frame, up
    // in the second, nothing in the third.
    input.keyDown(Key::MouseLeft);
    input.keyUp(Key::MouseLeft);
    frame();
    EXPECT_TRUE(seen.isHeld("Fire") && seen.wentDown("Fire"));
    frame();
    EXPECT_TRUE(!seen.isHeld("Fire") && seen.wentUp("Fire") && input.wentUp(Key::MouseLeft));
    frame();
    EXPECT_FALSE(seen.wentUp("Fire"));
}

TEST_F(PlayControlsTest, TheMouseFeedsItsWayAndExactlyNothingAtRest) {
    // Both moves add up before the frame: 30 + 10 = 40 gives 2, and -10 gives -.5, a twentieth of
    // the way.
    input.moveMouse({30, -10});
    input.moveMouse({10, 0});
    frame();
    EXPECT_FLOAT_EQ(seen.axis("Touch X"), 2);
    EXPECT_FLOAT_EQ(seen.axis("Touch Y"), -.5f);
    frame();
    EXPECT_EQ(seen.axis("Touch X"), 0);
}

TEST_F(PlayControlsTest, WhateverFreesTheMouseAlsoEndsTheFire) {
    widget<Button>("Marker", {0, 0}, {200, 200});  // small things free nothing
    auto panel = widget<Button>("Pause", {0, 0}, {1920, 1080})->object();
    panel->setActive(false);
    // Called with true, a way frees the mouse; with false it lets the mouse be captured again for
    // the next row.
    const std::pair<const char*, std::function<void(bool)>> ways[] = {
        {"a panel", [&](bool on) { panel->setActive(on); }},
        {"Alt", [&](bool on) { on ? input.keyDown(Key::Alt) : input.keyUp(Key::Alt); }},
        {"lost focus", [&](bool on) { input.setFocus(!on); }},
        {"a hidden area", [&](bool on) { look->object()->setActive(!on); }}};
    for (auto& [name, free] : ways) {
        SCOPED_TRACE(name);
        // The button is not let go anywhere in this test, so the fire can end through the freeing
        // alone.
        input.keyDown(Key::MouseLeft);
        frame();
        EXPECT_TRUE(input.isMouseCaptured() && seen.isHeld("Fire"));
        free(true);
        input.moveMouse({5, 5});
        frame();
        EXPECT_FALSE(input.isMouseCaptured() || seen.isHeld("Fire"));
        EXPECT_EQ(seen.axis("Touch X"), 0);
        free(false);
        frame();
    }
}

// Until he pauses, or presses on in the same place: then he has gone there.
TEST_F(PlayControlsTest, WhoStillFiresWhenTheMouseIsFreePressesNoButton) {
    auto offer = widget<Button>("Repair", {0, 0}, {1920, 1080});
    int pressed = 0;
    offer->onClick.add([&] { ++pressed; });
    struct Case {
        double gap;  // from press to press
        int presses, counted;
        float way = 50;  // from press to press, while he still aims
    };
    // In the first three rows he moves 50 or 30 units from press to press, so he is still aiming
    // and none of nine counts, not even at .5 seconds. On one spot the third press counts at a gap
    // of .3 and the second at .5. After .7 seconds the very first does.
    for (auto [gap, presses, counted, way] : {Case{.1, 9, 0},
                                              {.5, 9, 0},
                                              {.2, 9, 0, 30},
                                              {.3, 2, 0, 0},
                                              {.3, 3, 1, 0},
                                              {.5, 2, 1, 0},
                                              {.7, 1, 1}}) {
        offer->object()->setActive(false);
        frame();
        // He begins to fire while the offer is hidden and lets go when it is up, so the presses
        // below follow upon his fire.
        input.keyDown(Key::MouseLeft);
        pause();
        offer->object()->setActive(true);
        input.keyUp(Key::MouseLeft);
        frame();
        moveTo({500, 540});
        pressed = 0;
        for (int i = 0; i < presses; ++i) {
            w.runFrame(gap);
            const Vec2 at(500 + way * float(i), 540);
            press(at);
            release(at);
        }
        EXPECT_EQ(pressed, counted) << gap << ", " << way;
    }
}

// The button is still down when the offer comes up, and up only for a moment between two bursts.
TEST_F(PlayControlsTest, WhoStillFiresInBurstsPressesNoButtonEither) {
    auto offer = widget<Button>("Repair", {0, 0}, {1920, 1080});
    int pressed = 0;
    offer->onClick.add([&] { ++pressed; });
    offer->object()->setActive(false);
    frame();
    // Lets time pass in many ordinary frames instead of a long one, so a held button goes on being
    // held from frame to frame.
    auto pass = [&](double seconds) {
        for (double end = w.realTime() + seconds; w.realTime() < end;) frame();
    };
    input.keyDown(Key::MouseLeft);
    frame();
    offer->object()->setActive(true);
    frame();
    pass(1);
    input.keyUp(Key::MouseLeft);
    for (float x : {500, 600}) {
        pass(.15);
        press({x, 540});
        pass(1);
        release({x, 540});
    }
    EXPECT_EQ(pressed, 0);
    // A break of .7 seconds ends the firing; the .15 before each burst did not.
    pass(.7);
    press({500, 540});
    release({500, 540});
    EXPECT_EQ(pressed, 1);
}

// With Alt he does so at once; after Escape he may fire on for a moment.
TEST_F(PlayControlsTest, WhoFreesTheMouseHimselfPressesWhatHeSees) {
    auto menu = widget<Button>("Menu", {0, 0}, {1920, 1080});
    // Made after the menu, so it lies above it and can be clicked while the menu is open. The Back
    // key clicks it too, and that opens the menu.
    auto pause = widget<Button>("Pause", {600, 0}, {99, 99});
    pause->object()->add<Shortcut>()->key = Key::Back;
    int pressed = 0;
    for (auto& button : {menu, pause}) button->onClick.add([&] { ++pressed; });
    pause->onClick.add([&] { menu->object()->setActive(true); });
    struct Case {
        Key key;
        double gap;  // from the last shot
        int counted, presses = 1;
    };
    // After Alt a press counts even at .1. After Back a single press counts at .4 but not at .2,
    // and of six presses .2 apart exactly one does.
    for (auto [key, gap, counted, presses] : {Case{Key::Alt, .1, 1},
                                              {Key::Alt, .4, 1},
                                              {Key::Back, .2, 0},
                                              {Key::Back, .4, 1},
                                              {Key::Back, .2, 1, 6}}) {
        menu->object()->setActive(false);
        moveTo({100, 100});  // he presses elsewhere
        frame();
        input.keyDown(Key::MouseLeft);
        frame();
        input.keyDown(key);
        frame();
        // Alt stays down until the end of the round, since it frees the mouse for as long as it is
        // held.
        if (key == Key::Back) input.keyUp(key);
        frame();
        w.runFrame(.3);  // the menu takes its time to open, and he fires on
        input.keyUp(Key::MouseLeft);
        // Back has clicked the pause button through its shortcut, and that click is not to be
        // counted.
        pressed = 0;
        for (int i = 0; i < presses; ++i) {
            w.runFrame(gap);
            click(Ref(pause->object()));
        }
        EXPECT_EQ(pressed, counted) << int(key) << " after " << gap;
        input.keyUp(key);
        frame();
    }
}

TEST_F(PlayControlsTest, AFingerPressesAlsoWhereThePlayerHasOrderedTheBattle) {
    auto reload = widget<Button>("Reload", {0, 0}, {200, 200}),
         play = widget<Button>("Play", {0, 0}, {1920, 1080});
    int pressed = 0;
    reload->onClick.add([&] { ++pressed; });
    play->onClick.add([&] {
        ui.pointers().takeRepeats();
        play->object()->setActive(false);
    });
    click(Ref(play->object()));
    pause();
    ASSERT_TRUE(input.isMouseCaptured());
    // The mouse is captured, but the finger has an id of its own, 1, and must reach the button
    // that lies where Play was clicked.
    press({960, 540}, 1);
    release({960, 540}, 1);
    EXPECT_EQ(pressed, 1);
}

TEST_F(PlayControlsTest, WhoPressesBeforeTheMouseIsCapturedFiresFromThenOn) {
    auto panel = widget<Button>("Replay", {0, 0}, {1920, 1080})->object();
    auto turn = [&](uint32_t type) {
        // SDL_Event is a union whose members begin with the type, so writing the button afterwards
        // leaves the type in place.
        SDL_Event event{.type = type};
        event.button.button = SDL_BUTTON_LEFT;
        input.feed(event, {1920, 1080});
        for (int i = 0; i < 3; ++i) frame();
        return seen.isHeld("Fire");
    };
    frame();
    EXPECT_FALSE(turn(SDL_MOUSEBUTTONDOWN));
    // No new event comes: the mouse button that went down over the panel is still held, and fires
    // once the panel is gone.
    panel->setActive(false);
    for (int i = 0; i < 3; ++i) frame();
    EXPECT_TRUE(seen.isHeld("Fire"));
    EXPECT_FALSE(turn(SDL_MOUSEBUTTONUP));
}

TEST_F(PlayControlsTest, AKeyPressesItsButtonOnlyWhereAFingerCould) {
    auto button = widget<Button>("Reload", {600, -300}, {100, 100});
    button->object()->add<Shortcut>()->key = Key::R;
    int clicks = 0;
    button->onClick.add([&] { ++clicks; });
    auto tap = [&] {
        input.press(Key::R);
        frame();
        frame();
        return std::exchange(clicks, 0);
    };
    EXPECT_EQ(tap(), 1);
    button->setInteractable(false);
    EXPECT_EQ(tap(), 0);
    button->setInteractable(true);
    // Covers the button completely, 120 units over 100, and counts its own clicks as well, so 0
    // means that the key pressed neither.
    auto lock = widget<Button>("Lock", {600, -300}, {120, 120});
    lock->onClick.add([&] { ++clicks; });
    EXPECT_EQ(tap(), 0);
}

TEST_F(PlayControlsTest, TheWheelMovesItsSlider) {
    auto slider = widget<Slider>("Zoom", {600, 0}, {200, 40});
    slider->object()->add<WheelShortcut>();
    input.wheel(2);
    frame();
    EXPECT_FLOAT_EQ(slider->value(), .4f);
}

TEST_F(PlayControlsTest, AJoystickTiltsAtMostFullyAndRestsWhenHidden) {
    auto stick = widget<Joystick>("Stick", {0, 0}, {200, 200});
    stick->xAxis = "Horizontal";
    stick->buttons = look->buttons;
    // The stick is 200 wide, so 50 units right of its middle at 960 are half of its reach of 100.
    // The 860 units to the left further down are cut to -1.
    press({1010, 540});
    EXPECT_FLOAT_EQ(seen.axis("Horizontal"), .5f);
    moveTo({100, 540});
    frame();
    EXPECT_FLOAT_EQ(seen.axis("Horizontal"), -1);
    EXPECT_TRUE(seen.isHeld("Fire"));
    // The finger is still down: hiding alone has to bring the axis and the button back.
    stick->object()->setActive(false);
    frame();
    EXPECT_EQ(seen.axis("Horizontal"), 0);
    EXPECT_FALSE(seen.isHeld("Fire"));
}

TEST_F(PlayControlsTest, ALookPadRewardsHasteAndRunsOnOnlyWithInertia) {
    auto pad = look->object()->add<LookPad>();
    // Gives the turn per unit of way, which is the acceleration itself: near its minimum for 1
    // unit in a frame, at its maximum for 400.
    auto swipe = [&](float way) {
        pad->press({});
        pad->drag({.change = {way, 0}});
        frame();
        pad->release({});
        return seen.axis("Touch X") / way;
    };
    EXPECT_NEAR(swipe(1), pad->accelerationMin, .005f);
    EXPECT_FLOAT_EQ(swipe(400), pad->accelerationMax);
    frame();
    EXPECT_EQ(seen.axis("Touch X"), 0);

    pad->preserveInertia = true;
    swipe(400);
    frame();
    EXPECT_GT(seen.axis("Touch X"), 50);
    for (int i = 0; i < 50; ++i) frame();
    EXPECT_EQ(seen.axis("Touch X"), 0);
}

}
}
