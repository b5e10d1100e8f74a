#pragma once
#include "wiring/holders/LayerHolders.h"

// The messages of the screens that choose a mode and a map.
namespace game {

struct SocketI_LBattle : Holder {
    HOLDER(SocketI_LBattle);
    SOCKET(EquipWeapon, TED_ReturnMessage<int, Response<EquipWeaponResponseData>>);
    SOCKET(GetAccount, TED_ReturnMessage<Response<GetAccountResponseData>>);
    SOCKET(GetProfile, TED_ReturnMessage<Response<GetProfileResponseData>>);
    // names and versions of downloaded files
    SOCKET(GetFileInfos, TED_ReturnMessage<List<Ref<MetaFileInfo>>>);
    // progress in turret defence
    SOCKET(GetDunecrestProcess, TED_ReturnMessage<Response<GetDunecrestProcessResponseData>>);
};

struct SocketO_LBattle : SocketO_Layer {
    HOLDER(SocketO_LBattle, SocketO_Layer);
    SOCKET(ShowInventory, TED_VoidMessage<>);
    SOCKET(TpdRotateCharacterListener, TED_VoidMessage<Vec2>);  // drag vector
    SOCKET(OnWeaponChange, TED_CallMessage<List<Ref<WeaponInfo>>>);
    SOCKET(ShowArsenalAccessory, TED_VoidMessage<Ref<Weapon>>);
    SOCKET(ShowMatchMaking, TED_VoidMessage<>);  // loading-map screen, which starts the battle
    SOCKET(ShowSelectMap, TED_VoidMessage<>);
    SOCKET(ShowPopupOk, TED_VoidMessage<Text>);
    // mode and map index, for the tutorial
    SOCKET(ChooseModeAndMap, TED_VoidMessage<ModeType, int>);
    SOCKET(ShowPlayMode, TED_CallMessage<>);           // redraws the play modes
    SOCKET(UpdatePlayMode, TED_CallMessage<>);         // tests again which modes are locked
    SOCKET(HideAndLeaveLobby, TED_VoidMessage<bool>);  // closes the lobby screen; true also leaves on the hub
    // mode picked in the duo-lobby panel selects it on the battle panel
    SOCKET(ChooseMode, TED_CallMessage<ModeType>);
    // package to fetch, action when present
    SOCKET(ShowDownloadAssetBundle, TED_VoidMessage<Text, Action<void()>>);
    SOCKET(ShowCampaign, TED_VoidMessage<>);
    SOCKET(ShowCampaignInfo, TED_VoidMessage<Ref<CampaignConfig>, int, bool>);
    // defence mission picked
    SOCKET(ShowDunecrestInfo, TED_VoidMessage<Ref<ModeDunecrestConfig>, int, bool, ModeType>);
    SOCKET(ShowPopupConfirmWithContentAction, TED_VoidMessage<Text, Action<void()>, Action<void()>>);
};

struct SocketI_LSelectMap : Holder {
    HOLDER(SocketI_LSelectMap);
    SOCKET(GetEnergy, TED_ReturnMessage<bool, Response<GetEnergyResponseData>>);  // true forces a new fetch
    // names and versions of downloaded files
    SOCKET(GetFileInfos, TED_ReturnMessage<List<Ref<MetaFileInfo>>>);
    SOCKET(GetAccount, TED_ReturnMessage<Response<GetAccountResponseData>>);
    // lowest open layer of exactly this class, or none
    SOCKET(GetLayer, TED_ReturnMessage<const ComponentClass*, Ref<E_TMK_UI_Layer>>);
    // map unlocked by an advert; takes the advert unit id
    SOCKET(AdRewardNewMap, TED_ReturnMessage<Text, Response<Record>>);
};

struct SocketO_LSelectMap : SocketO_Layer {
    HOLDER(SocketO_LSelectMap, SocketO_Layer);
    SOCKET(ShowMatchMaking, TED_VoidMessage<>);  // loading-map screen, which starts the battle
    SOCKET(ShowPopupOk, TED_VoidMessage<Text>);
    SOCKET(ShowPopupTrialMap, TED_VoidMessage<Ref<MapConfig>, ModeType>);
    // package, caption flag (true: loading), action when present
    SOCKET(ShowDownloadAssetBundleStatus, TED_VoidMessage<Text, bool, Action<void()>>);
    // package to fetch, action when present
    SOCKET(ShowDownloadAssetBundle, TED_VoidMessage<Text, Action<void()>>);
    SOCKET(ChooseModeAndMap, TED_VoidMessage<ModeType, int>);  // the map cards on show listen
    SOCKET(ShowPopupEnergy, TED_VoidMessage<>);                // energy is short
    SOCKET(ShowPopupConfirmWithContentAction, TED_VoidMessage<Text, Action<void()>, Action<void()>>);
};

struct SocketI_LPVE : Holder {
    HOLDER(SocketI_LPVE);
    SOCKET(GetAccount, TED_ReturnMessage<Response<GetAccountResponseData>>);
    // names and versions of downloaded files
    SOCKET(GetFileInfos, TED_ReturnMessage<List<Ref<MetaFileInfo>>>);
};

struct SocketO_LPVE : SocketO_Layer {
    HOLDER(SocketO_LPVE, SocketO_Layer);
    // loading-map screen, which starts the battle
    SOCKET(ShowMatchMaking, TED_VoidMessage<>);
    // package to fetch, action when present
    SOCKET(ShowDownloadAssetBundle, TED_VoidMessage<Text, Action<void()>>);
};

struct SocketI_LPopupTrialMap : Holder {
    HOLDER(SocketI_LPopupTrialMap);
    SOCKET(GetEnergy, TED_ReturnMessage<bool, Response<GetEnergyResponseData>>);  // true forces a new fetch
    // names and versions of downloaded files
    SOCKET(GetFileInfos, TED_ReturnMessage<List<Ref<MetaFileInfo>>>);
    SOCKET(GetAccount, TED_ReturnMessage<Response<GetAccountResponseData>>);
    // lowest open layer of exactly this class, or none
    SOCKET(GetLayer, TED_ReturnMessage<const ComponentClass*, Ref<E_TMK_UI_Layer>>);
    // map unlocked by an advert; takes the advert unit id
    SOCKET(AdRewardNewMap, TED_ReturnMessage<Text, Response<Record>>);
};

struct SocketO_LPopupTrialMap : SocketO_Layer {
    HOLDER(SocketO_LPopupTrialMap, SocketO_Layer);
    SOCKET(ModeType, TED_ValueMessage<game::ModeType>);         // mode of the trial; setter only
    SOCKET(MapConfig, TED_ValueMessage<Ref<game::MapConfig>>);  // map on trial; setter only
    SOCKET(HideSelectMap, TED_VoidMessage<>);
    SOCKET(ShowMatchMaking, TED_VoidMessage<>);  // loading-map screen, which starts the battle
    SOCKET(ShowPopupOk, TED_VoidMessage<Text>);
    // package, caption flag (true: loading), action when present
    SOCKET(ShowDownloadAssetBundleStatus, TED_VoidMessage<Text, bool, Action<void()>>);
    // package to fetch, action when present
    SOCKET(ShowDownloadAssetBundle, TED_VoidMessage<Text, Action<void()>>);
    SOCKET(ChooseModeAndMap, TED_VoidMessage<game::ModeType, int>);
    SOCKET(ShowPopupEnergy, TED_VoidMessage<>);  // energy is short
    SOCKET(ShowPopupConfirmWithContentAction, TED_VoidMessage<Text, Action<void()>, Action<void()>>);
};

// Of C_LBattleResult.
struct SocketI_BattleResult : SocketI_Layer {
    HOLDER(SocketI_BattleResult, SocketI_Layer);
};

// Of C_LBattleResult.
struct SocketO_BattleResult : SocketO_Layer {
    HOLDER(SocketO_BattleResult, SocketO_Layer);
    static constexpr bool KeepsMessages = true;
    SOCKET(ShowMainMenu, TED_CallMessage<>);
    SOCKET(ReMatch, TED_CallMessage<>);
};

// No component uses it.
struct SocketI_Matchmaking : SocketI_Layer {
    HOLDER(SocketI_Matchmaking, SocketI_Layer);
};

}
