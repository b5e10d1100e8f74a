#pragma once
#include "battle/gauges/Widgets.h"

namespace game {

// A count-down: a fill that empties while the seconds left are shown.
class UIItemLoading : public Component {
    COMPONENT(UIItemLoading, Component);
    OPTIONAL_FIELD(ItemLoading, Ref<SceneObject>);  // shown while it counts; else its own object
    OPTIONAL_FIELD(txt_Countdown, Ref<Label>);
    OPTIONAL_FIELD(txt_Status, Ref<Label>);
    FIELD(sp_ItemLoading, Ref<Image>);

public:
    // The caller starts this routine. If the widget is hidden meanwhile, the routine ends without calling
    // back.
    virtual Routine CoolingDown(float castTime, Action<void()> actionCallback, Text status);
    void Disable();
    bool IsShowing() const { return Overlay().isSelfActive(); }

private:
    SceneObject& Overlay() const;
};

// A count-down with the icon of a skill or pickup.
class UITakeSkillInfo : public UIItemLoading {
    COMPONENT(UITakeSkillInfo, UIItemLoading);
    FIELD(mySource, Ref<Image>);

public:
    void SetSource(Ref<Sprite> icon);
    bool EqualSource(const Ref<Sprite>& icon) const;
};

// Lowers a fill by the part of these seconds that the frame has taken.
void Drain(Image& image, float seconds);

// Covers a button: `cover` empties within these seconds and catches the pointer until then. Whoever lowers
// its fill meanwhile shortens the wait; `cancelled` ends it at once.
Routine CoolDown(Ref<Image> cover, float seconds, Action<bool()> cancelled = nullptr);

}
