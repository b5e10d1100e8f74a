/*
 * Tests how routines, which are coroutines run by a component, and timed calls advance with the
 * frames of a World. Actor supplies small routines that note their progress in the shared trace
 * through say(), and the word NEVER marks steps that must not be reached. A test starts a routine,
 * runs frames with after() and compares the text that said() hands out and clears. So the order of
 * calls matters: text not yet fetched turns up in the next comparison.
 */
#include "engine/Log.h"
#include "engine/scene/World.h"
#include <gtest/gtest.h>

using namespace engine;

namespace {

std::string trace;
void say(const std::string& what) { trace += (trace.empty() ? "" : " ") + what; }
std::string said() { return std::exchange(trace, ""); }
const std::string Long = "a string that lies on the heap for sure";

class Actor : public Component {
    COMPONENT(Actor, Component);

public:
    std::function<void()> inFrame, inDeactivated;
    void onFrame() override {
        if (inFrame) inFrame();
    }
    void onDeactivated() override {
        if (inDeactivated) inDeactivated();
    }
    void hello() { say("hello"); }
    void tick() { say("t"); }

    // The text is taken by value because the coroutine keeps its own copy; a reference to the
    // caller's temporary would dangle once the wait has begun.
    Routine wait(float s, std::string then) {
        co_await seconds(s);
        say(then);
    }
    Routine frames(int count) {
        for (int i = 0; i < count; ++i) {
            say(std::to_string(i));
            co_await nextFrame();
        }
        say("end");
    }
    Routine when(bool* ready) {
        co_await until([ready] { return *ready; });
        say("ready");
    }
    Routine hide() {
        say("1");
        object()->setActive(false);
        say("2");
        co_await nextFrame();
        say("NEVER");
    }
    Routine fail(std::string why) {
        co_await nextFrame();
        throw Fault(why);
    }
    Routine failInside() {
        co_await fail(Long);
        say("NEVER");
    }
    // co_await is not allowed inside a catch block, so the handler just sets a flag and the wait
    // follows after it.
    Routine recover() {
        bool failed = false;
        try {
            co_await fail(Long);
        } catch (const Fault& f) {
            failed = f.what() == Long;
        }
        if (failed) co_await nextFrame();
        say(failed ? "recovered" : "NEVER");
    }
    // With nested true the outer call waits for an inner one, and the inner one destroys the
    // object under both. Neither may go on past its wait, so "on" is said once.
    Routine end(bool nested) {
        if (nested) co_await end(false);
        std::string local = Long;
        world().destroyNow(Ref(object()));
        say("on");
        co_await nextFrame();
        say("NEVER" + local);
    }
    // The unnamed parameter is still copied into the coroutine's state, which owns the object
    // until that state is destroyed.
    Routine hold(Ref<Object>) {
        for (;;) co_await seconds(5);
    }
};
REGISTER_COMPONENT(Actor);

class RoutineTest : public testing::Test {
protected:
    World w;
    LogCapture log;
    Ref<Actor> actor = w.create("actor")->add<Actor>();

    void SetUp() override {
        w.runFrame(0.01);
        trace.clear();
    }
    std::string after(int frames, double step = 0.01) {
        for (int i = 0; i < frames; ++i) w.runFrame(step);
        return said();
    }
};

TEST_F(RoutineTest, RunsToItsFirstWaitAtOnceAndThenAStepAFrame) {
    auto routine = actor->startRoutine(actor->frames(2));
    EXPECT_EQ(said(), "0");
    EXPECT_EQ(after(1), "1");
    EXPECT_TRUE(routine.isRunning());
    EXPECT_EQ(after(1), "end");
    EXPECT_FALSE(routine.isRunning());
}

TEST_F(RoutineTest, WhatIsDueComesEarliestFirstAndZeroSecondsEndInTheNextFrame) {
    // Started in the order late, hello, early, zero but due at 0.035, 0.03, 0.025 and 0 s, they
    // fall into one frame of 0.1 s and must run by due time.
    actor->startRoutine(actor->wait(0.035f, "late"));
    actor->callLater({actor, &Actor::hello}, 0.03f);
    actor->startRoutine(actor->wait(0.025f, "early"));
    actor->startRoutine(actor->wait(0, "zero"));
    EXPECT_EQ(said(), "");
    EXPECT_EQ(after(1, 0.1), "zero early hello late");
}

TEST_F(RoutineTest, AWaitThatBeginsInAFrameHookEndsInTheNextFrame) {
    actor->inFrame = [&] {
        actor->startRoutine(actor->frames(1));
        actor->callLater({actor, &Actor::hello}, 0);
        actor->inFrame = nullptr;
    };
    EXPECT_EQ(after(1), "0");
    EXPECT_EQ(after(1), "end hello");
}

TEST_F(RoutineTest, FrameWaitsAndRealSecondsGoOnWhileGameTimeStands) {
    w.setTimeScale(0);
    actor->startRoutine(actor->frames(1));
    actor->startRoutine(actor->wait(0.01f, "NEVER"));
    EXPECT_EQ(after(5), "0 end");
}

TEST_F(RoutineTest, AConditionAlreadyTrueDoesNotPause) {
    bool ready = true;
    actor->startRoutine(actor->when(&ready));
    EXPECT_EQ(said(), "ready");
    ready = false;
    actor->startRoutine(actor->when(&ready));
    EXPECT_EQ(after(2), "");
    ready = true;
    EXPECT_EQ(after(1), "ready");
}

TEST_F(RoutineTest, OneThatHidesItsObjectRunsOnToItsNextWait) {
    auto routine = actor->startRoutine(actor->hide());
    EXPECT_EQ(said(), "1 2");
    EXPECT_FALSE(routine.isRunning());
    // Hiding the object ended the routine for good; showing it again must not bring it back.
    actor->object()->setActive(true);
    EXPECT_EQ(after(3), "");
}

TEST_F(RoutineTest, AnInactiveObjectStartsNone) {
    actor->object()->setActive(false);
    EXPECT_FALSE(actor->startRoutine(actor->frames(1)));
    EXPECT_EQ(said(), "");
    EXPECT_TRUE(log.has("inactive"));
    actor->object()->setActive(true);
    actor->setEnabled(false);
    // A disabled component on an active object may still start routines.
    EXPECT_TRUE(actor->startRoutine(actor->frames(1)));
}

TEST_F(RoutineTest, AFailurePassesThroughTheAwaitingRoutineToItsListener) {
    actor->startRoutine(actor->failInside());
    after(1);
    EXPECT_TRUE(log.has("Actor: " + Long));
    // With a listener the exception goes there and not to the log, so the error count stays at 1.
    // recover() needs one more frame than failInside(), which puts its word second.
    actor->startRoutine(actor->failInside(), [](std::exception_ptr e) { say(e ? "failed" : "done"); });
    actor->startRoutine(actor->recover());
    EXPECT_EQ(after(3), "failed recovered");
    EXPECT_EQ(log.errors(), 1);
    actor->startRoutine(actor->frames(0), [](std::exception_ptr e) { say(e ? "failed" : "done"); });
    EXPECT_EQ(said(), "end done");
}

TEST_F(RoutineTest, EndsWithItsObjectEvenFromWithinANestedOne) {
    actor->startRoutine(actor->end(true));
    EXPECT_EQ(after(3), "on");
    EXPECT_FALSE(actor);
}

TEST_F(RoutineTest, AnEndedOneDropsWhatItHeldAtOnce) {
    auto held = make<SceneObject>("held");
    auto routine = actor->startRoutine(actor->hold(held));
    uint32_t before = held->header().owners;
    actor->stopRoutine(routine);
    EXPECT_LT(held->header().owners, before);
    EXPECT_EQ(held->header().owners, 1u);
}

TEST_F(RoutineTest, AdvancedByHandItForgetsWhatItWaitedFor) {
    auto routine = actor->startRoutine(actor->wait(5, "over"));
    EXPECT_FALSE(actor->advanceRoutine(routine));
    EXPECT_EQ(said(), "over");
    EXPECT_FALSE(actor->advanceRoutine(routine));
    routine = actor->startRoutine(actor->frames(3));
    // The step by hand says 1 and waits anew; the frame that follows must then say just 2, as the
    // earlier wait no longer counts.
    EXPECT_TRUE(actor->advanceRoutine(routine));
    EXPECT_EQ(said(), "0 1");
    EXPECT_EQ(after(1), "2");  // one step, not two
}

TEST_F(RoutineTest, RepeatedCallsRunOncePerElapsedPeriodUntilCancelled) {
    // First due at 0.01 s and then 0.02 s apart: 0.01, 0.03, 0.05, 0.07 and 0.09 fall within the
    // frame of 0.1 s, five calls.
    actor->callRepeatedly({actor, &Actor::tick}, 0.01f, 0.02f);
    EXPECT_EQ(after(1, 0.1), "t t t t t");
    actor->cancelCall({actor, &Actor::tick});
    EXPECT_EQ(after(3, 0.1), "");
}

TEST_F(RoutineTest, CallsEndBeforeTheDeactivatedHookAndThoseMadeInItRun) {
    actor->callLater({actor, &Actor::tick}, 0.01f);
    // The tick is dropped before this hook runs, so a call made here is not swept away with it and
    // runs although the object is inactive.
    actor->inDeactivated = [&] { actor->callLater({actor, &Actor::hello}, 0.01f); };
    actor->object()->setActive(false);
    EXPECT_EQ(after(3), "hello");
}

}
