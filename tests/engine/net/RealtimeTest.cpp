/*
 * Runs the realtime client against a small chat server that echoes each "Say" to all as "Said".
 * The fixture writes connection events, state changes as "from>to" and received calls into one log
 * string, and the tests compare that whole string, so order, duplicates and unexpected events all
 * count. Events arrive while frames run, on the test's own thread, and the log has to be emptied
 * before a new stretch is compared.
 */
#include "engine/net/RealtimeConnection.h"
#include "engine/thread/Workers.h"
#include "server/hub/Hub.h"
#include "tests/support/Frames.h"
#include "tests/support/RawServer.h"
#include "tests/support/WebServer.h"
#include <gtest/gtest.h>
#include <nlohmann/json.hpp>

using namespace engine;
using Json = nlohmann::json;

namespace {

struct ChatServer {
    WebServer web;
    server::Hub hub{web, "ChatHub"};
    std::mutex lock;
    std::vector<std::string> heard;

    // A given port lets a new server take the place of one that has gone, at the address the
    // client already knows.
    explicit ChatServer(int port = 0) : web(port) {
        hub.longestWait = std::chrono::milliseconds(300);
        hub.patience = std::chrono::milliseconds(5000);
        hub.handle("Say", [this](const server::Hub::Caller& caller, const Json& arguments) {
            // Handlers run beside the test, so heard is changed and counted under this lock.
            std::lock_guard guard(lock);
            heard.push_back(caller.user + ": " + arguments.dump());
            // at(0) throws if "Say" comes without arguments, so callers must pass at least one.
            hub.callAll("Said", Json::array({caller.user, arguments.at(0)}));
        });
        web.start();
    }
    // Members are destroyed in reverse order, so heard and lock would go before the hub and web
    // whose handler uses them. Both are therefore stopped here, while all members still exist.
    ~ChatServer() {
        hub.stop();
        web.finish();
    }
    size_t count() {
        std::lock_guard guard(lock);
        return heard.size();
    }
};

class RealtimeTest : public testing::Test {
protected:
    // Declared before world and connection, so it is destroyed after them and the game lock is
    // held while they are taken down.
    GameLock::Hold hold;
    World world;
    Ref<RealtimeConnection> connection;
    std::string log;
    std::thread::id main = std::this_thread::get_id();

    void note(const std::string& what) {
        // All callbacks set in connect() pass through here, which checks that none comes from a
        // worker thread.
        EXPECT_EQ(std::this_thread::get_id(), main);
        log += what + " ";
    }
    Ref<RealtimeConnection> connect(const std::string& address) {
        // Replaces the fixture's reference to an earlier connection, so a test may call this
        // repeatedly.
        connection = make<RealtimeConnection>(address, List<Text>{"ChatHub"});
        connection->connected = [this] { note("connected"); };
        connection->closed = [this] { note("closed"); };
        connection->reconnecting = [this] { note("reconnecting"); };
        connection->reconnected = [this] { note("reconnected"); };
        connection->stateChanged = [this](auto from, auto to) {
            note(std::to_string(int(from)) + ">" + std::to_string(int(to)));
        };
        connection->prepare = [](WebRequest& request, auto) {
            // The server uses this name as the caller's user, hence "anna" in the echoes and in
            // calls to one user.
            request.headers.push_back("username: anna");
            request.seconds = 30;
        };
        connection->hub("ChatHub")->handle("Said", [this](RealtimeHub::Arguments arguments) {
            note(arguments[0].text().str() + "=" + arguments[1].text().str());
        });
        // Comes last, so that no event can arrive before its callback is set.
        connection->open();
        return connection;
    }
    bool logs(const std::string& all) {
        // Waits for the entire log, not for a part of it. If an extra event slips in, the strings
        // never match and the comparison below shows both.
        bool came = framesUntil([&] { return log == all; });
        EXPECT_EQ(log, all);
        return came;
    }
};

}

TEST_F(RealtimeTest, CallsGoBothWaysInOrder) {
    ChatServer server;
    auto hub = connect(server.web.address("/signalr"))->hub("ChatHub");
    // No frame has run since open(), so the connection cannot take calls yet and must say so.
    EXPECT_FALSE(hub->call("Say", {"too early"}));
    ASSERT_TRUE(logs("0>2 2>3 3>4 connected "));
    log = "";
    // Quotes, an ampersand, a plus and letters outside ASCII would be damaged by missing or
    // doubled escaping on the way.
    EXPECT_TRUE(hub->call("Say", {"Xin chào \"&+", 7, true, RealtimeValue::ofJson("{\"Id\":[1]}")}));
    ASSERT_TRUE(logs("anna=Xin chào \"&+ "));
    // The server stores the text before it sends the echo, so the entry exists once the echo is
    // logged.
    EXPECT_EQ(server.heard[0], "anna: [\"Xin chào \\\"&+\",7,true,{\"Id\":[1]}]");
    log = "";
    std::string expected;
    // The calls are made without waiting for one another; the echoes must still come back in the
    // order of the calls.
    for (int i = 0; i < 30; ++i) {
        hub->call("Say", {i});
        expected += "anna=" + std::to_string(i) + " ";
    }
    EXPECT_TRUE(logs(expected));

    log = "";
    // From here an echo must leave no trace: the log checked below holds only the closing.
    hub->stopHandling("Said");
    std::string why;
    connection->failed = [&](Text text) { why = text.str(); };
    bool isLost = false;
    // The server has no handler of this name. The refusal must reach both the connection's failed
    // callback and the one given with this call.
    EXPECT_TRUE(hub->call("Shout", List<RealtimeValue>::empty(), [&] { isLost = true; }));
    EXPECT_TRUE(framesUntil([&] { return isLost; }));
    EXPECT_EQ(why, "there is no such method");
    isLost = false;
    // The connection is closed before a reply can be handled, and that too must be reported as a
    // lost call.
    EXPECT_TRUE(hub->call("Say", {"too late"}, [&] { isLost = true; }));
    connection->close();
    EXPECT_FALSE(hub->call("Say", {"too late"}));
    EXPECT_TRUE(logs("4>6 closed "));
    EXPECT_TRUE(framesUntil([&] { return isLost; }));
    EXPECT_TRUE(framesUntil([&] { return server.hub.users().empty(); })) << "it says goodbye";
}

TEST_F(RealtimeTest, TheLastCallsAndTheGoodbyeGoOutBeforeTheGameEnds) {
    ChatServer server;
    auto hub = connect(server.web.address("/signalr"))->hub("ChatHub");
    ASSERT_TRUE(logs("0>2 2>3 3>4 connected "));
    for (int i = 0; i < 5; ++i) hub->call("Say", {i});
    connection->finish(60);
    // No frames run between the calls and this line, so sending them and signing off must not
    // depend on further frames.
    Workers::finish();
    EXPECT_EQ(server.count(), 5);
    EXPECT_TRUE(server.hub.users().empty());
}

TEST_F(RealtimeTest, WhatWaitsForAllTogetherHasAnEnd) {
    ChatServer server;
    connect(server.web.address("/signalr"));
    ASSERT_TRUE(logs("0>2 2>3 3>4 connected "));
    log = "";
    server.hub.mostWaiting = 100;
    // The first text alone fills the limit of 100 and is expected to be dropped, while the short
    // one after it still arrives. Otherwise the log would begin with the long text.
    for (auto& text : {std::string(100, 'a'), std::string("b")}) server.hub.call("anna", "Said", {text, ""});
    EXPECT_TRUE(logs("b= "));
}

TEST_F(RealtimeTest, ABrokenConnectionIsTakenUpAgainWithoutLosingCalls) {
    auto server = std::make_unique<ChatServer>();
    int port = server->web.port();
    connect(server->web.address("/signalr"));
    ASSERT_TRUE(logs("0>2 2>3 3>4 connected "));
    log = "";
    {
        // The lock is given up while this thread waits for the server to finish, so that others
        // who need it can go on.
        GameLock::Release turn;
        server->web.finish();
    }
    ASSERT_TRUE(logs("4>5 reconnecting "));
    // Only the web side has stopped; the hub lives on and must keep this call until anna is back.
    server->hub.call("anna", "Said", {"bert", "meanwhile"});
    ASSERT_TRUE(server->web.bind_to_port("127.0.0.1", port));
    server->web.start();
    ASSERT_TRUE(logs("4>5 reconnecting bert=meanwhile 5>4 reconnected "));

    log = "";
    // Nothing is broken here, yet the connection must be taken up anew, and as the hub is the same
    // one this counts as reconnected.
    connection->wake();
    ASSERT_TRUE(logs("4>5 reconnecting 5>4 reconnected "));

    log = "";
    {
        GameLock::Release turn;
        server.reset();
    }
    ASSERT_TRUE(logs("4>5 reconnecting "));
    server = std::make_unique<ChatServer>(port);
    ASSERT_TRUE(logs("4>5 reconnecting 5>4 connected ")) << "this server does not know what was missed";
    log = "";
    server->hub.call("anna", "Said", {"bert", "back"});
    EXPECT_TRUE(logs("bert=back "));
    // Gives a repeated delivery 20 more frames to show up before the log is compared again.
    for (int i = 0; i < 20; ++i) world.runFrame(0.02);
    EXPECT_EQ(log, "bert=back ") << "once only";
    connection->close();
}

TEST_F(RealtimeTest, AFailedNegotiationClosesAndMayBeAnsweredWithANewConnection) {
    std::string refused = RawServer([](auto&) {}).address("/signalr");
    auto begin = std::chrono::steady_clock::now();
    ChatServer server;
    auto first = connect(refused);
    // Replaces the logging callback after open(). As the expected log begins with "again", open()
    // itself must not report 0>2.
    first->stateChanged = [&](auto from, auto to) {
        if (from != RealtimeConnection::State::Negotiating || to != RealtimeConnection::State::Closed) return;
        note("again");
        // With the fixture's reference replaced next, the old connection loses both its owners
        // inside its own callback. It must survive the return from it and not log "closed"
        // afterwards.
        first = nullptr;
        connect(server.web.address("/signalr"));  // replaces the one that calls
    };
    EXPECT_TRUE(logs("again 0>2 2>3 3>4 connected "));
    EXPECT_GT(std::chrono::steady_clock::now() - begin, std::chrono::milliseconds(900))
        << "never in a hot loop";
    connection->close();
}

TEST_F(RealtimeTest, NonsenseClosesTheConnection) {
    // Not JSON at all, a token of the wrong type, and a token with nothing else beside it.
    for (const char* terms : {"<html>", "{\"ConnectionToken\":7}", "{\"ConnectionToken\":\"x\"}"}) {
        std::string body = terms;
        RawServer server([&](RawServer::Connection& c) {
            while (!c.read().empty())
                c.write("HTTP/1.1 200 OK\r\nContent-Length: " + std::to_string(body.size()) + "\r\n\r\n" +
                        body);
        });
        log = "";
        connect(server.address());
        // The log must be seen to end with the state change: a connection that never stood reports
        // no "closed" after it.
        EXPECT_TRUE(framesUntil([&] { return log.ends_with(">6 "); })) << terms << ": " << log;
    }
}

// Uses no fixture, because the lock and the world have to end inside the measured time.
TEST(Realtime, TheEndOfTheGameDoesNotWaitForTheServer) {
    ChatServer server;
    server.hub.longestWait = std::chrono::seconds(20);
    auto begin = std::chrono::steady_clock::now();
    {
        GameLock::Hold hold;
        World world;
        auto connection = make<RealtimeConnection>(server.web.address("/signalr"), List<Text>{"ChatHub"});
        connection->prepare = [](WebRequest& request, auto) { request.headers.push_back("username: anna"); };
        connection->open();
        ASSERT_TRUE(framesUntil([&] { return connection->state() == RealtimeConnection::State::Connected; }));
    }
    // The limit is 10 seconds, half of the server's longest wait, so sitting out that wait would
    // fail.
    EXPECT_LT(std::chrono::steady_clock::now() - begin, server.hub.longestWait / 2);
}
