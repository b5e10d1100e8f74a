// Buying, equipping and upgrading weapons, and their ammunition.
#include "config/model/Weapons.h"
#include "config/model/Ammunition.h"
#include "config/model/Battle.h"
#include "config/model/Dunecrest.h"
#include "config/model/Events.h"
#include "config/model/Features.h"
#include "config/model/Missions.h"
#include "config/model/Modes.h"
#include "config/model/Upgrades.h"
#include "config/rules/Items.h"
#include "config/rules/Prices.h"
#include "server/Events.h"
#include "server/Rules.h"

namespace server {

// Sells weapons and rounds, decides which weapons are carried and raises their slots step by step.
// Handlers take a weapon's rules from configured and the player's copy from owned, which also
// fills in missing slots so that they can be indexed. Slot joins the two for a single accessory. A
// step bought in upgradeWeapon starts a wait by setting UpgradeTime, and the next one is refused
// until the wait has run out or endWait has moved that time back. Where something is bought, the
// checks come first, then call.pay, and only then does the purchase take effect.
static const Weapon& configured(Call& call, int id) {
    return need(find(call.config.Weapons, &Weapon::Id, id));
}
// More than a lookup: it fails for a weapon that the player does not have, and it repairs the
// stored record, so callers may index levels, times and rates without testing them.
static Ref<WeaponInfo> owned(Call& call, int id) {
    auto weapon = find(call.player().Account->WeaponInfos, &WeaponInfo::WeaponID, id);
    need(weapon);
    // Weapons of the first days may lack slots.
    auto pad = [](auto& list, int size, auto value) {
        // Entries that exist are kept and the rest is appended: a list of 8 levels gets three
        // zeros to reach 11.
        if (!list) list = std::decay_t<decltype(list)>::empty();
        while (list.size() < size) list.add(value);
    };
    pad(weapon->AccessoryLevel, 11, 0);
    // A time long past means that no wait is running in the added slots.
    pad(weapon->UpgradeTime, 12, longAgo(call.now));
    pad(weapon->UpgradeRate, 12, 0.f);
    if (!weapon->AmmoAmount) weapon->AmmoAmount = Map<int, int>::empty();
    return weapon;
}

// ---- buying

// Only who has won the trial of a weapon gets it for less, by that event.
static bool hasWonTrial(const GameConfig& config, const AccountInfo& player, int event) {
    // Without the battle configuration no trial can be won, so the answer is false and not an
    // error.
    auto modes = config.BattleConfig ? config.BattleConfig->PVEConfig : nullptr;
    for (auto& trial : orEmpty(modes ? modes->WeaponDunecrestConfigs : nullptr)) {
        auto& fight = trial->FightConfig;
        // An entry under the trial's Score is enough, whatever its value. One of the trial's
        // levels must also name this very event.
        if (fight && player.WeaponDCScores && player.WeaponDCScores.contains(fight->Score) &&
            find(fight->FightLevels, &FightLevelConfig::TryWeaponEventId, event))
            return true;
    }
    return false;
}

// All prices that the player's screens may name: each offer has one of its own, and a weapon on sale gets no
// discount on top. A screen that has ended a sale goes on with the regular price.
static std::vector<int> pricesOf(Call& call, const Weapon& weapon, bool cash, DateTime when) {
    int price = cash ? weapon.CashPrice : weapon.GoldPrice;
    // An old price marks a sale. With a price of 60 and an old one of 100, a player who meets the
    // offer's requirement may name 60 or 100, all others only 100.
    if (int regular = cash ? weapon.OldCashPrice : weapon.OldGoldPrice) {
        int played = call.player().Profile->TimePlayed;
        if (meetsOfferRequirement(weapon.OfferRequire, played, call.info())) return {price, regular};
        return {regular};
    }
    std::vector prices{price};
    auto& events = call.config.EventConfig;
    // Events lower gold prices only. A weapon whose cash price is on sale gets none of them, even
    // when its gold price is regular.
    if (cash || weapon.OldCashPrice || !events) return prices;
    auto add = [&](const EventContent& group) {
        auto running = runningEvent(group, when);
        auto& event = running.event;
        // The event must name this weapon as its second parameter. Without a running event, effect
        // stays null and no price is added.
        bool isMeant =
            event && event->EventType == EventType::NotByWeapons && at(event->Parameters, 1) == weapon.Id;
        auto effect = isMeant ? at(event->ItemEffects, 0) : nullptr;
        // QuantityMin is a percentage: 30 is passed on as 0.3, while 100 and more add no price.
        if (effect && effect->QuantityMin < 100 && isFor(call.player(), running))
            prices.push_back(discounted(price, float(effect->QuantityMin) / 100));
    };
    for (auto& group : orEmpty(isOfferedAnything(call.player()) ? events->WeaponEvent : nullptr)) add(*group);
    // Trial events do not depend on isOfferedAnything, only on the trial having been won.
    for (auto& group : orEmpty(events->TryWeaponEvent))
        if (hasWonTrial(call.config, call.info(), group->Id)) add(*group);
    return prices;
}

// What the button said, if that was so when it was pressed.
static int priceOf(Call& call, const Weapon& weapon, bool cash) {
    // Prices are worked out for now and for the moment the request set out, so an offer that ended
    // on the way still holds.
    auto prices = pricesOf(call, weapon, cash, call.now);
    for (auto& offered : {prices, pricesOf(call, weapon, cash, call.now - call.OnItsWay)})
        if (std::ranges::count(offered, call.named)) return int(*call.named);
    // Reached when no price was named or the named one was never offered. With 500 and 400 on
    // offer, naming 1 costs 400.
    return std::ranges::min(prices);
}

static Ref<BuyWeaponResponseData> buyWeapon(Call& call, BuyWeaponRequestData& request) {
    auto& weapon = configured(call, request.WeaponID);
    auto& weapons = call.player().Account->WeaponInfos;
    // Asking for a weapon already owned costs nothing and gets the normal reply, so a repeated
    // request does not charge twice.
    if (!find(weapons, &WeaponInfo::WeaponID, weapon.Id)) {
        int price = priceOf(call, weapon, request.CashBy);
        // A price of zero means that the weapon is not sold for this currency.
        require(price > 0 && !weapon.Lock, ReturnCode::LockedItem);
        // The level is a condition for cash only; gold buys at any level.
        require(!request.CashBy || call.info().Level >= weapon.LevelUnlock, ReturnCode::LockedItem);
        call.pay(request.CashBy, price);
        weapons.add(newWeapon(weapon.Id, &weapon, call.now));
        int damage = weapon.GunAttribute ? int(weapon.GunAttribute->PVEDamage) : 0;
        call.count(questsOfCollecting(CollectItemType::Weapon, weapon.Id, 1, damage));
        dropQuestsRewarding(call.config, call.player().MainQuests, weapon.Id);
    }
    auto reply = make<BuyWeaponResponseData>();
    reply->WeaponInfos = weapons;
    reply->CurrentGold = int(call.info().Gold);
    reply->CurrentCash = int(call.info().Cash);
    return reply;
}

static Ref<BuyAmmoResponseData> buyAmmo(Call& call, BuyAmmoRequestData& request) {
    // AccessoryType names the ammunition here: it is cast to AmmoType for the configuration and
    // serves unchanged as the key of AmmoAmount.
    auto weapon = owned(call, request.WeaponID);
    auto& kind = need(
        find(configured(call, request.WeaponID).AmmoInfos, &Ammo::AmmoType, AmmoType(request.AccessoryType)));
    auto& pack = need(kind.BuyInfo);
    require(request.Scale > 0, ReturnCode::AmountOutOfBounds);
    require(call.info().Level >= pack.LevelUnlock, ReturnCode::LockedItem);
    int64_t onePack = request.CashBy ? pack.CashPrice : pack.GoldPrice;
    // Scale counts rounds, not packs: 30 rounds from packs of 60 at 200 cost 100. Multiplying
    // first matters, as 200 / 60 would be cut to 3 and give 90. The division rounds down, so a
    // single round at 50 a pack comes to 0.
    int64_t price = onePack * request.Scale / std::max(pack.Amount, 1);
    require(price > 0, ReturnCode::AmountOutOfBounds);  // so few rounds would cost nothing
    call.pay(request.CashBy, price);
    // Creates the entry if the type is new. useAmmo and addAmmo touch existing entries only.
    weapon->AmmoAmount.set(request.AccessoryType,
                           weapon->AmmoAmount.get(request.AccessoryType) + request.Scale);

    auto reply = make<BuyAmmoResponseData>();
    reply->WeaponInfos = call.player().Account->WeaponInfos;
    reply->CurrentGold = int(call.info().Gold);
    reply->CurrentCash = int(call.info().Cash);
    return reply;
}

static Ref<UseAmmoResponseData> useAmmo(Call& call, UseAmmoRequestData& request) {
    int* rounds = owned(call, request.WeaponID)->AmmoAmount.find(request.AccessoryType);
    // Running out is no error: the reply stays the same, but the quest counts only rounds that
    // were really taken.
    if (rounds && *rounds > 0) {
        --*rounds;
        call.count({{.type = QuestType::UsingBzk, .kind = 0, .value = 1}});
    }
    return make<UseAmmoResponseData>();
}

static Ref<AddAmmoResponseData> addAmmo(Call& call, AddAmmoRequestData& request) {
    constexpr int Most = 100;  // that a player picks up at once
    int* rounds = owned(call, request.WeaponID)->AmmoAmount.find(request.AccessoryType);
    // A negative amount adds nothing and 250 adds 100. Without an entry for the type the pickup is
    // ignored.
    if (rounds) *rounds += std::clamp(request.Amount, 0, Most);
    return make<AddAmmoResponseData>();
}

// ---- equipping

// Only one weapon of a class is carried. The answer names all that changed.
static Ref<EquipWeaponResponseData> equipWeapon(Call& call, EquipWeaponRequestData& request) {
    auto weapon = owned(call, request.WeaponID);
    auto reply = make<EquipWeaponResponseData>();
    reply->WeaponInfos = {weapon};
    auto& types = need(call.config.WeaponTypeConfig);
    for (auto& ids : {types.Primaries, types.Secondaries, types.Tertiaries, types.DunecrestPrimaries,
                      types.DunecrestSecondaries, types.SniperHunts, types.Shotguns, types.Bows}) {
        // A weapon may stand in several of these lists and then displaces others in each. One that
        // stands in none is equipped without displacing anything.
        if (!ids || !ids.contains(weapon->WeaponID)) continue;
        // A weapon switched off for an earlier list is no longer Equipped, so it is not added to
        // the answer twice.
        for (auto& other : call.player().Account->WeaponInfos)
            if (other != weapon && other->WeaponState == WeaponState::Equipped &&
                ids.contains(other->WeaponID)) {
                other->WeaponState = WeaponState::None;
                reply->WeaponInfos.add(other);
            }
    }
    weapon->WeaponState = WeaponState::Equipped;
    return reply;
}

static Ref<EquipScopeResponseData> equipScope(Call& call, EquipScopeRequestData& request) {
    auto weapon = owned(call, request.WeaponID);
    // Accessory types count from 1, list entries from 0.
    int level = weapon->AccessoryLevel[int(AccessoryType::Scope) - 1];
    // A lower scope than the one reached may be mounted: level 3 allows 0 to 3.
    require(request.ScopeLevel >= 0 && request.ScopeLevel <= level, ReturnCode::AmountOutOfBounds);
    weapon->ScopeLevel = request.ScopeLevel;
    return make<EquipScopeResponseData>();
}

// ---- upgrading

// One slot of an owned weapon.
struct Slot {
    // Refers into the configuration, so a Slot must not outlive it. It is also declared before
    // rules, whose initializer uses it; members are initialized in the order of declaration.
    const Weapon& weapon;
    Ref<WeaponInfo> owned;
    int type;
    WeaponSlot rules;

    // The server:: prefix is needed because the member named owned hides the function.
    Slot(Call& call, int weaponId, int type) :
        weapon(configured(call, weaponId)), owned(server::owned(call, weaponId)), type(type),
        rules(slotOf(weapon, type)) {
        // Ensures that type - 1 is a valid index for the accessors below. The lists of times and
        // rates are padded one longer than the levels.
        require(rules.steps && type >= 1 && type <= owned->AccessoryLevel.size(),
                ReturnCode::InvalidArguments);
    }
    // The slot is const but the weapon behind it is not: writing through this reference changes
    // the player's record.
    int& level() const { return owned->AccessoryLevel[type - 1]; }
    DateTime& since() const { return owned->UpgradeTime[type - 1]; }
    float& bonus() const { return owned->UpgradeRate[type - 1]; }
    int steps() const { return rules.steps.size(); }
    // The first of an ammunition comes with the weapon.
    int nextStep() const { return level() + rules.isAmmo; }
    // The wait after the step that was bought last; null when there is none.
    Ref<UnlockInfo> wait() const {
        // At level 0 the index is -1, which gives no step and so no wait.
        auto step = at(rules.steps, level() - 1);
        return step ? step->UnlockInfo : nullptr;
    }
    TimeSpan remaining(Call& call) const {
        // The end is computed from the stored start each time, so moving since() back shortens the
        // wait. A result below zero means that it is over.
        auto end = since().addMinutes(upgradeMinutes(call.config.GunPriceSystem.get(), wait().get()));
        return end - call.now;
    }
    bool isWaiting(Call& call) const { return wait() && remaining(call).ticks > 0; }
};

// The next step, if there is one.
static void requireOpen(Call& call, const Slot& slot, bool cash) {
    auto step = at(slot.rules.steps, slot.nextStep());
    // Not an error, because endWait also comes here when the last step is still waiting.
    // upgradeWeapon has refused that case before.
    if (!step) return;
    require(!cash || !step->GoldOnly, ReturnCode::LockedItem);
    require(call.info().Level >= step->LevelUnlock, ReturnCode::LockedItem);
    // Steps can depend on other accessories: type 2 with level 3 requires AccessoryLevel[1] to be
    // at least 3.
    if (step->LevelRequires)
        for (auto& [type, level] : step->LevelRequires)
            require(at(slot.owned->AccessoryLevel, int(type) - 1) >= level, ReturnCode::LockedItem);
}

static Ref<UpgradeWeaponResponseData> upgradeWeapon(Call& call, UpgradeWeaponRequestData& request) {
    Slot slot(call, request.WeaponID, request.AccessoryType);
    require(slot.nextStep() < slot.steps(), ReturnCode::AmountOutOfBounds);
    requireOpen(call, slot, request.CashBy);
    require(!slot.isWaiting(call), ReturnCode::UnsatisfyCondition);

    auto prices = call.config.GunPriceSystem.get();
    // Paid before the draw, so a failed attempt costs the same as a successful one. The level must
    // still be the old one here, as it determines the price.
    call.pay(request.CashBy,
             weaponUpgradePrice(prices, slot.weapon, slot.type, slot.level(), request.CashBy));
    auto reply = make<UpgradeWeaponResponseData>();
    // The share gained through raiseChance is added to the regular chance of this step.
    float chance = upgradeChance(prices, slot.nextStep(), slot.steps()) + slot.bonus();
    // Only cash upgrades can fail. The reply then has no WeaponInfo, and level, wait and bonus
    // stay as they were.
    if (request.CashBy && !call.isLucky(chance)) return reply;
    ++slot.level();
    if (slot.type == int(AccessoryType::Scope))
        slot.owned->ScopeLevel = slot.level();  // it is mounted at once
    // Starts the wait of the step just bought, since wait() goes by the raised level.
    slot.since() = call.now;
    // The bonus served this step; the next one starts without it.
    slot.bonus() = 0;
    call.count(questsOfUpgrading(UpgradeType::Weapon, slot.weapon.Id, damageOf(slot.weapon, *slot.owned), 1));
    reply->WeaponInfo = slot.owned;
    return reply;
}

static Ref<AdUpgradeRateWeaponResponseData> raiseChance(Call& call, AdUpgradeRateWeaponRequestData& request) {
    Slot slot(call, request.WeaponID, request.AccessoryType);
    require(slot.nextStep() < slot.steps(), ReturnCode::AmountOutOfBounds);
    // Gains add up over several calls, and chanceGain is told what has been gathered so far.
    slot.bonus() += chanceGain(call.config.GunPriceSystem.get(), slot.nextStep(), slot.steps(), slot.bonus(),
                               slot.weapon.Rate);
    auto reply = make<AdUpgradeRateWeaponResponseData>();
    reply->WeaponInfo = slot.owned;
    return reply;
}

// Everything that is missing, at a share of what it would cost step by step.
static void upgradeFully(Call& call, int weaponId, UnlockUpgradeWeaponResponseData& reply) {
    auto& weapon = configured(call, weaponId);
    auto info = owned(call, weaponId);
    int price = fullUpgradePrice(call.config.GunPriceSystem.get(), weapon, info->AccessoryLevel);
    // A weapon with nothing left to upgrade has no price and is refused.
    require(price > 0, ReturnCode::AmountOutOfBounds);
    call.pay(false, price);
    for (int i = 0; i < info->AccessoryLevel.size(); ++i) {
        auto slot = slotOf(weapon, i + 1);
        // With a last level of 5 and a present level of 2, three steps are missing; these sums
        // become UnlockAmount.
        int missing = slot.lastLevel() - info->AccessoryLevel[i];
        info->UpgradeTime[i] = longAgo(call.now);  // also for a last step that still waits
        if (missing <= 0) continue;
        info->AccessoryLevel[i] += missing;
        reply.UnlockAmount += missing;
    }
    info->ScopeLevel = info->AccessoryLevel[int(AccessoryType::Scope) - 1];
    reply.Gold = price;
    // Computed after the loop, so that it reflects the full levels.
    int damage = damageOf(weapon, *info);
    // Counted in two calls: one carries the number of steps gained, the other the damage reached.
    call.count(questsOfUpgrading(UpgradeType::Weapon, weaponId, -1, reply.UnlockAmount));
    call.count(questsOfUpgrading(UpgradeType::Weapon, weaponId, damage, 1));
}

static Ref<UnlockUpgradeWeaponResponseData> endWait(Call& call, UnlockUpgradeWeaponRequestData& request) {
    auto reply = make<UnlockUpgradeWeaponResponseData>();
    // The type Full turns this request into the purchase of all missing steps; it does not need a
    // running wait.
    if (request.AccessoryType == int(AccessoryType::Full))
        upgradeFully(call, request.WeaponID, *reply);
    else {
        Slot slot(call, request.WeaponID, request.AccessoryType);
        require(slot.isWaiting(call), ReturnCode::UnsatisfyCondition);
        // An advert moves the start back. If a wait of 60 minutes began at 12:00 and 20 are saved,
        // the start becomes 11:40 and the end 12:40.
        if (request.AdmobBy)
            slot.since() = slot.since() - advertSaves(need(call.config.FeatureConfig), slot.remaining(call));
        else {
            requireOpen(call, slot, false);  // else he would pay for nothing
            auto priceAt = [&](DateTime when) {
                return unlockPrice(call.config.GunPriceSystem.get(), *slot.wait(), request.CashBy,
                                   slot.since(), when);
            };
            // As in priceOf, the price now and the one when the request set out are both
            // considered, since it depends on the time.
            reply->Gold = call.agreed(priceAt(call.now), priceAt(call.now - call.OnItsWay));
            call.pay(request.CashBy, reply->Gold);
        }
        // Payment ends the wait at once. After an advert the start is reset only if nothing
        // remains, or the rest of the wait would be lost.
        if (!request.AdmobBy || !slot.isWaiting(call)) slot.since() = longAgo(call.now);
    }
    reply->WeaponInfo = owned(call, request.WeaponID);
    // The tutorial moves on only for this one weapon, and not when the client asks to leave it
    // alone.
    if (!request.NoUpdateStep && request.WeaponID == FirstMachineGun)
        call.moveTutorial(TutorialLesson::UpgradeAll);
    return reply;
}

void addWeaponRules(Rules& rules) {
    rules.add(api::BuyWeapon, buyWeapon);
    rules.add(api::BuyAmmo, buyAmmo);
    rules.add(api::UseAmmo, useAmmo);
    rules.add(api::AddAmmo, addAmmo);
    rules.add(api::EquipWeapon, equipWeapon);
    rules.add(api::EquipScope, equipScope);
    rules.add(api::UpgradeWeapon, upgradeWeapon);
    rules.add(api::AdUpgradeRateWeapon, raiseChance);
    rules.add(api::UnlockUpgradeWeapon, endWait);
}

}
