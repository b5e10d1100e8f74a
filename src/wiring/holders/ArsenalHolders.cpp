/*
 * Lists the seven holders of ArsenalHolders.h; a new one belongs here too.
 */
#include "wiring/holders/ArsenalHolders.h"

namespace game {

HOLDERS(SocketI_LArsenal, SocketO_LArsenal, SocketI_LArsenalAccessory, SocketO_LArsenalAccessory,
        SocketI_LArsenalAccessoryAmmo, SocketO_LArsenalAccessoryAmmo, SocketO_LArsenalAccessoryHelper);

}
