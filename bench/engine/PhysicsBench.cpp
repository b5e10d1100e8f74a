/*
 * Times rays, sphere casts, overlap queries and whole frames on a crowded battlefield. Each
 * benchmark builds a Battlefield of its own and asks about random places in it. The queries take
 * no world as an argument, so the field must stay alive while they run. Its seed is fixed, so the
 * boxes stand in the same places in each benchmark.
 */
#include "core/Random.h"
#include "engine/physics/Physics.h"
#include "engine/scene/World.h"
#include <benchmark/benchmark.h>

using namespace engine;

namespace {

// A battlefield: 2,000 boxes on hills of 20,000 triangles, and units that move.
struct Battlefield {
    // Declared before `units`, so the references are let go before the world is destroyed.
    World w;
    core::Random random{7};
    std::vector<Ref<SceneObject>> units;

    Battlefield() {
        std::vector<Vec3> hills;
        auto at = [](int x, int z) {
            return Vec3(x * 5, 3 * std::sin(float(x) * 0.15f) * std::cos(float(z) * 0.2f), z * 5);
        };
        for (int x = -50; x < 50; ++x)
            for (int z = -50; z < 50; ++z)
                for (Vec3 corner :
                     {at(x, z), at(x, z + 1), at(x + 1, z + 1), at(x, z), at(x + 1, z + 1), at(x + 1, z)})
                    hills.push_back(corner);
        auto ground = w.create("hills");
        ground->setStatic(true);
        ground->add<MeshCollider>()->setTriangles(hills);
        for (int i = 0; i < 2000; ++i) {
            auto o = w.create("box");
            o->setPosition(somewhere());
            o->setEulerAngles({0, random.range(0.f, 360.f), 0});
            o->add<BoxCollider>()->setSize({2, 3, 1});
            // The first 100 boxes double as the units that move; the other 1,900 stay where they
            // are.
            if (i < 100) units.push_back(o);
        }
    }
    // It draws from the same random numbers as the constructor, so the places asked for continue
    // the sequence that placed the boxes. The limit of 240 keeps them 10 m inside the ground's
    // edge.
    Vec3 somewhere() { return {random.range(-240.f, 240.f), 1, random.range(-240.f, 240.f)}; }
};

void ray(benchmark::State& state) {
    Battlefield field;
    for (auto _ : state) {
        // The ray starts at height 4 and is directed at a point at height 1, so it leads
        // downwards.
        Vec3 from = field.somewhere() + Vec3(0, 3, 0);
        benchmark::DoNotOptimize(physics::ray({from, field.somewhere() - from}));
    }
}
BENCHMARK(ray);

void sphereCast(benchmark::State& state) {
    Battlefield field;
    for (auto _ : state) {
        // From height 6 the direction goes down by 4.8 and sideways by up to 48 along x and z, so
        // the casts are slanted and not steep drops.
        Vec3 from = field.somewhere() + Vec3(0, 5, 0);
        benchmark::DoNotOptimize(
            physics::sphereCast({from, field.somewhere() * 0.2f - Vec3(0, 5, 0)}, 0.5f, 100));
    }
}
BENCHMARK(sphereCast);

void moveAndAsk(benchmark::State& state) {  // a unit is placed, then looks around
    Battlefield field;
    // Room for 20 results, made once outside the loop and filled again by each query.
    Ref<Collider> found[20];
    // The units take turns, beginning with number 1; after 99 comes 0.
    for (size_t i = 0; auto _ : state) {
        auto& unit = field.units[++i % field.units.size()];
        unit->setPosition(field.somewhere());
        benchmark::DoNotOptimize(physics::overlapSphere(unit->position(), 5, found));
    }
}
BENCHMARK(moveAndAsk);

void fixedStepWith100MovingUnitsAnd50Triggers(benchmark::State& state) {
    Battlefield field;
    for (int i = 0; i < 50; ++i) {
        auto o = field.w.create("zone");
        o->setPosition(field.somewhere());
        auto zone = o->add<SphereCollider>();
        zone->setRadius(10);
        zone->setTrigger(true);
    }
    for (auto _ : state) {
        // The units move before the frame runs, so it finds 100 changed places. The steps add up
        // over the iterations.
        for (auto& unit : field.units) unit->translate({0, 0, 0.1f});
        field.w.runFrame(0.02);
    }
}
BENCHMARK(fixedStepWith100MovingUnitsAnd50Triggers)->Unit(benchmark::kMicrosecond);

}
