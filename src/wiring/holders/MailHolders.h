/*
 * Gives the mail box, its three kinds of row and the leaderboard their lists of messages. A row
 * has a pair of holders of its own: its mail comes in through a value socket, and its read or
 * claim queries go out through the row's own SocketI_ struct instead of the mail box's. The mail
 * box keeps the queries that fetch the three kinds of mail, and takes a matching change command
 * for each kind.
 */
#pragma once
#include "wiring/Messages.h"
#include "wiring/holders/LayerHolders.h"

// The messages of the mail box with its rows, and the leaderboards.
namespace game {

// Of C_LMailBox.
struct SocketI_MailBox : Holder {
    HOLDER(SocketI_MailBox);
    QUERIES(GetMailNews, GetMailRewards, GetMailPurchases, ReadMailNews, ReadMailRewards, ReadMailPurchases,
            ClaimMailRewards, ClaimMailPurchases);
};

struct SocketO_LMailBox : SocketO_Layer {
    HOLDER(SocketO_LMailBox, SocketO_Layer);
    EVENTS(ShowPopupReward);
    COMMANDS(OnMailNewsResponseDataChange, OnMailRewardsResponseDataChange, OnMailPurchasesResponseDataChange,
             OnAccountRenewed);
    EVENTS(MailNtf);
    COMMANDS(ShowTab);
};

struct SocketI_MailNewScrollViewRow : Holder {
    HOLDER(SocketI_MailNewScrollViewRow);
    // Set on both halves of a row, because neither struct derives from the other: changing the
    // flag on one leaves the other as it was.
    static constexpr bool KeepsMessages = true;
    QUERIES(ReadMailNews);
};

struct SocketO_MailNewScrollViewRow : SocketO_Layer {
    HOLDER(SocketO_MailNewScrollViewRow, SocketO_Layer);
    static constexpr bool KeepsMessages = true;
    SOCKET(SetMailNew, TED_ValueMessage<Ref<MailNews>>);  // mail of the row
};

struct SocketI_MailRewardScrollViewRow : Holder {
    HOLDER(SocketI_MailRewardScrollViewRow);
    static constexpr bool KeepsMessages = true;
    // ReadMailReward is singular here, while SocketI_MailBox has the plural ReadMailRewards. They
    // are two names, not one message used twice.
    QUERIES(ClaimMailRewards, ReadMailReward);
};

struct SocketO_MailRewardScrollViewRow : SocketO_Layer {
    HOLDER(SocketO_MailRewardScrollViewRow, SocketO_Layer);
    static constexpr bool KeepsMessages = true;
    SOCKET(SetMailReward, TED_ValueMessage<Ref<MailReward>>);  // mail of the row
    EVENTS(ShowPopupReward);
};

struct SocketI_MailPurchaseScrollViewRow : Holder {
    HOLDER(SocketI_MailPurchaseScrollViewRow);
    static constexpr bool KeepsMessages = true;
    QUERIES(ClaimMailPurchases, ReadMailPurchases);
};

struct SocketO_MailPurchaseScrollViewRow : SocketO_Layer {
    HOLDER(SocketO_MailPurchaseScrollViewRow, SocketO_Layer);
    static constexpr bool KeepsMessages = true;
    SOCKET(SetMailRewardIAP, TED_ValueMessage<Ref<MailRewardIAP>>);  // mail of the row
    EVENTS(ShowPopupReward);
};

// Of C_LLeaderBoard.
struct SocketI_LeaderBoard : Holder {
    HOLDER(SocketI_LeaderBoard);
    QUERIES(LinkDeviceToSocial, GetAccount);
    // Answers with a list of texts. SocketO_LeaderBoard has an event of the same name, so a search
    // for GetFriendID finds both.
    SOCKET(GetFriendID, TED_ReturnMessage<List<Text>>);
    QUERIES(GetLeaderboardWorld, GetLeaderboardCountry, GetLeaderboardFriend);
};

// Of C_LLeaderBoard.
struct SocketO_LeaderBoard : SocketO_Layer {
    HOLDER(SocketO_LeaderBoard, SocketO_Layer);
    EVENTS(GetFriendID);
    // FacebookID and FriendID are the way back for the GetFriendID event above;
    // SocketO_FacebookManager takes that one as a command and sends these two as events.
    COMMANDS(FacebookID, FriendID, OnAccountRenewed);
    // ShowPopupOK ends in a capital K here. Most holders use ShowPopupOk, which is a different
    // name to the compiler.
    EVENTS(ShowPopupOK, ShowPopupConfirm, ShowPopupListButton);
};

// No component uses it.
struct SocketO_LLeaderBoard : Holder {
    HOLDER(SocketO_LLeaderBoard);
};

}
