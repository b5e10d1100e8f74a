#pragma once
#include "wiring/Messages.h"
#include "wiring/holders/LayerHolders.h"

// The messages of the reward popups and the slot machine.
namespace game {

struct SocketI_LPopupEnergy : Holder {
    HOLDER(SocketI_LPopupEnergy);
    QUERIES(GetEnergy, AdRewardFreeEnergy, BuyEnergy);
};

struct SocketO_LPopupEnergy : SocketO_Layer {
    HOLDER(SocketO_LPopupEnergy, SocketO_Layer);
    EVENTS(ShowPopupConfirm, ShowPopupOk);
    COMMANDS(OnEnergyChanged);
    EVENTS(EnableTab);  // of the shop inside the popup
    EVENTS(ShowCashShop);
    COMMANDS(ShowMoreEnergy, DisableGoVip);
};

struct SocketI_LPopupDailyGift : Holder {
    HOLDER(SocketI_LPopupDailyGift);
    QUERIES(GetLayer, GetDailyGift, ClaimDailyGift);
};

struct SocketO_LPopupDailyGift : SocketO_Layer {
    HOLDER(SocketO_LPopupDailyGift, SocketO_Layer);
    EVENTS(ShowPopupConfirm, ShowPopupReward, ShowPopupChangeQuest, HidePopupChangeQuest);
    COMMANDS(OnMainQuestChange, OnDailyQuestChange, OnDailyGiftChanged);
};

// Of C_LPopupReward and C_LPopupLevelUp and C_LPopupChest.
struct SocketI_LPopupReward : Holder {
    HOLDER(SocketI_LPopupReward);
    QUERIES(GetChest, OpenChest);
};

// Of C_LPopupReward and C_LPopupLevelUp and C_LPopupChest.
struct SocketO_LPopupReward : SocketO_Layer {
    HOLDER(SocketO_LPopupReward, SocketO_Layer);
    SOCKET(SetLevel, TED_ValueMessage<int>);  // account level reached
    SOCKET(SetContent, TED_ValueMessage<Text>);
    SOCKET(SetChest, TED_ValueMessage<ChestType>);
    SOCKET(SetReward, TED_ValueMessage<List<Ref<RewardItem>>>);  // items to show
    EVENTS(AddItemProcess);                                      // not from the level-up popup
    EVENTS(GetProfileAndEvent, ShowPopupOk, ShowPopupReward);
    // ---- of the chests
    COMMANDS(OnBack);  // first shows what one holds, then leads back to all, then out
    COMMANDS(OnAccountRenewed);
};

struct SocketO_LPopupWatchAds : SocketO_Layer {
    HOLDER(SocketO_LPopupWatchAds, SocketO_Layer);
    SOCKET(UpdateContentAction, TED_CallMessage<Action<void()>>);  // runs after the advert
};

// Of C_LPopupBuyBooster.
struct SocketI_PopupBuyBooster : Holder {
    HOLDER(SocketI_PopupBuyBooster);
    QUERIES(GetAccount, GetTicket, BuyBooster, BuyTicket);
};

// Of C_LPopupBuyBooster.
struct SocketO_PopupBuyBooster : SocketO_Layer {
    HOLDER(SocketO_PopupBuyBooster, SocketO_Layer);
    SOCKET(SetBooster, TED_ValueMessage<Ref<Booster>>);
    SOCKET(SetTicket, TED_ValueMessage<Ref<Ticket>>);
    EVENTS(ShowPopupConfirm, ShowPopupOk);
    COMMANDS(OnBoosterChange, OnTicketChange);
};

struct SocketO_ItemReward : Holder {
    HOLDER(SocketO_ItemReward);
    SOCKET(Item, TED_ValueMessage<Ref<RewardItem>>);  // reward to draw; setter only
};

struct SocketI_LSlotMachine : Holder {
    HOLDER(SocketI_LSlotMachine);
    QUERIES(GetLayer, Spin, SpinLeaderBoard, GetAccount);
};

struct SocketO_LSlotMachine : SocketO_Layer {
    HOLDER(SocketO_LSlotMachine, SocketO_Layer);
    EVENTS(ShowPopupConfirm, ShowPopupReward, ShowPopupOk);
    COMMANDS(OnJackpotLeaderboardChanged, OnCurrencyChanged);
};

struct SocketO_SpinHelper : Holder {
    HOLDER(SocketO_SpinHelper);
    EVENTS(ShowSpin);
};

struct SocketI_ItemReward : Holder {
    HOLDER(SocketI_ItemReward);
};

}
