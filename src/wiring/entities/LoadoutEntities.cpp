/*
 * Registers three single-part entities, none with a message table here.
 */
#include "wiring/entities/LoadoutEntities.h"

namespace game {

REGISTER_COMPONENT(E_LBackpack);
REGISTER_COMPONENT(E_LPopupRecommended);
REGISTER_COMPONENT(E_LPopupUpgrade);

}
