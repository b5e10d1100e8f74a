/*
 * Opens the real menus and checks the bar above them: which of its parts show on which layer, how
 * the wallet amounts move, and the countdown to the next energy. The tests feed the bar through
 * the events of its sockets, run frames and read the labels back by their path in the scene.
 */
#include "account/ExtendedPlayerData.h"
#include "config/Config.h"
#include "config/ConfigDataHelper.h"
#include "config/model/Account.h"
#include "config/model/Features.h"
#include "config/model/GameConfig.h"
#include "config/model/Rewards.h"
#include "config/model/api/Account.h"
#include "config/model/api/Envelope.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "framework/dispatch/TimeManager.h"
#include "tests/ui/switchboard/MenuTest.h"
#include "ui/wiring/entities/TopBarEntities.h"
#include "ui/wiring/holders/TopBarHolders.h"

using namespace game;

namespace {

class TopBarTest : public MenuTest {
protected:
    Ref<SceneObject> bar;

    void SetUp() override {
        Config::IsPlayed = true;  // straight to the main menu
        // The configuration must stand before enter(), which opens the menus. Energy goes up to
        // 20, and its Time of 60 seconds is what the countdown test reckons with.
        ConfigDataHelper::data = make<GameConfig>();
        ConfigDataHelper::data->FeatureConfig = make<FeatureConfig>();
        ConfigDataHelper::data->FeatureConfig->E_LPopupEnergy = true;
        ConfigDataHelper::data->EnergyConfig = make<EnergyConfig>();
        ConfigDataHelper::data->EnergyConfig->Max = 20;
        ConfigDataHelper::data->EnergyConfig->Time = 60;
        enter();
        w.create("dispatcher")->add<TimeManager>();
        bar = Ref(menus->E_Topbar()->object());
    }
    void TearDown() override {
        // These are static and would otherwise leak into the next test.
        Config::IsPlayed = false;
        ConfigDataHelper::data = nullptr;
    }
    // `text` needs the exact path below the bar, while `shows` finds a name at whatever depth.
    std::string text(const char* name) { return bar->find(name)->get<Label>()->text().str(); }
    bool shows(const char* name) { return bar->findAnywhereBelow(name)->isActive(); }
};

TEST_F(TopBarTest, ShowsThePlayerOrTheWayBack) {
    EXPECT_TRUE(shows("ProfileObj"));
    EXPECT_FALSE(shows("CloseBtn"));
    menus->ShowSetting();
    frame();
    EXPECT_EQ(text("canvasGroup/TitleObj/LayerNameTxt"), "SETTINGS");
    EXPECT_FALSE(shows("ProfileObj"));
    menus->ShowFriend();
    EXPECT_EQ(text("canvasGroup/TitleObj/LayerNameTxt"), "FRIENDS");
    menus->HideFriend();
    // Friends was opened on top of the settings and is already hidden, so closing leads back to
    // the main menu.
    bar->findAnywhereBelow("CloseBtn")->get<Button>()->click();
    frame();
    EXPECT_EQ(open(), "MainMenu");
    EXPECT_TRUE(shows("ProfileObj"));
}

TEST_F(TopBarTest, WhatIsEarnedCountsUpAndWhatIsSpentGoesAtOnce) {
    auto currency = outputs<SocketO_CCurrency>(*w.find<E_Topbar>());
    auto cash = [&] { return text("canvasGroup/Wallet/Cash/Amount"); };
    // The first number is gold, the second cash.
    currency->OnCurrencyChange->Call(50, 1000);
    for (int i = 0; i < 60; ++i) frame();
    EXPECT_EQ(cash(), "1,000");
    currency->OnCurrencyChange->Call(50, 5000);
    // After 15 frames the label must be under way, neither at the old nor at the new amount; 60
    // more are enough to arrive.
    for (int i = 0; i < 15; ++i) frame();
    EXPECT_NE(cash(), "1,000");
    EXPECT_NE(cash(), "5,000");
    for (int i = 0; i < 60; ++i) frame();
    EXPECT_EQ(cash(), "5,000");
    // A smaller amount is shown after a single frame. Gold is padded to two digits, cash grouped
    // by thousands.
    currency->OnCurrencyChange->Call(7, 700);
    frame();
    EXPECT_EQ(cash(), "700");
    EXPECT_EQ(text("canvasGroup/Wallet/Gold/Amount"), "07");
}

TEST_F(TopBarTest, EnergyThatIsMissingCountsDown) {
    auto bars = outputs<SocketO_Topbar>(*w.find<E_Topbar>());
    auto energy = make<GetEnergyResponseData>();
    energy->Amount = 99;
    bars->OnEnergyChanged->Call(energy);
    frame();
    // The bar writes the limit back into the record it was given: 99 becomes 20, and a full store
    // has no countdown.
    EXPECT_EQ(energy->Amount, 20);
    EXPECT_FALSE(shows("energyCountDown"));
    energy->Amount = 19;
    // 29.5 of 60 seconds have gone, so about 30.5 remain. Only "00:3" is compared, which leaves
    // the last digit free to vary with the real clock.
    energy->LastTimeGetEnergy = DateTime::utcNow().addSeconds(-29.5);
    bars->OnEnergyChanged->Call(energy);
    frame();
    frame();
    EXPECT_TRUE(shows("energyCountDown"));
    EXPECT_EQ(text("canvasGroup/Wallet/myEnergy/energyCountDown").substr(0, 4), "00:3");
}

}
