#pragma once
#include "config/model/Enumerations.h"
#include "config/model/Hunting.h"
#include "core/Members.h"
#include "game.h"

// ---- not used by the game

// Requests and answers of the operators' tools: settings, upkeep and statistics.
namespace game {

struct GetPlayerDcScoreDetail;
struct GetPlayerQuitGameDetail;
struct GetReportPlayerByTimePlayed;
struct Money;
struct ReportPlayerByTimePlayed;
struct TimePlayedConfig;
struct UpdateChestConfig;
struct WinRateInfo;

// Publishes new versions.
struct SetVersionRequestData : Record {
    RECORD(SetVersionRequestData);
    MEMBER(0, androidVersion, Text);
    MEMBER(0, iosVersion, Text);
    MEMBER(0, metaVersion, Text);
    MEMBER(0, dataVersion, int32_t);
    MEMBER(0, huntingVersion, int32_t);
    MEMBER(0, battleVersion, int32_t);
};

// The published versions.
struct SetVersionResponseData : Record {
    RECORD(SetVersionResponseData);
    MEMBER(0, androidVersion, Text);
    MEMBER(0, iOSVersion, Text);
    MEMBER(0, metaVersion, Text);
    MEMBER(0, dataVersion, int32_t);
    MEMBER(0, huntingVersion, int32_t);
    MEMBER(0, battleVersion, int32_t);
};

// Asks for all versions.
struct GetVersionsRequestData : Record {
    RECORD(GetVersionsRequestData);
    MEMBER(0, deviceId, Text);
    MEMBER(0, requestKey, Text);
};

struct GetVersionsResponseData : Record {
    RECORD(GetVersionsResponseData);
    MEMBER(0, androidVersion, Text);
    MEMBER(0, iOSVersion, Text);
    MEMBER(0, metaVersion, Text);
    MEMBER(0, dataVersion, int32_t);
    MEMBER(0, huntingVersion, int32_t);
    MEMBER(0, battleVersion, int32_t);
};

// Switches telemetry and crash reports.
struct SetTrackingSystemRequestData : Record {
    RECORD(SetTrackingSystemRequestData);
    MEMBER(0, isUsingTracking, bool);
    MEMBER(0, isTrackingRealtime, bool);
    MEMBER(0, isUsingSentry, bool);
};

// The switches as they are now.
struct SetTrackingSystemResponseData : Record {
    RECORD(SetTrackingSystemResponseData);
    MEMBER(0, isUsingTracking, bool);
    MEMBER(0, isTrackingRealtime, bool);
    MEMBER(0, isUsingSentry, bool);
};

// Sets how often telemetry is sent.
struct SetTrackingIntervalRequestData : Record {
    RECORD(SetTrackingIntervalRequestData);
    MEMBER(0, interval, float);
};

// The interval as it is now.
struct SetTrackingIntervalResponseData : Record {
    RECORD(SetTrackingIntervalResponseData);
    MEMBER(0, interval, float);
};

// Reloads the configuration of a product.
struct UpdateSharedDataRequestData : Record {
    RECORD(UpdateSharedDataRequestData);
    MEMBER(0, User, Text);
    MEMBER(0, Pass, Text);
    MEMBER(0, ProductName, Text);
};

// Corrects an account's defence-mode progress.
struct UpdateDCProcessAccountRequestData : Record {
    RECORD(UpdateDCProcessAccountRequestData);
    MEMBER(0, User, Text);
    MEMBER(0, Pass, Text);
    MEMBER(0, NickName, Text);
    MEMBER(0, Process, int32_t);
    MEMBER(0, Processs, Map<int32_t, int32_t>);
};

// Removes accounts that nobody uses any more.
struct RemoveOldUserRequestData : Record {
    RECORD(RemoveOldUserRequestData);
    MEMBER(0, User, Text);
    MEMBER(0, Pass, Text);
};

// Removes quests of the past.
struct RemoveOldQuestRequestData : Record {
    RECORD(RemoveOldQuestRequestData);
    MEMBER(0, User, Text);
    MEMBER(0, Pass, Text);
};

// Changes how many chests players get.
struct UpdateChestConfigRequestData : Record {
    RECORD(UpdateChestConfigRequestData);
    MEMBER(0, UpdateChestConfigs, List<Ref<UpdateChestConfig>>);
    MEMBER(0, RunType, int32_t);
    MEMBER(0, eCPM, float);
};

// Chests for the players of one region and platform.
struct UpdateChestConfig : Record {
    RECORD(UpdateChestConfig);
    MEMBER(0, Region, Text);
    MEMBER(0, PlatformType, game::PlatformType);
    MEMBER(0, ChestId, int32_t);
    MEMBER(0, Amount, int32_t);
    MEMBER(0, IsAuto, bool);  // the member-taking constructor sets true
};

// How many chests players get.
struct GetChestConfigResponseData : Record {
    RECORD(GetChestConfigResponseData);
    MEMBER(0, RunType, int32_t);
    MEMBER(0, eCPM, float);
    MEMBER(0, ChestConfigs, List<Ref<UpdateChestConfig>>);
};

// Asks whether a device is new.
struct CheckNewUserRequestData : Record {
    RECORD(CheckNewUserRequestData);
    MEMBER(0, DeviceId, Text);
};

// Asks whether an account or device is banned.
struct CheckBanRequestData : Record {
    RECORD(CheckBanRequestData);
    MEMBER(0, FacebookID, Text);
    MEMBER(0, GoogleID, Text);
    MEMBER(0, GameCenterID, Text);
    MEMBER(0, DeviceID, Text);
    MEMBER(0, IP, Text);
    MEMBER(0, AccountId, Text);
};

// Asks for the leaderboard of one country.
struct GetLeaderboardCountryRequestData : Record {
    RECORD(GetLeaderboardCountryRequestData);
    MEMBER(0, Region, Text);
};

// Country of an internet address.
struct IptoasnResponse : Record {
    RECORD(IptoasnResponse);
    MEMBER(0, as_country_code, Text);
};

// Items of a shop and the money left.
struct ShopItemResponeData : Record {
    RECORD(ShopItemResponeData);
    MEMBER(0, ShopItems, List<Ref<Money>>);
    MEMBER(0, SMoney, Ref<Money>);
};

// What is left of a ticket.
struct UseTicketResponseData : Record {
    RECORD(UseTicketResponseData);
    MEMBER(0, Amount, int32_t);
    MEMBER(0, QuestNtf, bool);
};

// An item was collected on a hunt.
struct ItemCollectedRequestData : Record {
    RECORD(ItemCollectedRequestData);
    MEMBER(0, itemId, int32_t);
    MEMBER(0, quantity, int32_t);
};

// The collected item.
struct ItemCollectedResponseData : Record {
    RECORD(ItemCollectedResponseData);
    MEMBER(0, itemId, int32_t);
    MEMBER(0, quantity, int32_t);
};

// Result of a hunt.
struct MatchFinishRequestData : Record {
    RECORD(MatchFinishRequestData);
    MEMBER(0, exp, int32_t);
    MEMBER(0, cash, int32_t);
    MEMBER(0, missionNo, int32_t);
    MEMBER(0, item, List<ZAnimal::Item>);
};

// A hunting mission is done.
struct MissionCompleteRequestData : Record {
    RECORD(MissionCompleteRequestData);
    MEMBER(0, missionNo, int32_t);
};

// The hunting mission that is done.
struct MissionCompleteResponseData : Record {
    RECORD(MissionCompleteResponseData);
    MEMBER(0, missionNo, int32_t);
};

// The current hunting mission.
struct GetCurrentMissionResponseData : Record {
    RECORD(GetCurrentMissionResponseData);
    MEMBER(0, missionNo, int32_t);
};

// All items collected on hunts.
struct GetAllItemCollectedResponseData : Record {
    RECORD(GetAllItemCollectedResponseData);
    MEMBER(0, itemCollecteds, List<ZAnimal::Item>);
};

// Asks for more of a hunt's reward.
struct BoostRewardRequestData : Record {
    MESSAGE(BoostRewardRequestData);
    MEMBER(0, totalExp, int32_t);
    MEMBER(0, totalCash, int32_t);
    MEMBER(0, boostType, BoostType);
};

// The extra reward of a hunt.
struct BoostRewardResponseData : Record {
    MESSAGE(BoostRewardResponseData);
    MEMBER(0, extraExp, int32_t);
    MEMBER(0, extraCash, int32_t);
};

// Installations within a period.
struct GetInstallByDateRequestData : Record {
    RECORD(GetInstallByDateRequestData);
    MEMBER(0, From, DateTime);
    MEMBER(0, To, DateTime);
    MEMBER(0, Regions, List<Text>);
};

// Installations by day.
struct GetInstallByDateResponseData : Record {
    RECORD(GetInstallByDateResponseData);
    MEMBER(0, Android, Map<Text, int32_t>);
    MEMBER(0, IOS, Map<Text, int32_t>);
};

// Play of the ranked defence mode within a period.
struct GetDCPlayerRankRequestData : Record {
    RECORD(GetDCPlayerRankRequestData);
    MEMBER(0, From, DateTime);
    MEMBER(0, To, DateTime);
    MEMBER(0, QueryWithAccount, bool);
};

// Plays and mean time of the ranked defence mode.
struct GetDCPlayerRankResponseData : Record {
    RECORD(GetDCPlayerRankResponseData);
    MEMBER(0, Play, Map<int32_t, int64_t>);
    MEMBER(0, TimeTB, Map<int32_t, int64_t>);
};

// Use of the slot machine within a period.
struct GetJackpotAnalyticRequestData : Record {
    RECORD(GetJackpotAnalyticRequestData);
    MEMBER(0, From, DateTime);
    MEMBER(0, To, DateTime);
};

// Visits and spins of the slot machine.
struct GetJackpotAnalyticResponseData : Record {
    RECORD(GetJackpotAnalyticResponseData);
    MEMBER(0, View, int64_t);
    MEMBER(0, Admob, int64_t);
    MEMBER(0, Gold, int64_t);
};

// Account levels within a period.
struct GetPlayerLevelRequestData : Record {
    RECORD(GetPlayerLevelRequestData);
    MEMBER(0, From, DateTime);
    MEMBER(0, To, DateTime);
};

// Reply to GetPlayerLevelRequestData.
struct GetPlayerLevel : Record {
    RECORD(GetPlayerLevel);
    MEMBER(0, Android, Map<int32_t, int32_t>);
    MEMBER(0, IOS, Map<int32_t, int32_t>);
};

// Play time by day.
struct GetReportPlayerByTimePlayedRequestData : Record {
    RECORD(GetReportPlayerByTimePlayedRequestData);
    MEMBER(0, Dates, List<Ref<ReportPlayerByTimePlayed>>);
};

// Play time on one day.
struct ReportPlayerByTimePlayed : Record {
    RECORD(ReportPlayerByTimePlayed);
    MEMBER(0, Query, DateTime);
    MEMBER(0, Data, DateTime);
};

// Play time by day and platform.
struct GetReportPlayerByTimePlayedResponseData : Record {
    RECORD(GetReportPlayerByTimePlayedResponseData);
    MEMBER(0, Android, List<Ref<GetReportPlayerByTimePlayed>>);
    MEMBER(0, IOS, List<Ref<GetReportPlayerByTimePlayed>>);
};

// Defence-mode progress by platform.
struct GetReportDCPlayerByProcessResponseData : Record {
    RECORD(GetReportDCPlayerByProcessResponseData);
    MEMBER(0, Android, List<Ref<GetReportPlayerByTimePlayed>>);
    MEMBER(0, IOS, List<Ref<GetReportPlayerByTimePlayed>>);
};

// Players of one day.
struct GetReportPlayerByTimePlayed : Record {
    RECORD(GetReportPlayerByTimePlayed);
    MEMBER(0, Data, List<int32_t>);
    MEMBER(0, TotalUser, int32_t);
};

// Players by play time within a period.
struct GetPlayerByTimePlayedRequestData : Record {
    RECORD(GetPlayerByTimePlayedRequestData);
    MEMBER(0, From, DateTime);
    MEMBER(0, To, DateTime);
    MEMBER(0, RangeConfigs, List<Ref<TimePlayedConfig>>);
};

// A named range of play time.
struct TimePlayedConfig : Record {
    RECORD(TimePlayedConfig);
    MEMBER(0, Min, int32_t);
    MEMBER(0, Max, int32_t);
    MEMBER(0, Name, Text);
};

// Players by play time and platform.
struct GetPlayerByTimePlayedResponseData : Record {
    RECORD(GetPlayerByTimePlayedResponseData);
    MEMBER(0, Android, Map<Text, int32_t>);
    MEMBER(0, IOS, Map<Text, int32_t>);
};

// Players who ended the tutorial within a period.
struct GetTutorialDoneRequestData : Record {
    RECORD(GetTutorialDoneRequestData);
    MEMBER(0, From, DateTime);
    MEMBER(0, To, DateTime);
};

// Players who ended the tutorial.
struct GetTutorialDoneResponseData : Record {
    RECORD(GetTutorialDoneResponseData);
    MEMBER(0, Android, Map<int32_t, int32_t>);
    MEMBER(0, IOS, Map<int32_t, int32_t>);
    MEMBER(0, Total, int32_t);
};

// Players with a name of their own, by version.
struct GetPlayerByNameRequestData : Record {
    RECORD(GetPlayerByNameRequestData);
    MEMBER(0, From, DateTime);
    MEMBER(0, To, DateTime);
    MEMBER(0, VCode, int32_t);
};

// Players with a name of their own.
struct GetPlayerByNameResponseData : Record {
    RECORD(GetPlayerByNameResponseData);
    MEMBER(0, Android, Map<Text, int32_t>);
    MEMBER(0, IOS, Map<Text, int32_t>);
};

// Players of a period who paid within another.
struct GetPlayerByRangePayRequestData : Record {
    RECORD(GetPlayerByRangePayRequestData);
    MEMBER(0, From, DateTime);
    MEMBER(0, To, DateTime);
    MEMBER(0, PayFrom, DateTime);
    MEMBER(0, PayTo, DateTime);
};

// Reply to GetPlayerByRangePayRequestData.
struct GetPayByRangeResponseData : Record {
    RECORD(GetPayByRangeResponseData);
    MEMBER(0, Android, int32_t);
    MEMBER(0, IOS, int32_t);
    MEMBER(0, Total, int32_t);
};

// Paying players by country.
struct GetPlayerByPayResponseData : Record {
    RECORD(GetPlayerByPayResponseData);
    MEMBER(0, Android, Map<Text, Map<double, int32_t>>);
    MEMBER(0, IOS, Map<Text, Map<double, int32_t>>);
};

// Paying players without a country.
struct GetPlayerByPayNoCountryResponseData : Record {
    RECORD(GetPlayerByPayNoCountryResponseData);
    MEMBER(0, Android, Map<int32_t, int32_t>);
    MEMBER(0, IOS, Map<int32_t, int32_t>);
};

// Paying players with a name but no country.
struct GetPlayerByPayNoCountryHaveNameResponseData : Record {
    RECORD(GetPlayerByPayNoCountryHaveNameResponseData);
    MEMBER(0, Android, Map<int32_t, Map<Text, int32_t>>);
    MEMBER(0, IOS, Map<int32_t, Map<Text, int32_t>>);
};

// Players by tutorial step.
struct GetPlayerByPlayTutorialResponseData : Record {
    RECORD(GetPlayerByPlayTutorialResponseData);
    MEMBER(0, Android, Map<int32_t, int32_t>);
    MEMBER(0, IOS, Map<int32_t, int32_t>);
    MEMBER(0, Total, int32_t);
};

// Players by tutorial step, in detail.
struct GetPlayerByPlayTutorialDetailResponseData : Record {
    RECORD(GetPlayerByPlayTutorialDetailResponseData);
    MEMBER(0, Android, Map<int32_t, Map<int32_t, int32_t>>);
    MEMBER(0, IOS, Map<int32_t, Map<int32_t, int32_t>>);
    MEMBER(0, Total, int32_t);
};

// Where players leave the game.
struct GetPlayerQuitGameResponseData : Record {
    RECORD(GetPlayerQuitGameResponseData);
    MEMBER(0, Finish, Map<int32_t, Ref<GetPlayerQuitGameDetail>>);
    MEMBER(0, Playing, Map<int32_t, Ref<GetPlayerQuitGameDetail>>);
};

// Players who left, by place.
struct GetPlayerQuitGameDetail : Record {
    RECORD(GetPlayerQuitGameDetail);
    MEMBER(0, Total, int32_t);
    MEMBER(0, Detail, Map<Text, int32_t>);
};

// Defence-mode stages reached, by platform.
struct GetPlayerDcScoreResponseData : Record {
    RECORD(GetPlayerDcScoreResponseData);
    MEMBER(0, Android, Map<int32_t, Ref<GetPlayerDcScoreDetail>>);
    MEMBER(0, IOS, Map<int32_t, Ref<GetPlayerDcScoreDetail>>);
};

// Players by defence-mode stage.
struct GetPlayerDcScoreDetail : Record {
    RECORD(GetPlayerDcScoreDetail);
    MEMBER(0, Total, int32_t);
    MEMBER(0, Detail, Map<int32_t, int32_t>);
};

// Sessions within a period.
struct ViewSessionInfoRequestData : Record {
    RECORD(ViewSessionInfoRequestData);
    MEMBER(0, From, DateTime);
    MEMBER(0, To, DateTime);
};

// Sessions by platform and how far players came.
struct ViewSessionInfoResponseData : Record {
    RECORD(ViewSessionInfoResponseData);
    MEMBER_WITH(0, Android, decltype(Android)::empty(), Map<Text, int32_t>);
    MEMBER_WITH(0, IOS, decltype(IOS)::empty(), Map<Text, int32_t>);
    MEMBER_WITH(0, PlayedPlayer, decltype(PlayedPlayer)::empty(), Map<Text, int32_t>);
    MEMBER(0, StuckPlayer, int32_t);
    MEMBER(0, PassedPlayer, int32_t);
    MEMBER(0, DonePlayer, int32_t);
    MEMBER(0, TotalPlayer, int32_t);
};

// Accounts that differ within a period.
struct FindDifferenceRequestData : Record {
    RECORD(FindDifferenceRequestData);
    MEMBER(0, From, DateTime);
    MEMBER(0, To, DateTime);
};

// Accounts that differ, by platform.
struct FindDifferenceResponseData : Record {
    RECORD(FindDifferenceResponseData);
    MEMBER_WITH(0, Android, decltype(Android)::empty(), List<Text>);
    MEMBER_WITH(0, IOS, decltype(IOS)::empty(), List<Text>);
};

// How often stages were won on one day.
struct GetWinRateRequestData : Record {
    RECORD(GetWinRateRequestData);
    MEMBER(0, Date, DateTime);
    MEMBER(0, IgnoreEndGame, bool);
};

// How often stages were won.
struct GetWinRateResponseData : Record {
    RECORD(GetWinRateResponseData);
    MEMBER(0, WinRateInfos, Map<int32_t, Ref<WinRateInfo>>);
};

// Plays of one stage and how they ended.
struct WinRateInfo : Record {
    RECORD(WinRateInfo);
    MEMBER(0, TotalPlay, int64_t);
    MEMBER(0, Win, int64_t);
    MEMBER(0, Fail, int64_t);
    MEMBER(0, Quit, int64_t);
    MEMBER(0, TimeTB, double);
};

// How often stages were won at the first try.
struct GetFirstWinRateRequestData : Record {
    RECORD(GetFirstWinRateRequestData);
    MEMBER(0, From, DateTime);
    MEMBER(0, To, DateTime);
    MEMBER(0, AccountId, Text);
    MEMBER(0, IgnoreEndGame, bool);
};

// How often stages were won at the first try.
struct GetFirstWinRateResponseData : Record {
    RECORD(GetFirstWinRateResponseData);
    MEMBER(0, WinRateInfos, Map<int32_t, float>);
    MEMBER(0, Note, Text);
};

// Use of extra supporters on one day.
struct GetMoreSpStatisticsRequestData : Record {
    RECORD(GetMoreSpStatisticsRequestData);
    MEMBER(0, Date, DateTime);
};

// Use of extra supporters.
struct GetMoreSpStatisticsResponseData : Record {
    RECORD(GetMoreSpStatisticsResponseData);
    MEMBER(0, Result, Text);
};

// Items given out within a period.
struct GetItemByDayRequestData : Record {
    RECORD(GetItemByDayRequestData);
    MEMBER(0, From, DateTime);
    MEMBER(0, To, DateTime);
    MEMBER(0, Query, Text);
};

// Items given out by day.
struct GetItemByDayResponseData : Record {
    RECORD(GetItemByDayResponseData);
    MEMBER(0, Result, Text);
};

}
