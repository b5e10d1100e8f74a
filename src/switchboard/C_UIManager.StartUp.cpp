/*
 * Opens the screens that lead from the start to the main menu, and the popup that downloads
 * packages a screen needs. The screens choose the path themselves: the version check can ask for
 * the data download, that for server choice, tutorial, automatic login or main menu, and the login
 * for character choice or main menu. The manager only turns each RequestShow_ or RequestHide_
 * message into a call of the method named behind the >. The download popup is separate from this
 * chain, and is given a callback for what comes after.
 */
#include "switchboard/C_UIManager.h"
#include "switchboard/Screen.h"
#include "wiring/holders/StartUpHolders.h"

// The screens between start and main menu, and the download of packages.
namespace game {

using enum Screen::Ways;

// Opening another start screen does not close the background. It is told of LayerCreate and asks
// for its own end through HideThis.
static const Screen background("E_LBgCenter", Nothing, R"(
    UIManager.SocketO -> C_LBgCenter.SocketO: LayerCreate
    C_LBgCenter.SocketO -> UIManager.SocketO: HideThis>HideBgCenter
)");
void C_UIManager::ShowBgCenter() { open(background); }
void C_UIManager::HideBgCenter() { close(background); }

// Most screens that can follow the download are named here, so a new step after it needs its own
// RequestShow_ entry. The layer also holds C_CheckVersion, whose connections are the same as those
// of CheckVersion in versionCheck below. Keep the two lists alike when one of them changes.
static const Screen downloadData("E_LDownloadData", Nothing, R"(
    C_DownloadData.SocketI -> UIManager.SocketI: GetFileInfos GetPreviousServer GetLeaderboardWorld
        GetMailNews GetMailRewards GetMailPurchases GetProfile GetFriend GetMainQuest GetDailyQuest
        GetAccounts GetAccount GetPlayerOffer UpdateRegion GetDailyGift GetEnergy GetTicket GetChest
    C_DownloadData.SocketO -> UIManager.SocketO: SaveDataVersion SaveFileInfos ShowPopupConfirmWithAction
        ShowPopupConfirmWithContentAction ShowPopupOkWithContentAction ShowSelectAccount InitAPI
        InitIAPProduct ShowLoading>ShowLoadingListener HideLoading>HideLoadingListener
        RequestShow_LoadingMap>ShowMatchMaking RequestShow_SelectServer>ShowSelectServer
        RequestShow_MainMenu>ShowMainMenu RequestShow_CreateNameRegion>ShowCreateNameRegion
        RequestShow_Tutorial>ShowTutorial RequestShow_AutoLogin>ShowAutoLogin RequestHide_DownloadData>HideDownloadData
        RequestShow_PopupOK>ShowPopupOk
    UIManager.SocketO -> C_DownloadData.SocketO: LayerDestroy
    C_CheckVersion.SocketI -> UIManager.SocketI: GetVersion
    C_CheckVersion.SocketO -> UIManager.SocketO: ShowPopupConfirmWithAction ShowPopupOkWithContentAction
        ShowPopupOkAction RequestShow_LoadingMap>ShowMatchMaking RequestShow_DownloadData>ShowDownloadData
        RequestHide_CheckVersion>HideVersionChecker RequestShow_PopupOK>ShowPopupOk
)");
void C_UIManager::ShowDownloadData(bool isNewUser) { open(downloadData); }
void C_UIManager::HideDownloadData() { close(downloadData); }

// Going on and closing are two separate messages: RequestShow_DownloadData opens the next screen
// but leaves this one open until RequestHide_CheckVersion arrives. The order of the two is up to
// the sender.
static const Screen versionCheck("E_LVersionCheck", Nothing, R"(
    CheckVersion.SocketI -> UIManager.SocketI: GetVersion
    CheckVersion.SocketO -> UIManager.SocketO: ShowPopupConfirmWithAction ShowPopupOkWithContentAction
        ShowPopupOkAction RequestShow_LoadingMap>ShowMatchMaking RequestShow_DownloadData>ShowDownloadData
        RequestHide_CheckVersion>HideVersionChecker RequestShow_PopupOK>ShowPopupOk
)");
void C_UIManager::ShowVersionChecker() { open(versionCheck); }
void C_UIManager::HideVersionChecker() { close(versionCheck); }

// Opened on request of the data download, which stays open beneath it, since ShowSelectAccount
// closes nothing.
static const Screen selectAccount("E_LSelectAccount", Closing, R"(
    C_LSelectAccount.SocketI -> UIManager.SocketI: GetAccounts SelectAccount
    C_LSelectAccount.SocketO -> UIManager.SocketO: ShowLoading>ShowLoadingListener
        HideLoading>HideLoadingListener HideThis>HideSelectAccount
        ShowPopupOkAction
)");
void C_UIManager::ShowSelectAccount() { open(selectAccount); }
void C_UIManager::HideSelectAccount() { close(selectAccount); }

// Saving the server, switching to it, starting the login and closing this screen are four messages
// of their own. None of them brings about another here, so the sender has to send each one it
// needs.
static const Screen selectServer("E_LSelectServer", Nothing, R"(
    SelectServer.SocketI -> UIManager.SocketI: GetListServer
    SelectServer.SocketO -> UIManager.SocketO: SaveServer SwitchServer ShowLoading>ShowLoadingListener
        HideLoading>HideLoadingListener RequestShow_AutoLogin>ShowAutoLogin
        RequestHide_SelectServer>HideSelectServer
)");
void C_UIManager::ShowSelectServer() { open(selectServer); }
void C_UIManager::HideSelectServer() { close(selectServer); }

// HideSelectServer is connected as well, so the login can remove a server choice that is still
// open. RequestShow_ShowLoadingMap is spelled differently from RequestShow_LoadingMap in the
// screens above, though both end in ShowMatchMaking. The left name has to match the message of the
// sender, so do not bring them into line here alone.
static const Screen autoLogin("E_LAutoLogin", Nothing, R"(
    AutoLogin.SocketI -> UIManager.SocketI: GetAccount CheckBan UpdateRegion
    AutoLogin.SocketO -> UIManager.SocketO: SaveServer HideSelectServer ShowPopupConfirmWithAction
        RequestShow_ShowLoadingMap>ShowMatchMaking RequestShow_SelectCharacter>ShowSelectCharacter
        RequestShow_CreateNameRegion>ShowCreateNameRegion RequestShow_MainMenu>ShowMainMenu
        RequestShow_Popup>ShowPopupOk RequestHide_AutoLogin>HideAutoLogin ShowPopupAction>ShowPopupOkAction
)");
void C_UIManager::ShowAutoLogin() { open(autoLogin); }
void C_UIManager::HideAutoLogin() { close(autoLogin); }

// Questions can be renamed just like messages: GetGameVersion is answered by
// GetCurrentGameVersion.
static const Screen selectCharacter("E_LSelectCharacter", Nothing, R"(
    SelectCharacter.SocketI -> UIManager.SocketI: UpdateCharacterType GetAccount
        GetGameVersion>GetCurrentGameVersion
    SelectCharacter.SocketO -> UIManager.SocketO: RequestShow_CreateNameRegion>ShowCreateNameRegion
        RequestHide_SelectCharacter>HideSelectCharacter
)");
void C_UIManager::ShowSelectCharacter() { open(selectCharacter); }
void C_UIManager::HideSelectCharacter() { close(selectCharacter); }

// ---- packages that a screen needs first

static const Screen downloadPackage("E_DownloadAssetBundle", "E_LDownloadAssetBundle", Closing, R"(
    DownloadAssetBundle.SocketO -> UIManager.SocketO: ShowLoading>ShowLoadingListener
        HideLoading>HideLoadingListener RequestShow_PopupOK>ShowPopupOk SaveFileInfos
        ShowPopupConfirmWithAction ShowPopupConfirmWithContentAction ShowPopupOkWithContentAction
        HideThis>HideDownloadAssetBundle
    DownloadAssetBundle.SocketI -> UIManager.SocketI: GetFileInfos
)");

// Hands one package to the popup together with status and the callback. Nothing here runs
// downloadFinishAction. It travels with the request, and the popup is left to call it.
void C_UIManager::ShowDownloadAssetBundleStatus(Text assetName, bool status,
                                                Action<void()> downloadFinishAction) {
    open(downloadPackage, [&](auto& popup) {
        outputs<SocketO_DownloadData>(popup)->DownloadAssetStatus->Call(assetName, status,
                                                                        downloadFinishAction);
    });
}
// The short form for callers that do not choose a status: it passes true. Several screens connect
// to it by name, the campaign and the map list among them.
void C_UIManager::ShowDownloadAssetBundle(Text assetName, Action<void()> downloadFinishAction) {
    ShowDownloadAssetBundleStatus(assetName, true, downloadFinishAction);
}
void C_UIManager::ShowDownloadAssetBundlesStatus(List<Text> assetNames, bool status,
                                                 Action<void()> downloadFinishAction) {
    // Uses the same Screen as the single package, so one package and many share a popup and its
    // connections. Only the message differs: DownloadAssets takes the whole list in one call, with
    // one callback for all of it and not one for each package.
    open(downloadPackage, [&](auto& popup) {
        outputs<SocketO_DownloadData>(popup)->DownloadAssets->Call(assetNames, status, downloadFinishAction);
    });
}
void C_UIManager::ShowDownloadAssetBundles(List<Text> assetNames, Action<void()> downloadFinishAction) {
    ShowDownloadAssetBundlesStatus(assetNames, true, downloadFinishAction);
}
// Closes the popup whichever of the four methods opened it. The callback is not run from here, so
// closing alone does not count as a finished download.
void C_UIManager::HideDownloadAssetBundle() { close(downloadPackage); }

}
