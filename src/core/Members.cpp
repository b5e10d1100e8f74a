#include "core/Members.h"

namespace core {

const Member* RecordType::find(std::string_view name) const {
    for (auto* type = this; type; type = type->base)
        for (auto& m : type->members)
            if (m.name == name) return &m;
    return nullptr;
}

}
