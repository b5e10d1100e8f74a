#pragma once
#include "config/model/Enumerations.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "widgets/AccessoryLevel.h"
#include "widgets/items/PriceButton.h"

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

}
