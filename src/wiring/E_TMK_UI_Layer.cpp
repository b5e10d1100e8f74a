#include "wiring/E_TMK_UI_Layer.h"
#include "engine/scene/SceneObject.h"

namespace game {

REGISTER_COMPONENT(C_TMK_UI_Layer);
REGISTER_COMPONENT(E_TMK_UI_Layer);
REGISTER_COMPONENT(E_TMK_UI_TopBar);

Ref<C_TMK_UI_Layer> E_TMK_UI_Layer::C_TMK_UI_Layer() {
    if (!layerComponent_) layerComponent_ = object()->getOrAdd<game::C_TMK_UI_Layer>();
    return layerComponent_;
}

}
