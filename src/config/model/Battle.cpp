/*
 * Lists the records of the battle rules and picks reward multipliers from threshold tables.
 */
#include "config/model/Battle.h"
#include "config/model/Damage.h"
#include "config/model/Features.h"
#include "config/model/Leaderboards.h"
#include "config/model/Maps.h"
#include "config/model/Modes.h"
#include "config/model/Thresholds.h"
#include "config/model/Weapons.h"
#include "core/RecordTables.h"

namespace game {

RECORDS(battleRecords, BattleConfig, BalanceConfig, StarConfig, MoreTimeConfig, RespawnConfig, ScaleFactor,
        DeathLightning, DeathLightningConfig, UpdateTimeConfig, FinderConfig, BattleResult, BattleReward);

float ScaleFactor::ClosestTo(const Map<float, float>& step, int target) {
    // With thresholds 0, 60 and 120, a target of 90 takes the value at 60. The table is tested
    // first, so get(0) runs only on one that tests true.
    return step ? lastUpTo(step, float(target), step.get(0)) : 0;
}

}
