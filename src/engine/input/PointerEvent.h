#pragma once
#include "engine/math/Vector.h"
#include "engine/scene/SceneObject.h"

namespace engine {

enum class PointerButton : uint8_t { Left, Right, Middle };

// What a finger or the mouse does to a widget. Points are pixels of the screen from its lower left corner.
struct PointerEvent {
    int id = 0;  // of the finger; the mouse is 0, too, and keys are below it
    PointerButton button = PointerButton::Left;
    Vec2 position{0};
    Vec2 change{0};            // since the event before
    Vec2 pressPosition{0};     // where it went down
    Ref<SceneObject> pressed;  // the topmost widget that it went down on
    Ref<SceneObject> under;    // the topmost one under it now; null where there is none

    bool isFromKey() const { return id < 0; }
};

}
