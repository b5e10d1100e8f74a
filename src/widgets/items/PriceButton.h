#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "game.h"

namespace game {

// A button that names a price, and the one that it had before an offer.
class PriceButton : public Component {
    COMPONENT(PriceButton, Component);
    FIELD(button, Ref<Button>);
    FIELD(priceText, Ref<Label>);
    FIELD(discountObj, Ref<SceneObject>);
    FIELD(discountText, Ref<Label>);

public:
    // Hidden at a price of 0.
    void Offer(int64_t price, int64_t oldPrice, Action<void()> buy);
    void Offer(Text price, Action<void()> buy);
    void ShowDiscount(const Text& oldPrice, int percent);  // on the last offer
    void Hide() { object()->setActive(false); }
};

}
