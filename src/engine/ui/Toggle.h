#pragma once
#include "engine/ui/Control.h"

namespace engine {

class Toggle;

// Of its toggles, at most one is on. When another comes on, the old one reports off before the new one
// reports on; the new one already reads on. Its toggles lie below it, or else they all name it.
class ToggleGroup : public Component {
    COMPONENT(ToggleGroup, Component);

public:
    bool allowsNone() const { return allowsNone_; }  // otherwise the last one on stays on
    Ref<Toggle> chosen() const;                      // the one that is on, or null
    void chooseNone();                               // also where none is not allowed

private:
    PRIVATE_FIELD(allowsNone_, bool);

public:
    // ---- not used by the game
    void setAllowsNone(bool allows) { allowsNone_ = allows; }
};

// Setting another value, by hand or by code, fires its listeners; setting the same value does not.
class Toggle : public Control {
    COMPONENT(Toggle, Control);
    FIELD(onChange, ListenerList<bool>);

public:
    bool isOn() const { return on_; }
    void setOn(bool on);
    void setOnSilently(bool on);  // without telling; the group's others still go off
    Ref<ToggleGroup> group() const;

    WidgetState state() const override;
    float shownValue() const override { return shown_; }
    void onPointerClick(const PointerEvent& event) override;
    void onCanvasPass(CanvasPass& pass) override;

private:
    friend class ToggleGroup;
    void set(bool on, bool tell);     // by the rules of the group
    void change(bool on, bool tell);  // only this one

    PRIVATE_FIELD(on_, bool);
    PRIVATE_FIELD(group_, Ref<ToggleGroup>);
    float shown_ = -1;  // where its knob is on its way
};

}
