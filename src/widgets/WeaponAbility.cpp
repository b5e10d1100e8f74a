#include "widgets/WeaponAbility.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/World.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

namespace game {

REGISTER_COMPONENT(WeaponAbility);

// With two decimals at most: 12.5, 3.
static std::string number(float value) {
    char text[32];
    std::snprintf(text, sizeof text, "%.10g", std::nearbyint(double(value) * 100) / 100);
    return text;
}

void WeaponAbility::SetInfo(float value, float maxValue, float max, bool reverse) {
    m_CurrentValue = value;
    m_MaxValue = maxValue;
    m_Max = max;
    if (currentValue) currentValue->setText(number(value) + "/" + number(maxValue));
    if (progressBar) progressBar->setFill(value == 0 ? 0 : PartOfBar(value, reverse));
}

void WeaponAbility::SetInfoUpgrade(float addValue, bool reverse) {
    if (currentValue && addValue != 0)
        currentValue->setText(number(m_CurrentValue) + " <color=#1EFF00FF>" + (addValue > 0 ? "+" : "") +
                              number(addValue) + "</color>/" + number(m_MaxValue));
    if (!progressBarUpgrade) return;
    if (addValue == 0) return progressBarUpgrade->setFill(0);
    if (object()->isActive())
        startRoutine(Fill(progressBarUpgrade->fill(), PartOfBar(m_CurrentValue + addValue, reverse)));
}

Routine WeaponAbility::Fill(float from, float to) {
    constexpr double Seconds = 1;
    for (double start = world().exactTime(), t = 0; t < 1; co_await nextFrame()) {
        t = std::min((world().exactTime() - start) / Seconds, 1.0);
        progressBarUpgrade->setFill(from + (to - from) * float(t * t));
    }
}

}
