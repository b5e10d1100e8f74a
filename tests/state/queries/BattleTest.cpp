/*
 * Checks the queries that a battle is set up and paid out by: enemy stats, kill counts, scales,
 * prices, medal rewards, map positions, modes and missions. Each test loads a configuration from
 * text and sets fields of the shared player, such as the mode or the score, because many queries
 * choose their table by those. The same call can therefore give another answer after one field
 * changes. A captured log separates an ordinary gap in the data, which is silent, from one that
 * must be reported.
 */
#include "config/model/Battle.h"
#include "config/model/Bots.h"
#include "config/model/Dunecrest.h"
#include "config/model/EnemyStats.h"
#include "config/model/Features.h"
#include "config/model/Maps.h"
#include "config/model/Missions.h"
#include "config/model/Modes.h"
#include "engine/Log.h"
#include "state/queries/Battle.h"
#include "state/queries/Bots.h"
#include "state/queries/Dunecrest.h"
#include "state/queries/Maps.h"
#include "state/queries/Modes.h"
#include "tests/state/queries/QueriesTest.h"
#include "text/Phrase.h"

using namespace game;
using namespace game::ConfigDataHelper;

using BattleQueries = QueriesTest;

// ---- enemies

TEST_F(BattleQueries, OverridesSetNamedMembers) {
    // Names and values are matched by position, so for level 3 health gets 0, moveSpeed 1.5 and
    // IsFriend 2. A name that no member has is passed over along with its value. The second pair
    // of DataName and BotLevel describes bot 2.
    configure(R"(BotArrayConfig
  DataName List=health,moveSpeed,IsFriend,noSuchMember,Model,bravery
  BotLevel
    Dictionary 3=0,1.5,2,7,12
    Models 3=Tank
  BotLevelRank
    Dictionary 3=40
  BotLevelTut
    Dictionary 3=50
  DataName List=IconType
  BotLevel
    Dictionary 3=0)");
    auto stats = GetBotStatFromBotArrayConfig(1, 3);
    EXPECT_EQ(stats->health, -100) << "stands for 0";
    EXPECT_EQ(stats->moveSpeed, 1.5f);
    EXPECT_TRUE(stats->IsFriend);
    EXPECT_EQ(stats->Model, "Tank") << "not the number 12";
    EXPECT_EQ(stats->bravery, 0) << "there are more names than values";

    player().ModeType = ModeType::RankDunecrestSolo;
    // The ranked and tutorial tables give one value, which goes to the first name, health.
    EXPECT_EQ(GetBotStatFromBotArrayConfig(1, 3)->health, 40);
    player().ModeType = ModeType::Tutorial;
    EXPECT_EQ(GetBotStatFromBotArrayConfig(1, 3)->health, 50);
    player().ModeType = ModeType::Campaign;

    LogCapture log;
    // Bots are counted from 1 and there are two, so these ids lie outside. They and an unlisted
    // level give null without an error.
    for (int id : {-1, 0, 3}) EXPECT_FALSE(GetBotStatFromBotArrayConfig(id, 3)) << id;
    EXPECT_FALSE(GetBotStatFromBotArrayConfig(1, 4));
    EXPECT_EQ(log.errors(), 0);
    // The 0 is turned into -100 here as well, and that can't be stored in IconType. The whole
    // result is then null and the error is logged.
    EXPECT_FALSE(GetBotStatFromBotArrayConfig(2, 3)) << "-100 does not fit an icon";
    EXPECT_TRUE(log.has("GetBotStatFromBotArrayConfig "));
}

TEST_F(BattleQueries, KillsCountCarriedTroops) {
    // Two bots of type 4 each carry three of type 0, so 2 and 2 * 3 = 6 kills are due. BotKilled
    // claims 5 of type 0 and one of a type 9 that never appears, to make the check below fail in
    // both ways.
    configure(R"(BotStats Id=1 Type=4
BotStats Id=2 Type=0
BattleConfig.TutorialConfig.FightLevelConfig
  FightRounds
    BotKilled 4=2 0=5 9=1
    BotStatConfig StatId=1 WeightCount=2
      BotExtend
        CarryAttributes Amount=3 BotStatConfig=2*1
        CarryAttributes Amount=1)");
    auto level = GetTutorialConfig()->FightLevelConfig;
    LogCapture log;
    auto kills = BotKilledByBotStatConfig(level->FightRounds[0]->BotStatConfig);
    EXPECT_EQ(kills[4], 2);
    EXPECT_EQ(kills[0], 6);
    // The second CarryAttributes names no bot. It is logged by its index and adds nothing to the
    // count.
    EXPECT_TRUE(log.has("BotId 1  Lỗi bot index 0 CarryAttributes index 1"));
    // Compares the configured kills with the counted ones key by key and reports in the log, so
    // the lines there are the result to check.
    CheckEnemy(level, 0, 0);
    for (auto* line : {" ====> START ROUND 0", "BotKilled -> PASS key 4 value 2",
                       "BotKilled -> FAIL key 0 value1: 5, value2: 6. ==> SỐ CẦN GIẾT NHỎ HƠN",
                       "BotKilled -> FAIL NO KEY 9. ==> "})
        EXPECT_TRUE(log.has(line)) << line;
}

// ---- rules

TEST_F(BattleQueries, ScalesAndPricesOfABattle) {
    configure(R"(BattleConfig
  StarConfig Star1=1 Star2=0.8 Star3=0.6 Star0=0.1 Win=0.4 Lose=0.2 StarIncrease=0.3
  DunecrestDamageConfig HeadScale=2 EyeScale=4
  PVPConfig.CashRespawn 1=100 10=200 20=300
  PVEConfig.DunecrestReSpawnConfig.GoldRespawn 0=5 1=9
  BalanceConfig
    Supports StartTime=7
    PvE StartTime=8
    PvP StartTime=9)");
    // Not every number has a scale: 4 takes Star0 and 7 takes StarIncrease, while 0 and 8 give 0.
    EXPECT_EQ(GetStarConfig(4), 0.1f);
    EXPECT_EQ(GetStarConfig(7), 0.3f);
    EXPECT_EQ(GetStarConfig(0) + GetStarConfig(8), 0);
    EXPECT_EQ(GetDamageScale(DamageSlot::WallEye), 4);
    // A slot without a configured scale leaves the damage as it is.
    EXPECT_EQ(GetDamageScale(DamageSlot::Poison), 1);

    player().ModeType = ModeType::DeathMatchPVP;
    // The price is that of the highest listed level not above the player's: 15 takes the 200 of
    // level 10, and 25 the 300 of level 20. Level 0 is below the first entry and pays nothing.
    for (auto [level, price] : {std::pair(0, 0), {15, 200}, {25, 300}}) {
        player().AccountLevel = level;
        EXPECT_EQ(GetCashRespawn(), price) << level;
    }
    // The three StartTime values differ to show which list was picked. This mode has supports and
    // takes its drops from PvP; Dunecrest below has no supports and takes its drops from PvE.
    EXPECT_EQ(GetPackageSupportConfig()[0]->StartTime, 7);
    EXPECT_EQ(GetPackageDropConfig()[0]->StartTime, 9);
    player().ModeType = ModeType::Dunecrest;
    EXPECT_EQ(GetCashRespawn(), 0);
    EXPECT_FALSE(GetPackageSupportConfig());
    EXPECT_EQ(GetPackageDropConfig()[0]->StartTime, 8);
    // Unlike the cash table, this one doesn't stretch its last entry: one use finds 9, and two are
    // past the end and cost the default of 100.
    for (auto [used, price] : {std::pair(1, 9), {2, 100}}) {
        player().GoldReSpawn = used;
        EXPECT_EQ(GetGoldRespawn(), price) << used;
    }
    data = nullptr;
    EXPECT_EQ(GetPVEAdScaleReward(), 1);
    EXPECT_EQ(GetGoldRespawn(), 100);
}

TEST_F(BattleQueries, GradesAreRewardedByMission) {
    configure(R"(AchievementRewardConfig
  Perfect
    35 gold*3 cash*50 exp*7
    49 cash*80
  RankPerfect
    35 cash*90)");
    // With this score the rows marked 35 apply. The boss mission with score 4 further down reaches
    // the row marked 49.
    player().CurrentDunecrestScore = 3;
    myLevel = 4;
    LogCapture log;
    EXPECT_EQ(GetCashRewardByMedalType(MedalType::Perfect), 3) << "the first currency, even if it is gold";
    EXPECT_EQ(GetExpRewardByMedalType(MedalType::Perfect), 7);
    // A medal without rewards is an ordinary case and gives 0 silently. A missing rank point
    // reward also gives 0, but is logged as an error.
    EXPECT_EQ(GetCashRewardByMedalType(MedalType::Headshot), 0);
    EXPECT_EQ(GetCashRewardByMedalType(MedalType::Great), 0);
    EXPECT_EQ(log.errors(), 0);
    EXPECT_EQ(GetRankpointRewardByMedalType(MedalType::Perfect), 0);
    EXPECT_EQ(log.errors(), 1);
    player().ModeType = ModeType::RankDunecrestSolo;
    // The ranked mode reads RankPerfect in place of Perfect.
    EXPECT_EQ(GetCashRewardByMedalType(MedalType::Perfect), 90);
    player().ModeType = ModeType::BossDunecrest;
    player().CurrentDunecrestScore = 4;
    EXPECT_EQ(GetCashRewardByMedalType(MedalType::Perfect), 80);
}

// ---- maps

TEST_F(BattleQueries, PositionsAreThoseOfTheTurret) {
    // A variant is found by its name and turret index together. The first entry gives no index and
    // counts as 0.
    configure(R"(BattleConfig
  MapConfigs Name=valley TurretAmount=2
    TankPositions MoveType=1
  MapConfigs Name=valley TurretIndex=1 TurretAmount=2
    FlyPositions MoveType=2
  MapConfigs Name=pass TurretAmount=1)");
    player().MapName = "valley";
    SetTurretIndex(0);
    EXPECT_EQ(GetTankPosition()[0]->MoveType, 1);
    EXPECT_FALSE(GetFlyPosition()) << "this variant has none";
    SetTurretIndex(1);
    EXPECT_EQ(GetFlyPosition()[0]->MoveType, 2);
    SetTurretIndex(2);
    EXPECT_TRUE(GetFlyPosition().isEmpty()) << "there is no such variant";
    std::set<int> drawn;
    // With even odds, fifty draws between two indexes leave practically no chance of missing one,
    // and the set would also show an index out of range.
    for (int i = 0; i < 50; ++i) drawn.insert(RandomTurretIndex());
    EXPECT_THAT(drawn, testing::ElementsAre(0, 1));
    player().MapName = "pass";
    EXPECT_EQ(RandomTurretIndex(), 0);
    player().MapName = "nowhere";
    SetTurretIndex(5);
    // A map that isn't configured gives no amount to draw from, so the index set before is kept.
    EXPECT_EQ(RandomTurretIndex(), 5);
    EXPECT_FALSE(GetMapHouseConfig());
    data = nullptr;
    EXPECT_TRUE(GetFlyPosition().isEmpty());
    EXPECT_FALSE(GetTankPosition());
    // Puts the index back to the first turret after the 5 set above.
    SetTurretIndex(0);
}

// ---- modes and missions

TEST_F(BattleQueries, TheTutorialEndsAtItsLastStep) {
    // With no configuration loaded, the tutorial counts as finished, and the step id has a
    // built-in value of 3.
    EXPECT_TRUE(IsMaxTutorialStep());
    EXPECT_EQ(GetUpgradeAllStepId(), 3);
    configure("PlayerDefaultConfig TutStep=7\nFeatureConfig HintLevel=1\nBattleConfig.TutorialConfig "
              "EquipTicketStepId=5");
    // The tutorial is configured now but doesn't name this step, so the built-in value still
    // holds.
    EXPECT_EQ(GetUpgradeAllStepId(), 3);
    EXPECT_EQ(GetEquipTicketStepId(), 5);
    // Reaching step 7 isn't enough: while LastStep is set, the tutorial is still running.
    struct {
        int step;
        bool last, over;
    } cases[] = {{6, false, false}, {7, false, true}, {7, true, false}};
    for (auto& [step, last, over] : cases) {
        player().TutStep = step;
        player().LastStep = last;
        EXPECT_EQ(IsMaxTutorialStep(), over) << step << last;
    }
    data->FeatureConfig->NotUseTutorial = true;
    // The player is still at the case that isn't over, so the answer comes from the switch alone.
    EXPECT_TRUE(IsMaxTutorialStep());
}

TEST_F(BattleQueries, ModesAreInTheFirstGroupThatHasThem) {
    configure(R"(BattleConfig.PVPConfig
  ModeConfigs ModeType=DeathMatchPVP Energy=1
  ModeConfigs ModeType=DeathMatchPVP Energy=2
  ModeGroupConfigs
    ModeConfigs ModeType=Dunecrest
  ModeGroupConfigs
    ModeConfigs ModeType=DeathMatchPVP)");
    // Two entries have the same mode and the first is taken, as its Energy shows.
    EXPECT_EQ(GetModeConfigWithType(ModeType::DeathMatchPVP)->Energy, 1);
    // This is the index of the group, not of the entry in it. A mode that no group has gives 0 as
    // well, so 0 alone doesn't prove that it was found.
    EXPECT_EQ(GetIndexModeConfigWithType(ModeType::DeathMatchPVP), 1);
    EXPECT_EQ(GetIndexModeConfigWithType(ModeType::Hunting), 0);
    // Neither value is configured, so these are the built-in ones.
    EXPECT_EQ(GetTimeRescue(), 6);
    EXPECT_EQ(GetHealthRegen(), 10);
}

TEST_F(BattleQueries, MissionsAreFoundByTheirExactNumber) {
    // Mission 4 has no FightConfig, which ends the search by score, so 5 can't be reached. The
    // numbers 1 and 2 are left out to show that a near match isn't taken.
    configure(R"(BattleConfig.PVEConfig
  DunecrestConfigs Index=0
    FightConfig Score=0 Name=region_0
    Rewards exp*4 cash*20 cash*30
  DunecrestConfigs Index=3
    FightConfig Score=3 Name=unknown
  DunecrestConfigs Index=4
  DunecrestConfigs Index=5
    FightConfig Score=5)");
    EXPECT_EQ(GetDunecrestConfigByScore(3)->Index, 3);
    EXPECT_FALSE(GetDunecrestConfigByScore(2));
    EXPECT_FALSE(GetDunecrestConfigByScore(5)) << "behind one without a fight";
    // Ranked missions are in a list of their own, which is empty here.
    EXPECT_FALSE(GetDunecrestRankConfigByScore(0));
    EXPECT_EQ(GetDunecrestCashRewardByScore(0), 0) << "lost";
    player().PvEWin = true;
    // Paid only after a win, and only the first cash reward counts: 20, not 20 + 30.
    EXPECT_EQ(GetDunecrestCashRewardByScore(0), 20);
    EXPECT_EQ(GetDunecrestExpRewardByScore(0), 4);
    EXPECT_EQ(GetDunecrestExpRewardByScore(3), 0);

    // Returns null for "unknown" to stand for a term without a translation. The name is then built
    // from the score, as it is when there is no such mission.
    setTranslator([](const Text& term) { return term == "unknown" ? nullptr : "the " + term; });
    EXPECT_EQ(GetDunecrestNameByScore(0), "THE REGION_0");
    EXPECT_EQ(GetDunecrestNameByScore(3), "DUNECREST 3");
    EXPECT_EQ(GetDunecrestNameByScore(7), "DUNECREST 7");
    EXPECT_EQ(GetDunecrestRankNameByScore(3), "DUNECREST 3") << "no ranked mission";
    data->BattleConfig->PVEConfig->RankDunecrestConfigs = {GetDunecrestConfigByScore(0)};
    EXPECT_EQ(GetDunecrestRankNameByScore(0), "THE REGION_0");
    // This one translates a shared term instead of the mission's own name, and leaves the case as
    // it is.
    EXPECT_EQ(GetRankDunecrestNameByScore(0), "the DC_shared_name_rank1");
    // The translator is global, so it is taken out again before other tests ask for names.
    setTranslator(nullptr);
}
