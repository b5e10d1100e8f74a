#include "engine/scene/Running.h"
#include "engine/scene/World.h"
#include <gtest/gtest.h>
#include <malloc.h>

using namespace engine;

// A game without a picture never walks its cameras, while menus come and go.
TEST(RunningTest, WhoLeavesIsForgottenAlsoWhenNobodyWalks) {
    World world;
    Running<int> running(world);
    int first = 0, other = 0;
    running.add(first);
    size_t before = mallinfo2().uordblks;
    for (int i = 0; i < 20'000; ++i) {
        running.add(other);
        running.remove(other);
    }
    EXPECT_LT(mallinfo2().uordblks, before + 10'000);
    running.add(other);
    running.each([&](int& one) {
        ++one;
        running.remove(other);
    });
    running.each([](int& one) { ++one; });
    EXPECT_EQ(first, 2);
    EXPECT_EQ(other, 0);
}
