/*
 * Draws one special pack from its row. Show first looks for the offer about the pack and gives up
 * without it; then it fills in picture, name, price and contents from the configuration and the
 * store's product, and starts the countdown. The offer is kept, so that EventLifeTime can be
 * called again without drawing the rest anew.
 */
#include "screens/shop/cash/SpecialPackView.h"
#include "assets/AssetsManager.h"
#include "config/model/Events.h"
#include "config/model/Rewards.h"
#include "config/model/Store.h"
#include "config/rules/Find.h"
#include "engine/ui/Canvas.h"
#include "state/queries/Store.h"
#include "state/queries/Times.h"
#include "text/Culture.h"
#include "text/Format.h"
#include "text/PopupTexts.h"
#include "widgets/offers/GearTerms.h"
#include "widgets/offers/Offers.h"

namespace game {

REGISTER_COMPONENT(SpecialPackView);

bool SpecialPackView::Show(const ShopCellDto& row, const FindProduct& findProduct) {
    auto offer = OfferAbout(row.id, row.EventData);
    if (!offer) return false;
    currentEvenData = offer;
    object()->setActive(true);
    auto product = ConfigDataHelper::GetIAPProductByID(row.id);
    if (product) ShowPack(product, row, findProduct(product->ProductID));
    if (product || !isPanel) EventLifeTime();
    return true;
}

void SpecialPackView::ShowPack(const Ref<IAPProduct>& product, const ShopCellDto& row,
                               const Ref<Product>& sold) {
    if (auto assets = AssetsManager::Instance()) packIconImg->setPicture(assets->GetSpritePackById(row.id));
    nameTxt->setText(row.Name);
    constexpr std::array Tinted{10001, 10002, 10004};
    // The place in the list is also the place of the colour: 10004 gives 2. Any other pack gives
    // 3, which is out of range for three colours, so its ground stays as it is.
    auto tint = std::ranges::find(Tinted, row.id) - Tinted.begin();
    if (!isPanel && Img_bg && tint < count(Color_bg)) Img_bg->setColor(Color_bg[int(tint)]);
    if (sold) ShowPrice(*sold, row.id);
    ShowRewards(ContentsOf(product));
    for (auto& config : orEmpty(fxConfigs)) config->Show(config->packageId == row.id);
}

// ---- the price

void SpecialPackView::ShowPrice(const Product& sold, int packId) {
    auto write = isPanel ? PriceWithCode : PriceIn;
    priceTxt->setText(write(sold.currency, sold.price));
    // Zero or less means that there is no earlier price to show; pages then hide the old price and
    // the sale badge.
    double before = ConfigDataHelper::GetPriceBefore(packId, sold.price);
    if (before > 0) priceOldTxt->setText(write(sold.currency, before));
    if (isPanel) return;
    priceOldTxt->object()->setActive(before > 0);
    if (saleOffGO) saleOffGO->setActive(before > 0);
    auto pack = ConfigDataHelper::GetPromotionPackDetail(packId);
    if (bounusPercentAmountTxt && pack) bounusPercentAmountTxt->setText(ToText(pack->DiscountPercent) + "%");
}

// ---- what is inside

void SpecialPackView::HideRewards() {
    for (auto& cells : {itemRewards, itemRewardsWeapon})
        for (auto& cell : orEmpty(cells)) cell->SetActive(false);
}

// A weapon has a cell of its own in place of the usual one.
void SpecialPackView::ShowRewards(const List<Ref<RewardItem>>& rewards) {
    if (!isPanel) HideRewards();
    // Cells beyond the last reward are switched off: with two rewards and four cells, the cells 2
    // and 3.
    for (int i = rewards.size(); i < count(itemRewards); ++i) itemRewards[i]->SetActive(false);
    for (int i = 0; i < rewards.size(); ++i) {
        // A weapon further back than the weapon cells reach uses the usual cell. Rewards without
        // any cell are skipped.
        bool isWeapon = rewards[i]->RewardType == RewardType::Weapon && i < count(itemRewardsWeapon);
        auto cell = at(isWeapon ? itemRewardsWeapon : itemRewards, i);
        if (!cell) continue;
        cell->SetActive(true);
        cell->SetItem(rewards[i]);
    }
}

// ----

void SpecialPackView::EventLifeTime() {
    if (!currentEvenData) return;
    // The view is used again for other packs, so the former countdown must end before a new one
    // writes to the same label.
    stopRoutines();
    auto end = currentEvenData->TimeStart.addHours(currentEvenData->LifeTimeHour);
    startRoutine(
        ConfigDataHelper::CountDown(end, Time, [text = Time] { text->setText(PopupContent::Expired()); }));
}

void SpecialPackView::SetSortingOrder(int order) {
    for (auto& canvas : orEmpty(myCanvas)) canvas->setSortingOrder(order);
}

}
