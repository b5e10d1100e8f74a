/*
 * Checks how work gets onto the main thread: actions posted from any thread, routines that wait
 * for frames or callbacks, and events raised on a bus. What runs leaves letters in ran, and frame
 * runs one frame, returns those letters and empties the string, so each expectation covers a
 * single frame. The static calls of TimeManager need the manager that the fixture puts into its
 * world.
 */
#include "framework/dispatch/TimeManager.h"
#include "engine/Log.h"
#include "engine/scene/World.h"
#include "engine/thread/GameLock.h"
#include "framework/dispatch/EventManager.h"
#include "framework/dispatch/RequestResponeHandler.h"
#include "framework/dispatch/Waiters.h"
#include <gtest/gtest.h>
#include <thread>

using namespace game;

namespace {

class TimeManagerTest : public testing::Test {
protected:
    World w;
    LogCapture log;
    std::string ran;
    Ref<TimeManager> manager = w.create("dispatcher")->add<TimeManager>();

    Action<void()> note(const char* what) {
        return [this, what] { ran += what; };
    }
    std::string frame(double seconds = 0.01) {
        w.runFrame(seconds);
        return std::exchange(ran, "");
    }
};

TEST_F(TimeManagerTest, PostedActionsRunInOrderAndOnesPostedMeanwhileToo) {
    std::thread([&] {
        TimeManager::ExecuteOnMainThread(note("a"));
        TimeManager::ExecuteOnMainThread([&] {
            ran += "b";
            TimeManager::ExecuteOnMainThread(note("d"));
        });
        TimeManager::ExecuteOnMainThread(note("c"));
    }).join();
    EXPECT_EQ(ran, "");
    // d is posted while b runs, so it goes behind c but still has its turn in the same frame.
    EXPECT_EQ(frame(0.5), "abcd");
    EXPECT_FLOAT_EQ(RequestResponeHandler::CurrentTime, w.time());
}

TEST_F(TimeManagerTest, AFailureLeavesTheRestForTheNextFrame) {
    TimeManager::ExecuteOnMainThread([] { throw Fault("broken"); });
    TimeManager::ExecuteOnMainThread(note("a"));
    // The fault ends the queue's work for this frame and is logged. The failed action is dropped,
    // since throwing again would keep "a" from running in the next frame too.
    EXPECT_EQ(frame(), "");
    EXPECT_EQ(log.errors(), 1);
    EXPECT_EQ(frame(), "a");
}

TEST_F(TimeManagerTest, TheSecondQueueWaitsUntilAsked) {
    TimeManager::AddExecuteOnMainThread(note("later"));
    // A frame does not touch this queue; only the call below empties it.
    EXPECT_EQ(frame(), "");
    TimeManager::RunExecuteOnMainThread();
    EXPECT_EQ(ran, "later");
}

TEST_F(TimeManagerTest, AnActionMayWaitForAWorkerThatPosts) {
    GameLock::Hold hold;
    TimeManager::ExecuteOnMainThread([&] {
        // The action gives up the lock before it joins the worker. The queue must not be locked
        // either while an action runs, or the worker's post would block and join would never
        // return.
        GameLock::Release release;
        std::thread([&] { TimeManager::ExecuteOnMainThread(note("from the worker")); }).join();
    });
    EXPECT_EQ(frame(), "from the worker");
}

// The routine outlives the call that makes it, so the string behind the pointer must last until it
// ends or is stopped.
Routine say(std::string* ran) {
    *ran += "1";
    co_await nextFrame();
    *ran += "2";
}
TEST_F(TimeManagerTest, RoutinesStartInTheNextFrame) {
    TimeManager::StartCoroutine(say(&ran));
    EXPECT_EQ(ran, "");
    EXPECT_EQ(frame(), "1");
    EXPECT_EQ(frame(), "2");
    auto stopped = TimeManager::StartCoroutine(say(&ran));
    EXPECT_EQ(frame(), "1");
    TimeManager::StopCoroutine(stopped);
    // Stopped at its first wait, the routine never gets to add its "2".
    EXPECT_EQ(frame(), "");
}

Routine fetch(Action<void(Text)>* succeed, Action<void(std::exception_ptr)>* fail, std::string* ran) {
    // The waiter hands out its two callbacks, and the test keeps them to play the part of the web
    // request.
    WaitForWebCallback<Text> reply([&](auto success, auto failure) {
        *succeed = success;
        *fail = failure;
    });
    co_await reply;
    *ran += reply.Successfully() ? "got " + reply.Result().str() : reply.FailedExeption() ? "failed" : "?";
}
TEST_F(TimeManagerTest, ARoutineWaitsForEitherCallback) {
    Action<void(Text)> succeed;
    Action<void(std::exception_ptr)> fail;
    manager->startRoutine(fetch(&succeed, &fail, &ran));
    EXPECT_EQ(frame(), "");
    std::thread([&] { succeed("it"); }).join();
    EXPECT_EQ(frame(), "got it");
    manager->startRoutine(fetch(&succeed, &fail, &ran));
    // No frame has passed since startRoutine, so that call must itself have run the routine up to
    // its wait. Otherwise fail would still belong to the first routine.
    fail(std::make_exception_ptr(Fault("no connection")));
    EXPECT_EQ(frame(), "failed");
}

struct Listener : Object {
    int heard = 0;
    void hear(const MainThreadEvent& event) {
        ++heard;
        event.Action();
    }
};
TEST_F(TimeManagerTest, EventsReachEachListenerOfTheirTypeOnce) {
    EXPECT_FALSE(EventManager::Instance());
    w.create("events")->add<EventManager>();
    auto listener = make<Listener>();
    auto bus = EventManager::Instance();
    bus->AddListener<MainThreadEvent>({listener, &Listener::hear});
    // The same object and method are added twice but must be called once.
    bus->AddListener<MainThreadEvent>({listener, &Listener::hear});
    MainThreadEvent event;
    event.Action = note("x");
    bus->Raise(event);
    // A plain GameEvent is not of the listener's type and does not reach it.
    bus->Raise(GameEvent());
    EXPECT_EQ(ran, "x");
    // A newly made pair of the same object and method is enough to find the listener again.
    bus->RemoveListener<MainThreadEvent>({listener, &Listener::hear});
    bus->Raise(event);
    EXPECT_EQ(listener->heard, 1);
}

}
