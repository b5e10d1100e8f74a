#include "config/model/EnemyStats.h"
#include "config/model/Ammunition.h"
#include "config/model/Damage.h"
#include "config/model/Rewards.h"
#include "config/model/Skills.h"
#include "config/model/Turrets.h"
#include "core/RecordTables.h"

namespace game {

RECORDS(enemyStatsRecords, EnemyStats);

}
