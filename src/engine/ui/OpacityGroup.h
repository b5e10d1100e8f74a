#pragma once
#include "engine/motion/Look.h"
#include "engine/scene/SceneObject.h"

namespace engine {

// Fades everything on its object and below it, and says whether that can be used. Groups within groups
// multiply.
class OpacityGroup : public Component, public HasOpacity {
    COMPONENT(OpacityGroup, Component);

public:
    float opacity() const override { return opacity_; }
    void setOpacity(float opacity) override { opacity_ = clamp01(opacity); }
    bool isInteractable() const { return interactable_; }
    void setInteractable(bool interactable) { interactable_ = interactable; }
    // Whether the pointer stops at widgets of the group; otherwise it goes through them.
    bool catchesPointer() const { return catchesPointer_; }
    void setCatchesPointer(bool catches) { catchesPointer_ = catches; }

    void onCanvasPass(CanvasPass& pass) override;

private:
    PRIVATE_FIELD_WITH(opacity_, 1, float);
    PRIVATE_FIELD_WITH(interactable_, true, bool);
    PRIVATE_FIELD_WITH(catchesPointer_, true, bool);
};

}
