/*
 * Declares the messages through which the screen switchboard talks to the rest of the game.
 * SocketI_UIManager lists what the switchboard asks of others, SocketO_UIManager what it offers
 * and announces; both build on the layer holders, so a layer's own messages come with them. The
 * grouping macros take plain names, while SOCKET spells out the message type for a socket that
 * needs its own. Names matter beyond this header, because a socket can be looked up and joined to
 * its partner by name.
 */
#pragma once
#include "wiring/Messages.h"
#include "wiring/ServerOperations.h"
#include "wiring/holders/LayerHolders.h"

// The messages of the screen switchboard.
namespace game {

struct SocketI_UIManager : SocketI_Layer {
    HOLDER(SocketI_UIManager, SocketI_Layer);
    // Both arguments are list macros, so an operation added to either list becomes a query here
    // without an edit of this struct.
    QUERIES(SERVER_OPERATIONS, OPERATIONS_IN_TWO_FORMS);
    COMMANDS(CheckBan, GetBotName, LogginFB);
    QUERIES(GetFacebookID, GetPlayerInfo, GetProduct, GetInitIAP, GetShopItem, GetItemBuyID,
            GetCurrentGameVersion, GetCurrentDataVersion, GetPreviousServer, GetFileInfos, GetListServer,
            GetListRegion, CheckNickname, UpdateCharacterType, GetProductByProductID, GetGoldEvents,
            GetWeaponEvents, GetSpecialEvents, GetTryWeaponEvents);
};

struct SocketO_UIManager : SocketO_Layer {
    HOLDER(SocketO_UIManager, SocketO_Layer);
    // Each name becomes a member of the holder, so a name in SCREEN_COMMANDS must not be repeated
    // in the list below.
    COMMANDS(SCREEN_COMMANDS);
    // Some of these names, such as ShowPopupLevelUp, ShowPopupReward and ShowLeaderBoard, are
    // events of SocketO_Topbar. Rename one only together with its partner.
    COMMANDS(SwitchServer, ShowPopupOk, ShowPopupOkAction, ShowPopupConfirm,
             ShowPopupConfirmWithContentAction, ShowPopupOkWithContentAction, ShowPopupConfirmWithAction,
             ShowPopupLevelUp, ShowPopupRewardWithContent, ShowPopupReward, ShowPopupFeature,
             ShowPopupListButton, ShowPopupBuyAmmo, ShowPopupWatchAds, ShowPopupTrialMap,
             ShowPopupRecommended, ShowLoadingListener, HideLoadingListener, OnHideMainMenu, ShowLeaderBoard,
             ShowChat, HideAndLeaveLobby, ShowSoloReward, HideSoloReward, ShowMailBox, ShowOtherProfile,
             ShowEventReward, HideEventReward, ShowPromotionPackage, HideBattle, ShowArsenal,
             ShowArsenalWithTab, ShowArsenalAccessoryWithID, ShowArsenalAccessoryAndBuyAmmo,
             ShowArsenalAccessoryWithWeaponInfo, ShowArsenalAccessory, ShowArsenalShieldWithID,
             ShowArsenalShieldWithArmorInfo, ShowArsenalShield, ShowArsenalTurretWithID,
             ShowArsenalWithTurretInfo, ShowArsenalTurret, ShowArsenalSupporterWithID,
             ShowArsenalWithSupporterInfo, ShowArsenalSupporter, ShowTopbarCall, HideTopbarCall,
             ShowDownloadAssetBundleStatus, ShowDownloadAssetBundle, ShowDownloadAssetBundles,
             ShowDownloadAssetBundlesStatus, ShowPopupChest, ShowPopupUpgrade, ShowDownloadData,
             SaveFileInfos, SaveDataVersion, SaveServer, ShowShopCash, RequestBuyItem, ShowPopupResult,
             LinkFacebook, LinkGoogle, LinkGameCenter, SwitchAccountPopup, RequestSwitchAccount,
             ShowPopupNotify, Cancel, PopupConfirm, PopupSwitch, LoadOldAccountFB, ChooseAnotherAccount,
             ClearAccountData, ShowPopupBuyTicket, ShowPopupBuyBooster);
    // GetProduct and GetInitIAP also stand in SocketI_UIManager: the switchboard asks for them
    // itself and offers them under the same names.
    QUERIES(GetProduct, GetInitIAP, CheckLinkedFB);
    // The mirror image of the commands: LayerCreate, OnExpChanged, OnEnergyChanged and others are
    // events here and commands in SocketO_Topbar.
    EVENTS(GetAccessToken, GetProfileAndEvent, AddItemProcess, OnCurrencyChanged, OnExpChanged,
           OnWeaponEquippedChanged, OnWeaponChange, OnArmorChanged, OnBoosterChanged, OnTicketChanged,
           OnTurretChanged, OnSupporterChanged, OnMainQuestChange, OnDailyQuestChange, OnBigQuestChange,
           OnGoldEventDataChange, OnWeaponEventDataChange, OnSpecialEventDataChange, OnAccountDataChange,
           OnAccountsDataChange, OnAccountLevelChange, OnInviteClaimedChange, OnEnergyChanged, OnFriendChange,
           OnSearchFriendChange, OnJackpotLeaderboardChanged, OnMailNewsResponseDataChange,
           OnMailRewardsResponseDataChange, OnMailPurchasesResponseDataChange, TpdRotateCharacterListener,
           ShowCharacterInfo, ShowTurretInfos, ArsenalAccessoryCreate, ArsenalAccessoryDestroy,
           ChooseTabTicket, ChooseTicket, LayerCreate, LayerDestroy, LayerReCreate, ShowCharacterModel,
           SetAsLastSibling, ReShowWeapon, OnDailyGiftChanged, InitAPI, InitIAPProduct, BuyProduct,
           RestorePurchases, InitIAPComplete, ChooseModeAndMap, ChooseUpgradeAll, UnlockUpgradeWeaponSuccess,
           EquipWeaponSuccess, AddAmmoToBuy, BuyAmmoSuccess, HideFeature, TutEvent, OnAccountRenewed);
    SOCKET(EquipTicket, TED_VoidMessage<>);                     // tutorial progress: ticket equipped
    // Takes the kind of popup as its argument, unlike EquipTicket above, whose message carries
    // nothing.
    SOCKET(LoadOldAccount, TED_CallMessage<PopupConfirmEnum>);  // opens the confirm popup of this kind
};

}
