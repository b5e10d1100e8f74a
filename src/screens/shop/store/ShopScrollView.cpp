/*
 * Turns products of the configuration into rows for the shop's lists and keeps track of the
 * selected row. A pressed cell calls back through the context; the list then scrolls to it, notes
 * the index in the context and refreshes. UpdateData has to come before any selection, because it
 * sets the context that Select uses.
 */
#include "screens/shop/store/ShopScrollView.h"
#include "config/model/Events.h"
#include "config/model/Rewards.h"
#include "config/model/Store.h"
#include "config/rules/Find.h"
#include "state/queries/Store.h"

namespace game {

REGISTER_COMPONENT(ShopScrollView);

Ref<ShopCellDto> ShopCellDto::of(const IAPProduct& product, const Product& sold, ShopType type) {
    auto entry = find(ConfigDataHelper::GetStoreProduct(), &StoreProduct::IndipendentID, product.ProductID);
    if (!entry) return nullptr;
    auto row = make<ShopCellDto>();
    row->id = entry->ID;
    row->RewardAmount = count(product.Rewards) ? product.Rewards[0]->QuantityMin : 0;
    row->localizedPriceString = sold.priceText;
    row->isoCurrencyCode = sold.currency;
    row->localizedPrice = sold.price;
    row->type = type;
    row->productType = product.ProductType;
    return row;
}

int ShopCellDto::ExtraGold() const {
    int extra = 0;
    for (auto& event : orEmpty(type == ShopType::Gold ? EventData : nullptr)) {
        int product = at(event->Parameters, 1);  // 0: any
        auto effect = at(event->ItemEffects, 0);
        if (!effect || (product && product != id)) continue;
        bool isShare = effect->RewardType == RewardType::Scale;
        // Of 200 gold, a share of 15 adds 200 * 15 / 100 = 30, while an amount of 15 adds just 15.
        // Several events add up, and each share is taken of the plain RewardAmount, not of the sum
        // so far.
        extra += isShare ? RewardAmount * effect->QuantityMin / 100 : effect->QuantityMin;
    }
    return extra;
}

void ShopScrollViewContext::SetSelectedIndex(int index) {
    // The new index is stored before anyone is told, so a listener that sets the same index again
    // ends here and does not loop.
    if (std::exchange(selectedIndex, index) != index) OnSelectedIndexChanged(index);
}

void ShopScrollView::UpdateData(const List<Ref<ShopCellDto>>& rows, Ref<ShopScrollViewContext> context) {
    context->OnPressedCell = {this, &ShopScrollView::OnPressedCell};
    setContext(context);
    setRecords(rows);
}

// List and context hold each other.
void ShopScrollView::onDestroyed() { setContext(nullptr); }

void ShopScrollView::Select(int index) {
    context().as<ShopScrollViewContext>()->SetSelectedIndex(index);
    refresh();
}
void ShopScrollView::UpdateSelection(int index) {
    scroller()->scrollTo(index, scrollToDuration);
    Select(index);
}
void ShopScrollView::ForceUpdateSelection(int index) {
    scroller()->scrollTo(index);
    Select(index);
}
void ShopScrollView::OnPressedCell(Ref<CarouselCell> cell) { UpdateSelection(cell->index()); }

}
