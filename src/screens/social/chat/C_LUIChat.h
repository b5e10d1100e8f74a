#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/InputField.h"
#include "engine/ui/MessageList.h"
#include "engine/ui/Toggle.h"
#include "framework/entity/Entity.h"
#include "net/SignalRManager.h"
#include "screens/social/chat/ChatElement.h"
#include "wiring/holders/SocialHolders.h"

namespace game {

// The chat on its four channels. What the player writes goes to the hub's client, and shows here when that
// echoes it, like any other message.
class C_LUIChat : public TMK_UIComponent {
    COMPONENT(C_LUIChat, TMK_UIComponent);
    INPUTS(SocketI_LUIChat);
    OUTPUTS(SocketO_LUIChat);
    FIELD(messages, Ref<MessageList>);
    FIELD(scrollView, Ref<LeaderBoardScrollView>);   // partners; its parent is their panel
    FIELD(ScrollViewRectTransform, Ref<Rectangle>);  // of the messages
    FIELD(sendButton, Ref<Button>);
    FIELD(chatInput, Ref<InputField>);
    FIELD(leftTitleText, Ref<Label>);
    FIELD(rightTitleText, Ref<Label>);
    FIELD(toggles, List<Ref<Toggle>>);    // world, region, friends, others
    FIELD(dots, List<Ref<SceneObject>>);  // of unread messages, likewise
    FIELD(imgBg_top, Ref<Image>);
    FIELD(colorBg, List<Color>);         // of that header: for the region, and for all others
    FIELD(NoPartner, Ref<SceneObject>);  // says how to find somebody to write to
    FIELD(badWords, List<Text>);
    FIELD_WITH(partnersWidth, 461, float);
    FIELD_WITH(RefreshAmount, 8, int);  // shorter lists are filled from the top

public:
    void OnComponentAwake() override;
    void SocketLink() override;
    void OnComponentCreate() override;
    void OnComponentUpdate() override;
    void SocketUnlink() override { SocketO->UnRegisterHandlers(); }
    void OnComponentDestroy() override;

    void InitValueRequire(Text accountId, int chatType);
    void SetChatType(int chatType);
    void SetChatAccountId(Text accountId);
    void ShowAllChat(bool on);
    void SendButtonClicked();

private:
    using Entry = Ref<PlayerChatElementInfo>;
    using Player = Ref<PlayerInfoLeaderboard>;
    struct Channel {
        List<Entry> entries = List<Entry>::empty();
        // Only private channels use these:
        Text partner = "";
        List<Text> unread = List<Text>::empty();
        List<Player> partners;  // null until they are known
    };
    static bool IsPrivate(int chatType) { return chatType >= ChatType::Friend; }
    Channel& ChannelOf(int chatType) { return channels_.at(size_t(chatType - 1)); }
    int GetToggleActive() const;

    void Init();
    void OnChat(SignalRManager::Chat message, bool isNew);
    void ActiveNtf(const ChatReceiveInfo& message);
    void AddNewMessage(const ChatReceiveInfo& message);
    void ShowChannel(int chatType);
    void ReSetTemp();
    void Rebuild();

    // ---- C_LUIChat.Partners.cpp
    void MarkUnread(int chatType, const Text& accountId, bool isUnread);
    void FetchPartners(int chatType);
    void TakePartners(int chatType, List<Player> players);
    void ShowPartners(bool updateFirst);
    void OpenConversation(Player partner, Vec3);
    void OnFriendChange(List<Player> friends, Player, bool);
    void ShowAllFriend();
    void IsConnectFacebook();
    void OnFacebookID(Text id, Text email);
    void OnFriendID(List<Text> ids);

    std::array<Channel, 4> channels_;
    List<Entry> shown_ = List<Entry>::empty();
    Ref<LeaderBoardScrollViewContext> context = make<LeaderBoardScrollViewContext>();
    Text myRegion = "None", FacebookID = "";
    List<Player> friends_, socialFriends_;
    Response<LinkDeviceToSocialResponseData> LinkDeviceToFacebook;
};

}
