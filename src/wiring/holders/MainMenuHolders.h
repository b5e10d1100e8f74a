#pragma once
#include "wiring/holders/LayerHolders.h"

// The messages of the main menu and its panels.
namespace game {

struct SocketI_LMainMenu : Holder {
    HOLDER(SocketI_LMainMenu);
    // names and versions of downloaded files
    SOCKET(GetFileInfos, TED_ReturnMessage<List<Ref<MetaFileInfo>>>);
    SOCKET(GetAccount, TED_ReturnMessage<Response<GetAccountResponseData>>);
    SOCKET(GetMainQuest, TED_ReturnMessage<Response<GetQuestsResponseData>>);
    SOCKET(GetDailyQuest, TED_ReturnMessage<Response<GetQuestsResponseData>>);
    SOCKET(GetMailNews, TED_ReturnMessage<Response<GetMailNewsResponseData>>);
    SOCKET(GetMailRewards, TED_ReturnMessage<Response<GetMailRewardResponseData>>);
    SOCKET(GetMailPurchases, TED_ReturnMessage<Response<GetMailPurchaseResponseData>>);
    // crate earned by an advert; takes the advert unit id
    SOCKET(AdRewardFreeCrate, TED_ReturnMessage<Text, Response<AdRewardFreeCrateResponseData>>);
    // gold earned by an advert; takes the advert unit id
    SOCKET(AdRewardFreeGold, TED_ReturnMessage<Text, Response<ClaimRewardsResponseData>>);
    SOCKET(GetLeaderboardWorld, TED_ReturnMessage<int, Response<GetLeaderboardResponseData>>);
    // lowest open layer of exactly this class, or none
    SOCKET(GetLayer, TED_ReturnMessage<const ComponentClass*, Ref<E_TMK_UI_Layer>>);
    // top of the layer stack, or none
    SOCKET(GetCurrentLayer, TED_ReturnMessage<Ref<E_TMK_UI_Layer>>);
    // second from the top of the stack, or none
    SOCKET(GetPreLayer, TED_ReturnMessage<Ref<E_TMK_UI_Layer>>);
    // nicknames for simulated players, answered through the callbacks
    SOCKET(GetBotName,
           TED_CallMessage<Ref<APIGetBotNameRequestData>, Action<void(Ref<APIGetBotNameResponseData>)>,
                           Action<void(std::exception_ptr)>>);
    SOCKET(GetPlayerOffer, TED_ReturnMessage<Response<GetEventsResponseData>>);  // running events and offers
    SOCKET(GetSpecialEvents, TED_ReturnMessage<List<Ref<EventData>>>);
    SOCKET(GetGoldEvents, TED_ReturnMessage<List<Ref<EventData>>>);
    SOCKET(GetWeaponEvents, TED_ReturnMessage<List<Ref<EventData>>>);
    SOCKET(GetTryWeaponEvents, TED_ReturnMessage<List<Ref<EventData>>>);  // weapons on trial
    SOCKET(GetProfile, TED_ReturnMessage<Response<GetProfileResponseData>>);
    SOCKET(GetInfoCurrency, TED_ReturnMessage<Response<GetInfoCurrencyResponseData>>);
    SOCKET(GetFriend, TED_ReturnMessage<Ref<GetFriendRequestData>, Response<GetFriendResponseData>>);
    SOCKET(GetProductByProductID, TED_ReturnMessage<Text, Ref<Product>>);
    SOCKET(GetInitIAP, TED_ReturnMessage<bool>);  // has the store start been tried
    SOCKET(GetDailyGift, TED_ReturnMessage<Response<GetDailyGiftResponseData>>);
    // progress in turret defence
    SOCKET(GetDunecrestProcess, TED_ReturnMessage<Response<GetDunecrestProcessResponseData>>);
    SOCKET(GetChest, TED_ReturnMessage<Response<GetChestResponseData>>);
    SOCKET(OpenChest, TED_ReturnMessage<Ref<OpenChestRequestData>, Response<OpenChestResponseData>>);
    SOCKET(GetTicket, TED_ReturnMessage<Response<GetTicketResponseData>>);
    SOCKET(SpinLeaderBoard, TED_ReturnMessage<Response<SpinLeadearboardResponseData>>);  // jackpot winners
};

struct SocketO_LMainMenu : SocketO_Layer {
    HOLDER(SocketO_LMainMenu, SocketO_Layer);
    // an open layer was brought back to the front
    SOCKET(LayerReCreate, TED_CallMessage<Ref<E_TMK_UI_Layer>>);
    SOCKET(LayerCreate, TED_CallMessage<Ref<E_TMK_UI_Layer>>);   // a layer was opened
    SOCKET(LayerDestroy, TED_CallMessage<Ref<E_TMK_UI_Layer>>);  // a layer was closed
    SOCKET(ShowProfile, TED_VoidMessage<>);
    SOCKET(ShowQuest, TED_VoidMessage<>);
    SOCKET(ShowMail, TED_VoidMessage<int>);  // mail tab
    SOCKET(ShowLeaderboard, TED_VoidMessage<>);
    SOCKET(ShowFriend, TED_VoidMessage<>);
    SOCKET(ShowChat, TED_VoidMessage<Text, int>);  // account id and channel number
    SOCKET(ShowInviteReward, TED_VoidMessage<>);
    SOCKET(ShowSlotMachine, TED_VoidMessage<>);
    SOCKET(ShowSetting, TED_VoidMessage<>);
    SOCKET(ShowArsenal, TED_VoidMessage<int>);                     // item id; opens the arsenal on tab Sniper
    SOCKET(ShowArsenalWithTab, TED_VoidMessage<int, ArsenalTab>);  // item id and tab
    SOCKET(ShowSelectMode, TED_VoidMessage<>);                     // play-mode screen (E_LBattle)
    // loading-map screen, which starts the battle
    SOCKET(ShowMatchMaking, TED_VoidMessage<>);
    SOCKET(ShowCrate, TED_VoidMessage<>);
    SOCKET(ShowWinComboReward, TED_VoidMessage<>);
    SOCKET(ShowCashShop, TED_VoidMessage<ShopTab::Tabs, int>);  // shop tab and item id
    SOCKET(ShowPromotionPackage, TED_VoidMessage<Ref<IAPProduct>>);
    SOCKET(OnMailNewsResponseDataChange, TED_CallMessage<Response<GetMailNewsResponseData>>);
    SOCKET(OnMailRewardsResponseDataChange, TED_CallMessage<Response<GetMailRewardResponseData>>);
    SOCKET(OnMailPurchasesResponseDataChange, TED_CallMessage<Response<GetMailPurchaseResponseData>>);
    SOCKET(ShowPopupChest, TED_VoidMessage<List<Ref<RewardItem>>, Text, ChestType>);
    SOCKET(ShowPopupReward, TED_VoidMessage<List<Ref<RewardItem>>>);
    SOCKET(OnMainQuestChange, TED_CallMessage<Response<GetQuestsResponseData>>);
    SOCKET(OnDailyQuestChange, TED_CallMessage<Response<GetQuestsResponseData>>);
    SOCKET(OnBigQuestChange, TED_CallMessage<>);
    SOCKET(OnGoldEventDataChange, TED_CallMessage<List<Ref<EventData>>>);
    SOCKET(OnWeaponEventDataChange, TED_CallMessage<List<Ref<EventData>>>);
    SOCKET(OnSpecialEventDataChange, TED_CallMessage<List<Ref<EventData>>>);
    SOCKET(OnInviteClaimedChange, TED_CallMessage<>);
    // friend list, the player concerned, a flag
    SOCKET(OnFriendChange,
           TED_CallMessage<List<Ref<PlayerInfoLeaderboard>>, Ref<PlayerInfoLeaderboard>, bool>);
    SOCKET(ShowPopupOk, TED_VoidMessage<Text>);
    // OK popup with text, OK action and cancel action
    SOCKET(ShowPopupAction, TED_CallMessage<Text, Action<void()>, Action<void()>>);
    SOCKET(ShowCharacterModel, TED_VoidMessage<>);  // account has arrived: draw the models
    SOCKET(ShowPopupNewFeed, TED_VoidMessage<>);
    SOCKET(ShowPopupOffer, TED_VoidMessage<>);
    SOCKET(BuyProduct, TED_VoidMessage<int>);  // store purchase by configuration id
    SOCKET(ShowLobby, TED_VoidMessage<>);
    SOCKET(ShowPopupConfirmWithContentAction, TED_VoidMessage<Text, Action<void()>, Action<void()>>);
    // action to run after the advert
    SOCKET(ShowPopupWatchAds, TED_VoidMessage<Action<void()>>);
    SOCKET(ShowPVE, TED_VoidMessage<>);
    SOCKET(ShowBackpack, TED_VoidMessage<>);
    SOCKET(InitIAPProduct, TED_VoidMessage<>);  // starts the store with the configured products
    SOCKET(ShowDailyGift, TED_VoidMessage<>);
    SOCKET(ShowDailyQuest, TED_VoidMessage<>);
    SOCKET(GetProfileAndEvent, TED_CallMessage<>);  // fetches profile and events anew
    SOCKET(OnTicketChange, TED_CallMessage<List<Ref<TicketInfo>>>);
    SOCKET(LinkGoogle, TED_VoidMessage<bool>);      // flag: link without asking
    SOCKET(LinkGameCenter, TED_VoidMessage<bool>);  // flag: link without asking
    SOCKET(ShowPopupConfirm, TED_VoidMessage<PopupConfirmEnum>);
    SOCKET(ReleaseRenderTexture, TED_CallMessage<>);  // frees the chest preview picture
    SOCKET(ShowAllChat, TED_VoidMessage<bool>);       // menu is in view again: chat shows all players
    // account id and channel for the chat panel
    SOCKET(InitValueRequire, TED_ValueMessage<Text, int, std::pair<Text, int>>);
    SOCKET(OnDailyGiftChanged, TED_CallMessage<Ref<GetDailyGiftResponseData>>);
    SOCKET(HideFeature, TED_CallMessage<int>);  // tutorial step done, by number
    SOCKET(TutEvent, TED_CallMessage<int>);     // number of the tutorial step reached
};

// Of C_TeamHelper.
struct SocketI_LTeamHelper : Holder {
    HOLDER(SocketI_LTeamHelper);
    SOCKET(GetEnergy, TED_ReturnMessage<bool, Response<GetEnergyResponseData>>);  // true forces a new fetch
    SOCKET(GetAccount, TED_ReturnMessage<Response<GetAccountResponseData>>);
    // players looked up by account id
    SOCKET(FindAnonymous, TED_ReturnMessage<Ref<FindAnonymousRequestData>, List<Ref<PlayerInfoLeaderboard>>>);
    // names and versions of downloaded files
    SOCKET(GetFileInfos, TED_ReturnMessage<List<Ref<MetaFileInfo>>>);
    // is the gear advised for the shown defence mission met
    SOCKET(CheckDunecrestRecommended, TED_ReturnMessage<bool>);
    // the same question for the ranked mode
    SOCKET(CheckRankDunecrestRecommended, TED_ReturnMessage<bool>);
    SOCKET(GetScoreRequire, TED_ReturnMessage<int>);  // score that the shown mission needs
};

// Of C_TeamHelper.
struct SocketO_LTeamHelper : SocketO_Layer {
    HOLDER(SocketO_LTeamHelper, SocketO_Layer);
    SOCKET(ShowFriend, TED_VoidMessage<>);
    SOCKET(ShowPopupEnergy, TED_VoidMessage<>);  // energy is short
    // player to act on and place on screen
    SOCKET(ShowPopupListButton, TED_VoidMessage<Ref<PlayerInfoLeaderboard>, Vec3>);
    SOCKET(ShowPopupConfirmWithContentAction, TED_VoidMessage<Text, Action<void()>, Action<void()>>);
    SOCKET(ShowSelectMap, TED_VoidMessage<>);
    SOCKET(ShowMatchMaking, TED_VoidMessage<>);  // loading-map screen, which starts the battle
    SOCKET(ShowPopupOk, TED_VoidMessage<Text>);
    // mode picked in the duo-lobby panel selects it on the battle panel
    SOCKET(ChooseMode, TED_VoidMessage<ModeType>);
    // package to fetch, action when present
    SOCKET(ShowDownloadAssetBundle, TED_VoidMessage<Text, Action<void()>>);
    SOCKET(ShowCampaign, TED_VoidMessage<>);
};

struct SocketO_ChatHelper : Holder {
    HOLDER(SocketO_ChatHelper);
    SOCKET(ShowChat, TED_VoidMessage<Text, int>);  // account id and channel number
};

}
