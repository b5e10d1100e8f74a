/*
 * Shows a weapon on its panel: the marks of its kind, the rows of its values, and either the
 * button to equip it or its prices. Show stores the row, the weapon and what the player owns, then
 * switches the buttons off and turns on those that fit. Most other methods work on what it stored,
 * so it has to run first. The event behind a price is looked up anew each time, because it can end
 * while the panel is open. The stored levels also decide which parts a model wears.
 */
#include "widgets/items/ArsenalWeaponInfo.h"
#include "assets/FittedParts.h"
#include "config/model/Account.h"
#include "config/model/Events.h"
#include "config/model/Rewards.h"
#include "config/model/Upgrades.h"
#include "config/model/Weapons.h"
#include "config/rules/Find.h"
#include "framework/dispatch/RequestResponeHandler.h"
#include "state/queries/Events.h"
#include "state/queries/Times.h"
#include "state/queries/Upgrades.h"
#include "state/queries/Weapons.h"
#include "text/ArsenalTexts.h"
#include "text/Casing.h"
#include "text/Format.h"
#include "widgets/offers/GearTerms.h"

namespace game {

REGISTER_COMPONENT(ArsenalWeaponInfo);

using Panel = ArsenalWeaponInfo;

void Panel::Show(Ref<WeaponCellDto> itemData, Ref<Weapon> weapon, bool showEffect) {
    ShowEffect = showEffect;
    currentItemData = itemData;
    owned_ = itemData->Owned();
    // PurchaseDuring passes null to show the same weapon again, so the very first call has to
    // bring one.
    if (weapon) weapon_ = weapon;
    ShowItem();
    // Off first, so that no button of the former item is left when the branch below turns on its
    // own.
    DeactiveAllButton();
    owned_ ? ShowItemPurchase(itemData->WeaponState == WeaponState::Equipped) : ShowItemNotPurchase();
}

void Panel::DeactiveAllButton() {
    Base::DeactiveAllButton();
    if (moneyButton) moneyButton->Hide();
    SetButton(ammoButton, nullptr);
}

void Panel::ShowItem() {
    using enum WeaponType;
    auto& weapon = *weapon_;
    ShowName(weapon.Name, Format("weapon_{0}_text", weapon.Id));
    if (isAmmo && nameTxt)
        nameTxt->setText(Format("{0}{1}", toUpper(GearScreenTexts::Rocket()), nameTxt->text()));
    auto kind = WeaponType(weapon.GunType);
    // Types with bullet drop share the mark of their plain counterpart. A type that none of these
    // lines names gets no mark of its kind.
    SetActive(sniperRifle, kind == SniperRifle || kind == BulletDropSniperRifle);
    SetActive(semiAuto, kind == SemiAutomatic || kind == BulletDropSemiAutomatic);
    SetActive(automatic, kind == Automatic || kind == BulletDropAutomatic);
    SetActive(tripleFire, weapon.GunAttribute->ProjectileCount == 3);
    SetActive(grenadeBlastDelayNormal, kind == BlastDelayNormal);
    SetActive(grenadeBlastNowNormal, kind == BlastNowNormal);
    SetActive(grenadeBlastNowRainbow, kind == BlastNowRainbow);
    SetActive(piercingWall, weapon.PiercingWallPower > 0);
    SetText(piercingWallValue, Format("{0}%", weapon.PiercingWallPower));
    SetActive(piercingArmor, weapon.PiercingArmorPower > 0);
    SetText(piercingArmorValue, Format("{0}%", weapon.PiercingArmorPower));
    // Index 0 belongs to SkillType 1, so the order of the list has to follow the enumeration.
    for (int i = 0; i < count(skillTypes); ++i)
        SetActive(skillTypes[i], weapon.SkillTypes && weapon.SkillTypes.contains(SkillType(i + 1)));
}

// ---- rows

Ref<WeaponAbility> Panel::RowOf(WeaponStat stat) const {
    // In the order of WeaponStat, which is the index: Damage is 0 and Reserve is 12. A value added
    // to the enumeration needs its row at the same place here. A row that the panel does not have
    // comes back as null.
    static constexpr Ref<WeaponAbility> Panel::* rows[WeaponStats::Count] = {
        &Panel::damageInfo,   &Panel::damagePVEInfo, &Panel::spreadNormalInfo, &Panel::spreadAimInfo,
        &Panel::zoomInfo,     &Panel::magazineInfo,  &Panel::reloadInfo,       &Panel::rangeInfo,
        &Panel::fireRateInfo, &Panel::velocityInfo,  &Panel::targetAngleInfo,  &Panel::radiusEffectInfo,
        &Panel::rMagazineInfo};
    return this->*rows[size_t(stat)];
}

// The panel lists only what counts behind a turret.
static bool isListed(WeaponStat stat, bool isLauncher, float scale) {
    using enum WeaponStat;
    if (stat == DamagePVE || stat == Magazine) return scale != 0;
    if (stat == Radius || stat == TargetAngle || stat == Reserve || stat == Velocity) return isLauncher;
    // Fire rate passes for every weapon, reload for all but launchers. Damage, both spreads, zoom
    // and range end here as false.
    return stat == FireRate || (stat == Reload && !isLauncher);
}

void Panel::ShowRows(const WeaponStats& now) {
    WeaponStats best = BestStats(*weapon_);
    bool isLauncher = ConfigDataHelper::IsDunecrestSecondaryWeapon(weapon_->Id);
    for (int i = 0; i < WeaponStats::Count; ++i) {
        auto stat = WeaponStat(i);
        auto row = RowOf(stat);
        if (!row) continue;
        StatLook look = LookOf(stat, weapon_);
        // A value that is 0 even with the best slots hides its row.
        row->EnableParent(best[stat] != 0 && isListed(stat, isLauncher, look.scale));
        row->SetName(stat == WeaponStat::DamagePVE ? WeaponAttribute::DAMAGE()
                                                   : look.name);  // no other is listed
        row->SetInfo(now[stat], best[stat], look.scale, ShowEffect, look.lessIsBetter);
        // Clears the gain that an earlier SetUpgradeInfo left, so gains have to be set after Show.
        row->SetInfoUpgrade(0, look.lessIsBetter);
    }
    for (auto& row : {damagePVEInfo, fireRateInfo, magazineInfo, reloadInfo})
        if (row) row->SetParentWidth(isLauncher);
}

void Panel::SetUpgradeInfo(const WeaponStats& gain) {
    for (int i = 0; i < WeaponStats::Count; ++i)
        if (auto stat = WeaponStat(i); RowOf(stat))
            RowOf(stat)->SetInfoUpgrade(gain[stat], LookOf(stat, weapon_).lessIsBetter);
}

void Panel::ShowItemUpgrade(AccessoryType slot) {
    if (slot == AccessoryType::Undefined) return;
    int level = LevelOf(owned_, slot);
    // The gain is what the slot adds at the next level less what it adds now: 12 less 8 shows 4. A
    // slot beyond Fire or at its top level gets zeros, which clear the gains shown before.
    bool canRise = slot <= AccessoryType::Fire && level < TopLevelOf(*weapon_, slot);
    SetUpgradeInfo(canRise ? StatsOfSlot(*weapon_, slot, level + 1) - StatsOfSlot(*weapon_, slot, level)
                           : WeaponStats());
}

// Counts the mounted scope as ShowItemPurchase does, so for an owned weapon the value shown and
// its gain add up to the best.
void Panel::ShowFullUpgrade() { SetUpgradeInfo(BestStats(*weapon_) - CurrentStats(*weapon_, owned_, true)); }

// ---- owned

static constexpr int Own = 11;  // a weapon's own wait, among those of its slots

bool Panel::CheckWeaponLocked() const {
    // Either wait keeps it locked: a count left in Ads, or a ready time that is still ahead.
    return owned_ && (at(owned_->Ads, Own) > 0 || ReadyAt() > RequestResponeHandler::UtcNow());
}

DateTime Panel::ReadyAt() const {
    // Without an entry for the weapon itself, or without terms to unlock it, time holds nothing
    // back: the earliest date counts as past in CheckWeaponLocked.
    if (!owned_ || Own >= count(owned_->UpgradeTime) || !weapon_->UnlockInfo) return DateTime();
    // The stored time is where the wait begins: 10:00 and 30 minutes give 10:30.
    return owned_->UpgradeTime[Own].addMinutes(ConfigDataHelper::GetWeaponTimeUpgrade(weapon_->UnlockInfo));
}

void Panel::ShowItemPurchase(bool equipped) {
    ShowRows(CurrentStats(*weapon_, owned_, true));
    ShowUpgradeCount();
    if (!CheckWeaponLocked()) ShowEquip(weapon_->Id, equipped);
}

void Panel::ShowUpgradeCount() {
    int bought = 0, all = 0;
    // Relies on the accessories being numbered without a break from Muzzle to Fire. Slots at 2 of
    // 5 and 1 of 3, with no levels in the others, make 3 of 8.
    for (int slot = int(AccessoryType::Muzzle); slot <= int(AccessoryType::Fire); ++slot) {
        bought += LevelInUse(*weapon_, owned_, AccessoryType(slot));
        all += TopLevelOf(*weapon_, AccessoryType(slot));
    }
    ShowLevel(bool(owned_), bought, all);
}

// ---- for sale

void Panel::ShowItemNotPurchase() {
    ShowRows(BaseStats(*weapon_));
    ShowUpgradeCount();
    // A locked weapon shows its values but gets no offer; the buttons stay as DeactiveAllButton
    // left them.
    if (weapon_->Lock) return;
    if (!isAmmo) return ShowPrices();
    SetButton(ammoButton, [this, id = weapon_->Id] { OnPurchaseAmmo(id); });
}

// Pressed when the offer behind its price has just ended, a button shows the full one and buys nothing.
Action<void()> Panel::PurchaseDuring(const Ref<EventData>& offer) {
    return [=, this, id = weapon_->Id] {
        // Looks the event up again and compares it with the one that the price was made for.
        // Without an offer both are null and the purchase goes on; an event that has begun since
        // also shows the panel anew.
        if (Event(id) != offer) return Show(currentItemData, nullptr, ShowEffect);
        OnPurchase(id, false);
    };
}

void Panel::ShowPrices() {
    auto& weapon = *weapon_;
    int id = weapon.Id;
    auto offer = Event(id);
    float discount = GetDiscountWeaponEvent();
    auto buy = PurchaseDuring(offer);
    OfferForCash(id, weapon.CashPrice, weapon.OldCashPrice, weapon.LevelUnlock, Purchase(id, true));
    Offer(goldButton, weapon.GoldPrice, weapon.OldGoldPrice, buy);
    // The full price is offered first and replaced when the event changes it. The full one then
    // appears beside it as the old price, and a discount of 0.3 as 30.
    if (int gold = GoldPriceOf(weapon, offer); goldButton && gold != weapon.GoldPrice) {
        goldButton->Offer(gold, 0, buy);
        goldButton->ShowDiscount(ConfigDataHelper::GetCurrencyFormat(weapon.GoldPrice), int(discount * 100));
    }

    Text price = currentItemData->LocalizedPriceString,
         cheaper = currentItemData->LocalizedPriceStringDiscount;
    // The store's price serves a weapon that has neither a gold nor a cash price, and needs a text
    // to show.
    if (!moneyButton || weapon.GoldPrice != 0 || weapon.CashPrice != 0 || price.isEmpty()) return;
    moneyButton->Offer(cheaper.isEmpty() ? price : cheaper, buy);
    if (!cheaper.isEmpty()) moneyButton->ShowDiscount(price, int(discount * 100));
}

// An event that is broken ends the search.
Ref<EventData> Panel::Event(int itemId) const {
    if (!currentItemData || currentItemData->IsPurchase) return nullptr;
    for (auto& event : orEmpty(currentItemData->EventData)) {
        if (!event || !event->Parameters || event->EventType != EventType::NotByWeapons ||
            ConfigDataHelper::IsExpired(event->TimeStart, event->LifeTimeHour))
            continue;
        if (event->Parameters.size() < 2) return nullptr;
        // The first event for the item decides, even when it has no effects and gives null. So
        // whoever gets an event from here may read its first effect.
        if (event->Parameters[1] == itemId) return count(event->ItemEffects) ? event : nullptr;
    }
    return nullptr;
}

float Panel::GetDiscountWeaponEvent() const {
    auto event = currentItemData ? Event(currentItemData->ID) : nullptr;
    // QuantityMin is a percentage: 30 gives 0.3.
    return event ? float(event->ItemEffects[0]->QuantityMin) / 100 : 0;
}

int Panel::GetDiscountWeaponEvent(int itemId) const {
    // 0 stands for no row, no list of events or a weapon that is owned. Past this line the item's
    // own id comes back, unless the first effect of its event names a product of the store.
    if (!currentItemData || !currentItemData->EventData || currentItemData->IsPurchase) return 0;
    auto event = Event(itemId);
    auto effect = event ? event->ItemEffects[0] : nullptr;
    return effect && effect->RewardType == RewardType::StoreProduct ? effect->ItemId : itemId;
}

DateTime Panel::GetTimeEndEvent() const {
    auto event = currentItemData ? Event(currentItemData->ID) : nullptr;
    return event ? event->TimeStart.addHours(event->LifeTimeHour) : DateTime();
}

// ---- the model

int Panel::ShownLevel(AccessoryType slot) const {
    if (slot == AccessoryType::Scope) return currentItemData->ScopeLevel;
    // Held to the top level of the weapon: a stored level of 6 where there are 5 shows 5.
    return std::min(LevelOf(owned_, slot), TopLevelOf(*weapon_, slot));
}

void Panel::InitAccessory(const Ref<SceneObject>& model, bool disableAmmo) const {
    auto fitted = model ? model->get<WeaponParts>() : nullptr;
    if (!currentItemData || !fitted) return;
    // With disableAmmo, the parts in the Ammo slot and in those from Rocket on are turned off,
    // whatever the player owns. The others appear at their shown level.
    for (auto& part : orEmpty(fitted->Parts))
        if (disableAmmo && (part->Slot == AccessoryType::Ammo || IsAmmoSlot(part->Slot)))
            part->DisableAll();
        else
            part->EnablePart(ShownLevel(part->Slot));
}

}
