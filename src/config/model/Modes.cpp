/*
 * Groups the eight mode records under modesRecords, and includes further model headers because
 * Modes.h only forward-declares the types its Ref members name, such as SkillConfig.
 */
#include "config/model/Modes.h"
#include "config/model/Battle.h"
#include "config/model/Common.h"
#include "config/model/Dunecrest.h"
#include "config/model/EnemyStats.h"
#include "config/model/Events.h"
#include "config/model/Missions.h"
#include "config/model/Music.h"
#include "config/model/Rewards.h"
#include "config/model/Skills.h"
#include "core/RecordTables.h"

namespace game {

RECORDS(modesRecords, ModeConfig, ModeGroupConfig, PVPConfig, PVEConfig, SoloConfig, DuoConfig,
        ModeHuntingConfig, TutorialConfig);

}
