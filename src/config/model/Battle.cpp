#include "config/model/Battle.h"
#include "config/model/Damage.h"
#include "config/model/Features.h"
#include "config/model/Leaderboards.h"
#include "config/model/Maps.h"
#include "config/model/Modes.h"
#include "config/model/Weapons.h"
#include "core/RecordTables.h"

namespace game {

RECORDS(battleRecords, BattleConfig, BalanceConfig, StarConfig, MoreTimeConfig, RespawnConfig, ScaleFactor,
        DeathLightning, DeathLightningConfig, UpdateTimeConfig, FinderConfig, BattleResult, BattleReward);

}
