/*
 * Lists the seven holders of LayerHolders.h, including the empty SocketI_LayerManager.
 */
#include "wiring/holders/LayerHolders.h"

namespace game {

HOLDERS(SocketI_Layer, SocketO_Layer, SocketO_TMK_UI_Layer, SocketO_LLoading, SocketO_UserInfo,
        SocketO_LayerManager, SocketI_LayerManager);

}
