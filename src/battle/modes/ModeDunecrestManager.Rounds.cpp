/*
 * Runs the battle round by round on a clock that ticks once a second. GetRoundConfig loads a round
 * and its quota of kills, OnBotDie counts that quota down, and the clock finds it empty and calls
 * EndRound, which moves on or wins. They share currentRound, counted from 0, currentTime, the
 * seconds within the round, and BotKilled, what the quota still needs.
 */
#include "battle/modes/ModeDunecrestManager.h"
#include "account/C_DataManager.h"
#include "battle/score/PlayerStats.h"
#include "battle/score/UIBattleMedalManager.h"
#include "battle/session/BotManager.h"
#include "battle/session/GameClient.h"
#include "battle/session/InfoExtensions.h"
#include "codec/Json.h"
#include "config/model/Bots.h"
#include "config/model/Missions.h"
#include "config/model/api/Battle.h"
#include "engine/Log.h"
#include "framework/util/TMK_Helper.h"
#include "state/Config.h"
#include "state/ExtendedPlayerData.h"
#include "text/Format.h"

namespace game {

// A client without rounds leaves the earlier FightRounds in place. Past the last round RoundConfig
// becomes null, which tells the clock that the match is over.
void ModeDunecrestManager::GetRoundConfig() {
    auto client = GameClient::Instance();
    if (auto rounds = client ? client->GetFightRounds() : nullptr) FightRounds = rounds;
    RoundConfig = FightRounds && currentRound < FightRounds.size() ? FightRounds[currentRound] : nullptr;
    // Kills lower these numbers, so they are taken from a copy and the configuration stays whole.
    BotKilled = RoundConfig && RoundConfig->BotKilled ? RoundConfig->BotKilled.copy() : nullptr;
    if (!RoundConfig) return;
    SocketO_Mission->Publish(BotKilled, true);
    SocketO_RoundChange->Publish(Format("{0}/{1}", currentRound + 1, FightRounds.size()));
    // The first round's enemies come with the start of the battle.
    auto bots = BotManager::Instance();
    if (currentRound >= 1 && bots && RoundConfig->BotStatConfig)
        bots->HideAll(TMK_Helper::Clone(RoundConfig->BotStatConfig), currentRound);
}

std::pair<int, int> ModeDunecrestManager::GetRound() {
    constexpr int Usual = 5;
    return {currentRound, FightRounds ? FightRounds.size() : Usual};
}

// The battle's clock. It runs on after the player's death.
Routine ModeDunecrestManager::StartShowWarning() {
    co_await seconds(1);
    while (true) {
        // OnJoinedBattle has loaded round 0 already; loading it again would undo kills counted
        // since.
        if (currentTime == 0 && currentRound >= 1) GetRoundConfig();
        if (!RoundConfig) break;
        // The quota is looked at only after the round's first tick. A null quota does not end a
        // round here, an empty one does.
        if (currentTime == 0)
            SocketO_NewRound->Publish(currentRound);
        else if (BotKilled && BotKilled.isEmpty())
            EndRound();
        co_await seconds(1);
        ++currentTime;
        SocketO_TimeChange->Publish(++totalTime);
    }
    SocketO_MatchEnd->Publish();
    startRoutine(ShowLeaderboard());
}

void ModeDunecrestManager::EndRound() {
    // The clock adds 1 before its next look, so it finds 0 there and loads the new round.
    currentTime = -1;
    showWarning = false;
    if (++currentRound >= FightRounds.size()) Win();
}

void ModeDunecrestManager::Win() {
    if (auto book = UIBattleMedalManager::Instance(); book && book->IsSettled())
        return;  // it has been given up
    auto& account = game::player();
    // Set before the result goes out, so that a receiver that reads it finds the battle won.
    account.PvEWin = true;
    account.AmountReSpawn += InfoExtensions::IsDead();  // others have won for him: he has not survived it
    SocketO_MissionResult->Publish(1);
    if (auto& report = Config::PlayerStats) report->KeepSoFar();
}

// ---- kills

void ModeDunecrestManager::OnBotDie(int botType, int botId, bool shooterIsPlayer) {
    if (BotKilled && BotKilled.has(botType)) CountTowardsQuota(botType);
    // Targets may fall below zero: 2 stands at -1 after three kills, which PassMissionBotKilled
    // takes as met.
    if (MissionBotKilled && MissionBotKilled.has(botId))
        MissionBotKilled.set(botId, MissionBotKilled.get(botId) - 1);
    if (shooterIsPlayer) TotalBotKilled.set(botId, TotalBotKilled.get(botId) + 1);
}

void ModeDunecrestManager::CountTowardsQuota(int botType) {
    constexpr int Few = 5;
    auto bots = BotManager::Instance();
    --bots->totalBot;
    // A type leaves the map with its last needed kill, because the clock waits for an empty map,
    // not for zeros.
    if (int needed = BotKilled.get(botType) - 1; needed < 1)
        BotKilled.remove(botType);
    else
        BotKilled.set(botType, needed);
    SocketO_Mission->Publish(BotKilled, false);

    int left = 0;
    for (auto& [type, count] : BotKilled) left += count;
    if (left > Few) return;
    if (left <= 1 && !game::player().IsTutorialMode()) startRoutine(CheckBotKilledClear(currentRound));
    // With 4 and 3 still needed, the second kill brings the sum to 5 and the warning. The exchange
    // lets it through once, until EndRound resets showWarning.
    if (!std::exchange(showWarning, true)) bots->ShowWarning();
}

// The last enemy of a quota may never come.
Routine ModeDunecrestManager::CheckBotKilledClear(int round) {
    co_await seconds(2);
    // After the wait a new round may be on, whose quota must stay. While a bot is left, its death
    // can still settle the count.
    if (round != currentRound || !BotKilled || BotManager::Instance()->HaveBot()) co_return;
    BotKilled.clear();
    SocketO_Mission->Publish(BotKilled, false);
}

// Having no targets is not a pass, but an empty set of them is.
bool ModeDunecrestManager::PassMissionBotKilled() {
    if (!MissionBotKilled) return false;
    for (auto& [id, needed] : MissionBotKilled)
        if (needed > 0) return false;
    return true;
}

void ModeDunecrestManager::SerializeBotKilled() { Log::info(codec::toJson(BotKilled)); }

// For the battle's report, which adds the stars.
ModeDunecrestManager::Request ModeDunecrestManager::GetRun() {
    auto& account = game::player();
    if (!account.PvEWin || account.IsDunecrestRankMode() || account.IsDunecrestTryWeaponMode())
        return nullptr;
    reqData_->Round = FightRounds.size();
    reqData_->Time = totalTime;
    return reqData_;
}

Routine ModeDunecrestManager::ShowLeaderboard() {
    // The wait holds its own reference, so it stays with this report even if Config::PlayerStats
    // changes.
    auto report = Config::PlayerStats;
    if (!GetRun() || !report) co_return;
    co_await until([report] { return report->sendSuccess; });
    SocketO_UpdateLeaderboard->Publish(reqData_, C_DataManager::GetBestRuns(reqData_->DunecrestId));
}

}
