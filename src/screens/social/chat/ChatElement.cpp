/*
 * Turns chat messages into entries and draws them as bubbles, and draws the rows of private
 * partners. EntryOf gives an entry its sender's record, which ChatElement needs for name and
 * portrait. ScrollCellContent then fills the labels and has UpdateLayout measure them, so the
 * height of a cell follows from its text. ChatPartnerCell builds on the row of the leaderboards
 * and adds level, presence, unread mark and an optional invitation.
 */
#include "screens/social/chat/ChatElement.h"
#include "config/model/Leaderboards.h"
#include "config/model/api/Friends.h"
#include "config/rules/Find.h"
#include "engine/device/Phone.h"
#include "engine/input/PointerEvent.h"
#include "framework/util/TMK_Helper.h"
#include "net/SignalRManager.h"
#include "screens/social/PlayerName.h"
#include "screens/social/friends/FriendScrollViewCell.h"
#include "state/ExtendedPlayerData.h"
#include "text/Format.h"
#include "text/ScreenTexts.h"

namespace game {

REGISTER_COMPONENT(ChatElement);
REGISTER_COMPONENT(ChatPartnerCell);

Ref<PlayerChatElementInfo> EntryOf(const ChatReceiveInfo& message,
                                   const List<Ref<PlayerInfoLeaderboard>>& known) {
    auto entry = make<PlayerChatElementInfo>();
    entry->left = message.isLeft;
    entry->text = message.message;
    entry->getTime = message.getTime;
    // A known sender's record is shared and not copied. The player's own messages skip the search
    // and get a record made from the player's data below.
    entry->playerInfo =
        message.isLeft ? find(known, &PlayerInfoLeaderboard::AccountId, message.accountId) : nullptr;
    if (entry->playerInfo) return entry;
    auto& me = player();
    auto sender = entry->playerInfo = make<PlayerInfoLeaderboard>();
    sender->AccountId = message.accountId;
    sender->DisplayName = message.isLeft ? message.displayName : me.AccountName;
    sender->CountryName = message.isLeft ? message.Region : me.Region;
    sender->AvatarId = message.isLeft ? message.AvatarId : me.AvatarId;
    sender->BorderId = message.isLeft ? message.BorderId : me.BorderId;
    return entry;
}

// Accepted friends go in first, so their records win over those of the network. With A accepted
// and B only requested, and A and C from the network, the result is A, C. The network's own record
// of A is changed as well: its state becomes Facebook.
List<Ref<PlayerInfoLeaderboard>> FriendsAmong(const List<Ref<PlayerInfoLeaderboard>>& listed,
                                              const List<Ref<PlayerInfoLeaderboard>>& ofNetwork) {
    auto all = List<Ref<PlayerInfoLeaderboard>>::empty();
    auto isKnown = [&](auto& player) {
        return bool(find(all, &PlayerInfoLeaderboard::AccountId, player->AccountId));
    };
    for (auto& player : orEmpty(listed))
        if (player->State == FriendType::Acept && !isKnown(player)) all.add(player);
    for (auto& player : orEmpty(ofNetwork))
        if (isKnown(player))
            player->State = FriendType::Facebook;
        else
            all.add(player);
    return all;
}

void ChatElement::onActivated() { callRepeatedly({this, &ChatElement::ShowAge}, 1, 1); }

void ChatElement::ShowAge() {
    // The repeated call can come before the cell has been given an entry.
    if (chatElementInfo) dateText->setText(TMK_Helper::TimeAgo(chatElementInfo->getTime));
}

void ChatElement::ScrollCellContent(const Ref<PlayerChatElementInfo>& entry) {
    // Set first, because ShowAge and UpdateLayout read it. The entry must have a playerInfo, even
    // when the portrait is hidden.
    chatElementInfo = entry;
    auto& sender = *entry->playerInfo;
    avatarPanel->object()->setActive(entry->showAvatar);
    nameText->object()->setActive(entry->showAvatar);
    ShowName(nameText, sender.DisplayName);
    ShowPlayer(avatarImg, sender.AvatarId, borderImg, sender.BorderId, regionImg, sender.CountryName);
    backGround->setStyle(entry->left ? "theirs" : "mine");
    // Players write this text, so tags in it are shown as typed.
    messageText->setUnderstandsTags(false);
    messageText->setText(entry->text);
    ShowAge();
    for (auto& label : {nameText, messageText, dateText})
        label->setAlign(entry->left ? Align::Left : Align::Right);
    // Last, since it measures the message that was set above.
    UpdateLayout();
}

void ChatElement::UpdateLayout() {
    constexpr float Portrait = 104, Beside = 385, Padding = 60, Date = 170, DateHeight = 32;
    auto& cell = *Rectangle::of(*object());
    // Both sides share one layout: inwards is 1 on the left and -1 on the right, so an offset of
    // 104 becomes -104 from the right edge.
    float side = chatElementInfo->left ? 0 : 1, inwards = 1 - 2 * side;
    auto put = [&](Rectangle& part, float fromSide, float fromTop, Vec2 size) {
        part.setAnchors({side, 1}, {side, 1});
        part.setPivot({side, 1});
        part.setSize(size);
        part.setAnchoredPosition({fromSide * inwards, -fromTop});
    };
    // Beside is the room kept free next to the text. With the widest text, the date ends at 104 +
    // 60 + 14 + 150 = 328 beyond the text's width, which fits into 385.
    float widest = cell.parent()->size().x - Beside;
    int lines = messageText->lineCount(widest);
    float width = lines > 1 ? widest : std::min(widest, messageText->preferredWidth());
    float textHeight = 2 * messageText->fontSize() * float(lines);
    // The text's height counts only when it exceeds the normal height by more than 20. At the
    // default 45 and a font size of 20, one line gives 40 and the bubble stays at 45; two lines
    // give 80 and it grows to 80.
    Vec2 bubble(std::max(width + Padding, 100.f),
                textHeight > chatBallonHeight + 20 ? textHeight : chatBallonHeight);
    float header = chatElementInfo->showAvatar ? chatBallonHeight : 0;
    put(*avatarPanel, 8, 8, avatarPanel->size());
    put(nameText->rectangle(), Portrait, 0, {400, header});
    put(backGround->rectangle(), Portrait, header, bubble);
    put(dateText->rectangle(), Portrait + bubble.x + 14, header + (bubble.y - DateHeight) / 2,
        {Date - 20, DateHeight});
    // The list stacks cells of unequal height: at the default 45, a short message takes 90 with
    // its sender and 45 without.
    cell.setSize({cell.size().x, header + bubble.y});
}

void ChatElement::onPointerClick(const PointerEvent& event) {
    if (!chatElementInfo || !chatElementInfo->left) return;
    // The popup's place is a fraction of the screen, a quarter of its width to the right of the
    // click: .5 becomes .75.
    Vec2 place = event.position / Vec2(float(phone().screen.width), float(phone().screen.height));
    chatElementInfo->ShowPopupListButton(chatElementInfo->playerInfo, {place.x + .25f, place.y, 0});
}

void ChatPartnerCell::onFirstFrame() {
    if (!InviteButton) return;
    InviteButton->onClick.add([this] {
        auto request = make<AddFriendRequestData>();
        // player_ is read at the click, so a cell that has since been given another record invites
        // the one it shows now.
        request->FriendID = player_->AccountId;
        context_->OnAddFriend(request);
    });
}

void ChatPartnerCell::onRecord(const Ref<Object>& record) {
    // Must come first: the lines below read player_, which this class never sets itself.
    LeaderBoardCell::onRecord(record);
    LevelTxt->setText(Format(UITextContent::LEVEL(), player_->Level));
    ShowOnline(StatusImg, player_->IsOnline);
    Unread->setActive(player_->Ntf);
    if (InviteButton) InviteButton->object()->setActive(player_->CanBeInvited);
    // Index counts from 1 and SelectedIndex from 0, so the row with Index 1 is marked when
    // SelectedIndex is 0.
    object()->get<Image>()->setStyle(context_ && context_->SelectedIndex == player_->Index - 1 ? "tab-on"
                                                                                               : "card");
}

}
