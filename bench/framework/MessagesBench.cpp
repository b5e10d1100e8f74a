/*
 * Times one publication to one and to four listeners, on the game's own message and on a boost
 * signal, and then one call that passes through three queries. Both publishing benchmarks use the
 * same listener method, so the difference between them lies in the delivery.
 */
#include "framework/messaging/Messages.h"
#include <benchmark/benchmark.h>
#include <boost/signals2.hpp>

// Publishing beside boost::signals2, and a query through a chain of three messages, as screens ask the
// server.
using namespace game;

namespace {

struct Ear : Object {
    long heard = 0;
    void f(int x) { heard += x; }
};

void publish(benchmark::State& state) {
    auto message = make<TED_VoidMessage<int>>();
    auto ear = make<Ear>();
    for (int i = 0; i < state.range(0); ++i) message->AddListener({ear, &Ear::f});
    for (auto _ : state) {
        message->Publish(1);
        // Reading the sum keeps the compiler from dropping the listener's work.
        benchmark::DoNotOptimize(ear->heard);
    }
}
BENCHMARK(publish)->Arg(1)->Arg(4);

void publishBoost(benchmark::State& state) {
    boost::signals2::signal<void(int)> signal;
    auto ear = make<Ear>();
    // The slot holds a bare pointer, so ear must live as long as the signal is raised.
    for (int i = 0; i < state.range(0); ++i) signal.connect([e = ear.get()](int x) { e->f(x); });
    for (auto _ : state) {
        signal(1);
        benchmark::DoNotOptimize(ear->heard);
    }
}
BENCHMARK(publishBoost)->Arg(1)->Arg(4);

void chainOfThree(benchmark::State& state) {
    using Query = TED_ReturnMessage<int, int>;
    auto a = make<Query>(), b = make<Query>(), c = make<Query>();
    // Call(1) goes from a to b to c, and the 2 that c makes of it comes back the same way.
    a->Register({b, &Query::Call});
    b->Register({c, &Query::Call});
    c->Register([](int x) { return x + 1; });
    for (auto _ : state) benchmark::DoNotOptimize(a->Call(1));
}
BENCHMARK(chainOfThree);

}
