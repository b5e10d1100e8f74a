#pragma once
#include "engine/scene/SceneObject.h"

namespace engine {

class Stage;
class StageRenderer;
struct Quality;

// Beside a camera that draws into a picture: it shows a thing of the scene as portraits do, in their light,
// on clear ground. That is costly, so the picture is drawn only when it is due.
class Studio : public Component {
    COMPONENT(Studio, Component);

public:
    bool isDue = false;

    // Moves the camera until all models below that object just fill its picture, and makes that due.
    // `turn`: heading, how far from above, tilt; degrees.
    void lookAt(const SceneObject& thing, Vec3 turn, float zoom = 1);
    void draw(StageRenderer& renderer, Stage& stage, const Quality& quality);

private:
    Vec3 middle_{0};
    float radius_ = 1;
};

}
