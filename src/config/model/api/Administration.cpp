#include "config/model/api/Administration.h"
#include "config/model/Hunting.h"
#include "config/model/Store.h"
#include "core/RecordTables.h"

namespace game {

// ---- not used by the game

RECORDS(apiAdministrationRecords, SetVersionRequestData, SetVersionResponseData, GetVersionsRequestData,
        GetVersionsResponseData, SetTrackingSystemRequestData, SetTrackingSystemResponseData,
        SetTrackingIntervalRequestData, SetTrackingIntervalResponseData, UpdateSharedDataRequestData,
        UpdateDCProcessAccountRequestData, RemoveOldUserRequestData, RemoveOldQuestRequestData,
        UpdateChestConfigRequestData, UpdateChestConfig, GetChestConfigResponseData, CheckNewUserRequestData,
        CheckBanRequestData, GetLeaderboardCountryRequestData, IptoasnResponse, ShopItemResponeData,
        UseTicketResponseData, ItemCollectedRequestData, ItemCollectedResponseData, MatchFinishRequestData,
        MissionCompleteRequestData, MissionCompleteResponseData, GetCurrentMissionResponseData,
        GetAllItemCollectedResponseData, BoostRewardRequestData, BoostRewardResponseData,
        GetInstallByDateRequestData, GetInstallByDateResponseData, GetDCPlayerRankRequestData,
        GetDCPlayerRankResponseData, GetJackpotAnalyticRequestData, GetJackpotAnalyticResponseData,
        GetPlayerLevelRequestData, GetPlayerLevel, GetReportPlayerByTimePlayedRequestData,
        ReportPlayerByTimePlayed, GetReportPlayerByTimePlayedResponseData,
        GetReportDCPlayerByProcessResponseData, GetReportPlayerByTimePlayed, GetPlayerByTimePlayedRequestData,
        TimePlayedConfig, GetPlayerByTimePlayedResponseData, GetTutorialDoneRequestData,
        GetTutorialDoneResponseData, GetPlayerByNameRequestData, GetPlayerByNameResponseData,
        GetPlayerByRangePayRequestData, GetPayByRangeResponseData, GetPlayerByPayResponseData,
        GetPlayerByPayNoCountryResponseData, GetPlayerByPayNoCountryHaveNameResponseData,
        GetPlayerByPlayTutorialResponseData, GetPlayerByPlayTutorialDetailResponseData,
        GetPlayerQuitGameResponseData, GetPlayerQuitGameDetail, GetPlayerDcScoreResponseData,
        GetPlayerDcScoreDetail, ViewSessionInfoRequestData, ViewSessionInfoResponseData,
        FindDifferenceRequestData, FindDifferenceResponseData, GetWinRateRequestData, GetWinRateResponseData,
        WinRateInfo, GetFirstWinRateRequestData, GetFirstWinRateResponseData, GetMoreSpStatisticsRequestData,
        GetMoreSpStatisticsResponseData, GetItemByDayRequestData, GetItemByDayResponseData);

}
