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
// Answers a mode between players; null without the rules of these modes.
Ref<ModeConfig> GetModeConfigWithType(ModeType type);

float GetTimeReduce();  // seconds that a rescue loses at each move

// ---- the tutorial
Ref<TutorialConfig> GetTutorialConfig();
int GetLessonPay(int step, RewardType kind);  // the cash or the experience of that step's pay
bool NotUseTutorial();                        // it is switched off
bool IsMaxTutorialStep();                     // it is over for this player

// ---- not used by the game
int GetIndexModeConfigWithType(ModeType type);  // the place of its group; 0 when none has it
// How partners rescue each other: seconds, metres, health.
float GetTimeRescue();
float GetDistanceRescue();
int GetHealthRegen();
// The tutorial.
List<Ref<RewardItem>> GetTutorialBattleReward();
List<Ref<RewardItem>> GetTutorialMenuReward();
List<Ref<RewardItem>> GetStepTutorialBattleRewards(int step);  // of the steps of its first mission
int GetUpgradeAllStepId();                                     // the step after the lesson in upgrades
int GetEquipTicketStepId();                                    // and after that in tickets

}

}
