#pragma once
#include "engine/scene/SceneObject.h"
#include "game.h"

namespace engine {
class Image;
class Label;
}

namespace game {

// One statistic of an item: its value, what it can become, and a bar against the best of its class.
class WeaponAbility : public Component {
    COMPONENT(WeaponAbility, Component);
    OPTIONAL_FIELD(currentValue, Ref<Label>);
    OPTIONAL_FIELD(progressBar, Ref<Image>);
    OPTIONAL_FIELD(progressBarUpgrade, Ref<Image>);  // behind the other: how far upgrades can bring it

public:
    // `reverse`: less is better, as with reload times.
    void SetInfo(float currentValue, float maxValue, float max, bool reverse);
    void SetInfoUpgrade(float addValue, bool reverse);
    void EnableParent(bool enable) { object()->setActive(enable); }

private:
    Routine Fill(float from, float to);
    float PartOfBar(float value, bool reverse) const { return reverse ? m_Max / value : value / m_Max; }

    float m_CurrentValue = 0, m_MaxValue = 0, m_Max = 0;
};

}
