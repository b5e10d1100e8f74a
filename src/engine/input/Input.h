#pragma once
#include "engine/input/Axes.h"
#include "engine/input/PointerEvent.h"
#include <bitset>
#include <string>
#include <vector>

union SDL_Event;

namespace engine {

enum class TouchPhase : uint8_t { Began, Moved, Still, Ended };

// A finger on the screen; the pressed mouse counts as one. Pixels from the lower left corner.
struct Touch {
    int id;
    Vec2 position, change;
    TouchPhase phase;
};

// The buttons of the mouse are keys while it is captured.
ENUM(Key, uint8_t, Back, Enter, Backspace, Delete, Left, Right, Home, End, Up, Down, Space, Tab, Shift, Alt,
     A, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z, Digit0, Digit1, Digit2,
     Digit3, Digit4, Digit5, Digit6, Digit7, Digit8, Digit9, MouseLeft, MouseRight, MouseMiddle);

// A desktop has none: the rate stays 0 unless a test sets it.
struct Gyroscope {
    bool enabled = false;
    Vec3 turning{0};  // radians in a second, about the device's axes
    Vec3 rate() const { return enabled ? turning : Vec3(0); }
};

// What the player does. Events come from a window, a play script or a test, in any number and at any moment;
// game code reads how things stand in the present frame. A pointer or key goes down or up at most once a
// frame, so that nobody misses a short press: what follows waits for the next frame.
class Input {
public:
    Input();
    ~Input();
    Input(const Input&) = delete;
    static Input& get();
    static bool exists();

    // ---- the present frame
    Vec2 pointer() const { return pointer_; }
    const std::vector<Touch>& touches() const { return touches_; }  // those that ended this frame included
    bool backWentDown() const { return wentDown(Key::Back); }
    bool wentDown(Key key) const;  // also each time a held key repeats
    bool repeats(Key key) const { return wentDown(key) && heldBefore_[size_t(key)]; }
    bool isHeld(Key key) const { return held_[size_t(key)]; }
    bool wentUp(Key key) const { return heldBefore_[size_t(key)] && !isHeld(key); }
    Vec2 mouseWay() const { return mouseWay_; }  // in the mouse's own steps; up is above 0
    // A slow hand moves it by single steps, with frames between them: it rests only some time after the last.
    bool isMouseMoving() const;
    float wheelNotches() const { return notches_; }
    Axes& axes() { return axes_; }
    Gyroscope gyroscope;

    // A captured mouse has no pointer and never meets an edge. It is free all the same while the window has
    // no focus or Alt is held. Widgets decide it anew in each frame: see MouseLook.
    void captureMouse(bool wanted) { wantsMouse_ = wanted; }
    bool isPlayerAway() const { return wantsMouse_ && !hasFocus_; }  // at another window instead of playing
    bool isMouseCaptured() const { return wantsMouse_ && hasFocus_ && !isHeld(Key::Alt); }

    // ---- feeding
    void pointerDown(Vec2 at, int id = 0, PointerButton button = PointerButton::Left);
    void pointerMove(Vec2 at, int id = 0);
    void pointerUp(Vec2 at, int id = 0, PointerButton button = PointerButton::Left);
    void wheel(float notches);  // away from the hand is above 0
    void moveMouse(Vec2 way);
    void keyDown(Key key);
    void keyUp(Key key);
    void press(Key key);        // down, and up in the frame after
    void setFocus(bool focus);  // without it, all keys are let go
    void type(std::string_view text);
    // Window coordinates are turned into pixels of this size. True if it was input.
    bool feed(const SDL_Event& event, Vec2 screen);

    // ---- for the engine: the events of this frame, in order
    struct Event {
        enum Kind : uint8_t { Down, Move, Up, Wheel, Press, Type, Release, MouseWay } kind;
        PointerButton button = PointerButton::Left;
        Key key = Key::Back;
        bool tap = false;
        int id = 0;
        Vec2 at{0};
        float notches = 0;
        std::string text = {};
        double after = 0;  // of a pointer that went down: the real time of the last frame before that
    };
    const std::vector<Event>& events() const { return events_; }

private:
    void nextFrame();
    void apply(const Event& event);
    Touch* touch(int id);

    std::vector<Event> coming_, events_;
    std::vector<Touch> touches_;
    Vec2 pointer_{0};
    Vec2 mouseWay_{0};
    double mouseMoved_ = -INFINITY;  // the real time of its last step
    float notches_ = 0;
    using Keys = std::bitset<size_t(Key::MouseMiddle) + 1>;
    Keys held_, heldBefore_;
    Keys tapped_;  // go up by themselves
    Axes axes_;
    bool wantsMouse_ = false, hasFocus_ = true;
    bool isPressed_ = false;  // the left button in the window, whether the mouse is captured or not
    Action<void()> step_, endStep_;
};

}
