/*
 * Brings touches from several sources to one look pad and copies the player's settings into it.
 * The three pointer messages of UITouchPad are the common entrance: FireStick calls them itself,
 * while UITouchPadHelper joins those of its touch areas to them. UITouchPad passes them on to the
 * LookPad from its activation to its deactivation.
 */
#include "battle/hud/UITouchPad.h"
#include "battle/player/PlayerController.h"
#include "framework/messaging/Join.h"
#include "state/Config.h"

namespace game {

REGISTER_COMPONENT(UITouchPad);
REGISTER_COMPONENT(FireStick);
REGISTER_COMPONENT(UITouchPadHelper);

void UITouchPad::onActivated() {
    // The handlers keep this pad, so it has to be on the object already when the component is
    // activated.
    auto pad = object()->get<LookPad>();
    SocketO_PointerDown->Register([pad](PointerEvent event) { pad->press(event); });
    SocketO_Drag->Register([pad](PointerEvent event) { pad->drag(event); });
    SocketO_PointerUp->Register([pad](PointerEvent event) { pad->release(event); });
    Config::OnAdvanceSettingChange.add({this, &UITouchPad::HandleAdvanceSettingChange});
    Config::OnFrictionChange.add({this, &UITouchPad::HandleFrictionChange});
    Config::OnAccelerationMinChange.add({this, &UITouchPad::HandleAccelerationMinChange});
    Config::OnAccelerationMaxChange.add({this, &UITouchPad::HandleAccelerationMaxChange});
}

void UITouchPad::onFirstFrame() {
    // The change events registered above tell of later changes; the values already in force have
    // to be fetched once.
    HandleAdvanceSettingChange(Config::GetToggleAdvanceSetting());
    HandleFrictionChange(Config::GetFriction());
    HandleAccelerationMinChange(Config::GetAccelerationMin());
    HandleAccelerationMaxChange(Config::GetAccelerationMax());
}

void UITouchPad::onDeactivated() {
    // This mirrors onActivated: a handler added there needs its removal here, or the next
    // activation would register it again.
    UnRegisterAll(SocketO_PointerDown, SocketO_Drag, SocketO_PointerUp);
    Config::OnAdvanceSettingChange.remove({this, &UITouchPad::HandleAdvanceSettingChange});
    Config::OnFrictionChange.remove({this, &UITouchPad::HandleFrictionChange});
    Config::OnAccelerationMinChange.remove({this, &UITouchPad::HandleAccelerationMinChange});
    Config::OnAccelerationMaxChange.remove({this, &UITouchPad::HandleAccelerationMaxChange});
}

void FireStick::onPointerPress(const PointerEvent& event) {
    // A press from a key stops here, so it neither turns the view nor reaches the joystick;
    // onPointerRelease makes the same test to keep the two in pairs.
    if (event.isFromKey()) return;
    UITouchPad->SocketO_PointerDown->Call(event);
    Joystick::onPointerPress(event);
}

void FireStick::onPointerDrag(const PointerEvent& event) {
    UITouchPad->SocketO_Drag->Call(event);
    Joystick::onPointerDrag(event);
}

void FireStick::onPointerRelease(const PointerEvent& event) {
    if (event.isFromKey()) return;
    UITouchPad->SocketO_PointerUp->Call(event);
    Joystick::onPointerRelease(event);
}

void UITouchPadHelper::onCreated() {
    for (auto& area : touchSystems) {
        if (!area) return;
        // Joining messages instead of calling the pad leaves UITouchPad in charge: touches get
        // through while its own handlers are registered.
        Join(area->SocketO_PointerDown, UITouchPad->SocketO_PointerDown);
        Join(area->SocketO_PointerUp, UITouchPad->SocketO_PointerUp);
        Join(area->SocketO_Drag, UITouchPad->SocketO_Drag);
    }
}

}
