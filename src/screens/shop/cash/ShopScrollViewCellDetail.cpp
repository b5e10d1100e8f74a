/*
 * Fills a carousel page from its record and passes presses on to the shared context, which must be
 * set before the first record arrives.
 */
#include "screens/shop/cash/ShopScrollViewCellDetail.h"
#include "engine/ui/Button.h"

namespace game {

REGISTER_COMPONENT(ShopScrollViewCellDetail);

void ShopScrollViewCellDetail::onFirstFrame() {
    buyBtn->onClick.add([this] {
        if (context_ && dto_) context_->OnPurchase(dto_->id);
    });
    viewBtn->onClick.add([this] {
        if (context_) context_->OnPressedCell(Ref<CarouselCell>(this));
    });
}

void ShopScrollViewCellDetail::onContext(const Ref<Object>& context) {
    context_ = context.as<ShopScrollViewContext>();
}

void ShopScrollViewCellDetail::onRecord(const Ref<Object>& record) {
    dto_ = record.as<ShopCellDto>();
    // A record for the same pack only restarts the countdown; the rest is already drawn.
    if (std::exchange(eventId, dto_->id) == dto_->id) return view->EventLifeTime();
    if (view->Show(*dto_, context_->GetProductByProductID)) view->SetSortingOrder(dto_->currentLayer + 1);
}

// Pages at the sides stand back.
void ShopScrollViewCellDetail::onPlace(float place) {
    CarouselCell::onPlace(place);
    // The middle, .5, keeps full size; .6 gives .952, and from .75 on it stays at .88.
    float aside = std::min(std::abs(place - .5f) * 4, 1.f);
    object()->setLocalScale(Vec3(1 - .12f * aside));
}

}
