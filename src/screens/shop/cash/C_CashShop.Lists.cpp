// What the tabs of the cash shop show.
#include "screens/shop/cash/C_CashShop.h"
#include "config/model/Account.h"
#include "config/model/Events.h"
#include "config/model/Rewards.h"
#include "config/model/Store.h"
#include "config/model/api/Account.h"
#include "config/model/api/Envelope.h"
#include "config/rules/Find.h"
#include "state/ExtendedPlayerData.h"
#include "state/queries/Adverts.h"
#include "state/queries/Rewards.h"
#include "state/queries/Store.h"
#include "state/queries/Times.h"
#include "text/ScreenTexts.h"
#include "widgets/offers/Offers.h"

namespace game {

// IDs of configured offers with rules of their own. FreePortion has the same value as the advert
// product in RequestBuyItem.
static constexpr int FreePortion = 1, RemoveAds = 10;

void C_CashShop::Display(Tabs tab) {
    if (tab == Tabs::Cash)
        CashDisplay();
    else
        StoreDisplay(tab);
    // Comes last because it reads the rows that the display has just stored. If the display gave
    // up early, the rows from before decide.
    ShowNtf(tab);
}

// ---- cash, for gold

void C_CashShop::CashDisplay() {
    auto offers = ConfigDataHelper::GetCurrencyExchange();
    if (!scrollViewCash || !offers) return;
    auto info = PlayerData ? PlayerData->AccountInfo : nullptr;
    auto rows = Rows::empty();
    for (auto& offer : offers) {
        // The free offer goes once its adverts are used up. While the account is unknown it stays.
        if (offer->ID == FreePortion && info && info->FreeAdCrateRemain <= 0) continue;
        auto row = make<ShopCellDto>();
        row->id = offer->ID;
        row->RewardAmount = offer->TargetAmount;
        row->BonusPrice = offer->BonusPrice;
        row->Name = UITextContent::GetI2(offer->Name);
        row->IsBestPrice = offer->BestPrice;
        row->localizedPriceString = ConfigDataHelper::GetCurrencyFormat(offer->SourceAmount);
        row->type = ShopType::Cash;
        row->currentLayer = currentLayer;
        rows.add(row);
    }
    // If no offer is left, the rows shown before remain.
    if (!rows.isEmpty()) ShowRows(Tabs::Cash, rows);
}

// ---- what the store sells

void C_CashShop::StoreDisplay(Tabs tab) {
    // The store is asked last, since IsStoreReady can start loading it, which is pointless for a
    // tab that cannot be shown.
    if (!ContainerOf(tab) || (tab == Tabs::Event && !specialEvents) || !IsStoreReady()) return;
    // Rows of these tabs depend on the account: SubAmount for subscriptions, the level for
    // experience.
    if (tab == Tabs::Sub || tab == Tabs::Exp) GetAccount();
    auto rows = Rows::empty();
    for (auto& product : orEmpty(ConfigDataHelper::GetListIAPProduct()))
        if (auto row = RowOf(tab, *product)) rows.add(row);
    ShowRows(tab, rows);
}

// Until it is, there is nothing to show; then all is shown anew.
bool C_CashShop::IsStoreReady() {
    // Read anew at each call. RowOf relies on a true result, because it takes the first product
    // without checking that there is one.
    InitProduct = SocketI->GetProduct->Call();
    if (count(InitProduct)) return true;
    // Loading is started only while GetInitIAP reports false, so repeated calls need not start it
    // again.
    if (!SocketI->GetInitIAP->Call()) {
        SocketO->ShowLoading->Publish();
        SocketO->InitIAPProduct->Publish();
    }
    return false;
}

// Null when the tab does not sell it.
Ref<ShopCellDto> C_CashShop::RowOf(Tabs tab, const IAPProduct& product) {
    struct Kind {
        IAPProductType product;
        ShopType row;
    };
    // Indexed by the value of the tab, so the order must follow Tabs. The empty entry is for cash,
    // which Display sends to CashDisplay instead.
    static constexpr std::array<Kind, AllTabs.size()> kinds{
        {{IAPProductType::Gold, ShopType::Gold},
         {},
         {IAPProductType::SubscriptionPack, ShopType::Sub},
         {IAPProductType::Exp, ShopType::Exp},
         {IAPProductType::StartPack, ShopType::Pack}}};
    auto& kind = kinds[size_t(tab)];
    if (product.ProductType != kind.product) return nullptr;
    // What an advert pays for is unknown to the store: there, any product will do.
    auto sold =
        product.ProductID == "admob" ? InitProduct[0] : find(InitProduct, &Product::id, product.ProductID);
    auto row = sold ? ShopCellDto::of(product, *sold, kind.row) : nullptr;
    // Drops the product when the store does not know it or when Describe finds no pack to offer.
    if (!row || !Describe(tab, product, *row)) return nullptr;
    row->currentLayer = currentLayer;
    row->EventData = tab == Tabs::Event ? specialEvents : goldEvents;
    return row;
}

bool C_CashShop::IsOver(const Money& money) const {
    auto info = PlayerData ? PlayerData->AccountInfo : nullptr;
    // An unknown account does not count as used up, so the free gold stays on offer until its
    // count is known to be below 1.
    return (money.ID == FreePortion && info && info->FreeAdGoldRemain < 1) ||
           (money.ID == RemoveAds && player().HavePurchase);
}

// Whoever stands there would pay for nothing.
bool C_CashShop::IsAtHighestLevel() const {
    auto info = PlayerData ? PlayerData->AccountInfo : nullptr;
    // The highest level is the one with no entry after it: with 10 levels, a player at 10 looks
    // for 11 and finds none. The count is needed because with an empty table that search would
    // fail for everybody.
    return info && count(ConfigDataHelper::GetLevelUpRewards()) &&
           !ConfigDataHelper::GetLevelUpRewardByLevel(info->Level + 1);
}

// Fills a row from the pack behind the product; false when there is none to be had.
bool C_CashShop::Describe(Tabs tab, const IAPProduct& product, ShopCellDto& row) const {
    // Works for each kind of pack that has a Name and a BestPrice, and turns a failed search into
    // false.
    auto describe = [&](const auto& pack) {
        if (!pack) return false;
        row.Name = UITextContent::GetI2(pack->Name);
        row.IsBestPrice = pack->BestPrice;
        return true;
    };
    int id = product.ItemID;
    if (tab == Tabs::Exp)
        return !IsAtHighestLevel() && describe(find(ConfigDataHelper::GetExpPackConfig(), &ExpPack::ID, id));
    if (tab == Tabs::Gold) {
        auto money = find(ConfigDataHelper::GetMoneyConfig(), &Money::ID, id);
        // The order matters: describe rejects a null pack before IsOver looks into it.
        if (!describe(money) || IsOver(*money)) return false;
        row.BonusPrice = money->BonusPrice;
        return true;
    }
    if (tab == Tabs::Sub) {
        row.RewardAmount = -1;
        if (PlayerData && PlayerData->AccountInfo) row.SubAmount = PlayerData->AccountInfo->SubAmount;
        return describe(find(ConfigDataHelper::GetSubscriptionConfig(), &SubscriptionPack::ID, id));
    }
    // Only the event tab gets this far. Its products are described by the running offer, not by a
    // pack.
    auto offer = OfferAbout(id, specialEvents);
    if (!offer) return false;
    row.Name = UITextContent::GetI2(offer->Title);
    row.IsBestPrice = true;
    return true;
}

// ---- showing them

static void fill(const List<Ref<ShopScrollViewCell>>& cells, const List<Ref<ShopCellDto>>& rows,
                 const Ref<ShopScrollViewContext>& context) {
    // The cells are fixed in number. With 6 cells and 4 rows, cells 4 and 5 are hidden; rows
    // beyond the last cell are not shown.
    for (int i = 0; i < count(cells); ++i) {
        cells[i]->object()->setActive(i < rows.size());
        if (i >= rows.size()) continue;
        cells[i]->onContext(context);
        cells[i]->onRecord(rows[i]);
    }
}

void C_CashShop::ShowRows(Tabs tab, const Rows& rows) {
    // Kept for ShowNtf and for HandlePurchaseStore, which finds the pressed product here.
    cellData[size_t(tab)] = rows;
    auto& context = contexts[size_t(tab)];
    context->selectedIndex = 0;
    // Gold and cash fill fixed cells; the other tabs use a scrolling list.
    if (tab == Tabs::Gold) return fill(ShopGold_scroll, rows, context);
    if (tab == Tabs::Cash) return fill(ShopCash_scroll, rows, context);
    auto list = ScrollViewOf(tab);
    list->UpdateData(rows, context);
    list->UpdateSelection(0);
    if (tab == Tabs::Event) ShowEventRows(rows);
}

void C_CashShop::ShowEventRows(const Rows& rows) {
    if (ShowsDetails()) scrollViewEventDetail->UpdateData(rows, contexts[size_t(Tabs::Event)]);
    // The wish to open a certain event waits in viewItemId until its tab is on and has rows.
    if (!IsOn(Tabs::Event) || rows.isEmpty() || !viewItemId) return;
    // Cleared even if no row matches, so that a later refresh does not open the event again.
    int wanted = std::exchange(viewItemId, 0);
    auto row = std::ranges::find_if(rows.span(), [&](auto& row) { return row->id == wanted; });
    if (row != rows.span().end()) HandleViewEvent(int(row - rows.span().begin()));
}

// The badges say that more is to be had for the money than usual.
void C_CashShop::ShowNtf(Tabs tab) {
    // Other tabs have no badge.
    auto badge = tab == Tabs::Gold ? goldNtfObject : tab == Tabs::Cash ? cashNtfObject : nullptr;
    if (!badge) return;
    auto hasBonus = [](auto& row) { return row->BonusPrice != 0; };
    // One row with a bonus is enough. Gold also gets its badge from a gold event alone, whatever
    // its rows say.
    badge->setActive(std::ranges::any_of(orEmpty(cellData[size_t(tab)]).span(), hasBonus) ||
                     (tab == Tabs::Gold && count(goldEvents)));
}

}
