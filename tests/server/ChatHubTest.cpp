#include "codec/Base64.h"
#include "codec/Protobuf.h"
#include "config/model/Chat.h"
#include "config/model/Leaderboards.h"
#include "tests/support/server/Caller.h"
#include <gtest/gtest.h>
#include <nlohmann/json.hpp>

using namespace game;
using namespace server;
using Json = nlohmann::json;

namespace {

// A player who talks to the hub by plain HTTP calls, without the game's client.
struct Talker {
    Caller api;
    std::string id, query, cursor = "0";
    httplib::Headers headers;

    Talker(TestServer& server, const std::string& name, const char* region) :
        api(server, "deviceID=" + name) {
        server->between([&](Store& store, GameConfig&) {
            auto player = store.load(store.entryOf(api.token)->player);
            player->info().NickName = name;
            player->info().Region = region;
            store.save(player);
            return id = player->info().AccountID.str();
        });
        headers = {{"username", id}, {"Authorization", "Bearer " + api.token.str()}};
        query = "?connectionToken=" + get("negotiate")["ConnectionToken"].get<std::string>();
        EXPECT_EQ(get("connect")["S"], 1);
        EXPECT_EQ(get("start")["Response"], "started");
    }
    int statusOf(const std::string& request, const httplib::Headers& sent) {
        return api.http.Get("/signalr/" + request, sent)->status;
    }
    Json get(const std::string& request) {
        return Json::parse(
            api.http
                .Get("/signalr/" + request + query + (query.empty() ? "" : "&messageId=" + cursor), headers)
                ->body);
    }
    bool send(const std::string& data) {
        auto answer = api.http.Post("/signalr/send" + query, headers, httplib::Params{{"data", data}});
        return answer && answer->status == 200 && !Json::parse(answer->body).contains("E");
    }
    bool call(const char* method, Json arguments) {
        return send(Json{{"H", "chathub"}, {"M", method}, {"A", arguments}, {"I", 7}}.dump());
    }
    // The arguments of the calls of this method that have come since it last looked.
    std::vector<Json> heard(const std::string& method) {
        Json news = get("reconnect");  // which does not wait
        cursor = news["C"];
        std::vector<Json> calls;
        for (auto& call : news["M"])
            if (call["M"] == method) calls.push_back(call["A"]);
        return calls;
    }
    template <class T> static Ref<T> recordIn(const Json& arguments) {
        return codec::decode<T>(viewOf(*codec::fromBase64(arguments[0].get<std::string>())));
    }
    std::string read(const std::string& method = "ReceiveChatMessage") {
        std::string lines;
        for (auto& arguments : heard(method)) {
            auto message = recordIn<ChatData>(arguments);
            lines += message->SenderName.str() + std::to_string(message->ChatType) + ":" +
                     message->Message.str() + " ";
        }
        return lines;
    }
};

struct ChatHubTest : testing::Test {
    TestServer server;
    Talker ann{server, "Ann", "Norway"}, bo{server, "Bo", "Norway"}, cy{server, "Cy", "Chile"};
};

TEST_F(ChatHubTest, EachMessageReachesItsAudienceUnderItsTrueSender) {
    ann.call("SendChatMessage", {"Norway", 1, "Cy", "world"});
    ann.call("SendChatMessage", {"Chile", 2, "Cy", "region"});
    ann.call("SendChatMessage", {cy.id, 3, "Bo", "secret"});
    EXPECT_EQ(bo.read(), "Ann1:world Ann2:region ");
    EXPECT_EQ(cy.read(), "Ann1:world Ann4:secret ") << "she is no friend of his";
    EXPECT_EQ(ann.read(), "");
    EXPECT_EQ(bo.read(), "") << "once";
}

TEST_F(ChatHubTest, HistoryAndConnectionsOutliveTheServer) {
    ann.call("SendChatMessage", {"", 1, "", "world"});
    ann.call("SendChatMessage", {"", 2, "", "region"});
    server.restart();
    for (auto* player : {&bo, &cy}) {
        player->heard("");
        player->call("GetMessageCache", {"Norway"});
        auto history = Talker::recordIn<ChatCache>(player->heard("ReceiveMessageCache").at(0));
        EXPECT_EQ(count(history->Global), 1);
        EXPECT_EQ(count(history->Region), player == &bo) << "only of the own region";
    }
}

TEST_F(ChatHubTest, NobodySpeaksOrListensAsAnother) {
    EXPECT_EQ(bo.statusOf("negotiate", {{"username", ann.id}}), 403);
    EXPECT_EQ(bo.statusOf("negotiate", {{"username", ann.id}, {"Authorization", "Bearer made-up"}}), 403);
    EXPECT_EQ(
        bo.statusOf("negotiate", {{"username", ann.id}, {"Authorization", "Bearer " + bo.api.token.str()}}),
        403);
    for (std::string request : {"poll", "reconnect", "send", "abort"})
        EXPECT_EQ(bo.statusOf(request + ann.query, bo.headers), 403) << request;
}

TEST_F(ChatHubTest, RefusesWhatIsBrokenEndlessOrTooMuchAndGoesOn) {
    EXPECT_FALSE(ann.send("{"));
    EXPECT_FALSE(ann.send("{\"M\":\"SendChatMessage\",\"A\":[\"\",1,\"\",\"\xff\"]}"));
    EXPECT_FALSE(ann.call("SendChatMessage", {"", 1, "", std::string(2000, 'a')}));
    EXPECT_FALSE(ann.call("SendChatMessage", {"", "world", 3}));
    int sent = 0;
    for (int i = 0; i < 100; ++i) sent += cy.call("SendChatMessage", {"", 2, "", "spam"});
    EXPECT_LT(sent, 50);
    EXPECT_TRUE(ann.call("SendChatMessage", {"", 1, "", "still here"}));
    EXPECT_EQ(bo.read(), "Ann1:still here ");
}

TEST_F(ChatHubTest, ALobbyIsEnteredByInvitationAndRuledByItsHost) {
    constexpr int Invite = 7, Accept = 9;
    ann.call("CreateLobby", {4});
    EXPECT_FALSE(cy.call("SendPrivateMessage", {ann.id, Accept, ""}));
    ann.call("SendPrivateMessage", {bo.id, Invite, "Ann"});
    EXPECT_TRUE(bo.call("SendPrivateMessage", {ann.id, Accept, ""}));
    EXPECT_EQ(bo.heard("RefreshRoom").back()[0], Json::array({ann.id, bo.id}));

    EXPECT_FALSE(bo.call("KickPlayer", {ann.id}));
    EXPECT_FALSE(cy.call("SetBet", {1}));
    cy.call("SendChatLobby", Json::array({"Cy", "let me in"}));
    bo.call("SendChatLobby", Json::array({"Bo", "ready?"}));
    EXPECT_EQ(ann.read("ReceiveChatLobby"), "Bo0:ready? ");

    ann.call("SendFindMatchRequest", Json::array());
    EXPECT_EQ(ann.heard("ReceivePrivateMessage").at(0)[0], 5) << "he is not ready";
    bo.call("SendFindMatchRequest", Json::array());
    ann.call("SendFindMatchRequest", Json::array());
    EXPECT_EQ(bo.heard("FindMatch").size(), 1);
    ann.call("KickPlayer", {bo.id});
    EXPECT_EQ(ann.heard("RefreshRoom").back()[0], Json::array({ann.id}));
}

TEST_F(ChatHubTest, FriendsSeeEachOtherComeAndGo) {
    server->between([&](Store& store, auto&) {
        return store.befriend(ann.id, FriendType::Acept, bo.id, FriendType::Acept), 0;
    });
    auto isOnline = [&] { return ann.api(api::GetFriend)->Data->Friends[0]->Online; };
    EXPECT_TRUE(isOnline());
    ann.heard("");
    bo.statusOf("abort" + bo.query, bo.headers);
    EXPECT_EQ(ann.heard("ReceivePrivateMessage").size(), 1);
    EXPECT_FALSE(isOnline());
}

}
