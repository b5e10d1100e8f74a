// Starter packs, the three of a group on one page.
#include "screens/shop/offers/C_LPopupOffer.h"
#include "config/model/Events.h"
#include "config/model/Rewards.h"
#include "config/model/Store.h"
#include "config/rules/Find.h"
#include "engine/device/Store.h"
#include "state/Config.h"
#include "state/queries/Events.h"
#include "state/queries/Store.h"
#include "text/PopupTexts.h"
#include "text/ScreenTexts.h"
#include "widgets/offers/Offers.h"

namespace game {

// The first offer stands for the whole group: its key holds the choice not to see the group again,
// and its end is the one counted down. The group must therefore not be empty, which
// GroupSpecialEvents ensures by adding an offer to each group it makes.
void C_LPopupOffer::UpdateSpecialContent(const Offers& group) {
    if (Config::GetBool(OfferKey(*group[0]), false)) return Hide();
    ShowOnly(contentStartPackObj);
    auto cells = List<Ref<ShopCellDto>>::empty();
    for (auto& product : orEmpty(ConfigDataHelper::GetListIAPProduct()))
        if (auto cell = CellOf(product, group)) cells.add(cell);
    contextEvent->selectedIndex = 0;
    // The handlers hold the popup and the popup holds the context, a circle that
    // OnComponentDestroy breaks by letting the context go.
    contextEvent->OnPurchase = {this, &C_LPopupOffer::HandlePurchaseEvent};
    contextEvent->OnViewDetail = {this, &C_LPopupOffer::HandleViewEvent};
    scrollViewEvent->UpdateData(cells, contextEvent);
    scrollViewEvent->UpdateSelection(0);
    OnDecline(noByStarterPackBtn, group[0], starterPackDontShowAgain);
    StartCountDown(*group[0], starterPackTimeTxt);
}

// Null unless the product is a starter pack of the group that the store sells.
Ref<ShopCellDto> C_LPopupOffer::CellOf(const Ref<IAPProduct>& product, const Offers& group) {
    if (product->ProductType != IAPProductType::StartPack) return nullptr;
    auto offer = OfferAbout(product->ItemID, group);
    auto sold = SocketI->GetProductByProductID->Call(product->ProductID);
    // Both must be there: an offer of this group about the product's item, and the store's own
    // entry, from which the cell is made together with the configured product.
    auto cell = offer && sold ? ShopCellDto::of(*product, *sold, ShopType::Pack) : nullptr;
    if (!cell) return nullptr;
    cell->Name = UITextContent::GetI2(offer->Title);
    cell->IsBestPrice = true;
    cell->EventData = group;
    return cell;
}

// The account's own list no longer knows what is over.
void C_LPopupOffer::HandlePurchaseEvent(int id) {
    // Time may have run out while the page stood open, so the end is checked again at the press,
    // over all groups. An id that belongs to no expired offer goes on to the store.
    for (auto& group : groups_)
        if (auto offer = OfferAbout(id, group);
            offer && ConfigDataHelper::IsExpired(offer->TimeStart, offer->LifeTimeHour))
            return SocketO->ShowPopupOk->Publish(PopupContent::NotPurchasing());
    SocketO->BuyProduct->Publish(id);
}

void C_LPopupOffer::HandleViewEvent(Ref<ShopCellDto> cell) {
    SocketO->ShowCashShop->Publish(ShopTab::Tabs::Event, cell->id);
    Hide();
}

}
