/*
 * Connects a panel for one pack to its sockets: a row that comes in is shown by the view, and the
 * buy button publishes the id of that pack.
 */
#include "screens/shop/cash/C_SpecialPackDetail.h"
#include "engine/ui/Button.h"

namespace game {

REGISTER_COMPONENT(C_SpecialPackDetail);

void C_SpecialPackDetail::SocketLink() {
    SocketO->ShowPackDetail->Register({this, &C_SpecialPackDetail::OnShowPackDetail});
    SocketO->SetSortingOrder->Register({this, &C_SpecialPackDetail::SetSortingOrder});
}

void C_SpecialPackDetail::OnComponentCreate() {
    for (auto& button : {backBtn, backBtn2})
        if (button) button->onClick.add({this, &C_SpecialPackDetail::HandleBackBtnClicked});
    buyBtn->onClick.add([this] { SocketO->PurchaseEvent->Publish(eventId); });
}
void C_SpecialPackDetail::OnComponentDestroy() {
    SocketI->Dispose();
    SocketO->Dispose();
}

void C_SpecialPackDetail::OnShowPackDetail(Ref<ShopCellDto> row) {
    auto findProduct = [this](Text id) { return SocketI->GetProductByProductID->Call(id); };
    // The id changes only when the view accepted the row, so buying refers to the pack on show.
    if (view->Show(*row, findProduct)) eventId = row->id;
}

void C_SpecialPackDetail::HandleBackBtnClicked() {
    // The view leaves weapon cells alone on a panel, so they are cleared here.
    view->HideRewards();
    SocketO->EnableEvent->Publish();
    object()->setActive(false);
}

}
