#pragma once
#include "framework/entity/Entity.h"
#include "screens/arsenal/supplies/BuyButton.h"
#include "wiring/holders/ArsenalHolders.h"

namespace game {

// A kind of ammunition: how much the player has, and what more costs.
class PurchaseAmmoInfo : public Component {
    COMPONENT(PurchaseAmmoInfo, Component);
    FIELD(nameText, Ref<Label>);
    FIELD(amountText, Ref<Label>);
    FIELD(goldButton, Ref<BuyButton>);
    FIELD(cashButton, Ref<BuyButton>);
};

// A list on the weapon's screen that sells its ammunition round by round.
class C_LArsenalAccessoryAmmo : public TMK_UIComponent {
    COMPONENT(C_LArsenalAccessoryAmmo, TMK_UIComponent);
    INPUTS(SocketI_LArsenalAccessoryAmmo);
    OUTPUTS(SocketO_LArsenalAccessoryAmmo);
    OPTIONAL_FIELD(openButton, Ref<Button>);
    OPTIONAL_FIELD(closeButton, Ref<Button>);
    FIELD(buyAmmoGroupObj, Ref<SceneObject>);
    FIELD(contentObj, Ref<SceneObject>);
    FIELD(PurchaseAmmoInfos, List<Ref<PurchaseAmmoInfo>>);

public:
    void SocketLink() override;
    void OnComponentCreate() override;
    void SocketUnlink() override;
    void OnComponentDestroy() override;

private:
    void SetWeapon(Ref<Weapon> weapon);
    void HandlePurchaseAmmo(int kind, int rounds, bool byCash);

    Ref<Weapon> weapon_;
};

}
