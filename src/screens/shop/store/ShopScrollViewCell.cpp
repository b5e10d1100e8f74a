/*
 * Fills a row of a shop list from its ShopCellDto: name, price, picture, contents and, for a
 * subscription, the time left. The context and the record arrive separately and are kept, so the
 * buttons can tell the context's owner what was pressed. Which parts are filled depends on the
 * widgets that the template has and on the type of the goods. Packs with a special look switch
 * their own extra objects by the pack's id.
 */
#include "screens/shop/store/ShopScrollViewCell.h"
#include "assets/AssetsManager.h"
#include "config/model/Account.h"
#include "config/model/Events.h"
#include "config/model/Rewards.h"
#include "config/model/Store.h"
#include "config/rules/Find.h"
#include "engine/ui/Button.h"
#include "framework/dispatch/RequestResponeHandler.h"
#include "state/queries/Store.h"
#include "state/queries/Times.h"
#include "text/Culture.h"
#include "text/Format.h"
#include "text/ScreenTexts.h"
#include "widgets/offers/GearTerms.h"

namespace game {

REGISTER_COMPONENT(SpecialPackDetailConfig);
REGISTER_COMPONENT(ShopGoldShaderConfig);
REGISTER_COMPONENT(ShopScrollViewStarterPack);
REGISTER_COMPONENT(ShopScrollViewCell);

// ---- what only some packs have

void SpecialPackDetailConfig::Show(bool isOnShow) {
    if (FxGroup) FxGroup->setActive(isOnShow);
}
void ShopGoldShaderConfig::Show(bool isOnShow) {
    SpecialPackDetailConfig::Show(isOnShow);
    if (SaleGroup) SaleGroup->setActive(isOnShow);
}

Ref<ShopGoldShaderConfig> ShopScrollViewStarterPack::GetConfigById(int packId) const {
    return find(shaderConfigs, &ShopGoldShaderConfig::packageId, packId);
}
void ShopScrollViewStarterPack::Show(int packId) const {
    auto shown = GetConfigById(packId);
    // Goes over all configs, not just the one found, so that the effects of a pack shown before go
    // out. With no match, shown is null and everything is hidden.
    for (auto& config : orEmpty(shaderConfigs)) config->Show(config == shown);
}

// ---- a row

void ShopScrollViewCell::onContext(const Ref<Object>& context) {
    context_ = context.as<ShopScrollViewContext>();
}

void ShopScrollViewCell::onFirstFrame() {
    // Wired once, yet dto_ is read at the press: a cell that has been given another record sells
    // the one it shows then.
    buyBtn->onClick.add([this] {
        if (dto_ && context_) context_->OnPurchase(dto_->id);
    });
    if (!viewBtn) return;
    viewBtn->onClick.add([this] {
        if (!dto_ || !context_) return;
        context_->OnViewIndex(index());
        context_->OnViewDetail(dto_);
    });
}

static void showOrHide(const Ref<Label>& label, const Text& text) {
    if (!label) return;
    label->setText(text);
    // The parent is switched, not the label alone, so the ground behind the text goes with it.
    label->object()->parent()->setActive(!text.isEmpty());
}

void ShopScrollViewCell::onRecord(const Ref<Object>& record) {
    dto_ = record.as<ShopCellDto>();
    // Cash rows have no product here, so what follows has to cope with null.
    auto product = dto_->type == ShopType::Cash ? nullptr : ConfigDataHelper::GetIAPProductByID(dto_->id);
    nameTxt->setText(dto_->Name);
    // Without a byAdvert object in the template this stays false, and the row shows the store's
    // price even for a portion that an advert pays for.
    bool isForAdvert = byAdvert && dto_->IsPaidByAdvert();
    priceTxt->setText(isForAdvert ? Text("") : dto_->localizedPriceString);
    if (byAdvert) byAdvert->setActive(isForAdvert);
    if (priceOldTxt) {
        // A result of 0 means that there is no earlier price to show, and the label is hidden.
        double before = ConfigDataHelper::GetPriceBefore(dto_->id, dto_->localizedPrice);
        priceOldTxt->setText(PriceIn(dto_->isoCurrencyCode, before));
        priceOldTxt->object()->setActive(before > 0);
    }
    if (iconImg) iconImg->setPicture(Picture());
    if (amountTxt) amountTxt->setText(Amount(product));
    showOrHide(bonusTxt, dto_->BonusPrice ? "+" + ToText(dto_->BonusPrice) + "%" : Text(""));
    for (auto& mark : orEmpty(bestPrice)) mark->setActive(dto_->IsBestPrice);
    if (auto special = object()->get<ShopScrollViewStarterPack>()) special->Show(dto_->id);
    ShowContents(product);
    if (dto_->type == ShopType::Sub) ShowSubscription(product);
}

// The time left of a subscription counts down only while its cell shows.
void ShopScrollViewCell::onActivated() {
    if (dto_ && dto_->type == ShopType::Sub) ShowSubscription(ConfigDataHelper::GetIAPProductByID(dto_->id));
}

void ShopScrollViewCell::ShowContents(const Ref<IAPProduct>& product) {
    auto rewards = ContentsOf(product);
    for (int i = 0; i < count(itemRewards); ++i) {
        // Slots beyond the number of rewards are switched off: with 4 slots and 2 rewards, slots 2
        // and 3 go. Rewards beyond the number of slots are not shown.
        itemRewards[i]->SetActive(i < count(rewards));
        if (i < count(rewards)) itemRewards[i]->SetItem(rewards[i]);
    }
}

void ShopScrollViewCell::ShowSubscription(const Ref<IAPProduct>& product) {
    auto pack = product
                    ? find(ConfigDataHelper::GetSubscriptionConfig(), &SubscriptionPack::ID, product->ItemID)
                    : nullptr;
    if (detailTxt && pack) detailTxt->setText(UITextContent::GetI2(pack->Detail));
    if (!untilTxt) return;
    int64_t end = 0;  // milliseconds since 1970
    // Of several periods the latest end counts. Without any, end stays 0, which is in 1970, and so
    // the subscription does not run.
    if (product && dto_->SubAmount && dto_->SubAmount.has(product->ProductID))
        for (auto& period : orEmpty(dto_->SubAmount.get(product->ProductID)))
            end = std::max(end, period->Time);
    // Divided as a double, so parts of a second stay: 1500 milliseconds become 1.5 seconds.
    auto until = DateTime::fromUnixSeconds(double(end) / 1000);
    bool runs = until > RequestResponeHandler::UtcNow();
    // This is called again for each record and activation; a countdown from before would go on
    // writing an old time into the label.
    stopRoutines();
    // A space, not an empty text, keeps the ground visible until the countdown writes the time.
    showOrHide(untilTxt, runs ? " " : "");
    if (runs && object()->isActive())
        startRoutine(ConfigDataHelper::CountDown(until, untilTxt, {this, &ShopScrollViewCell::onActivated}));
}

Ref<Sprite> ShopScrollViewCell::Picture() const {
    auto assets = AssetsManager::Instance();
    if (!assets) return nullptr;
    if (dto_->type == ShopType::Cash) return assets->GetSpriteCashById(dto_->id);
    if (dto_->type == ShopType::Gold) return assets->GetSpriteGoldById(dto_->id);
    return assets->GetSpritePackById(dto_->id);
}

Text ShopScrollViewCell::Amount(const Ref<IAPProduct>& product) const {
    auto reward = product ? at(product->Rewards, 0) : nullptr;
    if (reward && reward->RewardType == RewardType::RemoveAds) return "";
    const char* icon = dto_->type == ShopType::Cash   ? "<icon=cash-multiple>"
                       : dto_->type == ShopType::Gold ? "<icon=coin>"
                                                      : "<icon=star>";
    Text amount = WithIcon(icon, Grouped(dto_->RewardAmount));
    // This is 0 for all but gold. A portion of 200 with an extra of 30 shows the coin and 200,
    // then +30 in its own colour.
    int extra = dto_->ExtraGold();
    if (!extra) return amount;
    return amount + " <color=#a9f5d2>+" + Grouped(extra) + "</color>";
}

}
