// The report of a battle to the server, and what its answer does to the account.
#include "battle/score/PlayerStats.h"
#include "account/C_DataManager.h"
#include "battle/loot/BoosterDropManager.h"
#include "battle/player/InfoExtensions.h"
#include "battle/player/KilledBy.h"
#include "battle/score/UIBattleMedalManager.h"
#include "config/model/Damage.h"
#include "config/model/Elo.h"
#include "config/model/Pickups.h"
#include "config/model/api/Battle.h"
#include "config/model/api/Envelope.h"
#include "config/model/api/Supplies.h"
#include "core/Numbers.h"
#include "engine/Log.h"
#include "engine/thread/Future.h"
#include "framework/dispatch/TimeManager.h"
#include "net/api/C_ApiManager.h"
#include "services/StonepikeAnalytics.h"
#include "state/Config.h"
#include "state/ExtendedPlayerData.h"
#include "state/queries/Modes.h"
#include "text/Format.h"

namespace game {

void PlayerStats::PlayerDead(Accepted onSuccessful, Failed onFailed) {
    // The first call fixes the end at the earlier of two clocks: with 130 active seconds and 120
    // by the mode's clock, the battle ends 120 seconds after its start. The exchange keeps that
    // moment for later calls, so a retry after a failure does not lengthen the battle.
    if (!haveSend && !std::exchange(isOver_, true))
        EndTimeUTC = std::min(ActiveNow(), StartTimeUTC.addSeconds(SocketI_GetTimePlayed->Call()));
    // On the dispatcher it outlives the scene.
    TimeManager::StartCoroutine(DoSequence(Ref(this), std::move(onSuccessful), std::move(onFailed)));
}

// Static and with its own reference, so the record lives on while the routine waits, even if a new
// battle replaces Config::PlayerStats.
Routine PlayerStats::DoSequence(Ref<PlayerStats> stats, Accepted onSuccessful, Failed onFailed) {
    // The first caller sends. Those who come while that is under way wait for its end and then
    // hear the same outcome.
    if (!stats->haveSend) co_return stats->BattleResult(std::move(onSuccessful), std::move(onFailed));
    co_await until([&] { return !stats->IsSending(); });
    if (stats->sendSuccess)
        onSuccessful(stats->battleResultResponseData);
    else
        onFailed();
}

// Lessons and PVE modes keep their own flag for a win; elsewhere the shooter's id holds a special
// value in place of a killer.
static bool hasWon(const ExtendedPlayerData& player) {
    if (player.IsTutorialMode() || player.IsPVEMode()) return player.PvEWin;
    return InfoExtensions::GetShooterId() == int(KilledBy::Win);
}

void PlayerStats::BattleResult(Accepted onSuccessful, Failed onFailed) {
    auto medals = UIBattleMedalManager::Instance();
    if (!medals) return;
    // These flags together make IsSending true, which holds back later callers until the answer is
    // in.
    haveSend = true;
    sendSuccess = sendError = false;
    // Must come before MakeRequest: it books the awards still queued and freezes the stars and
    // rank pay that the request reads.
    medals->Settle();

    auto& player = *Config::PlayerData;
    // A retry finds reqData already made and skips this, so the tutorial moves on by one step
    // only.
    if (player.IsTutorialMode() && !reqData) {
        if (!player.PvEWin) {
            sendSuccess = true;  // nothing to report
            return;
        }
        ++player.TutStep;
        if (ConfigDataHelper::IsMaxTutorialStep()) player.LastStep = true;
    }
    if (!reqData) reqData = MakeRequest();

    using Answer = Response<BattleResultResponseData>;
    // The captured reference keeps the record alive until the answer arrives.
    auto take = [stats = Ref(this), onSuccessful, onFailed](Answer answer) {
        // An empty answer and a failed call both reach OnAnswer as null and are treated alike.
        stats->OnAnswer(answer ? answer->Data : nullptr, onSuccessful, onFailed);
    };
    startFuture([request = reqData] { return C_ApiManager::BattleResult(request); })
        ->onSuccess(Action<void(Answer)>(take))
        ->onError(Action<void()>([take] { take(nullptr); }));
}

Ref<BattleResultRequestData> PlayerStats::MakeRequest() {
    auto& player = *Config::PlayerData;
    auto medals = UIBattleMedalManager::Instance();
    auto loot = BoosterDropManager::Instance();
    auto scaled = [&](int amount) { return truncated(medals->GetScale() * float(amount)); };

    auto request = make<BattleResultRequestData>();
    // Adds to the list itself, so a second call would report the medals and supporters twice.
    // BattleResult therefore calls this only while reqData is null.
    KillInfos.add(OtherInfo);
    request->KillInfos = KillInfos;
    request->StartTimeUTC = StartTimeUTC;
    request->EndTimeUTC = EndTimeUTC;
    request->RankPoint = medals->GetFarmRankPoint();
    request->Score = medals->RankBattleScore;
    request->Cash = scaled(medals->GetCash());
    // The sum is scaled and cut once: at a scale of 1.5, 7 and 7 give 21, where scaling each alone
    // would give 10 and 10. Without a loot manager its share is 0.
    request->Exp = scaled(medals->GetTotalExp() + (loot ? loot->GetTotalExpReward() : 0));
    request->FarmCashEarnt = scaled(medals->GetFarmCash() + (loot ? loot->GetTotalCashReward() : 0));
    request->NumberOfPickup = InfoExtensions::GetShooterId();  // the server expects it in this place
    request->IsDie = request->IsPVE = true;
    request->IsLastManStanding = hasWon(player);
    request->ModeType = player.ModeType;
    // UpdateProgress uses this same number as the key for the best time.
    request->BetIndex = player.GetCurrentScoreByMode();
    request->GoldRepawn = player.GoldReSpawn;
    request->CashRepawn = player.CashReSpawn;
    request->Tickets = player.GetSpendTicket();
    request->AppName = C_ApiManager::productName;
    request->CurrentProgress = player.CurrentDunecrestProgress;
    return request;
}

// An answer with data is an acceptance, whatever its code.
void PlayerStats::OnAnswer(const Ref<BattleResultResponseData>& answer, const Accepted& onSuccessful,
                           const Failed& onFailed) {
    if (!answer) {
        // Allows the next PlayerDead to send again. reqData stays, so the retry carries the same
        // content.
        haveSend = false;
        sendError = true;
        return onFailed();
    }
    // Stored before sendSuccess is set, because waiting callers read it as soon as they see that
    // flag.
    battleResultResponseData = answer;
    sendSuccess = true;
    // The caller hears first, while the account and the best times are still as they were before
    // this battle.
    guarded("after the battle's report", [&] { onSuccessful(answer); });
    UpdateAccount();
    UpdateProgress(GetTimePlayed());
    EndGameReport();
}

// What was earned is taken from the request, while the balances of cash, gold and energy are taken
// from the answer, which replaces them with the server's figures.
void PlayerStats::UpdateAccount() {
    auto& player = *Config::PlayerData;
    auto& answer = *battleResultResponseData;
    C_DataManager::UpdateBattleResult(reqData->Exp, reqData->FarmCashEarnt, 0, 0, player.HealthKitCount,
                                      player.FinderCount, player.BandageKitCount, answer.RankPoint,
                                      player.IsSoloMode() && reqData->IsLastManStanding);
    C_DataManager::UpdatCashAndGold(answer.NewCash, answer.NewGold);
    C_DataManager::UpdatEnergy(answer.Energy, answer.LastTimeGetEnergy);
    C_DataManager::UpdateFamer(player.FarmCash, player.FarmHealthKit, player.FarmFinder, player.FarmBandage,
                               player.FarmRocket, player.FarmGrenade);
    C_DataManager::UpdateTicket(reqData->Tickets);

    --player.FreeEndGameAdRemain;
    --player.FreeEndRoundAdRemain;
    // What was spent on respawning is already in reqData; clearing it here keeps it out of the
    // next battle's report.
    player.GoldReSpawn = player.CashReSpawn = player.AmountReSpawn = 0;
    // Marks are only added here, so one from an earlier battle is not lost.
    player.LevelNtf |= answer.LevelNtf;
    player.QuestDone |= answer.QuestNtf;
}

// Mode, outcome and mission come from the request, so progress follows what was reported.
void PlayerStats::UpdateProgress(int secondsPlayed) {
    auto& player = *Config::PlayerData;
    player.TimePlayed += secondsPlayed;
    bool won = reqData->IsLastManStanding;
    if (won && player.IsTutorialMode())
        C_DataManager::GetTicketResponseData = nullptr;  // it may have brought one
    // The campaign modes move on only after a win. A lost weapon trial gives up its event instead.
    switch (reqData->ModeType) {
    case ModeType::Dunecrest:
    case ModeType::Tutorial:
        if (won) C_DataManager::UpdateDunecrestScore(player.DunecrestScore);
        return;
    case ModeType::WeaponDunecrest:
        if (won)
            C_DataManager::UpdateDunecrestTryWeaponScore(player.CurrentDunecrestTryWeaponScore);
        else
            player.TryWeaponEventId = -1;
        return;
    case ModeType::BossDunecrest:
        if (won) C_DataManager::UpdateDunecrestBossScore(player.CurrentDunecrestBossScore);
        return;
    default:
        if (!player.BestTimeEnd) player.BestTimeEnd = Map<int, float>::empty();
        // The longest time counts, won or lost: after a best of 95 seconds, a battle of 80 changes
        // nothing and one of 120 replaces it.
        player.BestTimeEnd.set(reqData->BetIndex,
                               std::max(player.BestTimeEnd.get(reqData->BetIndex), float(secondsPlayed)));
    }
}

// At account level 7 a won battle is logged as "level_7_win", under the mode's name and index.
void PlayerStats::EndGameReport() const {
    auto& player = *Config::PlayerData;
    Text mode(namesOf(player.ModeType)->nameOf(int(player.ModeType)));
    Text outcome = reqData->IsLastManStanding ? "win" : "lose";
    StonepikeAnalytics::LogEvent("game_end", {{Format("{0}_{1}", mode, player.ModeIndex),
                                               Format("level_{0}_{1}", player.AccountLevel, outcome)}});
}

}
