/*
 * Registers the four gear entities, each with a single part.
 */
#include "wiring/entities/GearEntities.h"

namespace game {

REGISTER_COMPONENT(E_LArsenalShield);
REGISTER_COMPONENT(E_LArsenalSupporter);
REGISTER_COMPONENT(E_LArsenalTurret);
REGISTER_COMPONENT(E_LPopupSupporter);

}
