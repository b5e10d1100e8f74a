/*
 * Registers the main menu entity and links its components in a chain: the menu and C_TeamHelper
 * speak to C_LBattle, which informs the right panel, which in turn updates C_LPopupRecommended.
 */
#include "wiring/entities/MainMenuEntities.h"
#include "framework/messaging/Connections.h"

namespace game {

REGISTER_COMPONENT(E_LMainMenu);
// One ShowCharacterModel has three receivers, and C_LBattle gets it as ShowPlayMode. The rows with
// questions, such as GetRecommendedEnable, run from an input socket to an output socket, so the
// two ends differ in kind.
static const Connections insideMainMenu("E_LMainMenu", R"(
    C_LMainMenu.SocketO -> C_TurretRender?.SocketO: ShowCharacterModel
    C_LMainMenu.SocketO -> C_CharacterRender?.SocketO: ShowCharacterModel
    C_LMainMenu.SocketO -> C_LBattle.SocketO: ShowCharacterModel>ShowPlayMode
    C_TeamHelper?.SocketO -> C_LBattle.SocketO: ChooseMode
    C_TeamHelper?.SocketI -> C_LCampaign_RightPanel.SocketO: CheckDunecrestRecommended
        CheckRankDunecrestRecommended GetScoreRequire
    C_LBattle.SocketO -> C_LCampaign_RightPanel.SocketO: ShowCampaignInfo ShowDunecrestInfo
    C_LCampaign_RightPanel.SocketO -> C_LPopupRecommended.SocketO: UpdateCampaignInfo UpdateDunecrestInfo
    C_LCampaign_RightPanel.SocketI -> C_LPopupRecommended.SocketO: GetRecommendedEnable
    C_LMainMenu.SocketO -> C_LUIChat?.SocketO: ShowAllChat InitValueRequire
)");
const Connections* E_LMainMenu::inside() const { return &insideMainMenu; }

}
