#include "screens/shop/store/ShopScrollView.h"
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

void ShopScrollViewContext::SetSelectedIndex(int index) {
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
