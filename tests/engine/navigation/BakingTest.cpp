/*
 * Bakes a navigation mesh from plain triangles with a folder as cache, and checks that the mesh is
 * the same whether it was computed or loaded. Points are probed with nearest, and the modification
 * time of the cached file tells whether baking wrote it again. Changed ground must lead to a new
 * mesh although the cache holds an older one.
 */
#include "engine/files/Files.h"
#include "engine/navigation/NavMesh.h"
#include <gtest/gtest.h>

using namespace engine;

namespace {

// A beach of 40 x 40 m that runs into the sea at z = 0, and a raft above it that nobody can reach.
class BakingTest : public testing::Test {
protected:
    // Three corners make a triangle. The beach has the height -z / 10, so the lower limit of -0.5
    // in the settings cuts it off at z = 5.
    std::vector<Vec3> ground{{-20, 2, -20}, {-20, -2, 20}, {20, -2, 20}, {-20, 2, -20},
                             {20, -2, 20},  {20, 2, -20},  {4, 6, -12},  {4, 6, -6},
                             {10, 6, -6},   {4, 6, -12},   {10, 6, -6},  {10, 6, -12}};
    NavSettings settings{.low = {-100, -.5f, -100}};
    std::filesystem::path cache = std::filesystem::temp_directory_path() / "baking";

    ~BakingTest() override { std::filesystem::remove_all(cache); }
    static bool has(NavMesh& mesh, Vec3 point) {
        Vec3 found;
        return mesh.nearest(point, .3f, found);
    }
    // Takes the first entry of the folder, so it needs a cache with exactly one file.
    std::filesystem::path kept() { return std::filesystem::directory_iterator(cache)->path(); }
};

TEST_F(BakingTest, AMeshIsTheSameWhetherBakedOrKeptOrItsFileBroken) {
    // The order matters: the first round leaves the file that the second loads and the third cuts
    // short.
    for (std::string_view from : {"baked", "kept", "broken"}) {
        SCOPED_TRACE(from);
        if (from == "broken") std::filesystem::resize_file(kept(), 200);
        // Comes after the resizing, which would set the time anew. If the mark is still there
        // after bake, the file was used and not written.
        if (from != "baked") std::filesystem::last_write_time(kept(), {});
        NavMesh mesh;
        mesh.bake(ground, settings, cache);
        EXPECT_EQ(std::filesystem::last_write_time(kept()) == std::filesystem::file_time_type(),
                  from == "kept");
        EXPECT_TRUE(has(mesh, {0, -.2f, 2}));
        EXPECT_FALSE(has(mesh, {0, -1, 10}));  // under water
        EXPECT_TRUE(has(mesh, {2, 1, -10}));
        mesh.addBlock({.middle = {2, 1, -10}});
        EXPECT_FALSE(has(mesh, {2, 1, -10}));
        EXPECT_TRUE(has(mesh, {6, 1, -10}));
        EXPECT_FALSE(has(mesh, {7, 6, -9}));  // the raft has not come back with the hole
    }
}

TEST_F(BakingTest, OtherGroundIsNotTakenFromTheCache) {
    NavMesh mesh;
    mesh.bake(ground, settings, cache);
    for (auto& corner : ground) corner.y += 3;
    mesh.bake(ground, settings, cache);
    // The raised beach is 2 high here. In the first mesh this spot lay at -1, below the limit, so
    // a mesh from the cache would lack it.
    EXPECT_TRUE(has(mesh, {0, 2, 10}));
}

}
