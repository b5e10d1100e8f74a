// Offers of more gold for the same money.
#include "screens/shop/offers/C_LPopupOffer.h"
#include "assets/AssetsManager.h"
#include "config/model/Events.h"
#include "config/model/Rewards.h"
#include "config/model/Store.h"
#include "config/rules/Find.h"
#include "engine/device/Store.h"
#include "state/Config.h"
#include "state/queries/Events.h"
#include "state/queries/Rewards.h"
#include "state/queries/Store.h"
#include "state/queries/Times.h"
#include "text/ArsenalTexts.h"
#include "text/Casing.h"
#include "text/ScreenTexts.h"
#include "widgets/offers/Offers.h"

namespace game {

// An offer not worth showing passes straight on: showIndex already points past this page when the
// method runs, so CancelButtonClicked opens the next one instead of coming back here.
void C_LPopupOffer::UpdateGoldContent(const Ref<EventData>& offer) {
    if (!IsWorthShowing(offer)) return CancelButtonClicked();
    ShowOnly(contentGoldObj);
    bool isForBuyers = offer->EventType == EventType::HavePurchase;
    titleTxt->object()->setActive(!isForBuyers);
    buyerTitleTxt->object()->setActive(isForBuyers);
    for (auto& title : {titleTxt, buyerTitleTxt}) title->setText(toUpper(offer->Title));
    SomeText->setText(UITextContent::GetI2(offer->Content));
    ShowGoldPicture(*offer);
    OnDecline(noBtn, offer, goldOfferDontShowAgain);

    // This is the general caption. It has to be set before ShowProductBonus runs, which replaces
    // it with the store's price when the store knows the product.
    auto caption = byBtn->object()->getBelow<Label>();
    caption->setText(toUpper(ButtonContent::BuyNow()));
    bool isProduct = offer->EventType == EventType::ByMoneyX;
    // The lower part has two sets of objects, one for a single product and one for a bonus on
    // everything. Both are switched for each page, since the page before may have used the other
    // set.
    for (auto& part : {rewardDaily, oldrewardDaily, iconExtraDaily, ImageGoldDaily})
        part->setActive(isProduct);
    for (auto& part :
         {Ref(rewardTxt->object()), Ref(oldRewardTxt->object()), iconExtra, Ref(ImageGold->object())})
        part->setActive(!isProduct);
    if (isProduct)
        ShowProductBonus(*offer);
    else
        ShowGeneralBonus(*offer);
    // All gold pages share this button. Without the removal, one press would also carry out the
    // offers of the pages before.
    byBtn->onClick.removeAll();
    byBtn->onClick.add([this, offer] { BuyGold(*offer); });
    StartCountDown(*offer, timeTxt);
}

// The second argument of `at` picks the entry that names the subject: a weapon id for
// NotByWeapons, otherwise the number of a gold picture. The comparison with HavePurchase relies on
// the order of the EventType values, so a new value placed below it would get a gold picture too.
// A subject of 3 shows picture 3, a subject of 0 shows picture 7, and later types clear the image.
void C_LPopupOffer::ShowGoldPicture(const EventData& offer) {
    constexpr int Hoard = 7;
    auto assets = AssetsManager::Instance();
    if (!assets) return;
    int subject = at(offer.Parameters, 1);
    rawImage->setPicture(offer.EventType == EventType::NotByWeapons ? assets->GetImageWeaponById(subject)
                         : offer.EventType <= EventType::HavePurchase
                             ? assets->GetSpriteGoldById(subject >= 1 ? subject : Hoard)
                             : nullptr);
}

// One product with more in it: it is sold here.
void C_LPopupOffer::ShowProductBonus(const EventData& offer) {
    auto sold = ConfigDataHelper::GetIAPProductByID(at(offer.Parameters, 1));
    if (!sold || !count(sold->Rewards)) return;
    if (auto product = SocketI->GetProductByProductID->Call(sold->ProductID))
        byBtn->object()->getBelow<Label>()->setText(product->priceText);
    // With 500 in the product and a bonus of 100, the page shows 600 beside the old 500, and the
    // badge reads 20%. The share is rounded, not cut, so that a float just below 20 does not read
    // 19%.
    int base = sold->Rewards[0]->QuantityMin, bonus = offer.ItemEffects[0]->QuantityMin;
    ValueGold->setText(ConfigDataHelper::GetCurrencyFormat(base + bonus));
    ValueOld->setText(ConfigDataHelper::GetCurrencyFormat(base));
    // An empty base has no percentage, and the division below would have nothing to divide by.
    if (base == 0) return extraTextDaily->setText("");
    extraTextDaily->setText(
        std::to_string(int(std::nearbyint((float(base + bonus) / float(base) - 1) * 100))) + "%");
}

// All products bring more: they are sold in the cash shop.
void C_LPopupOffer::ShowGeneralBonus(const EventData& offer) {
    Text bonus = ConfigDataHelper::GetNameItemOfferByRewardItem(offer.ItemEffects[0]);
    extraText->setText(bonus);
    rewardTxt->setText(bonus);
    oldRewardTxt->setText(UITextContent::BonusNow());
}

// The page itself does not turn here. For a purchase that happens when the mail purchases change,
// and after a visit to the cash shop when that layer is destroyed.
void C_LPopupOffer::BuyGold(const EventData& offer) {
    int subject = at(offer.Parameters, 1);
    switch (offer.EventType) {
    case EventType::ByMoney:
    case EventType::NotPurchase:
    case EventType::HavePurchase:
        return SocketO->ShowCashShop->Publish(ShopTab::Tabs::Gold, 0);
    case EventType::ByMoneyX:
    case EventType::ByStarterPack:
        return SocketO->BuyProduct->Publish(subject);
    case EventType::NotByWeapons:
        return SocketO->ShowArsenal->Publish(subject);
    }
}

}
