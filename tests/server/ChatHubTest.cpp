/*
 * Tests the chat, the lobbies and the delivery of news over the /signalr requests. Guests with a
 * known name and region send calls, and what the server has for them waits until they fetch it, so
 * a test first empties what is waiting and then looks for what its own step has caused. The tests
 * named Hub use a bare Hub on a web server of their own, where waiting times and limits can be
 * set. The others run against a whole server with accounts, which some of them restart or damage.
 */
#include "config/model/Chat.h"
#include "config/model/Leaderboards.h"
#include "config/model/Versions.h"
#include "tests/support/server/Talker.h"
#include <future>
#include <gtest/gtest.h>

using namespace game;
using namespace server;
using Json = nlohmann::json;

namespace {

// A player with an account, a name and a region. The base class connects first; only then is there
// an id under which the account can be loaded and given its name.
struct Guest : Talker {
    Guest(TestServer& server, const std::string& name, const char* region) : Talker(server->port(), name) {
        server->between([&](Store& store, GameConfig&) {
            auto player = store.load(id);
            player->info().NickName = name;
            player->info().Region = region;
            store.save(player);
        });
    }
    int statusOf(const std::string& request, const httplib::Headers& sent) {
        return api.http.Get("/signalr/" + request, sent)->status;
    }
    // The arguments of the calls of this method that have come since he last looked.
    std::vector<Json> heard(const std::string& method, const char* request = "reconnect") {
        // One request takes all that waits, and calls of other methods are dropped here. So
        // heard("") serves to empty the line, and two methods cannot be looked for one after the
        // other in the same news.
        std::vector<Json> calls;
        for (auto& call : news(request))
            if (call["M"] == method) calls.push_back(call["A"]);
        return calls;
    }
    bool hasHeardNothing() { return news().empty(); }
    std::string read(const std::string& method = "ReceiveChatMessage") {
        std::string lines;
        for (auto& arguments : heard(method)) {
            auto message = recordIn<ChatData>(arguments);
            // Sender, number of the chat type, a colon and the text, as in "Ann1:world ". One
            // string thus shows the order, the sender and the kind of all messages at once.
            lines += message->SenderName.str() + std::to_string(message->ChatType) + ":" +
                     message->Message.str() + " ";
        }
        return lines;
    }
};

// The server is declared before the guests because they connect to its port while they are made,
// and it outlives them. Ann and Bo share a region, and Cy is the one outside it.
struct ChatHubTest : testing::Test {
    TestServer server;
    Guest ann{server, "Ann", "Norway"}, bo{server, "Bo", "Norway"}, cy{server, "Cy", "Chile"};
};

TEST_F(ChatHubTest, EachMessageReachesItsAudienceUnderItsTrueSender) {
    // Each call names a false sender, and the second a false region. The server goes by the
    // connection: the text appears under Ann, and the one for "Chile" goes to her own region,
    // where Bo hears it and Cy does not.
    ann.call("SendChatMessage", {"Norway", 1, "Cy", "world"});
    ann.call("SendChatMessage", {"Chile", 2, "Cy", "region"});
    // Sent as type 3, it arrives as type 4, because the two are not friends.
    ann.call("SendChatMessage", {cy.id, 3, "Bo", "secret"});
    EXPECT_EQ(bo.read(), "Ann1:world Ann2:region ");
    EXPECT_EQ(cy.read(), "Ann1:world Ann4:secret ") << "she is no friend of his";
    EXPECT_EQ(ann.read(), "");
    EXPECT_EQ(bo.read(), "") << "once";
    ann.call("SendPrivateMessage", {cy.id, 0, ""});
    EXPECT_EQ(cy.heard("ReceivePrivateMessage", "poll").at(0), Json::array({0, ann.id, ""}));
    // Bo asks for the history of Chile, and gets one message of the world and one of his own
    // region, two in all.
    bo.call("GetMessageCache", {"Chile"});
    auto history = Talker::recordIn<ChatCache>(bo.heard("ReceiveMessageCache").at(0));
    EXPECT_EQ(count(history->Global) + count(history->Region), 2) << "nothing private is in it";
}

TEST_F(ChatHubTest, HistoryAndConnectionsOutliveTheServer) {
    ann.call("SendChatMessage", {"", 1, "", "world"});
    ann.call("SendChatMessage", {"", 2, "", "region"});
    server.restart();
    for (auto* player : {&bo, &cy}) {
        // Empties what still waits from before the restart, so that the first history found below
        // is the answer to this request.
        player->heard("");
        player->call("GetMessageCache", {"Norway"});
        auto history = Talker::recordIn<ChatCache>(player->heard("ReceiveMessageCache").at(0));
        EXPECT_EQ(count(history->Global), 1);
        // The comparison counts as 1 for Bo and 0 for Cy. Cy asks for Norway like Bo, but his
        // account belongs to Chile.
        EXPECT_EQ(count(history->Region), player == &bo) << "only of the own region";
    }
}

TEST_F(ChatHubTest, ADamagedMessageDoesNotSilenceTheOthers) {
    ann.call("SendChatMessage", {"", 1, "", "before"});
    server->between([](Store& store, GameConfig&) {
        // Two rows that hold no readable message, between two good ones. The count of 2 below
        // means that both are passed over and that "after" is still reached.
        store.database.execute("INSERT INTO chat VALUES('world', '?'), ('world', '//8=')");
    });
    ann.call("SendChatMessage", {"", 1, "", "after"});
    bo.heard("");
    bo.call("GetMessageCache", {""});
    auto history = Talker::recordIn<ChatCache>(bo.heard("ReceiveMessageCache").at(0));
    EXPECT_EQ(count(history->Global), 2);
}

TEST_F(ChatHubTest, WhoseAccountIsLostDoesNotSilenceTheOthers) {
    server->between(
        [&](Store& store, auto&) { return store.database.run("DELETE FROM player WHERE id = ?", cy.id), 0; });
    server.restart();
    // After the restart there is no account behind his connection, so his request fails. The
    // others reconnect after him and still get their messages.
    EXPECT_THROW(cy.news(), std::runtime_error);
    bo.news();
    ann.news();
    ann.call("SendChatMessage", {"", 2, "", "region"});
    EXPECT_EQ(bo.read(), "Ann2:region ");
}

// Their prices would be others than the server's.
TEST_F(ChatHubTest, GamesThatStayedOpenHearOfNewData) {
    // A restart over the same file is no news. Only a file that has changed while the games stayed
    // open is worth a call to them.
    server.restart();
    EXPECT_TRUE(ann.heard("UpdateSharedData").empty());
    auto file = server.folder() / "shared_data.bytes";
    auto config = testConfig();
    config->BattleConfig = nullptr;
    config->Version->Meta = "8";
    auto bytes = codec::encode(config);
    // The stream is a temporary that closes at the end of this statement, so the whole file is on
    // the disk before the server is asked for it.
    std::ofstream(file, std::ios::binary) << bytes;
    EXPECT_NE(ann.api.http.Get("/android/shared_data.bytes")->body, bytes) << "the server has the old prices";
    server.restart();
    EXPECT_EQ(ann.api.http.Get("/android/shared_data.bytes")->body, bytes);
    EXPECT_EQ(ann.heard("UpdateSharedData").size(), 1);
    EXPECT_TRUE(Guest(server, "Di", "Chile").heard("UpdateSharedData").empty()) << "who has just begun";
}

TEST_F(ChatHubTest, NobodySpeaksOrListensAsAnother) {
    // 401 stands for nobody known: no token, or one that was never given out. 403 stands for a
    // known player who asks for what belongs to another.
    EXPECT_EQ(bo.statusOf("negotiate", {{"username", ann.id}}), 401);
    EXPECT_EQ(bo.statusOf("negotiate", {{"username", ann.id}, {"Authorization", "Bearer made-up"}}), 401);
    EXPECT_EQ(
        bo.statusOf("negotiate", {{"username", ann.id}, {"Authorization", "Bearer " + bo.api.token.str()}}),
        403);
    // The query is that of Ann's connection while the headers are Bo's, so a connection cannot be
    // used by whoever has learned its token.
    for (std::string request : {"poll", "reconnect", "send", "abort"})
        EXPECT_EQ(bo.statusOf(request + ann.query, bo.headers), 403) << request;
    server->between(
        [](Store& store, auto&) { return store.database.run("INSERT INTO ban VALUES('Bo', 1, 0)"), 0; });
    EXPECT_EQ(bo.statusOf("negotiate", bo.headers), 403) << "he is banned, which no other token changes";
}

TEST_F(ChatHubTest, RefusesWhatIsBrokenEndlessOrTooMuchAndGoesOn) {
    // In turn: JSON that does not end, a byte that is no UTF-8, a text that is too long, arguments
    // of the wrong kind, and a long argument to a method that needs none. The same connection has
    // to go on working, as the last lines show.
    EXPECT_FALSE(ann.send("{"));
    EXPECT_FALSE(ann.send("{\"M\":\"SendChatMessage\",\"A\":[\"\",1,\"\",\"\xff\"]}"));
    EXPECT_FALSE(ann.call("SendChatMessage", {"", 1, "", std::string(2000, 'a')}));
    EXPECT_FALSE(ann.call("SendChatMessage", {"", "world", 3}));
    EXPECT_FALSE(ann.call("GetTime", {std::string(5000, 'a')}));
    for (const char* record : {"not Base64!", "/////w=="})
        EXPECT_FALSE(ann.call("LeadboardRoomChange", {record})) << record;
    EXPECT_TRUE(ann.call("LeadboardRoomChange", {"IAc="})) << "a score of 7";
    int sent = 0;
    while (sent < 1000 && cy.call("SendChatMessage", {"", 2, "", "spam"})) ++sent;
    // At least 40 messages in a row have to pass, and a limit has to come before 1000. It is Cy's
    // own limit: Ann can still speak, and Bo, who lives elsewhere, hears nothing of the spam.
    EXPECT_TRUE(sent >= 40 && sent < 1000) << sent;
    EXPECT_TRUE(ann.call("SendChatMessage", {"", 1, "", "still here"}));
    EXPECT_EQ(bo.read(), "Ann1:still here ");
}

TEST_F(ChatHubTest, AMessageStaysOnItsLinesAndUnderAName) {
    std::string marks, lines = "one";
    for (int i = 0; i < 300; ++i) marks += "\u0301";
    for (int i = 0; i < 700; ++i) lines += '\n';
    // Line breaks, tabs and the separators of Unicode become one space for each run, even for 700
    // of them. Of 300 accents on one letter three stay. The last text has to come through
    // unchanged, with its double space and with the marks that Vietnamese and Arabic need.
    const std::pair<std::string, std::string> cases[]{
        {lines + "two", "one two"},
        {"a\u2028b\r\n\tc\u0085d", "a b c d"},
        {"a" + marks + "b", "a\u0301\u0301\u0301b"},
        {"Vie\u0323\u0302t, مُحَمَّد, 5  boats", "Vie\u0323\u0302t, مُحَمَّد, 5  boats"}};
    for (auto& [sent, shown] : cases) {
        ann.call("SendChatMessage", {"", 1, "", sent});
        EXPECT_EQ(bo.read(), "Ann1:" + shown + " ");
    }
    // Nothing but line breaks leaves no text, and an empty message is refused.
    EXPECT_FALSE(ann.call("SendChatMessage", {"", 1, "", "\n\n"}));

    // Without a name of his own he is shown as "Recruit-" and the first six characters of his
    // account's id.
    Talker nameless(server->port(), "new");
    nameless.call("SendChatMessage", {"", 1, "", "hello"});
    EXPECT_EQ(bo.read(), "Recruit-" + nameless.id.substr(0, 6) + "1:hello ");
}

TEST_F(ChatHubTest, CutsOffARequestWithoutEnd) {
    // The filling is 0x1000 or 4096 bytes long, the same number that stands as the hexadecimal
    // length before each chunk below.
    const std::string filling(0x1000, 'a'), post = "POST /signalr/send" + ann.query + " HTTP/1.1\r\n";
    // The parts of a request that could go on forever: chunks, a body with a huge length, a body
    // with no length, header lines, and the address itself. The first text opens the request and
    // the second is repeated.
    const std::pair<std::string, std::string> cases[]{
        {post + "Transfer-Encoding: chunked\r\n\r\n", "1000\r\n" + filling + "\r\n"},
        {post + "Content-Length: 999999999999\r\n\r\n", filling},
        {post + "\r\n", filling},
        {post, "More: " + filling + "\r\n"},
        {"GET /signalr/", filling}};
    for (auto& [start, again] : cases) {
        int line = lineTo(server->port());
        auto takes = [&](const std::string& bytes) {
            // When the server has closed the line, MSG_NOSIGNAL makes send return an error.
            // Without it a signal would end the test program.
            return send(line, bytes.data(), bytes.size(), MSG_NOSIGNAL) > 0;
        };
        int pieces = 0;
        constexpr int Endless = 25'000;  // 100 MB
        // The loop ends when the server no longer takes anything. 25,000 pieces of 4096 bytes are
        // about 102 MB, which it must not reach.
        for (bool isOpen = takes(start); isOpen && pieces < Endless; ++pieces) isOpen = takes(again);
        EXPECT_LT(pieces, Endless) << start;
        close(line);
    }
    EXPECT_TRUE(ann.call("SendChatMessage", {"", 1, "", "still here"}));
    EXPECT_EQ(bo.read(), "Ann1:still here ");
}

TEST_F(ChatHubTest, OnlyWhoHasAnAccountsSignInTellsItsDeviceThatHeTakesOver) {
    constexpr int LoginOnOtherDevice = 12;
    auto signIn = make<LinkDeviceToSocialRequestData>();
    signIn->SocialID = "ann's";
    signIn->ConnectSocialType = ConnectSocialType::Google;
    ann.api(api::LinkDeviceToSocial, signIn);
    // Bo is refused until he has shown that he holds Ann's sign-in. The attempt to link it fails
    // with AlreadyLinked, but it is the proof, and it counts for Ann's device only, not for Cy's.
    EXPECT_FALSE(bo.call("SendPrivateMessage", {ann.id, LoginOnOtherDevice, ""}));
    EXPECT_EQ(bo.api(api::LinkDeviceToSocial, signIn)->ReturnCode, ReturnCode::AlreadyLinked);
    EXPECT_FALSE(bo.call("SendPrivateMessage", {cy.id, LoginOnOtherDevice, ""}));
    EXPECT_TRUE(bo.call("SendPrivateMessage", {ann.id, LoginOnOtherDevice, ""}));
    EXPECT_EQ(ann.heard("ReceivePrivateMessage").size(), 1);
}

TEST_F(ChatHubTest, ALobbyIsEnteredByInvitationAndRuledByItsHost) {
    constexpr int Invite = 7, Accept = 9;
    ann.call("CreateLobby", {4});
    // Nobody has invited Cy, so his acceptance changes nothing. Bo gets in by the same call after
    // the invitation.
    EXPECT_FALSE(cy.call("SendPrivateMessage", {ann.id, Accept, ""}));
    ann.call("SendPrivateMessage", {bo.id, Invite, "Ann"});
    EXPECT_TRUE(bo.call("SendPrivateMessage", {ann.id, Accept, ""}));
    EXPECT_EQ(bo.heard("RefreshRoom").back()[0], Json::array({ann.id, bo.id}));

    EXPECT_FALSE(bo.call("KickPlayer", {ann.id}));
    EXPECT_FALSE(bo.call("SetBet", {1}));
    // Bo's line was emptied by heard above. All three have to be silent before the loop, or an
    // older call would be blamed on Cy.
    for (auto* player : {&ann, &cy}) player->news();
    // What a member or the host may do in a lobby, tried by somebody who is in none. Nobody may
    // hear of it, not even Cy himself.
    for (auto& [method, arguments] : std::map<std::string, Json>{{"KickPlayer", {bo.id}},
                                                                 {"SetMode", {3}},
                                                                 {"SetBet", {1}},
                                                                 {"SetWeapon", {1}},
                                                                 {"SetMapInRoom", {"map"}},
                                                                 {"SetRoomReady", {true}},
                                                                 {"GetLobby", {}},
                                                                 {"LeaveLobby", {}},
                                                                 {"SendFindMatchRequest", {}},
                                                                 {"SendChatLobby", {"Cy", "let me in"}}}) {
        cy.call(method, arguments);
        EXPECT_TRUE(ann.hasHeardNothing() && bo.hasHeardNothing() && cy.hasHeardNothing()) << method;
    }
    bo.call("SendChatLobby", Json::array({"Bo", "ready?"}));
    EXPECT_EQ(ann.read("ReceiveChatLobby"), "Bo0:ready? ");
    EXPECT_TRUE(cy.hasHeardNothing());

    ann.call("SendFindMatchRequest", Json::array());
    EXPECT_EQ(ann.heard("ReceivePrivateMessage").at(0)[0], 5) << "he is not ready";
    // From a guest this request says that he is ready, and from the host it starts the search.
    // That is why the same call of Ann's fails before it and succeeds after it.
    bo.call("SendFindMatchRequest", Json::array());
    ann.call("SendFindMatchRequest", Json::array());
    EXPECT_EQ(bo.heard("FindMatch").size(), 1);
    ann.call("KickPlayer", {bo.id});
    EXPECT_EQ(ann.heard("RefreshRoom").back()[0], Json::array({ann.id}));
}

// Who does not fetch what waits for him must not fill the server's memory, and one connection is answered
// there.
TEST_F(ChatHubTest, AHistoryWaitsOnlyWhereItWasAskedForAndNotWithoutEnd) {
    // Two players with 40 messages of 800 letters leave up to 64,000 letters of history. Thirty
    // full answers would come to 1,920,000, more than the upper bound below allows to wait.
    for (auto* player : {&bo, &cy})
        for (int i = 0; i < 40; ++i) player->call("SendChatMessage", {"", 1, "", std::string(800, 'a')});
    // A second connection to Ann's account. The answers belong to the connection that asked, so
    // her first one gets none of them.
    Talker second(server->port(), "Ann");
    second.news();
    for (int i = 0; i < 30; ++i) ASSERT_TRUE(second.call("GetMessageCache", {""}));
    EXPECT_EQ(ann.heard("ReceiveMessageCache").size(), 0);
    std::string waiting = second.get("reconnect").dump();
    EXPECT_GT(waiting.size(), 100'000);
    EXPECT_LT(waiting.size(), 1'500'000);
}

// Each holds a thread and an open file of the server, which has only so many.
TEST(Hub, WhenTooManyWaitForNewsOneIsAnsweredEarly) {
    HttpServer web;
    Hub hub(web, "ChatHub");
    // A minute is much longer than this test waits, so a poll that ends early was ended by the
    // limit of two listeners and not by time.
    hub.longestWait = std::chrono::minutes(1);
    hub.mostListeners = 2;
    const int port = web.bindTo(0);
    std::jthread serving([&] { web.listen_after_bind(); });
    std::vector<std::future<std::string>> news;
    // Three connections of one user, told apart by their tokens. Each runs in a thread of its own
    // because a poll blocks until there is news.
    for (char letter : {'a', 'b', 'c'})
        news.push_back(std::async(std::launch::async, [=] {
            httplib::Client line("127.0.0.1", port);
            line.set_read_timeout(60);
            const std::string client = "?connectionToken=" + std::string(32, letter);
            line.Get("/signalr/connect" + client, {{"username", "ann"}});
            return line.Get("/signalr/poll" + client, {{"username", "ann"}})->body;
        }));
    auto isAnswered = [](auto& answer) {
        return answer.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
    };
    // Looks for up to 10 seconds, 1000 times 10 milliseconds, until one of the three has been sent
    // away.
    for (int tries = 0; tries < 1000 && std::ranges::none_of(news, isAnswered); ++tries)
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
    EXPECT_EQ(std::ranges::count_if(news, isAnswered), 1);
    hub.callAll("Spin", Json::array());
    // Reading a future uses it up, so this has to be the last look at them. The two that were
    // still waiting bring the call; the one answered early came back without it.
    EXPECT_EQ(std::ranges::count_if(
                  news, [](auto& answer) { return answer.get().find("Spin") != std::string::npos; }),
              2);
    // The serving thread returns only after the stop, and it is joined when the test ends.
    web.stop();
}

TEST(Hub, WhoHasFallenSilentCountsAsAwayButGetsWhatWaits) {
    HttpServer web;
    Hub hub(web, "ChatHub");
    hub.longestWait = std::chrono::milliseconds(5);
    const int port = web.bindTo(0);
    std::jthread serving([&] { web.listen_after_bind(); });
    httplib::Client line("127.0.0.1", port);
    auto ask = [&](const std::string& request) {
        return line
            .Get("/signalr/" + request + "?connectionToken=" + std::string(32, 'a'), {{"username", "ann"}})
            ->body;
    };
    ask("connect");
    // Three times the longest wait without a request, and she counts as away. The call then
    // returns false but is kept, and her next request brings it.
    std::this_thread::sleep_for(3 * hub.longestWait);
    EXPECT_FALSE(hub.call("ann", "ReceiveChatMessage", Json::array()));
    EXPECT_NE(ask("reconnect").find("ReceiveChatMessage"), std::string::npos);
    web.stop();
}

// As when the server's computer has slept: it reads what has waited for it meanwhile.
TEST(Hub, WhatItsSenderHasGivenUpIsNotCarriedOut) {
    HttpServer web;
    Hub hub(web, "ChatHub");
    // Counted on the threads of the web server, therefore atomic.
    std::atomic<int> heard = 0;
    hub.handle("Say", [&](auto&, auto&) { ++heard; });
    const int port = web.bindTo(0);
    const std::string client = "?connectionToken=" + std::string(32, 'a');
    const std::string say = "/signalr/send" + client + R"(&data={"M":"Say","A":[]})";
    std::jthread awake([&] { web.listen_after_bind(); });
    httplib::Client line("127.0.0.1", port);
    line.Get("/signalr/connect" + client, {{"username", "ann"}});
    // The first run only serves to open the connection. It has to be over completely before the
    // port is bound again.
    web.stop();
    awake.join();

    // The port takes connections again, but nobody reads yet. The request written below waits
    // there, and its sender has closed the line before serving begins.
    web.bindTo(port);
    int given = lineTo(port);
    std::string request = "GET " + say + " HTTP/1.1\r\nusername: ann\r\n\r\n";
    ASSERT_EQ(write(given, request.data(), request.size()), ssize_t(request.size()));
    close(given);
    std::jthread serving([&] { web.listen_after_bind(); });
    // The same request from a sender who waits for the answer. It is carried out, so the count of
    // 1 can only be this one.
    line.Get(say, {{"username", "ann"}});
    web.stop();
    serving.join();
    EXPECT_EQ(heard, 1);
}

// Each coming is told to all friends, whose games then ask for their lists.
TEST_F(ChatHubTest, FriendsHearOnlyOfRealComings) {
    server->between([&](Store& store, auto&) {
        return store.befriend(ann.id, FriendType::Acept, bo.id, FriendType::Acept), 0;
    });
    ann.news();
    // Bo is connected already. Asking again is no new coming, and Ann must not be told of it 20
    // times.
    for (int i = 0; i < 20; ++i) bo.news("reconnect");
    EXPECT_TRUE(ann.heard("ReceivePrivateMessage").empty());
    int taken = 0;
    while (taken < 1000 && bo.statusOf("reconnect" + bo.query, bo.headers) == 200) ++taken;
    EXPECT_LT(taken, 1000);
    EXPECT_EQ(bo.statusOf("reconnect" + bo.query, bo.headers), 429);
}

TEST_F(ChatHubTest, FriendsSeeEachOtherComeAndGo) {
    server->between([&](Store& store, auto&) {
        return store.befriend(ann.id, FriendType::Acept, bo.id, FriendType::Acept), 0;
    });
    auto isOnline = [&] { return ann.api(api::GetFriend)->Data->Friends[0]->Online; };
    EXPECT_TRUE(isOnline());
    auto whose = make<GetOtherProfileRequestData>();
    whose->AccountId = bo.id;
    // The stored time is an hour old, yet the profile shows a time within the last minute, because
    // he is connected now.
    server->between([&](Store& store, auto&) {
        auto player = store.load(bo.id);
        player->Profile->LastActivity = DateTime::utcNow().addHours(-1);
        return store.save(player);
    });
    EXPECT_GT(ann.api(api::GetOtherProfile, whose)->Data->LastActivity, DateTime::utcNow().addMinutes(-1));
    ann.heard("");
    // Leaving is told to the friend exactly once, and from then on her list shows him as offline.
    bo.statusOf("abort" + bo.query, bo.headers);
    EXPECT_EQ(ann.heard("ReceivePrivateMessage").size(), 1);
    EXPECT_FALSE(isOnline());
}

}
