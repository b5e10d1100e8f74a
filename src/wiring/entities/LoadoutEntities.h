/*
 * Declares three single-part entities, of which just E_LPopupRecommended has the popup base.
 */
#pragma once
#include "wiring/E_TMK_UI_Layer.h"

// The entities of the loadout, upgrade and recommended-gear popups.
namespace game {

class C_LBackpack;
class C_LPopupRecommended;
class C_LPopupUpgrade;

class E_LBackpack : public E_TMK_UI_Layer {
    COMPONENT(E_LBackpack, E_TMK_UI_Layer);
    PART(C_LBackpack);
};

class E_LPopupRecommended : public E_TMK_UI_Popup {
    COMPONENT(E_LPopupRecommended, E_TMK_UI_Popup);
    // The same component is also a part of E_LCampaign, so a change to it reaches the mission map
    // too.
    PART(C_LPopupRecommended);
};

class E_LPopupUpgrade : public E_TMK_UI_Layer {
    COMPONENT(E_LPopupUpgrade, E_TMK_UI_Layer);
    PART(C_LPopupUpgrade);
};

}
