#pragma once
#include "framework/entity/Entity.h"
#include "screens/shop/cash/SpecialPackView.h"
#include "wiring/holders/ShopHolders.h"

namespace game {

// A panel that shows one special pack, for screens other than the cash shop. Whoever places it gives it rows,
// finds it the store's products, and lets the cash shop hear what it publishes.
class C_SpecialPackDetail : public TMK_UIComponent {
    COMPONENT(C_SpecialPackDetail, TMK_UIComponent);
    INPUTS(SocketI_SpecialPackDetail);
    OUTPUTS(SocketO_SpecialPackDetail);
    FIELD(view, Ref<SpecialPackView>);
    FIELD(buyBtn, Ref<Button>);
    OPTIONAL_FIELD(backBtn, Ref<Button>);
    OPTIONAL_FIELD(backBtn2, Ref<Button>);

public:
    void SocketLink() override;
    void SocketUnlink() override { SocketO->UnRegisterHandlers(); }
    void OnComponentCreate() override;
    void OnComponentDestroy() override;

private:
    void OnShowPackDetail(Ref<ShopCellDto> row);
    void SetSortingOrder(int order) { view->SetSortingOrder(order); }
    void HandleBackBtnClicked();

    int eventId = 0;  // the pack shown last
};

}
