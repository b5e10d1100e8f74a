/*
 * Collects events as they arrive and deals them out frame by frame. The feeding calls append to
 * coming_; nextFrame(), run in the world's input phase, applies as many as fit to the held keys,
 * the touches and the sums of wheel and mouse, and lists them in events_. The rest goes back to
 * coming_ in its old order. Queries read the applied state, so a fed event shows after the next
 * input phase at the earliest.
 */
#include "engine/input/Input.h"
#include "engine/scene/World.h"
#include <algorithm>

namespace engine {

static Input* current = nullptr;

Input& Input::get() {
    if (!current) throw Fault("there is no input");
    return *current;
}

bool Input::exists() { return current; }

Input::Input() {
    if (current) throw Fault("there is an input already");
    current = this;
    // Both actions are members because the destructor has to name the same ones again to take them
    // out of their phases.
    step_ = [this] { nextFrame(); };
    world().addToPhase(Phase::Input, step_);
    endStep_ = [this] { axes_.endFrame(); };
    world().addToPhase(Phase::End, endStep_);
}

Input::~Input() {
    if (World::exists()) {
        world().removeFromPhase(Phase::Input, step_);
        world().removeFromPhase(Phase::End, endStep_);
    }
    current = nullptr;
}

bool Input::wentDown(Key key) const {
    // Asks the events and not held_: a repeated press leaves the bit as it was but still counts.
    return std::any_of(events_.begin(), events_.end(),
                       [&](auto& e) { return e.kind == Event::Press && e.key == key; });
}

bool Input::isMouseMoving() const {
    constexpr double LongestGap = 0.2;  // seconds between the steps of one movement
    return world().realTime() - mouseMoved_ < LongestGap;
}

void Input::pointerDown(Vec2 at, int id, PointerButton button) {
    // The time is taken on arrival, since the event may wait in the queue for more than one frame.
    coming_.push_back(
        {.kind = Event::Down, .button = button, .id = id, .at = at, .after = world().realTime()});
}
void Input::pointerMove(Vec2 at, int id) { coming_.push_back({.kind = Event::Move, .id = id, .at = at}); }
void Input::pointerUp(Vec2 at, int id, PointerButton button) {
    coming_.push_back({.kind = Event::Up, .button = button, .id = id, .at = at});
}
void Input::wheel(float notches) { coming_.push_back({.kind = Event::Wheel, .notches = notches}); }
void Input::moveMouse(Vec2 way) { coming_.push_back({.kind = Event::MouseWay, .at = way}); }
void Input::keyDown(Key key) { coming_.push_back({.kind = Event::Press, .key = key}); }
void Input::keyUp(Key key) { coming_.push_back({.kind = Event::Release, .key = key}); }
void Input::press(Key key) { coming_.push_back({.kind = Event::Press, .key = key, .tap = true}); }
void Input::setFocus(bool focus) {
    hasFocus_ = focus;
    if (focus) return;
    isPressed_ = false;
    // Goes through the queue like any release, so game code sees held keys go up in a proper
    // frame.
    for (size_t key = 0; key < held_.size(); ++key) keyUp(Key(key));
}
void Input::type(std::string_view text) {
    coming_.push_back({.kind = Event::Type, .text = std::string(text)});
}

Touch* Input::touch(int id) {
    auto i = std::find_if(touches_.begin(), touches_.end(), [&](auto& t) { return t.id == id; });
    return i == touches_.end() ? nullptr : &*i;
}

void Input::nextFrame() {
    // An ended touch stays for the frame in which it ended, so that game code can see it, and goes
    // here.
    std::erase_if(touches_, [](auto& t) { return t.phase == TouchPhase::Ended; });
    for (auto& t : touches_) {
        t.phase = TouchPhase::Still;
        t.change = {0, 0};
    }
    events_.clear();
    mouseWay_ = {0, 0};
    notches_ = 0;
    // Copied before the tapped keys are dropped, so that wentUp() is true for them in this frame.
    heldBefore_ = held_;
    held_ &= ~std::exchange(tapped_, {});
    std::vector<Event> later;
    std::vector<int> changed;  // pointers that went down or up in this frame
    for (auto& e : coming_) {
        bool turns = e.kind == Event::Down || e.kind == Event::Up;
        // A pointer that lifts and lands again needs two frames: by the second, its ended touch is
        // gone and apply() can begin a new one under the same id.
        bool again = turns && std::count(changed.begin(), changed.end(), e.id);
        // Press and release between two frames: the press is applied now, the release finds a key
        // that was not held before and waits, so isHeld() is true for a frame.
        if (e.kind == Event::Release) again = isHeld(e.key) && !heldBefore_[size_t(e.key)];
        if (e.kind == Event::Press) again = wentUp(e.key) && !e.tap;
        // Once one event has to wait, all that follow it do: their order counts.
        if (!later.empty() || again) {
            later.push_back(std::move(e));
            continue;
        }
        if (turns) changed.push_back(e.id);
        apply(e);
        events_.push_back(std::move(e));
    }
    coming_ = std::move(later);
    // Who presses a moment before the mouse is captured holds the key from then on.
    if (isMouseCaptured() && isPressed_ && !isHeld(Key::MouseLeft) && coming_.empty())
        keyDown(Key::MouseLeft);
}

void Input::apply(const Event& e) {
    if (e.kind == Event::Press || e.kind == Event::Release) held_[size_t(e.key)] = e.kind == Event::Press;
    if (e.tap) tapped_[size_t(e.key)] = true;
    if (e.kind == Event::MouseWay) {
        mouseWay_ += e.at;
        mouseMoved_ = world().realTime();
    }
    notches_ += e.notches;
    // Relies on the order of Event::Kind: Down, Move and Up come first, and the rest of the method
    // is about pointers.
    if (e.kind > Event::Up) return;
    if (e.id == 0) pointer_ = e.at;
    if (e.button != PointerButton::Left) return;
    Touch* t = touch(e.id);
    if (e.kind == Event::Down && !t)
        touches_.push_back({e.id, e.at, {0, 0}, TouchPhase::Began});
    else if (t && e.kind != Event::Down) {
        // Several moves in a frame add up: from x 10 to 12 to 15 gives a change of 5.
        t->change += e.at - t->position;
        t->position = e.at;
        if (e.kind == Event::Up)
            t->phase = TouchPhase::Ended;
        else if (t->phase == TouchPhase::Still)
            t->phase = TouchPhase::Moved;
    }
}

}
