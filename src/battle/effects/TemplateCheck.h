#pragma once
#include "engine/scene/SceneObject.h"
#include "game.h"

namespace game {

// Logs in red which part an object lacks; without an object, `otherwise`.
void ReportMissing(const SceneObject* object, const Text& part, const Text& otherwise);

// Fills an empty reference from the object, or reports it.
template <class T>
void FindPart(Ref<T>& part, const SceneObject* object, const Text& name, const Text& otherwise) {
    if (part) return;
    if constexpr (std::is_base_of_v<Component, T>)
        if (object) part = object->get<T>();
    if (!part) ReportMissing(object, name, otherwise);
}

}
