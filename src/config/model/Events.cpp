#include "config/model/Events.h"
#include "config/model/Common.h"
#include "config/model/Rewards.h"
#include "core/RecordTables.h"

namespace game {

RECORDS(eventsRecords, EventConfig, EventContent, EventData, InviteConfig, InviteCycle);

// Whether one of the sets is met whole: so many of each key. Sets without entries do not count.
template <class F> static bool passes(const List<Ref<DictionaryIntWrapper>>& sets, F countOf) {
    if (!sets || sets.isEmpty()) return true;
    for (auto& set : sets) {
        if (!set->Dictionary || set->Dictionary.isEmpty()) continue;
        bool met = true;
        for (auto& wanted : set->Dictionary) met = met && countOf(wanted.key) >= wanted.value;
        if (met) return true;
    }
    return false;
}

constexpr int Never = std::numeric_limits<int>::min();  // less than any number of times

bool EventData::PassIAPAmounts(const List<int>& PaymentIds) const {
    return passes(IAPAmounts, [&](int product) {
        if (!PaymentIds) return Never;
        auto bought = PaymentIds.span();
        return int(std::count(bought.begin(), bought.end(), product));
    });
}

bool EventData::PassRankMapPlay(const Map<int, int>& rankMapPlay) const {
    return passes(RankMapPlays, [&](int map) {
        int* plays = rankMapPlay ? rankMapPlay.find(map) : nullptr;
        return plays ? *plays : Never;
    });
}

}
