/*
 * Checks the bar above the menu's screens: its title and way back, the wallet, the energy
 * countdown, the camera and menu that move for other screens, and the reward for a new level.
 * TopBarTest enters the main menu with an energy configuration and keeps the bar's object; the
 * tests send values through output sockets or open screens, run frames and read the labels.
 * LevelUpTest adds an account and a reward that registered handlers return, and its earn()
 * announces the account and waits for the claims to end.
 */
#include "config/model/Account.h"
#include "config/model/Events.h"
#include "config/model/Features.h"
#include "config/model/GameConfig.h"
#include "config/model/Rewards.h"
#include "config/model/api/Account.h"
#include "config/model/api/Envelope.h"
#include "engine/thread/Future.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "framework/dispatch/RequestResponeHandler.h"
#include "framework/dispatch/TimeManager.h"
#include "net/api/Orders.h"
#include "screens/menu/main/C_LMainMenu.h"
#include "screens/menu/topbar/C_Currency.h"
#include "screens/menu/topbar/C_Topbar.h"
#include "state/Config.h"
#include "state/ConfigDataHelper.h"
#include "state/ExtendedPlayerData.h"
#include "tests/support/Frames.h"
#include "tests/switchboard/MenuTest.h"
#include "wiring/entities/TopBarEntities.h"
#include "wiring/holders/TopBarHolders.h"

using namespace game;

namespace {

class TopBarTest : public MenuTest {
protected:
    Ref<SceneObject> bar;

    void SetUp() override {
        Config::IsPlayed = true;  // straight to the main menu
        ConfigDataHelper::data = make<GameConfig>();
        ConfigDataHelper::data->FeatureConfig = make<FeatureConfig>();
        ConfigDataHelper::data->FeatureConfig->E_LPopupEnergy = true;
        ConfigDataHelper::data->EnergyConfig = make<EnergyConfig>();
        // Energy is full at 20, and a missing unit takes 60 seconds to come back.
        ConfigDataHelper::data->EnergyConfig->Max = 20;
        ConfigDataHelper::data->EnergyConfig->Time = 60;
        enter();
        w.create("dispatcher")->add<TimeManager>();
        bar = Ref(menus->E_Topbar()->object());
    }
    void cleanUp() override {
        Config::IsPlayed = false;
        ConfigDataHelper::data = nullptr;
    }
    // Needs the full path below the bar, whereas shows() finds a name at any depth.
    std::string text(const char* name) { return bar->find(name)->get<Label>()->text().str(); }
    bool shows(const char* name) { return bar->findAnywhereBelow(name)->isActive(); }
    void wait() {
        // Runs at least 100 rounds and goes on for as long as a future is busy. The lock is
        // released during the sleep so that the threads behind those futures can take it.
        for (int i = 0; i < 100 || FutureBase::isBusy(); ++i) {
            frame();
            GameLock::Release others;
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
    }
};

TEST_F(TopBarTest, ShowsThePlayerOrTheWayBack) {
    EXPECT_TRUE(shows("ProfileObj"));
    EXPECT_FALSE(shows("CloseBtn"));
    menus->ShowSetting();
    frame();
    EXPECT_EQ(text("canvasGroup/TitleObj/LayerNameTxt"), "SETTINGS");
    EXPECT_FALSE(shows("ProfileObj"));
    // No frame is needed here: the title changes as soon as the other screen is shown.
    menus->ShowFriend();
    EXPECT_EQ(text("canvasGroup/TitleObj/LayerNameTxt"), "FRIENDS");
    menus->HideFriend();
    bar->findAnywhereBelow("CloseBtn")->get<Button>()->click();
    settle();
    EXPECT_EQ(open(), "MainMenu");
    EXPECT_TRUE(shows("ProfileObj"));
}

TEST_F(TopBarTest, TheMenuMakesRoomForTheProfileAndComesBack) {
    auto controls = w.find<C_LMainMenu>()->UI_Control;
    // Lets what moves when the menu opens come to rest, so that the shift measured below comes
    // from the profile.
    for (int i = 0; i < 60; ++i) frame();
    bar->findAnywhereBelow("ProfileBtn")->get<Button>()->click();
    frame();
    EXPECT_EQ(open(), "MainMenu Profile");
    EXPECT_GT(controls->anchoredPosition().x, 0);
    pressBack();
    for (int i = 0; i < 10; ++i) frame();
    EXPECT_EQ(open(), "MainMenu");
    // The position is compared exactly, so the way back has to end on 0 and not just near it.
    EXPECT_EQ(controls->anchoredPosition().x, 0);
}

TEST_F(TopBarTest, TheCameraComesBackFromEveryScreenThatItMovesFor) {
    auto camera = w.findObject("CharacterCamera");
    // Hides the fixture's wait(): this one runs 60 frames for the camera to arrive and returns its
    // depth.
    auto wait = [&] {
        for (int i = 0; i < 60; ++i) frame();
        return camera->localPosition().z;
    };
    // The depth at rest is measured rather than written down, and each closed screen must lead
    // back to it.
    float rest = wait();
    menus->ShowBackpack();
    EXPECT_GT(wait(), rest);
    menus->HideBackpack();
    EXPECT_FLOAT_EQ(wait(), rest);
    bar->findAnywhereBelow("ProfileBtn")->get<Button>()->click();
    EXPECT_GT(wait(), rest);
    menus->HideProfile();
    EXPECT_FLOAT_EQ(wait(), rest);
}

TEST_F(TopBarTest, WhatIsEarnedCountsUpAndWhatIsSpentGoesAtOnce) {
    auto currency = outputs<SocketO_CCurrency>(*w.find<E_Topbar>());
    auto cash = [&] { return text("canvasGroup/Wallet/Cash/Amount"); };
    // Gold comes first and cash second.
    currency->OnCurrencyChange->Call(50, 1000);
    for (int i = 0; i < 60; ++i) frame();
    EXPECT_EQ(cash(), "1,000");
    currency->OnCurrencyChange->Call(50, 5000);
    // After 15 frames the count is still between the two amounts; the 60 frames that follow bring
    // it to its end.
    for (int i = 0; i < 15; ++i) frame();
    EXPECT_NE(cash(), "1,000");
    EXPECT_NE(cash(), "5,000");
    for (int i = 0; i < 60; ++i) frame();
    EXPECT_EQ(cash(), "5,000");
    // Less than before is shown after a single frame. Gold below ten is padded to two digits.
    currency->OnCurrencyChange->Call(7, 700);
    frame();
    EXPECT_EQ(cash(), "700");
    EXPECT_EQ(text("canvasGroup/Wallet/Gold/Amount"), "07");
}

TEST_F(TopBarTest, GoldIsMarkedIfAnOfferRunsWhenTheShopOpens) {
    auto offers = List<Ref<EventData>>::empty();
    auto currency = w.find<C_Currency>();
    // The handler captures the list by reference, so it returns whatever the loop has put in
    // before the shop opens.
    currency->SocketI->GetGoldEvents->Register([&] { return offers; });
    // The round without an offer comes second, to show that a mark from an earlier opening is
    // taken away again.
    for (bool runs : {true, false}) {
        offers.clear();
        if (runs) offers.add(make<EventData>());
        menus->ShowShopCash(ShopTab::Tabs::Gold, 0);
        EXPECT_EQ(currency->goldNtfObject->isSelfActive(), runs);
        menus->HideShopCash();
        frame();
    }
}

TEST_F(TopBarTest, EnergyThatIsMissingCountsDown) {
    auto bars = outputs<SocketO_Topbar>(*w.find<E_Topbar>());
    auto energy = make<GetEnergyResponseData>();
    // More than the maximum is cut to 20 in the object that was passed in, and full energy shows a
    // countdown of zero.
    energy->Amount = 99;
    bars->OnEnergyChanged->Call(energy);
    frame();
    EXPECT_EQ(energy->Amount, 20);
    EXPECT_EQ(text("canvasGroup/Wallet/myEnergy/energyCountDown"), "00:00");
    energy->Amount = 19;
    // Of the 60 seconds 30.5 are left. Only "00:3" is compared, so the time that the frames take
    // does not matter.
    energy->LastTimeGetEnergy = RequestResponeHandler::UtcNow().addSeconds(-29.5);
    bars->OnEnergyChanged->Call(energy);
    frame();
    frame();
    EXPECT_TRUE(shows("energyCountDown"));
    EXPECT_EQ(text("canvasGroup/Wallet/myEnergy/energyCountDown").substr(0, 4), "00:3");
}

TEST_F(TopBarTest, EnergyCountsOnAfterABattleThatCannotBeLoaded) {
    auto energy = make<GetEnergyResponseData>();
    energy->Amount = 19;
    energy->LastTimeGetEnergy = RequestResponeHandler::UtcNow().addSeconds(-1);
    // The energy arrives through the published message; the response itself is empty.
    menus->SocketI->GetEnergy->Register([&](bool) {
        menus->SocketO->OnEnergyChanged->Publish(energy);
        return Response<GetEnergyResponseData>();
    });
    wait();
    // Goes to matchmaking and back to the main menu without a battle in between. The countdown
    // must still be running on the bar that is shown again.
    menus->HideMainMenu();
    menus->HideTopBar();
    menus->ShowMatchMaking();
    menus->SocketO->ShowMainMenu->Call();
    menus->HideMatchMaking();
    wait();
    auto before = text("canvasGroup/Wallet/myEnergy/energyCountDown");
    wait();
    // Both texts have the same width and padded digits, so comparing them as strings compares the
    // times: "00:57" comes before "00:58".
    EXPECT_LT(text("canvasGroup/Wallet/myEnergy/energyCountDown"), before);
}

// What a level brings is claimed once its experience is there.
class LevelUpTest : public TopBarTest {
protected:
    Ref<C_Topbar> header;
    Response<GetAccountResponseData> account = make<HttpResponse<GetAccountResponseData>>();
    Response<LevelUpRewardResponseData> reward;
    // Atomic, so that the count holds whichever thread calls the handler.
    std::atomic<int> claims = 0;

    void SetUp() override {
        TopBarTest::SetUp();
        wait();  // what the menu asked when it opened has ended
        ConfigDataHelper::data->LevelUpRewards = List<Ref<LevelUpReward>>::empty();
        for (int level : {1, 2, 3}) {
            auto needed = make<LevelUpReward>();
            needed->Level = level;
            // The levels need 100, 200 and 300. A player of level 1 is measured against the entry
            // for level 2, hence "150/200" below.
            needed->Exp = 100 * level;
            ConfigDataHelper::data->LevelUpRewards.add(needed);
        }
        account->Data = make<GetAccountResponseData>();
        account->Data->AccountInfo = make<AccountInfo>();
        account->Data->AccountInfo->Level = 1;
        header = w.find<C_Topbar>();
        header->SocketI->GetAccount->Register([this] { return account; });
        header->SocketI->LevelUpReward->Register([this] {
            ++claims;
            return reward;
        });
    }
    // Until this is called the reward is empty, and a claim counts as failed.
    void grantLevel() {
        reward = make<HttpResponse<LevelUpRewardResponseData>>();
        reward->ReturnCode = ReturnCode::OK;
        reward->Data = make<LevelUpRewardResponseData>();
        reward->Data->NewLevel = 2;
        reward->Data->QuantityReward = List<Ref<RewardItem>>{make<RewardItem>()};
    }
    void earn(int experience) {
        // The handler returns this same account, so the new experience is there before the change
        // is announced.
        account->Data->AccountInfo->Exp = experience;
        header->SocketO->OnAccountDataChange->Call(account);
        wait();
    }
};

TEST_F(LevelUpTest, WaitsForThePlayerToComeBackToTheMenu) {
    earn(150);
    EXPECT_EQ(text("canvasGroup/ProfileObj/ExpTxt"), "150/200");
    EXPECT_EQ(claims, 0);
    grantLevel();
    menus->ShowSetting();
    earn(200);
    // At level 2 the next step needs 300, so the 200 that the player has bring no second claim.
    account->Data->AccountInfo->Level = 2;
    // The claim goes out while the settings are open; only the popup waits until they are closed.
    EXPECT_EQ(claims, 1);
    EXPECT_EQ(open(), "MainMenu Setting");
    menus->HideSetting();
    EXPECT_EQ(open(), "MainMenu PopupLevel");
}

// Missions there are locked until their level is reached.
TEST_F(LevelUpTest, ComesOnTheMapToo) {
    grantLevel();
    menus->ShowCampaign();
    earn(200);
    // The map counts as a place to show the popup, so it comes without going back to the main
    // menu.
    EXPECT_EQ(open(), "MainMenu Campaign PopupLevel");
}

// Experience can be bought in a shop over the map.
TEST_F(LevelUpTest, ComesWhenThePlayerIsBackOnTheMap) {
    grantLevel();
    menus->ShowCampaign();
    menus->ShowSetting();
    earn(200);
    account->Data->AccountInfo->Level = 2;
    EXPECT_EQ(open(), "MainMenu Campaign Setting");
    // Closing the settings uncovers the map, and that alone brings up the popup that was held
    // back.
    menus->HideSetting();
    EXPECT_EQ(open(), "MainMenu Campaign PopupLevel");
}

// A quest leads straight into a battle: then nobody enters into the account what the level brought.
TEST_F(LevelUpTest, IsFetchedWithTheAccountAfterABattleThatCameFirst) {
    grantLevel();
    menus->ShowQuest();
    earn(200);
    // Clears doubts from before, so that the one seen at the end can only come from destroying the
    // bar and running the waiting actions.
    api::settleDoubts([] {});
    ASSERT_FALSE(api::isAccountInDoubt());
    w.destroyNow(bar);
    TimeManager::RunExecuteOnMainThread();  // as the next menu does
    EXPECT_TRUE(api::isAccountInDoubt());
}

TEST_F(LevelUpTest, IsClaimedThreeTimesAtMostWhenTheServerFails) {
    // No reward was granted, so each claim fails. All three attempts follow from one announcement
    // of the account.
    earn(200);
    EXPECT_EQ(claims, 3);
}

}
