/*
 * Registers the mission map entity and links its parts: C_LDunecrest reports to the right panel,
 * which passes updates and a question on to C_LPopupRecommended.
 */
#include "wiring/entities/CampaignEntities.h"
#include "framework/messaging/Connections.h"

namespace game {

REGISTER_COMPONENT(E_LCampaign);
static const Connections insideCampaign("E_LCampaign", R"(
    C_LCampaign_RightPanel.SocketO -> C_LPopupRecommended.SocketO: UpdateDunecrestInfo2
    C_LCampaign_RightPanel.SocketI -> C_LPopupRecommended.SocketO: GetRecommendedEnable
    C_LDunecrest.SocketO -> C_LCampaign_RightPanel.SocketO: ShowDunecrestInfo
)");
const Connections* E_LCampaign::inside() const { return &insideCampaign; }

}
