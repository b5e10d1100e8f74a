/*
 * Registers the five entities of TopBarEntities.h, including its two unused ones.
 */
#include "wiring/entities/TopBarEntities.h"

namespace game {

REGISTER_COMPONENT(E_LBgCenter);
REGISTER_COMPONENT(E_LFeature);
REGISTER_COMPONENT(E_Topbar);
REGISTER_COMPONENT(E_CharacterRender);
REGISTER_COMPONENT(E_ModelCamera);

}
