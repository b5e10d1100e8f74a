#pragma once
#include "engine/input/PointerEvent.h"
#include "engine/view/Camera.h"
#include "game.h"

namespace game {

class TMK_GraphicRaycaster;

// ---- not used by the game

// What the pointer met on one canvas.
struct RaycastResult {
    Ref<SceneObject> gameObject;
    Ref<TMK_GraphicRaycaster> module;
    float distance;  // from the camera, in metres; 0 on an overlay
    Vec2 screenPosition;
    int index;  // among all results
    int sortingOrder;
};

// Tells what lies under the pointer on the canvas of its object: the topmost graphic, and nothing below it.
// Things of the scene never stand in the way.
class TMK_GraphicRaycaster : public Component {
    COMPONENT(TMK_GraphicRaycaster, Component);
    OPTIONAL_FIELD(TargetCamera, Ref<Camera>);  // by itself, that of the canvas

public:
    Ref<Camera> EventCamera();
    void Raycast(const PointerEvent& event, std::vector<RaycastResult>& results);
};

}
