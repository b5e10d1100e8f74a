#pragma once
#include "widgets/items/PriceButton.h"

namespace game {

constexpr int MostToBuy = 999'999;  // rounds or packs at once

// The price of supplies. Its lock is only a picture: the server decides.
class BuyButton : public PriceButton {
    COMPONENT(BuyButton, PriceButton);

public:
    void SetButton(Action<void()> buy, int64_t price, int64_t oldPrice, int level);
};

}
