/*
 * Lists the messages that lead the player from start to main menu. The steps are joined by
 * RequestShow_ and RequestHide_ events: the version check can ask for the download, the download
 * for server choice, auto login, name form, tutorial or main menu, and auto login for character
 * choice, name form or main menu. Character choice leads on to the name form. The SocketI_ structs
 * hold what a step must know to decide, such as the version, the account or the list of servers.
 */
#pragma once
#include "wiring/Messages.h"
#include "wiring/holders/LayerHolders.h"

// The messages of the screens between start and main menu.
namespace game {

struct SocketI_DownloadData : Holder {
    HOLDER(SocketI_DownloadData);
    // Besides file infos this fetches much of what the main menu also asks for, such as quests,
    // mail, friends, tickets and chests, so that a new kind of menu data may need a name here as
    // well.
    QUERIES(GetPreviousServer, GetLeaderboardWorld, GetMailNews, GetMailRewards, GetMailPurchases, GetProfile,
            GetFriend, GetMainQuest, GetDailyQuest, GetPlayerOffer, UpdateRegion, GetFileInfos, GetAccounts,
            GetAccount, GetDailyGift, GetEnergy, GetTicket, GetChest);
};

// Of C_DownloadData and C_DownloadAssetBundle.
struct SocketO_DownloadData : SocketO_Layer {
    HOLDER(SocketO_DownloadData, SocketO_Layer);
    // Four possible next screens; the name form and the tutorial follow below. A new step after
    // the download needs its own RequestShow_ event here.
    EVENTS(RequestShow_LoadingMap, RequestShow_SelectServer, RequestShow_AutoLogin, RequestShow_MainMenu);
    EVENTS(RequestShow_CreateNameRegion);  // the account has no name yet
    EVENTS(RequestShow_Tutorial, RequestHide_DownloadData, RequestShow_PopupOK, SaveDataVersion,
           ShowPopupConfirmWithAction, ShowPopupConfirmWithContentAction, ShowPopupOkWithContentAction,
           InitAPI, InitIAPProduct);
    // Three names that differ by a few letters: the status of a download, one asset, and several.
    // They are separate commands.
    COMMANDS(DownloadAssetStatus, DownloadAsset, DownloadAssets);
    EVENTS(SaveFileInfos, ShowSelectAccount);
    // StartCheckVersion is an event in SocketO_CheckVersion and a command here, so this one step
    // runs from the version check to the download, not the reverse.
    COMMANDS(LayerDestroy, StartCheckVersion);
};

struct SocketI_CheckVersion : Holder {
    HOLDER(SocketI_CheckVersion);
    QUERIES(GetVersion);
};

struct SocketO_CheckVersion : SocketO_Layer {
    HOLDER(SocketO_CheckVersion, SocketO_Layer);
    EVENTS(RequestShow_LoadingMap, RequestShow_DownloadData, RequestHide_CheckVersion, RequestShow_PopupOK);
    // Taken in as a command, while SocketO_LSelectAccount sends ShowPopupOkAction as an event.
    COMMANDS(ShowPopupOkAction);
    EVENTS(ShowPopupConfirmWithAction, ShowPopupOkWithContentAction, StartCheckVersion);
};

struct SocketI_AutoLogin : Holder {
    HOLDER(SocketI_AutoLogin);
    QUERIES(GetAccount);
    // A command in the midst of queries, which is why the QUERIES list is split in two around it.
    COMMANDS(CheckBan);
    QUERIES(UpdateRegion);
};

struct SocketO_AutoLogin : SocketO_Layer {
    HOLDER(SocketO_AutoLogin, SocketO_Layer);
    // RequestShow_ShowLoadingMap has a second Show. The version check and the download use
    // RequestShow_LoadingMap, so the loading screen is asked for under two names.
    EVENTS(RequestShow_ShowLoadingMap, RequestShow_SelectCharacter, RequestShow_CreateNameRegion,
           RequestShow_MainMenu, RequestHide_AutoLogin, RequestShow_Popup);
    COMMANDS(ShowPopupAction);
    EVENTS(SaveServer, HideSelectServer, ShowPopupConfirmWithAction);
};

struct SocketI_SelectServer : Holder {
    HOLDER(SocketI_SelectServer);
    QUERIES(GetListServer);
};

struct SocketO_SelectServer : SocketO_Layer {
    HOLDER(SocketO_SelectServer, SocketO_Layer);
    // SaveServer is also sent by auto login, so whatever stores the server can hear it from two
    // screens. SwitchServer is a command in SocketO_LSetting.
    EVENTS(RequestShow_AutoLogin, RequestHide_SelectServer, SaveServer, SwitchServer);
};

struct SocketI_SelectCharacter : Holder {
    HOLDER(SocketI_SelectCharacter);
    static constexpr bool KeepsMessages = true;
    QUERIES(GetGameVersion, UpdateCharacterType, GetAccount);
};

struct SocketO_SelectCharacter : Holder {
    // The one SocketO_ half here that derives straight from Holder, so it has no layer messages
    // and HOLDER takes a single argument.
    HOLDER(SocketO_SelectCharacter);
    static constexpr bool KeepsMessages = true;
    EVENTS(RequestShow_CreateNameRegion, RequestHide_SelectCharacter);
};

struct SocketI_RegionList : Holder {
    HOLDER(SocketI_RegionList);
    // The list asks for its contents: current name, names, sprites and amount are four queries, so
    // names and sprites have to agree in order and number with the amount.
    QUERIES(GetCurrentName, GetListName, GetListSprite, GetRegionAmount);
};

struct SocketO_RegionList : SocketO_Layer {
    HOLDER(SocketO_RegionList, SocketO_Layer);
    // The player's pick leaves as an event; the name form has DisplayRegion, a different name, to
    // show one.
    EVENTS(PushRegion);
};

// Of C_LLoadingMap.
struct SocketO_LoadingMap : SocketO_Layer {
    HOLDER(SocketO_LoadingMap, SocketO_Layer);
    EVENTS(ShowMainMenu, ShowPopupOk);
};

// Of C_DownloadAssetBundle.
struct SocketI_LDownloadAssetBundle : Holder {
    // Only the asking half is separate: C_DownloadAssetBundle shares SocketO_DownloadData with
    // C_DownloadData, so a change to that struct touches both components.
    HOLDER(SocketI_LDownloadAssetBundle);
    static constexpr bool KeepsMessages = true;
    QUERIES(GetFileInfos);
};

}
