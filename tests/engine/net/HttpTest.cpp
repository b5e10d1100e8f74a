/*
 * Drives the HTTP client against two kinds of local server: WebServer routes ordinary requests,
 * while RawServer hands a connection to a lambda that may answer badly, late or not at all.
 * Blocking sends return a finished answer, started transfers are watched from the test's thread
 * while frames run, and background sends end in a callback. The server lambdas run beside the
 * test, so what they change is atomic or guarded by a mutex.
 */
#include "engine/net/Http.h"
#include "core/Gzip.h"
#include "engine/Log.h"
#include "engine/thread/GameLock.h"
#include "engine/thread/Workers.h"
#include "tests/support/Frames.h"
#include "tests/support/RawServer.h"
#include "tests/support/WebServer.h"
#include <gtest/gtest.h>

using namespace engine;
using Clock = std::chrono::steady_clock;

namespace {

// The head is 38 bytes and the body 4, so the first 20 bytes end inside the Content-Length line,
// and leaving off the last byte delivers "goo" where four bytes were announced.
constexpr std::string_view Good = "HTTP/1.1 200 OK\r\nContent-Length: 4\r\n\r\ngood";

// Swallows what arrives without answering and returns once a read comes back empty, so a request
// to it stays open until the client lets go.
void untilGone(RawServer::Connection& c) {
    while (!c.read().empty()) {
    }
}

}

TEST(Http, CarriesHeadersAndRawBytesBothWays) {
    WebServer server;
    std::string text(2000, 'x');
    server.Post("/buy", [&](auto& request, auto& answer) {
        answer.status = 201;
        // The bar separates the two values. The test expects nothing after it, so the client must
        // not add an Expect header of its own.
        answer.set_header("Seen", request.get_header_value("Authorization") + "|" +
                                      request.get_header_value("Expect"));
        answer.set_content(request.body, "application/octet-stream");
    });
    server.Get("/text", [&](auto&, auto& answer) { answer.set_content(text, "application/json"); });
    server.start();

    // The length is given because the literal contains a zero byte; without it the string would
    // end after "a".
    std::string body("a\0b\xff", 4);
    auto bought = Http::send({.address = server.address("/buy"),
                              .method = WebRequest::Post,
                              .headers = {"Authorization: Bearer  token"},
                              .body = body});
    EXPECT_EQ(bought.status, 201);
    // The header was set as "Seen", so the lookup must ignore case, and both spaces inside the
    // value must survive.
    EXPECT_EQ(bought.header("seen"), "Bearer  token|");
    EXPECT_EQ(bought.body, body);

    auto packed = Http::send({.address = server.address("/text"), .headers = {"Accept-Encoding: gzip"}});
    EXPECT_EQ(packed.header("Content-Encoding"), "gzip");
    EXPECT_EQ(core::gunzip(packed.body), text) << "it comes as it was sent";

    // The head announces 2000 bytes that never follow. The client must not wait for them.
    auto head = Http::send({.address = server.address("/text"), .method = WebRequest::Head});
    EXPECT_EQ(head.header("Content-Length"), "2000");
    EXPECT_EQ(head.body, "");
}

TEST(Http, TellsAnErrorStatusFromNoAnswer) {
    struct Case {
        const char* what;
        std::function<void(RawServer::Connection&)> talk;
        // 0 means that no complete answer came, whatever part of one was received.
        int status;
    } cases[] = {
        {"good", [](auto& c) { c.read(), c.write(Good); }, 200},
        {"error status",
         [](auto& c) { c.read(), c.write("HTTP/1.1 500 Broken\r\nContent-Length: 0\r\n\r\n"); }, 500},
        {"closed at once", [](auto&) {}, 0},
        {"closed without a word", [](auto& c) { c.read(); }, 0},
        {"cut in the head", [](auto& c) { c.read(), c.write(Good.substr(0, 20)); }, 0},
        {"cut in the body", [](auto& c) { c.read(), c.write(Good.substr(0, Good.size() - 1)); }, 0},
        {"garbage", [](auto& c) { c.read(), c.write("\x16\x03 what is this\r\n\r\n"); }, 0},
        {"silence", untilGone, 0},
    };
    for (auto& c : cases) {
        RawServer server(c.talk);
        // Only the silent server has to run into the time limit, so it gets a short one. The
        // others get 10 seconds, enough for their result to come from what the server did.
        bool silent = !std::strcmp(c.what, "silence");
        auto answer = Http::send({.address = server.address(), .seconds = silent ? 0.3 : 10});
        EXPECT_EQ(answer.status, c.status) << c.what;
        // For a body cut short this also demands that the partial "goo" is not handed out.
        EXPECT_EQ(answer.body, c.status == 200 ? "good" : "") << c.what;
        // The error text is filled exactly when there is no status: a 500 is an answer and leaves
        // it empty.
        EXPECT_EQ(answer.error.empty(), c.status != 0) << c.what;
    }
    // The temporary server is destroyed at the end of this statement and only its address stays.
    std::string refused = RawServer(untilGone).address();  // nobody listens there any more
    EXPECT_FALSE(Http::send({.address = refused}).isAnswered());
    EXPECT_FALSE(Http::send({.address = "file:///etc/hostname"}).isAnswered());
}

// The server takes the second request of a kept connection and breaks off: it may have carried it out.
TEST(Http, NeverSendsAPostTwice) {
    for (std::string body : {"buy", ""}) {
        std::atomic<int> requests = 0;
        RawServer server([&](RawServer::Connection& c) {
            // Request 1 is answered, request 2 is counted and the connection ends, request 3 comes
            // on a new connection and is answered. A hidden repeat of request 2 would be counted
            // as 3 and get a good answer, failing the two checks after it.
            for (int i = 0; i < 2 && !c.read().empty(); ++i)
                if (++requests != 2) c.write(Good);
        });
        WebRequest buy{.address = server.address(), .method = WebRequest::Post, .body = body};
        EXPECT_TRUE(Http::send(buy).isGood());
        EXPECT_FALSE(Http::send(buy).isAnswered());
        EXPECT_EQ(requests, 2);
        EXPECT_TRUE(Http::send(buy).isGood()) << "the next one gets a new connection";
    }
}

TEST(Http, ManyWorkersShareConnectionsAndLetTheGameRun) {
    WebServer server;
    std::mutex lock;
    std::set<int> seen;
    server.Post("/", [&](auto& request, auto& answer) {
        std::lock_guard guard(lock);
        // Each open connection has its own client port, so the number of different ports tells how
        // many connections were made.
        seen.insert(request.remote_port);
        answer.set_content(request.body, "text/plain");
    });
    server.start();
    std::atomic<int> good = 0, inGameCode = 0;
    constexpr int Threads = 8, Calls = 100;
    std::vector<std::thread> threads;
    for (int t = 0; t < Threads; ++t)
        threads.emplace_back([&, t] {
            GameLock::Hold hold;
            for (int i = 0; i < Calls; ++i) {
                // Unique for each call, as i stays below 1000: thread 3, call 7 sends "3007". An
                // answer given to the wrong caller would not match.
                std::string body = std::to_string(t * 1000 + i);
                auto answer =
                    Http::send({.address = server.address(), .method = WebRequest::Post, .body = body});
                good += answer.body == body;
                // After send returns the thread must hold the game lock again. If two threads got
                // here together, one of them would count 2.
                EXPECT_EQ(++inGameCode, 1);
                --inGameCode;
            }
        });
    // This thread does not hold the game lock, so the workers can take it in turn while it waits.
    for (auto& thread : threads) thread.join();
    EXPECT_EQ(good, Threads * Calls);
    // 800 calls may use at most 32 ports; one connection per call would give far more.
    EXPECT_LE(seen.size(), size_t(Threads * 4)) << "connections are used again";
}

TEST(Http, ATransferIsWatchedWhileFramesPass) {
    std::atomic<bool> rest = false;
    RawServer server([&](RawServer::Connection& c) {
        c.read();
        // Four of the eight announced bytes, which makes the progress exactly 0.5 until rest is
        // set.
        c.write("HTTP/1.1 200 OK\r\nContent-Length: 8\r\n\r\nhalf");
        while (!rest) std::this_thread::sleep_for(std::chrono::milliseconds(1));
        c.write("half");
    });
    GameLock::Hold hold;
    World world;
    auto transfer = Http::start({.address = server.address()});
    EXPECT_TRUE(framesUntil([&] { return transfer->progress() == 0.5f; }));
    EXPECT_FALSE(transfer->isDone());
    EXPECT_FALSE(transfer->answer().isAnswered());
    rest = true;
    EXPECT_TRUE(framesUntil([&] { return transfer->isDone(); }));
    EXPECT_EQ(transfer->answer().body, "halfhalf");
    EXPECT_EQ(transfer->progress(), 1);

    auto quick = Http::start({.address = RawServer(untilGone).address()});  // refused at once
    // No frame runs during this sleep, so even a refusal that has long arrived must not show yet.
    std::this_thread::sleep_for(std::chrono::milliseconds(50));
    EXPECT_FALSE(quick->isDone()) << "never in the frame that started it";
    world.runFrame(0.02);
    EXPECT_TRUE(framesUntil([&] { return quick->isDone(); }));
}

TEST(Http, ATransferEndsWhenAbortedAndWhenForgotten) {
    std::atomic<int> gone = 0;
    // Counts connections whose end the server has seen. Merely marking a transfer as done on the
    // client's side would not raise it.
    RawServer server([&](RawServer::Connection& c) { untilGone(c), ++gone; });
    GameLock::Hold hold;
    World world;
    auto aborted = Http::start({.address = server.address(), .seconds = 0});
    auto forgotten = Http::start({.address = server.address(), .seconds = 0});
    EXPECT_TRUE(framesUntil([&] { return server.connections == 2; }));
    aborted->abort();
    // Drops the only reference the test has; the connection must close without a call to abort.
    forgotten = nullptr;
    EXPECT_TRUE(framesUntil([&] { return gone == 2 && aborted->isDone(); }));
    EXPECT_FALSE(aborted->answer().isAnswered());
}

TEST(Http, CallsBackOnItsOwnThreadWithTheGameLock) {
    RawServer server([](RawServer::Connection& c) { c.read(), c.write(Good); });
    GameLock::Hold hold;
    std::atomic<bool> called = false;
    auto main = std::this_thread::get_id();
    Http::sendInBackground({.address = server.address()}, [&](const WebAnswer& answer) {
        EXPECT_NE(std::this_thread::get_id(), main);
        EXPECT_TRUE(GameLock::isHeld());
        EXPECT_EQ(answer.body, "good");
        called = true;
    });
    for (int i = 0; i < 5000 && !called; ++i) {
        // The callback needs the game lock that this thread holds, so each round gives it up for a
        // millisecond. Without this the callback could never run.
        GameLock::Release turn;
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    EXPECT_TRUE(called);
}

TEST(Http, LeavingTheGameAbortsWhatIsUnderWay) {
    RawServer server(untilGone);
    // Declared outside the inner block, so that a late callback would still find it and be
    // counted.
    std::atomic<int> called = 0;
    auto begin = Clock::now();
    {
        GameLock::Hold hold;
        World world;
        auto transfer = Http::start({.address = server.address(), .seconds = 0});
        Http::sendInBackground({.address = server.address(), .seconds = 0},
                               [&](const WebAnswer&) { ++called; });
        // Both requests must have reached the server first, or the end of the block would not meet
        // anything under way.
        EXPECT_TRUE(framesUntil([&] { return server.connections == 2; }));
    }
    // The server never answers, so leaving the block this quickly is possible only if the requests
    // are broken off.
    EXPECT_LT(Clock::now() - begin, std::chrono::seconds(3));
    EXPECT_EQ(called, 0) << "there is no game left to call";
}
