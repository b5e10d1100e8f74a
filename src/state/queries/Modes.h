#pragma once
#include "config/model/Enumerations.h"
#include "state/ConfigDataHelper.h"

namespace game {

struct DuoConfig;
struct ModeConfig;
struct PVEConfig;
struct PVPConfig;
struct RewardItem;
struct SoloConfig;
struct TutorialConfig;

namespace ConfigDataHelper {

// ---- rules of the modes; null when they are missing
Ref<PVEConfig> GetPVEConfig();
Ref<PVPConfig> GetPVPConfig();
Ref<SoloConfig> GetSoloConfig();
Ref<DuoConfig> GetDuoConfig();
// Of one mode between players, and the place of its group; 0 when none has it. Both need these rules.
Ref<ModeConfig> GetModeConfigWithType(ModeType type);
int GetIndexModeConfigWithType(ModeType type);

// ---- how partners rescue each other: seconds, metres, seconds lost at each move, health
float GetTimeRescue();
float GetDistanceRescue();
float GetTimeReduce();
int GetHealthRegen();

// ---- the tutorial
Ref<TutorialConfig> GetTutorialConfig();
List<Ref<RewardItem>> GetTutorialBattleReward();
List<Ref<RewardItem>> GetTutorialMenuReward();
List<Ref<RewardItem>> GetStepTutorialBattleRewards(int step);  // of the steps of its first mission
int GetLessonPay(int step, RewardType kind);                   // the cash or the experience among these
int GetUpgradeAllStepId();                                     // the step after the lesson in upgrades
int GetEquipTicketStepId();                                    // and after that in tickets
bool NotUseTutorial();                                         // it is switched off
bool IsMaxTutorialStep();                                      // it is over for this player

}

}
