/*
 * Registers the nine reward entities. Only the energy popup connects its own parts, by the table
 * kept here.
 */
#include "wiring/entities/RewardEntities.h"
#include "framework/messaging/Connections.h"

namespace game {

REGISTER_COMPONENT(E_LSlotMachine);
REGISTER_COMPONENT(E_LPopupReward);
REGISTER_COMPONENT(E_LPopupLevel);
REGISTER_COMPONENT(E_LPopupBuyBooster);
REGISTER_COMPONENT(E_LPopupWatchAds);
REGISTER_COMPONENT(E_LPopupEnergy);
// Carries EnableTab from the popup to the cash shop on the same entity.
static const Connections insidePopupEnergy("E_LPopupEnergy", R"(
    C_LPopupEnergy.SocketO -> C_CashShop?.SocketO: EnableTab
)");
const Connections* E_LPopupEnergy::inside() const { return &insidePopupEnergy; }

REGISTER_COMPONENT(E_LPopupDailyGift);
REGISTER_COMPONENT(E_LPopupChest);
REGISTER_COMPONENT(E_ItemReward);

}
