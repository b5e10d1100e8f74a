#pragma once

namespace engine {

// One number that a finger pushes along: it follows the finger, glides on when let go, springs back from
// beyond its bounds, and may come to rest on whole steps only. Lists of all kinds scroll by it.
class Glide {
public:
    static constexpr float Notch = 140;  // units that a notch of the mouse wheel scrolls

    float position = 0;
    float low = 0, high = 0;  // the bounds
    float step = 0;           // it rests on multiples of this; 0: anywhere
    float reach = 1;          // how far it can be pulled beyond a bound

    void grab();          // a finger holds it: it stands still
    void pull(float by);  // by the finger
    void letGo();
    void moveTo(float goal, float seconds);  // clamped; from where it is
    void moveAt(float goal, float speed);    // the same at a speed
    void roll(float by);                     // a turn of the mouse wheel; quick turns add up
    void jump(float to);                     // clamped, at once
    void shift(float by);                    // what it counts from has moved
    void advance(float seconds);
    bool isHeld() const { return held_; }
    bool isMoving() const { return held_ || moving_; }

private:
    float clamped(float to) const;
    void settle();

    bool held_ = false, moving_ = false;
    float speed_ = 0;                                    // when it glides freely
    float pulled_ = 0;                                   // by the finger since the last step
    float from_ = 0, goal_ = 0, time_ = 0, length_ = 0;  // when it moves to a goal; `length_` in seconds
};

}
