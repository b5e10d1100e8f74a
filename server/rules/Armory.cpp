// Armour, turrets and supporters: bought, worn and upgraded alike.
#include "config/model/Armor.h"
#include "config/model/Features.h"
#include "config/model/Supporters.h"
#include "config/model/Turrets.h"
#include "config/model/Upgrades.h"
#include "config/rules/Items.h"
#include "config/rules/Prices.h"
#include "server/Rules.h"

namespace server {

// What the three kinds have in common: an owned item with its levels in the configuration, level 0 first.
struct Item {
    int id;
    // Level and bonus are references and since is a pointer, all into the owned record. An Item
    // can therefore be passed by value and a change to it still lands in the player's account, but
    // it must not outlive that record.
    int& level;
    float& bonus;     // to the success chance
    DateTime* since;  // when its wait began; supporters do not wait
    int gold, cash;   // of which each level costs its share
    float share;      // of the missing chance that an advert adds
    // Takes the place of the wait in the first entry of levels while the item is at level 0. It
    // may be null, as it is for supporters.
    Ref<UnlockInfo> firstWait;
    List<Ref<UpgradeInfo>> levels;
    UpgradeType quest;
    int levelUnlock = 0;  // of the account, for any upgrade

    // An empty list gives -1, so upgrade() and upgradeFully() refuse such an item even at level 0.
    int last() const { return levels.size() - 1; }
    // The parameter hides the member of the same name: upgrade() passes the level to be reached,
    // not the current one.
    int priceOf(Call& call, int level, bool byCash) const {
        return orElse(0, [&] {
            return upgradePrice(need(call.config.GunPriceSystem), byCash ? cash : gold, level, levels.size(),
                                1);
        });
    }
    // The wait belongs to the current level, not to the next. At level 0 firstWait comes first and
    // levels[0] is the fallback; at level 2 it is the wait in levels[2]. The result is null where
    // the entry is missing or empty.
    Ref<UnlockInfo> wait() const {
        if (level == 0 && firstWait) return firstWait;
        auto step = at(levels, level);
        return step ? step->UnlockInfo : nullptr;
    }
    // Zero for an item that does not wait, and negative once the wait is over, so callers compare
    // the ticks with 0. A wait of 30 minutes begun at 12:00 has 20 minutes left at 12:10 and minus
    // 10 at 12:40.
    TimeSpan remaining(Call& call) const {
        if (!since || !wait()) return {};
        return since->addMinutes(upgradeMinutes(call.config.GunPriceSystem.get(), wait().get())) - call.now;
    }
};

// A missing step stays in the list as null, because the position in the list is the level;
// skipping it would move each later level down by one. A missing list of steps gives an empty one.
template <class Steps> static List<Ref<UpgradeInfo>> levelsOf(const Steps& steps) {
    auto levels = List<Ref<UpgradeInfo>>::empty();
    if (steps)
        for (auto& step : steps) levels.add(step ? step->UpgradeInfo : nullptr);
    return levels;
}

// The values are matched to the fields of Item by position. The gold and cash prices are both
// integers, so swapping them would still compile. Armour gives no levelUnlock and keeps the
// default 0.
static Item itemOf(Call& call, ArmorInfo& owned) {
    auto& a = need(find(call.config.Armors, &Armor::Id, owned.ArmorID));
    return {a.Id,
            owned.Level,
            owned.Rate,
            &owned.UpgradeTime,
            a.UpgradeGoldPrice,
            a.UpgradeCashPrice,
            a.Rate,
            a.UnlockInfo,
            levelsOf(a.ArmorUpgradeInfos),
            UpgradeType::Armor};
}
static Item itemOf(Call& call, TurretInfo& owned) {
    auto& t = need(find(call.config.Turrets, &Turret::Id, owned.TurretID));
    return {t.Id,
            owned.Level,
            owned.Rate,
            &owned.UpgradeTime,
            t.UpgradeGoldPrice,
            t.UpgradeCashPrice,
            t.Rate,
            t.UnlockInfo,
            levelsOf(t.UpgradeInfos),
            UpgradeType::Turret};
}
// The two nulls stand for the start of the wait and the first wait. Without a start remaining() is
// zero, so upgrade() does not hold a supporter back and has no time to restart. In return a
// supporter has an account level that applies to each of its upgrades.
static Item itemOf(Call& call, SupporterInfo& owned) {
    auto& s = need(find(call.config.Supporters, &Supporter::Id, owned.Id));
    return {s.Id,
            owned.Level,
            owned.Rate,
            nullptr,
            s.UpgradeGoldPrice,
            s.UpgradeCashPrice,
            s.Rate,
            nullptr,
            levelsOf(s.UpgradeInfos),
            UpgradeType::Supporter,
            s.LevelUnlock};
}

// ---- owned records by id

static Ref<ArmorInfo> armor(Call& call, int id) {
    // The result is null for armour the player does not own. buyArmor() relies on that to tell a
    // new piece from an owned one, so no record may be created here as supporter() does.
    return find(call.player().Account->ArmorInfos, &ArmorInfo::ArmorID, id);
}
static Ref<TurretInfo> turret(Call& call, int id) {
    return find(call.player().Account->TurretInfos, &TurretInfo::TurretID, id);
}
// A supporter that was never upgraded has level 0.
static Ref<SupporterInfo> supporter(Call& call, int id) {
    auto& owned = call.player().Account->SupporterInfos;
    auto info = find(owned, &SupporterInfo::Id, id);
    // The new record joins the account's list before it is returned, so the level and bonus that
    // an Item later changes through its references belong to a stored record.
    if (!info) {
        info = make<SupporterInfo>();
        info->Id = id;
        owned.add(info);
    }
    return info;
}

// ---- upgrading

// The next level, if there is one.
static void requireOpen(Call& call, const Item& item, bool byCash) {
    // The requirement is read from the step to be reached, so level 2 is tested against levels[3].
    // A missing step passes, and the callers have to check the end of the list themselves. A step
    // marked GoldOnly is refused for cash alone.
    auto step = at(item.levels, item.level + 1);
    require(!step || (call.info().Level >= step->LevelUnlock && !(byCash && step->GoldOnly)),
            ReturnCode::LockedItem);
}

// Says whether the level was won; a lost attempt costs as much.
static bool upgrade(Call& call, Item item, bool byCash) {
    // All the checks come before the payment, so a refused upgrade costs nothing. With five
    // entries last() is 4: an item at level 3 can go on to 4, and one at level 4 is refused.
    int next = item.level + 1;
    require(next <= item.last(), ReturnCode::AmountOutOfBounds);
    require(call.info().Level >= item.levelUnlock, ReturnCode::LockedItem);
    requireOpen(call, item, byCash);
    require(item.remaining(call).ticks <= 0, ReturnCode::UnsatisfyCondition);
    call.pay(byCash, item.priceOf(call, next, byCash));
    // The quest is counted before the draw, so a lost attempt counts as well.
    call.count(questsOfUpgrading(item.quest, item.id, -1, 1));
    // The bonus gathered from adverts is added to the chance of the level to be reached.
    float chance = upgradeChance(call.config.GunPriceSystem.get(), next, item.levels.size()) + item.bonus;
    // Gold wins without a draw, since the chance is tried for cash alone. After a loss level,
    // bonus and start time stay as they were, so the next attempt has the same bonus and no new
    // wait.
    if (byCash && !call.isLucky(chance)) return false;
    item.level = next;
    // The bonus was gathered for this one level; left in place it would also raise the chance of
    // the next.
    item.bonus = 0;
    // The level just reached brings its own wait, which starts now.
    if (item.since) *item.since = call.now;
    return true;
}

// All levels that are left, for what is left of the whole price.
template <class Reply> static Ref<Reply> upgradeFully(Call& call, Item item) {
    // This way is paid in gold and skips both the draw and the wait. Of the level requirements it
    // checks the item's own, not those of the single steps.
    require(item.level < item.last(), ReturnCode::AmountOutOfBounds);
    require(call.info().Level >= item.levelUnlock, ReturnCode::LockedItem);
    int price = fullUpgradePrice(call.config.GunPriceSystem.get(), item.gold, item.level, item.levels.size());
    require(price > 0, ReturnCode::AmountOutOfBounds);
    call.pay(false, price);
    auto reply = make<Reply>();
    reply->Gold = price;
    // This must be worked out before the level is overwritten in the next statement. From level 2
    // with last() at 5 it is 3; afterwards it would be 0.
    reply->UnlockAmount = item.last() - item.level;
    item.level = item.last();
    // A start far in the past makes the wait of the last level count as over.
    if (item.since) *item.since = longAgo(call.now);
    // The quest gets the number of levels gained, not 1 for the purchase.
    call.count(questsOfUpgrading(item.quest, item.id, -1, reply->UnlockAmount));
    return reply;
}

// Answers what ending the wait cost, in gold even when cash was offered: so the client takes it. An advert
// only shortens the wait.
static int endWait(Call& call, Item item, bool byAdvert) {
    // A positive rest proves that the item has both a start time and a wait, because remaining()
    // gives zero without them. The code below follows both pointers without a further test, so
    // this check must stay first.
    auto remaining = item.remaining(call);
    require(remaining.ticks > 0, ReturnCode::UnsatisfyCondition);
    // Else he would pay for nothing. What has just been bought waits for its use, not for a level.
    if (!byAdvert && item.wait() != item.firstWait) requireOpen(call, item, false);
    auto& features = need(call.config.FeatureConfig);
    auto priceFor = [&](TimeSpan left) { return unlockPriceInAdverts(features, *item.wait(), left); };
    // Time runs on while the request travels. The price is therefore worked out twice, for the
    // wait left now and for one longer by OnItsWay, and agreed() settles on the amount.
    int price = byAdvert ? 0 : call.agreed(priceFor(remaining), priceFor(remaining + call.OnItsWay));
    call.pay(false, price);
    // Moving the start back shortens the wait: with 60 minutes left and 20 saved, a start 20
    // minutes earlier leaves 40. When the saving covers the rest, as it does for gold, the start
    // is set far in the past instead.
    auto saved = byAdvert ? advertSaves(features, remaining) : remaining;
    *item.since = saved < remaining ? *item.since - saved : longAgo(call.now);
    return price;
}

// The gain depends on the bonus already gathered, and each call adds to it until an upgrade
// succeeds. It matters to cash upgrades, as gold does not draw. At the last level there is no
// chance left to raise.
static void raiseChance(Call& call, Item item) {
    require(item.level < item.last(), ReturnCode::AmountOutOfBounds);
    item.bonus += chanceGain(call.config.GunPriceSystem.get(), item.level + 1, item.levels.size(), item.bonus,
                             item.share);
}

// ---- buying and wearing

static Ref<BuyArmorResponseData> buyArmor(Call& call, BuyArmorRequestData& request) {
    auto& item = need(find(call.config.Armors, &Armor::Id, request.ArmorID));
    require(!armor(call, item.Id), ReturnCode::AlreadyExisted);
    int price = request.CashBy ? item.CashPrice : item.GoldPrice;
    auto first = at(levelsOf(item.ArmorUpgradeInfos), 0);
    // A price of 0 means that the armour is not sold for that currency. The first step's level
    // applies to gold and cash alike, unlike with turrets.
    require(price > 0 && (!first || call.info().Level >= first->LevelUnlock), ReturnCode::LockedItem);
    call.pay(request.CashBy, price);
    call.count(questsOfCollecting(CollectItemType::Armor, item.Id, 1));
    auto owned = make<ArmorInfo>();
    owned->ArmorID = item.Id;
    owned->ArmorState = ArmorState::None;
    // The wait of level 0 is measured from the purchase.
    owned->UpgradeTime = call.now;
    auto reply = make<BuyArmorResponseData>();
    reply->ArmorInfos = call.player().Account->ArmorInfos;
    reply->ArmorInfos.add(owned);
    return reply;
}

static Ref<BuyTurretResponseData> buyTurret(Call& call, BuyTurretRequestData& request) {
    auto& item = need(find(call.config.Turrets, &Turret::Id, request.ItemID));
    require(!turret(call, item.Id), ReturnCode::AlreadyExisted);
    int price = request.CashBy ? item.CashPrice : item.GoldPrice;
    auto first = at(levelsOf(item.UpgradeInfos), 0);
    // The level requirement holds for cash alone. If the first step asks for level 5, a player at
    // level 3 can buy the turret with gold but not with cash. A locked turret is refused for
    // either.
    bool open = !request.CashBy || !first || call.info().Level >= first->LevelUnlock;
    require(price > 0 && !item.Lock && open, ReturnCode::LockedItem);
    call.pay(request.CashBy, price);
    call.count(questsOfCollecting(CollectItemType::Turret, item.Id, 1));
    auto reply = make<BuyTurretResponseData>();
    reply->TurretInfos = call.player().Account->TurretInfos;
    reply->TurretInfos.add(newTurret(item.Id, call.now));
    return reply;
}

// Puts armour on, or takes it off when it is worn. Only one piece of each kind is worn.
static Ref<EquipArmorResponseData> equipArmor(Call& call, EquipArmorRequestData& request) {
    auto item = armor(call, request.ArmorID);
    bool on = need(item).ArmorState != ArmorState::Equipped;
    auto reply = make<EquipArmorResponseData>();
    // The reply lists the records this call changes: the requested piece and whatever has to come
    // off for it.
    reply->ArmorInfos = {item};
    auto& types = call.config.ArmorTypeConfig;
    // There are two kinds, helmets and everything else. Without the configured list of heads
    // nothing is a helmet, so all armour counts as one kind and a single piece can be worn.
    auto isHelmet = [&](int id) { return types && types->Heads && types->Heads.contains(id); };
    for (auto& other : call.player().Account->ArmorInfos)
        if (on && other != item && other->ArmorState == ArmorState::Equipped &&
            isHelmet(other->ArmorID) == isHelmet(item->ArmorID)) {
            other->ArmorState = ArmorState::None;
            reply->ArmorInfos.add(other);
        }
    item->ArmorState = on ? ArmorState::Equipped : ArmorState::None;
    return reply;
}

// Unlike armour, a turret is not taken off by asking again: it stays equipped. Turrets have no
// kinds, so each other equipped one comes off.
static Ref<EquipTurretResponseData> equipTurret(Call& call, EquipTurretRequestData& request) {
    auto item = turret(call, request.ItemID);
    need(item);
    auto reply = make<EquipTurretResponseData>();
    reply->TurretInfos = {item};
    for (auto& other : call.player().Account->TurretInfos)
        if (other != item && other->TurretState == TurretState::Equipped) {
            other->TurretState = TurretState::None;
            reply->TurretInfos.add(other);
        }
    item->TurretState = TurretState::Equipped;
    return reply;
}

// ---- the same four operations for each kind: how it finds an item, and where requests and replies hold it

template <class Info> using Finder = Ref<Info> (*)(Call&, int);

template <class Request, class Reply, class Info>
static void addUpgrade(Rules& rules, const api::Operation<Request, Reply>& operation, Finder<Info> find,
                       int Request::* id, Ref<Info> Reply::* item) {
    // The lambda runs long after this function has returned, so it copies the finder and the
    // member pointers. Capturing by reference would leave them dangling.
    rules.add(operation, [=](Call& call, Request& request) {
        auto owned = find(call, request.*id);
        auto reply = make<Reply>();
        // After a lost attempt the reply leaves the item unset, which is how it differs from a won
        // one.
        if (upgrade(call, itemOf(call, need(owned)), request.CashBy)) (*reply).*item = owned;
        return reply;
    });
}

template <class Request, class Reply, class Info>
static void addUpgradeAll(Rules& rules, const api::Operation<Request, Reply>& operation, Finder<Info> find,
                          int Request::* id, Ref<Info> Reply::* item) {
    rules.add(operation, [=](Call& call, Request& request) {
        auto owned = find(call, request.*id);
        auto reply = upgradeFully<Reply>(call, itemOf(call, need(owned)));
        (*reply).*item = owned;
        return reply;
    });
}

template <class Request, class Reply, class Info>
static void addUnlock(Rules& rules, const api::Operation<Request, Reply>& operation, Finder<Info> find) {
    // No member pointers are needed here, because each request names the item as ItemID and each
    // reply holds it as ItemInfo.
    rules.add(operation, [=](Call& call, Request& request) {
        auto reply = make<Reply>();
        reply->ItemInfo = find(call, request.ItemID);
        reply->Gold = endWait(call, itemOf(call, need(reply->ItemInfo)), request.AdmobBy);
        return reply;
    });
}

template <class Request, class Reply, class Info>
static void addAdvert(Rules& rules, const api::Operation<Request, Reply>& operation, Finder<Info> find,
                      int Request::* id, Ref<Info> Reply::* item) {
    rules.add(operation, [=](Call& call, Request& request) {
        auto owned = find(call, request.*id);
        raiseChance(call, itemOf(call, need(owned)));
        auto reply = make<Reply>();
        (*reply).*item = owned;
        return reply;
    });
}

void addArmoryRules(Rules& rules) {
    rules.add(api::BuyArmor, buyArmor);
    rules.add(api::EquipArmor, equipArmor);
    addUpgrade(rules, api::UpgradeArmor, armor, &UpgradeArmorRequestData::ArmorID,
               &UpgradeArmorResponseData::ArmorInfo);
    addUpgradeAll(rules, api::UpgradeAllArmor, armor, &UpgradeAllArmorRequestData::ArmorID,
                  &UpgradeAllArmorResponseData::ArmorInfo);
    addUnlock(rules, api::UnlockUpgradeArmor, armor);
    addAdvert(rules, api::AdUpgradeRateArmor, armor, &AdUpgradeRateArmorRequestData::ArmorID,
              &AdUpgradeRateArmorResponseData::ArmorInfo);

    rules.add(api::BuyTurret, buyTurret);
    rules.add(api::EquipTurret, equipTurret);
    addUpgrade(rules, api::UpgradeTurret, turret, &UpgradeTurretRequestData::ItemID,
               &UpgradeTurretResponseData::TurretInfo);
    addUpgradeAll(rules, api::UpgradeAllTurret, turret, &UpgradeAllTurretRequestData::ItemID,
                  &UpgradeAllTurretResponseData::TurretInfo);
    addUnlock(rules, api::UnlockUpgradeTurret, turret);
    addAdvert(rules, api::AdUpgradeRateTurret, turret, &AdUpgradeRateTurretRequestData::ItemID,
              &AdUpgradeRateTurretResponseData::TurretInfo);

    // Supporters get no unlock operation, since endWait() would refuse an item without a wait.
    // Their records come into being in supporter(), so there is no purchase either.
    addUpgrade(rules, api::UpgradeSupporter, supporter, &UpgradeSupporterRequestData::ItemID,
               &UpgradeSupporterResponseData::SupporterInfo);
    addUpgradeAll(rules, api::UpgradeAllSupporter, supporter, &UpgradeAllSupporterRequestData::ItemID,
                  &UpgradeAllSupporterResponseData::SupporterInfo);
    addAdvert(rules, api::AdUpgradeRateSupporter, supporter, &AdUpgradeRateSupporterRequestData::ItemID,
              &AdUpgradeRateSupporterResponseData::SupporterInfo);
}

}
