/*
 * Plays whole battles one after another and checks what the way into the next one carries over:
 * the mission number, the replay flag, the reward, the memory in use. A test starts a mission and
 * lets win() kill enemies until the end screen is up. From there fightOn() goes straight into
 * another battle, while leave() returns to the menus and ends once C_UIManager exists, which the
 * tests of quests and ranked battles then use.
 */
#include "account/C_DataManager.h"
#include "app/script/Seen.h"
#include "battle/modes/ModeDunecrestManager.h"
#include "battle/results/UIEndGame.h"
#include "battle/score/PlayerStats.h"
#include "battle/score/UIBattleMedalManager.h"
#include "battle/session/GameClient.h"
#include "config/model/Dunecrest.h"
#include "config/model/Missions.h"
#include "config/model/Rewards.h"
#include "state/Config.h"
#include "state/ExtendedPlayerData.h"
#include "state/queries/Battle.h"
#include "state/queries/Dunecrest.h"
#include "switchboard/C_UIManager.h"
#include "tests/battle/session/SessionTest.h"
#include <malloc.h>

namespace game {

// From one battle to the next, by all the ways that a player has.
class WaysInTest : public SessionTest {
protected:
    // Whoever shows falls at once.
    void win() {
        ASSERT_TRUE(until(
            [] {
                auto bots = BotManager::Instance();
                // Goes through a copy, so a death that changes Bots cannot upset the loop.
                for (auto& bot : bots->Bots.copy())
                    if (bot->isRunning() && !bot->Dead && !bot->Stats()->IsFriend)
                        bot->BotTakeDamage(true, 1, 9999, false);
                // The end screen alone is not enough: the result must also have been sent before a
                // test moves on.
                return world().find<UIEndGame>() && Config::PlayerStats->sendSuccess;
            },
            300));
        closeNews();
    }
    void fightOn(const char* button) {
        touch(button);
        awaitBattle();
    }
    void leave() {
        ASSERT_TRUE(until([this] {
            const app::Seen seen;
            // Touches at most one button per check, the first found in this order, and then looks
            // at the screen afresh, because a touch may change what is there.
            for (const char* name : {"btn_Ok", "ContinueBtn", "MenuBtn"})
                if (auto* button = seen.find(name)) {
                    touch(button->area.middle());
                    break;
                }
            return bool(world().find<C_UIManager>());
        }));
        closeNews();
        if (shows("E_LFeature")) Input::get().press(Key::Back);
        pass(1);
    }
};

TEST_F(WaysInTest, TheNextMissionIsNewAndARematchIsAReplay) {
    start("mission-1");
    win();
    fightOn("NextBtn");
    EXPECT_EQ(client().GetDunecrestId(), 2);
    EXPECT_FALSE(client().rePlay);
    EXPECT_FALSE(me().PvEWin);
    win();
    fightOn("RematchBtn");
    EXPECT_EQ(client().GetDunecrestId(), 2);
    EXPECT_TRUE(client().rePlay);
    EXPECT_GT(me().CurrentDunecrestStar, 0);
    EXPECT_EQ(world().timeScale(), 1);
}

TEST_F(WaysInTest, AQuestLeadsToTheMissionSelectedLast) {
    start("mission-1");
    win();
    leave();
    // Selects the first mission directly. It has been won already, so the quest must lead to
    // mission 1 as a replay.
    client().SetMyFightConfig(ConfigDataHelper::GetDunecrestConfigByScore(0), 0, ModeType::Dunecrest);
    world().find<C_UIManager>()->ShowQuest();
    touchText("BATTLE");
    touch("btn_Ok");
    awaitBattle();
    EXPECT_EQ(client().GetDunecrestId(), 1);
    EXPECT_TRUE(client().rePlay);
}

TEST_F(WaysInTest, AQuestLeadsToNoMissionThatIsLocked) {
    start("mission-1");
    win();
    leave();
    // After mission 1 is won the first quest must open mission 2, and after that win the second
    // must open 3, though a locked node was touched just before.
    for (int mission = 2; const char* locked : {"Node5", "Ranked"}) {  // looked at last
        touch(locked);
        world().find<C_UIManager>()->ShowQuest();
        touchText("BATTLE");
        touch("btn_Ok");
        awaitBattle();
        EXPECT_EQ(client().GetDunecrestId(), mission++) << locked;
        EXPECT_FALSE(client().rePlay);
        win();
        leave();
    }
}

TEST_F(WaysInTest, ARankedBattleChosenByItsMapIsNotTheMissionPlayedBefore) {
    start("mission-1");
    win();
    leave();
    me().SetPvpMapName("scene_Dunecrest1");
    me().ChoosePVPMode();
    world().find<C_UIManager>()->ShowMatchMaking();
    awaitBattle();
    EXPECT_EQ(ModeDunecrestManager::Instance()->GetRound().second, 12);
}

TEST_F(WaysInTest, ARankedBattlePaysHalfAsMuchAgainAsItsRewardWhateverMissionWasLookedAt) {
    start("mission-9");
    win();
    leave();
    for (const char* node : {"Node9", "Node1"}) {  // with stars, and without
        touch("Region1");
        touch(node);
        const int stars = me().CurrentDunecrestStar;
        touch("Ranked");
        touch("PlayBtn");
        awaitBattle();
        EXPECT_EQ(client().GetScaleWithStar(), ConfigDataHelper::GetStarConfig(4)) << "if it is lost";
        win();
        // Multiplies before dividing, so a minimum of 50 must pay 75.
        EXPECT_EQ(UIBattleMedalManager::Instance()->GetWinCash(),
                  client().myFightConfig->Rewards[0]->QuantityMin * 3 / 2)
            << node << " has " << stars;
        leave();
    }
}

TEST_F(WaysInTest, FiftyBattlesLeaveNothingBehind) {
    constexpr int Warm = 10;  // by then caches, quests and medals have settled
    start("mission-1");
    int64_t objects = 0, bytes = 0;
    // Runs 60 battles: 10 to warm up and 50 that are measured. A failed ASSERT inside win()
    // returns from win() alone, so the loop has to ask for it.
    for (int battle = 1; battle <= 50 + Warm && !HasFatalFailure(); ++battle) {
        Input::get().keyDown(Key::MouseLeft);
        pass(5);
        Input::get().keyUp(Key::MouseLeft);
        win();
        me().IsUnlimitEnery = true;
        fightOn("RematchBtn");
        if (battle != Warm) continue;
        // Taken just after a rematch has begun, as are the final figures, so both describe the
        // same moment of a battle.
        objects = memory::countObjects();
        bytes = int64_t(mallinfo2().uordblks);
    }
    EXPECT_LT(memory::countObjects() - objects, 50) << "not one for each battle";
    // Allows 2 MiB over 50 battles, about 42 kB for each.
    EXPECT_LT(int64_t(mallinfo2().uordblks) - bytes, 2 << 20);
}

}
