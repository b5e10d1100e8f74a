#pragma once
#include "wiring/Messages.h"
#include "wiring/holders/LayerHolders.h"
#include "wiring/holders/ServerOperations.h"

// The messages of the screen switchboard.
namespace game {

struct SocketI_UIManager : SocketI_Layer {
    HOLDER(SocketI_UIManager, SocketI_Layer);
    QUERIES(SERVER_OPERATIONS);
    COMMANDS(CheckBan, GetBotName, LogginFB);
    QUERIES(GetFacebookID, GetPlayerInfo, GetProduct, GetInitIAP, GetShopItem, GetItemBuyID,
            GetCurrentGameVersion, GetCurrentDataVersion, GetPreviousServer, GetFileInfos, GetListServer,
            GetListRegion, CheckNickname, UpdateCharacterType, GetProductByProductID, GetMainQuest,
            GetGoldEvents, GetWeaponEvents, GetSpecialEvents, GetTryWeaponEvents, SearchFriend, FindAnonymous,
            SpinLeaderBoard, GetEnergy);
};

struct SocketO_UIManager : SocketO_Layer {
    HOLDER(SocketO_UIManager, SocketO_Layer);
    COMMANDS(SwitchServer);
    EVENTS(GetAccessToken, GetProfileAndEvent, AddItemProcess, OnCurrencyChanged, OnExpChanged,
           OnWeaponEquippedChanged, OnWeaponChange, OnArmorChanged, OnBoosterChanged, OnTicketChanged,
           OnTurretChanged, OnSupporterChanged, OnMainQuestChange, OnDailyQuestChange, OnBigQuestChange,
           OnGoldEventDataChange, OnWeaponEventDataChange, OnSpecialEventDataChange, OnAccountDataChange,
           OnAccountsDataChange, OnAccountLevelChange, OnInviteClaimedChange, OnEnergyChanged, OnFriendChange,
           OnSearchFriendChange, OnJackpotLeaderboardChanged);
    COMMANDS(ShowPopupOk, ShowPopupOkAction, HidePopupOk, ShowPopupConfirm, ShowPopupConfirmWithContentAction,
             ShowPopupOkWithContentAction, ShowPopupConfirmWithAction, HidePopupConfirm, ShowPopupLevelUp,
             HidePopupLevelUp, ShowPopupRewardWithContent, ShowPopupReward, HidePopupReward, ShowPopupNewFeed,
             HidePopupNewFeed, ShowPopupOffer, HidePopupOffer, ShowPopupFeature, HidePopupFeature,
             ShowPopupListButton, HidePopupListButton, ShowPopupBuyAmmo, HidePopupBuyAmmo, ShowPopupWatchAds,
             HidePopupWatchAds, ShowPopupChangeQuest, HidePopupChangeQuest, ShowPopupTrialMap,
             HidePopupTrialMap, ShowPopupRecommended, HidePopupRecommended, ShowLoadingListener,
             HideLoadingListener, ShowMainMenu, OnHideMainMenu, ShowLeaderBoard, HideLeaderBoard, ShowFriend,
             HideFriend, ShowChat, HideChat, ShowLobby, HideLobby, HideAndLeaveLobby, ShowInviteReward,
             HideInviteReward, ShowSlotMachine, HideSlotMachine, ShowSoloReward, HideSoloReward, ShowMailBox,
             HideMailBox);
    EVENTS(OnMailNewsResponseDataChange, OnMailRewardsResponseDataChange, OnMailPurchasesResponseDataChange);
    COMMANDS(ShowOtherProfile, ShowProfile, HideProfile);
    EVENTS(TpdRotateCharacterListener, ShowCharacterInfo, ShowTurretInfos);
    COMMANDS(ShowEventReward, HideEventReward, ShowPromotionPackage, HidePromotionPackage, ShowQuest,
             HideQuest, ShowSelectMode, HideBattle, ShowMatchMaking, HideMatchMaking, ShowArsenal,
             ShowArsenalWithTab, HideArsenal);
    EVENTS(ArsenalAccessoryCreate, ArsenalAccessoryDestroy);
    COMMANDS(ShowArsenalAccessoryWithID, ShowArsenalAccessoryAndBuyAmmo, ShowArsenalAccessoryWithWeaponInfo,
             ShowArsenalAccessory, HideArsenalAccessory, ShowArsenalShieldWithID,
             ShowArsenalShieldWithArmorInfo, ShowArsenalShield, HideArsenalShield, ShowArsenalTurretWithID,
             ShowArsenalWithTurretInfo, ShowArsenalTurret, HideArsenalTurret);
    EVENTS(ChooseTabTicket, ChooseTicket);
    SOCKET(EquipTicket, TED_VoidMessage<>);  // tutorial progress: ticket equipped
    COMMANDS(ShowArsenalSupporterWithID, ShowArsenalWithSupporterInfo, ShowArsenalSupporter,
             HideArsenalSupporter);
    EVENTS(LayerCreate, LayerDestroy, LayerReCreate);
    COMMANDS(ShowTopbarCall, HideTopbarCall, ShowSelectMap, HideSelectMap, ShowDownloadAssetBundleStatus,
             ShowDownloadAssetBundle, ShowDownloadAssetBundles, ShowDownloadAssetBundlesStatus,
             HideDownloadAssetBundle, ShowTutorial, HideTutorial, ShowPVE, HidePVE);
    EVENTS(ShowCharacterModel);
    COMMANDS(ShowCampaign, HideCampaign);
    EVENTS(SetAsLastSibling, ReShowWeapon);
    COMMANDS(ShowMoreEnergy, ShowEnergy, HideEnergy, ShowDailyGift, HideDailyGift);
    EVENTS(OnDailyGiftChanged);
    COMMANDS(ShowDailyQuest, HideDailyQuest, ShowPopupChest, HidePopupChest, ShowPopupUpgrade,
             HidePopupUpgrade, ShowBackpack, HideBackpack, ShowVersionChecker, HideVersionChecker,
             ShowDownloadData, HideDownloadData);
    EVENTS(InitAPI, InitIAPProduct);
    COMMANDS(ShowSelectAccount, HideSelectAccount, ShowSelectServer, HideSelectServer, ShowAutoLogin,
             HideAutoLogin, ShowSelectCharacter, HideSelectCharacter, ShowCreateNameRegion,
             HideCreateNameRegion, ShowUpdateNameRegion, HideUpdateNameRegion, SaveFileInfos, SaveDataVersion,
             SaveServer, ShowShopCash, HideShopCash, RequestBuyItem, ShowPopupResult);
    EVENTS(BuyProduct);
    QUERIES(GetProduct, GetInitIAP);
    EVENTS(RestorePurchases, InitIAPComplete);
    QUERIES(CheckLinkedFB);
    COMMANDS(LinkFacebook, LinkGoogle, LinkGameCenter, SwitchAccountPopup, RequestSwitchAccount);
    SOCKET(LoadOldAccount, TED_CallMessage<PopupConfirmEnum>);  // opens the confirm popup of this kind
    COMMANDS(ShowPopupNotify, Cancel, PopupConfirm, PopupSwitch, LoadOldAccountFB, ChooseAnotherAccount,
             ShowSetting, HideSetting, ShowCustomControl, HideCustomControl, ClearAccountData);
    EVENTS(ChooseModeAndMap, ChooseUpgradeAll, UnlockUpgradeWeaponSuccess, EquipWeaponSuccess, AddAmmoToBuy,
           BuyAmmoSuccess);
    COMMANDS(ShowPopupBuyTicket, ShowPopupBuyBooster, HidePopupBuyBooster, HideBgCenter);
    EVENTS(HideFeature, TutEvent);
};

}
