#pragma once
#include "framework/messaging/Holder.h"
#include "wiring/Carried.h"

// The messages of the purchase client, the social network and the local user record.
namespace game {

struct SocketO_Purchaser : Holder {
    HOLDER(SocketO_Purchaser);
    SOCKET(BuyProduct, TED_CallMessage<int>);             // store purchase by configuration id
    SOCKET(ShowBuyProductNotify, TED_VoidMessage<Text>);  // text on a refused or failed purchase
    SOCKET(ShowPopupConfirm, TED_VoidMessage<PopupConfirmEnum>);
    SOCKET(GetProduct, TED_ReturnMessage<List<Ref<Product>>>);
    SOCKET(GetInitIAP, TED_ReturnMessage<bool>);  // has the store start been tried
    SOCKET(InitIAPProduct, TED_CallMessage<>);    // starts the store with the configured products
    SOCKET(ShowLoading, TED_VoidMessage<>);
    SOCKET(HideLoading, TED_VoidMessage<>);
    SOCKET(GetProductByProductID, TED_ReturnMessage<Text, Ref<Product>>);
    SOCKET(RestorePurchases, TED_CallMessage<>);
    SOCKET(InitIAPComplete, TED_VoidMessage<>);  // store is ready
    // product id; lets the store finish a delivered purchase
    SOCKET(ConfirmPendingPurchase, TED_CallMessage<Text>);
};

// Of C_Purchaser.
struct SocketI_Purchase : Holder {
    HOLDER(SocketI_Purchase);
    // lowest open layer of exactly this class, or none
    SOCKET(GetLayer, TED_ReturnMessage<const ComponentClass*, Ref<E_TMK_UI_Layer>>);
};

struct SocketO_FacebookManager : Holder {
    HOLDER(SocketO_FacebookManager);
    SOCKET(GetFriendID, TED_CallMessage<>);           // its handler is empty
    SOCKET(FacebookID, TED_VoidMessage<Text, Text>);  // social id and e-mail
    SOCKET(FriendID, TED_VoidMessage<List<Text>>);    // social ids of friends
};

struct SocketI_FacebookManager : Holder {
    HOLDER(SocketI_FacebookManager);
};

}
