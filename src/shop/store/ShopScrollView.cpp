/*
 * Shows the shop's products as a scrolling list and keeps track of the selected row. UpdateData
 * hands rows and a shared context to the base view; cells report presses and purchases through
 * that context, and a press comes back as a scroll and a new selection.
 */
#include "shop/store/ShopScrollView.h"
#include "config/model/Store.h"
#include "config/queries/Store.h"
#include "config/rules/Find.h"
#include "engine/ui/Button.h"

namespace game {

REGISTER_COMPONENT(ShopScrollView);
REGISTER_COMPONENT(ShopScrollViewCell);

void ShopScrollViewContext::SetSelectedIndex(int index) {
    // The new index is stored before the listener hears of it, and selecting the same row again
    // does not notify.
    if (std::exchange(selectedIndex, index) != index) OnSelectedIndexChanged(index);
}

void ShopScrollView::UpdateData(const List<Ref<ShopCellDto>>& rows, Ref<ShopScrollViewContext> context) {
    context->OnPressedCell = {this, &ShopScrollView::OnPressedCell};
    setContext(context);
    setRecords(rows);
}

void ShopScrollView::Select(int index) {
    // Uses the context unchecked, so UpdateData has to come first.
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
void ShopScrollView::OnPressedCell(Ref<ShopScrollViewCell> cell) { UpdateSelection(cell->index()); }

// ---- a row

void ShopScrollViewCell::onContext(const Ref<Object>& context) {
    context_ = context.as<ShopScrollViewContext>();
}

void ShopScrollViewCell::onFirstFrame() {
    buyBtn->onClick.add([this] {
        // Reads dto_ at the time of the click, so one listener serves whichever record onRecord
        // set last.
        if (dto_ && context_) context_->OnPurchase(dto_->id);
    });
}

void ShopScrollViewCell::onRecord(const Ref<Object>& record) {
    dto_ = record.as<ShopCellDto>();
    nameTxt->setText(dto_->Name);
    priceTxt->setText(dto_->localizedPriceString);
    auto product = ConfigDataHelper::GetIAPProductByID(dto_->id);
    auto rewards = product ? product->Rewards : nullptr;
    for (int i = 0; i < itemRewards.size(); ++i) {
        // Slots beyond the rewards are switched off, as an earlier record may have used them: with
        // 4 slots and 2 rewards, the last 2 are hidden.
        itemRewards[i]->SetActive(i < count(rewards));
        if (i < count(rewards)) itemRewards[i]->SetItem(rewards[i]);
    }
}

}
