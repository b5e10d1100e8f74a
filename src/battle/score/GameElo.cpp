/*
 * Keeps the standing between the player and each opponent of a battle and turns it into results
 * for the rating. UpdateScore takes the whole scoreboard, opens a pair for a row it has not met
 * and refreshes the pairs it knows. GetEloBattleInfo later walks the same pairs and lets
 * FromPairOfEloData judge each one.
 */
#include "battle/score/GameElo.h"
#include "battle/score/UILeaderboard.h"
#include "battle/session/InfoExtensions.h"
#include "config/model/Leaderboards.h"
#include "config/rules/Find.h"
#include "net/SignalRManager.h"
#include "state/ExtendedPlayerData.h"

namespace game {

List<Text> GameElo::GetExpectedUsers() {
    auto* hub = SignalRManager::Instance();
    return orEmpty(hub ? hub->GetUserInLobby() : nullptr);
}

// ---- not used by the game

static Ref<PlayerLeaderboard> recordOf(const D_PlayerLeaderboard& row) {
    auto record = make<PlayerLeaderboard>();
    record->PlayerID = row.PlayerID;
    record->IsPlayer = row.IsPlayer;
    record->WantedValue = row.WantedValue;
    record->Elo = row.Elo;
    return record;
}

static bool isLocal(const D_PlayerLeaderboard& row) {
    return row.IsPlayer && row.PlayerID == InfoExtensions::GetLocalPlayerID();
}

void GameElo::UpdateScore(std::span<const D_PlayerLeaderboard> boards) {
    auto own = std::ranges::find_if(boards, isLocal);
    // Without the player's own row there is nothing to pair opponents with, so every value stays
    // as it was.
    if (own == boards.end() || player().IsPVEMode()) return;
    MyId = own->PlayerID;
    MyCurrentBattleScore = own->WantedValue;
    MyElo = own->Elo;
    auto me = recordOf(*own);
    for (auto& row : boards) {
        if (isLocal(row)) continue;
        auto pair = std::ranges::find_if(EloPairs,
                                         [&](auto& p) { return p.second->IsMe(row.IsPlayer, row.PlayerID); });
        // Only a row without a pair is checked against the expected users; a known opponent is
        // just updated.
        if (pair != EloPairs.end())
            pair->second->UpdateBattleScore(recordOf(row));
        else if (!GetExpectedUsers().contains(row.UserId))
            EloPairs.emplace_back(make<EloData>(me), make<EloData>(recordOf(row)));
    }
    // This runs after the loop so that pairs opened just now get the player's score too.
    for (auto& pair : EloPairs) pair.first->UpdateBattleScore(me);
}

// A score of 3 to 1 is a win and 2 to 2 a draw, but 0 to 0 is NotCount.
EloPairInfo GameElo::FromPairOfEloData(const Pair& pair) {
    int mine = pair.first->BattleScoreElo, theirs = pair.second->BattleScoreElo;
    EloPairInfo info;
    info.MatchResult = uint8_t(mine > theirs   ? EloResult::Win
                               : mine < theirs ? EloResult::Lost
                               : mine != 0     ? EloResult::Draw
                                               : EloResult::NotCount);
    info.EnemyElo = pair.second->Elo;
    return info;
}

Ref<EloBattleInfo> GameElo::GetEloBattleInfo() const {
    auto info = make<EloBattleInfo>();
    info->MyElo = MyElo;
    info->Pairs = List<EloPairInfo>::empty();
    for (auto& pair : EloPairs) info->Pairs.add(FromPairOfEloData(pair));
    return info;
}

}
