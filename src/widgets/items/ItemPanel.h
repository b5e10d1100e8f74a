#pragma once
#include "widgets/WeaponAbility.h"
#include "widgets/items/ItemCells.h"
#include "widgets/items/PriceButton.h"

namespace game {

// What the panels of all items have: a name, and the buttons that buy and equip. A panel only shows and
// tells; its owner asks the server and shows the item again. Every widget may be missing, so that one class
// serves a small card as well as a whole screen.
class ItemPanel : public Component {
    COMPONENT(ItemPanel, Component);
    OPTIONAL_FIELD(nameTxt, Ref<Label>);
    OPTIONAL_FIELD(desTxt, Ref<Label>);
    OPTIONAL_FIELD(cashButton, Ref<PriceButton>);
    OPTIONAL_FIELD(goldButton, Ref<PriceButton>);
    OPTIONAL_FIELD(equipButton, Ref<Button>);
    OPTIONAL_FIELD(equippedButton, Ref<Button>);      // in its place, on what is equipped
    OPTIONAL_FIELD(upgradeInfo, Ref<WeaponAbility>);  // levels bought, of all
    OPTIONAL_FIELD(LockInfo, Ref<WeaponAbility>);     // its border marks what is not owned

public:
    // Each is told the item's id.
    Action<void(int, bool byCash)> OnPurchase;
    Action<void(int)> OnEquipment, OnLock;

protected:
    static void SetText(const Ref<Label>& label, const Text& text);
    static void SetActive(const Ref<SceneObject>& object, bool active);
    static void SetButton(const Ref<Button>& button, Action<void()> act);  // hidden without one
    static void Offer(const Ref<PriceButton>& button, int price, int oldPrice, Action<void()> buy);

    void ShowName(const Text& name, const Text& description);  // terms, or the words themselves
    virtual void DeactiveAllButton();
    void ShowEquip(int id, bool equipped);
    void ShowLevel(bool isOwned, int level, int top);
    // Below that level of the account, the cash button says so instead of buying.
    void OfferForCash(int id, int price, int oldPrice, int level, Action<void()> buy);
    Action<void()> Purchase(int id, bool byCash);
};

}
