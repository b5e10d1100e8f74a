#pragma once
#include "engine/scene/SceneObject.h"
#include "game.h"

namespace game {

// A point of a unit that lies near the crosshair.
struct FireAssistData {
    using BytesMayMove = void;
    Ref<SceneObject> ObjCollier;
    float distanceToCrossHair = 0;  // pixels
};

}
