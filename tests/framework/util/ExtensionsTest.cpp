/*
 * Tests helpers that pick by weight or threshold, find the tier of a level, change lists and maps,
 * and turn a house of the scene into its stored form. Each test builds its own small input. Many
 * expectations fix the edges: weights that do not add up to 1, values below the lowest threshold,
 * empty lists and values that are not there.
 */
#include "framework/util/Extensions.h"
#include "battle/map/MapHousePosition.h"
#include "config/model/Maps.h"
#include "core/Random.h"
#include "engine/scene/World.h"
#include <gtest/gtest.h>

using namespace game;

namespace {

TEST(ExtensionsTest, TheWeightedPickFollowsTheWeights) {
    // A fixed seed makes the counts the same on each run.
    core::random().seed(7);
    int counts[3] = {};
    for (int i = 0; i < 20000; ++i) ++counts[RandomExtensions::Random(List<float>{0.25f, 0.25f, 0.5f})];
    // A quarter of 20000 draws; the tolerance is about four standard deviations.
    EXPECT_NEAR(counts[0], 5000, 250);
    EXPECT_NEAR(counts[2], 10000, 300);
    int first = 0;  // what weights lack to 1 falls to the first
    for (int i = 0; i < 20000; ++i) first += RandomExtensions::Random(List<float>{0.125f, 0.125f}) == 0;
    // The first has its own 0.125 and the missing 0.75, which makes 0.875 of 20000.
    EXPECT_NEAR(first, 17500, 250);
    // The 0 is no valid index here, so a caller has to check for an empty list.
    EXPECT_EQ(RandomExtensions::Random(List<float>::empty()), 0);
}

TEST(ExtensionsTest, TheThresholdThatAValueReaches) {
    // The answer is the index of the last threshold that is not above the value: 0.6 gives 1,
    // exactly 0.8 gives 2, and -1 lies below them all.
    List<float> thresholds{0, 0.5f, 0.8f};
    for (auto [value, index] : {std::pair{0.6f, 1}, {-1.f, -1}, {0.8f, 2}, {9.f, 2}})
        EXPECT_EQ(RandomExtensions::Random(thresholds, value), index) << value;
}

TEST(ExtensionsTest, TheTierOfALevel) {
    auto byValue = [](int a, int b) { return a - b; };
    // The highest tier not above the level, so 7 gives 5; level 0 lies below them all and gets the
    // lowest, 1.
    for (auto [level, tier] : {std::pair{7, 5}, {0, 1}, {10, 10}, {99, 10}}) {
        List<int> tiers{10, 1, 5};
        EXPECT_EQ(FindTierOf(tiers, level, byValue), tier) << level;
        EXPECT_EQ(tiers[0], 1);  // the caller's list is sorted now
    }
    EXPECT_THROW(FindTierOf(List<int>::empty(), 1, byValue), Fault);
}

TEST(ExtensionsTest, ListsAndMaps) {
    auto sum = Merge({{1, 2}, {3, 1}}, {{1, 5}, {4, 4}});
    EXPECT_EQ(sum.size(), 3);
    // Key 1 is in both maps and its values are added, 2 + 5; key 4 is new and comes last.
    EXPECT_EQ(sum[1], 7);
    EXPECT_EQ(sum.entry(2).key, 4);

    List<int> list{1, 2, 3, 2};
    auto isTwo = [](int i) { return i == 2; };
    // Replaces the first match and leaves the 2 at the end; without a match, as below, the value
    // is appended.
    ReplaceOrAdd(list, isTwo, 9);
    EXPECT_EQ(list[1], 9);
    EXPECT_EQ(list[3], 2);
    ReplaceOrAdd(list, [](int) { return false; }, 5);
    EXPECT_EQ(list.last(), 5);

    Map<Text, int> ages{{"a", 1}, {"b", 2}, {"c", 2}};
    // Both b and c have 2; the earlier entry is found.
    EXPECT_EQ(FindKeyByValue(ages, 2), "b");
    EXPECT_THROW(FindKeyByValue(ages, 7), Fault);
    auto shuffled = Shuffled(ages);
    EXPECT_EQ(shuffled.size(), 3);
    EXPECT_EQ(shuffled["b"], 2);
    Shuffle(List<int>());
}

TEST(ExtensionsTest, AHouseIsSurveyedWithListsOnlyWhereItHasPoints) {
    World w;
    auto house = w.create("house")->add<MapHousePosition>();
    auto spawn = w.create("spawn"), hide = w.create("hide");
    spawn->setPosition({1, 2, 3});
    spawn->setLocalEulerAngles({0, 90, 0});
    // A child of the hiding point, from which that point gets its look position.
    w.create("look", hide.get())->setPosition({4, 0, 0});
    house->SpawnPoints = {spawn};
    auto bare = ToMapHouse(*house, 3);
    EXPECT_EQ(bare->HouseIndex, 3);
    EXPECT_EQ(ToVector3(bare->SpawnPoints[0]), Vec3(1, 2, 3));
    EXPECT_NEAR(bare->LookPositions[0]->y, 90, 1e-3);
    // Where the house has no points the reference is null, not an empty list, so readers have to
    // test it.
    EXPECT_FALSE(bare->BotDestinations);
    EXPECT_FALSE(bare->HouseHidePositions);
    EXPECT_FALSE(bare->AttackPoint);
    house->HidePoints = {hide};
    EXPECT_EQ(ToMapHouse(*house, 0)->HouseHidePositions[0]->LookPositions[0]->x, 4);
}

}
