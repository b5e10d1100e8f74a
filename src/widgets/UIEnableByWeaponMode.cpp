/*
 * Enables one list of components and disables the other, by a single flag.
 */
#include "widgets/UIEnableByWeaponMode.h"
#include "config/rules/Find.h"

namespace game {

// ---- not used by the game

REGISTER_COMPONENT(UIEnableByWeaponMode);

void UIEnableByWeaponMode::SetEnable(bool isDunecrestWeapon) {
    for (auto& behaviour : orEmpty(behaviour1s)) behaviour->setEnabled(isDunecrestWeapon);
    // A component in both lists ends up as this second loop leaves it.
    for (auto& behaviour : orEmpty(behaviour2s)) behaviour->setEnabled(!isDunecrestWeapon);
}

}
