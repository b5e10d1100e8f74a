// What a player's calls take among few accounts and among many. Everybody waits for each, so none may take
// longer the more there are. His own account is as large as after months of play.
#include "config/model/Mail.h"
#include "config/rules/NamedBattle.h"
#include "server/Veteran.h"
#include "server/Week.h"
#include "tests/support/server/Caller.h"
#include <benchmark/benchmark.h>

using namespace game;

// One server with its store filled once, and the player through whom the benchmarks call it. The
// server is declared before the player because he is made from it, and members are set up in the
// order of their declaration.
struct Crowd {
    ShippedConfiguration shipped;
    TestServer server{true};
    Caller player{server};

    // `accounts` is the number of generated rows; the player and the recruit they are copied from
    // come on top. The player must exist already, since his entry is looked up by the token that
    // his Caller holds.
    explicit Crowd(int64_t accounts) {
        server->between([&](server::Store& store, GameConfig& config) {
            const DateTime now = DateTime::utcNow();
            auto he = store.load(store.entryOf(player.token)->player);
            server::bringTo(NamedBattle::called("ranked-11", config), {.upgrades = 100}, *he, config, now);
            he->info().Gold = 1'000'000'000;
            he->info().Rank->RankPoint = 5000;  // in the middle
            for (int i = 0; i < 150; ++i) {
                auto letter = make<MailReward>(*he->Rewards[0]);
                letter->MailObjectID = std::to_string(i);
                he->Rewards.add(letter);
            }
            store.save(he);
            // The others are recruits but for what lists tell of them.
            server::Database::Transaction transaction(store.database);
            auto recruit = server::newPlayer(config, "recruit", "", now);
            store.save(recruit);
            // The recursive part counts from 1 to `accounts`, and each number becomes a copy of
            // the recruit's state with its own id, name, points and map. 7919 and 10000 have no
            // common factor, so 10,000 numbers in a row give every value from 0 to 9999 once: 1
            // gives 7919, 2 gives 5838. Among 1,000 accounts no two of these rows have equal
            // points; among 100,000 ten share each value.
            store.database.run(
                "WITH RECURSIVE number(n) AS (SELECT 1 UNION ALL SELECT n + 1 FROM number WHERE n < ?)"
                " INSERT INTO player(id, name, region, level, points, week, map, avatar, border, state)"
                " SELECT lower(hex(randomblob(12))), 'Player' || n, ?, 1, n * 7919 % 10000, n * 7919 % 10000,"
                " n % 12, 0, 32, state FROM number, player WHERE id = 'recruit'",
                accounts, he->info().Region.view());
            // This follows the insert because the friends are taken from the ranking, which has
            // the crowd in it only then.
            for (auto& other : store.ranking(0, "", 300))
                store.befriend(he->info().AccountID, FriendType::Acept, other, FriendType::Acept);
            transaction.commit();
        });
    }
    // Filling the store takes long, so a crowd is built at the first request for its size and kept
    // until the program ends. `try_emplace` constructs it in place, and only if the size is new.
    // Benchmarks of one size therefore share a store, and what one changes is there for the next.
    static Crowd& of(int64_t accounts) {
        static std::map<int64_t, Crowd> crowds;
        return crowds.try_emplace(accounts, accounts).first->second;
    }
};

// The crowd is fetched before the loop, which keeps its building out of the measured time. The
// answer's first characters are compared, so a refused call is reported and doesn't pass for a
// fast one.
static void call(benchmark::State& state, const api::Row& operation, const char* request) {
    auto& player = Crowd::of(state.range()).player;
    for (auto _ : state)
        if (!player.post(operation, request).starts_with("{\"ReturnCode\":200"))
            state.SkipWithError("it is refused");
}
// Real time is taken instead of this thread's processor time, so that waiting for the server
// counts.
static void amongFewAndMany(benchmark::internal::Benchmark* bench) {
    bench->Arg(1'000)->Arg(100'000)->Unit(benchmark::kMillisecond)->UseRealTime();
}
// `request` must be a string literal, as the compiler joins it with its neighbours: "{}" becomes
// {"Data":{}}.
#define CALL(name, operation, request)                                                                       \
    BENCHMARK_CAPTURE(call, name, api::operation, R"({"Data":)" request "}")->Apply(amongFewAndMany)
CALL(purchase, BuyBooster, R"({"BoosterID":1,"Amount":1})");
CALL(friends, GetFriend, "{}");
CALL(suggestions, SearchFriend, R"({"FriendName":""})");
CALL(searchThatFindsMany, SearchFriend, R"({"FriendName":"player"})");
CALL(searchThatFindsNothing, SearchFriend, R"({"FriendName":"nobody"})");
CALL(worldBoard, GetLeaderboardWorld, R"({"Score":0})");
CALL(boardOfTheLastMap, GetLeaderboardWorld, R"({"Score":12})");
CALL(regionBoard, GetLeaderboardCountry, R"({"Score":0,"Region":"GB"})");
CALL(bestRuns, GetLeaderboardDunecrestRank, R"({"Score":0})");

// The counter gives each iteration another device ID, so within one run of the loop no device
// calls twice.
static void callOfANewDevice(benchmark::State& state) {
    auto& crowd = Crowd::of(state.range());
    int number = 0;
    for (auto _ : state) Caller(crowd.server, "deviceID=new" + std::to_string(++number));
}
BENCHMARK(callOfANewDevice)->Apply(amongFewAndMany);

// The week's beginning is put back by seven days in each iteration, so that a full week lies
// between it and the time given to `keepWeek`.
static void callThatEndsTheWeek(benchmark::State& state) {
    auto& crowd = Crowd::of(state.range());
    for (auto _ : state)
        crowd.server->between([](server::Store& store, GameConfig& config) {
            store.setWeekBegun(DateTime::utcNow().addDays(-7));
            server::Database::Transaction transaction(store.database);
            server::keepWeek(store, config, DateTime::utcNow());
            transaction.commit();
        });
}
BENCHMARK(callThatEndsTheWeek)->Apply(amongFewAndMany)->Iterations(1);  // then nobody has any points
