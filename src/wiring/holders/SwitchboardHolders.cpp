/*
 * Hands both holders of the screen switchboard to HOLDERS.
 */
#include "wiring/holders/SwitchboardHolders.h"

namespace game {

HOLDERS(SocketI_UIManager, SocketO_UIManager);

}
