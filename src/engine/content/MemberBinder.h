#pragma once
#include "core/Members.h"
#include "engine/scene/SceneObject.h"
#include <functional>

namespace engine {

// The object itself or one of its components, whichever a reference of this type may point to; or null.
Object* acceptedOf(SceneObject& object, const Type& type);

// What a member of a component refers to within its template: an object of this name or path that is, or has,
// what the member takes; or a component whose class has this name. The nearest counts: first what lies on and
// below the component's object, then around its parents. Upper and lower case are the same.
Object* findInTemplate(const Component& component, std::string_view name, const Type& type);

// Binds the members that content did not name to the objects of their own names; a list takes what the
// children of that object have. Gives those that are still null though code relies on them.
std::vector<const Member*> bindByName(Component& component,
                                      const std::function<bool(const Member&)>& isNamed);

}
