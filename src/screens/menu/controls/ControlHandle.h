#pragma once
#include "engine/input/PointerEvent.h"
#include "engine/ui/ListenerList.h"
#include "engine/ui/Rectangle.h"
#include "game.h"

namespace game {

// A touch control that the player arranges: it follows the finger. Its object has a ControlPlace.
class ControlHandle : public Component {
    COMPONENT(ControlHandle, Component);
    FIELD(BeginDrag, ListenerList<>);

public:
    Rectangle& rectangle() const { return *Rectangle::of(*object()); }
    bool IsDefault(bool left) const;  // a hidden one always counts as such
    void Reset(bool left);

    void onPointerDragStart(const PointerEvent& event) override;

protected:
    // Where the finger takes it.
    Vec2 goal(const PointerEvent& event) const;

private:
    Vec2 grip_{0};  // from the finger to its place
};

// Stays on the screen as a whole.
class UIWindowBase : public ControlHandle {
    COMPONENT(UIWindowBase, ControlHandle);

public:
    void onPointerDrag(const PointerEvent& event) override;
};

// Goes wherever the finger is on the screen, so that a part of it may lie outside.
class UIWindowBaseV2 : public ControlHandle {
    COMPONENT(UIWindowBaseV2, ControlHandle);

public:
    void onPointerDrag(const PointerEvent& event) override;
};

}
