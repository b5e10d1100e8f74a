/*
 * Answers questions about the tutorial from the game's configuration: whether it is in use, which
 * step follows an event, and what a won lesson brings. Parts of the configuration may be null, so
 * each look-up tests them on its way down and falls back to a default.
 */
#include "config/rules/Tutorial.h"
#include "config/model/Battle.h"
#include "config/model/Dunecrest.h"
#include "config/model/Features.h"
#include "config/model/GameConfig.h"
#include "config/model/Missions.h"
#include "config/model/Modes.h"
#include "config/model/Rewards.h"
#include "config/rules/Find.h"

namespace game {

bool usesTutorial(const GameConfig& config) {
    return !config.FeatureConfig || !config.FeatureConfig->NotUseTutorial;
}

static const TutorialConfig* lessons(const GameConfig& config) {
    return config.BattleConfig ? config.BattleConfig->TutorialConfig.get() : nullptr;
}

// A win moves on only from a step at which a battle is due, and only if it is that one or a later one.
int stepAfterLesson(int step, int lesson) {
    // A win in lesson 1 at step 2 finds index 1, and 1 <= 1 gives step 3. At step 5 the index is
    // 3, so the same win leaves the step alone, as it does at step 1, where no battle is due.
    auto due = std::ranges::find(StepOfLesson, step);
    return due != std::end(StepOfLesson) && due - StepOfLesson <= lesson ? step + 1 : step;
}

int stepAfterUpgrades(const GameConfig& config) {
    constexpr int Usual = 3;
    auto* tutorial = lessons(config);
    return tutorial && tutorial->UpgradeAllStepId ? tutorial->UpgradeAllStepId : Usual;
}

int stepAfterTicket(const GameConfig& config) {
    auto* tutorial = lessons(config);
    return tutorial ? tutorial->EquipTicketStepId : 0;
}

List<Ref<RewardItem>> lessonRewards(const GameConfig& config, int lesson) {
    auto tutorial = config.BattleConfig ? config.BattleConfig->TutorialConfig : nullptr;
    auto mission = tutorial ? at(tutorial->DunecrestConfigs, 0) : nullptr;
    auto level = mission && mission->FightConfig ? at(mission->FightConfig->FightLevels, lesson) : nullptr;
    return orEmpty(level ? level->Rewards : nullptr);
}

int lessonPay(const GameConfig& config, int lesson, RewardType kind) {
    // Experience matches by its kind alone; any other kind must also carry the cash id, so rewards
    // in other currencies are passed over.
    for (auto& reward : lessonRewards(config, lesson))
        if (reward->RewardType == kind &&
            (kind == RewardType::Exp || reward->ItemId == int(CurrencyId::Cash)))
            return reward->QuantityMin;
    return 0;
}

}
