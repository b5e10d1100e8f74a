/*
 * Composes the reward popups, the slot machine and a small item entity out of components. Most are
 * a single component on a popup or layer base. The energy popup differs: it carries a cash shop as
 * well and overrides inside to connect the two.
 */
#pragma once
#include "wiring/E_TMK_UI_Layer.h"

// The entities of the reward popups and the slot machine.
namespace game {

class C_CashShop;
class C_ItemReward;
class C_LPopupBuyBooster;
class C_LPopupChest;
class C_LPopupDailyGift;
class C_LPopupDailyQuest;
class C_LPopupEnergy;
class C_LPopupLevelUp;
class C_LPopupReward;
class C_LPopupWatchAds;
class C_LSlotMachine;

class E_LSlotMachine : public E_TMK_UI_Layer {
    COMPONENT(E_LSlotMachine, E_TMK_UI_Layer);
    PART(C_LSlotMachine);
};

class E_LPopupReward : public E_TMK_UI_Popup {
    COMPONENT(E_LPopupReward, E_TMK_UI_Popup);
    PART(C_LPopupReward);
};

class E_LPopupLevel : public E_TMK_UI_Popup {
    COMPONENT(E_LPopupLevel, E_TMK_UI_Popup);
    // The component's name ends in LevelUp, the entity's in Level.
    PART(C_LPopupLevelUp);
};

class E_LPopupBuyBooster : public E_TMK_UI_Popup {
    COMPONENT(E_LPopupBuyBooster, E_TMK_UI_Popup);
    PART(C_LPopupBuyBooster);
};

class E_LPopupWatchAds : public E_TMK_UI_Popup {
    COMPONENT(E_LPopupWatchAds, E_TMK_UI_Popup);
    PART(C_LPopupWatchAds);
};

class E_LPopupEnergy : public E_TMK_UI_Popup {
    COMPONENT(E_LPopupEnergy, E_TMK_UI_Popup);
    PART(C_LPopupEnergy);
    // The same component also forms the shop screen E_LShopCash, so a change to it affects both.
    PART(C_CashShop);

protected:
    const Connections* inside() const override;
};

class E_LPopupDailyGift : public E_TMK_UI_Popup {
    COMPONENT(E_LPopupDailyGift, E_TMK_UI_Popup);
    PART(C_LPopupDailyGift);
    // Gift and quest share one popup, but no table here connects them.
    PART(C_LPopupDailyQuest);
};

// Derives from the layer base, although its name says popup.
class E_LPopupChest : public E_TMK_UI_Layer {
    COMPONENT(E_LPopupChest, E_TMK_UI_Layer);
    PART(C_LPopupChest);
};

// Not a layer or popup of its own: its base is TMK_UIExtendEntity.
class E_ItemReward : public TMK_UIExtendEntity {
    COMPONENT(E_ItemReward, TMK_UIExtendEntity);
    PART(C_ItemReward);
};

}
