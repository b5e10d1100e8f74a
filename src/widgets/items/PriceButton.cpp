#include "widgets/items/PriceButton.h"
#include "state/queries/Times.h"
#include "text/ArsenalTexts.h"
#include "text/Format.h"

namespace game {

REGISTER_COMPONENT(PriceButton);

void PriceButton::Offer(int64_t price, int64_t oldPrice, Action<void()> buy) {
    if (price == 0) return Hide();
    Offer(ConfigDataHelper::GetCurrencyFormat(price), std::move(buy));
    if (oldPrice > price)
        ShowDiscount(ConfigDataHelper::GetCurrencyFormat(oldPrice),
                     int(float(oldPrice - price) / float(oldPrice) * 100));
}

void PriceButton::Offer(Text price, Action<void()> buy) {
    object()->setActive(true);
    priceText->setText(std::move(price));
    discountObj->setActive(false);
    ShowForSale(bool(buy));
    button->onClick.removeAll();
    if (buy) button->onClick.add(std::move(buy));
}

void PriceButton::OfferEndOfWait(int gold, Action<void()> buy) {
    if (gold == 0) return Hide();
    Offer(Format(WeaponScreen::EndWait(), ConfigDataHelper::GetCurrencyFormat(gold)), std::move(buy));
}

// A button that is off fades, and dark letters with it.
void PriceButton::ShowForSale(bool isForSale) {
    constexpr Color Light{1, 0.97f, 0.88f, 1};
    button->setInteractable(isForSale);
    if (!ink_) ink_ = priceText->color();
    for (auto& label : object()->getAllBelow<Label>(true))
        if (label == priceText || label->object()->name() == "Icon")
            label->setColor(isForSale ? *ink_ : Light);
}

void PriceButton::ShowDiscount(const Text& oldPrice, int percent) {
    discountObj->setActive(true);
    discountText->setText(Format("{0}  -{1}%", ConfigDataHelper::StrikeThrough(oldPrice), percent));
}

}
