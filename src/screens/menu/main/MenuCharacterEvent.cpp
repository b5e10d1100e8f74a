/*
 * Acts on one animator: an index swaps its clips, if it is in range, and a weighted draw sets
 * View.
 */
#include "screens/menu/main/MenuCharacterEvent.h"
#include "framework/util/Extensions.h"

namespace game {

REGISTER_COMPONENT(MenuCharacterEvent, OPERATION(RandomView));

void MenuCharacterEvent::ChangeController(int index) {
    if (index >= 0 && index < controllers.size()) animator->clips = controllers[index];
}

void MenuCharacterEvent::RandomView() { animator->setWhole("View", RandomExtensions::Random(probabilities)); }

}
