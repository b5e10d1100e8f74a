#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/MessageCell.h"
#include "screens/social/ranking/LeaderBoardScrollView.h"

namespace game {

// An entry of a list of messages.
struct PlayerChatElementInfo : Object {
    bool left = false;        // another player's
    bool showAvatar = false;  // it begins a run of messages: the sender stands over it
    Text text;
    DateTime getTime;
    Ref<PlayerInfoLeaderboard> playerInfo;
    Action<void(Ref<PlayerInfoLeaderboard>, Vec3)> ShowPopupListButton;
};

struct ChatReceiveInfo;
// With the sender's record from among `known`, if he is there.
Ref<PlayerChatElementInfo> EntryOf(const ChatReceiveInfo& message,
                                   const List<Ref<PlayerInfoLeaderboard>>& known);
// Each accepted friend once, and then those of the social network who are not among them.
List<Ref<PlayerInfoLeaderboard>> FriendsAmong(const List<Ref<PlayerInfoLeaderboard>>& listed,
                                              const List<Ref<PlayerInfoLeaderboard>>& ofNetwork);

// A message as a bubble, as large as its text: others' on the left, the player's on the right.
class ChatElement : public MessageCell {
    COMPONENT(ChatElement, MessageCell);
    FIELD(avatarPanel, Ref<Rectangle>);
    FIELD(avatarImg, Ref<Image>);
    FIELD(regionImg, Ref<Image>);
    FIELD(borderImg, Ref<Image>);
    FIELD(backGround, Ref<Image>);
    FIELD(nameText, Ref<Label>);
    FIELD(messageText, Ref<Label>);
    FIELD(dateText, Ref<Label>);
    FIELD_WITH(chatBallonHeight, 45, float);  // of the line with the sender, and of a short message

public:
    void onActivated() override;
    void onEntry(const Ref<Object>& entry, int row) override {
        ScrollCellContent(entry.as<PlayerChatElementInfo>());
    }
    void onPointerClick(const PointerEvent& event) override;
    void ScrollCellContent(const Ref<PlayerChatElementInfo>& entry);

private:
    void ShowAge();
    void UpdateLayout();

    Ref<PlayerChatElementInfo> chatElementInfo;
};

// Somebody with whom the player talks in private.
class ChatPartnerCell : public LeaderBoardCell {
    COMPONENT(ChatPartnerCell, LeaderBoardCell);
    FIELD(StatusImg, Ref<Image>);
    FIELD(Unread, Ref<SceneObject>);
    OPTIONAL_FIELD(InviteButton, Ref<Button>);  // into the lobby

public:
    void onFirstFrame() override;
    void onRecord(const Ref<Object>& record) override;
};

}
