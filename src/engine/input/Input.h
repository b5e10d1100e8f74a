#pragma once
#include "engine/input/PointerEvent.h"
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

enum class Key : uint8_t { Back, Enter, Backspace, Delete, Left, Right, Home, End };

// What the player does. Events come from a window, a play script or a test, in any number and at any moment;
// game code reads how things stand in the present frame. A pointer goes down or up at most once a frame, so
// that nobody misses a short press: what follows waits for the next frame.
class Input {
public:
    Input();
    ~Input();
    Input(const Input&) = delete;
    static Input& get();

    // ---- the present frame
    Vec2 pointer() const { return pointer_; }
    const std::vector<Touch>& touches() const { return touches_; }  // those that ended this frame included
    bool backWentDown() const { return wentDown(Key::Back); }
    bool wentDown(Key key) const;

    // ---- feeding
    void pointerDown(Vec2 at, int id = 0, PointerButton button = PointerButton::Left);
    void pointerMove(Vec2 at, int id = 0);
    void pointerUp(Vec2 at, int id = 0, PointerButton button = PointerButton::Left);
    void wheel(float notches);  // away from the hand is above 0
    void press(Key key);
    void type(std::string_view text);
    // Window coordinates are turned into pixels of this size. True if it was input.
    bool feed(const SDL_Event& event, Vec2 screen);

    // ---- for the engine: the events of this frame, in order
    struct Event {
        enum Kind : uint8_t { Down, Move, Up, Wheel, Press, Type } kind;
        PointerButton button = PointerButton::Left;
        Key key = Key::Back;
        int id = 0;
        Vec2 at{0};
        float notches = 0;
        std::string text = {};
    };
    const std::vector<Event>& events() const { return events_; }

private:
    void nextFrame();
    void apply(const Event& event);
    Touch* touch(int id);

    std::vector<Event> coming_, events_;
    std::vector<Touch> touches_;
    Vec2 pointer_{0};
    Action<void()> step_;
};

}
