/*
 * Runs HOLDERS once over the header's structs, from the profile screen to the custom controls.
 */
#include "wiring/holders/ProfileHolders.h"

namespace game {

HOLDERS(SocketI_LProfile, SocketO_LProfile, SocketI_CreateNameRegion, SocketO_CreateNameRegion,
        SocketI_AvatarList, SocketO_AvatarList, SocketI_LSetting, SocketO_LSetting, SocketI_LSelectAccount,
        SocketO_LSelectAccount, SocketO_LCustomControll);

}
