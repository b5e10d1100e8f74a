#pragma once
#include "config/model/Enumerations.h"
#include "core/List.h"
#include "game.h"

namespace game {

struct GameConfig;
struct RewardItem;

// The steps at which the battles are fought; the menus teach those between.
constexpr int StepOfLesson[] = {0, 2, 3, 5};
int stepAfterLesson(int step, int lesson);  // its battle was won

// The steps that menu lessons lead to. Step numbers only rise while the tutorial is in use.
bool usesTutorial(const GameConfig& config);
int stepAfterUpgrades(const GameConfig& config);  // all upgrades of the first machine gun were unlocked
int stepAfterTicket(const GameConfig& config);    // a ticket was equipped

// What winning a battle of the tutorial brings.
List<Ref<RewardItem>> lessonRewards(const GameConfig& config, int lesson);
// The cash (Currency) or the experience for winning a battle of the tutorial; 0 when it names none.
int lessonPay(const GameConfig& config, int lesson, RewardType kind);

}
