/*
 * Runs the friends screen: its tabs, the search, requests and invitations, and friends from the
 * social network. Questions go out through SocketI, while news and requests to other screens pass
 * through SocketO. Three lists hold the state: friends_, socialFriends_ and found_, each null
 * until it is known. Whatever changes one of them then calls Refresh, which picks the list for the
 * open tab and has ShowList draw it. Answers to AddFriend and UnFriend leave friends_ as it is;
 * GetFriend and OnFriendChange replace it.
 */
#include "screens/social/friends/C_LFriend.h"
#include "battle/session/GameClient.h"
#include "config/model/Account.h"
#include "config/model/Leaderboards.h"
#include "config/model/api/Account.h"
#include "config/model/api/Envelope.h"
#include "config/model/api/Friends.h"
#include "config/rules/Find.h"
#include "framework/dispatch/TimeManager.h"
#include "net/SignalRManager.h"
#include "screens/social/PlayerName.h"
#include "screens/social/friends/Outdated.h"
#include "screens/social/lobby/Invitations.h"
#include "state/Config.h"
#include "text/Casing.h"
#include "text/Format.h"
#include "text/PopupTexts.h"
#include "text/ScreenTexts.h"
#include "widgets/ServerRequest.h"

namespace game {

REGISTER_COMPONENT(C_LFriend);

// What the server takes in place of an account id.
static constexpr const char *AcceptAll = "AcceptAll", *DeclineAll = "DeclineAll";

// ---- opening

void C_LFriend::SocketLink() {
    SocketO->OnFriendChange->Register({this, &C_LFriend::OnFriendChange});
    SocketO->OnSearchFriendChange->Register({this, &C_LFriend::OnSearchFriendChange});
    SocketO->FacebookID->Register({this, &C_LFriend::OnFacebookID});
    SocketO->FriendID->Register({this, &C_LFriend::OnFriendID});
    // The battle client does not belong to this screen and may be absent. SocketUnlink has to take
    // this listener off again.
    if (auto battle = GameClient::Instance())
        battle->OnJoinedBattle->AddListener({this, &C_LFriend::OnJoinedRoom});
}
void C_LFriend::SocketUnlink() {
    if (auto battle = GameClient::Instance())
        battle->OnJoinedBattle->RemoveListener({this, &C_LFriend::OnJoinedRoom});
}
void C_LFriend::OnJoinedRoom(bool joined) { SocketO->HideThis->Publish(); }

void C_LFriend::OnComponentCreate() {
    // Made before Select, which ends in ShowList and passes the context on to the rows.
    context = make<LeaderBoardScrollViewContext>();
    context->OnAddFriend = {this, &C_LFriend::AddFriend};
    context->OnUnFriend = {this, &C_LFriend::UnFriend};
    context->OnInviteFriend = {this, &C_LFriend::AddFriendDuo};
    context->OnChatWithFriend = [this](Text accountId) {
        constexpr int FriendChannel = 3;
        SocketO->ShowChat->Publish(accountId, FriendChannel);
    };
    context->OnViewProfile = [this](Player player, Vec3 place) {
        SocketO->ShowPopupListButton->Publish(player, place);
    };
    Connect();
    ShowCounts();
    // Opens the first tab directly, without waiting for its toggle to change. This also sends the
    // first request for friends.
    Select(AllBtn);
}

void C_LFriend::Connect() {
    // The lambda keeps its own copy of the tab, because the list in this loop is gone when the
    // toggle changes. Switching off is ignored; the tab that goes on does the work.
    for (auto& tab : {AllBtn, InGameBtn, FacebookBtn, FriendRequestBtn, AddFriendBtn})
        tab->onChange.add([this, tab = tab](bool on) {
            if (on) Select(tab);
        });
    SearchBtn->onClick.add({this, &C_LFriend::SearchClicked});
    SearchInput->onSubmit.add({this, &C_LFriend::SearchClicked});
    InviteBtn->onClick.add({SocketO->ShowInviteReward, &TED_VoidMessage<>::Publish});
    if (ConnectFacebookBtn)
        ConnectFacebookBtn->onClick.add({SocketO->GetFriendID, &TED_VoidMessage<>::Publish});
    acceptAllBtn->onClick.add([this] {
        auto request = make<AddFriendRequestData>();
        // Takes the same way as a single request, with this word in the place of an id. AddFriend
        // has to tell the two apart when it informs the others.
        request->FriendID = AcceptAll;
        request->State = FriendType::Acept;
        AddFriend(request);
    });
    declineAllBtn->onClick.add([this] {
        auto request = make<UnFriendRequestData>();
        request->FriendID = DeclineAll;
        UnFriend(request);
    });
}

void C_LFriend::OnComponentDestroy() {
    SocketI->Dispose();
    SocketO->Dispose();
}

// ---- tabs

FriendTab C_LFriend::ActiveTab() const {
    if (AllBtn->isOn()) return FriendTab::All;
    // The in-game, Facebook and add-friend tabs all count as Others.
    return FriendRequestBtn->isOn() ? FriendTab::Requests : FriendTab::Others;
}

void C_LFriend::Select(const Ref<Toggle>& tab) {
    titleTxt->setText(tab == FriendRequestBtn ? UITextContent::FriendRequest()
                      : tab == AddFriendBtn   ? UITextContent::AddFriends()
                                              : UITextContent::All());
    if (tab == AllBtn) FriendAllNtfImg->setActive(false);
    // Null, not empty: Refresh then shows the hint for searching instead of saying that nobody was
    // found.
    if (tab == AddFriendBtn) found_ = nullptr;
    // Before GetLeaderboardFriend, which may take the Facebook id from this account data.
    InitAccountInfo();
    if (tab == AllBtn || tab == FacebookBtn) GetLeaderboardFriend();
    // Asked again at each change of tab until an answer has come. Refresh meanwhile shows what is
    // known.
    if (!friends_) GetFriend();
    Refresh();
}

void C_LFriend::InitAccountInfo() {
    // Fetched once. A call without an answer leaves it null, and the next use tries again.
    if (MyPlayerData) return;
    if (auto answer = SocketI->GetAccount->Call()) MyPlayerData = answer->Data;
}

// ---- asking the server

void C_LFriend::GetFriend() {
    loadFromServer(this, SocketI->GetFriend, nullptr)->then([this](Ref<GetFriendResponseData> data) {
        // An answer without friends becomes an empty list, so that null keeps meaning "not known
        // yet".
        friends_ = orEmpty(data->Friends);
        ShowCounts();
        Refresh();
    });
}

// Searches among the friends or requests that show, or else among all players.
void C_LFriend::SearchClicked() {
    auto request = make<SearchFriendRequestData>();
    request->FriendName = SearchInput->text();
    auto tab = ActiveTab();
    loadFromServer(this, SocketI->SearchFriend, request, int(tab))
        ->then([this, tab](Ref<SearchFriendResponseData> data) {
            // The answer belongs to the tab where the search began; it is dropped if ActiveTab has
            // another value by now.
            if (tab != ActiveTab()) return;
            found_ = orEmpty(data->Friends);
            ShowList(found_, NobodyFound);
        });
}

// Tells other players' clients of a change. The type alone carries the news, so the text is empty;
// without a hub nothing is sent.
static void send(MessageType type, const List<Text>& receivers) {
    if (auto* hub = SignalRManager::Instance())
        for (auto& receiver : receivers) hub->SendPrivateMessage(receiver, type, "");
}

void C_LFriend::AddFriend(Ref<AddFriendRequestData> request) {
    auto call = askServer(this, SocketI->AddFriend, request);
    OnOutdated(call, [this] { SocketO->ShowPopupOK->Publish(FriendContent::Outdated()); });
    call->unanswered({this, &C_LFriend::GiveUp});
    // Informs those whom the answer names. If it names nobody, the player of a single request is
    // told instead: asking for C with an empty answer sends to C. After AcceptAll an empty answer
    // sends nothing, since that word is no account to write to.
    call->then([request](Ref<AddFriendResponseData> data) {
        auto accepted = List<Text>::empty();
        for (auto& player : orEmpty(data->Friends)) accepted.add(player->AccountId);
        if (accepted.isEmpty() && request->FriendID != AcceptAll) accepted.add(request->FriendID);
        send(MessageType::AddFriend, accepted);
    });
}

void C_LFriend::UnFriend(Ref<UnFriendRequestData> request) {
    askServer(this, SocketI->UnFriend, request)
        ->then([request](Ref<UnFriendResponseData> data) {
            auto gone = orEmpty(data->friendIds);
            // The same rule as in AddFriend: DeclineAll must not be used as a receiver.
            if (gone.isEmpty() && request->FriendID != DeclineAll) gone = List{request->FriendID};
            send(MessageType::UnFriend, gone);
        })
        ->unanswered({this, &C_LFriend::GiveUp});
}

void C_LFriend::GiveUp() {
    SocketO->ShowPopupOK->Publish(PopupContent::NotConnect());
    SocketO->HideThis->Publish();
}

// The request only lends its FriendID here; no friendship is asked for. The guest must be in
// AllFriends, and the account data must have been loaded, or nothing happens. A refusal comes back
// as text for the popup.
void C_LFriend::AddFriendDuo(Ref<AddFriendRequestData> request) {
    auto guest = find(AllFriends(), &PlayerInfoLeaderboard::AccountId, request->FriendID);
    if (!IsDuoOpen() || !guest || !MyPlayerData || !MyPlayerData->AccountInfo) return;
    auto& host = *MyPlayerData->AccountInfo;
    if (Text refusal = InviteToDuo(*guest, host, NameInText(host.NickName)))
        SocketO->ShowPopupOK->Publish(refusal);
}

// ---- the social network

bool C_LFriend::IsConnectFacebook() {
    // More than a question: it keeps the first id it finds, looking in the account before the
    // stored configuration. Later calls then answer from the field.
    if (FacebookID.isEmpty() && MyPlayerData && MyPlayerData->AccountInfo)
        FacebookID = MyPlayerData->AccountInfo->FacebookID;
    if (FacebookID.isEmpty()) FacebookID = Config::GetFacebookID();
    return !FacebookID.isEmpty();
}

void C_LFriend::GetLeaderboardFriend() {
    // Loads the network's friends once, in two steps. Without their ids it only publishes
    // GetFriendID; the ids arrive in OnFriendID, which calls this method again to fetch the
    // players.
    if (!IsConnectFacebook() || socialFriends_) return;
    if (FriendIDs.isEmpty()) return SocketO->GetFriendID->Publish();
    loadFromServer(this, SocketI->GetLeaderboardFriend, FriendIDs)
        ->then([this](Ref<GetLeaderboardResponseData> data) {
            socialFriends_ = orEmpty(data->Leaderboards);
            ShowCounts();
            Refresh();
        });
}

void C_LFriend::OnFacebookID(Text id, Text email) {
    // The first id stays; a later one is ignored and links nothing.
    if (!FacebookID.isEmpty()) return;
    FacebookID = id;
    SocketO->ShowLoading->Publish();
    // The answer is kept because OnFriendID reads its code before it uses the friends' ids.
    LinkDeviceToFacebook = SocketI->LinkDeviceToSocial->Call(id, email, ConnectSocialType::Facebook);
    SocketO->HideLoading->Publish();
}

void C_LFriend::OnFriendID(List<Text> ids) {
    FriendIDs = orEmpty(ids);
    // If no link was tried in this session, there is nothing to object to and the code counts as
    // OK.
    auto code = LinkDeviceToFacebook ? LinkDeviceToFacebook->ReturnCode : ReturnCode::OK;
    if (code == ReturnCode::AlreadyLinked)
        SocketO->ShowPopupConfirm->Publish(PopupConfirmEnum::LoadOldAccount);
    // Empty ids must stop here: GetLeaderboardFriend would answer them by publishing GetFriendID
    // again, and the two could go round without end.
    if (code != ReturnCode::OK || FriendIDs.isEmpty()) return;
    InitAccountInfo();
    GetLeaderboardFriend();
}

// ---- news of the account. They may come from any thread.

void C_LFriend::OnFriendChange(List<Player> friends, Player changed, bool markAll) {
    // The work waits for the main thread, so the lambda takes what it needs along and tests self
    // first: the screen may be gone by then.
    TimeManager::ExecuteOnMainThread([self = Ref(this), friends, markAll] {
        if (!self) return;
        self->friends_ = orEmpty(friends);
        // The mark calls the player to the first tab, so it is pointless while that is open.
        // Select clears it.
        if (markAll && !self->AllBtn->isOn()) self->FriendAllNtfImg->setActive(true);
        self->ShowCounts();
        // The add-friend tab shows found_, which this news does not change.
        if (!self->AddFriendBtn->isOn()) self->Refresh();
    });
}

void C_LFriend::OnSearchFriendChange(List<Player> found, Player changed) {
    TimeManager::ExecuteOnMainThread([self = Ref(this), found] {
        // Results matter only to the add-friend tab, and opening that tab clears found_ anyway.
        if (!self || !self->AddFriendBtn->isOn()) return;
        self->found_ = orEmpty(found);
        self->Refresh();
    });
}

// ---- showing

List<Ref<PlayerInfoLeaderboard>> C_LFriend::Friends(FriendType state) const {
    // friends_ mixes accepted friends with open requests, so each use filters by state. While it
    // is null the result is empty.
    auto those = List<Player>::empty();
    for (auto& player : orEmpty(friends_))
        if (player->State == state) those.add(player);
    return those;
}

// Who is a friend both here and in the social network is listed once.
List<Ref<PlayerInfoLeaderboard>> C_LFriend::AllFriends() const {
    // Changes records although it is const: a network player who is already listed gets the state
    // Facebook in socialFriends_, while the accepted record stays in the result. With A and B
    // accepted and B and C from the network, it returns A, B, C.
    auto all = Friends(FriendType::Acept);
    for (auto& player : orEmpty(socialFriends_)) {
        if (find(all, &PlayerInfoLeaderboard::AccountId, player->AccountId))
            player->State = FriendType::Facebook;
        else
            all.add(player);
    }
    return all;
}

void C_LFriend::Refresh() {
    // Without a Facebook id, that tab shows the panel for connecting and an empty list with no
    // hint. In the tabs fed by friends_, a null hint also keeps the screen from claiming "no
    // friends" before the server has answered.
    bool lacksNetwork = FacebookBtn->isOn() && !IsConnectFacebook();
    FacebookPnl->setActive(lacksNetwork);
    if (lacksNetwork)
        ShowList(List<Player>::empty(), nullptr);
    else if (FacebookBtn->isOn())
        ShowList(orEmpty(socialFriends_), NoFriends);
    else if (AddFriendBtn->isOn())
        ShowList(orEmpty(found_), found_ ? NobodyFound : SearchHint);
    else if (FriendRequestBtn->isOn())
        ShowList(Friends(FriendType::Request), friends_ ? NoRequests : nullptr);
    else
        ShowList(AllBtn->isOn() ? AllFriends() : Friends(FriendType::Acept), friends_ ? NoFriends : nullptr);
}

void C_LFriend::ShowCounts() {
    // Counts each friend once, as AllFriends does: three accepted and two from the network, one of
    // them in both, make four, shown as "1/4" if one is online.
    auto all = AllFriends();
    auto online = std::ranges::count_if(all.span(), [](auto& player) { return player->Online; });
    friendOnlineTxt->setText(Format("{0}/{1}", online, all.size()));
    ShowOnline(onlineStatusImg, online > 0);
    int requests = Friends(FriendType::Request).size();
    totalRequestTxt->setText(ToText(requests));
    FriendRequestNtfImg->setActive(requests > 0);
}

void C_LFriend::ShowList(const List<Player>& players, const Ref<SceneObject>& ifEmpty) {
    // Sorting works in place, and the list passed in may be found_ or socialFriends_ itself, so a
    // copy is sorted.
    auto sorted = players.copy();
    SortByPresence(sorted);
    auto rows = List<Ref<LeaderBoardCellDto>>::empty();
    for (auto& player : sorted) {
        // Rows are numbered from 1, after sorting.
        auto row = RowOf(*player, rows.size() + 1);
        row->Tab = int(ActiveTab());
        rows.add(row);
    }
    scrollView->UpdateData(rows, context);
    scrollView->UpdateSelection(0);
    // At most the one hint passed in shows, and only over an empty list; null hides them all.
    for (auto& hint : {NoFriends, NoRequests, NobodyFound, SearchHint})
        hint->setActive(rows.isEmpty() && hint == ifEmpty);
    // The buttons for all requests appear from two rows on; a single request is answered in its
    // own row.
    bool severalAsk = FriendRequestBtn->isOn() && rows.size() > 1;
    acceptAllBtn->object()->setActive(severalAsk);
    declineAllBtn->object()->setActive(severalAsk);
}

}
