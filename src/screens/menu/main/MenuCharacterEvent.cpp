#include "screens/menu/main/MenuCharacterEvent.h"

namespace game {

REGISTER_COMPONENT(MenuCharacterEvent);

void MenuCharacterEvent::ChangeController(int index) {
    if (index >= 0 && index < controllers.size()) animator->clips = controllers[index];
}

}
