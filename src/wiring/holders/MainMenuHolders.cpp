/*
 * Runs HOLDERS once over the five structs of the main menu's header.
 */
#include "wiring/holders/MainMenuHolders.h"

namespace game {

HOLDERS(SocketI_LMainMenu, SocketO_LMainMenu, SocketI_LTeamHelper, SocketO_LTeamHelper, SocketO_ChatHelper);

}
