/*
 * Registers the records for battle results, end-of-battle rewards, respawns and defence-mode
 * leaderboards.
 */
#include "config/model/api/Battle.h"
#include "config/model/Damage.h"
#include "config/model/Elo.h"
#include "core/RecordTables.h"

namespace game {

// MDunecrestLeaderboard is neither request nor response: it is listed because
// GetLeaderBoardDunecrestResponseData holds a list of such rows.
RECORDS(apiBattleRecords, BattleResultRequestData, BattleResultResponseData, AdRewardEndGameRequestData,
        AdRewardEndGameResponseData, RespawnRequestData, ReportPlayOfflineModeResponseData,
        StartBattleAnalyticsRequestData, GetLeaderBoardDunecrestRequestData, GetDCLeaderboardRankRequestData,
        GetLeaderBoardDunecrestResponseData, MDunecrestLeaderboard, UpdateLeaderBoardDunecrestRequestData,
        UpdateLeaderBoardDunecrestResponseData, GetDunecrestProcessResponseData);

}
