/*
 * When the component is created, walks the fields of the layer's entity and adds to the object a
 * component for each field whose class descends from TMK_Component.
 */
#include "switchboard/C_NotOpenYet.h"
#include "engine/scene/SceneObject.h"

namespace game {

REGISTER_COMPONENT(C_NotOpenYet, OPERATION(OnBack));

Ref<C_NotOpenYet> C_NotOpenYet::of(const Ref<E_TMK_UI_Layer>& layer) {
    return layer ? layer->object()->get<C_NotOpenYet>() : nullptr;
}

// Climbs the chain of base classes. A null type, or one whose chain ends without meeting
// TMK_Component, gives false.
static bool isPart(const ComponentClass* type) {
    while (type && type != &TMK_Component::componentClass()) type = type->base;
    return type;
}

void C_NotOpenYet::onCreated() {
    auto entity = object()->get<E_TMK_UI_Layer>();
    entity->Components = List<Ref<TMK_Component>>::empty();
    for (auto& field : entity->type().members) {
        auto* type = field.type->className ? ComponentClass::find(field.type->className()) : nullptr;
        if (isPart(type)) entity->Components.add(object()->add(*type).as<TMK_Component>());
    }
}

}
