/*
 * Runs HOLDERS once over the six holder structs that the header declares.
 */
#include "wiring/holders/LoadoutHolders.h"

namespace game {

HOLDERS(SocketI_LBackpack, SocketO_LBackpack, SocketI_LPopupUpgrade, SocketO_LPopupUpgrade,
        SocketI_LPopupRecommended, SocketO_LPopupRecommended);

}
