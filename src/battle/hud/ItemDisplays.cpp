/*
 * Writes item values and the state of armour to their widgets, and restarts an animation to draw
 * the eye.
 */
#include "battle/hud/ItemDisplays.h"
#include "battle/hud/Panel.h"

namespace game {

REGISTER_COMPONENT(ItemValueController);
REGISTER_COMPONENT(ArmorSliderController);

void ItemValueController::SetValue(float value) { valueText->setText(Format("{0}%", value)); }

void ItemValueController::NewEffect() { animator->restart(); }

void ArmorSliderController::SetSliderValue(float val, float maxValue) {
    // Without a maximum the bar is empty, which avoids a division by zero.
    fillImage->setFill(maxValue > 0 ? val / maxValue : 0);
}

void ArmorSliderController::SetLevel(float level) {
    // Level 2 lights the marks 0, 1 and 2; a level of -1 lights none.
    for (int i = 0; i < levels.size(); ++i) levels[i]->setEnabled(level >= float(i));
    if (std::exchange(currentLevel_, level) != level) animator->restart();
}

}
