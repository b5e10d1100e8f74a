#pragma once
#include "wiring/Carried.h"
#include "wiring/Messages.h"

// The messages of the layer stack, and what all screens share.
//
// Each holder states all messages that its screen knows. Which of them are connected stand in the tables of
// src/switchboard/; the others can be called, and then answer nothing.
namespace game {

struct SocketI_Layer : Holder {
    HOLDER(SocketI_Layer);
    QUERIES(GetLayer, GetPreLayer, GetCurrentLayer, ShowLayer);
    EVENTS(HideLayerT, HideLayer, HideAllLayer);
    QUERIES(ShowTopbar);
    EVENTS(ShowTopBarIndex, HideTopBar, HideThis);
};

struct SocketO_Layer : Holder {
    HOLDER(SocketO_Layer);
    SOCKET(GetLayer, TED_ReturnMessage<Ref<E_TMK_UI_Layer>, Ref<E_TMK_UI_Layer>>);
    QUERIES(GetCurrentLayer, ShowLayer);
    EVENTS(HideLayerT, HideLayer, HideAllLayer, ShowTopBar);
    EVENTS(HideTopBar);  // a battle starts
    EVENTS(HideThis, ShowLoading, HideLoading, HideMainMenu);
};

struct SocketO_TMK_UI_Layer : Holder {
    HOLDER(SocketO_TMK_UI_Layer);
    static constexpr bool KeepsMessages = true;
    EVENTS(HideThis);
};

struct SocketO_LLoading : SocketO_Layer {
    HOLDER(SocketO_LLoading, SocketO_Layer);
    COMMANDS(ReShow);
};

struct SocketO_UserInfo : SocketO_Layer {
    HOLDER(SocketO_UserInfo, SocketO_Layer);
    QUERIES(GetGameVersion, GetDataVersion, GetPreviousServer, GetTempGameVersion, GetRate, GetFileInfos);
    COMMANDS(SaveDataVersion, SaveCurrentServer, SaveRate, SaveFileInfos);
};

struct SocketO_LayerManager : Holder {
    HOLDER(SocketO_LayerManager);
    QUERIES(GetLayer, GetPreLayer, GetCurrentLayer, ShowLayer);
    COMMANDS(HideLayerT, HideLayer, HideAllLayer);
    // finds a top bar by object name; shows nothing
    SOCKET(ShowTopBar, TED_ReturnMessage<Text, Ref<E_TMK_UI_TopBar>>);
    COMMANDS(ShowTopBarIndex, HideTopBar, SetAsLastSibling);
};

// No component uses it.
struct SocketI_LayerManager : Holder {
    HOLDER(SocketI_LayerManager);
};

}
