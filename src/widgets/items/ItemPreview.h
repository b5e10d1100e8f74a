#pragma once
#include "engine/scene/SceneObject.h"
#include "game.h"

namespace engine {
class Camera;
}

namespace game {

// Shows what stands below its `Root` on the image of its object: as large as fits, on clear ground, with as
// many pixels as the image has on the screen. The picture stays as it is until `Redraw` or `Swing`.
class ItemPreview : public Component {
    COMPONENT(ItemPreview, Component);
    FIELD_WITH(turn, (Vec3(24, 10, 0)), Vec3);  // heading, how far from above, tilt; degrees
    FIELD_WITH(zoom, 1, float);

public:
    const Ref<SceneObject>& Root();
    void Redraw() { isStale_ = true; }
    void Swing();  // turns it away and back

    void onActivated() override;
    void onLateFrame() override;
    void onDeactivated() override;
    void onDestroyed() override;

private:
    Ref<SceneObject> stage_, root_;
    Ref<Camera> eye_;
    float swing_ = 1;  // how much of it is over
    bool isStale_ = true;
};

}
