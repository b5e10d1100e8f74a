/*
 * Words the start button and asks for a match, both by the hub's present state.
 */
#include "screens/social/lobby/LobbyRules.h"
#include "config/model/Modes.h"
#include "net/SignalRManager.h"
#include "state/ExtendedPlayerData.h"
#include "state/queries/Modes.h"
#include "text/ArsenalTexts.h"
#include "text/Format.h"
#include "text/ScreenTexts.h"

namespace game {

Text StartCaption() {
    auto* hub = SignalRManager::Instance();
    // Whoever is no member gets the start caption, also when there is no hub. A member's button
    // offers the opposite of his present state.
    if (!hub || !hub->IsMember(player().AccountID)) return ButtonContent::Start();
    return hub->roomReady ? ButtonContent::Cancel() : ButtonContent::Ready();
}

Text AskForMatch(int accountLevel) {
    auto* hub = SignalRManager::Instance();
    if (!hub) return nullptr;
    // Stays at 100 if the mode is another one or is switched off. With duo on and a LevelRequire
    // of 8, level 7 is refused and level 8 reaches the hub.
    int required = 100;
    Text mode = "";
    if (hub->modeType == ModeType::TeamDeathMatchPVP) {
        mode = UITextContent::InviteToLobby();
        if (auto duo = ConfigDataHelper::GetDuoConfig(); duo && duo->Enable) required = duo->LevelRequire;
    } else if (hub->modeType == ModeType::SoloWithFriend) {
        mode = UITextContent::SoloWithFriend();
        if (auto solo = ConfigDataHelper::GetSoloConfig();
            solo && solo->ModeConfig && solo->ModeConfig->Enable)
            required = solo->ModeConfig->LevelRequire;
    }
    if (accountLevel < required) return Format(UITextContent::RequiresLevel(), mode, required);
    hub->SendFindMatchRequest();
    return nullptr;
}

}
