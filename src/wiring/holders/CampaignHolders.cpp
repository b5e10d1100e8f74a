/*
 * Lists the eight holders of CampaignHolders.h, including the four that nothing connects.
 */
#include "wiring/holders/CampaignHolders.h"

namespace game {

HOLDERS(SocketI_LCampaign_RightPanel, SocketO_LCampaign_RightPanel, SocketI_LDunecrest, SocketO_LDunecrest,
        SocketI_LCampaign, SocketO_LCampaign, SocketI_LHunting, SocketO_LHunting);

}
