#pragma once
#include "battle/gauges/Widgets.h"
#include "engine/motion/Curve.h"

namespace game {

// A health bar: the front bar follows at once, a second one trails behind it and shows what was lost. Both
// are scaled along x, so their pivots belong at their left ends.
class HPSliderController : public Component {
    COMPONENT(HPSliderController, Component);
    OPTIONAL_FIELD(m_MainImage, Ref<Image>);
    OPTIONAL_FIELD(m_SubImage, Ref<Image>);
    OPTIONAL_FIELD(m_FillImage, Ref<Image>);  // takes the gradient's colour
    OPTIONAL_FIELD(infoText, Ref<Label>);
    FIELD_WITH(setColor, true, bool);
    FIELD_WITH(timeMain, 0.1f, float);  // seconds
    FIELD_WITH(timeSub, 0.1f, float);
    OPTIONAL_FIELD(otherObj, Ref<SceneObject>);  // keeps its width inside the trailing bar
    FIELD(hpGradient, Gradient);
    FIELD(defaultValue, int);
    FIELD(xMin, float);
    FIELD_WITH(xMax, 1, float);

public:
    void SetSliderValue(float fraction);
    void resetSlider(float fraction);  // from now on the trailing bar does not trail
    void SetSliderColor(bool down);
    void SetColor(float fraction);

    void onActivated() override { SetSliderColor(false); }

private:
    void Slide(const Ref<Image>& bar, float to, float seconds, Ref<SceneObject> unscaled);

public:
    // ---- not used by the game
    void SetDefaultValue(int maximum);
    void SetNewValue(int value);
};

}
