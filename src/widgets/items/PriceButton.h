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
    FIELD(lockObj, Ref<SceneObject>);
    FIELD(lockLevelTxt, Ref<Label>);

public:
    // Hidden at a price of 0.
    void Offer(int64_t price, int64_t oldPrice, Action<void()> buy);
    void Offer(Text price, Action<void()> buy);
    // On the last offer.
    void ShowDiscount(const Text& oldPrice, int percent);
    void ShowLock(int level);  // below that level of the account; it can still be pressed
    void Hide() { object()->setActive(false); }
};

}
