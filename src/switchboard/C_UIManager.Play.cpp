/*
 * Opens and closes the screens through which the player reaches a battle. Each static Screen
 * constant holds a layer name, its ways and a text of connections, and the methods pass that
 * constant to open, find, raise or close, so it serves as the key to its screen. Requests come
 * back over those connections: the campaign, mode and map screens name ShowMatchMaking, which
 * opens the loading screen. When loading fails, HideThis of that screen arrives at
 * HideMatchMaking, which takes a player with an unfinished tutorial back to it.
 */
#include "switchboard/C_UIManager.h"
#include "state/queries/Modes.h"
#include "switchboard/Screen.h"
#include "wiring/holders/PlayHolders.h"

// The screens on the way to a battle.
namespace game {

using enum Screen::Ways;

// A line of the text links messages of its left side to its right side, and A>B links them under
// another name. Both OnAccountLevelChange and OnAccountRenewed thus end in OnAccountLevelChange of
// C_LDunecrest. The names stand in a string, so renaming a C++ member does not change them here.
// OwnWayOut goes together with a line for HideThis of C_TMK_UI_Layer: change the two together.
static const Screen campaign("E_LCampaign", Opening | Closing | OwnWayOut, R"(
    C_LCampaign_RightPanel.SocketI -> UIManager.SocketI: GetAccount GetFileInfos GetEnergy
    C_TMK_UI_Layer.SocketO -> UIManager.SocketO: HideThis>HideCampaign
    C_LCampaign_RightPanel.SocketO -> UIManager.SocketO: ShowMatchMaking ShowDownloadAssetBundle
        ShowDownloadAssetBundleStatus ShowPopupRecommended ShowPopupOk ShowPopupConfirmWithContentAction
        ShowPopupEnergy>ShowMoreEnergy
    C_LPopupRecommended.SocketI -> UIManager.SocketI: GetAccount GetProfile GetWeaponEvents EquipWeapon
        EquipArmor EquipTurret GetFileInfos GetPlayerOffer BuyTurret BuyWeapon GetProduct GetInitIAP
    C_LPopupRecommended.SocketO -> UIManager.SocketO: ShowPopupOk ShowPopupConfirm
        ShowDownloadAssetBundleStatus ShowMatchMaking ShowArsenalTurretWithID ShowArsenalShieldWithID
        ShowArsenalAccessory ShowPopupBuyAmmo ShowArsenalAccessoryAndBuyAmmo ShowArsenalWithTab
        RequestBuyItem InitIAPProduct
    UIManager.SocketO -> C_LPopupRecommended.SocketO: InitIAPComplete OnWeaponChange>OnWeaponChanged
        OnTurretChanged
    C_LDunecrest.SocketI -> UIManager.SocketI: GetLayer GetPlayerOffer GetAccount GetDunecrestProcess
        AdRewardFreeGold
    C_LDunecrest.SocketO -> UIManager.SocketO: ShowPopupOk ShowPopupOffer ShowPopupFeature ShowPopupReward
        ShowCashShop>ShowShopCash
    UIManager.SocketO -> C_LCampaign_RightPanel.SocketO: LayerCreate LayerReCreate LayerDestroy TutEvent
    UIManager.SocketO -> C_LDunecrest.SocketO: OnAccountLevelChange TutEvent
        OnAccountRenewed>OnAccountLevelChange
)");

void C_UIManager::ShowCampaign() {
    auto map = find(campaign);
    // The cast drops the result of open, so that the call can stand in the return of a void
    // method.
    if (!map) return void(open(campaign));
    SocketO->SetAsLastSibling->Publish(map);  // the menu opens above it when a battle cannot be loaded
    // No layer is created at this point. The message is sent by hand so that
    // C_LCampaign_RightPanel, which is connected to it, hears that the player is back on a
    // campaign that had stayed open.
    SocketO->LayerCreate->Publish(map);
}

void C_UIManager::HideCampaign() {
    // Without this check a call with no campaign open would still bring up the main menu.
    if (!find(campaign)) return;
    ShowMainMenu();  // after a battle there is none below. What has waited for the bare menu opens above it
    close(campaign);
}

// Nothing opens it, and only C_LPVE, which the game does not use either, asks for its end.
static const Screen pve("E_LPVE", Closing, R"(
    C_LPVE.SocketI -> UIManager.SocketI: GetAccount GetFileInfos
    C_LPVE.SocketO -> UIManager.SocketO: HideThis>HidePVE ShowMatchMaking ShowDownloadAssetBundle
)");
void C_UIManager::ShowPVE() {}
void C_UIManager::HidePVE() { close(pve); }

static const Screen selectMode("E_LBattle", R"(
    C_LBattle.SocketO -> UIManager.SocketO: HideThis>HideBattle ShowLoading>ShowLoadingListener
        HideLoading>HideLoadingListener TpdRotateCharacterListener ShowArsenalAccessory ShowMatchMaking
        ShowPopupOk
    C_LBattle.SocketI -> UIManager.SocketI: GetAccount GetProfile EquipWeapon
    UIManager.SocketO -> C_LBattle.SocketO: OnWeaponChange
)");

void C_UIManager::ShowSelectMode() { open(selectMode); }
void C_UIManager::HideSelectMode() { close(selectMode); }

static const Screen loadingMap("E_LLoadingMap", Opening, R"(
    C_LLoadingMap.SocketO -> UIManager.SocketO: ShowMainMenu ShowPopupOk HideThis>HideMatchMaking
)");
// Takes no arguments, so nothing about the chosen map or mode passes through here.
void C_UIManager::ShowMatchMaking() { open(loadingMap); }
// Called only when the battle could not be loaded. The tutorial had closed for it.
void C_UIManager::HideMatchMaking() {
    close(loadingMap);
    // At the last tutorial step nothing more is opened, and the player is left with what lay below
    // the loading screen.
    if (!ConfigDataHelper::IsMaxTutorialStep()) ShowTutorial();
}

static const Screen selectMap("E_LSelectMap", R"(
    C_LSelectMap.SocketO -> UIManager.SocketO: HideThis>HideSelectMap HideMainMenu>OnHideMainMenu
        ShowMatchMaking HideTopBar>HideTopbarCall ShowPopupOk ShowPopupTrialMap
        ShowLoading>ShowLoadingListener HideLoading>HideLoadingListener ShowPopupEnergy>ShowEnergy
        ShowPopupConfirmWithContentAction ShowDownloadAssetBundleStatus ShowDownloadAssetBundle
    C_LSelectMap.SocketI -> UIManager.SocketI: GetFileInfos GetAccount GetEnergy GetLayer AdRewardNewMap
)");

void C_UIManager::ShowSelectMap() {
    // raise gives false when the screen is not open, and only then is one opened, so two calls in
    // a row leave a single map list.
    if (!raise(selectMap)) open(selectMap);
}
void C_UIManager::HideSelectMap() { close(selectMap); }

static const Screen trialMap("E_LPopupTrialMap", Opening | Closing | OwnWayOut, R"(
    C_TMK_UI_Layer.SocketO -> UIManager.SocketO: HideThis>HidePopupTrialMap
    C_LPopupTrialMap.SocketO -> UIManager.SocketO: HideThis>HidePopupTrialMap HideMainMenu>OnHideMainMenu
        HideSelectMap ShowMatchMaking HideTopBar>HideTopbarCall ShowPopupOk ShowLoading>ShowLoadingListener
        HideLoading>HideLoadingListener ShowPopupEnergy>ShowEnergy ShowPopupConfirmWithContentAction
        ShowDownloadAssetBundleStatus ShowDownloadAssetBundle
    C_LPopupTrialMap.SocketI -> UIManager.SocketI: GetFileInfos GetAccount GetEnergy GetLayer AdRewardNewMap
)");

// One that is open keeps its map.
void C_UIManager::ShowPopupTrialMap(Ref<MapConfig> mapConfig, ModeType modeType) {
    // Returning here drops modeType as well as mapConfig, so the map and mode of the first call
    // stay together. To show another map, close the popup first.
    if (raise(trialMap)) return;
    // Capturing by reference works only because open runs the lambda before it returns. A popup
    // that is filled later needs its values captured by value.
    open(trialMap, [&](auto& layer) {
        auto popup = outputs<SocketO_LPopupTrialMap>(layer);
        popup->MapConfig->Set(mapConfig);
        popup->ModeType->Set(modeType);
    });
}
void C_UIManager::HidePopupTrialMap() { close(trialMap); }

}
