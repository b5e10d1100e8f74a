/*
 * Carries out what the rules of one request have in common: checking bans and prices, paying,
 * moving quests forward, handing out rewards, and bringing energy up to date. It works directly on
 * the player behind the call, and a check that fails throws before its own method has changed
 * anything. Paying feeds the quests through count, while countReached reads the standing of the
 * account instead of adding steps. Rewards pass through drawn, which settles quantities, and then
 * through give, which books them. All methods share the one moment in now.
 */
#include "server/Call.h"
#include "config/model/Adverts.h"
#include "config/model/Battle.h"
#include "config/model/Chests.h"
#include "config/model/Features.h"
#include "config/model/Modes.h"
#include "config/model/Supporters.h"
#include "config/model/Turrets.h"
#include "config/model/Weapons.h"
#include "config/rules/Grants.h"
#include "config/rules/Items.h"
#include "config/rules/Rewards.h"
#include "config/rules/Tutorial.h"
#include "server/Limits.h"
#include "server/Store.h"

namespace server {

// A call without a player passes. The test of who has to come first, since info() follows it.
void Call::requireNoBan() const {
    require(!who || !store.banOf({device, info().AccountID}).first, ReturnCode::AccountRestricted);
}

// All checks stand before the first change. If the button said 100 and the price is now 120, the
// call is refused even with enough money. A price of 0 moves neither the balance nor a quest.
void Call::pay(bool cash, int64_t price) {
    require(!named || price <= *named, ReturnCode::UnsatisfyCondition);
    int64_t& balance = cash ? info().Cash : info().Gold;
    require(balance >= price, cash ? ReturnCode::NotEnoughCash : ReturnCode::NotEnoughGold);
    if (!price) return;
    balance -= price;
    count(questsOfSpending(cash ? CurrencyId::Cash : CurrencyId::Gold, int(price)));
}

// Each step is offered to both books, so one deed can advance a main quest and a daily one.
void Call::count(const QuestSteps& steps) {
    for (auto& step : steps) {
        advanceQuests(config, QuestBook::Main, player().MainQuests, step);
        advanceQuests(config, QuestBook::Daily, player().DailyQuests, step);
    }
}

static int reached(const AccountInfo& info, ReachPointType what) {
    switch (what) {
    case ReachPointType::Level:
        return info.Level;
    case ReachPointType::Rank:
        return info.Rank->RankPoint;
    default:
        return info.DunecrestScore + 1;  // the region that is open, counted from 1
    }
}

// There are only so many of them: a stage that counted from nothing could not be done.
static std::optional<int> collected(const GetAccountResponseData& account, const GameConfig& config,
                                    CollectItemType what) {
    // No value, unlike 0, tells countReached to leave the quest as it is. That happens for other
    // kinds of items and without a weapon configuration.
    if (what == CollectItemType::Turret) return game::count(account.TurretInfos);
    if (what != CollectItemType::Weapon || !config.WeaponTypeConfig) return {};
    auto& classes = *config.WeaponTypeConfig;
    int weapons = 0;
    // A weapon listed in both classes still counts once.
    for (auto& owned : orEmpty(account.WeaponInfos))
        weapons += orEmpty(classes.DunecrestPrimaries).contains(owned->WeaponID) ||
                   orEmpty(classes.DunecrestSecondaries).contains(owned->WeaponID);
    return weapons;
}

// Upgrades that the stages before did not ask for. There are only so many of those, too.
static int upgraded(const GetAccountResponseData& account, const GameConfig& config,
                    const QuestFacts& quest) {
    // Turrets of levels 3 and 4 make 7; if the earlier stages asked for 2 and 3, then 2 remain for
    // this one. The result can fall below 0, which is why the caller compares it with the progress
    // so far.
    int levels = 0;
    if (UpgradeType(quest.info->Type) == UpgradeType::Turret)
        for (auto& turret : account.TurretInfos) levels += turret->Level;
    if (UpgradeType(quest.info->Type) == UpgradeType::Weapon)
        for (auto& weapon : account.WeaponInfos)
            for (int level : orEmpty(weapon->AccessoryLevel)) levels += level;
    for (int stage : orEmpty(quest.info->MainAttributes)) {
        // The quest's own stage ends the deduction, so its target and those after it are not taken
        // off. Each stage before it must exist in the configuration, as the result of find is
        // followed at once.
        if (stage == quest.attribute->Id) break;
        levels -= find(config.MainQuestAttributes, &QuestAttribute::Id, stage)->Parameters[0];
    }
    return levels;
}

// Progress is set here, not added to, so calling it again changes nothing while the account stays
// the same. Quests of other types are passed over.
void Call::countReached() {
    for (auto& quest : player().MainQuests) {
        auto facts = factsOf(config, QuestBook::Main, quest);
        // The first parameter is the target read below, so a quest without one cannot be judged.
        if (!facts || !game::count(facts.attribute->Parameters)) continue;
        std::optional<int> standing;
        if (facts.family->Type == QuestType::ReachPoint)
            standing = reached(info(), ReachPointType(facts.info->Type));
        if (facts.family->Type == QuestType::CollectItem)
            standing = collected(*player().Account, config, CollectItemType(facts.info->Type));
        // The larger of the two keeps progress from going back.
        if (facts.family->Type == QuestType::Upgrade)
            standing = std::max(quest->Progress, upgraded(*player().Account, config, facts));
        // Who has bought before his level brings the quest of the first purchase has done it.
        if (facts.family->Type == QuestType::SpentMoney &&
            SpentMoneyType(facts.info->Type) == SpentMoneyType::Money && player().Profile->PaymentCount > 0)
            standing = std::max(quest->Progress, 1);
        if (!standing) continue;
        quest->Progress = *standing;
        // What is done stays done, even if the standing later falls below the target.
        quest->Done |= quest->Progress >= facts.attribute->Parameters[0];
    }
}

int Call::questsDone() const {
    int done = 0;
    for (auto& quests : {player().MainQuests, player().DailyQuests})
        for (auto& quest : quests) done += quest->Done;
    return done;
}

List<Ref<RewardItem>> Call::drawn(const List<Ref<RewardItem>>& rewards) {
    auto items = List<Ref<RewardItem>>::empty();
    if (!rewards) return items;
    for (auto& reward : rewards) {
        if (!reward) continue;
        // The copy takes the quantity, which may be drawn anew at the next call.
        auto item = make<RewardItem>(*reward);
        // A maximum below the minimum gives way to it: with 5 and 0 the draw is range(5, 6).
        int low = reward->QuantityMin, high = std::max(low, reward->QuantityMax);
        item->Quantity = reward->Quantity > 0 ? reward->Quantity : random.range(low, high + 1);
        bool single = item->RewardType == RewardType::Weapon || item->RewardType == RewardType::Turret;
        // The minus sign marks something owned already. give sees it and books the replacement,
        // and grant answers it to the game.
        if (single && owns(*player().Account, *item)) item->Quantity = -std::abs(item->Quantity);
        items.add(item);
    }
    return items;
}

// The whole list is drawn before the first item is given, so ownership is judged as it stood
// before the call.
List<int> Call::grant(const List<Ref<RewardItem>>& rewards) {
    auto quantities = List<int>::empty();
    for (auto& item : drawn(rewards)) {
        give(*item);
        quantities.add(item->Quantity);
    }
    return quantities;
}

void Call::give(const RewardItem& reward) {
    auto& account = *player().Account;
    int amount = reward.Quantity, item = reward.ItemId;
    // A quantity of 0 or less asks for what comes in place of the item, which is then given by
    // this same method. Where there is no replacement, the loops for weapons and turrets run zero
    // times.
    if (auto price = amount <= 0 ? inPlaceOf(config, reward) : nullptr) return give(*price);
    switch (reward.RewardType) {
    case RewardType::Weapon:
        for (int i = 0; i < amount; ++i)
            account.WeaponInfos.add(newWeapon(item, find(config.Weapons, &Weapon::Id, item).get(), now));
        break;
    case RewardType::Turret:
        for (int i = 0; i < amount; ++i) account.TurretInfos.add(newTurret(item, now));
        break;
    case RewardType::Currency:
    // Both types are booked alike, and an id that is neither cash nor gold changes nothing.
    case RewardType::Scale:
        if (item == int(CurrencyId::Cash)) addTo(info().Cash, amount);
        if (item == int(CurrencyId::Gold)) addTo(info().Gold, amount);
        break;
    case RewardType::Booster:
        addBooster(account, BoosterType(item), amount);
        break;
    case RewardType::Ammo:
        addAmmo(account, ammoTargets(config, account, item)[0], amount);
        break;
    case RewardType::Ticket:
        addTicket(player().Tickets, item, amount);
        break;
    case RewardType::Energy:
        player().Energy->Amount += amount;
        break;
    case RewardType::Exp:
        addTo(info().Exp, amount);
        break;
    case RewardType::Level:
        // Levels are given as experience: Level itself does not change here, and levelDue compares
        // the new sum.
        info().Exp = experienceWith(config, info().Level, info().Exp, amount);
        break;
    case RewardType::Avatar:
        // The list is kept as a set, so an avatar won twice appears once.
        if (!info().AvatarAndBorder.contains(item)) info().AvatarAndBorder.add(item);
        break;
    default:
        break;
    }
}

int Call::energyLimit() const {
    return need(config.EnergyConfig).Max + bonusOf(config, info().SubAmount, now).energy;
}

// Although const, it writes the new amount and time to the player. With a point every 300 seconds
// and 700 gone by, he gains 2 and the time moves on by 600, so the other 100 seconds count towards
// the next point.
Ref<GetEnergyResponseData> Call::energy() const {
    auto& energy = *player().Energy;
    // At least one second, since it divides below.
    int seconds = std::max(need(config.EnergyConfig).Time, 1), limit = energyLimit();
    int64_t gained = (now - energy.LastTimeGetEnergy).ticks / (seconds * TimeSpan::Second);
    if (energy.Amount + gained >= limit) {
        // An amount above the limit, as from a reward, is not cut. The time starts anew, so a full
        // store saves up no waiting.
        energy.Amount = std::max(energy.Amount, limit);
        energy.LastTimeGetEnergy = now;
    } else if (gained > 0) {
        energy.Amount += int(gained);
        energy.LastTimeGetEnergy = energy.LastTimeGetEnergy.addSeconds(double(gained * seconds));
    }
    return player().Energy;
}

// Looks one level ahead only, so experience for several levels yields one reward after another as
// Level rises.
Ref<LevelUpReward> Call::levelDue() const {
    auto next = find(config.LevelUpRewards, &LevelUpReward::Level, info().Level + 1);
    return next && info().Exp >= next->Exp ? next : nullptr;
}

void Call::moveTutorial(TutorialLesson lesson) {
    if (!usesTutorial(config)) return;
    int& step = info().TutStep;
    // The first level-up counts at step 1 alone, whereas the other two lessons set the step
    // wherever it stood.
    if (lesson == TutorialLesson::FirstLevelUp && step == 1) step = 2;
    if (lesson == TutorialLesson::EquipTicket) step = stepAfterTicket(config);
    if (lesson == TutorialLesson::UpgradeAll) step = stepAfterUpgrades(config);
}

void Call::watched(const Text& advertUnit) {
    constexpr double ShortestAdvert = 2;  // seconds
    constexpr int MostUnits = 50;
    require(isId(advertUnit.view()), ReturnCode::AdUnitIDInvalid);
    auto& last = player().LastAdverts;
    // A unit not in the list has nothing to wait for. A refused attempt is not noted, so it does
    // not lengthen the wait.
    if (auto* before = isHurried ? nullptr : last.find(advertUnit))
        require((now - *before).totalSeconds() >= ShortestAdvert, ReturnCode::AdNotReady);
    last.set(advertUnit, now);
    // At most one unit is added in a call, so removing one entry is enough to hold the limit.
    if (last.size() > MostUnits) last.remove(last.entry(0).key);
}

}
