/*
 * Works the editor for the on-screen controls as a player would, by dragging, sliders and buttons,
 * and checks what is kept after it is closed and opened again. Places go through the preferences,
 * while the side and the joystick mode are static members of Config. SetUp therefore starts from
 * empty preferences, and cleanUp resets the two switches for the tests that follow.
 */
#include "engine/device/Phone.h"
#include "engine/ui/OpacityGroup.h"
#include "screens/menu/controls/C_LCustomControl.h"
#include "state/Config.h"
#include "tests/switchboard/MenuTest.h"
#include "widgets/ControlPlaces.h"

using namespace game;

namespace {

class ControlsTest : public MenuTest {
protected:
    Ref<C_LCustomControl> editor;

    void SetUp() override {
        Config::IsPlayed = true;  // straight to the main menu
        Config::ToggleMoveableJoystick = false;
        // Comes before the editor opens, since a place saved by an earlier test would move the
        // controls away from their defaults.
        preferences.removeAll();
        game::phone().hasTouchScreen = true;
        enter();
        show();
    }
    void cleanUp() override { Config::LeftControl = Config::ToggleMoveableJoystick = false; }
    void show() {
        menus->ShowCustomControl();
        frame();
        // Looked up at each opening, so after reopen() the controls have to be reached through
        // editor again and not through a Ref kept from before.
        editor = w.find<C_LCustomControl>();
    }
    void reopen() {
        menus->HideCustomControl();
        frame();
        show();
    }
    void drag(const Ref<Rectangle>& control, Vec2 by) {
        Vec2 from = middleOf(Ref(control->object()));
        press(from);
        moveTo(from + by / 2.f);
        moveTo(from + by);
        release(from + by);
    }
};

TEST_F(ControlsTest, WhatIsSavedIsThereAgainAndNothingElse) {
    int told = 0;
    Action<void()> listener = [&] { ++told; };
    Config::OnCustomControlChange.add(listener);
    EXPECT_FALSE(editor->saveButton->isInteractable() || editor->resetButton->isInteractable());
    Vec2 before = editor->fire3Controls->anchoredPosition();
    drag(editor->fire3Controls, {100, 200});
    // The sliders name no control: they act on the one dragged last, here fire3Controls.
    editor->scaleSlider->setValue(1.5f);
    editor->alphaSlider->setValue(0.5f);
    editor->saveButton->click();
    EXPECT_FALSE(editor->saveButton->isInteractable());
    // Moving, scaling and fading send no message of their own; the listeners hear once, when it is
    // saved.
    EXPECT_EQ(told, 1);
    Config::OnCustomControlChange.removeAll();
    // The key has to keep this exact spelling, or places that players have stored under it would
    // no longer be found.
    EXPECT_TRUE(preferences.has("fire3ontrolPosition"));
    // Moved after saving and not saved again, so the zoom controls must be back at their default
    // of (1832, 300).
    drag(editor->zooms, {-300, 200});

    reopen();
    EXPECT_LT(glm::distance(editor->fire3Controls->anchoredPosition(), before + Vec2(100, 200)), 1);
    EXPECT_FLOAT_EQ(editor->fire3Controls->object()->localScale().x, 1.5f);
    EXPECT_FLOAT_EQ(editor->fire3Controls->object()->get<OpacityGroup>()->opacity(), 0.5f);
    EXPECT_EQ(editor->zooms->anchoredPosition(), Vec2(1832, 300));
    EXPECT_TRUE(editor->resetButton->isInteractable());
}

TEST_F(ControlsTest, ControlsStayOnTheScreen) {
    // Enlarged first, because the limit has to hold for the scaled area: dragged right and down,
    // its edges stop at those of the screen.
    editor->fireControls->object()->setLocalScale(Vec3(1.5f));
    drag(editor->fireControls, {120, -120});
    Area area = editor->fireControls->areaIn(*editor->fireControls->parent()->object());
    Area screen = editor->fireControls->parent()->area();
    EXPECT_NEAR(area.x + area.w, screen.x + screen.w, 0.1f);
    EXPECT_NEAR(area.y, screen.y, 0.1f);
}

TEST_F(ControlsTest, DefaultsOfTheOtherSideReachHiddenControlsToo) {
    editor->defaultLeftButton->click();
    EXPECT_FALSE(editor->saveButton->isInteractable());  // they were there
    // Joystick mode hides the fire controls. The defaults of the right side must move them all the
    // same, so they stand at (130, 130) when the normal mode shows them again.
    editor->joystickControlTgl->setOn(true);
    EXPECT_FALSE(editor->fireControls->object()->isActive());
    editor->defaultRightButton->click();
    EXPECT_TRUE(editor->saveButton->isInteractable());
    editor->normalControlTgl->setOn(true);
    EXPECT_EQ(editor->fireControls->anchoredPosition(), Vec2(130, 130));
    editor->saveButton->click();
    EXPECT_FALSE(Config::GetLeftControl());
}

TEST_F(ControlsTest, AMouseSeesTheOneControlThatFires) {
    game::phone().hasTouchScreen = false;
    // Without a touch screen there is no choice of mode to offer: joystick1 or fireControls is
    // shown, according to the stored setting, and the spare controls stay hidden.
    for (bool sticks : {false, true}) {
        Config::ToggleMoveableJoystick = sticks;
        reopen();
        EXPECT_FALSE(editor->normalControlTgl->object()->isActive() ||
                     editor->joystickControlTgl->object()->isActive());
        EXPECT_EQ(editor->joystick1->object()->isActive(), sticks);
        EXPECT_EQ(editor->fireControls->object()->isActive(), !sticks);
        for (auto& spare : {editor->joystick2, editor->fire2Controls, editor->fire3Controls})
            EXPECT_FALSE(spare->object()->isActive());
    }
}

TEST_F(ControlsTest, PlacesThatCannotBeReadChangeNothing) {
    struct {
        const char* kept;
        Vec2 place;
    } cases[]{
        {"1 1", {7, 8}}, {"abc", {7, 8}}, {"12", {7, 8}}, {"nan 4", {7, 8}}, {"-12.5 40", {-12.5f, 40}}};
    // A fresh box at (7, 8) for each text, so no case inherits a place. One number, a word or nan
    // leaves it there, and so does "1 1", though it reads as two numbers; "-12.5 40" moves it.
    for (auto& c : cases) {
        auto control = box("control", {7, 8}, {100, 100});
        preferences.setText("zoomPosition", c.kept);
        restorePlace(*Rectangle::of(*control), "zoom");
        EXPECT_EQ(Rectangle::of(*control)->anchoredPosition(), c.place) << c.kept;
    }
}

}
