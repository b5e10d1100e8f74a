#pragma once
#include "framework/messaging/Holder.h"
#include "wiring/Carried.h"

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
#include "wiring/holders/ServerOperations.inc"
    SOCKET(UpdateFBID, TED_CallMessage<Text>);  // social id into the cached account
    // answers through the success or the error callback
    SOCKET(CheckBan,
           TED_CallMessage<Action<void(Ref<APICheckBanResponseData>)>, Action<void(std::exception_ptr)>>);
    SOCKET(ClearAccountData, TED_VoidMessage<>);                          // before the tied account is loaded
    SOCKET(LinkFacebook, TED_CallMessage<>);                              // its handler is empty
    SOCKET(LinkGoogle, TED_CallMessage<bool>);                            // flag: link without asking
    SOCKET(LinkGameCenter, TED_CallMessage<bool>);                        // flag: link without asking
    SOCKET(LinkSocialSuccess, TED_VoidMessage<ConnectSocialType, Text>);  // network and social id just linked
    SOCKET(SwitchAccount, TED_CallMessage<>);                             // its handler is empty
    SOCKET(ShowPopupNotify, TED_VoidMessage<Text>);                       // text for the OK popup
    SOCKET(ShowPopupEnum, TED_VoidMessage<PopupConfirmEnum>);             // kind of confirm popup
    SOCKET(ShowPopupConfirmWithAction, TED_VoidMessage<PopupConfirmEnum, Action<void()>>);
    SOCKET(LoadOldAccount, TED_CallMessage<>);        // takes over the account already tied to the social id
    SOCKET(ChooseAnotherAccount, TED_CallMessage<>);  // signs out of the social network
    SOCKET(RequestBuyItem, TED_CallMessage<Ref<ShopItemInfo>>);  // real-money purchase of a shop item
    SOCKET(ShowPopupResult, TED_VoidMessage<Text>);              // text for the OK popup
    SOCKET(BuyProduct, TED_VoidMessage<int>);                    // store purchase by configuration id
    SOCKET(GetListServer, TED_ReturnMessage<Map<Text, Text>>);
    SOCKET(GetListRegion, TED_ReturnMessage<List<Text>>);
    SOCKET(CheckNickname, TED_ReturnMessage<Text, Response<Record>>);  // may this nickname be used
    SOCKET(UpdateCharacterType, TED_ReturnMessage<Text, Response<Record>>);
    SOCKET(GetMainQuest, TED_ReturnMessage<int, Response<GetQuestsResponseData>>);  // takes the account level
    SOCKET(CreateInviteFriendFirebase,
           TED_ReturnMessage<Ref<UpdateFirebaseInviteRequestData>, Response<UpdateFirebaseInviteResponData>>);
    // players by name
    SOCKET(SearchFriend, TED_ReturnMessage<Ref<SearchFriendRequestData>, Response<SearchFriendResponseData>>);
    // players looked up by account id
    SOCKET(FindAnonymous,
           TED_ReturnMessage<Ref<FindAnonymousRequestData>, Response<FindAnonymousResponseData>>);
    // jackpot winners
    SOCKET(SpinLeaderBoard,
           TED_ReturnMessage<Ref<SpinLeaderBoardRequestData>, Response<SpinLeadearboardResponseData>>);
    // nicknames for simulated players, answered through the callbacks
    SOCKET(GetBotName,
           TED_CallMessage<Ref<APIGetBotNameRequestData>, Action<void(Ref<APIGetBotNameResponseData>)>,
                           Action<void(std::exception_ptr)>>);
    SOCKET(GetEnergy, TED_ReturnMessage<Response<GetEnergyResponseData>>);
};

struct SocketI_DataManager : Holder {
    HOLDER(SocketI_DataManager);
#include "wiring/holders/ServerOperations.inc"
    SOCKET(GetListRegion, TED_ReturnMessage<List<Text>>);
    SOCKET(GetListServer, TED_ReturnMessage<Map<Text, Text>>);
    SOCKET(GetMainQuest, TED_ReturnMessage<int, Response<GetQuestsResponseData>>);  // takes the account level
    // players by name
    SOCKET(SearchFriend, TED_ReturnMessage<Ref<SearchFriendRequestData>, Response<SearchFriendResponseData>>);
    // players looked up by account id
    SOCKET(FindAnonymous,
           TED_ReturnMessage<Ref<FindAnonymousRequestData>, Response<FindAnonymousResponseData>>);
    // jackpot winners
    SOCKET(SpinLeaderBoard,
           TED_ReturnMessage<Ref<SpinLeaderBoardRequestData>, Response<SpinLeadearboardResponseData>>);
    SOCKET(GetEnergy, TED_ReturnMessage<Response<GetEnergyResponseData>>);
};

struct SocketO_DataManager : Holder {
    HOLDER(SocketO_DataManager);
#include "wiring/holders/ServerOperations.inc"
    SOCKET(OnCurrencyChanged, TED_VoidMessage<int64_t, int64_t>);  // gold, then cash
    SOCKET(OnExpChanged, TED_VoidMessage<int>);
    SOCKET(OnWeaponEquippedChanged, TED_VoidMessage<int>);  // weapon id
    SOCKET(OnWeaponChanged, TED_VoidMessage<List<Ref<WeaponInfo>>>);
    SOCKET(OnArmorChanged, TED_VoidMessage<List<Ref<ArmorInfo>>>);
    SOCKET(OnBoosterChanged, TED_VoidMessage<List<Ref<BoosterInfo>>>);
    SOCKET(OnTicketChanged, TED_VoidMessage<List<Ref<TicketInfo>>>);
    SOCKET(OnTurretChanged, TED_VoidMessage<List<Ref<TurretInfo>>>);
    SOCKET(OnSupporterChanged, TED_VoidMessage<List<Ref<SupporterInfo>>>);
    SOCKET(UpdateFBID, TED_CallMessage<Text>);  // social id into the cached account
    // granted items go into the cached account
    SOCKET(AddItemProcess, TED_CallMessage<List<Ref<RewardItem>>>);
    SOCKET(OnAccountDataChange, TED_VoidMessage<Response<GetAccountResponseData>>);
    SOCKET(OnAccountsDataChange, TED_VoidMessage<Response<GetAccountsResponseData>>);
    SOCKET(OnAccountLevelChange, TED_VoidMessage<>);
    SOCKET(OnInviteClaimedChange, TED_VoidMessage<>);
    SOCKET(OnSoloClaimedChange, TED_VoidMessage<>);
    // forgets account, mail, energy, gift, chests, tickets, defence progress
    SOCKET(ClearAccountData, TED_CallMessage<>);
    // friend list, the player concerned, a flag
    SOCKET(OnFriendChange,
           TED_VoidMessage<List<Ref<PlayerInfoLeaderboard>>, Ref<PlayerInfoLeaderboard>, bool>);
    // search result, the player concerned
    SOCKET(OnSearchFriendChange,
           TED_VoidMessage<List<Ref<PlayerInfoLeaderboard>>, Ref<PlayerInfoLeaderboard>>);
    SOCKET(OnJackpotLeaderboardChanged, TED_VoidMessage<List<Ref<MLeaderboardAttribute>>>);
    SOCKET(LinkSocialSuccess, TED_CallMessage<ConnectSocialType, Text>);  // network and social id just linked
    SOCKET(OnMailNewsResponseDataChange, TED_VoidMessage<Response<GetMailNewsResponseData>>);
    SOCKET(OnMailRewardsResponseDataChange, TED_VoidMessage<Response<GetMailRewardResponseData>>);
    SOCKET(OnMailPurchasesResponseDataChange, TED_VoidMessage<Response<GetMailPurchaseResponseData>>);
    // a known player by account id
    SOCKET(GetPlayerInfo, TED_ReturnMessage<Text, Ref<PlayerInfoLeaderboard>>);
    SOCKET(BuyProduct, TED_VoidMessage<int>);
    SOCKET(AccountInfo, TED_ReturnMessage<Response<GetAccountResponseData>>);
    SOCKET(ReShowWeapon, TED_VoidMessage<>);  // weapon or turret bought: redraw the list
    SOCKET(GetMainQuest, TED_ReturnMessage<Response<GetQuestsResponseData>>);
    SOCKET(OnMainQuestChange, TED_VoidMessage<Response<GetQuestsResponseData>>);
    SOCKET(OnDailyQuestChange, TED_VoidMessage<Response<GetQuestsResponseData>>);
    SOCKET(OnBigQuestChange, TED_VoidMessage<>);
    SOCKET(GetGoldEvents, TED_ReturnMessage<List<Ref<EventData>>>);
    SOCKET(GetWeaponEvents, TED_ReturnMessage<List<Ref<EventData>>>);
    SOCKET(GetSpecialEvents, TED_ReturnMessage<List<Ref<EventData>>>);
    SOCKET(GetTryWeaponEvents, TED_ReturnMessage<List<Ref<EventData>>>);  // weapons on trial
    SOCKET(OnGoldEventDataChange, TED_VoidMessage<List<Ref<EventData>>>);
    SOCKET(OnWeaponEventDataChange, TED_VoidMessage<List<Ref<EventData>>>);
    SOCKET(OnSpecialEventDataChange, TED_VoidMessage<List<Ref<EventData>>>);
    // number: 0 asks the server, 1 friends, 2 requests
    SOCKET(SearchFriend,
           TED_ReturnMessage<Ref<SearchFriendRequestData>, int, Response<SearchFriendResponseData>>);
    // players looked up by account id
    SOCKET(FindAnonymous, TED_ReturnMessage<Ref<FindAnonymousRequestData>, List<Ref<PlayerInfoLeaderboard>>>);
    SOCKET(SpinLeaderBoard, TED_ReturnMessage<Response<SpinLeadearboardResponseData>>);  // jackpot winners
    SOCKET(GetEnergy, TED_ReturnMessage<bool, Response<GetEnergyResponseData>>);  // true forces a new fetch
    SOCKET(OnEnergyChanged, TED_VoidMessage<Ref<GetEnergyResponseData>>);
    SOCKET(OnDailyGiftChanged, TED_VoidMessage<Ref<GetDailyGiftResponseData>>);
    // product id; lets the store finish a delivered purchase
    SOCKET(ConfirmPendingPurchase, TED_VoidMessage<Text>);
};

}
