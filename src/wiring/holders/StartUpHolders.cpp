/*
 * Runs HOLDERS once over the header's structs for the screens between start and main menu; one
 * added there has to be added to this list.
 */
#include "wiring/holders/StartUpHolders.h"

namespace game {

HOLDERS(SocketI_DownloadData, SocketO_DownloadData, SocketI_CheckVersion, SocketO_CheckVersion,
        SocketI_AutoLogin, SocketO_AutoLogin, SocketI_SelectServer, SocketO_SelectServer,
        SocketI_SelectCharacter, SocketO_SelectCharacter, SocketI_RegionList, SocketO_RegionList,
        SocketO_LoadingMap, SocketI_LDownloadAssetBundle);

}
