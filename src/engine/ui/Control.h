#pragma once
#include "engine/draw/Style.h"
#include "engine/ui/ListenerList.h"
#include "engine/ui/Rectangle.h"

namespace engine {

// What a player can press, choose or drag: the base of buttons, toggles, sliders and fields. The image on the
// same object shows its state by the variants of its style: button, button-over, button-down, button-off.
class Control : public Component {
    COMPONENT(Control, Component);

public:
    Rectangle& rectangle() const;

    bool isInteractable() const { return interactable_; }
    void setInteractable(bool interactable) { interactable_ = interactable; }
    // Running, interactable, and in no opacity group that is not. The pointer does not pass one that cannot
    // be used: it swallows what happens on it.
    bool canBeUsed() const;

    virtual WidgetState state() const;
    // How far a knob or a bar in its image stands, 0 to 1; below 0: it has none.
    virtual float shownValue() const { return -1; }

    void onPointerPress(const PointerEvent& event) override {}
    void onPointerRelease(const PointerEvent& event) override {}
    void onPointerClick(const PointerEvent& event) override {}
    void onCanvasPass(CanvasPass& pass) override;

protected:
    virtual bool fadesWhenOff() const { return true; }

private:
    void giveWay(CanvasPass& pass, bool down);

    PRIVATE_FIELD_WITH(interactable_, true, bool);
    float given_ = 0;  // how far it gives way to the press, 0 to 1
};

}
