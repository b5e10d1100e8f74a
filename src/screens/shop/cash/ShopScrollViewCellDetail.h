#pragma once
#include "screens/shop/cash/SpecialPackView.h"

namespace game {

// A page of the cash shop that shows one special pack in full.
class ShopScrollViewCellDetail : public CarouselCell {
    COMPONENT(ShopScrollViewCellDetail, CarouselCell);
    FIELD(view, Ref<SpecialPackView>);
    FIELD(buyBtn, Ref<Button>);
    FIELD(viewBtn, Ref<Button>);  // the whole page: one at the side comes to the middle

public:
    void onFirstFrame() override;
    void onContext(const Ref<Object>& context) override;
    void onRecord(const Ref<Object>& record) override;
    void onPlace(float place) override;

private:
    Ref<ShopScrollViewContext> context_;
    Ref<ShopCellDto> dto_;
    int eventId = 0;  // the pack on show
};

}
