#pragma once
#include "engine/ui/Control.h"

namespace engine {

// Shows which part of something long is in view, and moves it when its knob is dragged. It runs along its
// longer side, from the left or the top.
class ScrollBar : public Control {
    COMPONENT(ScrollBar, Control);
    FIELD(onChange, ListenerList<float>);  // by hand or by code, not by `show`

public:
    float value() const { return value_; }  // 0: the beginning is in view; 1: the end
    float size() const { return size_; }    // the part in view; 1: all of it
    void setValue(float value);
    void show(float value, float size);

    void onPointerPress(const PointerEvent& event) override;
    void onPointerDrag(const PointerEvent& event) override { follow(event); }

private:
    void follow(const PointerEvent& event);
    void placeKnob();
    int along() const { return rectangle().size().x >= rectangle().size().y ? 0 : 1; }
    float partAt(const PointerEvent& event) const;

    PRIVATE_FIELD(value_, float);
    PRIVATE_FIELD_WITH(size_, 1, float);
    PRIVATE_FIELD(knob_, Ref<Rectangle>);
    float grip_ = 0;  // where on the knob the finger holds it
};

}
