/*
 * Registers the seven start-up entities; only the download screen connects its parts.
 */
#include "wiring/entities/StartUpEntities.h"
#include "framework/messaging/Connections.h"

namespace game {

REGISTER_COMPONENT(E_LLoadingMap);
REGISTER_COMPONENT(E_DownloadAssetBundle);
REGISTER_COMPONENT(E_LDownloadData);
// C_CheckVersion is the sender: its StartCheckVersion reaches C_DownloadData under the same name.
static const Connections insideDownloadData("E_LDownloadData", R"(
    C_CheckVersion.SocketO -> C_DownloadData.SocketO: StartCheckVersion
)");
const Connections* E_LDownloadData::inside() const { return &insideDownloadData; }

REGISTER_COMPONENT(E_LVersionCheck);
REGISTER_COMPONENT(E_LAutoLogin);
REGISTER_COMPONENT(E_LSelectServer);
REGISTER_COMPONENT(E_LSelectCharacter);

}
