// The report of a battle to the server.
#include "battle/score/PlayerStats.h"
#include "account/BattleReports.h"
#include "battle/loot/BoosterDropManager.h"
#include "battle/score/UIBattleMedalManager.h"
#include "battle/session/InfoExtensions.h"
#include "battle/session/KilledBy.h"
#include "config/model/Damage.h"
#include "config/model/Elo.h"
#include "config/model/Pickups.h"
#include "config/model/api/Battle.h"
#include "config/model/api/Envelope.h"
#include "config/model/api/Supplies.h"
#include "config/rules/Tutorial.h"
#include "core/Numbers.h"
#include "engine/Log.h"
#include "engine/thread/Future.h"
#include "framework/dispatch/TimeManager.h"
#include "net/api/C_ApiManager.h"
#include "services/StonepikeAnalytics.h"
#include "state/ExtendedPlayerData.h"
#include "state/queries/Modes.h"
#include "text/Format.h"

namespace game {

// The end time is taken on the first call only. A failed attempt clears haveSend but leaves
// isOver_ set, so a later retry still reports the moment when the battle ended.
void PlayerStats::PlayerDead(Accepted onSuccessful, Failed onFailed) {
    if (!haveSend && !std::exchange(isOver_, true)) EndTimeUTC = EndingNow();
    // On the dispatcher it outlives the scene.
    TimeManager::StartCoroutine(DoSequence(Ref(this), std::move(onSuccessful), std::move(onFailed)));
}

// The first caller sends. One who comes while haveSend is set waits for the attempt under way and
// is told its outcome, so two callers don't send two reports.
Routine PlayerStats::DoSequence(Ref<PlayerStats> stats, Accepted onSuccessful, Failed onFailed) {
    if (!stats->haveSend) co_return stats->BattleResult(std::move(onSuccessful), std::move(onFailed));
    co_await until([&] { return !stats->IsSending(); });
    if (stats->sendSuccess)
        onSuccessful(stats->battleResultResponseData);
    else
        onFailed();
}

// In lessons and PvE the player's own flag decides; in other modes it is the recorded shooter, who
// equals KilledBy::Win after a victory.
static bool hasWon(const ExtendedPlayerData& player) {
    if (player.IsTutorialMode() || player.IsPVEMode()) return player.PvEWin;
    return InfoExtensions::GetShooterId() == int(KilledBy::Win);
}

void PlayerStats::BattleResult(Accepted onSuccessful, Failed onFailed) {
    auto medals = UIBattleMedalManager::Instance();
    if (!medals) return;
    haveSend = true;
    sendSuccess = sendError = false;
    medals->Settle();

    // Without reqData no attempt has been built yet, so the lesson moves on once, however often
    // its report has to be sent again.
    if (player().IsTutorialMode() && !reqData) {
        if (!player().PvEWin) {
            sendSuccess = true;  // nothing to report
            return;
        }
        player().TutStep = stepAfterLesson(player().TutStep, player().CurrentDunecrestProgress);
        if (ConfigDataHelper::IsMaxTutorialStep()) player().LastStep = true;
    }
    // A retry sends the report of the first attempt again, with the figures of that time.
    if (!reqData) {
        report_ = MakeReport();
        reqData = report_->Result;
    }

    // Both ends of the future meet here: an error is passed on as a null answer, which OnAnswer
    // takes for a failure.
    auto take = [stats = Ref(this), onSuccessful, onFailed](BattleReports::Answer answer) {
        stats->OnAnswer(answer, onSuccessful, onFailed);
    };
    startFuture([report = report_] { return BattleReports::Send(report); })
        ->onSuccess(Action<void(BattleReports::Answer)>(take))
        ->onError(Action<void()>([take] { take(nullptr); }));
}

// Stores a report of the battle while it is still being fought, without sending it. report_ and
// reqData stay as they are, so BattleResult later builds its own from the final figures. After
// PlayerDead it does nothing, or it would overwrite the true end time.
void PlayerStats::KeepSoFar() {
    bool isLostLesson = player().IsTutorialMode() && !player().PvEWin;  // which nobody reports
    if (isOver_ || isLostLesson) return;
    EndTimeUTC = EndingNow();
    isOver_ = true;  // for this report, whose stars count the time until its own end
    MakeReport();
    isOver_ = false;
}

DateTime PlayerStats::EndingNow() const {
    // The earlier of the two counts: with 90 seconds played, the end is at most 90 seconds after
    // the start, even if the clock has moved on by five minutes.
    return std::min(ActiveNow(), StartTimeUTC.addSeconds(SocketI_GetTimePlayed->Call()));
}

// It takes the place of an earlier one of this battle.
Ref<BattleReport> PlayerStats::MakeReport() {
    auto report = make<BattleReport>();
    report->Result = MakeRequest();
    // The assignment is itself the condition: stars are written only if there is a run to hold
    // them.
    if ((report->Run = SocketI_GetRun->Call()))
        std::tie(report->Run->Star, report->Run->StarPos) = UIBattleMedalManager::Instance()->GetStar();
    BattleReports::Keep(report);
    return report;
}

void PlayerStats::LeaveUnsent() const {
    // There is nothing to hand over before a report was built, or after the server took it.
    if (!report_ || sendSuccess) return;
    player().TryWeaponEventId = -1;  // no gun costs less before the server knows of its won trial
    BattleReports::Insist(report_);
}

Ref<BattleResultRequestData> PlayerStats::MakeRequest() {
    auto medals = UIBattleMedalManager::Instance();
    auto loot = BoosterDropManager::Instance();
    // The parts are summed before scaling, so a fraction is cut off only once: at a scale of 1.5,
    // parts of 3 and 5 give 12, while scaled apart they would give 4 + 7.
    auto scaled = [&](int amount) { return truncated(medals->GetScale() * float(amount)); };

    auto request = make<BattleResultRequestData>();
    // A copy, because KeepSoFar may build several requests in one battle, and each adds OtherInfo
    // to its own list.
    request->KillInfos = KillInfos.copy();
    request->KillInfos.add(OtherInfo);
    request->StartTimeUTC = StartTimeUTC;
    request->EndTimeUTC = EndTimeUTC;
    request->RankPoint = medals->GetFarmRankPoint();
    request->Score = medals->RankBattleScore;
    request->Cash = scaled(medals->GetCash());
    request->Exp = scaled(medals->GetTotalExp() + (loot ? loot->GetTotalExpReward() : 0));
    request->FarmCashEarnt =
        scaled(medals->GetFarmCash() + medals->GetWaitingCash() + (loot ? loot->GetTotalCashReward() : 0));
    // The server expects the killer in this place.
    request->NumberOfPickup = player().PvEWin ? int(KilledBy::Win) : InfoExtensions::GetShooterId();
    request->IsDie = request->IsPVE = true;
    request->IsLastManStanding = hasWon(player());
    request->ModeType = player().ModeType;
    request->BetIndex = player().GetCurrentScoreByMode();
    request->GoldRepawn = player().GoldReSpawn;
    request->CashRepawn = player().CashReSpawn;
    request->Tickets = player().GetSpendTicket();
    request->AppName = C_ApiManager::productName;
    request->CurrentProgress = player().CurrentDunecrestProgress;
    return request;
}

// An answer with data is an acceptance, whatever its code.
void PlayerStats::OnAnswer(const Ref<BattleResultResponseData>& answer, const Accepted& onSuccessful,
                           const Failed& onFailed) {
    // Clearing haveSend lets the next PlayerDead send again. sendError is what BattleEndScreen
    // watches to repeat the report or to ask before leaving.
    if (!answer) {
        haveSend = false;
        sendError = true;
        return onFailed();
    }
    battleResultResponseData = answer;
    // The state is set before the handler runs, so whatever the handler starts already finds an
    // accepted report.
    sendSuccess = true;
    guarded("after the battle's report", [&] { onSuccessful(answer); });
    EndGameReport();
}

// Needs reqData, which BattleResult has set before an answer can come. A battle won at account
// level 12, at index 2 of a mode named Raid, is logged as Raid_2 with level_12_win.
void PlayerStats::EndGameReport() const {
    Text mode(namesOf(player().ModeType)->nameOf(int(player().ModeType)));
    Text outcome = reqData->IsLastManStanding ? "win" : "lose";
    StonepikeAnalytics::LogEvent("game_end", {{Format("{0}_{1}", mode, player().ModeIndex),
                                               Format("level_{0}_{1}", player().AccountLevel, outcome)}});
}

}
