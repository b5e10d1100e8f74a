// A weapon for less gold: the weapon itself, what it can do, and its price.
#include "screens/shop/offers/C_LPopupOffer.h"
#include "assets/AssetBundleLoading.h"
#include "assets/AssetsManager.h"
#include "battle/effects/PooledObjects.h"
#include "config/model/Account.h"
#include "config/model/Events.h"
#include "config/model/Mail.h"
#include "config/model/Rewards.h"
#include "config/model/Store.h"
#include "config/model/Weapons.h"
#include "config/model/api/Account.h"
#include "config/model/api/Arsenal.h"
#include "config/model/api/Envelope.h"
#include "config/model/api/Rewards.h"
#include "config/rules/Find.h"
#include "config/rules/Prices.h"
#include "engine/device/Store.h"
#include "engine/draw/Picture.h"
#include "engine/scene/World.h"
#include "engine/ui/Ui.h"
#include "engine/view/Camera.h"
#include "net/api/Orders.h"
#include "state/Config.h"
#include "state/queries/Store.h"
#include "state/queries/Times.h"
#include "state/queries/Weapons.h"
#include "text/PopupTexts.h"
#include "text/ScreenTexts.h"
#include "widgets/ServerRequest.h"
#include "widgets/WeaponStats.h"
#include "widgets/items/ItemModel.h"
#include "widgets/offers/Backstage.h"
#include "widgets/offers/GearTerms.h"
#include "widgets/offers/Offers.h"

namespace game {

// Fills the page in a fixed order: the weapon is found first, since the arrangement, the model,
// the statistics and the price all read currentWeaponInSD. A trial skips the check of its worth
// and has no countdown, and declining it asks for confirmation.
void C_LPopupOffer::UpdateWeaponContent(const Ref<EventData>& offer) {
    if (!isTrial_ && !IsWorthShowing(offer)) return CancelButtonClicked();
    // This has to come before currentWeaponInSD changes, because the listener is removed by the id
    // of the weapon shown until now.
    StopAwaitingModel();
    currentWeaponInSD = ConfigDataHelper::GetWeaponById(at(offer->Parameters, 1));
    if (!currentWeaponInSD || WasBoughtForMoney()) return CancelButtonClicked();
    ShowOnly(contentWeaponObj);
    // It comes up by itself, maybe under a press that was meant for the menu, and takes gold without asking.
    byWeaponBtn->setInteractable(false);
    callLater([this] { byWeaponBtn->setInteractable(true); }, TimeToSee);
    weaponNameTxt->setText(offer->Title);
    ArrangeWeaponPage();
    InitArmorFromPool();
    ShowItemStats();
    ShowWeaponPrice(offer);
    weaponOfferDontShowAgain->object()->setActive(!isTrial_);  // that one comes once anyway
    if (!isTrial_) {
        OnDecline(notByBtn, offer, weaponOfferDontShowAgain);
        return StartCountDown(*offer, countDownTxt);
    }
    countDownTxt->setText(UITextContent::ui_one_time_offer());
    notByBtn->onClick.removeAll();
    notByBtn->onClick.add([this] {
        SocketO->ShowPopupConfirmWithContentAction->Publish(PopupContent::ui_purchase_tryweapon_cancel(),
                                                            {this, &C_LPopupOffer::DeclineTrial}, nullptr);
    });
}

// Clears the list behind the input, not WeaponEvents, which is only the popup's copy. Hide is
// called directly, so neither another page nor the news feed follows.
void C_LPopupOffer::DeclineTrial() {
    SocketI->GetTryWeaponEvents->Call().clear();  // it does not come again
    Hide();
}

// Once it was, all screens sell it for gold, until the game starts again.
bool C_LPopupOffer::WasBoughtForMoney() {
    if (!currentWeaponInSD || currentWeaponInSD->ProductID.isEmpty() || !MailPurchases) return false;
    // An empty id has been ruled out above; searching for an empty text succeeds at once, and any
    // mail would count as a purchase of this weapon.
    auto product = currentWeaponInSD->ProductID.view();
    for (auto& mail : orEmpty(MailPurchases->Mails))
        if (mail->ProductID.view().find(product) != std::string_view::npos) {
            // `product` is a view into the text replaced here and must not be read afterwards; the
            // method returns at once.
            currentWeaponInSD->ProductID = "";
            return true;
        }
    return false;
}

// ---- arrangement

// Long weapons lie across the page, above what they can do; those that stand upright have it beside them.
void C_LPopupOffer::ArrangeWeaponPage() {
    static constexpr int Upright[] = {53, 56, 57, 58, 66};
    // The count is 0 or 1, as no id stands twice in the list, and becomes the choice between the
    // two layouts.
    bool isUpright = std::ranges::count(Upright, currentWeaponInSD->Id);
    auto place = [&](const Ref<WeaponAbility>& row, Vec2 upright, Vec2 across) {
        Rectangle::of(*row->object())->setAnchoredPosition(isUpright ? upright : across);
    };
    place(damageInfo, {527.45f, 80}, {161.95f, -108.0132f});
    place(fireRateInfo, {527.45f, -7}, {511.65f, -108.0132f});
    place(radiusEffectInfo, {527.45f, -96}, {161.95f, -182.0132f});
    place(reloadInfo, {527.45f, -96}, {161.95f, -182.0132f});  // one of these two shows
    place(magazineInfo, {527.45f, -182.01f}, {511.65f, -182.0132f});
    bgOption->setSizeDelta({1292, isUpright ? 370.5668f : 171});
    bgOption->object()->setLocalPosition({0, isUpright ? -8.2f : -108, 0});
    iconSaleOff->setAnchoredPosition(isUpright ? Vec2(-1284, -188) : Vec2(-38, -230));
    if (isUpright) iconSaleOff->object()->setLocalRotation(euler({0, 0, 50}));

    // With fewer than two anchors there is nothing to choose from, and the picture stays where the
    // layout has it. Otherwise an anchor named after the id wins, as "53" for weapon 53, and the
    // first serves all the rest.
    if (weaponOffer.size() < 2) return;
    auto anchor = weaponOffer[0];
    for (auto& named : weaponOffer)
        if (named->name() == std::to_string(currentWeaponInSD->Id)) anchor = named;
    iconRender->object()->setParent(anchor.get(), SceneObject::Keep::Local);
    // Position and scale are reset after the change of parent, so that the picture sits exactly on
    // its anchor and keeps no offset from the one before.
    iconRender->object()->setLocalPosition(Vec3(0));
    iconRender->object()->setLocalScale(Vec3(1));
}

// ---- what it can do

// Better ammunition counts only by its radius.
void C_LPopupOffer::ShowItemStats() {
    auto& weapon = currentWeaponInSD;
    // `now` is the bare weapon, and `best` adds each accessory slot at its top level. The loop
    // counts through AccessoryType, so each value from Muzzle to Silencer must be a slot.
    WeaponStats now = BaseStats(*weapon), best = now;
    for (int i = int(AccessoryType::Muzzle); i <= int(AccessoryType::Silencer); ++i)
        best += StatsOfSlot(*weapon, AccessoryType(i), TopLevelOf(*weapon, AccessoryType(i)));
    best[WeaponStat::Radius] = BestStats(*weapon)[WeaponStat::Radius];
    auto show = [&](const Ref<WeaponAbility>& row, WeaponStat stat, bool isShown = true) {
        // The damage row takes its numbers from DamagePVE but its scale and direction from Damage.
        // A scale of 0 hides the row.
        StatLook look = LookOf(stat == WeaponStat::DamagePVE ? WeaponStat::Damage : stat, weapon);
        row->EnableParent(isShown && look.scale != 0);
        row->SetInfo(now[stat], best[stat], look.scale, false, look.lessIsBetter);
        // The gain may be negative: a reload that falls from 3 to 2 gives -1, and lessIsBetter
        // tells the row that this is an improvement.
        row->SetInfoUpgrade(best[stat] - now[stat], look.lessIsBetter);
    };
    // Decides which of the two rows that share one place is shown: reload for these weapons,
    // radius for the others.
    bool isMachineGun = ConfigDataHelper::IsDunecrestPrimaryWeapon(weapon->Id);
    show(damageInfo, WeaponStat::DamagePVE);
    show(fireRateInfo, WeaponStat::FireRate);
    show(magazineInfo, WeaponStat::Magazine);
    show(reloadInfo, WeaponStat::Reload, isMachineGun);
    show(radiusEffectInfo, WeaponStat::Radius, !isMachineGun);
}

// ---- its price

static float GetDiscountWeaponEvent(const EventData& offer) {
    // The effect holds whole percent, so 25 becomes 0.25. ItemEffects must have an entry.
    return float(offer.ItemEffects[0]->QuantityMin) / 100;
}

// An empty ProductID means a price in gold, with the discount worked out here; otherwise the
// store's texts for the usual and the cheaper product are shown. The button is emptied first, as
// it serves each weapon page.
void C_LPopupOffer::ShowWeaponPrice(const Ref<EventData>& offer) {
    byWeaponBtn->onClick.removeAll();
    bool isOffer = offer->EventType == EventType::NotByWeapons;
    auto& weapon = *currentWeaponInSD;
    goldSign->setActive(weapon.ProductID.isEmpty());
    if (weapon.ProductID.isEmpty()) {
        // What is on sale, for gold or for cash, gets no discount on top.
        ShowPrice(weapon.GoldPrice, weapon.OldGoldPrice,
                  weapon.OldCashPrice ? 0 : GetDiscountWeaponEvent(*offer));
        if (isOffer) byWeaponBtn->onClick.add([this, offer] { HandlePurchaseWeapon(offer); });
        return;
    }
    // For money it is sold as another, cheaper product of the store.
    auto& effect = *offer->ItemEffects[0];
    auto usual = SocketI->GetProductByProductID->Call(weapon.ProductID);
    // The effect has to name a store product other than the weapon's own id; otherwise there is no
    // cheaper product to look up.
    auto entry = effect.RewardType == RewardType::StoreProduct && effect.ItemId != weapon.Id
                     ? ConfigDataHelper::GetStoreProductById(effect.ItemId)
                     : nullptr;
    auto cheaper = entry ? SocketI->GetProductByProductID->Call(entry->IndipendentID) : nullptr;
    // Both prices must be known before the button gets its handler, so a press cannot order a
    // product whose price the store has not given.
    if (!usual || !cheaper) return;
    currentPriceTxt->setText(cheaper->priceText);
    oldPriceTxt->setText(usual->priceText);
    // The percentage comes from the offer, because the store gives its prices as text that is not
    // calculated with.
    discoutTxt->setText(std::to_string(effect.QuantityMin) + "%");
    // The id is captured by value, since `effect` is only a reference into the offer and this
    // handler does not keep the offer alive.
    if (isOffer) byWeaponBtn->onClick.add([this, id = effect.ItemId] { SocketO->BuyProduct->Publish(id); });
}

// An old price wins over the event's discount. A price of 750 with an old price of 1000 shows both
// and 25%. A price of 1000 with no old price and a discount of 0.25 moves 1000 to the old label,
// shows the reduced amount as the current price, and also reads 25%. With neither, the old price
// and the percentage stay blank.
void C_LPopupOffer::ShowPrice(int price, int oldPrice, float discount) {
    // The fraction is cut off, so a third reads 33%.
    auto percent = [](float part) { return Text(std::to_string(int(part * 100)) + "%"); };
    auto amount = [](int gold) { return ConfigDataHelper::GetCurrencyFormat(gold); };
    if (oldPrice != 0 || discount == 0) {
        currentPriceTxt->setText(amount(price));
        oldPriceTxt->setText(oldPrice ? amount(oldPrice) : "");
        discoutTxt->setText(oldPrice ? percent(float(oldPrice - price) / float(oldPrice)) : "");
    } else {
        currentPriceTxt->setText(amount(discounted(price, discount)));
        oldPriceTxt->setText(amount(price));
        discoutTxt->setText(percent(discount));
    }
}

// Without account data the answer is no, and the press leads to the popup about more gold. Gold
// equal to the price is enough.
bool C_LPopupOffer::CanPay(const Ref<EventData>& offer) const {
    return PlayerData && PlayerData->AccountInfo &&
           PlayerData->AccountInfo->Gold >= GoldPriceOf(*currentWeaponInSD, offer);
}

void C_LPopupOffer::HandlePurchaseWeapon(const Ref<EventData>& offer) {
    if (!CanPay(offer)) return SocketO->ShowPopupConfirm->Publish(PopupConfirmEnum::MoreGold);
    auto order = make<BuyWeaponRequestData>();
    order->WeaponID = currentWeaponInSD->Id;
    // The order carries the same price that CanPay has just compared. `pressed` is a named local,
    // so it lasts through the askServer call below.
    const api::Pressed pressed({GoldPriceOf(*currentWeaponInSD, offer)});
    askServer(this, SocketI->BuyWeapon, order)->then({this, &C_LPopupOffer::OnPurchaseWeaponSuccess});
}

// showIndex already stands on the next page, so moving on does not show the bought weapon again.
void C_LPopupOffer::OnPurchaseWeaponSuccess() {
    SocketO->ShowPopupOk->Publish(PopupContent::PurchaseItemSuccess());
    CancelButtonClicked();
}

// ---- its model, which may have to be fetched first

void C_LPopupOffer::InitArmorFromPool() {
    // Removes the last weapon at once, so that it is not seen under the new name while the new
    // model is on its way. The new one is then loaded directly if it is there, or awaited through
    // a listener.
    assetBundleLoading->HideThis();
    if (shownWeapon_) destroy(shownWeapon_);
    shownWeapon_ = nullptr;
    CreateWeaponRender();
    auto assets = AssetsManager::Instance();
    if (!assets) return;
    int id = currentWeaponInSD->Id;
    if (assets->HaveFmWeapon(id)) return InitWeaponModel();
    assets->AddWeaponListener(id, {this, &C_LPopupOffer::DonwloadProgress});
    // A download that is already running is not started twice; the listener added above hears of
    // its end as well.
    if (!assets->HaveFmWeaponDownload(id)) assets->DownloadAssetBundleFmWeaponById(id);
}

// On the first page there is no weapon yet, and nothing to remove. The pair of popup and method
// must be the same as the one given to AddWeaponListener.
void C_LPopupOffer::StopAwaitingModel() {
    if (auto assets = AssetsManager::Instance(); assets && currentWeaponInSD)
        assets->RemoveWeaponListener(currentWeaponInSD->Id, {this, &C_LPopupOffer::DonwloadProgress});
}

void C_LPopupOffer::DonwloadProgress(float value) {
    assetBundleLoading->SetValue(value);
    // Progress runs up to 1, and only exactly 1 counts as finished; smaller values just move the
    // bar.
    if (value != 1) return;
    assetBundleLoading->HideThis();
    InitWeaponModel();
}

void C_LPopupOffer::InitWeaponModel() {
    // The answer may come after the page has turned, so the callback remembers which weapon it
    // asked for and compares it with the current one.
    AssetsManager::Instance()->GetBundlePrefabFmWeaponByIdAsync(
        currentWeaponInSD->Id, [self = Ref(this), wanted = currentWeaponInSD](Ref<SceneObject> model) {
            if (self && self->currentWeaponInSD == wanted)
                self->LoadWeaponDone(model);  // no later page shows
        });
}

// Weapons are of all shapes: `stand` brings each before the camera, as large as there is room between the
// name above and what it can do below.
static void FillPicture(SceneObject& stand, SceneObject& weapon) {
    constexpr Vec2 Room{10.4f, 3.2f};
    // The scale left by the last weapon has to go first, or the new one would be measured with it.
    stand.setLocalScale(Vec3(1));
    Vec3 low(1e9f), high = -low;
    for (Vec3 corner : CornersOf(weapon)) low = glm::min(low, corner), high = glm::max(high, corner);
    // Without any corner, `high` stays below `low`; there is nothing to fit, and the division
    // below needs a real width.
    if (high.x <= low.x) return;
    // The middle of the box goes to the position of `stand`, so that scaling the stand leaves it
    // centred.
    weapon.setPosition(weapon.position() + stand.position() - (low + high) * 0.5f);
    // The tighter side decides. A box 5.2 wide and 2 high would allow 2 by its width and 1.6 by
    // its height, so it is scaled by 1.6 and is not distorted.
    stand.setLocalScale(Vec3(std::min(Room.x / (high.x - low.x), Room.y / (high.y - low.y))));
}

void C_LPopupOffer::LoadWeaponDone(Ref<SceneObject> weapon) {
    auto place = iconRender->find("weaponRoot");
    if (!weapon || !place) return;
    if (shownWeapon_) destroy(shownWeapon_);
    shownWeapon_ = instantiate(weapon, place.get());
    // The pose has to be set before FillPicture measures, because turning and scaling the weapon
    // change its box.
    if (auto item = shownWeapon_->get<ObjectPool_Item>()) {
        shownWeapon_->setLocalPosition(item->GetPositionArsenal());
        shownWeapon_->setLocalRotation(euler(item->GetRotationArsenal()));
        shownWeapon_->setLocalScale(item->GetScaleArsenal());
    }
    FillPicture(*place, *shownWeapon_);
}

void C_LPopupOffer::CreateWeaponRender() {
    auto eye = iconRender->find("cameraRender");
    auto camera = eye ? eye->get<Camera>() : nullptr;
    // The picture is made once and kept for all later weapon pages; a camera that already has one
    // is left alone.
    if (!camera || camera->picture()) return;
    int side = Config::GetRenderTextureSizeInWeaponScrollView();
    camera->drawInto(
        Camera::Target{.width = side, .height = side, .depth = true, .samples = Config::GetAntiAliasing()});
    iconRender->object()->get<Image>()->setPicture(camera->picture());
}

}
