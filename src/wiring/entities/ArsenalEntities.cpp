#include "wiring/entities/ArsenalEntities.h"
#include "framework/messaging/Connections.h"

namespace game {

REGISTER_COMPONENT(E_LArsenal);
REGISTER_COMPONENT(E_LArsenalAccessory);
static const Connections insideArsenalAccessory("E_LArsenalAccessory", R"(
    C_LArsenalAccessoryAmmo.SocketO -> C_LArsenalAccessory.SocketO: HideLoading ShowLoading ShowPopupConfirm
        ShowPopupOk OnWeaponChange
    C_LArsenalAccessoryAmmo.SocketI -> C_LArsenalAccessory.SocketI: BuyAmmo GetAccount
    C_LArsenalAccessory.SocketO -> C_LArsenalAccessoryAmmo.SocketO: OnPurchaseWeaponSuccess
)");
const Connections* E_LArsenalAccessory::inside() const { return &insideArsenalAccessory; }

REGISTER_COMPONENT(E_LPopupBuyAmmo);

}
