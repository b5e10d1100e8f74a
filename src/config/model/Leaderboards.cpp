/*
 * Gathers the leaderboard player, group and rule records under leaderboardsRecords.
 */
#include "config/model/Leaderboards.h"
#include "config/model/Common.h"
#include "config/model/Rewards.h"
#include "core/RecordTables.h"

namespace game {

RECORDS(leaderboardsRecords, PlayerInfoLeaderboard, LeaderboardRoom, PlayerLeaderboard, LeaderboardConfig);

}
