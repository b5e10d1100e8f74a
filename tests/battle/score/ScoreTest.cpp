/*
 * Drives the scoring of a battle from the outside and reads back what the player would see and
 * what is booked for him. Most tests first call begin(), which starts an empty battle and fetches
 * the medal manager; they then feed in medals, scores or rows and let time pass where a result
 * needs it. Cash goes through a queue of popups into the manager's totals, while the scoreboard,
 * the rating and the kill statistics are handed their input directly. Battle mode, win flag and
 * cash allowance are shared through Config::PlayerData, so a test sets them just before the call
 * that reads them.
 */
#include "battle/score/GameElo.h"
#include "battle/score/MedalItem.h"
#include "battle/score/PlayerStats.h"
#include "battle/score/UIBattleMedalManager.h"
#include "battle/score/UIKillmarkManager.h"
#include "battle/score/UILeaderboard.h"
#include "battle/session/InfoExtensions.h"
#include "config/model/Battle.h"
#include "config/model/Damage.h"
#include "config/model/Medals.h"
#include "config/model/Modes.h"
#include "config/model/Pickups.h"
#include "config/model/api/Battle.h"
#include "state/Config.h"
#include "state/ExtendedPlayerData.h"
#include "state/queries/Battle.h"
#include "state/queries/Modes.h"
#include "tests/support/battle/BattleTest.h"

namespace game {
namespace {

class ScoreTest : public BattleTest {
protected:
    // Empty until begin() has run, so pickUpCash() may not be called before it.
    Ref<UIBattleMedalManager> book;

    void begin(const std::string& battle = "mission-1") {
        step = 0.05;
        startEmpty(battle);
        book = UIBattleMedalManager::Instance();
    }
    static List<Ref<MedalItem>> popups() { return world().findAll<MedalItem>(); }
    void pickUpCash(int cash) { book->ShowMedal(MedalType::PickFarmCash, true, 0, 0, cash); }

    // In ranked battles the same two numbers carry the place and the score instead of rounds and
    // seconds.
    struct Run {
        Text name;
        int round, seconds;
    };
    // The scoreboard after the server's list: the own row, then the table.
    static std::vector<std::string> board(Run own, const std::vector<Run>& others) {
        // Generic because the own row and the table rows are records of different types that share
        // these three fields.
        auto fill = [](auto record, const Run& run) {
            record->Name = run.name;
            record->Round = run.round;
            record->Time = run.seconds;
            return record;
        };
        auto rows = List<Ref<MDunecrestLeaderboard>>::empty();
        for (auto& run : others) rows.add(fill(make<MDunecrestLeaderboard>(), run));
        auto panel = world().find<UILeaderboard>(true);
        // Calling the event runs the panel's own handler without a server. The texts are read
        // right after it with no frame between, so the handler has to fill them at once.
        panel->SocketO_UpdateLeaderboard->Call(fill(make<UpdateLeaderBoardDunecrestRequestData>(), own),
                                               rows);
        std::vector<std::string> lines;
        // Slot 0 holds the own row and the next five the table. The first disabled name ends a
        // shorter table.
        for (int i = 0; i < 6 && panel->playerNames[i]->isEnabled(); ++i)
            lines.push_back(panel->playerIndexs[i]->text().str() + " " + panel->playerNames[i]->text().str() +
                            " " + panel->playerScores[i]->text().str());
        return lines;
    }
};

TEST_F(ScoreTest, MedalsComeHalfASecondApartThreeAtATimeAndCountWhenTheyShow) {
    begin();
    // Read before the first medal shows, because every cash medal that counts draws on it.
    const int allowance = Config::PlayerData->FarmCash->PVE;
    for (int i = 0; i < 5; ++i) pickUpCash(10);
    pass(0.4);
    EXPECT_EQ(popups().size(), 1);
    // By now 2.2 seconds have passed, enough for all five at half a second each. That just three
    // stand there, worth 30 of the 50, shows the limit on popups.
    pass(1.8);
    EXPECT_EQ(popups().size(), 3);
    EXPECT_EQ(book->GetFarmCash(), 30);
    ASSERT_TRUE(until([] { return popups().isEmpty(); }));
    EXPECT_EQ(book->GetFarmCash(), 50);
    EXPECT_EQ(Config::PlayerData->FarmCash->PVE, allowance - 50);
    // Medals of one kind share an entry, whose Count rises to 5.
    ASSERT_EQ(book->myMedals().size(), 1);
    EXPECT_EQ(book->myMedals()[0]->Count, 5);
}

TEST_F(ScoreTest, TheEndCountsWhatStillWaitsAndNothingAfterIt) {
    begin();
    for (int i = 0; i < 4; ++i) pickUpCash(10);
    frame();
    book->Settle();
    pickUpCash(10);
    // Long enough for a popup to come late: a fifth medal, or a waiting one counted twice, would
    // lift the sum above 4 x 10.
    pass(5);
    EXPECT_EQ(book->GetFarmCash(), 40);
}

TEST_F(ScoreTest, AKillMarkClearsMedalsButNotQuestsAndBooksTheBonusThatItShows) {
    begin("ranked-0");
    auto& marks = *UIKillmarkManager::Instance();
    book->ShowMedal(MedalType::PickHealthKit);
    book->ShowMedal(MedalType::QuestPoint, "1 (3/10)", Ref(book->object()));
    pass(1);
    ASSERT_EQ(popups().size(), 2);

    int turn = 0, cash = 0, points = 0;
    for (auto [grade, hasWings] :
         {std::pair{MedalType::Goodjob, false}, {MedalType::Great, true}, {MedalType::Perfect, true}}) {
        marks.DisableAllMedal();
        marks.ShowMedal(grade);
        // The marks take the two slots in turn, so the three grades land in slots 0, 1 and 0.
        auto& slot = *marks.uiMedals[turn++ % 2];
        EXPECT_TRUE(slot.isRunning());
        EXPECT_EQ(slot.WingImgs[0]->isEnabled(), hasWings);
        // The expected sum grows by the number the slot displays, so a bonus booked differently
        // from the one shown fails here.
        EXPECT_EQ(book->GetFarmCash(), cash += std::stoi(slot.TextCashBonus->text().str()));
        EXPECT_EQ(book->GetFarmRankPoint(), points += std::stoi(slot.TextRankBonus->text().str()));
    }
    EXPECT_GT(points, 0);
    // The health kit's popup is gone and the quest's remains, though both stood there before the
    // first mark.
    ASSERT_EQ(popups().size(), 1);
    EXPECT_EQ(popups()[0]->TextBonus->text(), "1 (3/10)");

    // After three marks the next slot is 1. Without a grade its cash text must not run, and the
    // total stays as it was.
    marks.ShowMedal(MedalType::Headshot);  // no grade
    EXPECT_FALSE(marks.uiMedals[1]->TextCashBonus->isRunning());
    EXPECT_EQ(book->GetFarmCash(), cash);
}

TEST_F(ScoreTest, AWinMoreThanDoublesTheScoreAndOnlyRankedBattlesPayForIt) {
    begin();
    // A reference into the loaded config, so these factors hold for the calls below. With the
    // others at 0, the ranked cash factor of 0.5 is what can yield cash.
    auto& factors = *ConfigDataHelper::GetPVEConfig()->DunecrestScaleFactor;
    factors.HeSoBS = factors.HeSoBSRank = factors.HeSoCashBonus = 0;
    factors.HeSoCashBonusRank = 0.5f;
    book->SetDunecrestId(1, 0);
    book->UpdateBattleScore(10);
    EXPECT_EQ(book->GetBattleScore(), 200);
    Config::PlayerData->PvEWin = true;
    // The win turns 200 into 440, a factor of 2.2.
    EXPECT_EQ(book->GetBattleScore(), 440);
    EXPECT_EQ(book->GetCashKill(), 0);
    Config::PlayerData->ModeType = ModeType::RankDunecrestSolo;
    // The score is unchanged, but the mode is read at the call: 440 x 0.5 gives 220, where the
    // plain battle's factor of 0 gave nothing.
    EXPECT_EQ(book->GetCashKill(), 220);
}

TEST_F(ScoreTest, TheScoreboardRanksByRoundsThenTimeAndAlwaysShowsThePlayer) {
    begin();
    Config::PlayerData->AccountName = "Me";
    using Lines = std::vector<std::string>;
    // The own row is sent apart from the others and has to be sorted into the table as well: four
    // rounds beat three, and among those with three rounds 90 seconds beat 120.
    EXPECT_EQ(board({"Me", 3, 90}, {{"Slow", 3, 120}, {"Best", 4, 200}, {"New", 0, 0}}),
              (Lines{"#2 Me- Round 3 01:30", "#1 Best- Round 4 03:20", "#2 Me- Round 3 01:30",
                     "#3 Slow- Round 3 02:00", "#4 New 00:00"}));
    EXPECT_EQ(UILeaderboard::myRank, 2);

    // Five players with two rounds push him to sixth place, outside the table of five, yet the
    // first line still shows him.
    auto lines = board({"Me", 1, 5}, std::vector<Run>(5, {"Other", 2, 60}));
    EXPECT_TRUE(lines.front().ends_with("Me- Round 1 00:05"));
    EXPECT_EQ(lines.back(), "#5 Other- Round 2 01:00");

    // There the server's rows bring their place.
    Config::PlayerData->ModeType = ModeType::RankDunecrestSolo;
    // The place comes from the rows, so 11 stands before 12 although it was sent second. His own
    // row brings no place and takes 12 from the table row with his name, but keeps its own score
    // of 0.
    EXPECT_EQ(board({"Me", 0, 0}, {{"Me", 12, 70}, {"Best", 11, 95}}),
              (Lines{"#12 Me 0", "#11 Best 95", "#12 Me 70"}));
}

TEST_F(ScoreTest, TheRatingComparesWhatEachHasGainedSinceTheyMet) {
    begin();
    // The Elo is derived from the id, so that a result can be traced to its enemy: 1003 is player
    // 3.
    auto row = [](int id, int score) {
        return D_PlayerLeaderboard{.PlayerID = id, .WantedValue = score, .IsPlayer = true, .Elo = 1000 + id};
    };
    GameElo rating(InfoExtensions::GetLocalPlayerID(), true, 0);
    rating.UpdateScore(std::array{row(1, 0), row(2, 0)});
    EXPECT_TRUE(rating.EloPairs.empty());  // against the computer nothing counts

    Config::PlayerData->ModeType = ModeType::TeamDeathMatchPVP;
    rating.UpdateScore(std::array{row(1, 0), row(2, 0)});
    rating.UpdateScore(std::array{row(1, 50), row(2, 10), row(3, 500), row(4, 0)});
    // Gains count from the first update with both players. Against 2 it is 70 to 30, a win;
    // against 3, met at 50 and 500, it is 20 to 30, a loss; against 4 it is 20 to 20, a draw.
    // Player 5 has been seen once, so there is nothing to compare.
    rating.UpdateScore(std::array{row(1, 70), row(2, 30), row(3, 530), row(4, 20), row(5, 9)});
    std::vector<std::pair<int, EloResult>> results;
    auto info = rating.GetEloBattleInfo();
    for (auto& pair : info->Pairs) results.emplace_back(pair.EnemyElo, EloResult(pair.MatchResult));
    using enum EloResult;
    EXPECT_EQ(results, (decltype(results){{1002, Win}, {1003, Lost}, {1004, Draw}, {1005, NotCount}}));
}

TEST_F(ScoreTest, KillsAddUpByWeaponAndBetterMarksCountForLesserGoals) {
    begin();
    PlayerStats stats;
    for (auto [weapon, damage] : {std::pair{26, 40}, {38, 300}, {26, 15}}) {
        auto kill = make<KillInfo>();
        kill->WeaponID = weapon;
        kill->Kill = 1;
        kill->Damage = damage;
        kill->KillBotType = {{0, 1}};
        stats.AddKill(kill);
    }
    ASSERT_EQ(stats.KillInfos.size(), 2);
    auto& gun = *stats.KillInfos[0];
    // Kills and kinds of weapon 26 are summed over its two records, but the damage stays 40
    // instead of becoming 55.
    EXPECT_EQ(std::tuple(gun.Kill, gun.Damage, gun.KillBotType.get(0)), std::tuple(2, 40, 2));

    // All three marks are at least Goodjob, so a goal of three is met. Fewer than three reach
    // Excellent.
    for (auto mark : {MedalType::Perfect, MedalType::Perfect, MedalType::Great}) stats.AddAchievement(mark);
    EXPECT_TRUE(stats.PassAchievemntStar(int(MedalType::Goodjob), 3));
    EXPECT_FALSE(stats.PassAchievemntStar(int(MedalType::Excellent), 3));
}

}
}
