#pragma once
#include "core/Map.h"

namespace game {

// Tables that say from where on a value holds. The last key in stored order that is not above the target
// decides, so their keys ascend. `below` holds where no key does.
template <class K, class V> V lastUpTo(const core::Map<K, V>& table, K target, V below = V()) {
    V found = below;
    if (table)
        for (auto& entry : table)
            if (entry.key <= target) found = entry.value;
    return found;
}

}
