/*
 * Keeps a value and the part in view, and places the knob by anchors to match. Fingers go through
 * follow to setValue, which runs onChange; show changes both numbers without telling anyone, so a
 * list can call it from a listener without a loop.
 */
#include "engine/ui/ScrollBar.h"
#include "engine/input/PointerEvent.h"

namespace engine {

REGISTER_COMPONENT(ScrollBar);

void ScrollBar::setValue(float value) {
    value = clamp01(value);
    if (value == value_) return;
    show(value, size_);
    onChange.run(value_);
}

void ScrollBar::show(float value, float size) {
    value_ = clamp01(value);
    size_ = clamp01(size);
    placeKnob();
}

void ScrollBar::placeKnob() {
    if (!knob_) return;
    knob_->object()->setActive(size_ < 1);
    int side = along();
    Vec2 min(0), max(1);
    // A value of .5 with a size of .2 puts the knob from .4 to .6. Anchors count from the bottom,
    // so an upright bar turns this round.
    float start = value_ * (1 - size_);
    min[side] = side == 0 ? start : 1 - start - size_;
    max[side] = min[side] + size_;
    knob_->setAnchors(min, max);
    knob_->setOffsets({0, 0}, {0, 0});
}

// How far along the bar a finger is, 0 to 1.
float ScrollBar::partAt(const PointerEvent& event) const {
    Area area = rectangle().area();
    Vec2 point = rectangle().fromScreen(event.position);
    return along() == 0 ? (point.x - area.x) / area.w : 1 - (point.y - area.y) / area.h;
}

void ScrollBar::onPointerPress(const PointerEvent& event) {
    float start = value_ * (1 - size_), at = partAt(event) - start;
    grip_ = at >= 0 && at <= size_ ? at : size_ / 2;  // beside the knob, its middle jumps there
    follow(event);
}

void ScrollBar::follow(const PointerEvent& event) {
    // Undoes the start reckoned in placeKnob. At size 1 there is no way to go, and this would
    // divide by zero.
    if (canBeUsed() && size_ < 1) setValue((partAt(event) - grip_) / (1 - size_));
}

}
