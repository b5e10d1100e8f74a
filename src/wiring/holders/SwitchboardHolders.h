#pragma once
#include "wiring/holders/LayerHolders.h"

// The messages of the screen switchboard.
namespace game {

struct SocketI_UIManager : SocketI_Layer {
    HOLDER(SocketI_UIManager, SocketI_Layer);
#include "wiring/holders/ServerOperations.inc"
    // answers through the success or the error callback
    SOCKET(CheckBan,
           TED_CallMessage<Action<void(Ref<APICheckBanResponseData>)>, Action<void(std::exception_ptr)>>);
    // nicknames for simulated players, answered through the callbacks
    SOCKET(GetBotName,
           TED_CallMessage<Ref<APIGetBotNameRequestData>, Action<void(Ref<APIGetBotNameResponseData>)>,
                           Action<void(std::exception_ptr)>>);
    SOCKET(LogginFB, TED_CallMessage<>);
    SOCKET(GetFacebookID, TED_ReturnMessage<Text>);
    // a known player by account id
    SOCKET(GetPlayerInfo, TED_ReturnMessage<Text, Ref<PlayerInfoLeaderboard>>);
    SOCKET(GetProduct, TED_ReturnMessage<List<Ref<Product>>>);
    SOCKET(GetInitIAP, TED_ReturnMessage<bool>);  // has the store start been tried
    SOCKET(GetShopItem, TED_ReturnMessage<Ref<ShopItemResponeData>>);
    SOCKET(GetItemBuyID, TED_ReturnMessage<int>);
    SOCKET(GetCurrentGameVersion, TED_ReturnMessage<Text>);
    SOCKET(GetCurrentDataVersion, TED_ReturnMessage<Text>);
    SOCKET(GetPreviousServer, TED_ReturnMessage<Text>);  // server chosen last time
    // names and versions of downloaded files
    SOCKET(GetFileInfos, TED_ReturnMessage<List<Ref<MetaFileInfo>>>);
    SOCKET(GetListServer, TED_ReturnMessage<Map<Text, Text>>);
    SOCKET(GetListRegion, TED_ReturnMessage<List<Text>>);
    SOCKET(CheckNickname, TED_ReturnMessage<Text, Response<Record>>);  // may this nickname be used
    SOCKET(UpdateCharacterType, TED_ReturnMessage<Text, Response<Record>>);
    SOCKET(GetProductByProductID, TED_ReturnMessage<Text, Ref<Product>>);
    SOCKET(GetMainQuest, TED_ReturnMessage<Response<GetQuestsResponseData>>);
    SOCKET(GetGoldEvents, TED_ReturnMessage<List<Ref<EventData>>>);
    SOCKET(GetWeaponEvents, TED_ReturnMessage<List<Ref<EventData>>>);
    SOCKET(GetSpecialEvents, TED_ReturnMessage<List<Ref<EventData>>>);
    SOCKET(GetTryWeaponEvents, TED_ReturnMessage<List<Ref<EventData>>>);  // weapons on trial
    // number: 0 asks the server, 1 friends, 2 requests
    SOCKET(SearchFriend,
           TED_ReturnMessage<Ref<SearchFriendRequestData>, int, Response<SearchFriendResponseData>>);
    // players looked up by account id
    SOCKET(FindAnonymous, TED_ReturnMessage<Ref<FindAnonymousRequestData>, List<Ref<PlayerInfoLeaderboard>>>);
    SOCKET(SpinLeaderBoard, TED_ReturnMessage<Response<SpinLeadearboardResponseData>>);  // jackpot winners
    SOCKET(GetEnergy, TED_ReturnMessage<bool, Response<GetEnergyResponseData>>);  // true forces a new fetch
};

struct SocketO_UIManager : SocketO_Layer {
    HOLDER(SocketO_UIManager, SocketO_Layer);
    SOCKET(SwitchServer, TED_CallMessage<Text>);  // new API base address
    SOCKET(GetAccessToken, TED_VoidMessage<>);
    SOCKET(GetProfileAndEvent, TED_VoidMessage<>);  // main menu is to fetch profile and events anew
    // granted items go into the cached account
    SOCKET(AddItemProcess, TED_VoidMessage<List<Ref<RewardItem>>>);
    SOCKET(OnCurrencyChanged, TED_VoidMessage<int64_t, int64_t>);  // gold, then cash
    SOCKET(OnExpChanged, TED_VoidMessage<int>);
    SOCKET(OnWeaponEquippedChanged, TED_VoidMessage<int>);  // weapon id
    SOCKET(OnWeaponChange, TED_VoidMessage<List<Ref<WeaponInfo>>>);
    SOCKET(OnArmorChanged, TED_VoidMessage<List<Ref<ArmorInfo>>>);
    SOCKET(OnBoosterChanged, TED_VoidMessage<List<Ref<BoosterInfo>>>);
    SOCKET(OnTicketChanged, TED_VoidMessage<List<Ref<TicketInfo>>>);
    SOCKET(OnTurretChanged, TED_VoidMessage<List<Ref<TurretInfo>>>);
    SOCKET(OnSupporterChanged, TED_VoidMessage<List<Ref<SupporterInfo>>>);
    SOCKET(OnMainQuestChange, TED_VoidMessage<Response<GetQuestsResponseData>>);
    SOCKET(OnDailyQuestChange, TED_VoidMessage<Response<GetQuestsResponseData>>);
    SOCKET(OnBigQuestChange, TED_VoidMessage<>);
    SOCKET(OnGoldEventDataChange, TED_VoidMessage<List<Ref<EventData>>>);
    SOCKET(OnWeaponEventDataChange, TED_VoidMessage<List<Ref<EventData>>>);
    SOCKET(OnSpecialEventDataChange, TED_VoidMessage<List<Ref<EventData>>>);
    SOCKET(OnAccountDataChange, TED_VoidMessage<Response<GetAccountResponseData>>);
    SOCKET(OnAccountsDataChange, TED_VoidMessage<Response<GetAccountsResponseData>>);
    SOCKET(OnAccountLevelChange, TED_VoidMessage<>);
    SOCKET(OnInviteClaimedChange, TED_VoidMessage<>);
    SOCKET(OnEnergyChanged, TED_VoidMessage<Ref<GetEnergyResponseData>>);
    // friend list, the player concerned, a flag
    SOCKET(OnFriendChange,
           TED_VoidMessage<List<Ref<PlayerInfoLeaderboard>>, Ref<PlayerInfoLeaderboard>, bool>);
    // search result, the player concerned
    SOCKET(OnSearchFriendChange,
           TED_VoidMessage<List<Ref<PlayerInfoLeaderboard>>, Ref<PlayerInfoLeaderboard>>);
    SOCKET(OnJackpotLeaderboardChanged, TED_VoidMessage<List<Ref<MLeaderboardAttribute>>>);
    SOCKET(ShowPopupOk, TED_CallMessage<Text>);
    // text, OK action, cancel action
    SOCKET(ShowPopupOkAction, TED_CallMessage<Text, Action<void()>, Action<void()>>);
    SOCKET(HidePopupOk, TED_CallMessage<>);
    SOCKET(ShowPopupConfirm, TED_CallMessage<PopupConfirmEnum>);
    // text, OK action, cancel action
    SOCKET(ShowPopupConfirmWithContentAction, TED_CallMessage<Text, Action<void()>, Action<void()>>);
    // confirm popup of kind SomeError: text, OK action
    SOCKET(ShowPopupOkWithContentAction, TED_CallMessage<Text, Action<void()>>);
    SOCKET(ShowPopupConfirmWithAction, TED_CallMessage<PopupConfirmEnum, Action<void()>>);
    SOCKET(HidePopupConfirm, TED_CallMessage<>);
    SOCKET(ShowPopupLevelUp, TED_CallMessage<List<Ref<RewardItem>>, int>);
    SOCKET(HidePopupLevelUp, TED_CallMessage<>);
    SOCKET(ShowPopupRewardWithContent, TED_CallMessage<List<Ref<RewardItem>>, Text>);
    SOCKET(ShowPopupReward, TED_CallMessage<List<Ref<RewardItem>>>);
    SOCKET(HidePopupReward, TED_CallMessage<>);
    SOCKET(ShowPopupNewFeed, TED_CallMessage<>);
    SOCKET(HidePopupNewFeed, TED_CallMessage<>);
    SOCKET(ShowPopupOffer, TED_CallMessage<>);
    SOCKET(HidePopupOffer, TED_CallMessage<>);
    SOCKET(ShowPopupFeature, TED_CallMessage<int>);  // 0: new map unlocked, 1: special feature unlocked
    SOCKET(HidePopupFeature, TED_CallMessage<>);
    // player to act on and place on screen
    SOCKET(ShowPopupListButton, TED_CallMessage<Ref<PlayerInfoLeaderboard>, Vec3>);
    SOCKET(HidePopupListButton, TED_CallMessage<>);
    SOCKET(ShowPopupBuyAmmo, TED_CallMessage<Ref<Weapon>>);
    SOCKET(HidePopupBuyAmmo, TED_CallMessage<>);
    SOCKET(ShowPopupWatchAds, TED_CallMessage<Action<void()>>);  // action to run after the advert
    SOCKET(HidePopupWatchAds, TED_CallMessage<>);
    SOCKET(ShowPopupChangeQuest, TED_CallMessage<>);
    SOCKET(HidePopupChangeQuest, TED_CallMessage<>);
    SOCKET(ShowPopupTrialMap, TED_CallMessage<Ref<MapConfig>, ModeType>);
    SOCKET(HidePopupTrialMap, TED_CallMessage<>);
    SOCKET(ShowPopupRecommended, TED_CallMessage<Ref<CampaignConfig>, bool>);  // mission; flag: force play
    SOCKET(HidePopupRecommended, TED_CallMessage<>);
    SOCKET(ShowLoadingListener, TED_CallMessage<>);  // opens the busy overlay or restarts its time
    SOCKET(HideLoadingListener, TED_CallMessage<>);  // closes the busy overlay
    SOCKET(ShowMainMenu, TED_CallMessage<>);
    SOCKET(OnHideMainMenu, TED_CallMessage<>);  // closes the main menu
    SOCKET(ShowLeaderBoard, TED_CallMessage<>);
    SOCKET(HideLeaderBoard, TED_CallMessage<>);
    SOCKET(ShowFriend, TED_CallMessage<>);
    SOCKET(HideFriend, TED_CallMessage<>);
    SOCKET(ShowChat, TED_CallMessage<Text, int>);  // account id and channel number
    SOCKET(HideChat, TED_CallMessage<>);
    SOCKET(ShowLobby, TED_CallMessage<>);
    SOCKET(HideLobby, TED_CallMessage<>);              // closes the lobby screen and leaves on the hub
    SOCKET(HideAndLeaveLobby, TED_CallMessage<bool>);  // closes the lobby screen; true also leaves on the hub
    SOCKET(ShowInviteReward, TED_CallMessage<>);
    SOCKET(HideInviteReward, TED_CallMessage<>);
    SOCKET(ShowSlotMachine, TED_CallMessage<>);
    SOCKET(HideSlotMachine, TED_CallMessage<>);
    SOCKET(ShowSoloReward, TED_CallMessage<>);
    SOCKET(HideSoloReward, TED_CallMessage<>);
    SOCKET(ShowMailBox, TED_CallMessage<int>);  // mail tab
    SOCKET(HideMailBox, TED_CallMessage<>);
    SOCKET(OnMailNewsResponseDataChange, TED_VoidMessage<Response<GetMailNewsResponseData>>);
    SOCKET(OnMailRewardsResponseDataChange, TED_VoidMessage<Response<GetMailRewardResponseData>>);
    SOCKET(OnMailPurchasesResponseDataChange, TED_VoidMessage<Response<GetMailPurchaseResponseData>>);
    SOCKET(ShowOtherProfile, TED_CallMessage<Text>);  // account id; empty means the player
    SOCKET(ShowProfile, TED_CallMessage<>);
    SOCKET(HideProfile, TED_CallMessage<>);
    SOCKET(TpdRotateCharacterListener, TED_VoidMessage<Vec2>);  // drag vector
    SOCKET(ShowCharacterInfo, TED_VoidMessage<Ref<WeaponInfo>>);
    // turret with its two weapons
    SOCKET(ShowTurretInfos, TED_VoidMessage<Ref<TurretInfo>, Ref<WeaponInfo>, Ref<WeaponInfo>>);
    SOCKET(ShowEventReward, TED_CallMessage<>);
    SOCKET(HideEventReward, TED_CallMessage<>);
    SOCKET(ShowPromotionPackage, TED_CallMessage<Ref<IAPProduct>>);
    SOCKET(HidePromotionPackage, TED_CallMessage<>);
    SOCKET(ShowQuest, TED_CallMessage<>);
    SOCKET(HideQuest, TED_CallMessage<>);
    SOCKET(ShowSelectMode, TED_CallMessage<>);   // play-mode screen (E_LBattle)
    SOCKET(HideBattle, TED_CallMessage<>);       // closes the play-mode screen (E_LBattle)
    SOCKET(ShowMatchMaking, TED_CallMessage<>);  // loading-map screen, which starts the battle
    SOCKET(HideMatchMaking, TED_CallMessage<>);  // closes the loading-map screen
    SOCKET(ShowArsenal, TED_CallMessage<int>);   // item id; opens the arsenal on tab Sniper
    SOCKET(ShowArsenalWithTab, TED_CallMessage<int, ArsenalTab>);  // item id and tab
    SOCKET(HideArsenal, TED_CallMessage<>);
    SOCKET(ArsenalAccessoryCreate, TED_VoidMessage<>);
    SOCKET(ArsenalAccessoryDestroy, TED_VoidMessage<>);
    SOCKET(ShowArsenalAccessoryWithID, TED_CallMessage<int>);  // weapon id
    // true opens on the ammunition purchase
    SOCKET(ShowArsenalAccessoryAndBuyAmmo, TED_CallMessage<Ref<Weapon>, bool>);
    SOCKET(ShowArsenalAccessoryWithWeaponInfo, TED_CallMessage<Ref<Weapon>, Ref<WeaponInfo>>);
    SOCKET(ShowArsenalAccessory, TED_CallMessage<Ref<Weapon>>);
    SOCKET(HideArsenalAccessory, TED_CallMessage<>);
    SOCKET(ShowArsenalShieldWithID, TED_CallMessage<int>);
    SOCKET(ShowArsenalShieldWithArmorInfo, TED_CallMessage<Ref<Armor>, Ref<ArmorInfo>>);
    SOCKET(ShowArsenalShield, TED_CallMessage<Ref<Armor>>);
    SOCKET(HideArsenalShield, TED_CallMessage<>);
    SOCKET(ShowArsenalTurretWithID, TED_CallMessage<int>);
    // turret screen with the owner's record
    SOCKET(ShowArsenalWithTurretInfo, TED_CallMessage<Ref<Turret>, Ref<TurretInfo>>);
    SOCKET(ShowArsenalTurret, TED_CallMessage<Ref<Turret>>);
    SOCKET(HideArsenalTurret, TED_CallMessage<>);
    SOCKET(ChooseTabTicket, TED_VoidMessage<>);  // tutorial progress: ticket tab shown
    SOCKET(ChooseTicket, TED_VoidMessage<>);     // tutorial progress: ticket picked
    SOCKET(EquipTicket, TED_VoidMessage<>);      // tutorial progress: ticket equipped
    SOCKET(ShowArsenalSupporterWithID, TED_CallMessage<int>);
    // supporter screen with the owner's record
    SOCKET(ShowArsenalWithSupporterInfo, TED_CallMessage<Ref<Supporter>, Ref<SupporterInfo>>);
    SOCKET(ShowArsenalSupporter, TED_CallMessage<Ref<Supporter>>);
    SOCKET(HideArsenalSupporter, TED_CallMessage<>);
    SOCKET(LayerCreate, TED_VoidMessage<Ref<E_TMK_UI_Layer>>);   // a layer was opened
    SOCKET(LayerDestroy, TED_VoidMessage<Ref<E_TMK_UI_Layer>>);  // a layer was closed
    // an open layer was brought back to the front
    SOCKET(LayerReCreate, TED_VoidMessage<Ref<E_TMK_UI_Layer>>);
    SOCKET(ShowTopbarCall, TED_CallMessage<>);  // links the top bar
    SOCKET(HideTopbarCall, TED_CallMessage<>);  // unlinks and hides the top bar
    SOCKET(ShowSelectMap, TED_CallMessage<>);
    SOCKET(HideSelectMap, TED_CallMessage<>);
    // package, caption flag (true: loading), action when present
    SOCKET(ShowDownloadAssetBundleStatus, TED_CallMessage<Text, bool, Action<void()>>);
    // package to fetch, action when present
    SOCKET(ShowDownloadAssetBundle, TED_CallMessage<Text, Action<void()>>);
    // packages to fetch, action when present
    SOCKET(ShowDownloadAssetBundles, TED_CallMessage<List<Text>, Action<void()>>);
    // packages, caption flag (true: loading), action when present
    SOCKET(ShowDownloadAssetBundlesStatus, TED_CallMessage<List<Text>, bool, Action<void()>>);
    SOCKET(HideDownloadAssetBundle, TED_CallMessage<>);
    SOCKET(ShowTutorial, TED_CallMessage<>);
    SOCKET(HideTutorial, TED_CallMessage<>);
    SOCKET(ShowPVE, TED_CallMessage<>);
    SOCKET(HidePVE, TED_CallMessage<>);
    SOCKET(ShowCharacterModel, TED_VoidMessage<>);
    SOCKET(ShowCampaign, TED_CallMessage<>);
    SOCKET(HideCampaign, TED_CallMessage<>);
    SOCKET(SetAsLastSibling, TED_VoidMessage<Ref<E_TMK_UI_Layer>>);  // moves this open layer to the top
    SOCKET(ReShowWeapon, TED_VoidMessage<>);    // weapon or turret bought: redraw the list
    SOCKET(ShowMoreEnergy, TED_CallMessage<>);  // energy popup on its purchase page
    SOCKET(ShowEnergy, TED_CallMessage<>);
    SOCKET(HideEnergy, TED_CallMessage<>);
    SOCKET(ShowDailyGift, TED_CallMessage<>);
    SOCKET(HideDailyGift, TED_CallMessage<>);
    SOCKET(OnDailyGiftChanged, TED_VoidMessage<Ref<GetDailyGiftResponseData>>);
    SOCKET(ShowDailyQuest, TED_CallMessage<>);
    SOCKET(HideDailyQuest, TED_CallMessage<>);
    SOCKET(ShowPopupChest, TED_CallMessage<List<Ref<RewardItem>>, Text, ChestType>);
    SOCKET(HidePopupChest, TED_CallMessage<>);
    // item id, weapon slot, kind of item
    SOCKET(ShowPopupUpgrade, TED_CallMessage<int, AccessoryType, CollectItemType>);
    SOCKET(HidePopupUpgrade, TED_CallMessage<>);
    SOCKET(ShowBackpack, TED_CallMessage<>);
    SOCKET(HideBackpack, TED_CallMessage<>);
    SOCKET(ShowVersionChecker, TED_CallMessage<>);
    SOCKET(HideVersionChecker, TED_CallMessage<>);
    SOCKET(ShowDownloadData, TED_CallMessage<bool>);  // flag unused
    SOCKET(HideDownloadData, TED_CallMessage<>);
    SOCKET(InitAPI, TED_VoidMessage<>);         // sets the API addresses
    SOCKET(InitIAPProduct, TED_VoidMessage<>);  // starts the store with the configured products
    SOCKET(ShowSelectAccount, TED_CallMessage<>);
    SOCKET(HideSelectAccount, TED_CallMessage<>);
    SOCKET(ShowSelectServer, TED_CallMessage<>);
    SOCKET(HideSelectServer, TED_CallMessage<>);
    SOCKET(ShowAutoLogin, TED_CallMessage<>);
    SOCKET(HideAutoLogin, TED_CallMessage<>);
    SOCKET(ShowSelectCharacter, TED_CallMessage<>);
    SOCKET(HideSelectCharacter, TED_CallMessage<>);
    SOCKET(ShowCreateNameRegion, TED_CallMessage<>);
    SOCKET(HideCreateNameRegion, TED_CallMessage<>);
    SOCKET(ShowUpdateNameRegion, TED_CallMessage<>);
    SOCKET(HideUpdateNameRegion, TED_CallMessage<>);
    SOCKET(SaveFileInfos, TED_CallMessage<List<Ref<MetaFileInfo>>>);
    SOCKET(SaveDataVersion, TED_CallMessage<Text>);
    SOCKET(SaveServer, TED_CallMessage<Text>);                  // address kept as the previous server
    SOCKET(ShowShopCash, TED_CallMessage<ShopTab::Tabs, int>);  // shop tab and item id
    SOCKET(HideShopCash, TED_CallMessage<>);
    SOCKET(RequestBuyItem, TED_CallMessage<Ref<ShopItemInfo>>);  // real-money purchase of a shop item
    SOCKET(ShowPopupResult, TED_CallMessage<Text>);              // text for the OK popup
    SOCKET(BuyProduct, TED_VoidMessage<int>);                    // store purchase by configuration id
    SOCKET(GetProduct, TED_ReturnMessage<List<Ref<Product>>>);
    SOCKET(GetInitIAP, TED_ReturnMessage<bool>);
    SOCKET(RestorePurchases, TED_VoidMessage<>);
    SOCKET(InitIAPComplete, TED_VoidMessage<>);  // store is ready
    SOCKET(CheckLinkedFB, TED_ReturnMessage<bool>);
    SOCKET(LinkFacebook, TED_CallMessage<>);
    SOCKET(LinkGoogle, TED_CallMessage<bool>);      // flag: link without asking
    SOCKET(LinkGameCenter, TED_CallMessage<bool>);  // flag: link without asking
    SOCKET(SwitchAccountPopup, TED_CallMessage<>);
    SOCKET(RequestSwitchAccount, TED_CallMessage<>);
    SOCKET(LoadOldAccount, TED_CallMessage<PopupConfirmEnum>);  // opens the confirm popup of this kind
    SOCKET(ShowPopupNotify, TED_CallMessage<Text>);             // text for the OK popup
    SOCKET(Cancel, TED_CallMessage<>);
    SOCKET(PopupConfirm, TED_CallMessage<PopupConfirmEnum>);  // opens the confirm popup of this kind
    SOCKET(PopupSwitch, TED_CallMessage<PopupConfirmEnum>);
    SOCKET(LoadOldAccountFB, TED_CallMessage<>);      // takes over the account already tied to the social id
    SOCKET(ChooseAnotherAccount, TED_CallMessage<>);  // signs out of the social network
    SOCKET(ShowSetting, TED_CallMessage<>);
    SOCKET(HideSetting, TED_CallMessage<>);
    SOCKET(ShowCustomControl, TED_CallMessage<>);
    SOCKET(HideCustomControl, TED_CallMessage<>);
    // forgets account, mail, energy, gift, chests, tickets, defence progress
    SOCKET(ClearAccountData, TED_CallMessage<>);
    SOCKET(ChooseModeAndMap, TED_VoidMessage<ModeType, int>);  // mode and map index, for the tutorial
    SOCKET(ChooseUpgradeAll, TED_VoidMessage<int>);            // tutorial progress: upgrade-all pressed
    // tutorial progress: upgrade unlocked
    SOCKET(UnlockUpgradeWeaponSuccess, TED_VoidMessage<Ref<UnlockUpgradeWeaponRequestData>>);
    SOCKET(EquipWeaponSuccess, TED_VoidMessage<int>);  // tutorial progress: weapon equipped
    SOCKET(AddAmmoToBuy, TED_VoidMessage<int>);        // tutorial adds this amount to the popup's first row
    SOCKET(BuyAmmoSuccess, TED_VoidMessage<>);         // tutorial progress: ammunition bought
    SOCKET(ShowPopupBuyTicket, TED_CallMessage<Ref<Ticket>>);
    SOCKET(ShowPopupBuyBooster, TED_CallMessage<Ref<Booster>>);
    SOCKET(HidePopupBuyBooster, TED_CallMessage<>);
    SOCKET(HideBgCenter, TED_CallMessage<>);
    SOCKET(HideFeature, TED_VoidMessage<int>);  // tutorial step done, by number
    SOCKET(TutEvent, TED_VoidMessage<int>);     // number of the tutorial step reached
};

}
