#pragma once
#include "engine/motion/Animator.h"
#include "engine/ui/Image.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Toggle.h"
#include "framework/entity/Entity.h"
#include "screens/arsenal/supplies/BuyButton.h"
#include "widgets/items/Render3D.h"
#include "wiring/holders/ArsenalHolders.h"

namespace game {

struct Ammo;

// A kind of ammunition, and how many rounds of it the player wants.
class BuyAmmoInfo : public Component {
    COMPONENT(BuyAmmoInfo, Component);
    FIELD(Ef_Lighting, Ref<Animator>);  // answers each step
    FIELD(iconImg, Ref<Image>);
    FIELD(render3D, Ref<Render3D>);  // what is fired
    FIELD(nameTxt, Ref<Label>);
    FIELD(ammoTxt, Ref<Label>);    // what is owned
    FIELD(myToggle, Ref<Toggle>);  // switches the buttons below
    FIELD(subButton, Ref<Button>);
    FIELD(addButton, Ref<Button>);
    FIELD(subConfigButton, Ref<Button>);  // several packs at once
    FIELD(addConfigButton, Ref<Button>);
    FIELD(subValueText, Ref<Label>);
    FIELD(addValueText, Ref<Label>);
    FIELD(inputField, Ref<InputField>);
    FIELD(ammoGoldButton, Ref<BuyButton>);
    FIELD(ammoCashButton, Ref<BuyButton>);

public:
    using Buy = Action<void(int rounds, bool byCash)>;
    void SetInfo(int weapon, const Ref<Ammo>& ammo, int owned, Buy buy);  // hidden for what is not sold
    void AddAmmoToBuy(int64_t rounds);                                    // at least a pack

    void onCreated() override;

private:
    void HandleToggleChange(bool on);
    void Step(int rounds);
    void Choose(int64_t rounds);
    int PackSize() const;
    int BigStep() const;

    Ref<Ammo> ammo_;
    Buy buy_;
    int amount_ = 1;
};

// Sells the special ammunition of a weapon that the player owns.
class C_LPopupBuyAmmo : public TMK_UIComponent {
    COMPONENT(C_LPopupBuyAmmo, TMK_UIComponent);
    INPUTS(SocketI_LArsenalAccessoryAmmo);
    OUTPUTS(SocketO_LArsenalAccessoryAmmo);
    FIELD(closeButton, Ref<Button>);
    FIELD(quanlityText, Ref<Label>);    // rockets that are owned
    FIELD(lightObj, Ref<SceneObject>);  // where the weapon's own screen does not lie below
    FIELD(BuyAmmoInfos, List<Ref<BuyAmmoInfo>>);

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
