/*
 * Declares the messages that the API client and the account cache take and send. The server
 * operations stand on three holders: on the output of the client and on both sides of the cache,
 * so that a request can pass through the cache to the client. Some names are an event on the
 * client and a command on the cache, which makes the two ends of one connection.
 */
#pragma once
#include "wiring/Carried.h"
#include "wiring/Messages.h"
#include "wiring/ServerOperations.h"

// The messages of the API client and the account cache.
namespace game {

struct SocketI_ApiManager : Holder {
    HOLDER(SocketI_ApiManager);
};

struct SocketO_ApiManager : Holder {
    HOLDER(SocketO_ApiManager);
    COMMANDS(InitAPI, SwitchServer);
    COMMANDS(GetAccessToken);  // its handler is empty
    // One shared list, also used by both holders of the data manager, so an operation added to it
    // appears on all three.
    QUERIES(SERVER_OPERATIONS);
    COMMANDS(UpdateFBID, CheckBan);
    EVENTS(ClearAccountData);  // before the tied account is loaded
    COMMANDS(LinkFacebook);    // its handler is empty
    COMMANDS(LinkGoogle, LinkGameCenter);
    EVENTS(LinkSocialSuccess);
    COMMANDS(SwitchAccount);  // its handler is empty
    EVENTS(ShowPopupNotify, ShowPopupEnum, ShowPopupConfirmWithAction);
    COMMANDS(LoadOldAccount, ChooseAnotherAccount, RequestBuyItem);
    EVENTS(ShowPopupResult, BuyProduct);
    QUERIES(GetListServer, GetListRegion, CheckNickname, UpdateCharacterType);
    // The last type of a TED_ReturnMessage is its result and those before it are the arguments:
    // here an int goes in and a Response comes out. SocketI_DataManager declares the same type, so
    // change both together.
    SOCKET(GetMainQuest, TED_ReturnMessage<int, Response<GetQuestsResponseData>>);  // takes the account level
    QUERIES(CreateInviteFriendFirebase);
    // players by name
    SOCKET(SearchFriend, TED_ReturnMessage<Ref<SearchFriendRequestData>, Response<SearchFriendResponseData>>);
    // players looked up by account id
    SOCKET(FindAnonymous,
           TED_ReturnMessage<Ref<FindAnonymousRequestData>, Response<FindAnonymousResponseData>>);
    // jackpot winners
    SOCKET(SpinLeaderBoard,
           TED_ReturnMessage<Ref<SpinLeaderBoardRequestData>, Response<SpinLeadearboardResponseData>>);
    COMMANDS(GetBotName);
    // With a single type there is no argument, only the result.
    SOCKET(GetEnergy, TED_ReturnMessage<Response<GetEnergyResponseData>>);
};

// What the cache asks for: each name here is also on SocketO_ApiManager, with the same types where
// they are spelled out.
struct SocketI_DataManager : Holder {
    HOLDER(SocketI_DataManager);
    QUERIES(SERVER_OPERATIONS);
    QUERIES(GetListRegion, GetListServer);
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
    // The second list is added on this holder alone, not on the two others that share the server
    // operations.
    QUERIES(SERVER_OPERATIONS, OPERATIONS_IN_TWO_FORMS);
    // Screens list such names as commands; OnWeaponChanged, for one, is handled by
    // SocketO_LArsenal.
    EVENTS(OnCurrencyChanged, OnExpChanged, OnWeaponEquippedChanged, OnWeaponChanged, OnArmorChanged,
           OnBoosterChanged, OnTicketChanged, OnTurretChanged, OnSupporterChanged);
    COMMANDS(UpdateFBID, AddItemProcess);
    EVENTS(OnAccountDataChange, OnAccountsDataChange, OnAccountLevelChange, OnAccountRenewed,
           OnInviteClaimedChange, OnSoloClaimedChange);
    // The receiving end of the client's event of the same name, which comes before the tied
    // account is loaded.
    COMMANDS(ClearAccountData);
    EVENTS(OnFriendChange, OnSearchFriendChange, OnJackpotLeaderboardChanged);
    // Also an event on the API client.
    COMMANDS(LinkSocialSuccess);
    EVENTS(OnMailNewsResponseDataChange, OnMailRewardsResponseDataChange, OnMailPurchasesResponseDataChange);
    QUERIES(GetPlayerInfo);
    EVENTS(BuyProduct);
    QUERIES(AccountInfo);
    EVENTS(ReShowWeapon);
    EVENTS(OnMainQuestChange, OnDailyQuestChange, OnBigQuestChange);
    QUERIES(GetGoldEvents, GetWeaponEvents, GetSpecialEvents, GetTryWeaponEvents);
    EVENTS(OnGoldEventDataChange, OnWeaponEventDataChange, OnSpecialEventDataChange);
    EVENTS(OnEnergyChanged, OnDailyGiftChanged, ConfirmPendingPurchase);
};

}
