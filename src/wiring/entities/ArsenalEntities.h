/*
 * Declares entities as lists of parts. The parts are just forward-declared, so this header does
 * not need their definitions.
 */
#pragma once
#include "wiring/E_TMK_UI_Layer.h"

// The entities of the arsenal and the accessory screen.
namespace game {

class C_LArsenal;
class C_LArsenalAccessory;
class C_LArsenalAccessoryAmmo;
class C_LArsenalAccessoryHelper;
class C_LPopupBuyAmmo;

class E_LArsenal : public E_TMK_UI_Layer {
    COMPONENT(E_LArsenal, E_TMK_UI_Layer);
    PART(C_LArsenal);
};

class E_LArsenalAccessory : public E_TMK_UI_Layer {
    COMPONENT(E_LArsenalAccessory, E_TMK_UI_Layer);
    PART(C_LArsenalAccessory);
    PART(C_LArsenalAccessoryAmmo);
    PART(C_LArsenalAccessoryHelper);

public:
    // The name is asked for on each call and not stored, so it can change while the screen lives.
    Text GetLayerName() override;

protected:
    const Connections* inside() const override;
};

class E_LPopupBuyAmmo : public E_TMK_UI_Popup {
    COMPONENT(E_LPopupBuyAmmo, E_TMK_UI_Popup);
    PART(C_LPopupBuyAmmo);
};

}
