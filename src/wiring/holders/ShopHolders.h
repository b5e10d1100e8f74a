/*
 * Lists the messages of the shop, its pack detail and cells, and the popups that advertise offers.
 * Buying starts as an event: the shop, the cells and the promotion package send RequestBuyItem,
 * while the offer popup sends BuyProduct, a command of SocketO_Purchaser. Before that the store
 * has to be started, which goes out as InitIAPProduct and is reported back as InitIAPComplete. The
 * shop and SocketO_SpecialPackDetail are written as counterparts, with several names that are
 * events in one and commands in the other.
 */
#pragma once
#include "wiring/Messages.h"
#include "wiring/holders/LayerHolders.h"

// The messages of the shop and its offers.
namespace game {

// Of C_CashShop.
struct SocketI_LShopCash : Holder {
    HOLDER(SocketI_LShopCash);
    QUERIES(GetSpecialEvents, GetGoldEvents, GetPlayerOffer, GetProfile, AdRewardFreeCrate, AdRewardFreeGold,
            GetAccount, UpdateCash, GetProduct, GetInitIAP, GetProductByProductID);
};

// Of C_CashShop.
struct SocketO_LShopCash : SocketO_Layer {
    HOLDER(SocketO_LShopCash, SocketO_Layer);
    EVENTS(ShowPopupReward, RequestBuyItem, ShowPopupResult, ShowPopupOk, ShowPopupConfirm);
    // EnableTab is also an event of the energy popup, which has a shop inside it: sent there,
    // taken in here.
    COMMANDS(EnableTab, OnGoldEventDataChange, OnSpecialEventDataChange, LayerCreate, LayerDestroy,
             LayerReCreate);
    EVENTS(RestorePurchases, InitIAPProduct);
    // The reply to InitIAPProduct above. GetInitIAP in SocketI_LShopCash asks for the state
    // directly, so a shop opened after the reply has gone by need not wait for it.
    COMMANDS(InitIAPComplete, OnAccountDataChange);
    // ShowPackDetail and SetSortingOrder are commands in SocketO_SpecialPackDetail. In the other
    // direction, PurchaseEvent and EnableEvent are events there and commands here.
    EVENTS(ShowPackDetail, SetSortingOrder);
    // Answered by the shop, since it stands in the SocketO_ half; SocketI_SpecialPackDetail has
    // the same name among the queries it asks.
    QUERIES(GetTimeEvent);
    COMMANDS(PurchaseEvent, EnableEvent, OnBack);
    EVENTS(SetLayerName);
};

// Nothing connects this one and the next.
struct SocketI_SpecialPackDetail : Holder {
    HOLDER(SocketI_SpecialPackDetail);
    QUERIES(GetSpecialEvents, GetGoldEvents, GetPlayerOffer, GetProfile, AdRewardFreeCrate, AdRewardFreeGold,
            GetAccount, UpdateCash, GetProduct, GetInitIAP, GetProductByProductID, GetTimeEvent);
};

struct SocketO_SpecialPackDetail : SocketO_Layer {
    HOLDER(SocketO_SpecialPackDetail, SocketO_Layer);
    EVENTS(ShowPopupReward, RequestBuyItem, ShowPopupResult, ShowPopupOk, ShowPopupConfirm);
    // The argument type is written out here, where the shop names EnableTab in COMMANDS and gets
    // its type by name. A change to the tab type has to look at both.
    SOCKET(EnableTab, TED_CallMessage<ShopTab::Tabs>);
    COMMANDS(OnGoldEventDataChange, OnSpecialEventDataChange, LayerCreate, LayerDestroy, LayerReCreate);
    EVENTS(RestorePurchases, InitIAPProduct);
    COMMANDS(InitIAPComplete, OnAccountDataChange, ShowPackDetail, SetSortingOrder);
    EVENTS(PurchaseEvent, EnableEvent);
};

// Of the cells of a shop list.
struct SocketO_ShopScrollViewCell : Holder {
    HOLDER(SocketO_ShopScrollViewCell);
    // The cell and promotion holders set this flag; the shop and the offer popup do not.
    static constexpr bool KeepsMessages = true;
    EVENTS(RequestBuyItem);
};

struct SocketI_LPopupOffer : Holder {
    HOLDER(SocketI_LPopupOffer);
    QUERIES(GetPreLayer, BuyWeapon, GetAccount, GetGoldEvents, GetWeaponEvents, GetSpecialEvents,
            GetTryWeaponEvents, GetProductByProductID, GetProfile, UpdateRemoveAd, GetProduct, GetInitIAP,
            GetMailPurchases);
};

struct SocketO_LPopupOffer : SocketO_Layer {
    HOLDER(SocketO_LPopupOffer, SocketO_Layer);
    EVENTS(ShowArsenal, ShowCashShop, ShowPopupNewFeed, ShowPopupConfirm, ShowPopupConfirmWithContentAction,
           ShowPopupOk);
    COMMANDS(LayerCreate, LayerDestroy);
    // BuyProduct rather than RequestBuyItem, which the other shop holders send: a listener for
    // only one of the two names does not see every purchase.
    EVENTS(BuyProduct, InitIAPProduct);
    // OnMailPurchasesResponseDataChange goes with the GetMailPurchases query: the command tells of
    // a change, the query fetches the data.
    COMMANDS(InitIAPComplete, OnMailPurchasesResponseDataChange);
};

struct SocketI_LPopupNewFeed : Holder {
    HOLDER(SocketI_LPopupNewFeed);
    QUERIES(GetAccount, GetProfile);
};

struct SocketO_LPopupNewFeed : SocketO_Layer {
    HOLDER(SocketO_LPopupNewFeed, SocketO_Layer);
    EVENTS(ShowArsenalWithTab);
    COMMANDS(OnBack);  // as its close button
};

struct SocketI_LPromotionPackage : Holder {
    HOLDER(SocketI_LPromotionPackage);
    static constexpr bool KeepsMessages = true;
    QUERIES(GetProduct);
};

struct SocketO_LPromotionPackage : SocketO_Layer {
    HOLDER(SocketO_LPromotionPackage, SocketO_Layer);
    static constexpr bool KeepsMessages = true;
    // Hands the package its product as a Ref. GetProduct in SocketI_LPromotionPackage is a
    // separate query and does not set this value.
    SOCKET(SetIAPProduct, TED_ValueMessage<Ref<IAPProduct>>);
    EVENTS(RequestBuyItem);
};

}
