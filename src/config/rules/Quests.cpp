/*
 * Turns what a player did into quest steps and applies them to the player's quests. The questsOf
 * functions describe a deed by the quest kinds it may touch; advanceQuests then finds each quest's
 * configuration through factsOf, compares kinds, asks gainOf for the gain and lets advance add it
 * to the quest itself. A gain of -1 means throughout that a quest stays as it is. killGain stands
 * apart and only reads a number from kill statistics.
 */
#include "config/rules/Quests.h"
#include "config/model/Damage.h"
#include "config/model/GameConfig.h"
#include "config/model/Quests.h"
#include "config/model/Rewards.h"
#include "config/rules/Find.h"

namespace game {

QuestSteps questsOfSpending(CurrencyId currency, int amount) {
    // Without an item, gainOf passes the amount on unchanged.
    return {{.type = QuestType::SpentMoney, .kind = int(currency), .value = amount}};
}

QuestSteps questsOfCollecting(CollectItemType kind, int item, int amount, int damage) {
    QuestStep step{.type = QuestType::CollectItem, .kind = int(kind), .value = amount, .item = item};
    switch (kind) {
    case CollectItemType::Weapon:
        step.itemKind = int(CollectItemType::WeaponX);
        step.valueKind = int(CollectItemType::WeaponXorY);
        // A new weapon also counts for quests about weapon damage, as it brings its configured
        // damage along. The value of -1 keeps quests that count upgrades from rising.
        return {{.type = QuestType::Upgrade,
                 .kind = int(UpgradeType::Weapon),
                 .value = -1,
                 .itemKind = int(UpgradeType::All),
                 .valueKind = int(UpgradeType::WeaponXMaxDamage),
                 .item = item,
                 .total = damage},
                step};
    case CollectItemType::Armor:
        step.itemKind = int(CollectItemType::ArmorX);
        return {step};
    case CollectItemType::Turret:
        step.itemKind = int(CollectItemType::TurretX);
        return {step};
    case CollectItemType::TicketAmount:
        return {step};
    // Other kinds yield no steps, so collecting them moves no quest.
    default:
        return {};
    }
}

QuestSteps questsOfUpgrading(UpgradeType kind, int item, int damage, int levels) {
    QuestStep step{
        .type = QuestType::Upgrade, .kind = int(kind), .value = levels, .itemKind = int(UpgradeType::All)};
    // Returned before an item is set, so quests for this kind and for all kinds both gain the
    // number of levels.
    if (kind == UpgradeType::Armor || kind == UpgradeType::Turret) return {step};
    if (kind != UpgradeType::Weapon) return {};
    step.valueKind = int(UpgradeType::WeaponXMaxDamage);
    step.item = item;
    // The total makes gainOf treat `valueKind` as a mark to reach, while the other two kinds still
    // add up levels.
    step.total = damage;
    return {step};
}

// The parameters from the second on name the items that count.
static bool names(const List<int>& parameters, int item) {
    for (int i = 1; i < count(parameters); ++i)
        if (parameters[i] == item) return true;
    return false;
}

// What the step adds to this quest, or -1 if it names other items. Parameters {3, 12, 15} mean a
// target of 3, for which only items 12 and 15 count.
static int gainOf(const QuestStep& step, int kind, const QuestAttribute& attribute, int progress) {
    // Either the step has no item or the quest names none, so the plain amount counts.
    if (step.item == -1 || count(attribute.Parameters) < 2) return step.value;
    bool counts = names(attribute.Parameters, step.item);
    if (step.total == -1) {
        if (kind != step.itemKind && kind != step.valueKind) return step.value;
        // Quests for certain items count the item once, whatever the amount.
        return counts ? 1 : -1;
    }
    if (kind != step.valueKind) return step.value;
    // The difference lifts the progress exactly to the total: with a damage of 250 and a progress
    // of 180 it is 70.
    return counts ? step.total - progress : -1;
}

// Buying for real money earns a share of the amount instead of counting it.
static void advance(QuestPlayer& quest, const QuestAttribute& attribute, int gain, bool isPurchase) {
    auto reward = at(attribute.Rewards, 0);
    // The first reward alone decides this, and only for purchases.
    bool isShare = isPurchase && reward && reward->RewardType == RewardType::Scale;
    // Until the target is reached, a quest that pays a share counts purchases, not money.
    quest.Progress += isShare ? 1 : gain;
    // The first parameter is the target. Without one the progress rises, but the quest is not
    // marked as done here.
    if (!count(attribute.Parameters) || quest.Progress < attribute.Parameters[0]) return;
    quest.Done = true;
    // From here on the progress holds the earned share instead of a count: an amount of 500 at 20
    // percent leaves 100. The wider type keeps the product from overflowing.
    if (isShare) quest.Progress = int(int64_t(gain) * reward->QuantityMin / 100);
}

QuestFacts factsOf(const GameConfig& config, QuestBook book, const Ref<QuestPlayer>& quest) {
    // Empty facts test as false, which lets callers skip null quests and quests with unknown ids
    // by one check.
    if (!quest) return {};
    bool main = book == QuestBook::Main;
    return {find(main ? config.MainQuests : config.DailyQuests, &Quest::Id, quest->ID),
            find(config.QuestInfos, &QuestInfo::Id, quest->QuestInfoID),
            find(main ? config.MainQuestAttributes : config.DailyQuestAttributes, &QuestAttribute::Id,
                 quest->QuestAttributeID)};
}

bool advanceQuests(const GameConfig& config, QuestBook book, const List<Ref<QuestPlayer>>& quests,
                   const QuestStep& step) {
    if (!quests) return false;
    bool changed = false;
    // `kind` means a currency only in steps of this type, so the type must be compared as well.
    bool isPurchase = step.type == QuestType::SpentMoney && step.kind == int(SpentMoneyType::Money);
    for (auto& quest : quests) {
        QuestFacts facts = factsOf(config, book, quest);
        if (!facts || facts.family->Type != step.type) continue;
        if (book == QuestBook::Daily && quest->Locked) continue;
        int kind = facts.info->Type;
        // One step can serve several quests at once, each through a different one of its three
        // kinds.
        if (kind != step.kind && kind != step.itemKind && kind != step.valueKind) continue;
        int gain = gainOf(step, kind, *facts.attribute, quest->Progress);
        // Must come before `changed` is set, or a quest for another item would be reported as
        // changed.
        if (gain == -1) continue;
        advance(*quest, *facts.attribute, gain, isPurchase);
        changed = true;
    }
    return changed;
}

void dropQuestsRewarding(const GameConfig& config, const List<Ref<QuestPlayer>>& quests, int weapon) {
    // Backwards, so that a removal does not shift the quests that are still to be looked at.
    for (int i = count(quests) - 1; i >= 0; --i) {
        QuestFacts facts = factsOf(config, QuestBook::Main, quests[i]);
        if (!facts || !facts.attribute->Rewards) continue;
        for (auto& reward : facts.attribute->Rewards)
            if (reward && reward->RewardType == RewardType::Weapon && reward->ItemId == weapon) {
                quests.removeAt(i);
                // The quest at this index is gone; going on could remove its neighbour for a
                // second matching reward.
                break;
            }
    }
}

// Kills whose key fits: a victim's level or an enemy's type.
template <class F> static int sum(const Map<int, int>& kills, F fits) {
    int sum = 0;
    if (kills)
        for (auto& entry : kills)
            if (fits(entry.key)) sum += entry.value;
    return sum;
}

int killGain(const KillInfo& kills, KillsType kind, const List<int>& parameters) {
    using enum KillsType;
    // These kinds read a counter directly and need no parameters, so they are settled before the
    // parameters are checked.
    switch (kind) {
    case KillPeople:
    case KillPeopleInABattle:
        return kills.Kill;
    case KillHeadShot:
        return kills.HeadShot;
    case KillTwo:
        return kills.KillTwo;
    case KillThree:
        return kills.KillThree;
    case KillFive:
        return kills.KillFive;
    case Wallbuster:
        return kills.WallBuster;
    case Kingslayer:
        return kills.Kingslayer;
    case Survaval:
        return kills.Survival;
    case LongShot:
        return kills.Longshot;
    default:
        break;
    }
    if (count(parameters) < 2) return 0;
    // The first parameter is the target, as in advance; the second says what to look for.
    int wanted = parameters[1];
    // The level itself does not count: with 10 wanted, victims count from level 11.
    auto above = [wanted](int key) { return key > wanted; };
    auto same = [wanted](int key) { return key == wanted; };
    switch (kind) {
    case KillWithWeaponInABattle:
        // The statistics carry a single weapon, so either all of their kills count or none.
        return kills.WeaponID == wanted ? kills.Kill : 0;
    case KillLevelHeadshot:
        return sum(kills.KillLevelHeadshot, above);
    case KillLevelBodyshot:
        return sum(kills.KillLevelBodyshot, above);
    case KillLevelWallbuster:
        return sum(kills.KillLevelWallbuster, above);
    case KillLevelWallBusterWithHeadshot:
        // Key 0 counts here whatever level is wanted.
        return sum(kills.KillLevelWallBusterWithHeadshot, [&](int key) { return key == 0 || above(key); });
    case KillBotTypeWithWeapon: {
        if (count(parameters) < 3 || !kills.KillBotTypeWithWeapon) return 0;
        int* weapon = kills.KillBotTypeWithWeapon.find(wanted);
        // This map holds a weapon for each enemy type, not a number of kills, so the gain is 1 or
        // 0.
        return weapon && *weapon == parameters[2];
    }
    case KillBotType:
        return sum(kills.KillBotType, same);
    case KillBotNotCarry:
        return sum(kills.KillBotNotCarry, same);
    default:
        return 0;
    }
}

}
