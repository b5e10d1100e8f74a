/*
 * Opens the cash shop, the offers and the popups that sell one package, booster or ticket. The
 * caller names a tab or an item, a lambda puts it into the SocketO of the layer, and the purchase
 * is then asked for by the screen itself over its connections, such as RequestBuyItem or
 * BuyBooster. The offers can lead on to ShowPopupNewFeed, which keeps a message that was already
 * on top readable.
 */
#include "switchboard/C_UIManager.h"
#include "switchboard/Screen.h"
#include "wiring/holders/RewardHolders.h"
#include "wiring/holders/ShopHolders.h"

// The shop, its offers, and the popups that sell single things.
namespace game {

using enum Screen::Ways;

// The way back goes through OnBack of C_CashShop, whose HideThis then reaches HideShopCash.
// SetLayerName is the one message here that goes past the manager's own sockets, to the top bar.
static const Screen shop("E_LShopCash", Opening | ClosingAfter | OwnWayOut, R"(
    C_TMK_UI_Layer.SocketO -> C_CashShop.SocketO: HideThis>OnBack
    C_CashShop.SocketI -> UIManager.SocketI: GetAccount GetProfile GetSpecialEvents GetGoldEvents GetProduct
        GetInitIAP AdRewardFreeCrate AdRewardFreeGold UpdateCash GetProductByProductID
    C_CashShop.SocketO -> UIManager.SocketO: RequestBuyItem ShowPopupOk ShowPopupConfirm ShowPopupReward
        InitIAPProduct RestorePurchases HideThis>HideShopCash ShowLoading>ShowLoadingListener
        HideLoading>HideLoadingListener
    UIManager.SocketO -> C_CashShop.SocketO: OnGoldEventDataChange OnAccountDataChange
        OnSpecialEventDataChange
    C_CashShop.SocketO -> UIManager.topbar?.C_Topbar.SocketO: SetLayerName
    ---
    UIManager.SocketO -> C_CashShop.SocketO: LayerCreate LayerReCreate LayerDestroy InitIAPComplete
)");

void C_UIManager::ShowShopCash(ShopTab::Tabs tab, int itemId) {
    // Tab and item go over in one call, so the shop never sees a new tab with the item of an
    // earlier request.
    auto fill = [&](auto& screen) { outputs<SocketO_LShopCash>(screen)->EnableTab->Call(tab, itemId); };
    // The campaign, the offers and the energy popup can each ask for the shop through
    // ShowCashShop, so it may already be open. It is then brought to the front and not opened a
    // second time.
    raiseOrOpen(shop, fill);
}
void C_UIManager::HideShopCash() { close(shop); }

// Buying takes two paths from here: a weapon goes through SocketI as BuyWeapon, a product through
// SocketO as BuyProduct.
static const Screen offer("E_LPopupOffer", Opening, R"(
    C_LPopupOffer.SocketI -> UIManager.SocketI: GetGoldEvents GetProfile GetWeaponEvents GetSpecialEvents
        GetTryWeaponEvents BuyWeapon GetAccount GetProductByProductID GetPreLayer UpdateRemoveAd GetProduct
        GetInitIAP GetMailPurchases
    C_LPopupOffer.SocketO -> UIManager.SocketO: ShowArsenal ShowPopupNewFeed ShowPopupConfirm
        ShowPopupConfirmWithContentAction ShowPopupOk BuyProduct InitIAPProduct HideThis>HidePopupOffer
        ShowLoading>ShowLoadingListener HideLoading>HideLoadingListener ShowCashShop>ShowShopCash
    UIManager.SocketO -> C_LPopupOffer.SocketO: LayerCreate LayerDestroy InitIAPComplete
        OnMailPurchasesResponseDataChange
)");
void C_UIManager::ShowPopupOffer() { open(offer); }
void C_UIManager::HidePopupOffer() { close(offer); }

static const Screen news("E_LPopupNewFeed", OwnWayOut, R"(
    C_LPopupNewFeed.SocketI -> UIManager.SocketI: GetAccount GetProfile
    C_LPopupNewFeed.SocketO -> UIManager.SocketO: ShowArsenalWithTab HideThis>HidePopupNewFeed
        ShowLoading>ShowLoadingListener HideLoading>HideLoadingListener
    C_TMK_UI_Layer.SocketO -> C_LPopupNewFeed.SocketO: HideThis>OnBack
)");
void C_UIManager::ShowPopupNewFeed() {
    // Has to be read before open, since afterwards the news popup itself could be the current
    // layer. With E_LPopupOk on top, for example, the news opens above it and the loop then moves
    // the message back to the front. With E_LPopupOffer on top neither name fits, and the news
    // stays in front.
    auto notice = SocketI->GetCurrentLayer->Call();
    open(news);
    // The offers may have ended with a purchase: what is said of that is read first.
    for (auto* kind : {"E_LPopupOk", "E_LPopupConfirm"})
        if (detail::isA(notice.get(), kind)) SocketO->SetAsLastSibling->Publish(notice);
}
void C_UIManager::HidePopupNewFeed() { close(news); }

static const Screen promotion("E_LPromotionPackage", OwnWayOut, R"(
    C_TMK_UI_Layer.SocketO -> UIManager.SocketO: HideThis>HidePromotionPackage
    C_LPromotionPackage.SocketI -> UIManager.SocketI: GetProduct
    C_LPromotionPackage.SocketO -> UIManager.SocketO: RequestBuyItem HideThis>HidePromotionPackage
)");

void C_UIManager::ShowPromotionPackage(Ref<game::IAPProduct> IAPProduct) {
    // Inside the body IAPProduct means the parameter and hides the type of that name, which is why
    // the type is written with game:: in the signature.
    open(promotion,
         [&](auto& popup) { outputs<SocketO_LPromotionPackage>(popup)->SetIAPProduct->Set(IAPProduct); });
}
void C_UIManager::HidePromotionPackage() { close(promotion); }

static const Screen buyBooster("E_LPopupBuyBooster", Nothing, R"(
    C_LPopupBuyBooster.SocketO -> UIManager.SocketO: HideThis>HidePopupBuyBooster
        ShowLoading>ShowLoadingListener HideLoading>HideLoadingListener ShowPopupConfirm ShowPopupOk
    UIManager.SocketO -> C_LPopupBuyBooster.SocketO: OnTicketChanged>OnTicketChange
        OnBoosterChanged>OnBoosterChange
    C_LPopupBuyBooster.SocketI -> UIManager.SocketI: GetAccount GetTicket BuyBooster BuyTicket
)");

void C_UIManager::ShowPopupBuyBooster(Ref<Booster> booster) {
    ShowPopupBuyBoosterAndTicket(booster, nullptr);
}
void C_UIManager::ShowPopupBuyTicket(Ref<Ticket> ticket) { ShowPopupBuyBoosterAndTicket(nullptr, ticket); }
// Both methods above end here with one of the two values null.
void C_UIManager::ShowPopupBuyBoosterAndTicket(Ref<Booster> booster, Ref<Ticket> ticket) {
    open(buyBooster, [&](auto& layer) {
        auto popup = outputs<SocketO_PopupBuyBooster>(layer);
        // One popup sells either thing, and the booster goes first: given both, only SetBooster is
        // used and the ticket is ignored. Given neither, the popup still opens but nothing is set.
        if (booster)
            popup->SetBooster->Set(booster);
        else if (ticket)
            popup->SetTicket->Set(ticket);
    });
}
void C_UIManager::HidePopupBuyBooster() { close(buyBooster); }

}
