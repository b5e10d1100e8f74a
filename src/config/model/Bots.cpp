#include "config/model/Bots.h"
#include "config/model/Common.h"
#include "config/model/Damage.h"
#include "config/model/EnemyStats.h"
#include "config/model/Rewards.h"
#include "core/RecordTables.h"

namespace game {

RECORDS(botsRecords, BotSpawnConfig, BotArrayConfig, BotConfig, BotNetProfile, BotFireData,
        BotChangeHealthData, BossInfo, KillBossInfo, AIAttackConfig, AIConfig);

}
