#pragma once
#include "framework/messaging/Holder.h"
#include "ui/wiring/Carried.h"

// The messages of the API client and the account cache.
namespace game {

struct SocketI_ApiManager : Holder {
    HOLDER(SocketI_ApiManager);
};

struct SocketO_ApiManager : Holder {
    HOLDER(SocketO_ApiManager);
    SOCKET(InitAPI, TED_CallMessage<>);           // sets the API addresses
    SOCKET(SwitchServer, TED_CallMessage<Text>);  // new API base address
    SOCKET(GetAccessToken, TED_CallMessage<>);    // its handler is empty
    // accounts bound to a device
    SOCKET(GetAccounts, TED_ReturnMessage<Ref<GetAccountRequestData>, Response<GetAccountsResponseData>>);
    SOCKET(SelectAccount,
           TED_ReturnMessage<Ref<SelectAccountRequestData>, Response<SelectAccountResponseData>>);
    SOCKET(GetAccount, TED_ReturnMessage<Response<GetAccountResponseData>>);
    SOCKET(GetInfoCurrency, TED_ReturnMessage<Response<GetInfoCurrencyResponseData>>);
    SOCKET(GetProfile, TED_ReturnMessage<Response<GetProfileResponseData>>);
    SOCKET(UpdateWeaponEquipped, TED_ReturnMessage<Ref<UpdateWeaponEquippedRequestData>, Response<Record>>);
    SOCKET(GetOtherProfile,
           TED_ReturnMessage<Ref<GetOtherProfileRequestData>, Response<GetOtherProfileResponseData>>);
    SOCKET(UpdateFBID, TED_CallMessage<Text>);  // social id into the cached account; nothing calls it
    // answers through the success or the error callback
    SOCKET(CheckBan,
           TED_CallMessage<Action<void(Ref<APICheckBanResponseData>)>, Action<void(std::exception_ptr)>>);
    SOCKET(ClearAccountData, TED_VoidMessage<>);  // before the tied account is loaded
    SOCKET(TutorialReward, TED_ReturnMessage<Response<ClaimRewardsResponseData>>);
    SOCKET(LinkFacebook, TED_CallMessage<>);                              // its handler is empty
    SOCKET(LinkGoogle, TED_CallMessage<bool>);                            // flag: link without asking
    SOCKET(LinkGameCenter, TED_CallMessage<bool>);                        // flag: link without asking
    SOCKET(LinkSocialSuccess, TED_VoidMessage<ConnectSocialType, Text>);  // network and social id just linked
    SOCKET(SwitchAccount, TED_CallMessage<>);                             // its handler is empty
    // social id, e-mail, network
    SOCKET(LinkDeviceToSocial,
           TED_ReturnMessage<Text, Text, ConnectSocialType, Response<LinkDeviceToSocialResponseData>>);
    SOCKET(ShowPopupNotify, TED_VoidMessage<Text>);            // text for the OK popup
    SOCKET(ShowPopupEnum, TED_VoidMessage<PopupConfirmEnum>);  // kind of confirm popup; never published
    SOCKET(ShowPopupConfirmWithAction, TED_VoidMessage<PopupConfirmEnum, Action<void()>>);
    SOCKET(LoadOldAccount, TED_CallMessage<>);        // takes over the account already tied to the social id
    SOCKET(ChooseAnotherAccount, TED_CallMessage<>);  // signs out of the social network
    SOCKET(GetLeaderboardWorld, TED_ReturnMessage<int, Response<GetLeaderboardResponseData>>);
    SOCKET(GetLeaderboardCountry, TED_ReturnMessage<int, Text, Response<GetLeaderboardResponseData>>);
    // rows for these account ids
    SOCKET(GetLeaderboardFriend, TED_ReturnMessage<List<Text>, Response<GetLeaderboardResponseData>>);
    // turret-defence top ranks; never asked
    SOCKET(GetTopDCLeaderBoard, TED_ReturnMessage<Response<GetTopDCLeaderboardResponseData>>);
    SOCKET(GetMailNews, TED_ReturnMessage<Response<GetMailNewsResponseData>>);
    SOCKET(GetMailRewards, TED_ReturnMessage<Response<GetMailRewardResponseData>>);
    SOCKET(GetMailPurchases, TED_ReturnMessage<Response<GetMailPurchaseResponseData>>);
    SOCKET(ReadMailNews, TED_ReturnMessage<Text, Response<Record>>);
    SOCKET(ReadMailRewards, TED_ReturnMessage<Text, Response<Record>>);
    SOCKET(ReadMailPurchases, TED_ReturnMessage<Text, Response<Record>>);
    SOCKET(ClaimMailRewards, TED_ReturnMessage<Text, Response<ClaimRewardsResponseData>>);
    SOCKET(ClaimMailPurchases, TED_ReturnMessage<Text, Response<ClaimRewardsResponseData>>);
    // map unlocked by an advert; takes the advert unit id
    SOCKET(AdRewardNewMap, TED_ReturnMessage<Text, Response<Record>>);
    // crate earned by an advert; takes the advert unit id
    SOCKET(AdRewardFreeCrate, TED_ReturnMessage<Text, Response<AdRewardFreeCrateResponseData>>);
    // gold earned by an advert; takes the advert unit id
    SOCKET(AdRewardFreeGold, TED_ReturnMessage<Text, Response<ClaimRewardsResponseData>>);
    // advert reward after a battle; takes the advert unit id
    SOCKET(AdRewardEndGame, TED_ReturnMessage<Text, Response<ClaimRewardsResponseData>>);
    SOCKET(WinComboReward, TED_ReturnMessage<Response<ClaimRewardsResponseData>>);  // never asked
    SOCKET(CheckLevelUp, TED_ReturnMessage<Response<IntResponseData>>);
    SOCKET(LevelUpReward, TED_ReturnMessage<Response<LevelUpRewardResponseData>>);
    SOCKET(RequestBuyItem, TED_CallMessage<Ref<ShopItemInfo>>);  // real-money purchase of a shop item
    SOCKET(ShowPopupResult, TED_VoidMessage<Text>);              // text for the OK popup
    SOCKET(BuyProduct, TED_VoidMessage<int>);                    // store purchase by configuration id
    // gold for cash, by shop entry id
    SOCKET(UpdateCash, TED_ReturnMessage<int, Response<ShopCashResponseData>>);
    SOCKET(GetListServer, TED_ReturnMessage<Map<Text, Text>>);         // nothing connects it
    SOCKET(GetListRegion, TED_ReturnMessage<List<Text>>);              // nothing connects it
    SOCKET(CheckNickname, TED_ReturnMessage<Text, Response<Record>>);  // may this nickname be used
    SOCKET(UpdateCharacterType,
           TED_ReturnMessage<Text, Response<Record>>);  // nothing serves it: answers none
    // nickname, region, avatar id
    SOCKET(UpdateNickNameAndRegion, TED_ReturnMessage<Text, Text, int, Response<Record>>);
    SOCKET(UpdateNickNameAndRegionWithGold,
           TED_ReturnMessage<Ref<UpdateNicknameAndRegionRequestData>, Response<Record>>);
    SOCKET(BuyAmmo, TED_ReturnMessage<Ref<BuyAmmoRequestData>, Response<BuyAmmoResponseData>>);
    SOCKET(BuyWeapon, TED_ReturnMessage<Ref<BuyWeaponRequestData>, Response<BuyWeaponResponseData>>);
    SOCKET(EquipWeapon, TED_ReturnMessage<int, Response<EquipWeaponResponseData>>);
    SOCKET(EquipScope, TED_ReturnMessage<int, int, Response<EquipScopeResponseData>>);
    // an advert raises the upgrade chance
    SOCKET(AdUpgradeRateWeapon,
           TED_ReturnMessage<Ref<AdUpgradeRateWeaponRequestData>, Response<AdUpgradeRateWeaponResponseData>>);
    SOCKET(UpgradeWeapon,
           TED_ReturnMessage<Ref<UpgradeWeaponRequestData>, Response<UpgradeWeaponResponseData>>);
    SOCKET(UnlockUpgradeWeapon,
           TED_ReturnMessage<Ref<UnlockUpgradeWeaponRequestData>, Response<UnlockUpgradeWeaponResponseData>>);
    SOCKET(BuyArmor, TED_ReturnMessage<int, bool, Response<BuyArmorResponseData>>);
    SOCKET(EquipArmor, TED_ReturnMessage<int, Response<EquipArmorResponseData>>);
    // an advert raises the upgrade chance
    SOCKET(AdUpgradeRateArmor,
           TED_ReturnMessage<Ref<AdUpgradeRateArmorRequestData>, Response<AdUpgradeRateArmorResponseData>>);
    SOCKET(UpgradeArmor, TED_ReturnMessage<Ref<UpgradeArmorRequestData>, Response<UpgradeArmorResponseData>>);
    SOCKET(UpgradeAllArmor,
           TED_ReturnMessage<Ref<UpgradeAllArmorRequestData>, Response<UpgradeAllArmorResponseData>>);
    SOCKET(UnlockUpgradeArmor,
           TED_ReturnMessage<Ref<UnlockUpgradeArmorRequestData>, Response<UnlockUpgradeArmorResponseData>>);
    SOCKET(BuyBooster, TED_ReturnMessage<Ref<BuyBoosterRequestData>, Response<BuyBoosterResponseData>>);
    SOCKET(EquipBooster, TED_ReturnMessage<Ref<EquipBoosterRequestData>, Response<EquipBoosterResponseData>>);
    SOCKET(GetDailyQuest, TED_ReturnMessage<Response<GetQuestsResponseData>>);
    SOCKET(GetMainQuest, TED_ReturnMessage<int, Response<GetQuestsResponseData>>);  // takes the account level
    SOCKET(ClaimMainQuest, TED_ReturnMessage<Ref<ClaimQuestRequestData>, Response<ClaimQuestResponseData>>);
    SOCKET(ClaimDailyQuest, TED_ReturnMessage<Ref<ClaimQuestRequestData>, Response<ClaimQuestResponseData>>);
    // reward for finishing enough daily quests
    SOCKET(ClaimBigQuest, TED_ReturnMessage<Ref<ClaimQuestRequestData>, Response<ClaimQuestResponseData>>);
    SOCKET(UnlockDailyQuest, TED_ReturnMessage<Ref<UnlockDailyQuestRequestData>, Response<Record>>);
    SOCKET(ChangeDailyQuest,
           TED_ReturnMessage<Ref<ChangeDailyQuestRequestData>, Response<ChangeDailyQuestResponseData>>);
    SOCKET(GetPlayerOffer, TED_ReturnMessage<Response<GetEventsResponseData>>);  // running events and offers
    // nothing connects it
    SOCKET(CreateInviteFriendFirebase,
           TED_ReturnMessage<Ref<UpdateFirebaseInviteRequestData>, Response<UpdateFirebaseInviteResponData>>);
    SOCKET(ClaimInviteCycle,
           TED_ReturnMessage<Ref<ClaimInviteCycleRequestData>, Response<ClaimInviteCycleResponseData>>);
    SOCKET(ClaimSoloCycle,
           TED_ReturnMessage<Ref<ClaimInviteCycleRequestData>, Response<ClaimInviteCycleResponseData>>);
    SOCKET(GetFriend, TED_ReturnMessage<Ref<GetFriendRequestData>, Response<GetFriendResponseData>>);
    SOCKET(AddFriend, TED_ReturnMessage<Ref<AddFriendRequestData>, Response<AddFriendResponseData>>);
    SOCKET(UnFriend, TED_ReturnMessage<Ref<UnFriendRequestData>, Response<UnFriendResponseData>>);
    // players by name
    SOCKET(SearchFriend, TED_ReturnMessage<Ref<SearchFriendRequestData>, Response<SearchFriendResponseData>>);
    // players looked up by account id
    SOCKET(FindAnonymous,
           TED_ReturnMessage<Ref<FindAnonymousRequestData>, Response<FindAnonymousResponseData>>);
    SOCKET(Spin, TED_ReturnMessage<Ref<SpinRequestData>, Response<SpinResponseData>>);
    // jackpot winners
    SOCKET(SpinLeaderBoard,
           TED_ReturnMessage<Ref<SpinLeaderBoardRequestData>, Response<SpinLeadearboardResponseData>>);
    // country of the device into the account
    SOCKET(UpdateRegion, TED_ReturnMessage<Response<UpdateCountryResponseData>>);
    // nicknames for simulated players, answered through the callbacks
    SOCKET(GetBotName,
           TED_CallMessage<Ref<APIGetBotNameRequestData>, Action<void(Ref<APIGetBotNameResponseData>)>,
                           Action<void(std::exception_ptr)>>);
    SOCKET(GetEnergy, TED_ReturnMessage<Response<GetEnergyResponseData>>);
    // energy earned by an advert; takes the advert unit id
    SOCKET(AdRewardFreeEnergy, TED_ReturnMessage<Text, Response<AdRewardFreeEnergyResponseData>>);
    SOCKET(BuyEnergy, TED_ReturnMessage<Ref<BuyEnergyRequestData>, Response<BuyEnergyResponseData>>);
    SOCKET(GetSubscription,
           TED_ReturnMessage<Ref<GetSubscriptionRequestData>, Response<GetSubscriptionResponseData>>);
    SOCKET(GetDailyGift, TED_ReturnMessage<Response<GetDailyGiftResponseData>>);
    SOCKET(ClaimDailyGift, TED_ReturnMessage<Response<ClaimDailyGiftResponseData>>);
    SOCKET(GetChest, TED_ReturnMessage<Response<GetChestResponseData>>);
    SOCKET(OpenChest, TED_ReturnMessage<Ref<OpenChestRequestData>, Response<OpenChestResponseData>>);
    SOCKET(GetTicket, TED_ReturnMessage<Response<GetTicketResponseData>>);
    SOCKET(BuyTicket, TED_ReturnMessage<Ref<BuyTicketRequestData>, Response<BuyTicketResponseData>>);
    SOCKET(EquipTicket, TED_ReturnMessage<Ref<EquipTicketRequestData>, Response<EquipTicketResponseData>>);
    SOCKET(BuyTurret, TED_ReturnMessage<int, bool, Response<BuyTurretResponseData>>);
    SOCKET(EquipTurret, TED_ReturnMessage<int, Response<EquipTurretResponseData>>);
    // an advert raises the upgrade chance
    SOCKET(AdUpgradeRateTurret,
           TED_ReturnMessage<Ref<AdUpgradeRateTurretRequestData>, Response<AdUpgradeRateTurretResponseData>>);
    SOCKET(UpgradeTurret,
           TED_ReturnMessage<Ref<UpgradeTurretRequestData>, Response<UpgradeTurretResponseData>>);
    SOCKET(UpgradeAllTurret,
           TED_ReturnMessage<Ref<UpgradeAllTurretRequestData>, Response<UpgradeAllTurretResponseData>>);
    SOCKET(UnlockUpgradeTurret,
           TED_ReturnMessage<Ref<UnlockUpgradeTurretRequestData>, Response<UnlockUpgradeTurretResponseData>>);
    // an advert raises the upgrade chance
    SOCKET(AdUpgradeRateSupporter, TED_ReturnMessage<Ref<AdUpgradeRateSupporterRequestData>,
                                                     Response<AdUpgradeRateSupporterResponseData>>);
    SOCKET(UpgradeSupporter,
           TED_ReturnMessage<Ref<UpgradeSupporterRequestData>, Response<UpgradeSupporterResponseData>>);
    SOCKET(UpgradeAllSupporter,
           TED_ReturnMessage<Ref<UpgradeAllSupporterRequestData>, Response<UpgradeAllSupporterResponseData>>);
    SOCKET(UpdateRemoveAd, TED_ReturnMessage<Response<Record>>);  // switches the adverts off
    // progress in turret defence
    SOCKET(GetDunecrestProcess, TED_ReturnMessage<Response<GetDunecrestProcessResponseData>>);
    // version record of the server
    SOCKET(GetVersion, TED_ReturnMessage<Ref<GetVersionRequestData>, Response<GetVersionResponseData>>);
    // stores turret-defence progress
    SOCKET(UpdateProcessAccount, TED_ReturnMessage<Ref<UpdateProcessAccountRequestData>, Response<Record>>);
    SOCKET(BuyAvatar, TED_ReturnMessage<int, Response<BuyAvatarResponseData>>);
};

struct SocketI_DataManager : Holder {
    HOLDER(SocketI_DataManager);
    // accounts bound to a device
    SOCKET(GetAccounts, TED_ReturnMessage<Ref<GetAccountRequestData>, Response<GetAccountsResponseData>>);
    SOCKET(SelectAccount,
           TED_ReturnMessage<Ref<SelectAccountRequestData>, Response<SelectAccountResponseData>>);
    SOCKET(GetAccount, TED_ReturnMessage<Response<GetAccountResponseData>>);
    SOCKET(GetInfoCurrency, TED_ReturnMessage<Response<GetInfoCurrencyResponseData>>);
    SOCKET(GetProfile, TED_ReturnMessage<Response<GetProfileResponseData>>);
    SOCKET(GetOtherProfile,
           TED_ReturnMessage<Ref<GetOtherProfileRequestData>, Response<GetOtherProfileResponseData>>);
    SOCKET(UpdateWeaponEquipped, TED_ReturnMessage<Ref<UpdateWeaponEquippedRequestData>, Response<Record>>);
    // nickname, region, avatar id
    SOCKET(UpdateNickNameAndRegion, TED_ReturnMessage<Text, Text, int, Response<Record>>);
    SOCKET(UpdateNickNameAndRegionWithGold,
           TED_ReturnMessage<Ref<UpdateNicknameAndRegionRequestData>, Response<Record>>);
    SOCKET(TutorialReward, TED_ReturnMessage<Response<ClaimRewardsResponseData>>);
    // social id, e-mail, network
    SOCKET(LinkDeviceToSocial,
           TED_ReturnMessage<Text, Text, ConnectSocialType, Response<LinkDeviceToSocialResponseData>>);
    SOCKET(GetMailNews, TED_ReturnMessage<Response<GetMailNewsResponseData>>);
    SOCKET(GetMailRewards, TED_ReturnMessage<Response<GetMailRewardResponseData>>);
    SOCKET(GetMailPurchases, TED_ReturnMessage<Response<GetMailPurchaseResponseData>>);
    SOCKET(ReadMailNews, TED_ReturnMessage<Text, Response<Record>>);
    SOCKET(ReadMailRewards, TED_ReturnMessage<Text, Response<Record>>);
    SOCKET(ReadMailPurchases, TED_ReturnMessage<Text, Response<Record>>);
    SOCKET(ClaimMailRewards, TED_ReturnMessage<Text, Response<ClaimRewardsResponseData>>);
    SOCKET(ClaimMailPurchases, TED_ReturnMessage<Text, Response<ClaimRewardsResponseData>>);
    // map unlocked by an advert; takes the advert unit id
    SOCKET(AdRewardNewMap, TED_ReturnMessage<Text, Response<Record>>);
    // crate earned by an advert; takes the advert unit id
    SOCKET(AdRewardFreeCrate, TED_ReturnMessage<Text, Response<AdRewardFreeCrateResponseData>>);
    // gold earned by an advert; takes the advert unit id
    SOCKET(AdRewardFreeGold, TED_ReturnMessage<Text, Response<ClaimRewardsResponseData>>);
    // advert reward after a battle; takes the advert unit id
    SOCKET(AdRewardEndGame, TED_ReturnMessage<Text, Response<ClaimRewardsResponseData>>);
    SOCKET(WinComboReward, TED_ReturnMessage<Response<ClaimRewardsResponseData>>);  // never called
    SOCKET(CheckLevelUp, TED_ReturnMessage<Response<IntResponseData>>);
    SOCKET(LevelUpReward, TED_ReturnMessage<Response<LevelUpRewardResponseData>>);
    SOCKET(GetLeaderboardWorld, TED_ReturnMessage<int, Response<GetLeaderboardResponseData>>);
    SOCKET(GetLeaderboardCountry, TED_ReturnMessage<int, Text, Response<GetLeaderboardResponseData>>);
    // rows for these account ids
    SOCKET(GetLeaderboardFriend, TED_ReturnMessage<List<Text>, Response<GetLeaderboardResponseData>>);
    SOCKET(GetTopDCLeaderBoard,
           TED_ReturnMessage<Response<GetTopDCLeaderboardResponseData>>);  // never called
    SOCKET(GetListRegion, TED_ReturnMessage<List<Text>>);                  // nothing connects it
    SOCKET(GetListServer, TED_ReturnMessage<Map<Text, Text>>);             // nothing connects it
    // gold for cash, by shop entry id
    SOCKET(UpdateCash, TED_ReturnMessage<int, Response<ShopCashResponseData>>);
    SOCKET(BuyAmmo, TED_ReturnMessage<Ref<BuyAmmoRequestData>, Response<BuyAmmoResponseData>>);
    SOCKET(BuyWeapon, TED_ReturnMessage<Ref<BuyWeaponRequestData>, Response<BuyWeaponResponseData>>);
    SOCKET(EquipWeapon, TED_ReturnMessage<int, Response<EquipWeaponResponseData>>);
    SOCKET(EquipScope, TED_ReturnMessage<int, int, Response<EquipScopeResponseData>>);
    // an advert raises the upgrade chance
    SOCKET(AdUpgradeRateWeapon,
           TED_ReturnMessage<Ref<AdUpgradeRateWeaponRequestData>, Response<AdUpgradeRateWeaponResponseData>>);
    SOCKET(UpgradeWeapon,
           TED_ReturnMessage<Ref<UpgradeWeaponRequestData>, Response<UpgradeWeaponResponseData>>);
    SOCKET(UnlockUpgradeWeapon,
           TED_ReturnMessage<Ref<UnlockUpgradeWeaponRequestData>, Response<UnlockUpgradeWeaponResponseData>>);
    SOCKET(BuyArmor, TED_ReturnMessage<int, bool, Response<BuyArmorResponseData>>);
    SOCKET(EquipArmor, TED_ReturnMessage<int, Response<EquipArmorResponseData>>);
    // an advert raises the upgrade chance
    SOCKET(AdUpgradeRateArmor,
           TED_ReturnMessage<Ref<AdUpgradeRateArmorRequestData>, Response<AdUpgradeRateArmorResponseData>>);
    SOCKET(UpgradeArmor, TED_ReturnMessage<Ref<UpgradeArmorRequestData>, Response<UpgradeArmorResponseData>>);
    SOCKET(UpgradeAllArmor,
           TED_ReturnMessage<Ref<UpgradeAllArmorRequestData>, Response<UpgradeAllArmorResponseData>>);
    SOCKET(UnlockUpgradeArmor,
           TED_ReturnMessage<Ref<UnlockUpgradeArmorRequestData>, Response<UnlockUpgradeArmorResponseData>>);
    SOCKET(BuyBooster, TED_ReturnMessage<Ref<BuyBoosterRequestData>, Response<BuyBoosterResponseData>>);
    SOCKET(EquipBooster, TED_ReturnMessage<Ref<EquipBoosterRequestData>, Response<EquipBoosterResponseData>>);
    SOCKET(GetDailyQuest, TED_ReturnMessage<Response<GetQuestsResponseData>>);
    SOCKET(GetMainQuest, TED_ReturnMessage<int, Response<GetQuestsResponseData>>);  // takes the account level
    SOCKET(ClaimMainQuest, TED_ReturnMessage<Ref<ClaimQuestRequestData>, Response<ClaimQuestResponseData>>);
    SOCKET(ClaimDailyQuest, TED_ReturnMessage<Ref<ClaimQuestRequestData>, Response<ClaimQuestResponseData>>);
    // reward for finishing enough daily quests
    SOCKET(ClaimBigQuest, TED_ReturnMessage<Ref<ClaimQuestRequestData>, Response<ClaimQuestResponseData>>);
    SOCKET(UnlockDailyQuest, TED_ReturnMessage<Ref<UnlockDailyQuestRequestData>, Response<Record>>);
    SOCKET(ChangeDailyQuest,
           TED_ReturnMessage<Ref<ChangeDailyQuestRequestData>, Response<ChangeDailyQuestResponseData>>);
    SOCKET(GetPlayerOffer, TED_ReturnMessage<Response<GetEventsResponseData>>);  // running events and offers
    SOCKET(ClaimInviteCycle,
           TED_ReturnMessage<Ref<ClaimInviteCycleRequestData>, Response<ClaimInviteCycleResponseData>>);
    SOCKET(ClaimSoloCycle,
           TED_ReturnMessage<Ref<ClaimInviteCycleRequestData>, Response<ClaimInviteCycleResponseData>>);
    SOCKET(GetFriend, TED_ReturnMessage<Ref<GetFriendRequestData>, Response<GetFriendResponseData>>);
    SOCKET(AddFriend, TED_ReturnMessage<Ref<AddFriendRequestData>, Response<AddFriendResponseData>>);
    SOCKET(UnFriend, TED_ReturnMessage<Ref<UnFriendRequestData>, Response<UnFriendResponseData>>);
    // players by name
    SOCKET(SearchFriend, TED_ReturnMessage<Ref<SearchFriendRequestData>, Response<SearchFriendResponseData>>);
    // players looked up by account id
    SOCKET(FindAnonymous,
           TED_ReturnMessage<Ref<FindAnonymousRequestData>, Response<FindAnonymousResponseData>>);
    SOCKET(Spin, TED_ReturnMessage<Ref<SpinRequestData>, Response<SpinResponseData>>);
    // jackpot winners
    SOCKET(SpinLeaderBoard,
           TED_ReturnMessage<Ref<SpinLeaderBoardRequestData>, Response<SpinLeadearboardResponseData>>);
    // country of the device into the account
    SOCKET(UpdateRegion, TED_ReturnMessage<Response<UpdateCountryResponseData>>);
    SOCKET(GetEnergy, TED_ReturnMessage<Response<GetEnergyResponseData>>);
    // energy earned by an advert; takes the advert unit id
    SOCKET(AdRewardFreeEnergy, TED_ReturnMessage<Text, Response<AdRewardFreeEnergyResponseData>>);
    SOCKET(BuyEnergy, TED_ReturnMessage<Ref<BuyEnergyRequestData>, Response<BuyEnergyResponseData>>);
    SOCKET(GetSubscription,
           TED_ReturnMessage<Ref<GetSubscriptionRequestData>, Response<GetSubscriptionResponseData>>);
    SOCKET(GetDailyGift, TED_ReturnMessage<Response<GetDailyGiftResponseData>>);
    SOCKET(ClaimDailyGift, TED_ReturnMessage<Response<ClaimDailyGiftResponseData>>);
    SOCKET(GetChest, TED_ReturnMessage<Response<GetChestResponseData>>);
    SOCKET(OpenChest, TED_ReturnMessage<Ref<OpenChestRequestData>, Response<OpenChestResponseData>>);
    SOCKET(GetTicket, TED_ReturnMessage<Response<GetTicketResponseData>>);
    SOCKET(BuyTicket, TED_ReturnMessage<Ref<BuyTicketRequestData>, Response<BuyTicketResponseData>>);
    SOCKET(EquipTicket, TED_ReturnMessage<Ref<EquipTicketRequestData>, Response<EquipTicketResponseData>>);
    SOCKET(BuyTurret, TED_ReturnMessage<int, bool, Response<BuyTurretResponseData>>);
    SOCKET(EquipTurret, TED_ReturnMessage<int, Response<EquipTurretResponseData>>);
    // an advert raises the upgrade chance
    SOCKET(AdUpgradeRateTurret,
           TED_ReturnMessage<Ref<AdUpgradeRateTurretRequestData>, Response<AdUpgradeRateTurretResponseData>>);
    SOCKET(UpgradeTurret,
           TED_ReturnMessage<Ref<UpgradeTurretRequestData>, Response<UpgradeTurretResponseData>>);
    SOCKET(UpgradeAllTurret,
           TED_ReturnMessage<Ref<UpgradeAllTurretRequestData>, Response<UpgradeAllTurretResponseData>>);
    SOCKET(UnlockUpgradeTurret,
           TED_ReturnMessage<Ref<UnlockUpgradeTurretRequestData>, Response<UnlockUpgradeTurretResponseData>>);
    // an advert raises the upgrade chance
    SOCKET(AdUpgradeRateSupporter, TED_ReturnMessage<Ref<AdUpgradeRateSupporterRequestData>,
                                                     Response<AdUpgradeRateSupporterResponseData>>);
    SOCKET(UpgradeSupporter,
           TED_ReturnMessage<Ref<UpgradeSupporterRequestData>, Response<UpgradeSupporterResponseData>>);
    SOCKET(UpgradeAllSupporter,
           TED_ReturnMessage<Ref<UpgradeAllSupporterRequestData>, Response<UpgradeAllSupporterResponseData>>);
    SOCKET(UpdateRemoveAd, TED_ReturnMessage<Response<Record>>);  // switches the adverts off
    // progress in turret defence
    SOCKET(GetDunecrestProcess, TED_ReturnMessage<Response<GetDunecrestProcessResponseData>>);
    // version record of the server
    SOCKET(GetVersion, TED_ReturnMessage<Ref<GetVersionRequestData>, Response<GetVersionResponseData>>);
    // stores turret-defence progress
    SOCKET(UpdateProcessAccount, TED_ReturnMessage<Ref<UpdateProcessAccountRequestData>, Response<Record>>);
    SOCKET(BuyAvatar, TED_ReturnMessage<int, Response<BuyAvatarResponseData>>);
};

struct SocketO_DataManager : Holder {
    HOLDER(SocketO_DataManager);
    // accounts bound to a device
    SOCKET(GetAccounts, TED_ReturnMessage<Ref<GetAccountRequestData>, Response<GetAccountsResponseData>>);
    SOCKET(SelectAccount,
           TED_ReturnMessage<Ref<SelectAccountRequestData>, Response<SelectAccountResponseData>>);
    SOCKET(GetAccount, TED_ReturnMessage<Response<GetAccountResponseData>>);
    SOCKET(GetInfoCurrency, TED_ReturnMessage<Response<GetInfoCurrencyResponseData>>);
    SOCKET(GetProfile, TED_ReturnMessage<Response<GetProfileResponseData>>);
    SOCKET(GetOtherProfile,
           TED_ReturnMessage<Ref<GetOtherProfileRequestData>, Response<GetOtherProfileResponseData>>);
    SOCKET(UpdateWeaponEquipped, TED_ReturnMessage<Ref<UpdateWeaponEquippedRequestData>, Response<Record>>);
    SOCKET(OnCurrencyChanged, TED_VoidMessage<int64_t, int64_t>);  // gold, then cash
    SOCKET(OnExpChanged, TED_VoidMessage<int>);
    SOCKET(OnWeaponEquippedChanged, TED_VoidMessage<int>);  // weapon id
    SOCKET(OnWeaponChanged, TED_VoidMessage<List<Ref<WeaponInfo>>>);
    SOCKET(OnArmorChanged, TED_VoidMessage<List<Ref<ArmorInfo>>>);
    SOCKET(OnBoosterChanged, TED_VoidMessage<List<Ref<BoosterInfo>>>);
    SOCKET(OnTicketChanged, TED_VoidMessage<List<Ref<TicketInfo>>>);
    SOCKET(OnTurretChanged, TED_VoidMessage<List<Ref<TurretInfo>>>);
    SOCKET(OnSupporterChanged, TED_VoidMessage<List<Ref<SupporterInfo>>>);
    SOCKET(UpdateFBID, TED_CallMessage<Text>);  // social id into the cached account; nothing calls it
    // granted items go into the cached account
    SOCKET(AddItemProcess, TED_CallMessage<List<Ref<RewardItem>>>);
    // nickname, region, avatar id
    SOCKET(UpdateNickNameAndRegion, TED_ReturnMessage<Text, Text, int, Response<Record>>);
    SOCKET(UpdateNickNameAndRegionWithGold,
           TED_ReturnMessage<Ref<UpdateNicknameAndRegionRequestData>, Response<Record>>);
    SOCKET(OnAccountDataChange, TED_VoidMessage<Response<GetAccountResponseData>>);
    SOCKET(OnAccountsDataChange, TED_VoidMessage<Response<GetAccountsResponseData>>);
    SOCKET(OnAccountLevelChange, TED_VoidMessage<>);
    SOCKET(OnInviteClaimedChange, TED_VoidMessage<>);
    SOCKET(OnSoloClaimedChange, TED_VoidMessage<>);  // nothing listens
    // forgets account, mail, energy, gift, chests, tickets, defence progress
    SOCKET(ClearAccountData, TED_CallMessage<>);
    // friend list, the player concerned, a flag
    SOCKET(OnFriendChange,
           TED_VoidMessage<List<Ref<PlayerInfoLeaderboard>>, Ref<PlayerInfoLeaderboard>, bool>);
    // search result, the player concerned
    SOCKET(OnSearchFriendChange,
           TED_VoidMessage<List<Ref<PlayerInfoLeaderboard>>, Ref<PlayerInfoLeaderboard>>);
    SOCKET(TutorialReward, TED_ReturnMessage<Response<ClaimRewardsResponseData>>);
    SOCKET(OnJackpotLeaderboardChanged, TED_VoidMessage<List<Ref<MLeaderboardAttribute>>>);
    // social id, e-mail, network
    SOCKET(LinkDeviceToSocial,
           TED_ReturnMessage<Text, Text, ConnectSocialType, Response<LinkDeviceToSocialResponseData>>);
    SOCKET(LinkSocialSuccess, TED_CallMessage<ConnectSocialType, Text>);  // network and social id just linked
    SOCKET(GetMailNews, TED_ReturnMessage<Response<GetMailNewsResponseData>>);
    SOCKET(GetMailRewards, TED_ReturnMessage<Response<GetMailRewardResponseData>>);
    SOCKET(GetMailPurchases, TED_ReturnMessage<Response<GetMailPurchaseResponseData>>);
    SOCKET(ReadMailNews, TED_ReturnMessage<Text, Response<Record>>);
    SOCKET(ReadMailRewards, TED_ReturnMessage<Text, Response<Record>>);
    SOCKET(ReadMailPurchases, TED_ReturnMessage<Text, Response<Record>>);
    SOCKET(ClaimMailRewards, TED_ReturnMessage<Text, Response<ClaimRewardsResponseData>>);
    SOCKET(ClaimMailPurchases, TED_ReturnMessage<Text, Response<ClaimRewardsResponseData>>);
    SOCKET(OnMailNewsResponseDataChange, TED_VoidMessage<Response<GetMailNewsResponseData>>);
    SOCKET(OnMailRewardsResponseDataChange, TED_VoidMessage<Response<GetMailRewardResponseData>>);
    SOCKET(OnMailPurchasesResponseDataChange, TED_VoidMessage<Response<GetMailPurchaseResponseData>>);
    // map unlocked by an advert; takes the advert unit id
    SOCKET(AdRewardNewMap, TED_ReturnMessage<Text, Response<Record>>);
    // crate earned by an advert; takes the advert unit id
    SOCKET(AdRewardFreeCrate, TED_ReturnMessage<Text, Response<AdRewardFreeCrateResponseData>>);
    // gold earned by an advert; takes the advert unit id
    SOCKET(AdRewardFreeGold, TED_ReturnMessage<Text, Response<ClaimRewardsResponseData>>);
    // advert reward after a battle; takes the advert unit id
    SOCKET(AdRewardEndGame, TED_ReturnMessage<Text, Response<ClaimRewardsResponseData>>);
    SOCKET(WinComboReward,
           TED_ReturnMessage<Response<ClaimRewardsResponseData>>);  // not served: answers none
    SOCKET(CheckLevelUp, TED_ReturnMessage<Response<IntResponseData>>);
    SOCKET(LevelUpReward, TED_ReturnMessage<Response<LevelUpRewardResponseData>>);
    SOCKET(GetLeaderboardWorld, TED_ReturnMessage<int, Response<GetLeaderboardResponseData>>);
    SOCKET(GetLeaderboardCountry, TED_ReturnMessage<int, Text, Response<GetLeaderboardResponseData>>);
    // rows for these account ids
    SOCKET(GetLeaderboardFriend, TED_ReturnMessage<List<Text>, Response<GetLeaderboardResponseData>>);
    // turret-defence top ranks; always answers none
    SOCKET(GetTopDCLeaderBoard, TED_ReturnMessage<Response<GetTopDCLeaderboardResponseData>>);
    // a known player by account id
    SOCKET(GetPlayerInfo, TED_ReturnMessage<Text, Ref<PlayerInfoLeaderboard>>);
    SOCKET(BuyProduct, TED_VoidMessage<int>);                                  // nothing connects it
    SOCKET(AccountInfo, TED_ReturnMessage<Response<GetAccountResponseData>>);  // nothing connects it
    // gold for cash, by shop entry id
    SOCKET(UpdateCash, TED_ReturnMessage<int, Response<ShopCashResponseData>>);
    SOCKET(BuyAmmo, TED_ReturnMessage<Ref<BuyAmmoRequestData>, Response<BuyAmmoResponseData>>);
    SOCKET(BuyWeapon, TED_ReturnMessage<Ref<BuyWeaponRequestData>, Response<BuyWeaponResponseData>>);
    SOCKET(EquipWeapon, TED_ReturnMessage<int, Response<EquipWeaponResponseData>>);
    SOCKET(EquipScope, TED_ReturnMessage<int, int, Response<EquipScopeResponseData>>);
    // an advert raises the upgrade chance
    SOCKET(AdUpgradeRateWeapon,
           TED_ReturnMessage<Ref<AdUpgradeRateWeaponRequestData>, Response<AdUpgradeRateWeaponResponseData>>);
    SOCKET(UpgradeWeapon,
           TED_ReturnMessage<Ref<UpgradeWeaponRequestData>, Response<UpgradeWeaponResponseData>>);
    SOCKET(UnlockUpgradeWeapon,
           TED_ReturnMessage<Ref<UnlockUpgradeWeaponRequestData>, Response<UnlockUpgradeWeaponResponseData>>);
    SOCKET(BuyArmor, TED_ReturnMessage<int, bool, Response<BuyArmorResponseData>>);
    SOCKET(EquipArmor, TED_ReturnMessage<int, Response<EquipArmorResponseData>>);
    // an advert raises the upgrade chance
    SOCKET(AdUpgradeRateArmor,
           TED_ReturnMessage<Ref<AdUpgradeRateArmorRequestData>, Response<AdUpgradeRateArmorResponseData>>);
    SOCKET(UpgradeArmor, TED_ReturnMessage<Ref<UpgradeArmorRequestData>, Response<UpgradeArmorResponseData>>);
    SOCKET(UpgradeAllArmor,
           TED_ReturnMessage<Ref<UpgradeAllArmorRequestData>, Response<UpgradeAllArmorResponseData>>);
    SOCKET(UnlockUpgradeArmor,
           TED_ReturnMessage<Ref<UnlockUpgradeArmorRequestData>, Response<UnlockUpgradeArmorResponseData>>);
    SOCKET(BuyBooster, TED_ReturnMessage<Ref<BuyBoosterRequestData>, Response<BuyBoosterResponseData>>);
    SOCKET(EquipBooster, TED_ReturnMessage<Ref<EquipBoosterRequestData>, Response<EquipBoosterResponseData>>);
    SOCKET(ReShowWeapon, TED_VoidMessage<>);  // weapon or turret bought: redraw the list
    SOCKET(GetDailyQuest, TED_ReturnMessage<Response<GetQuestsResponseData>>);
    SOCKET(GetMainQuest, TED_ReturnMessage<Response<GetQuestsResponseData>>);
    SOCKET(ClaimMainQuest, TED_ReturnMessage<Ref<ClaimQuestRequestData>, Response<ClaimQuestResponseData>>);
    SOCKET(ClaimDailyQuest, TED_ReturnMessage<Ref<ClaimQuestRequestData>, Response<ClaimQuestResponseData>>);
    // reward for finishing enough daily quests
    SOCKET(ClaimBigQuest, TED_ReturnMessage<Ref<ClaimQuestRequestData>, Response<ClaimQuestResponseData>>);
    SOCKET(ChangeDailyQuest,
           TED_ReturnMessage<Ref<ChangeDailyQuestRequestData>, Response<ChangeDailyQuestResponseData>>);
    SOCKET(UnlockDailyQuest, TED_ReturnMessage<Ref<UnlockDailyQuestRequestData>, Response<Record>>);
    SOCKET(OnMainQuestChange, TED_VoidMessage<Response<GetQuestsResponseData>>);
    SOCKET(OnDailyQuestChange, TED_VoidMessage<Response<GetQuestsResponseData>>);
    SOCKET(OnBigQuestChange, TED_VoidMessage<>);
    SOCKET(GetPlayerOffer, TED_ReturnMessage<Response<GetEventsResponseData>>);  // running events and offers
    SOCKET(GetGoldEvents, TED_ReturnMessage<List<Ref<EventData>>>);
    SOCKET(GetWeaponEvents, TED_ReturnMessage<List<Ref<EventData>>>);
    SOCKET(GetSpecialEvents, TED_ReturnMessage<List<Ref<EventData>>>);
    SOCKET(GetTryWeaponEvents, TED_ReturnMessage<List<Ref<EventData>>>);  // weapons on trial
    SOCKET(OnGoldEventDataChange, TED_VoidMessage<List<Ref<EventData>>>);
    SOCKET(OnWeaponEventDataChange, TED_VoidMessage<List<Ref<EventData>>>);
    SOCKET(OnSpecialEventDataChange, TED_VoidMessage<List<Ref<EventData>>>);
    SOCKET(ClaimInviteCycle,
           TED_ReturnMessage<Ref<ClaimInviteCycleRequestData>, Response<ClaimInviteCycleResponseData>>);
    SOCKET(ClaimSoloCycle,
           TED_ReturnMessage<Ref<ClaimInviteCycleRequestData>, Response<ClaimInviteCycleResponseData>>);
    SOCKET(GetFriend, TED_ReturnMessage<Ref<GetFriendRequestData>, Response<GetFriendResponseData>>);
    SOCKET(AddFriend, TED_ReturnMessage<Ref<AddFriendRequestData>, Response<AddFriendResponseData>>);
    SOCKET(UnFriend, TED_ReturnMessage<Ref<UnFriendRequestData>, Response<UnFriendResponseData>>);
    // number: 0 asks the server, 1 friends, 2 requests
    SOCKET(SearchFriend,
           TED_ReturnMessage<Ref<SearchFriendRequestData>, int, Response<SearchFriendResponseData>>);
    // players looked up by account id
    SOCKET(FindAnonymous, TED_ReturnMessage<Ref<FindAnonymousRequestData>, List<Ref<PlayerInfoLeaderboard>>>);
    SOCKET(Spin, TED_ReturnMessage<Ref<SpinRequestData>, Response<SpinResponseData>>);
    SOCKET(SpinLeaderBoard, TED_ReturnMessage<Response<SpinLeadearboardResponseData>>);  // jackpot winners
    // country of the device into the account
    SOCKET(UpdateRegion, TED_ReturnMessage<Response<UpdateCountryResponseData>>);
    SOCKET(GetEnergy, TED_ReturnMessage<bool, Response<GetEnergyResponseData>>);  // true forces a new fetch
    // energy earned by an advert; takes the advert unit id
    SOCKET(AdRewardFreeEnergy, TED_ReturnMessage<Text, Response<AdRewardFreeEnergyResponseData>>);
    SOCKET(BuyEnergy, TED_ReturnMessage<Ref<BuyEnergyRequestData>, Response<BuyEnergyResponseData>>);
    SOCKET(OnEnergyChanged, TED_VoidMessage<Ref<GetEnergyResponseData>>);
    SOCKET(GetSubscription,
           TED_ReturnMessage<Ref<GetSubscriptionRequestData>, Response<GetSubscriptionResponseData>>);
    SOCKET(GetDailyGift, TED_ReturnMessage<Response<GetDailyGiftResponseData>>);
    SOCKET(ClaimDailyGift, TED_ReturnMessage<Response<ClaimDailyGiftResponseData>>);
    SOCKET(OnDailyGiftChanged, TED_VoidMessage<Ref<GetDailyGiftResponseData>>);
    SOCKET(GetChest, TED_ReturnMessage<Response<GetChestResponseData>>);
    SOCKET(OpenChest, TED_ReturnMessage<Ref<OpenChestRequestData>, Response<OpenChestResponseData>>);
    SOCKET(GetTicket, TED_ReturnMessage<Response<GetTicketResponseData>>);
    SOCKET(BuyTicket, TED_ReturnMessage<Ref<BuyTicketRequestData>, Response<BuyTicketResponseData>>);
    SOCKET(EquipTicket, TED_ReturnMessage<Ref<EquipTicketRequestData>, Response<EquipTicketResponseData>>);
    SOCKET(BuyTurret, TED_ReturnMessage<int, bool, Response<BuyTurretResponseData>>);
    SOCKET(EquipTurret, TED_ReturnMessage<int, Response<EquipTurretResponseData>>);
    // an advert raises the upgrade chance
    SOCKET(AdUpgradeRateTurret,
           TED_ReturnMessage<Ref<AdUpgradeRateTurretRequestData>, Response<AdUpgradeRateTurretResponseData>>);
    SOCKET(UpgradeTurret,
           TED_ReturnMessage<Ref<UpgradeTurretRequestData>, Response<UpgradeTurretResponseData>>);
    SOCKET(UpgradeAllTurret,
           TED_ReturnMessage<Ref<UpgradeAllTurretRequestData>, Response<UpgradeAllTurretResponseData>>);
    SOCKET(UnlockUpgradeTurret,
           TED_ReturnMessage<Ref<UnlockUpgradeTurretRequestData>, Response<UnlockUpgradeTurretResponseData>>);
    // an advert raises the upgrade chance
    SOCKET(AdUpgradeRateSupporter, TED_ReturnMessage<Ref<AdUpgradeRateSupporterRequestData>,
                                                     Response<AdUpgradeRateSupporterResponseData>>);
    SOCKET(UpgradeSupporter,
           TED_ReturnMessage<Ref<UpgradeSupporterRequestData>, Response<UpgradeSupporterResponseData>>);
    SOCKET(UpgradeAllSupporter,
           TED_ReturnMessage<Ref<UpgradeAllSupporterRequestData>, Response<UpgradeAllSupporterResponseData>>);
    SOCKET(UpdateRemoveAd, TED_ReturnMessage<Response<Record>>);  // switches the adverts off
    // progress in turret defence
    SOCKET(GetDunecrestProcess, TED_ReturnMessage<Response<GetDunecrestProcessResponseData>>);
    // version record of the server
    SOCKET(GetVersion, TED_ReturnMessage<Ref<GetVersionRequestData>, Response<GetVersionResponseData>>);
    // stores turret-defence progress
    SOCKET(UpdateProcessAccount, TED_ReturnMessage<Ref<UpdateProcessAccountRequestData>, Response<Record>>);
    SOCKET(BuyAvatar, TED_ReturnMessage<int, Response<BuyAvatarResponseData>>);
    // product id; lets the store finish a delivered purchase
    SOCKET(ConfirmPendingPurchase, TED_VoidMessage<Text>);
};

}
