/*
 * Calls the game's network layer against the session's test server and checks what the caller gets
 * when an answer is lost, damaged, late or refused. A test puts a trouble on server->troubles
 * under an operation's name, makes the call, then looks at the response, the gold, the token or
 * the clock. Several tests change process-wide state such as api::patience or callRecorder and put
 * it back at the end, since later tests share it.
 */
#include "engine/Log.h"
#include "engine/thread/Future.h"
#include "framework/dispatch/CallRecorder.h"
#include "tests/support/Frames.h"
#include "tests/support/server/GameSession.h"
#include "tests/support/server/Talker.h"

using namespace game;
using server::Trouble;

class ServerCall : public GameSession {
protected:
    // A purchase of 5 gold, by an operation that is sent again after an empty answer or by one that is not.
    bool buy(bool resends) {
        // A copy, so that changing resends and deal here leaves the shared api::BuyBooster as it
        // was.
        auto operation = api::BuyBooster;
        operation.resends = resends;
        operation.deal = api::Deal::Event;  // each is another one
        auto request = make<BuyBoosterRequestData>();
        request->BoosterID = request->Amount = 1;
        response = api::call(operation, request);
        // True means that an answer came, not that the purchase went through: a reply with code
        // 628 counts as well.
        return bool(response);
    }
    Response<BuyBoosterResponseData> response;
};

TEST_F(ServerCall, BuysOnceWhateverHappensToTheAnswer) {
    // The gold tells a lost request from a lost answer. After CutBefore the single sending buys
    // nothing and the repeated one buys once, so bought is 1. After CutAfter both purchases are
    // booked though the second caller hears nothing, so 10 gold go; a repeat that was booked twice
    // would make it 15.
    struct Case {
        const char* what;
        Trouble::Kind trouble;
        int value;
        bool isAnsweredAgain, isAnsweredOnce;  // with and without a second sending
        int bought;                            // of these two
    } cases[] = {{"no body", Trouble::Empty, 0, true, false, 1},
                 {"HTTP error", Trouble::Status, 500, true, false, 1},
                 {"token refused", Trouble::Token, 0, true, true, 2},
                 {"cut before", Trouble::CutBefore, 0, true, false, 1},
                 {"cut after", Trouble::CutAfter, 0, true, false, 2},
                 {"not gzipped", Trouble::Plain, 0, true, false, 2},
                 {"no JSON", Trouble::NotJson, 0, true, false, 1},
                 {"wrong shape", Trouble::WrongShape, 0, false, false, 0},
                 {"refused", Trouble::Code, 628, true, true, 0},
                 {"unknown code", Trouble::Code, 650, true, true, 0},
                 {"no data", Trouble::NoData, 0, true, true, 2}};
    for (auto& c : cases) {
        SCOPED_TRACE(c.what);
        auto before = player()->info().Gold;
        server->troubles.set("BuyBooster", {c.trouble, c.value});
        EXPECT_EQ(buy(true), c.isAnsweredAgain);
        // Set anew because one request uses the trouble up, which is also why the second sending
        // inside buy(true) gets through.
        server->troubles.set("BuyBooster", {c.trouble, c.value});
        EXPECT_EQ(buy(false), c.isAnsweredOnce);
        if (c.trouble == Trouble::Code) EXPECT_EQ(int(response->ReturnCode), c.value);
        EXPECT_EQ(player()->info().Gold, before - 5 * c.bought);
    }
}

// An answer that arrives but cannot be read throws Fault, while a connection cut after the request
// is tried again. An empty answer to GetChest is neither: the call returns nothing.
TEST_F(ServerCall, TellsAGarbledGetToTheCaller) {
    for (auto trouble : {Trouble::Plain, Trouble::NotJson}) {
        server->troubles.set("GetInfoCurrency", {trouble});
        EXPECT_THROW(api::call(api::GetInfoCurrency), Fault);
    }
    server->troubles.set("GetInfoCurrency", {Trouble::CutAfter});
    EXPECT_TRUE(api::call(api::GetInfoCurrency)) << "asked again";
    server->troubles.set("GetChest", {Trouble::Empty});
    EXPECT_FALSE(api::call(api::GetChest)) << "this one is asked once";
    server->troubles.set("LinkDeviceToSocial", {Trouble::WrongShape});
    EXPECT_THROW(api::call(api::LinkDeviceToSocial, make<LinkDeviceToSocialRequestData>()), Fault);
}

// Packed data that is missing hides the code, but for two operations.
TEST_F(ServerCall, NeedsTheDataOfPackedReplies) {
    for (auto* name : {"GetProfile", "GetAccount", "GoldRewardEndGame"})
        server->troubles.set(name, {Trouble::Code, 639});
    EXPECT_FALSE(api::call(api::GetProfile));
    EXPECT_EQ(api::call(api::GetAccount)->ReturnCode, ReturnCode::AccountRestricted);
    EXPECT_EQ(C_ApiManager::GoldDoubleReward(make<AdRewardEndGameRequestData>())->ReturnCode,
              ReturnCode::AccountRestricted);
}

TEST_F(ServerCall, FetchesANewTokenWhenTheOldOneMayHaveExpiredOrIsRefused) {
    int refusals = 0;
    // The recorder refers to a local variable, so it must be taken away before the test returns.
    callRecorder = [&](const std::string&, bool passed) { refusals += !passed; };
    struct Case {
        float secondsSinceAnswer;
        int refusals;
    };
    // The limit lies just above 180 seconds since the last answer. At 0 and 180 the expired token
    // is still sent, refused once and replaced; at 181 a new one is fetched first, so nothing is
    // refused.
    for (auto& c : {Case{0, 1}, Case{180, 1}, Case{181, 0}}) {
        SCOPED_TRACE(c.secondsSinceAnswer);
        refusals = 0;
        C_ApiManager::accessToken = "expired";
        RequestResponeHandler::CurrentTime += c.secondsSinceAnswer;
        EXPECT_TRUE(api::call(api::GetChest)) << "though other failures of it are final";
        EXPECT_EQ(refusals, c.refusals);
    }
    callRecorder = nullptr;
}

TEST_F(ServerCall, AnOutageThatCostTheTokenIsOverWithTheNextCall) {
    auto loseToken = [&] {
        // The token request has to fail too, or the client could get a new token at once. The -1
        // keeps both troubles in place until clear().
        for (auto* operation : {"get", "GetInfoCurrency"})
            server->troubles.set(operation, {Trouble::CutBefore, 0, 0, -1});
        EXPECT_FALSE(api::call(api::GetInfoCurrency));
        server->troubles.clear();
        EXPECT_EQ(C_ApiManager::accessToken, "");
    };
    loseToken();
    EXPECT_TRUE(api::call(api::GetAccount));
    loseToken();
    EXPECT_TRUE(buy(false));
    loseToken();
    EXPECT_TRUE(api::callRaw(api::GetBotName, make<APIGetBotNameRequestData>()));
}

TEST_F(ServerCall, OnTheMainThreadOfTheGameIsAnError) {
    // The empty id set at the end belongs to no running thread, which switches the check off
    // again.
    api::mainThread = std::this_thread::get_id();
    engine::LogCapture log;
    auto work = engine::startFuture([] { return api::call(api::GetChest); });
    EXPECT_TRUE(framesUntil([&] { return work->isDone(); }));
    EXPECT_EQ(log.errors(), 0);
    api::call(api::GetChest);
    EXPECT_EQ(log.errors(), 1);
    api::mainThread = {};
}

TEST_F(ServerCall, ASilentServerIsGivenUpAfterTheTimeOfTwoAnswers) {
    // In seconds: two waits of 0.4 make 0.8, within the 1.2 allowed below, and a third would use
    // that up.
    api::patience = 0.4;
    for (auto* operation : {"get", "BuyBooster"}) {
        server->troubles.set(operation, {Trouble::Slow, 1000, 0, -1});
        RequestResponeHandler::CurrentTime += 181;  // a new token comes first, and again before a second try
        auto begun = std::chrono::steady_clock::now();
        EXPECT_FALSE(buy(true));
        EXPECT_LT(std::chrono::steady_clock::now() - begun, std::chrono::milliseconds(1200)) << operation;
    }
    server->troubles.clear();
    server->troubles.set("BuyBooster", {Trouble::Slow, 1000});
    EXPECT_TRUE(buy(true)) << "sent a second time after a time-out";
    api::patience = 15;
}

TEST_F(ServerCall, SetsTheClockByTheServersDate) {
    api::call(api::GetInfoCurrency);
    EXPECT_EQ(RequestResponeHandler::UtcNow(), now_);
    auto before = now_;
    // Moves now_ on, so that a date kept from before can be told from one newly read.
    wait(5);
    for (auto trouble : {Trouble::NoDate, Trouble::BadDate}) {
        server->troubles.set("GetInfoCurrency", {trouble});
        api::call(api::GetInfoCurrency);
        EXPECT_EQ(RequestResponeHandler::ServerTime, before);
    }
    api::call(api::GetInfoCurrency);
    EXPECT_EQ(RequestResponeHandler::UtcNow(), now_);
}

TEST_F(ServerCall, SetsTheClockByTheHub) {
    Talker talker(server->port(), "phone");
    wait(60);
    RequestResponeHandler::CurrentTime += 600;
    talker.call("GetTime", Talker::Json::array());
    for (auto& call : talker.news())
        if (call["M"] == "SetTime") RequestResponeHandler::SetTime(call["A"][0].get<std::string>());
    EXPECT_EQ(RequestResponeHandler::UtcNow(), now_);
    RequestResponeHandler::CurrentTime += 90;
    // UtcNow counts on from the last date set. An unreadable date is not taken over, yet the count
    // starts again from the old one, so the 90 seconds just added are gone.
    for (auto* date : {"", "2026-05-04 at noon"}) RequestResponeHandler::SetTime(date);
    EXPECT_EQ(RequestResponeHandler::UtcNow(), now_) << "what cannot be read brings the last date back";
}
