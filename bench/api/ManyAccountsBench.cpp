// A player's calls among few accounts and among many. Everybody waits for each, so none may grow with them.
#include "tests/support/server/Caller.h"
#include <benchmark/benchmark.h>

using namespace game;

struct Crowd {
    TestServer server;
    Caller player{server};

    explicit Crowd(int64_t accounts) {
        server->between([&](server::Store& store, GameConfig& config) {
            server::Database::Transaction transaction(store.database);
            for (int64_t i = 0; i < accounts; ++i) {
                auto other = server::newPlayer(config, store.newId(), "", DateTime::utcNow());
                other->info().NickName = "Player " + std::to_string(i);
                other->info().Rank->RankPoint = int(i * 7919 % 10'000);
                store.save(other);
            }
            transaction.commit();
        });
    }
};

static void call(benchmark::State& state, const api::Row& operation, const char* request) {
    static std::map<int64_t, Crowd> crowds;
    auto& player = crowds.try_emplace(state.range(), state.range()).first->second.player;
    for (auto _ : state) benchmark::DoNotOptimize(player.post(operation, request));
}
static void amongFewAndMany(benchmark::internal::Benchmark* bench) {
    bench->Arg(1'000)->Arg(30'000)->Unit(benchmark::kMillisecond)->UseRealTime();
}
BENCHMARK_CAPTURE(call, board, api::GetLeaderboardWorld, R"({"Data":{"Score":0}})")->Apply(amongFewAndMany);
BENCHMARK_CAPTURE(call, suggestions, api::SearchFriend, R"({"Data":{"FriendName":""}})")
    ->Apply(amongFewAndMany);
BENCHMARK_CAPTURE(call, search, api::SearchFriend, R"({"Data":{"FriendName":"er 77"}})")
    ->Apply(amongFewAndMany);
