/*
 * Lists the messages of the screens on the way into a match, and of the result screen after it.
 * The battle, map, trial and PVE screens ask for the account and the file infos, and send
 * ShowMatchMaking when a match is to be found or ShowDownloadAssetBundle when assets are to be
 * fetched. The choice itself travels as ChooseModeAndMap, which the battle, map and trial screens
 * can send.
 */
#pragma once
#include "wiring/Messages.h"
#include "wiring/holders/LayerHolders.h"

// The messages of the screens that choose a mode and a map.
namespace game {

struct SocketI_LBattle : Holder {
    HOLDER(SocketI_LBattle);
    QUERIES(EquipWeapon, GetAccount, GetProfile, GetFileInfos, GetDunecrestProcess);
};

struct SocketO_LBattle : SocketO_Layer {
    HOLDER(SocketO_LBattle, SocketO_Layer);
    EVENTS(ShowInventory, TpdRotateCharacterListener);
    COMMANDS(OnWeaponChange);
    EVENTS(ShowArsenalAccessory, ShowMatchMaking, ShowSelectMap, ShowPopupOk, ChooseModeAndMap);
    COMMANDS(ShowPlayMode, UpdatePlayMode);
    EVENTS(HideAndLeaveLobby);
    // Taken in here, unlike ChooseModeAndMap above, which goes out. The two are easily confused
    // when connecting them.
    COMMANDS(ChooseMode);
    EVENTS(ShowDownloadAssetBundle, ShowCampaign, ShowCampaignInfo, ShowDunecrestInfo,
           ShowPopupConfirmWithContentAction);
};

struct SocketI_LSelectMap : Holder {
    HOLDER(SocketI_LSelectMap);
    // The same five queries as in SocketI_LPopupTrialMap; a new condition for starting a map
    // probably concerns both lists.
    QUERIES(GetEnergy, GetFileInfos, GetAccount, GetLayer, AdRewardNewMap);
};

struct SocketO_LSelectMap : SocketO_Layer {
    HOLDER(SocketO_LSelectMap, SocketO_Layer);
    EVENTS(ShowMatchMaking, ShowPopupOk, ShowPopupTrialMap, ShowDownloadAssetBundleStatus,
           ShowDownloadAssetBundle);
    EVENTS(ChooseModeAndMap);  // the map cards on show listen
    EVENTS(ShowPopupEnergy, ShowPopupConfirmWithContentAction);
};

struct SocketI_LPVE : Holder {
    HOLDER(SocketI_LPVE);
    // There is no GetEnergy here and no ShowPopupEnergy in SocketO_LPVE, while the map and trial
    // screens have both.
    QUERIES(GetAccount, GetFileInfos);
};

struct SocketO_LPVE : SocketO_Layer {
    HOLDER(SocketO_LPVE, SocketO_Layer);
    EVENTS(ShowMatchMaking, ShowDownloadAssetBundle);
};

struct SocketI_LPopupTrialMap : Holder {
    HOLDER(SocketI_LPopupTrialMap);
    QUERIES(GetEnergy, GetFileInfos, GetAccount, GetLayer, AdRewardNewMap);
};

struct SocketO_LPopupTrialMap : SocketO_Layer {
    HOLDER(SocketO_LPopupTrialMap, SocketO_Layer);
    // The game:: prefix matters: the socket bears the name of the type, and inside the struct the
    // bare name would mean the socket. The same goes for MapConfig below.
    SOCKET(ModeType, TED_ValueMessage<game::ModeType>);         // mode of the trial; setter only
    SOCKET(MapConfig, TED_ValueMessage<Ref<game::MapConfig>>);  // map on trial; setter only
    EVENTS(HideSelectMap, ShowMatchMaking, ShowPopupOk, ShowDownloadAssetBundleStatus,
           ShowDownloadAssetBundle, ChooseModeAndMap, ShowPopupEnergy, ShowPopupConfirmWithContentAction);
};

// Of C_LBattleResult.
struct SocketI_BattleResult : SocketI_Layer {
    HOLDER(SocketI_BattleResult, SocketI_Layer);
};

// Of C_LBattleResult.
struct SocketO_BattleResult : SocketO_Layer {
    HOLDER(SocketO_BattleResult, SocketO_Layer);
    // Set on this half alone; SocketI_BattleResult does not set it.
    static constexpr bool KeepsMessages = true;
    COMMANDS(ShowMainMenu, ReMatch);
};

// No component uses it.
struct SocketI_Matchmaking : SocketI_Layer {
    HOLDER(SocketI_Matchmaking, SocketI_Layer);
};

}
