/*
 * Turns fingers, mouse, keys and wheel into named axes, held buttons, pointer events and slider
 * steps. Buttons and joysticks act as their pointer events arrive, while look pads, mouse looks
 * and shortcuts enter a Running list on activation and are stepped from it once a frame. That step
 * settles the capture of the mouse first, because the mouse looks fed next read it. Look pads come
 * last, turning the way gathered since the previous step into axis movement.
 */
#include "engine/ui/PlayControls.h"
#include "engine/scene/Running.h"
#include "engine/scene/World.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Ui.h"

namespace engine {

REGISTER_COMPONENT(HoldButton);
REGISTER_COMPONENT(Joystick);
REGISTER_COMPONENT(LookPad);
REGISTER_COMPONENT(MouseLook);
REGISTER_COMPONENT(Shortcut);
REGISTER_COMPONENT(WheelShortcut);

template <class T> static Running<T>& running() { return world().part<Running<T>>(); }

static void holdAll(const List<Text>& buttons, bool held) {
    if (!buttons || !Input::exists()) return;
    for (auto& button : buttons) held ? axes().hold(button.view()) : axes().release(button.view());
}

// ---- button and joystick

void HoldButton::onPointerPress(const PointerEvent&) {
    // Only the first finger holds the buttons; later ones are just counted.
    if (canBeUsed() && fingers_++ == 0) holdAll(buttons, true);
}

void HoldButton::onPointerRelease(const PointerEvent&) {
    if (fingers_ > 1)
        --fingers_;
    else
        letGo();
}

void HoldButton::letGo() {
    // Zeroed before the buttons are released, so a second call, as on deactivation after a
    // release, does nothing.
    if (std::exchange(fingers_, 0) > 0) holdAll(buttons, false);
}

void Joystick::onPointerPress(const PointerEvent& event) {
    HoldButton::onPointerPress(event);
    onPointerDrag(event);
}

void Joystick::onPointerDrag(const PointerEvent& event) {
    if (!isHeld()) return;
    Vec2 by = (rectangle().fromScreen(event.position) - rectangle().area().middle()) / reach;
    // Reach 100: 50 units off the middle tilt by 0.5, and 150 units, 1.5 divided by 1.5, by 1.
    tilt(by / std::max(glm::length(by), 1.f));
}

void Joystick::letGo() {
    // Asked first, since the base call sets the count of fingers to zero.
    if (isHeld()) tilt({0, 0});
    HoldButton::letGo();
}

void Joystick::tilt(Vec2 by) {
    if (knob) knob->setAnchoredPosition(by * reach);
    if (!xAxis.isEmpty()) axes().setAxis(xAxis.view(), by.x);
    if (!yAxis.isEmpty()) axes().setAxis(yAxis.view(), by.y);
}

// ---- looking around

void LookPad::onActivated() { running<LookPad>().add(*this); }

void LookPad::onDeactivated() {
    running<LookPad>().remove(*this);
    finger_.reset();
    way_ = speed_ = {0, 0};
}

// The newest finger has the say.
void LookPad::press(const PointerEvent& event) {
    finger_ = event.id;
    speed_ = {0, 0};
}

void LookPad::drag(const PointerEvent& event) {
    // After the newest finger has left, one still dragging takes over here.
    if (!finger_) finger_ = event.id;
    if (finger_ == event.id) way_ += event.change / Ui::current()->scale();
}

void LookPad::release(const PointerEvent& event) {
    if (finger_ == event.id) finger_.reset();
}

void LookPad::feed(float seconds) {
    constexpr float FastestFinger = 9000;  // units in a second
    constexpr float Standstill = 0.5f;
    if (seconds <= 0) return;
    Vec2 way = std::exchange(way_, Vec2(0));
    // A resting finger gives speed zero here, so the view stops under it; way left by a finger
    // already lifted still counts.
    if (finger_ || way != Vec2(0)) {
        // 30 units in 1/60 second are 1800 a second, haste 0.2, factor 0.112: the axis gets 3.36.
        float haste = clamp01(glm::length(way) / seconds / FastestFinger);
        speed_ = way * glm::mix(accelerationMin, accelerationMax, haste) / seconds;
    } else {
        // The exponential slows it equally at any frame rate; friction 15 keeps about 78% over
        // 1/60 second.
        speed_ *= std::exp(-friction * seconds);
        if (!preserveInertia || glm::length(speed_) < Standstill) speed_ = {0, 0};
    }
    axes().addToAxis(xAxis.view(), speed_.x * seconds);
    axes().addToAxis(yAxis.view(), speed_.y * seconds);
}

void MouseLook::onActivated() { running<MouseLook>().add(*this); }

void MouseLook::onDeactivated() {
    running<MouseLook>().remove(*this);
    hold(false);
}

// Buttons and markers hide some of these places, only a panel all of them.
bool MouseLook::liesOpen(Ui& ui) const {
    static constexpr Vec2 places[] = {{.5f, .5f}, {.35f, .6f}, {.65f, .6f}, {.35f, .4f}, {.65f, .4f}};
    return std::ranges::any_of(places, [&](Vec2 place) {
        auto widget = ui.under(place * ui.screen());
        return widget && widget->isBelow(object());
    });
}

void MouseLook::feed(const Input& input) {
    hold(input.isMouseCaptured() && input.isHeld(Key::MouseLeft));
    if (!input.isMouseCaptured()) return;
    axes().addToAxis(xAxis.view(), input.mouseWay().x * perCount);
    axes().addToAxis(yAxis.view(), input.mouseWay().y * perCount);
}

void MouseLook::hold(bool held) {
    // Acts on changes only, so feeding it each frame neither holds nor releases twice.
    if (std::exchange(holds_, held) != held) holdAll(buttons, held);
}

// ---- keys

void Shortcut::onActivated() { running<Shortcut>().add(*this); }

// Fingers count from 0.
static int pointerOf(Key key) { return -1 - int(key); }

void Shortcut::onDeactivated() {
    running<Shortcut>().remove(*this);
    // Drops the press without an Up, so leaving never clicks the widget.
    if (std::exchange(pressedAt_, std::nullopt) && Ui::current())
        Ui::current()->pointers().forget(pointerOf(key));
}

void Shortcut::follow(Ui& ui, const Input& input) {
    using Event = Input::Event;
    if (pressedAt_ && !input.isHeld(key)) {
        Vec2 at = *std::exchange(pressedAt_, std::nullopt);
        ui.pointers().up(ui, {.kind = Event::Up, .id = pointerOf(key), .at = at});
    } else if (!pressedAt_ && input.wentDown(key) && !input.repeats(key)) {
        auto* rectangle = Rectangle::of(*object());
        if (!rectangle) return;
        Vec2 at = rectangle->toScreen(rectangle->area().middle());
        auto widget = ui.under(at);
        if (!widget || !widget->isBelow(object())) return;
        // Noted before the press is told: a listener may deactivate this shortcut, which then has
        // to forget the press.
        pressedAt_ = at;
        ui.pointers().down(ui, {.kind = Event::Down, .id = pointerOf(key), .at = at});
    }
}

void WheelShortcut::onFrame() {
    auto& input = Input::get();
    if (input.wheelNotches() == 0 || !input.isMouseCaptured()) return;
    auto slider = object()->get<Slider>();
    if (!slider || !slider->canBeUsed()) return;
    float notch = (slider->maximum() - slider->minimum()) * step;
    // Range 0 to 3 with step 0.2 gives 0.6, raised to 1 on a whole slider so that a notch still
    // moves it.
    if (slider->isWhole()) notch = std::max(notch, 1.f);
    slider->setValue(slider->value() + input.wheelNotches() * notch);
}

void stepPlayControls(Ui& ui) {
    auto& input = Input::get();
    bool captures = false;
    running<MouseLook>().each([&](MouseLook& look) { captures = captures || look.liesOpen(ui); });
    input.captureMouse(captures);
    if (input.isMouseCaptured()) ui.pointers().followCaptured(input.wentUp(Key::Back));
    running<MouseLook>().each([&](MouseLook& look) { look.feed(input); });
    running<Shortcut>().each([&](Shortcut& shortcut) { shortcut.follow(ui, input); });
    running<LookPad>().each([&](LookPad& pad) { pad.feed(world().realFrameTime()); });
}

}
