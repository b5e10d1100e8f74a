// What happens when the player presses a price in the cash shop.
#include "screens/shop/cash/C_CashShop.h"
#include "account/Answer.h"
#include "config/model/Account.h"
#include "config/model/Events.h"
#include "config/model/Rewards.h"
#include "config/model/Store.h"
#include "config/model/Telemetry.h"
#include "config/model/api/Account.h"
#include "config/model/api/Envelope.h"
#include "config/model/api/Rewards.h"
#include "config/rules/Find.h"
#include "state/queries/Adverts.h"
#include "state/queries/Events.h"
#include "state/queries/Store.h"
#include "text/PopupTexts.h"
#include "widgets/GrantedRewards.h"
#include "widgets/ServerRequest.h"
#include "widgets/offers/Offers.h"
#include <charconv>

namespace game {

// Bundles a purchase for RequestBuyItem. The amount goes into both ID and Value.
static Ref<ShopItemInfo> order(int product, ShopType type, int amount, int price) {
    auto order = make<ShopItemInfo>();
    order->ProductID = product;
    order->ID = amount;
    order->Type = type;
    order->Price = float(price);
    order->Value = float(amount);
    return order;
}

// Cash is exchanged for gold the player already has; the other tabs sell through the store.
void C_CashShop::HandlePurchase(Tabs tab, int id) {
    if (tab == Tabs::Cash)
        HandlePurchaseCash(id);
    else
        HandlePurchaseStore(tab, id);
}

void C_CashShop::HandlePurchaseCash(int id) {
    auto offer = find(ConfigDataHelper::GetCurrencyExchange(), &CurencyExchange::ID, id);
    // Called before PlayerData is read below. An unknown offer or a missing account ends the
    // purchase silently.
    GetAccount();
    if (!offer || !PlayerData || !PlayerData->AccountInfo) return;
    // Having exactly the price is enough: 500 gold buys an offer at 500, while 499 leads to the
    // popup.
    if (PlayerData->AccountInfo->Gold < offer->SourceAmount)
        return SocketO->ShowPopupConfirm->Publish(PopupConfirmEnum::MoreGold);
    RequestBuyItem(order(id, ShopType::Cash, offer->TargetAmount, offer->SourceAmount));
}

// The price when it is a plain number, else 0.
static int plainPrice(const Text& text) {
    int price = 0;
    auto digits = text.view();
    auto end = digits.data() + digits.size();
    // The number must fill the whole text. "499" gives 499, but "4.99" stops at the point and
    // "$4.99" fails at once, so both give 0, as do an empty text and a number too large for int.
    auto [stop, error] = std::from_chars(digits.data(), end, price);
    return error == std::errc() && stop == end ? price : 0;
}

void C_CashShop::HandlePurchaseStore(Tabs tab, int id) {
    // Searches the rows ShowRows last stored for the tab, as those are what the player can press.
    auto row = find(cellData[size_t(tab)], &ShopCellDto::id, id);
    if (!row) return;
    auto offer = tab == Tabs::Event ? OfferAbout(id, specialEvents) : nullptr;
    // An offer can run out while its row is still on the screen, so the time is tested again at
    // the press.
    if (offer && ConfigDataHelper::IsExpired(offer->TimeStart, offer->LifeTimeHour))
        return SocketO->ShowPopupOk->Publish(PopupContent::NotPurchasing());
    RequestBuyItem(order(id, row->type, row->RewardAmount, plainPrice(row->localizedPriceString)));
}

void C_CashShop::RequestBuyItem(const Ref<ShopItemInfo>& order) {
    constexpr int ForAnAdvert = 1;
    bool isCash = order->Type == ShopType::Cash;
    // Product 1 is paid for with an advert, but only for cash and gold: 1 as Gold asks for
    // FreeGold, while 1 as Exp goes to the store like any other product.
    if (order->ProductID == ForAnAdvert && (isCash || order->Type == ShopType::Gold))
        AdsButtonClicked(isCash ? AdmobRequestType::FreeCash : AdmobRequestType::FreeGold);
    else if (isCash)
        UpdateCash(order->ProductID);
    else
        SocketO->RequestBuyItem->Publish(order);
}

void C_CashShop::UpdateCash(int exchangeId) {
    // The server makes the exchange, and the popup shows the amount it reports, not the one in the
    // offer.
    askServer(this, SocketI->UpdateCash, exchangeId)->then([this](Ref<ShopCashResponseData> bought) {
        int cash = bought->CashReward;
        SocketO->ShowPopupReward->Publish(
            {make<RewardItem>(RewardType::Currency, int(CurrencyId::Cash), cash, cash, cash)});
    });
}

// ---- for an advert

void C_CashShop::AdsButtonClicked(AdmobRequestType purpose) {
    // The advert's callback does not say what it was for, so the purpose is kept until
    // OnVideoRewarded.
    admobRequestType = purpose;
    // With no advert loaded, this press only requests one.
    if (auto adverts = AdmobManager::Instance())
        adverts->RewardedAdIsLoaded() ? adverts->ShowFor(this) : adverts->RequestRewardedAd();
}

void C_CashShop::OnVideoRewarded() {
    // Clearing the purpose while reading it keeps a second callback from claiming again; with None
    // nothing is asked.
    auto purpose = std::exchange(admobRequestType, AdmobRequestType::None);
    if (purpose == AdmobRequestType::FreeCash)
        askServer(this, SocketI->AdRewardFreeCrate, ConfigDataHelper::GetAdUnitFreeCrate())
            ->then([this](Ref<AdRewardFreeCrateResponseData> got) {
                OnFreeReward(Tabs::Cash, got->QuantityReward);
            });
    else if (purpose == AdmobRequestType::FreeGold)
        askServer(this, SocketI->AdRewardFreeGold, ConfigDataHelper::GetAdUnitFreeGold())
            ->then(
                [this](Ref<ClaimRewardsResponseData> got) { OnFreeReward(Tabs::Gold, got->QuantityReward); });
}

void C_CashShop::OnFreeReward(Tabs tab, const List<int>& quantities) {
    auto rewards = tab == Tabs::Cash ? ConfigDataHelper::GetListRewardFreeCrate(0)
                                     : ConfigDataHelper::GetListRewardFreeGold();
    // Either list may be null and then counts as empty.
    SocketO->ShowPopupReward->Publish(WithAmounts(orEmpty(rewards), orEmpty(quantities)));
    // The account comes before the redraw, because Display uses its remaining free adverts to
    // decide whether the free row still appears.
    GetAccount();
    Display(tab);
}

}
