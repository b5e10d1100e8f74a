#pragma once
#include "wiring/holders/LayerHolders.h"

// The messages of the shop and its offers.
namespace game {

// Of C_CashShop.
struct SocketI_LShopCash : Holder {
    HOLDER(SocketI_LShopCash);
    SOCKET(GetSpecialEvents, TED_ReturnMessage<List<Ref<EventData>>>);
    SOCKET(GetGoldEvents, TED_ReturnMessage<List<Ref<EventData>>>);
    SOCKET(GetPlayerOffer, TED_ReturnMessage<Response<GetEventsResponseData>>);
    SOCKET(GetProfile, TED_ReturnMessage<Response<GetProfileResponseData>>);
    // crate earned by an advert; takes the advert unit id
    SOCKET(AdRewardFreeCrate, TED_ReturnMessage<Text, Response<AdRewardFreeCrateResponseData>>);
    // gold earned by an advert; takes the advert unit id
    SOCKET(AdRewardFreeGold, TED_ReturnMessage<Text, Response<ClaimRewardsResponseData>>);
    SOCKET(GetAccount, TED_ReturnMessage<Response<GetAccountResponseData>>);
    // gold for cash, by shop entry id
    SOCKET(UpdateCash, TED_ReturnMessage<int, Response<ShopCashResponseData>>);
    SOCKET(GetProduct, TED_ReturnMessage<List<Ref<Product>>>);
    SOCKET(GetInitIAP, TED_ReturnMessage<bool>);  // has the store start been tried
    SOCKET(GetProductByProductID, TED_ReturnMessage<Text, Ref<Product>>);
};

// Of C_CashShop.
struct SocketO_LShopCash : SocketO_Layer {
    HOLDER(SocketO_LShopCash, SocketO_Layer);
    SOCKET(ShowPopupReward, TED_VoidMessage<List<Ref<RewardItem>>>);
    SOCKET(RequestBuyItem, TED_VoidMessage<Ref<ShopItemInfo>>);  // real-money purchase of a shop item
    SOCKET(ShowPopupResult, TED_VoidMessage<Text>);
    SOCKET(ShowPopupOk, TED_VoidMessage<Text>);
    SOCKET(ShowPopupConfirm, TED_VoidMessage<PopupConfirmEnum>);
    SOCKET(EnableTab,
           TED_CallMessage<ShopTab::Tabs, int>);  // picks the page and, on the event page, the pack
    SOCKET(OnGoldEventDataChange, TED_CallMessage<List<Ref<EventData>>>);
    SOCKET(OnSpecialEventDataChange, TED_CallMessage<List<Ref<EventData>>>);
    SOCKET(LayerCreate, TED_CallMessage<Ref<E_TMK_UI_Layer>>);   // a layer was opened
    SOCKET(LayerDestroy, TED_CallMessage<Ref<E_TMK_UI_Layer>>);  // a layer was closed
    // an open layer was brought back to the front
    SOCKET(LayerReCreate, TED_CallMessage<Ref<E_TMK_UI_Layer>>);
    SOCKET(RestorePurchases, TED_VoidMessage<>);
    SOCKET(InitIAPProduct, TED_VoidMessage<>);   // starts the store with the configured products
    SOCKET(InitIAPComplete, TED_CallMessage<>);  // store is ready
    SOCKET(OnAccountDataChange, TED_CallMessage<Response<GetAccountResponseData>>);
    SOCKET(ShowPackDetail, TED_VoidMessage<Ref<ShopCellDto>>);
    SOCKET(SetSortingOrder, TED_VoidMessage<int>);
    SOCKET(GetTimeEvent, TED_ReturnMessage<Text>);  // countdown text of the event
    SOCKET(PurchaseEvent, TED_CallMessage<int>);
    SOCKET(EnableEvent, TED_CallMessage<>);
    SOCKET(OnBack, TED_CallMessage<>);            // leaves a sub-view, else closes the screen
    SOCKET(SetLayerName, TED_VoidMessage<Text>);  // title in the top bar
};

// Nothing connects this one and the next.
struct SocketI_SpecialPackDetail : Holder {
    HOLDER(SocketI_SpecialPackDetail);
    SOCKET(GetSpecialEvents, TED_ReturnMessage<List<Ref<EventData>>>);
    SOCKET(GetGoldEvents, TED_ReturnMessage<List<Ref<EventData>>>);
    SOCKET(GetPlayerOffer, TED_ReturnMessage<Response<GetEventsResponseData>>);
    SOCKET(GetProfile, TED_ReturnMessage<Response<GetProfileResponseData>>);
    SOCKET(AdRewardFreeCrate, TED_ReturnMessage<Text, Response<AdRewardFreeCrateResponseData>>);
    SOCKET(AdRewardFreeGold, TED_ReturnMessage<Text, Response<ClaimRewardsResponseData>>);
    SOCKET(GetAccount, TED_ReturnMessage<Response<GetAccountResponseData>>);
    SOCKET(UpdateCash, TED_ReturnMessage<int, Response<ShopCashResponseData>>);
    SOCKET(GetProduct, TED_ReturnMessage<List<Ref<Product>>>);
    SOCKET(GetInitIAP, TED_ReturnMessage<bool>);
    SOCKET(GetProductByProductID, TED_ReturnMessage<Text, Ref<Product>>);
    SOCKET(GetTimeEvent, TED_ReturnMessage<Text>);
};

struct SocketO_SpecialPackDetail : SocketO_Layer {
    HOLDER(SocketO_SpecialPackDetail, SocketO_Layer);
    SOCKET(ShowPopupReward, TED_VoidMessage<List<Ref<RewardItem>>>);
    SOCKET(RequestBuyItem, TED_VoidMessage<Ref<ShopItemInfo>>);
    SOCKET(ShowPopupResult, TED_VoidMessage<Text>);
    SOCKET(ShowPopupOk, TED_VoidMessage<Text>);
    SOCKET(ShowPopupConfirm, TED_VoidMessage<PopupConfirmEnum>);
    SOCKET(EnableTab, TED_CallMessage<ShopTab::Tabs>);
    SOCKET(OnGoldEventDataChange, TED_CallMessage<List<Ref<EventData>>>);
    SOCKET(OnSpecialEventDataChange, TED_CallMessage<List<Ref<EventData>>>);
    SOCKET(LayerCreate, TED_CallMessage<Ref<E_TMK_UI_Layer>>);
    SOCKET(LayerDestroy, TED_CallMessage<Ref<E_TMK_UI_Layer>>);
    SOCKET(LayerReCreate, TED_CallMessage<Ref<E_TMK_UI_Layer>>);
    SOCKET(RestorePurchases, TED_VoidMessage<>);
    SOCKET(InitIAPProduct, TED_VoidMessage<>);
    SOCKET(InitIAPComplete, TED_CallMessage<>);
    SOCKET(OnAccountDataChange, TED_CallMessage<Response<GetAccountResponseData>>);
    SOCKET(ShowPackDetail, TED_CallMessage<Ref<ShopCellDto>>);
    SOCKET(SetSortingOrder, TED_CallMessage<int>);
    SOCKET(PurchaseEvent, TED_VoidMessage<int>);
    SOCKET(EnableEvent, TED_VoidMessage<>);
};

// Of the cells of a shop list.
struct SocketO_ShopScrollViewCell : Holder {
    HOLDER(SocketO_ShopScrollViewCell);
    static constexpr bool KeepsMessages = true;
    SOCKET(RequestBuyItem, TED_VoidMessage<Ref<ShopItemInfo>>);
};

struct SocketI_LPopupOffer : Holder {
    HOLDER(SocketI_LPopupOffer);
    SOCKET(GetPreLayer, TED_ReturnMessage<Ref<E_TMK_UI_Layer>>);  // second from the top of the stack, or none
    SOCKET(BuyWeapon, TED_ReturnMessage<Ref<BuyWeaponRequestData>, Response<BuyWeaponResponseData>>);
    SOCKET(GetAccount, TED_ReturnMessage<Response<GetAccountResponseData>>);
    SOCKET(GetGoldEvents, TED_ReturnMessage<List<Ref<EventData>>>);
    SOCKET(GetWeaponEvents, TED_ReturnMessage<List<Ref<EventData>>>);
    SOCKET(GetSpecialEvents, TED_ReturnMessage<List<Ref<EventData>>>);
    SOCKET(GetTryWeaponEvents, TED_ReturnMessage<List<Ref<EventData>>>);  // weapons on trial
    SOCKET(GetProductByProductID, TED_ReturnMessage<Text, Ref<Product>>);
    SOCKET(GetProfile, TED_ReturnMessage<Response<GetProfileResponseData>>);
    SOCKET(UpdateRemoveAd, TED_ReturnMessage<Response<Record>>);  // switches the adverts off
    SOCKET(GetProduct, TED_ReturnMessage<List<Ref<Product>>>);
    SOCKET(GetInitIAP, TED_ReturnMessage<bool>);  // has the store start been tried
    SOCKET(GetMailPurchases, TED_ReturnMessage<Response<GetMailPurchaseResponseData>>);
};

struct SocketO_LPopupOffer : SocketO_Layer {
    HOLDER(SocketO_LPopupOffer, SocketO_Layer);
    SOCKET(ShowArsenal, TED_VoidMessage<int>);                  // item id; opens the arsenal on tab Sniper
    SOCKET(ShowCashShop, TED_VoidMessage<ShopTab::Tabs, int>);  // shop tab and item id
    SOCKET(ShowPopupNewFeed, TED_VoidMessage<>);
    SOCKET(ShowPopupConfirm, TED_VoidMessage<PopupConfirmEnum>);
    SOCKET(ShowPopupConfirmWithContentAction, TED_VoidMessage<Text, Action<void()>, Action<void()>>);
    SOCKET(ShowPopupOk, TED_VoidMessage<Text>);
    SOCKET(LayerCreate, TED_CallMessage<Ref<E_TMK_UI_Layer>>);   // a layer was opened
    SOCKET(LayerDestroy, TED_CallMessage<Ref<E_TMK_UI_Layer>>);  // a layer was closed
    SOCKET(BuyProduct, TED_VoidMessage<int>);                    // store purchase by configuration id
    SOCKET(InitIAPProduct, TED_VoidMessage<>);   // starts the store with the configured products
    SOCKET(InitIAPComplete, TED_CallMessage<>);  // store is ready
    SOCKET(OnMailPurchasesResponseDataChange, TED_CallMessage<Response<GetMailPurchaseResponseData>>);
    SOCKET(OnBack, TED_CallMessage<>);  // declines the page that shows, and closes
};

struct SocketI_LPopupNewFeed : Holder {
    HOLDER(SocketI_LPopupNewFeed);
    SOCKET(GetAccount, TED_ReturnMessage<Response<GetAccountResponseData>>);
    SOCKET(GetProfile, TED_ReturnMessage<Response<GetProfileResponseData>>);
};

struct SocketO_LPopupNewFeed : SocketO_Layer {
    HOLDER(SocketO_LPopupNewFeed, SocketO_Layer);
    SOCKET(ShowArsenalWithTab, TED_VoidMessage<int, ArsenalTab>);  // item id and tab
    SOCKET(OnBack, TED_CallMessage<>);                             // as its close button
};

struct SocketI_LPromotionPackage : Holder {
    HOLDER(SocketI_LPromotionPackage);
    static constexpr bool KeepsMessages = true;
    SOCKET(GetProduct, TED_ReturnMessage<List<Ref<Product>>>);
};

struct SocketO_LPromotionPackage : SocketO_Layer {
    HOLDER(SocketO_LPromotionPackage, SocketO_Layer);
    static constexpr bool KeepsMessages = true;
    SOCKET(SetIAPProduct, TED_ValueMessage<Ref<IAPProduct>>);
    SOCKET(RequestBuyItem, TED_VoidMessage<Ref<ShopItemInfo>>);  // real-money purchase of a shop item
};

}
