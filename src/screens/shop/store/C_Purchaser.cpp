#include "screens/shop/store/C_Purchaser.h"
#include "account/C_DataManager.h"
#include "config/model/Account.h"
#include "config/model/Mail.h"
#include "config/model/Store.h"
#include "config/model/api/Account.h"
#include "config/model/api/Rewards.h"
#include "config/model/api/Versions.h"
#include "config/rules/Find.h"
#include "config/rules/Quests.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/World.h"
#include "engine/thread/Future.h"
#include "framework/dispatch/TimeManager.h"
#include "net/api/C_ApiManager.h"
#include "net/api/ServerCall.h"
#include "state/ExtendedPlayerData.h"
#include "state/queries/Connection.h"
#include "state/queries/Store.h"
#include "text/PopupTexts.h"
#include "text/ScreenTexts.h"

namespace game {

REGISTER_COMPONENT(C_Purchaser);

void C_Purchaser::SocketLink() {
    auto& o = *SocketO;
    using C = C_Purchaser;
    o.InitIAPProduct->Register({this, &C::InitIAPProduct});
    o.BuyProduct->Register({this, &C::BuyProductID});
    o.GetProduct->Register({this, &C::GetListInitProduct});
    o.GetInitIAP->Register({this, &C::GetInitIAP});
    o.GetProductByProductID->Register({this, &C::GetProductByProductID});
    // Two have no handler. RestorePurchases: this store tells of lasting purchases by itself.
    // ConfirmPendingPurchase: a purchase is confirmed when its mail has come. When that is claimed, the same
    // may have been bought again, and still be on its way.
}
void C_Purchaser::SocketUnlink() { SocketO->UnRegisterHandlers(); }
void C_Purchaser::OnComponentDestroy() {
    SocketI->Dispose();
    SocketO->Dispose();
}

// The server knows the store's products by their common form.
static Ref<OrvaneProduct> reported(const Product& product, const Text& transaction = nullptr) {
    auto report = make<OrvaneProduct>();
    report->definition = make<OrvaneProductDefinition>();
    report->definition->id = product.id;
    report->definition->storeSpecificId = product.storeId;
    report->definition->type = int(product.kind);
    report->definition->enabled = true;
    report->availableToPurchase = product.available;
    report->transactionID = transaction;
    return report;
}

// ---- the catalogue

static bool isSold(const StoreProduct& product) {
    return !product.IndipendentID.isEmpty() && product.IndipendentID != "admob" &&  // paid for by adverts
           !product.AndroidID.isEmpty() && !product.IosID.isEmpty() &&
           product.AndroidProductType <= int(ProductKind::Subscription) &&
           find(ConfigDataHelper::GetListIAPProduct(), &IAPProduct::ProductID, product.IndipendentID);
}

// The store speaks on threads of its own.
template <class... A> Action<void(A...)> C_Purchaser::OnMainThread(void (C_Purchaser::*step)(A...)) {
    return [self = Ref(this), step](A... a) {
        TimeManager::ExecuteOnMainThread([self, step, a...] {
            if (self) (*self.*step)(a...);
        });
    };
}

void C_Purchaser::InitIAPProduct() {
    if (std::exchange(isStarted_, true)) return;
    auto products = ConfigDataHelper::GetStoreProduct();
    if (!products || !ConfigDataHelper::GetListIAPProduct()) return;
    auto catalogue = List<Ref<Product>>::empty();
    for (auto& sold : products) {
        if (!sold || !isSold(*sold)) continue;
        auto product = make<Product>();
        product->id = sold->IndipendentID;
        product->storeId = sold->AndroidID;
        product->kind = ProductKind(sold->AndroidProductType);
        product->price = sold->RealPrice / 100.0;
        product->title = UITextContent::GetI2(sold->IndipendentID);
        catalogue.add(product);
    }
    store().started = OnMainThread(&C_Purchaser::OnInitialized);
    store().bought = OnMainThread(&C_Purchaser::OnBought);
    store().notBought = OnMainThread(&C_Purchaser::OnPurchaseFailed);
    store().start(catalogue);
}

void C_Purchaser::OnInitialized() {
    isReady_ = true;
    tell(SocketO->InitIAPComplete);
}

List<Ref<Product>> C_Purchaser::GetListInitProduct() {
    return isReady_ ? store().products() : List<Ref<Product>>::empty();
}
Ref<Product> C_Purchaser::GetProductByProductID(Text id) {
    return find(GetListInitProduct(), &Product::id, id);
}

// ---- buying

// Paid, but not taken yet. A second one would be worth only cash.
static bool isGunInMail(const Product& product) {
    auto sold = find(ConfigDataHelper::GetListIAPProduct(), &IAPProduct::ProductID, product.id);
    auto& mailbox = C_DataManager::GetMailPurchaseResponseData;
    if (!sold || sold->ProductType != IAPProductType::Weapon || !mailbox || !mailbox->Data) return false;
    return std::ranges::any_of(orEmpty(mailbox->Data->Mails).span(),
                               [&](auto& mail) { return mail->ProductID == product.id && !mail->WasOpened; });
}

void C_Purchaser::BuyProductID(int id) {
    if (isDelivering_) return Refuse(PopupContent::AlreadyBought());
    if (!isReady_) return Refuse(PopupContent::NotInitialized());
    if (ConfigDataHelper::NoInternet()) return Refuse(PopupContent::NetworkError());
    auto wanted = ConfigDataHelper::GetStoreProductById(id);
    auto product = wanted ? find(GetListInitProduct(), &Product::storeId, wanted->AndroidID) : nullptr;
    if (!product) return Refuse(PopupContent::NotPurchasing());
    if (!product->available) return;
    if (isGunInMail(*product)) return tell(SocketO->ShowPopupConfirm, PopupConfirmEnum::GoToMail);
    // The store has not answered the last press yet. One that never does must not end all selling.
    constexpr double Patience = 30;  // seconds
    if (world().realTime() < busyUntil_) return;
    busyUntil_ = world().realTime() + Patience;
    store().buy(product, player().AccountID);
    startFuture([product = reported(*product)] { C_ApiManager::LogIAP(product); });
}

void C_Purchaser::OnPurchaseFailed(Ref<Product> product, PurchaseFailure reason) {
    busyUntil_ = 0;
    startFuture([product = reported(*product), reason] { C_ApiManager::LogIAP(product, int(reason)); });
    if (reason == PurchaseFailure::Cancelled) return;
    Refuse(PurchaseFailureReasonNames.nameOf(int(reason)));
}

// ---- what was bought

// Before the player has signed in, the server could not tell whose purchase it is.
bool C_Purchaser::IsStartingUp() {
    for (auto* layer : {"E_LAutoLogin", "E_LDownloadData", "E_LVersionCheck"})
        if (ask(SocketI->GetLayer, ComponentClass::find(layer))) return true;
    return false;
}

void C_Purchaser::OnBought(Ref<Purchase> purchase) {
    busyUntil_ = 0;
    if (!IsStartingUp()) return Deliver(purchase);
    TimeManager::AddExecuteOnMainThread([self = Ref(this), purchase] {
        if (self) self->Deliver(purchase);
    });
}

static Ref<MailRewardIAP> mailOf(const Purchase& purchase, const Response<GetMailPurchaseResponseData>& box) {
    return box && box->Data ? find(box->Data->Mails, &MailNews::MailObjectID, purchase.transaction) : nullptr;
}

// Reports the purchase and answers the mailbox that should hold it. The receipt tells how many seconds ago
// the player bought: the offers that he saw count, also if they have ended before the server hears of it.
static Response<GetMailPurchaseResponseData> fetchGoods(const Purchase& purchase) {
    auto report = make<OrvanePurchaseEventArgs>();
    auto& product = report->purchasedProduct = reported(*purchase.product, purchase.transaction);
    product->receipt = std::to_string(int((DateTime::utcNow() - purchase.time).totalSeconds()));
    product->hasReceipt = true;
    Response<GetMailPurchaseResponseData> mailbox;
    // A report does not renew the access token, but the question for the mailbox does.
    for (int attempt = 0; attempt < 2 && !mailOf(purchase, mailbox); ++attempt) {
        C_ApiManager::LogIAP(report);
        mailbox = api::call(api::GetMailPurchases);
    }
    return mailbox;
}

// What another account of this device has paid for waits in the store until that is played.
void C_Purchaser::Deliver(const Ref<Purchase>& purchase) {
    if (!purchase->buyer.isEmpty() && purchase->buyer != player().AccountID) return;
    isDelivering_ = true;
    // A renewal of the account meanwhile could bring a mailbox without the goods.
    auto order = std::make_shared<api::OrderUnderWay>();
    auto done = [self = Ref(this), purchase, order](Response<GetMailPurchaseResponseData> mailbox) {
        if (self) self->OnMailbox(purchase, mailbox);
    };
    startFuture([purchase] { return fetchGoods(*purchase); })->onSuccess(done)->onError([done] {
        done(nullptr);
    });
}

void C_Purchaser::OnMailbox(const Ref<Purchase>& purchase,
                            const Response<GetMailPurchaseResponseData>& mailbox) {
    isDelivering_ = false;
    auto mail = mailOf(*purchase, mailbox);
    if (!mail) return TryAgainLater(purchase);
    store().confirm(purchase->product, purchase->buyer);

    if (mailOf(*purchase, C_DataManager::GetMailPurchaseResponseData)) {  // the mailbox was fetched since
        api::doubtAccount();
        return SayItHasCome(*purchase->product);
    }
    mailbox->Data->Mails.remove(mail);
    C_DataManager::KeepMailPurchases(mailbox);
    EnterIntoAccount(*purchase->product, mail);
}

// The purchase stays open, so the store tells of it at the next start, too. The player hears of it once.
void C_Purchaser::TryAgainLater(const Ref<Purchase>& purchase) {
    constexpr float Pause = 10;  // seconds
    callLater([this, purchase] { Deliver(purchase); }, Pause);
    if (overdue_.insert(purchase->transaction.str()).second) Refuse(PopupContent::VerifyIAP());
}

void C_Purchaser::SayItHasCome(const Product& product) {
    if (product.kind != ProductKind::Subscription)
        tell(SocketO->ShowPopupConfirm, PopupConfirmEnum::GoToMail);
}

void C_Purchaser::EnterIntoAccount(const Product& product, const Ref<MailRewardIAP>& mail) {
    auto account = object()->get<C_DataManager>();
    account->UpdateLastTimePaymentAsync();
    if (auto sold = find(ConfigDataHelper::GetListIAPProduct(), &IAPProduct::ProductID, product.id)) {
        account->UpdateGoldEvent(sold->ID);
        if (sold->ProductType == IAPProductType::StartPack) account->UpdateStartPack(sold->ID);
    }
    account->UpdateMainQuest(questsOfSpending(CurrencyId::Money, 1));
    startFuture([account] {  // who has paid gets others
        if (account) account->RenewOffers();
    });
    account->AddNewMailRewardIAP(mail);
    SayItHasCome(product);
    if (product.kind != ProductKind::Subscription) return;
    startFuture([] {
        return orElse(Response<GetAccountResponseData>(), [] { return api::call(api::GetAccount); });
    })->onSuccess([account, id = product.id](Response<GetAccountResponseData> answer) {
        if (account && answer && answer->Data && answer->Data->AccountInfo)
            account->AddSubscription(answer->Data->AccountInfo->SubAmount, id);
        else
            api::doubtAccount();
    });
}

}
