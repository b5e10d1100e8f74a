/*
 * Groups the nine mission records, and includes the model headers because Missions.h only
 * forward-declares types such as RewardItem.
 */
#include "config/model/Missions.h"
#include "config/model/Bots.h"
#include "config/model/Common.h"
#include "config/model/Maps.h"
#include "config/model/Music.h"
#include "config/model/Rewards.h"
#include "core/RecordTables.h"

namespace game {

RECORDS(missionsRecords, FightConfig, FightLevelConfig, FightRoundConfig, RoundConfig, CampaignConfig,
        RoomConfig, RoomLevelConfig, TownConfig, MissionConfig);

}
