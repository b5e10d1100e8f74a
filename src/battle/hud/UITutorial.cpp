#include "battle/hud/UITutorial.h"

namespace game {

REGISTER_COMPONENT(UITutorial);

}
