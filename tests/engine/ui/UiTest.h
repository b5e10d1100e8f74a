/*
 * Gives UI tests a world, an Ui with fonts and styles, and a canvas object on which box and widget
 * put what they make. The pointer helpers hand an event to input and then run one frame, so a test
 * can check the outcome as soon as they return. Styles stay empty until a test calls loadStyles.
 */
#pragma once
#include "core/Outline.h"
#include "engine/Log.h"
#include "engine/draw/Fonts.h"
#include "engine/draw/Style.h"
#include "engine/input/Input.h"
#include "engine/scene/World.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Ui.h"
#include <gtest/gtest.h>

namespace engine {

// A screen of 1920 x 1080 pixels with a canvas, and a hand that presses what lies on it.
class UiTest : public testing::Test {
protected:
    World w;
    LogCapture log;
    Input input;
    Problems problems;
    Fonts fonts{"content/fonts", problems};
    StyleSheet styles;
    // Members are built in the order of their declaration, so problems must stand before fonts,
    // and fonts and styles before ui.
    Ui ui{fonts, styles};
    Ref<SceneObject> screen = w.create("screen");

    UiTest() { screen->add<Canvas>(); }

    // A rectangle around a point of its parent's middle.
    Ref<SceneObject> box(const char* name, Vec2 at, Vec2 size, const Ref<SceneObject>& parent = nullptr) {
        // Without a parent the box goes on the screen's canvas.
        auto o = w.create(name, (parent ? parent : screen).get());
        auto r = o->add<Rectangle>();
        r->setSizeDelta(size);
        r->setAnchoredPosition(at);
        return o;
    }
    template <class T>
    Ref<T> widget(const char* name, Vec2 at, Vec2 size, const Ref<SceneObject>& parent = nullptr) {
        auto o = box(name, at, size, parent);
        o->template add<Image>();
        return o->template add<T>();
    }
    void loadStyles() {
        // The path is relative, so the tests must run from the directory that holds content. The
        // files come in no fixed order.
        for (auto& file : std::filesystem::directory_iterator("content/styles")) {
            std::stringstream text;
            text << std::ifstream(file.path()).rdbuf();
            styles.add(parseOutline(text.str(), file.path().string(), problems), file.path().string(),
                       problems);
        }
    }
    void frame() { w.runFrame(.02); }
    Vec2 middleOf(const Ref<SceneObject>& o) {
        // The area is in the object's own space. click uses the result as a pointer position,
        // which suits objects whose world position equals their place on the screen.
        return Vec2(o->toWorld({Rectangle::of(*o)->area().middle(), 0}));
    }
    void press(Vec2 at, int finger = 0) {
        input.pointerDown(at, finger);
        frame();
    }
    void moveTo(Vec2 at, int finger = 0) {
        input.pointerMove(at, finger);
        frame();
    }
    void release(Vec2 at, int finger = 0) {
        input.pointerUp(at, finger);
        frame();
    }
    void click(const Ref<SceneObject>& o) {
        press(middleOf(o));
        // The middle is worked out anew, as the frame run by press may have moved the object.
        release(middleOf(o));
    }
    // Who presses again before it has passed still means what he clicked.
    void pause() {
        // 25 frames of .02 seconds make half a second.
        for (int frames = 0; frames < 25; ++frames) frame();
    }
};

}
