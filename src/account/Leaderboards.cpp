// Leaderboards of all players, and those of the defence mode with the player's own progress.
#include "config/model/Leaderboards.h"
#include "account/Common.h"
#include "net/api/C_ApiManager.h"

namespace game {

// ---- players, a page for each mission

// Going back to a page that is known does not ask again: the last answer then carries that page.
template <class F>
static Response<GetLeaderboardResponseData> page(Response<GetLeaderboardResponseData>& last,
                                                 const Map<int, Ref<GetLeaderboardResponseData>>& pages,
                                                 int score, F ask) {
    // Kept pages count only while the last answer was good. After a failure even a known page is
    // asked for again.
    if (isOk(last) && pages.has(score)) {
        last->Data = pages[score];
        return last;
    }
    last = api::betweenOrders(ask);
    // An answer without data is not kept as a page, so the next call for that score asks anew.
    if (isOk(last) && last->Data) pages.set(score, last->Data);
    return last;
}

Response<GetLeaderboardResponseData> C_DataManager::GetLeaderboardWorld(int score) {
    return page(worldBoard_, worldPages_, score, [&] { return ask(SocketI->GetLeaderboardWorld, score); });
}
Response<GetLeaderboardResponseData> C_DataManager::GetLeaderboardCountry(int score, Text region) {
    return page(countryBoard_, countryPages_, score,
                [&] { return ask(SocketI->GetLeaderboardCountry, score, region); });
}
Response<GetLeaderboardResponseData> C_DataManager::GetLeaderboardFriend(List<Text> friendIds) {
    // Without a linked Facebook account nothing is asked, and the result may be null. Once a board
    // is kept it is returned whatever friendIds a later call passes.
    if (AccountDataNull() || accountInfo()->FacebookID.isEmpty()) return friendBoard_;
    return once(friendBoard_, [&] { return ask(SocketI->GetLeaderboardFriend, friendIds); });
}

// Searches only what is already kept and asks no server: friends first, then the search results,
// then the friends' board. The first match wins; null means that none of them has the player.
Ref<PlayerInfoLeaderboard> C_DataManager::GetPlayerInfo(Text accountId) {
    auto among = [&](const List<Ref<PlayerInfoLeaderboard>>& players) {
        return find(players, &PlayerInfoLeaderboard::AccountId, accountId);
    };
    Ref<PlayerInfoLeaderboard> known;
    if (friends_ && friends_->Data) known = among(friends_->Data->Friends);
    if (!known && foundPlayers_ && foundPlayers_->Data) known = among(foundPlayers_->Data->Friends);
    if (!known && friendBoard_ && friendBoard_->Data) known = among(friendBoard_->Data->Leaderboards);
    return known;
}

// ---- progress in the defence mode

Response<GetDunecrestProcessResponseData> C_DataManager::GetDunecrestProcess() {
    once(GetDunecrestProcessResponseData, [&] { return ask(SocketI->GetDunecrestProcess); });
    if (auto& response = GetDunecrestProcessResponseData; response && response->Data) {
        auto& progress = *response->Data;
        // Missing maps become empty ones. From then on takeStars treats the stars as known and
        // compares by itself instead of leaving that to the server.
        if (!progress.Process) progress.Process = Map<int, int>::empty();
        if (!progress.Star) progress.Star = Map<int, int>::empty();
        if (!progress.StarPos) progress.StarPos = decltype(progress.StarPos)::empty();
    }
    return GetDunecrestProcessResponseData;
}

static Map<int, int> knownStars() {
    auto& response = C_DataManager::GetDunecrestProcessResponseData;
    return response && response->Data && response->Data->Star ? response->Data->Star : Map<int, int>::empty();
}
int C_DataManager::GetCurrentDunecrestStar(int missionId) { return knownStars().get(missionId); }

// Maps open with the stars of all missions.
static void countStars() {
    int sum = 0;
    // Summed afresh over the missions instead of adding the new stars, so a mission that is played
    // again is not counted twice.
    for (auto& [mission, stars] : knownStars()) sum += stars;
    player().DunecrestStart = sum;
    if (auto* info = accountInfo()) info->DunecrestStart = sum;
}

// ---- best runs of the defence mode. A board without rows gets invented ones.

using Run = Ref<MDunecrestLeaderboard>;
static Map<int, List<Run>> bestRuns = Map<int, List<Run>>::empty();  // by mission

static Run newRun(const Text& name, const Text& region, int round, int time) {
    auto run = make<MDunecrestLeaderboard>();
    run->Name = name;
    run->Region = region;
    run->Round = round;
    run->Time = time;
    return run;
}

static Response<GetLeaderBoardDunecrestResponseData> boardOf(const List<Run>& runs) {
    auto response = make<HttpResponse<GetLeaderBoardDunecrestResponseData>>();
    // Invented boards carry OK as well, so that callers show them like an answer from the server.
    response->ReturnCode = ReturnCode::OK;
    response->Data = make<GetLeaderBoardDunecrestResponseData>();
    response->Data->Leaderboards = runs;
    return response;
}
static bool hasRows(const Response<GetLeaderBoardDunecrestResponseData>& response) {
    return response && response->Data && count(response->Data->Leaderboards);
}

struct Sample {
    const char *name, *region;
};
constexpr Sample samples[] = {{"Sandfox", "Norway"},
                              {"Quarry", "Vietnam"},
                              {"Longwatch", "Canada"},
                              {"Emberline", "Brazil"},
                              {"Kestrel", "Japan"}};

Response<GetLeaderBoardDunecrestResponseData> C_DataManager::GetLeaderBoardDunecrest(int missionId) {
    auto response = C_ApiManager::GetLeaderboardDunecrest(missionId);
    if (!hasRows(response)) {
        // Each mission adds 10 to the times: for mission 2 the rows get 58, 83, 83, 83 and 58,
        // with round 3 throughout.
        constexpr int times[] = {38, 63, 63, 63, 38};
        auto runs = List<Run>::empty();
        for (int i = 0; i < 5; ++i)
            runs.add(newRun(samples[i].name, samples[i].region, 3, times[i] + 10 * missionId));
        response = boardOf(runs);
    }
    // Later runs are measured against these rows, invented ones included, by isRecord and
    // addToBoard.
    bestRuns.set(missionId, response->Data->Leaderboards);
    return response;
}

Response<GetLeaderBoardDunecrestResponseData> C_DataManager::GetLeaderBoardDunecrestRank(int score) {
    auto response = C_ApiManager::GetLeaderboardDunecrestRank(score);
    if (hasRows(response)) return response;
    List<Run> runs = {newRun(player().AccountName, player().Region, 1, 1800)};
    // Gives rounds 2 to 5 with times 1300, 1200, 1100 and 1000, after the player's own row with
    // round 1 and 1800. These rows are not put into bestRuns.
    for (int i = 0; i < 4; ++i) runs.add(newRun(samples[i].name, samples[i].region, i + 2, 1300 - 100 * i));
    return boardOf(runs);
}

// In UTF-16 units.
static int length(const Text& text) {
    int units = 0;
    // Continuation bytes of UTF-8 (10xxxxxx) add nothing, other bytes add 1, and a lead byte from
    // F0 up adds 2, as its character needs a surrogate pair. So "é", two bytes long, counts 1 and
    // a four-byte emoji counts 2.
    for (unsigned char c : text.view()) units += (c & 0xC0) != 0x80 ? 1 + (c >= 0xF0) : 0;
    return units;
}

static void sortRuns(const List<Run>& runs) {
    sort(runs, [](const Run& a, const Run& b) {
        if (a->Round != b->Round) return a->Round > b->Round;
        if (a->Time != b->Time) return a->Time > b->Time;
        return a->Round ? length(a->Name) > length(b->Name) : length(a->Region) > length(b->Region);
    });
}

// The higher round wins, and between equal rounds the shorter time: round 4 in 90 beats round 3 in
// 40. An equal run does not beat the other, so repeating a result is no improvement.
static bool beats(const UpdateLeaderBoardDunecrestRequestData& run, const Run& other) {
    return run.Round > other->Round || (run.Round == other->Round && run.Time < other->Time);
}

constexpr int Shown = 5;

static bool isRecord(const UpdateLeaderBoardDunecrestRequestData& run) {
    auto runs = bestRuns.get(run.DunecrestId);
    // A full board is measured by its fifth row, a shorter one by the row with the player's name.
    // Where there is no such row, the run counts as a record.
    auto worst = count(runs) >= Shown ? runs[Shown - 1] : find(runs, &MDunecrestLeaderboard::Name, run.Name);
    return !worst || beats(run, worst);
}

// Keeps the player's best stars. Says whether there are any to report; while the known ones are missing, the
// server compares.
static bool takeStars(UpdateLeaderBoardDunecrestRequestData& run) {
    auto& response = C_DataManager::GetDunecrestProcessResponseData;
    if (!run.Star || !response || !response->Data || !response->Data->Star) return run.Star;
    auto& progress = *response->Data;
    int known = progress.Star.get(run.DunecrestId);
    // Changes the request itself, which may still be sent for a record. With 3 stars known, a run
    // with 2 goes out with 0 and cannot lower them; a run with 3 passes, and its StarPos replaces
    // the old one.
    if (run.Star < known) run.Star = 0;
    if (!run.Star) return false;
    progress.Star.set(run.DunecrestId, run.Star);
    countStars();
    if (!progress.StarPos) progress.StarPos = decltype(progress.StarPos)::empty();
    progress.StarPos.set(run.DunecrestId, run.StarPos);
    return true;
}

static void addToBoard(const UpdateLeaderBoardDunecrestRequestData& run) {
    auto runs = bestRuns.get(run.DunecrestId);
    // The new list is stored before it is filled, so that the run added below lands in bestRuns.
    if (!runs) bestRuns.set(run.DunecrestId, runs = List<Run>::empty());
    if (auto own = find(runs, &MDunecrestLeaderboard::Name, run.Name)) {
        // The player's row is changed in place and only by a better run, which keeps the name from
        // appearing twice.
        if (!beats(run, own)) return;
        own->Round = run.Round;
        own->Time = run.Time;
    } else if (runs.isEmpty() || beats(run, runs.last())) {
        // The fifth row makes room first, so the board does not grow past Shown. The new run is
        // put last and finds its place when GetBestRuns sorts.
        if (runs.size() >= Shown) runs.removeAt(Shown - 1);
        runs.add(newRun(run.Name, run.Region, run.Round, run.Time));
    }
}

List<Run> C_DataManager::UpdateLeaderBoardDunecrest(Ref<UpdateLeaderBoardDunecrestRequestData> run) {
    bool record = isRecord(*run);
    // takeStars stands on the left so that it runs for a record too: it stores the stars and
    // corrects the request before that is sent.
    if (takeStars(*run) || record) {
        // Null tells the caller that the report failed, and the board then stays as it was. A run
        // with nothing to report skips this and still gets the current board.
        if (!C_ApiManager::UpdateLeaderBoardDunecrest(run)) return nullptr;
        addToBoard(*run);
    }
    return GetBestRuns(run->DunecrestId);
}

List<Run> C_DataManager::GetBestRuns(int missionId) {
    auto runs = orEmpty(bestRuns.get(missionId));
    // Sorts the list kept in bestRuns and not a copy, so isRecord and addToBoard find it in this
    // order next time.
    sortRuns(runs);
    return runs;
}

}
