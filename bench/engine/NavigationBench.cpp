/*
 * Times three uses of navigation on the same hills: baking the mesh, adding and removing an
 * obstacle, and frames in which 40 agents walk. `hills` supplies the triangles, which the first
 * two give to a NavMesh directly and the third to a collider in a world with a NavSurface.
 */
#include "core/Random.h"
#include "engine/navigation/NavAgent.h"
#include "engine/navigation/NavMesh.h"
#include "engine/navigation/NavSurface.h"
#include "engine/physics/Collider.h"
#include "engine/scene/World.h"
#include <benchmark/benchmark.h>

using namespace engine;

namespace {

// 500 x 500 m of hills.
std::vector<Vec3> hills() {
    // 100 x 100 squares of two triangles are 20,000 triangles, or 60,000 corners. Neighbours
    // compute a shared corner by the same formula from the same numbers, so no gaps open between
    // them.
    std::vector<Vec3> corners;
    auto at = [](int x, int z) {
        return Vec3(x * 5, 3 * std::sin(float(x) * 0.15f) * std::cos(float(z) * 0.2f), z * 5);
    };
    for (int x = -50; x < 50; ++x)
        for (int z = -50; z < 50; ++z)
            for (Vec3 corner :
                 {at(x, z), at(x, z + 1), at(x + 1, z + 1), at(x, z), at(x + 1, z + 1), at(x + 1, z)})
                corners.push_back(corner);
    return corners;
}

void bake500Metres(benchmark::State& state) {
    auto corners = hills();
    NavMesh mesh;
    for (auto _ : state) mesh.bake(corners, {});
}
BENCHMARK(bake500Metres)->Unit(benchmark::kMillisecond)->UseRealTime();

void switchObstacle(benchmark::State& state) {
    NavMesh mesh;
    mesh.bake(hills(), {});
    for (auto _ : state) {
        // The mesh is queried after each change, so that work it may put off until then is
        // counted. The block is removed again, so one iteration covers two changes and leaves no
        // block behind.
        int block = mesh.addBlock({{20, 0, 20}, {3, 3, 1}, 30});
        mesh.query();
        mesh.removeBlock(block);
        mesh.query();
    }
}
BENCHMARK(switchObstacle)->Unit(benchmark::kMillisecond);

void frameOf40WalkingAgents(benchmark::State& state) {
    World w;
    core::Random random{3};
    auto ground = w.create("hills");
    ground->setStatic(true);
    ground->add<MeshCollider>()->setTriangles(hills());
    w.create("surface")->add<NavSurface>();
    // Places stay 10 m inside the edge of the ground, which reaches from -250 to 250.
    auto somewhere = [&] { return Vec3(random.range(-240.f, 240.f), 0, random.range(-240.f, 240.f)); };
    std::vector<Ref<NavAgent>> agents;
    for (int i = 0; i < 40; ++i) {
        auto o = w.create("unit");
        o->setPosition(somewhere());
        agents.push_back(o->add<NavAgent>());
    }
    for (auto _ : state) {
        // Whoever has no path gets a new goal, so the agents keep walking, and the finding of ways
        // is part of the time.
        for (auto& agent : agents)
            if (!agent->hasPath()) agent->setDestination(somewhere());
        w.runFrame(0.016);
    }
}
BENCHMARK(frameOf40WalkingAgents)->Unit(benchmark::kMicrosecond);

}
