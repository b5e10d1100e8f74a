/*
 * Registers the five social entities and connects the friend list and the chat to the Facebook
 * component beside them.
 */
#include "wiring/entities/SocialEntities.h"
#include "framework/messaging/Connections.h"

namespace game {

REGISTER_COMPONENT(E_LFriend);
// The request goes one way and the ids come back as messages of their own, so both lines are
// needed.
static const Connections insideFriend("E_LFriend", R"(
    C_LFriend.SocketO -> C_FacebookManager.SocketO: GetFriendID
    C_FacebookManager.SocketO -> C_LFriend.SocketO: FacebookID FriendID
)");
const Connections* E_LFriend::inside() const { return &insideFriend; }

REGISTER_COMPONENT(E_LUIChat);
// Same exchange as in insideFriend, with the chat as the asking side.
static const Connections insideUIChat("E_LUIChat", R"(
    C_LUIChat.SocketO -> C_FacebookManager.SocketO: GetFriendID
    C_FacebookManager.SocketO -> C_LUIChat.SocketO: FacebookID FriendID
)");
const Connections* E_LUIChat::inside() const { return &insideUIChat; }

REGISTER_COMPONENT(E_LLobby);
REGISTER_COMPONENT(E_LInviteReward);
REGISTER_COMPONENT(E_LPopupListButton);

}
