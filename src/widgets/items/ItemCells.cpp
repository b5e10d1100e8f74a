#include "widgets/items/ItemCells.h"
#include "config/model/Account.h"
#include "config/model/Events.h"
#include "config/model/Rewards.h"
#include "config/model/Store.h"
#include "config/model/Weapons.h"
#include "config/rules/Find.h"
#include "engine/device/Store.h"
#include "state/queries/Store.h"
#include "widgets/offers/GearTerms.h"

namespace game {

Ref<WeaponCellDto> WeaponCellDto::Of(int id, const Ref<WeaponInfo>& owned) {
    auto cell = make<WeaponCellDto>();
    cell->Fill(id, owned);
    return cell;
}

void WeaponCellDto::Fill(int id, const Ref<WeaponInfo>& owned) {
    auto info = owned ? owned : make<WeaponInfo>();
    ID = id;
    IsPurchase = bool(owned);
    WeaponState = owned ? owned->WeaponState : WeaponState::None;
    AccessoryLevel = orEmpty(info->AccessoryLevel);
    UpgradeTime = orEmpty(info->UpgradeTime);
    AmmoAmount = info->AmmoAmount;
    ScopeLevel = info->ScopeLevel;
    Ads = orEmpty(info->Ads);
    UpgradeRate = orEmpty(info->UpgradeRate);
}

// The product that an event sells in place of the weapon's own; null when there is none.
static Ref<StoreProduct> cheaperProduct(const List<Ref<EventData>>& events, int weaponId) {
    for (auto& event : orEmpty(events))
        if (DiscountEvent({event}, weaponId) && event->ItemEffects[0]->RewardType == RewardType::StoreProduct)
            return ConfigDataHelper::GetStoreProductById(event->ItemEffects[0]->ItemId);
    return nullptr;
}

void WeaponCellDto::AskStore(const Weapon& weapon, const List<Ref<Product>>& products) {
    auto product = weapon.ProductID.isEmpty() ? nullptr : find(products, &Product::id, weapon.ProductID);
    if (!product) return;
    LocalizedPriceString = product->priceText;
    if (auto cheaper = cheaperProduct(EventData, weapon.Id))
        if (auto sold = find(products, &Product::id, cheaper->IndipendentID))
            LocalizedPriceStringDiscount = sold->priceText;
}

Ref<WeaponInfo> WeaponCellDto::Owned() const {
    if (!IsPurchase) return nullptr;
    auto info = make<WeaponInfo>();
    info->WeaponID = ID;
    info->WeaponState = WeaponState;
    info->AccessoryLevel = AccessoryLevel;
    info->UpgradeTime = UpgradeTime;
    info->AmmoAmount = AmmoAmount;
    info->ScopeLevel = ScopeLevel;
    info->Ads = Ads;
    info->UpgradeRate = UpgradeRate;
    return info;
}

void ItemCellDto::FillTurret(int id, const Ref<TurretInfo>& owned) {
    Fill(id, nullptr);
    IsTurret = true;
    if (!owned) return;
    IsPurchase = true;
    if (owned->TurretState == TurretState::Equipped) WeaponState = WeaponState::Equipped;
    AccessoryLevel.add(owned->Level);
    UpgradeTime.add(owned->UpgradeTime);
    Ads.add(owned->Ad);
}

Ref<TurretCellDto> TurretCellDto::Of(int id, const Ref<TurretInfo>& owned) {
    auto cell = make<TurretCellDto>();
    cell->ID = id;
    cell->TurretState = owned ? owned->TurretState : TurretState::None;
    if (!owned) return cell;
    cell->IsPurchase = true;
    cell->TurretLevel = owned->Level;
    cell->UpgradeTime = owned->UpgradeTime;
    cell->Ad = owned->Ad;
    return cell;
}

Ref<TurretCellDto> TurretCellDto::Of(const ItemCellDto& row) {
    auto cell = make<TurretCellDto>();
    cell->ID = row.ID;
    cell->IsPurchase = row.IsPurchase;
    cell->TurretState = row.WeaponState == WeaponState::Equipped ? TurretState::Equipped : TurretState::None;
    cell->TurretLevel = at(row.AccessoryLevel, 0);
    cell->UpgradeTime = at(row.UpgradeTime, 0);
    cell->Ad = at(row.Ads, 0);
    cell->IsLock = row.IsLock;
    return cell;
}

Ref<ArmorCellDto> ArmorCellDto::Of(int id, const Ref<ArmorInfo>& owned) {
    auto cell = make<ArmorCellDto>();
    cell->ID = id;
    cell->ArmorState = owned ? owned->ArmorState : ArmorState::None;
    if (!owned) return cell;
    cell->IsPurchase = true;
    cell->ArmorLevel = owned->Level;
    cell->UpgradeTime = owned->UpgradeTime;
    cell->Ad = owned->Ad;
    return cell;
}

Ref<SupporterCellDto> SupporterCellDto::Of(int id, const Ref<SupporterInfo>& owned) {
    auto cell = make<SupporterCellDto>();
    cell->ID = id;
    cell->Level = owned ? owned->Level : 0;
    return cell;
}

}
