/*
 * Checks how curves and gradients are evaluated between, before and after their keys, how keys and
 * slopes are edited, and how both are read from text. Reading goes through the parser in the
 * type's description, the one route from text to value here.
 */
#include "engine/motion/Curve.h"
#include "core/Erased.h"
#include "engine/math/Vector.h"
#include <gtest/gtest.h>

using namespace engine;

namespace {

template <class T> bool read(T& value, const char* text) { return typeOf<T>.plain->parse(&value, text); }

TEST(Curve, HoldsItsEndValuesUnlessItRepeats) {
    Curve c{{1, 10}, {3, 20}};
    EXPECT_EQ(Curve().at(5), 0);
    EXPECT_EQ(c.at(0), 10);
    EXPECT_EQ(c.at(2), 15);
    // A quarter of the way gives 3/16 - 2/64 = 0.156 of the rise, about 11.6; a straight line
    // would give 12.5.
    EXPECT_LT(c.at(1.5f), 12);  // flat slopes: it eases in
    EXPECT_EQ(c.at(99), 20);
    c.repeats = true;
    // The keys span 2, so 4 is taken back to 2 and the 0 below is taken forward to 2.
    EXPECT_EQ(c.at(4), 15);
    EXPECT_EQ(c.at(0), 15);
}

TEST(Curve, SmoothKeysMakeAStraightLineOfTwoAndMeanSlopesBetween) {
    Curve c{{0, 0}, {2, 4}};
    c.smoothAll();
    EXPECT_FLOAT_EQ(c.at(0.5f), 1);
    EXPECT_FLOAT_EQ(c.at(1.7f), 3.4f);
    int i = c.add({1, 4});
    EXPECT_EQ(i, 1);
    c.smooth(i);
    EXPECT_EQ(c.keys[i].in, 2);  // between slopes 4 and 0
    // A weight of 1 takes the slope towards the next key alone, which is 0.
    c.smooth(i, 1);
    EXPECT_EQ(c.keys[i].out, 0);
    // Time 9 lies behind the key at 2, so the key changes its place in the order and its index
    // with it.
    EXPECT_EQ(c.move(i, {9, 1}), 2);
    EXPECT_EQ(c.length(), 9);
    Curve single{{1, 7}};
    single.smoothAll();
    EXPECT_EQ(single.at(3), 7);
}

TEST(Curve, CopiesOfTemplatesHaveKeysOfTheirOwn) {
    Curve original{{0, 1}}, copy, shared = original;
    copyValue(typeOf<Curve>, &copy, &original);
    // A plain copy shares the keys with its original, so this shows in both; copyValue has made
    // separate ones.
    shared.keys[0].value = 5;
    EXPECT_EQ(original.at(0), 5);
    EXPECT_EQ(copy.at(0), 1);
}

TEST(Curve, ContentWritesKeysWithOrWithoutSlopes) {
    Curve c;
    ASSERT_TRUE(read(c, "0,0 2,4,7,8 repeat"));
    // Without slopes in the text the key gets that of the straight line to the next one, 4 / 2.
    EXPECT_EQ(c.keys[0].out, 2);
    EXPECT_EQ(c.keys[1].in, 7);
    EXPECT_TRUE(c.repeats);
    for (auto* bad : {"0", "0,1,2", "1,0 0,0", "x,1", "0,0 again"}) EXPECT_FALSE(read(c, bad)) << bad;
    // A text that fails leaves the curve as it was.
    EXPECT_EQ(c.count(), 2);
    EXPECT_TRUE(read(c, ""));
    EXPECT_TRUE(c);
    EXPECT_EQ(c.at(1), 0);
}

TEST(Gradient, BlendsBetweenItsKeys) {
    Gradient g;
    EXPECT_EQ(g.at(0), Color());
    ASSERT_TRUE(read(g, "0.5,#000 1,#ff0000"));
    EXPECT_EQ(g.at(0.2f), (Color{0, 0, 0}));
    EXPECT_EQ(g.at(0.75f), (Color{0.5f, 0, 0}));
    EXPECT_EQ(g.at(2), (Color{1, 0, 0}));
    EXPECT_FALSE(read(g, "0,nocolour"));
}

}
