/*
 * Registers the mail box, the leaderboards and three kinds of mail row, with their message tables.
 * The leaderboard table joins parts of one entity, while the row tables lead out of the row to the
 * mail box.
 */
#include "wiring/entities/MailEntities.h"
#include "framework/messaging/Connections.h"

namespace game {

REGISTER_COMPONENT(E_LMailBox);
REGISTER_COMPONENT(E_LLeaderBoard);
// The request for friends goes to C_FacebookManager, and the ids come back as messages of their
// own.
static const Connections insideLeaderBoard("E_LLeaderBoard", R"(
    C_LLeaderBoard.SocketO -> C_FacebookManager.SocketO: GetFriendID
    C_FacebookManager.SocketO -> C_LLeaderBoard.SocketO: FacebookID FriendID
)");
const Connections* E_LLeaderBoard::inside() const { return &insideLeaderBoard; }

REGISTER_COMPONENT(E_MailNewScrollViewRow);
// The extern declaration in the header gives this const external linkage; without it the table
// would be private to this source file.
const Connections newsMailRow("E_MailNewScrollViewRow", R"(
    C_MailNewScrollViewRow.SocketO -> E_LMailBox.C_LMailBox.SocketO: ShowLoading HideLoading
    C_MailNewScrollViewRow.SocketI -> E_LMailBox.C_LMailBox.SocketI: ReadMailNews
)");

REGISTER_COMPONENT(E_MailRewardScrollViewRow);
// The row's ReadMailReward arrives at the mail box as ReadMailRewards: the sender's name stands
// before the sign, the receiver's after it.
const Connections rewardMailRow("E_MailRewardScrollViewRow", R"(
    C_MailRewardScrollViewRow.SocketO -> E_LMailBox.C_LMailBox.SocketO: ShowLoading HideLoading
        ShowPopupReward
    C_MailRewardScrollViewRow.SocketI -> E_LMailBox.C_LMailBox.SocketI: ClaimMailRewards
        ReadMailReward>ReadMailRewards
)");

REGISTER_COMPONENT(E_MailPurchaseScrollViewRow);
const Connections purchaseMailRow("E_MailPurchaseScrollViewRow", R"(
    C_MailPurchaseScrollViewRow.SocketO -> E_LMailBox.C_LMailBox.SocketO: ShowLoading HideLoading
        ShowPopupReward
    C_MailPurchaseScrollViewRow.SocketI -> E_LMailBox.C_LMailBox.SocketI: ClaimMailPurchases
        ReadMailPurchases
)");

}
