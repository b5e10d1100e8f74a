/*
 * Runs the main menu against a fake server and checks which calls it makes and which buttons,
 * marks and pages it then shows. A test fills the config and the stored answers, calls open() to
 * build the menu anew and wait for its calls, then feeds data through the menu's output events or
 * clicks its buttons. The config, the account and the other answers are shared objects, so a
 * change in place reaches the menu without another answer. After an event, frames have to run
 * before the result can be looked at.
 */
#include "config/model/Account.h"
#include "config/model/Chests.h"
#include "config/model/Events.h"
#include "config/model/Features.h"
#include "config/model/GameConfig.h"
#include "config/model/Loadout.h"
#include "config/model/Mail.h"
#include "config/model/Modes.h"
#include "config/model/Quests.h"
#include "config/model/Rewards.h"
#include "config/model/Store.h"
#include "config/model/Versions.h"
#include "config/model/Weapons.h"
#include "config/model/api/Account.h"
#include "config/model/api/Envelope.h"
#include "config/model/api/Rewards.h"
#include "config/model/api/Supplies.h"
#include "engine/ui/Label.h"
#include "framework/dispatch/RequestResponeHandler.h"
#include "framework/dispatch/TimeManager.h"
#include "screens/menu/main/C_LMainMenu.h"
#include "screens/menu/topbar/C_Topbar.h"
#include "state/ConfigDataHelper.h"
#include "state/ExtendedPlayerData.h"
#include "tests/support/Frames.h"
#include "tests/switchboard/MenuTest.h"
#include "text/Casing.h"
#include "widgets/offers/Offers.h"
#include <atomic>
#include <thread>

using namespace game;

namespace {

// The main menu, with a server that answers as the test says.
class MainMenuTest : public MenuTest {
protected:
    Ref<C_LMainMenu> menu;
    Ref<SocketO_LMainMenu> out;
    // The words of the calls in the order in which they came, each followed by a space, so that
    // open() can search for a whole word.
    std::string asked;
    // Tests edit these three in place. open() hands over the handles themselves, so setting one to
    // null counts only if it happens before open().
    Response<GetAccountResponseData> account = answer<GetAccountResponseData>();
    Response<GetProfileResponseData> profile = answer<GetProfileResponseData>();
    Response<GetChestResponseData> chests = answer<GetChestResponseData>();

    void SetUp() override {
        // A fresh config for each test, set before the menu is entered, so that a section filled
        // by one test is not there for the next.
        ConfigDataHelper::data = make<GameConfig>();
        account->Data->AccountInfo = make<AccountInfo>();
        enterMainMenu();
    }

    // Answers a request with a fixed answer and notes its word. Without a third argument R is
    // nullptr_t and the answer is null.
    template <class M, class R = std::nullptr_t>
    void serve(const Ref<M>& request, const char* word, R answer = {}) {
        request->Register([this, word, answer](auto&&...) {
            // Just the calls from other threads are noted. A call on the test's own thread gets
            // its answer too, but leaves no word.
            if (std::this_thread::get_id() != mainThread_) asked += std::string(word) + " ";
            return answer;
        });
    }
    // As after the start of the game, or after a battle; until the last call and all answers.
    void open(bool isPlayed, std::string_view last = "jackpot ") {
        // The old menu goes first, and IsPlayed is set before the new one is shown, since it
        // decides how much that one asks for.
        menus->HideMainMenu();
        frame();
        Config::IsPlayed = isPlayed;
        menus->ShowMainMenu();
        menu = w.find<C_LMainMenu>();
        out = menu->SocketO;
        auto& in = *menu->SocketI;
        // The handlers are registered before the next frame runs, so that the calls awaited below
        // meet them.
        serve(in.GetAccount, "account", account);
        serve(in.GetMailPurchases, "purchases");
        serve(in.GetChest, "chests", chests);
        serve(in.GetTicket, "tickets");
        serve(in.GetMailNews, "news");
        serve(in.GetMailRewards, "rewards");
        serve(in.GetFriend, "friends");
        serve(in.GetDunecrestProcess, "progress");
        serve(in.GetProfile, "profile", profile);
        serve(in.GetPlayerOffer, "offers");
        serve(in.GetDailyGift, "gift");
        serve(in.GetDailyQuest, "quests");
        serve(in.SpinLeaderBoard, "jackpot");
        // Drops what an earlier opening has noted. Otherwise the second open() of a test would
        // find its last word at once and not wait.
        asked.clear();
        w.setTimeScale(0.001f);  // no answer comes too late
        // Ends at the last word or after 5000 rounds of at least a millisecond each. Running out
        // is no failure here; the expectations of the test have to show it. The game lock is let
        // go during the sleep, so that the answering threads can go on.
        for (int i = 0; i < 5000 && asked.find(last) == std::string::npos; ++i) {
            frame();
            GameLock::Release others;
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        // A word is noted before its answer is returned, so the last answer may still be on its
        // way when the loop ends.
        settle();
        w.setTimeScale(1);
        frame();
    }

    // One quest for each pair, first whether it is done, then whether its reward was claimed. An
    // empty list of pairs gives an empty list, not null.
    static List<Ref<QuestPlayer>> quests(std::initializer_list<std::pair<bool, bool>> doneAndClaimed) {
        auto list = List<Ref<QuestPlayer>>::empty();
        for (auto [done, claimed] : doneAndClaimed) {
            list.add(make<QuestPlayer>());
            list[list.size() - 1]->Done = done;
            list[list.size() - 1]->AlreadyClaimRewards = claimed;
        }
        return list;
    }
    // Puts a single letter in place of the news by way of the menu's output event, then runs two
    // frames for the menu to take it in.
    void bringMail(bool wasOpened) {
        auto mails = answer<GetMailNewsResponseData>();
        mails->Data->Mails = List<Ref<MailNews>>{make<MailNews>()};
        mails->Data->Mails[0]->WasOpened = wasOpened;
        out->OnMailNewsResponseDataChange->Call(mails);
        frame();
        frame();
    }
    // The buttons of the column, as they show.
    std::string column() {
        // Takes the rows in the order of their parent and skips hidden ones, so one comparison
        // checks both order and visibility.
        std::string names;
        for (auto& row : menu->QuestBtn->object()->parent()->children())
            if (row->isActive()) names += row->name().str() + " ";
        return names;
    }

private:
    // Set when the fixture is built, which happens on the thread that runs the test; serve()
    // compares against it.
    std::thread::id mainThread_ = std::this_thread::get_id();
};

// The first opening makes thirteen calls in a fixed order, the one after a battle only six of them
// and the crates. Both end with the jackpot, which is why open() waits for that word by default.
TEST_F(MainMenuTest, AsksTheServerInOrderAndForLessAfterABattle) {
    open(false);
    EXPECT_EQ(asked, "account purchases chests tickets news rewards friends progress profile offers gift "
                     "quests jackpot ");
    open(true);
    // The panel of the crates asks for them by itself, beside the other calls.
    const std::string_view crates = "chests ";
    // Has to stop the test, because erase() throws when it is given npos as its start.
    ASSERT_NE(asked.find(crates), std::string::npos);
    EXPECT_EQ(asked.erase(asked.find(crates), crates.size()), "account profile offers gift quests jackpot ");
}

TEST_F(MainMenuTest, QuestsCallWhenTheyHaveARewardToTake) {
    open(true);
    // Sends the list as the main quests and tells whether the mark on the quest button shows.
    auto waits = [&](const List<Ref<QuestPlayer>>& list) {
        auto quests = answer<GetQuestsResponseData>();
        quests->Data->Quests = list;
        out->OnMainQuestChange->Call(quests);
        frame();
        frame();
        return menu->QuestNtfImg->isActive();
    };
    // A finished quest calls only as long as its reward is unclaimed: {true, true} does not,
    // {true, false} does. The empty list after them leaves the mark lit instead of putting it out.
    EXPECT_FALSE(waits(quests({{false, false}, {true, true}})));
    EXPECT_TRUE(waits(quests({{false, false}, {true, false}})));
    EXPECT_TRUE(waits(quests({})));  // as before
    // Three finished ones open the big quest, of which there are seven.
    auto three = quests({{true, true}, {true, true}, {true, true}});
    // With the index at 7 all seven big quests are behind the player, so three finished ones call
    // for nothing. At 6 one is left and the mark shows. The menu sees the change because it holds
    // the same account object.
    account->Data->AccountInfo->BigQuestCycleIndex = 7;
    EXPECT_FALSE(waits(three));
    account->Data->AccountInfo->BigQuestCycleIndex = 6;
    EXPECT_TRUE(waits(three));
    // Puts the mark out although the index still says 6 and the quests are the same.
    out->OnBigQuestChange->Call();
    frame();
    frame();
    EXPECT_FALSE(menu->QuestNtfImg->isActive());
}

// Folded, the column keeps one button beside bt_down: the gift goes before the mail, and the mail
// before the quests. NotiAll lights up only when something waits behind the button that is kept.
TEST_F(MainMenuTest, TheFoldedColumnShowsWhatWaits) {
    open(true);
    bringMail(true);
    open(true);  // none is marked, whatever earlier tests have brought
    menu->bt_up->click();
    EXPECT_EQ(column(), "QuestBtn bt_down ");
    EXPECT_FALSE(menu->NotiAll->isActive());
    // The unread letter brings its own button to the front, so nothing is hidden and NotiAll stays
    // dark. Once the gift takes that place, the letter is what NotiAll stands for.
    bringMail(false);
    EXPECT_EQ(column(), "MailBtn bt_down ");
    EXPECT_FALSE(menu->NotiAll->isActive());
    out->OnDailyGiftChanged->Call(make<GetDailyGiftResponseData>());
    frame();
    frame();
    EXPECT_EQ(column(), "dailyGiftBtn bt_down ");
    EXPECT_TRUE(menu->NotiAll->isActive()) << "of the letter";
    menu->bt_down->click();
    EXPECT_EQ(column(), "dailyGiftBtn MailBtn QuestBtn FriendBtn bt_up ");
}

// After a battle the menu does not ask for the news on opening, so the unread letter is first
// offered when the mail box is shown. Rewards that were all opened must not put out the mark that
// the letter needs.
TEST_F(MainMenuTest, UnreadNewsCallStillWhenRewardsWereClaimedAfterABattle) {
    open(true);
    auto news = answer<GetMailNewsResponseData>();
    news->Data->Mails = List<Ref<MailNews>>{make<MailNews>()};
    // Takes the place of the null answer from open(), and so must come after it and before the
    // mail box is shown.
    serve(menu->SocketI->GetMailNews, "news", news);
    menus->ShowMailBox(1);
    auto rewards = answer<GetMailRewardResponseData>();
    rewards->Data->Mails = List<Ref<MailReward>>{make<MailReward>()};
    rewards->Data->Mails[0]->WasOpened = true;
    out->OnMailRewardsResponseDataChange->Call(rewards);
    frame();
    menus->HideMailBox();
    // Looks at the mark's own switch, so that a hidden parent does not count against it.
    EXPECT_TRUE(framesUntil([&] { return menu->MailNtfImg->isSelfActive(); }));
}

TEST_F(MainMenuTest, ANewerVersionOfTheGameIsOneButtonAway) {
    auto newest = ConfigDataHelper::data->VersionData = make<VersionData>();
    // Tries the running version first and then one that is a single code ahead; only the second
    // may show the button.
    for (int ahead : {0, 1}) {
        newest->AndroidCode = Config::VCode + ahead;
        open(true);
        auto notice = menu->object()->findAnywhereBelow("UpdateBtn");
        EXPECT_EQ(notice->isActive(), ahead > 0);
        notice->get<Button>()->click();
    }
    // The phone of the test keeps the address instead of leaving the game.
    EXPECT_EQ(phone.phone.opened, Config::AndroidUrl);
}

// The mail box and the settings cover the menu, and its content comes back only when both are
// closed. The profile does not cover it, so neither opening nor closing the profile may change
// what the others have decided.
TEST_F(MainMenuTest, StepsBackWhileOtherScreensCoverIt) {
    open(true);
    auto shows = [&] { return menu->ContentObj->isActive(); };
    menus->ShowMailBox(1);
    menus->ShowSetting();
    EXPECT_FALSE(shows());
    menus->HideMailBox();
    EXPECT_FALSE(shows());
    menus->HideSetting();
    EXPECT_TRUE(shows());
    menus->ShowProfile();  // stands beside it
    EXPECT_TRUE(shows());
    menus->ShowSetting();
    EXPECT_FALSE(shows());
    // Closing the profile must not bring the content back while the settings are still open.
    menus->HideProfile();
    EXPECT_FALSE(shows());
    menus->HideSetting();
    EXPECT_TRUE(shows());
}

TEST_F(MainMenuTest, NobodyIsFasterThanTheTutorial) {
    auto& data = *ConfigDataHelper::data;
    data.FeatureConfig = make<FeatureConfig>();
    data.PlayerDefaultConfig = make<PlayerDefaultConfig>();
    data.PlayerDefaultConfig->TutStep = 7;
    // Waits for the account alone, the first call, so that the test depends on none of the later
    // ones.
    open(true, "account ");
    auto touch = [&](const Ref<SceneObject>& button) {
        click(button);
        frame();
        // The class name is needed because the open() of this fixture hides the one of MenuTest,
        // which lists the open screens.
        return MenuTest::open();
    };
    auto battle = menu->object()->findAnywhereBelow("Battle");
    // The battle button does nothing as long as the tutorial is due but not yet on the screen. The
    // settings in the top bar are held back in the same way, even after the buttons have begun to
    // work.
    EXPECT_EQ(touch(battle), "MainMenu");
    framesUntil([&] { return w.timeSinceSceneLoad() > 1; });  // when its buttons begin to work
    EXPECT_EQ(touch(Ref(w.find<C_Topbar>()->SettingButton->object())), "MainMenu");
    menus->ShowTutorial();
    frame();
    // The same press goes through once the tutorial is shown and points at this button.
    EXPECT_EQ(touch(battle), "MainMenu Campaign Tutorial") << "to which it points";
}

TEST_F(MainMenuTest, NobodyGetsPastTheTutorialWhileItAsksForTheTickets) {
    auto& data = *ConfigDataHelper::data;
    data.FeatureConfig = make<FeatureConfig>();
    data.PlayerDefaultConfig = make<PlayerDefaultConfig>();
    data.PlayerDefaultConfig->TutStep = 7;
    // One step short of the 7 in the default config.
    Config::PlayerData->TutStep = 6;
    open(true, "account ");
    framesUntil([&] { return w.timeSinceSceneLoad() > 1; });  // when its buttons begin to work
    static std::atomic<bool> isAnswered = false;  // the backpack may still ask when the test is over
    auto tickets = answer<GetTicketResponseData>();
    tickets->Data->TicketInfos = List<Ref<TicketInfo>>{make<TicketInfo>()};
    // Keeps the call for the tickets open until the test lets it go. The answer is captured by
    // value, since the handler may outlive this function.
    menus->SocketI->GetTicket->Register([tickets] {
        // Without this the waiting handler would keep the lock and the frames of the test could
        // not run.
        GameLock::Release waiting;
        isAnswered.wait(false);
        return tickets;
    });
    menus->ShowTutorial();
    // Tells whether the press has brought up the campaign or the backpack. Neither may appear
    // while the tickets are still being asked for.
    auto touch = [&](const char* button) {
        frame();
        click(menu->object()->findAnywhereBelow(button));
        return bool(w.findObject("E_LCampaign")) || bool(w.findObject("E_LBackpack"));
    };
    EXPECT_FALSE(touch("Battle"));
    // The value is set before the notice, because wait() returns only when it finds something
    // other than false.
    isAnswered = true;
    isAnswered.notify_all();
    settle();
    // With the tickets here, the battle button is still refused, as the tutorial now points to the
    // backpack.
    EXPECT_FALSE(touch("Battle"));
    EXPECT_TRUE(touch("BackpackBtn")) << "to which it points";
}

TEST_F(MainMenuTest, OffersTurnToBothSides) {
    open(true);
    auto offers = List<Ref<EventData>>::empty();
    // A lifetime of 0 stands for an offer without an end, while 1 hour from an unset start is long
    // past. The five dots seen below therefore include pages that do not come from this list.
    for (int hours : {0, 0, 0, 1}) {  // the last one has run out
        auto offer = make<EventData>();
        offer->LifeTimeHour = float(hours);
        offers.add(offer);
    }
    out->OnGoldEventDataChange->Call(offers);
    frame();
    frame();
    // One letter for each visible dot, 'o' for the marked one: "o...." is the first of five pages.
    auto dots = [&] {
        std::string shown;
        for (auto& dot : menu->eventPanelNoti->object()->children())
            if (dot->isActive()) shown += dot->find("Shown")->get<Image>()->isEnabled() ? 'o' : '.';
        return shown;
    };
    // Drags from the middle of the panel in two moves, so that the way is covered in steps as by a
    // finger. A negative way leads to the next page.
    auto swipe = [&](float way) {
        Vec2 at = middleOf(Ref(menu->offerScrollViewCell->object()));
        press(at);
        moveTo(at + Vec2(way / 2, 0));
        moveTo(at + Vec2(way, 0));
        release(at + Vec2(way, 0));
    };
    while (dots() != "o....") swipe(-200);
    // Going back from the first page leads to the last, and going on from there leads to the first
    // again.
    swipe(200);
    EXPECT_EQ(dots(), "....o");
    swipe(-200);
    EXPECT_EQ(dots(), "o....");

    // A drag of 200 turns the page, while 20 and 50 stay below the limit. Letting go then must not
    // count as a click on the offer, which would open another screen.
    for (float way : {20, 50}) {
        swipe(way);
        EXPECT_EQ(dots(), "o....");
        EXPECT_EQ(MenuTest::open(), "MainMenu")
            << "a drag that is too short to turn the page is no press either";
    }
}

TEST_F(MainMenuTest, AnOfferWithATimeLeavesItsPageToTheNext) {
    open(true);
    auto offer = make<EventData>();
    offer->EventType = EventType::ByStarterPack;
    // The second number is the id that the shop is asked to open, which is where "packs 72" below
    // comes from.
    offer->Parameters = List<int>{0, 72};
    // Starts now and lasts a day, so there is time left to show.
    offer->TimeStart = RequestResponeHandler::UtcNow();
    offer->LifeTimeHour = 24;
    out->OnSpecialEventDataChange->Call(List<Ref<EventData>>{offer});
    auto& panel = *menu->offerScrollViewCell;
    auto shows = [&](const char* title) { return panel.title->text() == toUpper(translate(title)); };
    // Gives the panel up to three tries, each with a frame, until it has written the time that is
    // left.
    for (int i = 0; i < 3 && panel.time->text().isEmpty(); ++i) {
        menu->offerScrollViewCell->UpdateContent({2, offer});
        frame();
    }
    std::string wanted;
    // Takes the menu's own listener away, so that the click only reports to the test and opens no
    // shop.
    out->ShowCashShop->RemoveAllListener();
    out->ShowCashShop->AddListener([&](ShopTab::Tabs tab, int id) {
        wanted = (tab == ShopTab::Tabs::Event ? "packs " : "other ") + std::to_string(id);
    });
    panel.panel->click();
    EXPECT_EQ(wanted, "packs 72");
    auto free = make<EventData>();  // one that is over stands for gold that is free
    free->LifeTimeHour = 1;
    panel.UpdateContent({0, free});
    // Time enough for anything left running by the earlier offer to write over the title. The
    // reused panel must keep to its new page.
    for (int i = 0; i < 3; ++i) frame();
    EXPECT_TRUE(shows("ui_offer_free_gold"));
}

TEST_F(MainMenuTest, TheCrateThatOpensNextShows) {
    ConfigDataHelper::data->ChestConfig = make<ChestConfig>();
    ConfigDataHelper::data->ChestConfig->ChestItems = List<Ref<ChestItem>>{make<ChestItem>()};
    auto& item = *ConfigDataHelper::data->ChestConfig->ChestItems[0];
    item.Id = 1;
    item.ChestType = ChestType::Wood;
    item.LifeTimeHour = 600;  // seconds
    // Opens the menu with one crate for each number of seconds left and gives back the text under
    // the crates.
    auto shown = [&](std::initializer_list<int> secondsLeft) {
        chests->Data->Chests = List<Ref<ChestItemResponse>>{make<ChestItemResponse>()};
        chests->Data->Chests[0]->Id = -1;  // an empty place
        for (int left : secondsLeft) {
            auto chest = make<ChestItemResponse>();
            chest->Id = 1;
            // A crate takes 600 seconds, so one with 150 left was begun 450 seconds ago, and one
            // with -5 has been ready for five seconds.
            chest->DateTime = RequestResponeHandler::UtcNow().addSeconds(left - 600);
            chests->Data->Chests.add(chest);
        }
        open(true);
        // The null list carries no offers; it is sent to make the panel show its pages again.
        out->OnGoldEventDataChange->Call(nullptr);
        frame();
        frame();
        return menu->crateScrollView->time->text().str();
    };
    // The smallest of the three counts: 150 seconds are 02:30. Comparing the minutes alone leaves
    // the test thirty seconds to get here.
    EXPECT_EQ(shown({330, 150, 210}).substr(0, 3), "02:");
    // A crate that is ready goes before the one still running, and its text is the same as when
    // there are no crates at all.
    EXPECT_EQ(shown({330, -5, 150}), "Watch a video to open");
    EXPECT_EQ(shown({}), "Watch a video to open");
}

TEST_F(MainMenuTest, ASilentServerIsAskedForCratesOnceAtATime) {
    // The null answer leaves the menu without crates, so it has a reason to ask again when a page
    // turns.
    chests = nullptr;
    open(true);
    int questions = 0;
    bool isSilent = true;
    // Counts the question and then stays in the handler as long as the test keeps the server
    // silent. In the end it answers null, which stands for a refusal.
    menu->SocketI->GetChest->Register([&] {
        ++questions;
        while (isSilent) Workers::sleep(0.001);
        return nullptr;
    });
    // Turns the page five times and waits in each round until the wanted count is reached. The
    // turns after that happen while the question is still open and must not add another.
    auto turnPagesUntilAsked = [&](int times) {
        for (int i = 0; i < 5; ++i) {
            out->OnGoldEventDataChange->Call(nullptr);
            frame();
            framesUntil([&] { return questions >= times; });
        }
        return questions;
    };
    EXPECT_EQ(turnPagesUntilAsked(1), 1);
    isSilent = false;
    settle();
    EXPECT_EQ(questions, 1) << "a refusal is not asked about by itself";
    // Silent again before the page turns, so that the second question hangs as the first did.
    isSilent = true;
    EXPECT_EQ(turnPagesUntilAsked(2), 2);
    // Lets the handler leave its loop, which would otherwise go on without end.
    isSilent = false;
}

TEST_F(MainMenuTest, APromotionHasItsButtonWhileItRuns) {
    auto& data = *ConfigDataHelper::data;
    data.IAPProductConfig = make<IAPProductConfig>();
    data.IAPProductConfig->Config = List<Ref<IAPProduct>>::empty();
    data.PromotionPackConfig = make<PromotionPackConfig>();
    data.PromotionPackConfig->Config = List<Ref<PromotionPack>>::empty();
    // Pack 1 runs through the first of May and pack 2 through the second, with no gap and no
    // overlap. Each has a product whose ItemID is the ID of the pack.
    for (int id : {1, 2}) {
        auto pack = make<PromotionPack>();
        pack->ID = id;
        pack->Name = "pack " + std::to_string(id);
        pack->TimeStart = DateTime::of(2026, 5, id, 0, 0, 0, DateTime::Utc);
        pack->LifeTimeHour = 24;
        data.PromotionPackConfig->Config.add(pack);
        auto product = make<IAPProduct>();
        product->ID = product->ItemID = id;
        product->ProductType = IAPProductType::PromotionPack;
        data.IAPProductConfig->Config.add(product);
    }
    open(true);
    auto offered = [&](int day, int hour) {
        // Sets the clock of the game to the given hour, with both counters at 0 so that no time is
        // added to it.
        RequestResponeHandler::ServerTime = DateTime::of(2026, 5, day, hour, 0, 0, DateTime::Utc);
        RequestResponeHandler::ApiGetTime = RequestResponeHandler::CurrentTime = 0;
        out->OnGoldEventDataChange->Call(nullptr);
        frame();
        frame();
        auto& button = menu->promotionBtn;
        return button->object()->isActive() ? button->object()->find("Label")->get<Label>()->text().str()
                                            : "";
    };
    // Noon on the first lies in pack 1 and noon on the second in pack 2. One o'clock on the third
    // is an hour after the last pack has ended, and the button goes.
    EXPECT_EQ(offered(1, 12), "PACK 1");
    EXPECT_EQ(offered(2, 12), "PACK 2");
    EXPECT_EQ(menu->temp->ID, 2);
    EXPECT_EQ(offered(3, 1), "");
}

TEST_F(MainMenuTest, TheArsenalCallsForAWeaponOnSaleThatThePlayerMayHave) {
    auto weapon = make<Weapon>();
    weapon->Id = 3;
    weapon->Active = true;
    weapon->OldGoldPrice = 100;
    auto& data = *ConfigDataHelper::data;
    data.Weapons = List<Ref<Weapon>>{weapon};
    data.WeaponTypeConfig = make<WeaponTypeConfig>();
    data.WeaponTypeConfig->Secondaries = List<int>{3};
    // The player is measured by these three: level 5, two days and 3600 seconds played.
    account->Data->AccountInfo->Level = 5;
    account->Data->AccountInfo->TotalDayPlay = 2;
    profile->Data->TimePlayed = 3600;
    open(true);
    auto calls = [&] {
        out->OnWeaponEventDataChange->Call(nullptr);
        frame();
        frame();
        return menu->ArsenalNtfImg->isActive();
    };
    // With 0 in second place one fulfilled demand is enough: {3601, 0, 5} misses the time by a
    // second but meets the level. With 1 all must hold, so {3600, 1, 5, 3} fails on the days. A
    // level or day count of 0 demands nothing and fulfils nothing, as {3601, 0, 0, 0} shows.
    struct {
        std::vector<int> required;  // seconds played; whether all must hold; level; days
        bool isOffered;
    } cases[]{{{3600, 0}, true},        {{3601, 0}, false},       {{3601, 0, 5}, true},
              {{3601, 0, 6, 2}, true},  {{3601, 0, 0, 0}, false}, {{3600, 1, 5, 2}, true},
              {{3600, 1, 5, 3}, false}, {{0, 1, 5}, false}};
    for (auto& c : cases) {
        // The config holds this same weapon, so the new demands count without opening the menu
        // again.
        weapon->OfferRequire = List<int>::from(c.required);
        EXPECT_EQ(calls(), c.isOffered) << testing::PrintToString(c.required);
    }
    // No list at all means no demands, and the sale is open to everyone who does not own the
    // weapon yet.
    weapon->OfferRequire = nullptr;
    EXPECT_TRUE(calls());
    account->Data->WeaponInfos = List<Ref<WeaponInfo>>{make<WeaponInfo>()};
    account->Data->WeaponInfos[0]->WeaponID = 3;  // owned
    EXPECT_FALSE(calls());
}

TEST_F(MainMenuTest, TheArsenalCallsWhileAnOfferRuns) {
    ConfigDataHelper::data->Weapons = List<Ref<Weapon>>{make<Weapon>()};
    open(true);
    auto offer = make<EventData>();
    // Began two hours ago, so a lifetime of one hour is over and one of three has an hour left.
    // The first round also shows that the plain weapon in the config does not light the mark by
    // itself.
    offer->TimeStart = RequestResponeHandler::UtcNow().addHours(-2);
    for (int hours : {1, 3}) {
        offer->LifeTimeHour = float(hours);
        out->OnWeaponEventDataChange->Call(List<Ref<EventData>>{offer});
        frame();
        frame();
        EXPECT_EQ(menu->ArsenalNtfImg->isActive(), hours == 3);
    }
}

}
