/*
 * Plays whole battles against a test server and checks that the result screen, the server's books
 * and the game's own account agree on what a battle pays. A test opens with begin(), which notes
 * the server's figures in `before`, then ends the battle with win() or lose(), which put the
 * result screen in `screen`. Pay is then the difference between the server's figures and `before`,
 * compared with what the screen shows. Tests break the path of the report with server troubles,
 * close the game by calling start() again, or leave early, and check that the pay arrives once,
 * late or not at all.
 */
#include "account/C_DataManager.h"
#include "app/script/Seen.h"
#include "battle/modes/ModeDunecrestManager.h"
#include "battle/results/UIEndGame.h"
#include "battle/results/UIGameOverDunecrest.h"
#include "battle/score/PlayerStats.h"
#include "battle/score/UIBattleMedalManager.h"
#include "battle/score/UIKillmarkManager.h"
#include "battle/session/GameClient.h"
#include "battle/session/InfoExtensions.h"
#include "config/model/Account.h"
#include "config/model/Battle.h"
#include "config/model/Features.h"
#include "config/model/Missions.h"
#include "config/model/Rewards.h"
#include "config/model/api/Account.h"
#include "config/model/api/Battle.h"
#include "engine/assets/Assets.h"
#include "engine/ui/Button.h"
#include "framework/messaging/Join.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "services/AdmobManager.h"
#include "state/Config.h"
#include "state/ExtendedPlayerData.h"
#include "state/queries/Battle.h"
#include "state/queries/Gifts.h"
#include "state/queries/Rewards.h"
#include "tests/support/battle/BattleTest.h"
#include "text/BattleTexts.h"
#include "text/Culture.h"
#include "text/PopupTexts.h"
#include "wiring/entities/RewardEntities.h"

using namespace game;

namespace {

// Battles that end with their first round.
class ResultTest : public BattleTest {
protected:
    // The three figures are compared and subtracted together, so a single EXPECT_EQ covers a whole
    // payment and prints all three when it fails.
    struct Wallet {
        int64_t cash, exp, rankPoints;
        bool operator==(const Wallet&) const = default;
        friend Wallet operator-(Wallet a, Wallet b) {
            return {a.cash - b.cash, a.exp - b.exp, a.rankPoints - b.rankPoints};
        }
        friend std::ostream& operator<<(std::ostream& out, Wallet w) {
            return out << w.cash << " cash, " << w.exp << " exp, " << w.rankPoints << " points";
        }
    };
    // The server's figures when the battle began. setExp() takes them anew, so pay is counted from
    // its last call.
    Wallet before{};
    // Empty until win() or lose() finds the result, and empty again when that screen has gone,
    // which is what leaves() waits for.
    Ref<UIEndGame> screen;

    static ExtendedPlayerData& me() { return *Config::PlayerData; }
    static Wallet walletOf(const AccountInfo& info) { return {info.Cash, info.Exp, info.Rank->RankPoint}; }
    static Wallet inGame() { return walletOf(*C_DataManager::GetAccountData()->AccountInfo); }
    // Loads the player afresh from the store on each call, so it tells what has been saved and not
    // what the game believes. at(0) throws if this device has no player yet.
    Wallet onServer() {
        return range.server().between([](server::Store& store, auto&) {
            return walletOf(store.load(store.playersOf(Config::DeviceID.str()).at(0))->info());
        });
    }
    // Reads a figure back from its label: "1,250" becomes 1250. A label that doesn't begin with a
    // number makes stoll throw.
    static int64_t number(const Ref<Label>& figure) {
        std::string digits = figure->text().str();
        std::erase(digits, ',');
        return std::stoll(digits);
    }
    Wallet shown() {
        return {number(screen->rewards[0]), number(screen->rewards[1]), number(screen->rewards[2])};
    }
    static bool sees(const char* text) { return app::Seen().findText(text); }
    // Searches from the back, so of several buttons with one name the last found is clicked. The
    // click goes straight to the button, whatever may lie over it. FAIL only leaves this helper,
    // so the calling test goes on after a missing button.
    static void press(const char* name) {
        auto buttons = world().findAll<Button>();
        for (int i = buttons.size(); i-- > 0;)
            if (buttons[i]->object()->name() == name) return buttons[i]->click();
        FAIL() << name << " is not there";
    }

    void begin(const std::string& battle) {
        step = 0.05;
        // Keeps only the first round of the level, so that clearing it wins the battle.
        start(battle, [](FightLevelConfig& level) { level.FightRounds = {level.FightRounds[0]}; });
        setExp(-1'000'000);  // far from the next level, whose reward would come on top
    }
    // Writes the same value to the server's player and to the game's copy. If only one were
    // changed, the later comparisons of inGame() with onServer() would fail for a reason unrelated
    // to pay.
    void setExp(int exp) {
        range.server().between([&](server::Store& store, auto&) {
            auto id = store.playersOf(Config::DeviceID.str()).at(0);
            auto player = store.load(id);
            player->info().Exp = C_DataManager::GetAccountData()->AccountInfo->Exp = exp;
            store.save(player);
            return 0;
        });
        // Must come after the save, or the change of exp itself would count as pay.
        before = onServer();
    }
    // Kills whatever is there, then gives the screen up to 1 to appear, for at most 180 turns. If
    // `screen` is still set from an earlier battle the loop doesn't run at all, so a test with
    // several battles must see it emptied first.
    void win() {
        for (int second = 0; second < 180 && !screen; ++second) {
            BotManager::Instance()->KillAll();
            until([&] { return bool(screen = world().find<UIEndGame>()); }, 1);
        }
        if (!screen) throw Fault("the battle has not ended:\n" + app::Seen().describe());
    }
    // Kills before each check, so the condition is tested right after a kill. The result tells
    // whether it came true within 180, and callers assert it.
    template <class F> bool killUntil(F isDone) {
        return until(
            [&] {
                BotManager::Instance()->KillAll();
                return isDone();
            },
            180);
    }
    // In the pause menu, which takes no time of the battle.
    void restForLong() {
        Input::get().press(Key::Back);
        // Waits 5 longer than the limit for the time star, so the star would be lost if the pause
        // counted.
        pass(GameClient::Instance()->GetTimeStar() + 5);
        Input::get().press(Key::Back);
    }
    // The damage is set far above what a turret should withstand, and the wait lets the fall take
    // effect before a button is pressed.
    void fall() {
        InfoExtensions::ForceTakeDamage(99, 100000, DamageSlot::Body);
        pass(1);
    }
    // Falls, declines the revival and waits for the result. It throws where an assertion would
    // only leave this helper, so the test can't go on with an empty `screen`.
    void lose() {
        fall();
        press("skipToEndGameBtn");
        if (!until([&] { return bool(screen = world().find<UIEndGame>()); })) throw Fault("no result shows");
    }
    // As the map of a later game shows them: which of 0 to 2.
    std::vector<int> starsOnServer(int mission) {
        // No entry for the mission gives an empty list, so a size of 0 means that no stars have
        // arrived. A list of {0, 2} means that star 1, the one for time, is missing, and {0, 1}
        // that star 2, lost by falling, is missing.
        auto places = range.account()->Defence->StarPos.get(mission);
        return places ? std::vector<int>(places.span().begin(), places.span().end()) : std::vector<int>();
    }
    // Puts the screen of figures in the result's place.
    Ref<UIGameOverDunecrest> showFigures() {
        screen->object()->setActive(false);
        auto figures =
            instantiate(resources().load<SceneObject>("UIGameOverDunecrest"))->get<UIGameOverDunecrest>();
        auto mode = ModeDunecrestManager::Instance();
        // The figures screen gets its kills, time and round from the mode through these three
        // joins, made before it is switched on. The wait afterwards lets it fill in before a test
        // reads it.
        Join(figures->SocketI_GetTotalBotKilled, mode->SocketO_GetTotalBotKilled);
        Join(figures->SocketI_GetTime, mode->SocketO_GetTime);
        Join(figures->SocketI_GetRound, mode->SocketO_GetRound);
        figures->object()->setActive(true);
        pass(0.5);
        return figures;
    }
    // Makes the battle report fail and names that call as an error the test expects. With -1 the
    // trouble lasts until troubles.clear().
    void fail(server::Trouble::Kind how, int times = 1) {
        expectedError = "SendBattleResult";
        range.server().troubles.set("SendBattleResult", {.kind = how, .times = times});
    }
    // In the popup that shows: one who has no gold is told, and who presses twice pays once.
    void buyEnergy() {
        // Sets gold on both sides so that they agree, and empties the server's energy so that
        // there is something to buy.
        auto setGold = [&](int gold) {
            range.server().between([&](server::Store& store, auto&) {
                auto player = store.load(store.playersOf(Config::DeviceID.str()).at(0));
                player->info().Gold = C_DataManager::GetAccountData()->AccountInfo->Gold = gold;
                player->Energy->Amount = 0;
                store.save(player);
                return 0;
            });
        };
        // Goes through the pointer at the button's place on the screen, unlike press(), so the tap
        // meets whatever is there as a player's would.
        auto touch = [&](const char* name) {
            auto button = app::Seen().find(name);
            if (!button) throw Fault(std::string(name) + " does not show:\n" + app::Seen().describe());
            Input::get().pointerDown(button->area.middle());
            Input::get().pointerUp(button->area.middle());
            pass(0.2);
        };
        setGold(0);
        touch("Ways/Gold");
        ASSERT_TRUE(until([&] { return sees("You need more gold"); }));
        touch("btn_Cancel");
        pass(1);
        setGold(1000);
        // The answer takes 1000 ms and touch() waits only 0.2, so the second tap falls while the
        // first purchase is still under way.
        range.server().troubles.set("BuyEnergy", {.milliseconds = 1000});
        touch("Ways/Gold");
        touch("Ways/Gold");
        pass(3);
        // 1000 less one price: a second purchase would show here as two.
        EXPECT_EQ(range.account()->info().Gold, 1000 - ConfigDataHelper::GetEnergyConfig()->Gold);
        press("btn_Ok");
        press("closeButton");
        pass(1);
    }
    bool leaves() {
        return until([&] { return !screen; }, 8);
    }
};

// Each TEST_P below runs once for each of the four battles listed, with its name as the parameter.
class PayTest : public ResultTest, public testing::WithParamInterface<const char*> {};
INSTANTIATE_TEST_SUITE_P(Battles, PayTest, testing::Values("mission-1", "ranked-0", "trial-0", "boss-1000"));

TEST_P(PayTest, TheServerPaysWhatTheScreenShows) {
    begin(GetParam());
    // This medal is earned in time and belongs to the pay. The Perfect one shown after the win
    // must change neither the screen nor the server, or the two would differ below.
    UIKillmarkManager::Instance()->ShowMedal(MedalType::Great);
    win();
    // Too late: the report has gone.
    pass(0.2);
    UIKillmarkManager::Instance()->ShowMedal(MedalType::Perfect);
    pass(5);
    EXPECT_GT(shown().cash, 0);
    EXPECT_EQ(onServer() - before, shown());
    EXPECT_EQ(inGame(), onServer());
    EXPECT_TRUE(sees("VICTORY"));
    EXPECT_TRUE(screen->rewards[2]->isRunning());  // for the kill mark
    // In ranked battles the points must exceed those farmed by medals, so the win itself has to
    // add some.
    if (me().IsDunecrestRankMode())
        EXPECT_GT(shown().rankPoints, UIBattleMedalManager::Instance()->GetFarmRankPoint());
}

TEST_P(PayTest, ALostBattlePaysWhatItShowsAndOpensNothing) {
    begin(GetParam());
    // Taken before the battle, because the test asks only that a defeat leaves progress as it was.
    int progress = C_DataManager::GetCampaignProcess(0);
    UIKillmarkManager::Instance()->ShowMedal(MedalType::Great);
    lose();
    pass(4);
    auto& book = *UIBattleMedalManager::Instance();
    // What was farmed before the fall is kept, while the exp for winning is 0 and the win cash
    // stays below the full reward for the score.
    EXPECT_GT(book.GetFarmCash(), 0);
    EXPECT_EQ(book.GetWinExp(), 0);
    EXPECT_LT(book.GetWinCash(), GameClient::Instance()->GetDunecrestCashRewardByScore());
    EXPECT_EQ(onServer() - before, shown());
    EXPECT_EQ(inGame(), onServer());
    EXPECT_FALSE(Config::PlayerStats->reqData->IsLastManStanding);
    EXPECT_EQ(C_DataManager::GetCampaignProcess(0), progress);
    EXPECT_TRUE(sees(me().IsDunecrestRankMode() ? "LAST STAND" : "MISSION FAILED"));
    EXPECT_FALSE(sees("VICTORY"));
    EXPECT_FALSE(screen->nextmatchButton->isRunning());
}

TEST_F(ResultTest, AWinThatTheServerMissedIsPaidWhenItIsBackAndItsTroublesGo) {
    begin("mission-1");
    fail(server::Trouble::CutBefore, -1);
    win();
    ASSERT_TRUE(until([&] {
        // The offer to reconnect may return several times. It is accepted each time until the game
        // admits that it can't reconnect.
        if (sees(InGameContent::Reconnect().str().c_str())) press("btn_Ok");
        return sees(InGameContent::CantReconnect().str().c_str());
    }));
    EXPECT_EQ(onServer(), before);

    range.server().troubles.clear();
    // Nothing is pressed here: the report must get through by itself once the server answers
    // again.
    ASSERT_TRUE(until([] { return Config::PlayerStats->sendSuccess; }));
    pass(3);
    EXPECT_FALSE(app::Seen().find("E_LPopupOk"));
    EXPECT_EQ(onServer() - before, shown());
    EXPECT_EQ(C_DataManager::GetCampaignProcess(0), 1);
}

TEST_F(ResultTest, AGameClosedInMidBattleNeitherCostsNorPays) {
    begin("mission-1");
    int energy = me().Energy;
    int64_t gold = me().Gold;
    UIKillmarkManager::Instance()->ShowMedal(MedalType::Perfect);
    BotManager::Instance()->KillAll();
    pass(1);
    // Starting again with no result stands for closing the game in mid-battle.
    start("mission-1");
    EXPECT_FALSE(range.booked().reported);
    EXPECT_EQ(onServer(), before);
    EXPECT_EQ(inGame(), before);
    EXPECT_EQ(me().Energy, energy);
    EXPECT_EQ(me().Gold, gold);
    // The medal shown before the restart must not be carried into the new battle's book.
    EXPECT_EQ(UIBattleMedalManager::Instance()->GetFarmCash(), 0);
}

TEST_F(ResultTest, AGameClosedBeforeTheAnswerHasItsWinOnce) {
    // With CutAfter the server has the report but its answer is lost; with CutBefore the report
    // never arrives. After a restart both must end with the same single payment.
    for (auto how : {server::Trouble::CutAfter, server::Trouble::CutBefore}) {
        SCOPED_TRACE(how);
        // The screen of the previous turn would make win() return at once.
        screen = nullptr;
        begin("mission-1");
        fail(how, -1);
        win();
        pass(12);  // it has tried several times
        // Noted now, because the screen won't outlast the restart.
        Wallet pay = shown();
        // In the first turn no stars have arrived, although the pay may be booked. In the second,
        // the three won in the first turn are still there.
        EXPECT_EQ(starsOnServer(1).size(), how == server::Trouble::CutAfter ? 0 : 3) << "those of the first";
        range.server().troubles.clear();
        start("mission-1");
        EXPECT_EQ(onServer() - before, pay);
        EXPECT_EQ(inGame(), onServer());
        EXPECT_EQ(C_DataManager::GetCampaignProcess(0), 1);
        EXPECT_EQ(starsOnServer(1).size(), 3);
        EXPECT_EQ(C_DataManager::GetCurrentDunecrestStar(1), 3);
    }
}

TEST_F(ResultTest, StarsArriveAsSurelyAsThePay) {
    begin("mission-1");
    expectedError = "UpdateLeaderBoardDunecrest";
    // Stars travel in a call of their own, so the report can succeed while they fail. Two failures
    // are set, and a later attempt must deliver them.
    range.server().troubles.set(expectedError, {.kind = server::Trouble::CutBefore, .times = 2});
    win();
    ASSERT_TRUE(until([] { return Config::PlayerStats->sendSuccess; }, 30));
    pass(5);
    EXPECT_EQ(starsOnServer(1).size(), 3);
    EXPECT_EQ(onServer() - before, shown());
    EXPECT_EQ(inGame(), onServer());
}

TEST_F(ResultTest, AWinIsKeptBeforeTheMatchEnds) {
    begin("mission-1");
    UIKillmarkManager::Instance()->ShowMedal(MedalType::Great);
    // The win is marked before the result screen opens, and the game is closed in that gap.
    ASSERT_TRUE(killUntil([] { return me().PvEWin; }));
    auto& book = *UIBattleMedalManager::Instance();
    // Summed from the book before start() begins a new battle with a new book.
    const Wallet pay{book.GetCash() + book.GetFarmCash(), book.GetTotalExp(), book.GetFarmRankPoint()};
    // The first restart delivers the kept win, and the second must not pay it again.
    for (int i = 0; i < 2; ++i) {
        start();
        EXPECT_EQ(onServer() - before, pay);
        EXPECT_EQ(starsOnServer(1).size(), 3);
        EXPECT_EQ(C_DataManager::GetCampaignProcess(0), 1);
    }
}

TEST_F(ResultTest, APauseCostsNoStarOfAWinThatIsKept) {
    begin("mission-1");
    restForLong();
    ASSERT_TRUE(killUntil([] { return me().PvEWin; }));
    start();
    EXPECT_EQ(starsOnServer(1).size(), 3);
}

TEST_F(ResultTest, WhoGivesUpTheRepairIsPaidThoughHeClosesTheGame) {
    begin("ranked-0");
    UIKillmarkManager::Instance()->ShowMedal(MedalType::Great);
    fall();
    press("skipToEndGameBtn");
    // Restarts straight after the revival is declined, without waiting for a result screen.
    start("ranked-0");
    EXPECT_GT(onServer().cash, before.cash);
}

// The turret falls just before others finish the last round.
TEST_F(ResultTest, WhoLiesBrokenAtTheWinPaysNothingMoreAndHasNotSurvived) {
    begin("mission-1");
    const auto gold = me().Gold;
    auto& quota = ModeDunecrestManager::Instance()->BotKilled;
    // Stops when one kind of enemy is left with one still to kill, so the win is a single kill
    // away when the turret falls.
    ASSERT_TRUE(killUntil([&] { return quota.size() == 1 && quota.entry(0).value == 1; }));
    fall();
    ASSERT_TRUE(until([] { return app::Seen().find("respawnWithGoldPVEBtn"); }));
    ASSERT_TRUE(killUntil([] { return me().PvEWin; }));
    // The offer to revive for gold must vanish with the win, or the player could pay for a battle
    // already decided.
    EXPECT_FALSE(app::Seen().find("respawnWithGoldPVEBtn"));
    win();
    pass(4);
    EXPECT_TRUE(sees("VICTORY"));
    // Star 2 is missing because the turret was down at the win; the win and the time still count.
    EXPECT_EQ(starsOnServer(1), (std::vector{0, 1}));
    EXPECT_EQ(me().Gold, gold);
}

TEST_F(ResultTest, WhoStillFiresMeetsNoButtonWhereThePointerComesBack) {
    begin("mission-1");
    auto isFree = [&](const char* whatHasComeUp) {
        // Wide, nearly square and very wide screens: 16:9, 4:3 and 20:9. Layout shifts with the
        // shape, so a button may cover the free place on only one of them.
        for (glm::ivec2 shape : {glm::ivec2(1920, 1080), {1440, 1080}, {2400, 1080}}) {
            program->setScreen(shape);
            pass(1);
            ASSERT_TRUE(app::Seen().find(whatHasComeUp));
            // FreePlace is a fraction of the screen and is scaled to its present size. Plain
            // pictures may lie there, but nothing that is a control or belongs to one.
            auto there = Ui::current()->under(FreePlace * Ui::current()->screen());
            EXPECT_FALSE(there && there->getAbove<Control>()) << whatHasComeUp << shape.x;
        }
    };
    fall();
    isFree("respawnWithGoldPVEBtn");
    press("respawnWithGoldPVEBtn");
    win();
    isFree("RematchBtn");
    auto& popups = *screen->popups;
    popups.ShowPopupOk("No contact");
    isFree("E_LPopupOk");
    popups.ShowPopupReward({make<RewardItem>(RewardType::Currency, int(CurrencyId::Cash), 5, 5, 5)});
    isFree("E_LPopupReward");
    popups.ShowPopupLevelUp(nullptr, 2);
    isFree("E_LPopupLevel");
}

TEST_F(ResultTest, WhatWasGivenUpIsNotWonByOthers) {
    begin("mission-1");
    auto& quota = ModeDunecrestManager::Instance()->BotKilled;
    ASSERT_TRUE(killUntil([&] { return quota.size() == 1 && quota.entry(0).value == 1; }));
    fall();
    press("skipToEndGameBtn");
    // Waits until the defeat is settled before the others clear the round. Otherwise the win might
    // come first and the test would prove nothing.
    ASSERT_TRUE(until([] { return UIBattleMedalManager::Instance()->IsSettled(); }));
    ASSERT_TRUE(killUntil([&] { return quota.isEmpty(); }));
    pass(2);
    EXPECT_FALSE(me().PvEWin);
}

// Enemies fight on until the match ends.
TEST_F(ResultTest, WhoFallsAfterTheWinHasWonAllTheSame) {
    begin("mission-1");
    // The order is the point: the win is marked first, so the fall after it offers no revival and
    // costs no star.
    ASSERT_TRUE(killUntil([] { return me().PvEWin; }));
    fall();
    EXPECT_FALSE(app::Seen().find("respawnWithGoldPVEBtn"));
    win();
    pass(4);
    EXPECT_TRUE(sees("VICTORY"));
    EXPECT_EQ(starsOnServer(1).size(), 3);
    EXPECT_EQ(onServer() - before, shown());
}

TEST_F(ResultTest, ASlowWinLacksTheStarForTime) {
    begin("mission-1");
    // No battle can be won within a limit of -1, so star 1 is lost and {0, 2} remain.
    GameClient::Instance()->myFightConfig->TimeStar = -1;
    win();
    EXPECT_EQ(starsOnServer(1), (std::vector{0, 2}));
}

TEST_F(ResultTest, StarsLandOneByOneAndARevivalCostsOneForGood) {
    begin("mission-1");
    fall();
    press("respawnWithGoldPVEBtn");
    pass(1);
    // The long pause must not cost the time star too: only star 2, lost by the revival, may be
    // missing at the end.
    restForLong();
    win();
    auto landed = [&] {
        return std::ranges::count_if(screen->starImgs.span(), [](auto& star) { return star->isRunning(); });
    };
    // Counted from the result's appearance: no star by 0.6, one by 1.1 while the cash hasn't
    // started, and both by 4.1.
    pass(0.6);
    EXPECT_EQ(landed(), 0);
    pass(0.5);
    EXPECT_EQ(landed(), 1);
    EXPECT_FALSE(screen->rewards[0]->isRunning());
    pass(3);
    EXPECT_EQ(landed(), 2);
    EXPECT_FALSE(screen->ticks[2]->isEnabled());
    EXPECT_EQ(UIBattleMedalManager::Instance()->GetStar().first, 2);
    EXPECT_EQ(starsOnServer(1), (std::vector{0, 1}));

    press("InfoBtn");
    frame();
    EXPECT_TRUE(sees("×1.25"));
}

TEST_F(ResultTest, AReportWhoseAnswerIsLostIsPaidOnce) {
    begin("ranked-0");
    // Four times the server gets the report and the game doesn't hear of it, so the same report
    // arrives again and must be paid once.
    fail(server::Trouble::CutAfter, 4);
    win();
    ASSERT_TRUE(until([&] { return sees("NO CONTACT"); }, 20));
    // While the report is unconfirmed the advert can't be used to raise the pay.
    EXPECT_FALSE(screen->admobButton->isInteractable());
    ASSERT_TRUE(until([] { return Config::PlayerStats->sendSuccess; }, 60));
    pass(3);
    EXPECT_FALSE(sees("NO CONTACT"));
    EXPECT_EQ(onServer() - before, shown());
    EXPECT_EQ(inGame(), onServer());
}

TEST_F(ResultTest, WhoLeavesUnpaidIsAskedAndGetsAllOnceTheServerAnswers) {
    begin("mission-1");
    fail(server::Trouble::CutBefore, -1);
    win();
    ASSERT_TRUE(until([] { return Config::PlayerStats->sendError; }));
    pass(5);
    // Kept for the comparison at the end, when the screen is long gone.
    const Wallet pay = shown();
    screen->MainMenuClick();
    ASSERT_TRUE(until([&] { return sees("The pay for this battle follows"); }));
    press("btn_Ok");
    EXPECT_TRUE(leaves());
    ASSERT_TRUE(until([] { return app::Seen().find("E_LCampaign"); }, 30));
    EXPECT_EQ(onServer(), before);

    range.server().troubles.clear();
    // The game is in the menus by now, so the unpaid report must go on being sent from there.
    ASSERT_TRUE(until([&] { return onServer() != before; }, 30));
    pass(1);
    EXPECT_EQ(onServer() - before, pay);
    EXPECT_EQ(inGame(), onServer());
    EXPECT_EQ(C_DataManager::GetCampaignProcess(0), 1);
    EXPECT_EQ(starsOnServer(1).size(), 3);
}

TEST_F(ResultTest, NobodyIsAskedToLeaveUnpaidAnyMoreOnceTheReportHasGotThrough) {
    begin("trial-0");
    fail(server::Trouble::CutBefore, -1);
    win();
    ASSERT_TRUE(until([] { return Config::PlayerStats->sendError; }));
    pass(5);
    screen->MainMenuClick();
    ASSERT_TRUE(until([&] { return sees("The pay for this battle follows"); }));
    range.server().troubles.clear();
    ASSERT_TRUE(until([] { return Config::PlayerStats->sendSuccess; }, 30));
    pass(1);
    // The question must close by itself once the report is through. Leaving then goes ahead
    // unasked and leads to the offer that follows a trial.
    EXPECT_FALSE(sees("The pay for this battle follows"));
    screen->MainMenuClick();
    EXPECT_TRUE(until([] { return app::Seen().find("E_LPopupOffer"); }, 30)) << "the gun for less";
}

// The busy overlay gives up before the request does.
TEST_F(ResultTest, AReportThatFailsAfterTheMenusHaveOpenedIsSentAgain) {
    range.inStep = false;
    begin("mission-1");
    fail(server::Trouble::CutAfter, 2);
    ASSERT_TRUE(killUntil([] { return me().PvEWin; }));
    range.server().between([&](auto&, auto&) {  // so long it answers nobody
        win();
        EXPECT_TRUE(Config::PlayerStats->IsSending());
        screen->MainMenuClick();
        frame();
        // Publishes the overlay's timeout by hand, so the test needn't wait for it while the
        // request is still out.
        screen->popups->LoadingTimedOut->Publish();
        EXPECT_TRUE(leaves());
        return 0;
    });
    // Being equal isn't enough, since both sides also agree before any pay. The game's figures
    // must have moved as well.
    EXPECT_TRUE(until([&] { return inGame() != before && inGame() == onServer(); }, 30));
}

TEST_F(ResultTest, TheMenusShowThePayOfAReportThatWasUnderWayWhenTheyOpened) {
    range.inStep = false;
    begin("mission-1");
    // The answer takes 3000 ms, so the menus open before it comes and must bring their cash up to
    // date afterwards.
    range.server().troubles.set("SendBattleResult", {.milliseconds = 3000});
    win();
    screen->MainMenuClick();
    frame();
    screen->popups->LoadingTimedOut->Publish();
    EXPECT_TRUE(leaves());
    EXPECT_TRUE(until([&] { return onServer() != before && sees(Grouped(onServer().cash).str().c_str()); }));
}

TEST_F(ResultTest, WhoLeavesEarlyGetsNothingThoughHeHadWon) {
    begin("mission-1");
    ASSERT_TRUE(killUntil([] { return me().PvEWin; }));
    Input::get().press(Key::Back);
    pass(1);
    press("quitButton");
    pass(1);
    ASSERT_TRUE(sees(PopupContent::QuitGameNew().str().c_str()));
    press("btn_Ok");
    ASSERT_TRUE(until([] { return app::Seen().find("E_LCampaign"); }, 30));
    // A restart delivers a win that was kept, so this one shows that quitting has dropped it.
    start();
    EXPECT_EQ(onServer(), before);
}

// The server would take the whole price.
TEST_F(ResultTest, AGunIsNotOfferedForLessAfterATrialThatNobodyHeardOf) {
    begin("trial-0");
    fail(server::Trouble::CutBefore, -1);
    lose();
    ASSERT_TRUE(until([] { return Config::PlayerStats->sendError; }));
    pass(5);
    screen->MainMenuClick();
    ASSERT_TRUE(until([&] { return sees("The pay for this battle follows"); }));
    // The server answers again before the player leaves, yet the offer must stay away, because the
    // trial was unreported when he chose to go.
    range.server().troubles.clear();
    press("btn_Ok");
    ASSERT_TRUE(until([] { return app::Seen().find("E_LCampaign"); }, 30));
    pass(3);
    EXPECT_FALSE(app::Seen().find("E_LPopupOffer"));
}

TEST_F(ResultTest, AnAdvertAddsWhatItsButtonPromisesOnce) {
    begin("mission-1");
    UIKillmarkManager::Instance()->ShowMedal(MedalType::Perfect);
    win();
    pass(5);
    int64_t pay = shown().cash;
    auto adverts = AdmobManager::Instance();
    // The advert for a revival adds nothing, the first for the result adds half, and the second
    // adds no more. With a pay of 1000 that gives 1000, 1500 and 1500. The tolerance of 2 allows
    // for rounding.
    for (auto purpose :
         {RewardedVideoType::Respawn, RewardedVideoType::EndGame, RewardedVideoType::EndGame}) {
        adverts->rewardedVideoType = purpose;
        adverts->HandleRewardBasedVideoRewarded();
        pass(4);
        EXPECT_NEAR(double(shown().cash), double(pay) * (purpose == RewardedVideoType::EndGame ? 1.5 : 1), 2);
        EXPECT_EQ(onServer() - before, shown());
    }
    EXPECT_EQ(inGame(), onServer());

    // A computer has no store where the player could say what he thinks of the game.
    EXPECT_FALSE(sees("ENJOYING"));
    phone().hasAppStore = true;
    screen->popups->ShowRatingApp();
    frame();
    press("btn_Later");
    // "Later" must hold: the second request shows nothing.
    screen->popups->ShowRatingApp();
    frame();
    EXPECT_FALSE(sees("ENJOYING"));
}

TEST_F(ResultTest, WhoWatchedAnAdvertWhileTheServerWasSilentCanAskForItsRewardAgain) {
    begin("mission-1");
    win();
    pass(5);
    const int64_t pay = shown().cash;
    expectedError = "AdRewardEndGame";
    range.server().troubles.set(expectedError, {.kind = server::Trouble::CutBefore, .times = -1});
    auto adverts = AdmobManager::Instance();
    adverts->rewardedVideoType = RewardedVideoType::EndGame;
    adverts->HandleRewardBasedVideoRewarded();
    // The advert has been watched but its reward didn't arrive. Accepting the question asks for
    // the reward again, without a second advert.
    ASSERT_TRUE(until([&] { return sees("Ask for it again?"); }, 30));
    range.server().troubles.clear();
    press("btn_Ok");
    pass(4);
    EXPECT_NEAR(double(shown().cash), double(pay) * 1.5, 2);
    EXPECT_EQ(onServer() - before, shown());
}

TEST_F(ResultTest, TheLastMissionOfARegionCountsAlsoForAPlayerInAHurry) {
    begin("mission-9");
    // The answer is slow enough that the player leaves before it arrives; the mission and its
    // score must count nevertheless.
    range.server().troubles.set("SendBattleResult", {.milliseconds = 300});
    win();
    EXPECT_FALSE(screen->nextmatchButton->object()->isActive());
    EXPECT_FALSE(screen->rematchButton->object()->isActive());
    screen->MainMenuClick();
    ASSERT_TRUE(leaves());
    EXPECT_EQ(me().DunecrestScore, 1);
    EXPECT_EQ(C_DataManager::GetCampaignProcess(0), 9);
}

TEST_F(ResultTest, ANewLevelIsRewardedOnceOverTheResult) {
    begin("mission-1");
    const int level = me().AccountLevel;
    // One short of the next level: if that needs 500, the player has 499, and any exp from the win
    // reaches it.
    setExp(ConfigDataHelper::GetLevelUpRewardByLevel(level + 1)->Exp - 1);
    win();
    ASSERT_TRUE(until([] { return app::Seen().find("E_LPopupLevel"); }));
    EXPECT_EQ(me().AccountLevel, level + 1);
    EXPECT_FALSE(me().LevelNtf);
    // Taken before the popups are confirmed, so the growth checked below comes from the level's
    // reward and not from the battle.
    const int64_t cash = inGame().cash;
    for (auto* popup : {"E_LPopupLevel", "E_LPopupReward"}) {
        ASSERT_TRUE(until([&] { return app::Seen().find(popup); })) << popup;
        pass(2);
        press("btn_Ok");
    }
    EXPECT_GT(inGame().cash, cash);
    screen->MainMenuClick();
    EXPECT_TRUE(leaves());
}

TEST_F(ResultTest, TheNextBattleNeedsEnergy) {
    begin("mission-1");
    win();
    pass(3);
    // Keeps the old energy for later and leaves none, so the next battle must be refused.
    int energy = std::exchange(me().Energy, 0);
    press("NextBtn");
    ASSERT_TRUE(until([&] { return sees("ENERGY"); }, 1));
    pass(1);
    // Uses the pointer, not press(), so the tap lands on what really lies at that place.
    Vec2 ok = app::Seen().findText("OK")->area.middle();
    Input::get().pointerDown(ok);
    Input::get().pointerUp(ok);
    pass(1);
    EXPECT_TRUE(app::Seen().find("E_LPopupEnergy"));
    buyEnergy();

    me().Energy = energy;
    press("NextBtn");
    ASSERT_TRUE(leaves());
    ASSERT_TRUE(until([] { return bool(PlayerManager::myPlayer); }, 30));
    EXPECT_EQ(me().CurrentDunecrestProgress, 1);
    // The new battle must begin with a clean state: a report still marked as sent, or a win still
    // marked, would belong to the last one.
    EXPECT_FALSE(Config::PlayerStats->haveSend);
    EXPECT_FALSE(me().PvEWin);
}

TEST_F(ResultTest, ARematchAsksForTheEnergyThatThisKindOfBattleCosts) {
    struct Case {
        const char* battle;
        int energy, missing;
    };
    // One too little must be refused and the exact cost must do: for the boss, 5 brings up "THIS
    // BATTLE: 6" and 6 starts it. The trial costs 0, so there is no refusal to test.
    for (auto [battle, energy, missing] :
         {Case{"boss-1000", 6, 1}, {"ranked-0", 6, 1}, {"trial-0", 0, 0}, {"mission-1", 4, 1}}) {
        SCOPED_TRACE(battle);
        begin(battle);
        lose();
        pass(5);
        if (missing) {
            me().Energy = energy - missing;
            press("RematchBtn");
            ASSERT_TRUE(until([&] { return sees(("THIS BATTLE: " + std::to_string(energy)).c_str()); }, 1));
            press("btn_Cancel");
            pass(1);
        }
        me().Energy = energy;
        press("RematchBtn");
        // Also empties `screen`, so that the next turn begins without the old result.
        ASSERT_TRUE(leaves());
        ASSERT_TRUE(until([] { return bool(PlayerManager::myPlayer); }, 30));
    }
}

TEST_F(ResultTest, TheScreenOfFiguresDoublesForGold) {
    begin("mission-1");
    win();
    pass(4);
    Wallet pay = shown();
    auto figures = showFigures();
    EXPECT_NE(figures->killTxts[0]->text(), "0");
    // The level was cut to one round by begin().
    EXPECT_EQ(figures->textMaxRound->text(), "/1");
    EXPECT_EQ(number(figures->textTotalCash), pay.cash);
    EXPECT_FALSE(figures->textTimePlayPoint->isRunning());

    // The first attempt is refused for lack of gold, and the button must still work afterwards.
    range.server().troubles.set("GoldRewardEndGame", {server::Trouble::Code, int(ReturnCode::NotEnoughGold)});
    press("rewardButton");
    ASSERT_TRUE(until([] { return app::Seen().find("E_LPopupOk"); }));
    const auto gold = C_DataManager::GetAccountData()->AccountInfo->Gold;
    range.server().troubles.set("GoldRewardEndGame", {server::Trouble::Slow, 700});
    // All three presses fall within the 700 ms of the answer, and only one may be charged.
    for (int impatience = 0; impatience < 3; ++impatience) press("rewardButton");
    pass(4);
    EXPECT_FALSE(figures->rewardButton->isRunning());
    EXPECT_EQ(gold - C_DataManager::GetAccountData()->AccountInfo->Gold,
              ConfigDataHelper::GetBattleConfig()->GoldDoubleReward);
    // Only the cash for winning is doubled, not what was farmed, so the total is compared with the
    // server separately.
    EXPECT_EQ(number(figures->textWinCash), 2 * UIBattleMedalManager::Instance()->GetWinCash());
    EXPECT_EQ(onServer().cash - before.cash, number(figures->textTotalCash));
    EXPECT_EQ(inGame(), onServer());

    press("rematchButton");
    ASSERT_TRUE(leaves());
    // After a win the button leads on to progress 1; after the defeat in the next test it stays at
    // 0.
    EXPECT_EQ(me().CurrentDunecrestProgress, 1);
}

TEST_F(ResultTest, TheScreenOfFiguresPlaysALostBattleAgainIfThereIsEnergy) {
    begin("mission-1");
    lose();
    pass(3);
    auto figures = showFigures();
    EXPECT_EQ(figures->textResult->text(), InGameContent::Loser());
    // With no energy the button must bring up the notice and leave the result in place, so that it
    // can be pressed again below.
    int energy = std::exchange(me().Energy, 0);
    press("rematchButton");
    ASSERT_TRUE(until([&] { return sees("ENERGY"); }, 1));
    press("btn_Close");

    me().Energy = energy;
    press("rematchButton");
    ASSERT_TRUE(leaves());
    ASSERT_TRUE(until([] { return bool(PlayerManager::myPlayer); }, 30));
    EXPECT_EQ(me().CurrentDunecrestProgress, 0);
}

}
