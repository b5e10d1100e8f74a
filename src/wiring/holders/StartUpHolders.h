#pragma once
#include "wiring/holders/LayerHolders.h"

// The messages of the screens between start and main menu.
namespace game {

struct SocketI_DownloadData : Holder {
    HOLDER(SocketI_DownloadData);
    SOCKET(GetPreviousServer, TED_ReturnMessage<Text>);  // server chosen last time
    SOCKET(GetLeaderboardWorld, TED_ReturnMessage<int, Response<GetLeaderboardResponseData>>);
    SOCKET(GetMailNews, TED_ReturnMessage<Response<GetMailNewsResponseData>>);
    SOCKET(GetMailRewards, TED_ReturnMessage<Response<GetMailRewardResponseData>>);
    SOCKET(GetMailPurchases, TED_ReturnMessage<Response<GetMailPurchaseResponseData>>);
    SOCKET(GetProfile, TED_ReturnMessage<Response<GetProfileResponseData>>);
    SOCKET(GetFriend, TED_ReturnMessage<Ref<GetFriendRequestData>, Response<GetFriendResponseData>>);
    SOCKET(GetMainQuest, TED_ReturnMessage<Response<GetQuestsResponseData>>);
    SOCKET(GetDailyQuest, TED_ReturnMessage<Response<GetQuestsResponseData>>);
    SOCKET(GetPlayerOffer, TED_ReturnMessage<Response<GetEventsResponseData>>);  // running events and offers
    // country of the device into the account
    SOCKET(UpdateRegion, TED_ReturnMessage<Response<UpdateCountryResponseData>>);
    // names and versions of downloaded files
    SOCKET(GetFileInfos, TED_ReturnMessage<List<Ref<MetaFileInfo>>>);
    // accounts bound to a device
    SOCKET(GetAccounts, TED_ReturnMessage<Ref<GetAccountRequestData>, Response<GetAccountsResponseData>>);
    SOCKET(GetAccount, TED_ReturnMessage<Response<GetAccountResponseData>>);
    SOCKET(GetDailyGift, TED_ReturnMessage<Response<GetDailyGiftResponseData>>);
    SOCKET(GetEnergy, TED_ReturnMessage<bool, Response<GetEnergyResponseData>>);  // true forces a new fetch
    SOCKET(GetTicket, TED_ReturnMessage<Response<GetTicketResponseData>>);
    SOCKET(GetChest, TED_ReturnMessage<Response<GetChestResponseData>>);
};

// Of C_DownloadData and C_DownloadAssetBundle.
struct SocketO_DownloadData : SocketO_Layer {
    HOLDER(SocketO_DownloadData, SocketO_Layer);
    SOCKET(RequestShow_LoadingMap, TED_VoidMessage<>);  // a battle starts: loading-map screen
    SOCKET(RequestShow_SelectServer, TED_VoidMessage<>);
    SOCKET(RequestShow_AutoLogin, TED_VoidMessage<>);
    SOCKET(RequestShow_MainMenu, TED_VoidMessage<>);
    SOCKET(RequestShow_CreateNameRegion, TED_VoidMessage<>);  // the account has no name yet
    SOCKET(RequestShow_Tutorial, TED_VoidMessage<>);
    SOCKET(RequestHide_DownloadData, TED_VoidMessage<>);  // asks to be closed
    SOCKET(RequestShow_PopupOK, TED_VoidMessage<Text>);   // text for the OK popup
    SOCKET(SaveDataVersion, TED_VoidMessage<Text>);
    SOCKET(ShowPopupConfirmWithAction, TED_VoidMessage<PopupConfirmEnum, Action<void()>>);
    SOCKET(ShowPopupConfirmWithContentAction, TED_VoidMessage<Text, Action<void()>, Action<void()>>);
    // confirm popup of kind SomeError: text, OK action
    SOCKET(ShowPopupOkWithContentAction, TED_VoidMessage<Text, Action<void()>>);
    SOCKET(InitAPI, TED_VoidMessage<>);         // sets the API addresses
    SOCKET(InitIAPProduct, TED_VoidMessage<>);  // starts the store with the configured products
    // package name, caption flag (true: loading), action when done
    SOCKET(DownloadAssetStatus, TED_CallMessage<Text, bool, Action<void()>>);
    // one package, no caption flag
    SOCKET(DownloadAsset, TED_CallMessage<Text, Action<void()>>);
    // package names, caption flag (true: loading), action when done
    SOCKET(DownloadAssets, TED_CallMessage<List<Text>, bool, Action<void()>>);
    SOCKET(SaveFileInfos, TED_VoidMessage<List<Ref<MetaFileInfo>>>);
    SOCKET(ShowSelectAccount, TED_VoidMessage<>);
    SOCKET(LayerDestroy, TED_CallMessage<Ref<E_TMK_UI_Layer>>);  // a layer was closed
    SOCKET(StartCheckVersion, TED_CallMessage<bool>);            // version accepted; flag: new user
};

struct SocketI_CheckVersion : Holder {
    HOLDER(SocketI_CheckVersion);
    // version record of the server
    SOCKET(GetVersion, TED_ReturnMessage<Ref<GetVersionRequestData>, Response<GetVersionResponseData>>);
};

struct SocketO_CheckVersion : SocketO_Layer {
    HOLDER(SocketO_CheckVersion, SocketO_Layer);
    SOCKET(RequestShow_LoadingMap,
           TED_VoidMessage<>);  // a battle starts: loading-map screen
    SOCKET(RequestShow_DownloadData, TED_VoidMessage<bool>);
    SOCKET(RequestHide_CheckVersion, TED_VoidMessage<>);  // asks to be closed
    SOCKET(RequestShow_PopupOK, TED_VoidMessage<Text>);   // text for the OK popup
    SOCKET(ShowPopupOkAction, TED_CallMessage<Text, Action<void()>, Action<void()>>);
    SOCKET(ShowPopupConfirmWithAction, TED_VoidMessage<PopupConfirmEnum, Action<void()>>);
    // confirm popup of kind SomeError: text, OK action
    SOCKET(ShowPopupOkWithContentAction, TED_VoidMessage<Text, Action<void()>>);
    SOCKET(StartCheckVersion, TED_VoidMessage<bool>);  // version accepted; flag: new user
};

struct SocketI_AutoLogin : Holder {
    HOLDER(SocketI_AutoLogin);
    SOCKET(GetAccount, TED_ReturnMessage<Response<GetAccountResponseData>>);
    // answers through the success or the error callback
    SOCKET(CheckBan,
           TED_CallMessage<Action<void(Ref<APICheckBanResponseData>)>, Action<void(std::exception_ptr)>>);
    // country of the device into the account
    SOCKET(UpdateRegion, TED_ReturnMessage<Response<UpdateCountryResponseData>>);
};

struct SocketO_AutoLogin : SocketO_Layer {
    HOLDER(SocketO_AutoLogin, SocketO_Layer);
    SOCKET(RequestShow_ShowLoadingMap, TED_VoidMessage<>);  // a battle starts: loading-map screen
    SOCKET(RequestShow_SelectCharacter, TED_VoidMessage<>);
    SOCKET(RequestShow_CreateNameRegion, TED_VoidMessage<>);
    SOCKET(RequestShow_MainMenu, TED_VoidMessage<>);
    SOCKET(RequestHide_AutoLogin, TED_VoidMessage<>);  // asks to be closed
    SOCKET(RequestShow_Popup, TED_VoidMessage<Text>);  // text for the OK popup
    // OK popup with text, OK action and cancel action
    SOCKET(ShowPopupAction, TED_CallMessage<Text, Action<void()>, Action<void()>>);
    SOCKET(SaveServer, TED_VoidMessage<Text>);  // address kept as the previous server
    SOCKET(HideSelectServer, TED_VoidMessage<>);
    SOCKET(ShowPopupConfirmWithAction, TED_VoidMessage<PopupConfirmEnum, Action<void()>>);
};

struct SocketI_SelectServer : Holder {
    HOLDER(SocketI_SelectServer);
    SOCKET(GetListServer, TED_ReturnMessage<Map<Text, Text>>);
};

struct SocketO_SelectServer : SocketO_Layer {
    HOLDER(SocketO_SelectServer, SocketO_Layer);
    SOCKET(RequestShow_AutoLogin, TED_VoidMessage<>);
    SOCKET(RequestHide_SelectServer, TED_VoidMessage<>);  // asks to be closed
    SOCKET(SaveServer, TED_VoidMessage<Text>);            // address kept as the previous server
    SOCKET(SwitchServer, TED_VoidMessage<Text>);          // new API base address
};

struct SocketI_SelectCharacter : Holder {
    HOLDER(SocketI_SelectCharacter);
    static constexpr bool KeepsMessages = true;
    SOCKET(GetGameVersion, TED_ReturnMessage<Text>);  // served by GetCurrentGameVersion
    SOCKET(UpdateCharacterType, TED_ReturnMessage<Text, Response<Record>>);
    SOCKET(GetAccount, TED_ReturnMessage<Response<GetAccountResponseData>>);
};

struct SocketO_SelectCharacter : Holder {
    HOLDER(SocketO_SelectCharacter);
    static constexpr bool KeepsMessages = true;
    SOCKET(RequestShow_CreateNameRegion, TED_VoidMessage<>);
    SOCKET(RequestHide_SelectCharacter, TED_VoidMessage<>);  // asks to be closed
};

struct SocketI_RegionList : Holder {
    HOLDER(SocketI_RegionList);
    SOCKET(GetCurrentName, TED_ReturnMessage<Text>);              // name of the region now chosen
    SOCKET(GetListName, TED_ReturnMessage<List<Text>>);           // region names
    SOCKET(GetListSprite, TED_ReturnMessage<List<Ref<Sprite>>>);  // region flags, same order as the names
    SOCKET(GetRegionAmount, TED_ReturnMessage<int>);              // number of regions
};

struct SocketO_RegionList : SocketO_Layer {
    HOLDER(SocketO_RegionList, SocketO_Layer);
    SOCKET(PushRegion, TED_VoidMessage<Text, Ref<Sprite>>);  // region taken: name and flag
};

// Of C_LLoadingMap.
struct SocketO_LoadingMap : SocketO_Layer {
    HOLDER(SocketO_LoadingMap, SocketO_Layer);
    SOCKET(ShowMainMenu, TED_VoidMessage<>);
    SOCKET(ShowPopupOk, TED_VoidMessage<Text>);
};

// Of C_DownloadAssetBundle.
struct SocketI_LDownloadAssetBundle : Holder {
    HOLDER(SocketI_LDownloadAssetBundle);
    static constexpr bool KeepsMessages = true;
    // names and versions of downloaded files
    SOCKET(GetFileInfos, TED_ReturnMessage<List<Ref<MetaFileInfo>>>);
};

}
