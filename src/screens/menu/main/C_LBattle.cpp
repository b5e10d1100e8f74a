/*
 * Leads from the main menu to the campaign, asking for confirmation first if a shared lobby would
 * be left.
 */
#include "screens/menu/main/C_LBattle.h"
#include "net/SignalRManager.h"
#include "text/PopupTexts.h"

namespace game {

REGISTER_COMPONENT(C_LBattle);

void C_LBattle::OnComponentCreate() {
    if (campaignButton) campaignButton->onClick.add({this, &C_LBattle::HandleCampaignClick});
}

void C_LBattle::OnComponentDestroy() {
    SocketI->Dispose();
    SocketO->Dispose();
}

// Others who wait in the player's lobby would lose their host.
void C_LBattle::HandleCampaignClick() {
    auto* hub = SignalRManager::Instance();
    auto lobby = hub ? hub->GetUserInLobby() : nullptr;
    // With no hub, no lobby or a single entry the campaign opens at once; from two entries on, the
    // popup comes first and LeaveLobby runs from its action.
    if (lobby && lobby.size() > 1)
        SocketO->ShowPopupConfirmWithContentAction->Publish(PopupContent::LeaveLobby(),
                                                            {this, &C_LBattle::LeaveLobby}, nullptr);
    else
        SocketO->ShowCampaign->Publish();
}

void C_LBattle::LeaveLobby() {
    if (auto* hub = SignalRManager::Instance()) hub->LeaveLobby();
}

}
