/*
 * Turns the state of a weapon or turret into a button step, and carries that step out when
 * pressed. Settle comes first: it ends offers that no longer hold and writes the Lock flags which
 * StepFor reads. StepFor then picks equip, locked or purchase, and its act calls one of the Handle
 * methods. Those check the balance where a price is due and ask the server through the messages
 * that Serve has stored, so Serve must run before any step is pressed.
 */
#include "widgets/offers/GearDealer.h"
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
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "framework/packages/AssetBundleName.h"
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

void GearStep::ShowOn(Button& button) const {
    button.object()->setActive(bool(act));
    // The same button is shown again for other gear, so the earlier act has to go first, or one
    // press would run both.
    button.onClick.removeAll();
    if (!act) return;
    button.onClick.add(act);
    button.object()->get<Image>()->setStyle(style);
    // Compared as string_view, since comparing the bare pointers would not compare the letters.
    bool isBright = style == std::string_view("cash") || style == std::string_view("gold");
    auto label = button.object()->getBelow<Label>(true);
    label->setText(caption);
    label->setColor(isBright ? Color{0.1f, 0.08f, 0.02f, 1} : Color{});
}

// ---- prices and locks

Ref<WeaponInfo> GearDealer::OwnedWeapon(int id) const {
    return AccountInfo ? find(AccountInfo->WeaponInfos, &WeaponInfo::WeaponID, id) : nullptr;
}
Ref<TurretInfo> GearDealer::OwnedTurret(int id) const {
    return AccountInfo ? find(AccountInfo->TurretInfos, &TurretInfo::TurretID, id) : nullptr;
}

// Owning the item ends its offer at once. Otherwise both the account and the profile must be known
// before the requirement is tested; until then the offer stands.
bool GearDealer::IsOfferOver(bool isOwned, const List<int>& required) const {
    return isOwned || (AccountInfo && AccountInfo->AccountInfo && ProfileInfo &&
                       !MeetsOfferRequirement(required, ProfileInfo->TimePlayed, *AccountInfo->AccountInfo));
}

void GearDealer::Settle(Weapon& weapon) const {
    // Must come before the lock is worked out: IsRemove takes an old price as a sale, and a sale
    // lifts the need for other weapons. An offer ended too late would leave the weapon unlocked.
    if (IsOfferOver(bool(OwnedWeapon(weapon.Id)), weapon.OfferRequire)) EndOffer(weapon);
    weapon.Lock = weapon.LockByOtherWeapon = IsRemove(weapon);
}

void GearDealer::Settle(Turret& turret) const {
    // A turret's offer is kept in its first upgrade step, and either the step or its terms may be
    // absent.
    if (auto first = at(turret.UpgradeInfos, 0); first && first->UpgradeInfo)
        if (IsOfferOver(bool(OwnedTurret(turret.Id)), first->UpgradeInfo->OfferRequire))
            EndOffer(*first->UpgradeInfo);
    turret.Lock = turret.LockByOtherTurret = IsRemove(turret);
}

bool GearDealer::IsRemove(const Weapon& weapon) const {
    auto& player = *Config::PlayerData;
    // Score and level are tested before ownership and sales, so neither of those lifts this lock.
    if (player.DunecrestScore < weapon.UnlockByDunecrestScore || player.AccountLevel < weapon.LevelUnlock)
        return true;
    bool isOnSale = weapon.OldGoldPrice || weapon.OldCashPrice || DiscountEvent(events, weapon.Id);
    if (!AccountInfo || OwnedWeapon(weapon.Id) || isOnSale || !weapon.UnlockByOtherWeapons) return false;
    // One missing weapon of the list is enough to lock. With 3 and 7 required and only 3 owned,
    // the weapon stays locked.
    return std::ranges::any_of(weapon.UnlockByOtherWeapons.span(), [&](int id) { return !OwnedWeapon(id); });
}

bool GearDealer::IsRemove(const Turret& turret) const {
    if (Config::PlayerData->AccountLevel < turret.LevelUnlock) return true;
    // The score counts only for a turret without a list of others; with a list, owning those
    // turrets decides instead.
    if (!turret.UnlockByOtherTurrets)
        return Config::PlayerData->DunecrestScore < turret.UnlockByDunecrestScore;
    return AccountInfo && !OwnedTurret(turret.Id) &&
           std::ranges::any_of(turret.UnlockByOtherTurrets.span(), [&](int id) { return !OwnedTurret(id); });
}

// A reduced price takes no discount on top.
int GearDealer::GoldPriceOf(const Weapon& weapon) const {
    bool isReduced = weapon.OldGoldPrice || weapon.OldCashPrice;
    return DiscountedGold(weapon.GoldPrice, isReduced ? nullptr : DiscountEvent(events, weapon.Id));
}

static bool isForMoney(const Weapon& weapon) {
    return !weapon.CashPrice && !weapon.GoldPrice && !weapon.ProductID.isEmpty();
}

// An event whose first effect is a store product swaps in that product's id, so the cheaper price
// is shown. Reading the first effect needs no check, since DiscountEvent returns only events that
// have one. If the store's list lacks the product, the caption is the plain word for buying.
Text GearDealer::StorePriceOf(const Weapon& weapon) const {
    Text id = weapon.ProductID;
    if (auto event = DiscountEvent(events, weapon.Id);
        event && event->ItemEffects[0]->RewardType == RewardType::StoreProduct)
        if (auto cheaper = ConfigDataHelper::GetStoreProductById(event->ItemEffects[0]->ItemId))
            id = cheaper->IndipendentID;
    auto product = find(InitProduct, &Product::id, id);
    return product ? product->priceText : UITextContent::GetI2("BUY");
}

bool GearDealer::IsSaleOff(const Weapon& weapon) const {
    return !OwnedWeapon(weapon.Id) &&
           (weapon.OldGoldPrice || weapon.OldCashPrice || DiscountEvent(events, weapon.Id));
}

// Unlike for weapons, events play no part here; only an old price in the first step's terms marks
// a sale.
bool GearDealer::IsSaleOff(const Turret& turret) const {
    auto first = at(turret.UpgradeInfos, 0);
    auto terms = first ? first->UpgradeInfo : nullptr;
    return !OwnedTurret(turret.Id) && terms && (terms->OldGoldPrice || terms->OldCashPrice);
}

// ---- steps

static GearStep purchase(Action<void()> act, int price, bool byCash) {
    return {std::move(act), Format("<icon={0}> {1}", byCash ? "cash-multiple" : "coin", Grouped(price)),
            byCash ? "cash" : "gold"};
}

GearStep GearDealer::Locked(int level) {
    // A locked item still gets an act, so its button stays visible and explains itself when
    // pressed. The level is named only while the player is below it; a lock for another reason
    // shows the general word.
    return {[this] { tell_.ShowPopupConfirm->Publish(PopupConfirmEnum::ItemLocked); },
            Format("<icon=lock> {0}", level > Config::PlayerData->AccountLevel
                                          ? Format("Lv. {0}", level)
                                          : UITextContent::GetI2("LOCKED"))};
}

GearStep GearDealer::StepFor(const Weapon& weapon, bool forGoldToo) {
    int id = weapon.Id;
    auto owned = OwnedWeapon(id);
    // The second button exists only beside a cash offer. A weapon at 500 cash and 20 gold gives
    // cash on the plain call and gold on this one; with one price missing this one is empty.
    if (forGoldToo && (owned || weapon.Lock || !weapon.CashPrice || !weapon.GoldPrice)) return {};
    if (owned && owned->WeaponState == WeaponState::Equipped) return {};
    // The act keeps the id by value, not the weapon, and ownership is tested before the lock, so
    // owned gear can be equipped even when Lock is set.
    if (owned) return {[=, this] { HandleEquipWeapon(id); }, UITextContent::GetI2("EQUIP"), "go"};
    if (weapon.Lock) return Locked(weapon.LevelUnlock);
    bool byCash = weapon.CashPrice > 0 && !forGoldToo;
    auto step = purchase([=, this] { HandlePurchaseWeapon(id, byCash); },
                         byCash ? weapon.CashPrice : GoldPriceOf(weapon), byCash);
    // With both prices at zero the step was built as a gold purchase of 0, so its caption is
    // replaced by the store's price. The act stays, since HandlePurchaseWeapon tells this case
    // apart itself.
    if (isForMoney(weapon)) step.caption = StorePriceOf(weapon);
    return step;
}

// The cases come in the same order as for weapons, but the gold price is taken as it stands,
// without an event's discount.
GearStep GearDealer::StepFor(const Turret& turret, bool forGoldToo) {
    int id = turret.Id;
    auto owned = OwnedTurret(id);
    if (forGoldToo && (owned || turret.Lock || !turret.CashPrice || !turret.GoldPrice)) return {};
    if (owned && owned->TurretState == TurretState::Equipped) return {};
    if (owned) return {[=, this] { HandleEquipTurret(id); }, UITextContent::GetI2("EQUIP"), "go"};
    if (turret.Lock) return Locked(turret.LevelUnlock);
    bool byCash = turret.CashPrice > 0 && !forGoldToo;
    return purchase([=, this] { HandlePurchaseTurret(id, byCash); },
                    byCash ? turret.CashPrice : turret.GoldPrice, byCash);
}

// ---- requests

bool GearDealer::CheckPurchase(int price, bool byCash) {
    auto account = AccountInfo ? AccountInfo->AccountInfo : nullptr;
    // With no account known the purchase goes ahead to the server. A balance equal to the price is
    // enough.
    if (!account || (byCash ? account->Cash : account->Gold) >= price) return true;
    tell_.ShowPopupConfirm->Publish(byCash ? PopupConfirmEnum::MoreCash : PopupConfirmEnum::MoreGold);
    return false;
}

void GearDealer::HandlePurchaseWeapon(int id, bool byCash) {
    // Looked up again at the press, so the price checked is the one in the record now, not the one
    // on the caption. The id must exist in the configuration.
    auto& weapon = *ConfigDataHelper::GetWeaponById(id);
    // Real money bypasses the balance check and BuyWeapon; the screen's RequestBuyItem message
    // takes over from here.
    if (isForMoney(weapon)) {
        auto item = make<ShopItemInfo>();
        item->ProductID = item->ID = id;
        item->Type = ShopType::Weapon;
        return tell_.RequestBuyItem->Publish(item);
    }
    if (!CheckPurchase(byCash ? weapon.CashPrice : GoldPriceOf(weapon), byCash)) return;
    auto request = make<BuyWeaponRequestData>();
    request->WeaponID = id;
    request->CashBy = byCash;
    askServer(screen_, ask_.BuyWeapon, request)->then(Action<void()>([=, this] {
        CheckAssetBundle(AssetBundleName::FPWeapon, id, false);
        tell_.ShowPopupOk->Publish(PopupContent::PurchaseItemSuccess());
    }));
}

void GearDealer::HandlePurchaseTurret(int id, bool byCash) {
    auto& turret = *ConfigDataHelper::GetTurretById(id);
    if (!CheckPurchase(byCash ? turret.CashPrice : turret.GoldPrice, byCash)) return;
    askServer(screen_, ask_.BuyTurret, id, byCash)->then(Action<void()>([=, this] {
        tell_.ShowPopupOk->Publish(PopupContent::PurchaseItemSuccess());
        CheckAssetBundle(AssetBundleName::FPTurret, id, true);
    }));
}

void GearDealer::HandleEquipWeapon(int id) {
    askServer(screen_, ask_.EquipWeapon, id)->then(Action<void()>([=, this] {
        CheckAssetBundle(AssetBundleName::FPWeapon, id, true);
    }));
}

void GearDealer::HandleEquipTurret(int id) {
    askServer(screen_, ask_.EquipTurret, id)->then(Action<void()>([=, this] {
        CheckAssetBundle(AssetBundleName::FPTurret, id, true);
    }));
}

void GearDealer::CheckAssetBundle(const Text& prefix, int id, bool isLoading) {
    // The package name is the prefix followed directly by the id, so id 12 gives the prefix and
    // "12".
    Text package = prefix + std::to_string(id);
    if (NeedsDownload(package, ask_.GetFileInfos->Call()))
        tell_.ShowDownloadAssetBundleStatus->Publish(package, isLoading, nullptr);
}

}
