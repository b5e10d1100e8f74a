#include "config/rules/Tutorial.h"
#include "config/model/Battle.h"
#include "config/model/Features.h"
#include "config/model/GameConfig.h"
#include "config/model/Modes.h"

namespace game {

bool usesTutorial(const GameConfig& config) {
    return !config.FeatureConfig || !config.FeatureConfig->NotUseTutorial;
}

static const TutorialConfig* lessons(const GameConfig& config) {
    return config.BattleConfig ? config.BattleConfig->TutorialConfig.get() : nullptr;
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

}
