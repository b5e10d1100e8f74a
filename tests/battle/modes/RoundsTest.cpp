/*
 * Tests how rounds are won and what kills set off: warnings, marks, medals and slow motion. The
 * fixture replaces a battle's rounds by ones that hold nothing but a quota, and kill reports
 * deaths to the bot manager without anyone dying, so counts are exact and nobody interferes. The
 * mode answers some reports at once and others at its next tick, and the tests rely on that
 * difference. Where a real body is needed, it is spawned by hand.
 */
#include "battle/modes/ModeDunecrestManager.h"
#include "battle/score/KillCombos.h"
#include "battle/score/UIBattleMedalManager.h"
#include "config/model/EnemyStats.h"
#include "config/rules/Find.h"
#include "config/rules/NamedBattle.h"
#include "server/GameServer.h"
#include "state/Config.h"
#include "state/ExtendedPlayerData.h"
#include "state/queries/Bots.h"
#include "tests/support/battle/BattleTest.h"

namespace game {

// Rounds that send nobody: the tests report the kills.
class RoundsTest : public BattleTest {
protected:
    void begin(std::vector<int> quotas, const std::string& battle = "mission-1") {
        step = 0.05;
        start(battle, [quotas](FightLevelConfig& level) {
            // The battle's own rounds are thrown away. Each quota becomes one round that awaits
            // that many soldiers and sends none.
            level.FightRounds = List<Ref<FightRoundConfig>>::empty();
            for (int quota : quotas) {
                auto round = make<FightRoundConfig>();
                round->BotStatConfig = List<Ref<BotSpawnConfig>>::empty();
                round->BotKilled = {{Soldier, quota}};
                level.FightRounds.add(round);
            }
        });
        mode = ModeDunecrestManager::Instance();
    }
    void kill(int count, int type = Soldier) {
        while (count--) BotManager::Instance()->SocketO_BotDie->Publish(type, 1, true);
    }

    Ref<BotNetwork> anyOf(EnemyType type) {
        for (auto& kind : ConfigDataHelper::GetBotStats())
            if (kind->Is(type)) return spawn(kind->Id);
        // Failing loudly is better here than a test that goes on without its enemy.
        throw Fault("no such enemy");
    }

    static constexpr int Soldier = 0, Tank = 5, Boat = 8, Barrel = 20, Jeep = 39;
    // A kind and not a type: the same number as Jeep above, but counted in another list. kill
    // takes types, spawn takes kinds.
    static constexpr int JetKind = 39;
    Ref<ModeDunecrestManager> mode;
};

TEST_F(RoundsTest, TheLastQuotaWinsAtTheNextTickAndTheMatchGoesOnForASecond) {
    begin({7, 3});
    float won = 0, ended = 0;
    mode->SocketO_MissionResult->AddListener([&](int) { won = world().time(); });
    mode->SocketO_MatchEnd->AddListener([&] { ended = world().time(); });
    kill(1);
    // Tanks are not in the quota, so nine of them change nothing. Of 7 soldiers 6 are left here,
    // and the warning begins with the next kill, at 5.
    kill(9, Tank);
    EXPECT_FALSE(mode->showWarning);
    kill(1);
    EXPECT_TRUE(mode->showWarning);
    kill(5);
    ASSERT_TRUE(until([&] { return mode->currentRound == 1 && mode->currentTime == 0; }));
    // The second round awaits only 3, yet the warning of the first must be gone when it begins.
    EXPECT_FALSE(mode->showWarning);
    EXPECT_FALSE(Config::PlayerData->PvEWin);
    auto left = spawn(JetKind);
    const int before = UIBattleMedalManager::Instance()->BattleScore;
    mode->MissionBotKilled = {{JetKind, 1}};
    EXPECT_FALSE(mode->PassMissionBotKilled());
    kill(3);
    // The quota is met, but the win is declared at the next tick and not within the report.
    EXPECT_FALSE(Config::PlayerData->PvEWin);
    ASSERT_TRUE(until([&] { return won > 0; }));
    EXPECT_TRUE(Config::PlayerData->PvEWin);
    pass(0.8);
    // Victory must not clear the field: a kill in the last second still counts for the mission and
    // the score.
    EXPECT_FALSE(left->Dead);
    left->BotTakeDamage(true, 1, left->Health, false);
    EXPECT_TRUE(mode->PassMissionBotKilled());
    EXPECT_EQ(UIBattleMedalManager::Instance()->BattleScore, before + 1);
    ASSERT_TRUE(until([&] { return ended > 0; }));
    // The second is measured in frames of 0.05, so about two of them are allowed as error.
    EXPECT_NEAR(ended - won, 1, 0.11);
}

TEST_F(RoundsTest, WhenFewAreLeftOnlyThoseAreMarkedWhoCount) {
    begin({7});
    auto soldier = anyOf(EnemyType::Rifleman);
    anyOf(EnemyType::Uncounted);
    std::vector<SceneObject*> marked;
    // Listening starts after both have been spawned, so that what is noted comes from the kills.
    // With 5 of 7 left the soldier is announced, and the uncounted one is not.
    BotManager::Instance()->SocketO_BotSpawn->AddListener(
        [&](Ref<SceneObject> unit) { marked.push_back(unit.get()); });
    kill(2);
    EXPECT_EQ(marked, std::vector{soldier->object()});
}

TEST_F(RoundsTest, NobodyWhomARoundWaitsForHasToBeSearchedFor) {
    std::set<int> awaited;
    range.server().between([&](auto&, auto& config) {
        for (auto& battle : NamedBattle::all(config)) {
            if (battle.entry) continue;
            const auto level = battle.level(config);
            // Gathers each type that some round of a named battle waits for, so a new battle is
            // covered without touching this test.
            for (auto& round : level->FightRounds)
                if (!find(round->BotStatConfig, &BotSpawnConfig::BossCount, 1))  // he is marked anyway
                    for (auto& [type, count] : round->BotKilled) awaited.insert(type);
        }
    });
    begin({99});
    for (int type : awaited)
        EXPECT_TRUE(BotManager::ConditionShowWarning(anyOf(EnemyType(type)), true)) << "type " << type;
    // Guards against passing because nothing was gathered.
    EXPECT_GT(awaited.size(), 20u);
}

TEST_F(RoundsTest, ALastEnemyThatNeverComesIsNotWaitedFor) {
    begin({2, 4});
    kill(1);
    // One soldier is still owed, but nobody is on the field to be killed, so the round has to end
    // by itself within 4.
    EXPECT_TRUE(until([&] { return mode->currentRound == 1; }, 4));
}

TEST_F(RoundsTest, TheLookForALastEnemyDoesNotReachIntoTheNextRound) {
    begin({1, 4});
    ASSERT_TRUE(until([&] { return mode->currentTime == 1; }));
    // The only soldier of the first round is killed just before its next second is full, while the
    // search for a missing last enemy may already be under way. Anything left of it would strike
    // in the next round.
    pass(0.9);
    kill(1);
    pass(6);
    EXPECT_EQ(mode->currentRound, 1);
    // All 4 are still owed: the wait of 6 neither ended the round nor took anything off its quota.
    EXPECT_EQ(mode->BotKilled.get(Soldier), 4);
}

TEST_F(RoundsTest, KillsOfOneSecondEarnOneMedal) {
    begin({99}, "mission-2");
    Config::PlayerData->CurrentDunecrestScore = 1;
    auto combos = world().create("Combos")->add<AchievementManager>();
    std::vector<MedalType> earned;
    combos->SocketO_ShowAchievement->AddListener([&](MedalType medal) { earned.push_back(medal); });
    // One frame lets the new component start and begin to listen before the first kill is
    // reported.
    frame();
    struct Kills {
        int count, type;
        bool blownUp = false;
    };
    using enum MedalType;
    // Read in pairs around a limit: 3 soldiers earn nothing, 4 do; a jeep needs 6 soldiers with
    // it, not 5. Order counts as well, since ten blown up before the boat earn Perfect and ten
    // after it nothing. Ten soldiers get a single medal, not also the one for four.
    const std::pair<std::vector<Kills>, std::vector<MedalType>> cases[] = {
        {{{3, Soldier}}, {}},
        {{{4, Soldier}}, {Goodjob}},
        {{{10, Soldier}}, {Welldone}},
        {{{10, Soldier, true}, {1, Boat}}, {Perfect}},
        {{{1, Boat}, {10, Soldier, true}}, {}},
        {{{3, Tank}}, {Excellent}},
        {{{1, Jeep}, {5, Soldier}}, {}},
        {{{1, Jeep}, {6, Soldier}}, {Welldone}}};
    for (auto& [kills, medals] : cases) {
        for (auto [count, type, blownUp] : kills)
            while (count--)
                BotManager::Instance()->SocketO_CheckAchievement2->Publish(type, type == Soldier ? 1 : 50,
                                                                           blownUp);
        // Longer than the second in which kills are added up, so the cases cannot run into each
        // other.
        pass(1.2);
        // The list is emptied while it is compared, ready for the next case.
        EXPECT_EQ(std::exchange(earned, {}), medals) << kills[0].count << " of type " << kills[0].type;
    }
}

TEST_F(RoundsTest, ABlastThatTakesAVehicleAlongSlowsTheBattleButNeverEndsAPause) {
    begin({99});
    auto destroyed = [](int type) {
        BotManager::Instance()->SocketO_CheckSlowmotion->Publish(type, 50, true);
    };
    destroyed(Tank);
    pass(1);
    // A second after the first blast this one stands alone, and time runs on as usual. The third
    // follows at once and makes a pair, which slows it to 0.3.
    destroyed(Tank);
    EXPECT_EQ(world().timeScale(), 1);
    destroyed(Tank);
    EXPECT_EQ(world().timeScale(), 0.3f);
    pass(5.2);
    EXPECT_EQ(world().timeScale(), 1);

    destroyed(Barrel);
    destroyed(Tank);
    EXPECT_EQ(world().timeScale(), 0.3f);
    // A pause set during slow motion. When the slow motion runs out, it must not put the scale
    // back to 1 and so end the pause.
    world().setTimeScale(0);
    pass(6);
    EXPECT_EQ(world().timeScale(), 0);
}

}
