/*
 * Runs tweens on an object and checks their values frame by frame, their order, their ends and
 * their cancelling. A tween is started by a static function, steps when the world runs a frame,
 * and tells its end through whenDone. It belongs to the object it is given, which can cancel all
 * of its tweens and takes them along when destroyed. The closing test covers the easing functions
 * by themselves.
 */
#include "engine/motion/Tween.h"
#include "engine/Log.h"
#include "engine/motion/Look.h"
#include "engine/scene/World.h"
#include <gtest/gtest.h>

using namespace engine;

namespace {

class Veil : public Component, public HasOpacity {
    COMPONENT(Veil, Component);

public:
    float shown = 1;
    float opacity() const override { return shown; }
    void setOpacity(float opacity) override { shown = opacity; }
};
REGISTER_COMPONENT(Veil);

class TweenTest : public testing::Test {
protected:
    World w;
    LogCapture log;
    Ref<SceneObject> o = w.create("o");

    void frames(int count, double step = 0.1) {
        for (int i = 0; i < count; ++i) w.runFrame(step);
    }
};

TEST_F(TweenTest, MovesAlreadyInTheFrameThatStartsItAndEndsExactly) {
    std::string heard;
    Tween::localPosition(*o, {1, 0, 0}, 0.4f).whenDone([&] { heard += "done"; });
    frames(1);
    EXPECT_NEAR(o->localPosition().x, 0.25f, 1e-5);
    frames(3);
    EXPECT_EQ(o->localPosition(), Vec3(1, 0, 0));
    EXPECT_EQ(heard, "done");
    // Each round covers half of the remaining way to 8, as 0.1 s is half of the duration: y goes
    // 4, 6, 7. A tween that waited a frame before moving would stay at 0.
    for (int i = 0; i < 3; ++i) {  // restarted each frame it still gets on
        Tween::cancelAll(*o);
        Tween::localPosition(*o, {Axis::Y, 8}, 0.2f);
        frames(1);
    }
    EXPECT_NEAR(o->localPosition().y, 7, 1e-4);
    EXPECT_EQ(o->localPosition().x, 1);
}

TEST_F(TweenTest, TheNewestOfOverlappingOnesHasTheLastWord) {
    Tween::localPosition(*o, {Axis::X, 10}, 1);
    frames(1);
    // Started later, it steps after the first and overwrites x. Once it has ended, the first one
    // sets x again and leaves y and z alone, since it was given one axis.
    Tween::localPosition(*o, {5, 5, 5}, 0.1f);
    frames(1);
    EXPECT_EQ(o->localPosition(), Vec3(5, 5, 5));
    frames(8);
    EXPECT_EQ(o->localPosition(), Vec3(10, 5, 5));
}

TEST_F(TweenTest, ANumberTellsItsLastValueBeforeItsEnd) {
    std::vector<float> heard;
    Tween::number(*o, 2, 4, 0.2f, [&](float v) { heard.push_back(v); }).whenDone([&] {
        heard.push_back(-1);
    });
    frames(3);
    EXPECT_EQ(heard, (std::vector<float>{3, 4, -1}));
}

TEST_F(TweenTest, AnglesTakeTheShorterWay) {
    o->setLocalEulerAngles({0, 350, 0});
    Tween::localRotation(*o, {Axis::Y, 30}, 0.2f);
    // From 350 to 30 is 40 degrees through 0, so half the time leads to 10.
    frames(1);
    EXPECT_NEAR(o->localEulerAngles().y, 10, 1e-3);
    o->setLocalEulerAngles({270, 0, 0});  // straight up, as an open hatch
    Tween::cancelAll(*o);
    Tween::localRotation(*o, {0, 0, 0}, 0.2f);
    frames(1);
    EXPECT_NEAR(o->localEulerAngles().x, 315, 0.02);
}

TEST_F(TweenTest, OutlivesDeactivationAndEndsSilentlyWithItsObject) {
    int steps = 0, ends = 0;
    auto tween = Tween::number(*o, 0, 1, 1, [&](float) { ++steps; }).whenDone([&] { ++ends; });
    o->setActive(false);
    frames(2);
    // An inactive object does not hold its tweens up. Destroying it does end them, without
    // whenDone.
    EXPECT_EQ(steps, 2);
    EXPECT_TRUE(tween);
    w.destroyNow(o);
    EXPECT_FALSE(tween);
    frames(20);
    EXPECT_EQ(steps, 2);
    EXPECT_EQ(ends, 0);
}

TEST_F(TweenTest, CancelledByHandleOrObjectItNeitherStepsNorTellsItsEnd) {
    int calls = 0;
    auto count = [&](float) { ++calls; };
    auto other = w.create("other");
    auto first = Tween::number(*o, 0, 1, 0.1f, count).whenDone([&] { ++calls; });
    Tween::number(*o, 0, 1, 0.1f, count);
    first.cancel();
    frames(1);
    EXPECT_EQ(calls, 1);
    Tween::number(*o, 0, 1, 0.1f, count);
    Tween::number(*other, 0, 1, 0.1f, count);
    Tween::cancelAll(*o);
    frames(1);
    EXPECT_EQ(calls, 2);
    // The step refers to the handle being initialised, which works because the step first runs in
    // a later frame. It cancels in the very step that reaches the end, and even then whenDone must
    // stay silent.
    Tween last = Tween::number(*o, 0, 1, 0.1f, [&](float) { last.cancel(); }).whenDone([&] { calls = 99; });
    frames(1);
    EXPECT_EQ(calls, 2);
}

TEST_F(TweenTest, OneThatStartsItselfAnewLetsTheFrameGoOn) {
    int ends = 0;
    std::function<void()> again = [&] {
        ++ends;
        // Adding to the list while one of its tweens is running may move the list's storage, so
        // the running tween must not depend on its place there.
        for (int i = 0; i < 8; ++i) Tween::wait(*o, 5);  // the list grows below the running one
        Tween::wait(*o, 0).whenDone([&] { again(); });
    };
    again();
    frames(3);
    // The call above counts 1. Each of the three frames then counts 2: the wait left over from
    // before, and the one it starts. The next one has to wait for the following frame.
    EXPECT_EQ(ends, 7);  // a new one runs in its own frame, but no further ones
    Tween::cancelAll(*o);
    int turns = 0;
    Tween::number(*o, 0, 1, 0.1f, [&](float v) { turns += v == 1; }).forever().whenDone([&] { turns = 99; });
    frames(5);
    // A turn lasts one frame of 0.1 s, so each frame reaches 1 once, and whenDone is not called
    // between turns.
    EXPECT_EQ(turns, 5);
}

TEST_F(TweenTest, AFailingStepEndsOnlyItsOwnTween) {
    Tween::number(*o, 0, 1, 1, [](float) { throw Fault("broken step"); });
    Tween::localScale(*o, {3, 3, 3}, 0.1f);
    frames(2);
    EXPECT_EQ(o->localScale(), Vec3(3));
    // Two frames but one error: the failing tween is dropped after its first step, and the scaling
    // beside it still arrives.
    EXPECT_EQ(log.errors(), 1);
}

TEST_F(TweenTest, OpacityIsThatOfTheFirstComponentThatHasOne) {
    auto veil = o->add<Veil>();
    Tween::opacity(*o, 0, 0.2f);
    frames(1);
    EXPECT_NEAR(veil->shown, 0.5f, 1e-5);
    Tween::opacity(*w.create("bare"), 0, 0.2f);
    frames(1);
    EXPECT_TRUE(log.has("bare has no opacity"));
}

TEST(Ease, StartsAtZeroEndsAtOneAndMeetsItsMirrorInTheMiddle) {
    // Goes through the names of the enum, so an ease added there is checked here without a change.
    for (auto& [name, value] : namesOf(Ease{})->members()) {
        Ease ease = Ease(value);
        EXPECT_EQ(eased(ease, 0), 0) << name;
        EXPECT_EQ(eased(ease, 1), 1) << name;
        EXPECT_NEAR(eased(ease, 0.001f), 0, 0.01f) << name;
        EXPECT_NEAR(eased(ease, 0.999f), 1, 0.01f) << name;
        if (name.starts_with("InOut")) EXPECT_NEAR(eased(ease, 0.5f), 0.5f, 0.001f) << name;
        // The InOut names begin with In as well and are held to this too.
        if (name.starts_with("In") && name != "InBack") EXPECT_LT(eased(ease, 0.25f), 0.25f) << name;
    }
    // The Back eases leave the range from 0 to 1 on their way, so a value driven by them
    // overshoots its start or its target.
    EXPECT_LT(eased(Ease::InBack, 0.3f), 0);
    EXPECT_GT(eased(Ease::OutBack, 0.7f), 1);
}

}
