/*
 * Hands all nine holders of the top bar's header to HOLDERS.
 */
#include "wiring/holders/TopBarHolders.h"

namespace game {

HOLDERS(SocketI_Topbar, SocketO_Topbar, SocketI_CCurrency, SocketO_CCurrency, SocketI_CharacterRender,
        SocketO_CharacterRender, SocketO_ModelCamera, SocketO_LBgCenter, SocketO_LFeature);

}
