#pragma once
#include "battle/gauges/Widgets.h"

namespace game {

// A percentage that draws attention to itself when it is new.
class ItemValueController : public Component {
    COMPONENT(ItemValueController, Component);
    FIELD(valueText, Ref<Label>);
    FIELD(animator, Ref<Animator>);

public:
    void SetValue(float value);
    void NewEffect();
};

// How much a piece of armour can still take, and a mark for each of its levels.
class ArmorSliderController : public Component {
    COMPONENT(ArmorSliderController, Component);
    FIELD(fillImage, Ref<Image>);
    FIELD(levels, List<Ref<Image>>);
    FIELD(animator, Ref<Animator>);

public:
    void SetSliderValue(float val, float maxValue);
    void SetLevel(float level);  // counted from 0

private:
    float currentLevel_ = -1;
};

}
