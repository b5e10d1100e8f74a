#pragma once
#include "framework/messaging/Holder.h"
#include "wiring/Carried.h"
#include "wiring/ScreenCommands.h"

// What each message carries, by its name: the arguments, and before them the answer of a query. Each has one
// line here, or follows from its name in ScreenCommands.h or ServerOperations.h, and the holders that have it
// list the name. One that carries something else in a single holder is written out there, with SOCKET.
//
// Where a message comes from and where it goes: `grep -rnw ShowPopupOk src/wiring src/switchboard` finds the
// holders that have it, and the tables that connect them.
namespace game {

// From a signature to the message of a kind.
template <class S> struct Kinds;
template <class... A> struct Kinds<void(A...)> {
    using Event = TED_VoidMessage<A...>;
    using Command = TED_CallMessage<A...>;
};
template <class R, class... A> struct Kinds<R(A...)> {
    using Query = TED_ReturnMessage<A..., R>;
};

namespace carried {

#define CARRIES_NOTHING(name) using name = void();
CORE_EACH(CARRIES_NOTHING, SCREEN_COMMANDS)
#define CARRIES_REQUEST(name) using name = Response<name##ResponseData>(Ref<name##RequestData>);
CORE_EACH(CARRIES_REQUEST, OPERATIONS_WITH_REQUEST)
#define CARRIES_NO_REQUEST(name) using name = Response<name##ResponseData>();
CORE_EACH(CARRIES_NO_REQUEST, OPERATIONS_WITHOUT_REQUEST)

using AccountInfo = Response<GetAccountResponseData>();
using AddAmmoToBuy = void(int);                      // tutorial adds this amount to the popup's first row
using AddItemProcess = void(List<Ref<RewardItem>>);  // granted items go into the cached account
using AddTopBarListener = void(Action<void()>, Text);
// advert reward after a battle; takes the advert unit id
using AdRewardEndGame = Response<ClaimRewardsResponseData>(Text);
// crate earned by an advert; takes the advert unit id
using AdRewardFreeCrate = Response<AdRewardFreeCrateResponseData>(Text);
// energy earned by an advert; takes the advert unit id
using AdRewardFreeEnergy = Response<AdRewardFreeEnergyResponseData>(Text);
// gold earned by an advert; takes the advert unit id
using AdRewardFreeGold = Response<ClaimRewardsResponseData>(Text);
using AdRewardNewMap = Response<Record>(Text);  // map unlocked by an advert; takes the advert unit id
using ArsenalAccessoryCreate = void();
using ArsenalAccessoryDestroy = void();
using BuyAmmoSuccess = void();  // tutorial progress: ammunition bought
using BuyArmor = Response<BuyArmorResponseData>(int, bool);
using BuyAvatar = Response<BuyAvatarResponseData>(int);
using BuyProduct = void(int);  // store purchase by configuration id
using BuyTurret = Response<BuyTurretResponseData>(int, bool);
using Cancel = void();
// answers through the success or the error callback
using CheckBan = void(Action<void(Ref<APICheckBanResponseData>)>, Action<void(std::exception_ptr)>);
using CheckDunecrestRecommended = bool();  // is the gear advised for the shown defence mission met
using CheckLevelUp = Response<IntResponseData>();
using CheckLinkedFB = bool();
using CheckNickname = Response<Record>(Text);  // may this nickname be used
using CheckRankDunecrestRecommended = bool();  // the same question for the ranked mode
using ChooseAccountHandle = void();            // leads to ChooseAnotherAccount
using ChooseAnotherAccount = void();           // signs out of the social network
using ChooseMode = void(ModeType);  // mode picked in the duo-lobby panel selects it on the battle panel
using ChooseModeAndMap = void(ModeType, int);  // mode and map index, for the tutorial
using ChooseTabTicket = void();                // tutorial progress: ticket tab shown
using ChooseTicket = void();                   // tutorial progress: ticket picked
using ChooseUpgradeAll = void(int);            // tutorial progress: upgrade-all pressed
// reward for finishing enough daily quests
using ClaimBigQuest = Response<ClaimQuestResponseData>(Ref<ClaimQuestRequestData>);
using ClaimDailyQuest = Response<ClaimQuestResponseData>(Ref<ClaimQuestRequestData>);
using ClaimMailPurchases = Response<ClaimRewardsResponseData>(Text);
using ClaimMailRewards = Response<ClaimRewardsResponseData>(Text);
using ClaimMainQuest = Response<ClaimQuestResponseData>(Ref<ClaimQuestRequestData>);
using ClaimSoloCycle = Response<ClaimInviteCycleResponseData>(Ref<ClaimInviteCycleRequestData>);
using ClearAccountData = void();  // forgets account, mail, energy, gift, chests, tickets, defence progress
using Close = void();             // acts as a press of the close button
using ConfirmPendingPurchase = void(Text);  // product id; lets the store finish a delivered purchase
using CreateInviteFriendFirebase =
    Response<UpdateFirebaseInviteResponData>(Ref<UpdateFirebaseInviteRequestData>);
using CurrentName = Text();   // name of the region now chosen
using DisableGoVip = void();  // hides the Go-VIP button; for the battle end screen
using DisplayAvatar = void(int, Ref<Sprite>);
using DisplayBorder = void(int, Ref<Sprite>);
using DisplayRegion = void(Text, Ref<Sprite>);
using DownloadAsset = void(Text, Action<void()>);  // one package, no caption flag
// package names, caption flag (true: loading), action when done
using DownloadAssets = void(List<Text>, bool, Action<void()>);
// package name, caption flag (true: loading), action when done
using DownloadAssetStatus = void(Text, bool, Action<void()>);
using DownloadMetaData = void(Action<void()>);  // shows the confirm popup DownloadMetaData
using EnableEvent = void();
using EnableTab = void(ShopTab::Tabs, int);  // page of the shop and, on its event page, the pack
using EquipArmor = Response<EquipArmorResponseData>(int);
using EquipScope = Response<EquipScopeResponseData>(int, int);
using EquipTurret = Response<EquipTurretResponseData>(int);
using EquipWeapon = Response<EquipWeaponResponseData>(int);
using EquipWeaponSuccess = void(int);  // tutorial progress: weapon equipped
using FacebookID = void(Text, Text);   // social id and e-mail
// players looked up by account id
using FindAnonymous = List<Ref<PlayerInfoLeaderboard>>(Ref<FindAnonymousRequestData>);
using FriendID = void(List<Text>);  // social ids of friends
using GetAccessToken = void();
using GetAccount = Response<GetAccountResponseData>();
// accounts bound to a device
using GetAccounts = Response<GetAccountsResponseData>(Ref<GetAccountRequestData>);
using GetBotName = void(
    Ref<APIGetBotNameRequestData>, Action<void(Ref<APIGetBotNameResponseData>)>,
    Action<void(std::exception_ptr)>);  // nicknames for simulated players, answered through the callbacks
using GetCenterCharacter = Ref<SceneObject>();  // the model in the middle of the view
using GetCurrentDataVersion = Text();
using GetCurrentGameVersion = Text();
using GetCurrentLayer = Ref<E_TMK_UI_Layer>();  // top of the layer stack, or none
using GetCurrentName = Text();                  // name of the region now chosen
using GetDailyQuest = Response<GetQuestsResponseData>();
using GetDataVersion = Text();
using GetEnergy = Response<GetEnergyResponseData>(bool);  // true forces a new fetch
using GetFacebookID = Text();
using GetFileInfos = List<Ref<MetaFileInfo>>();  // names and versions of downloaded files
using GetFriend = Response<GetFriendResponseData>(Ref<GetFriendRequestData>);
using GetFriendID = void();
using GetGameVersion = Text();  // served by GetCurrentGameVersion
using GetGoldEvents = List<Ref<EventData>>();
using GetInitIAP = bool();  // has the store start been tried
using GetItemBuyID = int();
// lowest open layer of exactly this class, or none
using GetLayer = Ref<E_TMK_UI_Layer>(const ComponentClass*);
using GetLayerName = Text();  // for the top bar
using GetLeaderboardCountry = Response<GetLeaderboardResponseData>(int, Text);
using GetLeaderboardFriend = Response<GetLeaderboardResponseData>(List<Text>);  // rows for these account ids
using GetLeaderboardWorld = Response<GetLeaderboardResponseData>(int);
using GetListName = List<Text>();  // region names
using GetListRegion = List<Text>();
using GetListServer = Map<Text, Text>();
using GetListSprite = List<Ref<Sprite>>();  // region flags, same order as the names
using GetMailPurchases = Response<GetMailPurchaseResponseData>();
using GetMailRewards = Response<GetMailRewardResponseData>();
using GetMainQuest = Response<GetQuestsResponseData>();
using GetPlayerInfo = Ref<PlayerInfoLeaderboard>(Text);    // a known player by account id
using GetPlayerOffer = Response<GetEventsResponseData>();  // running events and offers
using GetPlayerQuest = Response<GetQuestsResponseData>();  // main quests; served by GetMainQuest
using GetPreLayer = Ref<E_TMK_UI_Layer>();                 // second from the top of the stack, or none
using GetPreviousServer = Text();                          // server chosen last time
using GetProduct = List<Ref<Product>>();
using GetProductByProductID = Ref<Product>(Text);
using GetProfileAndEvent = void();  // main menu fetches profile and events anew
using GetRate = bool();
using GetRecommendedEnable = bool();  // is recommended gear on offer
using GetRegionAmount = int();        // number of regions
using GetScoreRequire = int();        // score that the shown mission needs
using GetShopItem = Ref<ShopItemResponeData>();
using GetSpecialEvents = List<Ref<EventData>>();
using GetTempGameVersion = Text();
using GetTimeEvent = Text();  // countdown text of the event
// top ranks of turret defence, for the avatar lists
using GetTopDCLeaderBoard = Response<GetTopDCLeaderboardResponseData>();
using GetTryWeaponEvents = List<Ref<EventData>>();  // weapons on trial
using GetWeaponEvents = List<Ref<EventData>>();
using GoToMail = void();               // shows the confirm popup GoToMail
using HideAllLayer = void();           // closes the whole stack
using HideAndLeaveLobby = void(bool);  // closes the lobby screen; true also leaves on the hub
using HideBattle = void();             // closes the play-mode screen (E_LBattle)
using HideCurrentLayer = void();       // runs the newest close action, as the top bar's arrow does
using HideEventReward = void();
using HideFeature = void(int);                       // one of MenuHides
using HideLayer = void(int, bool);                   // closes this many layers from the top; flag unused
using HideLayerT = void(Ref<E_TMK_UI_Layer>, bool);  // closes the lowest layer of the same class; flag unused
using HideLoading = void();                          // server call over
using HideLoadingListener = void();                  // closes the busy overlay
using HideMainMenu = void();                         // a battle starts: main menu is to close
using HideSoloReward = void();
using HideThis = void();                              // asks to be closed
using HideTopbar = void();                            // a battle starts: top bar is to go
using HideTopBar = void();                            // switches every top bar off
using HideTopbarCall = void();                        // unlinks and hides the top bar
using Init = void(Ref<PlayerInfoLeaderboard>, Vec3);  // player to act on and place on screen
using InitAPI = void();                               // sets the API addresses
using InitIAPComplete = void();                       // store is ready
using InitIAPProduct = void();                        // starts the store with the configured products
using ItemLocked = void();                            // shows the confirm popup ItemLocked
using JoinBattle = void(Action<void()>);              // shows the confirm popup JoinBattle
using LayerCreate = void(Ref<E_TMK_UI_Layer>);        // a layer was opened
using LayerDestroy = void(Ref<E_TMK_UI_Layer>);       // a layer was closed
using LayerReCreate = void(Ref<E_TMK_UI_Layer>);      // an open layer was brought back to the front
using LevelUpReward = Response<LevelUpRewardResponseData>();
// social id, e-mail, network
using LinkDeviceToSocial = Response<LinkDeviceToSocialResponseData>(Text, Text, ConnectSocialType);
using LinkFacebook = void();
using LinkGameCenter = void(bool);                        // flag: link without asking
using LinkGoogle = void(bool);                            // flag: link without asking
using LinkSocialSuccess = void(ConnectSocialType, Text);  // network and social id just linked
using ListName = List<Text>();                            // region names
using ListSprite = List<Ref<Sprite>>();                   // region flags, same order as the names
using LoadButtonState = void();                           // the battle has been paused again
using LoadOldAccount = void();        // takes over the account already tied to the social id
using LoadOldAccountFB = void();      // takes over the account already tied to the social id
using LoadOldAccountHandle = void();  // leads to LoadOldAccountFB
using LogginFB = void();
using LogginGC = void();  // shows the confirm popup LogginGameCenter
using LogginGG = void();  // shows the confirm popup LogginGoogle
using MailNtf = void(bool);
using MessageStatus = void(int);            // 0: new map unlocked, 1: special feature unlocked
using MoreCash = void();                    // shows the confirm popup MoreCash
using MoreGold = void();                    // shows the confirm popup MoreGold
using MoreLevel = void();                   // shows the confirm popup MoreLevel
using NetworkError = void(Action<void()>);  // shows the confirm popup NetworkError
using OnAccountDataChange = void(Response<GetAccountResponseData>);
using OnAccountLevelChange = void();
using OnAccountRenewed = void();  // fetched anew: a lost answer or another device may have changed anything
using OnAccountsDataChange = void(Response<GetAccountsResponseData>);
using OnArmorChange = void(List<Ref<ArmorInfo>>);
using OnArmorChanged = void(List<Ref<ArmorInfo>>);
using OnBack = void();  // the player wants out: leaves a sub-view, else closes the screen
using OnBigQuestChange = void();
using OnBoosterChange = void(List<Ref<BoosterInfo>>);
using OnBoosterChanged = void(List<Ref<BoosterInfo>>);
using OnCurrencyChange = void(int64_t, int64_t);   // gold, then cash
using OnCurrencyChanged = void(int64_t, int64_t);  // gold, then cash
using OnDailyGiftChanged = void(Ref<GetDailyGiftResponseData>);
using OnDailyQuestChange = void(Response<GetQuestsResponseData>);
using OnEnergyChanged = void(Ref<GetEnergyResponseData>);
using OnExpChanged = void(int);
// friend list, the player concerned, a flag
using OnFriendChange = void(List<Ref<PlayerInfoLeaderboard>>, Ref<PlayerInfoLeaderboard>, bool);
using OnGoldEventDataChange = void(List<Ref<EventData>>);
using OnHideMainMenu = void();  // closes the main menu
using OnInviteClaimedChange = void();
using OnJackpotLeaderboardChanged = void(List<Ref<MLeaderboardAttribute>>);
using OnMailNewsResponseDataChange = void(Response<GetMailNewsResponseData>);
using OnMailPurchasesResponseDataChange = void(Response<GetMailPurchaseResponseData>);
using OnMailRewardsResponseDataChange = void(Response<GetMailRewardResponseData>);
using OnMainQuestChange = void(Response<GetQuestsResponseData>);
using OnPurchaseWeaponSuccess = void(Ref<Weapon>);
// search result, the player concerned
using OnSearchFriendChange = void(List<Ref<PlayerInfoLeaderboard>>, Ref<PlayerInfoLeaderboard>);
using OnSoloClaimedChange = void();
using OnSpecialEventDataChange = void(List<Ref<EventData>>);
using OnSupporterChanged = void(List<Ref<SupporterInfo>>);
using OnTicketChange = void(List<Ref<TicketInfo>>);
using OnTicketChanged = void(List<Ref<TicketInfo>>);
using OnTurretChanged = void(List<Ref<TurretInfo>>);
using OnTurretEquippedChanged = void(int);
using OnWeaponChange = void(List<Ref<WeaponInfo>>);
using OnWeaponChange2 = void(List<Ref<WeaponInfo>>, bool);  // weapons and a flag, after an upgrade
using OnWeaponChanged = void(List<Ref<WeaponInfo>>);
using OnWeaponEquippedChanged = void(int);  // weapon id
using OnWeaponEventDataChange = void(List<Ref<EventData>>);
using PopupConfirm = void(PopupConfirmEnum);  // opens the confirm popup of this kind
using PopupSwitch = void(PopupConfirmEnum);
using PurchaseEvent = void(int);
using PushAvatar = void(int, Ref<Sprite>);   // avatar taken: id and picture
using PushBorder = void(int, Ref<Sprite>);   // border taken: id and picture
using PushRegion = void(Text, Ref<Sprite>);  // region taken: name and flag
using QuitBattle = void(Action<void()>);     // set-up for leaving a battle
using QuitGame = void();
using ReadMailNews = Response<Record>(Text);
using ReadMailPurchases = Response<Record>(Text);
using ReadMailReward = Response<Record>(Text);
using ReadMailRewards = Response<Record>(Text);
using ReceiveAvatar = void(int, Ref<Sprite>);  // avatar taken in the other list
using ReceiveBorder = void(int, Ref<Sprite>);  // border taken in the other list
using RegionAmount = int();                    // number of regions
using ReleaseRenderTexture = void();           // frees the chest preview picture
using ReMatch = void();
using RequesrSwitchAccount = void();             // leads to RequestSwitchAccount (spelling as given)
using RequestBuyItem = void(Ref<ShopItemInfo>);  // real-money purchase of a shop item
using RequestHide_AutoLogin = void();            // asks to be closed
using RequestHide_CheckVersion = void();         // asks to be closed
using RequestHide_DownloadData = void();         // asks to be closed
using RequestHide_SelectCharacter = void();      // asks to be closed
using RequestHide_SelectServer = void();         // asks to be closed
using RequestHide_UpdateNameRegion = void();     // asks to be closed
// shows the confirm popup LoadOldAccount of this network
using RequestLoadAccount = void(ConnectSocialType, Action<void()>);
using RequestLogginFB = void();  // leads to LinkFacebook
using RequestShow_AutoLogin = void();
using RequestShow_CreateNameRegion = void();
using RequestShow_DownloadData = void(bool);
using RequestShow_LoadingMap = void();  // a battle starts: loading-map screen
using RequestShow_MainMenu = void();
using RequestShow_Popup = void(Text);    // text for the OK popup
using RequestShow_PopupOK = void(Text);  // text for the OK popup
using RequestShow_SelectCharacter = void();
using RequestShow_SelectServer = void();
using RequestShow_ShowLoadingMap = void();  // a battle starts: loading-map screen
using RequestShow_Tutorial = void();
using RequestSwitchAccount = void();
using ResetPve = void(Action<void()>);  // shows the confirm popup ResetPve
using ReShow = void();                  // restarts the overlay's time
using ReShowWeapon = void();            // weapon or turret bought: redraw the list
using RestorePurchases = void();
using SaveCurrentServer = void(Text);  // address kept as the previous server
using SaveDataVersion = void(Text);
using SaveFileInfos = void(List<Ref<MetaFileInfo>>);
using SaveRate = void(bool);    // rating popup has been seen
using SaveServer = void(Text);  // address kept as the previous server
// number: 0 asks the server, 1 friends, 2 requests
using SearchFriend = Response<SearchFriendResponseData>(Ref<SearchFriendRequestData>, int);
using SelectAccount = Response<SelectAccountResponseData>(Ref<SelectAccountRequestData>);
using SelectCampaign = void(Ref<CampaignConfig>, bool);
using SelectDunecrest = void(Ref<ModeDunecrestConfig>, bool);
using SelectHunting = void(Ref<ModeHuntingConfig>, bool);
using SetAsLastSibling = void(Ref<E_TMK_UI_Layer>);             // moves this open layer to the top
using SetCancelAction = void(Action<void()>);                   // runs on the close button
using SetItemInfo = void(int, AccessoryType, CollectItemType);  // item id, weapon slot, kind of item
using SetLayerName = void(Text);                                // title in the top bar
using SetOKAction = void(Action<void()>);                       // runs on the OK button
using SetSortingOrder = void(int);
using ShowAccessories = void(int);  // weapon id for the accessory screen
using ShowAllChat = void(bool);     // true shows the channel of all players
using ShowArsenal = void(int);      // item id; opens the arsenal on tab Sniper
using ShowArsenalAccessory = void(Ref<Weapon>);
using ShowArsenalAccessoryAndBuyAmmo = void(Ref<Weapon>, bool);  // true opens on the ammunition purchase
using ShowArsenalAccessoryWithID = void(int);                    // weapon id
using ShowArsenalAccessoryWithWeaponInfo = void(Ref<Weapon>, Ref<WeaponInfo>);
using ShowArsenalPopup = void(PopupConfirmEnum);  // shows the confirm popup of that name
using ShowArsenalShield = void(Ref<Armor>);
using ShowArsenalShieldWithArmorInfo = void(Ref<Armor>, Ref<ArmorInfo>);
using ShowArsenalShieldWithID = void(int);  // armour id
using ShowArsenalSupporter = void(Ref<Supporter>);
using ShowArsenalSupporterWithID = void(int);
using ShowArsenalTurret = void(Ref<Turret>);
using ShowArsenalTurretWithID = void(int);
// supporter screen with the owner's record
using ShowArsenalWithSupporterInfo = void(Ref<Supporter>, Ref<SupporterInfo>);
using ShowArsenalWithTab = void(int, ArsenalTab);  // item id and tab
// turret screen with the owner's record
using ShowArsenalWithTurretInfo = void(Ref<Turret>, Ref<TurretInfo>);
using ShowBuyProductNotify = void(Text);  // text on a refused or failed purchase
using ShowCampaignInfo = void(Ref<CampaignConfig>, int, bool);
using ShowCashPopup = void();                   // shows the confirm popup CashShop
using ShowCashShop = void(ShopTab::Tabs, int);  // shop tab and item id
using ShowCharacterInfo = void(Ref<WeaponInfo>);
using ShowCharacterModel = void();
using ShowChat = void(Text, int);  // account id and channel number
using ShowCrate = void();
using ShowDownloadAssetBundle = void(Text, Action<void()>);         // package to fetch, action when present
using ShowDownloadAssetBundles = void(List<Text>, Action<void()>);  // packages to fetch, action when present
// packages, caption flag (true: loading), action when present
using ShowDownloadAssetBundlesStatus = void(List<Text>, bool, Action<void()>);
// package, caption flag (true: loading), action when present
using ShowDownloadAssetBundleStatus = void(Text, bool, Action<void()>);
using ShowDownloadData = void(bool);                                            // flag unused
using ShowDunecrestInfo = void(Ref<ModeDunecrestConfig>, int, bool, ModeType);  // defence mission picked
using ShowEventReward = void();
using ShowFriendList = void();
using ShowHuntingInfo = void(Ref<ModeHuntingConfig>, int, bool);
using ShowInfo = void(Ref<CampaignConfig>, int, bool);
using ShowInventory = void();
using ShowLanguage = void(Action<void()>);    // shows the confirm popup ChangeLanguage
using ShowLayer = Ref<E_TMK_UI_Layer>(Text);  // opens the template of this name; none when refused
using ShowLeaderboard = void();
using ShowLeaderBoard = void();
using ShowLoading = void();           // server call begins
using ShowLoadingListener = void();   // opens the busy overlay or restarts its time
using ShowMail = void(int);           // mail tab
using ShowMailBox = void(int);        // mail tab
using ShowOtherProfile = void(Text);  // account id; empty means the player
using ShowPackDetail = void(Ref<ShopCellDto>);
using ShowPlayMode = void();  // redraws the play modes
// OK popup with text, OK action and cancel action
using ShowPopupAction = void(Text, Action<void()>, Action<void()>);
using ShowPopupBuyAmmo = void(Ref<Weapon>);
using ShowPopupBuyBooster = void(Ref<Booster>);
using ShowPopupBuyTicket = void(Ref<Ticket>);
using ShowPopupChest = void(List<Ref<RewardItem>>, Text, ChestType);
using ShowPopupConfirm = void(PopupConfirmEnum);
using ShowPopupConfirmContentAction = void(Text, Action<void()>, Action<void()>);
using ShowPopupConfirmWithAction = void(PopupConfirmEnum, Action<void()>);
// text, OK action, cancel action
using ShowPopupConfirmWithContentAction = void(Text, Action<void()>, Action<void()>);
using ShowPopupEnergy = void();                // energy is short
using ShowPopupEnum = void(PopupConfirmEnum);  // kind of confirm popup
using ShowPopupFeature = void(int);            // 0: new map unlocked, 1: special feature unlocked
using ShowPopupLevelUp = void(List<Ref<RewardItem>>, int);
using ShowPopupListButton = void(Ref<PlayerInfoLeaderboard>, Vec3);  // player to act on and place on screen
using ShowPopupNotify = void(Text);                                  // text for the OK popup
using ShowPopupOk = void(Text);
using ShowPopupOK = void(Text);
using ShowPopupOkAction = void(Text, Action<void()>, Action<void()>);  // text, OK action, cancel action
using ShowPopupOkWithAction = void(Text, Action<void()>, Action<void()>);
// confirm popup of kind SomeError: text, OK action
using ShowPopupOkWithContentAction = void(Text, Action<void()>);
using ShowPopupRecommended = void(Ref<CampaignConfig>, bool);  // mission; flag: force play
using ShowPopupResult = void(Text);                            // text for the OK popup
using ShowPopupReward = void(List<Ref<RewardItem>>);
using ShowPopupRewardWithContent = void(List<Ref<RewardItem>>, Text);
using ShowPopupSwitch = void(PopupConfirmEnum);
using ShowPopupTrialMap = void(Ref<MapConfig>, ModeType);
using ShowPopupUpgrade = void(int, AccessoryType, CollectItemType);  // item id, weapon slot, kind of item
using ShowPopupWatchAds = void(Action<void()>);                      // action to run after the advert
using ShowPromotionPackage = void(Ref<IAPProduct>);
using ShowShopCash = void(ShopTab::Tabs, int);  // shop tab and item id
using ShowSoloReward = void();
using ShowSpin = void();
using ShowTab = void(int);                      // 3 starts on the purchases
using ShowTopbar = Ref<E_TMK_UI_TopBar>(Text);  // finds a top bar by object name; shows nothing
using ShowTopBar = void(int);
using ShowTopbarCall = void();      // links the top bar
using ShowTopBarIndex = void(int);  // shows only this bar, just above the top layer
// turret with its two weapons
using ShowTurretInfos = void(Ref<TurretInfo>, Ref<WeaponInfo>, Ref<WeaponInfo>);
using ShowUpdateNameAndRegion = void();
using ShowUpgradeArmor = void();   // shows the confirm popup UpgradeArmor
using ShowUpgradeWeapon = void();  // shows the confirm popup UpgradeWeapon
using ShowWinComboReward = void();
using SignOut = void();                         // shows the confirm popup SignOut
using SomneError = void(Text, Action<void()>);  // shows the confirm popup SomeError (spelling as given)
using SpinLeaderBoard = Response<SpinLeadearboardResponseData>();  // jackpot winners
using StartCheckVersion = void(bool);                              // version accepted; flag: new user
using SwitchAccount = void();
using SwitchAccountPopup = void();
using SwitchAnotherAccountHandler = void();     // shows the confirm popup SwitchAnotherAccount
using SwitchServer = void(Text);                // new API base address
using TpdRotateCharacterListener = void(Vec2);  // drag vector
using TutEvent = void(int);                     // one of GuideRaises
using TutorialReward = Response<ClaimRewardsResponseData>();
using UnlockDailyQuest = Response<Record>(Ref<UnlockDailyQuestRequestData>);
// tutorial progress: upgrade unlocked
using UnlockUpgradeWeaponSuccess = void(Ref<UnlockUpgradeWeaponRequestData>);
using UpdateAccount = void(Ref<GetAccountResponseData>);
using UpdateCampaignInfo = void(Ref<CampaignConfig>, bool);
using UpdateCash = Response<ShopCashResponseData>(int);  // gold for cash, by shop entry id
using UpdateCharacterType = Response<Record>(Text);
// asks this, with what OK and Cancel do
using UpdateContentAction = void(Text, Action<void()>, Action<void()>);
// the same, when the player may choose not to be asked again: the actions are told
using UpdateContentIsAction = void(Text, Action<void(bool)>, Action<void(bool)>);
// defence mission on show, for the main menu's gear panel
using UpdateDunecrestInfo = void(Ref<ModeDunecrestConfig>, int, bool);
// defence mission on show, for the campaign's gear popup
using UpdateDunecrestInfo2 = void(Ref<ModeDunecrestConfig>, int, bool);
using UpdateFBID = void(Text);                   // social id into the cached account
using UpdateGameVersion = void(Action<void()>);  // shows the confirm popup UpdateGameVersion
using UpdateHuntingInfo = void(Ref<ModeHuntingConfig>, bool);
using UpdateInfo = void(Ref<CampaignConfig>, bool);
using UpdateItems = void(List<int>, List<int>);
using UpdateNickNameAndRegion = Response<Record>(Text, Text, int);  // nickname, region, avatar id
using UpdateNickNameAndRegionWithGold = Response<Record>(Ref<UpdateNicknameAndRegionRequestData>);
using UpdatePanel = void();
using UpdatePlayMode = void();  // tests again which modes are locked
// stores turret-defence progress
using UpdateProcessAccount = Response<Record>(Ref<UpdateProcessAccountRequestData>);
using UpdateRegion = Response<UpdateCountryResponseData>();  // country of the device into the account
using UpdateRemoveAd = Response<Record>();                   // switches the adverts off
using UpdateWeaponEquipped = Response<Record>(Ref<UpdateWeaponEquippedRequestData>);
using ViewArmor = void(bool);
// the profile's own 3D weapon preview calls it
using ViewArsenalAccessoryWithWeaponInfo = void(Ref<Weapon>, Ref<WeaponInfo>);
// the profile's own 3D armour preview calls it
using ViewArsenalShieldWithArmorInfo = void(Ref<Armor>, Ref<ArmorInfo>);
// the profile's own 3D turret preview calls it
using ViewArsenalTurretWithTurretInfo = void(Ref<Turret>, Ref<TurretInfo>);
using ViewSupporter = void(bool);
using ViewTurret = void(bool);
using ViewWeapon = void(bool);  // 3D view on or off
using WarningSwitchAccount = void();
using WinComboReward = Response<ClaimRewardsResponseData>();

}

}

// In a holder: its messages by kind, made in this order.
#define EVENTS(...) CORE_EACH(GAME_EVENT, __VA_ARGS__) static_assert(true)
#define COMMANDS(...) CORE_EACH(GAME_COMMAND, __VA_ARGS__) static_assert(true)
#define QUERIES(...) CORE_EACH(GAME_QUERY, __VA_ARGS__) static_assert(true)
#define GAME_EVENT(name) SOCKET(name, game::Kinds<game::carried::name>::Event);
#define GAME_COMMAND(name) SOCKET(name, game::Kinds<game::carried::name>::Command);
#define GAME_QUERY(name) SOCKET(name, game::Kinds<game::carried::name>::Query);
