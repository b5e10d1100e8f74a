#pragma once
#include "engine/ui/Control.h"

namespace engine {

// Content writes: Button onClick=OnBuy(3), naming an operation of a component on the object or above it.
class Button : public Control {
    COMPONENT(Button, Control);
    FIELD(onClick, ListenerList<>);

public:
    // Runs the listeners, whether it can be used or not.
    void click() { onClick.run(); }

    void onPointerClick(const PointerEvent& event) override;
};

}
