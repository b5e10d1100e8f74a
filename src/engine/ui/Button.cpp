/*
 * Turns a pointer click into a run of the listeners, provided the control can be used.
 */
#include "engine/ui/Button.h"

namespace engine {

REGISTER_COMPONENT(Button, OPERATION(click));

void Button::onPointerClick(const PointerEvent&) {
    if (canBeUsed()) click();
}

}
