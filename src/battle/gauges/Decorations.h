#pragma once
#include "battle/gauges/Widgets.h"

namespace game {

ENUM(MoveState, int32_t, Top = 0, Left = 1, Bottom = 2, Right = 3);

// Puts a widget of a camera's canvas where a place of the scene is seen. Answers how many units a metre has
// there: none behind the camera.
float PlaceOverScene(Rectangle& widget, const Camera& camera, Vec3 place);

// Keeps a plate, which lies on a canvas of the main camera, over its object.
class PlateOverScene : public Component {
    COMPONENT(PlateOverScene, Component);
    FIELD(plate, Ref<Rectangle>);

public:
    void onLateFrame() override;
};

// ---- not used by the game

// A light that runs along the inside of a frame, against the clock and without end.
class TrailBorder : public Component {
    COMPONENT(TrailBorder, Component);
    OPTIONAL_FIELD(imageBorderRectTrans, Ref<Rectangle>);  // else the parent
    OPTIONAL_FIELD(trail, Ref<Component>);                 // switched off at each corner
    FIELD(effectObj, Ref<SceneObject>);
    FIELD_WITH(timeToEndEged, 2, float);  // seconds for an upright edge
    FIELD_WITH(reducePix, 2, float);
    FIELD(moveState, MoveState);  // the first edge

public:
    void SetMove(MoveState edge);

    void onActivated() override;
    void onDeactivated() override;

private:
    Routine DelayStart();
};

// Keeps its object turned towards the camera, without tilting it.
class BillboardHelper : public Component {
    COMPONENT(BillboardHelper, Component);
    OPTIONAL_FIELD(CurrentCamera, Ref<Camera>);  // else the main one

public:
    void onFrame() override;
};

}
