#pragma once
#include "engine/input/Input.h"
#include "engine/ui/Control.h"

// The widgets with which somebody plays, by finger or by mouse and keys. They feed named axes and buttons
// (input/Axes.h), and let go of all of them when they stop running.
namespace engine {

class Ui;

// Holds buttons while it is pressed: HoldButton buttons=Fire,Move
class HoldButton : public Control {
    COMPONENT(HoldButton, Control);
    FIELD(buttons, List<Text>);

public:
    bool isHeld() const { return fingers_ > 0; }

    void onPointerPress(const PointerEvent& event) override;
    void onPointerRelease(const PointerEvent& event) override;
    void onDeactivated() override { letGo(); }

protected:
    virtual void letGo();

private:
    int fingers_ = 0;
};

// A knob that follows the finger. Its axes run from -1 to 1, and rest at 0.
class Joystick : public HoldButton {
    COMPONENT(Joystick, HoldButton);
    FIELD(xAxis, Text);  // empty: it feeds none
    FIELD(yAxis, Text);
    FIELD(knob, Ref<Rectangle>);
    FIELD_WITH(reach, 100, float);  // units from the middle to full tilt

public:
    void onPointerPress(const PointerEvent& event) override;
    void onPointerDrag(const PointerEvent& event) override;

private:
    void letGo() override;
    void tilt(Vec2 by);
};

// Turns the way of a finger into two axes, frame by frame. It takes no pointer by itself: whoever has them
// hands their events in.
class LookPad : public Component {
    COMPONENT(LookPad, Component);
    FIELD_WITH(xAxis, "Touch X", Text);
    FIELD_WITH(yAxis, "Touch Y", Text);
    FIELD(preserveInertia, bool);     // the view runs on after the finger has left...
    FIELD_WITH(friction, 15, float);  // ...and slows down by this part of its speed in a second
    // What a slow and a fast finger feed for each unit of their way.
    FIELD_WITH(accelerationMin, 0.04f, float);
    FIELD_WITH(accelerationMax, 0.4f, float);

public:
    void press(const PointerEvent& event);
    void drag(const PointerEvent& event);
    void release(const PointerEvent& event);

    void onActivated() override;
    void onDeactivated() override;

private:
    friend void stepPlayControls(Ui&);
    void feed(float seconds);

    std::optional<int> finger_;
    Vec2 way_{0};    // of this frame, in units
    Vec2 speed_{0};  // of the axes, in a second
};

// Captures the mouse while its object, which must catch pointers, lies open on the screen; a panel over all
// of it frees the mouse again. The captured mouse feeds the axes, and its buttons are keys.
class MouseLook : public Component {
    COMPONENT(MouseLook, Component);
    FIELD_WITH(xAxis, "Touch X", Text);
    FIELD_WITH(yAxis, "Touch Y", Text);
    FIELD_WITH(perCount, 0.05f, float);  // for the smallest step of the mouse
    // Held with the left button. Unlike a shortcut to a widget, this works wherever the widgets lie.
    FIELD(buttons, List<Text>);

public:
    void onActivated() override;
    void onDeactivated() override;

private:
    friend void stepPlayControls(Ui&);
    bool liesOpen(Ui& ui) const;
    void feed(const Input& input);
    void hold(bool held);

    bool holds_ = false;
};

// A key presses the widget on this object as a finger would: not while it is hidden or covered.
//     Shortcut key=Space
class Shortcut : public Component {
    COMPONENT(Shortcut, Component);
    FIELD(key, Key);

public:
    void onActivated() override;
    void onDeactivated() override;

private:
    friend void stepPlayControls(Ui&);
    void follow(Ui& ui, const Input& input);

    std::optional<Vec2> pressedAt_;
};

// The wheel of the captured mouse moves the slider on this object.
class WheelShortcut : public Component {
    COMPONENT(WheelShortcut, Component);
    FIELD_WITH(step, 0.2f, float);  // of the slider's range, for a notch

public:
    void onFrame() override;
};

void stepPlayControls(Ui& ui);  // once a frame, after the pointers

}
