#pragma once
#include "wiring/Carried.h"
#include "wiring/Messages.h"

// The messages of the purchase client, the social network and the local user record.
namespace game {

struct SocketO_Purchaser : Holder {
    HOLDER(SocketO_Purchaser);
    COMMANDS(BuyProduct);
    EVENTS(ShowBuyProductNotify, ShowPopupConfirm);
    QUERIES(GetProduct, GetInitIAP);
    COMMANDS(InitIAPProduct);
    EVENTS(ShowLoading, HideLoading);
    QUERIES(GetProductByProductID);
    COMMANDS(RestorePurchases);
    EVENTS(InitIAPComplete);
    COMMANDS(ConfirmPendingPurchase);
};

// Of C_Purchaser.
struct SocketI_Purchase : Holder {
    HOLDER(SocketI_Purchase);
    QUERIES(GetLayer);
};

struct SocketO_FacebookManager : Holder {
    HOLDER(SocketO_FacebookManager);
    COMMANDS(GetFriendID);  // its handler is empty
    EVENTS(FacebookID, FriendID);
};

struct SocketI_FacebookManager : Holder {
    HOLDER(SocketI_FacebookManager);
};

}
