#pragma once
#include "account/Answer.h"
#include "account/C_DataManager.h"
#include "config/model/Account.h"
#include "config/model/GameConfig.h"
#include "config/model/api/Account.h"
#include "config/model/api/Arsenal.h"
#include "config/model/api/Battle.h"
#include "config/model/api/Friends.h"
#include "config/model/api/Rewards.h"
#include "config/model/api/Supplies.h"
#include "config/model/api/Versions.h"
#include "config/rules/Find.h"
#include "state/Config.h"
#include "state/ConfigDataHelper.h"
#include "state/ExtendedPlayerData.h"

// What the sources of the account cache share.
namespace game {

// Null while the account is not present.
inline AccountInfo* accountInfo() {
    return C_DataManager::AccountDataNull() ? nullptr : C_DataManager::GetAccountData()->AccountInfo.get();
}

// The owned record with that id, or null:
//     owned(&GetAccountResponseData::ArmorInfos, &ArmorInfo::ArmorID, 3)
template <class T> Ref<T> owned(List<Ref<T>> GetAccountResponseData::* list, int T::* member, int id) {
    auto account = C_DataManager::GetAccountData();
    return account ? find((*account).*list, member, id) : nullptr;
}

// While one lives, others who want the same list wait, so that the server is asked once. But whoever asks may
// be waiting for the end of an order: who must not wait for that does not wait here either.
class OneAsks {
public:
    explicit OneAsks(GameMutex& request) : lock_(request, std::defer_lock) {
        if (api::mayWaitForOrders()) lock_.lock();
    }

private:
    std::unique_lock<GameMutex> lock_;
};

// Asks, and keeps the answer unless the player has changed accounts meanwhile.
template <class T, class F> void fetch(Response<T>& kept, F ask) {
    int account = C_DataManager::accounts;
    Response<T> answer = api::betweenOrders(ask);
    if (account == C_DataManager::accounts) kept = answer;
}
// Asks only while nothing is kept. After no answer, or a refusal, it asks again. What comes to be kept while
// the answer is on its way is newer, and stays.
template <class T, class F> const Response<T>& once(Response<T>& kept, F ask) {
    auto isMissing = [&] { return !kept || (!isOk(kept) && !kept->Data); };
    if (!isMissing()) return kept;
    Response<T> answer;
    fetch(answer, ask);
    if (isMissing()) kept = answer;
    return kept;
}
// The same, where a failure counts as no answer.
template <class T, class F> Response<T> onceOrNull(Response<T>& kept, F ask) {
    return orElse(Response<T>(), [&] { return once(kept, ask); });
}

// What a kept answer holds; both are made where there is none.
template <class T> T& dataOf(Response<T>& kept) {
    if (!kept) {
        kept = make<HttpResponse<T>>();
        kept->ReturnCode = ReturnCode::OK;
    }
    if (!kept->Data) kept->Data = make<T>();
    return *kept->Data;
}

// Puts a changed record in the place of every one with its name; says whether there was one.
template <class T, class Id> bool replace(const List<Ref<T>>& owned, const Ref<T>& changed, Id T::* id) {
    bool found = false;
    for (int i = 0; i < count(owned); ++i)
        if (owned[i] && (*owned[i]).*id == (*changed).*id) {
            owned[i] = changed;
            found = true;
        }
    return found;
}

// The same; one that is new comes last.
template <class T, class Id> void put(List<Ref<T>>& owned, const Ref<T>& changed, Id T::* id) {
    if (!changed) return;
    if (!owned) owned = List<Ref<T>>::empty();
    if (!replace(owned, changed, id)) owned.add(changed);
}

// Takes records that the server has changed into a list of owned ones, by the member that names them. A new
// list comes in place of the old one, which a screen may still be showing.
template <class T, class Id> void merge(List<Ref<T>>& owned, const List<Ref<T>>& changed, Id T::* id) {
    auto merged = orEmpty(owned).copy();
    for (auto& record : orEmpty(changed)) {
        if (auto known = find(merged, id, (*record).*id))
            merged[merged.indexOf(known)] = record;
        else
            merged.add(record);
    }
    owned = merged;
}

// Equal ones keep their order. For short lists.
template <class T, class F> void sort(const List<Ref<T>>& list, F isBefore) {
    auto all = list.span();
    for (auto next = all.begin(); next != all.end(); ++next)
        std::rotate(std::upper_bound(all.begin(), next, *next, isBefore), next, next + 1);
}

template <class T, class F> void removeIf(const List<Ref<T>>& list, F isGone) {
    for (int i = count(list) - 1; i >= 0; --i)
        if (list[i] && isGone(list[i])) list.removeAt(i);
}

}
