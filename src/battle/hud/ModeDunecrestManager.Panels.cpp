/*
 * Connects the mode's messages to the HUD below it, and two of the HUD's messages back to the
 * mode. The connections are kept in links_, which can undo them together.
 */
#include "battle/modes/ModeDunecrestManager.h"
#include "battle/hud/UIControl.h"
#include "battle/hud/UIDunecrest.h"
#include "battle/hud/UIManager.h"
#include "battle/hud/UIMatch.h"
#include "battle/hud/UIQuest.h"
#include "battle/hud/UITime.h"
#include "battle/support/NapalmStrike.h"

namespace game {

void ModeDunecrestManager::ConnectPanels() {
    auto hud = object()->getBelow<UIManager>(true);
    if (!hud) return;
    if (hud->UIQuest) links_.Add(SocketO_ShowWarning, hud->UIQuest->SocketO_ShowWarning);
    if (hud->UIMatch) links_.Add(SocketO_RoundResult, hud->UIMatch->SocketO_RoundResult);
    if (hud->UIDunecrest) links_.Add(SocketO_NapalmStrike, {hud->UIDunecrest, &UIDunecrest::SetNapalmStrike});
    // UITime and UIControl are used untested, so a HUD of this mode needs both.
    links_.Add(SocketO_MatchEnd, hud->UITime->SocketO_MatchEnd);
    links_.Add(SocketO_ShowPopupMoreSupporter, hud->SocketO_ShowPopupMoreSupporter);
    links_.Add(SocketO_GetPopupMoreSupporter, hud->SocketO_GetPopupMoreSupporter);
    // From here on the HUD speaks and the mode listens.
    links_.Add(hud->SocketO_EndGame, {this, &ModeDunecrestManager::DisableAdWillPlay});
    links_.Add(hud->UIControl->SocketO_GetCurrentRound, {this, &ModeDunecrestManager::OnGetCurrentRound});
}

}
