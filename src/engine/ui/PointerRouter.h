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

    // For what a click starts that must not happen twice: the presses that follow at once in the same place
    // mean the same, whatever has come up there meanwhile.
    void takeRepeats();
    bool isRepeat(Vec2 pixel) const;  // a press there, now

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
    std::optional<Vec2> clicking_;  // where, while its listeners run
    std::optional<Vec2> taken_;
    double lastRepeat_ = 0;
    Ref<Component> wheeled_;
    float notches_ = 0;
    Ref<SceneObject> over_;  // what the mouse could press now
};

}
