// What battles leave in the account; they report to the server themselves.
#include "account/Answer.h"
#include "account/BattleReports.h"
#include "config/model/Battle.h"
#include "config/model/Boosters.h"
#include "config/model/Dunecrest.h"
#include "config/model/Missions.h"
#include "config/model/Modes.h"
#include "config/model/Pickups.h"
#include "config/model/Quests.h"
#include "config/model/Rewards.h"
#include "config/model/api/Battle.h"
#include "engine/files/Files.h"
#include "engine/net/Http.h"
#include "engine/thread/Future.h"
#include "engine/thread/Workers.h"
#include "framework/dispatch/CallRecorder.h"
#include "tests/account/AccountSession.h"
#include "tests/support/Frames.h"

using namespace game;

class AfterBattle : public AccountSession {
protected:
    // The game's code writes into this same object, so the tests both prepare a battle through it
    // and read results from it.
    ExtendedPlayerData& model = *Config::PlayerData;

    // One that ends now; each is another.
    Ref<BattleReport> battle() {
        // Ten minutes pass first, because the start time is what the server remembers as
        // LastBattle: two battles that start together could not be told apart.
        wait(10);
        auto battle = make<BattleReport>();
        battle->Result = of<BattleResultRequestData>(R"({"ModeType":6,"Exp":120,"FarmCashEarnt":50})");
        battle->Result->StartTimeUTC = battle->Result->EndTimeUTC = now_;
        return battle;
    }
};

// The first region has two missions, the second one.
TEST_F(AfterBattle, RegionsOpenOneAfterTheOther) {
    // The rows build on one another, so their order matters. Winning mission 0 of region 0 makes
    // one mission done, and repeating it leaves it at one. Mission 1 completes the region: done is
    // 2 and reached goes from 0 to 1. Region 1 has a single mission, so one win there completes it
    // and reached becomes 2.
    struct Win {
        int region, mission;
        bool isReplay, completes;
        int done, reached;
    } wins[] = {{0, 0, false, false, 1, 0}, {0, 0, true, false, 1, 0}, {0, 1, false, true, 2, 1},
                {0, 0, true, false, 2, 1},  {1, 0, false, true, 1, 2}, {0, 1, true, false, 2, 2}};
    for (auto& win : wins) {
        SCOPED_TRACE(testing::Message() << "region " << win.region << ", mission " << win.mission);
        model.CurrentDunecrestScore = win.region;
        model.CurrentDunecrestProgress = win.mission;
        // Asked before the update, since the win itself turns the mission into a replay.
        EXPECT_EQ(C_DataManager::IsRePlay(), win.isReplay);
        EXPECT_EQ(C_DataManager::UpdateDunecrestScore(model.DunecrestScore, win.region, win.mission),
                  win.completes);
        EXPECT_EQ(C_DataManager::GetCampaignProcess(win.region), win.done);
        EXPECT_EQ(info().DunecrestScore, win.reached);
        EXPECT_EQ(model.DunecrestScore, win.reached);
    }
    EXPECT_TRUE(C_DataManager::HavePlayCampaign());
    // The first argument is the score to start from. The account stood at 2 after the loop; with 1
    // passed in it ends at 1, so completing region 0 again has not raised it.
    EXPECT_TRUE(C_DataManager::UpdateDunecrestScore(1, 0, 1)) << "complete already";
    EXPECT_EQ(info().DunecrestScore, 1) << "which opens nothing";
}

TEST_F(AfterBattle, BossesAreBeatenOnce) {
    model.CurrentDunecrestScore = 12;
    EXPECT_FALSE(C_DataManager::IsRePlayBossMode()) << "the stars are not known yet";
    // Call() hands out the answer that the cache keeps, so a star set here is seen by the check
    // below.
    screens.GetDunecrestProcess->Call()->Data->Star.set(13000, 2);
    EXPECT_TRUE(C_DataManager::IsRePlayBossMode());
    // The second round must not add the boss again: the list stays [12] and does not become
    // [12,12].
    for (int i = 0; i < 2; ++i) C_DataManager::UpdateDunecrestBossScore(12);
    EXPECT_EQ(codec::toJson(info().BossDCScores), "[12]");
}

TEST_F(AfterBattle, BalancesAndKitsFollowTheReport) {
    // Both remainders start equal, so that the checks show which of them the battle mode selects.
    model.FarmCashRemain = model.FarmCashRemainPVE = 1000;
    info().Cash = 50;
    info().Gold = 5;
    model.ModeType = ModeType::BossDunecrest;
    // Cash would be 50 - 30 - 40 = -20 and stops at 0, gold becomes 5 - 9 = -4, and the negative
    // 30 raises the remainder for this mode from 1000 to 1030. Of the kits reported, only the kind
    // that the account already has gets an amount, here 4.
    C_DataManager::UpdateBattleResult(120, -30, -40, 9, 1, 2, 4, 3, 0);
    EXPECT_EQ(info().Cash, 0) << "cash never falls below";
    EXPECT_EQ(info().Gold, -4) << "gold does, until the server tells";
    EXPECT_EQ(info().Exp, 120);
    EXPECT_EQ(model.FarmCashRemainPVE, 1030);
    EXPECT_EQ(model.FarmCashRemain, 1000);
    EXPECT_EQ(C_DataManager::GetAccountData()->BoosterInfos.size(), 1) << "only kits that were there";
    EXPECT_EQ(C_DataManager::GetAccountData()->BoosterInfos[0]->Amount, 4);

    int energy = model.Energy;
    C_DataManager::UpdatEnergy(-1, now_);
    EXPECT_EQ(model.Energy, energy) << "-1: not counted";
    C_DataManager::UpdatEnergy(3, now_);
    EXPECT_EQ(model.Energy, 3);
}

// A new level's reward is collected before the pay is raised, or before the next battle, which begins without
// the menus.
TEST_F(AfterBattle, KitsOfARewardStay) {
    // Reports are kept in a file, Battles.dat, so the folders have to point into the test's own
    // directory before one is sent.
    Folders::set(server.folder(), server.folder());
    // The start is given by the caller, so that the two battles, at 11:50 and 11:55, count as
    // different ones.
    auto fight = [](const char* start) {
        auto battle = make<BattleReport>();
        battle->Result = of<BattleResultRequestData>(R"({"ModeType":6,"Exp":120})");
        battle->Result->StartTimeUTC = codec::fromJson<DateTime>(start);
        battle->Result->EndTimeUTC = battle->Result->StartTimeUTC.addSeconds(60);
        return BattleReports::Send(battle);
    };
    ASSERT_TRUE(fight(R"("2026-05-04T11:50:00Z")"));
    // Looks the kit up anew each time, because a reference held across an answer could belong to
    // an account that has been replaced.
    auto kits = [] { return C_DataManager::GetAccountData()->BoosterInfos[0]; };
    const int before = kits()->Amount;
    // The reward is added only to the game's copy here; the two calls that follow bring answers
    // from the server, which must neither take the two kits away nor add them again.
    C_DataManager::StaticAddItemProcess(
        {make<RewardItem>(RewardType::Booster, int(kits()->BoosterType), 0, 0, 2)});
    EXPECT_EQ(kits()->Amount, before + 2);
    ASSERT_TRUE(
        isOk(C_DataManager::DoubleForAdvert(of<AdRewardEndGameRequestData>(R"({"AdUnitID":"end"})"))));
    EXPECT_EQ(kits()->Amount, before + 2) << "after the advert";
    ASSERT_TRUE(fight(R"("2026-05-04T11:55:00Z")"));
    EXPECT_EQ(kits()->Amount, before + 2) << "after another battle";
}

TEST_F(AfterBattle, EquippedTicketsAreUsedUp) {
    // Changes the shared test configuration in place: ticket 2 now counts as one that raises
    // rewards, so it is used up only when its id is passed to UpdateTicket.
    auto rewards = find(ConfigDataHelper::data->Tickets, &Ticket::Id, 2)->TicketAttribute;
    rewards->AllRewardScale = 1;
    // Covers the cases side by side: an entry with State 2 is counted down, one with State 1 is
    // left alone, and one that is at 0 stays there.
    C_DataManager::GetTicketResponseData->Data->TicketInfos = codec::fromJson<List<Ref<TicketInfo>>>(R"([
        {"Id":1,"Amount":2,"State":2},{"Id":1,"Amount":2,"State":1},{"Id":1,"Amount":0,"State":2},{"Id":2,"Amount":5,"State":2}])");
    auto left = [] {
        std::string text;
        for (auto& ticket : C_DataManager::GetTicketResponseData->Data->TicketInfos)
            text += std::to_string(ticket->Amount) + " ";
        return text;
    };
    // The bonus comes from ticket 1. After the first call one of it is left for the next battle;
    // after the second none is, though ticket 2 still has four.
    auto bonus = [] { return Config::PlayerData->dunecrestTicketAttribute->HealSpawnRate; };
    C_DataManager::UpdateTicket(nullptr);
    EXPECT_EQ(left(), "1 2 0 5 ") << "those that raise rewards only when they did";
    EXPECT_GT(bonus(), 0) << "the next is packed";
    C_DataManager::UpdateTicket({2});
    EXPECT_EQ(left(), "0 2 0 4 ");
    EXPECT_EQ(bonus(), 0) << "also in a battle that follows at once";
}

TEST_F(AfterBattle, TheTicketOfALessonIsNewAndOthersStayAsTheyWere) {
    ASSERT_TRUE(isOk(screens.BuyTicket->Call(of<BuyTicketRequestData>(R"({"TicketID":1,"Amount":1})"))));
    auto marksAfterLesson = [&] {
        C_ApiManager::AddTicket(2, 1, true);
        auto lesson = make<BattleResultRequestData>();
        lesson->ModeType = ModeType::Tutorial;
        lesson->IsLastManStanding = true;
        // Booked directly, with an empty answer, so the marks come from the game's own
        // bookkeeping.
        C_DataManager::BookBattle(*lesson, *make<BattleResultResponseData>());
        // Reading a mark also clears it. In the second round ticket 1 therefore stays unmarked,
        // while ticket 2 is given again and is new again.
        std::map<int, bool> marks;
        for (auto& ticket : C_DataManager::GetTicketResponseData->Data->TicketInfos)
            marks[ticket->Id] = std::exchange(ticket->IsNew, false);  // the player looks at them
        return marks;
    };
    EXPECT_EQ(marksAfterLesson(), (std::map<int, bool>{{1, true}, {2, true}}));
    EXPECT_EQ(marksAfterLesson(), (std::map<int, bool>{{1, false}, {2, true}}));
}

TEST_F(AfterBattle, TheNextOneShowsHowFarQuestsAreThoughNoMenuHasAskedForThem) {
    Folders::set(server.folder(), server.folder());
    for (auto& target : ConfigDataHelper::data->MainQuestAttributes) target->Difficulty = 1;  // of battles
    ASSERT_TRUE(BattleReports::Send(battle()));
    // The quests arrive in the background, so frames have to run before they can show.
    ASSERT_TRUE(framesUntil([&] { return !model.MainQuestInGame.isEmpty(); }));
    auto shown = model.MainQuestInGame[0];
    EXPECT_EQ(shown->Progress, find(player()->MainQuests, &QuestPlayer::ID, shown->ID)->Progress);

    // Emptied, so that only a new fetch after the level-up can fill it again.
    model.MainQuestInGame.clear();
    ASSERT_TRUE(isOk(C_DataManager::StaticLevelUpReward()));
    EXPECT_TRUE(framesUntil([&] { return !model.MainQuestInGame.isEmpty(); }, 5)) << "a new level has more";
}

TEST_F(AfterBattle, QuestsThatComeLateAreNotShownToWhoHasChangedAccounts) {
    Folders::set(server.folder(), server.folder());
    for (auto& target : ConfigDataHelper::data->MainQuestAttributes) target->Difficulty = 1;  // of battles
    // The delay leaves time to clear the account while the request for the quests is still under
    // way.
    server->troubles.set("GetMainQuests", {.milliseconds = 300});
    ASSERT_TRUE(BattleReports::Send(battle()));
    // The order is the point here: the request must have started before the data is cleared, and
    // the workers must be idle before the list is checked. Otherwise it could be empty only
    // because the answer had not come yet.
    ASSERT_TRUE(framesUntil(engine::Http::isBusy));
    C_DataManager::ClearStaticData();
    ASSERT_TRUE(framesUntil([] { return engine::Workers::waitUntilIdle(0); }));
    EXPECT_TRUE(model.MainQuestInGame.isEmpty());
}

// The battle itself counts it down, too, and a day may end in it. The second begins without the menus.
TEST_F(AfterBattle, CashThatWasPickedUpCountsOnceAgainstTheDay) {
    Folders::set(server.folder(), server.folder());
    model.Convert(C_DataManager::GetAccountData());
    // Two battles on the same day, then one after 1440 minutes, when the day's allowance has begun
    // anew and the account is fetched again.
    for (int minutesToWait : {0, 0, 24 * 60}) {
        // The same 50 that battle() reports as FarmCashEarnt. If the report took it off once more,
        // the game would stand 50 below the server.
        model.FarmCash->PVE -= 50;
        wait(minutesToWait);
        if (minutesToWait) renew();
        ASSERT_TRUE(BattleReports::Send(battle()));
        EXPECT_EQ(info().FarmCash->PVE, player()->info().FarmCash->PVE);
    }
}

// The answer to it may have been lost, or the one about its stars.
TEST_F(AfterBattle, AReportThatIsToldAgainCountsOnceAlsoWhenTheAccountWasFetchedMeanwhile) {
    Folders::set(server.folder(), server.folder());
    account->OnComponentCreate();
    // Loses one of the two steps of a report at a time: the result itself, or the leaderboard
    // entry that follows it.
    for (auto* lost : {"SendBattleResult", "UpdateLeaderBoardDunecrest"}) {
        SCOPED_TRACE(lost);
        auto report = battle();
        report->Run =
            of<UpdateLeaderBoardDunecrestRequestData>(R"({"Name":"Wren","DunecrestId":1,"Star":3})");
        server->troubles.set(lost, {server::Trouble::CutAfter, 0, 0, 2});
        EXPECT_FALSE(BattleReports::Send(report));
        // The fetched account may already contain the battle, so sending the report again must not
        // add it a second time on either side.
        renew();
        EXPECT_TRUE(BattleReports::Send(report));
        // Polled rather than checked once, since part of the answers may still be on their way.
        EXPECT_TRUE(framesUntil([&] { return agrees(); }));
    }
}

// As before a purchase in the battle, while an order from the menu has no answer.
TEST_F(AfterBattle, WhatTheBattleHasFetchedShowsInTheNextMenu) {
    // Changes the player directly in the server's store, so the game can learn of the new level
    // only by fetching.
    server->between([&](server::Store& store, auto&) {
        auto player = store.load(info().AccountID);
        player->Account->SupporterInfos.add(of<SupporterInfo>(R"({"Id":1,"Level":3})"));
        store.save(player);
        return 0;
    });
    // The account is renewed while the cache is unlinked, as in a battle without menus. RenewIfDue
    // then has to carry the supporter's level into the model.
    account->SocketUnlink();
    api::renewAccount();
    account->SocketLink();
    account->RenewIfDue();
    EXPECT_EQ(model.SupporterDatas[0]->Level, 3);
}

// It holds what a won battle has earned, and nobody else does.
TEST_F(AfterBattle, AReportThatWaitsForTheServerOutlivesAWrongByte) {
    Folders::set(server.folder(), server.folder());
    auto report = make<BattleReport>();
    report->Result = of<BattleResultRequestData>(
        R"({"ModeType":6,"Exp":120,"StartTimeUTC":"2026-05-04T11:50:00Z","EndTimeUTC":"2026-05-04T11:55:00Z"})");
    BattleReports::Keep(report);
    auto file = server.folder() / "Battles.dat";
    auto bytes = *readFile(file);
    // Flips one bit of the byte a third of the way in; in a file of 300 bytes that is byte 100.
    // The report must still be readable, with its start time unchanged.
    bytes[bytes.size() / 3] ^= 1;
    writeFile(file, std::string_view(reinterpret_cast<const char*>(bytes.data()), bytes.size()));
    EXPECT_TRUE(BattleReports::SendLeftOver(info().AccountID));
    EXPECT_EQ(player()->LastBattle, report->Result->StartTimeUTC);
    EXPECT_FALSE(BattleReports::SendLeftOver(info().AccountID)) << "it is told once";
}

// The player may order something meanwhile.
TEST_F(AfterBattle, ReportsWaitForASilentServerOnce) {
    Folders::set(server.folder(), server.folder());
    // Two reports are waiting, so trying each of them in turn would cost the player two waits.
    BattleReports::Keep(battle());
    auto latest = battle();
    BattleReports::Keep(latest);
    int unanswered = 0;
    // Counts the calls that did not pass.
    callRecorder = [&](const std::string&, bool passed) { unanswered += !passed; };
    server->troubles.set("*", {server::Trouble::Slow, 800, 0, -1});
    // Shorter than the 800 milliseconds that each answer takes, so every request runs out of time.
    api::patience = 0.5;
    EXPECT_FALSE(BattleReports::Send(latest));
    // Patience and recorder are global and outlive the test. The recorder also refers to a local
    // variable, so it must be gone before the function returns.
    api::patience = 15;
    callRecorder = nullptr;
    EXPECT_EQ(unanswered, 1);
}

TEST_F(AfterBattle, AReportWaitsForWhatElseChangesTheAccount) {
    Folders::set(server.folder(), server.folder());
    auto report = make<BattleReport>();
    report->Result = of<BattleResultRequestData>(R"({"StartTimeUTC":"2026-05-04T11:50:00Z"})");
    // Held in an optional so that reset() can give the turn back in the middle of the test.
    std::optional<api::Turn> purchase(std::in_place);
    // Runs on another thread, because sending waits for the turn that this one holds; called
    // directly, it would never get to the reset below.
    auto sending = startFuture([=] { BattleReports::Send(report); });
    EXPECT_FALSE(framesUntil([&] { return sending->isDone(); }, 0.3));
    purchase.reset();
    EXPECT_TRUE(framesUntil([&] { return sending->isDone(); }));
    EXPECT_EQ(player()->LastBattle, report->Result->StartTimeUTC);
}
