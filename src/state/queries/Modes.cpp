/*
 * Looks up the rules of game modes and of the tutorial in the loaded configuration. Most getters
 * step from the battle configuration into one member with follow, so a missing record comes out as
 * a default value. Rescue numbers bring their own fallbacks, and lesson questions hand the whole
 * configuration to shared rule functions.
 */
#include "state/queries/Modes.h"
#include "config/model/Account.h"
#include "config/model/Battle.h"
#include "config/model/Dunecrest.h"
#include "config/model/Features.h"
#include "config/model/GameConfig.h"
#include "config/model/Missions.h"
#include "config/model/Modes.h"
#include "config/rules/Find.h"
#include "config/rules/Tutorial.h"
#include "state/ExtendedPlayerData.h"
#include "state/queries/Battle.h"
#include "state/queries/Search.h"

namespace game::ConfigDataHelper {

Ref<PVEConfig> GetPVEConfig() { return follow(GetBattleConfig(), &BattleConfig::PVEConfig); }
Ref<PVPConfig> GetPVPConfig() { return follow(GetBattleConfig(), &BattleConfig::PVPConfig); }
Ref<SoloConfig> GetSoloConfig() { return follow(GetBattleConfig(), &BattleConfig::SoloConfig); }
Ref<DuoConfig> GetDuoConfig() { return follow(GetBattleConfig(), &BattleConfig::DuoConfig); }

Ref<ModeConfig> GetModeConfigWithType(ModeType type) {
    return find(GetPVPConfig()->ModeConfigs, &ModeConfig::ModeType, type);
}
int GetIndexModeConfigWithType(ModeType type) {
    auto& groups = GetPVPConfig()->ModeGroupConfigs;
    // The first group that holds the mode wins. A mode found only in the third group gives 2,
    // while 0 means either the first group or no match.
    for (int i = 0; i < groups.size(); ++i)
        if (groups[i] && find(groups[i]->ModeConfigs, &ModeConfig::ModeType, type)) return i;
    return 0;
}

// The fallback counts only when the whole DuoConfig is missing. A stored TimeRescue of 0 is
// answered as 0, not as 6.
template <class T> static T ofDuo(T DuoConfig::* value, T otherwise) {
    auto rules = GetDuoConfig();
    return rules ? (*rules).*value : otherwise;
}
float GetTimeRescue() { return ofDuo(&DuoConfig::TimeRescue, 6.0f); }
float GetDistanceRescue() { return ofDuo(&DuoConfig::DistanceRescue, 2.0f); }
float GetTimeReduce() { return ofDuo(&DuoConfig::TimeReduce, 0.5f); }
int GetHealthRegen() { return ofDuo(&DuoConfig::HealthRegen, 10); }

Ref<TutorialConfig> GetTutorialConfig() { return follow(GetBattleConfig(), &BattleConfig::TutorialConfig); }
List<Ref<RewardItem>> GetTutorialBattleReward() {
    return follow(GetTutorialConfig(), &TutorialConfig::BattleRewards);
}
List<Ref<RewardItem>> GetTutorialMenuReward() {
    return follow(GetTutorialConfig(), &TutorialConfig::MenuRewards);
}
// The step is a zero-based place in FightLevels.
List<Ref<RewardItem>> GetStepTutorialBattleRewards(int step) {
    return orElse(List<Ref<RewardItem>>(), [&] {
        return GetTutorialConfig()->DunecrestConfigs[0]->FightConfig->FightLevels[step]->Rewards;
    });
}

// Lends one lasting empty configuration before data is there, so the rule functions can take a
// reference.
static const GameConfig& loaded() {
    static GameConfig none;
    return data ? *data : none;
}
int GetLessonPay(int step, RewardType kind) { return lessonPay(loaded(), step, kind); }
int GetUpgradeAllStepId() { return stepAfterUpgrades(loaded()); }
int GetEquipTicketStepId() { return stepAfterTicket(loaded()); }
bool NotUseTutorial() { return !usesTutorial(loaded()); }
// Reaching the default TutStep is not enough: a player at that step with LastStep set is still in
// the tutorial.
bool IsMaxTutorialStep() {
    return orElse(true, [] {
        return data->FeatureConfig->NotUseTutorial ||
               (player().TutStep >= data->PlayerDefaultConfig->TutStep && !player().LastStep);
    });
}

}
