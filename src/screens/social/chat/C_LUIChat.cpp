/*
 * Runs the chat screen: it takes messages from the hub, files them by channel and shows those of
 * the channel whose toggle is on. Switching a toggle leads to ShowChannel, which lays out the
 * screen and lets Rebuild pick the entries for the message list. A new message passes through
 * OnChat, which updates the unread marks, files the entry and touches the list only if its channel
 * is on view. Unread ids and the region's dot come from the hub when the screen is created and go
 * back to it when it is destroyed.
 */
#include "screens/social/chat/C_LUIChat.h"
#include "config/model/Account.h"
#include "config/model/Leaderboards.h"
#include "config/model/api/Account.h"
#include "config/model/api/Envelope.h"
#include "config/rules/Find.h"
#include "screens/social/chat/Censor.h"
#include "state/ExtendedPlayerData.h"
#include "state/queries/Features.h"
#include "text/Format.h"
#include "text/ScreenTexts.h"

namespace game {

REGISTER_COMPONENT(C_LUIChat);

// ---- life

void C_LUIChat::OnComponentAwake() {
    sendButton->onClick.add({this, &C_LUIChat::SendButtonClicked});
    chatInput->onSubmit.add([this] {
        SendButtonClicked();
        chatInput->startEditing();
    });
    context->OnViewProfile = {this, &C_LUIChat::OpenConversation};
    // Toggles stand in the order of the chat types, which count from 1: the toggle at index 0
    // belongs to type 1. The dots follow the same order.
    for (int i = 0; i < toggles.size(); ++i)
        toggles[i]->onChange.add([this, i](bool on) {
            if (on) ShowChannel(i + 1);
        });
}

void C_LUIChat::SocketLink() {
    SocketO->FacebookID->Register({this, &C_LUIChat::OnFacebookID});
    SocketO->FriendID->Register({this, &C_LUIChat::OnFriendID});
    SocketO->OnFriendChange->Register({this, &C_LUIChat::OnFriendChange});
    SocketO->ChatAccountId->Register(nullptr, {this, &C_LUIChat::SetChatAccountId});
    SocketO->ChatType->Register(nullptr, {this, &C_LUIChat::SetChatType});
    SocketO->InitValueRequire->Register(nullptr, {this, &C_LUIChat::InitValueRequire});
    SocketO->ShowAllChat->Register({this, &C_LUIChat::ShowAllChat});
}

void C_LUIChat::OnComponentCreate() {
    if (auto account = SocketI->GetAccount->Call(); account && account->Data && account->Data->AccountInfo) {
        myRegion = account->Data->AccountInfo->Region;
        FacebookID = account->Data->AccountInfo->FacebookID;
    }
    // Comes after the account has been read, so the id in Config is used only if the account gave
    // none.
    IsConnectFacebook();
    // Friends are fetched whatever channel is open. The anonymous ones wait until their channel is
    // shown or an unknown sender writes.
    FetchPartners(ChatType::Friend);
    auto* hub = SignalRManager::Instance();
    if (!hub) return;
    hub->ChatReceiveInfo->AddListener({this, &C_LUIChat::OnChat});
    ChannelOf(ChatType::Friend).unread = hub->GetFriendIdList();
    ChannelOf(ChatType::Anonymous).unread = hub->AnonymousIds;
    // Public channels keep no list of unread senders, so the hub remembers just whether the
    // region's dot was on.
    dots[ChatType::Region - 1]->setActive(hub->NtfRegionChat && GetToggleActive() != ChatType::Region);
    for (int type : {ChatType::Friend, ChatType::Anonymous})
        dots[type - 1]->setActive(!ChannelOf(type).unread.isEmpty());
    Init();  // with what has come since it opened, and at its true size
    ShowChannel(GetToggleActive());
}

void C_LUIChat::OnComponentUpdate() {
    auto& channel = ChannelOf(GetToggleActive());
    // Partners that are null have not arrived yet, so the hint waits; an empty list leaves no
    // partner to choose and brings it up.
    NoPartner->setActive(channel.partners && channel.partner.isEmpty());
}

void C_LUIChat::OnComponentDestroy() {
    if (auto* hub = SignalRManager::Instance()) {
        hub->ChatReceiveInfo->RemoveListener({this, &C_LUIChat::OnChat});
        // Handed back so that the next opening of the screen starts with what is still unread.
        hub->SetFriendIdList(ChannelOf(ChatType::Friend).unread);
        auto isOn = [](const Ref<SceneObject>& dot) { return dot && dot->isSelfActive(); };
        hub->NtfRegionChat = isOn(dots[ChatType::Region - 1]);
        hub->ChatNtf->Publish(std::ranges::any_of(dots.span(), isOn));
    }
    SocketI->Dispose();
    SocketO->Dispose();
}

// ---- channels

int C_LUIChat::GetToggleActive() const {
    for (int i = 0; i < toggles.size(); ++i)
        if (toggles[i]->isOn()) return i + 1;
    return ChatType::World;
}

void C_LUIChat::InitValueRequire(Text accountId, int chatType) {
    Init();
    // The partner is set before the channel is shown, since ShowPartners chooses one itself if
    // there is none.
    if (chatType == ChatType::Friend || chatType == ChatType::Anonymous)
        ChannelOf(chatType).partner = accountId;
    SetChatType(chatType);
}

void C_LUIChat::SetChatType(int chatType) {
    auto toggle = at(toggles, chatType - 1);
    // A toggle that is on already would report no change, so its channel is shown directly;
    // otherwise switching it on leads to ShowChannel through onChange. A type without a toggle
    // does nothing.
    if (toggle) toggle->isOn() ? ShowChannel(chatType) : toggle->setOn(true);
}

void C_LUIChat::SetChatAccountId(Text accountId) {
    // Only notes the partner; the messages follow with the next Rebuild. While a public channel is
    // on, the id is dropped.
    if (IsPrivate(GetToggleActive())) ChannelOf(GetToggleActive()).partner = accountId;
}

void C_LUIChat::ShowAllChat(bool on) {
    if (on) SetChatType(ChatType::World);
}

void C_LUIChat::ShowChannel(int chatType) {
    bool isPrivate = IsPrivate(chatType);
    // The comparison is the index: the region takes colour 0, the other channels colour 1.
    imgBg_top->setColor(colorBg[chatType != ChatType::Region]);
    scrollView->object()->parent()->setActive(isPrivate);
    // Only the left edge moves: in by partnersWidth to make room for the list of partners, back to
    // 0 in a public channel.
    ScrollViewRectTransform->setOffsets(
        {isPrivate ? partnersWidth : 0, ScrollViewRectTransform->offsetMin().y},
        ScrollViewRectTransform->offsetMax());
    if (isPrivate) {
        leftTitleText->setText(chatType == ChatType::Friend ? UITextContent::TitleFriendList()
                                                            : UITextContent::TitlePrivateChat());
        // Cleared first, because ShowPartners writes a name only if the partner is in the list.
        rightTitleText->setText("");
        auto& channel = ChannelOf(chatType);
        // Without a partner, the friend with the most RankPoint is opened. This must come before
        // ShowPartners, which would take the first in its own order, and the count keeps max from
        // an empty range, for which it has no result.
        if (chatType == ChatType::Friend && channel.partner.isEmpty() && count(channel.partners))
            channel.partner = std::ranges::max(channel.partners.span(), {}, [](auto& player) {
                                  return player->RankPoint;
                              })->AccountId;
        // Asked anew at each showing; until the answer is here, ShowPartners draws the players
        // known so far.
        if (chatType == ChatType::Anonymous) FetchPartners(chatType);
        ShowPartners(true);
    } else {
        rightTitleText->setText(chatType == ChatType::World ? UITextContent::TitleGlobalChat()
                                                            : UITextContent::TitleRegionChat());
        dots[chatType - 1]->setActive(false);
    }
    Rebuild();
}

void C_LUIChat::ReSetTemp() {
    int type = GetToggleActive();
    auto& channel = ChannelOf(type);
    shown_ = List<Entry>::empty();
    // A private channel holds the messages of all its partners mixed together. Of 10 entries, 4 of
    // them with the chosen partner, shown_ gets those 4; a public channel shows all.
    for (auto& entry : channel.entries)
        if (!IsPrivate(type) || entry->playerInfo->AccountId == channel.partner) shown_.add(entry);
    messages->setEntries(shown_);
}

void C_LUIChat::Rebuild() {
    ReSetTemp();
    messages->fillFromEnd();
}

// ---- writing

void C_LUIChat::SendButtonClicked() {
    int type = GetToggleActive();
    Text words = chatInput->text(), receiver = IsPrivate(type) ? ChannelOf(type).partner : myRegion;
    // Nothing is sent, and the input keeps its text, if there are only spaces or no receiver. In
    // public channels the receiver is myRegion, for the world too, so an account without a region
    // cannot write there.
    if (words.view().find_first_not_of(' ') == std::string_view::npos || receiver.isEmpty()) return;
    auto& me = player();
    auto* hub = SignalRManager::Instance();
    // The words are censored before they leave the device. A refusal by the hub brings up the
    // warning with the message limit.
    if (hub && !hub->SendChatMessage(receiver, type, me.AccountName, me.AvatarId, me.BorderId,
                                     Censor(badWords).CensorText(words), myRegion))
        SocketO->ShowPopupOK->Publish(
            Format(UITextContent::WarningChat(), ConfigDataHelper::GetMessageLimit()));
    chatInput->setText("");
}

// ---- reading

void C_LUIChat::Init() {
    // Emptied first, since the hub's list is read from its beginning and would otherwise double
    // every entry. Partners and unread ids stay.
    for (auto& channel : channels_) channel.entries.clear();
    if (auto* hub = SignalRManager::Instance())
        for (auto& message : hub->GetChatList()) AddNewMessage(*message);
}

void C_LUIChat::OnChat(SignalRManager::Chat message, bool isNew) {
    // The type serves as an index for dots and channels below, so any other number has to stop
    // here.
    if (message->chatType < ChatType::World || message->chatType > ChatType::Anonymous) return;
    if (!isNew) {  // the history comes anew with each connection
        Init();
        return Rebuild();
    }
    ActiveNtf(*message);
    AddNewMessage(*message);
    if (message->chatType != GetToggleActive()) return;
    // Asked before the list changes, so the answer is about where the reader was. Who has scrolled
    // away to older messages is left there; others are taken to the new last entry, at index 9 if
    // there are 10.
    bool readsOlder = messages->isScrolledAway();
    ReSetTemp();
    if (shown_.size() < RefreshAmount) return messages->fillFromStart();
    messages->refresh();
    if (!readsOlder) messages->scrollTo(shown_.size() - 1, 500);
}

void C_LUIChat::ActiveNtf(const ChatReceiveInfo& message) {
    int type = message.chatType;
    bool isShown = type == GetToggleActive();
    // A private message counts as read only if its channel is on view and its sender is the chosen
    // partner. One from another friend in the same channel still marks that friend.
    if (IsPrivate(type))
        MarkUnread(type, message.accountId, !isShown || message.accountId != ChannelOf(type).partner);
    else if (!isShown)
        dots[type - 1]->setActive(true);
}

// Whether it goes on with what the same sender wrote last.
static bool continues(const List<Ref<PlayerChatElementInfo>>& entries, const PlayerChatElementInfo& next,
                      int chatType) {
    // Goes back from the newest entry. In public channels that entry alone decides, by id or, in
    // the region, by name. In a private one, entries of other partners are skipped: after A and
    // then B, a message of A is compared with A's last one and goes on with it if the side is the
    // same.
    for (int i = entries.size() - 1; i >= 0; --i) {
        auto &last = *entries[i]->playerInfo, &sender = *next.playerInfo;
        bool isSameSide = entries[i]->left == next.left;
        if (chatType == ChatType::World)
            return isSameSide && (!next.left || last.AccountId == sender.AccountId);
        if (chatType == ChatType::Region) return isSameSide && last.DisplayName == sender.DisplayName;
        if (last.AccountId == sender.AccountId) return isSameSide;
    }
    return false;
}

void C_LUIChat::AddNewMessage(const ChatReceiveInfo& message) {
    // Checked here as well, because Init passes the hub's messages on without going through
    // OnChat.
    if (message.chatType < ChatType::World || message.chatType > ChatType::Anonymous) return;
    auto& entries = ChannelOf(message.chatType).entries;
    auto entry = EntryOf(message, ChannelOf(message.chatType).partners);
    entry->ShowPopupListButton = {SocketO->ShowPopupListButton, &TED_VoidMessage<Player, Vec3>::Publish};
    // Has to be asked before the entry is added, or it would be compared with itself. The avatar
    // is shown only on the first of a row of messages by one sender.
    entry->showAvatar = !continues(entries, *entry, message.chatType);
    if (!IsPrivate(message.chatType))  // older bubbles show the sender as he is now
        for (auto& older : entries)
            if (older->playerInfo->AccountId == message.accountId) older->playerInfo = entry->playerInfo;
    entries.add(entry);
}

}
