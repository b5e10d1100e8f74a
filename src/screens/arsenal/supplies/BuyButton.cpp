/*
 * Shows a price, or none when it is zero, and draws the lock for any level but zero.
 */
#include "screens/arsenal/supplies/BuyButton.h"
#include "text/Format.h"

namespace game {

REGISTER_COMPONENT(BuyButton);

void BuyButton::SetButton(Action<void()> buy, int64_t price, int64_t oldPrice, int level) {
    price ? Offer(price, oldPrice, std::move(buy)) : Offer("", std::move(buy));
    lockObj->setActive(level != 0);
    lockLevelTxt->setText(ToText(level));
}

}
