/*
 * Checks effects by asking which particles exist at a given moment. Nothing is simulated step by
 * step: show() is given an age, a seed, a place and perhaps a motion, and fills in the particles
 * for just that moment. The same moment must therefore give the same picture, and tests can jump
 * to any age.
 */
#include "engine/draw/Effect.h"
#include "core/Outline.h"
#include <glm/geometric.hpp>
#include <gtest/gtest.h>

using namespace engine;

namespace {

struct Effects {
    core::Problems problems;
    EffectShelf shelf;
    explicit Effects(std::string_view text) {
        shelf.add(core::parseOutline(text, "e.txt", problems), "e.txt", problems);
    }
    // Looks up the effect without a check, so the name must be in the text. The lights are
    // dropped.
    std::vector<Particle> at(const char* name, Effect::Moment moment) const {
        std::vector<Particle> particles;
        std::vector<ParticleLight> lights;
        shelf.find(name)->show(moment, particles, lights);
        return particles;
    }
};

}

// Lives last between .2 and .4 seconds: at .1 all 20 particles are there, at .41 even the longest
// is over. Another seed moves them.
TEST(Effect, ABurstIsTheSameAtTheSameAgeAndEnds) {
    Effects e("- Hit\n  Burst look=streak count=20 life=.2,.4 speed=5,10 fall=8\n");
    auto early = e.at("Hit", {.age = .1f, .seed = 3}), again = e.at("Hit", {.age = .1f, .seed = 3});
    ASSERT_EQ(early.size(), 20u);
    EXPECT_EQ(early[7].at, again[7].at);
    EXPECT_NE(early[7].at, e.at("Hit", {.age = .1f, .seed = 4})[7].at);
    EXPECT_TRUE(e.at("Hit", {.age = .41f}).empty());
    auto* hit = e.shelf.find("Hit");
    EXPECT_TRUE(hit->alive(.39f));
    EXPECT_FALSE(hit->alive(.41f));
}

TEST(Effect, AnEndlessOneGoesOnUntilItIsStoppedAndThenFadesOut) {
    // Each particle lives 2 seconds. After .2 seconds only a few of the 50 have begun; at 100 all
    // are there. Stopped at 100, fewer are left at 101, and by 102.1 the last life has ended.
    Effects e("- Smoke\n  Burst count=50 endless life=2,2 speed=1\n");
    size_t first = e.at("Smoke", {.age = .2f}).size(), later = e.at("Smoke", {.age = 100}).size();
    EXPECT_LT(first, 20u);  // it begins with little
    EXPECT_EQ(later, 50u);
    EXPECT_LT(e.at("Smoke", {.age = 101, .stopped = 100}).size(), 40u);
    EXPECT_TRUE(e.at("Smoke", {.age = 102.1f, .stopped = 100}).empty());
    auto* smoke = e.shelf.find("Smoke");
    EXPECT_TRUE(smoke->alive(1e6f));
    EXPECT_FALSE(smoke->alive(102.1f, 100));
}

TEST(Effect, AMovingSourceLeavesATrail) {
    Effects e("- Smoke\n  Burst count=50 endless life=2,2 speed=0 spread=0\n");
    // A particle's age is a share of its life, so age * 2 is in seconds and * 10 is how far the
    // source has moved since. At age .5 the particle lies at 100 - 10 = 90, where it was born.
    for (auto& p : e.at("Smoke", {.at = {100, 0, 0}, .age = 50, .motion = {10, 0, 0}}))
        EXPECT_NEAR(p.at.x, 100 - p.age * 2 * 10, .01f);
}

TEST(Effect, MistakesAreNamedWithFileAndLine) {
    Effects e("- A\n  Burst look=jam\n  Bang\n");
    // The wrong value does not end the reading; the unknown Bang after it is named as well.
    ASSERT_EQ(e.problems.lines().size(), 2u);
    EXPECT_EQ(e.problems.lines()[0], "e.txt:2: Burst: look=jam is not understood");
    EXPECT_EQ(e.problems.lines()[1], "e.txt:3: an effect has no Bang");
}
