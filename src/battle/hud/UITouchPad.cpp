#include "battle/hud/UITouchPad.h"
#include "battle/player/PlayerController.h"
#include "framework/messaging/Join.h"
#include "state/Config.h"

namespace game {

REGISTER_COMPONENT(UITouchPad);
REGISTER_COMPONENT(FireStick);
REGISTER_COMPONENT(UITouchPadHelper);

static ListenerList<float>* const numberEvents[] = {
    &Config::OnFrictionChange, &Config::OnAccelerationMinChange, &Config::OnAccelerationMaxChange};

void UITouchPad::onActivated() {
    auto pad = object()->get<LookPad>();
    SocketO_PointerDown->Register([pad](PointerEvent event) { pad->press(event); });
    SocketO_Drag->Register([pad](PointerEvent event) { pad->drag(event); });
    SocketO_PointerUp->Register([pad](PointerEvent event) { pad->release(event); });
    for (auto* changed : numberEvents) changed->add({this, &UITouchPad::OnNumberChanged});
    Config::OnAdvanceSettingChange.add({this, &UITouchPad::OnSwitchChanged});
    TakeSettings();
}

void UITouchPad::onDeactivated() {
    UnRegisterAll(SocketO_PointerDown, SocketO_Drag, SocketO_PointerUp);
    for (auto* changed : numberEvents) changed->remove({this, &UITouchPad::OnNumberChanged});
    Config::OnAdvanceSettingChange.remove({this, &UITouchPad::OnSwitchChanged});
}

void UITouchPad::TakeSettings() {
    auto& pad = *object()->get<LookPad>();
    pad.preserveInertia = Config::GetToggleAdvanceSetting();
    pad.friction = Config::GetFriction();
    pad.accelerationMin = Config::GetAccelerationMin();
    pad.accelerationMax = Config::GetAccelerationMax();
}

void FireStick::onPointerPress(const PointerEvent& event) {
    UITouchPad->SocketO_PointerDown->Call(event);
    Joystick::onPointerPress(event);
}

void FireStick::onPointerDrag(const PointerEvent& event) {
    UITouchPad->SocketO_Drag->Call(event);
    Joystick::onPointerDrag(event);
}

void FireStick::onPointerRelease(const PointerEvent& event) {
    UITouchPad->SocketO_PointerUp->Call(event);
    Joystick::onPointerRelease(event);
}

void UITouchPadHelper::onCreated() {
    for (auto& area : touchSystems) {
        if (!area) return;
        Join(area->SocketO_PointerDown, UITouchPad->SocketO_PointerDown);
        Join(area->SocketO_PointerUp, UITouchPad->SocketO_PointerUp);
        Join(area->SocketO_Drag, UITouchPad->SocketO_Drag);
    }
}

}
