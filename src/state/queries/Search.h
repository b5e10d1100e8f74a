#pragma once
#include "core/List.h"
#include "core/Object.h"
#include "game.h"
#include <unordered_map>

namespace game {

// Goes from record to record. Where one of them is missing, so is what lies at the end:
//     follow(data, &GameConfig::BattleConfig, &BattleConfig::PVEConfig)
template <class R, class M, class Base, class... More>
auto follow(const Ref<R>& from, M Base::* member, More... more) {
    if constexpr (sizeof...(more) == 0)
        return from ? M((*from).*member) : M();
    else
        return follow(from ? (*from).*member : M(), more...);
}

// Finds the records of one long list by their id. The first question after the list was loaded indexes it.
template <class T> class IdIndex {
public:
    explicit IdIndex(int32_t T::* id) : id_(id) {}

    // The first record with that id, or null.
    Ref<T> find(const List<Ref<T>>& list, int id) {
        if (!list) return nullptr;
        if (!(list == list_) || list.size() != size_) index(list);
        auto place = places_.find(id);
        return place == places_.end() ? nullptr : list[place->second];
    }

private:
    void index(const List<Ref<T>>& list) {
        list_ = list;
        size_ = list.size();
        places_.clear();
        for (int i = 0; i < size_; ++i)
            if (list[i]) places_.emplace((*list[i]).*id_, i);
    }

    int32_t T::* id_;
    List<Ref<T>> list_;
    int size_ = 0;
    std::unordered_map<int, int> places_;
};

}
