/*
 * Paints the pips and frames of an accessory's level. EnableLevel stores the level and the lock
 * that EnableEffect and SelectLevel read, so it has to come before them. Levels count from 1 and
 * pips from 0, so accessoryLevel is also the index of the next pip: at level 2, pips 0 and 1 are
 * lit and pip 2 may blink.
 */
#include "widgets/AccessoryLevel.h"
#include "config/rules/Find.h"
#include "engine/motion/Animator.h"

namespace game {

REGISTER_COMPONENT(AccessoryLevel);

constexpr Color Orange{1, 0.68f, 0.07f, 1}, Red{1, 0, 0, 1};

void AccessoryLevel::SetMaxLevel(int level) {
    for (int i = 0; i < levels.size(); ++i) levels[i]->object()->parent()->setActive(i < level);
}

void AccessoryLevel::EnableLevel(int level, bool forceUpdate, bool locked) {
    accessoryLevel = level;
    isLocked = locked;
    for (int i = 0; i < levels.size(); ++i) {
        levels[i]->setEnabled(i < level);
        // The bool is the index: 0 for usable, 1 for locked, so a list that isn't empty needs both
        // colours.
        if (i < level && count(stateColors)) levels[i]->setColor(stateColors[locked]);
    }
    if (forceUpdate || Checkmark->isActive()) EnableEffect(true);
}

void AccessoryLevel::EnableEffect(bool enable) {
    Checkmark->setActive(enable);
    for (int i = 0; i < levels.size(); ++i) {
        // At full level no index equals accessoryLevel, so nothing blinks.
        bool blinks = i == accessoryLevel && enable && !isLocked;
        levels[i]->setColor(count(stateColors) ? stateColors[isLocked] : Orange);
        if (auto blinking = levels[i]->object()->get<Animator>()) blinking->setEnabled(blinks);
        if (!blinks) levels[i]->setOpacity(1);  // wherever its blinking has stopped
        // Only the next pip is switched here; the others keep what EnableLevel gave them.
        if (i == accessoryLevel) levels[i]->setEnabled(blinks);
    }
}

void AccessoryLevel::SelectLevel(int level) {
    if (!count(selects)) return;
    selectLevel = level;
    for (int i = 0; i < selects.size(); ++i) {
        if (!selects[i]) continue;
        selects[i]->setEnabled(i == level);
        if (i == level) selects[i]->setColor(isLocked ? Color() : Red);
    }
}

}
