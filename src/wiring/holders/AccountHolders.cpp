/*
 * Lists the four holders of AccountHolders.h in one place.
 */
#include "wiring/holders/AccountHolders.h"

namespace game {

HOLDERS(SocketI_ApiManager, SocketO_ApiManager, SocketI_DataManager, SocketO_DataManager);

}
