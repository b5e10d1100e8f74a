#pragma once
#include "wiring/holders/LayerHolders.h"

// The messages of lobby, chat, friends and invitations.
namespace game {

struct SocketI_LLobby : Holder {
    HOLDER(SocketI_LLobby);
    SOCKET(GetAccount, TED_ReturnMessage<Response<GetAccountResponseData>>);
    SOCKET(GetFriend, TED_ReturnMessage<Ref<GetFriendRequestData>, Response<GetFriendResponseData>>);
    // rows for these account ids
    SOCKET(GetLeaderboardFriend, TED_ReturnMessage<List<Text>, Response<GetLeaderboardResponseData>>);
    // players looked up by account id
    SOCKET(FindAnonymous, TED_ReturnMessage<Ref<FindAnonymousRequestData>, List<Ref<PlayerInfoLeaderboard>>>);
};

struct SocketO_LLobby : SocketO_Layer {
    HOLDER(SocketO_LLobby, SocketO_Layer);
    SOCKET(ShowMatchMaking, TED_VoidMessage<>);  // loading-map screen, which starts the battle
    SOCKET(ShowArsenal, TED_VoidMessage<int>);   // item id; opens the arsenal on tab Sniper
    SOCKET(ShowPopupOk, TED_VoidMessage<Text>);
    // player to act on and place on screen
    SOCKET(ShowPopupListButton, TED_VoidMessage<Ref<PlayerInfoLeaderboard>, Vec3>);
    // friend list, the player concerned, a flag
    SOCKET(OnFriendChange,
           TED_CallMessage<List<Ref<PlayerInfoLeaderboard>>, Ref<PlayerInfoLeaderboard>, bool>);
    SOCKET(ShowPopupConfirmWithContentAction, TED_VoidMessage<Text, Action<void()>, Action<void()>>);
    SOCKET(ShowPopupConfirm, TED_VoidMessage<PopupConfirmEnum>);
    SOCKET(ShowFriendList, TED_VoidMessage<>);
    SOCKET(ShowSoloReward, TED_VoidMessage<>);
};

struct SocketI_LUIChat : Holder {
    HOLDER(SocketI_LUIChat);
    // social id, e-mail, network
    SOCKET(LinkDeviceToSocial,
           TED_ReturnMessage<Text, Text, ConnectSocialType, Response<LinkDeviceToSocialResponseData>>);
    SOCKET(GetAccount, TED_ReturnMessage<Response<GetAccountResponseData>>);
    SOCKET(GetFriendID, TED_ReturnMessage<List<Text>>);
    SOCKET(GetFriend, TED_ReturnMessage<Ref<GetFriendRequestData>, Response<GetFriendResponseData>>);
    SOCKET(AddFriend, TED_ReturnMessage<Ref<AddFriendRequestData>, Response<AddFriendResponseData>>);
    SOCKET(UnFriend, TED_ReturnMessage<Ref<UnFriendRequestData>, Response<UnFriendResponseData>>);
    // number: 0 asks the server, 1 friends, 2 requests
    SOCKET(SearchFriend,
           TED_ReturnMessage<Ref<SearchFriendRequestData>, int, Response<SearchFriendResponseData>>);
    // rows for these account ids
    SOCKET(GetLeaderboardFriend, TED_ReturnMessage<List<Text>, Response<GetLeaderboardResponseData>>);
    // players looked up by account id
    SOCKET(FindAnonymous, TED_ReturnMessage<Ref<FindAnonymousRequestData>, List<Ref<PlayerInfoLeaderboard>>>);
};

struct SocketO_LUIChat : SocketO_Layer {
    HOLDER(SocketO_LUIChat, SocketO_Layer);
    SOCKET(GetFriendID, TED_VoidMessage<>);
    SOCKET(FacebookID, TED_CallMessage<Text, Text>);  // social id and e-mail
    SOCKET(FriendID, TED_CallMessage<List<Text>>);    // social ids of friends
    SOCKET(ShowPopupOK, TED_VoidMessage<Text>);
    SOCKET(ShowPopupConfirm, TED_VoidMessage<PopupConfirmEnum>);
    // player to act on and place on screen
    SOCKET(ShowPopupListButton, TED_VoidMessage<Ref<PlayerInfoLeaderboard>, Vec3>);
    // friend list, the player concerned, a flag
    SOCKET(OnFriendChange,
           TED_CallMessage<List<Ref<PlayerInfoLeaderboard>>, Ref<PlayerInfoLeaderboard>, bool>);
    // search result, the player concerned
    SOCKET(OnSearchFriendChange,
           TED_CallMessage<List<Ref<PlayerInfoLeaderboard>>, Ref<PlayerInfoLeaderboard>>);
    SOCKET(ChatAccountId, TED_ValueMessage<Text>);  // friend of the open channel; the chat's own use
    SOCKET(ChatType, TED_ValueMessage<int>);        // open channel; the chat's own use
    // account id and channel; opens that chat channel
    SOCKET(InitValueRequire, TED_ValueMessage<Text, int, std::pair<Text, int>>);
    SOCKET(ShowAllChat, TED_CallMessage<bool>);  // true shows the channel of all players
};

struct SocketI_LFriend : Holder {
    HOLDER(SocketI_LFriend);
    // social id, e-mail, network
    SOCKET(LinkDeviceToSocial,
           TED_ReturnMessage<Text, Text, ConnectSocialType, Response<LinkDeviceToSocialResponseData>>);
    SOCKET(GetAccount, TED_ReturnMessage<Response<GetAccountResponseData>>);
    SOCKET(GetFriendID, TED_ReturnMessage<List<Text>>);
    SOCKET(GetFriend, TED_ReturnMessage<Ref<GetFriendRequestData>, Response<GetFriendResponseData>>);
    SOCKET(AddFriend, TED_ReturnMessage<Ref<AddFriendRequestData>, Response<AddFriendResponseData>>);
    SOCKET(UnFriend, TED_ReturnMessage<Ref<UnFriendRequestData>, Response<UnFriendResponseData>>);
    // number: 0 asks the server, 1 friends, 2 requests
    SOCKET(SearchFriend,
           TED_ReturnMessage<Ref<SearchFriendRequestData>, int, Response<SearchFriendResponseData>>);
    // rows for these account ids
    SOCKET(GetLeaderboardFriend, TED_ReturnMessage<List<Text>, Response<GetLeaderboardResponseData>>);
};

struct SocketO_LFriend : SocketO_Layer {
    HOLDER(SocketO_LFriend, SocketO_Layer);
    SOCKET(GetFriendID, TED_VoidMessage<>);
    SOCKET(FacebookID, TED_CallMessage<Text, Text>);  // social id and e-mail
    SOCKET(FriendID, TED_CallMessage<List<Text>>);    // social ids of friends
    SOCKET(ShowPopupOK, TED_VoidMessage<Text>);
    SOCKET(ShowPopupConfirm, TED_VoidMessage<PopupConfirmEnum>);
    // player to act on and place on screen
    SOCKET(ShowPopupListButton, TED_VoidMessage<Ref<PlayerInfoLeaderboard>, Vec3>);
    // friend list, the player concerned, a flag
    SOCKET(OnFriendChange,
           TED_CallMessage<List<Ref<PlayerInfoLeaderboard>>, Ref<PlayerInfoLeaderboard>, bool>);
    // search result, the player concerned
    SOCKET(OnSearchFriendChange,
           TED_CallMessage<List<Ref<PlayerInfoLeaderboard>>, Ref<PlayerInfoLeaderboard>>);
    SOCKET(ShowLobby, TED_VoidMessage<>);
    SOCKET(ShowInviteReward, TED_VoidMessage<>);
    SOCKET(ShowChat, TED_VoidMessage<Text, int>);  // account id and channel number
};

struct SocketI_LInviteReward : Holder {
    HOLDER(SocketI_LInviteReward);
    SOCKET(GetLayer, TED_ReturnMessage<const ComponentClass*, Ref<E_TMK_UI_Layer>>);
    // crate earned by an advert; takes the advert unit id
    SOCKET(AdRewardFreeCrate, TED_ReturnMessage<Text, Response<AdRewardFreeCrateResponseData>>);
    // gold earned by an advert; takes the advert unit id
    SOCKET(AdRewardFreeGold, TED_ReturnMessage<Text, Response<ClaimRewardsResponseData>>);
    SOCKET(GetAccount, TED_ReturnMessage<Response<GetAccountResponseData>>);
    SOCKET(ClaimInviteCycle,
           TED_ReturnMessage<Ref<ClaimInviteCycleRequestData>, Response<ClaimInviteCycleResponseData>>);
};

struct SocketO_LInviteReward : SocketO_Layer {
    HOLDER(SocketO_LInviteReward, SocketO_Layer);
    SOCKET(ShowPopupReward, TED_VoidMessage<List<Ref<RewardItem>>>);
    SOCKET(ShowPopupOk, TED_VoidMessage<Text>);
};

struct SocketI_LPopupListButton : Holder {
    HOLDER(SocketI_LPopupListButton);
    // names and versions of downloaded files
    SOCKET(GetFileInfos, TED_ReturnMessage<List<Ref<MetaFileInfo>>>);
    SOCKET(GetAccount, TED_ReturnMessage<Response<GetAccountResponseData>>);
    SOCKET(AddFriend, TED_ReturnMessage<Ref<AddFriendRequestData>, Response<AddFriendResponseData>>);
    SOCKET(UnFriend, TED_ReturnMessage<Ref<UnFriendRequestData>, Response<UnFriendResponseData>>);
    // a known player by account id
    SOCKET(GetPlayerInfo, TED_ReturnMessage<Text, Ref<PlayerInfoLeaderboard>>);
    // lowest open layer of exactly this class, or none
    SOCKET(GetLayer, TED_ReturnMessage<const ComponentClass*, Ref<E_TMK_UI_Layer>>);
};

struct SocketO_LPopupListButton : SocketO_Layer {
    HOLDER(SocketO_LPopupListButton, SocketO_Layer);
    // package to fetch, action when present
    SOCKET(ShowDownloadAssetBundle, TED_VoidMessage<Text, Action<void()>>);
    SOCKET(ShowChat, TED_VoidMessage<Text, int>);  // account id and channel number
    SOCKET(ShowPopupOk, TED_VoidMessage<Text>);
    SOCKET(ShowOtherProfile, TED_VoidMessage<Text>);                  // account id; empty means the player
    SOCKET(Init, TED_CallMessage<Ref<PlayerInfoLeaderboard>, Vec3>);  // player to act on and place on screen
    // friend list, the player concerned, a flag
    SOCKET(OnFriendChange,
           TED_CallMessage<List<Ref<PlayerInfoLeaderboard>>, Ref<PlayerInfoLeaderboard>, bool>);
    // search result, the player concerned
    SOCKET(OnSearchFriendChange,
           TED_CallMessage<List<Ref<PlayerInfoLeaderboard>>, Ref<PlayerInfoLeaderboard>>);
    SOCKET(ShowPopupConfirmContentAction, TED_VoidMessage<Text, Action<void()>, Action<void()>>);
};

}
