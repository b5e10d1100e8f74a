/*
 * Points the API client at a local web server and compares the requests it sends, character by
 * character, with the expected text. The handler writes each request into one line of method,
 * target, authorization and body, and answers token requests with the token member and the others
 * with a packed success. Tests clear the text between calls, so what they compare belongs to the
 * latest step.
 */
#include "config/model/Telemetry.h"
#include "framework/dispatch/CallRecorder.h"
#include "tests/support/WebServer.h"
#include "tests/support/server/GameSession.h"

using namespace game;

// What goes over the wire: servers other than the one beside us rely on exactly this.
class WireForm : public GameSession {
protected:
    // Members are initialised in the order of their declaration, so api exists before out binds to
    // its SocketO.
    WireForm() : api(world.create("api")->add<C_ApiManager>()), out(*api->SocketO) {
        api->SocketLink();
        auto note = [this](const httplib::Request& request, httplib::Response& response) {
            sent += request.method + " " + request.target + " [" + request.get_header_value("Authorization") +
                    "] " + request.body + "\n";
            encoding = request.get_header_value("Content-Encoding");
            // The token goes out as bare JSON text, the other replies gzipped, as the client
            // expects of each.
            bool isToken = request.path.ends_with("token/get");
            response.set_content(isToken ? token : core::gzip(R"({"ReturnCode":200})"),
                                 "application/octet-stream");
        };
        listener.Get(".*", note);
        listener.Post(".*", note);
        listener.start();
        // One listener plays both servers; the prefix in the recorded target shows which address a
        // call chose.
        C_ApiManager::baseAddress = listener.address("/base/");
        C_ApiManager::sharedAddress = listener.address("/shared/");
        C_ApiManager::accessToken = "old";
        C_ApiManager::productName = "the game";
        Config::PlayerData->AccountID = "me";
    }
    template <class T> static Ref<T> of(const char* json) { return codec::fromJson<T>(json); }

    WebServer listener;
    Ref<C_ApiManager> api;
    SocketO_ApiManager& out;
    // JSON text, hence the inner quotes: the client reads new from it, and a pair of quotes alone
    // is an empty token.
    std::string sent, encoding, token = "\"new\"";
};

// The match covers the two spaces after Bearer and the order of the JSON fields. Empty brackets
// mean that no authorization was sent, and an empty expectation that BattleResult(nullptr) sends
// nothing. CheckLevelUp has to stay last: it fetches a token first, and from then on the client
// holds "new", while the cases before it expect "old".
TEST_F(WireForm, IsWhatServersExpect) {
    auto friendly = of<AddFriendRequestData>(R"({"FriendID":"wren","State":1})");
    auto reward = make<AdRewardEndGameRequestData>();
    struct Case {
        std::function<void()> call;
        const char* expected;
    } cases[] = {
        {[&] { out.AddFriend->Call(friendly); },
         "POST /shared/api/friend/AddFriend/ [Bearer  old] {\"Data\":{\"FriendID\":\"wren\",\"State\":1}}\n"},
        {[&] { out.UnFriend->Call(of<UnFriendRequestData>(R"({"FriendID":"wren"})")); },
         "POST /base/api/friend/UnFriend/ [Bearer  old] {\"Data\":{\"FriendID\":\"wren\"}}\n"},
        {[&] { out.GetFriend->Call(make<GetFriendRequestData>()); },
         "GET /shared/api/friend/GetFriend/ [Bearer  old] \n"},
        {[&] { out.WinComboReward->Call(); },
         "POST /base/api/reward/WinComboReward/ [Bearer  old] {\"Data\":null}\n"},
        {[&] { out.UpdateNickNameAndRegion->Call("Wren", "Norway", 2); },
         "POST /base/api/account/UpdateNicknameAndRegion/ [Bearer  old] "
         "{\"Data\":{\"Nickname\":\"Wren\",\"Region\":\"Norway\",\"AvatarId\":2,\"BorderId\":-1}}\n"},
        {[] { C_ApiManager::UpdateStatus("phone", 3); },
         "POST /base/api/account/UpdateStatus/ [] {\"Data\":{\"DeviceId\":\"phone\",\"Step\":3}}\n"},
        {[] { C_ApiManager::GetBattleData(); },
         "POST /base/api/data/GetBattleData/ [] {\"Data\":{\"User\":\"Stonepike\",\"Pass\":\"open "
         "sesame\"}}\n"},
        {[] { C_ApiManager::LogIAP(Ref<OrvaneProduct>(), 4); },
         "POST /base/api/pay/LogIAPFail/ [Bearer  old] "
         "{\"Data\":{\"product\":null,\"failureReason\":4},\"SubData\":\"me\"}\n"},
        {[] { C_ApiManager::BattleResult(nullptr); }, ""},
        {[&] { C_ApiManager::BoosterDoubleReward(reward); },
         "POST /base/api/reward/BoosterRewardEndGame/ [Bearer  old] {\"Data\":\"Mgh0aGUgZ2FtZQ==\"}\n"},
        {[&] { out.CheckLevelUp->Call(); },
         "GET "
         "/base/api/token/"
         "get?deviceID=phone&facebookID=&googleID=&gameCenterID=&buildID=build%20%26%20co&accountID= [] \n"
         "POST /shared/api/account/CheckLevelUpWithApp/ [Bearer  new] "
         "{\"Data\":{\"AppName\":\"the game\"}}\n"}};
    for (auto& c : cases) {
        sent.clear();
        c.call();
        EXPECT_EQ(sent, c.expected);
    }
    EXPECT_EQ(reward->AppName, "the game") << "the caller's record keeps it";
}

// Facebook goes before Google: with both f and g set, googleID is left empty. The Game Center id
// is left out even when it is set, and the account id is escaped, so a/1 becomes a%2F1.
TEST_F(WireForm, OfTokensNamesOneSignIn) {
    Config::GoogleID = "g";
    Config::GameCenterID = "never sent";
    Config::AccountID = "a/1";
    std::string end = "&gameCenterID=&buildID=build%20%26%20co&accountID=a%2F1 [] \n",
                google = "GET /base/api/token/get?deviceID=phone&facebookID=&googleID=g" + end,
                facebook = "GET /base/api/token/get?deviceID=phone&facebookID=f&googleID=" + end;
    C_ApiManager::GetAccessToken(false);
    EXPECT_EQ(sent, google);
    Config::FacebookID = "f";
    token = "\"\"";
    sent.clear();
    C_ApiManager::GetAccessToken(false);
    EXPECT_EQ(sent, facebook + facebook) << "an empty token is asked for once more";
}

TEST_F(WireForm, TellsTheTelemetryOfCallsButNotOfItsOwn) {
    std::string told;
    callRecorder = [&](const std::string& address, bool passed) {
        // Cuts off the listener's own address, whose port may differ from run to run.
        told += address.substr(listener.address().size()) + (passed ? " + " : " - ");
    };
    auto report = api::LogSessionInfo;
    const std::string path = report.path;
    report.path = path.c_str();  // the same text elsewhere, as not every linker makes one of two
    api::note(report, make<SessionInfoRequestData>());
    // The session report goes out unpacked, the tracking request after it gzipped. Neither may
    // turn up in told, which is compared as a whole at the end.
    EXPECT_EQ(encoding, "");
    api::call(api::GetTrackingSystem, make<GetTrackingConfigRequestData>());
    EXPECT_EQ(encoding, "gzip");
    C_ApiManager::GetAccessToken(false);
    api::call(api::GetChest);
    // With the listener gone the second GetChest fails, which gives the entry ending in a minus.
    listener.finish();
    api::call(api::GetChest);
    callRecorder = nullptr;
    EXPECT_EQ(told, "base/api/token/get + base/api/chest/GetChest/ + base/api/chest/GetChest/ - ")
        << "without the ids that open the account";
}
