/*
 * Fills the widgets that item panels share and turns presses into the panel's callbacks. The
 * static helpers skip a missing widget, so the methods above them can set whatever a panel might
 * have. Purchase and ShowEquip bind an item's id into a button's action, and a press reaches the
 * owner through OnPurchase, OnEquipment or OnLock.
 */
#include "widgets/items/ItemPanel.h"
#include "state/ExtendedPlayerData.h"
#include "text/Casing.h"
#include "text/Format.h"
#include "text/Phrase.h"

namespace game {

REGISTER_COMPONENT(ItemPanel);

void ItemPanel::SetText(const Ref<Label>& label, const Text& text) {
    if (label) label->setText(text ? text : "");
}

void ItemPanel::SetActive(const Ref<SceneObject>& object, bool active) {
    if (object) object->setActive(active);
}

// The old handlers go before the new one is added; otherwise a panel shown twice would act twice
// on one press.
void ItemPanel::SetButton(const Ref<Button>& button, Action<void()> act) {
    if (!button) return;
    button->object()->setActive(bool(act));
    button->onClick.removeAll();
    if (act) button->onClick.add(std::move(act));
}

void ItemPanel::Offer(const Ref<PriceButton>& button, int price, int oldPrice, Action<void()> buy) {
    if (button) button->Offer(price, oldPrice, std::move(buy));
}

void ItemPanel::ShowName(const Text& name, const Text& description) {
    SetText(nameTxt, NameInCapitals(name, name ? translate(name) : ""));
    SetText(desTxt, description ? translate(description) : "");
}

void ItemPanel::DeactiveAllButton() {
    for (auto& button : {cashButton, goldButton})
        if (button) button->Hide();
    for (auto& button : {equipButton, equippedButton}) SetButton(button, nullptr);
}

void ItemPanel::ShowEquip(int id, bool equipped) {
    // The empty lambda still counts as an action, so the button shows although a press does
    // nothing. The other button is left as it was, so DeactiveAllButton has to run first when the
    // state changes.
    if (equipped) return SetButton(equippedButton, [] {});
    SetButton(equipButton, [=, this] { OnEquipment(id); });
}

void ItemPanel::ShowLevel(bool isOwned, int level, int top) {
    if (LockInfo) LockInfo->EnableBorder(!isOwned);
    if (!upgradeInfo) return;
    upgradeInfo->EnableBorder(isOwned);
    upgradeInfo->SetInfo(float(level), float(top), float(top), true, false);
}

void ItemPanel::OfferForCash(int id, int price, int oldPrice, int level, Action<void()> buy) {
    bool isLocked = player().AccountLevel < level;
    Offer(cashButton, price, oldPrice, isLocked ? Action<void()>([=, this] { OnLock(id); }) : buy);
    // ShowLock comes after Offer, which switches the lock off. With account level 3 and a required
    // level of 5 the lock shows and a press calls OnLock.
    if (cashButton) cashButton->ShowLock(level);
}

Action<void()> ItemPanel::Purchase(int id, bool byCash) {
    return [=, this] { OnPurchase(id, byCash); };
}

}
