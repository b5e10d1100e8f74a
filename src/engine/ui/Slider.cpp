/*
 * Keeps a number within its bounds and lets a finger set it along the bar. New values pass through
 * allowed, and onChange runs only if the outcome differs.
 */
#include "engine/ui/Slider.h"
#include "engine/input/PointerEvent.h"
#include <cmath>

namespace engine {

REGISTER_COMPONENT(Slider);

float Slider::allowed(float value) const {
    // clamp would let a NaN through, and its upper bound must not lie below the lower one.
    if (std::isnan(value)) value = minimum_;
    value = std::clamp(value, minimum_, std::max(minimum_, maximum_));
    return whole_ ? std::round(value) : value;
}

void Slider::setValue(float value) {
    float before = value_;
    setValueSilently(value);
    if (value_ != before) onChange.run(value_);
}
void Slider::setValueSilently(float value) { value_ = allowed(value); }

void Slider::setBounds(float minimum, float maximum) {
    minimum_ = minimum;
    maximum_ = maximum;
    setValue(value_);
}

float Slider::shownValue() const {
    return maximum_ > minimum_ ? clamp01((value_ - minimum_) / (maximum_ - minimum_)) : 0;
}

void Slider::follow(const PointerEvent& event) {
    if (!canBeUsed()) return;
    Area area = rectangle().area();
    // The knob's middle goes from half a height within the left end to the same within the right.
    float way = area.w - area.h, at = rectangle().fromScreen(event.position).x - area.x - area.h / 2;
    if (way > 0) setValue(minimum_ + clamp01(at / way) * (maximum_ - minimum_));
}

}
