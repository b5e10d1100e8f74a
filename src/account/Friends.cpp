// Friends, players that were searched for, and players met in private chat.
#include "account/Common.h"
#include "codec/Json.h"
#include "config/model/Leaderboards.h"
#include "engine/thread/Future.h"
#include "text/Casing.h"

namespace game {

using Player = Ref<PlayerInfoLeaderboard>;
constexpr auto Id = &PlayerInfoLeaderboard::AccountId;

// A missing response, missing data and a missing list come out as an empty list, so callers can
// loop without checks. Where there is a list it is the kept one and not a copy: UnFriend removes
// from it in place.
template <class T> static List<Player> playersIn(const Response<T>& response) {
    return orEmpty(response && response->Data ? response->Data->Friends : nullptr);
}

// ---- the friend list

Response<GetFriendResponseData> C_DataManager::GetFriend(Ref<GetFriendRequestData> request) {
    if (CheckTutorialMode()) return friends_;
    return once(friends_, [&] { return ask(SocketI->GetFriend, request); });
}

// The hub says that somebody has asked or accepted, came or left. However often it does, one question is
// under way at a time, and one more follows for what was said meanwhile.
void C_DataManager::OnGetFriend() {
    friendsAreStale_ = true;
    if (!fetchesFriends_) FetchFriends();
}

void C_DataManager::FetchFriends() {
    // Cleared before the question goes out, so that an OnGetFriend during the wait sets it again
    // and goOn then asks once more.
    friendsAreStale_ = false;
    fetchesFriends_ = true;
    // Has to run after a failure as well as after an answer: with fetchesFriends_ left set,
    // OnGetFriend would start no further fetch.
    auto goOn = [self = Ref<C_DataManager>(this)] {
        if (!self) return;
        self->fetchesFriends_ = false;
        if (self->friendsAreStale_) self->FetchFriends();
    };
    startFuture([self = Ref<C_DataManager>(this)] {
        return api::betweenOrders([&] { return ask(self->SocketI->GetFriend, nullptr); });
    })
        ->onSuccess([self = Ref<C_DataManager>(this), goOn](Response<GetFriendResponseData> response) {
            goOn();
            if (self) self->TakeFriends(response, true);
        })
        ->onError(goOn);
}

void C_DataManager::TakeFriends(const Response<GetFriendResponseData>& response, bool isNoticed) {
    if (!isOk(response) || !response->Data) return;
    // Must come before friends_ is replaced. A notice survives only if nothing was kept or the new
    // data differs from the kept data, compared as JSON text.
    isNoticed &= !friends_ || codec::toJson(response->Data) != codec::toJson(friends_->Data);
    friends_ = response;
    auto friends = playersIn(response);
    // The same players may stand among the search results, whose records would otherwise keep
    // their old state.
    UpdateListSearchFriend(nullptr, friends);
    tell(SocketO->OnFriendChange, friends, nullptr, isNoticed);
}

void C_DataManager::RenewFriends() {
    if (friends_)
        TakeFriends(AskAgain<GetFriendResponseData>([&] { return ask(SocketI->GetFriend, nullptr); }), false);
}

// News of several players changes the list as a whole; news of one names him. Nothing is kept before the list
// was fetched: a part of it would pass for the whole from then on.
void C_DataManager::UpdateListFriend(const Player& one, const List<Player>& several) {
    if (!count(several) && !one) return;
    List<Player> unfetched;
    // Before the first fetch the change goes into a temporary list, which serves the event below
    // and is then dropped.
    auto& friends = friends_ ? dataOf(friends_).Friends : unfetched;
    for (auto& player : count(several) ? several : List<Player>{one}) put(friends, player, Id);
    tell(SocketO->OnFriendChange, friends, count(several) ? nullptr : one, false);
}
void C_DataManager::UpdateListSearchFriend(const Player& one, const List<Player>& several) {
    auto found = playersIn(foundPlayers_);
    if (found.isEmpty() || (!count(several) && !one)) return;
    // Works on the kept results themselves. Unlike put, replace adds nobody, so players outside
    // the search do not slip into its results.
    for (auto& player : count(several) ? several : List<Player>{one}) replace(found, player, Id);
    tell(SocketO->OnSearchFriendChange, found, count(several) ? nullptr : one);
}

Response<AddFriendResponseData> C_DataManager::AddFriend(Ref<AddFriendRequestData> request) {
    auto answer = change([&] { return ask(SocketI->AddFriend, request); });
    if (answer.isRefused()) OnGetFriend();  // the other has acted meanwhile
    if (!answer) return answer;
    UpdateListFriend(answer->Friend, answer->Friends);
    UpdateListSearchFriend(answer->Friend, answer->Friends);
    return answer;
}

Response<UnFriendResponseData> C_DataManager::UnFriend(Ref<UnFriendRequestData> request) {
    auto answer = change([&] { return ask(SocketI->UnFriend, request); });
    if (!answer.isOk() || !friends_) return answer;
    auto friends = playersIn(friends_);
    // An answer that names no ids stands for the removal of the one player who was asked for.
    auto gone = answer && count(answer->friendIds) ? answer->friendIds : List<Text>{request->FriendID};
    removeIf(friends, [&](auto& player) { return gone.contains(player->AccountId); });
    auto found = playersIn(foundPlayers_);  // strangers again, who can be asked
    for (auto& player : found)
        if (gone.contains(player->AccountId)) player->State = FriendType::None;
    tell(SocketO->OnFriendChange, friends, nullptr, false);
    if (!found.isEmpty()) tell(SocketO->OnSearchFriendChange, found, nullptr);
    return answer;
}

// ---- searching

Response<SearchFriendResponseData> C_DataManager::SearchFriend(Ref<SearchFriendRequestData> request,
                                                               int tab) {
    constexpr int Everybody = 0, Accepted = 1, Requests = 2;
    if (tab == Everybody)
        return foundPlayers_ = api::betweenOrders([&] { return ask(SocketI->SearchFriend, request); });
    // An unknown tab gets the last result unchanged. The two tabs below are served from the kept
    // friend list without asking the server.
    if (tab != Accepted && tab != Requests) return foundPlayers_;
    // Dropped first so that dataOf makes a new response; a result handed out earlier keeps its own
    // list.
    foundPlayers_ = nullptr;
    auto& found = dataOf(foundPlayers_).Friends = List<Player>::empty();
    // Both sides are put in lower case, so "fox" finds "Sandfox". An empty name is part of each
    // name and lets through everybody with the state of the tab.
    std::string part = toLower(request->FriendName).str();
    for (auto& player : playersIn(friends_))
        if (player->State == (tab == Accepted ? FriendType::Acept : FriendType::Request) &&
            toLower(player->DisplayName).view().find(part) != std::string_view::npos)
            found.add(player);
    return foundPlayers_;
}

// Gathers players over several calls. A known id keeps its first record, and the whole collection
// is returned, not just those asked for now. Without ids the server is not asked.
List<Player> C_DataManager::FindAnonymous(Ref<FindAnonymousRequestData> request) {
    if (count(request->AnonymousIds)) {
        auto response = ask(SocketI->FindAnonymous, request);
        if (isOk(response) && response->Data)
            for (auto& player : orEmpty(response->Data->Friends))
                if (player && !find(anonymous_, Id, player->AccountId)) anonymous_.add(player);
    }
    return anonymous_;
}

void C_DataManager::OnUpdateUserStatus(int status, Text accountId) {
    constexpr int FriendIsHere = 3, StrangerIsHere = 4;
    auto comesOnline = [&](const List<Player>& players) {
        // True only when a player goes from offline to online, so a repeated message about a
        // friend raises no second event. For strangers the result is dropped and no event follows.
        for (auto& player : players)
            if (player && player->AccountId == accountId && !player->Online) return player->Online = true;
        return false;
    };
    if (status == StrangerIsHere) comesOnline(anonymous_);
    if (status == FriendIsHere && comesOnline(playersIn(friends_)))
        tell(SocketO->OnFriendChange, playersIn(friends_), nullptr, false);
}

}
