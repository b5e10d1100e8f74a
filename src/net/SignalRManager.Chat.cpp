/*
 * Carries the chat between the screens and the hub, and keeps what was said. An outgoing message
 * is checked for spam, shown at once as an echo and sent; if the call fails, the echo is taken
 * back and the loss is told. Incoming messages, history and echoes all become ChatReceiveInfo
 * through infoOf and, the lobby apart, enter one of three lists in AddChatMessage. A reloaded
 * history replaces the world and region lists, and hasWritten_ guards it against dropping a
 * message written meanwhile. Private messages use a call of their own for invitations, friends and
 * notices.
 */
#include "net/SignalRManager.h"
#include "config/model/Chat.h"
#include "config/model/Features.h"
#include "config/rules/Find.h"
#include "engine/scene/World.h"
#include "framework/dispatch/RequestResponeHandler.h"
#include "net/HubArguments.h"
#include "state/ExtendedPlayerData.h"
#include "state/queries/Features.h"
#include "text/PopupTexts.h"
#include "text/ScreenTexts.h"

namespace game {

static DateTime now() { return RequestResponeHandler::UtcNow(); }

static void addOnce(const List<Text>& ids, const Text& id) {
    if (!ids.contains(id)) ids.add(id);
}

static SignalRManager::Chat infoOf(const ChatData& data, bool local) {
    auto info = make<ChatReceiveInfo>();
    // Messages of others stand on the left, the player's own on the right.
    info->isLeft = !local;
    info->displayName = data.SenderName.str();
    info->message = data.Message.str();
    info->accountId = data.AccountId.str();
    info->chatType = data.ChatType;
    info->getTime = DateTime::fromUnixSeconds(double(data.Timestamp));
    info->AvatarId = data.AvatarId;
    info->BorderId = data.BorderId;
    info->Region = data.CountryName.str();
    return info;
}

static Ref<ChatData> echoOf(const Text& receiver, int chatType, const Text& senderName, const Text& message) {
    auto echo = make<ChatData>();
    // The receiver stands in for both. A region message thus passes the region test in
    // AddChatMessage, and a private one is filed under the account it went to.
    echo->AccountId = echo->Region = receiver;
    echo->ChatType = chatType;
    echo->SenderName = senderName;
    echo->Message = message;
    echo->Timestamp = int64_t(now().unixSeconds());
    return echo;
}

// ---- sending

void SignalRManager::InitSpamChecker() {
    // The types between these two get a counter. CheckSend lets any other type through uncounted.
    for (int type = ChatType::World; type <= ChatType::Anonymous; ++type)
        SpamChecker[type] = {.ChatTime = now()};
}

bool SignalRManager::CheckSend(const Text& receiverId, int chatType) {
    constexpr double Pause = 60;  // seconds
    auto found = SpamChecker.find(chatType);
    if (found == SpamChecker.end()) return true;
    auto& counter = found->second;
    // The new receiver is stored while the old one is compared: the same again adds one, another
    // starts at 1. With a limit of 5, five messages in a row to one receiver pass, and the sixth
    // is tested against the clock.
    counter.ChatCount =
        std::exchange(counter.ReceiverId, receiverId) == receiverId ? counter.ChatCount + 1 : 1;
    if (counter.ChatCount <= ConfigDataHelper::GetMessageLimit()) return true;
    // ChatTime is when the counter was last set up or reset, not when the last message went. A
    // sixth message 40 seconds after that is refused; at 60 or more it passes and the count starts
    // again from 0.
    if ((now() - counter.ChatTime).totalSeconds() < Pause) return false;
    counter.ChatCount = 0;
    counter.ChatTime = now();
    return true;
}

bool SignalRManager::SendChatMessage(Text receiverId, int chatType, Text senderName, int avatarId,
                                     int borderId, Text message, Text region) {
    // False means refused. A message lost for want of a connection returns true below, as the
    // player is told of it separately.
    if (!signalRConnection || !CheckSend(receiverId, chatType)) return false;
    if (!IsConnected()) {  // an echo would pass it off as sent
        TellLoss();
        return true;
    }
    // Types below Friend belong to the history that the hub keeps, so a history already on its way
    // may lack this message.
    hasWritten_ |= chatType < ChatType::Friend;
    auto data = echoOf(receiverId, chatType, senderName, message);
    data->AvatarId = avatarId;
    data->BorderId = borderId;
    data->CountryName = region;
    // The echo is held on to so that exactly this entry can be removed if the call fails.
    auto echo = AddChatMessage(*data, true, true);
    Call("SendChatMessage", {receiverId, chatType, senderName, message}, [this, echo] {
        // The failure may arrive after this manager has been replaced, and then its lists no
        // longer matter.
        if (instance_ != this) return;
        TakeBack(echo);
        TellLoss();
    });
    return true;
}

void SignalRManager::TakeBack(const Chat& echo) {
    bool wasKept = false;  // not after a new history, nor by another account
    // The braces hold copies of the three lists, so this relies on copies sharing their elements.
    // An echo that was never kept is null and is found in none.
    for (auto& list : {global, region, other}) wasKept |= list.remove(echo);
    if (!wasKept) return;
    Chat newest = echo;
    // The lists are joined one after another, not by time, so the latest has to be searched for:
    // of 10:00, 10:02 and 10:01 it is 10:02. If nothing is left, the echo itself is published.
    for (auto& info : GetChatList())
        if (newest == echo || newest->getTime < info->getTime) newest = info;
    ChatReceiveInfo->Publish(newest, false);  // the chat then shows what is kept
}

// Messages that are lost together are told as one.
void SignalRManager::TellLoss() {
    // The flag stays up until the popup is shown, so losses in between add no popup of their own.
    if (std::exchange(tellsLoss_, true)) return;
    world().post([this] {
        TellInMenu([this] {
            if (instance_ != this) return;
            tellsLoss_ = false;
            ShowPopupOk->Publish(UITextContent::ErrorChat());
        });
    });
}

void SignalRManager::SendChatLobby(Text senderName, Text message) {
    AddChatLobby(*echoOf("", ChatType::Lobby, senderName, message), true);
    Call("SendChatLobby", {senderName, message});
}

// ---- keeping

SignalRManager::Chat SignalRManager::AddChatMessage(const ChatData& chatData, bool local, bool isNew) {
    int type = chatData.ChatType;
    // A message for another region is neither kept nor published, and the caller gets null.
    if (type == ChatType::Region && chatData.Region.view() != player().Region.view()) return nullptr;
    auto info = infoOf(chatData, local);
    // A reference, so that the message goes into the member itself. What is neither world nor
    // region shares the third list.
    auto& kept = type == ChatType::World ? global : type == ChatType::Region ? region : other;
    kept.add(info);
    // The oldest entries go first: with a cache of 50, the 51st message pushes out the first. A
    // negative setting counts as 0, since the loop could otherwise never end on an empty list. The
    // third list is not cut, nor is any list without a configuration.
    if (auto features = ConfigDataHelper::GetFeatureConfig(); features && &kept != &other)
        while (kept.size() > std::max(features->MessageCache, 0)) kept.removeAt(0);

    if (!local && type == ChatType::Anonymous) {
        addOnce(AnonymousIds, info->accountId);
        addOnce(AllAnonymous, info->accountId);
        UpdateUserStatus->Publish(ChatType::Anonymous, info->accountId);
    }
    // Between GetFriendIdList and SetFriendIdList the friend ids are left alone, because the list
    // handed in replaces them.
    if (!local && updateFriendId) {
        if (type == ChatType::Friend) addOnce(friendIds, info->accountId);
        NtfRegionChat |= isNew && type == ChatType::Region;
        if (isNew)
            UpdateUserStatus->Publish(ChatType::Friend, info->accountId);  // of old ones it says nothing
    }
    // Published after it is kept, so a listener that calls GetChatList finds the message there.
    ChatReceiveInfo->Publish(info, isNew);
    return info;
}

void SignalRManager::AddChatLobby(const ChatData& chatData, bool local) {
    if (chatData.Message.isEmpty()) return;
    // A lobby message goes straight to the listeners if there are some. Otherwise it waits in the
    // lobby list.
    if (ChatLobbyReceiveInfo->Count())
        ChatLobbyReceiveInfo->Publish(infoOf(chatData, local));
    else
        lobby.add(infoOf(chatData, local));
}

List<SignalRManager::Chat> SignalRManager::GetChatList() const {
    auto all = List<Chat>::empty();
    for (auto& list : {global, region, other})
        for (auto& info : list) all.add(info);
    return all;
}

void SignalRManager::UpdateRegion() { region.clear(); }
void SignalRManager::AddAnonymousList(Text accountId) { addOnce(AllAnonymous, accountId); }

List<Text> SignalRManager::GetFriendIdList() {
    updateFriendId = false;
    return friendIds;
}
void SignalRManager::SetFriendIdList(List<Text> ids) {
    friendIds = orEmpty(ids);
    updateFriendId = true;
}

// ---- receiving

void SignalRManager::ReceiveChatMessage(const Arguments& arguments) {
    // An argument that cannot be decoded gives null and is dropped without a word.
    if (auto data = recordIn<ChatData>(arguments[0])) AddChatMessage(*data, false, true);
}
void SignalRManager::ReceiveChatLobby(const Arguments& arguments) {
    if (auto data = recordIn<ChatData>(arguments[0])) AddChatLobby(*data, false);
}

void SignalRManager::GetMessageCache() {
    // Lowered before the call, so that whatever is written while the answer is under way raises it
    // again.
    hasWritten_ = false;
    Call("GetMessageCache", {player().Region});
}

void SignalRManager::ReceiveMessageCache(const Arguments& arguments) {
    if (arguments.isEmpty()) return ShowPopupOk->Publish(UITextContent::ErrorChat());
    auto cache = recordIn<ChatCache>(arguments[0]);
    // An empty or unreadable history leaves the present lists as they are.
    if (!cache || arguments[0].text().isEmpty()) return;
    if (hasWritten_) return GetMessageCache();         // this one lacks it
    for (auto& list : {global, region}) list.clear();  // the hub keeps nothing private
    // The player's own old messages are recognised by account id and treated as local. None counts
    // as new, so old region messages do not raise NtfRegionChat.
    for (auto& list : {cache->Global, cache->Region})
        for (auto& data : orEmpty(list)) AddChatMessage(*data, data->AccountId == player().AccountID, false);
}

// ---- private messages

void SignalRManager::SendPrivateMessage(Text receiver, MessageType type, Text content) {
    Call("SendPrivateMessage", {receiver, int(type), content});
}

// With one argument it is the server's own word on something that the player tried.
void SignalRManager::ReceivePrivateMessage(const Arguments& arguments) {
    static constexpr std::pair<int, const Phrase*> statuses[]{{1, &PopupContent::LobbyFull},
                                                              {2, &PopupContent::AlreadyJoin},
                                                              {4, &PopupContent::Kicked},
                                                              {5, &PopupContent::NotReady},
                                                              {6, &PopupContent::PlayerOffline}};
    // The fallback of -1 matches no status and lies outside the range of friend messages.
    int code = arguments[0].whole(-1);
    // Three arguments make it a message from a player, and the types from AddFriend to
    // AceptFriend, both included, mean that the friends have to be fetched again.
    if (arguments.size() == 3 && code >= int(MessageType::AddFriend) && code <= int(MessageType::AceptFriend))
        GetFriend->Publish();
    if (arguments.size() == 3 && code == int(MessageType::LoginOnOtherDevice))
        ShowPopupOk->Publish(PopupContent::login_warning());
    if (arguments.size() != 1) return;
    for (auto [status, text] : statuses)
        if (status == code) {
            ShowPopupOk->Publish((*text)());
            // Being kicked also changes the lobby, so its listeners are told in addition to the
            // popup.
            if (text == &PopupContent::Kicked) LobbyInfoChange->Publish();
        }
}

void SignalRManager::IgnoreCallBack(bool ignore, const Text& who) {
    // The entry holds the time at which ignoring ends, 300 seconds from now. Asking again moves
    // that end; false leaves an existing entry untouched.
    if (ignore) IgnoreList.set(who, now().addSeconds(5 * 60));
}

void SignalRManager::Answer(bool ignore, const Text& who, MessageType type, const Text& content) {
    // The sender is put on the list before the reply goes out.
    IgnoreCallBack(ignore, who);
    SendPrivateMessage(who, type, content);
}
void SignalRManager::RequestSoloSuccess(bool ignore, Text who) {
    Answer(ignore, who, MessageType::AceptSolo, "");
}
void SignalRManager::RequestSoloFail(bool ignore, Text who) {
    // Refusals carry the player's account name as content; the two acceptances carry none.
    Answer(ignore, who, MessageType::CancelSolo, player().AccountName);
}
void SignalRManager::InviteLobbyFail(bool ignore, Text who) {
    Answer(ignore, who, MessageType::RefuseLobby, player().AccountName);
}
void SignalRManager::InviteLobbySuccess(bool ignore, Text who) {
    Answer(ignore, who, MessageType::AceptLobby, "");
    // Accepting changes the lobby on this side too, so its listeners are told without waiting for
    // a reply.
    LobbyInfoChange->Publish();
}

}
