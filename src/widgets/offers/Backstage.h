#pragma once
#include "engine/scene/SceneObject.h"
#include "game.h"

namespace game {

// The part of the 3D scene that a picture of the menu shows. It stands in the scene only while the picture is
// visible, and its camera drifts a little unless it takes a still shot. The picture keeps its shape and
// covers the place it has.
class Backstage : public Component {
    COMPONENT(Backstage, Component);
    OPTIONAL_FIELD(scene, Ref<SceneObject>);  // none: another picture shows the same one

public:
    // Within the scene; null while it was never visible.
    Ref<SceneObject> find(std::string_view name) const {
        return stage_ ? stage_->findAnywhereBelow(name) : nullptr;
    }

    // Its camera goes nearer than it stands at rest, or back there.
    void StepCloser(bool closer);

    void onActivated() override;
    void onFrame() override;
    void onDeactivated() override;
    void onDestroyed() override;

private:
    void cover();

    Ref<SceneObject> stage_, camera_;
    Quat turn_{1, 0, 0, 0};  // of the camera at rest
    Vec3 place_{0};
};

// An image below such a picture: over it lies the figure that the scene's camera "FigureCamera" cuts out,
// with as many pixels as the screen has there.
class StageFigure : public Component {
    COMPONENT(StageFigure, Component);
    FIELD_WITH(slimness, 0.68f, float);  // width by height

public:
    void onLateFrame() override;
};

// Beside the animator of what always moves in the main menu: that moves only in frames that may draw the
// soldier, since each picture that reaches the window costs something.
class MovesWithFigure : public Component {
    COMPONENT(MovesWithFigure, Component);

public:
    void onFrame() override;

private:
    float missed_ = 0;  // frames
};

}
