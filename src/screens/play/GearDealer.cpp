/*
 * Decides what each recommended weapon or turret costs this player and whether it is locked, then
 * sends the orders to buy or equip it. Settling works on the configuration's own records, using
 * the account, profile, events and store products that the popup has filled in so far. Requests go
 * out through the sockets given to Serve, which must be called first. Their continuations fetch
 * the item's package and, after a purchase, report success.
 */
#include "screens/play/GearDealer.h"
#include "config/model/Account.h"
#include "config/model/Events.h"
#include "config/model/Rewards.h"
#include "config/model/Store.h"
#include "config/model/Turrets.h"
#include "config/model/Upgrades.h"
#include "config/model/Weapons.h"
#include "config/model/api/Account.h"
#include "config/model/api/Arsenal.h"
#include "config/rules/Find.h"
#include "config/rules/Prices.h"
#include "engine/device/Store.h"
#include "framework/packages/AssetBundleName.h"
#include "state/ExtendedPlayerData.h"
#include "state/queries/Armory.h"
#include "state/queries/Store.h"
#include "state/queries/Weapons.h"
#include "text/PopupTexts.h"
#include "widgets/ServerRequest.h"
#include "widgets/items/ItemCells.h"
#include "widgets/offers/GearTerms.h"
#include "widgets/offers/Ordering.h"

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

// An owned item ends its offer at once. Otherwise the requirement is judged only when both account
// and profile are known; until then the offer stands.
bool GearDealer::IsOfferOver(bool isOwned, const List<int>& required) const {
    return isOwned || (AccountInfo && AccountInfo->AccountInfo && ProfileInfo &&
                       !meetsOfferRequirement(required, ProfileInfo->TimePlayed, *AccountInfo->AccountInfo));
}

// The offer is settled before the lock because IsRemove reads the old prices from this same
// record.
void GearDealer::Settle(Weapon& weapon) const {
    if (IsOfferOver(bool(OwnedWeapon(weapon.Id)), weapon.OfferRequire)) EndOffer(weapon);
    weapon.Lock = weapon.LockByOtherWeapon = IsRemove(weapon);
}

void GearDealer::Settle(Turret& turret) const {
    // A turret keeps its offer in its first upgrade, so a turret without upgrades has none to end.
    if (auto first = at(turret.UpgradeInfos, 0); first && first->UpgradeInfo)
        if (IsOfferOver(bool(OwnedTurret(turret.Id)), first->UpgradeInfo->OfferRequire))
            EndOffer(*first->UpgradeInfo);
    turret.Lock = turret.LockByOtherTurret = IsRemove(turret);
}

// Too low a score or level locks the weapon whatever else holds, even if it is owned or on sale.
// After that, owning it or a sale lifts the lock, and an unknown account leaves it open. What
// remains is locked until every weapon in UnlockByOtherWeapons is owned: with two listed and one
// owned, it stays locked.
bool GearDealer::IsRemove(const Weapon& weapon) const {
    if (player().DunecrestScore < weapon.UnlockByDunecrestScore || player().AccountLevel < weapon.LevelUnlock)
        return true;
    bool isOnSale = weapon.OldGoldPrice || weapon.OldCashPrice || DiscountEvent(events, weapon.Id);
    if (!AccountInfo || OwnedWeapon(weapon.Id) || isOnSale || !weapon.UnlockByOtherWeapons) return false;
    return std::ranges::any_of(weapon.UnlockByOtherWeapons.span(), [&](int id) { return !OwnedWeapon(id); });
}

// The score counts only for a turret that needs no other turrets. For one that does, the score is
// not looked at, and the turret stays open while the account is unknown.
bool GearDealer::IsRemove(const Turret& turret) const {
    if (!turret.UnlockByOtherTurrets) return player().DunecrestScore < turret.UnlockByDunecrestScore;
    return AccountInfo && !OwnedTurret(turret.Id) &&
           std::ranges::any_of(turret.UnlockByOtherTurrets.span(), [&](int id) { return !OwnedTurret(id); });
}

// Leaves the row's prices as they were when the weapon has no product id or the store's list lacks
// it.
void GearDealer::FillStorePrices(WeaponCellDto& row, const Weapon& weapon) const {
    auto product = weapon.ProductID.isEmpty() ? nullptr : find(InitProduct, &Product::id, weapon.ProductID);
    if (!product) return;
    row.LocalizedPriceString = product->priceText;
    // A discount is a separate store product: the event's first effect gives the entry's id, and
    // that entry's IndipendentID finds the product whose price text is shown. If a link of this
    // chain is absent, only the normal price is filled in.
    auto event = DiscountEvent(events, weapon.Id, RewardType::StoreProduct);
    auto entry = event ? ConfigDataHelper::GetStoreProductById(event->ItemEffects[0]->ItemId) : nullptr;
    if (auto cheaper = entry ? find(InitProduct, &Product::id, entry->IndipendentID) : nullptr)
        row.LocalizedPriceStringDiscount = cheaper->priceText;
}

// ---- requests

void GearDealer::HandlePurchaseWeapon(int id, bool byCash) {
    if (!canOrder(ConfigDataHelper::GetWeaponById(id), id, AccountInfo, events, byCash, *tell_)) return;
    auto request = make<BuyWeaponRequestData>();
    request->WeaponID = id;
    request->CashBy = byCash;
    // This runs after the answer and uses the dealer through `this`, so the dealer must still
    // exist by then.
    askServer(screen_, ask_->BuyWeapon, request)->then(Action<void()>([=, this] {
        if (id != GunWithoutPackage) fetchPackage(AssetBundleName::FPWeapon, id, false, *ask_, *tell_);
        tell_->ShowPopupOk->Publish(PopupContent::PurchaseItemSuccess());
    }));
}

void GearDealer::HandlePurchaseTurret(int id, bool byCash) {
    auto turret = ConfigDataHelper::GetTurretById(id);
    if (turret && !canPay(AccountInfo, byCash ? turret->CashPrice : turret->GoldPrice, byCash, *tell_))
        return;
    // The price was checked above against the currency chosen by `byCash`, so a player who cannot
    // pay sends no request.
    askServer(screen_, ask_->BuyTurret, id, byCash)->then(Action<void()>([=, this] {
        tell_->ShowPopupOk->Publish(PopupContent::PurchaseItemSuccess());
        fetchPackage(AssetBundleName::FPTurret, id, true, *ask_, *tell_);
    }));
}

void GearDealer::HandleEquipWeapon(int id) {
    askServer(screen_, ask_->EquipWeapon, id)->then(Action<void()>([=, this] {
        fetchPackage(AssetBundleName::FPWeapon, id, true, *ask_, *tell_);
    }));
}

void GearDealer::HandleEquipTurret(int id) {
    askServer(screen_, ask_->EquipTurret, id)->then(Action<void()>([=, this] {
        fetchPackage(AssetBundleName::FPTurret, id, true, *ask_, *tell_);
    }));
}

}
