/*
 * Shows one statistic as text and as a bar. SetInfo stores the value and its limits, and
 * SetInfoUpgrade builds on them, so SetInfo has to come first. Widgets that are not set are
 * skipped.
 */
#include "widgets/WeaponAbility.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "text/Culture.h"

namespace game {

REGISTER_COMPONENT(WeaponAbility);

// With two decimals at most: 12.5, 3.
static std::string number(float value) {
    char text[32];
    // Rounding happens at two decimals, so 12.346 becomes 12.35; %g then drops trailing zeros, and
    // 3.00 reads 3.
    std::snprintf(text, sizeof text, "%.10g", std::nearbyint(double(value) * 100) / 100);
    return Decimal(text).str();
}

// The newest value has the last word, also over a bar that still moves.
static void fill(const Ref<Image>& bar, float part, bool slowly) {
    if (!bar) return;
    Tween::cancelAll(*bar->object());
    if (!slowly) return bar->setFill(part);
    // Moves from the present fill, not from empty, to a target held between 0 and 1.
    Tween::number(*bar->object(), bar->fill(), clamp01(part), 1, [bar](float now) {
        if (bar) bar->setFill(now);
    }).ease(Ease::InQuadratic);
}

void WeaponAbility::SetName(const Text& name) {
    if (nameTxt) nameTxt->setText(name);
}

void WeaponAbility::ShowValue(float gain) {
    // A value of 10 with gain 2.5 and maximum 15 reads "10 +2.5/15", the gain in green. A negative
    // gain brings its own minus sign.
    std::string more =
        gain == 0 ? "" : " <color=#1EFF00FF>" + ((gain > 0 ? "+" : "") + number(gain)) + "</color>";
    if (currentValue) currentValue->setText(number(m_CurrentValue) + more + "/" + number(m_MaxValue));
}

void WeaponAbility::SetInfo(float value, float most, float max, bool showEffect, bool reverse) {
    m_CurrentValue = value;
    m_MaxValue = most;
    m_Max = max;
    ShowValue(0);
    if (maxValue) maxValue->setText("");
    // Must come before PartOfBar, which divides by the value when less is better.
    if (value == 0) return fill(progressBar, 0, false);
    // With a maximum of 80 a value of 40 fills half the bar; in reverse, a best of 2 and a value
    // of 4 also give half.
    fill(progressBar, PartOfBar(value, reverse), showEffect && progressBar && progressBar->isRunning());
}

void WeaponAbility::SetInfoUpgrade(float addValue, bool reverse) {
    ShowValue(addValue);
    if (currentValue) EnableBorder(addValue != 0);
    // Shows the value after the upgrade, not the gain alone. A gain of 0 empties the bar at once,
    // without movement.
    fill(progressBarUpgrade, addValue == 0 ? 0 : PartOfBar(m_CurrentValue + addValue, reverse),
         addValue != 0);
}

void WeaponAbility::EnableBorder(bool enable) {
    if (borderObj) borderObj->setActive(enable);
}

void WeaponAbility::SetParentWidth(bool bzk) {
    if (auto* row = Rectangle::of(*object())) row->setSize({bzk ? 120 : 240, 108});
}

void WeaponAbility::EndableAbility(float value) {
    if (maxValue) maxValue->object()->parent()->setActive(value != 0);
}

}
