#pragma once
#include "engine/input/Input.h"

namespace engine {

class Ui;

// Brings what pointers do to the widgets under them. The topmost graphic that catches pointers gets an event,
// and passes it to the nearest component, on its object or above it, that has the hook. Fingers and the left
// button of the mouse click.
class PointerRouter {
public:
    void run(Ui& ui);  // the events of this frame

    // For controls that show it.
    bool isOver(const SceneObject& object) const { return over_.get() == &object; }
    bool isPressed(const Component& component) const;
    // How far the mouse wheel turned over this list in this frame. Lists are what takes part in drags from
    // their start.
    float wheelOver(const Component& list) const { return wheeled_.get() == &list ? notches_ : 0; }

    // Presses that follow a click at once, in the same place, belong to it: they click nothing that has come
    // up there meanwhile. Where something has freed the captured mouse, no press counts before that could be
    // seen, nor from who still fires while he moves the mouse. `after` is the real time of the last frame
    // before the press.
    bool isRepeat(Vec2 pixel, double after) const;
    // In each frame in which the mouse is captured: whether the player frees it himself now.
    void followCaptured(bool frees);
    bool hasPlayerFreed() const { return hasFreed_; }
    // They do not click the same widget again either. For whatever must not happen twice.
    void takeRepeats();
    // Nor does any press there, however late, while what the click has ordered is under way; and who was kept
    // waiting, or for whom something has come up, is given time to see its outcome.
    void setUnderWay(bool isUnderWay);

    // For keys that act as a finger, each with an id of its own.
    void down(Ui& ui, const Input::Event& event);
    void up(Ui& ui, const Input::Event& event);
    void forget(int id);  // it leaves without a click

private:
    struct Held {  // a pointer that is down
        PointerEvent event;
        Ref<Component> pressed, clicks, drags;
        double time = 0;  // when it went down
        bool dragging = false;
    };
    void move(Ui& ui, const Input::Event& event);
    bool startDragging(Ui& ui, size_t held);
    Held* find(int id, PointerButton button);
    void remember(const Ref<Component>& clicked, Vec2 at, double time);
    bool isFromCaptured(Vec2 pixel, double after) const;

    std::vector<Held> held_;
    // The last click, and the presses in its place since then.
    Ref<Component> clicked_;  // null when it is gone
    Vec2 clickedAt_{0};
    double lastPress_ = -INFINITY;  // real time
    bool takesRepeats_ = false, isUnderWay_ = false;
    int repeats_ = 0;            // from the first while it was under way
    bool wasCaptured_ = false;   // the mouse, since the last click
    bool hasFreed_ = false;      // and the player has freed it himself
    double overAt_ = -INFINITY;  // real time until when it was captured, or something was under way
    Vec2 ignoredAt_{0};          // the first press in one place that counted for nothing since then
    double ignoredSince_ = 0;    // real time of that press

    Ref<Component> wheeled_;
    float notches_ = 0;
    Ref<SceneObject> over_;  // what the mouse could press now
};

}
