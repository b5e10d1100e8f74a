#pragma once
#include "core/Members.h"
#include <functional>

namespace core {

// Visits every scene object, component and asset that a value refers to, also inside lists, maps and records.
void visitReferences(const Type& type, const void* value, const std::function<void(Object&)>& visit);
void visitReferences(std::span<const Member> members, const void* from,
                     const std::function<void(Object&)>& visit);

}
