/*
 * Answers requests for the player's id while active, looking it up anew for each; no setter is
 * registered.
 */
#include "battle/player/LocalPlayer.h"
#include "battle/session/InfoExtensions.h"

namespace game {

REGISTER_COMPONENT(PlayerInfo);

int PlayerInfo::GetPlayerID() { return InfoExtensions::GetLocalPlayerID(); }

void PlayerInfo::onActivated() { SocketO_PlayerID->Register({this, &Self::GetPlayerID}, nullptr); }

void PlayerInfo::onDeactivated() { SocketO_PlayerID->UnRegister(); }

}
