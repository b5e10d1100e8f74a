/*
 * Runs HOLDERS once over the five pairs of structs for lobby, chat, friends and invitations.
 */
#include "wiring/holders/SocialHolders.h"

namespace game {

HOLDERS(SocketI_LLobby, SocketO_LLobby, SocketI_LUIChat, SocketO_LUIChat, SocketI_LFriend, SocketO_LFriend,
        SocketI_LInviteReward, SocketO_LInviteReward, SocketI_LPopupListButton, SocketO_LPopupListButton);

}
