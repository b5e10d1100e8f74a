/*
 * Works out what upgrading an item would change, what it costs and how likely it is to succeed.
 * For() looks up the owned record and its level; weapons go to ofWeapon, which compares the stats
 * of a single slot, while armour, turrets and supporters pass through AtLevel into a Gear built
 * over their list of entries. Both ways meet in setTerms, which fills in the wait, the prices and
 * the chance. An offer is a snapshot, so it has to be asked for again once the account has
 * changed.
 */
#include "screens/arsenal/upgrade/UpgradeOffer.h"
#include "config/model/Account.h"
#include "config/model/Armor.h"
#include "config/model/Supporters.h"
#include "config/model/Turrets.h"
#include "config/model/Upgrades.h"
#include "config/model/Weapons.h"
#include "config/model/api/Account.h"
#include "config/rules/Find.h"
#include "config/rules/Prices.h"
#include "state/queries/Armory.h"
#include "state/queries/MaximumStats.h"
#include "state/queries/Upgrades.h"
#include "state/queries/Weapons.h"
#include "text/ArsenalTexts.h"

namespace game {

namespace {

using namespace ConfigDataHelper;
using Offer = std::optional<UpgradeOffer>;

// Gives the first record whose `key` member equals the id, or null, which the callers below take
// as not owned.
template <class Info> Ref<Info> owned(const List<Ref<Info>>& all, int Info::* key, int id) {
    for (int i = 0; i < count(all); ++i)
        if ((*all[i]).*key == id) return all[i];
    return nullptr;
}

// `last` led to the present level; `entry` is the one that is bought; `raised` what adverts have added so
// far.
template <class Item>
void setTerms(UpgradeOffer& offer, const Item& item, const Ref<UpgradeInfo>& last,
              const Ref<UpgradeInfo>& step, int entry, int entries, int features, float raised) {
    auto price = [&](int base) {
        return orElse(0, [&] { return upgradePrice(*GetGunPriceSystem(), base, entry, entries, features); });
    };
    offer.itemName = item.Name;
    // The terms of a complete item keep their defaults, so its cash price stays 0; the name is set
    // above because it is shown either way.
    if (!step || offer.level >= offer.topLevel) return;
    // The wait hangs on the step already won, not on the one for sale, and this says only that
    // there is such a wait, not whether it has run out.
    offer.mustWait = last && GetTimeUpgrade(last->UnlockInfo) > 0;
    offer.goldOnly = step->GoldOnly;
    offer.levelUnlock = step->LevelUnlock;
    offer.cash = price(item.UpgradeCashPrice);
    offer.gold = price(item.UpgradeGoldPrice);
    // Has to come before advertGain, which is worked out from the chance with `raised` already in
    // it: a base of 40 and 10 from adverts give 50.
    offer.chance = float(orElse(0, [&] { return GetUpgradeBase(entry, entries); })) + raised;
    offer.ceiling = float(orElse(0, [&] { return GetUpgradeMax(entry, entries); }));
    offer.advertGain = advertGain(offer.chance, item.Rate);
}

Offer ofWeapon(int id, AccessoryType slot, const GetAccountResponseData& account) {
    auto weapon = GetWeaponById(id);
    auto info = owned(account.WeaponInfos, &WeaponInfo::WeaponID, id);
    if (!weapon || !info) return {};
    UpgradeOffer offer{.title = WeaponAttribute::GetNameByType(slot),
                       .level = LevelOf(info, slot),
                       .topLevel = TopLevelOf(*weapon, slot)};
    bool done = offer.level >= offer.topLevel;
    // With 5 levels, a slot at level 2 compares 2 with 3, and one at level 5 compares 1 with 5.
    offer.from = done ? 1 : offer.level;
    offer.to = done ? offer.topLevel : offer.level + 1;

    WeaponStats now = CurrentStats(*weapon, info), best = BestStats(*weapon);
    // For a complete slot the bool serves as the level to start from: 1 for a part, 0 for
    // ammunition.
    WeaponStats before = StatsOfSlot(*weapon, slot, done ? !IsAmmoSlot(slot) : offer.level);
    // `now` holds the slot at its top, so it is taken back to `before`. If the slot adds 10 at the
    // start and 30 at the top, 130 becomes 110, and the gain of 20 leads to 130 again.
    if (done) now += before - StatsOfSlot(*weapon, slot, offer.level);
    WeaponStats gain = StatsOfSlot(*weapon, slot, offer.to) - before;
    for (int i = 0; i < WeaponStats::Count; ++i)
        if (auto stat = WeaponStat(i); gain[stat] != 0 && stat != WeaponStat::Reserve)
            offer.changes.push_back({LookOf(stat, weapon), now[stat], gain[stat], best[stat]});

    // UpgradeRate begins with the slot of value 1, so slot 3 reads index 2. A place outside the
    // list counts as nothing raised.
    int place = int(slot) - 1;
    float raised = place >= 0 && place < count(info->UpgradeRate) ? info->UpgradeRate[place] : 0;
    setTerms(offer, *weapon, StepTo(*weapon, slot, offer.level), StepTo(*weapon, slot, offer.level + 1),
             EntryAt(slot, offer.level + 1), EntriesOf(*weapon, slot), featuresOf(*weapon), raised);
    return offer;
}

// What armour, turrets and supporters have in common: their first entry is level 0.
template <class Item, class Entry, class Values> struct Gear {
    UpgradeOffer offer;
    // Borrowed from the config entries of the item, which must outlive the Gear.
    const Values *before, *after, *best;

    Gear(Text title, const Item& item, const List<Ref<Entry>>& entries, Ref<Values> Entry::* values,
         int level, float raised) {
        // Six entries make level 5 the top. The list needs at least one entry, since `from` and
        // `to` index it directly.
        int top = entries.size() - 1;
        bool done = level >= top;
        offer = {.title = done ? title + " " + WeaponAttribute::ui_max() : title,
                 .level = level,
                 .topLevel = top,
                 .from = done ? 0 : level,
                 .to = done ? top : level + 1};
        before = ((*entries[offer.from]).*values).get();
        after = ((*entries[offer.to]).*values).get();
        best = ((*entries[top]).*values).get();
        // When the item is complete, setTerms stops after the name, so passing the top entry as
        // the step sets no price.
        setTerms(offer, item, entries[offer.from]->UpgradeInfo, entries[offer.to]->UpgradeInfo, level + 1,
                 entries.size(), 1, raised);
    }

    // A stat that is 0 at the starting level goes into neither list. The gain may be negative: 10
    // followed by 8 gives -2. A best of 0 is replaced by `now`, so the one stored is never 0.
    template <class Number> void Compare(Number Values::* stat, StatLook look) {
        float now = float(before->*stat), gain = float(after->*stat) - now, most = float(best->*stat);
        if (now == 0) return;
        offer.stats.push_back({look, now, gain, most != 0 ? most : now});
        if (gain != 0) offer.changes.push_back(offer.stats.back());
    }
};

Offer ofArmor(int id, int level, float raised) {
    // One scale for all seven stats, where turrets and supporters take a maximum for each.
    constexpr float Scale = 500;
    auto armor = GetArmorById(id);
    if (!armor) return {};
    Gear gear(ArmorTexts::ARMORUPGRADE(), *armor, armor->ArmorUpgradeInfos, &ArmorUpgradeInfo::ArmorAttribute,
              level, raised);
    using A = ArmorAttribute;
    for (auto [stat, name] : {std::pair{&A::HeadReduce, ArmorTexts::HeadReduce},
                              {&A::BodyReduce, ArmorTexts::TorsoReduce},
                              {&A::AutopodiumReduce, ArmorTexts::LimbReduce},
                              {&A::Reliability, ArmorTexts::Reliability},
                              {&A::PVEHeadReduce, ArmorTexts::HeadReducePVE},
                              {&A::PVEBodyReduce, ArmorTexts::TorsoReducePVE},
                              {&A::PVEAutopodiumReduce, ArmorTexts::LimbReducePVE}})
        gear.Compare(stat, {name(), Scale});
    return gear.offer;
}

Offer ofTurret(int id, int level, float raised) {
    auto turret = GetTurretById(id);
    if (!turret) return {};
    Gear gear(TurretConstant::TURRETUPGRADE(), *turret, turret->UpgradeInfos, &TurretUpgradeInfo::TurretParam,
              level, raised);
    gear.Compare(&TurretParam::Health, {TurretConstant::Health(), GetMaxHealth()});
    gear.Compare(&TurretParam::Reduce, {TurretConstant::DamageReduce(), GetMaxReduce()});
    return gear.offer;
}

Offer ofSupporter(int id, int level, float raised) {
    namespace Name = SupporterConstant;
    using S = SupporterAttribute;
    auto supporter = GetSupporterById(id);
    if (!supporter) return {};
    Gear gear(Name::SUPPORTERUPGRADE(), *supporter, supporter->UpgradeInfos,
              &SupporterUpgradeInfo::SupporterAttribute, level, raised);
    BoosterType kind = supporter->BoosterType;
    gear.Compare(&S::HealthRegen, {Name::HealthRegen(), GetMaxHealthRegen(kind)});
    gear.Compare(&S::HP, {Name::Health(), GetMaxHP(kind)});
    gear.Compare(&S::Damage, {Name::Damage(), GetMaxDamage(kind)});
    gear.Compare(&S::Range, {Name::Range(), GetMaxRange(kind)});
    gear.Compare(&S::Quantity, {Name::Quantity(), GetMaxQuantity(kind)});
    gear.Compare(&S::Amount, {Name::Amount(), GetMaxAmount(kind)});
    gear.Compare(&S::Cooldown, {Name::Cooldown(), GetMaxCooldown(kind), true});
    // Overrides what setTerms read from the entry, so it has to follow the building of the Gear.
    gear.offer.mustWait = false;
    return gear.offer;
}

}

// A weapon gets no offer here, because ofWeapon needs the owned record and a slot rather than a
// single level.
std::optional<UpgradeOffer> UpgradeOffer::AtLevel(const UpgradeItem& item, int level, float raised) {
    switch (item.kind) {
    case CollectItemType::Armor:
        return ofArmor(item.id, level, raised);
    case CollectItemType::Turret:
        return ofTurret(item.id, level, raised);
    case CollectItemType::Supporter:
        return ofSupporter(item.id, level, raised);
    default:
        return {};
    }
}

std::optional<UpgradeOffer> UpgradeOffer::For(const UpgradeItem& item,
                                              const GetAccountResponseData& account) {
    auto asOwned = [&](const auto& info) { return info ? AtLevel(item, info->Level, info->Rate) : Offer(); };
    switch (item.kind) {
    case CollectItemType::Weapon:
        return ofWeapon(item.id, item.slot, account);
    case CollectItemType::Armor:
        return asOwned(owned(account.ArmorInfos, &ArmorInfo::ArmorID, item.id));
    case CollectItemType::Turret:
        return asOwned(owned(account.TurretInfos, &TurretInfo::TurretID, item.id));
    case CollectItemType::Supporter: {
        auto info = owned(account.SupporterInfos, &SupporterInfo::Id, item.id);
        // A supporter that is not owned is still offered, from level 0 with nothing raised; an
        // armour or a turret is not.
        return info ? asOwned(info) : AtLevel(item, 0, 0);
    }
    default:
        return {};
    }
}

}
