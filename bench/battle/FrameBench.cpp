#include "app/script/BattleStart.h"
#include "battle/session/BotManager.h"
#include "battle/session/BotNetwork.h"
#include "config/model/Bots.h"
#include "config/model/Missions.h"
#include "engine/Log.h"
#include "engine/navigation/NavAgent.h"
#include "engine/navigation/NavSurface.h"
#include "engine/physics/Collider.h"
#include "tools/drill/Range.h"
#include <benchmark/benchmark.h>

using namespace game;

namespace {

constexpr int Frames = 1200;  // twenty seconds, in which they arrive, take cover and fire

// One round that sends nobody and never ends, against a player who cannot fall.
void emptyField(FightLevelConfig& level) {
    auto round = make<FightRoundConfig>();
    round->BotStatConfig = List<Ref<BotSpawnConfig>>::empty();
    round->BotKilled = {{-1, 100}};
    level.FightRounds = {round};
    level.UndyingRound = -1;
}

List<Ref<NavAgent>> spawnRiflemen(int count) {
    auto entry = make<BotSpawnConfig>();
    entry->StatId = 1;
    entry->WeightCount = count;
    BotManager::Instance()->SpawnBot({entry}, BotManager::NoPlace, 0, SpawnType::None, nullptr, nullptr);
    return world().findAll<NavAgent>();
}

void keepOnlyBodiesAndAgents() {
    for (auto& component : world().findAll<Component>()) {
        if (!component || component.as<Collider>() || component.as<NavAgent>() || component.as<NavSurface>())
            continue;
        component->stopRoutines();
        component->cancelCalls();
        component->setEnabled(false);
    }
}

double secondsNow() {
    timespec now;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &now);
    return double(now.tv_sec) + double(now.tv_nsec) * 1e-9;
}

// A frame of the real battle with its HUD, undrawn. Afterwards the same units walk as much with all else
// switched off: "bare" is that frame, and "times" how much more the whole one costs.
void frameOfABattle(benchmark::State& state) {
    Log::setSilent(true);
    drill::Range range(1);
    auto& program = range.startGame("mission-1", {.recommended = false}, 1 / 60., "");
    for (app::BattleStart way("mission-1", emptyField); !way.step().empty();) program.frame();
    for (int i = 0; i < 300; ++i) program.frame();
    auto agents = spawnRiflemen(int(state.range(0)));
    std::vector<std::pair<Vec3, Vec3>> ways;  // from where each started to where it ended
    for (auto& agent : agents) ways.emplace_back(agent->object()->position(), Vec3(0));

    std::vector<int> walkers;
    double start = secondsNow();
    for (auto _ : state) {
        program.frame();
        walkers.push_back(int(std::ranges::count_if(agents.span(), [](auto& a) { return a->hasPath(); })));
    }
    const double whole = secondsNow() - start;

    keepOnlyBodiesAndAgents();
    for (int i = 0; i < agents.size(); ++i) ways[size_t(i)].second = agents[i]->object()->position();
    start = secondsNow();
    for (int walking : walkers) {
        for (int i = 0; i < agents.size(); ++i) {
            auto& agent = *agents[i];
            agent.setStopped(i >= walking);
            if (i >= walking || agent.hasPath()) continue;
            auto& [from, to] = ways[size_t(i)];
            agent.setDestination(from);
            std::swap(from, to);
        }
        world().runFrame(1 / 60.);
    }
    const double bare = secondsNow() - start;
    state.counters["bare_us"] = bare / Frames * 1e6;
    state.counters["times"] = whole / bare;
}
BENCHMARK(frameOfABattle)->Arg(10)->Arg(60)->Arg(250)->Iterations(Frames)->Unit(benchmark::kMicrosecond);

}
