/*
 * Drives the quest screen, its rows and the daily quest popup through a real menu while the tests
 * play the server. The fixture keeps one account answer, one for the main quests and one for the
 * daily ones, and the handlers hand these out at each request, so a test fills them before opening
 * the screen or changes them between requests. Configuration comes from short texts that replace
 * the shared game config and must be set before the quests are shown. Handlers belong to a screen
 * or popup that exists only after the menu has shown it, so they are registered after that and
 * before settle() lets the answers arrive.
 */
#include "config/model/Quests.h"
#include "config/content/ConfigReader.h"
#include "config/model/Account.h"
#include "config/model/GameConfig.h"
#include "config/model/Rewards.h"
#include "config/model/api/Account.h"
#include "config/model/api/Envelope.h"
#include "config/model/api/Rewards.h"
#include "engine/thread/Future.h"
#include "framework/dispatch/RequestResponeHandler.h"
#include "framework/dispatch/TimeManager.h"
#include "screens/quests/C_LPopupChangeQuest.h"
#include "screens/quests/C_LPopupDailyQuest.h"
#include "screens/quests/C_LQuest.h"
#include "screens/quests/MainQuestScrollView.h"
#include "screens/quests/MainQuestScrollViewCell.h"
#include "services/AdmobManager.h"
#include "state/ConfigDataHelper.h"
#include "state/ExtendedPlayerData.h"
#include "tests/switchboard/MenuTest.h"
#include "widgets/rewards/RewardPanels.h"
#include <thread>

using namespace game;

namespace {

class QuestsTest : public MenuTest {
protected:
    Response<GetAccountResponseData> account = answer<GetAccountResponseData>();
    Response<GetQuestsResponseData> main = answer<GetQuestsResponseData>(),
                                    daily = answer<GetQuestsResponseData>();
    Ref<C_LQuest> screen;
    int silence = 0;  // so often the main quests get no answer

    void SetUp() override {
        Config::IsPlayed = true;  // straight to the main menu
        account->Data->AccountInfo = make<AccountInfo>();
    }
    // PlayerData is static and some tests change its score or mode, so a fresh one keeps those
    // values from reaching the next test.
    void cleanUp() override { Config::PlayerData = make<ExtendedPlayerData>(); }

    // Each call starts from an empty GameConfig, so nothing of an earlier text stays in force. A
    // text with mistakes fails the test with the first problem as message; lines()[0] is evaluated
    // only on that failure, so an empty list is not indexed.
    static void configure(std::string_view text) {
        Problems problems;
        ConfigReader reader(problems);
        reader.add("test", text);
        ConfigDataHelper::data = make<GameConfig>();
        reader.read(*ConfigDataHelper::data);
        EXPECT_TRUE(problems.empty()) << problems.lines()[0];
    }
    // ID and QuestInfoID are 1 for each quest, so texts that configure types or infos do so under
    // Id=1. The attribute is what tells quests apart in the expected lists.
    static Ref<QuestPlayer> quest(int attribute, int progress, bool done = false, bool claimed = false) {
        auto quest = make<QuestPlayer>();
        quest->ID = quest->QuestInfoID = 1;
        quest->QuestAttributeID = attribute;
        quest->Progress = progress;
        quest->Done = done;
        quest->AlreadyClaimRewards = claimed;
        return quest;
    }

    // The quest screen, with a server that answers as the test says.
    void openQuests() {
        enter();
        // The time and advert components are put into the world, and given a frame, before the
        // screen is shown.
        w.create("dispatcher")->add<TimeManager>();
        w.create("adverts")->add<AdmobManager>();
        frame();
        menus->ShowQuest();
        screen = w.find<C_LQuest>();
        screen->SocketI->GetAccount->Register([this] { return account; });
        // The counter drops with each request: with silence = 1 the first request sees 1 and gets
        // null, the second sees 0 and gets the quests. Later requests count below zero and still
        // get them.
        screen->SocketI->GetPlayerQuest->Register([this] { return silence-- > 0 ? nullptr : main; });
        screen->SocketI->GetDailyQuest->Register([this] { return daily; });
        settle();
    }
    // Lists the attribute IDs in the order of the records, each followed by a space, so expected
    // strings end in a blank. A view that has no records yet gives an empty string.
    static std::string attributes(const Ref<MainQuestScrollView>& view) {
        std::string ids;
        if (view->records())
            for (auto& quest : view->records())
                ids += std::to_string(quest.as<QuestPlayer>()->QuestAttributeID) + " ";
        return ids;
    }
    // What each day of the week shows: a reward taken, one to claim, or nothing.
    std::string week() const {
        std::string days;
        // The taken mark is asked first, so a day that showed both would count as taken. Index 3
        // in the cycle with nothing to claim reads "xxx....".
        for (auto& day : screen->bigQuestScrollViews)
            days += day->DoneObj->isSelfActive() ? 'x' : day->ClaimBtn->object()->isSelfActive() ? '!' : '.';
        return days;
    }
};

// Runs one row through many kinds of quest. The shown progress stops at the target: 25 of 20 reads
// "20/20" and offers CLAIM. For PlayTime "3,5" the second number is the target, and for
// CollectItem "1,57" the 57 has to end up in Config::ItemID. An empty label means that the button
// is hidden, and a click handler called all the same must then neither ask nor claim.
TEST_F(QuestsTest, ARowTellsHowFarThePlayerIsAndWhereToGo) {
    using Ask = PopupConfirmEnum;
    enter();
    struct {
        const char *type, *kind, *parameters;
        int progress;
        const char *status, *button;
        Ask leadsTo;
        // The value Config::ItemID must have after a click that leads somewhere without naming an
        // item.
        int item = -1;
        // A done quest shows its full target whatever the score says: ReachPoint 4 with "2" reads
        // "2/2" although its progress is 0.
        bool isDone = false;
    } cases[]{{"Kill", "1", "20", 7, "7/20", "BATTLE", Ask::JoinBattle},
              {"Kill", "1", "20", 25, "20/20", "CLAIM", Ask::None},
              {"DealDamage", "1", "5000", 1200, "1200/5000", "BATTLE", Ask::JoinBattle},
              {"PlayTime", "4", "3,5", 2, "2/5", "BATTLE", Ask::JoinBattle},
              {"PlayTime", "4", "3,5", 5, "5/5", "CLAIM", Ask::None},
              {"ReachPoint", "4", "10", 0, "1/1", "CLAIM", Ask::None},
              {"ReachPoint", "4", "11", 0, "0/1", "BATTLE", Ask::JoinBattle},
              {"ReachPoint", "4", "2", 0, "2/2", "CLAIM", Ask::None, -1, true},
              {"SpentMoney", "3", "1", 0, "0/1", "SHOP", Ask::CashShop},
              {"CollectItem", "5", "1,57", 0, "0/1", "SHOP", Ask::UpgradeWeapon, 57},
              {"CollectItem", "7", "2", 1, "1/2", "SHOP", Ask::GearShop_Sniper},
              {"CollectItem", "10", "3", 1, "1/3", "SHOP", Ask::GearShop_Sniper},
              {"Upgrade", "3", "2", 1, "1/2", "SHOP", Ask::GearShop_Armor},
              {"Upgrade", "6", "2", 1, "1/2", "SHOP", Ask::GearShop_Sniper},
              {"UsingTicket", "0", "2", 0, "0/2", "", Ask::None},
              {"InviteSocial", "4", "2", 0, "0/2", "", Ask::None}};
    auto row = w.instantiate(resources().load<SceneObject>("QuestRow"), UiTest::screen.get())
                   ->get<MainQuestScrollViewCell>();
    auto context = make<MainQuestScrollViewContext>();
    Ask asked{};
    int claimed = 0;
    // The callback for the player's choice is dropped here; what counts is which popup the row
    // asks for.
    context->OnShowPopupConfirm = [&](Ask kind, Action<void()>) { asked = kind; };
    context->OnClaim = [&](Ref<QuestPlayer>) { ++claimed; };
    row->SetContext(context);
    frame();
    // A score of 9 stands for being at the tenth mission, so the ReachPoint quest for 10 reads
    // "1/1" and the one for 11 reads "0/1", both with a progress of 0.
    Config::PlayerData->DunecrestScore = 9;  // the tenth mission
    for (int id = 1; auto& c : cases) {
        // The text is built with id before quest() below advances it, so the configured attribute
        // and the quest shown carry the same number, and each case has a number of its own.
        configure(std::string("MainQuests Id=1 Type=") + c.type + "\nQuestInfos Id=1 Type=" + c.kind +
                  "\nMainQuestAttributes Id=" + std::to_string(id) + " Parameters=" + c.parameters);
        auto shown = quest(id++, c.progress);
        shown->Done = c.isDone;
        row->UpdateContent(shown);
        std::string what = std::string(c.type) + " " + c.parameters + " at " + std::to_string(c.progress);
        EXPECT_EQ(row->StatusTxt->text(), Text(c.status)) << what;
        EXPECT_EQ(row->ClaimTxt->text(), Text(c.button)) << what;
        EXPECT_EQ(row->ClaimBtn->object()->isSelfActive(), c.button[0] != 0) << what;
        asked = Ask::None;
        claimed = 0;
        // Zero differs from both the -1 and the 57 of the table, so a match below shows that the
        // click itself wrote the value.
        Config::ItemID = 0;
        row->ClaimClicked();
        EXPECT_EQ(asked, c.leadsTo) << what;
        // The flag converts to 1 or 0, so a claim must happen exactly once on CLAIM and not at all
        // on another label.
        EXPECT_EQ(claimed, c.button == std::string("CLAIM")) << what;
        if (c.leadsTo != Ask::None) EXPECT_EQ(Config::ItemID, c.item) << what;
    }
}

TEST_F(QuestsTest, RankPointsLeadToARankedBattle) {
    enter();
    configure("MainQuests Id=1 Type=ReachPoint\nQuestInfos Id=1 Type=" +
              std::to_string(int(ReachPointType::Rank)) + "\nMainQuestAttributes Id=1 Parameters=3");
    auto row = w.instantiate(resources().load<SceneObject>("QuestRow"), UiTest::screen.get())
                   ->get<MainQuestScrollViewCell>();
    auto context = make<MainQuestScrollViewContext>();
    // Calls the choice at once, as if the player had confirmed the popup, so the click runs
    // through to the change of mode.
    context->OnShowPopupConfirm = [](PopupConfirmEnum, Action<void()> choose) { choose(); };
    row->SetContext(context);
    frame();
    row->UpdateContent(quest(1, 0));
    // Gives the click a known mode to start from, so that the check afterwards is about what the
    // click changed.
    Config::PlayerData->ChooseMode(ModeType::Dunecrest, 0);
    row->ClaimClicked();
    EXPECT_TRUE(Config::PlayerData->IsDunecrestRankMode());
}

// Difficulty 2 puts a quest on the main list and 0 on the side list. Quest 20 has a difficulty of
// -1 and quest 21 has no configuration, so neither may appear; attribute 13 is configured but the
// player has no such quest.
TEST_F(QuestsTest, WhatCanBeClaimedComesFirstAndSideQuestsApart) {
    configure(R"(
FeatureConfig
for id=1,4,7,9
  MainQuestAttributes Id=id Difficulty=2 Parameters=10
for id=11..13
  MainQuestAttributes Id=id Difficulty=0 ViewId=id Parameters=10
MainQuestAttributes Id=20 Difficulty=-1
)");
    main->Data->Quests =
        List<Ref<QuestPlayer>>{quest(9, 5),  quest(4, 5),  quest(1, 9, true), quest(11, 5),
                               quest(12, 1), quest(20, 1), quest(21, 1),      quest(7, 9, true)};
    openQuests();
    // Quests 7 and 1 are done and unclaimed, so they precede 4 and 9. Within each group the
    // expected order is the reverse of the order in which the server lists them.
    EXPECT_EQ(attributes(screen->mainQuestScrollView), "7 1 4 9 ");
    screen->subQuestToggle->setOn(true);
    EXPECT_EQ(attributes(screen->subQuestScrollView), "12 11 ");
    // The main tab carries its mark because of quests 7 and 1. Neither side quest is done, so that
    // tab has none.
    EXPECT_TRUE(screen->MainQuestNtfImg->isSelfActive());
    EXPECT_FALSE(screen->SubQuestNtfImg->isSelfActive());
}

// A request that gets no answer must leave the screen open, and the list must fill once a change
// of tab has led to another request.
TEST_F(QuestsTest, WithoutAnAnswerTheNextTabAsksAgain) {
    configure("FeatureConfig\nMainQuestAttributes Id=1 Difficulty=1 Parameters=10");
    main->Data->Quests = {quest(1, 5)};
    silence = 1;
    openQuests();
    EXPECT_EQ(open(), "MainMenu Quest");
    screen->subQuestToggle->setOn(true);
    settle();
    screen->mainQuestToggle->setOn(true);
    // Nothing is waited for after the return to the main tab, so its quests must be there at once.
    EXPECT_EQ(attributes(screen->mainQuestScrollView), "1 ");
}

// Three quests are claimed and the fourth is locked and not done. The first day still has to offer
// its prize, so a locked quest must not count among those to finish.
TEST_F(QuestsTest, TheDaysPrizeNeedsNoQuestThatIsLocked) {
    configure("FeatureConfig\nfor i=0..6\n  BigQuestRewards Rewards=gold*5");
    auto locked = quest(4, 0);
    locked->Locked = true;
    daily->Data->Quests = List<Ref<QuestPlayer>>{quest(1, 9, true, true), quest(2, 9, true, true),
                                                 quest(3, 9, true, true), locked};
    openQuests();
    screen->dailyQuestToggle->setOn(true);
    EXPECT_EQ(week(), "!......");
}

TEST_F(QuestsTest, TheDaysPrizeCanBeClaimedOnceAllItsQuestsAre) {
    configure("FeatureConfig\nfor i=0..6\n  BigQuestRewards Rewards=gold*5");
    account->Data->AccountInfo->BigQuestCycleIndex = 3;
    // The second quest is done but its reward is not claimed, which must still hold the prize
    // back: the fourth day reads '.' until both are claimed.
    daily->Data->Quests = List<Ref<QuestPlayer>>{quest(1, 9, true, true), quest(2, 9, true)};
    openQuests();
    screen->dailyQuestToggle->setOn(true);
    EXPECT_EQ(week(), "xxx....");
    // Changes the answer that the fixture holds and then announces it, so the news and a later
    // request agree.
    daily->Data->Quests[1]->AlreadyClaimRewards = true;
    screen->SocketO->OnDailyQuestChange->Call(daily);
    settle();
    EXPECT_EQ(week(), "xxx!...");
    EXPECT_TRUE(screen->DailyQuestNtfImg->isSelfActive());

    auto granted = answer<ClaimQuestResponseData>();
    screen->SocketI->ClaimBigQuest->Register([&](Ref<ClaimQuestRequestData>) {
        // Index 3 becomes 4, which marks the fourth day as taken. The fifth must stay '.' although
        // both quests are still claimed, as GetBigQuest tells that today's prize is gone.
        ++account->Data->AccountInfo->BigQuestCycleIndex;  // as the account does
        account->Data->AccountInfo->GetBigQuest = true;
        return granted;
    });
    screen->bigQuestScrollViews[3]->ClaimBtn->click();
    settle();
    EXPECT_EQ(week(), "xxxx...");
    EXPECT_FALSE(screen->DailyQuestNtfImg->isSelfActive());
}

// Three presses of the back key undo one step each: the first cuts the opening short and shows the
// content, the second closes the crate but keeps the popup, the third closes the popup.
TEST_F(QuestsTest, TheBackKeyShowsWhatTheCrateOfTheDayHoldsBeforeItLeadsOut) {
    configure("FeatureConfig\nfor i=0..6\n  BigQuestRewards Rewards=gold*5");
    daily->Data->Quests = {quest(1, 1, true, true), quest(2, 1, true, true), quest(3, 1, true, true)};
    enter();
    w.create("dispatcher")->add<TimeManager>();
    w.create("adverts")->add<AdmobManager>();
    frame();
    menus->ShowDailyQuest();
    auto popup = w.find<C_LPopupDailyQuest>();
    popup->SocketI->GetAccount->Register([this] { return account; });
    popup->SocketI->GetDailyQuest->Register([this] { return daily; });
    popup->SocketI->ClaimBigQuest->Register([](Ref<ClaimQuestRequestData>) {
        auto granted = make<ClaimQuestResponseData>();
        // A single reward, so the count of shown items can only go from 0 to 1.
        granted->Rewards = {make<RewardItem>(RewardType::Currency, int(CurrencyId::Gold), 5, 5, 5)};
        return answer(granted);
    });
    settle();
    popup->DailyQuestRewardScrollView->OnClaimBtnClicked();
    settle();
    // The steps below make sense only with an open crate, so the test stops here without one.
    ASSERT_TRUE(popup->OpenChestObj->isActive());
    auto found = [&] { return popup->ItemRewardParent->children().size(); };
    EXPECT_EQ(found(), 0) << "it is still opening";
    pressBack();
    settle();
    EXPECT_EQ(found(), 1);
    pressBack();
    frame();
    EXPECT_FALSE(popup->OpenChestObj->isActive());
    EXPECT_TRUE(w.find<C_LPopupDailyQuest>());
    pressBack();
    frame();
    EXPECT_FALSE(w.find<C_LPopupDailyQuest>());
}

// Runs with one prize taken and with seven. Seven is one past the last day, 0 to 6, so the popup
// must not look for an eighth prize or offer the last one again.
TEST_F(QuestsTest, ThePrizeOfADayIsOfferedOnceAlsoOnTheLastDayOfTheWeek) {
    configure("FeatureConfig\nfor i=0..6\n  BigQuestRewards Rewards=gold*5");
    daily->Data->Quests = {quest(1, 1, true, true), quest(2, 1, true, true), quest(3, 1, true, true)};
    enter();
    w.create("dispatcher")->add<TimeManager>();
    for (int taken : {1, 7}) {
        account->Data->AccountInfo->BigQuestCycleIndex = taken;
        account->Data->AccountInfo->GetBigQuest = true;
        menus->ShowDailyQuest();
        auto popup = w.find<C_LPopupDailyQuest>();
        // Each round shows the popup anew, so its handlers are registered anew too.
        popup->SocketI->GetAccount->Register([this] { return account; });
        popup->SocketI->GetDailyQuest->Register([this] { return daily; });
        settle();
        auto& chest = *popup->DailyQuestRewardScrollView;
        EXPECT_EQ(chest.ClaimBtnTxt->text(), "CLAIMED") << taken;
        EXPECT_FALSE(chest.ClaimBtn->isInteractable()) << taken;
        menus->HideDailyQuest();
        settle();
    }
}

TEST_F(QuestsTest, TheNextOnesAreCountedDownToOnceThoseOfANewDayAreThere) {
    configure("FeatureConfig");
    // Ten seconds before midnight UTC. The two clocks below start at the same zero, so no time has
    // passed yet since the server told its own.
    RequestResponeHandler::ServerTime = DateTime::of(2026, 5, 4, 23, 59, 50, DateTime::Utc);
    RequestResponeHandler::ApiGetTime = RequestResponeHandler::CurrentTime = 0;
    openQuests();
    menus->ShowDailyQuest();
    auto popup = w.find<C_LPopupDailyQuest>();
    frame();
    // Joins both countdowns, so one comparison checks screen and popup; "|" alone means that both
    // are blank.
    auto left = [&] {
        return screen->dailyQuestCountDownText->text().str() + "|" +
               popup->dailyQuestCountDownText->text().str();
    };
    // The last digit is left open because opening the screen and popup already uses up some of the
    // ten seconds.
    EXPECT_THAT(left(), testing::MatchesRegex("00:0.\\|00:0."));
    // 130 steps of 0.1 make 13 seconds, which crosses midnight. The old quests are over but no new
    // ones have come, so both texts must be empty rather than start on the next day.
    for (int i = 0; i < 130; ++i) w.runFrame(0.1);
    EXPECT_EQ(left(), "|");
    // The screen and the popup listen on separate sockets, so each has to be told of the new
    // quests.
    for (auto& news : {screen->SocketO->OnDailyQuestChange, popup->SocketO->OnDailyQuestChange})
        news->Call(daily);
    frame();
    EXPECT_THAT(left(), testing::MatchesRegex("23:59:5.\\|23:59:5."));
}

// The account puts the new quest where the old one was, giving 1 4 3, while the screen has to show
// 1 3 4. That also rules out quest 4 appearing twice, from the answer and from the list.
TEST_F(QuestsTest, AnExchangedQuestComesLastAndOnce) {
    configure(R"(
FeatureConfig
QuestConfig
  ChangeQuestInfos Number=1 Condition=Free
DailyQuests Id=1 Type=Kill
QuestInfos Id=1 Type=1
for id=1..4
  DailyQuestAttributes Id=id Parameters=10
)");
    daily->Data->Quests = List<Ref<QuestPlayer>>{quest(1, 0), quest(2, 0), quest(3, 0)};
    openQuests();
    screen->dailyQuestToggle->setOn(true);
    int asked = 0;
    screen->SocketI->ChangeDailyQuest->Register([&](Ref<ChangeDailyQuestRequestData> request) {
        ++asked;
        // Attributes 1 to 3 lie at indexes 0 to 2, so a request for attribute 2 replaces the entry
        // at index 1.
        daily->Data->Quests[request->AttributeID - 1] = quest(4, 0);  // the account has it in the old place
        auto newer = answer<ChangeDailyQuestResponseData>();
        newer->Data->ID = newer->Data->InfoID = 1;
        newer->Data->AttributeID = 4;
        return newer;
    });
    auto& view = *screen->dailyQuestScrollView;
    settle();
    view.cells()[1]->object()->findAnywhereBelow("ChangeBtn")->get<Button>()->click();
    EXPECT_EQ(open(), "MainMenu Quest PopupChangeQuest");
    // The popup asks for the account through a socket of its own, so the handlers from openQuests
    // do not serve it.
    w.find<C_LPopupChangeQuest>()->SocketI->GetAccount->Register([this] { return account; });
    settle();
    layers->GetCurrentLayer()->object()->findAnywhereBelow("btn_Action")->get<Button>()->click();
    settle();
    EXPECT_EQ(attributes(screen->dailyQuestScrollView), "1 3 4 ");
    EXPECT_EQ(open(), "MainMenu Quest");
    // An advert that was watched for something else exchanges nothing.
    AdmobManager::Instance()->HandleRewardBasedVideoRewarded();
    settle();
    EXPECT_EQ(asked, 1);
}

}
