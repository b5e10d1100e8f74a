/*
 * Shows a price on a button, with an optional discount and a lock. Both Offer overloads end in the
 * one that takes text, which resets the button, so ShowDiscount and ShowLock have to follow it.
 */
#include "widgets/items/PriceButton.h"
#include "net/api/Orders.h"
#include "state/ExtendedPlayerData.h"
#include "state/queries/Times.h"
#include "text/Format.h"

namespace game {

REGISTER_COMPONENT(PriceButton);

void PriceButton::Offer(int64_t price, int64_t oldPrice, Action<void()> buy) {
    if (price == 0) return Hide();
    Offer(ConfigDataHelper::GetCurrencyFormat(price), [price, buy = std::move(buy)] {
        // Stays alive until buy returns, so the price is noted for as long as the purchase is
        // being started.
        const api::Pressed pressed({price});
        buy();
    });
    // The percentage is cut, not rounded: from 300 down to 200 gives 33. An old price of 0 means
    // no discount and also avoids a division by zero.
    if (oldPrice)
        ShowDiscount(ConfigDataHelper::GetCurrencyFormat(oldPrice),
                     int(float(oldPrice - price) / float(oldPrice) * 100));
}

void PriceButton::Offer(Text price, Action<void()> buy) {
    object()->setActive(true);
    priceText->setText(std::move(price));
    discountObj->setActive(false);
    lockObj->setActive(false);
    button->onClick.removeAll();
    button->onClick.add(std::move(buy));
}

void PriceButton::ShowDiscount(const Text& oldPrice, int percent) {
    discountObj->setActive(true);
    discountText->setText(Format("{0}  {1}%", ConfigDataHelper::StrikeThrough(oldPrice), percent));
}

void PriceButton::ShowLock(int level) {
    lockObj->setActive(player().AccountLevel < level);
    lockLevelTxt->setText(ToText(level));
}

}
