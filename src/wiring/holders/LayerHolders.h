#pragma once
#include "framework/messaging/Holder.h"
#include "wiring/Carried.h"

// The messages of the layer stack, and what all screens share.
//
// Each holder states all messages that its screen knows. Which of them are connected stand in the tables of
// src/switchboard/; the others can be called, and then answer nothing.
namespace game {

struct SocketI_Layer : Holder {
    HOLDER(SocketI_Layer);
    // lowest open layer of exactly this class, or none
    SOCKET(GetLayer, TED_ReturnMessage<const ComponentClass*, Ref<E_TMK_UI_Layer>>);
    SOCKET(GetPreLayer, TED_ReturnMessage<Ref<E_TMK_UI_Layer>>);  // second from the top of the stack, or none
    SOCKET(GetCurrentLayer, TED_ReturnMessage<Ref<E_TMK_UI_Layer>>);  // top of the layer stack, or none
    // opens the template of this name; none when refused
    SOCKET(ShowLayer, TED_ReturnMessage<Text, Ref<E_TMK_UI_Layer>>);
    SOCKET(HideLayerT, TED_VoidMessage<Ref<E_TMK_UI_Layer>, bool>);
    SOCKET(HideLayer, TED_VoidMessage<int, bool>);
    SOCKET(HideAllLayer, TED_VoidMessage<>);
    // finds a top bar by object name; shows nothing
    SOCKET(ShowTopbar, TED_ReturnMessage<Text, Ref<E_TMK_UI_TopBar>>);
    SOCKET(ShowTopBarIndex, TED_VoidMessage<int>);  // shows only this bar, just above the top layer
    SOCKET(HideTopBar, TED_VoidMessage<>);
    SOCKET(HideThis, TED_VoidMessage<>);
};

struct SocketO_Layer : Holder {
    HOLDER(SocketO_Layer);
    SOCKET(GetLayer, TED_ReturnMessage<Ref<E_TMK_UI_Layer>, Ref<E_TMK_UI_Layer>>);
    SOCKET(GetCurrentLayer, TED_ReturnMessage<Ref<E_TMK_UI_Layer>>);
    SOCKET(ShowLayer, TED_ReturnMessage<Text, Ref<E_TMK_UI_Layer>>);
    SOCKET(HideLayerT, TED_VoidMessage<Ref<E_TMK_UI_Layer>, bool>);
    // closes this many layers from the top; flag unused
    SOCKET(HideLayer, TED_VoidMessage<int, bool>);
    SOCKET(HideAllLayer, TED_VoidMessage<>);  // closes the whole stack
    SOCKET(ShowTopBar, TED_VoidMessage<int>);
    SOCKET(HideTopBar, TED_VoidMessage<>);    // screen: battle starts; switchboard: every top bar off
    SOCKET(HideThis, TED_VoidMessage<>);      // asks to be closed
    SOCKET(ShowLoading, TED_VoidMessage<>);   // server call begins
    SOCKET(HideLoading, TED_VoidMessage<>);   // server call over
    SOCKET(HideMainMenu, TED_VoidMessage<>);  // a battle starts: main menu is to close
};

struct SocketO_TMK_UI_Layer : Holder {
    HOLDER(SocketO_TMK_UI_Layer);
    static constexpr bool KeepsMessages = true;
    SOCKET(HideThis, TED_VoidMessage<>);  // asks to be closed
};

struct SocketO_LLoading : SocketO_Layer {
    HOLDER(SocketO_LLoading, SocketO_Layer);
    SOCKET(ReShow, TED_CallMessage<>);  // restarts the overlay's time
};

struct SocketO_UserInfo : SocketO_Layer {
    HOLDER(SocketO_UserInfo, SocketO_Layer);
    SOCKET(GetGameVersion, TED_ReturnMessage<Text>);
    SOCKET(GetDataVersion, TED_ReturnMessage<Text>);
    SOCKET(GetPreviousServer, TED_ReturnMessage<Text>);  // server chosen last time
    SOCKET(GetTempGameVersion, TED_ReturnMessage<Text>);
    SOCKET(GetRate, TED_ReturnMessage<bool>);
    // names and versions of downloaded files
    SOCKET(GetFileInfos, TED_ReturnMessage<List<Ref<MetaFileInfo>>>);
    SOCKET(SaveDataVersion, TED_CallMessage<Text>);
    SOCKET(SaveCurrentServer, TED_CallMessage<Text>);  // address kept as the previous server
    SOCKET(SaveRate, TED_CallMessage<bool>);           // rating popup has been seen
    SOCKET(SaveFileInfos, TED_CallMessage<List<Ref<MetaFileInfo>>>);
};

struct SocketO_LayerManager : Holder {
    HOLDER(SocketO_LayerManager);
    // lowest open layer of exactly this class, or none
    SOCKET(GetLayer, TED_ReturnMessage<const ComponentClass*, Ref<E_TMK_UI_Layer>>);
    SOCKET(GetPreLayer, TED_ReturnMessage<Ref<E_TMK_UI_Layer>>);  // second from the top of the stack, or none
    SOCKET(GetCurrentLayer, TED_ReturnMessage<Ref<E_TMK_UI_Layer>>);  // top of the layer stack, or none
    // opens the template of this name; none when refused
    SOCKET(ShowLayer, TED_ReturnMessage<Text, Ref<E_TMK_UI_Layer>>);
    // closes the lowest layer of the same class; flag unused
    SOCKET(HideLayerT, TED_CallMessage<Ref<E_TMK_UI_Layer>, bool>);
    SOCKET(HideLayer, TED_CallMessage<int, bool>);  // closes this many layers from the top; flag unused
    SOCKET(HideAllLayer, TED_CallMessage<>);        // closes the whole stack
    // finds a top bar by object name; shows nothing
    SOCKET(ShowTopBar, TED_ReturnMessage<Text, Ref<E_TMK_UI_TopBar>>);
    SOCKET(ShowTopBarIndex, TED_CallMessage<int>);  // shows only this bar, just above the top layer
    SOCKET(HideTopBar, TED_CallMessage<>);          // switches every top bar off
    SOCKET(SetAsLastSibling, TED_CallMessage<Ref<E_TMK_UI_Layer>>);  // moves this open layer to the top
};

// No component uses it.
struct SocketI_LayerManager : Holder {
    HOLDER(SocketI_LayerManager);
};

}
