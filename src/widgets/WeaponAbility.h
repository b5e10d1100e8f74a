#pragma once
#include "engine/scene/SceneObject.h"
#include "game.h"

namespace engine {
class Image;
class Label;
}

namespace game {

// One statistic of an item: its value, what it can become, and a bar against the best of its class. It lies
// on the row's own object. `reverse`: less is better, as with reload times.
class WeaponAbility : public Component {
    COMPONENT(WeaponAbility, Component);
    OPTIONAL_FIELD(nameTxt, Ref<Label>);
    OPTIONAL_FIELD(currentValue, Ref<Label>);
    OPTIONAL_FIELD(maxValue, Ref<Label>);
    OPTIONAL_FIELD(progressBar, Ref<Image>);
    OPTIONAL_FIELD(progressBarUpgrade, Ref<Image>);  // behind the other: how far upgrades can bring it
    OPTIONAL_FIELD(borderObj, Ref<SceneObject>);     // around a row that an upgrade changes

public:
    float m_CurrentValue = 0;
    float m_MaxValue = 0;  // of the item with all upgrades
    float m_Max = 0;       // of the bar

    void SetName(const Text& name);
    void SetInfo(float currentValue, float maxValue, float max, bool showEffect, bool reverse);
    void SetInfoUpgrade(float addValue, bool reverse);  // on top of the last SetInfo; 0 takes it away
    void EnableBorder(bool enable);
    void EnableParent(bool enable) { object()->setActive(enable); }
    void SetParentWidth(bool bzk);  // rows of rocket launchers are narrow

private:
    void ShowValue(float gain);
    float PartOfBar(float value, bool reverse) const { return reverse ? m_Max / value : value / m_Max; }

public:
    // ---- not used by the game
    void EndableAbility(float value);  // shows what holds the second label, unless the value is 0
};

// An ability in words.
struct AbilityInfo {
    Text IconUrl, Title, Description;
};

}
