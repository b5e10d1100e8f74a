#pragma once
#include "engine/scene/SceneObject.h"
#include "game.h"

namespace engine {
class Camera;
class ModelRenderer;
}

namespace game {

// Shows what stands below its `Root` on the image of its object: as large as fits, on clear ground, with as
// many pixels as the image has on the screen. Drawing is costly, so the picture stays as it is
// until `Redraw` finds other models there.
class ItemPreview : public Component {
    COMPONENT(ItemPreview, Component);
    FIELD_WITH(turn, (Vec3(24, 10, 0)), Vec3);  // heading, how far from above, tilt; degrees
    FIELD_WITH(zoom, 1, float);

public:
    bool followsQuality = false;  // square, with the pixels that the quality of graphics allows

    const Ref<SceneObject>& Root();
    void Redraw() { isStale_ = true; }
    void Swing();  // turns it away and back, unless there is no graphics card

    void onActivated() override;
    void onLateFrame() override;
    void onDeactivated() override;
    void onDestroyed() override;

private:
    bool FitPicture();  // these two say whether anything has changed
    bool FindModels();

    Ref<SceneObject> stage_, root_;
    Ref<Camera> eye_;
    List<Ref<ModelRenderer>> shown_;
    float swing_ = 1;  // how much of it is over
    bool isStale_ = true;
};

}
