#pragma once
#include "wiring/holders/LayerHolders.h"

// The messages of the mail box with its rows, and the leaderboards.
namespace game {

// Of C_LMailBox.
struct SocketI_MailBox : Holder {
    HOLDER(SocketI_MailBox);
    SOCKET(GetMailNews, TED_ReturnMessage<Response<GetMailNewsResponseData>>);
    SOCKET(GetMailRewards, TED_ReturnMessage<Response<GetMailRewardResponseData>>);
    SOCKET(GetMailPurchases, TED_ReturnMessage<Response<GetMailPurchaseResponseData>>);
    SOCKET(ReadMailNews, TED_ReturnMessage<Text, Response<Record>>);
    SOCKET(ReadMailRewards, TED_ReturnMessage<Text, Response<Record>>);
    SOCKET(ReadMailPurchases, TED_ReturnMessage<Text, Response<Record>>);
    SOCKET(ClaimMailRewards, TED_ReturnMessage<Text, Response<ClaimRewardsResponseData>>);
    SOCKET(ClaimMailPurchases, TED_ReturnMessage<Text, Response<ClaimRewardsResponseData>>);
};

struct SocketO_LMailBox : SocketO_Layer {
    HOLDER(SocketO_LMailBox, SocketO_Layer);
    SOCKET(ShowPopupReward, TED_VoidMessage<List<Ref<RewardItem>>>);
    SOCKET(OnMailNewsResponseDataChange, TED_CallMessage<Response<GetMailNewsResponseData>>);
    SOCKET(OnMailRewardsResponseDataChange, TED_CallMessage<Response<GetMailRewardResponseData>>);
    SOCKET(OnMailPurchasesResponseDataChange, TED_CallMessage<Response<GetMailPurchaseResponseData>>);
    SOCKET(MailNtf, TED_VoidMessage<bool>);
    SOCKET(ShowTab, TED_CallMessage<int>);  // 3 starts on the purchases
    SOCKET(OnBack, TED_CallMessage<>);      // closes the open letter, else the screen
};

struct SocketI_MailNewScrollViewRow : Holder {
    HOLDER(SocketI_MailNewScrollViewRow);
    static constexpr bool KeepsMessages = true;
    SOCKET(ReadMailNews, TED_ReturnMessage<Text, Response<Record>>);
};

struct SocketO_MailNewScrollViewRow : SocketO_Layer {
    HOLDER(SocketO_MailNewScrollViewRow, SocketO_Layer);
    static constexpr bool KeepsMessages = true;
    SOCKET(SetMailNew, TED_ValueMessage<Ref<MailNews>>);  // mail of the row
};

struct SocketI_MailRewardScrollViewRow : Holder {
    HOLDER(SocketI_MailRewardScrollViewRow);
    static constexpr bool KeepsMessages = true;
    SOCKET(ClaimMailRewards, TED_ReturnMessage<Text, Response<ClaimRewardsResponseData>>);
    SOCKET(ReadMailReward, TED_ReturnMessage<Text, Response<Record>>);
};

struct SocketO_MailRewardScrollViewRow : SocketO_Layer {
    HOLDER(SocketO_MailRewardScrollViewRow, SocketO_Layer);
    static constexpr bool KeepsMessages = true;
    SOCKET(SetMailReward, TED_ValueMessage<Ref<MailReward>>);  // mail of the row
    SOCKET(ShowPopupReward, TED_VoidMessage<List<Ref<RewardItem>>>);
};

struct SocketI_MailPurchaseScrollViewRow : Holder {
    HOLDER(SocketI_MailPurchaseScrollViewRow);
    static constexpr bool KeepsMessages = true;
    SOCKET(ClaimMailPurchases, TED_ReturnMessage<Text, Response<ClaimRewardsResponseData>>);
    SOCKET(ReadMailPurchases, TED_ReturnMessage<Text, Response<Record>>);
};

struct SocketO_MailPurchaseScrollViewRow : SocketO_Layer {
    HOLDER(SocketO_MailPurchaseScrollViewRow, SocketO_Layer);
    static constexpr bool KeepsMessages = true;
    SOCKET(SetMailRewardIAP, TED_ValueMessage<Ref<MailRewardIAP>>);  // mail of the row
    SOCKET(ShowPopupReward, TED_VoidMessage<List<Ref<RewardItem>>>);
};

// Of C_LLeaderBoard.
struct SocketI_LeaderBoard : Holder {
    HOLDER(SocketI_LeaderBoard);
    // social id, e-mail, network
    SOCKET(LinkDeviceToSocial,
           TED_ReturnMessage<Text, Text, ConnectSocialType, Response<LinkDeviceToSocialResponseData>>);
    SOCKET(GetAccount, TED_ReturnMessage<Response<GetAccountResponseData>>);
    SOCKET(GetFriendID, TED_ReturnMessage<List<Text>>);
    SOCKET(GetLeaderboardWorld, TED_ReturnMessage<int, Response<GetLeaderboardResponseData>>);
    SOCKET(GetLeaderboardCountry, TED_ReturnMessage<int, Text, Response<GetLeaderboardResponseData>>);
    // rows for these account ids
    SOCKET(GetLeaderboardFriend, TED_ReturnMessage<List<Text>, Response<GetLeaderboardResponseData>>);
};

// Of C_LLeaderBoard.
struct SocketO_LeaderBoard : SocketO_Layer {
    HOLDER(SocketO_LeaderBoard, SocketO_Layer);
    SOCKET(GetFriendID, TED_VoidMessage<>);
    SOCKET(FacebookID, TED_CallMessage<Text, Text>);  // social id and e-mail
    SOCKET(FriendID, TED_CallMessage<List<Text>>);    // social ids of friends
    SOCKET(OnBack, TED_CallMessage<>);                // closes what lies over the boards, else the screen
    SOCKET(ShowPopupOK, TED_VoidMessage<Text>);
    SOCKET(ShowPopupConfirm, TED_VoidMessage<PopupConfirmEnum>);
    // player to act on and place on screen
    SOCKET(ShowPopupListButton, TED_VoidMessage<Ref<PlayerInfoLeaderboard>, Vec3>);
};

// No component uses it.
struct SocketO_LLeaderBoard : Holder {
    HOLDER(SocketO_LLeaderBoard);
};

}
