// What each piece of gear costs this player, and what its card lets him do.
#include "assets/AssetsManager.h"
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
#include "screens/play/C_LPopupRecommended.h"
#include "state/Config.h"
#include "state/ExtendedPlayerData.h"
#include "state/queries/Armory.h"
#include "state/queries/Store.h"
#include "state/queries/Weapons.h"
#include "text/Culture.h"
#include "text/Format.h"
#include "text/PopupTexts.h"
#include "text/ScreenTexts.h"
#include "widgets/ServerRequest.h"
#include "widgets/offers/GearTerms.h"

namespace game {

using Popup = C_LPopupRecommended;
using Look = GearCard::Look;

// ---- prices and locks

Ref<WeaponInfo> Popup::OwnedWeapon(int id) const {
    // Null means either not owned or no account yet. Callers for whom the difference matters test
    // AccountInfo themselves.
    return AccountInfo ? find(AccountInfo->WeaponInfos, &WeaponInfo::WeaponID, id) : nullptr;
}
Ref<TurretInfo> Popup::OwnedTurret(int id) const {
    return AccountInfo ? find(AccountInfo->TurretInfos, &TurretInfo::TurretID, id) : nullptr;
}

bool Popup::IsOfferOver(bool isOwned, const List<int>& required) const {
    // Owning the item ends its offer at once. Otherwise the requirement is judged only when both
    // account and profile are there; until then the offer is left standing.
    return isOwned || (AccountInfo && AccountInfo->AccountInfo && ProfileInfo &&
                       !MeetsOfferRequirement(required, ProfileInfo->TimePlayed, *AccountInfo->AccountInfo));
}

void Popup::Settle(Weapon& weapon) const {
    // The result is written into the record passed in, so callers must settle a weapon before they
    // read its Lock. The offer is dealt with first because IsRemove looks at the old prices that
    // mark a sale.
    if (IsOfferOver(bool(OwnedWeapon(weapon.Id)), weapon.OfferRequire)) EndOffer(weapon);
    weapon.Lock = weapon.LockByOtherWeapon = IsRemove(weapon);
}

void Popup::Settle(Turret& turret) const {
    // A turret's offer is kept on its first upgrade. Without upgrades there is no offer to end,
    // and only the lock is set.
    if (auto first = at(turret.UpgradeInfos, 0); first && first->UpgradeInfo)
        if (IsOfferOver(bool(OwnedTurret(turret.Id)), first->UpgradeInfo->OfferRequire))
            EndOffer(*first->UpgradeInfo);
    turret.Lock = turret.LockByOtherTurret = IsRemove(turret);
}

bool Popup::IsRemove(const Weapon& weapon) const {
    // True means locked. Score and level are tested first and lock even an owned weapon, which is
    // why WeaponCard asks about ownership before it looks at Lock.
    auto& player = *Config::PlayerData;
    if (player.DunecrestScore < weapon.UnlockByDunecrestScore || player.AccountLevel < weapon.LevelUnlock)
        return true;
    // An old price or a running discount event counts as a sale and lifts the condition on other
    // weapons, though not the one on score and level.
    bool isOnSale = weapon.OldGoldPrice || weapon.OldCashPrice || DiscountEvent(events, weapon.Id);
    if (!AccountInfo || OwnedWeapon(weapon.Id) || isOnSale || !weapon.UnlockByOtherWeapons) return false;
    // Every listed weapon must be owned. With the list {3, 7} and only 3 owned, the weapon stays
    // locked.
    return std::ranges::any_of(weapon.UnlockByOtherWeapons.span(), [&](int id) { return !OwnedWeapon(id); });
}

bool Popup::IsRemove(const Turret& turret) const {
    // The score counts only for a turret that names no other turrets. Where it names some, owning
    // all of them decides alone, and without an account it is not locked.
    if (!turret.UnlockByOtherTurrets) return Config::PlayerData->DunecrestScore < turret.UnlockByDunecrestScore;
    return AccountInfo && !OwnedTurret(turret.Id) &&
           std::ranges::any_of(turret.UnlockByOtherTurrets.span(), [&](int id) { return !OwnedTurret(id); });
}

// A reduced price takes no discount on top.
int Popup::GoldPriceOf(const Weapon& weapon) const {
    // Either old price marks the weapon as reduced, so even a reduction in cash keeps the event
    // away from the gold price.
    bool isReduced = weapon.OldGoldPrice || weapon.OldCashPrice;
    return DiscountedGold(weapon.GoldPrice, isReduced ? nullptr : DiscountEvent(events, weapon.Id));
}

static bool isForMoney(const Weapon& weapon) {
    // Real money is the last resort: a weapon with any price in cash or gold is sold for that,
    // even if it has a product in the store.
    return !weapon.CashPrice && !weapon.GoldPrice && !weapon.ProductID.isEmpty();
}

Text Popup::StorePriceOf(const Weapon& weapon) const {
    Text id = weapon.ProductID;
    // An event may point to another store product, whose id then replaces the weapon's own. If
    // that product is not configured, the weapon's own id stays.
    if (auto event = DiscountEvent(events, weapon.Id);
        event && event->ItemEffects[0]->RewardType == RewardType::StoreProduct)
        if (auto cheaper = ConfigDataHelper::GetStoreProductById(event->ItemEffects[0]->ItemId))
            id = cheaper->IndipendentID;
    auto product = find(InitProduct, &Product::id, id);
    // Without a matching product, as when the store's list is not loaded, the button shows a plain
    // word instead of a price.
    return product ? product->priceText : UITextContent::GetI2("BUY");
}

// ---- cards

static void offerPrice(Look& look, int price, bool byCash) {
    look.caption = Format("<icon={0}> {1}", byCash ? "cash-multiple" : "coin", Grouped(price));
    look.style = byCash ? "cash" : "gold";
    look.isPrice = true;
}

void Popup::OfferLock(Look& look) {
    look.caption = "<icon=lock> " + UITextContent::GetI2("LOCKED").str();
    look.step = [this] { SocketO->ShowPopupConfirm->Publish(PopupConfirmEnum::ItemLocked); };
}

Look Popup::WeaponCard(const Ref<Weapon>& weapon) {
    int id = weapon->Id;
    // Settling comes first, because the branches below read Lock and the prices.
    Settle(*weapon);
    Look look{AssetsManager::Instance()->GetImageWeaponById(id), weapon->Name, [=, this] { HandleViewWeapon(id); }};
    // Ownership outranks the lock, so an owned weapon can be equipped even if its score or level
    // condition fails. An equipped one returns with only its view action, without a step or
    // caption.
    if (auto owned = OwnedWeapon(id)) {
        if (owned->WeaponState == WeaponState::Equipped) return look;
        look.step = [=, this] { HandleEquipWeapon(id); };
        look.caption = UITextContent::GetI2("EQUIP");
        look.style = "go";
    } else if (weapon->Lock) {
        OfferLock(look);
    } else {
        // Cash wins where both prices are set: with CashPrice 20 and GoldPrice 500 the card shows
        // 20 in cash, and the same byCash goes to the purchase.
        bool byCash = weapon->CashPrice > 0;
        look.step = [=, this] { HandlePurchaseWeapon(id, byCash); };
        offerPrice(look, byCash ? weapon->CashPrice : GoldPriceOf(*weapon), byCash);
        // Such a weapon has both prices at zero, so the caption just written would read 0. Only
        // the caption is replaced; the step stays, as HandlePurchaseWeapon recognises these
        // weapons itself.
        if (isForMoney(*weapon)) look.caption = StorePriceOf(*weapon);
    }
    return look;
}

Look Popup::AmmoCard(const Ref<Weapon>& weapon) {
    constexpr int Rockets = 9;
    // The card and its button share one action: both open the ammo popup for this weapon.
    Action<void()> buy = [=, this] { SocketO->ShowPopupBuyAmmo->Publish(weapon); };
    return {AssetsManager::Instance()->GetSpriteAmmoBoxById(weapon->Id, Rockets), weapon->Name, buy, buy,
            UITextContent::GetI2("BUY"), "go"};
}

Look Popup::TurretCard(int id) {
    auto turret = ConfigDataHelper::GetTurretById(id);
    // The configuration may not know the turret. The card then has an empty name and its view
    // action does nothing.
    if (turret) Settle(*turret);
    Look look{AssetsManager::Instance()->GetSpriteTurretById(id), turret ? UITextContent::GetI2(turret->Name) : "",
              [=, this] {
                  if (turret) SocketO->ShowArsenalWithTab->Publish(id, ArsenalTab::Turret);
              }};
    if (auto owned = OwnedTurret(id)) {
        if (owned->TurretState == TurretState::Equipped) return look;
        look.step = [=, this] { HandleEquipTurret(id); };
        look.caption = UITextContent::GetI2("EQUIP");
        look.style = "go";
    } else if (!turret || turret->Lock) {
        OfferLock(look);
    } else {
        bool byCash = turret->CashPrice > 0;
        look.step = [=, this] { HandlePurchaseTurret(id, byCash); };
        offerPrice(look, byCash ? turret->CashPrice : turret->GoldPrice, byCash);
    }
    return look;
}

// ---- their steps. The cards follow the account's changes, not the answers.

void Popup::HandleViewWeapon(int id) {
    using namespace ConfigDataHelper;
    // The tests run in order and the first match picks the tab. A weapon that passes none of them
    // goes to the sniper tab.
    SocketO->ShowArsenalWithTab->Publish(id, IsDunecrestVipWeapon(id)             ? ArsenalTab::VipItems
                                             : IsDunecrestNormalPrimaryWeapon(id)   ? ArsenalTab::Machine
                                             : IsDunecrestNormalSecondaryWeapon(id) ? ArsenalTab::RocketLauncher
                                                                                    : ArsenalTab::Sniper);
}

bool Popup::CheckPurchase(int price, bool byCash) {
    auto account = AccountInfo ? AccountInfo->AccountInfo : nullptr;
    // Without an account there is no balance to compare, so the purchase goes on to the server. A
    // balance equal to the price is enough: 100 gold buys an item of 100.
    if (!account || (byCash ? account->Cash : account->Gold) >= price) return true;
    SocketO->ShowPopupConfirm->Publish(byCash ? PopupConfirmEnum::MoreCash : PopupConfirmEnum::MoreGold);
    return false;
}

void Popup::HandlePurchaseWeapon(int id, bool byCash) {
    auto& weapon = *ConfigDataHelper::GetWeaponById(id);
    // Store products leave here, before the balance check, which would compare against a price of
    // zero and pass.
    if (isForMoney(weapon)) {
        auto item = make<ShopItemInfo>();
        item->ProductID = item->ID = id;
        item->Type = ShopType::Weapon;
        return SocketO->RequestBuyItem->Publish(item);
    }
    // The balance is held against GoldPriceOf, the same calculation the card uses, so a discounted
    // weapon is not refused for its full price.
    if (!CheckPurchase(byCash ? weapon.CashPrice : GoldPriceOf(weapon), byCash)) return;
    auto request = make<BuyWeaponRequestData>();
    request->WeaponID = id;
    request->CashBy = byCash;
    askServer(this, SocketI->BuyWeapon, request)->then(Action<void()>([=, this] {
        CheckAssetBundle(AssetBundleName::FPWeapon, id, false);
        SocketO->ShowPopupOk->Publish(PopupContent::PurchaseItemSuccess());
    }));
}

void Popup::HandlePurchaseTurret(int id, bool byCash) {
    // The id must have a record in the configuration. TurretCard keeps to this by offering no
    // purchase for a turret without one.
    auto& turret = *ConfigDataHelper::GetTurretById(id);
    if (!CheckPurchase(byCash ? turret.CashPrice : turret.GoldPrice, byCash)) return;
    askServer(this, SocketI->BuyTurret, id, byCash)->then(Action<void()>([=, this] {
        SocketO->ShowPopupOk->Publish(PopupContent::PurchaseItemSuccess());
        CheckAssetBundle(AssetBundleName::FPTurret, id, true);
    }));
}

void Popup::HandleEquipWeapon(int id) {
    // The package is checked only after the request to equip has gone through, so a refused one
    // starts no download.
    askServer(this, SocketI->EquipWeapon, id)->then(Action<void()>([=, this] {
        CheckAssetBundle(AssetBundleName::FPWeapon, id, true);
    }));
}

void Popup::HandleEquipTurret(int id) {
    askServer(this, SocketI->EquipTurret, id)->then(Action<void()>([=, this] {
        CheckAssetBundle(AssetBundleName::FPTurret, id, true);
    }));
}

void Popup::CheckAssetBundle(const Text& prefix, int id, bool isLoading) {
    // A package is named by its prefix and the item's id, so id 12 gives the prefix followed by
    // 12. If nothing needs downloading, no message is sent.
    Text package = prefix + std::to_string(id);
    if (NeedsDownload(package, SocketI->GetFileInfos->Call()))
        SocketO->ShowDownloadAssetBundleStatus->Publish(package, isLoading, nullptr);
}

}
