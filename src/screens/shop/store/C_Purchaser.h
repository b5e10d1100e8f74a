#pragma once
#include "engine/device/Store.h"
#include "framework/entity/Entity.h"
#include "wiring/holders/ServiceHolders.h"
#include <set>

namespace game {

// Sells what costs real money: screens ask it what the store has, and for how much, and let it buy.
//
// What was bought comes as a mail of the game server. Until that mail is here the store keeps the purchase
// open and tells of it again at the next start, so that nothing that was paid for is lost.
class C_Purchaser : public TMK_UIComponent {
    COMPONENT(C_Purchaser, TMK_UIComponent);
    INPUTS(SocketI_Purchase);
    OUTPUTS(SocketO_Purchaser);

public:
    void SocketLink() override;
    void SocketUnlink() override;
    void OnComponentDestroy() override;

    void InitIAPProduct();  // once in a run, whatever comes of it
    void BuyProductID(int id);

    List<Ref<Product>> GetListInitProduct();
    bool GetInitIAP() { return isStarted_; }  // whether it has been tried
    Ref<Product> GetProductByProductID(Text id);

private:
    template <class... A> Action<void(A...)> OnMainThread(void (C_Purchaser::*step)(A...));
    void OnInitialized();
    void OnBought(Ref<Purchase> purchase);
    void OnPurchaseFailed(Ref<Product> product, PurchaseFailure reason);

    bool IsStartingUp();
    void Deliver(const Ref<Purchase>& purchase);
    void OnMailbox(const Ref<Purchase>& purchase, const Response<GetMailPurchaseResponseData>& mailbox);
    void TryAgainLater(const Ref<Purchase>& purchase);
    void SayItHasCome(const Product& product);
    void EnterIntoAccount(const Product& product, const Ref<MailRewardIAP>& mail);
    void Refuse(const Text& reason) { tell(SocketO->ShowBuyProductNotify, reason); }

    bool isStarted_ = false, isReady_ = false, isDelivering_ = false;
    double busyUntil_ = 0;           // the store, with a purchase; real time
    std::set<std::string> overdue_;  // transactions that the server did not take at once
};

}
