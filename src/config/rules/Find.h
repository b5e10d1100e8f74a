#pragma once
#include "core/List.h"
#include "core/Object.h"

namespace game {

// The first record whose member has that value, or null. A missing list holds nothing, and null entries are
// passed over:
//     find(account->WeaponInfos, &WeaponInfo::WeaponID, 26)
template <class T, class Base, class M, class V>
core::Ref<T> find(const core::List<core::Ref<T>>& list, M Base::* member, const V& value) {
    if (!list) return nullptr;
    for (auto& entry : list.span())
        if (entry && (*entry).*member == value) return entry;
    return nullptr;
}

// For a walk over a list that may be missing.
template <class T> core::List<T> orEmpty(const core::List<T>& list) {
    return list ? list : core::List<T>::empty();
}

// How many entries; a missing list has none.
template <class T> int count(const core::List<T>& list) { return list ? list.size() : 0; }

// The entry at that place, or a default beyond the list.
template <class T> T at(const core::List<T>& list, int i, T otherwise = T()) {
    return list && i >= 0 && i < list.size() ? list[i] : otherwise;
}

}
