/*
 * Runs the game's hub client against a scripted hub on a local web server. A test pushes calls to
 * the client with hear(), which sends a marker call behind the real one, pumps frames until the
 * marker is counted and returns what the listeners wrote into `told`. Chat is checked through the
 * list that the client keeps, and messages sent the other way are accepted or refused by the hub's
 * handler. Configuration, access token, player data and translator are global, so SetUp fills them
 * before it connects, and TearDown ends the connection, servers and workers before it clears some
 * of them.
 */
#include "codec/Base64.h"
#include "codec/Json.h"
#include "codec/Protobuf.h"
#include "config/model/Chat.h"
#include "config/model/Features.h"
#include "config/model/GameConfig.h"
#include "config/model/Versions.h"
#include "engine/thread/Workers.h"
#include "framework/dispatch/RequestResponeHandler.h"
#include "framework/dispatch/TimeManager.h"
#include "framework/packages/TMK_FileHelper.h"
#include "net/SignalRManager.h"
#include "net/api/C_ApiManager.h"
#include "server/hub/Hub.h"
#include "state/Config.h"
#include "state/ConfigDataHelper.h"
#include "state/ExtendedPlayerData.h"
#include "state/queries/Loading.h"
#include "tests/support/Frames.h"
#include "tests/support/WebServer.h"
#include "text/PopupTexts.h"
#include "text/ScreenTexts.h"
#include <nlohmann/json.hpp>

namespace game {
namespace {

using Json = nlohmann::json;

// The game's client at a hub that says whatever the test wants.
class HubClientTest : public testing::Test {
protected:
    WebServer web;
    server::Hub server{web, "ChatHub"};
    engine::GameLock::Hold hold;
    engine::World world;
    SignalRManager hub;
    std::string told;
    int marks = 0;
    // Atomic because the request handlers change or read them while the test's own thread does the
    // same.
    std::atomic<int> returns = 0, tokens = 0, refusals = 0;
    std::atomic<int> refusal = 0;  // a status for everybody

    void SetUp() override {
        // Names the user behind a request. An unknown token gets 401, a known one gets `refusal`
        // if that is set, and both return an empty name. `returns` is raised before the token is
        // looked at, so a refused reconnect counts too.
        server.userOf = [this](auto& request, auto& answer) {
            returns += request.path.ends_with("reconnect");
            bool isKnown = request.get_header_value("Authorization") == "Bearer sesame";
            if (isKnown && !refusal) return request.get_header_value("username");
            answer.status = isKnown ? int(refusal) : 401;
            ++refusals;
            return std::string();
        };
        // The body is a JSON string, hence the quotes inside it.
        web.Get("/api/token/get", [this](auto&, auto& answer) {
            ++tokens;
            answer.set_content("\"sesame\"", "");
        });
        // The words are the fourth argument as the client sends them. "lost" makes the call fail,
        // which the test of lost messages relies on.
        server.handle("SendChatMessage", [](auto&, const Json& arguments) {
            if (arguments.at(3) == "lost") throw std::runtime_error("refused");
        });
        // All handlers are in place before the server starts, so no request can come too early for
        // them.
        web.start();
        C_ApiManager::baseAddress = C_ApiManager::sharedAddress = web.address();
        C_ApiManager::accessToken = "";  // as when it could not be renewed
        Config::PlayerData = make<ExtendedPlayerData>();
        Config::PlayerData->AccountID = "me";
        Config::PlayerData->Region = "Norway";
        auto features = (ConfigDataHelper::data = make<GameConfig>())->FeatureConfig = make<FeatureConfig>();
        // With two, the third message of the world already pushes out the first.
        features->MessageLimit = features->MessageCache = 2;
        // Each term is its own translation, so expected texts can be bare keys such as
        // "login_warning".
        setTranslator([](const Text& term) { return term; });
        hub.ShowPopupOk->AddListener([this](Text text) { told += text.str() + " "; });
        hub.LobbyInfoChange->AddListener([this] { told += "lobby "; });
        hub.GetFriend->AddListener([this] { told += "friends "; });
        hub.ShowLoading->AddListener([this] { told += "busy "; });
        // This is the marker that hear() waits for. It is counted apart from `told`, so it never
        // shows in the result.
        hub.SpinRewardNtf->AddListener([this](Text, int) { ++marks; });
        hub.Connect();
        ASSERT_TRUE(framesUntil([&] { return hub.IsConnected(); }));
    }
    void TearDown() override {
        hub.Disconnect();
        server.stop();
        engine::Workers::finish();
        web.finish();
        setTranslator(nullptr);
        ConfigDataHelper::data = nullptr;
    }

    // What the game makes of a call. Calls come in order, so a second one tells when it is through.
    std::string hear(const char* method, const Json& arguments) {
        // `marks` runs on through the whole test, so the goal is one more than now.
        int wanted = marks + 1;
        server.call("me", method, arguments);
        server.call("me", "Spin", Json::array({"mark", "1"}));
        EXPECT_TRUE(framesUntil([&] { return marks == wanted; }));
        return std::exchange(told, "");
    }
    // The sender is always "ann". What hear() returns is dropped, so `told` is empty afterwards.
    void hearChat(int type, const char* region, const char* words) {
        auto message = make<ChatData>();
        message->AccountId = "ann";
        message->ChatType = type;
        message->Region = region;
        message->Message = words;
        hear("ReceiveChatMessage", {codec::toBase64(codec::encode(message))});
    }
    void hearHistory(const char* words) {
        auto history = make<ChatCache>();
        history->Global = {make<ChatData>()};
        history->Global[0]->ChatType = ChatType::World;
        history->Global[0]->Message = words;
        hear("ReceiveMessageCache", {codec::toBase64(codec::encode(history))});
    }
    // Joins the texts in the order of the list without separators, so "ab" means "a" before "b".
    std::string kept() {
        std::string all;
        for (auto& message : hub.GetChatList()) all += message->message.str();
        return all;
    }
};

TEST_F(HubClientTest, KeepsTheLastOfWorldAndOwnRegionAndAllThatIsPrivate) {
    // "a" falls out at the limit of two. Below, "x" is dropped because the player's region is
    // Norway, while all three private messages stay although they exceed the limit.
    for (auto* words : {"a", "b", "c"}) hearChat(ChatType::World, "Chile", words);
    hearChat(ChatType::Region, "Chile", "x");
    hearChat(ChatType::Region, "Norway", "d");
    for (auto* words : {"e", "f", "g"}) hearChat(ChatType::Friend, "Chile", words);
    // Payloads that cannot be read must leave the list as it is. The marker in hear() also shows
    // that the client still handles the next call after each of them.
    for (auto* method : {"ReceiveChatMessage", "ReceiveMessageCache", "ReceiveChatLobby"})
        for (auto* broken : {"not Base64!", "/////w=="}) hear(method, {broken});
    hear("ReceiveMessageCache", {""});
    EXPECT_EQ(kept(), "bcdefg");
    EXPECT_TRUE(hub.NtfRegionChat);
    EXPECT_TRUE(hub.GetFriendIdList().contains("ann"));
}

TEST_F(HubClientTest, WhoIsBackAsksWhoIsThereAndKeepsHisPrivateMessages) {
    hearChat(ChatType::World, "Chile", "a");
    hearChat(ChatType::Friend, "Chile", "b");
    // The account is the same, so the client asks for its friends again and keeps "b".
    hub.Connect();
    EXPECT_TRUE(framesUntil([&] { return told == "friends "; }));
    // The history takes the place of the world's "a" and stands before the private "b". This call
    // also empties `told`, which the last check of the test needs.
    hearHistory("c");
    EXPECT_EQ(kept(), "cb");
    Config::PlayerData->AccountID = "another";
    EXPECT_TRUE(hub.HasUnread());
    // The private "b" goes at once, before the new connection is up, and the world's "c" stays.
    hub.Connect();
    EXPECT_EQ(kept(), "c") << "they are nobody else's";
    EXPECT_FALSE(hub.HasUnread());
    EXPECT_TRUE(framesUntil([&] { return hub.IsConnected(); }));
    EXPECT_EQ(told, "");
}

TEST_F(HubClientTest, AHistoryFromBeforeHisMessageDoesNotHideIt) {
    hearHistory("a");
    // The message is in the list as soon as it is sent. The first history after it lacks "b", yet
    // "b" is kept behind "a"; the second one replaces both.
    hub.SendChatMessage("Norway", ChatType::World, "me", 0, 0, "b", "Norway");
    hearHistory("a");
    EXPECT_EQ(kept(), "ab");
    hearHistory("c");
    EXPECT_EQ(kept(), "c") << "it was asked for after that";
}

TEST_F(HubClientTest, ActsOnWhatIsWellFormedAndStopsAtWhatIsNot) {
    const Json two = Json::array({"ann", "me"});
    // The rows share one client and build on each other, so their order matters: `members` is the
    // lobby's size after the call. "perhaps" is no truth value, so that row has taken in its two
    // members but stops before it tells of the lobby. AddUser makes them three, and the player's
    // own leaving empties the lobby.
    const struct {
        const char* method;
        Json arguments;
        std::string told;
        int members;
    } cases[]{
        {"ReceivePrivateMessage", {4}, PopupContent::Kicked().str() + " lobby ", 0},
        {"ReceivePrivateMessage", {1, "ann", ""}, "friends ", 0},
        {"ReceivePrivateMessage", {7, "ann", "Ann"}, "", 0},
        {"ReceivePrivateMessage", {12, "ann", ""}, "login_warning ", 0},
        {"ReceivePrivateMessage", Json::array(), "", 0},
        {"RefreshRoom", {"ann", true, 4, ""}, "", 0},
        {"RefreshRoom", {two, "perhaps", 4, ""}, "", 2},
        {"RefreshRoom", {two, true, "SoloWithFriend", ""}, "lobby ", 2},
        {"AddUser", {"ann"}, "lobby ", 3},
        {"FindMatch", {"False", two}, "busy ", 2},
        {"Leave", {"me", false}, "lobby ", 0},
    };
    for (auto& c : cases) {
        EXPECT_EQ(hear(c.method, c.arguments), c.told) << c.method << c.arguments;
        EXPECT_EQ(hub.CountUserInLobby(), c.members) << c.method << c.arguments;
    }
    // The mode of the well-formed RefreshRoom outlives the leaving of the lobby.
    EXPECT_EQ(hub.modeType, ModeType::SoloWithFriend);
}

TEST_F(HubClientTest, ADamagedMapIsFetchedForTheRoomThatChoseIt) {
    ConfigDataHelper::metaData = codec::fromJson<MetaFileCollection>(R"({"MetaFiles":[{"Name":"map"}]})");
    // The file is there under the right name, so only a look at its content can show that it must
    // be fetched. The request for it comes before the news of the lobby.
    TMK_FileHelper::WriteBinaryToFile("map", Bytes::of(100));
    hub.ShowDownloadAssetBundle->AddListener([this](Text name, Action<void()>) { told += name.str() + " "; });
    EXPECT_EQ(hear("RefreshRoom", {Json::array({"me"}), true, "SoloWithFriend", "map"}), "map lobby ");
    // TearDown does not clear this one, and it would reach the next test.
    ConfigDataHelper::metaData = nullptr;
}

TEST_F(HubClientTest, NewDataIsLoadedAsAtTheFirstStartAndByANewConnection) {
    Action<void()> load;
    // Keeps the action behind OK, so that the test can press it itself.
    hub.ShowPopupOkWithAction->AddListener([&](Text, Action<void()> ok, Action<void()>) { load = ok; });
    hear("UpdateSharedData", {""});
    TimeManager::RunExecuteOnMainThread();  // as the menu does
    // Set so that its reset by load() can be seen.
    Config::IsPlayed = true;
    // The action fails only after it has reset IsPlayed and dropped the connection, so both can
    // still be checked.
    EXPECT_THROW(load(), Fault) << "there are no menus here";
    EXPECT_FALSE(Config::IsPlayed);
    EXPECT_FALSE(hub.IsConnected()) << "not yet";
    EXPECT_TRUE(framesUntil([&] { return hub.IsConnected(); }));
}

TEST_F(HubClientTest, TakesUpItsConnectionAgainAfterTheComputerHasSlept) {
    hub.Step();
    // A step at the usual time must not reconnect. This wait is meant to run out, so it is short.
    EXPECT_FALSE(framesUntil([&] { return returns > 0; }, 0.1));
    // The leap between two steps is what the client takes for sleep.
    DateTime::setClock([] { return DateTime::of(2100, 1, 1); });
    hub.Step();
    DateTime::setClock(nullptr);
    EXPECT_TRUE(framesUntil([&] { return returns > 0; }));
}

TEST_F(HubClientTest, FetchesANewTokenOnlyForOneThatTheServerDoesNotKnow) {
    // Calls Step() in every frame as well, which framesUntil() alone does not do.
    auto goesOnUntil = [&](auto condition) {
        return framesUntil([&] {
            hub.Step();
            return condition();
        });
    };
    EXPECT_EQ(tokens, 1) << "the game had none";
    C_ApiManager::accessToken = "of yesterday";
    hub.Connect();
    EXPECT_TRUE(goesOnUntil([&] { return hub.IsConnected(); }));
    EXPECT_EQ(tokens, 2);
    refusal = 403;  // he is banned
    // The 401 for the old token has been counted already, and the check below wants exactly three
    // new refusals.
    refusals = 0;
    hub.Connect();
    EXPECT_TRUE(goesOnUntil([&] { return refusals == 3; }));
    EXPECT_EQ(tokens, 2);
}

TEST_F(HubClientTest, WhoWritesTooMuchToOneReceiverWaitsAMinute) {
    // Asks once for each letter, as a receiver of that name, and writes + or - for the answer.
    // Asking counts as sending.
    auto passes = [&](const char* receivers) {
        std::string passed;
        for (; *receivers; ++receivers)
            passed += hub.CheckSend(std::string(1, *receivers), ChatType::Friend) ? '+' : '-';
        return passed;
    };
    // Receivers are counted apart: "b" passes twice, "a" four times, and only the fifth to "a" is
    // held back.
    EXPECT_EQ(passes("ababaaa"), "++++++-");
    RequestResponeHandler::CurrentTime += 61;
    EXPECT_EQ(passes("aaaa"), "+++-");
}

TEST_F(HubClientTest, TakesBackWhatWasLostOnTheWayAndTellsOfItOnceInTheMenu) {
    hearChat(ChatType::World, "Chile", "a");
    // Sending reports success and shows the message before the hub has answered. Both are
    // withdrawn once the refusals arrive.
    for (int i = 0; i < 2; ++i)
        EXPECT_TRUE(hub.SendChatMessage("ann", ChatType::Friend, "me", 0, 0, "lost", "Norway"));
    EXPECT_EQ(kept(), "alostlost");
    EXPECT_TRUE(framesUntil([&] { return kept() == "a"; }));
    // The error waits in the queue of the main thread, so hear() returns only the lobby's news and
    // leaves `told` empty. Running the queue then shows one popup for the two lost messages.
    EXPECT_EQ(hear("Leave", {"me", false}), "lobby ") << "a battle is not interrupted";
    TimeManager::RunExecuteOnMainThread();  // as the menu does
    EXPECT_EQ(told, UITextContent::ErrorChat().str() + " ");
}

}
}
