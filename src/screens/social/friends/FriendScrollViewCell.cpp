/*
 * Draws one row of the friends screen and turns its buttons into requests. onRecord chooses what
 * is shown from the tab and the player's state; the clicks go out through the shared context, so
 * the row never talks to the server itself.
 */
#include "screens/social/friends/FriendScrollViewCell.h"
#include "config/model/api/Friends.h"
#include "text/ScreenTexts.h"

namespace game {

REGISTER_COMPONENT(FriendScrollViewCell);

void ShowOnline(const Ref<Image>& light, bool online) { light->setStyle(online ? "online" : "away"); }

void FriendScrollViewCell::onFirstFrame() {
    AceptButton->onClick.add([this] { Ask(FriendType::Acept); });
    // If the other player has already asked, adding them means accepting: Request sends Acept, any
    // other state sends Pending.
    AddFriendButton->onClick.add(
        [this] { Ask(player_->State == FriendType::Request ? FriendType::Acept : FriendType::Pending); });
    CancelButton->onClick.add({this, &FriendScrollViewCell::Refuse});
    ChatButton->onClick.add([this] { context_->OnChatWithFriend(player_->AccountId); });
}

void FriendScrollViewCell::onRecord(const Ref<Object>& record) {
    // Must come first, as the lines below read player_.
    LeaderBoardCell::onRecord(record);
    auto& player = *player_;
    ShowOnline(StatusImg, player.IsOnline);
    StatusText->setText(player.IsOnline ? UITextContent::Online() : UITextContent::Offline());

    auto tab = FriendTab(player.Tab);
    bool hasAsked = player.State == FriendType::Request, isOthers = tab == FriendTab::Others;
    // A request is answered in one place per tab: here with the two answers, or under Others with
    // AddFriendButton, which then accepts.
    RightButton->setActive(hasAsked && !isOthers);
    AddFriendButton->object()->setActive(isOthers && (hasAsked || player.State == FriendType::None));
    WaittingButton->setActive(isOthers && player.State == FriendType::Pending);
    ChatButton->object()->setActive(tab == FriendTab::All && player.State == FriendType::Acept &&
                                    player.IsOnline);
}

void FriendScrollViewCell::Ask(FriendType state) {
    auto request = make<AddFriendRequestData>();
    request->FriendID = player_->AccountId;
    request->State = state;
    context_->OnAddFriend(request);
}

// Turning down a request is sent as an unfriend request.
void FriendScrollViewCell::Refuse() {
    auto request = make<UnFriendRequestData>();
    request->FriendID = player_->AccountId;
    context_->OnUnFriend(request);
}

}
