#include "screens/play/GearDealer.h"
#include "assets/PackageCheck.h"
#include "config/model/Account.h"
#include "config/model/Events.h"
#include "config/model/Rewards.h"
#include "config/model/Store.h"
#include "config/model/Telemetry.h"
#include "config/model/Turrets.h"
#include "config/model/Upgrades.h"
#include "config/model/Weapons.h"
#include "config/model/api/Account.h"
#include "config/model/api/Arsenal.h"
#include "config/rules/Find.h"
#include "engine/device/Store.h"
#include "framework/packages/AssetBundleName.h"
#include "state/Config.h"
#include "state/ExtendedPlayerData.h"
#include "state/queries/Armory.h"
#include "state/queries/Store.h"
#include "state/queries/Weapons.h"
#include "text/PopupTexts.h"
#include "widgets/ServerRequest.h"
#include "widgets/items/ItemCells.h"
#include "widgets/offers/GearTerms.h"

namespace game {

void GearDealer::Serve(Component* screen, Ref<SocketI_LPopupRecommended> in,
                       Ref<SocketO_LPopupRecommended> out) {
    screen_ = screen;
    ask_ = std::move(in);
    tell_ = std::move(out);
}

// ---- prices and locks

Ref<WeaponInfo> GearDealer::OwnedWeapon(int id) const {
    return AccountInfo ? find(AccountInfo->WeaponInfos, &WeaponInfo::WeaponID, id) : nullptr;
}
Ref<TurretInfo> GearDealer::OwnedTurret(int id) const {
    return AccountInfo ? find(AccountInfo->TurretInfos, &TurretInfo::TurretID, id) : nullptr;
}

bool GearDealer::IsOfferOver(bool isOwned, const List<int>& required) const {
    return isOwned || (AccountInfo && AccountInfo->AccountInfo && ProfileInfo &&
                       !MeetsOfferRequirement(required, ProfileInfo->TimePlayed, *AccountInfo->AccountInfo));
}

void GearDealer::Settle(Weapon& weapon) const {
    if (IsOfferOver(bool(OwnedWeapon(weapon.Id)), weapon.OfferRequire)) EndOffer(weapon);
    weapon.Lock = weapon.LockByOtherWeapon = IsRemove(weapon);
}

void GearDealer::Settle(Turret& turret) const {
    if (auto first = at(turret.UpgradeInfos, 0); first && first->UpgradeInfo)
        if (IsOfferOver(bool(OwnedTurret(turret.Id)), first->UpgradeInfo->OfferRequire))
            EndOffer(*first->UpgradeInfo);
    turret.Lock = turret.LockByOtherTurret = IsRemove(turret);
}

bool GearDealer::IsRemove(const Weapon& weapon) const {
    auto& player = *Config::PlayerData;
    if (player.DunecrestScore < weapon.UnlockByDunecrestScore || player.AccountLevel < weapon.LevelUnlock)
        return true;
    bool isOnSale = weapon.OldGoldPrice || weapon.OldCashPrice || DiscountEvent(events, weapon.Id);
    if (!AccountInfo || OwnedWeapon(weapon.Id) || isOnSale || !weapon.UnlockByOtherWeapons) return false;
    return std::ranges::any_of(weapon.UnlockByOtherWeapons.span(), [&](int id) { return !OwnedWeapon(id); });
}

bool GearDealer::IsRemove(const Turret& turret) const {
    if (!turret.UnlockByOtherTurrets)
        return Config::PlayerData->DunecrestScore < turret.UnlockByDunecrestScore;
    return AccountInfo && !OwnedTurret(turret.Id) &&
           std::ranges::any_of(turret.UnlockByOtherTurrets.span(), [&](int id) { return !OwnedTurret(id); });
}

int GearDealer::GoldPriceOf(const Weapon& weapon) const {
    return game::GoldPriceOf(weapon, DiscountEvent(events, weapon.Id));
}

static bool isForMoney(const Weapon& weapon) {
    return !weapon.CashPrice && !weapon.GoldPrice && !weapon.ProductID.isEmpty();
}

void GearDealer::FillStorePrices(WeaponCellDto& row, const Weapon& weapon) const {
    auto product = weapon.ProductID.isEmpty() ? nullptr : find(InitProduct, &Product::id, weapon.ProductID);
    if (!product) return;
    row.LocalizedPriceString = product->priceText;
    auto event = DiscountEvent(events, weapon.Id, RewardType::StoreProduct);
    auto entry = event ? ConfigDataHelper::GetStoreProductById(event->ItemEffects[0]->ItemId) : nullptr;
    if (auto cheaper = entry ? find(InitProduct, &Product::id, entry->IndipendentID) : nullptr)
        row.LocalizedPriceStringDiscount = cheaper->priceText;
}

// ---- requests

bool GearDealer::CheckPurchase(int price, bool byCash) {
    auto account = AccountInfo ? AccountInfo->AccountInfo : nullptr;
    if (!account || (byCash ? account->Cash : account->Gold) >= price) return true;
    tell_->ShowPopupConfirm->Publish(byCash ? PopupConfirmEnum::MoreCash : PopupConfirmEnum::MoreGold);
    return false;
}

void GearDealer::HandlePurchaseWeapon(int id, bool byCash) {
    auto weapon = ConfigDataHelper::GetWeaponById(id);
    if (weapon && isForMoney(*weapon)) {
        auto item = make<ShopItemInfo>();
        item->ProductID = item->ID = id;
        item->Type = ShopType::Weapon;
        return tell_->RequestBuyItem->Publish(item);
    }
    if (weapon && !CheckPurchase(byCash ? weapon->CashPrice : GoldPriceOf(*weapon), byCash)) return;
    auto request = make<BuyWeaponRequestData>();
    request->WeaponID = id;
    request->CashBy = byCash;
    askServer(screen_, ask_->BuyWeapon, request)->then(Action<void()>([=, this] {
        constexpr int WithoutPackage = 18;
        if (id != WithoutPackage) CheckAssetBundle(AssetBundleName::FPWeapon, id, false);
        tell_->ShowPopupOk->Publish(PopupContent::PurchaseItemSuccess());
    }));
}

void GearDealer::HandlePurchaseTurret(int id, bool byCash) {
    auto turret = ConfigDataHelper::GetTurretById(id);
    if (turret && !CheckPurchase(byCash ? turret->CashPrice : turret->GoldPrice, byCash)) return;
    askServer(screen_, ask_->BuyTurret, id, byCash)->then(Action<void()>([=, this] {
        tell_->ShowPopupOk->Publish(PopupContent::PurchaseItemSuccess());
        CheckAssetBundle(AssetBundleName::FPTurret, id, true);
    }));
}

void GearDealer::HandleEquipWeapon(int id) {
    askServer(screen_, ask_->EquipWeapon, id)->then(Action<void()>([=, this] {
        CheckAssetBundle(AssetBundleName::FPWeapon, id, true);
    }));
}

void GearDealer::HandleEquipTurret(int id) {
    askServer(screen_, ask_->EquipTurret, id)->then(Action<void()>([=, this] {
        CheckAssetBundle(AssetBundleName::FPTurret, id, true);
    }));
}

void GearDealer::CheckAssetBundle(const Text& prefix, int id, bool isLoading) {
    Text package = prefix + std::to_string(id);
    if (NeedsDownload(package, ask_->GetFileInfos->Call()))
        tell_->ShowDownloadAssetBundleStatus->Publish(package, isLoading, nullptr);
}

}
