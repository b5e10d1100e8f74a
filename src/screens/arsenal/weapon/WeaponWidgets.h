#pragma once
#include "config/model/Enumerations.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "widgets/AccessoryLevel.h"

namespace game {

// The button of a slot, with its levels and a line to its place on the weapon.
class SlotMarker : public Component {
    COMPONENT(SlotMarker, Component);
    FIELD(slot, AccessoryType);
    FIELD(button, Ref<Button>);
    FIELD(levels, Ref<AccessoryLevel>);
    FIELD(line, Ref<Rectangle>);  // with its pivot at its left end
    FIELD(lockObj, Ref<SceneObject>);
    FIELD(hintObj, Ref<SceneObject>);  // its next level frees another slot
    FIELD(waitObj, Ref<SceneObject>);

public:
    void PointAt(Vec3 place);  // of the world, as widgets have it
};

constexpr int MostToBuy = 999'999;  // rounds or packs at once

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
    void Hide() { object()->setActive(false); }
};

}
