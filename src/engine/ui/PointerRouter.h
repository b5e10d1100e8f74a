#pragma once
#include "engine/input/Input.h"

namespace engine {

class Ui;

// Brings what pointers do to the widgets under them. The topmost graphic that catches pointers gets an event,
// and passes it to the nearest component, on its object or above it, that has the hook.
class PointerRouter {
public:
    void run(Ui& ui);  // the events of this frame

    // For controls that show it.
    bool isOver(const SceneObject& object) const { return over_.get() == &object; }
    bool isPressed(const Component& component) const;
    // How far the mouse wheel turned over this list in this frame. Lists are what takes part in drags from
    // their start.
    float wheelOver(const Component& list) const { return wheeled_.get() == &list ? notches_ : 0; }

    // Who presses again at once in the same place means what he clicked: nothing else that has come up there
    // meanwhile is clicked.
    bool isRepeat(Vec2 pixel) const;  // a press there, now
    // For what a click starts that must not happen twice: then what he clicked is not clicked again either,
    // for as long as he goes on pressing.
    void takeRepeats() { takesRepeats_ = true; }

    // For keys that act as a finger, each with an id of its own.
    void down(Ui& ui, const Input::Event& event);
    void up(Ui& ui, const Input::Event& event);
    void forget(int id);  // it leaves without a click

private:
    struct Held {  // a pointer that is down
        PointerEvent event;
        Ref<Component> pressed, clicks, drags;
        bool dragging = false;
    };
    void move(Ui& ui, const Input::Event& event);
    bool startDragging(Ui& ui, size_t held);
    Held* find(int id, PointerButton button);

    std::vector<Held> held_;
    Ref<Component> clicked_;  // last; null when it is gone
    bool takesRepeats_ = false;
    Vec2 clickedAt_{0};
    float sinceClick_ = INFINITY;  // seconds
    Ref<Component> wheeled_;
    float notches_ = 0;
    Ref<SceneObject> over_;  // what the mouse could press now
};

}
