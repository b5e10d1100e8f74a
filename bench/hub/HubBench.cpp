// 200 players at the hub of a server in a process of its own, over the loopback address. As in the game, each
// has one connection on which he listens and one for requests.
#include "tests/support/server/ServerProcess.h"
#include "tests/support/server/Talker.h"
#include <benchmark/benchmark.h>
#include <condition_variable>

using Clock = std::chrono::steady_clock;
static double since(Clock::time_point start) {
    return std::chrono::duration<double>(Clock::now() - start).count();
}

struct Crowd {
    static constexpr int Size = 200;
    ServerProcess server;
    std::deque<Talker> players;
    std::vector<std::jthread> listeners;
    std::mutex lock;
    std::condition_variable allHaveIt;
    int missing = 0;  // who have not got the last message yet

    Crowd() {
        for (int i = 0; i < Size; ++i) {
            auto& player = players.emplace_back(server.port(), "phone" + std::to_string(i));
            for (auto* connection : {&player.api.http, &player.line}) {
                connection->set_keep_alive(true);
                connection->set_tcp_nodelay(true);
            }
            player.call("GetTime", Talker::Json::array());
        }
        for (auto& player : players) listeners.emplace_back([&] { listen(player); });
        tellAll(players[0]);
    }
    ~Crowd() { server.kill(); }

    void listen(Talker& player) try {
        for (;;)
            for (auto& call : player.news("poll")) {
                std::lock_guard turn(lock);
                if (call["M"] == "ReceiveChatMessage" && --missing == 0) allHaveIt.notify_one();
            }
    } catch (const std::runtime_error&) {  // the server is gone
    }
    void tellAll(Talker& sender) {
        std::unique_lock turn(lock);
        missing = Size - 1;
        turn.unlock();
        if (!sender.call("SendChatMessage", {"", 1, "", "Boats at the ford"}))
            throw std::runtime_error("refused");
        turn.lock();
        allHaveIt.wait(turn, [this] { return missing == 0; });
    }
};

static Crowd& crowd() {
    static Crowd crowd;
    return crowd;
}

// From sending to the last arrival. They take turns, since the hub slows down who writes too much.
static void toAllOthers(benchmark::State& state) {
    auto& players = crowd().players;
    size_t turn = 0;
    double before = crowd().server.processorSeconds();
    for (auto _ : state) crowd().tellAll(players[++turn % players.size()]);
    state.counters["serverMs"] = 1000 * (crowd().server.processorSeconds() - before) / double(turn);
}
BENCHMARK(toAllOthers)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(400);

static void oneBareExchange(benchmark::State& state) {
    auto& http = crowd().players[0].api.http;
    for (auto _ : state) benchmark::DoNotOptimize(http.Get("/signalr/ping"));
}
BENCHMARK(oneBareExchange)->Unit(benchmark::kMillisecond)->UseRealTime();

// Long enough for everybody's waiting request to end empty and be made again.
static void allIdle(benchmark::State& state) {
    double before = crowd().server.processorSeconds();
    auto start = Clock::now();
    for (auto _ : state) std::this_thread::sleep_for(std::chrono::seconds(20));
    state.counters["percentOfACore"] = 100 * (crowd().server.processorSeconds() - before) / since(start);
}
BENCHMARK(allIdle)->Unit(benchmark::kSecond)->UseRealTime()->Iterations(1);
