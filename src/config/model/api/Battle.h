#pragma once
#include "config/model/Enumerations.h"
#include "core/Members.h"
#include "game.h"

// Requests and answers about battles: results, respawns, defence-mode leaderboards.
namespace game {

struct EloBattleInfo;
struct KillInfo;
struct MDunecrestLeaderboard;

// Report of a finished battle.
struct BattleResultRequestData : Record {
    MESSAGE(BattleResultRequestData);
    MEMBER(1, KillInfos, List<Ref<KillInfo>>);  // one per weapon
    MEMBER(2, StartTimeUTC, DateTime);
    MEMBER(3, EndTimeUTC, DateTime);
    MEMBER(4, Rank, int32_t);  // place in the battle
    MEMBER(5, RankPoint, int32_t);
    MEMBER(6, Score, int32_t);
    MEMBER(7, Cash, int32_t);
    MEMBER(8, Exp, int32_t);
    MEMBER(9, NumberOfPickup, int32_t);
    MEMBER(10, IsDie, bool);
    MEMBER(11, FarmCashEarnt, int32_t);  // cash from drops
    MEMBER(12, IsPVE, bool);
    MEMBER(13, EloBattleInfo, Ref<game::EloBattleInfo>);
    MEMBER(14, IsLastManStanding, bool);  // the player won
    MEMBER(15, ModeType, game::ModeType);
    MEMBER(16, BetIndex, int32_t);           // the best end time is kept by it
    MEMBER(17, ExpectedUsers, Array<Text>);  // account ids expected in the room
    MEMBER(18, GoldRepawn, int32_t);         // number of respawns paid in gold
    MEMBER(19, CashRepawn, int32_t);         // number of respawns paid in cash
    MEMBER(20, Tickets, List<int32_t>);      // tickets spent
    MEMBER(21, GoldMoreTime, int32_t);       // spent on extra time
    MEMBER(22, CashMoreTime, int32_t);       // spent on extra time
    MEMBER(23, AppName, Text);               // the application's product name
    MEMBER(24, CurrentProgress, int32_t);    // defence-mode progress reached
};

// What the battle earned, and the player's new totals.
struct BattleResultResponseData : Record {
    MESSAGE(BattleResultResponseData);
    MEMBER(1, EXP, int32_t);
    MEMBER(2, NewCash, int64_t);             // balance after the battle
    MEMBER(3, NewGold, int64_t);             // balance after the battle
    MEMBER(4, CashFarm, int32_t);            // cash granted from farming
    MEMBER(5, RankPoint, int32_t);           // points granted
    MEMBER(6, QuestNtf, bool);               // a quest was completed
    MEMBER(7, Energy, int32_t);              // energy after the battle
    MEMBER(8, LastTimeGetEnergy, DateTime);  // from when the next regenerated point is counted
    MEMBER(9, LevelNtf, bool);               // the player levelled up
};

// Asks for the end-of-battle reward or its doubling.
struct AdRewardEndGameRequestData : Record {
    MESSAGE(AdRewardEndGameRequestData);
    MEMBER(1, AdUnitID, Text);     // end-of-battle advert unit, also when paid with gold
    MEMBER(2, Exp, int32_t);       // of the battle
    MEMBER(3, Cash, int32_t);      // of the battle
    MEMBER(4, CashDrop, int32_t);  // cash picked up
    MEMBER(5, IsPVE, bool);
    MEMBER(6, AppName, Text);           // the application's product name
    MEMBER(7, HavePlatiumChest, bool);  // the player holds the platinum chest
    MEMBER(8, ModeType, game::ModeType);
};

// Answer of doubling a battle's reward; its return code says all.
struct AdRewardEndGameResponseData : Record {
    MESSAGE(AdRewardEndGameResponseData);
    MEMBER(1, Cash, int64_t);      // balance after the reward
    MEMBER(2, Gold, int64_t);      // balance after the reward
    MEMBER(3, LevelNtf, bool);     // the player levelled up
    MEMBER(4, MoreCash, int32_t);  // extra cash granted
};

// Pays for a respawn in battle.
struct RespawnRequestData : Record {
    RECORD(RespawnRequestData);
    MEMBER(0, PVE, bool);        // in an environment battle
    MEMBER(0, Amount, int32_t);  // always 1
};

// The offline battle is noted.
struct ReportPlayOfflineModeResponseData : Record {
    RECORD(ReportPlayOfflineModeResponseData);
};

// A defence battle starts.
struct StartBattleAnalyticsRequestData : Record {
    RECORD(StartBattleAnalyticsRequestData);
    MEMBER(0, DunecrestId, int32_t);  // defence map
};

// Leaderboard of one defence map.
struct GetLeaderBoardDunecrestRequestData : Record {
    RECORD(GetLeaderBoardDunecrestRequestData);
    MEMBER(0, DunecrestId, int32_t);  // defence map
};

// Defence-mode ranking around a score.
struct GetDCLeaderboardRankRequestData : Record {
    RECORD(GetDCLeaderboardRankRequestData);
    MEMBER(0, Score, int32_t);
};

// A defence-mode leaderboard.
struct GetLeaderBoardDunecrestResponseData : Record {
    RECORD(GetLeaderBoardDunecrestResponseData);
    MEMBER(0, Leaderboards, List<Ref<MDunecrestLeaderboard>>);  // best first
};

// One leaderboard row.
struct MDunecrestLeaderboard : Record {
    RECORD(MDunecrestLeaderboard);
    MEMBER(0, Name, Text);
    MEMBER(0, Region, Text);
    MEMBER(0, Round, int32_t);  // rounds survived
    MEMBER(0, Time, int32_t);   // total time; less is better among equal rounds
};

// Progress during and at the end of a defence battle.
struct UpdateLeaderBoardDunecrestRequestData : Record {
    RECORD(UpdateLeaderBoardDunecrestRequestData);
    MEMBER(0, Name, Text);
    MEMBER(0, Region, Text);
    MEMBER(0, DunecrestId, int32_t);  // defence map
    MEMBER(0, Round, int32_t);
    MEMBER(0, Time, int32_t);            // total so far
    MEMBER(0, UpdateProcess, bool);      // always false
    MEMBER(0, Star, int32_t);            // stars earned; 0 unless better than before
    MEMBER(0, StarPos, Array<int32_t>);  // which star places were earned
};

// The defence-mode result is stored.
struct UpdateLeaderBoardDunecrestResponseData : Record {
    RECORD(UpdateLeaderBoardDunecrestResponseData);
};

// Progress and stars by defence map.
struct GetDunecrestProcessResponseData : Record {
    RECORD(GetDunecrestProcessResponseData);
    MEMBER(0, Process, Map<int32_t, int32_t>);
    MEMBER(0, Star, Map<int32_t, int32_t>);
    MEMBER(0, StarPos, Map<int32_t, Array<int32_t>>);  // star places earned
};

}
