#include "screens/arsenal/weapon/C_LArsenalAccessory.h"
#include "assets/PackageCheck.h"
#include "config/model/Account.h"
#include "config/model/Events.h"
#include "config/model/Mail.h"
#include "config/model/Store.h"
#include "config/model/Telemetry.h"
#include "config/model/Weapons.h"
#include "config/model/api/Account.h"
#include "config/model/api/Arsenal.h"
#include "config/model/api/Rewards.h"
#include "config/rules/Find.h"
#include "engine/device/Store.h"
#include "engine/scene/World.h"
#include "framework/packages/AssetBundleName.h"
#include "framework/widgets/UiHelper.h"
#include "state/queries/Store.h"
#include "state/queries/Times.h"
#include "state/queries/Weapons.h"
#include "text/ArsenalTexts.h"
#include "text/Format.h"
#include "text/PopupTexts.h"
#include "widgets/ServerRequest.h"
#include "widgets/offers/GearTerms.h"

namespace game {

using Screen = C_LArsenalAccessory;
using TMK_Helper::SetActive;

// A click that follows another too closely was not meant.
bool Screen::CheckTimeClick() {
    double now = world().exactTime();
    return now - std::exchange(lastClick_, now) >= 0.5;
}

static Text priceInStore(const List<Ref<Product>>& products, const Text& id) {
    for (int i = 0; i < count(products); ++i)
        if (products[i]->id == id) return products[i]->priceText;
    return WeaponScreen::Buy();
}

void Screen::ShowPurchase() {
    if (owned_) return SetActive(equipButton, owned_->WeaponState != WeaponState::Equipped);
    auto& weapon = *weapon_;
    if (account_ && account_->AccountInfo->Level < weapon.LevelUnlock)
        return offerText->setText(Format(WeaponScreen::FromLevel(), weapon.LevelUnlock));

    auto event = DiscountEvent(SocketI->GetWeaponEvents->Call(), weapon.Id);
    if (event && event->LifeTimeHour > 0)
        countDown_ = startRoutine(ConfigDataHelper::CountDown(event->TimeStart.addHours(event->LifeTimeHour),
                                                              countDownText, [this] { isStale_ = true; }));
    offerText->setText(WeaponScreen::BuyFor());
    if (weapon.GoldPrice == 0 && weapon.CashPrice == 0 && !weapon.ProductID.isEmpty()) {
        auto cheaper = event ? ConfigDataHelper::GetStoreProductById(event->Parameters[1]) : nullptr;
        auto item = make<ShopItemInfo>();
        item->ProductID = item->ID = cheaper ? event->Parameters[1] : weapon.Id;
        item->Type = ShopType::Weapon;
        return moneyButton->Offer(
            priceInStore(SocketI->GetProduct->Call(), cheaper ? cheaper->IndipendentID : weapon.ProductID),
            [this, item] { SocketO->RequestBuyItem->Publish(item); });
    }
    bool isReduced = weapon.OldGoldPrice != 0 || weapon.OldCashPrice != 0;  // events add nothing to that
    int gold = isReduced ? weapon.GoldPrice : DiscountedGold(weapon.GoldPrice, event);
    goldButton->Offer(gold, isReduced ? weapon.OldGoldPrice : weapon.GoldPrice,
                      [this, gold] { HandlePurchaseWeapon(false, gold); });
    cashButton->Offer(weapon.CashPrice, weapon.OldCashPrice,
                      [this] { HandlePurchaseWeapon(true, weapon_->CashPrice); });
}

void Screen::HandlePurchaseWeapon(bool cashBy, int price) {
    if (account_ && (cashBy ? account_->AccountInfo->Cash : account_->AccountInfo->Gold) < price)
        return SocketO->ShowPopupConfirm->Publish(cashBy ? PopupConfirmEnum::MoreCash
                                                         : PopupConfirmEnum::MoreGold);
    if (!CheckTimeClick()) return;
    auto request = make<BuyWeaponRequestData>();
    request->WeaponID = weapon_->Id;
    request->CashBy = cashBy;
    askServer(this, SocketI->BuyWeapon, request)->then(Action<void()>([this] {
        CheckAssetBundle(false);
        Refresh();
        SocketO->ShowPopupOk->Publish(PopupContent::PurchaseItemSuccess());
        SocketO->OnPurchaseWeaponSuccess->Publish(weapon_);
    }));
}

// What is bought for money arrives by mail.
void Screen::OnMailPurchasesResponseDataChange(Response<GetMailPurchaseResponseData> mails) {
    if (owned_ || !weapon_ || weapon_->ProductID.isEmpty() || !mails || !mails->Data) return;
    for (int i = 0; i < count(mails->Data->Mails); ++i)
        if (mails->Data->Mails[i]->ProductID.view().find(weapon_->ProductID.view()) !=
            std::string_view::npos) {
            weapon_->ProductID = "";
            isStale_ = true;
            return;
        }
}

void Screen::HandleEquipWeapon() {
    if (!CheckTimeClick()) return;
    askServer(this, SocketI->EquipWeapon, weapon_->Id)->then(Action<void()>([this] {
        SocketO->EquipWeaponSuccess->Publish(weapon_->Id);
        CheckAssetBundle(true);
        Refresh();
    }));
}

// The weapon as it is held in a battle.
void Screen::CheckAssetBundle(bool status) {
    Text package = AssetBundleName::FPWeapon + ToText(weapon_->Id);
    if (NeedsDownload(package, SocketI->GetFileInfos->Call()))
        SocketO->ShowDownloadAssetBundleStatus->Publish(package, status, nullptr);
}

// ---- which of its scopes is mounted

void Screen::ShowSlectScopeButton() {
    bool chooses = owned_ && !isOtherProfileView_ && slot_ == AccessoryType::Scope;
    SetActive(nextButton, chooses && owned_->ScopeLevel < LevelOf(owned_, AccessoryType::Scope));
    SetActive(preButton, chooses && owned_->ScopeLevel > 0);
}

void Screen::HandleEquipScope(int change) {
    if (CheckTimeClick())
        askServer(this, SocketI->EquipScope, weapon_->Id, owned_->ScopeLevel + change)
            ->then(Action<void()>(this, &Screen::Refresh));
}

// ---- ammunition

void Screen::InitAmmo() {
    auto amounts = owned_ && !isOtherProfileView_ ? owned_->AmmoAmount : nullptr;
    bool isSold = amounts && !amounts.isEmpty() && !ConfigDataHelper::IsSniperPrimaryWeapon(weapon_->Id) &&
                  !ConfigDataHelper::IsHuntingWeapon(weapon_->Id);
    SetActive(buyAmmoButton, isSold);
    for (int i = 0; i < Ammos.size(); ++i) {
        int kind = int(AccessoryType::Rocket) + i;
        Ammos[i]->object()->parent()->setActive(isSold && amounts.has(kind));
        if (isSold) Ammos[i]->setText(ToText(amounts.get(kind)));
    }
}

void Screen::ShowBuyAmmoPopup() {
    TapGunListener();
    SocketO->ShowPopupBuyAmmo->Publish(weapon_);
}

}
