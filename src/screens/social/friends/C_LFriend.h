#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Toggle.h"
#include "framework/entity/Entity.h"
#include "screens/social/friends/FriendScrollViewCell.h"
#include "wiring/holders/SocialHolders.h"

namespace game {

// The player's friends, those who want to be, and a search for others. The account keeps the list and tells
// when it changes.
class C_LFriend : public TMK_UIComponent {
    COMPONENT(C_LFriend, TMK_UIComponent);
    INPUTS(SocketI_LFriend);
    OUTPUTS(SocketO_LFriend);
    // ---- tabs
    FIELD(AllBtn, Ref<Toggle>);
    FIELD(InGameBtn, Ref<Toggle>);
    FIELD(FacebookBtn, Ref<Toggle>);
    FIELD(FriendRequestBtn, Ref<Toggle>);
    FIELD(AddFriendBtn, Ref<Toggle>);
    FIELD(FriendAllNtfImg, Ref<SceneObject>);  // friends changed while another tab was open
    FIELD(FriendRequestNtfImg, Ref<SceneObject>);
    FIELD(friendOnlineTxt, Ref<Label>);  // 3/10
    FIELD(onlineStatusImg, Ref<Image>);
    FIELD(totalRequestTxt, Ref<Label>);
    FIELD(InviteBtn, Ref<Button>);
    // ---- above the list
    FIELD(titleTxt, Ref<Label>);
    FIELD(SearchInput, Ref<InputField>);
    FIELD(SearchBtn, Ref<Button>);
    FIELD(acceptAllBtn, Ref<Button>);
    FIELD(declineAllBtn, Ref<Button>);
    // ---- the list, and what stands there instead
    FIELD(scrollView, Ref<LeaderBoardScrollView>);
    FIELD(NoFriends, Ref<SceneObject>);
    FIELD(NoRequests, Ref<SceneObject>);
    FIELD(NobodyFound, Ref<SceneObject>);
    FIELD(SearchHint, Ref<SceneObject>);
    FIELD(FacebookPnl, Ref<SceneObject>);  // while no social network is known
    OPTIONAL_FIELD(ConnectFacebookBtn, Ref<Button>);

public:
    void SocketLink() override;
    void OnComponentCreate() override;
    void SocketUnlink() override;
    void OnComponentDestroy() override;

private:
    using Player = Ref<PlayerInfoLeaderboard>;
    void Connect();
    void Select(const Ref<Toggle>& tab);
    FriendTab ActiveTab() const;
    void InitAccountInfo();

    // ---- asking the server
    void GetFriend();
    void SearchClicked();
    void AddFriend(Ref<AddFriendRequestData> request);
    void UnFriend(Ref<UnFriendRequestData> request);
    void GiveUp();  // without an answer
    void AddFriendDuo(Ref<AddFriendRequestData> request);

    // ---- the social network
    bool IsConnectFacebook();
    void GetLeaderboardFriend();
    void OnFacebookID(Text id, Text email);
    void OnFriendID(List<Text> ids);

    void OnFriendChange(List<Player> friends, Player changed, bool markAll);
    void OnSearchFriendChange(List<Player> found, Player changed);
    void OnJoinedRoom(bool joined);

    // ---- showing
    List<Player> Friends(FriendType state) const;
    List<Player> AllFriends() const;
    void Refresh();
    void ShowCounts();
    void ShowList(const List<Player>& players, const Ref<SceneObject>& ifEmpty);

    Ref<LeaderBoardScrollViewContext> context;
    List<Player> friends_, found_, socialFriends_;  // null until they were fetched
    Ref<GetAccountResponseData> MyPlayerData;
    Response<LinkDeviceToSocialResponseData> LinkDeviceToFacebook;
    Text FacebookID = "";
    List<Text> FriendIDs = List<Text>::empty();
};

}
