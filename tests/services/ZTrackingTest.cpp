/*
 * Drives the tracking component against a local web server and checks which reports reach it. A
 * test fills in the settings, calls start() to have them fetched by a new component, causes some
 * game events and then collects the posts with sent(). The server's handler adds to the list of
 * posts that the test empties, so both take the lock. Settings and return code must be set before
 * start(), which turns them into the server's answer. The tests cover refused settings, scene
 * changes, time away, steps and calls, and timed updates.
 */
#include "services/ZTracking.h"
#include "codec/Json.h"
#include "config/model/api/Versions.h"
#include "config/settings/ServiceSettings.h"
#include "engine/net/Http.h"
#include "engine/thread/Future.h"
#include "framework/dispatch/CallRecorder.h"
#include "net/api/C_ApiManager.h"
#include "net/api/ServerCall.h"
#include "tests/services/ServicesTest.h"
#include "tests/support/WebServer.h"

using namespace game;

namespace {

// A server that says what it wants to hear, and keeps what it is told.
class ZTrackingTest : public ServicesTest {
protected:
    WebServer server;
    Ref<GetTrackingConfigResponseData> settings = make<GetTrackingConfigResponseData>();
    ReturnCode code = ReturnCode::OK;
    // Guards posts, which the request handler fills while the test may be reading or emptying it.
    std::mutex lock;
    std::vector<std::string> posts;
    // Written in start() before the component exists, so the handler has the finished text when
    // the question arrives.
    std::string answer;
    Ref<ZTracking> tracking;

    ZTrackingTest() {
        server.Post("/api/tracking/GetTrackingSystem/",
                    [this](auto&, auto& response) { response.set_content(answer, "application/json"); });
        server.Post("/api/analytic/LogSessionInfo/", [this](auto& request, auto&) {
            std::lock_guard guard(lock);
            posts.push_back(request.body);
        });
        // The page ends in a line break, yet the tests expect a region of plain "VN", so the break
        // has to be trimmed off.
        server.Get("/country", [](auto&, auto& response) { response.set_content("VN\r\n", "text/plain"); });
        server.start();
        C_ApiManager::baseAddress = C_ApiManager::sharedAddress = server.address();
        ServiceSettings service;
        service.countryAddress = server.address("/country");
        ServiceSettings::set(service);
    }
    void start() {
        auto response = make<HttpResponse<GetTrackingConfigResponseData>>();
        response->ReturnCode = code;
        response->Data = settings;
        answer = codec::toJson(response);
        tracking = object->add<ZTracking>();
        // The region becoming known shows that the country page was answered. That alone doesn't
        // mean the other exchanges are over, hence the settle() that follows.
        ASSERT_TRUE(framesUntil([&] { return !tracking->SessionTrack->info->region.isNull(); }));
        settle();
        std::lock_guard guard(lock);
        posts.clear();  // the question for the settings may have ended after they took effect
    }
    // Until no exchange is under way, and its end has reached the game.
    void settle() {
        // Counts quiet frames in a row. One busy frame sets it back to 0, and 21 quiet ones are
        // needed, so a short gap between two exchanges isn't mistaken for the end.
        int idle = 0;
        EXPECT_TRUE(
            framesUntil([&] { return (idle = Http::isBusy() || FutureBase::isBusy() ? 0 : idle + 1) > 20; }));
    }
    // The next posts by kind, as they reached the server, in any order.
    std::map<UpdateType, Ref<SessionInfoRequestData>> sent(size_t count) {
        auto arrived = [&] {
            std::lock_guard guard(lock);
            return posts.size() >= count;
        };
        EXPECT_TRUE(framesUntil(arrived));
        // Waiting on after the wanted number has arrived lets surplus posts come in and fail the
        // count below. This is also what gives sent(0) its meaning, as its first wait is over at
        // once.
        settle();
        std::lock_guard guard(lock);
        EXPECT_EQ(posts.size(), count);
        std::map<UpdateType, Ref<SessionInfoRequestData>> all;
        // The list is emptied here, so the next sent() counts from zero.
        for (auto& post : std::exchange(posts, {})) {
            auto request = codec::fromJson<HttpRequest<SessionInfoRequestData>>(post)->Data;
            // Of two posts of the same kind the later one stays in the map. The count above is
            // taken from the list, so it still includes both.
            all[request->updateType] = request;
        }
        return all;
    }
};

}

TEST_F(ZTrackingTest, TheServerHearsNothingThatItDoesNotAskFor) {
    settings->isUsingTracking = settings->isTrackingRealtime = true;
    // The settings ask for tracking, but the answer carries a failing code, so they must not take
    // effect. The region is still found, as it comes from another page.
    code = ReturnCode(500);
    start();
    w.changeScene("Menu", [] {});
    recordStep("Step", true);
    callRecorder("http://address", true);
    EXPECT_EQ(tracking->SessionTrack->info->region, "VN");
    EXPECT_TRUE(sent(0).empty());
    EXPECT_TRUE(tracking->SessionTrack->sceneSessions.isEmpty());
}

TEST_F(ZTrackingTest, ScenesArePostedWithThePhoneOnceAndWithoutTheTimeAway) {
    settings->isUsingTracking = settings->isUsingSentry = true;
    start();
    EXPECT_TRUE(phone.analytics.crashReports);
    ZTracking::Instance()->SetAccount("account-7", "");
    w.changeScene("Menu", [] {});
    auto first = sent(3);  // the scene before has ended, too
    EXPECT_EQ(first[UpdateType::SystemInfo]->systemInfo->model, phone.phone.model);
    auto full = first[UpdateType::Full];
    EXPECT_EQ(full->deviceId, phone.phone.id);
    EXPECT_EQ(full->sessionInfo->info->accountId, "account-7");
    EXPECT_EQ(full->sessionInfo->info->region, "VN") << "the account had none";
    EXPECT_EQ(full->sessionInfo->info->lastScene, "Menu");

    double before = w.realTime();
    w.tellApplication([](Component& c) { c.onFocus(false); });
    sent(1);
    // The clock moves on by 100 seconds between losing and regaining focus. Those seconds must be
    // missing from the played time.
    w.addRealTime(100);
    w.tellApplication([](Component& c) { c.onFocus(true); });
    w.changeScene("Battle", [] {});
    full = sent(2)[UpdateType::Full];  // one for leaving, one for coming
    tracking->OnEndSession();
    // The expected value is the whole real time less the 100 seconds away, with one second of
    // tolerance.
    EXPECT_NEAR(tracking->SessionTrack->info->totalPlayedTime, w.realTime() - 100, 1);
    auto scenes = tracking->SessionTrack->sceneSessions;
    ASSERT_EQ(scenes.size(), 2);
    // A scene's end is a point on the real clock, so here the time away does count.
    EXPECT_GE(scenes[0]->endTime, before + 100);
}

TEST_F(ZTrackingTest, StepsAndCallsAreToldAsTheyEndAndReportsOfReportsAreNot) {
    settings->isTrackingRealtime = true;
    // Recorded before the component exists, so it must not turn up later: the list in the next
    // post is checked to hold one entry.
    recordStep("before anybody listens", true);
    start();
    recordStep("C_ApiManager_InitAPI", false);
    auto step = sent(1)[UpdateType::Func]->sessionInfo->functionProcess;
    ASSERT_EQ(step.size(), 1);
    EXPECT_EQ(step[0]->functionName, "C_ApiManager_InitAPI");
    EXPECT_EQ(step[0]->functionResult, FuncResult::Failed);
    startFuture([] { api::call(api::GetVersion, make<GetVersionRequestData>()); });
    // Posting a report is itself a call to the server. If that were reported too, more than one
    // post would arrive while sent(1) settles.
    auto call = sent(1)[UpdateType::API]->sessionInfo->apiProcess;
    EXPECT_EQ(call[0]->apiResult, APIResult::RequestFail) << "this server has no such page";
    EXPECT_TRUE(call[0]->apiName.view().ends_with("api/data/GetVersion/")) << call[0]->apiName.view();
}

TEST_F(ZTrackingTest, UpdatesComeInTheServersIntervalOnceThereIsAScene) {
    settings->isUsingTracking = true;
    settings->interval = 10;
    start();
    // 45 frames of 0.3 seconds are 13.5 seconds, more than the interval of 10, and still nothing
    // may be sent while there is no scene.
    frames(45, 0.3);
    EXPECT_TRUE(sent(0).empty());
    w.changeScene("Menu", [] {});
    sent(3);
    frames(30, 0.3);
    auto update = sent(2);
    EXPECT_EQ(update[UpdateType::SceneSession]->sessionInfo->sceneSessions.size(), 1);
    EXPECT_FALSE(update[UpdateType::SceneSession]->sessionInfo->info);
    // The 13.5 seconds before the scene and the 9 after it make 22.5, so the played time passes 20
    // only if it also counts the time before the first scene.
    EXPECT_GT(update[UpdateType::Info]->sessionInfo->info->totalPlayedTime, 20);
}
