/*
 * Lists the messages of the lobby, the chat, the friend list, the invite rewards and the popup
 * with a list of buttons. Chat and friend list have nearly the same needs: both link the device,
 * ask for friends and search for them, and both get the ids from the social network through events
 * and commands instead of a plain answer. OnFriendChange is taken by the lobby, the chat, the
 * friend list and the button popup, so a friend added in one can be shown in the others.
 */
#pragma once
#include "wiring/Messages.h"
#include "wiring/holders/LayerHolders.h"

// The messages of lobby, chat, friends and invitations.
namespace game {

struct SocketI_LLobby : Holder {
    HOLDER(SocketI_LLobby);
    // FindAnonymous is also asked by the chat and the team helper, but not by the friend list.
    QUERIES(GetAccount, GetFriend, GetLeaderboardFriend, FindAnonymous);
};

struct SocketO_LLobby : SocketO_Layer {
    HOLDER(SocketO_LLobby, SocketO_Layer);
    EVENTS(ShowMatchMaking, ShowArsenal, ShowPopupOk, ShowPopupListButton);
    COMMANDS(OnFriendChange);
    EVENTS(ShowPopupConfirmWithContentAction, ShowPopupConfirm, ShowFriendList, ShowSoloReward);
};

struct SocketI_LUIChat : Holder {
    HOLDER(SocketI_LUIChat);
    QUERIES(LinkDeviceToSocial, GetAccount);
    // A query type that returns a list of texts, apart from the GetFriendID event in
    // SocketO_LUIChat, whose results come back in the FacebookID and FriendID commands.
    SOCKET(GetFriendID, TED_ReturnMessage<List<Text>>);
    QUERIES(GetFriend, AddFriend, UnFriend, SearchFriend, GetLeaderboardFriend, FindAnonymous);
};

struct SocketO_LUIChat : SocketO_Layer {
    HOLDER(SocketO_LUIChat, SocketO_Layer);
    EVENTS(GetFriendID);
    COMMANDS(FacebookID, FriendID);
    EVENTS(ShowPopupOK, ShowPopupConfirm, ShowPopupListButton);
    // Two commands for two lists: OnFriendChange is about the friends, OnSearchFriendChange about
    // what SearchFriend found.
    COMMANDS(OnFriendChange, OnSearchFriendChange);
    SOCKET(ChatAccountId, TED_ValueMessage<Text>);  // friend of the open channel; the chat's own use
    SOCKET(ChatType, TED_ValueMessage<int>);        // open channel; the chat's own use
    // account id and channel; opens that chat channel
    SOCKET(InitValueRequire, TED_ValueMessage<Text, int, std::pair<Text, int>>);
    // The main menu's side is an event of the same name. It carries no channel, unlike
    // InitValueRequire above, which names an account and a channel together.
    COMMANDS(ShowAllChat);
};

struct SocketI_LFriend : Holder {
    HOLDER(SocketI_LFriend);
    QUERIES(LinkDeviceToSocial, GetAccount);
    SOCKET(GetFriendID, TED_ReturnMessage<List<Text>>);
    // The chat's list without FindAnonymous; the rest is the same, so a new friend operation
    // usually belongs in both.
    QUERIES(GetFriend, AddFriend, UnFriend, SearchFriend, GetLeaderboardFriend);
};

struct SocketO_LFriend : SocketO_Layer {
    HOLDER(SocketO_LFriend, SocketO_Layer);
    EVENTS(GetFriendID);
    COMMANDS(FacebookID, FriendID);
    EVENTS(ShowPopupOK, ShowPopupConfirm, ShowPopupListButton);
    COMMANDS(OnFriendChange, OnSearchFriendChange);
    EVENTS(ShowLobby, ShowInviteReward, ShowChat);
};

struct SocketI_LInviteReward : Holder {
    HOLDER(SocketI_LInviteReward);
    QUERIES(GetLayer, AdRewardFreeCrate, AdRewardFreeGold, GetAccount, ClaimInviteCycle);
};

struct SocketO_LInviteReward : SocketO_Layer {
    HOLDER(SocketO_LInviteReward, SocketO_Layer);
    EVENTS(ShowPopupReward, ShowPopupOk);
};

struct SocketI_LPopupListButton : Holder {
    HOLDER(SocketI_LPopupListButton);
    QUERIES(GetFileInfos, GetAccount, AddFriend, UnFriend, GetPlayerInfo, GetLayer);
};

struct SocketO_LPopupListButton : SocketO_Layer {
    HOLDER(SocketO_LPopupListButton, SocketO_Layer);
    // ShowPopupOk with a small k, while chat and friend list send ShowPopupOK. Code that listens
    // for one spelling does not get the other.
    EVENTS(ShowDownloadAssetBundle, ShowChat, ShowPopupOk, ShowOtherProfile);
    // OnSearchFriendChange is taken here although SocketI_LPopupListButton has no SearchFriend:
    // the search itself is asked for by the chat or the friend list.
    COMMANDS(Init, OnFriendChange, OnSearchFriendChange);
    EVENTS(ShowPopupConfirmContentAction);
};

}
