/*
 * Lists what the main menu, its team helper and the chat helper ask for, send out and take in. The
 * menu's queries fetch the state it shows, its change commands tell it when quests, mail, events,
 * friends or gifts have moved on, and its Show events ask for other screens. Several names are
 * found in the holders of those screens with the opposite kind: an event here is a command there.
 * Renaming or retyping one side therefore means looking for the other.
 */
#pragma once
#include "wiring/Messages.h"
#include "wiring/holders/LayerHolders.h"

// The messages of the main menu and its panels.
namespace game {

struct SocketI_LMainMenu : Holder {
    HOLDER(SocketI_LMainMenu);
    QUERIES(GetFileInfos, GetAccount, GetMainQuest, GetDailyQuest, GetMailNews, GetMailRewards,
            GetMailPurchases, AdRewardFreeCrate, AdRewardFreeGold, GetLeaderboardWorld, GetLayer,
            GetCurrentLayer, GetPreLayer);
    // Reads like a query but is declared as a command, so keep it out of the QUERIES lists when
    // regrouping.
    COMMANDS(GetBotName);
    QUERIES(GetPlayerOffer, GetSpecialEvents, GetGoldEvents, GetWeaponEvents, GetTryWeaponEvents, GetProfile,
            GetInfoCurrency, GetFriend, GetProductByProductID, GetInitIAP, GetDailyGift, GetDunecrestProcess,
            GetChest, OpenChest, GetTicket, SpinLeaderBoard);
};

struct SocketO_LMainMenu : SocketO_Layer {
    HOLDER(SocketO_LMainMenu, SocketO_Layer);
    COMMANDS(LayerReCreate, LayerCreate, LayerDestroy);
    EVENTS(ShowProfile, ShowQuest, ShowMail, ShowLeaderboard, ShowFriend, ShowChat, ShowInviteReward,
           ShowSlotMachine, ShowSetting, ShowArsenal, ShowArsenalWithTab, ShowSelectMode, ShowMatchMaking,
           ShowCrate, ShowWinComboReward, ShowCashShop, ShowPromotionPackage);
    // One command for each of GetMailNews, GetMailRewards and GetMailPurchases in
    // SocketI_LMainMenu; a further kind of mail would need a name in both places.
    COMMANDS(OnMailNewsResponseDataChange, OnMailRewardsResponseDataChange,
             OnMailPurchasesResponseDataChange);
    EVENTS(ShowPopupChest, ShowPopupReward);
    COMMANDS(OnMainQuestChange, OnDailyQuestChange, OnBigQuestChange, OnGoldEventDataChange,
             OnWeaponEventDataChange, OnSpecialEventDataChange, OnInviteClaimedChange, OnFriendChange);
    EVENTS(ShowPopupOk);
    COMMANDS(ShowPopupAction);
    EVENTS(ShowCharacterModel);  // account has arrived: draw the models
    // BuyProduct and InitIAPProduct are commands in SocketO_Purchaser: what goes out here is taken
    // in there under the same name.
    EVENTS(ShowPopupNewFeed, ShowPopupOffer, BuyProduct, ShowLobby, ShowPopupConfirmWithContentAction,
           ShowPopupWatchAds, ShowPVE, ShowBackpack, InitIAPProduct, ShowDailyGift, ShowDailyQuest);
    // The booster popup also uses OnTicketChange, but the backpack has OnTicketChanged, so a
    // ticket change has two names to be told under.
    COMMANDS(GetProfileAndEvent, OnTicketChange);
    EVENTS(LinkGoogle, LinkGameCenter, ShowPopupConfirm);
    COMMANDS(ReleaseRenderTexture);
    // SocketO_LUIChat has ShowAllChat as a command and an InitValueRequire of the same type as the
    // one below. Change that type in both structs or they no longer match.
    EVENTS(ShowAllChat);
    // account id and channel for the chat panel
    SOCKET(InitValueRequire, TED_ValueMessage<Text, int, std::pair<Text, int>>);
    COMMANDS(OnDailyGiftChanged, HideFeature, TutEvent);
};

// Of C_TeamHelper.
struct SocketI_LTeamHelper : Holder {
    HOLDER(SocketI_LTeamHelper);
    QUERIES(GetEnergy, GetAccount, FindAnonymous, GetFileInfos, CheckDunecrestRecommended,
            CheckRankDunecrestRecommended, GetScoreRequire);
};

// Of C_TeamHelper.
struct SocketO_LTeamHelper : SocketO_Layer {
    HOLDER(SocketO_LTeamHelper, SocketO_Layer);
    // ChooseMode is an event here and a command in SocketO_LBattle, so the helper can ask for a
    // mode that the battle screen then sets.
    EVENTS(ShowFriend, ShowPopupEnergy, ShowPopupListButton, ShowPopupConfirmWithContentAction, ShowSelectMap,
           ShowMatchMaking, ShowPopupOk, ChooseMode, ShowDownloadAssetBundle, ShowCampaign);
};

struct SocketO_ChatHelper : Holder {
    HOLDER(SocketO_ChatHelper);
    EVENTS(ShowChat);
};

}
