/*
 * Declares four layer entities that hold a single part each and override nothing, so they add no
 * message table of their own.
 */
#pragma once
#include "wiring/E_TMK_UI_Layer.h"

// The entities of the armour, supporter and turret screens.
namespace game {

class C_LArsenalShield;
class C_LArsenalSupporter;
class C_LArsenalTurret;
class C_LPopupSupporter;

class E_LArsenalShield : public E_TMK_UI_Layer {
    COMPONENT(E_LArsenalShield, E_TMK_UI_Layer);
    PART(C_LArsenalShield);
};

class E_LArsenalSupporter : public E_TMK_UI_Layer {
    COMPONENT(E_LArsenalSupporter, E_TMK_UI_Layer);
    PART(C_LArsenalSupporter);
};

class E_LArsenalTurret : public E_TMK_UI_Layer {
    COMPONENT(E_LArsenalTurret, E_TMK_UI_Layer);
    PART(C_LArsenalTurret);
};

// This one has the layer base too, unlike E_LPopupOk, which is built on E_TMK_UI_Popup.
class E_LPopupSupporter : public E_TMK_UI_Layer {
    COMPONENT(E_LPopupSupporter, E_TMK_UI_Layer);
    PART(C_LPopupSupporter);
};

}
