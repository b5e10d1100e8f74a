/*
 * Lists the six holders of GearHolders.h, two for each screen.
 */
#include "wiring/holders/GearHolders.h"

namespace game {

HOLDERS(SocketI_LArsenalShield, SocketO_LArsenalShield, SocketI_LArsenalSupporter, SocketO_LArsenalSupporter,
        SocketI_LArsenalTurret, SocketO_LArsenalTurret);

}
