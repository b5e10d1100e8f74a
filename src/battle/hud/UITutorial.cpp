#include "battle/hud/UITutorial.h"
#include "battle/enemies/shared/BotNetwork.h"

namespace game {

REGISTER_COMPONENT(UITutorial);

}
