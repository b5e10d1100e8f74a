#pragma once
#include "battle/gauges/Widgets.h"
#include "engine/ui/PlayControls.h"

namespace game {

class TouchSystem;

// Hands touches to the look pad on its object, and keeps the pad as the player has set it.
class UITouchPad : public Component {
    COMPONENT(UITouchPad, Component);

public:
    MESSAGE_FIELD(SocketO_Drag, TED_CallMessage<PointerEvent>);
    MESSAGE_FIELD(SocketO_PointerDown, TED_CallMessage<PointerEvent>);
    MESSAGE_FIELD(SocketO_PointerUp, TED_CallMessage<PointerEvent>);

    void onActivated() override;
    void onFirstFrame() override;
    void onDeactivated() override;

private:
    LookPad& Pad() { return *object()->get<LookPad>(); }
    void HandleAdvanceSettingChange(bool on) { Pad().preserveInertia = on; }
    void HandleFrictionChange(float friction) { Pad().friction = friction; }
    void HandleAccelerationMinChange(float least) { Pad().accelerationMin = least; }
    void HandleAccelerationMaxChange(float most) { Pad().accelerationMax = most; }
};

// A joystick that fires, and turns the view with the finger that holds it. A key only shows on it: the mouse
// fires by itself (MouseLook), and is no stick for the aim assists.
class FireStick : public Joystick {
    COMPONENT(FireStick, Joystick);
    FIELD(UITouchPad, Ref<game::UITouchPad>);

public:
    void onPointerPress(const PointerEvent& event) override;
    void onPointerDrag(const PointerEvent& event) override;
    void onPointerRelease(const PointerEvent& event) override;
};

// Lets several areas of the screen drive one pad.
class UITouchPadHelper : public Component {
    COMPONENT(UITouchPadHelper, Component);
    FIELD(touchSystems, List<Ref<TouchSystem>>);
    FIELD(UITouchPad, Ref<game::UITouchPad>);

public:
    void onCreated() override;
};

}
