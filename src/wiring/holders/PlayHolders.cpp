/*
 * Runs HOLDERS once over the header's structs, including those that add no messages of their own.
 */
#include "wiring/holders/PlayHolders.h"

namespace game {

HOLDERS(SocketI_LBattle, SocketO_LBattle, SocketI_LSelectMap, SocketO_LSelectMap, SocketI_LPVE, SocketO_LPVE,
        SocketI_LPopupTrialMap, SocketO_LPopupTrialMap, SocketI_BattleResult, SocketO_BattleResult,
        SocketI_Matchmaking);

}
