/*
 * Runs HOLDERS once over the header's fourteen structs; the two ItemReward halves stand apart in
 * the list, as they do in the header.
 */
#include "wiring/holders/RewardHolders.h"

namespace game {

HOLDERS(SocketI_LPopupEnergy, SocketO_LPopupEnergy, SocketI_LPopupDailyGift, SocketO_LPopupDailyGift,
        SocketI_LPopupReward, SocketO_LPopupReward, SocketO_LPopupWatchAds, SocketI_PopupBuyBooster,
        SocketO_PopupBuyBooster, SocketO_ItemReward, SocketI_LSlotMachine, SocketO_LSlotMachine,
        SocketO_SpinHelper, SocketI_ItemReward);

}
