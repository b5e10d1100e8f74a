/*
 * Stores battle reports as JSON in the player's folder and delivers them to the server, booking
 * each answer in the account. The file is the only state shared between calls: each change loads
 * the whole list, alters it and writes it back. Send takes a turn, tells the older battles of the
 * same account, then the given one, and a report leaves the file only after its answer was booked.
 * Insist repeats this from a coroutine with the sending on a worker; Keep must come before it,
 * since its loop ends once the report is not in the file.
 */
#include "account/BattleReports.h"
#include "account/Common.h"
#include "codec/Json.h"
#include "core/RecordTables.h"
#include "engine/Log.h"
#include "engine/files/Files.h"
#include "engine/files/KeptText.h"
#include "engine/thread/Future.h"
#include "framework/dispatch/TimeManager.h"
#include "net/api/C_ApiManager.h"
#include "net/api/ServerCall.h"

namespace game {

struct KeptReports : Record {
    RECORD(KeptReports);
    MEMBER(0, Battles, List<Ref<BattleReport>>);  // oldest first
};
RECORDS(reportRecords, BattleReport, KeptReports);

constexpr int MostKept = 40;  // as many as the server can tell from each other

static std::filesystem::path file() { return Folders::writable() / "Battles.dat"; }

static List<Ref<BattleReport>> load() {
    auto text = readKept(file());
    if (!text) return List<Ref<BattleReport>>::empty();
    try {
        auto battles = orEmpty(codec::fromJson<KeptReports>(*text)->Battles);
        // The rest of the code reads `Result` without a test, so an entry that lacks it must not
        // get past here.
        removeIf(battles, [](auto& battle) { return !battle->Result; });
        return battles;
    } catch (const codec::Failure& failure) {
        Log::error(file().string() + ": " + failure.what());
        return List<Ref<BattleReport>>::empty();
    }
}

// On a full disk the report is sent all the same.
static void save(const List<Ref<BattleReport>>& battles) {
    auto kept = make<KeptReports>();
    kept->Battles = battles;
    guarded("the battles to report", [&] {
        if (battles.isEmpty())
            removeKept(file());
        else
            writeKept(file(), codec::toJson(kept));
    });
}

// The account is part of the identity, so battles of two accounts that began at the same moment
// stay apart.
static bool isSame(const Ref<BattleReport>& a, const Ref<BattleReport>& b) {
    return a->AccountID == b->AccountID && a->Result->StartTimeUTC == b->Result->StartTimeUTC;
}

static bool isKept(const Ref<BattleReport>& report) {
    return std::ranges::any_of(load().span(), [&](auto& battle) { return isSame(battle, report); });
}

void BattleReports::Keep(const Ref<BattleReport>& report) {
    if (auto* info = accountInfo()) report->AccountID = info->AccountID;
    auto battles = load();
    removeIf(battles, [&](auto& battle) { return isSame(battle, report); });
    battles.add(report);
    // One removal is enough, as a call adds at most one: with 40 kept, the 41st pushes out the
    // oldest. Keeping the same report again replaces it and pushes out none.
    if (battles.size() > MostKept) battles.removeAt(0);
    save(battles);
}

void BattleReports::Drop(DateTime start) {
    auto battles = load();
    removeIf(battles, [&](auto& battle) { return battle->Result->StartTimeUTC == start; });
    save(battles);
}

static Response<BattleResultResponseData> tell(const Ref<BattleReport>& report) {
    // Marked before the call, as the server may have booked the battle even if its answer is lost.
    // On a repeat the pay may thus be in the account already, and booking it again puts the
    // account in doubt.
    const bool wasTold = std::exchange(report->WasTold, true);
    auto answer = C_ApiManager::BattleResult(report->Result);
    // Null is silence, an answer without data a refusal; either way the report stays in the file.
    if (!answer || !answer->Data) return answer;
    // If the stars do not get through, nothing is booked and the whole report is told again later.
    if (report->Run && !C_DataManager::UpdateLeaderBoardDunecrest(report->Run)) return nullptr;
    C_DataManager::BookBattle(*report->Result, *answer->Data);
    if (wasTold) api::doubtAccount();
    // Loaded afresh, since the list may have changed while the server was answering.
    auto battles = load();
    removeIf(battles, [&](auto& battle) { return isSame(battle, report); });
    save(battles);
    return answer;
}

// Says whether the server has heard of any. One that it refuses holds up none of the others.
static bool tellOlder(const Text& accountId, DateTime than) {
    bool isHeard = false;
    // Runs over a list loaded once, so `tell` can rewrite the file meanwhile.
    for (auto& battle : load()) {
        if (battle->AccountID != accountId || battle->Result->StartTimeUTC >= than) continue;
        battle->WasTold = true;  // perhaps, by an earlier game
        auto answer = tell(battle);
        // Silence ends the round, which keeps the later battles behind this one.
        if (!answer) break;
        isHeard |= bool(answer->Data);
    }
    return isHeard;
}

BattleReports::Answer BattleReports::Send(const Ref<BattleReport>& report) {
    const api::Turn turn;
    const api::Errand errand;
    tellOlder(report->AccountID, report->Result->StartTimeUTC);
    auto answer = tell(report);
    return answer ? answer->Data : nullptr;
}

bool BattleReports::SendLeftOver(const Text& accountId) {
    const api::Turn turn;
    const api::Errand errand;
    return tellOlder(accountId, DateTime::of(DateTime::Last));
}

static Routine insist(Ref<BattleReport> report) {
    constexpr float SecondsBetween = 5;
    while (isKept(report)) {
        co_await seconds(SecondsBetween);
        auto attempt = startFuture([report] {
            const api::Turn turn;
            // Another sending may have taken it along. Screens that are open hear of it by the renewal.
            if (!isKept(report) || BattleReports::Send(report)) api::doubtAccount();
        });
        // The next round starts only when this attempt is over, so two never overlap.
        co_await until([&] { return attempt->isDone(); });
    }
}

void BattleReports::Insist(Ref<BattleReport> report) {
    TimeManager::StartCoroutine(insist(std::move(report)));
}

}
