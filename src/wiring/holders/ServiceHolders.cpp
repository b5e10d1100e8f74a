/*
 * Runs HOLDERS once over the four structs of the purchase and social network services.
 */
#include "wiring/holders/ServiceHolders.h"

namespace game {

HOLDERS(SocketO_Purchaser, SocketI_Purchase, SocketO_FacebookManager, SocketI_FacebookManager);

}
