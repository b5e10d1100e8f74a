#pragma once
#include "engine/ui/Control.h"

namespace engine {

// A number between two bounds; a value from outside is clamped first. Another value, by hand or by code,
// fires the listeners; the same one does not. One that is not interactable is a bar that only shows.
class Slider : public Control {
    COMPONENT(Slider, Control);
    FIELD(onChange, ListenerList<float>);

public:
    float value() const { return value_; }
    void setValue(float value);
    void setValueSilently(float value);
    float minimum() const { return minimum_; }
    float maximum() const { return maximum_; }
    void setBounds(float minimum, float maximum);
    bool isWhole() const { return whole_; }  // whole numbers only
    void setWhole(bool whole) { whole_ = whole; }

    float shownValue() const override;
    void onPointerPress(const PointerEvent& event) override { follow(event); }
    void onPointerDrag(const PointerEvent& event) override { follow(event); }

protected:
    bool fadesWhenOff() const override { return isInteractable(); }

private:
    float allowed(float value) const;
    void follow(const PointerEvent& event);

    PRIVATE_FIELD(value_, float);
    PRIVATE_FIELD(minimum_, float);
    PRIVATE_FIELD_WITH(maximum_, 1, float);
    PRIVATE_FIELD(whole_, bool);
};

}
