/*
 * These tests drive the battle's clock through its sockets and watch what follows from it: the end
 * panel, the warnings, the dropped pickups and the report to the server. A test starts the battle
 * with begin(), changes the configuration before it shows the clock, and then lets time pass. The
 * end can be asked for more than once, and it must have its effect only once.
 */
#include "HudTest.h"
#include "battle/loot/BoosterDropManager.h"
#include "battle/loot/ObjectPool_Pickup.h"
#include "battle/score/PlayerStats.h"
#include "battle/session/GameClient.h"
#include "config/model/Battle.h"
#include "config/model/Maps.h"
#include "framework/dispatch/RequestResponeHandler.h"
#include "server/GameServer.h"
#include "state/queries/Battle.h"

namespace game {

TEST_F(HudTest, TheClockCountsDownAndEndsTheMatchOnce) {
    begin();
    auto& clock = *hud->UITime;
    int ends = 0;
    // An end is counted only if the condition for it does not yet say that the match is over.
    clock.SocketO_GameEnd->AddListener([&] { ends += !clock.SocketO_ConditionMatchEnd->Call(); });
    SetActive(hud->UITime, true);
    clock.SocketO_AddMoreTime->Call(12);
    pass(1.2);
    // 12 - 1.2 = 10.8 s are left, which is rounded up to 11. After 2 more seconds 8.8 are left,
    // and the urgent sign is on.
    EXPECT_EQ(clock.SocketO_GetLifeTime->Call(), 11);
    EXPECT_FALSE(widget("Urgent")->isActive());
    pass(2);
    EXPECT_TRUE(widget("Urgent")->isActive());
    ASSERT_TRUE(until([&] { return IsShown(hud->UIEndGame); }, 13));
    // This second end comes after the clock's own and must not be counted.
    clock.SocketO_MatchEnd->Call();
    EXPECT_EQ(ends, 1);

    // Seconds are rounded up before they are split, so 59.5 becomes a full minute, and a negative
    // time shows as zero.
    for (auto [seconds, shown] : {std::pair{125.f, "02:05"}, {59.5f, "01:00"}, {-3.f, "00:00"}}) {
        clock.UpdateLevelTimer(seconds);
        EXPECT_EQ(clock.timeTxt->text(), shown);
    }
}

TEST_F(HudTest, ARoundOfTheClockDropsByTimeElapsedAndWarnsByTimeLeft) {
    begin();
    BoosterDropManager::Instance()->MapPickup = false;
    // The drop goes by the time since the round began: nothing at 2.5 s, a pickup at 3.5 s. The
    // warning goes by the seconds that are left.
    ConfigDataHelper::GetPackageDropConfig()[0]->StartTime = 3;
    ConfigDataHelper::GetFinderConfig()->PVEWarningTimes = {395};
    auto& clock = *hud->UITime;
    std::vector<int> warnedAt;
    clock.SocketO_ShowWarning->AddListener([&] { warnedAt.push_back(clock.SocketO_GetLifeTime->Call()); });
    SetActive(hud->UITime, true);
    frame();
    // A round starts by the server's clock and ticks by the device's: here they agree.
    RequestResponeHandler::ServerTime = DateTime::utcNow();
    RequestResponeHandler::ApiGetTime = RequestResponeHandler::CurrentTime;
    clock.SocketO_NewRound->Call(0);
    pass(2.5);
    EXPECT_FALSE(world().find<ObjectPool_Pickup>());
    pass(1);
    EXPECT_TRUE(world().find<ObjectPool_Pickup>());
    pass(4);
    EXPECT_EQ(warnedAt, std::vector{395});
}

TEST_F(HudTest, SkippingTheLastSecondsWhileTheReportFailsCostsOneAttempt) {
    begin();
    expectedError = "SendBattleResult";
    range.server().troubles.set("SendBattleResult", {.kind = server::Trouble::CutBefore, .times = -1});
    int troubles = 0;
    GameClient::Instance()->ShowPopupOkWithAction->AddListener([&](Text, Action<void()>) { ++troubles; });
    hud->UITime->SocketO_MatchEnd->Call();
    // The skip follows the end at once, so both want the result sent. Together they may cause only
    // one message.
    hud->UITime->Skip5sButtonClick();
    EXPECT_TRUE(IsShown(hud->UIEndGame));
    ASSERT_TRUE(until([] { return Config::PlayerStats->sendError; }));
    pass(3);
    EXPECT_EQ(troubles, 2);  // the death camera counts for itself
}

}
