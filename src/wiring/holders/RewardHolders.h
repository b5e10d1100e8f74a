#pragma once
#include "wiring/holders/LayerHolders.h"

// The messages of the reward popups and the slot machine.
namespace game {

struct SocketI_LPopupEnergy : Holder {
    HOLDER(SocketI_LPopupEnergy);
    SOCKET(GetEnergy, TED_ReturnMessage<bool, Response<GetEnergyResponseData>>);  // true forces a new fetch
    // energy earned by an advert; takes the advert unit id
    SOCKET(AdRewardFreeEnergy, TED_ReturnMessage<Text, Response<AdRewardFreeEnergyResponseData>>);
    SOCKET(BuyEnergy, TED_ReturnMessage<Ref<BuyEnergyRequestData>, Response<BuyEnergyResponseData>>);
};

struct SocketO_LPopupEnergy : SocketO_Layer {
    HOLDER(SocketO_LPopupEnergy, SocketO_Layer);
    SOCKET(ShowPopupConfirm, TED_VoidMessage<PopupConfirmEnum>);
    SOCKET(ShowPopupOk, TED_VoidMessage<Text>);
    SOCKET(OnEnergyChanged, TED_CallMessage<Ref<GetEnergyResponseData>>);
    SOCKET(EnableTab, TED_VoidMessage<ShopTab::Tabs, int>);     // sets the page of the shop inside the popup
    SOCKET(ShowCashShop, TED_VoidMessage<ShopTab::Tabs, int>);  // shop tab and item id
    SOCKET(ShowMoreEnergy, TED_CallMessage<>);                  // switches to the purchase page
    SOCKET(DisableGoVip, TED_CallMessage<>);  // hides the Go-VIP button; for the battle end screen
};

struct SocketI_LPopupDailyGift : Holder {
    HOLDER(SocketI_LPopupDailyGift);
    // lowest open layer of exactly this class, or none
    SOCKET(GetLayer, TED_ReturnMessage<const ComponentClass*, Ref<E_TMK_UI_Layer>>);
    SOCKET(GetDailyGift, TED_ReturnMessage<Response<GetDailyGiftResponseData>>);
    SOCKET(ClaimDailyGift, TED_ReturnMessage<Response<ClaimDailyGiftResponseData>>);
};

struct SocketO_LPopupDailyGift : SocketO_Layer {
    HOLDER(SocketO_LPopupDailyGift, SocketO_Layer);
    SOCKET(ShowPopupConfirm, TED_VoidMessage<PopupConfirmEnum>);
    SOCKET(ShowPopupReward, TED_VoidMessage<List<Ref<RewardItem>>>);
    SOCKET(ShowPopupChangeQuest, TED_VoidMessage<>);
    SOCKET(HidePopupChangeQuest, TED_VoidMessage<>);
    SOCKET(OnMainQuestChange, TED_CallMessage<Response<GetQuestsResponseData>>);
    SOCKET(OnDailyQuestChange, TED_CallMessage<Response<GetQuestsResponseData>>);
    SOCKET(OnDailyGiftChanged, TED_CallMessage<Ref<GetDailyGiftResponseData>>);
    SOCKET(OnBack, TED_CallMessage<>);  // as its close button
};

// Of C_LPopupReward and C_LPopupLevelUp and C_LPopupChest.
struct SocketI_LPopupReward : Holder {
    HOLDER(SocketI_LPopupReward);
    SOCKET(GetChest, TED_ReturnMessage<Response<GetChestResponseData>>);
    SOCKET(OpenChest, TED_ReturnMessage<Ref<OpenChestRequestData>, Response<OpenChestResponseData>>);
};

// Of C_LPopupReward and C_LPopupLevelUp and C_LPopupChest.
struct SocketO_LPopupReward : SocketO_Layer {
    HOLDER(SocketO_LPopupReward, SocketO_Layer);
    SOCKET(SetLevel, TED_ValueMessage<int>);  // account level reached
    SOCKET(SetContent, TED_ValueMessage<Text>);
    SOCKET(SetChest, TED_ValueMessage<ChestType>);
    SOCKET(SetReward, TED_ValueMessage<List<Ref<RewardItem>>>);  // items to show
    // granted items go into the cached account; not from the level-up popup
    SOCKET(AddItemProcess, TED_VoidMessage<List<Ref<RewardItem>>>);
    SOCKET(GetProfileAndEvent, TED_VoidMessage<>);  // main menu is to fetch profile and events anew
    SOCKET(ShowPopupOk, TED_VoidMessage<Text>);
    SOCKET(ShowPopupReward, TED_VoidMessage<List<Ref<RewardItem>>>);
};

struct SocketO_LPopupWatchAds : SocketO_Layer {
    HOLDER(SocketO_LPopupWatchAds, SocketO_Layer);
    SOCKET(UpdateContentAction, TED_CallMessage<Action<void()>>);  // runs after the advert
};

// Of C_LPopupBuyBooster.
struct SocketI_PopupBuyBooster : Holder {
    HOLDER(SocketI_PopupBuyBooster);
    SOCKET(GetAccount, TED_ReturnMessage<Response<GetAccountResponseData>>);
    SOCKET(GetTicket, TED_ReturnMessage<Response<GetTicketResponseData>>);
    SOCKET(BuyBooster, TED_ReturnMessage<Ref<BuyBoosterRequestData>, Response<BuyBoosterResponseData>>);
    SOCKET(BuyTicket, TED_ReturnMessage<Ref<BuyTicketRequestData>, Response<BuyTicketResponseData>>);
};

// Of C_LPopupBuyBooster.
struct SocketO_PopupBuyBooster : SocketO_Layer {
    HOLDER(SocketO_PopupBuyBooster, SocketO_Layer);
    SOCKET(SetBooster, TED_ValueMessage<Ref<Booster>>);
    SOCKET(SetTicket, TED_ValueMessage<Ref<Ticket>>);
    SOCKET(ShowPopupConfirm, TED_VoidMessage<PopupConfirmEnum>);
    SOCKET(ShowPopupOk, TED_VoidMessage<Text>);
    SOCKET(OnBoosterChange, TED_CallMessage<List<Ref<BoosterInfo>>>);
    SOCKET(OnTicketChange, TED_CallMessage<List<Ref<TicketInfo>>>);
};

struct SocketO_ItemReward : Holder {
    HOLDER(SocketO_ItemReward);
    SOCKET(Item, TED_ValueMessage<Ref<RewardItem>>);  // reward to draw; setter only
};

struct SocketI_LSlotMachine : Holder {
    HOLDER(SocketI_LSlotMachine);
    // lowest open layer of exactly this class, or none
    SOCKET(GetLayer, TED_ReturnMessage<const ComponentClass*, Ref<E_TMK_UI_Layer>>);
    SOCKET(Spin, TED_ReturnMessage<Ref<SpinRequestData>, Response<SpinResponseData>>);
    SOCKET(SpinLeaderBoard, TED_ReturnMessage<Response<SpinLeadearboardResponseData>>);  // jackpot winners
    SOCKET(GetAccount, TED_ReturnMessage<Response<GetAccountResponseData>>);
};

struct SocketO_LSlotMachine : SocketO_Layer {
    HOLDER(SocketO_LSlotMachine, SocketO_Layer);
    SOCKET(ShowPopupConfirm, TED_VoidMessage<PopupConfirmEnum>);
    SOCKET(ShowPopupReward, TED_VoidMessage<List<Ref<RewardItem>>>);
    SOCKET(ShowPopupOk, TED_VoidMessage<Text>);
    SOCKET(OnJackpotLeaderboardChanged, TED_CallMessage<List<Ref<MLeaderboardAttribute>>>);
    SOCKET(OnCurrencyChanged, TED_CallMessage<int64_t, int64_t>);  // gold, then cash
};

struct SocketO_SpinHelper : Holder {
    HOLDER(SocketO_SpinHelper);
    SOCKET(ShowSpin, TED_VoidMessage<>);
};

struct SocketI_ItemReward : Holder {
    HOLDER(SocketI_ItemReward);
};

}
