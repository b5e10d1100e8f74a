#pragma once
#include "config/model/Enumerations.h"
#include "core/List.h"
#include "core/Object.h"
#include "game.h"
#include <vector>

// How quests progress. The server counts, and the client counts along so that its screens react at once.
namespace game {

struct GameConfig;
struct KillInfo;
struct Quest;
struct QuestAttribute;
struct QuestInfo;
struct QuestPlayer;

// Something that a player did. A kind is a value of the enumeration that belongs to the quest's type.
struct QuestStep {
    QuestType type;
    int kind;
    int value;                          // what quests of that kind gain; -1 leaves them as they are
    int itemKind = -1, valueKind = -1;  // further kinds, which count only certain items
    int item = -1;                      // the item, for those
    int total = -1;                     // what quests of `valueKind` reach at once, such as a weapon's damage
};
using QuestSteps = std::vector<QuestStep>;

QuestSteps questsOfSpending(CurrencyId currency, int amount);
// `damage` is the configured damage of a weapon.
QuestSteps questsOfCollecting(CollectItemType kind, int item, int amount, int damage = 0);
QuestSteps questsOfUpgrading(UpgradeType kind, int item, int damage, int levels);

// Main and daily quests look up their targets in different lists.
enum class QuestBook { Main, Daily };
struct QuestFacts {
    Ref<Quest> family;
    Ref<QuestInfo> info;
    Ref<QuestAttribute> attribute;
    explicit operator bool() const { return family && info && attribute; }
};
QuestFacts factsOf(const GameConfig& config, QuestBook book, const Ref<QuestPlayer>& quest);

// Raises what counts the step; says whether any quest changed. Quests that are done rise again, but one of
// the day that is locked waits until it is opened.
bool advanceQuests(const GameConfig& config, QuestBook book, const List<Ref<QuestPlayer>>& quests,
                   const QuestStep& step);

// Takes out the quests whose reward that weapon is: the player now has it.
void dropQuestsRewarding(const GameConfig& config, const List<Ref<QuestPlayer>>& quests, int weapon);

// What a kill quest gains from the statistics of one weapon or of one kill.
int killGain(const KillInfo& kills, KillsType kind, const List<int>& parameters);

}
