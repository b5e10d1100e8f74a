/*
 * Checks that work given to startFuture runs on another thread with the game lock held, and that
 * its callbacks come in a later frame of the main thread. The fixture holds the lock, so the work
 * gets its turn when the main thread lets go: in a GameLock::Release, or while framesUntil waits.
 * The screen's static log collects what the callbacks heard and is compared as a whole.
 */
#include "engine/thread/Future.h"
#include "engine/Log.h"
#include "engine/thread/Workers.h"
#include "tests/support/Frames.h"
#include <gtest/gtest.h>

using namespace engine;

namespace {

struct Answer : Object {
    int code = 200;
};

class Screen : public Component {
    COMPONENT(Screen, Component);

public:
    static inline std::string log;  // outlives the screen
    Text name = "a screen with a name that lies on the heap";
    void onAnswer(Ref<Answer> answer) { log += answer ? std::to_string(answer->code) : "none"; }
    void onDone() { log += "done"; }
    void onError(Text why) { log += why.str(); }
};
REGISTER_COMPONENT(Screen);

class FutureTest : public testing::Test {
protected:
    // Declared before the world, so the lock is taken before the world is built and given back
    // after it is gone.
    GameLock::Hold hold;
    World world;
    Ref<Screen> screen = world.create("Screen")->add<Screen>();
    Screen* s = screen.get();
};

}

TEST_F(FutureTest, CallsExactlyOneCallbackInALaterFrame) {
    struct Case {
        std::function<Ref<Answer>()> work;
        const char* expected;
    } cases[] = {
        {[] { return make<Answer>(); }, "200"},
        {[] { return Ref<Answer>(); }, "none"},
        {[]() -> Ref<Answer> { throw Fault("broken"); }, "broken"},
    };
    for (auto& c : cases) {
        s->log = "";
        auto main = std::this_thread::get_id();
        auto future = startFuture([&] {
            EXPECT_NE(std::this_thread::get_id(), main);
            EXPECT_TRUE(GameLock::isHeld());
            return c.work();
        });
        // Both callbacks write to the same log, so a wrong or second one would spoil the
        // comparison below.
        future->onSuccess({s, &Screen::onAnswer})->onError({s, &Screen::onError});
        {
            GameLock::Release turn;  // the work ends within this frame
            std::this_thread::sleep_for(std::chrono::milliseconds(20));
        }
        EXPECT_EQ(s->log, "") << "never inside the frame that started it";
        EXPECT_TRUE(framesUntil([&] { return future->isDone(); }));
        // A callback that came twice would show after these frames, as 200200 for instance.
        for (int i = 0; i < 5; ++i) world.runFrame(0.02);
        EXPECT_EQ(s->log, c.expected);
    }
}

TEST_F(FutureTest, LeavesClosedScreensAloneButDoesTheirWork) {
    std::string sent;
    Screen::log = "";
    // The init capture copies the bare pointer, not the Ref. The screen is destroyed before the
    // work gets the lock, and the work must still read its name intact.
    auto future = startFuture([&, s = s] { sent = s->name.str(); });  // as a screen uses its `this`
    future->onSuccess({s, &Screen::onDone});
    world.destroy(Ref<SceneObject>(s->object()));
    for (int i = 0; i < 3; ++i) world.runFrame(0.02);
    EXPECT_FALSE(screen);
    EXPECT_EQ(sent, "") << "the main thread still has the game lock";
    EXPECT_TRUE(framesUntil([&] { return future->isDone(); }));
    EXPECT_EQ(sent, "a screen with a name that lies on the heap");
    EXPECT_EQ(Screen::log, "") << "but it hears nothing any more";
}

TEST_F(FutureTest, FuturesMayWaitForFutures) {
    int begun = 0, ended = 0;
    constexpr int Count = 40;
    for (int i = 0; i < Count; ++i)
        startFuture([&] {
            // A plain int will do, since the work holds the game lock. The sleep has to let that
            // lock go, or the first work would wait for ever for the other 39.
            ++begun;
            while (begun < Count) Workers::sleep(0.001);  // until the last of them runs
        })->onSuccess([&] { ++ended; });
    EXPECT_TRUE(framesUntil([&] { return ended == Count; }));
}

TEST_F(FutureTest, AFailureThatNobodyHearsIsLogged) {
    LogCapture log;
    startFuture([] { throw Fault("nobody home"); });
    EXPECT_TRUE(framesUntil([&] { return log.has("nobody home"); }));
}

TEST(Workers, TheEndOfTheWorldDoesNotWaitForSleepers) {
    GameLock::Hold hold;
    auto begin = std::chrono::steady_clock::now();
    bool called = false;
    {
        World world;
        for (int i = 0; i < 3; ++i)
            startFuture([] { Workers::sleep(100); })->onSuccess([&] { called = true; });
        world.runFrame(0.02);
        // Destroyed before the world, which is declared above it, so the lock is held again when
        // the world ends.
        GameLock::Release turn;
        std::this_thread::sleep_for(std::chrono::milliseconds(20));
    }
    EXPECT_LT(std::chrono::steady_clock::now() - begin, std::chrono::seconds(50));
    EXPECT_FALSE(called);
    std::atomic<bool> again = false;
    Workers::run([&] { again = true; });
    Workers::finish();
    EXPECT_TRUE(again) << "workers serve the next world too";
}
