/*
 * Turns price tables and configuration into whole amounts of gold or cash, into minutes and into
 * percentages. Upgrade prices come down to upgradePrice, and slotOf first tells the weapon
 * functions how many steps a slot has, as the tables are read by that number and then by level.
 * The functions keep no state and change none of their arguments. Where and in which direction
 * each result is rounded is part of the price, so a change here must reach client and server
 * together.
 */
#include "config/rules/Prices.h"
#include "config/model/Account.h"
#include "config/model/Ammunition.h"
#include "config/model/Battle.h"
#include "config/model/Dunecrest.h"
#include "config/model/Features.h"
#include "config/model/GameConfig.h"
#include "config/model/Missions.h"
#include "config/model/Modes.h"
#include "config/model/Supporters.h"
#include "config/model/Upgrades.h"
#include "config/model/Weapons.h"
#include "config/rules/Find.h"
#include <cmath>

namespace game {

int upgradePrice(const GunPriceSystem& prices, int basePrice, int level, int steps, int features) {
    float share = prices.LevelUpradeTree[steps][level];
    float product = share * float(basePrice);
    float quotient = product / float(std::max(features, 1));
    // Rounds up after the division: a share of 0.25 of 500 among 3 features is 41.67, so 42. With
    // no features the whole share is charged instead of dividing by zero.
    return int(std::ceil(quotient));
}

// The first step of an ammunition comes with the weapon.
int WeaponSlot::lastLevel() const { return count(steps) - isAmmo; }

WeaponSlot slotOf(const Weapon& weapon, int type) {
    WeaponSlot slot{.isAmmo = type >= int(AccessoryType::Rocket)};
    auto take = [&](auto& steps) {
        // A list that is empty rather than null says that the slot exists but has no steps. Null
        // steps are kept below, so that an index remains a level.
        slot.steps = List<Ref<UpgradeInfo>>::empty();
        if (steps)
            for (auto& step : steps) slot.steps.add(step ? step->UpgradeInfo : nullptr);
    };
    if (slot.isAmmo) {
        // Both enumerations share one numbering, so the same number is looked up as an AmmoType
        // here and as an AccessoryType below.
        if (auto ammo = find(weapon.AmmoInfos, &Ammo::AmmoType, AmmoType(type))) take(ammo->AmmoUpgradeInfos);
    } else if (auto part = find(weapon.AccessoryInfos, &Accessory::AccessoryType, AccessoryType(type)))
        take(part->AccessoryUpgradeInfos);
    return slot;
}

int featuresOf(const Weapon& weapon) { return count(weapon.AccessoryInfos) + count(weapon.AmmoInfos); }

int weaponUpgradePrice(const GunPriceSystem* prices, const Weapon& weapon, int type, int level, bool cash) {
    WeaponSlot slot = slotOf(weapon, type);
    if (!prices) return 0;
    return orElse(0, [&] {
        // An ammunition's entry 0 is the step that comes with the weapon, so its level 0 reads
        // entry 1, in the row for the full number of steps.
        return upgradePrice(*prices, cash ? weapon.UpgradeCashPrice : weapon.UpgradeGoldPrice,
                            level + slot.isAmmo, count(slot.steps), featuresOf(weapon));
    });
}

int weaponUpgradesWorth(const GunPriceSystem* prices, const Weapon& weapon, int type, int level) {
    WeaponSlot slot = slotOf(weapon, type);
    // Stops where lastLevel does: an ammunition with 5 steps has 4 to buy, and a higher level adds
    // nothing.
    int sum = 0, steps = count(slot.steps) - slot.isAmmo;
    for (int i = 0; i < std::min(level, steps); ++i)
        sum += weaponUpgradePrice(prices, weapon, type, i, false);
    return sum;
}

int fullUpgradePrice(const GunPriceSystem* prices, const Weapon& weapon, const List<int>& levels) {
    int left = weapon.UpgradeGoldPrice;
    // The levels stand at the type minus 1, hence i + 1.
    for (int i = 0; i < count(levels); ++i) left -= weaponUpgradesWorth(prices, weapon, i + 1, levels[i]);
    // With a price of 1000, steps worth 400 and a scale of 0.5, the rest costs 300. Fractions are
    // cut off.
    return std::max(int(weapon.UnlockFullUpgradeScale * float(left)), 0);
}

int fullUpgradePrice(const GunPriceSystem* prices, int basePrice, int level, int steps) {
    int left = basePrice;
    // Levels of other gear are priced from entry 1, not 0 as for accessories. With a base price of
    // 1000 and shares of 0.125 and 0.25, level 2 leaves 625. Without price tables the whole base
    // price is left.
    for (int i = 1; prices && i <= level; ++i)
        left -= orElse(0, [&] { return upgradePrice(*prices, basePrice, i, steps, 1); });
    return std::max(left, 0);
}

bool meetsOfferRequirement(const List<int>& required, int secondsPlayed, const AccountInfo& account) {
    if (!required) return true;
    // In the order of `required`; the 0 only fills the place of its switch between all and any.
    const int has[] = {secondsPlayed, 0, account.Level, account.TotalDayPlay};
    // A requirement that the list is too short to hold is not met, so a short list can never pass
    // when all must hold.
    auto isMet = [&](int i) { return i < required.size() && has[i] >= required[i]; };
    if (at(required, 1) == 1) return isMet(0) && isMet(2) && isMet(3);
    // Here one is enough. A level or a number of days of 0 is left out, since everybody would meet
    // it: {3600, 0, 10, 0} asks for 3600 seconds or level 10.
    return isMet(0) || (isMet(2) && required[2] > 0) || (isMet(3) && required[3] > 0);
}

int discounted(int price, float share) { return int((1 - share) * float(price)); }

// 0 where the table has no entry.
static float entryOf(const Map<int, List<int>>& table, int level, int steps) {
    return table ? float(at(table.get(steps), level)) : 0;
}

float upgradeChance(const GunPriceSystem* prices, int level, int steps) {
    return prices ? entryOf(prices->CashUpradeBase, level, steps) : 0;
}

float advertGain(float chance, float share) {
    // Rounded to two decimals: a chance of 40.5 and a share of 0.125 give 7.4375, so 7.44. The
    // lower bound lets even the smallest share gain something.
    return std::max(0.01f, float(std::nearbyint(double((100 - chance) * share) * 100) / 100));
}

float chanceGain(const GunPriceSystem* prices, int level, int steps, float raisedBefore, float share) {
    float chance = upgradeChance(prices, level, steps) + raisedBefore;
    // The ceiling only decides whether another advert helps; the gain itself is not cut to fit
    // below it. A level without a ceiling entry gains nothing.
    if (!prices || chance > 99.99f || chance >= entryOf(prices->CashUpradeMax, level, steps)) return 0;
    return advertGain(chance, share);
}

int moreSupporterPrice(const BuyMoreSupporterConfig& p, BoosterType kind, int mission) {
    // Each kind passes its own table by mission along with its flat price. A kind needs a case
    // here to have a price at all.
    switch (kind) {
    case BoosterType::RepairKit:
        return p.ClosestTo(p.GoldPurchaseRepairKitWithScore, mission, p.GoldPurchaseRepairKit);
    case BoosterType::ArmySupport:
        return p.ClosestTo(p.GoldPurchaseInfantryWithScore, mission, p.GoldPurchaseInfantry);
    case BoosterType::HelicopterSupport:
        return p.ClosestTo(p.GoldPurchaseHelicopterWithScore, mission, p.GoldPurchaseHelicopter);
    case BoosterType::NapalmStrike:
        return p.ClosestTo(p.GoldPurchaseNapalmWithScore, mission, p.GoldPurchaseNapalm);
    case BoosterType::Bzk:
        return p.ClosestTo(p.GoldPurchaseBzkWithScore, mission, p.GoldPurchaseBzk);
    default:
        return 0;
    }
}

int respawnPrice(const RespawnConfig* rules, int before) {
    constexpr int BeyondTheTable = 100;
    return rules && rules->GoldRespawn ? rules->GoldRespawn.get(before, BeyondTheTable) : BeyondTheTable;
}

int upgradeMinutes(const GunPriceSystem* prices, const UnlockInfo* wait) {
    if (!prices || !wait) return 0;
    float left = 1 - prices->DownTimePercent;
    // Works backwards from the last advert: each one before it leaves the share `left` of the
    // wait. With a Time1Video of 30, a DownTimePercent of 0.5 and 3 adverts the wait is 30 / 0.25
    // = 120 minutes.
    return int(std::ceil(prices->Time1Video / std::pow(double(left), wait->VideoNumber - 1)));
}

DateTime longAgo(DateTime now) { return now.addMinutes(-100'000); }

int unlockPrice(const GunPriceSystem* prices, const UnlockInfo& wait, bool cash, DateTime start,
                DateTime now) {
    int64_t price = cash ? wait.CashPrice : wait.GoldPrice;
    int total = upgradeMinutes(prices, &wait);
    int64_t waited = (now - start).ticks / TimeSpan::Minute;
    // The price falls evenly by whole minutes: 20 of 60 minutes take 33 off 100. A start after
    // `now` must not raise the price, and a wait of no length must not divide by zero.
    if (waited >= 1 && total > 0) price -= waited * price / total;
    return int(std::max<int64_t>(price, 0));
}

int unlockPriceInAdverts(const FeatureConfig& features, const UnlockInfo& wait, TimeSpan remaining) {
    int adverts = wait.VideoMin;
    if (remaining.ticks > 0) {
        float left = float(double(features.TimeR) / remaining.totalSeconds());
        // Solves for the number of cuts that bring the remaining time down to TimeR, which one
        // more advert then ends. For 3000 seconds, a TimeR of 300 and cuts by half that is 3.32,
        // so 4 adverts.
        double cuts = std::log(double(left)) / std::log(double(1 - features.ReduceTimePercent));
        // A TimeR of 0 or a cut of 0 gives no finite number, which could not be converted to int;
        // VideoMin then stands.
        if (std::isfinite(cuts)) adverts = std::max(adverts, int(cuts) + 1);
    }
    return int(features.VideoExchageGold * float(adverts));
}

TimeSpan advertSaves(const FeatureConfig& features, TimeSpan remaining) {
    // TimeR is the least that an advert saves, so that the wait ends instead of shrinking by ever
    // smaller parts. The result can exceed what remains.
    return TimeSpan::ofSeconds(
        std::max(remaining.totalSeconds() * features.ReduceTimePercent, double(features.TimeR)));
}

}
