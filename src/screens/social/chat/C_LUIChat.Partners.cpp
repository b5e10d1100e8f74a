/*
 * Keeps the people of the two private channels: friends, and others who have written. Their lists
 * are fetched from the server, arrive in TakePartners and are drawn by ShowPartners, which also
 * chooses a partner if there is none yet. Friends come from two sources, the game and a social
 * network, and ShowAllFriend joins them whenever one of them changes. The channel's partner and
 * unread ids are shared with the code that shows messages, so a new partner needs a Rebuild as
 * well.
 */
#include "screens/social/chat/C_LUIChat.h"
#include "config/model/Leaderboards.h"
#include "config/model/api/Account.h"
#include "config/model/api/Friends.h"
#include "config/rules/Find.h"
#include "framework/dispatch/TimeManager.h"
#include "screens/social/PlayerName.h"
#include "state/Config.h"
#include "text/Culture.h"
#include "text/Format.h"
#include "widgets/ServerRequest.h"

namespace game {

using Info = PlayerInfoLeaderboard;

void C_LUIChat::MarkUnread(int chatType, const Text& accountId, bool isUnread) {
    auto& channel = ChannelOf(chatType);
    channel.unread.remove(accountId);
    // Taken out first and then added, so that a second message from the same sender does not enter
    // the id twice.
    if (isUnread) channel.unread.add(accountId);
    dots[chatType - 1]->setActive(!channel.unread.isEmpty());
    // A sender who is missing from a list that is already there needs the list fetched anew;
    // TakePartners draws it when it comes. While partners is still null, no fetch starts here.
    if (isUnread && channel.partners && !find(channel.partners, &Info::AccountId, accountId))
        FetchPartners(chatType);
    else if (chatType == GetToggleActive())
        ShowPartners(false);
}

// ---- who they are

void C_LUIChat::FetchPartners(int chatType) {
    if (chatType == ChatType::Friend) {
        startFuture([request = SocketI->GetFriend] {
            return ask(request, nullptr);
        })->onSuccess([self = Ref(this)](Response<GetFriendResponseData> answer) {
            if (self && answer && answer->Data) self->OnFriendChange(answer->Data->Friends, nullptr, false);
        });
    } else if (auto* hub = SignalRManager::Instance()) {
        auto request = make<FindAnonymousRequestData>();
        request->AnonymousIds = hub->GetAnonymousList().copy();
        startFuture([find = SocketI->FindAnonymous, request] {
            return ask(find, request);
        })->onSuccess([self = Ref(this)](List<Player> players) {
            if (self && players) self->TakePartners(ChatType::Anonymous, players.copy());
        });
    }
}

// May be told by another thread.
void C_LUIChat::OnFriendChange(List<Player> friends, Player, bool) {
    friends_ = friends;
    TimeManager::ExecuteOnMainThread({this, &C_LUIChat::ShowAllFriend});
}

void C_LUIChat::ShowAllFriend() {
    auto friends = FriendsAmong(friends_, socialFriends_);
    // Who is none any more has no row in which he could be read.
    auto& unread = ChannelOf(ChatType::Friend).unread;
    // Goes over a copy, because the loop removes from the list itself.
    for (auto& id : unread.copy())
        if (!find(friends, &Info::AccountId, id)) unread.remove(id);
    dots[ChatType::Friend - 1]->setActive(!unread.isEmpty());
    TakePartners(ChatType::Friend, friends);
}

void C_LUIChat::TakePartners(int chatType, List<Player> players) {
    auto& channel = ChannelOf(chatType);
    channel.partners = players;
    if (chatType != GetToggleActive()) return;
    // Asked before ShowPartners, which may choose the first player as partner. Only then do the
    // messages have to be built anew; otherwise the conversation on view stays as it is.
    bool hadPartner = !channel.partner.isEmpty();
    ShowPartners(false);
    if (!hadPartner) Rebuild();
}

// ---- their list

void C_LUIChat::ShowPartners(bool updateFirst) {
    int type = GetToggleActive();
    auto& channel = ChannelOf(type);
    auto players = orEmpty(channel.partners);
    SortByPresence(players);
    // Comes after the sorting, so the choice falls on the first player in the order shown.
    if (channel.partner.isEmpty() && !players.isEmpty()) channel.partner = players[0]->AccountId;
    channel.unread.remove(channel.partner);  // it is being read
    dots[type - 1]->setActive(!channel.unread.isEmpty());
    auto rows = List<Ref<LeaderBoardCellDto>>::empty();
    // Stays -1 when the partner is not among the players, so that no row is marked.
    context->SelectedIndex = -1;
    for (auto& player : players) {
        if (player->AccountId == channel.partner) {
            context->SelectedIndex = rows.size();
            ShowName(rightTitleText, player->DisplayName);
        }
        // The index counts from 0 and the row's number from 1: the third player has index 2 and
        // number 3.
        rows.add(RowOf(*player, rows.size() + 1));
        rows.last()->Ntf = channel.unread.contains(player->AccountId);
    }
    scrollView->UpdateData(rows, context);
    if (updateFirst) scrollView->UpdateSelection(0);
}

void C_LUIChat::OpenConversation(Player partner, Vec3) {
    // Has to be set first: ShowPartners marks this partner and takes him off the unread ones, and
    // Rebuild picks the messages by him.
    ChannelOf(GetToggleActive()).partner = partner->AccountId;
    ShowPartners(false);
    Rebuild();
}

// ---- friends of a social network

void C_LUIChat::IsConnectFacebook() {
    if (FacebookID.isEmpty()) FacebookID = Config::GetFacebookID();
    if (!FacebookID.isEmpty()) SocketO->GetFriendID->Publish();
}

void C_LUIChat::OnFacebookID(Text id, Text email) {
    // An id that is known already means that the device is not linked again.
    if (!FacebookID.isEmpty()) return;
    FacebookID = id;
    LinkDeviceToFacebook = SocketI->LinkDeviceToSocial->Call(id, email, ConnectSocialType::Facebook);
}

void C_LUIChat::OnFriendID(List<Text> ids) {
    // With no answer to a link request at hand, as when the id was known from the start, the code
    // counts as OK and the friends are loaded.
    auto code = LinkDeviceToFacebook ? LinkDeviceToFacebook->ReturnCode : ReturnCode::OK;
    if (code == ReturnCode::AlreadyLinked)
        SocketO->ShowPopupConfirm->Publish(PopupConfirmEnum::LoadOldAccount);
    if (code != ReturnCode::OK) return;
    loadFromServer(this, SocketI->GetLeaderboardFriend, orEmpty(ids))
        ->then([this](Ref<GetLeaderboardResponseData> board) {
            socialFriends_ = board->Leaderboards;
            ShowAllFriend();
        });
}

}
