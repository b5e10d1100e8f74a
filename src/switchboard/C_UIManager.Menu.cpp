/*
 * Shows and hides the main menu and the screens around the player's account: choosing and changing
 * the name, the profile, the settings and the custom controls. Most of the work is in the tables,
 * which tie the sockets of a screen and its parts to those of the manager, while the methods
 * mainly open and close. The main menu is the exception: showing it may bring back the top bar,
 * and hiding it gives up render textures before the layer goes.
 */
#include "switchboard/C_UIManager.h"
#include "assets/AssetsManager.h"
#include "switchboard/Screen.h"
#include "wiring/holders/MainMenuHolders.h"
#include "wiring/holders/ProfileHolders.h"

// The main menu and what belongs to the player's own account.
namespace game {

using enum Screen::Ways;

// One layer holds many parts here, and each has its own links: the character and turret renderers,
// the battle and campaign panels, the team and the recommendations. The C_LPopupRecommended lines
// name the same sockets as the table of E_LPopupRecommended, except for HideThis, so a socket
// added to one is likely to be needed in the other. The menu, the battle panel, the team part and
// the layer itself all lead their HideThis to OnHideMainMenu. TutEvent and HideFeature come from
// the tutorial by way of the manager.
static const Screen mainMenu("E_LMainMenu", Opening | OwnWayOut, R"(
    C_LMainMenu.SocketI -> UIManager.SocketI: GetMailNews GetMailRewards GetMailPurchases GetMainQuest
        GetDailyQuest GetLeaderboardWorld GetBotName GetProductByProductID GetInitIAP GetChest OpenChest
        GetTicket GetFileInfos GetAccount AdRewardFreeCrate AdRewardFreeGold GetLayer GetCurrentLayer
        GetPreLayer GetPlayerOffer GetSpecialEvents GetGoldEvents GetWeaponEvents GetTryWeaponEvents
        GetProfile GetInfoCurrency GetFriend GetDailyGift GetDunecrestProcess SpinLeaderBoard
    C_LMainMenu.SocketO -> UIManager.SocketO: ShowArsenal ShowArsenalWithTab ShowProfile ShowQuest
        ShowFriend ShowChat ShowInviteReward ShowSlotMachine ShowSetting ShowSelectMode ShowMatchMaking
        ShowPopupChest ShowPopupReward ShowPopupOk ShowPromotionPackage ShowPopupNewFeed ShowPopupOffer
        ShowLobby ShowPopupWatchAds ShowPVE ShowDailyGift ShowDailyQuest ShowBackpack LinkGoogle
        LinkGameCenter ShowPopupConfirm HideThis>OnHideMainMenu ShowLoading>ShowLoadingListener
        HideLoading>HideLoadingListener ShowMail>ShowMailBox ShowLeaderboard>ShowLeaderBoard
        ShowWinComboReward>ShowEventReward ShowCashShop>ShowShopCash ShowPopupAction>ShowPopupOkAction
        BuyProduct InitIAPProduct
    UIManager.SocketO -> C_LMainMenu.SocketO: OnMailNewsResponseDataChange OnMailRewardsResponseDataChange
        OnMailPurchasesResponseDataChange OnFriendChange OnMainQuestChange OnDailyQuestChange
        OnBigQuestChange OnGoldEventDataChange OnWeaponEventDataChange OnSpecialEventDataChange
        OnInviteClaimedChange LayerReCreate LayerCreate LayerDestroy GetProfileAndEvent OnDailyGiftChanged
        HideFeature TutEvent OnTicketChanged>OnTicketChange
    C_CharacterRender?.SocketI -> UIManager.SocketI: GetAccount GetProfile
    C_CharacterRender?.SocketO -> UIManager.SocketO: ShowArsenal
    UIManager.SocketO -> C_CharacterRender?.SocketO: OnWeaponEquippedChanged OnWeaponChange LayerCreate
        LayerDestroy ShowCharacterInfo
    C_TurretRender?.SocketI -> UIManager.SocketI: GetAccount GetProfile
    C_TurretRender?.SocketO -> UIManager.SocketO: ShowArsenalWithTab
    UIManager.SocketO -> C_TurretRender?.SocketO: OnTurretChanged OnWeaponEquippedChanged OnWeaponChange
        LayerCreate LayerDestroy ShowTurretInfos
    C_LBattle.SocketI -> UIManager.SocketI: GetAccount GetFileInfos GetDunecrestProcess
    C_LBattle.SocketO -> UIManager.SocketO: HideAndLeaveLobby ShowMatchMaking ShowSelectMap ShowPopupOk
        ShowDownloadAssetBundle ShowCampaign ShowPopupConfirmWithContentAction HideThis>OnHideMainMenu
        HideTopBar>HideTopbarCall HideLoading>HideLoadingListener ChooseModeAndMap
    UIManager.SocketO -> C_LBattle.SocketO: OnAccountLevelChange>UpdatePlayMode
    C_ChatHelper.SocketO -> UIManager.SocketO: ShowChat
    C_TeamHelper?.SocketI -> UIManager.SocketI: GetAccount GetEnergy FindAnonymous GetFileInfos
    C_TeamHelper?.SocketO -> UIManager.SocketO: ShowFriend ShowSelectMap ShowPopupListButton
        ShowPopupConfirmWithContentAction ShowPopupOk ShowMatchMaking ShowDownloadAssetBundle ShowCampaign
        HideThis>OnHideMainMenu HideTopBar>HideTopbarCall ShowPopupEnergy>ShowEnergy
    C_LCampaign_RightPanel.SocketI -> UIManager.SocketI: GetAccount GetFileInfos GetEnergy
    C_LCampaign_RightPanel.SocketO -> UIManager.SocketO: ShowDownloadAssetBundle
        ShowDownloadAssetBundleStatus ShowPopupConfirmWithContentAction ShowPopupEnergy>ShowEnergy
    C_LPopupRecommended.SocketI -> UIManager.SocketI: GetAccount GetProfile GetWeaponEvents EquipWeapon
        EquipArmor EquipTurret GetFileInfos GetPlayerOffer BuyTurret BuyWeapon GetProduct GetInitIAP
    C_LPopupRecommended.SocketO -> UIManager.SocketO: ShowPopupOk ShowPopupConfirm
        ShowDownloadAssetBundleStatus ShowMatchMaking ShowArsenalTurretWithID ShowArsenalShieldWithID
        ShowArsenalAccessory ShowArsenalAccessoryAndBuyAmmo ShowArsenalWithTab ShowPopupBuyAmmo
        RequestBuyItem InitIAPProduct
    UIManager.SocketO -> C_LPopupRecommended.SocketO: InitIAPComplete OnTurretChanged OnWeaponChange>OnWeaponChanged
    C_TMK_UI_Layer.SocketO -> UIManager.SocketO: HideThis>OnHideMainMenu
    C_LMainMenu.SocketO -> UIManager.topbar?.C_Topbar.SocketO: ShowCharacterModel
    C_LMainMenu.SocketO -> UIManager.topbar?.C_Currency.SocketO: ShowCharacterModel
    ---
    UIManager.SocketO -> C_LCampaign_RightPanel.SocketO: LayerCreate LayerReCreate LayerDestroy
)");

void C_UIManager::ShowMainMenu() {
    // The way to a battle takes the top bar down. Back here without one, it is needed again.
    if (E_Topbar() && !topbarIsConnected_) ShowTopBar();
    // A menu that is already open is left as it is: it is neither raised nor filled again.
    if (!find(mainMenu)) open(mainMenu);
}

// Does nothing without an open menu, so a second call releases nothing twice.
void C_UIManager::HideMainMenu() {
    auto menu = find(mainMenu);
    if (!menu) return;
    // The assets manager may be missing. The menu is still told to release its own texture and is
    // closed.
    if (auto assets = AssetsManager::Instance()) assets->ReleaseRenderTexture();
    // Has to come before close, while the menu's sockets can still be reached.
    outputs<SocketO_LMainMenu>(*menu)->ReleaseRenderTexture->Call();
    close(mainMenu);
}

// For the first choice of name and region. The table also holds the ways onward, to matchmaking,
// the tutorial or the main menu, which the screen for a later change lacks.
static const Screen createName("E_LCreateNameRegion", Closing, R"(
    C_CreateNameRegion.SocketI -> UIManager.SocketI: GetListRegion CheckNickname UpdateNickNameAndRegion
        GetAccount GetTopDCLeaderBoard GetGameVersion>GetCurrentGameVersion
    C_CreateNameRegion.SocketO -> UIManager.SocketO: ShowPopupOk RequestShow_ShowLoadingMap>ShowMatchMaking
        RequestShow_Tutorial>ShowTutorial RequestShow_MainMenu>ShowMainMenu
        RequestHide_UpdateNameRegion>HideCreateNameRegion ShowLoading>ShowLoadingListener
        HideLoading>HideLoadingListener
)");
// Opening passes nothing in. The list of regions and the check of a nickname come from the
// screen's own requests.
void C_UIManager::ShowCreateNameRegion() { open(createName); }
void C_UIManager::HideCreateNameRegion() { close(createName); }

// Sends the same RequestHide_UpdateNameRegion as the first name screen, but here it is paired with
// HideUpdateNameRegion. Copying the line from the other table would close the wrong screen. A
// change goes through UpdateNickNameAndRegionWithGold, and avatars and borders are both bought
// through BuyAvatar.
static const Screen updateName("E_LUpdateNameRegion", Closing, R"(
    C_LUpdateNameRegion.SocketI -> UIManager.SocketI: GetListRegion CheckNickname
        UpdateNickNameAndRegionWithGold GetAccount GetTopDCLeaderBoard
    C_LUpdateNameRegion.SocketO -> UIManager.SocketO: ShowPopupConfirm ShowPopupOk
        RequestHide_UpdateNameRegion>HideUpdateNameRegion
        ShowPopupConfirmContentAction>ShowPopupConfirmWithContentAction ShowLoading>ShowLoadingListener
        HideLoading>HideLoadingListener
    UIManager.SocketO -> C_LUpdateNameRegion.SocketO: OnAccountDataChange
    C_AvatarList.SocketI -> UIManager.SocketI: BuyAvatar
    C_AvatarList.SocketO -> UIManager.SocketO: ShowLoading>ShowLoadingListener
        HideLoading>HideLoadingListener
    C_BorderList.SocketI -> UIManager.SocketI: BuyAvatar
    C_BorderList.SocketO -> UIManager.SocketO: ShowLoading>ShowLoadingListener
        HideLoading>HideLoadingListener
)");
void C_UIManager::ShowUpdateNameRegion() { open(updateName); }
void C_UIManager::HideUpdateNameRegion() { close(updateName); }

// Items seen in a profile can be opened together with their own info, through sockets such as
// ShowArsenalAccessoryWithWeaponInfo and ShowArsenalShieldWithArmorInfo. Plain
// ShowArsenalAccessory and ShowArsenalShield are linked beside them.
static const Screen profile("E_LProfile", R"(
    C_LProfile.SocketO -> UIManager.SocketO: HideThis>HideProfile ShowLoading>ShowLoadingListener
        HideLoading>HideLoadingListener TpdRotateCharacterListener ShowArsenalAccessory
        ShowArsenalAccessoryWithWeaponInfo ShowArsenalShield ShowArsenalShieldWithArmorInfo
        ShowCharacterInfo ShowTurretInfos ShowUpdateNameAndRegion>ShowUpdateNameRegion ShowArsenalTurret
        ShowArsenalWithTurretInfo ShowArsenalWithTab
    C_LProfile.SocketI -> UIManager.SocketI: GetAccount GetProfile GetOtherProfile GetDunecrestProcess
    UIManager.SocketO -> C_LProfile.SocketO: OnWeaponChange LayerReCreate LayerCreate LayerDestroy
        OnAccountDataChange
)");

// Takes the same way as another player's profile, so a change to the method below counts for both.
void C_UIManager::ShowProfile() { ShowOtherProfile(""); }
// The id reaches the screen through its ShowOtherProfile socket. The lambda refers to the
// parameter and must therefore run before this method returns.
void C_UIManager::ShowOtherProfile(Text accountId) {
    auto fill = [&](auto& screen) { outputs<SocketO_LProfile>(screen)->ShowOtherProfile->Call(accountId); };
    raiseOrOpen(profile, fill);
}
void C_UIManager::HideProfile() { close(profile); }

// Questions leave this screen in two ways: ShowPopupConfirmWithAction keeps its name, while
// ShowPopupConfirm is paired with the manager's PopupConfirm. OnAccountsDataChange is the one
// notice that comes back.
static const Screen settings("E_LSetting", R"(
    C_LSetting.SocketO -> UIManager.SocketO: HideThis>HideSetting LinkFacebook ShowPopupConfirmWithAction
        ShowPopupConfirm>PopupConfirm ShowCustomControl ClearAccountData ShowLoading>ShowLoadingListener
        HideLoading>HideLoadingListener ShowPopupOk SwitchServer
    C_LSetting.SocketI -> UIManager.SocketI: GetProfile GetAccount GetAccounts SelectAccount
        UpdateProcessAccount
    UIManager.SocketO -> C_LSetting.SocketO: OnAccountsDataChange
)");

// Opens without a fill, as the screen fetches the profile and the accounts itself.
void C_UIManager::ShowSetting() { open(settings); }
void C_UIManager::HideSetting() { close(settings); }

// The screen's own HideThis and that of the layer end in the same HideCustomControl, so its button
// and the back key close it alike. No requests are linked: the table has no SocketI line.
static const Screen customControl("E_LCustomControl", OwnWayOut, R"(
    C_LCustomControl.SocketO -> UIManager.SocketO: ShowLoading>ShowLoadingListener
        HideLoading>HideLoadingListener HideThis>HideCustomControl
    C_TMK_UI_Layer.SocketO -> UIManager.SocketO: HideThis>HideCustomControl
)");
// Reached from the settings, whose table links ShowCustomControl. The settings are not closed
// here.
void C_UIManager::ShowCustomControl() { open(customControl); }
void C_UIManager::HideCustomControl() { close(customControl); }

}
