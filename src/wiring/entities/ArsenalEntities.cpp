/*
 * Registers the arsenal entities and links two parts of the accessory screen: purchases and dialog
 * requests go from the ammo part to the main part, and news of a weapon purchase comes back.
 */
#include "wiring/entities/ArsenalEntities.h"
#include "framework/messaging/Connections.h"
#include "wiring/holders/ArsenalHolders.h"

namespace game {

REGISTER_COMPONENT(E_LArsenal);
REGISTER_COMPONENT(E_LArsenalAccessory);
static const Connections insideArsenalAccessory("E_LArsenalAccessory", R"(
    C_LArsenalAccessoryAmmo.SocketO -> C_LArsenalAccessory.SocketO: HideLoading ShowLoading ShowPopupConfirm
        ShowPopupOk OnWeaponChange
    C_LArsenalAccessoryAmmo.SocketI -> C_LArsenalAccessory.SocketI: BuyAmmo GetAccount
    C_LArsenalAccessory.SocketO -> C_LArsenalAccessoryAmmo.SocketO: OnPurchaseWeaponSuccess
)");
Text E_LArsenalAccessory::GetLayerName() {
    // The screen's output socket is asked first. An empty answer falls back to the base name,
    // qualified by its class so that the call does not recurse into this override.
    Text kind = outputs<SocketO_LArsenalAccessory>(*this)->GetLayerName->Call();
    return kind.isEmpty() ? E_TMK_UI_Layer::GetLayerName() : kind;
}
const Connections* E_LArsenalAccessory::inside() const { return &insideArsenalAccessory; }

REGISTER_COMPONENT(E_LPopupBuyAmmo);

}
