/*
 * Composes the shop, the promotion screen and two popups, each from one component, so none needs
 * an inside table.
 */
#pragma once
#include "wiring/E_TMK_UI_Layer.h"

// The entities of the shop and its offers.
namespace game {

class C_CashShop;
class C_LPopupNewFeed;
class C_LPopupOffer;
class C_LPromotionPackage;

class E_LShopCash : public E_TMK_UI_Layer {
    COMPONENT(E_LShopCash, E_TMK_UI_Layer);
    // E_LPopupEnergy carries this component too; changes must suit both places.
    PART(C_CashShop);
};

class E_LPromotionPackage : public E_TMK_UI_Layer {
    COMPONENT(E_LPromotionPackage, E_TMK_UI_Layer);
    PART(C_LPromotionPackage);
};

class E_LPopupNewFeed : public E_TMK_UI_Popup {
    COMPONENT(E_LPopupNewFeed, E_TMK_UI_Popup);
    PART(C_LPopupNewFeed);
};

class E_LPopupOffer : public E_TMK_UI_Popup {
    COMPONENT(E_LPopupOffer, E_TMK_UI_Popup);
    PART(C_LPopupOffer);
};

}
