/*
 * Creates objects on one thread and drops them on another, over and over, and checks that memory
 * does not grow.
 */
#include "core/Object.h"
#include <gtest/gtest.h>
#include <malloc.h>
#include <thread>
#include <vector>

using namespace core;

namespace {

struct Thing : Object {
    char bytes[100];
};

// As requests do, that workers take over: each round passes 1.2 MB on.
TEST(MemoryTest, WhatOneThreadMakesAndAnotherDropsIsUsedAgain) {
    if (!memory::Pooled) GTEST_SKIP();
    std::vector<Ref<Thing>> things{make<Thing>()};
    auto round = [&] {
        std::thread([&] {
            for (int i = 0; i < 10'000; ++i) things.push_back(make<Thing>());
        }).join();
        things.clear();
    };
    // The first round fills the pool and gives the vector its capacity, so the figures taken next
    // are those of a steady state.
    round();
    int64_t objects = memory::countObjects();
    size_t before = mallinfo2().uordblks;
    for (int i = 0; i < 100; ++i) round();
    // Without reuse, 100 rounds would add about 120 MB.
    EXPECT_LT(mallinfo2().uordblks, before + 1'000'000);
    EXPECT_EQ(memory::countObjects(), objects);
}

}
