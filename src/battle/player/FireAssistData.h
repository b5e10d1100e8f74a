#pragma once
#include "engine/scene/SceneObject.h"
#include "game.h"

namespace engine {
class Camera;
}

namespace game {

// A point of a unit that lies near the crosshair.
struct FireAssistData : Object {
    FireAssistData(Ref<SceneObject> point, float distance) :
        ObjCollier(std::move(point)), distanceToCrossHair(distance) {}

    Ref<SceneObject> ObjCollier;
    float distanceToCrossHair;  // pixels
};

// Makes sure that `known` is the running camera named "Anim", if there is one. False when none is known.
bool FindAimCamera(Ref<Camera>& known);
// `radius` is meant for a screen 1920 wide, and counts twice through the scope.
float FireAssistRadius(const Ref<Camera>& camera, float radius);
float PixelsFromCrosshair(const Camera& camera, Vec3 point);  // infinite for what lies behind

}
