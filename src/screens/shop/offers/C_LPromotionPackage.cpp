/*
 * Shows a promotion pack's contents, texts, remaining time and price, and turns a press on its
 * action button into a buy request. SetIAPProduct stores the product that InitPrices and ByClicked
 * look up later. The price is read once, at creation, so it needs the product to be set by then.
 */
#include "screens/shop/offers/C_LPromotionPackage.h"
#include "config/model/Store.h"
#include "config/model/Telemetry.h"
#include "config/rules/Find.h"
#include "engine/device/Store.h"
#include "engine/scene/World.h"
#include "state/queries/Store.h"
#include "state/queries/Times.h"
#include "text/ScreenTexts.h"
#include "widgets/offers/GearTerms.h"
#include "widgets/rewards/C_ItemReward.h"

namespace game {

REGISTER_COMPONENT(C_LPromotionPackage);

void C_LPromotionPackage::SocketLink() {
    SocketO->SetIAPProduct->Register(nullptr, {this, &C_LPromotionPackage::SetIAPProduct});
}
void C_LPromotionPackage::OnComponentCreate() {
    btn_Close->onClick.add([this] { SocketO->HideThis->Publish(); });
    btn_Action->onClick.add({this, &C_LPromotionPackage::ByClicked});
    InitPrices();
}
void C_LPromotionPackage::OnComponentDestroy() {
    SocketI->Dispose();
    SocketO->Dispose();
}

void C_LPromotionPackage::SetIAPProduct(Ref<game::IAPProduct> product) {
    IAPProduct = product;
    // A null product still replaces the old one, and ByClicked then does nothing.
    if (!product) return;
    for (auto& reward : ContentsOf(product))
        instantiate(ItemReward, ItemRewardParent.get())->get<C_ItemReward>()->SetItem(reward);
    auto pack = ConfigDataHelper::GetPromotionPackDetail(product->ItemID);
    if (!pack) return;
    TitleTxt->setText(UITextContent::GetI2(pack->Name));
    DescriptionTxt->setText(UITextContent::GetI2(pack->Detail));
    // The end is the start plus the lifetime: a pack that starts at 08:00 with 36 hours runs out
    // at 20:00 the next day.
    startRoutine(ConfigDataHelper::CountDown(pack->TimeStart.addHours(pack->LifeTimeHour), CountDownTxt));
}

void C_LPromotionPackage::InitPrices() {
    auto product =
        IAPProduct ? find(SocketI->GetProduct->Call(), &Product::id, IAPProduct->ProductID) : nullptr;
    if (product) ActionTxt->setText(product->priceText);
}

void C_LPromotionPackage::ByClicked() {
    auto sold = IAPProduct ? find(ConfigDataHelper::GetStoreProduct(), &StoreProduct::IndipendentID,
                                  IAPProduct->ProductID)
                           : nullptr;
    // The order carries the store's own ID, found through IndipendentID; without a match nothing
    // is published.
    if (!sold) return;
    auto order = make<ShopItemInfo>();
    order->ProductID = order->ID = sold->ID;
    order->Type = ShopType::Gold;
    SocketO->RequestBuyItem->Publish(order);
}

}
