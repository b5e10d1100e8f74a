#pragma once
#include "engine/scene/SceneObject.h"
#include "game.h"

namespace engine {
class ModelRenderer;
}

namespace game {

// Houses lie in plain sight, so a unit comes out of the haze there, with all who ride on it; on land out of a
// cloud of dust. It can be hit from the first moment.
class Emergence : public Component {
    COMPONENT(Emergence, Component);
    FIELD_WITH(duration, 1, float);          // seconds
    OPTIONAL_FIELD(dust, Ref<SceneObject>);  // pooled

public:
    void Begin();  // also before the unit is activated

    void onLateFrame() override;
    void onDeactivated() override;

private:
    void RaiseDust() const;
    void Show(float opacity);

    std::optional<float> age_;
    List<Ref<ModelRenderer>> faded_ = List<Ref<ModelRenderer>>::empty();
};

}
